// Guilds.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

// Declarations are enough here because the records hold these types by Ptr.
struct _FleetBaseInfo;
struct _FleetPointInfo;
struct _MicroPCInfo;
struct _PCSimpleInfo;
struct _SkillItemInfo;

// The second argument is the short key of a field. Keys need to differ only within one record: "s"
// is nState here and nNodeState in _FleetWarNodeInfo. Changing one parts the field from data
// stored under the old key.
RECORD(_FleetBaseInfo) {
    int64_t FIELD(nFleetIdx, "fi");
    NATION FIELD(nNationCode, "nc");
    int32_t FIELD(nCountryCode, "cc");
    int32_t FIELD(nMarkIdx, "mi");
    Text FIELD(szName, "n");
    Text FIELD(szGreeting, "m");
    int64_t FIELD(nMakePilotIdx, "mpi");
    FLEET_STATE FIELD(nState, "s");
    int32_t FIELD(nLevel, "l");
    int32_t FIELD(nNowMemberCnt, "nmc");
    int32_t FIELD(nIsAutoJoin, "aj");
};

RECORD(_FleetPointInfo) {
    int64_t FIELDS(nFleetPoint, nChallengePoint, nMissionPoint, nRVRPoint, nFleetWarPoint);
    int32_t FIELD(nRank_FleetPoint);
};

RECORD(_FleetInfo) {
    Ptr<_FleetBaseInfo> FIELD(_fleetInfo);
    Ptr<_FleetPointInfo> FIELD(_fleetPointInfo);
    Dict<int32_t, Ptr<_SkillItemInfo>> FIELD(dicFleetSkillz);
    Text FIELD(szNotice);
};

// The meaning of the three texts and three numbers isn't fixed here; nHistoryType is the only
// field that can tell entries apart.
RECORD(_FleetHistory) {
    int64_t FIELD(nLogUnixEpoch);
    int32_t FIELD(nHistoryType);
    Text FIELDS(szData0, szData1, szData2);
    int64_t FIELDS(nData0, nData1, nData2);
};

RECORD(_FleetMemberInfo) {
    Ptr<_PCSimpleInfo> FIELD(simplePCInfo);
    FLEET_MEMBERTYPE FIELD(nMemberType);
    int64_t FIELD(nFleetPoint);
    bool FIELD(isFleetVIP);
};

RECORD(_FleetSupply) { int32_t FIELDS(nInfoIdx, nCnt); };

// Both sides have the same two parts, a _FleetBaseInfo and a list of members, under keys of their
// own.
RECORD(_FleetWarNodeInfo) {
    int32_t FIELD(nNodeIdx, "ni");
    Ptr<_FleetBaseInfo> FIELD(ownerFleetInfo, "oi");
    Ptr<_FleetBaseInfo> FIELD(challengerFleetInfo, "ci");
    RVR_STATE FIELD(nNodeState, "s");
    int64_t FIELD(nSafeEndUnixTime, "se");
    List<Ptr<_MicroPCInfo>> FIELD(ownerFleetMemberz, "om");
    List<Ptr<_MicroPCInfo>> FIELD(challengerFleetMemberz, "cm");
};

RECORD(_FleetWarRequest) {
    int64_t FIELDS(nToFleetIdx, nFromPilotIdx, nRequestUnixTime);
    Text FIELD(szRoom_id);
    // Declared without FIELD, so a request that is read back has it empty until someone fills it
    // in.
    Ptr<_FleetBaseInfo> fromFleetInfo; // not stored
};

}
