// The arena: the hero's standing, three opponents, and the ten best.
#include "texts/arena.h"
#include "app/k7dazi_mgr.h"
#include "app/value_mgr.h"
#include "battle/map_mgr.h"
#include "core/result_codes.h"
#include "opponents.h"
#include "records/hero_messages.h"
#include "service/request.h"
#include "service/ui_noti.h"
#include "state/user_data.h"
#include "state/util.h"
#include "texts/contents.h"
#include "texts/tips.h"
#include "ui/popup.h"

namespace KVR7 {

// No hero gives an empty name, so callers can pass on a missing one without a test of their own.
std::string PortraitOf(const Ptr<_PlaneItemInfo>& pHero) { return pHero ? PortraitOf(pHero->nInfoIdx) : ""; }

// Draws from two places: the player's own data for power, tickets and times, and the list kept in
// _gValueMgr for his rank and opponents. The messages only cause a redraw or a notice about a
// failure; UpdateView_Main fetches the values afresh every time.
class UI_PVP_Popup : public UI_BasePopup<UI_PVP_Popup> {
    BOUND(Transform, trn_PVP_Recover_Effect);
    BOUND(UILabel, lbl_PVP_MY_BattlePower, lbl_PVP_MY_BattlePower_Value, lbl_PVP_MY_Mercynary_BattlePower,
          lbl_PVP_MY_Mercynary_BattlePower_Value, lbl_PVP_MY_Ranking, lbl_PVP_MY_Ranking_Value, lbl_PVP_Info_Time,
          lbl_PVP_Info_Time_Value, lbl_PVP_Info_EndTime, lbl_PVP_Info_EndTime_Value);
    BOUND(UILabel, lbl_PVP_Challenge_Count, lbl_PVP_Challenge_Count_Value, lbl_PVP_Challenge_Recovery,
          lbl_PVP_Challenge_Recovery_Value, lbl_PVP_Buff, lbl_PVP_Reward, lbl_PVP_Mission, lbl_PVP_Shop,
          lbl_PVP_Member_Top10, lbl_PVP_Member_Change, lbl_NoOpponents);
    BOUND(UIButton, btn_PVP_Member_Change, btn_PVP_Buff, btn_PVP_Reward, btn_PVP_Mission, btn_PVP_Shop,
          btn_PVP_Member_Top10);
    BOUND(UITexture, txr_PVP_My_Portrait);
    SUB_LIST(UI_PVP_Member_ListItem, m_lstPVP_Memberz, "pref_PVP_Member_ListItem00..02");
    SUB(UI_FrameWork_Button, m_pPVP_Challenge_Button);
    SUB(UI_FrameWork_Tip, m_pFrameWork_Tip);
    SUB(UI_Common_Notice, m_pCommon_Notice_Buff);
    SUB(UI_Common_Notice, m_pCommon_Notice_Reward);
    SUB(UI_Common_Notice, m_pCommon_Notice_Mission);

    void FrameWorkInit() override {
        SetTitle(Say::RingOfLamps);
        m_pFrameWork_Tip->Set(Say::TipTitleRing, Say::TipRing);
        m_pPVP_Challenge_Button->Set(Say::OneMoreTicket, [this] { BuyTicket(); });
        // Asks for the same list as opening the window does. The new opponents appear once
        // SM_VD_Req_PVPRankList arrives and marks the window for a refresh.
        SetButtonEvent(btn_PVP_Member_Change, [] { K7DAziMgr::pRequest()->ReqVDLPVPList(); });
        SetButtonEvent(btn_PVP_Buff, [] { OpenPopup("UI_PVP_Buff_Popup", {.bOption = true}); });
        SetButtonEvent(btn_PVP_Reward, [] { OpenPopup("UI_PVP_Reward_Popup"); });
        SetButtonEvent(btn_PVP_Mission, [] { OpenPopup("UI_PVP_Mission_Popup"); });
        SetButtonEvent(btn_PVP_Shop, [] { OpenPopup("UI_Shop_Popup"); });
        SetButtonEvent(btn_PVP_Member_Top10, [] { OpenPopup("UI_PVP_Top10_Popup"); });
    }

    void BuyTicket() {
        using enum ERRCODE;
        // Two codes stand for too little cash and share one text, and the two general failures
        // share another. The effect is played only on success.
        if (Succeeded(K7DAziMgr::pRequest()->ReqVDLPVPTicketCashBuy(),
                      {{FAIL_CASH, Say::NoAmberForRingTicket, true},
                       {PVPTICKETBUY_FAIL_CASH, Say::NoAmberForRingTicket, true},
                       {FAIL, Say::NoRingTicketHad},
                       {PVPTICKETBUY_FAIL, Say::NoRingTicketHad}}))
            Celebrate(trn_PVP_Recover_Effect);
        // Runs after a failure as well, so the tickets, the price and the cash shown match the
        // player's data again.
        RefreshUI();
    }

    void MSG_Msg4Client_UI_Lobby_OpenPopup(const _Msg4Client_UI_Lobby_OpenPopup& msg) override {
        // This override takes the place of the base's handler, so the base has to be called here
        // or its part would be lost.
        UI_BasePopup::MSG_Msg4Client_UI_Lobby_OpenPopup(msg);
        K7DAziMgr::pRequest()->ReqVDLPVPList(); // also on closing, for the next visit
    }
    void OnShow() override {
        // The answer is not handled in this window's DoMsg but in that of UI_PVP_Top10_Popup.
        K7DAziMgr::pRequest()->ReqVDLPVPTop10List();
        InGameMapMgr::PrepareMap(301);
        // The effect belongs to a ticket just bought, so a new visit starts with it hidden;
        // BuyTicket brings it up.
        SetActive(trn_PVP_Recover_Effect, false);
        Every(1, [this] { RefreshUI(); }); // the clocks, and what the popups over it have changed
    }
    void DoMsg(const BasePacket* pThePacket) override {
        // The packet's content is not read here, since UpdateView_Main takes the list from
        // _gValueMgr.
        if (As<SM_VD_Req_PVPRankList>(pThePacket)) m_bNeedRefresh = true;
        if (auto* p = As<SM_VD_Req_StartPVP>(pThePacket)) {
            // The result is not needed: the call is there for the texts, one for a missing ticket
            // and one for a closed arena. The refresh follows whatever the outcome.
            Succeeded(p->nErrCode, {{ERRCODE::PVPSTART_FAIL_TICKET, Say::RingTicketNeeded},
                                    {ERRCODE::PVPSTART_FAIL_TIME, Say::RingOpensAtTen}});
            m_bNeedRefresh = true;
        }
    }

    void UpdateView_Main() override {
        SetTexts({{lbl_PVP_MY_BattlePower, Say::PowerInRing},
                  {lbl_PVP_MY_Mercynary_BattlePower, Say::CompanionsPower},
                  {lbl_PVP_MY_Ranking, Say::PlaceInRing},
                  {lbl_PVP_Challenge_Count, Say::RingTickets},
                  {lbl_PVP_Info_Time, Say::RingMostDuels},
                  {lbl_PVP_Info_EndTime, Say::SeasonEndsIn},
                  {lbl_PVP_Buff, Say::RingBlessing},
                  {lbl_PVP_Reward, Say::RingRewards},
                  {lbl_PVP_Mission, Say::RingTasks},
                  {lbl_PVP_Shop, Say::RingShop},
                  {lbl_PVP_Member_Change, Say::OtherOpponents},
                  {lbl_PVP_Member_Top10, Say::TopTen}});
        auto& my = *K7DAziMgr::pUserData();
        SetTexture(txr_PVP_My_Portrait, PortraitOf(my.pcinfo->equippedCharacter()));
        SetLabelText(lbl_PVP_MY_BattlePower_Value, Amount(K7DAzi::Util::GetVDLCharacterPower(my.pcinfo.get())));
        SetLabelText(lbl_PVP_MY_Mercynary_BattlePower_Value,
                     Amount(K7DAzi::Util::GetVDLMercenaryPower(my.pcinfo.get())));
        SetLabelText(lbl_PVP_Challenge_Count_Value, my.GetPVPTicketRemain());
        const int32_t nNextSec = my.GetPVPTicketFreeChargeRemainSec(); // none: all are there
        SetLabelText(lbl_PVP_Challenge_Recovery, nNextSec > 0 ? Lang(Say::NextRingTicketIn) : "");
        // Caption and clock depend on the same test, so they are filled or emptied together.
        SetLabelText(lbl_PVP_Challenge_Recovery_Value, nNextSec > 0 ? ClockText(nNextSec) : "");
        SetLabelText(lbl_PVP_Info_EndTime_Value, ClockText(my.GetPVPSeasonRemainSec()));
        SetLabelText(lbl_PVP_Info_Time_Value, K7DAzi::Util::GetPVPOpenTimeString());
        m_pPVP_Challenge_Button->SetPrice("Icon_Cash", my.GetPVPTicketCashPrice(), my.nCash());
        m_pCommon_Notice_Buff->SetDot(K7DAzi::Util::IsVDLUINoti(VDL_UINOTI_POS::PVPBUFF));
        // One button leads to two kinds of reward, so its dot is lit as soon as either of them has
        // something to tell.
        m_pCommon_Notice_Reward->SetDot(K7DAzi::Util::IsVDLUINoti(VDL_UINOTI_POS::PVPDAILYREARD)
                                        || K7DAzi::Util::IsVDLUINoti(VDL_UINOTI_POS::PVPTIMEREWARD));
        m_pCommon_Notice_Mission->SetDot(K7DAzi::Util::IsVDLUINoti(VDL_UINOTI_POS::PVPMISSION));

        // This may be null when no list is there. The rank then reads "?", and the notice about
        // missing opponents appears just as it does for an empty list.
        auto& pList = _gValueMgr::Instance()->m_SM_VD_Req_PVPRankList;
        SetLabelText(lbl_PVP_MY_Ranking_Value, pList ? PlaceText(pList->nMyRank) : "?");
        SetLabelText(lbl_NoOpponents, pList && !pList->rankz.empty() ? "" : Lang(Say::NobodyInRingYet));
        // Without a list an empty one is passed, so Fill runs in both cases and needs no branch of
        // its own.
        m_lstPVP_Memberz.Fill(pList ? pList->rankz : List<Ptr<_PVPRankPCInfo>>(),
                              [](auto& row, auto& pOpponent) { row.SetPVPRankPCInfo(pOpponent); });
    }
};
WINDOW(UI_PVP_Popup)

// The arena asks for its list.
class UI_PVP_Top10_Popup : public UI_BasePopup<UI_PVP_Top10_Popup> {
    BOUND(UILabel, lbl_NoRows);
    SUB_LIST(UI_PVP_Member_ListItem, m_lstPVP_Memberz, "pref_PVP_Member_ListItem00..04");
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton);

    void FrameWorkInit() override { SetTitle(Say::TheTopTen); }
    void OnShow() override {
        Every(1, [this] { RefreshUI(); }); // a ticket may come back
    }
    void DoMsg(const BasePacket* pThePacket) override {
        // The arena asks for this list when it is shown, so the answer may come before this window
        // is ready, and its page button must not be touched then. Nothing is lost by that, as
        // UpdateView_Main reads the list from _gValueMgr.
        if (m_bIsReady && As<SM_VD_Req_PVPTop10RankList>(pThePacket)) {
            // The page turned to belonged to the old list, so a new one starts at the first.
            m_pFrameWork_PageButton->SetNowPage(0, false);
            m_bNeedRefresh = true;
        }
    }
    void UpdateView_Main() override {
        auto& rankz = _gValueMgr::Instance()->m_lstPVPTop10Rankz;
        SetLabelText(lbl_NoRows, rankz.empty() ? Lang(Say::RankingOutOfReach) : "");
        // There are five rows to a page, so ten entries take two pages.
        m_pFrameWork_PageButton->Fill(m_lstPVP_Memberz, rankz, [](auto& row, auto& p) { row.SetPVPRankPCInfo(p); });
    }
};
WINDOW(UI_PVP_Top10_Popup)

// -- The row

WINDOW(UI_PVP_Member_ListItem)

void UI_PVP_Member_ListItem::SetPVPRankPCInfo(const Ptr<_PVPRankPCInfo>& pOpponent) {
    // The row keeps the opponent because its button is set up only once, in FrameWorkInit, and
    // looks here at the moment of the click. Null is allowed: the click then does nothing, and
    // UpdateView_Main leaves the row as it is.
    m_PVPRankPCInfo = pOpponent;
    RefreshUI();
}

void UI_PVP_Member_ListItem::FrameWorkInit() {
    m_pFrameWork_Button_TypeD->Set(Say::StepIntoRing, [this] {
        if (!m_PVPRankPCInfo) return;
        // Both windows are closed without a look at the outcome. A refusal comes as
        // SM_VD_Req_StartPVP, which UI_PVP_Popup turns into a text. As the row is used in both
        // lists, it closes both, whichever it was clicked in.
        K7DAziMgr::pRequest()->ReqVDLPVPStart(m_PVPRankPCInfo);
        UI_PVP_Top10_Popup::SetPopup(false);
        UI_PVP_Popup::SetPopup(false);
    });
}

void UI_PVP_Member_ListItem::UpdateView_Main() {
    if (!m_PVPRankPCInfo || !m_PVPRankPCInfo->pcinfo) return;
    auto& who = *m_PVPRankPCInfo->pcinfo;
    // The player can stand in these lists himself. His row is known by the hero's number, not by
    // the name.
    const bool bIsMine = who.nPilotIdx == K7DAziMgr::pRequest()->nHeroNumber();
    SetTexts({{lbl_PVP_BattlePower, Say::PowerInRing}, {lbl_PVP_Mercynary_BattlePower, Say::CompanionsPower}});
    SetLabelText(lbl_PVP_BattlePower_Value, Amount(K7DAzi::Util::GetVDLCharacterPower(&who)));
    SetLabelText(lbl_PVP_Mercy_BattlePower_Value, Amount(K7DAzi::Util::GetVDLMercenaryPower(&who)));
    SetPlainText(lbl_PVP_NickName, who.szNickName);
    // An entry may come without equipment; PortraitOf then gets null and gives an empty name.
    SetTexture(txr_PVP_Portrait, PortraitOf(who.dicEquipped ? who.dicEquipped->equippedPlaneItem() : nullptr));
    SetActive(trn_Mine, bIsMine);
    m_pPlaceMark->SetRank(m_PVPRankPCInfo->nRank);
    auto& my = *K7DAziMgr::pUserData();
    // With no ticket left, the button names the time until the next free one. With one or more
    // there is no obstacle, and on the player's own row the ticket count doesn't matter.
    m_pFrameWork_Button_TypeD->SetObstacle(
        bIsMine || my.GetPVPTicketRemain() > 0
            ? ""
            : Lang(Say::NextTicketIn, ClockText(my.GetPVPTicketFreeChargeRemainSec())));
    // Nobody can challenge himself. This stands after SetObstacle so that it has the last word on
    // the button.
    if (bIsMine) m_pFrameWork_Button_TypeD->SetEnabled(false);
}
}
