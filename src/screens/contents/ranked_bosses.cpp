// The bosses that pay by place: the time boss of the evening, and the dragon.
#include "app/k7dazi_mgr.h"
#include "battle/map_mgr.h"
#include "core/result_codes.h"
#include "rank_rows.h"
#include "records/hero_messages.h"
#include "service/request.h"
#include "service/ui_noti.h"
#include "state/user_data.h"
#include "state/util.h"
#include "texts/contents.h"
#include "texts/tips.h"
#include "ticket_box.h"
#include "ui/common_popup.h"
#include "ui/widgets/model_view.h"

namespace KVR7 {

// -- The rankings

class UI_BaseBossRanking : public UI_Base {
protected:
    BOUND(UILabel, lbl_Place, lbl_Name, lbl_Damage);
    SUB(UI_RankingPages, m_pRankingPages);
    // Both rankings show this many places, in pages of their own size.
    static constexpr int32_t kPlaces = 100;

    // A packet of another kind gives null and is passed over, as is a failed answer. m_bIsReady
    // keeps an answer from reaching the pages before this object is set up. The page number goes
    // along, so the places can be matched to the page they belong to.
    template <class Answer> void Take(const BasePacket* pThePacket) {
        if (auto* p = As<Answer>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS && m_bIsReady)
            m_pRankingPages->Take(p->nNowPage, p->rankPCInfoz);
    }
    void FrameWorkSetting() override {
        SetTexts({{lbl_Place, Say::PlaceInRanks}, {lbl_Name, Say::NameInRanks}, {lbl_Damage, Say::DamageInRanks}});
    }
};

class UI_TimeBoss_Ranking_List : public UI_BaseBossRanking { // keeps its page
    SUB_LIST(UI_Dungeon_Ranking_Listitem, m_lstRowz, "pref_TimeBoss_Ranking_ListItem01..07");

    void FrameWorkInit() override {
        // The 7 has to agree with the number of rows in m_lstRowz.
        m_pRankingPages->Set(7, kPlaces, [](int32_t nPage) { K7DAziMgr::pRequest()->ReqVDLTimeBossRanking(nPage); });
    }
    void DoMsg(const BasePacket* pThePacket) override { Take<SM_VD_Req_TimeBossRanking>(pThePacket); }
    void UpdateView_Main() override { ShowRanks(m_lstRowz, m_pRankingPages->rankz()); }
};
WINDOW(UI_TimeBoss_Ranking_List)

class UI_DragonRaid_Ranking : public UI_BaseBossRanking {
    SUB_LIST(UI_Dungeon_Ranking_Listitem, m_lstRowz, "pref_DragonRaid_Ranking_ListItem01..04");

    void FrameWorkInit() override {
        // The 4 has to agree with the number of rows in m_lstRowz.
        m_pRankingPages->Set(4, kPlaces, [](int32_t nPage) { K7DAziMgr::pRequest()->ReqVDLDragonRaidRanking(nPage); });
    }
    // Unlike the time boss's list, this one goes back to its start whenever it is hidden.
    void OnHide() override { m_pRankingPages->Rewind(); }
    void DoMsg(const BasePacket* pThePacket) override { Take<SM_VD_Req_DragonRaidRanking>(pThePacket); }
    void UpdateView_Main() override { ShowRanks(m_lstRowz, m_pRankingPages->rankz()); }
};
WINDOW(UI_DragonRaid_Ranking)

// -- The popups

// The player's own place, once the web has told it.
struct MyBossRank {
    std::optional<int32_t> nRank;
    int64_t nPoint = 0;

    // Reads the same answers that fill the ranking, so the player's own place needs no request of
    // its own. True means that something new was stored, and only then do the popups redraw; a
    // failed answer leaves the place known before.
    template <class Answer> bool Take(const BasePacket* pThePacket) {
        auto* p = As<Answer>(pThePacket);
        if (!p || p->nErrCode != ERRCODE::SUCCESS) return false;
        nRank = p->nMyRanking;
        nPoint = p->nMyRankPoint;
        return true;
    }
};

// Two tabs, of which one shows the ranking and the other what the places earn.
class UI_Boss_Tabs : public UI_Base {
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Ranking);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Reward);

public:
    // Has to be called before the first Select, which uses both parts without a check.
    void Set(UI_Base* pTheRanking, UI_Base* pTheRewards) {
        m_pRanking = pTheRanking;
        m_pRewards = pTheRewards;
        m_pFrameWork_Button_TypeD_Ranking->Set(Say::ShowRanking, [this] { Select(true); });
        m_pFrameWork_Button_TypeD_Reward->Set(Say::ShowRewards, [this] { Select(false); });
    }
    // The other part is hidden first, then the chosen one is shown, but only if it isn't up yet.
    // So a second click on the same tab doesn't open it anew.
    void Select(bool bIsRanking) {
        m_pFrameWork_Button_TypeD_Ranking->SetSelected(bIsRanking);
        m_pFrameWork_Button_TypeD_Reward->SetSelected(!bIsRanking);
        (bIsRanking ? m_pRewards : m_pRanking)->Hide();
        if (auto& pPage = bIsRanking ? m_pRanking : m_pRewards; !pPage->m_bIsShow) pPage->Show();
        Bus().PostRefresh();
    }

private:
    Ref<UI_Base> m_pRanking, m_pRewards;
};
WINDOW(UI_Boss_Tabs)

class UI_TimeBoss : public UI_BasePopup<UI_TimeBoss> {
    BOUND(UILabel, lbl_TimeBoss_Start, lbl_TimeBoss_TimeInfo);
    SUB(UI_Boss_Tabs, m_pTabs);
    SUB(UI_TimeBoss_Reward_List, m_pTimeBoss_Reward_List);
    SUB(UI_TimeBoss_Ranking_List, m_pTimeBoss_Ranking_List);
    SUB(UI_Dungeon_Ranking_Listitem, m_pMyRank);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Enter);
    SUB(UI_FrameWork_Tip, m_pFrameWork_Tip);
    SUB(UI_Common_Notice, m_pCommon_Notice);

    void FrameWorkInit() override {
        SetTitle(Say::Clockmoth);
        m_pFrameWork_Tip->Set(Say::TipTitleClockmoth, Say::TipClockmoth);
        // The reward list serves both bosses and takes the dragon's places by default, so this has
        // to be set before it is first drawn.
        m_pTimeBoss_Reward_List->m_bIsTimeBoss = true;
        m_pTabs->Set(m_pTimeBoss_Ranking_List, m_pTimeBoss_Reward_List);
        m_pFrameWork_Button_TypeD_Enter->Set(Say::Enter, [this] { // the HUD tells how the web answers
            K7DAziMgr::pRequest()->ReqStartTimeBossDungeon();
            Hide();
        });
    }
    void OnShow() override {
        // Starts on the rewards.
        m_pTabs->Select(false);            // the ranking has asked by now, and brings the own place
        Every(1, [this] { RefreshUI(); }); // it comes and goes by the clock
        InGameMapMgr::PrepareMap(202);
    }
    // The ranking list reads the same packet for its pages; here just the player's own place is
    // taken from it.
    void DoMsg(const BasePacket* pThePacket) override {
        if (m_mine.Take<SM_VD_Req_TimeBossRanking>(pThePacket)) m_bNeedRefresh = true;
    }
    void UpdateView_Main() override {
        SetTexts({{lbl_TimeBoss_TimeInfo, Say::EatsWhatDayLeft}, {lbl_TimeBoss_Start, Say::EveryEvening}});
        // As long as no answer has come, nRank is empty and the row shows a question mark.
        m_pMyRank->SetMine(m_mine.nRank, m_mine.nPoint);
        // Judged anew with each refresh, which OnShow repeats every second, so the button opens
        // and closes by itself while the player is looking.
        m_pFrameWork_Button_TypeD_Enter->SetObstacle(K7DAzi::Util::IsTimeBossOpen() ? ""
                                                                                    : Lang(Say::ClockmothFromFive));
        m_pCommon_Notice->SetDot(K7DAzi::Util::IsVDLUINoti(VDL_UINOTI_POS::TIMEBOSS));
    }

    MyBossRank m_mine;
};
WINDOW(UI_TimeBoss)

class UI_DragonRaid_Popup : public UI_BasePopup<UI_DragonRaid_Popup> {
    BOUND(UILabel, lbl_DragonRaid_Notice_Count, lbl_DragonRaid_Notice_Ranking_Reward);
    SUB(UI_ModelView, m_pDragonRaid_Popup_RTT);
    SUB(UI_Boss_Tabs, m_pTabs);
    SUB(UI_TimeBoss_Reward_List, m_pTimeBoss_Reward_List);
    SUB(UI_DragonRaid_Ranking, m_pDragonRaid_Ranking);
    SUB(UI_Dungeon_Ranking_Listitem, m_pMyRank);
    SUB(UI_TicketBox, m_pTicketBox);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Entrance);
    SUB(UI_FrameWork_Tip, m_pFrameWork_Tip);
    SUB(UI_Common_Notice, m_pCommon_Notice);

    static DragonRaidData& Raid() { return K7DAziMgr::pUserData()->GetDragonRaidData(); }
    // Static, so that it can be handed to the ticket box as it is. A general failure and a failed
    // ticket purchase are told in the same words, while missing cash and a full stock of tickets
    // have their own.
    static bool BuyTicket() {
        using enum ERRCODE;
        return Succeeded(Raid().ReqBuyTicket(), {{FAIL_CASH, Say::NoAmberForHuntTicket, true},
                                                 {FAIL, Say::NoHuntTicketHad},
                                                 {BOSSDUNGEONTICKETBUY_FAIL, Say::NoHuntTicketHad},
                                                 {BOSSDUNGEONTICKETBUY_FAIL_FULL, Say::AllHuntTicketsHeld}});
    }
    void Enter() {
        // Asked again at the click, although the button shows an obstacle for it, because the view
        // may be older than the state. A refusal here leaves the popup open.
        if (!K7DAzi::Util::IsSystemOpen(VDL_UINOTI_POS::DRAGONRAID))
            return UI_Common_Popup::Refuse(Say::GloamSleepsTooFar);
        // The result isn't used: Succeeded is called for the messages alone, and the popup closes
        // whether or not the raid has started.
        Succeeded(K7DAziMgr::pRequest()->ReqStartDragonRaid(),
                  {{ERRCODE::BOSSDUNGEONSTART_FAIL, Say::NobodyIsThere},
                   {ERRCODE::BOSSDUNGEONSTART_FAIL_TICKET, Say::HuntTicketNeeded}});
        Hide();
    }

    void FrameWorkInit() override {
        SetTitle(Say::GloamsHunt);
        m_pFrameWork_Tip->Set(Say::TipTitleHunt, Say::TipHunt);
        m_pTabs->Set(m_pDragonRaid_Ranking, m_pTimeBoss_Reward_List);
        // The box gets a way to fetch the raid's data rather than a pointer taken once, so it
        // reaches the present user data each time it asks.
        m_pTicketBox->Set([] { return &Raid(); }, BuyTicket);
        m_pFrameWork_Button_TypeD_Entrance->Set(Say::EnterHunt, [this] { Enter(); });
    }
    void OnShow() override {
        m_pDragonRaid_Popup_RTT->SetModel("Boss_Gloam");
        InGameMapMgr::PrepareMap(204);
        // Starts on the ranking, whose answers also bring the player's own place for the row
        // below.
        m_pTabs->Select(true);
    }
    void DoMsg(const BasePacket* pThePacket) override {
        // Only marks the need; the drawing itself follows in UpdateView_Main.
        if (m_mine.Take<SM_VD_Req_DragonRaidRanking>(pThePacket)) m_bNeedRefresh = true;
    }
    void UpdateView_Main() override {
        SetTexts({{lbl_DragonRaid_Notice_Count, Say::BestVisitCounts},
                  {lbl_DragonRaid_Notice_Ranking_Reward, Say::HuntEndsAtMidnight}});
        m_pMyRank->SetMine(m_mine.nRank, m_mine.nPoint);
        using namespace K7DAzi::Util;
        constexpr auto nPos = VDL_UINOTI_POS::DRAGONRAID;
        // The lock comes before the ticket: while the raid is closed, the button names the stage
        // that opens it, and only an open raid gets as far as WaitForTicket.
        m_pFrameWork_Button_TypeD_Entrance->SetObstacle(
            IsSystemOpen(nPos) ? WaitForTicket(Raid()) : Lang(Say::NeedsStage, GetSystemOpenStage(nPos)));
        m_pCommon_Notice->SetDot(IsVDLUINoti(nPos));
    }

    MyBossRank m_mine;
};
WINDOW(UI_DragonRaid_Popup)
}
