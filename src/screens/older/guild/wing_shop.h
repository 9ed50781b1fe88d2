// The guild's shop. Its cards do the selling; nothing stocks it.
#pragma once
#include "screens/shop/shop_card.h"
#include "social.h"
#include "texts/guild.h"

namespace KVR7 {

class UI_BaseWingShop : public UI_BaseWingList {
    BOUND(UILabel, lbl_Empty);

public:
    std::vector<const After_ShopListInfoz*> m_lstShopListInfoz;
    void SetupListItem(UI_BaseItem&, int32_t nInfoOrderIdx) override;

private:
    void DoMsg(const BasePacket*) override;
    void FrameWorkSetting() override {
        SetLabelText(lbl_Empty, m_lstShopListInfoz.empty() ? Lang(Say::TheShelvesAreEmpty) : "");
    }
};

class UI_Wing_Base_Shop_M : public UI_BaseWingShop { // scrolls sideways
    SUB_LIST(UI_Sales_ListItem, m_pListItemz, "pref_Sales_ListItem00..11");

    UI_ScrollViewSetupInfo Listing() const override;
    void OnShow() override;
};

class UI_Wing_Base_Shop : public UI_BaseWingShop { // the older hub's: three to a page
    SUB_LIST(UI_Sales_ListItem, m_pListItemz, "pref_Sales_ListItem00..02");
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton);

public:
    void SelectedListItem(int32_t nTheSelectedListItemIdx); // offers what that card shows

private:
    UI_ScrollViewSetupInfo Listing() const override { return ListOf(m_pListItemz, m_lstShopListInfoz); }
    void OnShow() override;
    void UpdateView_Main() override;
};
}
