// The hero's next rank: its goals, what it brings, and the oath.
#include "app/k7dazi_mgr.h"
#include "core/result_codes.h"
#include "heroes.h"
#include "records/pilot.h"
#include "service/ui_noti.h"
#include "state/promotion.h"
#include "texts/account.h"
#include "texts/gear.h"
#include "texts/hud.h"
#include "texts/tips.h"
#include "ui/popup.h"
#include "ui/shortcuts.h"
#include "ui/widgets/model_view.h"

namespace KVR7 {

// Shows the hero's next rank with the goals that lead to it, and takes the oath when they are met.
// Showing UI_Character_Promotion_Popup starts a redraw each second from PromotionMissionDataMgr,
// and a redraw hands the goals on to the list items. An item draws its goal's progress and can
// lead the player to where it is worked on. A successful promotion plays its effects and redraws
// the popup.
class UI_Promotion_ListItem : public UI_Base {
    BOUND(Transform, trn_Promotion_Mission_Done);
    BOUND(UILabel, lbl_Promotion_Mission_Title, lbl_Promotion_Mission_Progress, lbl_Promotion_Mission_Progress_Value);
    BOUND(UISprite, spr_Promotion_Mission_Gauge);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD);

public:
    // The item's own goal, replaced at each redraw of the popup and empty until the first.
    std::optional<PromotionMissionData> m_PromotionMissionData;

private:
    void FrameWorkInit() override {
        m_pFrameWork_Button_TypeD->Set(Say::GoToGoal, [this] {
            if (!m_PromotionMissionData) return;
            FollowShortcut(m_PromotionMissionData->nShortCut());
            m_pOwner->Hide();
        });
    }
    void UpdateView_Main() override {
        if (!m_PromotionMissionData) return;
        auto& goal = *m_PromotionMissionData;
        SetLabelText(lbl_Promotion_Mission_Title, goal.szDesc());
        SetLabelText(lbl_Promotion_Mission_Progress_Value, Format("{0} / {1}", goal.nNowCnt(), goal.nGoalCnt));
        SetGauge(spr_Promotion_Mission_Gauge, double(goal.nNowCnt()), goal.nGoalCnt);
        SetTexts({{lbl_Promotion_Mission_Progress, Say::GoalsDone}});
        SetActive(trn_Promotion_Mission_Done, goal.isClear());
        // A goal that is met shows its mark instead of the button.
        m_pFrameWork_Button_TypeD->SetViewState(!goal.isClear());
    }
};
WINDOW(UI_Promotion_ListItem)

class UI_Character_Promotion_Popup : public UI_BasePopup<UI_Character_Promotion_Popup> {
    BOUND(Transform, trn_Character_Promotion_Effect, trn_Promotion_BattlePower);
    BOUND(UILabel, lbl_Promotion_Rank, lbl_Promotion_BattlePower, lbl_Promotion_BattlePower_Value, lbl_Promotion_Last);
    SUB(UI_ModelView, m_pAirplaneStorage_Hangar_RTT);
    SUB_LIST(UI_Promotion_ListItem, m_lstPromotionz, "pref_Promotion_ListItem00..04");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Promotion);
    SUB(UI_FrameWork_Tip, m_pPromotion_Tip);
    SUB(UI_Common_Notice, m_pCommon_Notice);

    void FrameWorkInit() override {
        SetTitle(Say::PromotionTitle);
        m_pPromotion_Tip->Set(Say::TipTitlePromotion, Say::TipPromotion);
        m_pFrameWork_Button_TypeD_Promotion->Set(Say::TakeTheOath, [this] { Promote(); });
    }
    void OnShow() override {
        Every(1, [this] { RefreshUI(); }); // the battle works on the goals meanwhile
    }
    void Promote() {
        // FAIL gets its own text about unmet goals, and after any failure the effects are left
        // out.
        if (!Succeeded(PromotionMissionDataMgr::Instance().ReqPromotion(), {{ERRCODE::FAIL, Say::NotAllGoalsMetYet}}))
            return;
        DoFx(trn_Character_Promotion_Effect);
        PlaySound("success_1", 0.7f);
        m_pAirplaneStorage_Hangar_RTT->SetTrigger("Victory");
        // Brings the new state up at once, ahead of the timer.
        RefreshUI();
    }
    void UpdateView_Main() override {
        // A local object instead of a reference, so the whole redraw works from one state.
        const auto next = PromotionMissionDataMgr::Instance();
        auto* pClass = HeroSummary::Of(*K7DAziMgr::pPCInfo()).pClass;
        m_pAirplaneStorage_Hangar_RTT->SetModel(pClass ? pClass->Model() : "");
        // While a next promotion exists, the rank shown is the one to come: at 3 it shows 4. After
        // the last there is no infoPromotion, and the rank already reached is shown.
        const int32_t nRank = K7DAziMgr::pPCInfo()->nPromotion + (next.infoPromotion ? 1 : 0);
        SetLabelText(lbl_Promotion_Rank, Lang(Say::RankAndTitle, nRank, next.szClassName()));
        // With no promotion left the power row goes, and EveryOathTaken replaces the -1 that
        // stands for no text.
        SetActive(trn_Promotion_BattlePower, next.infoPromotion);
        SetTexts({{lbl_Promotion_BattlePower, Say::PowerAfterPromotion},
                  {lbl_Promotion_Last, next.infoPromotion ? -1 : Say::EveryOathTaken}});
        SetLabelText(lbl_Promotion_BattlePower_Value, Format("+{0}%", next.nPlusTotalPower()));
        m_lstPromotionz.Fill(next.goalz, [](auto& row, auto& goal) { row.m_PromotionMissionData.emplace(goal); });
        // The button waits for all goals, and Promote still checks the answer to its request.
        m_pFrameWork_Button_TypeD_Promotion->SetEnabled(next.IsAllClear());
        m_pCommon_Notice->SetDot(K7DAzi::Util::IsVDLUINoti(VDL_UINOTI_POS::PROMOTION));
    }
};
WINDOW(UI_Character_Promotion_Popup)
}
