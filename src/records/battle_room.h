// A battle room, its waves and its monsters.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

struct _AggroData;
struct _MissionMakeObj;
struct _MissionPCInfo;
struct _MissionUserPlayInfo;
struct _MissionWaveInfo;
struct _SkillEffect;

RECORD(_MissionObjKey) {
    int64_t FIELD(nObjKey);
    bool FIELD(bIsNpc);
    int32_t FIELD(nTeam);
};

RECORD(_MissionMakeObj, _MissionObjKey) {
    int32_t FIELDS(nMaxHP, nNowHP);
    NPC_AI_STATE FIELD(nAIState);
    int64_t FIELD(nAIMaster);
    Text FIELD(szTargetId);
    int32_t FIELDS(nWavePlayCnt, nObjectIdx, nNPCGradeInfoIdx);
    Dict<int32_t, Ptr<_SkillEffect>> FIELD(dicSkillEffect);
    int32_t FIELDS(nMaxDef, nNowDef, nPathIdx, nObjectType);
    Text FIELDS(szTargetGroup, szSubKeyOption);
    int32_t nGroupIdx = 0;                       // not stored
    Dict<int64_t, Ptr<_AggroData>> dicAggroData; // not stored
    bool bIsHiddinObj = false;                   // not stored
    Dict<int64_t, int32_t> dicHitUserz;          // not stored
    int64_t nDieTick = 0;                        // not stored
};

RECORD(_MissionWaveInfo) {
    float FIELD(fHPChange);
    int32_t FIELDS(nAttack, nIsNextWaveKey);
    Text FIELD(szSubKeyOption);
    int32_t FIELD(nObjectIdx);
    float FIELDS(fSpeedWeight, fSpawnHPRatio);
    int32_t FIELDS(nObjectType, nIdx, nTeam);
    Text FIELDS(szNextMakeStepIdxz, szClassifiedMissionIdx, szTargetGroup);
    int32_t FIELD(nMakeCnt);
    Text FIELD(szClassifiedObjectIdx);
    int32_t FIELDS(nTotalMakeCnt, nWaveIdx, nGroupIdx, nPathIdx, nMakeDelay, nRewardIdx, nMissionStepIdx, nSpeed);
    int32_t FIELDS(nKeyOption, nNPCGradeInfoIdx);
    float FIELD(fAttackWeight);
    Text FIELD(szHPChangeTargetGroup);
    int32_t FIELDS(nRespawnDelaySec, nMaxHP);
    float FIELD(fHpWeight);
    Dict<int64_t, Ptr<_MissionMakeObj>> FIELD(MakeObjz);
    int32_t nRespwanCnt = 0;               // not stored
    int64_t nLastRespawnTime = 0;          // not stored
    List<Ptr<_MissionMakeObj>> DieObjList; // not stored
    Text szStar;                           // not stored
    int32_t nClass = 0;                    // not stored
};

RECORD(_MissionWavePlayInfo) { int32_t FIELD(nPlayCnt); };

RECORD(_MissionClassifiedIdx) {
    int32_t FIELDS(nNationCode, nActIdx, nStageIdx, nMissionIdx, nWaveIdx, nIdx, nMakeIdx);
};

RECORD(_MissionRoomInfo) {
    Text FIELD(_id);
    bool FIELD(bIsSoloPlay);
    Text FIELDS(szServerName, szIP);
    int32_t FIELD(nPort);
    Text FIELD(szClassifiedMissionIdx);
    int64_t FIELDS(nStartTime, nWaveStartTime);
    int32_t FIELD(nWaveIdx);
    int64_t FIELD(nTimerEndTime);
    Dict<int64_t, Ptr<_MissionPCInfo>> FIELD(MissionPCInfoz);
    Dict<Text, Dict<Text, Ptr<_MissionWaveInfo>>> FIELD(SetupInfoz);
    BATTLE_TYPE FIELD(nBattleType);
    int64_t FIELD(nMainAIMaster);
    NATION FIELD(nOwnerNation);
    Text FIELD(szBattleSetupIdx);
    int32_t FIELD(nBattleStage);
    int32_t nNodeIdx = 0;                                     // not stored
    int32_t nPVPRoomIdx = 0;                                  // not stored
    int32_t nChallengeIdx = 0;                                // not stored
    int32_t nChallengeStageIdx = 0;                           // not stored
    int32_t nSelectedBranch = 0;                              // not stored
    Dict<int64_t, Ptr<_MissionUserPlayInfo>> dicUserPlayInfo; // not stored
    Ptr<_MissionWaveInfo> timerInfo;                          // not stored
};

}
