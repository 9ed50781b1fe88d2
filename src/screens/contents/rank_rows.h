// Who stands where in a dungeon or against a boss, and what the places earn.
#pragma once
#include "state/rewards.h"
#include "ui/ranking.h"

namespace KVR7 {
class UI_TimeBoss_Reward_ListItem;

// Its second look, UI_DragonRaid_Ranking_ListItem, has room for face and power.
class UI_Dungeon_Ranking_Listitem : public UI_Base {
    BOUND(Transform, trn_Mine);
    BOUND(UILabel, lbl_Name, lbl_Point, lbl_Power);
    BOUND(UITexture, txr_Portrait);
    SUB(UI_PlaceMark, m_pPlaceMark);

public:
    void SetRankPCInfo(const _RankPCInfo&);
    void SetMine(std::optional<int32_t> nTheRank, int64_t nThePoint); // the player's own; none: the web has not told
};
void ShowRanks(const SubList<UI_Dungeon_Ranking_Listitem>&, const UI_RankingPages::Rankz&);

class UI_TimeBoss_Reward_List : public UI_Base {
    SUB_LIST(UI_TimeBoss_Reward_ListItem, m_lstTimeBoss_Reward_ListItemz, "pref_TimeBoss_Reward_ListItem01..03");
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton);

public:
    bool m_bIsTimeBoss = false; // or else the dragon raid

private:
    void OnShow() override { m_pFrameWork_PageButton->SetNowPage(0, false); }
    void UpdateView_Main() override;
};
}
