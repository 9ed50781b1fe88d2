// Moves an object along a curve through waypoints.
#pragma once
#include "engine/scene/scene.h"

namespace engine {

class Wayglide : public Component {
public:
    enum class UpdateMode : int32_t { EveryFrame, FixedStep };
    enum class Variation : int32_t { Slow, Medium, Fast }; // how soon the speed changes near a waypoint
    struct Waypoint {
        vec3 position = kZero, rotation = kZero; // in the space of this object; degrees
        vec3 inTangent = kZero, outTangent = kZero;
        float velocity = 1; // units a second
        Variation inVariation = Variation::Medium, outVariation = Variation::Medium;
        bool symmetricTangents = false; // the tangent before it is the one after it, turned round
    };
    float velocityBias = 1; // a factor on all speeds
    UpdateMode updateMode = UpdateMode::EveryFrame;
    bool autoStart = false, loop = false;
    bool globalFollowPath = false; // faces the way it goes, instead of the waypoints' rotations
    bool presampledPath = false;   // only kept: a step costs next to nothing
    std::vector<Waypoint> waypoints;
    Ref<Transform> target; // what moves

    void Play();
    void Stop() { m_bPlaying = false; }
    void Rewind(); // to the first waypoint
    bool IsPlaying() const { return m_bPlaying; }
    void Start() override;
    void Update() override;
    void FixedUpdate() override;

private:
    vec3 Curve(float way) const;
    vec3 Slope(float way) const; // how far it goes there with each waypoint
    void Step(double seconds);
    void Place();
    bool m_bPlaying = false;
    float m_fWay = 0; // waypoints passed
};
}
