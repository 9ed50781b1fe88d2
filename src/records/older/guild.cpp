/*
 * Fills in the guild records: parts that are made on demand, the starting state of a new guild,
 * and member lookups that cope with absent player data.
 */
#include "guild.h"
#include "core/record_tables.h"
#include "records/items.h"
#include "records/pilot.h"

namespace _Preset {

RECORD_TABLES(_FleetBaseInfo, _FleetPointInfo, _FleetInfo, _FleetMemberInfo, _FleetHistory, _FleetSupply);
RECORD_TABLES(_FleetWarNodeInfo, _FleetWarRequest);

// Stores the new part in the pointer it was given, so later calls return the same object.
template <class T> static T& Ensure(Ptr<T>& part) {
    if (!part) part = Make<T>();
    return *part;
}
_FleetBaseInfo& _FleetInfo::fleetInfo() { return Ensure(_fleetInfo); }
_FleetPointInfo& _FleetInfo::fleetPointInfo() { return Ensure(_fleetPointInfo); }

// Replaces both parts, so references taken from fleetInfo() or fleetPointInfo() before this call
// no longer lead to the guild's data.
void _FleetInfo::Init() {
    _fleetInfo = Make<_FleetBaseInfo>();
    _fleetInfo->szName = _fleetInfo->szGreeting = szNotice = "";
    _fleetInfo->nMakePilotIdx = -1;
    _fleetInfo->nLevel = 1;
    _fleetPointInfo = Make<_FleetPointInfo>();
    _fleetPointInfo->nRank_FleetPoint = -1;
}

int64_t _FleetMemberInfo::nPilotIdx() const { return simplePCInfo ? simplePCInfo->nPilotIdx : -1; }
Text _FleetMemberInfo::szNickName() const { return simplePCInfo ? simplePCInfo->szNickName : Text(""); }
}
