/*
 * Keeps a unit's skill slots and their cooldowns, and plays skills on the map as routines that
 * show effects and report hits. SetSkillInfo has to come first, since it sets m_pUnit, through
 * which victims are found and hits reported. DoSkillFx_To then starts Cast, and DoSkillFx_Fire
 * starts Fire. Both choose units with GetVictims and hand them to AttackCheck. As the routines run
 * over many frames, they hold units by Ref and test them again after a wait.
 */
#include "skill_base.h"
#include "app/k7dazi_mgr.h"
#include "battle/older/special_motion.h"
#include "battle/units/effects.h"
#include "battle/units/unit_base.h"
#include "core/clock.h"
#include "records/battle_participants.h"
#include "records/hits.h"
#include "tables/skills.h"

namespace KVR7 {

// -- Slots and lasting effects

void Skill_Base::SetSkillInfo(Unit_Base* pTheUnit) {
    // Emptied before the checks, so a null unit, or one without info, ends up with no slots rather
    // than with the old ones.
    m_slots.clear();
    m_dicSpecialMotionz.clear();
    m_pUnit = pTheUnit;
    auto info = pTheUnit ? pTheUnit->m_pMissionPCInfo() : nullptr;
    if (!info) return;
    auto take = [&](ITEM_EQUIPPOS nPos, const Ptr<_SkillItemInfo>& item) {
        auto* pSkill = item ? Infoz<SkillInfo>(item->nInfoIdx) : nullptr;
        // A slot needs both the skill and its table of upgrades. If only the row for the item's
        // level is missing, the slot still exists, with a null pUpgrade.
        if (auto* pLevels = pSkill ? Infoz<After_SkillUpgradez>(std::to_string(pSkill->nSkillUpgradeInfoIdx)) : nullptr)
            m_slots[nPos] = {pSkill, pLevels->_data.get(item->nUpgrade).get()};
    };
    take(ITEM_EQUIPPOS::SKILL1, info->equippedSkill1());
    take(ITEM_EQUIPPOS::SKILL2, info->equippedSkill2());
}

void Skill_Base::AddSkillState(int32_t nTheSkillIdx, const Ptr<_SkillEffect>& TheSkillEffect) {
    // Filed under the effect's own index, but DelSkillState erases by skill index, so the two must
    // be equal. A null effect still marks the slot as in use.
    if (TheSkillEffect) m_dicSkillEffectz[TheSkillEffect->nInfoIdx] = TheSkillEffect;
    for (auto& [nPos, slot] : m_slots)
        if (slot.pSkill->nIdx == nTheSkillIdx) slot.bIsUse = true;
}

void Skill_Base::DelSkillState(int32_t nTheSkillIdx) {
    m_dicSkillEffectz.erase(nTheSkillIdx);
    DelSkillDoing(nTheSkillIdx);
    for (auto& [nPos, slot] : m_slots) {
        if (slot.pSkill->nIdx != nTheSkillIdx) continue;
        slot.bIsUse = false;
        // The cooldown runs from the end of the effect: ended at 100 with 20 seconds to wait, it
        // is over at 120.
        if (slot.pUpgrade) slot.fCoolTimeEnd = Clock::GameTime() + slot.pUpgrade->nCoolTimeSec;
    }
}

bool Skill_Base::IsSlotOn(ITEM_EQUIPPOS nThePos) const {
    auto i = m_slots.find(nThePos);
    return i != m_slots.end() && (i->second.bIsUse || i->second.pSkill->bIsActiveType);
}

float Skill_Base::GetCoolTimer(ITEM_EQUIPPOS nThePos) const {
    auto i = m_slots.find(nThePos);
    return i == m_slots.end() ? 1 : float(i->second.fCoolTimeEnd - Clock::GameTime());
}
float Skill_Base::GetCoolTime(ITEM_EQUIPPOS nThePos) const {
    auto i = m_slots.find(nThePos);
    if (i == m_slots.end() || !i->second.pUpgrade) return 1;
    const int32_t nSeconds = i->second.pUpgrade->nCoolTimeSec;
    // With 5 of 20 seconds left the share is 0.25. The clamp turns the negative rest of a finished
    // cooldown into 0, and a length of 0 is never divided by.
    return nSeconds > 0 ? std::clamp(GetCoolTimer(nThePos) / float(nSeconds), 0.f, 1.f) : 0;
}

void Skill_Base::OnDestroy() {
    // Cast and Fire use this object after each wait, so they must be stopped before it goes.
    GetWorld().routines.Stop(*this);
    for (auto& [nKey, pMotion] : m_dicSpecialMotionz) DestroyScript(pMotion);
}

// -- On the map

void Skill_Base::DoSkillFx_To(int32_t nTheSkillInfoIdx, Unit_Base& TheToUnit, ITEM_EQUIPPOS nThePos) {
    StartRoutine(Cast(nTheSkillInfoIdx, &TheToUnit, nThePos), "DoSkillFx");
}

// Who is hit is settled at the beginning. Each moment counts from the one before.
Routine Skill_Base::Cast(int32_t nTheSkillInfoIdx, Ref<Unit_Base> TheToUnit, ITEM_EQUIPPOS nThePos) {
    co_await NextFrame();
    auto* pSkill = Infoz<SkillInfo>(nTheSkillInfoIdx);
    if (!pSkill || !TheToUnit) co_return;
    DoSkillFx_From(*pSkill, *TheToUnit);
    Ref<Transform> pEffect = SpawnEffect(pSkill->szToSkillPrefabName, TheToUnit->position(), false);
    if (!pEffect) co_return;

    const double fEndTime = Clock::GameTime() + pSkill->fEndTime_ToFx;
    // Taken once, around where the target stands now. Units that come near later are not hit, and
    // those that walk away still are.
    const auto victims = GetVictims(TheToUnit->position(), 35, nThePos);
    const auto moments = Split(pSkill->szTime_Attack01, ',');
    // "0.5,0.3" hits at 0.5 and at 0.8 seconds. A piece that is no number is skipped and adds no
    // wait.
    for (auto& szMoment : moments) {
        auto fWait = ParseNumber<float>(szMoment);
        if (!fWait) continue;
        co_await Seconds(*fWait);
        K7DAziMgr::AddPacketReceive(Make<_Msg4Client_Camera_Shake>());
        AttackCheck(nThePos, victims);
    }
    // The waits above are part of the effect's time: with an end time of 3 seconds and 0.8 spent
    // waiting, 2.2 are left.
    DespawnEffect(pEffect, float(fEndTime - Clock::GameTime()));
}

void Skill_Base::DoSkillFx_From(const SkillInfo& skill, const Unit_Base& TheToUnit) {
    auto* pEffect = SpawnEffect(skill.szFromSkillPrefabName, position());
    if (pEffect) pEffect->LookAt(TheToUnit.position());
    DespawnEffect(pEffect, skill.fEndTime_FromFx);
}

void Skill_Base::DoSkillFx_Fire(int32_t nTheSkillInfoIdx, Transform& trnTheFrom, Unit_Base& TheToUnit,
                                float fTheRadius) {
    StartRoutine(Fire(nTheSkillInfoIdx, &trnTheFrom, &TheToUnit, fTheRadius), "DoSkillFx");
}

// The way takes a second, however far it is.
Routine Skill_Base::Fire(int32_t nTheSkillInfoIdx, Ref<Transform> trnTheFrom, Ref<Unit_Base> TheToUnit,
                         float fTheRadius) {
    co_await NextFrame();
    auto* pSkill = Infoz<SkillInfo>(nTheSkillInfoIdx);
    if (!pSkill || !trnTheFrom || !TheToUnit) co_return;
    Ref<Transform> pBall = SpawnEffect(pSkill->szFromSkillPrefabName, trnTheFrom->Position());
    const double fEndTime = Clock::GameTime() + pSkill->fEndTime_FromFx;
    // Both ends of the way are read anew in each frame, so the ball follows a moving target. If
    // the launcher or the target is gone, the loop ends without a hit.
    for (float t = 0; pBall && trnTheFrom && TheToUnit;) {
        const vec3 target = TheToUnit->position();
        pBall->LookAt(target);
        // The ball heads for a point kUp above the target, but the distance below is measured to
        // the target itself. The limit of 1.2 must therefore stay above the length of kUp, or the
        // ball would not count as arrived at t = 1.
        pBall->SetPosition(Lerp(trnTheFrom->Position(), target + kUp, t += float(GetWorld().delta)));
        // Running out of time counts as an arrival too: the blow then falls around the target,
        // wherever the ball is.
        if (Clock::GameTime() >= fEndTime || glm::distance(pBall->Position(), target) < 1.2f) {
            AttackCheck(ITEM_EQUIPPOS::WEAPON_MISSILE, GetVictims(target, fTheRadius, ITEM_EQUIPPOS::WEAPON_MISSILE));
            DespawnEffect(SpawnEffect("InGame_Effect_Wizard_Fireball_Impact", target), 2);
            break;
        }
        co_await NextFrame();
    }
    DespawnEffect(pBall);
}

// At most 16 of the enemy's. Mercenaries are spared, and so is the player's hero by all but a wizard's ordinary blow.
std::vector<Ref<Unit_Base>> Skill_Base::GetVictims(vec3 center, float fRadius, ITEM_EQUIPPOS nWith) const {
    auto units = m_pUnit->GetUnitsInSphere(center, fRadius);
    std::erase_if(units, [&](auto& pUnit) {
        return !pUnit->m_bIsLive || pUnit->m_bIsMercenary || pUnit->nSide() == m_pUnit->nSide()
               || (pUnit->bIsMainPlayer() && nWith != ITEM_EQUIPPOS::WEAPON_MISSILE);
    });
    // Cut only after the filter, so that the dead and the unit's own side take up none of the 16
    // places.
    if (units.size() > 16) units.resize(16);
    return units;
}

void Skill_Base::AttackCheck(ITEM_EQUIPPOS nWith, const std::vector<Ref<Unit_Base>>& victims) const {
    // Tested again because a unit may have died or vanished between the choice and this moment.
    for (auto& pUnit : victims)
        if (pUnit && pUnit->m_bIsLive) m_pUnit->ReportHit(*pUnit, nWith, true);
}
}
