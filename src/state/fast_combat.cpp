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

// So many monsters, and two bosses, of the stage before the present one.
static constexpr float fNpcCnt = 72, fBossCnt = 2;
static const BattleStageInfo* Stage() { return Sheet<BattleStageInfo>().Find(std::max(_::nBattleStage() - 1, 1)); }

FastCombatData& FastCombatData::Instance() { return _::data->fastCombat; }

int32_t FastCombatData::nRemainTicket() const {
    auto nUseCnt = saveData->nDayOfYear == K7DAzi::Util::Today() ? saveData->nTicketUseCnt : 0;
    return std::max(VIPRewardDataMgr::GetFastCombatCnt() - nUseCnt, 0);
}

int32_t FastCombatData::nRewardGhem() const {
    auto* stage = Stage();
    if (!stage) return GlobalValue::nFastCombatGhem;
    return Trunc(VIPRewardDataMgr::GetFastCombatBonus()
                 * (float(stage->nNPCRewardGhem) * fNpcCnt + float(stage->nBossRewardGhem) * fBossCnt));
}

int32_t FastCombatData::nRewardExp() const {
    auto* stage = Stage();
    if (!stage) return GlobalValue::nFastCombatExp;
    return Trunc(VIPRewardDataMgr::GetFastCombatBonus()
                 * (float(stage->nNPCRewardExp) * fNpcCnt + float(stage->nBossRewardExp) * fBossCnt));
}

int32_t FastCombatData::nRewardItemCnt() const {
    auto* stage = Stage();
    return stage ? Trunc(float(stage->nNPCItemDropPercent) / 10000 * fNpcCnt) + 10 : GlobalValue::nFastCombatItemCnt;
}

int32_t FastCombatData::nCashPrice() const { return GlobalValue::nFastCombatCashPrice; }

ERRCODE FastCombatData::Refusal() const {
    auto& my = *_::mydata;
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

    my.UseCash(nCashPrice());
    if (auto nToday = K7DAzi::Util::Today(); saveData->nDayOfYear != nToday) {
        saveData->nDayOfYear = nToday;
        saveData->nTicketUseCnt = 0;
    }
    ++saveData->nTicketUseCnt;
    my.AddGhem(OutResult->nRewardGhem, true);
    my.AddExpOfManyLevels(OutResult->nRewardExp);
    for (int32_t i = 0; i < OutResult->nRewardItemCnt; ++i)
        if (auto item = K7DAzi::Util::GetRandEquipItem(my.nBattleStage()))
            my.AddItem(item->nInfoIdx, item->nQuality, item->nGrade, 1);
    _::req->SendLocalPilotRefresh();
    _::req->LocalSave();
    _::OnFastCombatDone();
    return ERRCODE::SUCCESS;
}
}
