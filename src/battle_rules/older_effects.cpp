// Effects of the older game that work on a player for as long as they last: first aid, repairs, fire.
#include "core/numbers.h"
#include "linker.h"

namespace _MissionLib {

bool MissionRoom::SkillEffectCheck(int64_t nThePilotIdx, IDX_SKILLINFO nTheIdx, float& fOutValue) const {
    auto pilot = GetPC(nThePilotIdx);
    auto effect = pilot ? pilot->dicSkillEffect.get(Int(nTheIdx)) : nullptr;
    // The out value is written in either case, so a caller who ignores the result reads 0 and not
    // an old number.
    fOutValue = effect ? effect->fValue : 0;
    return bool(effect);
}

// Null: whoever lit the fire lacks the skill that keeps it burning.
static Ptr<_DmgInfo> Burn(_MissionPCInfo& pilot, const _MissionPCInfo& from, const _SkillEffect& fire) {
    // The pilot's own skill goes before the fleet's, and its equip position is what the damage
    // message names as the weapon.
    auto skill = from.isSkillEquipped(Int(IDX_SKILLINFO::FLAME));
    if (!skill) skill = from.isSkillEquipped(Int(IDX_SKILLINFO::FLEET_FLAME));
    if (!skill) return nullptr;
    auto damage = Make<_DmgInfo>();
    damage->fromKey = Make<_MissionObjKey>(from);
    damage->toKey = Make<_MissionObjKey>(pilot);
    damage->nWeaponEquipPos = skill->nEquipPos;
    // The value is a percentage of the victim's full life, not of what is left: 5 on a pilot with
    // 2000 takes 100 each time. The shield does not absorb it and is only reported.
    damage->nDmg = Trunc(fire.fValue * static_cast<float>(pilot.nMaxHP) * 0.01f);
    damage->nNowHp = pilot.nNowHP = std::max(0, Sum(pilot.nNowHP, -damage->nDmg));
    damage->nNowDef = pilot.nNowDef;
    return damage;
}

void MissionRoom::OnTimer_UserInGameSkillEffect() {
    using enum IDX_SKILLINFO;
    // Healing, burning and expiry all stop outside a running battle, so an effect that ran out
    // meanwhile is removed on the next call that gets past this line.
    if (!IsDoing()) return;
    const auto now = Global::GetTickCount();
    List<Ptr<_HealInfo>> heals;
    for (auto& pilot : GetPCz()) {
        const auto fMaxHP = static_cast<float>(pilot->nMaxHP);
        List<int32_t> gone;
        List<Ptr<_DmgInfo>> damages;
        for (auto& [nIdx, effect] : Effects(pilot->dicSkillEffect)) {
            if (!pilot->dicSkillEffect.contains(nIdx)) continue; // a death has ended it
            auto heal = [&, from = effect->fromObjKey](float fHeal) {
                if (auto done = UserHeal(pilot, Trunc(fHeal), from)) heals.push_back(done);
            };
            // A period of -1 never runs out. Others still work on the tick at which they end, and
            // are dropped after it.
            if (effect->nPeriodSec != -1 && effect->nEndTick < now) {
                // Numbers are gathered and erased after the loop, so the walk is not disturbed and
                // the pilot's lost effects go out in one message.
                gone.push_back(nIdx);
                continue;
            }
            switch (IDX_SKILLINFO(nIdx)) {
            case FIRST_AID:
            case FLEET_FIRST_AID: // up to a share of all life, spread over its time
                // With a value of 0.5, 1000 full life and a period of 10, each call heals 50 until
                // life reaches 500. The mark is checked before healing, so 490 can still become
                // 540. Asking for a period above 0 also keeps -1 and 0 out of the division.
                if (effect->nPeriodSec > 0 && pilot->nNowHP < Trunc(effect->fValue * fMaxHP))
                    heal(effect->fValue * fMaxHP / static_cast<float>(effect->nPeriodSec));
                break;
            case WARDEN:
            case WRATH:
                // These two last only while the pilot is in danger: at 30 percent of life or more
                // they are taken away, even if they have time left.
                if (pilot->fNowHpRatio() >= 0.3f) gone.push_back(nIdx);
                break;
            // The value is a factor above 1: 1.25 on 1000 full life heals 250 per call. UserHeal
            // gives null when life and shield are full, and then nothing is reported.
            case REPAIR: heal((effect->fValue - 1) * fMaxHP); break;
            case STATE_FLAME: {
                // A fire does nothing if the pilot lit it, is already dead, or if whoever lit it
                // has left the room. The death test also keeps OnUserDie from being called again
                // for the same pilot.
                auto from = effect->isSelfUse() || pilot->isDie() ? nullptr : GetPC(effect->fromObjKey->nPilotIdx());
                auto damage = from ? Burn(*pilot, *from, *effect) : nullptr;
                if (!damage) break;
                damages.push_back(damage);
                if (pilot->isDie()) OnUserDie(pilot, from);
                break;
            }
            default: break;
            }
        }
        for (auto nIdx : gone) pilot->dicSkillEffect.erase(nIdx);
        if (!gone.empty()) SendSkillEffectDel(Make<_MissionObjKey>(*pilot), gone);
        // Damage goes out once for each pilot, while heals of all pilots are gathered into the
        // single message after the loop.
        SendBroadcast_DmgInfo(damages);
    }
    SendBroadcast_HealInfo(heals);
}
}
