/*
 * Passes the realm war's rows and their groupings to RECORD_TABLES.
 */
#include "realm_war.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(RVRNodeInfo, After_RVRNodeInfoz, RVRScheduleInfo, After_RVRScheduleInfoz, RVRRewardInfo);
RECORD_TABLES(RVRNodeBonusInfo, RTT_MapInfo);

}
