// What battles leave behind: results while a room runs and when it ends, and the totals kept of many battles.
#pragma once
#include "battle_room.h"
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

struct _EventBoost;
struct _EventExchange;
struct _EventExtraClearReward;

// Kills by kind of target.
RECORD(_MissionKillRecord) {
    int64_t FIELDS(nBomber, nFighter, nShip);
    GAP(1);
    int64_t FIELDS(nTank, nBuilding);

    int64_t nTotalKill() const { return nBomber + nFighter + nShip + nTank; } // buildings don't count
};

// What a player did in a battle.
RECORD(_MissionRecord) {
    int32_t FIELD(nTotalKillCnt);
    int32_t FIELDS(nTotalAttackCnt, nTotalAttackDmg);     // dealt
    int32_t FIELDS(nTotalAttackedCnt, nTotalAttackedDmg); // taken
    int32_t FIELD(nRank);                                 // from 1; 0: the battle goes on
    int32_t FIELDS(nTotalDeath, nAssist);
    Ptr<_MissionKillRecord> FIELD(killRecord);
    int32_t FIELD(nTeam);
    int64_t FIELD(nRVRRankPoint);
    int32_t FIELDS(nMaxHP, nRemainHP);

    void Init(); // assists, team and hit points stay
    int32_t nRemainHPPercent() const;
};

RECORD(_BattleReward) {
    int32_t FIELDS(nExp, nGhem, nTax, nBonusExpRatio, nBonusGhemRatio); // the ratios in percent
    List<int32_t> FIELD(nItemInfoIdxz);

    void Init(); // the tax stays
    int32_t nItemInfoIdx() const { return nItemInfoIdxz.empty() ? -1 : nItemInfoIdxz[0]; }
};

// How many monsters of one kind a player killed.
RECORD(_MissionNpcKillInfo) { int32_t FIELDS(nObjectIdx, nCnt); };

// Whom a player killed.
RECORD(_MissionUserPlayInfo) {
    int64_t FIELD(nPilotIdx);
    Dict<int32_t, Ptr<_MissionNpcKillInfo>> FIELD(dicKillInfo); // by nObjectIdx
    int32_t FIELDS(nUserKillCnt, nRespawnCnt);

    void AddNpcKill(int32_t nTheObjectIdx, int32_t nTheKillCnt);
    void AddUserKill(int32_t nTheKillCnt) { nUserKillCnt += nTheKillCnt; }
    int32_t nTotalNpcKill() const;
};

// The result of a room. Its maps go by pilot.
RECORD(_MissionClearRankInfo) {
    bool FIELDS(bClearStar, bKillStar, bTimeStar, bRemainHPStar);
    int32_t FIELDS(nClearSec, nRemainHPPercent); // nRemainHPPercent: of all players together
    Dict<int64_t, Ptr<_MissionRecord>> FIELD(missionRecordz);
    Dict<int64_t, Ptr<_BattleReward>> FIELD(battleRewardz);

    int32_t StarCnt() const { return bClearStar + bKillStar + bTimeStar + bRemainHPStar; }
    int64_t GetMVPPilotIdx() const; // -1: nobody
    std::string ToString() const;   // "Rank:★★, ClearSec:75, HP:33"
};

// Told to the game when a battle is over.
RECORD(_BattleEndSync) {
    Text FIELD(_id);
    int32_t FIELDS(nEndWaveIdx, nUserCnt); // nEndWaveIdx tells whether it was won
    bool FIELD(bIsSoloPlay);
    Ptr<_MissionClearRankInfo> FIELD(clearRankInfo);
    Text FIELD(szClassfiedIdx);
    BATTLE_TYPE FIELD(nBattleType);
    int64_t FIELD(nPlaySec);
    Dict<int64_t, Ptr<_MissionUserPlayInfo>> FIELD(missionUserPlayInfoz);
    int32_t FIELD(nSelectedBranch);

    Ptr<_BattleReward> GetPilotBattleEndReward(int64_t nThePilotIdx) const;
    Ptr<_MissionRecord> GetRecord(int64_t nThePilotIdx) const;
    Ptr<_MissionUserPlayInfo> GetUserPlayInfo(int64_t nThePilotIdx) const {
        return missionUserPlayInfoz.get(nThePilotIdx);
    }
    Dict<int32_t, Ptr<_MissionNpcKillInfo>> GetNpcKillInfo(int64_t nThePilotIdx) const;
};

// How far an objective of the battle is.
RECORD(_MissionBoardInfo) {
    Text FIELD(szBoard_id);
    int32_t FIELDS(nNow, nMax);
    int32_t FIELD(nMissionStringIdx); // -1: the name of the target
    Text FIELD(szTargetGroup);        // groups, with commas; "TK1" and "TK2": the score of a team
    int32_t FIELD(nTeam);
    bool bUseHpValue = false;   // counts hit points, not heads
    int32_t nIsNextWaveKey = 0; // the wave that starts when it is reached; below 1: none

    std::string ToString() const;
};

// Damage as the older attack requests report it.
RECORD(_MissionDmgInfo, _MissionObjKey) { int32_t FIELDS(nDmg, nHitCnt); };
RECORD(_MissionUserDmgInfo) {
    int64_t FIELD(nPilotIdx);
    int32_t FIELDS(nDmg, nHitCnt);
    Text FIELD(strAttackItemType);

    _MissionUserDmgInfo() { strAttackItemType = "00-00-00"; }
};

// The running events, for a room.
RECORD(_BattleEventSync) {
    Ptr<_EventBoost> FIELDS(eventBoostAlli, eventBoostAxis);
    List<Ptr<_EventExchange>> FIELD(eventExchangez);
    List<Ptr<_EventExtraClearReward>> FIELD(eventExtraClearReward);
};

// Totals of one kind of battle.
RECORD(_BattleRecord) {
    int64_t FIELDS(nWin, nLose, nKill, nDeath, nAssist, nPlaySec);

    int64_t nPlayCnt() const { return nWin + nLose; }
    float fKDRatio() const; // 5 kills and no death make 5
    float fWinRatio() const;
    int64_t nKDRatio() const; // in ten thousandths
    int64_t nWinRatio() const;
};
RECORD(_BattleMissionRecord, _BattleRecord) { int64_t FIELD(nNoHitWin); };

RECORD(_MissionClearInfo) {
    int32_t FIELD(nMissionIdx);
    int32_t FIELD(nClearRank); // the most stars
    int32_t FIELDS(nClearCnt, nFailCnt);

    int32_t nPlayCnt() const { return nClearCnt + nFailCnt; }
};

RECORD(_RaidClearInfo) { int32_t FIELDS(nRaidIdx, nClearCnt, nFailCnt); };

RECORD(_ChallengePlay) {
    int32_t FIELD(nChallengeIdx);
    int64_t FIELD(nDBIdx);
    int32_t FIELD(nLastClearStage);
};

RECORD(_BattleRoomTicket) {
    Text FIELDS(_id, szIP);
    int32_t FIELD(nPort);
    Text FIELD(szHash, "szHash", record::Secret);
};

}
