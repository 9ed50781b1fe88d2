#include "pvp.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(PVPMissionInfo, PVPRewardInfo, PVPRoomInfo, PVPSetupInfo, VDLPVPDailyRewardInfo, VDLPVPTimeRewardInfo);

}
