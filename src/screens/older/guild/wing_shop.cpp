/*
 * Fills shop cards from m_lstShopListInfoz, either in a sideways scrolling list or in pages, and
 * tells the player when a purchase failed. The list holds pointers only, so its entries must
 * outlive the cards that show them.
 */
#include "wing_shop.h"
#include "core/result_codes.h"
#include "records/shop_messages.h"
#include "screens/shop/purchase_popup.h"
#include "texts/common.h"
#include "ui/common_popup.h"
#include "ui/ui_mgr.h"

namespace KVR7 {
WINDOW(UI_Wing_Base_Shop_M)
WINDOW(UI_Wing_Base_Shop)

void UI_BaseWingShop::SetupListItem(UI_BaseItem& card, int32_t nInfoOrderIdx) {
    static_cast<UI_Sales_ListItem&>(card).SetShopListInfoz(m_lstShopListInfoz[nInfoOrderIdx]);
}
void UI_BaseWingShop::DoMsg(const BasePacket* pThePacket) {
    auto* p = As<SM_K7_Req_ShopBuy>(pThePacket);
    // A hidden shop stays silent, so it reports no failure while the player is elsewhere.
    if (p && m_bIsShow && p->nErrCode != ERRCODE::SUCCESS) UI_Common_Popup::Tell(Say::PurchaseFailed);
}

UI_ScrollViewSetupInfo UI_Wing_Base_Shop_M::Listing() const {
    auto setup = ListOf(m_pListItemz, m_lstShopListInfoz);
    setup.m_nMaxItemPerLine = 2;
    setup.m_eDirScroll = UIScrollView::Movement::Horizontal;
    return setup;
}
void UI_Wing_Base_Shop_M::OnShow() {
    for (auto& pCard : m_pListItemz) pCard->Hide();
    AskForLayout();
}

void UI_Wing_Base_Shop::OnShow() {
    m_pFrameWork_PageButton->SetPageInfo(int32_t(m_pListItemz.size()), int32_t(m_lstShopListInfoz.size()), true);
}
void UI_Wing_Base_Shop::UpdateView_Main() {
    m_pFrameWork_PageButton->Fill(m_pListItemz, m_lstShopListInfoz,
                                  [](auto& card, auto* pEntry) { card.SetShopListInfoz(pEntry); });
}
void UI_Wing_Base_Shop::SelectedListItem(int32_t nTheSelectedListItemIdx) {
    // The index counts cards, not entries, and at() throws beyond the last card. The entry is
    // captured by value, so turning the page while the popup loads does not change the offer.
    auto* pEntry = m_pListItemz.at(size_t(nTheSelectedListItemIdx))->GetShopListInfoz();
    _UIMgr::LoadLobbyPopup("UI_Purchase_Popup", [pEntry] { UI_Purchase_Popup::SetPopup(pEntry); });
}
}
