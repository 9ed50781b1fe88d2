// Guilds of the older game, which calls them fleets, and their wars.
#pragma once
#include "core/enums.h"
#include "core/record.h"

namespace _Preset {

struct _MicroPCInfo;
struct _PCSimpleInfo;
struct _SkillItemInfo;

RECORD(_FleetBaseInfo) {
    int64_t FIELD(nFleetIdx, "fi");
    NATION FIELD(nNationCode, "nc");
    int32_t FIELD(nCountryCode, "cc");
    int32_t FIELD(nMarkIdx, "mi"); // the emblem
    Text FIELD(szName, "n");
    Text FIELD(szGreeting, "m");
    int64_t FIELD(nMakePilotIdx, "mpi"); // the founder
    FLEET_STATE FIELD(nState, "s");
    int32_t FIELD(nLevel, "l");
    int32_t FIELD(nNowMemberCnt, "nmc");
    int32_t FIELD(nIsAutoJoin, "aj"); // 1: nobody needs to be let in
};
RECORD(_FleetPointInfo) {
    int64_t FIELDS(nFleetPoint, nChallengePoint, nMissionPoint, nRVRPoint, nFleetWarPoint);
    int32_t FIELD(nRank_FleetPoint); // -1: none
};
RECORD(_FleetInfo) {
    Ptr<_FleetBaseInfo> FIELD(_fleetInfo);
    Ptr<_FleetPointInfo> FIELD(_fleetPointInfo);
    Dict<int32_t, Ptr<_SkillItemInfo>> FIELD(dicFleetSkillz);
    Text FIELD(szNotice);

    void Init();                 // a new guild without name, founder or rank; its skills stay
    _FleetBaseInfo& fleetInfo(); // both are made when they are first asked for
    _FleetPointInfo& fleetPointInfo();
};

RECORD(_FleetMemberInfo) {
    Ptr<_PCSimpleInfo> FIELD(simplePCInfo);
    FLEET_MEMBERTYPE FIELD(nMemberType);
    int64_t FIELD(nFleetPoint);
    bool FIELD(isFleetVIP);

    int64_t nPilotIdx() const; // -1: none
    Text szNickName() const;
};

// A line of a guild's diary.
RECORD(_FleetHistory) {
    int64_t FIELD(nLogUnixEpoch);
    int32_t FIELD(nHistoryType); // 1: a member came online, 2: has another rank, 3: won a raid
    Text FIELDS(szData0, szData1, szData2);
    int64_t FIELDS(nData0, nData1, nData2);

    int64_t nPilotIdx() const { return nData0; }
    const Text& szNickName() const { return szData0; }
    FLEET_MEMBERTYPE nMemberType() const { return static_cast<FLEET_MEMBERTYPE>(nData1); }
    const Text& szClassfiedIdx() const { return szData1; }
};

RECORD(_FleetSupply) { int32_t FIELDS(nInfoIdx, nCnt); };

// A place that guilds fight for, and a challenge to its holder.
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
    Ptr<_FleetBaseInfo> fromFleetInfo; // not stored

    int64_t nFromFleetIdx() const { return fromFleetInfo ? fromFleetInfo->nFleetIdx : -1; }
};
}
