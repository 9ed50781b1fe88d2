/*
 * Passes the row classes of guides.h to RECORD_TABLES; a new class belongs here too.
 */
#include "guides.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(TipInfo, NpcRenderTextureInfo, GuideChat, After_GuideChatz, GuidePopupInfo, UIGuideInfo);
RECORD_TABLES(After_UIGuideInfoz, VDLIntroInfo, VDLIntroSFXInfo, IntroSettingInfo, After_IntroSettingInfoz);

}
