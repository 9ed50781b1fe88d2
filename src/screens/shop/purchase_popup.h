// Shows a row of the shop once more before it is paid.
#pragma once
#include "offer.h"
#include "ui/popup.h"
#include "ui/widgets/counters.h"
#include "ui/widgets/icon_slot.h"

namespace KVR7 {
// Declared only, as a reference is all this header needs; the source file includes the message
// itself.
struct _Msg4Client_UI_Purchase_Popup;

// One window for all kinds of shop. It keeps nothing but the chosen row and works out the rest at
// each refresh.
class UI_Purchase_Popup : public UI_BasePopup<UI_Purchase_Popup> {
    BOUND(UILabel, lbl_Purchase_Information_Header_Title, lbl_Options_Item_Info);
    SUB(UI_MyResources, m_pMyResources_Ghem);
    SUB(UI_MyResources, m_pMyResources_Cash);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);
    SUB(UI_Sale_Marks, m_pSale_Marks);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Confirm);

public:
    // The group must hold at least one row, or nothing opens.
    static void SetPopup(const After_ShopListInfoz*, const ShopListInfo* = nullptr); // the row tells the kind of shop

private:
    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void MSG_Msg4Client_UI_Purchase_Popup(const _Msg4Client_UI_Purchase_Popup&);
    void UpdateView_Main() override;
    static int32_t TitleOf(const ShopListInfo&);
    void OnCallback_FrameWork_Button_TypeD_Confirm();
    // Belongs to the shop's table, not to the window. It is null until the first opening and is
    // kept after closing.
    const ShopListInfo* m_pSelectedShopListInfo = nullptr;
};

// One of several rows to choose from. No window lists any today.
class UI_Purchase_Popup_ListItem : public UI_BaseItem {
    BOUND(Transform, trn_Popup_ListItem_Select);
    BOUND(UILabel, lbl_Popup_ListItem_Name, lbl_Popup_ListItem_Count);
    BOUND(UIButton, btn_Purchase_Popup_ListItem);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);

public:
    // Null empties the entry and hides it.
    void SetShopListInfo(const ShopListInfo*);
    const ShopListInfo* GetShopListInfo() const { return m_pShopListInfo; }
    // The row's own index, or -1 for an empty entry.
    int32_t GetShopItemInfozIdx() const { return m_pShopListInfo ? m_pShopListInfo->nIdx : -1; }

private:
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    // Borrowed from the table like the window's row.
    const ShopListInfo* m_pShopListInfo = nullptr;
    // The index of the row chosen last, which is often that of another entry; -1 until a choice is
    // announced.
    int32_t m_nSelectedIdx = -1;
};
}
