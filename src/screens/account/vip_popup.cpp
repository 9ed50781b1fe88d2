// The player's VIP grade, how far it is to the next, and what each grade brings.
#include "app/k7dazi_mgr.h"
#include "state/user_data.h"
#include "state/vip.h"
#include "texts/account.h"
#include "texts/hud.h"
#include "ui/common_popup.h"

namespace KVR7 {

// The upper part sets the player's points against the next grade. The lower part is a page about
// one grade, which can be turned without regard to the grade he holds.
class UI_VIP_Popup : public UI_BasePopup<UI_VIP_Popup> {
    BOUND(UILabel, lbl_VIP_Level_Now, lbl_VIP_Gague, lbl_VIP_Next_Step, lbl_Context_Title, lbl_VIP_Bnefit_Context,
          lbl_VIP_Next, lbl_VIP_Previous);
    BOUND(UIButton, btn_VIP_Next_Page, btn_VIP_Next_Previous);
    BOUND(UISprite, spr_VIP_GraphBar);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Shop);

    int32_t m_nCurrentVIPStep = 1; // the page
    // Keeps a page within 1 to 20: grade 0 opens page 1, and page 21 becomes 20. UpdateView_Main
    // also uses it to find out whether there is a neighbouring page.
    static int32_t Page(int32_t nGrade) { return std::clamp(nGrade, 1, 20); }

    void FrameWorkInit() override {
        SetTitle(Say::VIPTitle);
        SetButtonEvent(btn_VIP_Next_Page, [this] { Turn(1); });
        SetButtonEvent(btn_VIP_Next_Previous, [this] { Turn(-1); });
        m_pFrameWork_Button_TypeD_Shop->Set(Say::AmberFromVIP, [] { OpenStore(Currency::CASH, false); });
    }
    // Each showing starts at the player's own grade, not at the page last turned to.
    void OnShow() override { m_nCurrentVIPStep = Page(K7DAziMgr::pUserData()->nVIPGrade()); }
    void Turn(int32_t nPages) {
        m_nCurrentVIPStep = Page(m_nCurrentVIPStep + nPages);
        RefreshUI();
    }

    void UpdateView_Main() override {
        auto& my = *K7DAziMgr::pUserData();
        const auto next = VIPRewardDataMgr::GetNextVIP();
        // Without a next grade the need is set equal to the points, so the gauge measures the
        // points against themselves. With 120 points and 300 needed, the text below names the
        // missing 180.
        const int64_t nPoints = my.nVIPPoint(), nNeed = next ? next.nNeedVIPPoint() : nPoints;
        SetLabelText(lbl_VIP_Level_Now, Lang(Say::PresentVIPRank, my.nVIPGrade()));
        SetLabelText(lbl_VIP_Gague, Lang(Say::VIPProgress, Amount(nPoints), Amount(nNeed)));
        SetGauge(spr_VIP_GraphBar, double(nPoints), double(nNeed));
        SetLabelText(lbl_VIP_Next_Step, next ? Lang(Say::SpendMoreForVIP, Amount(nNeed - nPoints), next.nVIPGrade())
                                             : Lang(Say::NoGradeAboveYours));

        const int32_t nPage = m_nCurrentVIPStep;
        SetLabelText(lbl_VIP_Next, Lang(Say::PresentVIPRank, Page(nPage + 1)));
        SetLabelText(lbl_VIP_Previous, Lang(Say::PresentVIPRank, Page(nPage - 1)));
        // On page 20, Page(21) is 20 again, so the button forward is disabled. On page 1 the same
        // happens to the one back.
        SetButtonEnable(btn_VIP_Next_Page, Page(nPage + 1) != nPage);
        SetButtonEnable(btn_VIP_Next_Previous, Page(nPage - 1) != nPage);
        const auto page = VIPRewardDataMgr::TryGetVIPRewardData(nPage);
        // By now the grade, the gauge and the buttons are up to date; only the title and text of
        // the page keep what they showed before.
        if (!page) return DebugEx::LogWarning("ERR~~!! if (m_VIPRewardData_Current == null) [{0}]", nPage);
        SetLabelText(lbl_Context_Title, Lang(Say::WhatVIPBrings, nPage));
        SetLabelText(lbl_VIP_Bnefit_Context, page.szDesc());
    }
};
WINDOW(UI_VIP_Popup)
}
