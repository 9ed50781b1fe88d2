/*
 * Draws the rows of a ranking and the list of what its places earn. SetRankPCInfo fills a row from
 * any entry; SetMine makes such an entry from the player's own data, sends it the same way and
 * then adjusts what a missing place needs. The reward list takes the places of either boss, sorts
 * them and pages them through its rows.
 */
#include "rank_rows.h"
#include "app/k7dazi_mgr.h"
#include "service/request.h"
#include "state/user_data.h"
#include "texts/contents.h"
#include "ui/widgets/icon_slot.h"

namespace KVR7 {
WINDOW(UI_Dungeon_Ranking_Listitem)
WINDOW(UI_TimeBoss_Reward_List)

void UI_Dungeon_Ranking_Listitem::SetRankPCInfo(const _RankPCInfo& rank) {
    m_pPlaceMark->SetRank(rank.nRanking);
    SetPlainText(lbl_Name, rank.szNickName);
    SetLabelText(lbl_Point, Amount(rank.nPoint));
    SetLabelText(lbl_Power, Lang(Say::PowerInRanks) + " " + Amount(rank.nTotalPower));
    SetTexture(txr_Portrait, PortraitOf(rank.nPlaneInfoIdx));
    SetActive(trn_Mine, rank.nPilotIdx == K7DAziMgr::pRequest()->nHeroNumber());
}

void UI_Dungeon_Ranking_Listitem::SetMine(std::optional<int32_t> nTheRank, int64_t nThePoint) {
    auto& my = *K7DAziMgr::pUserData();
    _RankPCInfo mine(*my.pcinfo, my.GetVDLTotalPower());
    // -1 stands for a place not told yet.
    mine.nRanking = nTheRank.value_or(-1);
    mine.nPoint = nThePoint;
    SetRankPCInfo(mine);
    // SetRankPCInfo decides this by comparing numbers; this row is the player's in any case.
    SetActive(trn_Mine, true);
    // Below place 1 the points give way to the text for that place, or to a question mark while no
    // answer has come.
    if (mine.nRanking < 1) SetLabelText(lbl_Point, nTheRank ? PlaceText(*nTheRank) : "?");
}

void ShowRanks(const SubList<UI_Dungeon_Ranking_Listitem>& rows, const UI_RankingPages::Rankz& rankz) {
    rows.Fill(rankz, [](auto& row, auto& pRank) { row.SetRankPCInfo(*pRank); });
}

// -- Rewards by place

class UI_TimeBoss_Reward_ListItem : public UI_Base {
    BOUND(UILabel, lbl_TimeBoss_Reward);
    SUB(UI_PlaceMark, m_pPlaceMark);
    SUB_LIST(UI_FrameWork_IconSlot, m_lstIconSlotz, "pref_FrameWork_IconSlot01..04");

public:
    int32_t m_nRank = -1;
    bool m_bIsLast = false; // it is for everyone behind, too
    RewardList m_lstRewardz;

private:
    void UpdateView_Main() override {
        m_pPlaceMark->SetRank(m_nRank);
        SetLabelText(lbl_TimeBoss_Reward, Lang(m_bIsLast ? Say::PlaceAndBelow : Say::PlaceForReward, m_nRank));
        ShowRewards(m_lstIconSlotz, m_lstRewardz);
    }
};
WINDOW(UI_TimeBoss_Reward_ListItem)

void UI_TimeBoss_Reward_List::UpdateView_Main() {
    auto& my = *K7DAziMgr::pUserData();
    const auto rewardz =
        m_bIsTimeBoss ? my.GetTimeBossData().TryGetRankReward() : my.GetDragonRaidData().TryGetRankReward();
    std::vector<int32_t> nRankz;
    for (auto& entry : rewardz) nRankz.push_back(entry.key);
    // The last key has to be the largest: with 1, 2 and 10, only 10 is shown as "and below".
    std::ranges::sort(nRankz);
    m_pFrameWork_PageButton->Fill(m_lstTimeBoss_Reward_ListItemz, nRankz, [&](auto& row, int32_t nRank) {
        row.m_nRank = nRank;
        row.m_bIsLast = nRank == nRankz.back();
        row.m_lstRewardz = rewardz.get(nRank);
    });
}
}
