// The pack: what the hero wears, and what he carries. An item and a slot that fit, tapped in either order, put it on.
#pragma once
#include "state/item_data.h"
#include "ui/popup.h"

namespace KVR7 {
class UI_Airplanestorage_Hangar_WeaponList;
class UI_EquipDoll;
class UI_FrameWork_Item_Quantity;
class UI_FrameWork_SubTab;
class UI_ItemOption_Rows;
class UI_ModelView;

class UI_Inventory_Popup : public UI_BasePopup<UI_Inventory_Popup> {
    BOUND(Transform, trn_Inventory_Decomposition, trn_NickName_Change_Effect, trn_Item, trn_Item_Gear);
    BOUND(UILabel, lbl_UsedItem_Text, lbl_AllEquip_Text, lbl_Inventory_Exetend, lbl_Inventory_Decomposition, lbl_Empty);
    BOUND(UILabel, lbl_Item_Hint, lbl_Item_Name, lbl_Item_Context, lbl_Item_Grade, lbl_Item_Power,
          lbl_Item_Power_Value);
    BOUND(UIButton, btn_Show_UsingItem, btn_Auto_EquipAll, btn_Inventory_Exetend);
    SUB(UI_ModelView, m_pAirplaneStorage_Hangar_RTT);
    SUB(UI_EquipDoll, m_pEquipDoll);
    SUB(UI_Airplanestorage_Hangar_WeaponList, m_pAirplanestorage_Hangar_WeaponList);
    SUB(UI_ItemOption_Rows, m_pItemOption_Rows);
    SUB(UI_FrameWork_SubTab, m_pFrameWork_SubTab);
    SUB(UI_FrameWork_Item_Quantity, m_pFrameWork_Item_Quantity);
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton);
    SUB(UI_FrameWork_Button, m_pItemUse);
    SUB(UI_FrameWork_Button, m_pItemSell);
    SUB(UI_FrameWork_Tip, m_pInventory_Tip);
    SUB(UI_Common_Notice, m_pCommon_Notice_Decomposition);
    SUB(UI_Common_Notice, m_pCommon_Notice_Inventory_Exetend);
    SUB(UI_Common_Notice, m_pCommon_Notice_EquipAll);

    enum Tab : int32_t { GEAR, MATERIAL, SPECIAL };
    void InitSetting() override;
    void FrameWorkInit() override;
    void OnShow() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void UpdateView_Grid();
    void UpdateView_Item();

    void OnCallback_FrameWork_SubTab(int32_t nTheIdx);
    bool DoEquip(); // false: the chosen item and slot do not fit
    void OnClick_Btn_ItemUse();
    void OnClick_Btn_ItemSell();
    void IntoFilings(const List<int64_t>& nDBIdxz);
    bool HasBetterOnPage() const;

    ITEM_EQUIPPOS m_SelectedEquipSlotPos = ITEM_EQUIPPOS::NOT_EQUIPPED;
    ItemData m_SelectedItemData;
    int32_t m_nSelectedTabIdx = GEAR;
    bool m_bWasFull = false; // since it was opened: one page alone makes room for a few minutes only
};
}
