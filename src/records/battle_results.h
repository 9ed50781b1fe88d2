// What battles leave behind: results, statistics, records.
#pragma once
#include "battle_room.h"
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

struct _BattleReward;
struct _EventBoost;
struct _EventExchange;
struct _EventExtraClearReward;
struct _MissionClearRankInfo;
struct _MissionKillRecord;
struct _MissionNpcKillInfo;
struct _MissionRecord;
struct _MissionUserPlayInfo;

RECORD(_BattleEndSync) {
    Text FIELD(_id);
    int32_t FIELDS(nEndWaveIdx, nUserCnt);
    bool FIELD(bIsSoloPlay);
    Ptr<_MissionClearRankInfo> FIELD(clearRankInfo);
    Text FIELD(szClassfiedIdx);
    BATTLE_TYPE FIELD(nBattleType);
    int64_t FIELD(nPlaySec);
    Dict<int64_t, Ptr<_MissionUserPlayInfo>> FIELD(missionUserPlayInfoz);
    int32_t FIELD(nSelectedBranch);
};

RECORD(_MissionClearRankInfo) {
    bool FIELDS(bClearStar, bKillStar, bTimeStar, bRemainHPStar);
    int32_t FIELDS(nClearSec, nRemainHPPercent);
    Dict<int64_t, Ptr<_MissionRecord>> FIELD(missionRecordz);
    Dict<int64_t, Ptr<_BattleReward>> FIELD(battleRewardz);
};

RECORD(_MissionRecord) {
    int32_t FIELDS(nTotalKillCnt, nTotalAttackCnt, nTotalAttackDmg, nTotalAttackedCnt, nTotalAttackedDmg, nRank);
    int32_t FIELDS(nTotalDeath, nAssist);
    Ptr<_MissionKillRecord> FIELD(killRecord);
    int32_t FIELD(nTeam);
    int64_t FIELD(nRVRRankPoint);
    int32_t FIELDS(nMaxHP, nRemainHP);
};

RECORD(_MissionKillRecord) {
    int64_t FIELDS(nBomber, nFighter, nShip);
    GAP(1);
    int64_t FIELDS(nTank, nBuilding);
};

RECORD(_BattleReward) {
    int32_t FIELDS(nExp, nGhem, nTax, nBonusExpRatio, nBonusGhemRatio);
    List<int32_t> FIELD(nItemInfoIdxz);
};

RECORD(_MissionUserPlayInfo) {
    int64_t FIELD(nPilotIdx);
    Dict<int32_t, Ptr<_MissionNpcKillInfo>> FIELD(dicKillInfo);
    int32_t FIELDS(nUserKillCnt, nRespawnCnt);
};

RECORD(_MissionNpcKillInfo) { int32_t FIELDS(nObjectIdx, nCnt); };

RECORD(_MissionBoardInfo) {
    Text FIELD(szBoard_id);
    int32_t FIELDS(nNow, nMax, nMissionStringIdx);
    Text FIELD(szTargetGroup);
    int32_t FIELD(nTeam);
    bool bUseHpValue = false;   // not stored
    int32_t nIsNextWaveKey = 0; // not stored
};

RECORD(_MissionDmgInfo, _MissionObjKey) { int32_t FIELDS(nDmg, nHitCnt); };

RECORD(_MissionUserDmgInfo) {
    int64_t FIELD(nPilotIdx);
    int32_t FIELDS(nDmg, nHitCnt);
    Text FIELD(strAttackItemType);
};

RECORD(_BattleEventSync) {
    Ptr<_EventBoost> FIELDS(eventBoostAlli, eventBoostAxis);
    List<Ptr<_EventExchange>> FIELD(eventExchangez);
    List<Ptr<_EventExtraClearReward>> FIELD(eventExtraClearReward);
};

RECORD(_BattleRecord) { int64_t FIELDS(nWin, nLose, nKill, nDeath, nAssist, nPlaySec); };

RECORD(_BattleMissionRecord) { int64_t FIELDS(nWin, nLose, nKill, nDeath, nAssist, nPlaySec, nNoHitWin); };

RECORD(_MissionClearInfo) { int32_t FIELDS(nMissionIdx, nClearRank, nClearCnt, nFailCnt); };

RECORD(_RaidClearInfo) { int32_t FIELDS(nRaidIdx, nClearCnt, nFailCnt); };

RECORD(_ChallengePlay) {
    int32_t FIELD(nChallengeIdx);
    int64_t FIELD(nDBIdx);
    int32_t FIELD(nLastClearStage);
};

RECORD(_BattleRoomTicket) {
    Text FIELDS(_id, szIP);
    int32_t FIELD(nPort);
    Text FIELD(szHash);
};

}
