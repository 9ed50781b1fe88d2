#include "app/debug_ex.h"
#include "app/value_mgr.h"
#include "battle/relays.h"
#include "battle/scene_in_game.h"
#include "core/clock.h"
#include "engine/drawing/stage.h"
#include "records/hits.h"
#include "tables/animations.h"
#include "tables/infoz_mgr.h"
#include "unit_base.h"

namespace KVR7 {

// -- Moving

float Unit_Base::DistanceTo(const Unit_Base& other) const { return glm::distance(position(), other.position()); }

// A blow that has begun lands first. The rest of its clip is then cut off, or the figure would slide.
void Unit_Base::RunTo(vec3 place, float fFarSpeed) {
    if (!m_Agent || Clock::GameTime() < m_fStrikeEnd) return;
    m_Agent->Resume();
    m_Agent->SetDestination(FindWayRound(place));
    if (fFarSpeed > 0) m_Agent->speed = glm::distance(position(), place) >= 25 ? fFarSpeed : 7;
    SetRunning(m_Agent->HasPath());
}

// Agents know their way round walls, but get stuck behind those who stand in it. A hero who has hardly moved for a
// moment shoulders through until it is there. The others try a few steps sideways, where no wall is, and if that fails,
// the other side.
vec3 Unit_Base::FindWayRound(vec3 place) {
    constexpr double kMoment = 0.3;
    auto& way = m_way;
    if (!m_bRuns || Clock::GameTime() >= way.fNextLook) {
        const bool bIsStuck = m_bRuns && glm::distance(position(), way.from) < 0.5f;
        const bool bHasTried = way.detour.has_value();
        way.detour.reset();
        if (bIsStuck && !bIsNpc()) {
            m_Agent->priority = 0;
        } else if (const vec3 ahead = place - position(); bIsStuck && ahead != kZero) {
            const vec3 aside = glm::cross(kUp, glm::normalize(ahead));
            if (bHasTried || !Stage::Of(GetWorld()).paths.IsOpen(*m_Agent, position() + aside * 2.f * way.fSide))
                way.fSide = -way.fSide;
            way.detour = position() + aside * 4.f * way.fSide;
        }
        way.from = position();
        way.fNextLook = Clock::GameTime() + (bIsStuck ? 1.5 : 1) * kMoment;
    }
    return way.detour.value_or(place);
}

void Unit_Base::StandStill() {
    if (m_Agent) m_Agent->SetDestination(position());
    SetRunning(false);
}

void Unit_Base::FinishRun() {
    if (m_Agent && !m_Agent->HasPath()) SetRunning(false);
}

void Unit_Base::SetRunning(bool bRuns) {
    if (!m_AnimCont || bRuns == std::exchange(m_bRuns, bRuns)) return;
    m_AnimCont->SetBool("Run", bRuns);
    if (bRuns) m_AnimCont->Play("Run");
    if (m_Agent) m_Agent->priority = m_way.nPriority;
}

void Unit_Base::Face(vec3 place, bool bAtOnce) {
    const vec3 way = (place - position()) * vec3(1, 0, 1);
    if (way == kZero) return;
    rotation(glm::slerp(rotation(), LookRotation(way), bAtOnce ? 1 : std::min(float(GetWorld().delta) * 18, 1.f)));
}

// -- Striking

bool Unit_Base::IsAttackDue(double fCadence) {
    if (!m_AnimCont || m_fAnimTick > Clock::GameTime()) return false;
    m_fAnimTick = Clock::GameTime() + fCadence;
    return true;
}

void Unit_Base::PlayAttack(int32_t nNumber) { PlayAction(Format("Attack_{0:D2}", nNumber)); }

void Unit_Base::PlayAction(const std::string& szTrigger) {
    m_szCurrentAnimKey = szTrigger;
    m_fStrikeEnd = Clock::GameTime() + 1;
    if (m_AnimCont) m_AnimCont->SetTrigger(szTrigger, false);
}

void Unit_Base::SetAnimationEvent() {
    struct Columns {
        Text AnimInfo::*szClip, AnimInfo::*szBlows, AnimInfo::*szEffects;
        int32_t nCode; // of its blows; that of its effects is 100 more
    };
#define CLIP(kind, n, nCode)                                                                                           \
    { &AnimInfo::szAnimName_##kind##n, &AnimInfo::szTime_##kind##n, &AnimInfo::szTime_##kind##_FX##n, nCode }
    static constexpr Columns kClips[] = {
        CLIP(Attack, 01, 1),    CLIP(Attack, 02, 2),    CLIP(Attack, 03, 3),    CLIP(Special, 01, 201),
        CLIP(Special, 02, 202), CLIP(Special, 03, 203), CLIP(Special, 04, 204), CLIP(Special, 05, 205),
        CLIP(Special, 06, 206), CLIP(Special, 07, 207), CLIP(Special, 08, 208), CLIP(Special, 09, 209),
        CLIP(Special, 10, 210), CLIP(Special, 11, 211), CLIP(Special, 12, 212), CLIP(Special, 13, 213),
        CLIP(Special, 14, 214), CLIP(Special, 15, 215), CLIP(Special, 16, 216)};
#undef CLIP

    auto* pInfo = Infoz<AnimInfo>(m_nAirplaneInfoIdx);
    if (!pInfo) return;
    if (!m_Animator || !m_Animator->animations)
        return DebugEx::LogWarning("ERR~~!! m_Animator.runtimeAnimatorController == null [{0}]", m_nAirplaneInfoIdx);
    for (auto& pClip : m_Animator->Clips()) {
        auto* pColumns = std::ranges::find(kClips, pClip->name, [&](auto& c) { return std::string(pInfo->*c.szClip); });
        if (pColumns == std::end(kClips)) continue;
        AddClipEvents(*pClip, pInfo->*pColumns->szBlows, {.function = AnimEvent::kAttack, .value = pColumns->nCode});
        AddClipEvents(*pClip, pInfo->*pColumns->szEffects,
                      {.function = AnimEvent::kEffect, .value = pColumns->nCode + 100});
    }
}

// Units of one model share their clips, for as long as the program runs.
bool Unit_Base::AddClipEvents(AnimationClip& clip, std::string_view szTimes, AnimationEvent event) {
    bool bAdded = false;
    for (auto& szTime : Split(szTimes, ',')) {
        event.time = ParseNumber<float>(szTime).value_or(0);
        if (std::ranges::any_of(clip.events, [&](auto& e) { return e.time == event.time && e.value == event.value; }))
            continue;
        clip.events.push_back(event);
        bAdded = true;
    }
    return bAdded;
}

// The room counts whatever it is told, so it is here that friends are spared.
std::vector<Ref<Unit_Base>> Unit_Base::GetEnemiesInReach() const {
    if (!m_ColliderCheck) return {};
    auto units = m_ColliderCheck->m_lstTargetz;
    std::erase_if(units, [&](auto& pUnit) { return !pUnit || !pUnit->m_bIsLive || pUnit->nSide() == nSide(); });
    return units;
}

// A mercenary strikes and is struck under the key of its owner.
void Unit_Base::ReportHit(const Unit_Base& to, ITEM_EQUIPPOS nWith, bool bIsCritical) const {
    auto keyOf = [](const Unit_Base& unit) {
        const Unit_Base* pKeeper = unit.m_bIsMercenary ? unit.m_OwnerUnit4Mercenary.get() : &unit;
        const bool bHasKey =
            pKeeper && (!pKeeper->bIsNpc() || pKeeper->nObjKey() != -1); // a hero without a number is -1
        return bHasKey ? pKeeper->m_pMissionObjKey() : nullptr;
    };
    auto hit = Make<_HitInfo>();
    hit->fromKey = keyOf(*this);
    hit->toKey = keyOf(to);
    hit->nWeaponEquipPos = nWith;
    hit->nDistance = 100;
    hit->fromAltitude = hit->toAltitude = ALTITUDE::MIDDLE;
    hit->bIsCritical = bIsCritical;
    hit->bIsToMercenary = to.m_bIsMercenary;
    hit->nToMercenaryPos = to.m_MercenaryPos;
    if (hit->fromKey && hit->toKey) SceneMgr_InGame::AddHitInfo(hit);
}
}
