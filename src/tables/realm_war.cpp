#include "realm_war.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(After_MissionSetupInfoz, After_MissionSetupInfoz_S01, After_RaidSetupInfoz, After_PVPSetupInfoz);
RECORD_TABLES(RVRNodeBonusInfo, RVRNodeInfo, After_RVRNodeInfoz, RVRRewardInfo, RVRScheduleInfo);
RECORD_TABLES(After_RVRScheduleInfoz, RVRSetupInfo, After_RVRSetupInfoz, After_FleetWarSetupInfoz);

}
