// Poses. The world is left-handed: +Y is up, +Z forward; angles in degrees turn about z, then x, then y.
#pragma once
#include <algorithm>
#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <optional>

namespace engine {
using glm::mat4;
using glm::quat;
using glm::vec2;
using glm::vec3;
using glm::vec4;

constexpr vec3 kZero{0, 0, 0}, kOne{1, 1, 1}, kRight{1, 0, 0}, kUp{0, 1, 0}, kForward{0, 0, 1};
constexpr quat kNoRotation{1, 0, 0, 0};

struct Ray {
    vec3 from, direction; // the direction has the length 1
    vec3 At(float distance) const { return from + direction * distance; }
};
// Where a ray meets the plane through a point; none when it runs beside it or away from it.
std::optional<vec3> Meet(const Ray&, vec3 point, vec3 normal);

quat Euler(vec3 degrees);
vec3 EulerAngles(quat);                         // in degrees, 0 to 360
quat LookRotation(vec3 forward, vec3 up = kUp); // no rotation for a zero vector
template <class T> T Lerp(const T& a, const T& b, float t) { return a + (b - a) * std::clamp(t, 0.f, 1.f); }
}
