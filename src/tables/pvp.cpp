/*
 * Passes the arena's record types, current and older, to RECORD_TABLES.
 */
#include "pvp.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(PVPMissionInfo, VDLPVPDailyRewardInfo, VDLPVPTimeRewardInfo, PVPRoomInfo, PVPRewardInfo, PVPSetupInfo);

}
