// The older game's lobby: what each hour of staying brings, and how long it is to the next.
#include "app/k7dazi_mgr.h"
#include "app/messages/contents.h"
#include "app/msg_mgr.h"
#include "state/user_data.h"
#include "tables/rewards.h"
#include "texts/common.h"
#include "texts/town.h"
#include "ui/popup.h"
#include "ui/widgets/icon_slot.h"

namespace KVR7 {

class UI_StayConnected_Detail_Popup : public UI_BasePopup<UI_StayConnected_Detail_Popup> {
    BOUND(UILabel, lbl_StayConnected_ItemContext, lbl_StayConnected_GiveNext, lbl_StayConnected_GiveNext_Time);
    BOUND_LIST(UILabel, m_lstGroupz, "lbl_StayConnected_ItemGroup01..04");
    BOUND_LIST(UILabel, m_lstValuez, "lbl_StayConnected_ItemValue00..15");
    SUB_LIST(UI_FrameWork_IconSlot, m_lstIconz, "pref_FrameWork_IconSlot00..15");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC);
    // The grid has 4 * 4 = 16 places, which must agree with the sixteen values and icons bound
    // above.
    static constexpr size_t kSide = 4; // groups, and rewards in each

    void FrameWorkInit() override {
        SetTitle(Say::StayingInTown);
        m_pFrameWork_Button_TypeC->Set(Say::AllRight, [this] { Hide(); });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (As<_Msg4Client_UI_StayConnected_Detail_Popup>(pThePacket)) Show();
    }
    void OnShow() override {
        _MsgMgr::ReqEventList();
        // The repeated refresh is what makes the countdown move, since UpdateView_Main asks for
        // the remaining seconds anew.
        Every(1, [this] { RefreshUI(); });
    }

    void UpdateView_Main() override {
        int32_t nGroup = 0, nRemainSec = 0;
        // Both numbers are filled in by the call; the group serves just for the warning below.
        K7DAziMgr::pUserData()->GetNextStayConnectReward(nGroup, nRemainSec);
        SetLabelText(lbl_StayConnected_GiveNext_Time, Lang(Say::GiftSeconds, nRemainSec));
        SetTexts({{lbl_StayConnected_GiveNext, Say::NextGiftIn},
                  {lbl_StayConnected_ItemContext, Say::WhoeverStaysGetsGifts}});
        // The headings are consecutive texts counted up from FirstGift, so those entries must stay
        // next to one another in the text table.
        for (int32_t nText = Say::FirstGift; auto& pLabel : m_lstGroupz) SetTexts({{pLabel, nText++}});

        auto* pRewardz = Sheet<After_RewardStayConnectedInfoz>().Find(1);
        // Without the table the texts above are already up to date, while the icons and amounts
        // keep what they had.
        if (!pRewardz) return DebugEx::LogWarning("Err~~!! TempRewardStayConnectedInfoz == null [{0}]", nGroup);
        std::array<const RewardStayConnectedInfo*, kSide * kSide> rewardz{};
        for (size_t g = 0; auto& [nGroupIdx, rows] : pRewardz->_data) {
            for (size_t s = 0; auto& [nListIdx, pRow] : rows)
                if (g < kSide && s < kSide) rewardz[g * kSide + s++] = pRow.get();
            ++g;
        }
        for (size_t i = 0; i < rewardz.size(); ++i) {
            constexpr int32_t kItem = 10, kGhem = 20, kExp = 26;
            // A place with no reward gets type 0, which matches none of the three kinds, so the
            // reads of rewardz[i] below happen just where there is one.
            const int32_t nType = rewardz[i] ? rewardz[i]->nRewardType : 0;
            const bool bIsAmount = nType == kGhem || nType == kExp;
            SetLabelText(m_lstValuez[i], bIsAmount ? Amount(rewardz[i]->nCnt) : "");
            if (bIsAmount)
                m_lstIconz[i]->SetIcon(nType == kGhem ? "Icon_Gham(L)" : "item_icon_EXP");
            else
                m_lstIconz[i]->SetItemIcon(nType == kItem ? rewardz[i]->nInfoIdx : -1);
        }
    }
};
WINDOW(UI_StayConnected_Detail_Popup)
}
