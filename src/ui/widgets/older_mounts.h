// The twelve places at which the older game's airplanes carry things, in the order in which windows show them.
#pragma once
#include "app/client.h"
#include "core/enums.h"
#include "core/text.h"
#include "tables/items.h"
#include "texts/gear.h"

namespace KVR7 {

struct Mount {
    ITEM_EQUIPPOS nPos;
    std::string_view szItemType; // that fits
    // A pointer to a member: item.*bFits reads the flag of an item that tells whether it belongs
    // here.
    bool ItemInfo::*bFits;
    int32_t nBlankPicture;
    // Stays -1 for guns, armor, engine and propeller, so test it before looking up a text.
    int32_t nMissingIdx = -1; // the text for a weapon that the airplane can't carry

    // Rests on the order of ITEM_EQUIPPOS: the weapons must come before ARMOR there.
    bool IsWeapon() const { return nPos < ITEM_EQUIPPOS::ARMOR; }
    static const Mount* At(ITEM_EQUIPPOS); // null: none
};

// The three gun positions share a type and a flag, so only nPos tells the entries apart.
inline constexpr Mount kMounts[] = {
    {ITEM_EQUIPPOS::WEAPON_GUN, "00-00-00", &ItemInfo::bIsMachineGun, 1},
    {ITEM_EQUIPPOS::WEAPON_BACKGUN1, "00-00-00", &ItemInfo::bIsMachineGun, 4},
    {ITEM_EQUIPPOS::WEAPON_BACKGUN2, "00-00-00", &ItemInfo::bIsMachineGun, 4},
    {ITEM_EQUIPPOS::WEAPON_CANNON, "00-00-01", &ItemInfo::bIsCannon, 2, Say::WontFit},
    {ITEM_EQUIPPOS::WEAPON_ROCKET, "00-00-04", &ItemInfo::bIsRocket, 8, Say::WontFit},
    {ITEM_EQUIPPOS::WEAPON_MISSILE, "00-00-05", &ItemInfo::bIsMissile, 9, Say::WontFit},
    {ITEM_EQUIPPOS::WEAPON_AIRMINE, "00-00-06", &ItemInfo::bIsAirMine, 10, Say::WontFit},
    {ITEM_EQUIPPOS::WEAPON_BOMB, "00-00-07", &ItemInfo::bIsBomb, 13, Say::WontFit},
    {ITEM_EQUIPPOS::WEAPON_TORPEDO, "00-00-08", &ItemInfo::bIsTorpedo, 11, Say::WontFit},
    {ITEM_EQUIPPOS::ARMOR, "00-01-00", &ItemInfo::bIsArmor, 7},
    {ITEM_EQUIPPOS::ENGINE, "00-01-02", &ItemInfo::bIsEngine, 6},
    {ITEM_EQUIPPOS::PROP, "00-01-01", &ItemInfo::bIsPropeller, 12}};

// Positions that aren't in the table, such as SKILL1, give null.
inline const Mount* Mount::At(ITEM_EQUIPPOS nThePos) {
    auto* pMount = std::ranges::find(kMounts, nThePos, &Mount::nPos);
    return pMount == std::end(kMounts) ? nullptr : pMount;
}
// Two digits at least: 4 gives "ItemSlot_Image04", 13 gives "ItemSlot_Image13".
inline std::string BlankPicture(int32_t nTheIdx) { return Format("ItemSlot_Image{0:D2}", nTheIdx); }
}
