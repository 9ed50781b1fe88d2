/*
 * Passes the record types of settings.h to RECORD_TABLES, including After_ types that inherit
 * their row's columns.
 */
#include "settings.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(GlobalInfo, After_GlobalInfo, ReturnValueInfo, After_ReturnValueInfoz, SoundInfo, EffectInfo);
RECORD_TABLES(NationalFlagInfo, AssetBundleInfo, After_AssetBundleList, ServerInfo, After_ServerInfoz, GlobalInfo4Ser);

}
