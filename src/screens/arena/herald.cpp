// What the arena's herald has for the hero: a blessing, a task, and the rewards of his place.
#include "app/k7dazi_mgr.h"
#include "app/messages/windows.h"
#include "app/value_mgr.h"
#include "core/result_codes.h"
#include "records/hero_messages.h"
#include "service/battle_questions.h"
#include "service/request.h"
#include "service/ui_noti.h"
#include "state/main_quest.h"
#include "state/pvp_rewards.h"
#include "state/user_data.h"
#include "tables/global_value.h"
#include "texts/account.h"
#include "texts/arena.h"
#include "texts/contents.h"
#include "texts/shop.h"
#include "ui/popup.h"
#include "ui/widgets/icon_slot.h"
#include "ui/widgets/tabs.h"

namespace KVR7 {

// Harder blows for cash: in the arena for good, in a dungeon for this run.
class UI_PVP_Buff_Popup : public UI_BasePopup<UI_PVP_Buff_Popup> {
    BOUND(Transform, trn_PVP_Buff_Caution, trn_Buff_Buy_Effect);
    BOUND(UILabel, lbl_PVP_Buff_Level, lbl_PVP_Buff_Damage, lbl_PVP_Buff_Damage_Before, lbl_PVP_Buff_Damage_After,
          lbl_PVP_Buff_Caution);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD);

    void FrameWorkInit() override {
        SetTitle(Say::RingBlessing);
        // The flag picks the request, so one button serves both blessings. The view is refreshed
        // after a refusal as well as after a purchase, so level, factors, price and cash are read
        // again either way. Only the effect depends on success.
        m_pFrameWork_Button_TypeD->Set(Say::RingBlessing, [this] {
            auto& req = *K7DAziMgr::pRequest();
            if (Succeeded(m_bIsPVP ? req.ReqVDLPVPAttackBuffLevelUpBuy() : req.ReqVDLDungeonAttackBuffLevelUpBuy(),
                          {{ERRCODE::FAIL, Say::NoAmberForBlessing}}))
                Celebrate(trn_Buff_Buy_Effect);
            RefreshUI();
        });
    }
    void MSG_Msg4Client_UI_Lobby_OpenPopup(const _Msg4Client_UI_Lobby_OpenPopup& msg) override {
        // Stored before the base handler runs, so that whatever it shows or refreshes already
        // reads the right one of the two buffs.
        m_bIsPVP = msg.bOption;
        UI_BasePopup::MSG_Msg4Client_UI_Lobby_OpenPopup(msg);
    }
    void OnShow() override {
        SetActive(trn_Buff_Buy_Effect, false);
        // Asked five times a second. For the arena the first half of the test is false, so that
        // window stays open until it is closed in another way.
        Every(0.2, [this] { // that of a dungeon ends with the run
            if (!m_bIsPVP && K7DAzi::Util::IsVDLDungeonOver()) Hide();
        });
    }

    void UpdateView_Main() override {
        auto& my = *K7DAziMgr::pUserData();
        // Both tuples must list the same four values in the same order and with the same types:
        // the conditional needs one common type, and the names on the left are bound by position.
        // A fifth value has to be added to both branches.
        const auto [nLevel, fNow, fNext, nPrice] =
            m_bIsPVP ? std::tuple(my.nPVPAttackBuffLevel(), my.GetPVPAttackBuffValue(), my.GetNextPVPAttackBuffValue(),
                                  my.GetPVPAttackBuffLevelUpCashPrice())
                     : std::tuple(my.nDungeonAttackBuffLevel(), my.GetDungeonAttackBuffValue(),
                                  my.GetNextDungeonAttackBuffValue(), my.GetDungeonAttackBuffLevelUpCashPrice());
        SetTexts({{lbl_PVP_Buff_Damage, Say::YourBlowsLandHarder}, {lbl_PVP_Buff_Caution, Say::BlessingStaysInRing}});
        // The caution speaks of a blessing that stays in the ring, so it is hidden when the window
        // sells the one for a dungeon.
        SetActive(trn_PVP_Buff_Caution, m_bIsPVP);
        SetLabelText(lbl_PVP_Buff_Level, Lang(Say::LevelNumber, nLevel));
        SetLabelText(lbl_PVP_Buff_Damage_Before, Factor(fNow));
        SetLabelText(lbl_PVP_Buff_Damage_After, "→ " + Factor(fNext));
        m_pFrameWork_Button_TypeD->SetPrice("Icon_Cash", nPrice, my.nCash());
    }

    // Which of the two buffs the window shows and sells. It is set by bOption of the opening
    // message, and both the button and the view read it.
    bool m_bIsPVP = false;
};
WINDOW(UI_PVP_Buff_Popup)

class UI_PVP_Mission_Popup : public UI_BasePopup<UI_PVP_Mission_Popup> {
    BOUND(Transform, trn_PVP_Mission_Reward_Effect);
    BOUND(UILabel, lbl_PVP_Mission_Title, lbl_Reward);
    BOUND(UISprite, spr_Progress);
    SUB_LIST(UI_FrameWork_IconSlot, m_lstIconSlotz, "pref_FrameWork_IconSlot01..02");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD);
    SUB(UI_FrameWork_Button, m_pPVP_Mission_Reset);

    void FrameWorkInit() override {
        using enum ERRCODE;
        SetTitle(Say::TasksOfTheRing);
        // A refusal redraws and leaves. The successful path leaves out RefreshUI(), because
        // UpdateView_Main() would set the button from isClear() again and replace the title, gauge
        // and icons with those of the mission as it then stands.
        m_pFrameWork_Button_TypeD->Set(Say::TakeTaskReward, [this] {
            if (!Succeeded(K7DAziMgr::pRequest()->ReqVDLPVPMissionReward(),
                           {{FAIL_INVENTORYFULL, Say::PackFullForRingTask}, {FAIL, Say::TaskNotDoneYet}}))
                return RefreshUI();
            Celebrate(trn_PVP_Mission_Reward_Effect);
            m_pFrameWork_Button_TypeD->SetEnabled(false);
            KeepView();
        });
        m_pPVP_Mission_Reset->Set(Say::NewTask, [this] {
            // The result is not needed here, as the view is redrawn either way: after a swap it
            // must show the new task, and after a refusal the old one with the cash of now. The
            // general and the specific code for the same trouble share one wording.
            Succeeded(K7DAziMgr::pRequest()->ReqVDLPVPMissionRefresh(),
                      {{FAIL_CASH, Say::NoAmberForTask, true},
                       {PVPMISSIONREFRESH_FAIL_CASH, Say::NoAmberForTask, true},
                       {FAIL, Say::NoOtherTaskNow},
                       {PVPMISSIONREFRESH_FAIL, Say::NoOtherTaskNow}});
            RefreshUI();
        });
    }
    // Hidden at each opening, so that an effect left from an earlier reward is not seen again
    // before a new one is taken.
    void OnShow() override { SetActive(trn_PVP_Mission_Reward_Effect, false); }

    void UpdateView_Main() override {
        // Fetched at each update and not kept as a member, so a task swapped by the reset button
        // appears with the next refresh.
        const auto mission = VDLPVPMissionData::Instance();
        SetTexts({{lbl_Reward, Say::RingReward}});
        // The two buttons are opposites here: a finished task enables the reward and disables the
        // swap, an unfinished one does the reverse.
        m_pFrameWork_Button_TypeD->SetEnabled(mission.isClear());
        SetLabelText(lbl_PVP_Mission_Title, mission.szDesc());
        SetGauge(spr_Progress, mission.nNowCnt(), mission.nGoalCnt);
        ShowRewards(m_lstIconSlotz, mission.rewardz());
        m_pPVP_Mission_Reset->SetPrice("Icon_Cash", GlobalValue::nPVPMissionChangeCashPrice, K7DAziMgr::GetMyCash());
        m_pPVP_Mission_Reset->SetEnabled(!mission.isClear()); // it would take the reward away
    }
};
WINDOW(UI_PVP_Mission_Popup)

class UI_PVP_Reward_ListItem : public UI_Base { // a band of places
    BOUND(Transform, trn_Mine);
    BOUND(UILabel, lbl_PVP_Reward, lbl_Places);
    SUB_LIST(UI_FrameWork_IconSlot, m_lstIconSlotz, "pref_FrameWork_IconSlot01..03");

public:
    // Only stores; the labels and icons are written in UpdateView_Main(). The band is held by
    // value, so the row does not depend on the list it came from, which is a local of the popup's
    // update.
    void SetData(const VDLPVPRankRewardData& band, bool bIsMine) {
        m_band = band;
        m_bIsMine = bIsMine;
    }

private:
    // The order of the tests matters. A band from -1 is for those without a place, even if its end
    // is high; 101 to 1000000 reads as 101 and below; 5 to 5 names a single place; 4 to 10 names
    // both ends.
    std::string Places() const {
        constexpr int32_t kEndless = 1'000'000; // a band that reaches so far is for everyone behind
        if (m_band.nFromRank < 1) return Lang(Say::WithoutAPlace);
        if (m_band.nToRank >= kEndless) return Lang(Say::PlaceAndBelow, m_band.nFromRank);
        return Lang(m_band.nFromRank == m_band.nToRank ? Say::PlaceInRanking : Say::PlacesFromTo, m_band.nFromRank,
                    m_band.nToRank);
    }
    void UpdateView_Main() override {
        // A band that pays nothing leaves both labels blank, so the row shows no name or places
        // without a reward beside them.
        const bool bPays = !m_band.rewardz.empty();
        SetLabelText(lbl_PVP_Reward, bPays ? Lang(m_band.nRankName_Idx) : "");
        SetLabelText(lbl_Places, bPays ? Places() : "");
        SetActive(trn_Mine, m_bIsMine);
        ShowRewards(m_lstIconSlotz, m_band.rewardz);
    }

    VDLPVPRankRewardData m_band{};
    bool m_bIsMine = false;
};
WINDOW(UI_PVP_Reward_ListItem)

class UI_PVP_Reward_Popup : public UI_BasePopup<UI_PVP_Reward_Popup> {
    BOUND(Transform, trn_PVP_Reward_Effect);
    BOUND(UILabel, lbl_MyBand);
    SUB(UI_FrameWork_MainTab, m_pFrameWork_MainTab);
    SUB_LIST(UI_PVP_Reward_ListItem, m_lstReward_ListItemz, "pref_PVP_Reward_ListItem00..02");
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD);

    // Tab 0 is the daily reward, the other one the reward by the hour. The claim, the clock, the
    // bands and the page all go by this, so they change together with the tab.
    bool m_bIsReward_DailyView() const { return m_pFrameWork_MainTab->m_nSelectedIdx == 0; }

    void FrameWorkInit() override {
        SetTitle(Say::RingRewardsTitle);
        m_pFrameWork_MainTab->SetActiveCount(2);
        m_pFrameWork_MainTab->SetMainTabLabel({Say::EveryDay, Say::EveryThreeHours});
        m_pFrameWork_MainTab->SetCallBack([this](int32_t) { RefreshUI(); });
        m_pFrameWork_PageButton->SetCallBack([this](int32_t nPage) {
            // The bool serves as an index: the daily tab keeps its page in element 1, the other in
            // element 0. UpdateView_Main() reads it back in the same way.
            m_nPagez[m_bIsReward_DailyView()] = nPage;
            RefreshUI();
        });
        // Only sends the claim. The outcome comes later as a packet, which DoMsg() passes to
        // OnClaimed().
        m_pFrameWork_Button_TypeD->Set(Say::TakeRingReward, [this] {
            auto& req = *K7DAziMgr::pRequest();
            if (m_bIsReward_DailyView())
                req.ReqVDLPVPDailyRewardRecv();
            else
                req.ReqVDLPVPTimeRewardRecv();
        });
    }
    void OnShow() override {
        SetActive(trn_PVP_Reward_Effect, false);
        // Each opening starts on the daily tab. The stored pages are not reset here, so a tab
        // comes back at the page it was left on.
        m_pFrameWork_MainTab->SelectMainTab(0, true);
        Every(1, [this] { RefreshUI(); }); // the clocks
    }

    // The ranking packet is not read here, as MyBand() takes the list from _gValueMgr; its arrival
    // only asks for a redraw. Both kinds of claim end in the same handler.
    void DoMsg(const BasePacket* pThePacket) override {
        if (As<SM_VD_Req_PVPRankList>(pThePacket)) m_bNeedRefresh = true;
        if (auto* p = As<SM_VD_Req_PVPDailyRewardRecv>(pThePacket)) OnClaimed(p->nErrCode);
        if (auto* p = As<SM_VD_Req_PVPTimeRewardRecv>(pThePacket)) OnClaimed(p->nErrCode);
    }
    void OnClaimed(ERRCODE nCode) {
        using enum ERRCODE;
        if (Succeeded(nCode, {{FAIL_ALREADY, Say::RingRewardHadAlready},
                              {FAIL_INVENTORYFULL, Say::PackFullForRingReward},
                              {FAIL, Say::RingRewardNotHandedOver}}))
            Celebrate(trn_PVP_Reward_Effect);
        // Needed after a refusal too: the dots, the clock and the button are then drawn from the
        // present state, whatever the claim has changed.
        RefreshUI();
    }

    void UpdateView_Main() override {
        auto& my = *K7DAziMgr::pUserData();
        auto& dotz = m_pFrameWork_MainTab->m_lstCommon_Notice_MainTabz;
        dotz[0]->SetDot(K7DAzi::Util::IsVDLUINoti(VDL_UINOTI_POS::PVPDAILYREARD));
        dotz[1]->SetDot(K7DAzi::Util::IsVDLUINoti(VDL_UINOTI_POS::PVPTIMEREWARD));
        const int32_t nWaitSec =
            m_bIsReward_DailyView() ? my.GetPVPDailyRewardRemainSec() : my.GetPVPTimeRewardRemainSec();

        const auto bandz = m_bIsReward_DailyView() ? VDLPVPRankRewardDataMgr::TryGetDailyRankReward()
                                                   : VDLPVPRankRewardDataMgr::TryGetTimeRankReward();
        const auto* pMine = MyBand(bandz);
        SetLabelText(lbl_MyBand, pMine ? Lang(Say::YourBand, Lang(pMine->nRankName_Idx)) : "");
        // Zero seconds means there is nothing to wait for and gives an empty obstacle; any other
        // number is shown as a clock.
        m_pFrameWork_Button_TypeD->SetObstacle(nWaitSec ? Lang(Say::NextTicketIn, ClockText(nWaitSec)) : "");
        // Comes after SetObstacle() to have the last word: without a band there is nothing to
        // claim, even when the wait is over.
        if (!pMine) m_pFrameWork_Button_TypeD->SetEnabled(false);
        // Put back before the rows are filled, or a tab just chosen would be dealt out at the page
        // of the other one.
        m_pFrameWork_PageButton->nNowPage = m_nPagez[m_bIsReward_DailyView()];
        // His own row is found by address and not by value. That works because pMine points into
        // this same bandz; a pointer into another copy of the list would never match.
        m_pFrameWork_PageButton->Fill(m_lstReward_ListItemz, bandz,
                                      [&](auto& row, auto& band) { row.SetData(band, &band == pMine); });
    }

    // The one that a claim pays: that of his place, or else that for those without one. Null before a list has come.
    static const VDLPVPRankRewardData* MyBand(const std::vector<VDLPVPRankRewardData>& bandz) {
        auto& pList = _gValueMgr::Instance()->m_SM_VD_Req_PVPRankList;
        if (!pList) return nullptr;
        // The real place is tried against all bands before -1 is, so the band for those without a
        // place can't win too early. With bands 1 to 3, 4 to 10 and -1 to -1, place 7 gets the
        // second, while place 5000 finds none and falls back to the third. The pointer returned
        // lives only as long as the caller's list.
        for (int32_t nRank : {pList->nMyRank, -1})
            for (auto& band : bandz)
                if (band.nFromRank <= nRank && nRank <= band.nToRank) return &band;
        return nullptr;
    }

    std::array<int32_t, 2> m_nPagez{}; // each tab keeps its own
};
WINDOW(UI_PVP_Reward_Popup)
}
