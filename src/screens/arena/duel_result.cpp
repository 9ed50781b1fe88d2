// How a fight in the arena has ended, and who did what in it.
#include "core/result_codes.h"
#include "opponents.h"
#include "records/battle_participants.h"
#include "records/hero_messages.h"
#include "state/item_data.h"
#include "texts/account.h"
#include "texts/arena.h"
#include "texts/common.h"
#include "texts/contents.h"
#include "ui/popup.h"
#include "ui/widgets/icon_slot.h"
#include "ui/widgets/tabs.h"

namespace KVR7 {

// One fighter's row: name, portrait, value and a bar that sets the value against the greatest in
// the fight.
class UI_PVP_Result_ListItem : public UI_Base {
    BOUND(UILabel, lbl_PVP_Result_Name, lbl_PVP_Result_Value);
    BOUND(UISprite, spr_Share);
    BOUND(UITexture, txr_PVP_Result_Portrait);

public:
    struct Deed {
        std::string szName, szPortrait;
        // Damage dealt or life mended, depending on the tab for which the list was made.
        int32_t nValue;
    };
    void Set(const Deed& deed, int32_t nTheGreatest) {
        SetPlainText(lbl_PVP_Result_Name, deed.szName);
        SetTexture(txr_PVP_Result_Portrait, deed.szPortrait);
        SetLabelText(lbl_PVP_Result_Value, Amount(deed.nValue));
        // With 300 against a greatest value of 1200, the bar stands for a quarter.
        SetGauge(spr_Share, deed.nValue, nTheGreatest);
    }
};
WINDOW(UI_PVP_Result_ListItem)

class UI_PVP_Result_Popup : public UI_BasePopup<UI_PVP_Result_Popup> {
    BOUND(Transform, trn_PVP_Result_Win, trn_PVP_Result_Lose, trn_Effect);
    BOUND(UILabel, lbl_PVP_Result_My, lbl_PVP_Result_Enemy, lbl_PVP_Result_CountDown, lbl_PVP_Reward,
          lbl_PVP_Result_Ranking, lbl_PVP_Result_Ranking_Value, lbl_PVP_Result_Ranking_UP_Value,
          lbl_PVP_Result_Ranking_Lose);
    SUB(UI_FrameWork_MainTab, m_pFrameWork_MainTab);
    SUB_LIST(UI_PVP_Result_ListItem, m_lstMyz, "pref_PVP_Result_ListItem_My00..03");
    SUB_LIST(UI_PVP_Result_ListItem, m_lstEnemyz, "pref_PVP_Result_ListItem_Enemy00..03");
    SUB_LIST(UI_FrameWork_IconSlot, m_lstIconSlotz, "pref_FrameWork_IconSlot01..03");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Exit);

    using Deeds = std::vector<UI_PVP_Result_ListItem::Deed>;
    static constexpr int32_t kSecondsShown = 10;

    void FrameWorkInit() override {
        m_pFrameWork_MainTab->SetActiveCount(2);
        m_pFrameWork_MainTab->SetMainTabLabel({Say::DamageInDuel, Say::LifeMended});
        // The index passed in is ignored, because UpdateView_Main reads the selected tab from the
        // widget itself.
        m_pFrameWork_MainTab->SetCallBack([this](int32_t) { RefreshUI(); });
        m_pFrameWork_Button_TypeD_Exit->Set(Say::LeaveDuel, [this] { Hide(); });
    }

    void DoMsg(const BasePacket* pThePacket) override {
        auto* p = As<SM_VD_Req_PVPResult>(pThePacket);
        // A result with an error code is dropped without a word, and so is one that comes before
        // the window is ready.
        if (!p || p->nErrCode != ERRCODE::SUCCESS || !m_bIsReady) return;
        // The result is kept because the window is drawn from it again whenever the tab changes,
        // long after this message has been handled.
        m_SM_VD_Req_PVPResult = Keep(*p);
        // Each result opens on the damage, even if the last one was left on the other tab.
        m_pFrameWork_MainTab->SelectMainTab(0, false);
        Show();
        if (p->bIsWin)
            DoFx(trn_Effect);
        else
            SetActive(trn_Effect, false);
        // The window closes by itself when the time is up, with the same Hide as the exit button.
        CountDown(lbl_PVP_Result_CountDown, Say::ClosesIn, kSecondsShown, [this] { Hide(); });
    }

    // The hero, then the mercenaries that he had with him.
    static Deeds DeedsOf(const Ptr<_MissionPCInfo>& pSide, const Dict<ITEM_EQUIPPOS, int32_t>& nValuez) {
        using enum ITEM_EQUIPPOS;
        // A side without data gives an empty list, and so no rows.
        if (!pSide) return {};
        // The values are keyed by the place a fighter is equipped in, so the same key finds both
        // the mercenary and what he did. Empty places are skipped, which gives one to four entries
        // for the four rows of a side.
        Deeds deeds{{pSide->szNickName, PortraitOf(pSide->equippedCharacter()), nValuez.get(CHARACTER)}};
        for (auto nPos : {MERCENARY1, MERCENARY2, MERCENARY3})
            if (auto pInfo = pSide->GetEquippedItem<_MercenaryItemInfo>(nPos)) {
                const MercenaryData mercenary(pInfo);
                deeds.push_back({mercenary.szName(), mercenary.szIconName(), nValuez.get(nPos)});
            }
        return deeds;
    }

    void UpdateView_Main() override {
        // A refresh may come before the first result has been kept.
        if (!m_SM_VD_Req_PVPResult) return;
        auto& fight = *m_SM_VD_Req_PVPResult;
        SetTitle(fight.bIsWin ? Say::DuelWon : Say::DuelLost);
        SetTexts({{lbl_PVP_Result_My, Say::DuelYou},
                  {lbl_PVP_Result_Enemy, Say::DuelThem},
                  {lbl_PVP_Result_Ranking, Say::PlaceAfterDuel},
                  {lbl_PVP_Result_Ranking_Lose, fight.nMyRank < 1 ? Say::NotInRankingYet : Say::YouKeepYourPlace}});
        SetActive(trn_PVP_Result_Win, fight.bIsWin);
        SetActive(trn_PVP_Result_Lose, !fight.bIsWin);
        // A smaller rank is better, so from 12 to 9 is a climb of 3 and shows "+3". Coming in at 5
        // from -1 gives -6, and that, like an unchanged rank, leaves the label empty.
        const int32_t nClimb = fight.nMyRank < 1 ? 0 : fight.nMyBeforeRank - fight.nMyRank; // rank -1 is no place
        SetLabelText(lbl_PVP_Result_Ranking_Value, PlaceText(fight.nMyRank));
        SetLabelText(lbl_PVP_Result_Ranking_UP_Value, nClimb > 0 ? Format("+{0}", nClimb) : "");
        SetLabelText(lbl_PVP_Reward, fight.rewardz.empty() ? "" : Lang(Say::RingReward));
        ShowRewards(m_lstIconSlotz, fight.rewardz);

        // The first tab shows damage, the other healing. Both sides switch together, so like is
        // compared with like.
        const bool bIsDamage = m_pFrameWork_MainTab->m_nSelectedIdx == 0;
        const Deeds mine = DeedsOf(fight.myMissionPCInfo, bIsDamage ? fight.nMyAttackDemagez : fight.nMyHealz),
                    theirs =
                        DeedsOf(fight.enemyMissionPCInfo, bIsDamage ? fight.nEnemyAttackDemagez : fight.nEnemyHealz);
        // Taken over both sides, not one by one, so that bars of equal length mean equal values
        // across the two columns.
        int32_t nGreatest = 0;
        for (auto* pSide : {&mine, &theirs})
            for (auto& deed : *pSide) nGreatest = std::max(nGreatest, deed.nValue);
        auto fill = [&](auto& row, auto& deed) { row.Set(deed, nGreatest); };
        m_lstMyz.Fill(mine, fill);
        m_lstEnemyz.Fill(theirs, fill);
    }

    // Null until the first successful result, then replaced by each later one.
    Ptr<SM_VD_Req_PVPResult> m_SM_VD_Req_PVPResult;
};
WINDOW(UI_PVP_Result_Popup)
}
