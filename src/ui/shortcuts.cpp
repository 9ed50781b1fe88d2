/*
 * Opens the window that belongs to a shortcut, found by a search through a fixed table. A value
 * without a row is only logged, so a new VDL_UI value needs one here.
 */
#include "shortcuts.h"
#include "common_popup.h"
#include "texts/shop.h"

namespace KVR7 {

void FollowShortcut(VDL_UI nTheShortCut) {
    using enum VDL_UI;
    static constexpr std::pair<VDL_UI, const char*> kPopups[] = {
        {WEAPONLAB, "UI_WeaponLab_Popup"},
        {FORGING, "UI_Forging_Popup"},
        {PVP, "UI_PVP_Popup"},
        {MERCENARY, "UI_Mercenary_Popup"},
        {INVENTORY, "UI_Inventory_Popup"},
        {QUICKCLEAR, "UI_InGame_QuickClear_Popup"},
        {SHOP, "UI_Shop_Popup"},
        {IAP_GHEM, "UI_Ghem_Popup"},
        {IAP_CASH, "UI_Cash_Popup"},
        {SKILL, "UI_InGame_SkillLab_Popup"},
        {GUARDIAN, "UI_SpecialSkill_Upgrade_Popup"},
        {WORLDBOSS, "UI_WorldBoss"},
        {TIMEBOSS, "UI_TimeBoss"},
        {DUNGEON, "UI_Dungeon"},
    };
    // This value and BLOCK have no row in the table, so they must be dealt with before the search
    // or they would end in the warning.
    if (nTheShortCut == FIELDBATTLE) return;
    if (nTheShortCut == BLOCK) return UI_Common_Popup::Refuse(Say::DoorStillLocked);
    for (auto& [nShortCut, szPopup] : kPopups)
        if (nShortCut == nTheShortCut) return OpenPopup(szPopup);
    DebugEx::LogWarning("ERR~~!! nShortCut [{0}]", Int(nTheShortCut));
}
}
