// Levels, promotions, mercenaries, guardian and the opening of features.
#pragma once
#include "row.h"

namespace InfozLib {

struct TacticianUpgrade;

RECORD(SystemOpenRewardInfo) {
    int32_t FIELDS(nUINotiPosEnum, nGoalRewardCnt2, nGoalRewardCnt3, nGoalRewardCnt0, nGoalRewardCnt1);
    int32_t FIELDS(nNoticeDescIdx, nDescIdx, nIdx);
    Text FIELD(szOpenNotiPrefab);
    int32_t FIELDS(nGoalRewardType2, nGoalRewardType3, nGoalRewardType0, nGoalRewardType1, nTitleIdx);
    Text FIELD(szSystemThumbImage);
    int32_t FIELDS(nNoticeTitleIdx, nGoalRewardInfoIdx2, nGoalRewardInfoIdx3, nGoalRewardInfoIdx0);
    int32_t FIELD(nGoalRewardInfoIdx1);
    bool FIELDS(bIsNoticePopup, bIsNPCDirection_Left);
    int32_t FIELD(nStage);
};

RECORD(ContentOpenInfo) {
    int32_t FIELDS(nIsBeforeClear, nBeforeAreaIdx, nBeforeActIdx, nBeforeAreaStageIdx);
    Text FIELD(szBeforeGuideIdx);
    int32_t FIELDS(nIdx, nOpenTermStringIdx);
};

RECORD(PromotionInfo) {
    int32_t FIELDS(nPlusDemageMinus, nClass);
    float FIELDS(fWeightHP, fWeightDef);
    int32_t FIELDS(nPromotion, nNameIdx, nPlusHP, nPlusDemage, nPlusDemageAdd, nIdx, nPlusTotalPower);
    float FIELD(fWeightAttack);
};

RECORD(PromotionMissionInfo) { int32_t FIELDS(nGoalCnt, nPromotion, nIdx, nGoalType); };

RECORD(LevelInfo) {
    int32_t FIELDS(nClassNameIdx, nClass, nDegreeExp, nMaxFuel);
    int64_t FIELD(lMaxExp);
    int32_t FIELDS(nLevelNum, nIdx, nSupplyFuel);
};

RECORD(MercenaryInfo) {
    float FIELD(fWorldBossAtkBonus);
    int32_t FIELD(nOrder);
    Text FIELD(szDungeonRewardBonus);
    float FIELD(fDefWeight);
    int32_t FIELDS(nATKItemUpgradeIdx, nHPItemUpgradeIdx, nAirplaneInfoIdx, nSkillInfoIdx1, nShopListInfoIdx);
    int32_t FIELD(nSkillInfoIdx0);
    float FIELD(fGhemeBonus);
    int32_t FIELDS(nSkillInfoIdx2, nSkillInfoIdx3);
    float FIELDS(fExpBonus, fAtkWeight);
    int32_t FIELD(nDEFItemUpgradeIdx);
    float FIELD(fFieldBossAtkBonus);
    int32_t FIELD(nIdx);
    float FIELD(fDungeonRewardBonus);
    int32_t FIELD(nSkillCnt);
    float FIELD(fHPWeight);
};

RECORD(MercenaryLevelInfo) { int32_t FIELDS(nIdx, nMaxExp); };

RECORD(MercenarySkillLevelUpInfo) { int32_t FIELDS(nGhemPrice, nIdx); };

RECORD(MercenaryUpgradeInfo) { int32_t FIELDS(nNeedPieceCnt, nNeedLevel, nIdx); };

RECORD(VDLMercenarySlotInfo) { int32_t FIELDS(nSaleCashPrice, nIdx, nCashPrice); };

RECORD(VDLMercenarySkillSlotInfo) { int32_t FIELDS(nIdx, nCashPrice); };

RECORD(VDLInventoryExtendInfo) { int32_t FIELDS(nIdx, nCashPrice, nPlusCnt); };

RECORD(GuardianLevelUpInfo) { int32_t FIELDS(nGhemPrice, nIdx, nMaterialCnt); };

RECORD(TacticianUpgrade) {
    int32_t FIELDS(nUpgradeGhem, nItemAttributeUpgradeIdx);
    float FIELDS(fEffect_Ghem, fEffect_Attack, fEffect_DropProbability, fEffect_EXP, fEffect_Deffence, fEffect_HP);
    int32_t FIELDS(nIdx, nBuildUp);
};

RECORD(TacticianUpgradePercentInfo) { int32_t FIELDS(nGhem, nPercent, nIdx, nMaxPercent); };

RECORD(After_TacticianUpgradez) { Dict<int32_t, Ptr<TacticianUpgrade>> FIELD(_data); };

RECORD(HeadquartersUpgrade) {
    int32_t FIELDS(nUpgradeGhem, nRewardGhem, nRewardItemInfoIdx_2, nRewardItemInfoIdx_0, nRewardItemInfoIdx_1);
    int32_t FIELDS(nRewardItemCnt, nIdx, nBuildUp);
};

}
