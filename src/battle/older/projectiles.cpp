/*
 * Moves pooled projectiles, finds what they meet and works out their explosions. Fire stores the
 * attacker and restarts a routine that sets the state to Shot once the object is ready; from then
 * on Update reads that state to give the frame to the flight or to the explosion. A flight moves
 * first and then looks for targets. Contact, ground or the end of its time can lead to Explode,
 * and from there, at once or after an explosion, to Despawn. The clock, the hit list and the last
 * checked position outlive a flight, so Fire and Firing reset them for the next.
 */
#include "projectiles.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "battle/units/effects.h"
#include "battle/units/unit_main_player.h"
#include "core/dice.h"
#include "core/numbers.h"
#include "geometry.h"
#include "records/hits.h"
#include "tables/enums.h"
#include "tables/global_value.h"
#include "tables/skills.h"

namespace KVR7 {

// A kind that a constructor passes in needs its row here, for the result of the search is used
// without a test. Explosive kinds also need a splash weight, which Explosive::CheckTarget
// dereferences.
const WeaponBase::Kind& WeaponBase::KindOf(WeaponKind nTheKind) {
    using enum ITEM_EQUIPPOS;
    using K = WeaponKind;
    using G = GlobalValue;
    // Infinity switches a limit off without a special case: std::min then keeps the plain speed,
    // and the clock never reaches the life time.
    constexpr float kAny = std::numeric_limits<float>::infinity();
    // clang-format off
    static constexpr Kind kAll[] = {
        //                                  speed      seconds    range
        {K::Bullet,        WEAPON_GUN,      150, kAny, 2,    2,   5,  1,  nullptr},
        {K::BackgunBullet, WEAPON_BACKGUN1, 30,  kAny, 2,    2,   4,  1,  nullptr},
        {K::Cannon,        WEAPON_CANNON,   20,  80,   1,    2,   6,  1,  nullptr},
        {K::Rocket,        WEAPON_ROCKET,   26,  90,   3,    3,   10, 20, &G::fSplashDamageWeight_ROCKET},
        {K::Missile,       WEAPON_MISSILE,  20,  80,   5,    3,   10, 17, &G::fSplashDamageWeight_Missile},
        {K::Airmine,       WEAPON_AIRMINE,  0,   kAny, 10,   3,   10, 20, &G::fSplashDamageWeight_AIRMINE},
        {K::Bomb,          WEAPON_BOMB,     10,  18,   kAny, 8,   6,  8,  &G::fSplashDamageWeight_BOMB},
        {K::Torpedo,       WEAPON_TORPEDO,  15,  30,   15,   8,   8,  15, &G::fSplashDamageWeight_Torpedo}};
    // clang-format on
    return *std::ranges::find(kAll, nTheKind, &Kind::nKind);
}

// -- From the pool and back

WeaponBase::WeaponBase(WeaponKind nTheKind) : m_kind(KindOf(nTheKind)) {}

Routine WeaponBase::Initialize() {
    co_await NextFrame();
    m_bIsReady = true;
}

// The state None keeps Update idle until Firing has run, so a projectile that is not ready yet
// neither moves nor ages.
void WeaponBase::Fire(Unit_Base* pTheAttacker) {
    m_pAttacker = pTheAttacker;
    if (!m_pAttacker) return;
    m_nWeaponState = WeaponState::None;
    m_fTimeChecker = 0;
    Restart("Firing", Firing());
}

Routine WeaponBase::Firing() {
    while (!m_bIsReady) co_await NextFrame();
    m_nWeaponState = WeaponState::Shot;
    SetActive(trn_Projectile, true);
    SetActive(trn_Effect, false);
    m_lstHitList.clear();
    // Without this the first ground check would sweep from wherever the pooled object ended its
    // last flight.
    m_vCheckedPos = position();
}

void WeaponBase::Update() {
    if (m_nWeaponState == WeaponState::None) return;
    m_fTimeChecker += dt();
    if (m_nWeaponState == WeaponState::Explosion) return FrameMove_Explosion();
    FrameMove_Shot();
    // The state is asked again before each step, because the one before may already have ended the
    // flight.
    if (m_nWeaponState == WeaponState::Shot && m_fTimeChecker >= m_kind.m_fLifeTime) Explode(false);
    if (m_nWeaponState == WeaponState::Shot) CheckGroundCrash();
}

// Over all the way that it has come, and a little more: a ray does not meet what it begins on.
void WeaponBase::CheckGroundCrash() {
    constexpr float kOverlap = 0.01f;
    // The old position is taken and the new one stored in one go. At 150 units a second and 60
    // frames a second a bullet covers 2.5 units between two checks, so testing just its end point
    // could miss thin ground.
    const vec3 from = std::exchange(m_vCheckedPos, position()), way = Normalized(position() - from);
    if (way == kZero) return;
    if (auto ground = FindGround({from - way * kOverlap, way}, glm::distance(from, position()) + kOverlap))
        GroundCrash(ground);
}

void WeaponBase::BeginExplosion(bool bIsSeen) {
    SetActive(trn_Projectile, false);
    SetActive(trn_Effect, bIsSeen);
    m_nWeaponState = WeaponState::Explosion;
    // From here the clock counts the explosion, which m_fEffectTime limits, and no longer the
    // flight.
    m_fTimeChecker = 0;
}

void WeaponBase::FrameMove_Explosion() {
    if (m_fTimeChecker >= m_kind.m_fEffectTime) Despawn();
}

void WeaponBase::Despawn() {
    m_nWeaponState = WeaponState::None;
    DespawnEffect(transform());
}

// -- Its numbers

float WeaponBase::m_fSpeed() const {
    // Boosting raises the added part alone: a rocket with 40 added flies 26 + 40 = 66, and 26 + 60
    // = 86 while its attacker boosts.
    return m_kind.m_fBaseSpeed + m_fAdditionalSpeed * (m_pAttacker && m_pAttacker->m_bIsBoost ? 1.5f : 1);
}

int32_t WeaponBase::m_nDamage() const { return Trunc(Dice::Battle().RollFloat(0.9f, 1) * float(m_nDamageBase)); }

float WeaponBase::Reduced(float fRange) const {
    // Both reductions can apply together: a bullet's hit range of 5 becomes 2.5 in such a battle,
    // and 1.875 if an NPC fired it there.
    if (K7DAziMgr::bIsPVP() || K7DAziMgr::bIsRVR()) fRange *= m_fPVPReduceRange;
    return m_pAttacker && m_pAttacker->bIsNpc() ? fRange * m_fNpcReduceRange : fRange;
}

float WeaponBase::Widened(float fRange) const {
    // The equipment value is a plain factor, not a bonus on top of 1.
    return IsHeros() ? fRange * Unit_MainPlayer::GetCappedSubOptValue(IDX_ITEMSUBOPT::HIT_PERCENT) : fRange;
}

// -- Whom it hits

bool WeaponBase::IsHeros() const { return m_pAttacker && m_pAttacker->bIsMainPlayer(); }

// The result points into m_pColliderz, which has room for ten, and holds until the next Scan of
// this projectile. With no attacker it is empty, which is why the code that handles hits can use
// m_pAttacker untested.
std::span<Ref<Collider>> WeaponBase::Scan(vec3 center, float fRadius) {
    if (!m_pAttacker) return {};
    const int nFound = OverlapSphere(GetWorld(), center, fRadius, m_pColliderz, m_pAttacker->nTargetLayer());
    return {m_pColliderz.data(), size_t(nFound)};
}

Unit_Base* WeaponBase::Meet(Collider* pCollider) {
    if (std::ranges::count(m_lstHitList, pCollider, &Ref<Collider>::get)) return nullptr;
    // Noted even if no unit owns it, so that later frames skip it early. The list holds colliders,
    // not units.
    m_lstHitList.push_back(pCollider);
    return pCollider->GetGameObject().GetInParents<Unit_Base>();
}

bool WeaponBase::RollCritical() {
    const float fBonus = Unit_MainPlayer::GetCappedSubOptValue(IDX_ITEMSUBOPT::CRITICAL);
    // With a product of 20, a roll of 20 is still critical and 21 is not.
    return fBonus * float(GlobalValue::nCriticalProbability) >= float(Dice::Battle().Roll(0, 100));
}

// Needs an attacker. nDistance is a percentage, not a length: its callers pass 100 for bullets,
// half the relative offset for cannons, and the splash weight for explosions.
void WeaponBase::ReportHit(const Unit_Base& to, int32_t nDistance, bool bIsCritical) const {
    Post<_Msg4Client_InGame_Hit_Marker>();
    auto hit = Make<_HitInfo>();
    hit->fromKey = m_pAttacker->m_pMissionObjKey();
    hit->toKey = to.m_pMissionObjKey();
    hit->nWeaponEquipPos = m_kind.m_nEquipPos;
    hit->nDistance = nDistance;
    hit->fromAltitude = hit->toAltitude = ALTITUDE::MIDDLE;
    hit->bIsCritical = bIsCritical;
    SceneMgr_InGame::AddHitInfo(hit);
}

// -- Guns

void GunshotBase::FrameMove_Shot() {
    Advance(GetSpeedFlown());
    CheckTarget(position(), m_fHitRange());
}

// Another player's shot only bursts, for his own client reports it; the computer's flies on.
void GunshotBase::CheckTarget(vec3 center, float fRange) {
    const float fRadius = Widened(fRange);
    bool bHasPierced = false;
    for (Collider* pCollider : Scan(center, fRadius)) {
        auto* pUnit = Meet(pCollider);
        if (!pUnit) continue;
        if (m_pAttacker->bIsPilot()) return Explode(true);
        // A unit that avoids the shot has been noted by Meet, so the same shot does not try that
        // collider again.
        if (!IsHeros() || pUnit->m_bAvoid) continue;

        const bool bIsCritical = RollCritical();
        // One success lets the shot pass the remaining units of this scan too; in the next frame
        // it has to roll afresh.
        bHasPierced |= RollPiercing();
        const float fOff = glm::distance(center, pUnit->position()) / fRadius;
        // For a cannon with a radius of 6, a unit 3 away gives 0.5 * 0.5 * 100 = 25; one at the
        // centre gives 0.
        ReportHit(*pUnit, m_kind.nKind == WeaponKind::Cannon ? Trunc(fOff * 0.5f * 100) : 100, bIsCritical);
        if (!bHasPierced) return Explode(true);
    }
}

bool GunshotBase::RollPiercing() const {
    return m_kind.nKind == WeaponKind::Bullet && Unit_MainPlayer::RollSubOpt(IDX_ITEMSUBOPT::PIERCING_SHOT);
}

// A shot that runs out of time or meets the ground goes straight back to the pool, without an
// explosion phase.
void GunshotBase::Explode(bool bCrash) {
    if (bCrash)
        BeginExplosion();
    else
        Despawn();
}

void GunshotBase::GroundCrash(const RayHit& ground) {
    Explode(false);
    ShowSplash(SurfaceOf(ground), ground.at);
}

// -- All that explodes

void Explosive::Fire(Unit_Base* pTheAttacker) {
    // Clears what the last flight left behind. A target therefore has to be set after this call.
    m_TMTarget = nullptr;
    m_fExplosionTime = 0;
    m_fAccel = 1;
    WeaponBase::Fire(pTheAttacker);
}

void Explosive::FrameMove_Explosion() {
    // At exactly 0 it still checks once. Over several frames the hit list keeps a collider from
    // counting twice, while units that fly in later are hit as well.
    if (m_fExplosionTime >= 0) {
        CheckTarget(position(), GetBlastRange());
        m_fExplosionTime -= dt();
    }
    WeaponBase::FrameMove_Explosion();
}

void Explosive::CheckTarget(vec3 center, float fRange) {
    const auto found = Scan(center, Widened(fRange));
    if (found.empty()) return;
    // In flight a single collider is enough, whoever fired. Meet is not called here, so the unit
    // that sets it off can still be hit by the explosion.
    if (m_nWeaponState == WeaponState::Shot) return OnContact(center);
    if (!IsHeros()) return;

    bool bHasHit = false;
    for (Collider* pCollider : found) {
        auto* pUnit = Meet(pCollider);
        if (!pUnit || pUnit->m_bAvoid) continue;
        const float fAtRim = *m_kind.pSplashWeight;
        // Measured against the full explosion range, even where the scan used another radius. With
        // a rim share of 0.5 and a range of 20, a unit 10 away gets 0.5 + 0.5 * 0.5 = 0.75 and is
        // reported as 75. Beyond the range the nearness is negative, and std::abs keeps the weight
        // from being so.
        const float fNearness = 1 - glm::distance(center, pUnit->position()) / m_fExplosionRange();
        const float fWeight = std::abs(fAtRim + fNearness * (1 - fAtRim));
        const bool bIsCritical = RollCritical();
        OnSplash(*pUnit, fWeight, bIsCritical);
        ReportHit(*pUnit, Trunc(fWeight * 100), bIsCritical);
        bHasHit = true;
    }
    if (bHasHit && m_kind.nKind != WeaponKind::Bomb) ShowImpact(center);
}

void Explosive::OnContact(vec3 center) {
    Explode(true);
    ShowImpact(center);
}

void Explosive::ShowImpact(vec3 place) const {
    if (auto* pInset = dynamic_cast<UI_BaseBombingView*>(SceneMgr_InGame::m_pBombing_RTT()))
        pInset->StartShowMain(place, m_kind.nKind == WeaponKind::Bomb);
}

void Explosive::GroundCrash(const RayHit& ground) {
    // Moved to the point of impact first, since sound and blast are both placed by position().
    position(ground.at);
    if (SurfaceOf(ground) == Surface::Ground) PlayBattleSound("airstrike_expl_3", position());
    if (SurfaceOf(ground) == Surface::Water) PlayBattleSound("expl_water", position());
    Explode(true);
}

// Finding and steering take turns: a target found in this frame is followed from the next, and one
// that is let go leads to a new search.
void Explosive::Seek(bool bIsLevel) {
    if (m_TMTarget)
        TraceTarget(bIsLevel);
    else
        FindTarget();
}

void Explosive::FindTarget() {
    // The sphere begins at the nose and ends 100 ahead, so the search starts from that distance
    // and narrows with each nearer candidate.
    float fNearest = 2 * m_fTargetingRange;
    for (auto& pCollider : Scan(position() + forward() * m_fTargetingRange, m_fTargetingRange)) {
        const vec3 way = pCollider->GetTransform().Position() - position();
        if (glm::dot(forward(), way) < m_fTraceAngle || glm::length(way) > fNearest) continue;
        fNearest = glm::length(way);
        m_TMTarget = &pCollider->GetTransform();
    }
}

void Explosive::TraceTarget(bool bIsLevel) {
    vec3 way = m_TMTarget->Position() - position();
    if (bIsLevel) way = Flattened(way);
    const float fDistance = glm::length(way);
    // Lets go of a target more than about 37 degrees off the nose (cosine 0.8), further than 75,
    // or already within hit range, where CheckTarget takes over.
    if (glm::dot(forward(), Normalized(way)) < m_fTraceAngle || fDistance > 75 || fDistance < m_fHitRange())
        m_TMTarget = nullptr;
    else
        rotation(LookRotation(Lerp(forward(), Normalized(way), m_fTraceWeight * dt())));
}

float Explosive::FloatRound(float fValue) { return float(Trunc(fValue * 1000)) * 0.001f; }

// Its nose sinks by what is left of the angle in each second, and the steeper it falls, the more speed it gains.
void Explosive::Fall(vec3 towards, float fSpeed) {
    // Close to the goal it snaps to the exact direction; otherwise it would creep, since steps of
    // a thousandth or less are dropped.
    if (glm::dot(forward(), towards) >= 0.999f)
        rotation(LookRotation(towards, up()));
    else if (const float fStep = FloatRound(FloatRound(AngleBetween(forward(), towards)) * dt()); fStep > 0.001f)
        Pitch(fStep);
    // Straight down it gains 9.8 a second, in level flight nothing. The gain is added after the
    // caller's speed limit, so a fall can exceed the table's top speed.
    m_fAccel += glm::dot(forward(), -kUp) * 9.8f * dt();
    Advance(fSpeed + m_fAccel);
}

// -- Rockets and missiles

void Rocket::FrameMove_Shot() {
    constexpr float kArmedAfter = 0.2f; // seconds
    Advance(GetSpeedFlown());
    // The sphere sits behind the nose: with a hit range of 10 it reaches 6 ahead and 14 back.
    if (m_fTimeChecker > kArmedAfter) CheckTarget(position() - forward() * m_fHitRange() * 0.4f, m_fHitRange());
}

void Rocket::OnContact(vec3 center) {
    PlayBattleSound("rocket_expl", position());
    Explosive::OnContact(center);
}

void Rocket::Explode(bool bCrash) {
    m_fExplosionCrash = bCrash ? 1 : 0.8f;
    // Out of an effect time of 3 seconds, a crash hits for 1.8 and an expired rocket for 0.6.
    m_fExplosionTime = m_kind.m_fEffectTime * (bCrash ? 0.6f : 0.2f);
    BeginExplosion();
}

// -- Bombs and mines

float Bomb::m_fHitRange() const { return Explosive::m_fHitRange() * (Unit_MainPlayer::Instance() ? 2 : 1); }

void Bomb::FrameMove_Shot() {
    constexpr float kAbyss = -1000; // it has missed the map
    Fall(m_vTargetPos ? Normalized(*m_vTargetPos - position()) : -kUp, GetSpeedFlown());
    CheckTarget(position(), m_fHitRange());
    // Bombs have no time limit, so one that meets neither unit nor ground has to be ended here.
    if (position().y < kAbyss) Explode(false);
}

void Bomb::GroundCrash(const RayHit& ground) {
    position(ground.at);
    Explode(false);
}

// Those of a whole pattern have no explosions of their own to show.
void Bomb::Explode(bool) {
    using enum IDX_SKILLINFO;
    auto* pSkill = Infoz<SkillInfo>(m_nSkillInfoIdx);
    const auto nSkill = IDX_SKILLINFO(pSkill ? pSkill->nIdx : 0);
    const bool bIsSeen = nSkill != CARPET_BOMBING && nSkill != INTENSIVE_BOMBING && nSkill != EXTENDED_BOMBING;
    if (bIsSeen && trn_Effect) trn_Effect->SetLocalScale(kOne);
    // Fire does not clear the target, so a reused bomb would otherwise steer for the old place.
    m_vTargetPos.reset();
    m_fExplosionTime = m_kind.m_fEffectTime * 0.6f;
    BeginExplosion(bIsSeen);
}

void Airmine::FrameMove_Shot() {
    // It sinks along its own up axis by 0.1 a second, about one unit in its life of 10 seconds.
    position(position() + up() * m_fDownSpeed * dt());
    CheckTarget(position(), m_fHitRange());
}

// It does not wait for the room's answer.
void Airmine::OnSplash(Unit_Base& unit, float fWeight, bool bIsCritical) {
    // With a weight of 0.75 and 100 drawn, it deals 75, or 150 if the critical weight is 2.
    const int32_t nDamage = Trunc(fWeight * float(m_nDamage()) * (bIsCritical ? GlobalValue::fCriticalWeight : 1));
    unit.SetDamaged(m_pAttacker->m_pMissionObjKey(), nDamage, m_kind.m_nEquipPos, bIsCritical);
}

void Airmine::Explode(bool) {
    m_fExplosionTime = m_kind.m_fEffectTime;
    BeginExplosion();
}

// -- Torpedoes

void Torpedo::Fire(Unit_Base* pTheAttacker) {
    m_bIsWaterMoving = false;
    Explosive::Fire(pTheAttacker);
}

void Torpedo::FrameMove_Shot() {
    // Evaluated at the call, so the limit changes in the very frame in which it levels. A speed of
    // 55 is cut to 30 while falling and to 50 once it runs level.
    auto speed = [this] { return m_bIsWaterMoving ? std::min(m_fSpeed(), 50.f) : GetSpeedFlown(); };
    if (position().y > 0) {
        Fall(-kUp, speed());
    } else {
        WaterRotation();
        Seek(true);
        LevelOut();
        Advance(speed());
    }
    CheckTarget(position(), m_fHitRange());
}

void Torpedo::WaterRotation() {
    constexpr float kLevel = -0.0001f; // or rounding would make a level one pull up again and again
    // A negative pitch lifts the nose, here by 3 radians a second; the higher speed limit waits
    // until it is level.
    if (forward().y < kLevel) return Pitch(m_fwaterRotSpeed * dt());
    LevelOut();
    m_bIsWaterMoving = true;
}

// By about half of its slope, whatever its heading.
void Torpedo::LevelOut() { Pitch(-std::sin(NoseDownAngle(forward()) / 2)); }

void Torpedo::GroundCrash(const RayHit& ground) {
    // Water does not end the flight: an extra step carries it on, while solid ground makes it a
    // dud.
    if (SurfaceOf(ground) == Surface::Water) FrameMove_Shot(); // it plunges in
    if (SurfaceOf(ground) == Surface::Ground) {
        position(ground.at);
        Explode(false);
    }
}

// A dud is neither seen nor heard, and hits for a single frame.
void Torpedo::Explode(bool bCrash) {
    if (bCrash) {
        PlayBattleSound("expl_water", position());
        // Running level it hits for the full 8 seconds, otherwise for 4. A dud keeps the 0 from
        // Fire. The flag is read here, so it must be cleared afterwards.
        m_fExplosionTime = m_kind.m_fEffectTime * (m_bIsWaterMoving ? 1 : 0.5f);
    }
    m_bIsWaterMoving = false;
    BeginExplosion(bCrash);
}
}
