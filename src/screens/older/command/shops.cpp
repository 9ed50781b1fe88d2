/*
 * Fills the cards of two lobby windows, a shop and a black market, from lists of product groups,
 * and buys from the black market through a popup. Choosing a tab ends in MakeScrollView_ShopList,
 * which posts a message; the common base handles it by restarting the routine that lays out the
 * cards. The shop loads its lists through the table kTabs, while the black market shows what was
 * put into its list. A tap on a black market card loads the popup, which keeps the group's first
 * row and sends the request. A refusal comes back to the base, which tells it through a virtual
 * method.
 */
#include "shops.h"
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "core/result_codes.h"
#include "records/shop_messages.h"
#include "texts/common.h"
#include "texts/quests.h"
#include "texts/shop.h"
#include "texts/town.h"
#include "ui/common_popup.h"
#include "ui/ui_mgr.h"

namespace KVR7 {
WINDOW(UI_Shop)
WINDOW(UI_Trafficker)
WINDOW(UI_Trafficker_Popup)

// -- The cards

void UI_BaseCardShop::HideCards() {
    for (auto& pCard : m_lstListItemz) pCard->Hide();
}
// The cards are not laid out here but in DoMsg, when the posted message arrives, and only if the
// window is shown by then. Change m_lstShopListInfoz before the call: its size is read at that
// later point.
void UI_BaseCardShop::MakeScrollView_ShopList() {
    // -1 means that no tab is chosen.
    if (m_pFrameWork_MainTab->m_nSelectedIdx == -1) HideCards();
    m_bNeedRefresh = true;
    Post<_Msg4Client_Make_ScrollView>();
}
void UI_BaseCardShop::UpdateView_Main() {
    SetLabelText(lbl_Empty, m_lstShopListInfoz.empty() ? Lang(Say::NothingOnShelfToday) : "");
}
void UI_BaseCardShop::SetupListItem(UI_BaseItem& card, int32_t i) {
    // i is a place in the list. One past its end leaves the card as it is: with five entries, 0 to
    // 4 are set and 5 is passed over. The cast holds because m_lstListItemz consists of
    // UI_Sales_ListItem alone.
    if (i < std::ssize(m_lstShopListInfoz))
        static_cast<UI_Sales_ListItem&>(card).SetShopListInfoz(m_lstShopListInfoz[size_t(i)]);
}

void UI_BaseCardShop::DoMsg(const BasePacket* pThePacket) {
    // Both windows understand this message, so the test of m_bIsShow keeps a hidden one from
    // laying out its cards. Restart replaces a layout that is still running, so that quick changes
    // of tab don't leave two routines at work on the same cards.
    if (auto* p = As<_Msg4Client_Make_ScrollView>(pThePacket); p && m_bIsShow)
        Restart("MakeScrollView", MakeScrollView({.m_ListItemz = {m_lstListItemz.begin(), m_lstListItemz.end()},
                                                  .m_nInfoCount = int32_t(m_lstShopListInfoz.size()),
                                                  .m_onSetupFinished = p->onFinished,
                                                  .m_nMaxItemPerLine = 2,
                                                  .m_eDirScroll = UIScrollView::Movement::Horizontal}));
    // Not tied to m_bIsShow, unlike the layout above; a window that should keep quiet while hidden
    // has to test that in its own TellRefusal.
    if (auto* p = As<SM_K7_Req_ShopBuy>(pThePacket); p && p->nErrCode != ERRCODE::SUCCESS) TellRefusal(p->nErrCode);
}
void UI_BaseCardShop::TellRefusal(ERRCODE nCode) {
    // Any code but that of a full pack gets the general text, so a code that is new here is still
    // told.
    UI_Common_Popup::Tell(nCode == ERRCODE::FAIL_INVENTORYFULL ? Say::PackFull : Say::PurchaseFailed);
}

// -- The shop

const UI_Shop::Tab UI_Shop::kTabs[] = {
    {Say::WellChosen, {}, [](int32_t) { return K7DAziMgr::GetRecommandShopList(); }},
    {Say::TopUp, {Say::Amber, Say::Glimmer}, K7DAziMgr::GetIAPShopList},
    {Say::LuckyDip, {}, [](int32_t) { return K7DAziMgr::GetGachaShopList(); }, "UI_Fanfare"},
    {Say::ShopParcels, {}},
    {Say::ShopGoods,
     {Say::ShopGoods, Say::ShopDrinks, Say::ShopTickets, Say::ShopBoxes},
     [](int32_t n) { return K7DAziMgr::GetShopList(SHOP_TYPE(n)); }},
    {Say::ShopGear,
     {Say::ShopWeapons, Say::ShopArmour, Say::ShopOffHand, Say::ShopTrinkets, Say::ShopBoots, Say::ShopOther}},
    {Say::ShopWear, {Say::ShopSigns, Say::ShopColours, Say::ShopMedals}}};

const UI_Shop::Tab* UI_Shop::SelectedTab() const {
    const int32_t nTab = m_pFrameWork_MainTab->m_nSelectedIdx;
    // -1 and numbers past the table both give null, so callers need one test only.
    return nTab >= 0 && nTab < std::ssize(kTabs) ? &kTabs[nTab] : nullptr;
}

void UI_Shop::FrameWorkInit() {
    // Labels and count both come from kTabs, which keeps a tab's number equal to its row there;
    // SelectedTab relies on that.
    std::vector<Wording> labels;
    for (auto& tab : kTabs) labels.push_back(tab.nLabelIdx);
    m_pFrameWork_MainTab->SetActiveCount(int32_t(labels.size()));
    m_pFrameWork_MainTab->SetMainTabLabel(labels);
    m_pFrameWork_MainTab->SetCallBack([this](int32_t) {
        // The sub tabs have to fit the new main tab before the first of them is selected, since
        // that selection loads the list. Tabs without sub tabs take the same way, with 0 as the
        // number.
        FrameWorkSetting();
        m_pFrameWork_SubTab->SelectSubTab(0, true);
    });
    m_pFrameWork_SubTab->SetCallBack([this](int32_t n) { OnCallback_FrameWork_SubTab(n); });
    m_pFrameWork_Tip->Set(Say::ShopTitle, Say::AboutShelves);
    m_pFrameWork_Close->SetCallBack([this] {
        m_pFrameWork_MainTab->SelectMainTab(0, false);
        Hide();
    });
    m_pFrameWork_MyResource_Cash->SetResourceType(UI_FrameWork_MyResource::CASH);
    m_pFrameWork_MyResource_Ghem->SetResourceType(UI_FrameWork_MyResource::GHEM);
    _MsgMgr::ReqSaleEventList();
}

void UI_Shop::FrameWorkSetting() {
    m_pFrameWork_Title->SetTitleText(Say::ShopTitle);
    // TopUp gives two sub tabs; a tab without any, or no tab at all, gives a count of 0 and no
    // labels.
    const auto labels = SelectedTab() ? SelectedTab()->subTabs : std::vector<Wording>();
    m_pFrameWork_SubTab->SetSubTabActive(int32_t(labels.size()));
    m_pFrameWork_SubTab->SetSubTabLabel(labels);
}

void UI_Shop::OnCallback_FrameWork_SubTab(int32_t nTheSubTabIdx) {
    if (auto* pTab = SelectedTab(); pTab && pTab->Load) {
        m_lstShopListInfoz = pTab->Load(nTheSubTabIdx);
        // Has to come before the layout, which counts entries: three with one null among them make
        // two cards, and no card is handed a null.
        std::erase(m_lstShopListInfoz, nullptr); // products that are no package
        if (pTab->szSound) PlaySound(pTab->szSound);
    }
    MakeScrollView_ShopList();
}

void UI_Shop::TellRefusal(ERRCODE nCode) {
    // Only this code has a text of its own in the shop; the rest goes to the base, so that a full
    // pack is still told as such.
    if (nCode == ERRCODE::SHOPBUY_FAIL_DUPLICATE)
        UI_Common_Popup::Tell(Say::BoughtAlready);
    else
        UI_BaseCardShop::TellRefusal(nCode);
}

// -- The black market

Routine UI_Trafficker::Initialize() {
    co_await UI_Base::Initialize();
    _MsgMgr::ReqSaleEventList();
    Show(true);
}
void UI_Trafficker::FrameWorkInit() {
    m_pFrameWork_NpcStanding->SetViewInfo(2);
    for (int32_t i = 0; auto& pCard : m_lstListItemz) {
        // Each card learns its own place, because a tap hands that number back and
        // SelectedListItem finds the card by it.
        pCard->SetListItemIdx(i++, [this](int32_t n) { SelectedListItem(n); });
        pCard->m_bIsBlackMarket = true;
    }
    m_pFrameWork_MainTab->SetActiveCount(2, 3);
    m_pFrameWork_MainTab->SetMainTabLabel({Say::Wares, Say::Bargains});
    // Loads nothing, unlike the shop's tabs: the cards are laid out again from whatever the list
    // holds at that time.
    m_pFrameWork_MainTab->SetCallBack([this](int32_t) { MakeScrollView_ShopList(); });
    m_pFrameWork_Tip->Set(Say::Trader, Say::AboutTrader);
}
void UI_Trafficker::SelectedListItem(int32_t nTheListItemIdx) {
    // The group is asked of the card and not of the list, because the number is the card's place
    // and a scrolled card may show a later entry. The plain pointer is used only once the popup is
    // loaded, so the group has to live until then.
    auto* pGroup = m_lstListItemz.at(size_t(nTheListItemIdx))->GetShopListInfoz();
    _UIMgr::LoadLobbyPopup("UI_Trafficker_Popup", [pGroup] { UI_Trafficker_Popup::SetPopup(pGroup); });
}
void UI_Trafficker::TellRefusal(ERRCODE nCode) {
    if (m_bIsShow) UI_BaseCardShop::TellRefusal(nCode);
}

void UI_Trafficker_Popup::SetPopup(const After_ShopListInfoz* pGroup) {
    if (CheckInstance()) Post<_Msg4Client_UI_Trafficker_Popup>([&](auto& msg) { msg.pAfter_ShopListInfoz = pGroup; });
}
void UI_Trafficker_Popup::FrameWorkInit() {
    m_pFrameWork_Button_TypeD_Cancel->Set(Say::Cancel, [this] { Hide(); });
    m_pFrameWork_Button_TypeD_Confirm->Set(Say::Buy, [this] {
        if (!m_pShopListInfoSample) return;
        // The popup closes without waiting for the answer; a refusal is told by the black market
        // window, if that is still shown.
        _MsgMgr::ReqShopBuy(m_pShopListInfoSample->nShopInfoIdx, m_pShopListInfoSample->nIdx, -1, false);
        Hide();
    });
}
void UI_Trafficker_Popup::DoMsg(const BasePacket* pThePacket) {
    auto* p = As<_Msg4Client_UI_Trafficker_Popup>(pThePacket);
    // A group without a first row changes nothing: the popup doesn't open, and the row kept before
    // stays.
    if (!p || !FirstRowOf(p->pAfter_ShopListInfoz)) return;
    m_pShopListInfoSample = FirstRowOf(p->pAfter_ShopListInfoz);
    Show();
}
void UI_Trafficker_Popup::UpdateView_Main() {
    auto* pRow = m_pShopListInfoSample;
    // Before the first group has come there is no row; the title then gets -1, the picture an
    // empty name, and the price is left alone.
    SetTitle(pRow ? pRow->nItemNameIdx : -1);
    SetTexture(txr_Trafficker_Texture, pRow ? UI_Sales_ListItem::BlackMarketPicture(*pRow) : "");
    if (pRow) ShowPrice(*m_pFrameWork_Button_TypeD_Confirm, ShopData(pRow));
}
}
