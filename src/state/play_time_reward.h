// Rewards for playing on: the first of a day at once, each further one some time after the one before.
#pragma once
#include "records/hero_content.h"
#include "rewards.h"

namespace InfozLib {
struct VDLTimeRewardInfo;
}

namespace Link {

struct VDLTimeRewardData {
    const InfozLib::VDLTimeRewardInfo* infoTimeReward; // null: none
    int32_t nIdx() const;
    QUEST_STATE nState() const;
    RewardList rewardz() const;
};

class VDLTimeRewardDataMgr {
public:
    static VDLTimeRewardDataMgr& Instance();

    Ptr<_VDL_TimeRewardSaveData> timeRewardSaveData = Make<_VDL_TimeRewardSaveData>(); // the save's own

    int32_t GetNextRewardIdx();
    VDLTimeRewardData NextReward();                       // without a row after the last one
    int32_t nNextRewardRemainSec();                       // 0 also after the last one
    std::vector<VDLTimeRewardData> TryGetRewardz() const; // in their order
    ERRCODE ReqRewardRecv();                              // the next one

private:
    _VDL_TimeRewardSaveData& Today(); // started anew if the day is over
};
}
