// Items: kinds, grades, options and sets, and what their upgrades are worth.
#pragma once
#include "row.h"

namespace InfozLib {

// Everything a hero can own but skills and companions.
RECORD(ItemInfo) {
    bool FIELD(bIsSpecial);             // tickets, boxes and the like, no gear
    int32_t FIELD(nMaxUpgrade);         // upgrades are proposed below this level
    int32_t FIELD(nEffectPeriodMinute); // how long a potion works
    bool FIELDS(bIsEngine, bIsWeapon02, bIsBomb);
    Text FIELD(szIconName);
    float FIELD(fEffect_AttackRange); // fEffect_...: factors that a medal gives, 1 is none
    float FIELD(fEffect_HP);
    bool FIELD(bIsWeapon01);
    int32_t FIELD(nName_Idx);
    bool FIELDS(bIsTorpedo, bIsMachineGun, bIsArmor);
    int32_t FIELD(nBuy_Ghem);
    Text FIELD(szItemType); // "VD-01-14": the third part is the row of ItemTypeWeightInfo
    float FIELD(fEffect_SplashRange);
    int32_t FIELD(nItemEquipType); // who may wear it: 0 Warrior, 1 Paladin, 2 Wizard, -1 everybody
    bool FIELDS(bIsHelmet, bIsAirMine);
    int32_t FIELD(nItemUpgradeInfoIdx); // group of ItemUpgrade; of a tactician, of TacticianUpgrade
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
    Text FIELD(szStar); // sorts the lists and picks the background of the slot
    bool FIELD(bIsCannon);
    int32_t FIELD(nItemEquipType_4);
    Text FIELD(szClickSound);
    float FIELD(fEffect_Turning);
    int32_t FIELDS(nNation, nItemEquipType_5, nDesc_Idx, nItemEquipType_1, nItemEquipType_2);
    float FIELD(fEffect_UpgradeProbability);
    bool FIELD(bIsHeavyCannonBullet);
    bool FIELD(bIsSpecialUse); // never proposed for an upgrade or to be worn
    int32_t FIELD(nItemEquipType_6);
    bool FIELD(bIsCntCombine); // one pile that grows; otherwise each piece is an item of its own
    float FIELDS(fEffect_DropProbability, fEffect_EXP);
    Text FIELD(szSFX_Clicked);
    int32_t FIELD(nBuy_Cash);
    bool FIELDS(bIsRing, bIsGloves, bIsPropeller, bIsGuildMark, bIsHeavyCannon);
};

// Grades: how good a kind of item can be.
RECORD(ItemGradeInfo) {
    int32_t FIELD(nOptCnt);       // options it brings, 4 at most
    int32_t FIELD(nRandPercent);  // chance in 10000; all rows together make 10000
    Text FIELD(szBorderFileName); // ends the name of the frame, "item_bg_1"
    float FIELD(fGradeWeight);    // factor of the main option
    int32_t FIELD(nNameIdx);
    bool FIELD(bIsLegendEffectOn);
    int32_t FIELD(nIdx);
};

// What a level is worth, from 0 on: the one curve behind gear, skills, companions and the guardian.
RECORD(ItemQualityValueInfo) {
    int32_t FIELD(nOptValue); // of an option
    int32_t FIELD(nIdx);
    int32_t FIELD(nBaseValue); // of the main option and everything else
};

// What a kind of gear gives, by the third part of its type.
RECORD(ItemTypeWeightInfo) {
    int32_t FIELD(nIdx);
    Text FIELD(szItemType);
    int32_t FIELD(nMainOptIdx); // ItemSubOptInfo
    float FIELD(fMainOptWeight);
};

// Options, by IDX_ITEMSUBOPT.
RECORD(ItemSubOptInfo) {
    int32_t FIELD(nDesc_Idx);
    float FIELD(fMinValue); // bounds of the factor that all worn items give together
    float FIELDS(fMaxValue, fPowerCalcWeight);
    Text FIELD(szEnumKey);
    int32_t FIELD(nDescSub_Idx);
    int32_t FIELD(nIsUse);        // 1: can be drawn for a new item
    int32_t FIELD(nQualityLimit); // lowest quality and grade of an item that can draw it
    Text FIELD(szIconName);
    int32_t FIELD(nItemAttributeUpgradeInfoIdx); // group of ItemSubOptUpgradeInfo
    int32_t FIELD(nName_Idx);
    float FIELD(fPowerSetWeight); // factor of the value shown
    Text FIELD(szItemAttributeType);
    int32_t FIELD(nTargetType); // VDL_ITEM_BIT: the kinds that can draw it
    int32_t FIELD(nIdx);
    Text FIELD(szEffect);
    int32_t FIELD(nGradeLimit);
};

// Levels of an option.
RECORD(ItemSubOptUpgradeInfo) {
    int32_t FIELD(nDesc_Idx);
    Text FIELD(szDesc_Dev);
    int32_t FIELD(nItemAttributeUpgradeIdx); // the group
    float FIELDS(fApplyValue5, fApplyValue4, fApplyValue3);
    float FIELD(fApplyValue2); // fire: chance in percent, seconds, damage a second
    float FIELD(fApplyValue1);
    float FIELD(fApplyValue0); // factor or value that the option gives
    int32_t FIELDS(nName_Idx, nIdx);
    int32_t FIELD(nBuildUp); // the level
};
// By group, then level.
RECORD(After_ItemSubOptUpgradeInfoz) { Dict<int32_t, Ptr<ItemSubOptUpgradeInfo>> FIELD(_data); };

// Items that give more when worn together. The lists have a place for each item worn.
RECORD(SetItemInfo) {
    int32_t FIELD(nDesc_Idx);
    Text FIELD(szItemSubOptInfoIdxz); // the bonus it adds
    Text FIELD(szItemSubOptUpgradez); // its level, 1 if left out
    int32_t FIELD(nName_Idx);
    Text FIELD(szItemInfoIdxz); // the items
    int32_t FIELD(nIdx);
};
RECORD(_InfozSubOpt) { int32_t FIELDS(nSubOptIdx, nSubOptUpgrade); };

// By item: each item of a set has the whole set.
RECORD(After_SetItemInfoz, SetItemInfo) {
    List<Ptr<_InfozSubOpt>> listSubOptInfoz() const; // the bonus that the first, second ... worn item adds
    std::vector<const ItemInfo*> listInfoItemz() const;
};

// Levels of an equipment slot.
RECORD(EquipSlotUpgradePriceInfo) {
    int32_t FIELD(nUpgradeGhemPrice); // to get beyond this level
    int32_t FIELDS(nIdx, nBuildUpGhemPrice);
};

// A bonus for the lowest slot of all, by its level / 10.
RECORD(EquipSlotMinUpgradeSubOptInfo) { int32_t FIELDS(nCriticalValue, nIdx, nAntiDemageValue); };

// What can be in a box item.
RECORD(BoxItemInfo) {
    int32_t FIELDS(nCnt, nPercent, nRewardType, nIdx);
    int32_t FIELD(nBoxInfoIdx); // the box, an ItemInfo
    int32_t FIELD(nInfoIdx);
};
// By box, then row.
RECORD(After_BoxItemInfoz) { Dict<int32_t, Ptr<BoxItemInfo>> FIELD(_data); };

// Gear of the older game.

// Levels of an item.
RECORD(ItemUpgrade) {
    int32_t FIELD(nValue); // what it gives
    int32_t FIELDS(nAdditionGrade, nIdx);
    int32_t FIELD(nUpgrade);        // the level
    int32_t FIELD(nItemUpgradeIdx); // the group
};
// By group, then level.
RECORD(After_ItemUpgradeInfoz) { Dict<int32_t, Ptr<ItemUpgrade>> FIELD(_data); };

// The next try, by the item's level.
RECORD(ItemUpgradeInfo) {
    int32_t FIELDS(nGhem, nPercent);
    int32_t FIELD(nSubOptCnt); // options shown in the preview
    int32_t FIELDS(nIdx, nMaxPercent);
    int32_t FIELD(nIsFailDelete); // 1: a failure destroys the item
};

// Factors of a class of planes: ...4Mine of players, the others of monsters. Rules find them by name.
RECORD(ItemAirplaneWeightInfo) {
    float FIELDS(fRocket, fTorpedo);
    float FIELD(fPlaneHP4OurForces); // monsters on the players' side in missions
    float FIELDS(fPlaneAttack, fBomb4Mine, fArmor4Mine, fTorpedo4Mine, fHeavyCannon4Mine, fCannon, fRocket4Mine);
    float FIELDS(fPlaneHP4Mine, fAttack2Vehicle, fBackGun4Mine, fMissile, fArmor);
    int32_t FIELD(nIdx);
    float FIELDS(fAirmine4Mine, fAttack2Plane, fMissile4Mine, fHeavyCannon, fPropeller);
    int32_t FIELD(nClass);
    float FIELDS(fPlaneHP, fGun, fBomb, fAirmine, fGun4Mine, fBackGun, fCannon4Mine, fPropeller4Mine, fPlaneHP4PVPRVR);
    float FIELDS(fAttack2Building, fEngine4Mine, fAttack2Ship, fEngine);
};
// By class.
RECORD(After_ItemAirplaneWeightInfoz, ItemAirplaneWeightInfo){};

RECORD(ItemBuildupAttributeInfo) {
    int32_t FIELDS(nPlusSlotPercentz1, nPlusSlotPercentz0, nIdx, nPlusSlotPercentz2, nAttributeSlotCntz8);
    int32_t FIELDS(nAttributeSlotCnt, nAttributeSlotCntz9);
    Text FIELD(szStar);
    int32_t FIELDS(nAttributeSlotCntz2, nAttributeSlotCntz3, nAttributeSlotCntz1, nAttributeSlotCntz6);
    int32_t FIELDS(nAttributeSlotCntz7, nAttributeSlotCntz4, nAttributeSlotCntz5);
};
RECORD(After_ItemBuildupAttributeInfoz, ItemBuildupAttributeInfo){};
// The medals among the items.
RECORD(After_ItemInfoz_Medal, ItemInfo){};

RECORD(ItemPieceInfo) { int32_t FIELDS(nFromItemInfoIdx, nUseCnt, nIdx, nToInfoIdx, nToCash); };

RECORD(DropItemPercentInfo) {
    int32_t FIELDS(nPercent, nIdx);
    Text FIELDS(szItemStar, szMissionStar);
};
RECORD(After_DropItemPercentInfoz) { List<Ptr<DropItemPercentInfo>> FIELD(_data); };
RECORD(After_ItemStarGroupForDropInfoz) { List<Ptr<ItemInfo>> FIELD(_data); };

}
