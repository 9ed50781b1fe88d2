/*
 * Derives the state of each battle stage's reward from the current stage and the save's marks, and
 * pays it. No state is stored except the mark of a received reward, so every question is answered
 * anew from the two.
 */
#include "battle_stage_reward.h"
#include "core/result_codes.h"
#include "data.h"
#include "tables/infoz_mgr.h"
#include "tables/missions.h"
#include "user_data.h"

namespace Link {
using namespace InfozLib;

int32_t VDLBattleStageRewardData::nBattleStage() const { return infoStageReward->nStage; }

QUEST_STATE VDLBattleStageRewardData::nState() const {
    // The stage itself is enough: for a row of stage 50, 49 still gives RECV, while 50 gives CLEAR
    // until the mark is set.
    if (_::nBattleStage() < nBattleStage()) return QUEST_STATE::RECV;
    return VDLBattleStageRewardDataMgr::Instance().IsReceivedReward(nBattleStage()) ? QUEST_STATE::COMPLETE
                                                                                    : QUEST_STATE::CLEAR;
}

RewardList VDLBattleStageRewardData::rewardz() const { return RewardsOf(infoStageReward); }

ERRCODE VDLBattleStageRewardData::ReqRewardRecv() {
    if (nState() != QUEST_STATE::CLEAR) return ERRCODE::FAIL;
    if (_::mydata->isInventoryFull()) return ERRCODE::FAIL_INVENTORYFULL;
    // The mark that turns CLEAR into COMPLETE is set only in this callback.
    return PayOut(rewardz(), [this] { VDLBattleStageRewardDataMgr::Instance().SetReceivedReward(nBattleStage()); });
}

VDLBattleStageRewardDataMgr& VDLBattleStageRewardDataMgr::Instance() { return _::data->battleStageReward; }

std::vector<VDLBattleStageRewardData> VDLBattleStageRewardDataMgr::TryGetRewardz() const {
    std::vector<VDLBattleStageRewardData> rewards;
    for (auto* row : Sheet<BattleStageRewardInfo>()) rewards.push_back({row});
    // Rows of the same stage keep the order of the table.
    std::stable_sort(rewards.begin(), rewards.end(),
                     [](auto& a, auto& b) { return a.nBattleStage() < b.nBattleStage(); });
    return rewards;
}
}
