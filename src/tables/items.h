// Items: kinds, grades, options and sets.
#pragma once
#include "row.h"

namespace InfozLib {

struct BoxItemInfo;
struct DropItemPercentInfo;
struct ItemInfo;
struct ItemSubOptUpgradeInfo;
struct ItemUpgrade;

RECORD(ItemInfo) {
    bool FIELD(bIsSpecial);
    int32_t FIELDS(nMaxUpgrade, nEffectPeriodMinute);
    bool FIELDS(bIsEngine, bIsWeapon02, bIsBomb);
    Text FIELD(szIconName);
    float FIELDS(fEffect_AttackRange, fEffect_HP);
    bool FIELD(bIsWeapon01);
    int32_t FIELD(nName_Idx);
    bool FIELDS(bIsTorpedo, bIsMachineGun, bIsArmor);
    int32_t FIELD(nBuy_Ghem);
    Text FIELD(szItemType);
    float FIELD(fEffect_SplashRange);
    int32_t FIELD(nItemEquipType);
    bool FIELDS(bIsHelmet, bIsAirMine);
    int32_t FIELD(nItemUpgradeInfoIdx);
    bool FIELD(bIsTactician);
    Text FIELD(szSFX_Use_From);
    bool FIELD(bIsNeckless);
    float FIELD(fEffect_Deffence);
    bool FIELDS(bIsBodyArmor, bIsBoots, bIsNoseArt, bIsNationMark);
    int32_t FIELD(nIdx);
    bool FIELD(bIsDecal);
    int32_t FIELD(nItemEquipType_0);
    bool FIELD(bIsMedal);
    float FIELDS(fEffect_Speed, fEffect_Ghem);
    bool FIELD(bIsMissile);
    Text FIELD(szSFX_Use_To);
    float FIELD(fEffect_Attack);
    bool FIELD(bIsRocket);
    int32_t FIELD(nSell_Ghem);
    bool FIELD(bIsBelt);
    int32_t FIELD(nItemEquipType_3);
    Text FIELD(szStar);
    bool FIELD(bIsCannon);
    int32_t FIELD(nItemEquipType_4);
    Text FIELD(szClickSound);
    float FIELD(fEffect_Turning);
    int32_t FIELDS(nNation, nItemEquipType_5, nDesc_Idx, nItemEquipType_1, nItemEquipType_2);
    float FIELD(fEffect_UpgradeProbability);
    bool FIELDS(bIsHeavyCannonBullet, bIsSpecialUse);
    int32_t FIELD(nItemEquipType_6);
    bool FIELD(bIsCntCombine);
    float FIELDS(fEffect_DropProbability, fEffect_EXP);
    Text FIELD(szSFX_Clicked);
    int32_t FIELD(nBuy_Cash);
    bool FIELDS(bIsRing, bIsGloves, bIsPropeller, bIsGuildMark, bIsHeavyCannon);
};

RECORD(After_ItemInfoz_Medal, ItemInfo){};

RECORD(ItemAirplaneWeightInfo) {
    float FIELDS(fRocket, fTorpedo, fPlaneHP4OurForces, fPlaneAttack, fBomb4Mine, fArmor4Mine, fTorpedo4Mine);
    float FIELDS(fHeavyCannon4Mine, fCannon, fRocket4Mine, fPlaneHP4Mine, fAttack2Vehicle, fBackGun4Mine, fMissile);
    float FIELD(fArmor);
    int32_t FIELD(nIdx);
    float FIELDS(fAirmine4Mine, fAttack2Plane, fMissile4Mine, fHeavyCannon, fPropeller);
    int32_t FIELD(nClass);
    float FIELDS(fPlaneHP, fGun, fBomb, fAirmine, fGun4Mine, fBackGun, fCannon4Mine, fPropeller4Mine);
    float FIELDS(fPlaneHP4PVPRVR, fAttack2Building, fEngine4Mine, fAttack2Ship, fEngine);
};

RECORD(After_ItemAirplaneWeightInfoz, ItemAirplaneWeightInfo){};

RECORD(ItemBuildupAttributeInfo) {
    int32_t FIELDS(nPlusSlotPercentz1, nPlusSlotPercentz0, nIdx, nPlusSlotPercentz2, nAttributeSlotCntz8);
    int32_t FIELDS(nAttributeSlotCnt, nAttributeSlotCntz9);
    Text FIELD(szStar);
    int32_t FIELDS(nAttributeSlotCntz2, nAttributeSlotCntz3, nAttributeSlotCntz1, nAttributeSlotCntz6);
    int32_t FIELDS(nAttributeSlotCntz7, nAttributeSlotCntz4, nAttributeSlotCntz5);
};

RECORD(After_ItemBuildupAttributeInfoz, ItemBuildupAttributeInfo){};

RECORD(ItemGradeInfo) {
    int32_t FIELDS(nOptCnt, nRandPercent);
    Text FIELD(szBorderFileName);
    float FIELD(fGradeWeight);
    int32_t FIELD(nNameIdx);
    bool FIELD(bIsLegendEffectOn);
    int32_t FIELD(nIdx);
};

RECORD(ItemQualityValueInfo) { int32_t FIELDS(nOptValue, nIdx, nBaseValue); };

RECORD(ItemTypeWeightInfo) {
    int32_t FIELD(nIdx);
    Text FIELD(szItemType);
    int32_t FIELD(nMainOptIdx);
    float FIELD(fMainOptWeight);
};

RECORD(ItemPieceInfo) { int32_t FIELDS(nFromItemInfoIdx, nUseCnt, nIdx, nToInfoIdx, nToCash); };

RECORD(Limited_ItemInfo) {
    Text FIELD(szImgName);
    int32_t FIELDS(nIAPInfoIdx, nIdx);
};

RECORD(ItemSubOptInfo) {
    int32_t FIELD(nDesc_Idx);
    float FIELDS(fMinValue, fMaxValue, fPowerCalcWeight);
    Text FIELD(szEnumKey);
    int32_t FIELDS(nDescSub_Idx, nIsUse, nQualityLimit);
    Text FIELD(szIconName);
    int32_t FIELDS(nItemAttributeUpgradeInfoIdx, nName_Idx);
    float FIELD(fPowerSetWeight);
    Text FIELD(szItemAttributeType);
    int32_t FIELDS(nTargetType, nIdx);
    Text FIELD(szEffect);
    int32_t FIELD(nGradeLimit);
};

RECORD(ItemSubOptUpgradeInfo) {
    int32_t FIELD(nDesc_Idx);
    Text FIELD(szDesc_Dev);
    int32_t FIELD(nItemAttributeUpgradeIdx);
    float FIELDS(fApplyValue5, fApplyValue4, fApplyValue3, fApplyValue2, fApplyValue1, fApplyValue0);
    int32_t FIELDS(nName_Idx, nIdx, nBuildUp);
};

RECORD(After_ItemSubOptUpgradeInfoz) { Dict<int32_t, Ptr<ItemSubOptUpgradeInfo>> FIELD(_data); };

RECORD(ItemUpgrade) { int32_t FIELDS(nValue, nAdditionGrade, nIdx, nUpgrade, nItemUpgradeIdx); };

RECORD(After_ItemUpgradeInfoz) { Dict<int32_t, Ptr<ItemUpgrade>> FIELD(_data); };

RECORD(ItemUpgradeInfo) { int32_t FIELDS(nGhem, nPercent, nSubOptCnt, nIdx, nMaxPercent, nIsFailDelete); };

RECORD(EquipSlotMinUpgradeSubOptInfo) { int32_t FIELDS(nCriticalValue, nIdx, nAntiDemageValue); };

RECORD(EquipSlotUpgradePriceInfo) { int32_t FIELDS(nUpgradeGhemPrice, nIdx, nBuildUpGhemPrice); };

RECORD(SetItemInfo) {
    int32_t FIELD(nDesc_Idx);
    Text FIELDS(szItemSubOptInfoIdxz, szItemSubOptUpgradez);
    int32_t FIELD(nName_Idx);
    Text FIELD(szItemInfoIdxz);
    int32_t FIELD(nIdx);
};

RECORD(_InfozSubOpt) { int32_t FIELDS(nSubOptIdx, nSubOptUpgrade); };

RECORD(After_SetItemInfoz, SetItemInfo) {    // one for each item of a set; the lists are not stored
    List<Ptr<_InfozSubOpt>> listSubOptInfoz; // the bonus that the first, second ... worn item adds
    List<Ptr<ItemInfo>> listInfoItemz;       // all items of the set
};

RECORD(BoxItemInfo) { int32_t FIELDS(nCnt, nPercent, nRewardType, nIdx, nBoxInfoIdx, nInfoIdx); };

RECORD(After_BoxItemInfoz) { Dict<int32_t, Ptr<BoxItemInfo>> FIELD(_data); };

RECORD(DropItemPercentInfo) {
    int32_t FIELDS(nPercent, nIdx);
    Text FIELDS(szItemStar, szMissionStar);
};

RECORD(After_DropItemPercentInfoz) { List<Ptr<DropItemPercentInfo>> FIELD(_data); };

RECORD(After_ItemStarGroupForDropInfoz) { List<Ptr<ItemInfo>> FIELD(_data); };

}
