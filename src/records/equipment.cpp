/*
 * Puts things on a hero and takes them off, and keeps the levels of slots and their contents in
 * step. Add and Remove first ask for an equipment slot, then for a skill slot, and only then turn
 * to the places outside slots. Slots come into being in GetSlot, a whole group at a time, and
 * outlive what is put in them. Items are shared objects, so a level written here shows wherever
 * else the same item is held.
 */
#include "equipment.h"
#include "core/record_tables.h"

namespace _Preset {

RECORD_TABLES(_VDLEquipSlot, _VDLSkillSlot, _EquippedItem);

using Pos = ITEM_EQUIPPOS;

Ptr<_VDLEquipSlot> _VDLEquipSlot::Create() {
    auto slot = Make<_VDLEquipSlot>();
    slot->nUpgrade = 1;
    return slot;
}

// Null or a thing of another kind is refused before anything changes. The slot's levels overwrite
// the item's own: in a slot at 12, an item at 1 becomes 12. An item already there is not reset, so
// RemoveItem has to come first, or the old one would keep the slot's levels.
bool _VDLEquipSlot::Put(const Ptr<_BaseItemInfo>& thing) {
    auto item = Cast<_ItemInfo>(thing);
    if (!item) return false;
    item->nUpgrade = nUpgrade;
    item->nBuildUp = nBuildUp;
    equippedItem = item;
    return true;
}

void _VDLEquipSlot::RemoveItem() {
    if (!equippedItem) return;
    // The reset has to come before the pointer is dropped. The slot's own levels stay for the next
    // item.
    equippedItem->nUpgrade = 1;
    equippedItem->nBuildUp = 0;
    equippedItem = nullptr;
}

Ptr<_VDLSkillSlot> _VDLSkillSlot::Create() {
    auto slot = Make<_VDLSkillSlot>();
    slot->nUpgrade = 1;
    return slot;
}

bool _VDLSkillSlot::Put(const Ptr<_BaseItemInfo>& thing) {
    auto skill = Cast<_SkillItemInfo>(thing);
    if (!skill) return false;
    // Skills take over only the upgrade level; a skill slot has no build-up.
    skill->nUpgrade = nUpgrade;
    equippedSkill = skill;
    return true;
}

void _VDLSkillSlot::RemoveSkill() {
    if (!equippedSkill) return;
    equippedSkill->nUpgrade = 1;
    equippedSkill = nullptr;
}

void _VDLSkillSlot::SetUpgrade(int32_t nTheUpgrade) {
    nUpgrade = nTheUpgrade;
    // Put copies the level just once, so a later change must reach the skill as well.
    // IncUpgrade(2) on a slot at 3 sets both to 5.
    if (equippedSkill) equippedSkill->nUpgrade = nTheUpgrade;
}

// These two lists decide which positions are slots. A position in neither is handled by
// PutOutsideSlots.
static constexpr Pos kEquipSlots[] = {Pos::WEAPON01, Pos::WEAPON02, Pos::HELMET, Pos::BODYARMOR, Pos::GLOVES,
                                      Pos::BOOTS,    Pos::NECKLESS, Pos::RING,   Pos::BELT,      Pos::HEALSTONE};
static constexpr Pos kSkillSlots[] = {Pos::SKILL1, Pos::SKILL2, Pos::SKILL3, Pos::SKILL4, Pos::GUARDIAN};

template <class Slot> static Ptr<Slot> GetSlot(Dict<Pos, Ptr<Slot>>& slots, const auto& positions, Pos nThePos) {
    if (auto slot = slots.get(nThePos)) return slot;
    // A position of another group gives null and makes nothing; Add and Remove rely on this to go
    // on to the next group.
    if (std::ranges::find(positions, nThePos) == std::end(positions)) return nullptr;
    // Fills only the holes, so slots that exist keep their levels and contents. If just RING is
    // there and BELT is asked for, the other nine are made and RING stays as it was.
    for (auto pos : positions)
        if (!slots.get(pos)) slots[pos] = Slot::Create();
    return slots.get(nThePos);
}

Ptr<_VDLEquipSlot> _EquippedItem::GetEquipSlot(Pos nThePos) { return GetSlot(dicEquipItemSlot, kEquipSlots, nThePos); }
Ptr<_VDLSkillSlot> _EquippedItem::GetSkillSlot(Pos nThePos) { return GetSlot(dicSkillSlot, kSkillSlots, nThePos); }

void _EquippedItem::InitEquipSlot() {
    // The old slots are dropped without RemoveItem, so items that sat in them keep their levels.
    dicEquipItemSlot.clear();
    GetEquipSlot(Pos::WEAPON01); // asking for one makes them all
}

void _EquippedItem::InitSkillSlot() {
    dicSkillSlot.clear();
    GetSkillSlot(Pos::SKILL1);
}

Ptr<Record> _EquippedItem::Item(Pos nThePos) const {
    // Looks without making slots. An empty slot is still returned, so ContainsKey is true for it;
    // use GetWorn to learn whether something is worn.
    if (auto slot = dicEquipItemSlot.get(nThePos)) return slot;
    if (auto slot = dicSkillSlot.get(nThePos)) return slot;
    switch (nThePos) {
    case Pos::AIRPLANE:
    case Pos::CHARACTER: return planeItem;
    case Pos::TACTICIAN: return tacticianItem;
    case Pos::MEDAL: return medalItem;
    case Pos::FLEET_SKILL1: return fleetSkill;
    case Pos::MERCENARY1:
    case Pos::MERCENARY2:
    case Pos::MERCENARY3: return dicEquippedMercenary.get(nThePos);
    default: return dicEquippedItem.get(nThePos);
    }
}

Ptr<_BaseItemInfo> _EquippedItem::GetWorn(Pos nThePos) const {
    auto item = Item(nThePos);
    if (auto slot = Cast<_VDLEquipSlot>(item)) return slot->equippedItem;
    if (auto slot = Cast<_VDLSkillSlot>(item)) return slot->equippedSkill;
    // Outside slots the record found is the thing itself.
    return Cast<_BaseItemInfo>(item);
}

// Both put a thing in its place, or nothing. False: it is of another kind.
template <class T> static bool Put(Ptr<T>& place, const Ptr<_BaseItemInfo>& thing) {
    auto item = Cast<T>(thing);
    // Null passes this test and then empties the place.
    if (thing && !item) return false;
    place = item;
    return true;
}
template <class T> static bool Put(Dict<Pos, Ptr<T>>& places, Pos nThePos, const Ptr<_BaseItemInfo>& thing) {
    // Null removes the key itself, so no entry with a null value is left behind.
    if (!thing) return places.erase(nThePos);
    auto item = Cast<T>(thing);
    if (item) places[nThePos] = item;
    return bool(item);
}

static bool PutOutsideSlots(_EquippedItem& set, Pos nThePos, const Ptr<_BaseItemInfo>& thing) {
    switch (nThePos) {
    case Pos::AIRPLANE: return Put(set.planeItem, thing);
    case Pos::TACTICIAN: return Put(set.tacticianItem, thing);
    case Pos::MEDAL: return Put(set.medalItem, thing);
    // A fleet skill is kept in two places. Both take the same kind, so a wrong thing fails at the
    // first and leaves the second alone, while null clears both.
    case Pos::FLEET_SKILL1: return Put(set.fleetSkill, thing) && Put(set.dicEquippedSkill, nThePos, thing);
    case Pos::MERCENARY1:
    case Pos::MERCENARY2:
    case Pos::MERCENARY3: return Put(set.dicEquippedMercenary, nThePos, thing);
    default:
        if (thing && set.dicEquippedItem.get(nThePos)) return thing->isItem(); // what is worn stays until it is removed
        return Put(set.dicEquippedItem, nThePos, thing);
    }
}

bool _EquippedItem::Add(Pos nThePos, const Ptr<_BaseItemInfo>& thing) {
    // Must be caught here, because PutOutsideSlots takes null as an order to remove.
    if (!thing) return false;
    if (auto slot = GetEquipSlot(nThePos)) return slot->Put(thing);
    if (auto slot = GetSkillSlot(nThePos)) return slot->Put(thing);
    return PutOutsideSlots(*this, nThePos, thing);
}

void _EquippedItem::Remove(Pos nThePos) {
    if (auto slot = GetEquipSlot(nThePos)) return slot->RemoveItem();
    if (auto slot = GetSkillSlot(nThePos)) return slot->RemoveSkill();
    PutOutsideSlots(*this, nThePos, nullptr);
}

void _EquippedItem::Clear() {
    planeItem = nullptr;
    tacticianItem = nullptr;
    medalItem = nullptr;
    fleetSkill = nullptr;
    dicEquippedItem.reset();
    dicEquippedSkill.reset();
    dicEquippedMercenary.reset();
    // Going through Remove resets the levels of the things taken out and keeps the slots. Slots
    // not yet made are made on the way.
    for (auto pos : kEquipSlots) Remove(pos);
    for (auto pos : kSkillSlots) Remove(pos);
}

bool _EquippedItem::IsEquippedItem(int32_t nTheInfoIdx) const {
    // Looks at equipment slots only, not at skills or the plane. Pass a real index: an empty slot
    // reports -1.
    for (auto& [pos, slot] : dicEquipItemSlot)
        if (slot && slot->nInfoIdx() == nTheInfoIdx) return true;
    return false;
}

// Gives the things themselves, not copies, grouped by kind, and leaves empty places out.
List<Ptr<_BaseItemInfo>> _EquippedItem::ToList() const {
    List<Ptr<_BaseItemInfo>> all;
    auto add = [&](const Ptr<_BaseItemInfo>& thing) {
        if (thing) all.push_back(thing);
    };
    add(planeItem);
    for (auto& [pos, item] : dicEquippedItem) add(item);
    for (auto& [pos, skill] : dicEquippedSkill) add(skill);
    add(tacticianItem);
    add(medalItem);
    add(fleetSkill);
    for (auto& [pos, mercenary] : dicEquippedMercenary) add(mercenary);
    for (auto& [pos, slot] : dicEquipItemSlot)
        if (slot) add(slot->equippedItem);
    for (auto& [pos, slot] : dicSkillSlot)
        if (slot) add(slot->equippedSkill);
    return all;
}
}
