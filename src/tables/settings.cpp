#include "settings.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(GlobalInfo, ReturnValueInfo, ServerInfo, GlobalInfo4Ser, AssetBundleInfo, After_GlobalInfo);
RECORD_TABLES(After_ReturnValueInfoz, After_ServerInfoz);

}
