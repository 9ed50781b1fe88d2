/*
 * Hands out the day's timed rewards one after another. The save holds just the last index taken
 * and when; Today() resets both when the day changes, and the next reward, its remaining wait and
 * each row's state are worked out from them on every call. Nothing runs in the background, so the
 * reset happens on the first call that reads the day.
 */
#include "play_time_reward.h"
#include "core/numbers.h"
#include "core/result_codes.h"
#include "data.h"
#include "tables/infoz_mgr.h"
#include "tables/rewards.h"
#include "util.h"

namespace Link {
using namespace InfozLib;

int32_t VDLTimeRewardData::nIdx() const { return infoTimeReward ? infoTimeReward->nIdx : 0; }

// With index 1 taken last, the next is 2: row 1 is COMPLETE, row 2 is CLEAR once its wait is over
// and RECV before, row 3 is RECV. When no next row is left, all are COMPLETE.
QUEST_STATE VDLTimeRewardData::nState() const {
    auto& rewards = VDLTimeRewardDataMgr::Instance();
    auto next = rewards.NextReward();
    if (!next || nIdx() < next.nIdx()) return QUEST_STATE::COMPLETE;
    return nIdx() == next.nIdx() && !rewards.nNextRewardRemainSec() ? QUEST_STATE::CLEAR : QUEST_STATE::RECV;
}

RewardList VDLTimeRewardData::rewardz() const {
    auto rewardz = RewardsOf(infoTimeReward);
    EraseIf(rewardz, [](auto& reward) { return reward->nRewardType == POST_TYPE::MSG; });
    return rewardz;
}

ERRCODE VDLTimeRewardData::ReqRewardRecv() const {
    auto& rewards = VDLTimeRewardDataMgr::Instance();
    return infoTimeReward == rewards.NextReward().infoTimeReward ? rewards.ReqRewardRecv() : ERRCODE::FAIL;
}

VDLTimeRewardDataMgr& VDLTimeRewardDataMgr::Instance() { return _::data->timeReward; }

_VDL_TimeRewardSaveData& VDLTimeRewardDataMgr::Today() {
    auto& day = *timeRewardSaveData;
    if (auto nToday = K7DAzi::Util::Today(); day.nDayOfYear != nToday) {
        day.nDayOfYear = nToday;
        // NextReward adds one, so -1 makes index 0 the first of the day.
        day.nLastRecvIdx = -1;
        day.nLastRecvEpoch = 0;
    }
    return day;
}

VDLTimeRewardData VDLTimeRewardDataMgr::NextReward() {
    return {Sheet<VDLTimeRewardInfo>().Find(Today().nLastRecvIdx + 1)};
}

int32_t VDLTimeRewardDataMgr::nNextRewardRemainSec() {
    auto nLastRecvEpoch = Today().nLastRecvEpoch;
    auto next = NextReward();
    // Zero for two cases: nothing taken yet today, so no wait, and nothing left to take. Callers
    // tell them apart by NextReward.
    if (!nLastRecvEpoch || !next) return 0;
    return K7DAzi::Util::SecondsUntil(nLastRecvEpoch + next.infoTimeReward->nCoolTimeSec);
}

std::vector<VDLTimeRewardData> VDLTimeRewardDataMgr::TryGetRewardz() const {
    std::vector<VDLTimeRewardData> rewards;
    for (auto* row : Sheet<VDLTimeRewardInfo>()) rewards.push_back({row});
    std::stable_sort(rewards.begin(), rewards.end(), [](auto& a, auto& b) { return a.nIdx() < b.nIdx(); });
    return rewards;
}

ERRCODE VDLTimeRewardDataMgr::ReqRewardRecv() {
    auto next = NextReward();
    if (!next) return ERRCODE::FAIL;
    if (nNextRewardRemainSec() > 0) return ERRCODE::FAIL_WAIT;
    // Index and time must change together: the index selects the following reward, the time starts
    // its wait.
    return PayOut(next.rewardz(), [&] {
        Today().nLastRecvIdx = next.nIdx();
        Today().nLastRecvEpoch = K7DAzi::Util::NowEpoch();
    });
}
}
