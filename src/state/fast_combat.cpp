/*
 * Works out what a fast combat brings from a stage's rewards and the VIP bonus, and pays it out
 * for cash and a ticket. The figures shown and the figures given come from the same methods, so a
 * change to one changes both. ReqFastCombat checks everything first, fixes the result, then takes
 * the price, counts the ticket, gives the rewards and saves.
 */
#include "fast_combat.h"
#include "core/numbers.h"
#include "data.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/missions.h"
#include "user_data.h"
#include "util.h"
#include "vip.h"

namespace Link {
using namespace InfozLib;

// It pays for so many monsters, and two bosses, mostly of the stage before the present one.
static constexpr float fNpcCnt = 72, fBossCnt = 2;
static const BattleStageInfo* StageBefore() {
    // Stage 1 has none before it and stands in for itself.
    return Sheet<BattleStageInfo>().Find(std::max(_::nBattleStage() - 1, 1));
}
// The first stages pay so much better one after the other that the one before would bring less than two stages of road.
static const BattleStageInfo* PayingStage() {
    static constexpr int32_t kFirstStages = 4;
    const int32_t nStage = _::nBattleStage();
    // Stages 2 to 4 pay by their own row and stage 5 by that of stage 4, so 4 and 5 pay alike.
    return nStage > 1 && nStage <= kFirstStages ? Sheet<BattleStageInfo>().Find(nStage) : StageBefore();
}

FastCombatData& FastCombatData::Instance() { return _::data->fastCombat; }

int32_t FastCombatData::nRemainTicket() const {
    // A count from another day is read as 0 but not changed here; ReqFastCombat resets it at the
    // next use.
    auto nUseCnt = saveData->nDayOfYear == K7DAzi::Util::Today() ? saveData->nTicketUseCnt : 0;
    return std::max(VIPRewardDataMgr::GetFastCombatCnt() - nUseCnt, 0);
}

int32_t FastCombatData::nPlainGhem() const {
    auto* stage = PayingStage();
    if (!stage) return GlobalValue::nFastCombatGhem;
    // With 10 for a monster, 50 for a boss and a bonus of 1: 10 * 72 + 50 * 2 = 820.
    return Trunc(VIPRewardDataMgr::GetFastCombatBonus()
                 * (float(stage->nNPCRewardGhem) * fNpcCnt + float(stage->nBossRewardGhem) * fBossCnt));
}

int32_t FastCombatData::nPlainExp() const {
    auto* stage = PayingStage();
    if (!stage) return GlobalValue::nFastCombatExp;
    return Trunc(VIPRewardDataMgr::GetFastCombatBonus()
                 * (float(stage->nNPCRewardExp) * fNpcCnt + float(stage->nBossRewardExp) * fBossCnt));
}

int32_t FastCombatData::nRewardGhem() const {
    // The boosted sum can be wider than 32 bits, so it is capped before the cast.
    return static_cast<int32_t>(std::min<int64_t>(_::mydata->BoostedGhem(nPlainGhem()), INT32_MAX));
}
int32_t FastCombatData::nRewardExp() const { return _::mydata->BoostedExp(nPlainExp()); }

int32_t FastCombatData::nRewardItemCnt() const {
    auto* stage = StageBefore();
    // A drop value of 500 gives 0.05 * 72 = 3.6, cut to 3, plus 10: 13 items. This goes by the
    // stage before even where PayingStage does not.
    return stage ? Trunc(float(stage->nNPCItemDropPercent) / 10000 * fNpcCnt) + 10 : GlobalValue::nFastCombatItemCnt;
}

int32_t FastCombatData::nCashPrice() const { return GlobalValue::nFastCombatCashPrice; }

ERRCODE FastCombatData::Refusal() const {
    auto& my = *_::mydata;
    // The first reason that applies is the one told. Each item needs a free slot of its own.
    return my.nCash() < nCashPrice()                         ? ERRCODE::FAIL_CASH
           : nRemainTicket() < 1                             ? ERRCODE::FASTCOMBAT_FAIL_TICKET
           : my.nInventoryRemainSlotCnt() < nRewardItemCnt() ? ERRCODE::FAIL_INVENTORYFULL
                                                             : ERRCODE::SUCCESS;
}

ERRCODE FastCombatData::ReqFastCombat(Ptr<VDL_FastCombatResult>& OutResult) {
    OutResult = nullptr;
    if (auto refusal = Refusal(); refusal != ERRCODE::SUCCESS) return refusal;
    auto& my = *_::mydata;
    OutResult = Make<VDL_FastCombatResult>();
    OutResult->nFastCombatMinute = 120;
    OutResult->nRewardGhem = nRewardGhem();
    OutResult->nRewardExp = nRewardExp();
    OutResult->nRewardItemCnt = nRewardItemCnt();

    const int32_t nPlainExp = this->nPlainExp(); // as told: the price may raise his VIP grade
    my.UseCash(nCashPrice());
    // Must come before the count goes up: three uses yesterday become 0, then 1.
    if (auto nToday = K7DAzi::Util::Today(); saveData->nDayOfYear != nToday) {
        saveData->nDayOfYear = nToday;
        saveData->nTicketUseCnt = 0;
    }
    ++saveData->nTicketUseCnt;
    // Ghem is handed over boosted, experience plain.
    my.AddGhem(OutResult->nRewardGhem, false);
    my.AddExpOfManyLevels(nPlainExp);
    // A draw that finds no item is skipped, so fewer can arrive than the result says.
    for (int32_t i = 0; i < OutResult->nRewardItemCnt; ++i)
        if (auto item = K7DAzi::Util::GetRandEquipItem(my.nBattleStage()))
            my.AddItem(item->nInfoIdx, item->nQuality, item->nGrade, 1);
    _::req->SendLocalPilotRefresh();
    _::req->LocalSave();
    _::OnFastCombatDone();
    return ERRCODE::SUCCESS;
}
}
