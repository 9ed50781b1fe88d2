// Features that open at a battle stage, and the reward for coming there.
#pragma once
#include "rewards.h"

namespace InfozLib {
struct SystemOpenRewardInfo;
}

namespace Link {

struct SystemOpenRewardData {
    const InfozLib::SystemOpenRewardInfo* infoSystemOpenReward; // null: none
    explicit operator bool() const { return infoSystemOpenReward; }
    int32_t nOpenStage() const;
    const Text& szTitle() const;
    std::string szDesc() const;
    RewardList rewardz() const;
    bool bIsRewardAble() const;
    ERRCODE ReqRewardRecv(const std::function<void()>& taken);
};

struct SystemOpenRewardDataMgr {
    static SystemOpenRewardData Get(int32_t nTheBattleStage);
    static SystemOpenRewardData GetNext(int32_t nTheBeforeRecv); // the next to be announced after that stage
    static SystemOpenRewardData TryGetByUINotiPos(VDL_UINOTI_POS);
    static VDL_UINOTI_POS GetOpenUINotiPos(int32_t nTheBattleStage); // what opens there; 0: nothing
};
}
