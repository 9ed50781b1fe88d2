// A cubic Bézier curve in the world, run through from 0 to 1.
#pragma once
#include "engine/scene/maths.h"
#include <array>

namespace KVR7 {

struct BezierCurve {
    std::array<engine::vec3, 4> points{};

    engine::vec3 GetPoint(float t) const {
        t = std::clamp(t, 0.f, 1.f);
        const float s = 1 - t;
        // The four weights add up to 1. At t = 0.5 they are 1/8, 3/8, 3/8 and 1/8.
        return s * s * s * points[0] + 3 * s * s * t * points[1] + 3 * s * t * t * points[2] + t * t * t * points[3];
    }
    // The slope per unit of t, not per second; a caller multiplies it by its step in t.
    engine::vec3 GetVelocity(float t) const {
        t = std::clamp(t, 0.f, 1.f);
        const float s = 1 - t;
        return 3 * s * s * (points[1] - points[0]) + 6 * s * t * (points[2] - points[1])
               + 3 * t * t * (points[3] - points[2]);
    }
};
}
