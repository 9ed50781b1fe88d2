/*
 * Reads movements from JSON and plays them on the transforms below an object. A MotionSet holds
 * part names and states; AnimationSet::Of makes a clip for each state, in the same order, so one
 * number finds both. Animator chooses among states by trigger, bool and rest state, while
 * ClipPlayer plays one clip at a time. Both move their time on with Advance, which calls the
 * events, and then let Pose::Show set the transforms. A pose has to be bound to the set's parts
 * before it is shown.
 */
#include "animation.h"
#include "core/dice.h"
#include <nlohmann/json.hpp>

namespace engine {

using Json = nlohmann::ordered_json;

// ---- what is read

static Motion::Track ReadTrack(const Json& keys, int part, std::string_view kind) {
    Motion::Track track{part,
                        kind == "move"   ? Motion::Track::Move
                        : kind == "size" ? Motion::Track::Size
                                         : Motion::Track::Turn,
                        {}};
    // An empty kind means a turn. Any unknown word has also ended up as Turn above and is rejected
    // here.
    if (!kind.empty() && track.kind == Motion::Track::Turn)
        throw std::runtime_error("parts can't " + std::string(kind));
    for (const Json& key : keys) {
        // A key is time, x, y, z. For turns these are angles, stored as a quaternion with w last;
        // Pose::Show puts w first again.
        vec3 value(key.at(1), key.at(2), key.at(3));
        quat turn = Euler(value);
        track.keys.push_back(
            {key.at(0), track.kind == Motion::Track::Turn ? vec4(turn.x, turn.y, turn.z, turn.w) : vec4(value, 0)});
    }
    // At reads the first key without asking whether there is one.
    if (track.keys.empty()) throw std::runtime_error("a part without keys");
    return track;
}

MotionSet::MotionSet(const Json& json) {
    for (auto& [name, about] : json.items()) {
        auto motion = std::make_shared<Motion>();
        motion->length = about.at("length");
        motion->loop = about.value("loop", false);
        for (auto& [key, keys] : about.at("parts").items()) {
            // "arm move" gives part "arm" and kind "move". Without a blank, both ends are clamped
            // to the size: "arm" stays whole and the kind is empty.
            size_t blank = std::min(key.find(' '), key.size());
            std::string part = key.substr(0, blank), kind = key.substr(std::min(blank + 1, key.size()));
            auto known = std::ranges::find(parts, part);
            // Taken before push_back, which may invalidate the iterator. For a new part it is the
            // old size, which is the index it is about to get.
            int nPart = int(known - parts.begin());
            if (known == parts.end()) parts.push_back(part);
            motion->tracks.push_back(ReadTrack(keys, nPart, kind));
        }
        states.push_back({name, about.value("clip", name), motion, about.value("hold", false)});
    }
    if (states.empty()) throw std::runtime_error("no movements");
}

std::shared_ptr<const AnimationSet> AnimationSet::Of(const std::string& model, std::shared_ptr<const MotionSet> motions,
                                                     float pace) {
    // One clip per model and clip name lasts as long as the program, so sets share it. Another
    // call for the same names changes motion and pace for the earlier sets too.
    static std::map<std::string, AnimationClipPtr> kept;
    auto set = std::make_shared<AnimationSet>();
    set->name = model;
    for (const MotionSet::State& state : motions->states) {
        AnimationClipPtr& clip = kept[model + "_" + state.clip];
        if (!clip) clip = std::make_shared<AnimationClip>();
        clip->name = model + "_" + state.clip;
        clip->motion = state.motion;
        clip->pace = pace;
        set->clips.push_back(clip);
    }
    set->motions = std::move(motions);
    return set;
}

// ---- poses

void Pose::Bind(Transform& root, std::span<const std::string> parts) {
    for (const std::string& part : parts) {
        // A part that is not found still takes its place with a null transform, because tracks
        // refer to parts by index. Binding appends, so it may happen only once for each pose.
        Transform* t = part == "." ? &root : root.Find(part);
        m_parts.push_back(
            {t, t ? t->LocalPosition() : kZero, t ? t->LocalScale() : kOne, t ? t->LocalRotation() : kNoRotation});
    }
}

static vec4 At(const Motion::Track& track, float time) {
    // The first key later than time; the keys must be in order of time for this search. Before the
    // first key and after the last one the value stands still.
    auto next = std::ranges::upper_bound(track.keys, time, {}, &Motion::Key::time);
    if (next == track.keys.begin()) return next->value;
    const Motion::Key& last = next[-1];
    if (next == track.keys.end()) return last.value;
    float t = (time - last.time) / (next->time - last.time);
    t = t * t * (3 - 2 * t); // sets off and arrives gently
    vec4 to = next->value;
    // A quaternion and its negative are the same rotation; the sign is chosen so that the turn
    // goes the shorter way.
    if (track.kind == Motion::Track::Turn && glm::dot(last.value, to) < 0) to = -to;
    return last.value + (to - last.value) * t;
}

void Pose::Show(const Motion& motion, float time, float share) {
    struct Place {
        vec3 position, scale;
        quat rotation;
    };
    // Kept between calls to save allocations, so two threads must not show poses at once.
    static std::vector<Place> places;
    places.clear();
    // Each pose starts from the one found at binding, and tracks are applied on top of it. Parts
    // without a track thus return to rest, and nothing adds up from frame to frame.
    for (const Part& part : m_parts) places.push_back({part.position, part.scale, part.rotation});
    for (const Motion::Track& track : motion.tracks) {
        vec4 value = At(track, time);
        Place& place = places[track.part];
        if (track.kind == Motion::Track::Turn)
            place.rotation = place.rotation * quat(value.w, value.x, value.y, value.z);
        if (track.kind == Motion::Track::Move) place.position += vec3(value);
        if (track.kind == Motion::Track::Size) place.scale *= vec3(value);
    }
    for (size_t i = 0; i < m_parts.size(); ++i) {
        Transform* t = m_parts[i].transform;
        if (!t) continue;
        auto& [position, scale, rotation] = places[i];
        // Blends from where the transform stands now, not from the earlier clip, so any pose can
        // be faded out of.
        if (share < 1) {
            position = Lerp(t->LocalPosition(), position, share);
            scale = Lerp(t->LocalScale(), scale, share);
            quat from = t->LocalRotation();
            rotation =
                glm::dot(from, rotation) < 0 ? from + (-rotation - from) * share : from + (rotation - from) * share;
        }
        t->SetLocalPosition(position);
        t->SetLocalScale(scale);
        t->SetLocalRotation(glm::normalize(rotation));
    }
}

// ---- who plays them

// Moves on within a clip and calls the events on the way. Answers whether it is at its end.
static bool Advance(GameObject& o, const AnimationClip& clip, float& time, float seconds) {
    std::vector<AnimationEvent> due; // scripts may change the clip meanwhile
    // The end is left out, so that an event right on the border of two frames is called once, in
    // the later one.
    auto pass = [&](float from, float to) {
        for (const AnimationEvent& event : clip.events)
            if (event.time >= from && event.time < to) due.push_back(event);
    };
    float length = clip.Length(), from = std::exchange(time, time + seconds);
    bool ended = time >= length && !clip.motion->loop;
    if (time < length) {
        pass(from, time);
    } else if (ended) {
        time = length;
        // The next float after length lets an event exactly at the end through. The condition
        // keeps it from being called again while the clip rests there.
        if (from < length) pass(from, std::nextafter(length, length + 1));
    } else {
        // With length 1, going from 0.9 by 0.3 ends at 0.2: events from 0.9 to 1 are passed, then
        // those from 0 to 0.2.
        time = std::fmod(time, length);
        pass(from, length);
        pass(0, time);
    }
    // Events after the wrap count as one length later: coming from 0.9, one at 0.1 sorts as 1.1,
    // behind one at 0.95.
    std::ranges::stable_sort(due, {}, [&](auto& e) { return e.time < from ? e.time + length : e.time; });
    for (const AnimationEvent& event : due) o.Call(&Component::OnAnimationEvent, event);
    return ended;
}

const std::vector<AnimationClipPtr>& Animator::Clips() const {
    static const std::vector<AnimationClipPtr> none;
    return animations ? animations->clips : none;
}

int Animator::Find(std::string_view name) const {
    if (!animations) return -1;
    auto& states = animations->motions->states;
    auto found = std::ranges::find(states, name, &MotionSet::State::name);
    return found == states.end() ? -1 : int(found - states.begin());
}

void Animator::Enter(int nState) {
    m_nState = nState;
    m_fTime = 0;
    m_fFade = 0.1f;
    // Lets Step notice that an event entered a state, even if it is the same one again.
    ++m_nEntered;
}

// Starts afresh in state 0 whenever the object's activation number has changed, and binds the pose
// the first time. The setters call it before they store anything; otherwise the next Step would
// wipe a trigger set just after activation.
void Animator::Refresh() {
    uint32_t nActivations = GetGameObject().Activations();
    if (m_nActivations == nActivations || !animations) return;
    if (!m_nActivations) m_pose.Bind(GetTransform(), animations->motions->parts);
    m_nActivations = nActivations;
    m_nTrigger = m_nBool = -1;
    Enter(0);
    m_fTime = Dice::Show().RollFloat(0, Clips()[0]->Length()); // a crowd does not breathe in step
    m_fFade = 0;
}

void Animator::SetBool(std::string_view name, bool value) {
    Refresh();
    int nState = Find(name);
    // Only one bool is held at a time: setting another replaces it, and clearing a name that is
    // not the held one does nothing.
    if (value)
        m_nBool = nState;
    else if (m_nBool == nState)
        m_nBool = -1;
}
void Animator::SetTrigger(std::string_view name) {
    Refresh();
    if (int nState = Find(name); nState >= 0) m_nTrigger = nState;
}
void Animator::ResetTrigger(std::string_view name) {
    if (m_nTrigger == Find(name)) m_nTrigger = -1;
}
void Animator::Play(std::string_view name) {
    Refresh();
    if (int nState = Find(name); nState >= 0) Enter(nState);
}

void Animator::Step(float seconds) {
    if (!animations) return;
    Refresh();
    auto& states = animations->motions->states;
    // The rest state is the one held by a bool, or else the first. The trigger is used up here
    // even if a holding state ignores it.
    const int nRest = std::max(m_nBool, 0), nTrigger = std::exchange(m_nTrigger, -1);
    if (nTrigger >= 0 && !states[m_nState].hold)
        Enter(nTrigger);
    else if (states[m_nState].motion->loop && m_nState != nRest)
        Enter(nRest);

    const int nState = m_nState, nEntered = m_nEntered;
    bool ended = Advance(GetGameObject(), *Clips()[nState], m_fTime, seconds);
    if (m_nEntered != nEntered) return; // an event began another movement
    const AnimationClip& clip = *Clips()[nState];
    // The share grows as the fade runs out: with 0.1 s left, a step of 0.02 s covers 0.2 of the
    // way, the next 0.02 / 0.08 = 0.25 of what remains. The last step covers it all.
    m_pose.Show(*clip.motion, m_fTime * clip.pace, m_fFade > seconds ? seconds / m_fFade : 1);
    m_fFade = std::max(m_fFade - seconds, 0.f);
    if (ended && !states[nState].hold) Enter(nRest);
}

void ClipPlayer::Play(std::string_view name) {
    if (!animations) return;
    auto& states = animations->motions->states;
    // An empty name plays the first state; an unknown one leaves the current clip as it is.
    auto found = name.empty() ? states.begin() : std::ranges::find(states, name, &MotionSet::State::name);
    if (found == states.end()) return;
    m_nClip = int(found - states.begin());
    m_bPlaying = true;
    m_fTime = 0;
}

void ClipPlayer::Step(float seconds) {
    if (!animations) return;
    uint32_t nActivations = GetGameObject().Activations();
    if (!m_nActivations) m_pose.Bind(GetTransform(), animations->motions->parts);
    // A changed activation number starts the first clip again if playOnAwake is set; otherwise the
    // player goes on where it was.
    if (std::exchange(m_nActivations, nActivations) != nActivations && playOnAwake) Play();
    if (!m_bPlaying) return;
    const AnimationClip& clip = *animations->clips[m_nClip];
    m_bPlaying = !Advance(GetGameObject(), clip, m_fTime, seconds) && m_bPlaying;
    m_pose.Show(*clip.motion, m_fTime * clip.pace, 1);
}

template <class Player> static void StepAll(World& world, double seconds) {
    // Walked by index, since a growing list may invalidate iterators.
    auto& all = world.All<Player>();
    for (size_t i = 0; i < all.size(); ++i) // an event may bring more
        if (all[i]->Working()) all[i]->Step(float(seconds));
}
void StepAnimation(World& world, double seconds) {
    StepAll<Animator>(world, seconds);
    StepAll<ClipPlayer>(world, seconds);
}
}
