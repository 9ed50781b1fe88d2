// Skills.
#pragma once
#include "row.h"

namespace InfozLib {

struct AttackWeightInfo;
struct SkillUIInfo;
struct SkillUpgrade;

RECORD(After_SkillUIInfoz) { Dict<int32_t, Ptr<SkillUIInfo>> FIELD(_data); };

RECORD(After_SkillUpgradez) { Dict<int32_t, Ptr<SkillUpgrade>> FIELD(_data); };

RECORD(After_AttackWeightInfoz) { Dict<Text, Ptr<AttackWeightInfo>> FIELD(_data); };

RECORD(SkillWeightInfo) {
    float FIELD(fWeight);
    int32_t FIELD(nIdx);
    float FIELD(fAtkWeight);
};

RECORD(VDLSkillUpgradeInfo) { int32_t FIELDS(nIdx, nNeedPoint); };

RECORD(AttackWeightInfo) {
    int32_t FIELD(nClass);
    float FIELDS(fAttack2Vehicle, fAttack2Building, fAttack2Ship);
    int32_t FIELD(nIdx);
    Text FIELD(szItemType);
    float FIELD(fAttack2Plane);
};

RECORD(RTT_MapInfo) {
    int32_t FIELDS(nFogEnd, nFogStart);
    Text FIELD(szMapObjName);
    float FIELD(fFogR);
    Text FIELD(szSkyBoxName);
    float FIELD(fFogG);
    int32_t FIELD(nIdx);
    float FIELD(fFogB);
};

RECORD(VDLIntroInfo) {
    float FIELD(fScriptEnd);
    int32_t FIELD(nScriptIdx);
    Text FIELD(szPortrait);
    bool FIELD(bIsShow);
    float FIELD(fScriptStart);
    int32_t FIELD(nIdx);
};

RECORD(VDLIntroSFXInfo) {
    float FIELD(fScriptEnd);
    bool FIELD(bIsBGM);
    Text FIELD(szSFXName);
    float FIELDS(fVolume, fScriptStart);
    int32_t FIELD(nIdx);
};

RECORD(SkillInfo) {
    int32_t FIELDS(nTreePrevz0, nTreePrevz1, nOpenAtClassUp);
    Text FIELD(szFromSkillSound);
    int32_t FIELD(nSkillWeightIdx);
    Text FIELD(szToAttackedPrefabName);
    int32_t FIELD(nSkillUpgradeInfoIdx);
    Text FIELDS(szToSkillSound, szSkill_Animation);
    int32_t FIELD(nName_Idx);
    Text FIELD(szItemAttributeType);
    int32_t FIELD(nSkillEquipType);
    Text FIELD(szSpecialMotionPrefabName);
    float FIELD(fCollider_Radius);
    int32_t FIELD(nTapTypeIdx);
    Text FIELD(szAnimName_Attack01);
    int32_t FIELDS(nUIGroupIdx, nSkillEquipType_6, nSkillEquipType_5, nSkillEquipType_4, nSkillEquipType_3);
    int32_t FIELDS(nSkillEquipType_2, nSkillEquipType_1, nSkillEquipType_0);
    Text FIELD(szEnumKey);
    int32_t FIELD(nIdx);
    Text FIELD(szPortaitBGImage);
    int32_t FIELD(nTreePrevz2);
    Text FIELD(szTime_Attack01);
    int32_t FIELDS(nUnlockCashPrice, nClass, nSkillType, nShopListInfoIdx);
    Text FIELDS(szToSkillPrefabName, szFromProjectilePrefab);
    int32_t FIELD(nBlockIdx);
    bool FIELD(bIsUse);
    int32_t FIELD(nTargetType);
    Text FIELD(szFromSkillPrefabName);
    int32_t FIELD(nOpenAtBattleStage);
    Text FIELD(szPortaitImage);
    int32_t FIELD(nDesc_Idx);
    Text FIELDS(szName, szSkillIconName);
    float FIELD(fEndTime_FromFx);
    Text FIELD(szNextSkillInfoIdxz);
    bool FIELD(bIsActiveType);
    int32_t FIELDS(nUIGroup_SubIdx, nTreePrevCnt);
    float FIELD(fEndTime_ToFx);
};

RECORD(SkillUIInfo) {
    Text FIELDS(szLine4, szLine0);
    int32_t FIELD(nStepIdx);
    Text FIELDS(szLine2, szLine3, szLine1);
    int32_t FIELDS(nSkillInfoIdx0, nSkillInfoIdx1, nSkillInfoIdx2, nSkillInfoIdx3, nSkillInfoIdx4);
    Text FIELD(szTapTypeName);
    int32_t FIELDS(nIdx, nTapTypeIdx);
};

RECORD(SkillUpgrade) {
    int32_t FIELDS(nDesc_Idx, nItemAttributeUpgradeIdx);
    float FIELDS(fApplyValue1, fApplyValue0);
    Text FIELD(szName);
    int32_t FIELDS(nUpgrade, nName_Idx, nPeriodTimeSec, nCoolTimeSec);
    Text FIELD(szDesc);
    int32_t FIELD(nIdx);
};

RECORD(SkillUpgradePercentInfo) { int32_t FIELDS(nPercent, nIdx, nMaxPercent, nUseSkillPoint); };

}
