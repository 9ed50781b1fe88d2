// The quests: the main one, those of the day, and those of the first seven days.
#include "tables/quests.h"
#include "app/k7dazi_mgr.h"
#include "core/result_codes.h"
#include "state/daily_quest.h"
#include "state/main_quest.h"
#include "state/user_data.h"
#include "texts/contents.h"
#include "texts/quests.h"
#include "texts/shop.h"
#include "texts/tips.h"
#include "ui/popup.h"
#include "ui/shortcuts.h"
#include "ui/widgets/icon_slot.h"

namespace KVR7 {

// A goal of any kind: how far it has come, what it brings, and one button. That takes the reward, or closes the popup
// and leads to where the goal is worked on.
class UI_Quest_ListItem : public UI_Base {
    BOUND(Transform, trn_Second_Reward, trn_Words, trn_Shortcut, trn_Receipt, trn_Clear, trn_Receipt_Effect);
    BOUND(UILabel, lbl_Title, lbl_Value, lbl_Activity, lbl_Complete);
    BOUND(UISprite, spr_Gauge);
    SUB_LIST(UI_FrameWork_IconSlot, m_lstIconSlotz, "pref_FrameWork_IconSlot01..02");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Shortcut);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Receipt);
    SUB(UI_Common_Notice, m_pCommon_Notice);

public:
    // What the popup has worked out about its goal. The main quest derives the state from
    // bIsRewardAble, while the others ask their data for it. claim has to be set, as the reward
    // button calls it without a check; true means that the reward was handed over.
    struct Details {
        std::string szTitle;
        QUEST_STATE nState;
        RewardList rewardz;          // up to two
        std::function<bool()> claim; // or tells why not
        int32_t nAchievePoint = 0;
    };
    // Called anew whenever the popup redraws, and a row may then get another goal. So each part is
    // set for either case, not just switched on.
    void SetData(const VDLBaseQuestData& quest, const Details& details) {
        SetLabelText(lbl_Title, details.szTitle);
        SetLabelText(lbl_Value, Lang(Say::QuestProgress, Amount(quest.nNowCnt()), Amount(quest.nGoalCnt)));
        SetGauge(spr_Gauge, quest.nNowCnt(), quest.nGoalCnt);
        SetLabelText(lbl_Activity, details.nAchievePoint > 0 ? Lang(Say::StarsToGain, details.nAchievePoint) : "");
        ShowRewards(m_lstIconSlotz, details.rewardz);
        const bool bHasTwo = details.rewardz.size() > 1;
        SetActive(trn_Second_Reward, bHasTwo);
        // With two rewards the words are anchored to the second one, otherwise to the parent of
        // the first slot. It is set each time, because the next goal in this row may bring a
        // different number.
        trn_Words->GetGameObject().Get<UIRect>()->leftAnchor = // they begin behind the last
            Anchor{bHasTwo ? trn_Second_Reward.get() : m_lstIconSlotz[0]->GetTransform().Parent(), 1, 16};
        SetTexts({{lbl_Complete, Say::DayDone}});
        // The state picks one of three: RECV shows the shortcut, CLEAR the reward button and the
        // dot, COMPLETE the mark of a finished goal.
        SetActive(trn_Shortcut, details.nState == QUEST_STATE::RECV);
        SetActive(trn_Receipt, details.nState == QUEST_STATE::CLEAR);
        // A claim that succeeded has disabled this button. Without enabling it here, the next goal
        // in this row could not be claimed.
        m_pFrameWork_Button_TypeD_Receipt->SetEnabled(true);
        SetActive(trn_Clear, details.nState == QUEST_STATE::COMPLETE);
        m_pCommon_Notice->SetDot(details.nState == QUEST_STATE::CLEAR);
        m_nShortCut = quest.nShortCut();
        // A blocked shortcut tells the stage it needs; the empty text stands for no obstacle.
        m_pFrameWork_Button_TypeD_Shortcut->SetObstacle(
            m_nShortCut == VDL_UI::BLOCK ? Lang(Say::NeedsStage, quest.nOpenStage()) : "");
        m_claim = details.claim;
    }

private:
    // The callbacks are set once and read m_nShortCut and m_claim only when clicked, so SetData
    // just has to replace these two for the button to serve another goal.
    void FrameWorkInit() override {
        m_pFrameWork_Button_TypeD_Shortcut->Set(Say::GoToQuest, [this] {
            FollowShortcut(m_nShortCut);
            m_pOwner->Hide();
        });
        m_pFrameWork_Button_TypeD_Receipt->Set(Say::TakeQuestReward, [this] {
            // A refusal redraws the popup at once. After a success the view is held instead, so
            // that the effect plays over the goal it belongs to. As no redraw does it meanwhile,
            // the button and the dot are switched off by hand, which also keeps a second click
            // from claiming again.
            if (!m_claim()) return m_pOwner->RefreshUI(true);
            Celebrate(trn_Receipt_Effect);
            m_pFrameWork_Button_TypeD_Receipt->SetEnabled(false);
            m_pCommon_Notice->SetDot(false);
            m_pOwner->KeepView();
        });
    }
    VDL_UI m_nShortCut = VDL_UI::FIELDBATTLE;
    std::function<bool()> m_claim;
};
WINDOW(UI_Quest_ListItem)

// -- The main quest

class UI_Quest_Popup : public UI_BasePopup<UI_Quest_Popup> {
    BOUND(Transform, trn_Quest, trn_Quest_Reward_Ready_Effect);
    BOUND(UILabel, lbl_Quest_Title);
    SUB(UI_Quest_ListItem, m_pQuest_ListItem);

    void FrameWorkInit() override { SetTitle(Say::Quests); }
    void OnShow() override {
        Every(1, [this] { RefreshUI(); }); // the hero fights on behind it
    }
    void UpdateView_Main() override {
        const auto quest = VDLQuestData::Instance();
        SetLabelText(lbl_Quest_Title, quest.infoQuest ? quest.szTitle() : Lang(Say::EveryQuestIsDone));
        SetActive(trn_Quest, quest.infoQuest != nullptr);
        SetActive(trn_Quest_Reward_Ready_Effect, quest.bIsRewardAble());
        // After the last quest there is neither a goal nor a reward to read. The row has been
        // hidden above and keeps what it had.
        if (!quest.infoQuest) return;
        // COMPLETE doesn't occur here: a main quest is either worked on or ready to be claimed,
        // and once claimed it gives way to the next.
        m_pQuest_ListItem->SetData(quest, {quest.szDesc(),
                                           quest.bIsRewardAble() ? QUEST_STATE::CLEAR : QUEST_STATE::RECV,
                                           {quest.reward()},
                                           [this] { return Claim(); }});
    }

    bool Claim() { // stays open only for a next quest that is done already
        const ERRCODE nCode = VDLQuestData::Instance().ReqRecvReward(m_RewardInfo);
        // A plain FAIL is caught before Succeeded sees it, so it closes the popup without a word.
        // A full pack is told first and closes it too. The false makes the row skip its effect.
        if (nCode == ERRCODE::FAIL || !Succeeded(nCode, {{ERRCODE::FAIL_INVENTORYFULL, Say::MakeRoomInPackFirst}})) {
            Hide();
            return false;
        }
        // Waits for the effect, then asks the quest data afresh, as by now it stands at the
        // following quest. If that one is ready, the popup stays open for it; otherwise it closes.
        After(kEffectSeconds, [this] {
            if (!VDLQuestData::Instance().bIsRewardAble()) Hide();
        });
        return true;
    }

    Ptr<_EventRewardInfo> m_RewardInfo;
};
WINDOW(UI_Quest_Popup)

// -- The quests of the day, and the steps that their points reach

class UI_DailyQuest_Popup : public UI_BasePopup<UI_DailyQuest_Popup> {
    BOUND(UILabel, lbl_DailyQuest_Activity_Context, lbl_DailyQuest_Activity);
    BOUND(UISprite, spr_DailyQuest_Activity_Gauge);
    // These lists run side by side: index i is the same step in each of them, and also its
    // position in achieveRewardDataz(), which therefore must not hold more steps than there are
    // widgets.
    BOUND_LIST(UIButton, m_lstStepz, "btn_Activity_Reward_00..04");
    BOUND_LIST(UILabel, m_lst_Activity_Valuez, "lbl_DailyQuest_Activity_Value00..04");
    BOUND_LIST(Transform, m_lst_Receipt_Effectz, "trn_Receipt_Effect_00..04");
    BOUND_LIST(Transform, m_lst_Activity_Completez, "trn_Activity_Complete_00..04");
    BOUND_LIST(Transform, m_lst_Activity_Clearz, "trn_Activity_Clear_00..04");
    SUB_LIST(UI_FrameWork_IconSlot, m_lstUI_Iconz, "pref_FrameWork_IconSlot00..04");
    SUB_LIST(UI_Quest_ListItem, m_lstUI_DailyQuestz, "pref_DailyQuest_ListItem00..03");
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton);
    SUB(UI_FrameWork_Tip, m_pFrameWork_Tip);

    // Shared by the steps and by the quests in the rows, so both tell a failure in the same words.
    // True means that the reward was handed over.
    static bool Claimed(ERRCODE nCode) {
        return Succeeded(
            nCode, {{ERRCODE::FAIL_INVENTORYFULL, Say::PackFullForChest}, {ERRCODE::FAIL, Say::GatherMoreStarsFirst}});
    }
    void Do_Btn_Activity_Reward(size_t nStep) {
        auto step = VDLDailyQuestDataMgr::Instance().achieveRewardDataz()[nStep];
        // A step already taken is passed over silently. One that isn't reached yet still goes on
        // to the request, so that its failure is told to the player.
        if (step.nState() == QUEST_STATE::COMPLETE) return;
        if (Claimed(step.ReqRewardRecv())) Celebrate(m_lst_Receipt_Effectz[nStep]);
        RefreshUI();
    }

    void FrameWorkInit() override {
        SetTitle(Say::DailyQuests);
        m_pFrameWork_Tip->Set(Say::TipTitleDailyQuests, Say::TipDailyQuests);
        // Each button keeps its own copy of i, which is the number of its step.
        for (size_t i = 0; i < m_lstStepz.size(); ++i)
            SetButtonEvent(m_lstStepz[i], [this, i] { Do_Btn_Activity_Reward(i); });
    }
    void OnShow() override {
        m_pFrameWork_PageButton->SetNowPage(0, false);
        Every(1, [this] { RefreshUI(); }); // midnight brings new ones
    }

    void UpdateView_Main() override {
        auto& day = VDLDailyQuestDataMgr::Instance();
        SetTexts({{lbl_DailyQuest_Activity_Context, Say::SmallThingsDoneDaily}});
        SetLabelText(lbl_DailyQuest_Activity, Lang(Say::StarsToGain, day.nNowAchievePoint()));
        SetGauge(spr_DailyQuest_Activity_Gauge, day.nNowAchievePoint(), day.nMaxAchievePoint());
        // i has to move on in each round. A continue before its end would put the later steps on
        // the wrong widgets. A step without a reward hides its button and leaves the icon alone,
        // but its value and marks are still set.
        for (size_t i = 0; auto& step : day.achieveRewardDataz()) {
            const auto pReward = step.reward();
            if (pReward) m_lstUI_Iconz[i]->SetItemIcon(*pReward);
            SetActive(m_lstStepz[i], bool(pReward));
            SetLabelText(m_lst_Activity_Valuez[i], step.nGoalAchievePoint());
            SetActive(m_lst_Activity_Completez[i], step.nState() == QUEST_STATE::COMPLETE);
            SetActive(m_lst_Activity_Clearz[i], step.nState() == QUEST_STATE::CLEAR);
            ++i;
        }
        // The page button deals the sorted quests out over the four rows. Each claim holds its own
        // copy of the quest, because it is called long after this drawing is over; mutable lets it
        // call ReqRewardRecv on that copy.
        m_pFrameWork_PageButton->Fill(m_lstUI_DailyQuestz, day.GetSortedDailyQuestDataz(), [](auto& row, auto quest) {
            row.SetData(quest, {quest.szTitle(),
                                quest.nQuestState(),
                                {quest.reward()},
                                [quest]() mutable { return Claimed(quest.ReqRewardRecv()); },
                                quest.infoDailyQuest->nAchievePoint});
        });
    }
};
WINDOW(UI_DailyQuest_Popup)

// -- The first seven days. None of them is ever locked.

class UI_7Day_Challenge : public UI_BasePopup<UI_7Day_Challenge> {
    BOUND(Transform, trn_7Day_Challenge_Daily_Effect);
    BOUND(UILabel, lbl_Reward_Notice);
    BOUND_LIST(Transform, m_lstClearz, "trn_7Day_Challenge_Clear_01..07");
    BOUND_LIST(Transform, m_lstCompletez, "trn_7Day_Challenge_Complete_01..07");
    SUB_LIST(UI_FrameWork_Button, m_lstDayz, "pref_FrameWork_Button_TypeD_Day01..07");
    SUB_LIST(UI_Common_Notice, m_lstNoticez, "pref_Common_Notice_01..07");
    SUB_LIST(UI_Quest_ListItem, m_lstGoalz, "pref_7Day_Challenge_Reward_ListItem01..03");
    SUB_LIST(UI_FrameWork_IconSlot, m_lstIconSlotz, "pref_FrameWork_IconSlot01..03");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Reward);
    SUB(UI_Common_Notice, m_pCommon_Notice_Reward);
    SUB(UI_FrameWork_Tip, m_pFrameWork_Tip);

    // Looked up anew at each call instead of being kept, so that a redraw shows the present state
    // and a claim goes to the day as it is now.
    static SevenDayDailyData Day(int32_t nTheDay) { // one that the table lacks has no goals
        return K7DAziMgr::pUserData()->sevenDayChallengeData.TryGetDayChallenge(nTheDay).value_or(SevenDayDailyData());
    }
    // The hold that a claim in a row puts on the view has to be lifted before the refresh. The
    // other way round, the old day's goals could stay up under the new day.
    void SetDay(int32_t nTheDay) {
        m_nDay = nTheDay;
        m_bKeepsView = false; // the sparks flew over another day
        RefreshUI();
    }
    // Claims the parcel for the whole day, apart from the rewards of its single goals, which the
    // rows claim themselves. It takes the day chosen at the time of the click and redraws whether
    // or not it succeeded.
    void ClaimDay() {
        if (Succeeded(Day(m_nDay).ReqDailyReward(),
                      {{ERRCODE::FAIL_INVENTORYFULL, Say::PackFullForDay}, {ERRCODE::FAIL, Say::NotAllTasksDoneYet}}))
            Celebrate(trn_7Day_Challenge_Daily_Effect);
        RefreshUI();
    }

    void FrameWorkInit() override {
        SetTitle(Say::SevenDays);
        m_pFrameWork_Tip->Set(Say::TipTitleSevenDays, Say::TipSevenDays);
        m_pFrameWork_Button_TypeD_Reward->SetCallBack([this] { ClaimDay(); });
        // Days count from 1 and the lists from 0. The label is found by adding: day 3 is
        // Say::SevenDays + 3, so the seven names must follow that text directly and in order.
        for (int32_t n = 1; n <= std::ssize(m_lstDayz); ++n)
            m_lstDayz[n - 1]->Set(Say::SevenDays + n, [this, n] { SetDay(n); });
    }
    void OnShow() override {
        Every(1, [this] { RefreshUI(); }); // the hero fights on behind it
    }

    void UpdateView_Main() override {
        // All days are redrawn, not just the chosen one, since goals of other days can be reached
        // while this is open.
        for (int32_t i = 0; i < std::ssize(m_lstDayz); ++i) {
            const auto day = Day(i + 1);
            m_lstDayz[i]->SetSelected(i + 1 == m_nDay);
            SetActive(m_lstClearz[i], day.nState() == QUEST_STATE::CLEAR);
            SetActive(m_lstCompletez[i], day.nState() == QUEST_STATE::COMPLETE);
            m_lstNoticez[i]->SetDot(day.IsUINoti());
        }
        const auto day = Day(m_nDay);
        // As with the daily quests, the claim keeps a copy of its goal for the later click.
        m_lstGoalz.Fill(day.goalz, [](auto& row, auto goal) {
            row.SetData(goal, {goal.szDesc(), goal.nState(), goal.rewardz(), [goal]() mutable {
                                   return Succeeded(goal.ReqReward(),
                                                    {{ERRCODE::FAIL_INVENTORYFULL, Say::PackFullForReward},
                                                     {ERRCODE::FAIL, Say::QuestRewardNotHandedOver}});
                               }});
        });
        SetTexts({{lbl_Reward_Notice, Say::FinishDayForParcel}});
        // A day without a parcel passes an empty list rather than skipping the call, as the slots
        // may still show another day's.
        ShowRewards(m_lstIconSlotz, day.dailyReward ? day.dailyReward->rewardz() : RewardList());
        // COMPLETE only changes the label. CLEAR alone enables the button and lights the dot, so a
        // parcel already taken reads as taken on a disabled button.
        m_pFrameWork_Button_TypeD_Reward->SetButtonLabel(day.nState() == QUEST_STATE::COMPLETE ? Say::DayRewardTaken
                                                                                               : Say::TakeDayReward);
        m_pFrameWork_Button_TypeD_Reward->SetEnabled(day.nState() == QUEST_STATE::CLEAR);
        m_pCommon_Notice_Reward->SetDot(day.nState() == QUEST_STATE::CLEAR);
    }

    // Counts from 1, as Day expects.
    int32_t m_nDay = 1;
};
WINDOW(UI_7Day_Challenge)
}
