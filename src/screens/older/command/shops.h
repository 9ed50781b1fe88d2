// The lobby's shop and its black market: cards in two lines that scroll sideways. The cards do the selling.
#pragma once
#include "counter_screen.h"
#include "scenes/older/npc_standing.h"
#include "screens/shop/shop_card.h"
#include "texts/town.h"
#include "ui/popup.h"

namespace KVR7 {

// What the two windows share. A derived class sees to it that the list is filled, calls
// MakeScrollView_ShopList and may word refusals in its own way; laying out the cards stays here.
class UI_BaseCardShop : public UI_BaseCounterScreen {
    BOUND(UILabel, lbl_Empty);

public:
    // The groups are not owned and have to outlive their stay in the list. A change shows only
    // after MakeScrollView_ShopList.
    std::vector<const After_ShopListInfoz*> m_lstShopListInfoz;
    void SelectMainTab(int32_t nTheIdx) override { m_pFrameWork_MainTab->SelectMainTab(nTheIdx, true); }

protected:
    SUB_LIST(UI_Sales_ListItem, m_lstListItemz, "pref_Sales_ListItem00..11");
    void MakeScrollView_ShopList(); // of m_lstShopListInfoz
    void DoMsg(const BasePacket*) override;
    // Called for each purchase answer that is no success, whether the window is shown or not.
    virtual void TellRefusal(ERRCODE);

private:
    void OnShow() override { HideCards(); } // until the list is made
    void UpdateView_Main() override;
    void HideCards();
    void SetupListItem(UI_BaseItem&, int32_t nInfoOrderIdx) override;
};

class UI_Shop : public UI_BaseCardShop {
    SUB(UI_FrameWork_SubTab, m_pFrameWork_SubTab);
    SUB(UI_FrameWork_MyResource, m_pFrameWork_MyResource_Cash);
    SUB(UI_FrameWork_MyResource, m_pFrameWork_MyResource_Ghem);

    // One main tab. Load is a plain function pointer, so a loader can't capture anything and has
    // to get its list from the sub tab's number alone.
    struct Tab {
        int32_t nLabelIdx;
        std::vector<Wording> subTabs;
        std::vector<const After_ShopListInfoz*> (*Load)(int32_t nSubTabIdx) =
            nullptr; // null: it shows what the tab before has listed
        const char* szSound = nullptr;
    };
    // In the order of the main tabs: a tab's number is its index here.
    static const Tab kTabs[];
    const Tab* SelectedTab() const; // null: none
    void FrameWorkInit() override;
    void FrameWorkSetting() override;
    void OnCallback_FrameWork_SubTab(int32_t nTheSubTabIdx);
    void TellRefusal(ERRCODE) override;
};

class UI_Trafficker : public UI_BaseCardShop { // it lists what it is given
    SUB(UI_FrameWork_NpcStanding, m_pFrameWork_NpcStanding);

public:
    void SelectedListItem(int32_t nTheListItemIdx);

private:
    Routine Initialize() override;
    void FrameWorkInit() override;
    void FrameWorkSetting() override { m_pFrameWork_Title->SetTitleText(Say::Trader); }
    void TellRefusal(ERRCODE) override;
};

// Asks once more before a purchase on the black market. Of the group it is given, it offers the
// first row only.
class UI_Trafficker_Popup : public UI_BasePopup<UI_Trafficker_Popup> {
    BOUND(UITexture, txr_Trafficker_Texture);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Confirm);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Cancel);

public:
    static void SetPopup(const After_ShopListInfoz*);

private:
    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    // The row on offer, not owned. It is null until the first group comes and stays set after the
    // popup hides.
    const ShopListInfo* m_pShopListInfoSample = nullptr;
};
}
