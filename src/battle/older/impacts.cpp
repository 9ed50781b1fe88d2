/*
 * Finds the ground under a ray and shows how crashes look and sound. SurfaceOf turns the tag of a
 * hit into a Surface, which picks both the look and the sound of a splash. ShowSplash and
 * ShowExplosion take an effect from the pool, give it its script if it has none, and start it. The
 * script then sees to the return through DespawnEffect.
 */
#include "impacts.h"
#include "app/sound_mgr.h"
#include "battle/units/effects.h"
#include "battle/units/unit_base.h"
#include "core/clock.h"
#include "core/dice.h"
#include "engine/motion/animation.h"
#include "tables/airplanes.h"

namespace KVR7 {

RayHit FindGround(const Ray& ray, float fReach) {
    auto& world = *World::Current();
    // The mask has a single bit, so the ray meets nothing but the MapGround layer: layer 8 would
    // give 256.
    return Raycast(world, ray, fReach, 1u << world.Layer("MapGround"));
}

Surface SurfaceOf(const RayHit& ground) {
    // Needs a real hit, as the collider is read without a check.
    auto& szTag = ground.collider->GetGameObject().tag;
    return szTag == "Ground" ? Surface::Ground : szTag == "Water" ? Surface::Water : Surface::Other;
}

// Surface::Other shows neither look and plays no sound, yet returns true because the effect
// exists.
bool ShowSplash(Surface nSurface, vec3 place) {
    auto* pEffect = SpawnEffect("Effect_GroundSplash", place, false);
    if (!pEffect) return false;
    GetOrAdd<Effect_GroundSplash>(pEffect->GetGameObject()).ActiveEffect(nSurface);
    if (nSurface == Surface::Ground) PlayBattleSound(Format("Gun_Crash_hard{0:D2}", Dice::Show().Roll(0, 5)), place);
    if (nSurface == Surface::Water) PlayBattleSound("Gun_Crash_warter", place);
    return true;
}

void ShowExplosion(const Unit_Base& unit) {
    auto* pInfo = unit.m_pAirplaneInfo();
    const vec3 place = unit.position();
    Transform* pExplosion = nullptr;
    if (pInfo && !pInfo->szDieMotionFileName.empty() && pInfo->szDieMotionFileName != "-")
        pExplosion = SpawnEffect(pInfo->szDieMotionFileName, place, false);
    // Reached when the row names no effect, names "-", or names one that could not be spawned.
    if (!pExplosion)
        pExplosion = SpawnEffect(Format("Effect_PlaneExplosion_{0:D2}", Dice::Show().Roll(0, 2)), place, false);
    if (!pExplosion) return;
    pExplosion->SetRotation(unit.rotation());
    // ActiveEffect looks for the clip on its own object, so the script goes where the first clip
    // is, perhaps on a child. m_pExplosion keeps the root, because that is what must go back to
    // the pool.
    const auto clips = pExplosion->GetGameObject().GetInChildren<ClipPlayer>(true);
    auto& effect = GetOrAdd<Effect_Explosion>(clips.empty() ? pExplosion->GetGameObject() : clips[0]->GetGameObject());
    effect.m_pExplosion = pExplosion;
    effect.ActiveEffect();

    using enum ITEM_EQUIPPOS;
    // The last damage decides the sound: rocket, missile and bomb share one, and the rest draw
    // from the plane_fallout sounds.
    const auto nLast = unit.m_nLastDamagedType;
    const bool bIsHeavy = nLast == WEAPON_ROCKET || nLast == WEAPON_MISSILE || nLast == WEAPON_BOMB;
    SoundMgr::PlaySoundEffect(bIsHeavy ? "falldownbomber" : Format("plane_fallout{0}", Dice::Show().Roll(3, 5)),
                              pExplosion, SoundMgr::Instance()->SoundEffectVolume);
}

void Effect_Explosion::ActiveEffect() {
    if (auto* pAnimation = GetGameObject().Get<ClipPlayer>()) pAnimation->Play();
    DespawnEffect(m_pExplosion, 10);
}
void Effect_Explosion::CallTrigger() { DespawnEffect(m_pExplosion); }
void Effect_Explosion::OnAnimationEvent(const AnimationEvent& event) {
    if (event.function == "CallTrigger") CallTrigger();
}

// Sets both looks each time, since a pooled effect still shows what its last use chose.
void EffectBase::ActiveEffect(Surface nTheType) {
    SetActive(trn_Ground, nTheType == Surface::Ground);
    SetActive(trn_Water, nTheType == Surface::Water);
    DespawnEffect(transform(), m_fEffectLife());
}

void BrokenAirplane::SetStartPos(vec3, Transform* trnTheBrokenObj) {
    // Starts the count in game time: a wreck set at 100 goes in the first Update after 130.
    m_fStartTick = Clock::GameTime();
    m_trnBorkenObj = trnTheBrokenObj;
}
// Only once: the pool may give the wreck to somebody else.
void BrokenAirplane::Update() {
    if (Clock::GameTime() - m_fStartTick > LIVE_TICK) DespawnEffect(std::exchange(m_trnBorkenObj, nullptr));
}
}
