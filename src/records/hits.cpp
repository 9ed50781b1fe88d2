/*
 * Marks and recognises a ground bump as a pilot's hit on itself with no weapon, and sets up these
 * records' tables.
 */
#include "hits.h"
#include "core/record_tables.h"

namespace _Preset {

RECORD_TABLES(_HitInfo, _DmgInfo, _HealInfo, _SkillEffect);

bool _HitInfo::IsGroundBump() const {
    // Both pointers are tested first, because the keys are compared by value and not by address.
    return fromKey && toKey && fromKey->bIsPilot() && *fromKey == *toKey && nWeaponEquipPos == ITEM_EQUIPPOS::UNKNOWN;
}

void _HitInfo::SetIsGroundBump(const Ptr<_MissionObjKey>& theKey) {
    fromKey = toKey = theKey;
    nWeaponEquipPos = ITEM_EQUIPPOS::UNKNOWN;
}

}
