// Short-lived effects. All come from the battle's pool and return to it by themselves.
#pragma once
#include "ui/script_matching.h"

namespace KVR7 {

// Its particles play at once. Null: there is none of this name.
Transform* SpawnEffect(const std::string& szTheName, vec3 place, bool bLoops = true);
void DespawnEffect(Transform*, float fTheSeconds = 0);
void PlayBattleSound(const std::string& szTheName, vec3 place, float fShare = 1); // of the effects' volume

class Effect_Explosion : public ScriptMatching { // beside the clip that it plays
public:
    void ActiveEffect();                               // for 10 seconds
    void CallTrigger() { DespawnEffect(transform()); } // the clip may end it earlier
};

class Effect_GroundSplash : public ScriptMatching {
    BOUND(Transform, trn_Ground, trn_Water);

public:
    void ActiveEffect(int32_t nTheType); // 0: on land, 1: on water
};
}
