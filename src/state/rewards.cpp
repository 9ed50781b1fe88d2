/*
 * Finds the reward columns of a table row by name at run time, turns them into reward records, and
 * hands such a list to the player.
 */
#include "rewards.h"
#include "core/result_codes.h"
#include "user_data.h"

namespace Link {

RewardList RewardsOf(const record::Info& info, const Record& row, std::string_view szTheColumn, int32_t nTheGrade) {
    auto column = [&](std::string_view szName, std::string_view szSlot) {
        // The parts "n", "RewardType" and "0" together ask for nRewardType0; a sheet without that
        // column gives null.
        auto* member = info.Find(std::string(szTheColumn).append(szName).append(szSlot));
        return member ? static_cast<const int32_t*>(record::At(row, *member)) : nullptr;
    };
    RewardList rewardz;
    rewardz.clear();
    for (auto szSlot : {"", "0", "1", "2", "3", "4"}) {
        auto* nType = column("RewardType", szSlot);
        if (!nType || ToRewardType(*nType) == POST_TYPE::NONE) continue;
        auto* nInfoIdx = column("RewardInfoIdx", szSlot);
        if (!nInfoIdx) nInfoIdx = column("RewadInfoIdx", szSlot); // one sheet misspells it
        rewardz.push_back(Make<_EventRewardInfo>(ToRewardType(*nType), *nInfoIdx, *column("RewardCnt", szSlot),
                                                 nTheGrade, nTheGrade));
    }
    return rewardz;
}
ERRCODE PayOut(const RewardList& rewardz, const std::function<void()>& taken) {
    auto result = _::mydata->AddEventRewardz(rewardz);
    if (result == ERRCODE::SUCCESS) {
        // The mark comes before the save, so that the save holds it along with the rewards.
        taken();
        _::req->LocalSave();
    }
    // Sent after a refusal, too.
    _::req->SendLocalPilotRefresh();
    return result;
}
}
