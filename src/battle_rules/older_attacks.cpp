// Blows as the older game reports them: the attacker's game has worked out the damage.
#include "core/codes.h"
#include "core/numbers.h"
#include "formulas/item_calc_origin.h"
#include "linker.h"

namespace _MissionLib {

Monster MissionRoom::Attack2NPC(const _MissionDmgInfo& blow, const Pilot& attacker) {
    auto monster = IsDoing() && !isAttackBlock() ? GetNPCInfo(blow) : nullptr;
    // Null tells the caller that the blow did not count or hit nothing. A monster that is already
    // dead comes back unchanged, and neither the record nor the board is touched.
    if (!monster || !monster->IsAlive()) return monster;
    auto nBefore = monster->nNowHP;
    monster->nNowHP = std::max(0, Sum(nBefore, -blow.nDmg));
    if (!monster->IsAlive()) OnNPCDie(monster, attacker);
    if (attacker) {
        auto record = GetRecord(attacker->nPilotIdx);
        record->nTotalAttackDmg = Sum(record->nTotalAttackDmg, blow.nDmg);
        record->nTotalAttackCnt += blow.nHitCnt;
    }
    // The board gets the life really lost, as a negative number, while the record takes the damage
    // as reported. A blow of 50 on a monster with 30 life left gives the board -30 and the record
    // 50.
    SetMissionBoard(monster->nGroupIdx, monster->nNowHP - nBefore, true);
    return monster;
}

Pilot MissionRoom::AttackUser(const _MissionUserDmgInfo& blow, const Pilot& attacker, float fLess) {
    auto pilot = GetPC(blow.nPilotIdx);
    if (!pilot) return nullptr;
    if (!pilot->isDie()) {
        // Only the life lost is scaled by fLess. With 0.5, a blow of 100 takes 50 life, and the
        // record below still adds 100.
        pilot->nNowHP = std::max(0, Sum(pilot->nNowHP, -Trunc(fLess * static_cast<float>(blow.nDmg))));
        if (pilot->isDie()) {
            if (!attacker) pilot->nDieTick = Global::GetTickCount();
            OnUserDie(pilot, attacker);
        }
    }
    // This stands outside the test for death, so hits on a pilot who has already fallen are still
    // counted.
    auto record = GetRecord(pilot->nPilotIdx);
    record->nTotalAttackedDmg = Sum(record->nTotalAttackedDmg, blow.nDmg);
    record->nTotalAttackedCnt += blow.nHitCnt;
    record->nMaxHP = pilot->nMaxHP;
    record->nRemainHP = pilot->nNowHP;
    return pilot;
}

Pilot MissionRoom::AttackNpc2User(const _MissionUserDmgInfo& blow) {
    auto pilot = GetPC(blow.nPilotIdx);
    return pilot ? AttackUser(blow, nullptr, CalcDefenceBoost(*pilot)) : nullptr;
}

// Between players nothing softens the blow, hence the factor 1. Null comes back while attacks are
// blocked, before the target is even looked up.
Pilot MissionRoom::AttackUser2User(const _MissionUserDmgInfo& blow, const Pilot& attacker) {
    return isAttackBlock() ? nullptr : AttackUser(blow, attacker, 1);
}
}
