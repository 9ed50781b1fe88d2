// Short-lived effects. All come from the battle's pool and return to it by themselves.
#pragma once
#include "app/custom_behaviour.h"

namespace KVR7 {

// Its particles play at once. Null: there is none of this name.
Transform* SpawnEffect(const std::string& szTheName, vec3 place, bool bLoops = true);
void DespawnEffect(Transform*, float fTheSeconds = 0);
void PlayBattleSound(const std::string& szTheName, vec3 place, float fShare = 1); // of the effects' volume
}
