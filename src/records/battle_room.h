// A battle room: its waves, what spawns in them, and the key that names everybody in it. A tick is local time in
// milliseconds (Global::GetTickCount).
#pragma once
#include "core/enums.h"
#include "core/message.h"

class FormatArg;

namespace _Preset {

struct _AggroData;
struct _MissionPCInfo;
struct _MissionUserPlayInfo;
struct _MissionWaveInfo;
struct _SkillEffect;

// Names a player or a monster. A player's key is the pilot index; a monster's holds its wave, its step in the wave
// (below 10,000) and its number in the step (below 1,000).
RECORD(_MissionObjKey) {
    int64_t FIELD(nObjKey);
    bool FIELD(bIsNpc);
    int32_t FIELD(nTeam);

    _MissionObjKey() = default;
    explicit _MissionObjKey(const _MissionPCInfo&);
    _MissionObjKey(int64_t nTheObjKey, int32_t nTheTeam, bool bTheIsNpc);
    _MissionObjKey(int32_t nTheWaveIdx, int32_t nTheStepIdx, int32_t nTheMakeIdx, int32_t nTheTeam);

    static int64_t MakeKey(int32_t nTheWaveIdx, int32_t nTheStepIdx, int32_t nTheMakeIdx) {
        return int64_t{nTheWaveIdx} * 10'000'000 + int64_t{nTheStepIdx} * 1'000 + nTheMakeIdx;
    }
    static int32_t GetWaveIdx(int64_t nTheKey) { return static_cast<int32_t>(nTheKey / 10'000'000); }
    static int32_t GetStepIdx(int64_t nTheKey) { return static_cast<int32_t>(nTheKey % 10'000'000 / 1'000); }

    bool bIsPilot() const { return !bIsNpc; }
    int64_t nPilotIdx() const { return nObjKey; }
    int32_t nWaveIdx() const { return GetWaveIdx(nObjKey); }
    int32_t nMissionStepIdx() const { return GetStepIdx(nObjKey); }
    int32_t nMakeIdx() const { return static_cast<int32_t>(nObjKey % 1'000); }
    void SetWaveIdx(int32_t nTheWaveIdx) { nObjKey = nObjKey % 10'000'000 + MakeKey(nTheWaveIdx, 0, 0); }

    bool operator==(const _MissionObjKey& o) const { return nObjKey == o.nObjKey && bIsNpc == o.bIsNpc; }
    std::string ToString() const;    // "USER-42"
    std::string ToKeyString() const; // "WI1001,SI2,MI5"
};

// A monster.
RECORD(_MissionMakeObj, _MissionObjKey) {
    int32_t FIELDS(nMaxHP, nNowHP);
    NPC_AI_STATE FIELD(nAIState);
    int64_t FIELD(nAIMaster); // the player whose client moves it
    Text FIELD(szTargetId);
    int32_t FIELD(nWavePlayCnt); // of its wave, when it spawned
    int32_t FIELDS(nObjectIdx, nNPCGradeInfoIdx);
    Dict<int32_t, Ptr<_SkillEffect>> FIELD(dicSkillEffect); // by nInfoIdx
    int32_t FIELDS(nMaxDef, nNowDef, nPathIdx, nObjectType);
    Text FIELDS(szTargetGroup, szSubKeyOption);
    int32_t nGroupIdx = 0;
    Dict<int64_t, Ptr<_AggroData>> dicAggroData; // by pilot
    bool bIsHiddinObj = false;
    Dict<int64_t, int32_t> dicHitUserz; // damage taken, by pilot
    int64_t nDieTick = 0;

    _MissionMakeObj() = default;
    _MissionMakeObj(const _MissionWaveInfo&, int32_t nTheMakeIdx);
    void Init4Reuse(); // fresh life for a dead one; defence, effects and nDieTick are the caller's

    bool IsAlive() const { return nNowHP > 0; }
    bool IsFieldBoss() const;
    bool IsBossDungeonBoss() const;
    bool IsBoss() const { return IsFieldBoss() || IsBossDungeonBoss(); }
    bool bIsBoss() const; // of the older missions
    bool IsNotMovedBackNpc() const;
};

// An entry of a wave: what it spawns, how many and when. The stored members but the last are the columns of the battle
// setup tables.
RECORD(_MissionWaveInfo) {
    float FIELD(fHPChange); // each death heals szHPChangeTargetGroup: below 1 a share of their full hit points
    int32_t FIELDS(nAttack, nIsNextWaveKey);
    Text FIELD(szSubKeyOption); // marks like "HD,FB"; of timers and messages also waves
    int32_t FIELD(nObjectIdx);  // the monster; of messages and boards the text
    float FIELDS(fSpeedWeight, fSpawnHPRatio);
    int32_t FIELD(nObjectType); // a MISSION_OBJECT
    int32_t FIELDS(nIdx, nTeam);
    Text FIELD(szNextMakeStepIdxz); // the steps that follow when all are dead
    Text FIELDS(szClassifiedMissionIdx, szTargetGroup);
    int32_t FIELD(nMakeCnt); // alive at once; of a timer its seconds
    Text FIELD(szClassifiedObjectIdx);
    int32_t FIELD(nTotalMakeCnt); // below 1: no limit
    int32_t FIELDS(nWaveIdx, nGroupIdx, nPathIdx);
    int32_t FIELD(nMakeDelay); // seconds; negative: never
    int32_t FIELDS(nRewardIdx, nMissionStepIdx, nSpeed, nKeyOption, nNPCGradeInfoIdx);
    float FIELD(fAttackWeight);
    Text FIELD(szHPChangeTargetGroup);
    int32_t FIELDS(nRespawnDelaySec, nMaxHP);
    float FIELD(fHpWeight);
    Dict<int64_t, Ptr<_MissionMakeObj>> FIELD(MakeObjz); // all that spawned in this run of the wave, by key
    int32_t nRespwanCnt = 0;
    int64_t nLastRespawnTime = 0;          // of the first spawn, from which the later ones count
    List<Ptr<_MissionMakeObj>> DieObjList; // to be used again, oldest first
    Text szStar;
    int32_t nClass = 0; // a PLANE_CLASS, for the statistics

    bool Is(MISSION_OBJECT nTheType) const { return nObjectType == Int(nTheType); }
    bool HasMark(const FormatArg&) const;
    int32_t GetAliveCount() const;
};

// How often a wave was started in this room.
RECORD(_MissionWavePlayInfo) { int32_t FIELD(nPlayCnt); };

// The numbers in a mission's name ("Mission-01-00-00-0001") or in the id of a room made from it.
RECORD(_MissionClassifiedIdx) {
    int32_t FIELDS(nNationCode, nActIdx, nStageIdx, nMissionIdx, nWaveIdx, nIdx, nMakeIdx);

    _MissionClassifiedIdx() = default;
    explicit _MissionClassifiedIdx(std::string_view szTheClassifiedIdx); // throws record::Error for what is no number

    int32_t nRaidIdx() const { return nMissionIdx; }
    int32_t nChallengeIdx() const { return nStageIdx; }
    int32_t nChallengeStage() const { return nMissionIdx; }
    int32_t nNodeIdx() const { return nMissionIdx; }
    int32_t nPVPRoomIdx() const { return nMissionIdx; }
};

RECORD(_MissionRoomInfo) {
    Text FIELD(_id);
    bool FIELD(bIsSoloPlay);
    Text FIELDS(szServerName, szIP);
    int32_t FIELD(nPort);
    Text FIELD(szClassifiedMissionIdx);
    int64_t FIELDS(nStartTime, nWaveStartTime);
    int32_t FIELD(nWaveIdx);
    int64_t FIELD(nTimerEndTime); // 0: no timer runs
    Dict<int64_t, Ptr<_MissionPCInfo>> FIELD(MissionPCInfoz);
    Dict<Text, Dict<Text, Ptr<_MissionWaveInfo>>> FIELD(SetupInfoz); // "nWaveIdx1001", then "nIdx1"
    BATTLE_TYPE FIELD(nBattleType);
    int64_t FIELD(nMainAIMaster); // the player whose client moves the monsters
    NATION FIELD(nOwnerNation);
    Text FIELD(szBattleSetupIdx);
    int32_t FIELD(nBattleStage);
    int32_t nNodeIdx = 0;
    int32_t nPVPRoomIdx = 0;
    int32_t nChallengeIdx = 0;
    int32_t nChallengeStageIdx = 0;
    int32_t nSelectedBranch = 0;
    Dict<int64_t, Ptr<_MissionUserPlayInfo>> dicUserPlayInfo; // kills, by pilot
    Ptr<_MissionWaveInfo> timerInfo;                          // the entry whose timer runs

    void Init(); // no players, waves, node, arena room or branch
    bool IsIntro() const { return _id.starts_with("Intro"); }
    void AddNpcKillCnt(int64_t nThePilotIdx, int32_t nTheObjectIdx, int32_t nTheCnt);
    void AddUserKillCnt(int64_t nThePilotIdx, int32_t nTheCnt);
};

}
