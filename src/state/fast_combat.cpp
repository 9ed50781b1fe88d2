#include "fast_combat.h"
#include "core/numbers.h"
#include "core/result_codes.h"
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

ERRCODE FastCombatData::ReqFastCombat(Ptr<VDL_FastCombatResult>& OutResult) {
    OutResult = nullptr;
    auto& my = *_::mydata;
    if (my.nCash() < nCashPrice()) return ERRCODE::FAIL_CASH;
    if (nRemainTicket() < 1) return ERRCODE::FASTCOMBAT_FAIL_TICKET;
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
    my.AddExpApplyBoost(OutResult->nRewardExp, true, true);
    for (int32_t i = 0; i < OutResult->nRewardItemCnt; ++i) // what finds no room is lost
        if (auto item = K7DAzi::Util::GetRandEquipItem(my.nBattleStage()))
            my.AddItem(item->nInfoIdx, item->nQuality, item->nGrade, 1);
    _::req->SendLocalPilotRefresh();
    _::req->LocalSave();
    _::OnFastCombatDone();
    return ERRCODE::SUCCESS;
}
}
