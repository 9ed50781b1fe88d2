// The rewards that a table row names: kind, row and count in columns that end alike, such as nRewardType0,
// nRewardInfoIdx0 and nRewardCnt0.
#pragma once
#include "core/record.h"
#include "locator.h"
#include "records/rewards.h"

namespace Link {

using RewardList = List<Ptr<_EventRewardInfo>>;

// Slots of no kind are left out. nTheGrade is also the quality.
RewardList RewardsOf(const record::Info&, const Record& row, std::string_view szTheColumn, int32_t nTheGrade);

template <class Row> RewardList RewardsOf(const Row* row, int32_t nTheGrade = 1, std::string_view szTheColumn = "n") {
    return row ? RewardsOf(record::InfoOf<Row>(), *row, szTheColumn, nTheGrade) : RewardList{};
}

// Quests give only one. Null: none.
template <class Row> Ptr<_EventRewardInfo> FirstRewardOf(const Row* row) {
    auto rewardz = RewardsOf(row, 0);
    return rewardz.empty() ? nullptr : rewardz[0];
}

// Pays out what the player has earned. `taken` notes that it was, so that it is saved and never paid twice. If the bag
// is too small for it, nothing happens.
ERRCODE PayOut(const RewardList&, const std::function<void()>& taken);
}
