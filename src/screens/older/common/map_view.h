// What the maps of the town and of a flight share. Marks that follow a figure over the screen: battle/world_to_ui.h.
#pragma once
#include "engine/scene/scene.h"

namespace KVR7 {
using namespace engine;

// Degrees from one level direction to another, clockwise as seen from above: 0 up to 360.
float ConvertAngle(vec3 from, vec3 to);
void TurnIcon(Transform&, float fDegrees); // to the left

// Puts a marker under the pointer, as far as that is on the screen, and shows it. Its place within its parent.
vec2 MarkPointer(Transform& marker);

// The effect that marks a point of the ground. At the top of the scene, hidden; null if there is none.
GameObject* MakeTerrainPointer();
}
