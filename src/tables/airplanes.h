// Units: heroes, mercenaries, monsters and the planes of the older game.
#pragma once
#include "row.h"

namespace InfozLib {

struct AirplaneAbility_S01;
struct AirplaneTreeUIInfo;

RECORD(After_AirplaneAbility_S01) { Dict<int32_t, Ptr<AirplaneAbility_S01>> FIELD(_data); };

RECORD(After_AirplaneTreeUIInfoz) { Dict<int32_t, Ptr<AirplaneTreeUIInfo>> FIELD(_data); };

RECORD(AirplaneInfo) {
    bool FIELD(bIsUK);
    Text FIELD(szModelFileName4Pool);
    int32_t FIELDS(nAttack, nAirplaneNameIdx);
    bool FIELDS(bIsTransportShip, bIsJPN, bIsEngine);
    int32_t FIELD(nExp);
    bool FIELDS(bIsBomb, bIsPremiumPlane);
    int32_t FIELD(nTreeTurning);
    bool FIELD(bIsBuilding);
    Text FIELD(szFBXFileName);
    bool FIELDS(bIsFighterSpeed, bIsTorpedo);
    Text FIELD(szAnimControllerName);
    bool FIELDS(bIsUSA, bIsITA, bIsAirMine);
    int32_t FIELDS(nIdx, nMachineGunCount);
    bool FIELD(bIsUSSR);
    int32_t FIELDS(nNationType, nClass, nItemSlotType);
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
    int32_t FIELD(nModelScale);
    Text FIELD(szClassName);
    bool FIELDS(bIsCannon, bIsBomberHeavy);
    Text FIELD(szPlaneTypeDesc);
    bool FIELDS(bIsSubmarine, bIsBackGun2, bIsTank, bIsBackGun1, bIsHeavyCannonBullet);
    Text FIELD(szModelFileName);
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
    Text FIELDS(szModelFileName4Lobby, szDieMotionFileName);
    bool FIELD(bIsHeavyCannon);
    int32_t FIELD(nHP);
};

RECORD(AirplaneRemodelInfo) {
    int32_t FIELDS(nRemodelNameIdx, nPlusTreeGuard);
    float FIELD(fPlusDefense);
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

RECORD(AirplaneRemodelTechPointInfo) {
    int32_t FIELDS(nRemodelGhem0, nRemodelGhem1, nRemodelGhem2, nRemodelGhem3, nRemodelGhem4, nRemodelTP0);
    Text FIELD(szStar);
    int32_t FIELDS(nRemodelTP3, nRemodelTP2, nRemodelTP1, nIdx, nRemodelTP4);
};

RECORD(AirplaneSkillInfoz_S01) {
    int32_t FIELD(nSkillType);
    float FIELD(fCoolTime);
    int32_t FIELD(nIdx);
    Text FIELD(szFileName);
};

RECORD(After_AirplaneRemodelTechPointInfoz, AirplaneRemodelTechPointInfo){};

RECORD(AirplaneTreeInfo) {
    Text FIELD(szPrevAirplneInfoIdx);
    int32_t FIELDS(nTechPoint, nTapTypeIdx, nAirplaneInfoIdx);
    Text FIELD(szModelFileName4Pool);
    int32_t FIELDS(nTreePrev1, nTreePrev0, nTreePrev2);
    bool FIELD(bIsUse);
    int32_t FIELDS(nTreePrevCnt, nIdx);
};

RECORD(AirplaneTreeInfoz_S01) {
    int32_t FIELDS(nIdx, nAirplaneNameIdx, nAIrplaneIdx, nTreeTabIdx, nStarCntForOpen, nTreeIdx);
};

RECORD(AirplaneTreeUIInfo) {
    Text FIELDS(szLine4, szLine0);
    int32_t FIELD(nStepIdx);
    Text FIELDS(szLine2, szLine3, szLine1);
    int32_t FIELDS(nTapTypeIdx, nAirplaneTreeInfoInIdx4);
    Text FIELD(szTapTypeName);
    int32_t FIELDS(nIdx, nAirplaneTreeInfoInIdx1, nAirplaneTreeInfoInIdx0, nAirplaneTreeInfoInIdx3);
    int32_t FIELD(nAirplaneTreeInfoInIdx2);
};

RECORD(AirplaneAbility_S01) {
    int32_t FIELDS(nBuyCost, nUpLevel, nAttackBomb, nAttackGun, nAttackRocket, nAirplaneIdx, nAttackConnon);
    int32_t FIELDS(nUpgradeCost, nSpeed);
    Text FIELD(szSkillIdxz);
    int32_t FIELDS(nHP, nAttackBackgun, nAttackMissile, nIdx, nTurning);
};

RECORD(After_AirplaneTreeInfoz, AirplaneTreeInfo){};

}
