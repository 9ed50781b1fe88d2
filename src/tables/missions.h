// Battle stages, maps, and what comes in which wave.
#pragma once
#include "row.h"
#include "strings.h"

namespace InfozLib {

struct BaseBattleSetupInfo;
struct ChallengeStageInfo;
struct IntroSettingInfo;
struct MissionStringInfo;

RECORD(After_BaseBattleSetupInfoz) { Dict<Text, Dict<Text, Ptr<BaseBattleSetupInfo>>> FIELD(_data); };

RECORD(After_MissionStringInfoz) { Dict<Text, Dict<int32_t, Ptr<MissionStringInfo>>> FIELD(_data); };

RECORD(After_ChallengeStageInfoz) { Dict<int32_t, Ptr<ChallengeStageInfo>> FIELD(_data); };

RECORD(After_IntroSettingInfoz) { List<Ptr<IntroSettingInfo>> FIELD(_data); };

RECORD(BaseMapInfo) {
    int32_t FIELDS(nFogEnd, nFogStart);
    Text FIELDS(szPathName, szMapObjName);
    float FIELD(fFogR);
    Text FIELD(szSkyBoxName);
    float FIELD(fFogG);
    int32_t FIELD(nIdx);
    float FIELD(fFogB);
};

RECORD(MissionInfo, BaseMapInfo) {
    int32_t FIELDS(nPlaneIdx_1_5, nPlaneIdx_1_4, nPlaneIdx_1_1, nPlaneIdx_1_0, nPlaneIdx_1_3, nPlaneIdx_2_2);
    int32_t FIELDS(nPlaneIdx_2_3, nPlaneIdx_2_0, nPlaneIdx_2_1, nName_Idx, nPlaneIdx_2_5, nPlaneIdx_3_3);
    int32_t FIELDS(nPlaneIdx_3_2, nPlaneIdx_3_1, nPlaneIdx_3_0, nPlaneIdx_3_5, nPlaneIdx_3_4);
    Text FIELD(szGiftDesc);
    int32_t FIELD(nPlaneIdx_1_2);
    float FIELDS(fBranchValue2, fBranchValue3, fBranchValue0, fBranchValue1);
    int32_t FIELD(nMinLv);
    Text FIELD(szClassifiedMissionIdx);
    int32_t FIELDS(nPlaneIdx_2_4, nBranchCount, nResultRewardIdx_2, nResultRewardIdx_3, nResultRewardIdx_0);
    int32_t FIELDS(nResultRewardIdx_1, nPlaneIdx_0_1, nAct, nPlaneIdx_0_4, nPlaneIdx_0_5, nStage, nStageName_Idx);
    int32_t FIELDS(nPlaneIdx_0_0, nBranchType, nPlaneIdx_0_2, nPlaneIdx_0_3);
};

RECORD(RaidInfo, BaseMapInfo) {
    Text FIELD(szMainTexture);
    int32_t FIELDS(nMinLV, nPopupPrefab, nName_Idx);
    Text FIELD(szBGTexture);
    int32_t FIELDS(nStar4Mission, nRewardExp, nSuccessGhem, nSuccessExp, nFailGhem);
    float FIELD(fRewardProbability_Fix);
    Text FIELD(szClassifiedMissionIdx);
    int32_t FIELD(nFailExp);
    Text FIELD(szStart4Mission);
    int32_t FIELD(nRewardGhem);
    Text FIELD(szDescIdx);
    float FIELD(fRewardItemInfoIdx);
    Text FIELD(szRewardBoxIdxz);
};

RECORD(BaseBattleSetupInfo) {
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
};

RECORD(IntroSettingInfo) {
    int32_t FIELD(nNarrationStartTriggerIdx);
    Text FIELD(szPrefabName);
    int32_t FIELDS(nFogEnd, nNarrationIdx, nFogStart, nIntroStep);
    Text FIELD(szFadeTexture);
    float FIELD(fFogR);
    int32_t FIELD(nExitTriggerIdx);
    Text FIELD(szSkyBoxName);
    int32_t FIELD(nNextStep);
    float FIELD(fFogG);
    int32_t FIELD(nIdx);
    float FIELD(fFogB);
    int32_t FIELDS(nNarrationFinishTriggerIdx, nNarrationPos);
};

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

RECORD(RaidSetupInfo, BaseBattleSetupInfo){};

RECORD(MissionSetupInfo, BaseBattleSetupInfo){};

RECORD(MissionStringEffectInfo) {
    Text FIELD(szEffectSound);
    int32_t FIELDS(nIdx, nPictureNum, nPosition);
};

RECORD(MissionStringInfo, BaseStringInfo) {
    int32_t FIELDS(nEffectIdx, nMsgIdx);
    Text FIELD(szClassifiedMissionIdx);
};

RECORD(BattleMapInfo) {
    Text FIELD(szPositionName);
    int32_t FIELDS(nFogEnd, nFogStart);
    Text FIELD(szMapName);
    float FIELD(fFogR);
    Text FIELD(szTrnName);
    float FIELD(fFogG);
    int32_t FIELD(nIdx);
    float FIELD(fFogB);
};

RECORD(BattleStageInfo) {
    int32_t FIELDS(nNPCItemDropPercent, nBossNPC_Atk, nBossNPC_HP, nBossRewardCnt0, nBossRewardCnt1);
    int32_t FIELDS(nBossRewardCnt2, nBossRewardCnt3, nMapStageIdx, nNPCInfoIdx, nBossRewardType0, nBossRewardType1);
    int32_t FIELDS(nBossRewardType2, nBossRewardExp, nBossRewardType3, nIdx, nNPC_HP, nNPCRewardGhem);
    int32_t FIELDS(nBossRewardGhem, nNPC_Def, nBossNPCInfoIdx, nBossRewardInfoIdx0, nBossRewardInfoIdx1);
    int32_t FIELDS(nBossRewardInfoIdx2, nBossRewardInfoIdx3, nNPC_Atk, nNPCGradeInfoIdx, nNPCRewardExp);
    int32_t FIELDS(nBossNPCGradeInfoIdx, nBossNPC_Def);
};

RECORD(BattleStageRewardInfo) {
    int32_t FIELDS(nRewardType1, nRewardType0, nRewardCnt1, nRewardCnt0, nRewardInfoIdx1, nRewardInfoIdx0, nStage);
    int32_t FIELD(nIdx);
};

}
