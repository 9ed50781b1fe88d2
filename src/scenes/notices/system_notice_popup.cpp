// The gift for the next part of the game that opens.
#include "app/k7dazi_mgr.h"
#include "core/result_codes.h"
#include "service/request.h"
#include "service/ui_noti.h"
#include "state/system_open.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/progress.h"
#include "texts/hud.h"
#include "texts/shop.h"
#include "texts/tips.h"
#include "ui/common_popup.h"
#include "ui/tip_popup.h"
#include "ui/widgets/icon_slot.h"

namespace KVR7 {

// Offers the next opening reward, or the last one received when none is left. The view and the
// claim both ask m_SystemOpenRewardData() again, so neither works with a reward that the other has
// used up.
class UI_System_Notice_Popup : public UI_BasePopup<UI_System_Notice_Popup> {
    BOUND(Transform, trn_System_Notice_Effect);
    BOUND(UILabel, lbl_System_Notice_Context, lbl_System_Notice_Title, lbl_System_Notice_Item_Context);
    BOUND(UIButton, btn_System_Notice_Tip);
    BOUND(UITexture, txr_System_Notice_BackTexture);
    SUB_LIST(UI_FrameWork_IconSlot, m_lstIconSlotz, "pref_FrameWork_IconSlot01..04");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Confirm);
    SUB(UI_Common_Notice, m_pCommon_Notice);

    static SystemOpenRewardData m_SystemOpenRewardData() {
        SystemOpenRewardData next{};
        // When there is no next reward a fresh empty value is returned, whatever the call may have
        // left in next. Callers test it as false.
        return K7DAzi::Util::TryGetNextSystemOpenReward(next) ? next : SystemOpenRewardData{};
    }

    void FrameWorkInit() override {
        SetTitle(Say::SomethingNew);
        SetButtonEvent(btn_System_Notice_Tip,
                       [] { UI_Tip_Popup::SetPopup(Say::TipTitleSomethingNew, Say::TipSomethingNew); });
        m_pFrameWork_Button_TypeD_Confirm->Set(Say::TakeOpeningGift, [this] { Claim(); });
    }
    // Each showing starts without the effect, which would otherwise still be on from an earlier
    // claim.
    void OnShow() override { SetActive(trn_System_Notice_Effect, false); }

    void UpdateView_Main() override {
        const auto next = m_SystemOpenRewardData();
        m_pCommon_Notice->SetDot(K7DAzi::Util::IsVDLUINoti(VDL_UINOTI_POS::SYSTEMOPENREWARD));
        // Undoes the disabling that follows a successful claim, once the view is drawn again.
        m_pFrameWork_Button_TypeD_Confirm->SetEnabled(true);
        // One button does both jobs: it closes when there is nothing to take. Claim() tests the
        // same condition, so label and action agree.
        m_pFrameWork_Button_TypeD_Confirm->SetButtonLabel(next && next.bIsRewardAble() ? Say::TakeOpeningGift
                                                                                       : Say::Close);
        const auto shown = // the last one stays in sight
            next ? next : SystemOpenRewardDataMgr::Get(K7DAziMgr::pUserData()->nSystemOpenRewardRecv());
        if (!shown) return;
        SetLabelText(lbl_System_Notice_Title, shown.szTitle());
        SetLabelText(lbl_System_Notice_Context, shown.szDesc());
        SetLabelText(lbl_System_Notice_Item_Context,
                     next ? Lang(Say::GiftForReachingStage, next.nOpenStage()) : Lang(Say::RewardIsYoursAlready));
        SetTexture(txr_System_Notice_BackTexture, shown.infoSystemOpenReward->szSystemThumbImage);
        // Empty entries are left out first, so the slots fill without gaps and the callback can
        // dereference each reward.
        std::vector<Ptr<_EventRewardInfo>> rewards;
        for (auto& pReward : shown.rewardz())
            if (pReward) rewards.push_back(pReward);
        m_lstIconSlotz.Fill(rewards, [](auto& slot, auto& pReward) { slot.SetItemIcon(*pReward); });
    }

    // Asks again for the next reward, since the one drawn may no longer be due, and sends a
    // request only if it can be taken now.
    void Claim() {
        if (const auto next = m_SystemOpenRewardData(); !next || !next.bIsRewardAble()) return Hide();
        // Success returns early and leaves the window open. The other codes show a refusal or
        // write to the log, then reach Hide() at the end.
        switch (const ERRCODE nCode = K7DAziMgr::pRequest()->ReqVDLSystemOpenRewardRecv()) {
        case ERRCODE::SUCCESS:
            Celebrate(trn_System_Notice_Effect);
            // Keeps a second press from sending another request while the window is still open.
            m_pFrameWork_Button_TypeD_Confirm->SetEnabled(false);
            m_pCommon_Notice->SetDot(false);
            return KeepView();
        case ERRCODE::FAIL_INVENTORYFULL: UI_Common_Popup::Refuse(Say::PackFullForGift); break;
        case ERRCODE::FAIL: UI_Common_Popup::Refuse(Say::GiftNotHandedOver); break;
        default: DebugEx::LogWarning("Log ReqRewardRecv [{0}]", Int(nCode));
        }
        Hide();
    }
};
WINDOW(UI_System_Notice_Popup)
}
