/*
 * Builds the lists that the screens show by filtering whole table sheets anew on each call. Shop
 * lists go through GroupsWith and keep the order of the sheet, while the lists of quests,
 * challenges, areas and raids go through RowsWith, which also sorts. What comes back are pointers
 * to table rows, not copies. Without a manager the lists are empty.
 */
#include "k7dazi_mgr.h"
#include "records/pilot.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "tables/areas.h"
#include "tables/missions.h"
#include "tables/quests.h"
#include "tables/shop.h"

namespace KVR7 {

// -- The shop

static const ShopListInfo* FirstForSale(const After_ShopListInfoz& group) {
    // Empty entries and those not in use are skipped; null means that nothing in the group is on
    // sale.
    for (auto& [n, entry] : group._data)
        if (entry && entry->bUse) return entry.get();
    return nullptr;
}
static K7DAziMgr::ShopGroups GroupsWith(auto wanted) {
    K7DAziMgr::ShopGroups groups;
    if (K7DAziMgr::Instance())
        for (auto* group : Sheet<After_ShopListInfoz>())
            if (wanted(*group)) groups.push_back(group);
    return groups;
}

K7DAziMgr::ShopGroups K7DAziMgr::GetRecommandShopList() {
    return GroupsWith([](auto& group) {
        // The first entry on sale decides for the whole group. If it is of another type, a
        // recommended entry in second place does not bring the group in, unlike in GetShopList.
        auto* first = FirstForSale(group);
        return first && first->nShopType == Int(SHOP_TYPE::NORMAL_RECOMMAND);
    });
}
K7DAziMgr::ShopGroups K7DAziMgr::GetGachaShopList() {
    return GroupsWith([](auto& group) {
        auto* first = FirstForSale(group);
        return first && first->nShopType == Int(SHOP_TYPE::GACHA) && first->nListType == Int(SHOPLIST_TYPE::GACHA);
    });
}
K7DAziMgr::ShopGroups K7DAziMgr::GetShopList(SHOP_TYPE nTheShopType) {
    return GroupsWith([&](auto& group) {
        // One entry of the type that is in use is enough, wherever it stands in the group.
        return std::ranges::any_of(group._data, [&](auto& entry) {
            return entry.value && entry.value->bUse && entry.value->nShopType == Int(nTheShopType);
        });
    });
}

template <class Product> static void AddPackages(K7DAziMgr::ShopGroups& groups) {
    for (auto* product : Sheet<Product>()) {
        // A package that is not found still adds a null to the list, so callers must check each
        // group before use.
        groups.push_back(Sheet<After_ShopListInfoz>().Find(product->nPackageIdx));
        if (!groups.back()) DebugEx::LogWarning("Log TempAfter_ShopListInfoz == null [{0}]", product->nPackageIdx);
    }
}
K7DAziMgr::ShopGroups K7DAziMgr::GetIAPShopList(int32_t nTheSubTabIdx) {
    ShopGroups groups;
    if (!CheckInstance()) return groups;
    // Sub-tabs other than 0 and 1 give an empty list.
    if (nTheSubTabIdx == 0) AddPackages<IAP4CashInfo>(groups);
    if (nTheSubTabIdx == 1) AddPackages<IAP4GhemInfo>(groups);
    return groups;
}

// -- Quests, missions, challenges, raids

template <class Row> static std::vector<const Row*> RowsWith(auto wanted, auto order) {
    std::vector<const Row*> rows;
    if (K7DAziMgr::Instance())
        for (auto* row : Sheet<Row>())
            if (wanted(*row)) rows.push_back(row);
    // The sort is not stable, so rows with equal keys may come in any order; the quests end their
    // key with nIdx to settle ties.
    std::ranges::sort(rows, {}, order);
    return rows;
}

std::vector<const QuestSetupInfo*> K7DAziMgr::GetQuestList(int32_t nTheRecvPos) {
    constexpr int32_t kAhead = 10; // levels that a quest may be above the player
    auto* my = pUserData();
    if (!my) return {};
    return RowsWith<QuestSetupInfo>(
        [&](auto& quest) {
            // At level 25 quests up to minimum level 35 are listed. MIDDLE marks quests for both
            // sides, others need the player's nation.
            return quest.nRecvPos == nTheRecvPos && quest.nIsOnOff == 1 && quest.nMinLevel <= my->nLevel() + kAhead
                   && (quest.nNationCode == Int(NATION::MIDDLE) || quest.nNationCode == Int(GetNationCode()));
        },
        [&](auto* quest) { // rewards first, then what is to be done, then news; completed ones last
            // False sorts before true, hence the negations. A quest only in questdodic gives
            // (true, false, false) and comes before one in none of the three, (true, true, false).
            return std::tuple(!my->older->questcleardic.contains(quest->nIdx),
                              !my->older->questdodic.contains(quest->nIdx),
                              my->older->questcompletedic.contains(quest->nIdx), quest->nIdx);
        });
}
std::vector<const ChallengeInfo*> K7DAziMgr::GetChallengeList() {
    return RowsWith<ChallengeInfo>([](auto& row) { return row.nIdx != 0; }, &ChallengeInfo::nIdx);
}
std::vector<const AreaInfoz_Origin*> K7DAziMgr::GetMissionActList(int32_t nTheActIdx) {
    return RowsWith<AreaInfoz_Origin>([&](auto& row) { return row.nActIdx == nTheActIdx; }, &AreaInfoz_Origin::nStage);
}
std::vector<const RaidInfo*> K7DAziMgr::GetRaidList() {
    return RowsWith<RaidInfo>([](auto& row) { return row.nIdx != 0; }, [](auto* row) { return row->nIdx; });
}
}
