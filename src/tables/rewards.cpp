/*
 * Passes the record types of rewards.h to RECORD_TABLES; of the groupings, After_RewardInfoz holds
 * a List and the others Dicts.
 */
#include "rewards.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(VDLTimeRewardInfo, HotTimeRewardInfo, VIPRewardInfo, FirstChargeRewardInfo, MovieAdRewardInfo);
RECORD_TABLES(MembershipDailyRewardInfo, RewardStayConnectedInfo, After_RewardStayConnectedInfoz, RewardInfo);
RECORD_TABLES(After_RewardInfoz, RewardProbabilityInfo, After_RewardProbabilityInfoz, IdleRewardInfo);
RECORD_TABLES(After_IdleRewardInfoz);

}
