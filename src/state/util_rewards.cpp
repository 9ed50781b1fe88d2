// What dungeons, the arena, the shop and events give.
#include "core/codes.h"
#include "core/numbers.h"
#include "core/text.h"
#include "data.h"
#include "formulas/item_calc_vdl.h"
#include "tables/dungeons.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/pvp.h"
#include "tables/rewards.h"
#include "tables/shop.h"
#include "user_data.h"
#include "util.h"
#include <numeric>

namespace K7DAzi::Util {
using namespace InfozLib;
using namespace _MissionLib;
using Link::_;

// A dropped entry moves the later ones up, so positions in two lists match only if nothing was
// dropped from either.
static std::vector<int32_t> Numbers(std::string_view szTheList) { // what is no number stays out
    std::vector<int32_t> all;
    for (auto& part : Split(szTheList, ','))
        if (auto n = ParseNumber<int32_t>(part)) all.push_back(*n);
    return all;
}

bool TryGetVDLDungeonItemReward(int32_t nTheDungeonIdx, int32_t& nOutItemInfoIdx, int32_t& nOutCnt) {
    nOutItemInfoIdx = nOutCnt = 0;
    auto* dungeon = Infoz<DungeonInfo>(nTheDungeonIdx);
    if (!dungeon) return false;
    auto itemz = Numbers(dungeon->szRewardItemInfoIdxz), weightz = Numbers(dungeon->szRewardPercent);
    if (itemz.empty()) return false;
    // Lists of different length can't be paired, so every item gets the same chance. Three items
    // with weights "50,x,20" leave two numbers, and each item is then drawn one time in three.
    if (weightz.size() != itemz.size()) weightz.assign(itemz.size(), 1);
    auto nLeft = GetRandom(1, std::accumulate(weightz.begin(), weightz.end(), 0));
    // The item is noted before its weight is taken off, so the one that uses up the roll stays.
    // With weights 50, 30, 20 and a roll of 60, the first leaves 10 and the second -20: the second
    // item is it.
    for (size_t i = 0; i < itemz.size() && nLeft > 0; nLeft -= weightz[i++]) nOutItemInfoIdx = itemz[i];

    // Each full 100 percent of bonus is one piece more, the rest a chance for another.
    auto* pc = _::mypcinfo();
    auto fBonus = pc ? ItemCalc_VDL::CalcDungeonRewardBonus(nTheDungeonIdx, pc->dicEquipped) : 1;
    // The event multiplies the player's bonus: 1.5 times 2 is 3, which makes 200 percent of bonus.
    if (_::data) fBonus *= _::data->eventlistdata.GetDungeonRewardEventValue(nTheDungeonIdx);
    // A factor below 1 counts as no bonus, so at least one piece is given.
    auto nBonusPercent = std::max(Trunc((fBonus - 1) * 100), 0);
    // 250 percent gives 1 + 2 pieces, and one more on a roll of 50 or less. A rest of 0 never
    // wins, because the roll starts at 1.
    nOutCnt = 1 + nBonusPercent / 100 + (nBonusPercent % 100 >= GetRandom(1, 100));
    return true;
}

// The row for a rank; `nWithout` is the first row for those without one.
template <class Row> static bool RankReward(int32_t nTheRank, RewardList& OutRewardz, auto isWithoutRank) {
    const Row *found = nullptr, *without = nullptr;
    for (auto* row : Sheet<Row>()) {
        // Where ranges overlap, the earlier row of the sheet wins. A row that holds the rank goes
        // before the fallback, wherever the two stand.
        if (!found && row->nFromRank <= nTheRank && nTheRank <= row->nToRank) found = row;
        if (!without && isWithoutRank(*row)) without = row;
    }
    OutRewardz = Link::RewardsOf(found ? found : without);
    return found || without;
}

// The fallback is the row from -1 to -1, so a rank that no range covers gets the same reward as
// having no rank.
bool TryGetVDLPVPDailyReward(int32_t nTheRank, RewardList& OutRewardz) {
    return RankReward<VDLPVPDailyRewardInfo>(nTheRank, OutRewardz,
                                             [](auto& row) { return row.nFromRank == -1 && row.nToRank == -1; });
}
bool TryGetVDLPVPTimeReward(int32_t nTheRank, RewardList& OutRewardz) {
    // The test looks at the asked rank and not at the row: for -1 the first row of the sheet is
    // the fallback, while a rank outside all ranges gets nothing and false.
    return RankReward<VDLPVPTimeRewardInfo>(nTheRank, OutRewardz, [&](auto&) { return nTheRank == -1; });
}

// Rows with class -1 are for everyone. Until there is user data only those are given, and the
// result is false if no row fits.
bool TryGetFirstChargeRewardz(RewardList& OutRewardz) {
    OutRewardz.clear();
    for (auto* row : Sheet<FirstChargeRewardInfo>())
        if (row->nClass == -1 || (_::mydata && row->nClass == Int(_::mydata->GetCharacterClass())))
            OutRewardz.push_back(Make<_EventRewardInfo>(ToRewardType(row->nRewardType), row->nRewardInfoIdx,
                                                        row->nRewardCnt, row->nGrade, 1));
    return !OutRewardz.empty();
}

// -- The shop

bool CheckShopListBuyAble(const ShopListInfo& offer) {
    auto* heading = Infoz<ShopListInfo>(offer.nIdx);
    auto* group = heading ? Infoz<After_ShopListInfoz>(offer.nShopInfoIdx) : nullptr;
    // An offer needs its own row and its group in the tables; anything but a package is then
    // buyable without a look at its contents.
    if (!group || offer.nListType != Int(SHOPLIST_TYPE::PACKAGE)) return group;
    // One airplane the player already has is enough to close the whole package. Without user data
    // none counts as owned.
    return std::ranges::none_of(group->_data, [](auto& i) {
        return i.value->nItemType == GACHAITEM_TYPE::AIRPLANE && _::mydata
               && _::mydata->GetPlaneItemInfoByInfoIdx(i.value->nItemInfoIdx);
    });
}

// Goes from the step to the sale, on to its product and then to the package. If a link is missing
// the result is false, with both outputs already emptied.
bool TryGetLimitedSaleItemInfoz(int32_t nTheStep, std::vector<Link::ItemData>& OutItemz,
                                Link::MercenaryData& OutMercenary) {
    OutItemz.clear();
    OutMercenary = Link::MercenaryData();
    auto* sale = Infoz<Limited_ItemInfo>(nTheStep);
    auto* product = sale ? Infoz<IAP4CashInfo>(sale->nIAPInfoIdx) : nullptr;
    auto* package = product ? Infoz<After_ShopListInfoz>(product->nPackageIdx) : nullptr;
    if (!package) return false;
    std::vector<const ShopListInfo*> offers;
    for (auto& [nIdx, offer] : package->_data) offers.push_back(offer.get());
    // The package is ordered by its keys, so nSortIdx has to be applied here; equal values keep
    // the order they had.
    std::ranges::stable_sort(offers, {}, &ShopListInfo::nSortIdx);
    // There is room for one mercenary only: the first in sorted order goes to OutMercenary, and a
    // further one is listed among the items.
    for (auto* offer : offers)
        if (offer->nItemType == GACHAITEM_TYPE::MERCENARY && !OutMercenary)
            OutMercenary = Link::MercenaryData::Create(offer->nItemInfoIdx);
        else
            OutItemz.push_back(Link::ItemData::Create(*offer));
    return true;
}

// -- Events

bool IsUpgradeTimeNow(float& fOutBoost) {
    // Set beforehand, so the caller can multiply by it even when the result is false.
    fOutBoost = 1;
    return _::data && _::data->IsUpgradeTimeNow(fOutBoost);
}
int64_t GetUpgradeEndTimeRemainSec() { return _::data ? _::data->GetUpgradeEndTimeRemainSec() : 0; }
int64_t GetUpgradeStartTimeRemainSec() { return _::data ? _::data->GetUpgradeStartTimeRemainSec() : 0; }

// The outputs start as no time left and factors of 1, which change nothing when multiplied. They
// are replaced only if the event exists, is running and carries an _EventBoost.
bool IsGloryBallonEventTime(int32_t nTheNationCode, int64_t& nOutEndRemainSec, float& fOutExp, float& fOutGhem) {
    nOutEndRemainSec = 0;
    fOutExp = fOutGhem = 1;
    // Every nation code other than ALLI looks for the AXIS event.
    auto key = nTheNationCode == Int(NATION::ALLI) ? EVENT_MANUAL_KEY::GLORYBALLOON_BOOST_ALLI
                                                   : EVENT_MANUAL_KEY::GLORYBALLOON_BOOST_AXIS;
    auto event = _::data ? _::data->eventlistdata.FindEventByManualKey(Int(key)) : Link::EventBaseData();
    auto boost = event && event.isRun() ? event.As<_EventBoost>() : nullptr;
    if (!boost) return false;
    nOutEndRemainSec = event.GetRemainEndSec();
    fOutExp = boost->fExp;
    fOutGhem = boost->fGhem;
    return true;
}
}
