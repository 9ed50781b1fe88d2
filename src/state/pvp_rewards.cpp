/*
 * Turns the daily and the timed arena reward tables into lists of rank ranges with their rewards,
 * built anew on each call.
 */
#include "pvp_rewards.h"
#include "tables/infoz_mgr.h"
#include "tables/pvp.h"

namespace Link {
using namespace InfozLib;

// Works for any row type with these four fields that RewardsOf accepts, so both tables must keep
// the same field names.
template <class Row> static std::vector<VDLPVPRankRewardData> Ranks() {
    std::vector<VDLPVPRankRewardData> ranks;
    for (auto* row : Sheet<Row>())
        ranks.push_back({row->nIdx, row->nFromRank, row->nToRank, row->nRankName_Idx, RewardsOf(row)});
    std::stable_sort(ranks.begin(), ranks.end(), [](auto& a, auto& b) { return a.nIdx < b.nIdx; });
    return ranks;
}

std::vector<VDLPVPRankRewardData> VDLPVPRankRewardDataMgr::TryGetDailyRankReward() {
    return Ranks<VDLPVPDailyRewardInfo>();
}
std::vector<VDLPVPRankRewardData> VDLPVPRankRewardDataMgr::TryGetTimeRankReward() {
    return Ranks<VDLPVPTimeRewardInfo>();
}
}
