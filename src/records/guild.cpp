/*
 * Enters each of the eight records of guild.h in RECORD_TABLES once.
 */
#include "guild.h"
#include "core/record_tables.h"
#include "items.h"
#include "pilot.h"

namespace _Preset {

RECORD_TABLES(_FleetBaseInfo, _FleetPointInfo, _FleetInfo, _FleetHistory, _FleetMemberInfo, _FleetSupply);
RECORD_TABLES(_FleetWarNodeInfo, _FleetWarRequest);

}
