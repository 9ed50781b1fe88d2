// The hero's shop: supplies, companions and guardians. It also tells why a purchase failed, wherever that was asked for.
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "core/result_codes.h"
#include "records/shop_messages.h"
#include "shop_card.h"
#include "texts/common.h"
#include "texts/hud.h"
#include "texts/shop.h"
#include "texts/tips.h"
#include "ui/common_popup.h"
#include "ui/widgets/counters.h"
#include "ui/widgets/tabs.h"

namespace KVR7 {

// The selected tab gives a shop type, the type gives the groups, and the page button spreads them
// over six cards. The list is fetched anew at each redraw and not kept here.
class UI_Shop_Popup : public UI_BasePopup<UI_Shop_Popup> {
    SUB_LIST(UI_Sales_ListItem, m_lstUI_Sales_ListItemz, "pref_Sales_ListItem00..05");
    SUB(UI_FrameWork_MainTab, m_pFrameWork_MainTab);
    SUB(UI_FrameWork_Tip, m_pFrameWork_Tip);
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton);
    SUB(UI_MyResources, m_pMyResources_Ghem);
    SUB(UI_MyResources, m_pMyResources_Cash);

    // In the order of the tab labels below, since the selected index picks the type. Another tab
    // needs a change here, in the label list, in the active count and in the clamp of
    // UpdateView_Main.
    static constexpr SHOP_TYPE kTabs[] = {SHOP_TYPE::VDL_GROCERY, SHOP_TYPE::VDL_MERCENARY, SHOP_TYPE::VDL_GUARDIAN};

    void FrameWorkInit() override {
        SetTitle(Say::ShopTitle);
        m_pFrameWork_Tip->Set(Say::TipTitleShop, Say::TipShop);
        m_pMyResources_Ghem->SetShowResources(ENUM_MY_RESOURCES::Ghem);
        m_pMyResources_Cash->SetShowResources(ENUM_MY_RESOURCES::Cash);
        m_pFrameWork_MainTab->SetActiveCount(3);
        m_pFrameWork_MainTab->SetMainTabLabel({Say::SuppliesTab, Say::CompanionsTab, Say::Guardian});
        // Another tab may have fewer pages, so each change of tab starts again at the first.
        m_pFrameWork_MainTab->SetCallBack([this](int32_t) { m_pFrameWork_PageButton->SetNowPage(0, true); });
    }
    void OnShow() override {
        _MsgMgr::ReqSaleEventList();
        m_pFrameWork_MainTab->SelectMainTab(0, true);
    }

    void DoMsg(const BasePacket* pThePacket) override {
        using enum ERRCODE;
        auto* p = As<SM_K7_Req_ShopBuy>(pThePacket);
        // Success needs no words here; the cards take note of the same packet themselves.
        if (!p || p->nErrCode == SUCCESS) return;
        // A short purse, under either of its two codes, leads to the store of what is lacking;
        // other failures end in a refusal with words.
        switch (p->nErrCode) {
        case FAIL_CASH:
        case SHOPBUY_FAIL_CASH: return OpenStore(Currency::CASH, true);
        case FAIL_GHEM:
        case SHOPBUY_FAIL_GHEM: return OpenStore(Currency::GHEM, true);
        case FAIL_INVENTORYFULL: return UI_Common_Popup::Refuse(Say::PackFull);
        case SHOPBUY_FAIL_DUPLICATE: return UI_Common_Popup::Refuse(Say::BoughtAlready);
        default: return UI_Common_Popup::Refuse(Say::PurchaseFailed);
        }
    }

    void UpdateView_Main() override {
        // The clamp keeps a selected index below 0 or above 2 from reading outside kTabs.
        auto groups = K7DAziMgr::GetShopList(kTabs[std::clamp(m_pFrameWork_MainTab->m_nSelectedIdx, 0, 2)]);
        // Must come before the sort, which reads the first row of each group without a test.
        // Groups with equal nSortIdx keep their order.
        std::erase_if(groups, [](auto* pGroup) { return !FirstRowOf(pGroup); });
        std::ranges::stable_sort(groups, {}, [](auto* pGroup) { return FirstRowOf(pGroup)->nSortIdx; });
        m_pFrameWork_PageButton->Fill(m_lstUI_Sales_ListItemz, groups,
                                      [](auto& card, auto* pGroup) { card.SetShopListInfoz(pGroup); });
    }
};
WINDOW(UI_Shop_Popup)
}
