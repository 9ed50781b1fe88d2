// Movement of rigid parts, and what happens at certain moments of it.
#pragma once
#include "engine/assets/asset.h"
#include "engine/scene/scene.h"
#include <map>
#include <nlohmann/json_fwd.hpp>
#include <span>

namespace engine {

// When a clip plays past this moment, all components of the object it plays on get OnAnimationEvent.
struct AnimationEvent {
    float time = 0; // seconds from the beginning. One behind the end never comes
    std::string function;
    int value = 0;
    std::string text;
    Ref<Object> object;
};

// How parts move: each is turned, moved and scaled against how it rests.
struct Motion {
    struct Key {
        float time;
        vec4 value; // a quaternion for turns
    };
    struct Track {
        int part; // in MotionSet::parts
        enum Kind { Turn, Move, Size } kind;
        std::vector<Key> keys;
    };
    std::vector<Track> tracks;
    float length = 1;
    bool loop = false;
};

struct AnimationClip : Asset {
    std::shared_ptr<const Motion> motion;
    float pace = 1;
    std::vector<AnimationEvent> events;
    float Length() const { return motion->length / pace; }
};
using AnimationClipPtr = std::shared_ptr<AnimationClip>;

// The movements of a kind of figures, from text:
//     {"Run": {"length": 0.6, "loop": true, "parts": {"Hips/LegL": [[0, 40, 0, 0], [0.3, -40, 0, 0], [0.6, 40, 0, 0]],
//                                                     "Hips move": [[0, 0, 0, 0], [0.15, 0, 0.1, 0], ...]}},
//      "Dead_01": {"clip": "Death", "length": 1, "hold": true, "parts": ...}}
// Each is a state of the animator; its keys are time and degrees, or with "move" units, with "size" factors. "clip" is
// the clip's name where it is not the state's own. "hold": it stays in its last pose.
struct MotionSet : Asset {
    struct State {
        std::string name, clip;
        std::shared_ptr<const Motion> motion;
        bool hold = false;
    };
    std::vector<std::string> parts;
    std::vector<State> states; // the first is where an animator begins and returns to
    explicit MotionSet(const nlohmann::ordered_json&);
};

// The movements of one model. Its clips are named "Hero_Warrior_Run" and live as long as the program: scripts add
// events to them once, and count on finding them again.
struct AnimationSet : Asset {
    std::shared_ptr<const MotionSet> motions;
    std::vector<AnimationClipPtr> clips; // of the states
    static std::shared_ptr<const AnimationSet> Of(const std::string& model, std::shared_ptr<const MotionSet>,
                                                  float pace);
};

// Parts in the pose of a motion.
class Pose {
public:
    void Bind(Transform& root, std::span<const std::string> parts);
    void Show(const Motion&, float time, float share); // share 1: exactly; less: on the way there from how they are

private:
    struct Part {
        Ref<Transform> transform;
        vec3 position, scale;
        quat rotation;
    };
    std::vector<Part> m_parts;
};

// Plays the states of a figure: a trigger starts the state of its name, which then gives way to the first one; while a
// bool is set, the state of that name stands in for the first. Begins anew whenever its object becomes active.
class Animator : public Listed<Animator> {
public:
    std::shared_ptr<const AnimationSet> animations;
    std::map<std::string, float, std::less<>> values; // numbers that scripts set; they change nothing

    void SetBool(std::string_view name, bool);
    void SetTrigger(std::string_view name);
    void ResetTrigger(std::string_view name);
    void Play(std::string_view state); // at once, also out of a state that holds
    const std::vector<AnimationClipPtr>& Clips() const;

    void Step(float seconds);

private:
    int Find(std::string_view state) const;
    void Enter(int state);
    void Refresh();
    Pose m_pose;
    int m_nState = 0, m_nEntered = 0;  // m_nEntered counts the states it has been in
    int m_nTrigger = -1, m_nBool = -1; // states
    float m_fTime = 0, m_fFade = 0;
    uint32_t m_nActivations = 0;
};

// Plays clips on their own: a camera that shakes, a door that opens.
class ClipPlayer : public Listed<ClipPlayer> {
public:
    std::shared_ptr<const AnimationSet> animations; // the first is the default
    bool playOnAwake = false;

    void Play(std::string_view name = {}); // from the beginning
    void Stop() { m_bPlaying = false; }
    void Rewind() { m_fTime = 0; }
    bool IsPlaying() const { return m_bPlaying; }

    void Step(float seconds);

private:
    Pose m_pose;
    int m_nClip = 0;
    bool m_bPlaying = false;
    float m_fTime = 0;
    uint32_t m_nActivations = 0;
};

void StepAnimation(World&, double seconds); // animators and clip players
}
