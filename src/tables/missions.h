// Battles: stages, maps, and what comes in which wave.
#pragma once
#include "row.h"
#include "strings.h"

namespace InfozLib {

// The stages of the road.
RECORD(BattleStageInfo) {
    int32_t FIELD(nNPCItemDropPercent); // chance in 10000
    int32_t FIELDS(nBossNPC_Atk, nBossNPC_HP, nBossRewardCnt0, nBossRewardCnt1, nBossRewardCnt2, nBossRewardCnt3);
    int32_t FIELD(nMapStageIdx);     // map 1 to 9: BattleMapInfo, and its waves from 1000 times that on
    int32_t FIELD(nNPCInfoIdx);      // monster: AirplaneInfo
    int32_t FIELD(nBossRewardType0); // 0: the fixed rewards
    int32_t FIELDS(nBossRewardType1, nBossRewardType2, nBossRewardExp, nBossRewardType3, nIdx, nNPC_HP, nNPCRewardGhem);
    int32_t FIELDS(nBossRewardGhem, nNPC_Def, nBossNPCInfoIdx, nBossRewardInfoIdx0, nBossRewardInfoIdx1);
    int32_t FIELDS(nBossRewardInfoIdx2, nBossRewardInfoIdx3, nNPC_Atk, nNPCGradeInfoIdx, nNPCRewardExp);
    int32_t FIELDS(nBossNPCGradeInfoIdx, nBossNPC_Def);
};

// For reaching a stage.
RECORD(BattleStageRewardInfo) {
    int32_t FIELDS(nRewardType1, nRewardType0, nRewardCnt1, nRewardCnt0, nRewardInfoIdx1, nRewardInfoIdx0, nStage);
    int32_t FIELD(nIdx);
};

// Maps: 1 to 9 of stages, 100 + dungeon, 200 + boss dungeon, 301 the arena.
RECORD(BattleMapInfo) {
    Text FIELD(szPositionName); // where heroes start: "Spawn_1,Spawn_2"
    int32_t FIELDS(nFogEnd, nFogStart);
    Text FIELD(szMapName);
    float FIELD(fFogR);
    Text FIELD(szTrnName);
    float FIELD(fFogG);
    int32_t FIELD(nIdx);
    float FIELD(fFogB);
};

// Waves

// A step of a wave: what appears, how often, and what then.
RECORD(BaseBattleSetupInfo) {
    float FIELD(fHPChange);
    int32_t FIELD(nAttack);
    int32_t FIELD(nIsNextWaveKey); // the wave that follows, -1 none
    Text FIELD(szSubKeyOption);    // words like FB (the boss of a stage) or FBT (its clock)
    int32_t FIELD(nObjectIdx);     // AirplaneInfo; of a choice, its messages
    float FIELDS(fSpeedWeight, fSpawnHPRatio);
    int32_t FIELD(nObjectType); // MISSION_OBJECT
    int32_t FIELD(nIdx);
    int32_t FIELD(nTeam);           // 2 against the players
    Text FIELD(szNextMakeStepIdxz); // steps that follow; "" or "-" none
    Text FIELDS(szClassifiedMissionIdx, szTargetGroup);
    int32_t FIELD(nMakeCnt);           // at once
    Text FIELD(szClassifiedObjectIdx); // tells clocks and boards apart
    int32_t FIELD(nTotalMakeCnt);      // in all; -1: without end
    int32_t FIELDS(nWaveIdx, nGroupIdx, nPathIdx, nMakeDelay, nRewardIdx);
    int32_t FIELD(nMissionStepIdx); // number within the wave
    int32_t FIELD(nSpeed);
    int32_t FIELD(nKeyOption); // 1, 2: choices A and B
    int32_t FIELD(nNPCGradeInfoIdx);
    float FIELD(fAttackWeight);
    Text FIELD(szHPChangeTargetGroup);
    int32_t FIELDS(nRespawnDelaySec, nMaxHP);
    float FIELD(fHpWeight);
};
RECORD(MissionSetupInfo, BaseBattleSetupInfo){};
RECORD(RaidSetupInfo, BaseBattleSetupInfo){};
RECORD(RVRSetupInfo, BaseBattleSetupInfo){};
// By mission, then "nWaveIdx" + wave, then "nIdx" + step.
RECORD(After_BaseBattleSetupInfoz) { Dict<Text, Dict<Text, Ptr<BaseBattleSetupInfo>>> FIELD(_data); };
RECORD(After_MissionSetupInfoz, After_BaseBattleSetupInfoz){};
RECORD(After_MissionSetupInfoz_S01, After_BaseBattleSetupInfoz){};
RECORD(After_RaidSetupInfoz, After_BaseBattleSetupInfoz){};
RECORD(After_RVRSetupInfoz, After_BaseBattleSetupInfoz){};
RECORD(After_PVPSetupInfoz, After_BaseBattleSetupInfoz){};
RECORD(After_FleetWarSetupInfoz, After_BaseBattleSetupInfoz){};

// Missions and raids

// Fog, sky and templates of a map.
RECORD(BaseMapInfo) {
    int32_t FIELDS(nFogEnd, nFogStart);
    Text FIELDS(szPathName, szMapObjName);
    float FIELD(fFogR);
    Text FIELD(szSkyBoxName);
    float FIELD(fFogG);
    int32_t FIELD(nIdx);
    float FIELD(fFogB);
};

// Row 1 is the map of every battle of the road.
RECORD(MissionInfo, BaseMapInfo) {
    int32_t FIELDS(nPlaneIdx_1_5, nPlaneIdx_1_4, nPlaneIdx_1_1, nPlaneIdx_1_0, nPlaneIdx_1_3, nPlaneIdx_2_2);
    int32_t FIELDS(nPlaneIdx_2_3, nPlaneIdx_2_0, nPlaneIdx_2_1, nName_Idx, nPlaneIdx_2_5, nPlaneIdx_3_3, nPlaneIdx_3_2);
    int32_t FIELDS(nPlaneIdx_3_1, nPlaneIdx_3_0, nPlaneIdx_3_5, nPlaneIdx_3_4);
    Text FIELD(szGiftDesc);
    int32_t FIELD(nPlaneIdx_1_2);
    float FIELDS(fBranchValue2, fBranchValue3, fBranchValue0, fBranchValue1);
    int32_t FIELD(nMinLv);
    Text FIELD(szClassifiedMissionIdx); // "Mission-01-00-00-0001": its rooms, waves and messages
    int32_t FIELDS(nPlaneIdx_2_4, nBranchCount, nResultRewardIdx_2, nResultRewardIdx_3, nResultRewardIdx_0);
    int32_t FIELDS(nResultRewardIdx_1, nPlaneIdx_0_1, nAct, nPlaneIdx_0_4, nPlaneIdx_0_5, nStage, nStageName_Idx);
    int32_t FIELDS(nPlaneIdx_0_0, nBranchType, nPlaneIdx_0_2, nPlaneIdx_0_3);
};

RECORD(RaidInfo, BaseMapInfo) {
    Text FIELD(szMainTexture);
    int32_t FIELD(nMinLV);
    int32_t FIELD(nPopupPrefab); // scene 1, 2 or 3 of its window
    int32_t FIELD(nName_Idx);
    Text FIELD(szBGTexture);
    int32_t FIELD(nStar4Mission); // class of the reward shown
    int32_t FIELDS(nRewardExp, nSuccessGhem, nSuccessExp, nFailGhem);
    float FIELD(fRewardProbability_Fix); // chance of the item below, as a fraction
    Text FIELD(szClassifiedMissionIdx);
    int32_t FIELD(nFailExp);
    Text FIELD(szStart4Mission);
    int32_t FIELD(nRewardGhem);
    Text FIELD(szDescIdx);
    float FIELD(fRewardItemInfoIdx);
    Text FIELD(szRewardBoxIdxz); // boxes that the others draw from
};

// Messages during a mission.
RECORD(MissionStringInfo, BaseStringInfo) {
    int32_t FIELD(nEffectIdx); // who speaks
    int32_t FIELD(nMsgIdx);    // the group
    Text FIELD(szClassifiedMissionIdx);
};
// By mission, then group, then row.
RECORD(After_MissionStringInfoz) { Dict<Text, Dict<int32_t, Ptr<MissionStringInfo>>> FIELD(_data); };

RECORD(MissionStringEffectInfo) {
    Text FIELD(szEffectSound);
    int32_t FIELDS(nIdx, nPictureNum, nPosition);
};

// A mission of infoz_mission.infoz; its messages by LANG.
RECORD(After_MissionDataInfoz) {
    Ptr<After_MissionSetupInfoz> FIELD(infoMissionSetupz);
    Dict<int32_t, Ptr<After_MissionStringInfoz>> FIELD(infoMissionStringz);
};

RECORD(ChallengeInfo) {
    Text FIELDS(szMainTexture, szStart4Mission, szDescIdx);
    int32_t FIELD(nNameIdx); // ChallengeNameStringInfo
    int32_t FIELDS(nMinLV, nIdx);
    Text FIELD(szBGTexture);
};

// Names are rows of MissionName.
RECORD(ChallengeStageInfo) {
    float FIELD(fDifficultyWeight);
    int32_t FIELDS(nStar4Mission, nStage, nChallengeIdx, nSuccessGhem);
    Text FIELDS(szStar4Mission, szTexture, szClassifiedMissionIdx_Alliance, szClassifiedMissionIdx_Axis);
    Text FIELD(szRewardBoxIdxz);
    int32_t FIELDS(nSuccessExp, nFailGhem, nRewardItemInfoIdx);
    Text FIELD(szChallengeClassfiedIdx);
    int32_t FIELDS(nNameIdx_Alliance, nFailExp);
    float FIELD(fRewardProbability_Fix);
    int32_t FIELDS(nIdx, nNameIdx_Axis);
};
// By challenge, then stage.
RECORD(After_ChallengeStageInfoz) { Dict<int32_t, Ptr<ChallengeStageInfo>> FIELD(_data); };

RECORD(StageInfo) { int32_t FIELDS(nGoalCnt, nBossMonsterIdx, nMonsterIdx, nIdx); };

}
