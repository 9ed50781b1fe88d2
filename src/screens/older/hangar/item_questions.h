// What the hangar asks before an item is sold or a box is opened.
#pragma once
#include "ui/popup.h"
#include "ui/widgets/icon_slot.h"

namespace KVR7 {

class UI_Inventory_SellItem_ListItem : public UI_Base { // one of the older game's items, with its level or count
    BOUND(UILabel, lbl_ItemName);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);

public:
    void SetItemData(const ItemData&); // shows it; without an item, or with one of another kind, it hides again
    void SetItemData(int64_t nTheDBIdx);

private:
    void UpdateView_Main() override;
    ItemData m_pItemData;
};

class UI_ItemSell_Popup : public UI_BasePopup<UI_ItemSell_Popup> {
    BOUND(UILabel, lbl_ItemSell_Popup_Price_Info);
    SUB_LIST(UI_Inventory_SellItem_ListItem, m_lstInventory_SellItem_ListItemz,
             "pref_Inventory_SellItem_ListItem00..07");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Confirm);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Cancel);

public:
    static void SetPopup(const List<int64_t>& lstItemDBIdxz);

private:
    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    List<int64_t> m_lstItemSellDBIdxz;
};

class UI_ItemSell_Notice_Popup : public UI_BasePopup<UI_ItemSell_Notice_Popup> { // it is in use, so it stays
    BOUND(UILabel, lbl_ItemSell_Notice_Description);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Confirm);

public:
    static void SetPopup(const Ptr<_ItemInfo>&);

private:
    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    Ptr<_ItemInfo> m_pItemInfo;
};

class UI_RandomBox_Popup : public UI_BasePopup<UI_RandomBox_Popup> {
    BOUND(UILabel, lbl_ContextBar_Text, lbl_ContextBar_RandomBox_Title, lbl_ContextBar_RandomBox_Price);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Confirm);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Cancel);

public:
    static void SetPopup(int64_t nTheDBIdx);

private:
    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    int64_t m_nDBIdx = -1;
};
}
