// What is worn where, by name: pc.equippedHelmet(), pc.slotSkill1(). The equipment set offers these, and so does every
// form of a player that has a set.
#pragma once
#include "core/enums.h"
#include "core/values.h"

namespace _Preset {

struct _ItemInfo;
struct _ItemSetInfo;
struct _MedalItemInfo;
struct _MercenaryItemInfo;
struct _PlaneItemInfo;
struct _SkillItemInfo;
struct _TacticianItemInfo;
struct _VDLEquipSlot;
struct _VDLSkillSlot;

// Self finds things by position: GetEquipSlot, GetSkillSlot and GetEquippedItem<T>, which gives usable things only.
template <class Self> struct EquipmentGetters : Record {
    using Pos = ITEM_EQUIPPOS;

    // The hero's slots, made on first request, and what they hold, usable or not.
    Ptr<_VDLEquipSlot> slotWeapon1() const { return self().GetEquipSlot(Pos::WEAPON01); }
    // The slot getters return the slot even when it is empty, so its level can be read with
    // nothing worn. They give null if Self finds no slot, as a player without a set does.
    Ptr<_VDLEquipSlot> slotWeapon2() const { return self().GetEquipSlot(Pos::WEAPON02); }
    Ptr<_VDLEquipSlot> slotHelmet() const { return self().GetEquipSlot(Pos::HELMET); }
    Ptr<_VDLEquipSlot> slotBodyArmor() const { return self().GetEquipSlot(Pos::BODYARMOR); }
    Ptr<_VDLEquipSlot> slotGloves() const { return self().GetEquipSlot(Pos::GLOVES); }
    Ptr<_VDLEquipSlot> slotBoots() const { return self().GetEquipSlot(Pos::BOOTS); }
    Ptr<_VDLEquipSlot> slotNeckless() const { return self().GetEquipSlot(Pos::NECKLESS); }
    Ptr<_VDLEquipSlot> slotRing() const { return self().GetEquipSlot(Pos::RING); }
    Ptr<_VDLEquipSlot> slotBelt() const { return self().GetEquipSlot(Pos::BELT); }
    Ptr<_VDLEquipSlot> slotHealStone() const { return self().GetEquipSlot(Pos::HEALSTONE); }
    // Short for the slot's equippedItem, with null for a missing slot as well as for an empty one.
    // Check isOK() yourself where it matters.
    Ptr<_ItemInfo> equippedWeapon1() const { return SlotItem(Pos::WEAPON01); }
    Ptr<_ItemInfo> equippedWeapon2() const { return SlotItem(Pos::WEAPON02); }
    Ptr<_ItemInfo> equippedHelmet() const { return SlotItem(Pos::HELMET); }
    Ptr<_ItemInfo> equippedBodyArmor() const { return SlotItem(Pos::BODYARMOR); }
    Ptr<_ItemInfo> equippedGloves() const { return SlotItem(Pos::GLOVES); }
    Ptr<_ItemInfo> equippedBoots() const { return SlotItem(Pos::BOOTS); }
    Ptr<_ItemInfo> equippedNeckless() const { return SlotItem(Pos::NECKLESS); }
    Ptr<_ItemInfo> equippedRing() const { return SlotItem(Pos::RING); }
    Ptr<_ItemInfo> equippedBelt() const { return SlotItem(Pos::BELT); }
    Ptr<_ItemInfo> equippedHealStone() const { return SlotItem(Pos::HEALSTONE); }

    Ptr<_VDLSkillSlot> slotSkill1() const { return self().GetSkillSlot(Pos::SKILL1); }
    Ptr<_VDLSkillSlot> slotSkill2() const { return self().GetSkillSlot(Pos::SKILL2); }
    Ptr<_VDLSkillSlot> slotSkill3() const { return self().GetSkillSlot(Pos::SKILL3); }
    Ptr<_VDLSkillSlot> slotSkill4() const { return self().GetSkillSlot(Pos::SKILL4); }
    // The guardian sits in an ordinary skill slot, made together with the four skills and upgraded
    // in the same way.
    Ptr<_VDLSkillSlot> slotGuardian() const { return self().GetSkillSlot(Pos::GUARDIAN); }
    Ptr<_SkillItemInfo> equippedSkill1() const { return SlotSkill(Pos::SKILL1); }
    Ptr<_SkillItemInfo> equippedSkill2() const { return SlotSkill(Pos::SKILL2); }
    Ptr<_SkillItemInfo> equippedSkill3() const { return SlotSkill(Pos::SKILL3); }
    Ptr<_SkillItemInfo> equippedSkill4() const { return SlotSkill(Pos::SKILL4); }
    Ptr<_SkillItemInfo> equippedGuardian() const { return SlotSkill(Pos::GUARDIAN); }

    // The hero itself has two positions.
    Ptr<_PlaneItemInfo> equippedCharacter() const { return Get<_PlaneItemInfo>(Pos::CHARACTER); }
    // On an equipment set this finds the same planeItem as equippedCharacter(), because Item
    // answers both positions with it.
    Ptr<_PlaneItemInfo> equippedPlaneItem() const { return Get<_PlaneItemInfo>(Pos::AIRPLANE); }
    // Mercenaries have no slots. From here on the getters go through GetEquippedItem, so null can
    // mean that nothing is there, that it is of another kind, or that it isn't usable now.
    Ptr<_MercenaryItemInfo> equippedMercenary1() const { return Get<_MercenaryItemInfo>(Pos::MERCENARY1); }
    Ptr<_MercenaryItemInfo> equippedMercenary2() const { return Get<_MercenaryItemInfo>(Pos::MERCENARY2); }
    Ptr<_MercenaryItemInfo> equippedMercenary3() const { return Get<_MercenaryItemInfo>(Pos::MERCENARY3); }

    // The older air combat.
    Ptr<_ItemInfo> equippedGun() const { return Get<_ItemInfo>(Pos::WEAPON_GUN); }
    // These positions have no slot, so the set looks them up in dicEquippedItem.
    Ptr<_ItemInfo> equippedBackGun1() const { return Get<_ItemInfo>(Pos::WEAPON_BACKGUN1); }
    Ptr<_ItemInfo> equippedBackGun2() const { return Get<_ItemInfo>(Pos::WEAPON_BACKGUN2); }
    Ptr<_ItemInfo> equippedCannon() const { return Get<_ItemInfo>(Pos::WEAPON_CANNON); }
    Ptr<_ItemInfo> equippedHeavyCannon() const { return Get<_ItemInfo>(Pos::WEAPON_HEAVYCANNON); }
    Ptr<_ItemInfo> equippedHeavyCannonBullet() const { return Get<_ItemInfo>(Pos::WEAPON_HEAVYCANNON_BULLET); }
    Ptr<_ItemInfo> equippedRocket() const { return Get<_ItemInfo>(Pos::WEAPON_ROCKET); }
    Ptr<_ItemInfo> equippedMissile() const { return Get<_ItemInfo>(Pos::WEAPON_MISSILE); }
    Ptr<_ItemInfo> equippedAirmine() const { return Get<_ItemInfo>(Pos::WEAPON_AIRMINE); }
    Ptr<_ItemInfo> equippedBomb() const { return Get<_ItemInfo>(Pos::WEAPON_BOMB); }
    Ptr<_ItemInfo> equippedTorpedo() const { return Get<_ItemInfo>(Pos::WEAPON_TORPEDO); }
    Ptr<_ItemInfo> equippedArmor() const { return Get<_ItemInfo>(Pos::ARMOR); }
    Ptr<_ItemInfo> equippedEngine() const { return Get<_ItemInfo>(Pos::ENGINE); }
    Ptr<_ItemInfo> equippedProp() const { return Get<_ItemInfo>(Pos::PROP); }
    Ptr<_ItemInfo> equippedDecal1() const { return Get<_ItemInfo>(Pos::DECAL1); }
    Ptr<_ItemInfo> equippedDecal2() const { return Get<_ItemInfo>(Pos::DECAL2); }
    Ptr<_ItemInfo> equippedDecal3() const { return Get<_ItemInfo>(Pos::DECAL3); }
    Ptr<_ItemInfo> equippedDecal4() const { return Get<_ItemInfo>(Pos::DECAL4); }
    Ptr<_ItemInfo> equippedVehicle() const { return Get<_ItemInfo>(Pos::VEHICLE); }
    Ptr<_TacticianItemInfo> equippedTactician() const { return Get<_TacticianItemInfo>(Pos::TACTICIAN); }
    Ptr<_MedalItemInfo> equippedMedal() const { return Get<_MedalItemInfo>(Pos::MEDAL); }
    // Read from fleetSkill, not from the entry that Add also makes in dicEquippedSkill.
    Ptr<_SkillItemInfo> equippedFleetSkill1() const { return Get<_SkillItemInfo>(Pos::FLEET_SKILL1); }

private:
    // Looking at a slot can make it, which changes nothing that a reader could notice.
    Self& self() const { return const_cast<Self&>(static_cast<const Self&>(*this)); }
    // The word `template` is needed because the type of self() depends on Self; without it the `<`
    // would be read as less-than.
    template <class T> Ptr<T> Get(Pos nThePos) const { return self().template GetEquippedItem<T>(nThePos); }
    // Get<_ItemInfo> would not do here: at a slot's position Item returns the slot, which is no
    // _ItemInfo, so the cast would give null even with an item worn. Hence the step through the
    // slot.
    Ptr<_ItemInfo> SlotItem(Pos nThePos) const {
        auto slot = self().GetEquipSlot(nThePos);
        return slot ? slot->equippedItem : nullptr;
    }
    Ptr<_SkillItemInfo> SlotSkill(Pos nThePos) const {
        auto slot = self().GetSkillSlot(nThePos);
        // The slot is null at a position without one, or when a player has no set.
        return slot ? slot->equippedSkill : nullptr;
    }
};

// For a player with the member `dicEquipped`. Without a set there is nothing.
template <class Self> struct WearsEquipment : EquipmentGetters<Self> {
    // The base class calls this through Self. For example, pc.equippedHelmet() goes to
    // SlotItem(HELMET), from there to this method, on to the set's GetEquipSlot, and then reads
    // the slot's equippedItem. It can be const although the set may make slots, because the player
    // only holds a pointer to the set. A slot made this way is seen by everyone who shares that
    // set.
    Ptr<_VDLEquipSlot> GetEquipSlot(ITEM_EQUIPPOS nThePos) const {
        return set() ? set()->GetEquipSlot(nThePos) : nullptr;
    }
    Ptr<_VDLSkillSlot> GetSkillSlot(ITEM_EQUIPPOS nThePos) const {
        return set() ? set()->GetSkillSlot(nThePos) : nullptr;
    }
    // The set does the check for kind and usability; this adds only the case of no set.
    template <class T> Ptr<T> GetEquippedItem(ITEM_EQUIPPOS nThePos) const {
        return set() ? set()->template GetEquippedItem<T>(nThePos) : nullptr;
    }
    // Looked up by the set's index, not by a position. Null also if the index has no entry.
    Ptr<_ItemSetInfo> GetSetItemInfo(int32_t nTheSetInfoIdx) const {
        return set() ? set()->dicItemSetInfo.get(nTheSetInfoIdx) : nullptr;
    }
    // False without a set, and otherwise limited to the equipment slots, as in the set's own
    // method.
    bool IsEquippedItem(int32_t nTheInfoIdx) const { return set() && set()->IsEquippedItem(nTheInfoIdx); }

private:
    // Returns a reference to the player's member, so a set that is exchanged later is seen at the
    // next call. Self must name the member exactly `dicEquipped` and let this class reach it, or
    // the getters won't compile once used.
    auto& set() const { return static_cast<const Self&>(*this).dicEquipped; }
};

}
