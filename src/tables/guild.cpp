/*
 * Passes the row classes of guild.h to RECORD_TABLES, each once.
 */
#include "guild.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(GuildUpgrade, GuildInitMark, FleetSupplyScheduleInfo, FleetWarNodeInfo, FleetWarRewardInfo);
RECORD_TABLES(FleetWarSetupInfo);

}
