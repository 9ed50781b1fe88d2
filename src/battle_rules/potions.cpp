// Healing potions: each works for some steps, one every half second.
#include "core/numbers.h"
#include "linker.h"
#include "state/user_data.h"
#include "tables/global_value.h"

namespace _MissionLib {

// Potions heal over time: a use is queued on the pilot as a number of steps, and the timer works
// through the queues of the living pilots and sends the heals in one message. The automatic use
// only sends a request, and only while no potion is at work. None of this happens in a PVP battle.
bool MissionRoom::AddPotionUseStack(int64_t nThePilotIdx, int32_t nTheHealCnt) {
    auto pilot = GetPC(nThePilotIdx);
    if (!pilot || pilot->isDie() || isVDLPVPBattle()) return false;
    if (pilot->nNowHP >= pilot->nMaxHP && pilot->nNowDef >= pilot->nMaxDef) return false;
    if (potionTimer.isExpire()) potionTimer.Set();
    pilot->nPotionRemainCntz.push_back(nTheHealCnt);
    return true;
}

void MissionRoom::OnTimer_Potion() {
    if (isVDLPVPBattle() || !potionTimer.isExpire()) return;
    potionTimer.Set();
    List<Ptr<_HealInfo>> heals;
    for (auto& pilot : GetPCz()) {
        auto& steps = pilot->nPotionRemainCntz;
        if (steps.empty() || pilot->isDie()) continue;
        auto n = static_cast<float>(steps.size()); // two at once help four times as much
        auto nHeal = Trunc(InfozLib::GlobalValue::fPotionHealPercentSec * n * n * static_cast<float>(pilot->nMaxHP));
        if (auto heal = UserHeal(pilot, nHeal, Make<_MissionObjKey>(*pilot))) heals.push_back(heal);
        // Counted down after the heal, so a use with 1 step left still heals and then goes. With 3
        // and 1 left, this step heals at n = 2 and the next at n = 1.
        for (auto& nRemain : steps) --nRemain;
        EraseIf(steps, [](int32_t nRemain) { return nRemain < 1; });
    }
    SendBroadcast_HealInfo(heals);
}

void MissionRoom::CheckPotionAutoUse(const _MissionPCInfo& pilot) {
    auto* me = Link::_::mydata;
    if (!Link::_::req || !IsMe(pilot.nPilotIdx) || isVDLPVPBattle() || pilot.isDie()) return;
    if (pilot.fNowHpRatio() * 100 < static_cast<float>(me->GetHPPotionAutoUseHPCfg())
        && pilot.nPotionRemainCntz.empty())
        Link::_::req->ReqVDLPotionUse();
}
}
