/*
 * Takes effects from the battle's pool, starts their particles and hands them back, and plays
 * sounds at a share of the effects' volume.
 */
#include "effects.h"
#include "app/sound_mgr.h"
#include "app/spawn_pool_mgr.h"
#include "engine/drawing/particles.h"

namespace KVR7 {

Transform* SpawnEffect(const std::string& szTheName, vec3 place, bool bLoops) {
    auto* pEffect = SpawnPoolMgr::SpawnItem(SpawnPoolMgr::m_szPoolName_InGame(), szTheName, true);
    if (!pEffect) return nullptr;
    // A pooled effect may still have the scale of its last use.
    pEffect->SetLocalScale(kOne);
    pEffect->SetPosition(place);
    for (auto* pParticles : pEffect->GetGameObject().GetInChildren<ParticleSystem>()) {
        // False leaves each system's own setting as it is.
        if (bLoops) pParticles->loop = true;
        pParticles->Play();
    }
    return pEffect;
}

void DespawnEffect(Transform* pEffect, float fTheSeconds) {
    if (pEffect) SpawnPoolMgr::DespawnItem(SpawnPoolMgr::m_szPoolName_InGame(), pEffect, fTheSeconds);
}

void PlayBattleSound(const std::string& szTheName, vec3 place, float fShare) {
    // Without a sound manager there is no volume to scale, and nothing plays.
    if (auto* pSounds = SoundMgr::Instance())
        SoundMgr::PlaySoundEffect(szTheName, place, pSounds->SoundEffectVolume * fShare);
}
}
