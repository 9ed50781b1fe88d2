#include "maths.h"
#include <glm/gtc/constants.hpp>

namespace engine {

std::optional<vec3> Meet(const Ray& ray, vec3 point, vec3 normal) {
    float towards = glm::dot(ray.direction, normal);
    float distance = glm::dot(point - ray.from, normal) / towards;
    if (std::abs(towards) < 1e-6f || distance < 0) return {};
    return ray.At(distance);
}

quat Euler(vec3 degrees) {
    vec3 r = glm::radians(degrees);
    return glm::angleAxis(r.y, kUp) * glm::angleAxis(r.x, kRight) * glm::angleAxis(r.z, kForward);
}

vec3 EulerAngles(quat q) {
    // The matrix of Euler(): forward is (sin y cos x, -sin x, cos y cos x), the others' y are cos x (sin z, cos z).
    vec3 right = q * kRight, up = q * kUp, forward = q * kForward;
    vec3 r;
    r.x = std::asin(std::clamp(-forward.y, -1.f, 1.f));
    if (std::abs(forward.y) < 0.99999f) {
        r.y = std::atan2(forward.x, forward.z);
        r.z = std::atan2(right.y, up.y);
    } else { // looks straight up or down: only the sum of the two others counts
        r.y = std::atan2(-right.z, right.x);
        r.z = 0;
    }
    r = glm::degrees(r);
    for (int i = 0; i < 3; ++i)
        if (r[i] < 0) r[i] += 360;
    return r;
}

quat LookRotation(vec3 forward, vec3 up) {
    float length = glm::length(forward);
    if (length < 1e-6f) return kNoRotation;
    forward /= length;
    if (glm::length(glm::cross(up, forward)) < 1e-5f) up = std::abs(forward.y) > 0.9f ? kForward : kUp;
    return glm::quatLookAtLH(forward, up);
}
}
