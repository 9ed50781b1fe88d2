// Hits, and what comes of them: damage, heals, skill effects. They refer to the keys of the units themselves.
#pragma once
#include "battle_room.h"
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

// A blow, as the unit that struck saw it. A mercenary strikes and is struck under its owner's key.
RECORD(_HitInfo) {
    Ptr<_MissionObjKey> FIELDS(fromKey, toKey);
    ITEM_EQUIPPOS FIELD(nWeaponEquipPos); // what struck: a weapon, skill, mercenary or guardian; UNKNOWN: a monster
    int32_t FIELD(nDistance);
    ALTITUDE FIELDS(fromAltitude, toAltitude);
    int32_t FIELD(nApplySkillInfoIdx);
    bool FIELD(bIsCritical); // in the unit's opinion; the room decides
    ITEM_EQUIPPOS FIELD(nToMercenaryPos);
    bool FIELD(bIsToMercenary);

    // A player who hit the ground.
    bool IsGroundBump() const;
    void SetIsGroundBump(const Ptr<_MissionObjKey>& theKey);

    bool IsMercenaryHit() const {
        return nWeaponEquipPos >= ITEM_EQUIPPOS::MERCENARY1 && nWeaponEquipPos <= ITEM_EQUIPPOS::MERCENARY3;
    }
    bool IsGuardianHit() const { return nWeaponEquipPos == ITEM_EQUIPPOS::GUARDIAN; }
    bool IsSkillHit() const {
        return nWeaponEquipPos >= ITEM_EQUIPPOS::SKILL1 && nWeaponEquipPos <= ITEM_EQUIPPOS::SKILL4;
    }
};

// What a hit did.
RECORD(_DmgInfo) {
    Ptr<_MissionObjKey> FIELDS(fromKey, toKey);
    ITEM_EQUIPPOS FIELD(nWeaponEquipPos); // SKILL1 for a lasting effect
    int32_t FIELDS(nDmg, nNowHp);         // nNowHp: afterwards, and the truth for the units
    bool FIELD(bItemDrop);                // it killed a monster that drops something
    bool FIELD(bIsCritical);
    int32_t FIELD(nNowDef);
    ITEM_EQUIPPOS FIELD(nToMercenaryPos);
    bool FIELDS(bIsToMercenary, bIsAvoid);

    bool IsBump() const { return nWeaponEquipPos == ITEM_EQUIPPOS::UNKNOWN; }
    void SetIsBump() { nWeaponEquipPos = ITEM_EQUIPPOS::UNKNOWN; }
};

RECORD(_HealInfo) {
    Ptr<_MissionObjKey> FIELDS(fromKey, toKey);
    int32_t FIELD(nHeal); // as asked for, also where less was missing
    int32_t FIELD(nNowHp);
    int32_t FIELD(nInfoIdx);
    int32_t FIELD(nUseType);
    int32_t FIELD(nNowDef);
    ITEM_EQUIPPOS FIELD(nToMercenaryPos);
    bool FIELD(bIsToMercenary);

    bool bIsSkillUse() const { return nUseType == 1; }
    bool bIsItemUse() const { return nUseType == 2; }
    void SetIsSkillUse() { nUseType = 1; }
    void SetIsItemUse() { nUseType = 2; }
};

// A skill's lasting effect. Its holder has one of each nInfoIdx.
RECORD(_SkillEffect) {
    Ptr<_MissionObjKey> FIELD(objKey);
    int32_t FIELD(nInfoIdx);
    float FIELD(fValue);
    int32_t FIELD(nPeriodSec); // -1: without end
    Ptr<_MissionObjKey> FIELD(fromObjKey);
    int64_t nEndTick = 0;
    int64_t nLastApplyTick = 0;

    bool isSelfUse() const { return objKey && fromObjKey && *objKey == *fromObjKey; }
};

}
