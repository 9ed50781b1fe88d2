#include "guides.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(TipInfo, UIGuideInfo, GuideChat, GuidePopupInfo, After_GuideChatz, After_UIGuideInfoz);

}
