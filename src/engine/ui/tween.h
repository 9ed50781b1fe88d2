// Movements from one value to another. A new tween plays at once.
#pragma once
#include "callbacks.h"
#include "core/enumeration.h"
#include "engine/drawing/image.h"
#include "engine/scene/scene.h"

namespace engine {

struct Keyframe {
    float time = 0, value = 0, inTangent = 0, outTangent = 0; // tangents: the slopes before and after it
};
class AnimationCurve { // through its keys, smoothly; without keys a straight line from 0 to 1
public:
    std::vector<Keyframe> keys; // in the order of their times
    float Evaluate(float time) const;
};

ENUM(TweenStyle, Once, Loop, PingPong);

class UITweener : public Component {
public:
    TweenStyle style = TweenStyle::Once;
    float delay = 0, duration = 1; // seconds
    AnimationCurve animationCurve; // over one pass, from 0 to 1: how far it is from the first value to the last
    bool ignoreTimeScale = true, useFixedUpdate = false;
    Callbacks onFinished; // after one pass in either direction

    // `enabled` is true while it runs.
    void PlayForward() { Play(true); }
    void PlayReverse() { Play(false); }
    void Play(bool forward); // from where it stands
    void ResetToBeginning(); // of the direction in which it plays; the next step waits for the delay
    float Factor() const { return m_fFactor; }
    void Sample(float factor) { Apply(animationCurve.Evaluate(factor)); }

    void Update() override;
    void FixedUpdate() override;

protected:
    virtual void Apply(float way) = 0; // 0: the first value, 1: the last

private:
    void Step(double seconds);
    float m_fFactor = 0;
    double m_fWaited = 0;
    bool m_bForward = true;
};

#define TWEEN(NAME, TYPE, FIRST)                                                                                       \
    class NAME : public UITweener {                                                                                    \
    public:                                                                                                            \
        TYPE from{FIRST}, to{FIRST};                                                                                   \
                                                                                                                       \
    protected:                                                                                                         \
        void Apply(float way) override;                                                                                \
    }
TWEEN(TweenPosition, vec3, 0.f); // local
TWEEN(TweenRotation, vec3, 0.f); // degrees
TWEEN(TweenScale, vec3, 1.f);
TWEEN(TweenColor, Color, 1.f); // of the object's widget
TWEEN(TweenAlpha, float, 1.f); // of its widget or panel
#undef TWEEN

class TweenSize : public UITweener { // of its widget
public:
    int from = 100, to = 100;
    bool updateTable = false; // the grid that holds the object is laid out again meanwhile

protected:
    explicit TweenSize(bool height) : m_bHeight(height) {}
    void Apply(float way) override;

private:
    const bool m_bHeight;
};
class TweenWidth : public TweenSize {
public:
    TweenWidth() : TweenSize(false) {}
};
class TweenHeight : public TweenSize {
public:
    TweenHeight() : TweenSize(true) {}
};
}
