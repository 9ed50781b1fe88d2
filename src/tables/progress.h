// How heroes, companions and the guardian grow, and what opens when.
#pragma once
#include "row.h"

namespace InfozLib {

// Levels of heroes and companions.
RECORD(LevelInfo) {
    int32_t FIELD(nClassNameIdx);
    int32_t FIELD(nClass);     // picks the rank picture
    int32_t FIELD(nDegreeExp); // experience of this level alone
    int32_t FIELD(nMaxFuel);
    int64_t FIELD(lMaxExp); // experience of all levels up to this one
    int32_t FIELDS(nLevelNum, nIdx, nSupplyFuel);
};

// Promotions. Battles look a row up by its number alone, lists by class and promotion.
RECORD(PromotionInfo) {
    int32_t FIELDS(nPlusDemageMinus, nClass);
    float FIELD(fWeightHP); // factors of the hero's values
    float FIELD(fWeightDef);
    int32_t FIELDS(nPromotion, nNameIdx, nPlusHP, nPlusDemage, nPlusDemageAdd, nIdx, nPlusTotalPower);
    float FIELD(fWeightAttack);
};

// What a promotion wants.
RECORD(PromotionMissionInfo) {
    int32_t FIELD(nGoalCnt);
    int32_t FIELD(nPromotion); // the one it leads to
    int32_t FIELD(nIdx);
    int32_t FIELD(nGoalType); // VDL_QUEST_TYPE
};

// Features that open at a stage, with a first gift. Only one can open at a stage.
RECORD(SystemOpenRewardInfo) {
    int32_t FIELD(nUINotiPosEnum); // VDL_UINOTI_POS, the feature
    int32_t FIELDS(nGoalRewardCnt2, nGoalRewardCnt3, nGoalRewardCnt0, nGoalRewardCnt1, nNoticeDescIdx, nDescIdx, nIdx);
    Text FIELD(szOpenNotiPrefab); // the window that tells it
    int32_t FIELDS(nGoalRewardType2, nGoalRewardType3, nGoalRewardType0, nGoalRewardType1, nTitleIdx);
    Text FIELD(szSystemThumbImage);
    int32_t FIELDS(nNoticeTitleIdx, nGoalRewardInfoIdx2, nGoalRewardInfoIdx3, nGoalRewardInfoIdx0, nGoalRewardInfoIdx1);
    bool FIELDS(bIsNoticePopup, bIsNPCDirection_Left);
    int32_t FIELD(nStage); // 2 or more
};

// Bigger bags, by what was bought so far.
RECORD(VDLInventoryExtendInfo) {
    int32_t FIELD(nIdx);
    int32_t FIELD(nCashPrice); // of the next piece
    int32_t FIELD(nPlusCnt);   // places of all pieces so far
};

// Levels of the guardian.
RECORD(GuardianLevelUpInfo) {
    int32_t FIELDS(nGhemPrice, nIdx);
    int32_t FIELD(nMaterialCnt); // pieces of item 17009
};

// Companions

// The companions.
RECORD(MercenaryInfo) {
    float FIELD(fWorldBossAtkBonus);  // the bonuses of all three companions are multiplied; 1 is none
    int32_t FIELD(nOrder);            // place in the list
    Text FIELD(szDungeonRewardBonus); // a factor for each dungeon: "1,1.2,1"
    float FIELD(fDefWeight);          // fAtkWeight, fDefWeight, fHPWeight: factors of the level's worth
    int32_t FIELDS(nATKItemUpgradeIdx, nHPItemUpgradeIdx, nAirplaneInfoIdx, nSkillInfoIdx1);
    int32_t FIELD(nShopListInfoIdx); // where it is for sale, -1 nowhere
    int32_t FIELD(nSkillInfoIdx0);
    float FIELD(fGhemeBonus);
    int32_t FIELDS(nSkillInfoIdx2, nSkillInfoIdx3);
    float FIELDS(fExpBonus, fAtkWeight);
    int32_t FIELD(nDEFItemUpgradeIdx);
    float FIELD(fFieldBossAtkBonus);
    int32_t FIELD(nIdx);
    float FIELD(fDungeonRewardBonus);
    int32_t FIELD(nSkillCnt); // how many of its skills it has, 0 to 4
    float FIELD(fHPWeight);
};

// Stars, from 2 on.
RECORD(MercenaryUpgradeInfo) {
    int32_t FIELD(nNeedPieceCnt); // to reach this star
    int32_t FIELDS(nNeedLevel, nIdx);
};

// Levels of their skills.
RECORD(MercenarySkillLevelUpInfo) {
    int32_t FIELD(nGhemPrice); // to get beyond this level
    int32_t FIELD(nIdx);
};

// Places for companions, and for their skills, by those bought so far.
RECORD(VDLMercenarySlotInfo) {
    int32_t FIELD(nSaleCashPrice); // of the first one, in a hero's first days
    int32_t FIELDS(nIdx, nCashPrice);
};

RECORD(VDLMercenarySkillSlotInfo) { int32_t FIELDS(nIdx, nCashPrice); };

RECORD(MercenaryLevelInfo) { int32_t FIELDS(nIdx, nMaxExp); };

// The older game

// What must be done before a feature opens.
RECORD(ContentOpenInfo) {
    int32_t FIELD(nIsBeforeClear); // UIGUIDE_ISBEFORECLEAR
    int32_t FIELDS(nBeforeAreaIdx, nBeforeActIdx, nBeforeAreaStageIdx);
    Text FIELD(szBeforeGuideIdx); // guides that must have been seen
    int32_t FIELDS(nIdx, nOpenTermStringIdx);
};

// Levels of a tactician.
RECORD(TacticianUpgrade) {
    int32_t FIELD(nUpgradeGhem); // to reach this level
    int32_t FIELD(nItemAttributeUpgradeIdx);
    float FIELD(fEffect_Ghem); // factors, 1 is none
    float FIELDS(fEffect_Attack, fEffect_DropProbability, fEffect_EXP, fEffect_Deffence, fEffect_HP);
    int32_t FIELDS(nIdx, nBuildUp);
};
// By group, then level.
RECORD(After_TacticianUpgradez) { Dict<int32_t, Ptr<TacticianUpgrade>> FIELD(_data); };

RECORD(TacticianUpgradePercentInfo) { int32_t FIELDS(nGhem, nPercent, nIdx, nMaxPercent); };

RECORD(HeadquartersUpgrade) {
    int32_t FIELDS(nUpgradeGhem, nRewardGhem);
    int32_t FIELD(nRewardItemInfoIdx_2); // -1: none
    int32_t FIELDS(nRewardItemInfoIdx_0, nRewardItemInfoIdx_1, nRewardItemCnt, nIdx, nBuildUp);
};

}
