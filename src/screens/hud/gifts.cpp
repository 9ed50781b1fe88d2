// Two gifts: the parcel that comes with the first purchase, and what the First Lamplighter leaves as she passes.
#include "app/k7dazi_mgr.h"
#include "core/result_codes.h"
#include "service/request.h"
#include "state/lanterns.h"
#include "state/user_data.h"
#include "state/util.h"
#include "texts/common.h"
#include "texts/hud.h"
#include "texts/shop.h"
#include "texts/tips.h"
#include "ui/common_popup.h"
#include "ui/tip_popup.h"
#include "ui/widgets/icon_slot.h"
#include "ui/widgets/model_view.h"

namespace KVR7 {

// The button does not buy anything itself: it leads to the store's amber page and closes this
// window, and the purchase happens there.
class UI_InGame_FirstCharge_Popup : public UI_BasePopup<UI_InGame_FirstCharge_Popup> {
    BOUND(UILabel, lbl_First_Charge_Context);
    BOUND(UIButton, btn_FirstCharge_Tip);
    SUB_LIST(UI_FrameWork_IconSlot, m_lstIconSlotz, "pref_FrameWork_IconSlot01..04");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD);

    void FrameWorkInit() override {
        SetTitle(Say::FirstPurchase);
        SetButtonEvent(btn_FirstCharge_Tip,
                       [] { UI_Tip_Popup::SetPopup(Say::TipTitleFirstPurchase, Say::TipFirstPurchase); });
        m_pFrameWork_Button_TypeD->Set(Say::ToTheAmber, [this] {
            OpenStore(Currency::CASH, false);
            Hide();
        });
    }
    void UpdateView_Main() override {
        // The flag changes only the text. The rewards are listed in the same way before and after
        // the parcel was given.
        const bool bIsGiven = K7DAziMgr::pUserData()->notiFlagData->bIsFirstChargeReward;
        SetTexts({{lbl_First_Charge_Context, bIsGiven ? Say::ParcelWasOnlyOne : Say::BuyAmberForParcel}});
        RewardList rewardz;
        // The result is not looked at, so the slots show whatever the list holds after the call,
        // which may be nothing.
        K7DAzi::Util::TryGetFirstChargeRewardz(rewardz);
        ShowRewards(m_lstIconSlotz, rewardz);
    }
};
WINDOW(UI_InGame_FirstCharge_Popup)

class UI_Guardian_Help_Popup : public UI_BasePopup<UI_Guardian_Help_Popup> {
    BOUND(UILabel, lbl_Guardian_Help_Context, lbl_Guardian_Help_Gift);
    SUB(UI_ModelView, m_pGuardian_Help_Popup_RTT);
    SUB_LIST(UI_FrameWork_IconSlot, m_lstIconSlotz, "pref_FrameWork_IconSlot01..02");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Confirm);

    void FrameWorkInit() override {
        SetTitle(Say::LightAtWindow);
        m_pFrameWork_Button_TypeD_Confirm->Set(Say::OK, [this] { Hide(); });
    }
    void OnHide() override { // however the player closes it
        // The gift is claimed on hiding and not in the button's handler, so the button and the
        // timed close share one path. Only a full inventory is told to the player; other results
        // pass silently.
        if (K7DAziMgr::pRequest()->ReqVDLGoddessShoutRewardRecv() == ERRCODE::FAIL_INVENTORYFULL)
            UI_Common_Popup::Tell(Say::GiftWaitsInPost);
    }
    void UpdateView_Main() override {
        constexpr int32_t kLastTale = 9;
        const int32_t nVisit = K7DAzi::Util::GetLamplighterVisit();
        // The tales must be ten texts in a row from DoorstepBurns. Visit 2 adds 0 and visit 11
        // adds 9; visit 12 would add 10, but min holds it at 9, so later visits repeat the last
        // tale. Visit 1 or less has its own text.
        SetTexts({{lbl_Guardian_Help_Context,
                   nVisit > 1 ? Say::DoorstepBurns + std::min(nVisit - 2, kLastTale) : Say::FirstLamplighterPassesBy},
                  {lbl_Guardian_Help_Gift, Say::FromHerPockets}});
        m_pGuardian_Help_Popup_RTT->SetModel("Adviser_Lamplighter");
        const auto shout = K7DAzi::Util::GetGoddessShoutSystemOpenData();
        // Without data for this visit the slots get an empty list, and rewardz() is not called.
        ShowRewards(m_lstIconSlotz, shout ? shout.rewardz() : RewardList());
    }

public:
    void Do_Close_UI_Guardian_Help_Popup() { // by itself, for a player who is not there
        // Hide leads to OnHide, so the gift is claimed even if nobody taps.
        After(10, [this] { Hide(); });
    }
};
WINDOW(UI_Guardian_Help_Popup)
}
