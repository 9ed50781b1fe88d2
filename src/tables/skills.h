// Skills.
#pragma once
#include "row.h"

namespace InfozLib {

// Skills of heroes, guardians and companions.
RECORD(SkillInfo) {
    int32_t FIELDS(nTreePrevz0, nTreePrevz1);
    int32_t FIELD(nOpenAtClassUp);       // promotion that opens it
    Text FIELD(szFromSkillSound);        // szFrom...: at the caster, szTo...: at the target
    int32_t FIELD(nSkillWeightIdx);      // SkillWeightInfo
    Text FIELD(szToAttackedPrefabName);  // of a guardian: seen on whom it hits
    int32_t FIELD(nSkillUpgradeInfoIdx); // group of SkillUpgrade
    Text FIELD(szToSkillSound);
    Text FIELD(szSkill_Animation); // what a companion plays
    int32_t FIELD(nName_Idx);
    Text FIELD(szItemAttributeType);
    int32_t FIELD(nSkillEquipType);
    Text FIELD(szSpecialMotionPrefabName); // loaded for skills of another type than 1
    float FIELD(fCollider_Radius);
    int32_t FIELD(nTapTypeIdx);
    Text FIELD(szAnimName_Attack01); // the clip that szTime_Attack01 belongs to
    int32_t FIELD(nUIGroupIdx);      // slot 0 to 3; 10 the guardian
    int32_t FIELDS(nSkillEquipType_6, nSkillEquipType_5, nSkillEquipType_4, nSkillEquipType_3, nSkillEquipType_2);
    int32_t FIELDS(nSkillEquipType_1, nSkillEquipType_0);
    Text FIELD(szEnumKey);
    int32_t FIELD(nIdx);
    Text FIELD(szPortaitBGImage);
    int32_t FIELD(nTreePrevz2);
    Text FIELD(szTime_Attack01);     // when it hits, in seconds: "0.4,0.9"
    int32_t FIELD(nUnlockCashPrice); // 0: open at once
    int32_t FIELD(nClass);           // 0 Warrior, 1 Paladin, 2 Wizard, 10 guardians
    int32_t FIELD(nSkillType);
    int32_t FIELD(nShopListInfoIdx); // what the upgrade window offers
    Text FIELDS(szToSkillPrefabName, szFromProjectilePrefab);
    int32_t FIELD(nBlockIdx);
    bool FIELD(bIsUse);
    int32_t FIELD(nTargetType); // 1 and 2: works on each target
    Text FIELD(szFromSkillPrefabName);
    int32_t FIELD(nOpenAtBattleStage); // comes at this stage; 0: never by itself
    Text FIELD(szPortaitImage);
    int32_t FIELD(nDesc_Idx);
    Text FIELDS(szName, szSkillIconName);
    float FIELD(fEndTime_FromFx);
    Text FIELD(szNextSkillInfoIdxz);
    bool FIELD(bIsActiveType);      // its button shows no cooldown
    int32_t FIELD(nUIGroup_SubIdx); // place among those of the slot
    int32_t FIELD(nTreePrevCnt);
    float FIELD(fEndTime_ToFx);
};

// What a skill is worth.
RECORD(SkillWeightInfo) {
    float FIELD(fWeight);
    int32_t FIELD(nIdx);
    float FIELD(fAtkWeight); // factor of the level's worth (ItemQualityValueInfo)
};

// Levels of a skill. Without a row for its level a skill does nothing.
RECORD(SkillUpgrade) {
    int32_t FIELD(nDesc_Idx);
    int32_t FIELD(nItemAttributeUpgradeIdx); // the group
    float FIELDS(fApplyValue1, fApplyValue0);
    Text FIELD(szName);
    int32_t FIELD(nUpgrade); // the level
    int32_t FIELDS(nName_Idx, nPeriodTimeSec, nCoolTimeSec);
    Text FIELD(szDesc);
    int32_t FIELD(nIdx);
};
// By group, then level.
RECORD(After_SkillUpgradez) { Dict<int32_t, Ptr<SkillUpgrade>> FIELD(_data); };

// Pages that the next level needs.
RECORD(VDLSkillUpgradeInfo) { int32_t FIELDS(nIdx, nNeedPoint); };

// The skill trees of the older game.

// A step of a tab: five columns, -1 without a skill.
RECORD(SkillUIInfo) {
    Text FIELD(szLine4); // where lines leave a place, as hours of a clock: "3,6"
    Text FIELD(szLine0);
    int32_t FIELD(nStepIdx);
    Text FIELDS(szLine2, szLine3, szLine1);
    int32_t FIELDS(nSkillInfoIdx0, nSkillInfoIdx1, nSkillInfoIdx2, nSkillInfoIdx3, nSkillInfoIdx4);
    Text FIELD(szTapTypeName);
    int32_t FIELDS(nIdx, nTapTypeIdx);
};
// By tab, then step; tab 50 belongs to the guild.
RECORD(After_SkillUIInfoz) { Dict<int32_t, Ptr<SkillUIInfo>> FIELD(_data); };

RECORD(SkillUpgradePercentInfo) { int32_t FIELDS(nPercent, nIdx, nMaxPercent, nUseSkillPoint); };

RECORD(AttackWeightInfo) {
    int32_t FIELD(nClass);
    float FIELDS(fAttack2Vehicle, fAttack2Building, fAttack2Ship);
    int32_t FIELD(nIdx);
    Text FIELD(szItemType);
    float FIELD(fAttack2Plane);
};
// By class of the attacker, then type of the item.
RECORD(After_AttackWeightInfoz) { Dict<Text, Ptr<AttackWeightInfo>> FIELD(_data); };

}
