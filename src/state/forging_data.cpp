/*
 * Runs a small smithy of three random offers, each paid in material or sometimes in cash. An offer
 * that is bought draws its successor into its own place, while a refresh replaces all three, free
 * of charge as long as the counter that refills with time allows it. Counter and start of the
 * refill are in the player's info, and reading the count first brings both up to date. Offers are
 * saved without their options, which are drawn again on loading.
 */
#include "forging_data.h"
#include "core/numbers.h"
#include "core/result_codes.h"
#include "data.h"
#include "tables/global_value.h"
#include "tables/items.h"
#include "user_data.h"
#include "util.h"

namespace Link {
using namespace InfozLib;

static constexpr int32_t nMaterialInfoIdx = Int(ITEMIDX::FORGING);

ForgingData ForgingData::Draw() {
    ForgingData offer;
    auto& my = *_::mydata;
    auto* row = K7DAzi::Util::GetRandVDLEquipItem(Int(my.GetCharacterClass()));
    // Without a fitting row the offer stays empty; Buy therefore checks itemData before it reads
    // the options.
    if (!row) return offer;
    offer.itemData = ItemData::Create(row->nIdx, 1);
    offer.itemData.itemInfo->nQuality = K7DAzi::Util::GetRandItemQuality(my.nBattleStage());
    offer.itemData.itemInfo->nGrade = K7DAzi::Util::GetRandItemGrade();
    offer.itemData.SetRandomOption();
    // Asked for last, when the item has its quality, grade and options.
    offer.nPrice = offer.itemData.GetForgingMaterialCnt();
    // Only an item stronger than the equipped one can cost cash, and only then is a number drawn.
    // At 30 percent, a roll of 30 or less does it.
    if (offer.DiffEquippedItemPower() > 0 && K7DAzi::Util::GetRandom(1, 100) <= GlobalValue::nForgingCashPricePercent) {
        offer.nPriceType = POST_TYPE::CASH;
        offer.nPrice = GlobalValue::nForgingCashPrice;
    }
    return offer;
}

ERRCODE ForgingData::CheckPrice() const {
    if (nPriceType == POST_TYPE::CASH) return _::mydata->nCash() >= nPrice ? ERRCODE::SUCCESS : ERRCODE::FAIL_CASH;
    // A price type other than cash or item is refused.
    bool bEnough = nPriceType == POST_TYPE::ITEM && _::mydata->GetItemCnt(nMaterialInfoIdx) >= nPrice;
    return bEnough ? ERRCODE::SUCCESS : ERRCODE::FORGINGBUY_FAIL_PRICE;
}

bool ForgingData::IsNoti() const { return CheckPrice() == ERRCODE::SUCCESS && DiffEquippedItemPower() > 0; }

ERRCODE ForgingData::Buy() {
    auto& my = *_::mydata;
    if (my.isInventoryFull()) return ERRCODE::FAIL_INVENTORYFULL;
    if (auto result = CheckPrice(); result != ERRCODE::SUCCESS) return result;
    // The options go along, so that the player gets the very item he was shown.
    List<int32_t> nOptIdxz;
    if (itemData)
        for (auto& option : itemData.itemInfo->SubOptz) nOptIdxz.push_back(option->nOptIdx);
    // The item is added before anything is paid, so a failure here costs nothing.
    if (!my.AddItem(itemData.nInfoIdx(), itemData.nQuality(), itemData.nGrade(), 1, nOptIdxz))
        return ERRCODE::FORGINGBUY_FAIL;
    // Paying has to come before the new draw, which overwrites type and price.
    if (nPriceType == POST_TYPE::CASH)
        my.UseCash(nPrice);
    else
        my.UseItemCntByInfoIdx(nMaterialInfoIdx, nPrice);
    *this = Draw();
    // This object already holds the next offer when the others are told.
    _::OnForgingDone();
    my.Report();
    return ERRCODE::SUCCESS;
}

ForgingDataMgr& ForgingDataMgr::Instance() { return _::data->forging; }

std::vector<ForgingData>& ForgingDataMgr::forgingz() {
    // The first look draws the offers, unless a save has set them before.
    if (!m_forgingz) Refresh();
    return *m_forgingz;
}

// Do not hold a reference to an offer across this call.
void ForgingDataMgr::Refresh() { m_forgingz = {ForgingData::Draw(), ForgingData::Draw(), ForgingData::Draw()}; }

int32_t ForgingDataMgr::nMaterialCnt() const { return _::mydata->GetItemCnt(nMaterialInfoIdx); }
int32_t ForgingDataMgr::nMaxFreeRefreshCnt() const { return GlobalValue::nForgingFreeRefreshCnt; }

int32_t ForgingDataMgr::nFreeRefreshCnt() {
    auto& pc = *_::mypcinfo();
    // A getter that changes state: due refreshes are added here, so read the count through this
    // method and not from the info directly.
    K7DAzi::Util::CheckChargeTimer(pc.nForgingFreeRefreshRemainCnt, pc.nForgingChargeStartEpoch, nMaxFreeRefreshCnt(),
                                   GlobalValue::nForgingFreeRefreshChargeTermSec, true);
    return pc.nForgingFreeRefreshRemainCnt;
}

int32_t ForgingDataMgr::nFreeRefreshChargeRemainSec() {
    // This call also updates the start time that is used below.
    if (nFreeRefreshCnt() >= nMaxFreeRefreshCnt()) return 0;
    return K7DAzi::Util::SecondsUntilCharge(_::mypcinfo()->nForgingChargeStartEpoch,
                                            GlobalValue::nForgingFreeRefreshChargeTermSec);
}

int32_t ForgingDataMgr::nRefreshCashPrice() {
    return nFreeRefreshCnt() > 0 ? 0 : GlobalValue::nForgingRefreshCashPrice;
}

ERRCODE ForgingDataMgr::ReqRefresh() {
    auto& pc = *_::mypcinfo();
    if (nFreeRefreshCnt() > 0) {
        // The clock starts only when the first of a full set is used. With a maximum of 5, going
        // from 5 to 4 starts it; going from 4 to 3 leaves it alone, so time already waited is
        // kept.
        if (nFreeRefreshCnt() >= nMaxFreeRefreshCnt()) pc.nForgingChargeStartEpoch = K7DAzi::Util::NowEpoch();
        --pc.nForgingFreeRefreshRemainCnt;
    } else if (!_::mydata->UseCash(nRefreshCashPrice()))
        return ERRCODE::FORGINGREFREHS_FAIL_PRICE;
    Refresh();
    _::req->SendLocalPilotRefresh();
    _::req->LocalSave();
    return ERRCODE::SUCCESS;
}

// Tells only of a full set, not of each single refresh that comes back.
bool ForgingDataMgr::IsRefreshNoti() { return nFreeRefreshCnt() >= nMaxFreeRefreshCnt(); }
bool ForgingDataMgr::IsNoti() { return std::ranges::any_of(forgingz(), &ForgingData::IsNoti); }

Ptr<_VDL_ForgingSaveData> ForgingDataMgr::TryGetSaveData() {
    auto saved = Make<_VDL_ForgingSaveData>();
    for (auto& offer : forgingz()) {
        auto item = Make<_VDL_ForgingItemSaveData>();
        item->nInfoIdx = offer.itemData.nInfoIdx();
        item->nQuality = offer.itemData.nQuality();
        item->nGrade = offer.itemData.nGrade();
        item->nPriceType = offer.nPriceType;
        item->nPrice = offer.nPrice;
        saved->itemz.push_back(item);
    }
    return saved;
}

void ForgingDataMgr::SetSaveData(const Ptr<_VDL_ForgingSaveData>& saved) {
    // Old offers go, and the list now counts as set, so forgingz does not draw over what is
    // loaded.
    m_forgingz.emplace();
    if (!saved) return;
    for (auto& item : saved->itemz) {
        // The price is taken from the save and not worked out again, so the new options cannot
        // change it.
        ForgingData offer{ItemData::Create(item->nInfoIdx, 1), item->nPriceType, item->nPrice};
        offer.itemData.itemInfo->nQuality = item->nQuality;
        offer.itemData.itemInfo->nGrade = item->nGrade;
        offer.itemData.SetRandomOption(); // a save has no place for them, and what is sold must be seen first
        m_forgingz->push_back(offer);
    }
}
}
