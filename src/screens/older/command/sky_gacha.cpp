/*
 * Sells boxes of chance and plays the opening of one. The screen spreads the shop's groups over
 * its cards, remembers the first row of the group last asked about, and after a successful
 * purchase loads the popup with that row's index and the winnings. The popup works out what else
 * the group held. Its DoGacha and the box's own DoGacha run side by side and keep step through
 * nGachaPhase: SHOWN, CHOOSING, OPENING, OVER. The box's routine makes the first and last steps,
 * the player's choice makes the middle one, and Skip jumps to OVER.
 */
#include "sky_gacha.h"
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "core/dice.h"
#include "core/result_codes.h"
#include "records/shop_messages.h"
#include "screens/shop/purchase_popup.h"
#include "tables/airplanes.h"
#include "tables/items.h"
#include "texts/common.h"
#include "texts/town.h"
#include "ui/ui_mgr.h"

namespace KVR7 {
WINDOW(UI_SkyGacha)
WINDOW(UI_SkyGacha_Popup)
WINDOW(UI_SkyGacha_Popup_RTT)

namespace sky_gacha {
// Both routines poll this once a frame. A stage without tweens counts as finished at once, so a
// wait on it falls straight through.
bool IsMoving(Transform& stage) {
    return std::ranges::any_of(stage.GetGameObject().GetInChildren<UITweener>(), [](auto* p) { return p->enabled; });
}
}

// -- The screen

Routine UI_SkyGacha::Initialize() {
    // The popup follows purchases through its own DoMsg, so it is asked for before anything can be
    // bought here.
    _UIMgr::LoadLobbyPopup("UI_SkyGacha_Popup");
    co_await UI_Base::Initialize();
    _MsgMgr::ReqSaleEventList();
    Show();
}
void UI_SkyGacha::FrameWorkInit() {
    // Cards are numbered from 0 by their place on the page. SelectedListItem looks them up by that
    // place, not by a place in the whole shop list.
    for (int32_t i = 0; auto& pCard : m_pListItemz) pCard->SetListItemIdx(i++);
    m_pFrameWork_NpcStanding->SetViewInfo(8);
    m_pFrameWork_MainTab->SetCallBack([this](int32_t) { m_pFrameWork_PageButton->SetNowPage(0, true); });
    m_pFrameWork_Tip->Set(Say::LuckyDip, Say::AboutLuckyDip);
}
void UI_SkyGacha::UpdateView_Main() {
    m_pFrameWork_Title->SetTitleText(Say::LuckyDip);
    m_pFrameWork_PageButton->Fill(m_pListItemz, K7DAziMgr::GetGachaShopList(),
                                  [](auto& card, auto* pGroup) { card.SetShopListInfoz(pGroup); });
}

void UI_SkyGacha::SelectedListItem(int32_t nTheSelectedListItemIdx) {
    auto* pGroup = m_pListItemz.at(size_t(nTheSelectedListItemIdx))->GetShopListInfoz();
    _UIMgr::LoadLobbyPopup("UI_Purchase_Popup", [pGroup] { UI_Purchase_Popup::SetPopup(pGroup); });
}
// The question is remembered even while the screen is hidden; m_bIsShow matters only for the
// reply. With no row known the index sent is -1, and the popup then keeps the group that it noted
// itself.
void UI_SkyGacha::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_UI_Purchase_Popup>(pThePacket)) m_pChosen = FirstRowOf(p->pAfter_ShopListInfoz);
    auto* p = As<SM_K7_Req_ShopBuy>(pThePacket);
    if (!p || !m_bIsShow || p->nErrCode != ERRCODE::SUCCESS || !p->itemInfoList) return;
    const int32_t nListIdx = m_pChosen ? m_pChosen->nShopInfoIdx : -1;
    // The callback holds the index and the list, not the packet, so it may run after DoMsg has
    // returned.
    _UIMgr::LoadLobbyPopup("UI_SkyGacha_Popup",
                           [nListIdx, won = p->itemInfoList->ToList()] { UI_SkyGacha_Popup::SetPopup(nListIdx, won); });
}

// -- The box

void UI_SkyGacha_Popup_RTT::InitSetting() {
    SetModel("Adviser_Trader");
    SetItemEffect("");
}
void UI_SkyGacha_Popup_RTT::OnShow() {
    nGachaPhase = SHOWN;
    m_nSelectIdx = -1;
    Restart("Gacha", DoGacha());
}
// Back to SHOWN, because the popup's routine reads the phase: an OVER left from the last box would
// let it run through to Hide without a choice.
void UI_SkyGacha_Popup_RTT::OnHide() {
    nGachaPhase = SHOWN;
    m_nSelectIdx = -1;
    StopRoutine("Gacha");
}
Routine UI_SkyGacha_Popup_RTT::DoGacha() {
    SetActive(trn_Gatcha_Box_Start, false);
    DoFx(trn_Gatcha_Box_Ready);
    // Waits here until SelectGachItem sets OPENING.
    for (nGachaPhase = CHOOSING; nGachaPhase == CHOOSING;) co_await NextFrame();
    SetActive(trn_Gatcha_Box_Ready, false);
    DoFx(trn_Gatcha_Box_Start);
    SetTrigger("Victory");
    while (sky_gacha::IsMoving(*trn_Gatcha_Box_Start)) co_await NextFrame();
    nGachaPhase = OVER;
}
// The routine is stopped first. If it were still waiting in CHOOSING, the change to OVER would end
// that wait and start the opening.
void UI_SkyGacha_Popup_RTT::Finish() {
    StopRoutine("Gacha");
    nGachaPhase = OVER;
}
// Exactly one of the three effects is on: yellow for 4 and 5, blue for 3, purple for whatever else
// comes.
void UI_SkyGacha_Popup_RTT::SetItemEffect(std::string_view ItemStar) {
    const bool bYellow = ItemStar == "4" || ItemStar == "5", bBlue = ItemStar == "3";
    SetActive(trn_Item_Effect_Yellow, bYellow);
    SetActive(trn_Item_Effect_Blue, bBlue);
    SetActive(trn_Item_Effect_Purple, !bYellow && !bBlue);
}

// -- The choice

void UI_SkyGacha_Popup::SetPopup(int32_t nTheListIdx, const List<Ptr<_BaseItemInfo>>& lstTheItemz) {
    if (!CheckInstance()) return;
    Post<_Msg4Client_UI_SkyGacha_Popup>([&](auto& msg) {
        msg.nListIdx = nTheListIdx;
        msg.lstItemInfoz = lstTheItemz;
    });
}
void UI_SkyGacha_Popup::InitSetting() {
    for (int32_t i = 0; i < std::ssize(m_lstPositionz); ++i)
        SetButtonEvent(m_lstPositionz[size_t(i)], [this, i] { SelectItem(i); });
    SetButtonEvent(btn_Skip, [this] {
        m_pSkyGacha_Popup_RTT->Finish();
        Hide();
    });
}
void UI_SkyGacha_Popup::SelectItem(int32_t nThePosIdx) {
    if (m_bIsReady) m_pSkyGacha_Popup_RTT->SelectGachItem(nThePosIdx);
}
void UI_SkyGacha_Popup::UpdateView_Main() {
    SetTitle(Say::LuckyDip);
    SetTexts({{lbl_Skip, Say::Skip}});
}

// One purchase passes through here in up to three messages: the question gives the group, the
// reply fills the list, and the screen's own message fills it again from the group's index.
void UI_SkyGacha_Popup::DoMsg(const BasePacket* pThePacket) {
    if (!m_bIsReady) return;
    if (auto* p = As<_Msg4Client_UI_Purchase_Popup>(pThePacket)) {
        // A question without a group leaves the pointer null, and AddRemainItems then adds
        // nothing.
        if (!(m_pAfter_ShopListInfoz = p->pAfter_ShopListInfoz)) return;
        m_nShopType = p->nShopType;
        m_nListType = p->nListType;
        m_lstRemainItemz.clear();
    }
    if (auto* p = As<SM_K7_Req_ShopBuy>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS) {
        const bool bIsBox = m_nShopType == Int(SHOP_TYPE::GACHA) || m_nListType == Int(SHOPLIST_TYPE::GACHA);
        if (p->itemInfoList && p->bIsGacha && bIsBox) AddRemainItems(p->itemInfoList->ToList(), true);
    }
    if (auto* p = As<_Msg4Client_UI_SkyGacha_Popup>(pThePacket); p && p->nListIdx >= 0) {
        if (!(m_pAfter_ShopListInfoz = Infoz<After_ShopListInfoz>(p->nListIdx))) return;
        // The reply may have filled the list already; without this the same rows would stand in it
        // twice.
        m_lstRemainItemz.clear();
        AddRemainItems(p->lstItemInfoz, false);
    }
}

// Walks the group's rows and keeps an icon for those not won. With rows for items 10, 20 and 20
// and a win of 20, the first 20 is skipped and 10 and the second 20 stay.
void UI_SkyGacha_Popup::AddRemainItems(const List<Ptr<_BaseItemInfo>>& lstTheWonz, bool bTheSetEffect) {
    if (!m_pAfter_ShopListInfoz) return;
    bool bFoundWon = false; // only the first such row is left out
    for (auto& entry : m_pAfter_ShopListInfoz->_data) {
        const ShopListInfo* pRow = entry.value.get();
        if (!pRow) continue;
        auto isWon = [&](auto& pWon) { return pWon && pWon->nInfoIdx == pRow->nItemInfoIdx; };
        if (!bFoundWon && (bFoundWon = std::ranges::any_of(lstTheWonz, isWon))) continue;

        const int32_t nType = pRow->nItemType;
        if (nType == GACHAITEM_TYPE::GHEM) m_lstRemainItemz.push_back({"item_icon_ghem", ""});
        if (auto* pItem = nType == GACHAITEM_TYPE::ITEM ? Infoz<ItemInfo>(pRow->nItemInfoIdx) : nullptr) {
            m_lstRemainItemz.push_back(
                {pItem->szIconName, pItem->szStar.empty() ? "" : Format("item_bg_{0}", pItem->szStar)});
            if (bTheSetEffect) m_pSkyGacha_Popup_RTT->SetItemEffect(pItem->szStar);
        }
        if (auto* pPlane = nType == GACHAITEM_TYPE::AIRPLANE ? Infoz<AirplaneInfo>(pRow->nItemInfoIdx) : nullptr) {
            // A dash counts as no icon, like an empty name; the airplane's own icon path is used
            // instead.
            const bool bHasOwnIcon = !pRow->szIconName.empty() && pRow->szIconName != "-";
            m_lstRemainItemz.push_back(
                {bHasOwnIcon ? std::string(pRow->szIconName) : K7DAziMgr::GetAirplaneIconPath(pPlane), "item_bg_5"});
            if (bTheSetEffect) m_pSkyGacha_Popup_RTT->SetItemEffect(pPlane->szStar);
        }
    }
}

// Question marks, or what the player might have had: at random, and nothing at the place that he chose.
void UI_SkyGacha_Popup::SetItemIcon(bool bTheReveal) {
    auto& rest = m_lstRemainItemz;
    for (size_t i = 0; i < m_lstPositionz.size(); ++i) {
        Icon icon{bTheReveal ? "" : "ItemSlot_Image14", "item_bg_1"};
        if (bTheReveal && int32_t(i) != m_pSkyGacha_Popup_RTT->m_nSelectIdx && !rest.empty()) {
            // Emptiness is checked above, so the upper bound never falls to -1. What is drawn is
            // erased from the member list: with seven left and one place chosen, four are shown
            // and three remain.
            const auto drawn = rest.begin() + Dice::Show().Roll(0, int32_t(rest.size()) - 1);
            icon = *drawn;
            rest.erase(drawn);
        }
        SetTexture(m_lstQuestrionMarkz[i], icon.szName);
        SetTexture(m_lstQuestrionMarkBGz[i], icon.szBackground);
    }
}

Routine UI_SkyGacha_Popup::DoGacha() {
    auto& box = *m_pSkyGacha_Popup_RTT;
    for (auto& pArrow : m_lstArrowz) pArrow->SetAlpha(0);
    for (auto& pMark : m_lstQuestrionMarkz) SetActive(pMark, false);
    for (auto& pBack : m_lstQuestrionMarkBGz) SetActive(pBack, false);
    while (box.nGachaPhase == box.SHOWN) co_await NextFrame();
    for (DoFx(trn_Gatcha_Button_Position); sky_gacha::IsMoving(*trn_Gatcha_Button_Position);) co_await NextFrame();
    for (auto& pArrow : m_lstArrowz) pArrow->SetAlpha(1);
    SetItemIcon(false);
    while (box.nGachaPhase == box.CHOOSING) co_await NextFrame();
    // The pointer serves as the flag: with no group known the question marks stay.
    SetItemIcon(m_pAfter_ShopListInfoz);
    while (box.nGachaPhase == box.OPENING) co_await NextFrame();
    // Keep this last, since OnHide stops this very routine.
    Hide();
}
}
