// The quick march: what two hours of fighting would bring, at once and for cash.
#include "app/k7dazi_mgr.h"
#include "core/result_codes.h"
#include "service/ui_noti.h"
#include "state/fast_combat.h"
#include "texts/battle.h"
#include "texts/common.h"
#include "texts/contents.h"
#include "texts/tips.h"
#include "ui/tip_popup.h"

namespace KVR7 {

// Shows what a march brought. The window that orders the march fills the result in and opens this
// one afterwards.
class UI_InGame_QuickClear_Result_Popup : public UI_BasePopup<UI_InGame_QuickClear_Result_Popup> {
    BOUND(Transform, trn_QuickClear_Effect, trn_QuickClear_Result_Step);
    BOUND(UILabel, lbl_QuickClear_Result_Time, lbl_QuickClear_Result_Time_Value, lbl_QuickClear_Result_Step,
          lbl_QuickClear_Result_Step_Value, lbl_QuickClear_Ghem_Value, lbl_QuickClear_EXP_Value,
          lbl_QuickClear_Item_Get_Value);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD);

public:
    // Public because the quick march window hands it to the request, which writes the outcome
    // straight into it. It is null until the first result, and the view then draws nothing.
    Ptr<VDL_FastCombatResult> m_VDL_FastCombatResult;

private:
    void FrameWorkInit() override {
        SetTitle(Say::BackFromTheMarch);
        m_pFrameWork_Button_TypeD->Set(Say::OK, [this] { Hide(); });
    }
    void OnShow() override { Celebrate(trn_QuickClear_Effect); }
    void UpdateView_Main() override {
        if (!m_VDL_FastCombatResult) return;
        auto& result = *m_VDL_FastCombatResult;
        SetTexts({{lbl_QuickClear_Result_Time, Say::Marched}, {lbl_QuickClear_Result_Step, Say::StagesPassed}});
        // The time is a fixed text, as each march is worth the same; only the figures below come
        // from the result.
        SetLabelText(lbl_QuickClear_Result_Time_Value, Lang(Say::TwoStages));
        SetLabelText(lbl_QuickClear_Result_Step_Value, Lang(Say::CountOfStagesPassed, result.nFastCombatStage));
        // A march that passed no stage hides the whole line, so the zero written just above is
        // never seen.
        SetActive(trn_QuickClear_Result_Step, result.nFastCombatStage > 0);
        SetLabelText(lbl_QuickClear_Ghem_Value, Amount(result.nRewardGhem));
        SetLabelText(lbl_QuickClear_EXP_Value, Amount(result.nRewardExp));
        SetLabelText(lbl_QuickClear_Item_Get_Value, result.nRewardItemCnt);
    }
};
WINDOW(UI_InGame_QuickClear_Result_Popup)

class UI_InGame_QuickClear_Popup : public UI_BasePopup<UI_InGame_QuickClear_Popup> {
    BOUND(UILabel, lbl_QuickClear_Notice, lbl_QuickClear_Reward_Notice, lbl_QuickClear_Reward,
          lbl_QuickClear_Ghem_Value, lbl_QuickClear_EXP_Value, lbl_QuickClear_Item_Get_Value, lbl_QuickClear_Item_Get,
          lbl_QuickClear_Item_Get_Notice, lbl_QuickClear_Remain_Notice);
    BOUND(UIButton, btn_QuickClear_Tip);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD);
    SUB(UI_Common_Notice, m_pCommon_Notice);

    void FrameWorkInit() override {
        SetTitle(Say::QuickMarch);
        SetButtonEvent(btn_QuickClear_Tip, [] { UI_Tip_Popup::SetPopup(Say::TipTitleQuickMarch, Say::TipQuickMarch); });
        m_pFrameWork_Button_TypeD->Set(Say::QuickMarch, [this] { OnCallback_FrameWork_Button_TypeD(); });
    }
    void OnShow() override {
        // The view reads every figure afresh from FastCombatData, so a redraw each second is
        // enough to follow the marches left, the price and the cash without listening for
        // messages.
        Every(1, [this] { RefreshUI(); }); // midnight brings new marches
    }
    void UpdateView_Main() override {
        auto& march = FastCombatData::Instance();
        SetTexts({{lbl_QuickClear_Notice, Say::TwoStagesInOneBreath},
                  {lbl_QuickClear_Reward_Notice, Say::HigherVIPBringsMore},
                  {lbl_QuickClear_Reward, Say::YouBringBack},
                  {lbl_QuickClear_Item_Get, Say::GearBroughtBack},
                  {lbl_QuickClear_Item_Get_Notice, Say::FromYourStage}});
        SetLabelText(lbl_QuickClear_Remain_Notice, Lang(Say::MarchesLeftToday, march.nRemainTicket()));
        // These three are what a march would bring as things stand now. The result window shows
        // what the request in fact returned.
        SetLabelText(lbl_QuickClear_Ghem_Value, Amount(march.nRewardGhem()));
        SetLabelText(lbl_QuickClear_EXP_Value, Amount(march.nRewardExp()));
        SetLabelText(lbl_QuickClear_Item_Get_Value, march.nRewardItemCnt());
        // The price goes in together with the cash the user has, so both are renewed on each
        // redraw.
        m_pFrameWork_Button_TypeD->SetPrice("Icon_Cash", march.nCashPrice(), K7DAziMgr::GetMyCash());
        // With one march or more left the obstacle is an empty text. At 0 the button gets the
        // words that send the player to tomorrow.
        m_pFrameWork_Button_TypeD->SetObstacle(march.nRemainTicket() > 0 ? "" : Lang(Say::AgainTomorrow));
        m_pCommon_Notice->SetDot(K7DAzi::Util::IsVDLUINoti(VDL_UINOTI_POS::FASTCOMBAT));
    }
    void OnCallback_FrameWork_Button_TypeD() {
        using enum ERRCODE;
        // Fetched before anything is asked for, since the request needs a place to write to.
        // Without the result window no march is ordered, so none is paid for that couldn't be
        // shown.
        auto* pResult = UI_InGame_QuickClear_Result_Popup::Instance();
        if (!pResult) return;
        // A refusal leaves this window open, so the player can make room or find cash and try
        // again. A plain failure and a lack of tickets share one text.
        if (!Succeeded(FastCombatData::Instance().ReqFastCombat(pResult->m_VDL_FastCombatResult),
                       {{FAIL_CASH, Say::NoAmberForMarch, true},
                        {FAIL_INVENTORYFULL, Say::MakeRoomInPackFirst},
                        {FAIL, Say::YourFeetWantRest},
                        {FASTCOMBAT_FAIL_TICKET, Say::YourFeetWantRest}}))
            return;
        // Opened only now that the result is filled in, because its view draws from it. This
        // window goes last.
        UI_InGame_QuickClear_Result_Popup::SetPopup();
        Hide();
    }
};
WINDOW(UI_InGame_QuickClear_Popup)
}
