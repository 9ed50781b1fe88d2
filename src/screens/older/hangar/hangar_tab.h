// The storage's first tab: what the airplane in use carries, beside all that the player owns.
#pragma once
#include "lists.h"
#include "screens/older/common/plane_gauges.h"
#include "ui/widgets/inventory_room.h"
#include "ui/widgets/tabs.h"

namespace KVR7 {

// Keeps two half-made choices, an owned item and a slot, until they meet or one replaces the
// other, and apart from them a list of ids picked for sale. The equipment itself is read from the
// user data at each redraw.
class UI_AirplaneStorage_Hangar : public UI_Base {
    BOUND(Transform, trn_ItemSell_MultiSelect_Check);
    BOUND(UILabel, lbl_Hangar_PlaneName, lbl_UsedItem_Text, lbl_AllEquip_Text, lbl_AllUnplug_Text, lbl_ItemSell_Text,
          lbl_ItemUse_Text, lbl_MultiSelect_Text);
    BOUND(UIButton, btn_Show_UsingItem, btn_Auto_EquipAll, btn_Auto_UnequipAll, btn_ItemSell, btn_ItemUse,
          btn_ItemSell_MultiSelect);
    // Must follow the first 16 rows of kHangarSlots; the positions 40 and 41 have no label.
    BOUND_LIST(UILabel, m_lstEquipSlotTextz,
               "lbl_TypeString10..13 lbl_TypeString30..32 lbl_TypeString20..24 lbl_TypeString50..53");
    SUB(UI_Airplanestorage_Hangar_AirplaneList, m_pAirplanestorage_Hangar_AirplaneList);
    SUB(UI_Airplanestorage_Hangar_WeaponList, m_pAirplanestorage_Hangar_WeaponList);
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton);
    SUB(UI_FrameWork_Item_Quantity, m_pFrameWork_Item_Quantity);
    SUB(UI_Plane_Gauges, m_pPlane_Gauges);

public:
    SUB(UI_FrameWork_SubTab, m_pFrameWork_SubTab);
    // Must follow kHangarSlots row for row, all 18 of them.
    SUB_LIST(UI_FrameWork_EquipSlot, m_lstEquipSlotz,
             "pref_FrameWork_EquipSlot10..13 pref_FrameWork_EquipSlot30..32 pref_FrameWork_EquipSlot20..24 "
             "pref_FrameWork_EquipSlot50..53 pref_FrameWork_EquipSlot40..41");
    ITEM_EQUIPPOS m_nSelectEquipPos{}; // where the selected item sits after an equip answer

    static void EquipItem(int64_t nTheItemDBIdx, ITEM_EQUIPPOS); // NOT_EQUIPPED takes it off
    static ITEM_EQUIPPOS CheckEquipPos(const ItemData&);         // where it goes; UNKNOWN: nowhere

private:
    Routine Initialize() override;
    void InitSetting() override;
    void FrameWorkInit() override;
    void OnShow() override;
    // Hiding the tab ends multi-select and drops whatever was chosen or picked.
    void OnHide() override { SetMultiSelect(false); }
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;

    void OnCallback_FrameWork_SubTab(int32_t nTheSelectIdx);
    void TryEquipSelection(bool bFromItem);
    void OnDrop(const UI_Base* pDragged, const UI_Base* pTarget);
    void MSG_SM_K7_Req_ItemEquip(const _EquippedItem*);
    void OnClick_Btn_Auto_EquipAll();
    void OnClick_Btn_ItemSell();
    void OnClick_Btn_ItemUse();
    void SetMultiSelect(bool);
    void PickForSale(int64_t nTheDBIdx, bool bIsPicked);
    ItemData SelectedItem() const;

    // Starts at -1 so that the first call for tab 0 counts as a change.
    int32_t m_nSelectedTabIdx = -1;
    // -1 while no item is chosen.
    int64_t m_nSelectedInvenItemDBIdx = -1;
    ITEM_EQUIPPOS m_SelectedEquipSlotPos = ITEM_EQUIPPOS::NOT_EQUIPPED;
    // Holds each id once, in the order picked. A page change, a mode switch or a new item
    // selection empties it.
    std::vector<int64_t> m_lstMultiSellDBIdxz;
    bool m_bIsMultiSelectButton = false;
};
}
