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
    explicit operator bool() const { return infoTimeReward; }
    int32_t nIdx() const;
    QUEST_STATE nState() const;
    RewardList rewardz() const;
    ERRCODE ReqRewardRecv() const; // FAIL unless it is the next one
};

class VDLTimeRewardDataMgr {
public:
    static VDLTimeRewardDataMgr& Instance();

    Ptr<_VDL_TimeRewardSaveData> timeRewardSaveData = Make<_VDL_TimeRewardSaveData>(); // the save's own

    std::vector<VDLTimeRewardData> TryGetRewardz() const; // in their order
    VDLTimeRewardData NextReward();                       // today; none after the last one
    int32_t nNextRewardRemainSec();
    ERRCODE ReqRewardRecv(); // the next one

private:
    _VDL_TimeRewardSaveData& Today(); // started anew if the day is over
};
}
