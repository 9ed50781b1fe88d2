#include "rewards.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(RewardInfo, RewardProbabilityInfo, RewardStayConnectedInfo, IdleRewardInfo, After_RewardInfoz);
RECORD_TABLES(After_RewardProbabilityInfoz, After_RewardStayConnectedInfoz, After_IdleRewardInfoz, VDLTimeRewardInfo);
RECORD_TABLES(HotTimeRewardInfo, MembershipDailyRewardInfo, VIPRewardInfo, FirstChargeRewardInfo, MovieAdRewardInfo);

}
