#include "guild.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(FleetWarNodeInfo, FleetWarRewardInfo, FleetWarSetupInfo, FleetSupplyScheduleInfo, GuildInitMark);
RECORD_TABLES(GuildUpgrade);

}
