// Directions and angles of the air combat. Angles are radians. A turn about x lowers the nose, one about y goes to the
// right, one about z raises the right wing.
#pragma once
#include "engine/scene/maths.h"

namespace KVR7 {

inline engine::vec3 Normalized(engine::vec3 v) { // zero for one that is too short to have a direction
    const float fLength = glm::length(v);
    return fLength < 0.00001f ? engine::kZero : v / fLength;
}
inline engine::vec3 Flattened(engine::vec3 v) { return {v.x, 0, v.z}; }

// Of two directions. Rounding may carry their cosine beyond 1.
inline float AngleBetween(engine::vec3 a, engine::vec3 b) { return std::acos(std::clamp(glm::dot(a, b), -1.f, 1.f)); }
inline float NoseDownAngle(engine::vec3 forward) { return AngleBetween(forward, engine::kUp) - 1.5707964f; }
}
