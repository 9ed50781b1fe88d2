/*
 * Finds the row of benefits for a VIP grade and answers from it. The player's present grade is
 * read anew on each call, so a change shows at once, and a grade without a row falls back to fixed
 * values.
 */
#include "vip.h"
#include "core/numbers.h"
#include "core/text.h"
#include "tables/infoz_mgr.h"
#include "tables/rewards.h"

namespace Link {
using namespace InfozLib;

int32_t VIPRewardData::nVIPGrade() const { return infoVIP ? infoVIP->nIdx : 0; }
int32_t VIPRewardData::nNeedVIPPoint() const { return infoVIP ? infoVIP->nNeedPoint : 0; }

std::string VIPRewardData::szDesc() const {
    if (!infoVIP) return "";
    return Format(LangString(infoVIP->nDesc_Idx), infoVIP->nNeedPoint, infoVIP->nFastBattleCnt, infoVIP->nPensionCnt,
                  infoVIP->nDungeonMaxCnt, Trunc(infoVIP->fAutoBattleBonus * 100),
                  Trunc(infoVIP->fGuardianChargeSPDBonus * 100));
}

VIPRewardData VIPRewardDataMgr::TryGetVIPRewardData(int32_t nTheVIPGrade) {
    return {Sheet<VIPRewardInfo>().Find(nTheVIPGrade)};
}
// The player's info must be there before this or anything built on it is called.
VIPRewardData VIPRewardDataMgr::currentVIPData() { return TryGetVIPRewardData(_::mypcinfo()->nVIPGrade); }
// Empty once the player has the highest grade in the table.
VIPRewardData VIPRewardDataMgr::GetNextVIP() { return TryGetVIPRewardData(_::mypcinfo()->nVIPGrade + 1); }

int32_t VIPRewardDataMgr::GetDungeonTicketCnt() {
    auto* vip = currentVIPData().infoVIP;
    return vip ? vip->nDungeonMaxCnt : 2;
}
int32_t VIPRewardDataMgr::GetFastCombatCnt() {
    auto* vip = currentVIPData().infoVIP;
    return vip ? vip->nFastBattleCnt : 0;
}
float VIPRewardDataMgr::GetFastCombatBonus() {
    auto* vip = currentVIPData().infoVIP;
    // The row holds only the extra part: 0.25 becomes a factor of 1.25.
    return vip ? 1 + vip->fAutoBattleBonus : 1;
}
}
