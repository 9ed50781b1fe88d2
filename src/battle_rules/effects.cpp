// Skill effects: buffs that players put on themselves, and states that others put on them. Everybody has at most one of
// each kind; a new one of the same kind takes its place.
#include "core/codes.h"
#include "core/numbers.h"
#include "formulas/item_calc_vdl.h"
#include "linker.h"
#include "records/combat_messages.h"
#include "tables/infoz_mgr.h"
#include "tables/skills.h"

using namespace InfozLib;

namespace _MissionLib {

// The skill names its table of upgrades, and that table with the upgrade gives the level. The
// result is null for an unknown skill, so callers must check it.
const SkillUpgrade* MissionRoom::GetSkillInfo(int32_t nTheSkillInfoIdx, int32_t nTheUpgrade) {
    auto* skill = Infoz<SkillInfo>(nTheSkillInfoIdx);
    return skill ? Infoz<After_SkillUpgradez>(skill->nSkillUpgradeInfoIdx, nTheUpgrade) : nullptr;
}

void MissionRoom::SkillEffectAdd(Effects& effects, const Key& key, const Key& from, IDX_SKILLINFO nTheIdx,
                                 float fTheValue, int32_t nThePeriodSec) {
    // An effect of the same kind is filled anew in place, and its time starts over instead of
    // adding up: ten seconds, renewed after four, end at 14 and not at 20. The last apply tick is
    // left alone, so renewed fire keeps its beat.
    auto& effect = effects[Int(nTheIdx)];
    if (!effect) effect = Make<_SkillEffect>();
    effect->objKey = key;
    effect->fromObjKey = from;
    effect->nInfoIdx = Int(nTheIdx);
    effect->fValue = fTheValue;
    effect->nPeriodSec = nThePeriodSec;
    // A period of -1 puts the end one second into the past. SkillEffectGet makes an exception for
    // it, OnTimer_SkillEffect does not.
    effect->nEndTick = Global::GetTickCount() + int64_t{1000} * nThePeriodSec;
    auto msg = Answer<SM_K7_Msg_SkillEffectAdd>();
    msg->objKey = key;
    msg->listSkillEffect = {effect};
    SendBroadcast(msg);
}

void MissionRoom::SkillEffectAdd(const Pilot& pilot, int64_t nTheFromPilotIdx, IDX_SKILLINFO nTheIdx, float fTheValue,
                                 int32_t nThePeriodSec) {
    SkillEffectAdd(pilot->dicSkillEffect, Make<_MissionObjKey>(*pilot),
                   Make<_MissionObjKey>(nTheFromPilotIdx, pilot->nTeam, false), nTheIdx, fTheValue, nThePeriodSec);
}

Ptr<_SkillEffect> MissionRoom::SkillEffectGet(const Pilot& pilot, IDX_SKILLINFO nTheIdx, bool bIsSelfUse) {
    auto effect = pilot->dicSkillEffect.get(Int(nTheIdx));
    if (!effect) return nullptr;
    // An effect that is over counts as absent here even if the timer has not come round to it yet.
    if (effect->nPeriodSec != -1 && Global::GetTickCount() >= effect->nEndTick) {
        pilot->dicSkillEffect.erase(Int(nTheIdx));
        return nullptr;
    }
    // Null can also mean that the effect is there but of the other sort: the caller asks either
    // for one's own or for one received.
    return effect->isSelfUse() == bIsSelfUse ? effect : nullptr;
}

void MissionRoom::SendSkillEffectDel(const Key& key, const List<int32_t>& nTheIdxz) {
    auto msg = Answer<SM_K7_Msg_SkillEffectDel>();
    msg->objKey = key;
    msg->listEffInfoIdx = nTheIdxz;
    SendBroadcast(msg);
}

void MissionRoom::SkillEffectDel(const Pilot& pilot, IDX_SKILLINFO nTheIdx, bool bIsSelfUse) {
    auto effect = pilot->dicSkillEffect.get(Int(nTheIdx));
    // The caller has to name the right sort; otherwise the effect stays and no message goes out.
    if (!effect || effect->isSelfUse() != bIsSelfUse) return;
    pilot->dicSkillEffect.erase(Int(nTheIdx));
    SendSkillEffectDel(Make<_MissionObjKey>(*pilot), {Int(nTheIdx)});
}

void MissionRoom::ClearSkillEffect(const Pilot& pilot) {
    if (pilot->dicSkillEffect.isNull()) return; // never had one
    List<int32_t> gone;
    gone.clear();
    for (auto& [nIdx, effect] : pilot->dicSkillEffect) gone.push_back(nIdx);
    pilot->dicSkillEffect.clear();
    SendSkillEffectDel(Make<_MissionObjKey>(*pilot), gone);
}

void MissionRoom::SkillEffectPassiveStop(int64_t nThePilotIdx, int32_t nTheSkillEffectIdx) {
    auto pilot = GetPC(nThePilotIdx);
    if (!pilot) return;
    auto skill = IDX_SKILLINFO(nTheSkillEffectIdx);
    // The number comes in unchecked, and one that the enumeration does not name is logged and
    // dropped.
    if (EnumName(skill).empty())
        return m_Host.OutputLog("SkillEffectPassiveStop() {0} to Infoz.IDX_SKILLINFO failed.", nTheSkillEffectIdx);
    // Found out before the deletion, because SkillEffectDel needs the sort, and the step after it
    // can no longer look it up.
    bool bIsSelfUse = bool(SkillEffectGet(pilot, skill, true));
    if (!bIsSelfUse && !SkillEffectGet(pilot, skill, false)) return;
    SkillEffectDel(pilot, skill, bIsSelfUse);
    // Whoever stops his own effect also takes it from those who received it. Whoever had merely
    // received it loses only his.
    if (bIsSelfUse) // the others had it from here
        for (auto& other : GetPCz())
            if (other != pilot && SkillEffectGet(other, skill, false)) SkillEffectDel(other, skill, false);
}

void MissionRoom::SkillUse(int64_t nThePilotIdx, int32_t nTheSkillInfoIdx, const List<Key>& targetz) {
    using Skill = IDX_SKILLINFO;
    auto caster = GetPC(nThePilotIdx);
    auto* info = caster && IsDoing() ? Infoz<SkillInfo>(nTheSkillInfoIdx) : nullptr;
    auto* level = info ? GetSkillInfo(nTheSkillInfoIdx, 5) : nullptr; // whatever level the player has
    if (!level) return;
    auto skill = Skill(info->nIdx);
    // The caster gets the effect whatever the skill's target type is. The targets get theirs
    // further down, and only for the types FRIENDLY and ENEMY.
    SkillEffectAdd(caster, nThePilotIdx, skill, level->fApplyValue0, level->nPeriodTimeSec);

    if (skill == Skill::RESCUE_PILOT && isMission()) {
        auto dead = GetPCz();
        std::erase_if(dead, [](auto& pilot) { return !pilot->isDie(); });
        // One of the dead is drawn and returns with full health. With nobody dead, the skill
        // leaves just the effect on its caster.
        if (!dead.empty()) {
            auto& pilot = DrawOne(dead);
            pilot->nNowHP = pilot->nMaxHP;
            ++pilot->nRespawnCnt;
            SendBroadCast_MissionUserRespawn({pilot});
        }
    }

    if (info->nTargetType != Int(SKILL_TARGET_TYPE::FRIENDLY) && info->nTargetType != Int(SKILL_TARGET_TYPE::ENEMY))
        return;
    List<Ptr<_HealInfo>> heals;
    for (auto& key : targetz) {
        // Only living pilots are reached here: null keys, those of monsters and unknown pilots are
        // passed over.
        auto target = key && key->bIsPilot() ? GetPC(key->nPilotIdx()) : nullptr;
        if (!target || target->isDie()) continue;
        // The target receives the state instead of the skill, and it is this state that
        // MAINTENANCE lifts below.
        auto given = skill == Skill::RANGE_ELECTRONIC_INTERFERENC ? Skill::STATE_INTERFERENCE : skill;
        SkillEffectAdd(target, nThePilotIdx, given, level->fApplyValue0, level->nPeriodTimeSec);
        if (skill == Skill::REPAIR_BUFF || skill == Skill::FLEET_REPAIR_BUFF) {
            // The value is a factor, and what exceeds 1 is healed: 1.25 with a maximum of 1000
            // gives 250.
            auto nHeal = Trunc((level->fApplyValue0 - 1) * static_cast<float>(target->nMaxHP));
            if (auto heal = UserHeal(target, nHeal, Make<_MissionObjKey>(*caster))) heals.push_back(heal);
        }
        // Lifts only states that came from others, since the last argument asks for those.
        if (skill == Skill::MAINTENANCE)
            for (auto state : {Skill::STATE_INTERFERENCE, Skill::STATE_FLAME, Skill::STATE_NOBOOST,
                               Skill::STATE_NOBACKGUN, Skill::STATE_SKULLMARK})
                SkillEffectDel(target, state, false);
    }
    SendBroadcast_HealInfo(heals);
}

// The hero's own skills, without the blows that the units report: two heal, the others set the whole wave on fire.
void MissionRoom::VDLSkillUse(int64_t nThePilotIdx, ITEM_EQUIPPOS nTheSlotPos) {
    auto caster = GetPC(nThePilotIdx);
    auto skill = caster ? caster->GetEquippedItem<_VDLSkillSlot>(nTheSlotPos) : nullptr;
    if (!skill) return;
    auto from = Make<_MissionObjKey>(*caster);
    if (skill->nInfoIdx() == 90 || skill->nInfoIdx() == 91) {
        // A tenth of health and defence together: maxima of 3000 and 1000 heal 400. With 91 the
        // mercenaries are healed by the same amount, not by a share of their own.
        auto nHeal = Trunc(static_cast<float>(Sum(caster->nMaxHP, caster->nMaxDef)) * 0.1f);
        List<Ptr<_HealInfo>> heals;
        if (auto heal = UserHeal(caster, nHeal, from)) heals.push_back(heal);
        if (skill->nInfoIdx() == 91) MercenaryHeal(*caster, nHeal, heals);
        return SendBroadcast_HealInfo(heals);
    }
    // Each burn takes about a tenth of this, for ten seconds: a power of 500 burns about 50 at a
    // time. Using the skill again while the fire lasts renews it and does not double it.
    auto nPower = ItemCalc_VDL::GetSkillAtk(skill->equippedSkill, skill->nUpgrade);
    for (auto& monster : GetAllNPCInfoInWave())
        SkillEffectAdd(monster->dicSkillEffect, Make<_MissionObjKey>(*monster), from, IDX_SKILLINFO::STATE_FLAME,
                       static_cast<float>(nPower) * 0.1f, 10);
}

// Fire burns monsters once a second; effects that are over end. One without a period lasts until the next tick.
void MissionRoom::OnTimer_SkillEffect(int64_t now) {
    auto end = [&](Effects& effects, const auto& key) {
        // Collected first and erased afterwards, as erasing inside the loop would invalidate the
        // iterator it stands on.
        List<int32_t> gone;
        for (auto& [nIdx, effect] : effects)
            if (effect->nEndTick < now) gone.push_back(nIdx);
        if (gone.empty()) return;
        for (auto nIdx : gone) effects.erase(nIdx);
        SendSkillEffectDel(Make<_MissionObjKey>(key), gone);
    };
    List<Ptr<_DmgInfo>> damages;
    for (auto& monster : GetAllNPCInfoInWave()) {
        if (monster->dicSkillEffect.empty()) continue;
        // Comes before the fire is looked up, so fire that is over doesn't burn once more.
        end(monster->dicSkillEffect, *monster);
        auto flame = monster->dicSkillEffect.get(Int(IDX_SKILLINFO::STATE_FLAME));
        // More than a second must have passed since the last burn, however often the timer calls.
        // Time missed by a late call is not made up for.
        if (!flame || now - flame->nLastApplyTick <= 1000) continue;
        flame->nLastApplyTick = now;
        auto damage = Make<_DmgInfo>();
        damage->nDmg = ItemCalc_VDL::ApplyRandPowerRange(Trunc(flame->fValue), 10);
        ApplyDemage(damage->nDmg, monster->nNowHP, monster->nNowDef);
        damage->fromKey = flame->fromObjKey;
        damage->toKey = Make<_MissionObjKey>(*monster);
        damage->nWeaponEquipPos = ITEM_EQUIPPOS::SKILL1;
        // Read after ApplyDemage, so that the message carries what is left.
        damage->nNowHp = monster->nNowHP;
        damage->nNowDef = monster->nNowDef;
        damages.push_back(damage);
        // No killer is passed, so those who hit the monster get assists and nobody the kill. The
        // death is announced from here, ahead of the damage, which goes out for all monsters
        // together after the loop.
        if (!monster->IsAlive()) OnNPCDie(monster, nullptr);
    }
    SendBroadcast_DmgInfo(damages);
    // Pilots only lose what is over; fire on them does no damage here.
    for (auto& pilot : GetPCz()) end(pilot->dicSkillEffect, *pilot);
}
}
