// A reward for each of certain battle stages, once.
#pragma once
#include "records/hero_content.h"
#include "rewards.h"

namespace InfozLib {
struct BattleStageRewardInfo;
}

namespace Link {

struct VDLBattleStageRewardData {
    // The methods use this without a check, so it must not be null; TryGetRewardz() fills it from
    // the table.
    const InfozLib::BattleStageRewardInfo* infoStageReward;
    int32_t nBattleStage() const;
    QUEST_STATE nState() const;
    RewardList rewardz() const;
    ERRCODE ReqRewardRecv();
};

class VDLBattleStageRewardDataMgr {
public:
    static VDLBattleStageRewardDataMgr& Instance();

    Ptr<_VDL_BattleStageRewardSaveData> receivedStageData = Make<_VDL_BattleStageRewardSaveData>(); // the save's own

    std::vector<VDLBattleStageRewardData> TryGetRewardz() const; // by stage
    bool IsReceivedReward(int32_t nTheBattleStage) const {
        return receivedStageData->receivedStagez.get(nTheBattleStage);
    }
    // The key is the stage and not the row's index, so rows of one stage share one mark. Setting
    // it again changes nothing.
    void SetReceivedReward(int32_t nTheBattleStage) { receivedStageData->receivedStagez[nTheBattleStage] = true; }
};
}
