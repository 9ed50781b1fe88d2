// The signs that a guild can choose from: those of the tables, then those that the player owns.
#pragma once
#include "screens/older/common/main_screen.h"
#include "state/item_data.h"
#include "texts/guild.h"
#include "ui/popup.h"

namespace KVR7 {

// A tap posts _Msg4Client_MyItemSlot_Select, by which all of them mark the chosen one.
class UI_WingMark_ListItem : public UI_BaseItem {
    BOUND(Transform, trn_WingMark_Select);
    BOUND(UILabel, lbl_WingMark_Title);
    BOUND(UIButton, btn_WingMark_Fame);
    BOUND(UITexture, txr_WingMark);

public:
    // Without a row in the tables it hides.
    void SetItemData(const ItemInfo*);
    void SetItemData(int64_t nTheDBIdx);
    void SetItemData(const ItemData& item) { SetItemInfo(item.itemInfo); }
    void SetItemInfo(const Ptr<_ItemInfo>&);

private:
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    const ItemInfo* m_pItemInfo = nullptr;
    Ptr<_ItemInfo> m_p_ItemInfo; // if it stands for one that is owned
    int64_t m_nSelectedItemDBIdx = -1;
    int32_t m_nSelectedItemidx = -1;
};

// Tells of the choice by _Msg4Client_Wing_MarkChange, or without a guild by _Msgz4Client_UI_Wing_Create_Select_ListItem.
class UI_Wing_Mark_Change_Popup : public UI_BasePopup<UI_Wing_Mark_Change_Popup> {
    BOUND(Transform, trn_WingMark_Authority);
    BOUND(UILabel, lbl_WingMark_Authority);
    SUB_LIST(UI_WingMark_ListItem, m_lstWingMark_Popup_ListItemz, "pref_WingMark_ListItem00..12");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeE_Confirm);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeE_Cancel);

public:
    static void SetPopup();
    static void LoadAndOpen(); // through the lobby's frame

private:
    static bool MayChoose();
    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void OnShow() override;
    void UpdateView_Main() override { SetTexts({{lbl_WingMark_Authority, Say::OnlyHeadChangesSign}}); }
    void GetGuildMarkList();
    void OnCallback_FrameWork_Button_TypeE_Confirm();

    std::vector<const ItemInfo*> m_lstGuildMarkInfo;
    const ItemInfo* m_pItemInfoz = nullptr; // the chosen one
    Ref<UI_PopupScrollViewMain> m_ScrollViewMain;
};
}
