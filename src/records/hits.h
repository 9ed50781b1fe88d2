// Hits, damage, heals and skill effects.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

struct _MissionObjKey;

RECORD(_HitInfo) {
    Ptr<_MissionObjKey> FIELDS(fromKey, toKey);
    ITEM_EQUIPPOS FIELD(nWeaponEquipPos);
    int32_t FIELD(nDistance);
    ALTITUDE FIELDS(fromAltitude, toAltitude);
    int32_t FIELD(nApplySkillInfoIdx);
    bool FIELD(bIsCritical);
    ITEM_EQUIPPOS FIELD(nToMercenaryPos);
    bool FIELD(bIsToMercenary);
};

RECORD(_DmgInfo) {
    Ptr<_MissionObjKey> FIELDS(fromKey, toKey);
    ITEM_EQUIPPOS FIELD(nWeaponEquipPos);
    int32_t FIELDS(nDmg, nNowHp);
    bool FIELDS(bItemDrop, bIsCritical);
    int32_t FIELD(nNowDef);
    ITEM_EQUIPPOS FIELD(nToMercenaryPos);
    bool FIELDS(bIsToMercenary, bIsAvoid);
};

RECORD(_HealInfo) {
    Ptr<_MissionObjKey> FIELDS(fromKey, toKey);
    int32_t FIELDS(nHeal, nNowHp, nInfoIdx, nUseType, nNowDef);
    ITEM_EQUIPPOS FIELD(nToMercenaryPos);
    bool FIELD(bIsToMercenary);
};

RECORD(_SkillEffect) {
    Ptr<_MissionObjKey> FIELD(objKey);
    int32_t FIELD(nInfoIdx);
    float FIELD(fValue);
    int32_t FIELD(nPeriodSec);
    Ptr<_MissionObjKey> FIELD(fromObjKey);
    int64_t nEndTick = 0;         // not stored
    int64_t nLastApplyTick = 0;   // not stored
    Ptr<Record> infoSkillUpgrade; // not stored
};

}
