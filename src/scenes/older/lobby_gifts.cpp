// Two windows of the lobby that tell of gifts to come. They hand out nothing.
#include "app/k7dazi_mgr.h"
#include "app/messages/windows.h"
#include "state/user_data.h"
#include "tables/items.h"
#include "tables/rewards.h"
#include "texts/shop.h"
#include "texts/town.h"
#include "ui/popup.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

// The day's gifts for watching advertisements, and which are still ahead.
class UI_Lobby_ADReward_Popup : public UI_BasePopup<UI_Lobby_ADReward_Popup> {
    BOUND(UILabel, lbl_ADReward_Context);
    BOUND_LIST(UILabel, m_lstOrderz, "lbl_ADReward_Order1..9");
    BOUND_LIST(UILabel, m_lstValuez, "lbl_Lobby_ADReward_ItemValue1..9");
    BOUND_LIST(UILabel, m_lstCoolTimez, "lbl_Lobby_ADReward_CoolTime01..09");
    BOUND_LIST(Transform, m_lstAheadz, "trn_Lobby_ADReward_CoolTime01..09");
    BOUND_LIST(UITexture, m_lstIconz, "txr_Lobby_ADReward_Item_Icon1..9");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD);

    void FrameWorkInit() override {
        SetTitle(Say::GiftsForWatching);
        m_pFrameWork_Button_TypeD->Set(Say::Close, [this] { Hide(); });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        // The message carries the name of a popup, so this window opens only for its own.
        if (auto* p = As<_Msg4Client_UI_Lobby_ADReward_Popup>(pThePacket); p && p->szPopupName == name) Show();
    }
    void UpdateView_Main() override {
        SetTexts({{lbl_ADReward_Context, Say::WatchALittle}});
        // Null when no gift is ahead; then no step is marked as ahead.
        auto* pNext = K7DAziMgr::pUserData()->GetNextMovieAdReward().infoReward;
        // k is both the place in the lists and the key of the table row, while the label counts
        // from 1. The list of order labels sets the length, so the other lists must be at least as
        // long.
        for (int32_t k = 0; k < std::ssize(m_lstOrderz); ++k) {
            SetLabelText(m_lstOrderz[k], k + 1);
            // The next gift counts as ahead too. If its nIdx is 3, k 0 to 2 are unmarked and k 3
            // to 8 are marked.
            SetActive(m_lstAheadz[k], pNext && k >= pNext->nIdx);
            auto* pStep = Infoz<MovieAdRewardInfo>(k);
            // A missing row leaves the time, amount and icon as they were; the number and the mark
            // are already set.
            if (!pStep) continue;
            const int32_t s = pStep->nCoolTimeSec;
            // 3725 seconds give 01:02:05. Hours do not wrap at a day, so 90000 seconds give
            // 25:00:00.
            SetLabelText(m_lstCoolTimez[k], Format("{0:D2}:{1:D2}:{2:D2}", s / 3600, s % 3600 / 60, s % 60));
            SetLabelText(m_lstValuez[k], Amount(pStep->nCnt));
            // A reward that yields no item row keeps its old icon and is logged with its type.
            if (auto* pItem = ItemData::Create(*pStep).infoItem)
                SetTexture(m_lstIconz[k], pItem->szIconName);
            else
                DebugEx::LogWarning("Log pTempMovieAdRewardInfo.nRewardType [{0}]", pStep->nRewardType);
        }
    }
};
WINDOW(UI_Lobby_ADReward_Popup)

// Counts down to the next gift for staying.
class UI_Lobby_StayConnected : public UI_Base {
    BOUND(UILabel, lbl_Lobby_StayConnected_Time, lbl_Lobby_StayConnected_Title);
    BOUND(UIButton, btn_Lobby_StayConnected);

    void InitSetting() override {
        SetButtonEvent(btn_Lobby_StayConnected, [] {
            constexpr const char* kDetails = "UI_StayConnected_Detail_Popup";
            // The details window is opened from the callback of its loading, not straight after
            // asking for it.
            _UIMgr::LoadLobbyPopup(kDetails, [] { OpenPopup(kDetails); });
        });
    }
    void OnShow() override {
        // Reads the remaining time anew four times a second instead of counting down itself, so
        // the label cannot drift from the user data.
        Every(0.25, [this] { UpdateView_Main(); });
    }
    void UpdateView_Main() override {
        // The call fills in both values, but only the seconds are shown here.
        int32_t nGroupIdx = 0, nRemainSec = 0;
        K7DAziMgr::pUserData()->GetNextStayConnectReward(nGroupIdx, nRemainSec);
        SetTexts({{lbl_Lobby_StayConnected_Title, Say::TownGiftIn}});
        // A time already past shows as 0, not as a negative number.
        SetLabelText(lbl_Lobby_StayConnected_Time, Lang(Say::GiftSeconds, std::max(nRemainSec, 0)));
    }
};
WINDOW(UI_Lobby_StayConnected)
}
