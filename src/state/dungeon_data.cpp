/*
 * Keeps the ticket account that dungeons and boss contents share, and works out the rewards of a
 * dungeon. TicketData holds the counts in playData and asks its subclasses for maximum, charge
 * time and price. Read the counts through nRemainTicket() and nBuyTicketCnt(): the first settles
 * charging and the second drops purchases of earlier days, while the raw fields may be out of
 * date.
 */
#include "dungeon_data.h"
#include "core/result_codes.h"
#include "core/text.h"
#include "tables/dungeons.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "user_data.h"
#include "util.h"
#include "vip.h"

namespace Link {
using namespace InfozLib;

TicketData::TicketData(int32_t nTheDungeonIdx, Ptr<_VDL_DungeonPlayData> p)
    : playData(p ? std::move(p) : Make<_VDL_DungeonPlayData>()) {
    playData->nDungeonIdx = nTheDungeonIdx;
}

int32_t TicketData::nRemainTicket() {
    K7DAzi::Util::CheckChargeTimer(playData->nRemainTicket, playData->nLastChargeEpoch, nMaxTicketCnt(),
                                   nTicketChargeSec(), true);
    return playData->nRemainTicket;
}

int32_t TicketData::nRemainTicketFreeChargeSec() {
    // This call also settles charging, so nLastChargeEpoch is up to date when the next line reads
    // it.
    if (nRemainTicket() >= nMaxTicketCnt()) return -1;
    return K7DAzi::Util::SecondsUntilCharge(playData->nLastChargeEpoch, nTicketChargeSec());
}

int32_t TicketData::nBuyTicketCnt() {
    if (!K7DAzi::Util::IsToday(playData->nLastBuyTicketEpoch)) playData->nBuyTicketCnt = 0;
    return playData->nBuyTicketCnt;
}

void TicketData::UseTicket() {
    auto nNow = K7DAzi::Util::NowEpoch();
    playData->nRemainTicket = std::max(nRemainTicket() - 1, 0);
    playData->nLastPlayEpoch = nNow;
    // A charge that is already running keeps its start; otherwise each use would push back the
    // next free ticket.
    if (!playData->nLastChargeEpoch) playData->nLastChargeEpoch = nNow;
}

ERRCODE TicketData::ReqBuyTicket() {
    auto nPrice = nTicketPrice();
    if (nPrice < 1) return ERRCODE::BOSSDUNGEONTICKETBUY_FAIL_FULL;
    // Checked last, because success takes the cash.
    if (!_::mydata->UseCash(nPrice)) return ERRCODE::FAIL_CASH;
    playData->nRemainTicket = nRemainTicket() + 1;
    // nTicketPrice() has already gone through nBuyTicketCnt(), so the count added to is today's.
    ++playData->nBuyTicketCnt;
    playData->nLastBuyTicketEpoch = K7DAzi::Util::NowEpoch();
    _::req->LocalSave();
    _::req->SendLocalPilotRefresh();
    return ERRCODE::SUCCESS;
}

DungeonData::DungeonData(int32_t nTheDungeonIdx, Ptr<_VDL_DungeonPlayData> p)
    : TicketData(nTheDungeonIdx, std::move(p)), infoDungeon(Infoz<DungeonInfo>(nTheDungeonIdx)) {}

int32_t DungeonData::nMaxTicketCnt() const { return VIPRewardDataMgr::GetDungeonTicketCnt(); }
// 30, 60, 90 for the first, second and third ticket of a day.
int32_t DungeonData::nTicketPrice() { return 30 + 30 * nBuyTicketCnt(); }
int32_t DungeonData::nTicketChargeSec() const { return infoDungeon ? infoDungeon->nTicketChargeSec : 0; }
const Text& DungeonData::szName() const { return LangString(infoDungeon ? infoDungeon->nNameStringInfoIdx : -1); }
const Text& DungeonData::szDesc() const { return LangString(infoDungeon ? infoDungeon->nInfoStringInfoIdx : -1); }

int32_t DungeonData::nRemainClearItemCnt() const {
    return infoDungeon ? _::mydata->GetItemCnt(infoDungeon->nClearItemInfoIdx) : 0;
}

RewardList DungeonData::TryGetRewardList() const {
    RewardList rewardz;
    rewardz.clear();
    if (infoDungeon)
        for (auto& szPart : Split(infoDungeon->szRewardItemInfoIdxz, ','))
            if (auto nInfoIdx = ParseNumber<int32_t>(szPart); nInfoIdx && Infoz<ItemInfo>(*nInfoIdx))
                rewardz.push_back(Make<_EventRewardInfo>(POST_TYPE::ITEM, *nInfoIdx, 1, 1, 1));
    return rewardz;
}

ERRCODE DungeonData::UseClearItem(RewardList& OutRewardz) {
    OutRewardz.clear();
    if (!infoDungeon || nBestKill() < 1) return ERRCODE::USEDUNGEONCLEARITEM_FAIL_NORECORD;
    auto clearItem = _::mydata->TryGetItemByInfoIdx(infoDungeon->nClearItemInfoIdx).itemInfo;
    if (!clearItem) return ERRCODE::USEDUNGEONCLEARITEM_FAIL_NOITEM;

    Dict<int32_t, int32_t> nItemCntz;
    // Each listed item starts at zero, so it appears in the result even if no draw hits it.
    for (auto& reward : TryGetRewardList()) nItemCntz[reward->nInfoIdx] = 0;
    // One draw for each kill of the best run; a draw that yields nothing adds nothing.
    for (int32_t i = 0; i < nBestKill(); ++i) {
        int32_t nInfoIdx, nCnt;
        if (K7DAzi::Util::TryGetVDLDungeonItemReward(nDungeonIdx(), nInfoIdx, nCnt)) nItemCntz[nInfoIdx] += nCnt;
    }
    RewardList rewardz;
    rewardz.clear();
    // At least one of each is given: if three draws bring 2 and 1 of one item and none of another,
    // the counts are 3 and 1.
    for (auto& [nInfoIdx, nCnt] : nItemCntz)
        rewardz.push_back(Make<_EventRewardInfo>(POST_TYPE::ITEM, nInfoIdx, std::max(nCnt, 1), 1, 1));

    // The clear item is used up only in this callback. It holds locals by reference, so it has to
    // run before this method returns.
    return PayOut(rewardz, [&] {
        _::mydata->UseItemCnt(clearItem, 1);
        _::req->SendLocalItemRefresh(clearItem);
        OutRewardz = rewardz;
    });
}
}
