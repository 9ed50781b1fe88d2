// Units: heroes, companions, monsters, and the planes of the older game.
#pragma once
#include "row.h"

namespace InfozLib {

// Every unit. 41, 42 and 43 are the Warrior, the Paladin and the Wizard.
RECORD(AirplaneInfo) {
    bool FIELD(bIsUK);
    Text FIELD(szModelFileName4Pool); // model of a monster
    int32_t FIELDS(nAttack, nAirplaneNameIdx);
    bool FIELDS(bIsTransportShip, bIsJPN);
    bool FIELD(bIsEngine); // bIs...: weapons and parts it can carry, its nation and kind
    int32_t FIELD(nExp);
    bool FIELDS(bIsBomb, bIsPremiumPlane);
    int32_t FIELD(nTreeTurning); // nTree...: values that screens show
    bool FIELD(bIsBuilding);
    Text FIELD(szFBXFileName);
    bool FIELDS(bIsFighterSpeed, bIsTorpedo);
    Text FIELD(szAnimControllerName);
    bool FIELDS(bIsUSA, bIsITA, bIsAirMine);
    int32_t FIELDS(nIdx, nMachineGunCount);
    bool FIELD(bIsUSSR);
    int32_t FIELD(nNationType);
    int32_t FIELD(nClass); // PLANE_CLASS; a hero of class 0 can wear nothing
    int32_t FIELD(nItemSlotType);
    bool FIELD(bIsArmor);
    Text FIELD(szPlaneClassifyFullName);
    bool FIELD(bIsFighterAttack);
    Text FIELD(szSizeType);
    bool FIELDS(bIsAWACSAttack, bIsBomberDive);
    int32_t FIELD(nTreeAttack);
    Text FIELD(szPlaneClassify);
    int32_t FIELD(nPower);
    bool FIELDS(bIsETC, bIsGER, bIsBattleship);
    int32_t FIELD(nTreeSpeed);
    bool FIELDS(bIsPropeller, bIsMissile);
    Text FIELD(szNationName);
    int32_t FIELDS(nAirplaneDescIdx, nBackGunCount, nGroundMissileRadiusDamage, nTreeHP, nTurning);
    bool FIELD(bIsAvata);
    int32_t FIELD(nStar);
    bool FIELDS(bIsBomberTorpedo, bIsTurret);
    int32_t FIELD(nModelScale); // camera: 1 near, 2 middle, 3 far
    Text FIELD(szClassName);
    bool FIELDS(bIsCannon, bIsBomberHeavy);
    Text FIELD(szPlaneTypeDesc);
    bool FIELDS(bIsSubmarine, bIsBackGun2, bIsTank, bIsBackGun1, bIsHeavyCannonBullet);
    Text FIELD(szModelFileName); // model of a hero or companion, also the name of its icon
    int32_t FIELD(nSpeed);
    Text FIELD(szPortraitTexture);
    float FIELD(fGroundMissileCharge);
    bool FIELD(bIsGun);
    int32_t FIELD(nSizeType);
    Text FIELD(szModelFileName4NPC);
    int32_t FIELD(nHeavyGunCount);
    Text FIELD(szModelFileName4Town);
    bool FIELD(bIsFrance);
    int32_t FIELD(nPlaneType);
    bool FIELD(bIsRocket);
    Text FIELD(szStar);
    bool FIELD(bIsAWACSHeal);
    Text FIELD(szModelFileName4Lobby);
    Text FIELD(szDieMotionFileName); // effect of its death; "" or "-" none
    bool FIELD(bIsHeavyCannon);
    int32_t FIELD(nHP);
};

// Remodelling and research of planes

// 0 is no remodel, 1 a failed one.
RECORD(AirplaneRemodelInfo) {
    int32_t FIELD(nRemodelNameIdx);
    int32_t FIELD(nPlusTreeGuard); // nPlusTree...: bonuses that screens show
    float FIELD(fPlusDefense);     // fPlus...: factors
    int32_t FIELDS(nPlusSubWeponSlot, nPlusTreeEngineTemp, nPlusTreeSpeed);
    Decimal FIELD(dwSkinNum);
    Text FIELD(szStateIconFile);
    int32_t FIELD(nIdx);
    Text FIELD(szIconFile);
    int32_t FIELDS(nPlusTreePower, nPlusTreeTurning);
    float FIELD(fPlusEngineTemp);
    int32_t FIELDS(nPercent, nIconSizeX, nIconSizeY, nIsSkin, nPlusBombCnt);
    float FIELDS(fPlusSpeed, fPlusTurning);
    int32_t FIELDS(nStateIconSizeX, nStateIconSizeY);
    float FIELD(fPlusAttack);
};

RECORD(AirplaneRemodelSuccessPercent) { int32_t FIELDS(nPercent, nIdx); };

// What slots 0 to 4 cost, by star.
RECORD(AirplaneRemodelTechPointInfo) {
    int32_t FIELDS(nRemodelGhem0, nRemodelGhem1, nRemodelGhem2, nRemodelGhem3, nRemodelGhem4, nRemodelTP0);
    Text FIELD(szStar);
    int32_t FIELDS(nRemodelTP3, nRemodelTP2, nRemodelTP1, nIdx, nRemodelTP4);
};
RECORD(After_AirplaneRemodelTechPointInfoz, AirplaneRemodelTechPointInfo){};

// Places of the research tree.
RECORD(AirplaneTreeInfo) {
    Text FIELD(szPrevAirplneInfoIdx); // planes wanted first, between blanks
    int32_t FIELDS(nTechPoint, nTapTypeIdx, nAirplaneInfoIdx);
    Text FIELD(szModelFileName4Pool);
    int32_t FIELDS(nTreePrev1, nTreePrev0, nTreePrev2);
    bool FIELD(bIsUse);
    int32_t FIELDS(nTreePrevCnt, nIdx);
};
// By plane.
RECORD(After_AirplaneTreeInfoz, AirplaneTreeInfo){};

// A step of a tab: five columns, -1 without a plane.
RECORD(AirplaneTreeUIInfo) {
    Text FIELD(szLine4); // where lines leave a place, as hours of a clock: "3,6"
    Text FIELD(szLine0);
    int32_t FIELD(nStepIdx);
    Text FIELDS(szLine2, szLine3, szLine1);
    int32_t FIELDS(nTapTypeIdx, nAirplaneTreeInfoInIdx4);
    Text FIELD(szTapTypeName);
    int32_t FIELDS(nIdx, nAirplaneTreeInfoInIdx1, nAirplaneTreeInfoInIdx0, nAirplaneTreeInfoInIdx3);
    int32_t FIELD(nAirplaneTreeInfoInIdx2);
};
// By tab, then step.
RECORD(After_AirplaneTreeUIInfoz) { Dict<int32_t, Ptr<AirplaneTreeUIInfo>> FIELD(_data); };

RECORD(AirplaneTreeInfoz_S01) {
    int32_t FIELDS(nIdx, nAirplaneNameIdx, nAIrplaneIdx, nTreeTabIdx, nStarCntForOpen, nTreeIdx);
};

RECORD(AirplaneSkillInfoz_S01) {
    int32_t FIELD(nSkillType);
    float FIELD(fCoolTime);
    int32_t FIELD(nIdx);
    Text FIELD(szFileName);
};

RECORD(AirplaneAbility_S01) {
    int32_t FIELDS(nBuyCost, nUpLevel, nAttackBomb, nAttackGun, nAttackRocket, nAirplaneIdx, nAttackConnon);
    int32_t FIELDS(nUpgradeCost, nSpeed);
    Text FIELD(szSkillIdxz);
    int32_t FIELDS(nHP, nAttackBackgun, nAttackMissile, nIdx, nTurning);
};
RECORD(After_AirplaneAbility_S01) { Dict<int32_t, Ptr<AirplaneAbility_S01>> FIELD(_data); };

}
