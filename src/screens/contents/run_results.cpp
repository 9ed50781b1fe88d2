// How a run stands while it lasts, and how it has ended.
#include "core/result_codes.h"
#include "rank_rows.h"
#include "records/hero_messages.h"
#include "records/pilot.h"
#include "tables/dungeons.h"
#include "tables/infoz_mgr.h"
#include "texts/account.h"
#include "texts/battle.h"
#include "texts/contents.h"
#include "ui/popup.h"
#include "ui/widgets/icon_slot.h"

namespace KVR7 {

// Ends a run in a dungeon, against a world boss or the dragon: what it brought, the best five, and ten seconds to look.
class UI_Dungeon_Result_Popup : public UI_BasePopup<UI_Dungeon_Result_Popup> {
    BOUND(Transform, trn_Dungeon_Reward_Item, trn_Dungeon_Reward_Boss_Notice, trn_Waiting, trn_Mine, trn_Effect);
    BOUND(UILabel, lbl_Dungeon_Ranking_Title, lbl_Dungeon_Ranking_Name, lbl_Dungeon_Ranking_Damage, lbl_NoRanking,
          lbl_Tally, lbl_Dungeon_Reward_CountDown, lbl_Dungeon_Reward_Add, lbl_Dungeon_Reward_Accumulate,
          lbl_Dungeon_Reward_Boss_Notice);
    SUB_LIST(UI_Dungeon_Ranking_Listitem, m_lstDungeon_Rankingz, "pref_Dungeon_Ranking_Listitem00..04");
    SUB(UI_Dungeon_Ranking_Listitem, m_pMyRank);
    SUB_LIST(UI_FrameWork_IconSlot, m_lstIconSlotz, "pref_FrameWork_IconSlot01..03");
    SUB_LIST(UI_FrameWork_IconSlot, m_lstIconSlotAddz, "pref_FrameWork_IconSlot01..03_Add");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Exit);

    // The first is how long the window stays open, the second how long it waits for the ranking
    // before it says that none came. The wait must stay the shorter one, or the window closes
    // before that note is seen; with 10 and 3 the note has seven seconds.
    static constexpr int32_t kSecondsShown = 10, kSecondsForTheWeb = 3;

    void FrameWorkInit() override {
        SetTitle(Say::BackInOnePiece);
        m_pFrameWork_Button_TypeD_Exit->Set(Say::LeaveRun, [this] { Hide(); });
    }

    // Two messages feed this window, and the order matters. A successful result opens it and
    // starts both timers; a ranking is kept only when it fits the result already held, and then
    // fills in the rest of the view.
    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<SM_VD_Req_DungeonResult>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS) {
            m_SM_VD_Req_DungeonResult = Keep(*p);
            // The ranking of the run before has to go before Show, or it would stand under the new
            // result until its own ranking arrives.
            m_SM_VD_Req_DungeonTopRank = nullptr;
            m_bIsWebSilent = false;
            Show();
            DoFx(trn_Effect);
            CountDown(lbl_Dungeon_Reward_CountDown, Say::ClosesIn, kSecondsShown, [this] { Hide(); });
            // The timer only sets a flag and redraws. If the ranking is there by now, the flag
            // changes nothing, because the view tests for the ranking as well; a ranking that
            // comes later still takes the place of the note.
            After(kSecondsForTheWeb, [this] {
                m_bIsWebSilent = true;
                RefreshUI();
            });
        }
        if (auto* p = As<SM_VD_Req_DungeonTopRank>(pThePacket);
            p && p->nErrCode == ERRCODE::SUCCESS && IsOfThisRun(*p)) {
            m_SM_VD_Req_DungeonTopRank = Keep(*p);
            m_bNeedRefresh = true;
        }
    }
    // With no result held, no ranking fits. The index alone is not enough: after an ordinary run
    // in dungeon 3, a ranking with index 3 and bIsBossDungeon set is turned away. A dragon raid
    // counts as a boss here, so its ranking must carry that flag too.
    bool IsOfThisRun(const SM_VD_Req_DungeonTopRank& top) const {
        auto& pRun = m_SM_VD_Req_DungeonResult;
        return pRun && top.nDungeonIdx == pRun->nDungeonIdx
               && top.bIsBossDungeon == (pRun->bIsBossDungeon || pRun->bIsDragonRaid);
    }

    void UpdateView_Main() override {
        if (!m_SM_VD_Req_DungeonResult) return;
        auto& run = *m_SM_VD_Req_DungeonResult;
        // Bosses and the dragon share one path: a notice stands in place of the reward panel, and
        // their index is not looked up among the ordinary dungeons.
        const bool bIsPaidByPost = run.bIsBossDungeon || run.bIsDragonRaid;
        auto* pDungeon = bIsPaidByPost ? nullptr : Infoz<DungeonInfo>(run.nDungeonIdx);
        // Without a dungeon record, as for bosses, the dragon or an unknown index, the run is
        // scored by damage.
        const auto nScore = pDungeon ? VDL_DUNGEON_SCORETYPE(pDungeon->nScoreType) : VDL_DUNGEON_SCORETYPE::ATKDMG;
        const bool bIsDamage = nScore == VDL_DUNGEON_SCORETYPE::ATKDMG;
        SetTexts({{lbl_Dungeon_Ranking_Title, Say::PlaceInRanks},
                  {lbl_Dungeon_Ranking_Name, Say::NameInRun},
                  {lbl_Dungeon_Ranking_Damage, bIsDamage                                ? Say::DamageInRun
                                               : nScore == VDL_DUNGEON_SCORETYPE::STAGE ? Say::DepthInRun
                                                                                        : Say::FelledInRun},
                  {lbl_Dungeon_Reward_Accumulate, Say::HaulOfRun},
                  {lbl_Dungeon_Reward_Boss_Notice,
                   run.bIsDragonRaid ? Say::HuntEndsAtMidnight : Say::EverybodyWhoHitShares}});
        // This has two cases where the column title above has three: a STAGE run is titled by
        // depth, but its tally still counts the monsters felled.
        SetLabelText(lbl_Tally, bIsDamage ? Lang(Say::DamageDealt, Amount(run.nTotalAttackDemage))
                                          : Lang(Say::MonstersFelled, Amount(run.nKillCnt)));
        SetActive(trn_Dungeon_Reward_Boss_Notice, bIsPaidByPost);
        SetActive(trn_Dungeon_Reward_Item, !bIsPaidByPost);
        ShowRewards(m_lstIconSlotz, run.rewardz);
        ShowRewards(m_lstIconSlotAddz, run.plusRewardz);
        SetLabelText(lbl_Dungeon_Reward_Add, run.plusRewardz.empty() ? "" : Lang(Say::ExtraHaul));

        auto& pTop = m_SM_VD_Req_DungeonTopRank;
        // Until a ranking is held, the rows get an empty list instead of being skipped, so they
        // are not left with the names of an earlier run.
        ShowRanks(m_lstDungeon_Rankingz, pTop ? pTop->rankz : UI_RankingPages::Rankz());
        if (pTop) m_pMyRank->SetMine(pTop->nMyRank, pTop->nMyBestScore);
        // One of three things shows: the player's own row once the ranking is held, the waiting
        // sign during the first three seconds without it, or the note after that.
        SetActive(trn_Mine, bool(pTop));
        SetActive(trn_Waiting, !pTop && !m_bIsWebSilent);
        SetLabelText(lbl_NoRanking, !pTop && m_bIsWebSilent ? Lang(Say::RankingOutOfReach) : "");
    }

    // Null until the first successful result; UpdateView_Main draws nothing before then. Each new
    // result replaces it.
    Ptr<SM_VD_Req_DungeonResult> m_SM_VD_Req_DungeonResult;
    Ptr<SM_VD_Req_DungeonTopRank> m_SM_VD_Req_DungeonTopRank; // always comes after it, if the web answers
    bool m_bIsWebSilent = false;
};
WINDOW(UI_Dungeon_Result_Popup)

// Who has hit a shared boss hardest so far. It keeps up with every fight, but no screen shows it.
class UI_BossDungeon_Menu : public UI_Base {
    BOUND(UILabel, lbl_Boss_HP, lbl_Boss_Ranking_Ranking, lbl_Boss_Ranking_Damage, lbl_Boss_Ranking_Name,
          lbl_Boss_Ranking_Notice, lbl_TimeBoss_Time);
    SUB_LIST(UI_Dungeon_Ranking_Listitem, m_lstDungeon_Rankingz, "pref_Dungeon_Ranking_Listitem00..03");
    // The fifth row is apart from the four above it because it holds the player's own rank, not
    // the next one in the list.
    SUB(UI_Dungeon_Ranking_Listitem, m_pDungeon_Ranking_Listitem04);

    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<SM_VD_Msg_BossDungeonLiveInfo>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS) {
            // Each packet replaces the one before as a whole, so the view needs no merging and a
            // failed packet leaves the last good standing in place.
            m_SM_VD_Msg_BossDungeonLiveInfo = Keep(*p);
            m_bNeedRefresh = true;
        }
    }
    void UpdateView_Main() override {
        if (!m_SM_VD_Msg_BossDungeonLiveInfo) return;
        auto& live = *m_SM_VD_Msg_BossDungeonLiveInfo;
        SetTexts({{lbl_Boss_HP, Say::BossLife},
                  {lbl_Boss_Ranking_Ranking, Say::PlaceInRanks},
                  {lbl_Boss_Ranking_Damage, Say::DamageInRun},
                  {lbl_Boss_Ranking_Name, Say::NameInRun},
                  {lbl_Boss_Ranking_Notice, Say::RankingWrittenWhenItFalls}});
        SetLabelText(lbl_TimeBoss_Time, "");
        ShowRanks(m_lstDungeon_Rankingz, live.liveRankz);
        // The packet may come without a rank for the player, so the pointer is tested before the
        // row is filled.
        if (live.myRank) m_pDungeon_Ranking_Listitem04->SetRankPCInfo(*live.myRank);
    }

    Ptr<SM_VD_Msg_BossDungeonLiveInfo> m_SM_VD_Msg_BossDungeonLiveInfo;
};
WINDOW(UI_BossDungeon_Menu)
}
