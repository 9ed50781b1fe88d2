// The older game's upgrades: an item itself rises, up to +9, and may break on the way.
#pragma once
#include "lab_panels.h"
#include "lists.h"
#include "scenes/older/npc_standing.h"
#include "screens/older/common/item_panels.h"
#include "ui/widgets/inventory_room.h"
#include "ui/widgets/tabs.h"

namespace KVR7 {

// Holds the widgets and the state of the upgrade window. The selected record, the filter with its
// order, and the time of the last click outlive a redraw, and the UpdateView methods derive the
// picture from them. A change to that state therefore needs a refresh before it can be seen.
class UI_WeaponLab : public UI_BasePopup<UI_WeaponLab> {
    BOUND(Transform, trn_Upgrade_Notice);
    BOUND(UILabel, lbl_Weaponlab_Item_Name, lbl_Weaponlab_Item_UpgradeStep, lbl_Execution_Text, lbl_Execution_Gold,
          lbl_Upgrade_Notice);
    BOUND(UIButton, btn_Execution);
    // This list and the next two run in parallel: one index means the same filter in each.
    BOUND_LIST(Transform, m_lstFilterMarkz, "trn_Abled_TabFilter0..2");
    BOUND_LIST(UILabel, m_lstFilterTextz, "lbl_Filter0..2");
    BOUND_LIST(UIButton, m_lstFilterz, "btn_TabFilter0..2");
    SUB(UI_FrameWork_MainTab, m_pFrameWork_MainTab);
    SUB(UI_FrameWork_Tip, m_pFrameWork_Tip);
    SUB(UI_FrameWork_NpcStanding, m_pFrameWork_NpcStanding);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);
    SUB(UI_Weaponlab_ItemInfo, m_pWeaponlab_ItemInfo);
    SUB(UI_FrameWork_ItemOptions, m_pFrameWork_ItemOptions);
    SUB(UI_WeaponLab_Extra, m_pWeaponLab_Extra_Stabilizer);
    SUB(UI_WeaponLab_Extra, m_pWeaponLab_Extra_Protectant);
    // One page of the inventory, 15 slots; the page button fills them with the part of the list
    // that its page covers.
    SUB_LIST(UI_FrameWork_MyItemSlot, m_lstListItemz, "pref_FrameWork_MyItemSlot00..14");
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton);
    SUB(UI_FrameWork_Item_Quantity, m_pFrameWork_Item_Quantity);

public:
    void ItemListFilterChange(ItemKind); // the same again: the next order
    void SelectItem4Default();           // the first time only

private:
    void InitSetting() override;
    void FrameWorkInit() override;
    void OnShow() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void UpdateView_List();
    void OnClick_Btn_Execution();
    void OnGuideButton(int32_t nTheButtonIdx);

    // Null while nothing is selected and after the item was destroyed, so test it before use.
    Ptr<_ItemInfo> m_p_ItemInfo; // the selected one
    ItemKind m_nFilter = ItemKind::EQUIPMENT;
    ItemOrder m_nFilterType = ItemOrder::STARS;
    bool m_bIsFirstEnter = true;
    // Empty until the first click, which is how that one escapes the pause.
    std::optional<double> m_fButtonClickTick; // game time
};
}
