// What the arena pays for a rank, once a day and again every few hours.
#pragma once
#include "rewards.h"

namespace Link {

struct VDLPVPRankRewardData {
    int32_t nIdx, nFromRank, nToRank, nRankName_Idx;
    RewardList rewardz;
};

struct VDLPVPRankRewardDataMgr { // in the order of nIdx
    static std::vector<VDLPVPRankRewardData> TryGetDailyRankReward();
    static std::vector<VDLPVPRankRewardData> TryGetTimeRankReward();
};
}
