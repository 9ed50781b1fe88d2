/*
 * Drives `target` along cubic curves between waypoints. m_fWay holds the position: its whole part
 * is the waypoint last passed, the rest the share of the stretch behind it. Step() advances it at
 * the wanted speed, and Place() turns it into a world position and rotation.
 */
#include "wayglide.h"
#include "engine/scene/app.h"
#include "tween.h"

namespace engine {

void Wayglide::Start() {
    if (autoStart) Play();
}
void Wayglide::Play() { m_bPlaying = waypoints.size() > 1; }
void Wayglide::Rewind() {
    m_fWay = 0;
    Place();
}
void Wayglide::Update() {
    if (updateMode == UpdateMode::EveryFrame) Step(GetWorld().delta);
}
void Wayglide::FixedUpdate() {
    if (updateMode == UpdateMode::FixedStep) Step(App::kFixedStep);
}

void Wayglide::Step(double seconds) {
    if (!m_bPlaying || waypoints.size() < 2) return;
    float last = float(waypoints.size() - 1);
    if (m_fWay >= last) m_fWay = 0; // played again after its end
    constexpr int kSteps = 8;       // the curve's length differs along it
    for (int i = 0; i < kSteps && m_fWay < last; ++i) {
        size_t at = size_t(m_fWay);
        const Waypoint &a = waypoints[at], &b = waypoints[at + 1];
        // The variations, 0 to 2, are the slopes at both ends of the blend between two velocities.
        // Two of 1 make it a straight line.
        AnimationCurve speed{{{0, 0, 0, float(a.outVariation)}, {1, 1, float(b.inVariation), 0}}};
        float velocity = a.velocity + (b.velocity - a.velocity) * speed.Evaluate(m_fWay - at);
        float length = glm::length(Slope(m_fWay));
        // Units become waypoints through the slope's length: at velocity 2 and length 4, 0.04
        // seconds add 0.02 in eight parts.
        float step = velocity * velocityBias * float(seconds) / kSteps / std::max(length, 1e-4f);
        m_fWay = std::min(m_fWay + std::max(step, 0.f), at + 1.f); // each stretch has speeds of its own
    }
    if (m_fWay >= last) {
        m_fWay = loop ? 0 : last;
        m_bPlaying = loop;
    }
    Place();
}

vec3 Wayglide::Curve(float way) const {
    // At the last waypoint this stays on the final stretch with t = 1. Needs two waypoints, or the
    // unsigned subtraction wraps round.
    size_t i = std::min(size_t(way), waypoints.size() - 2);
    const Waypoint &a = waypoints[i], &b = waypoints[i + 1];
    vec3 leaving = a.position + a.outTangent;
    vec3 arriving = b.position + (b.symmetricTangents ? -b.outTangent : b.inTangent);
    float t = way - i, s = 1 - t;
    // Without tangents the cubic would nearly stand still at both waypoints, leaving Slope()
    // little to measure.
    if (leaving == a.position && arriving == b.position) return s * a.position + t * b.position;
    return s * s * s * a.position + 3 * s * s * t * leaving + 3 * s * t * t * arriving + t * t * t * b.position;
}
vec3 Wayglide::Slope(float way) const {
    constexpr float kStep = 0.01f;
    float stretch = std::min(std::floor(way), waypoints.size() - 2.f);
    // Keeps both samples on one stretch: 0.995 is measured from 0.99 to 1.
    way = std::min(way, stretch + 1 - kStep);
    return (Curve(way + kStep) - Curve(way)) / kStep;
}

void Wayglide::Place() {
    if (!target || waypoints.empty()) return;
    vec3 at = waypoints[0].position;
    quat turn = Euler(waypoints[0].rotation);
    if (waypoints.size() > 1) {
        size_t i = std::min(size_t(m_fWay), waypoints.size() - 2);
        at = Curve(m_fWay);
        turn = globalFollowPath
                   ? LookRotation(Slope(m_fWay))
                   : glm::slerp(Euler(waypoints[i].rotation), Euler(waypoints[i + 1].rotation), m_fWay - i);
    }
    target->SetPosition(GetTransform().ToWorld(at));
    target->SetRotation(GetTransform().Rotation() * turn);
}
}
