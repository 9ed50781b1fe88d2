/*
 * Runs a factor between 0 and 1 and turns it into values on the object. Update() or FixedUpdate()
 * feeds Step(), which waits out the delay, moves the factor by the style's rules and calls
 * Sample(); that bends it through the curve and passes it to the Apply() of the concrete tween.
 */
#include "tween.h"
#include "engine/scene/app.h"
#include "scroll.h"
#include "widget.h"

namespace engine {

float AnimationCurve::Evaluate(float time) const {
    if (keys.empty()) return time;
    // The first key later than `time`, so `length` below is above zero even where two keys share a
    // time. Outside the keys the nearest value holds.
    auto next = std::ranges::upper_bound(keys, time, {}, &Keyframe::time);
    if (next == keys.begin()) return keys.front().value;
    if (next == keys.end()) return keys.back().value;
    const Keyframe &a = next[-1], &b = *next;
    float length = b.time - a.time, t = (time - a.time) / length, t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * length * a.outTangent + (3 * t2 - 2 * t3) * b.value
           + (t3 - t2) * length * b.inTangent;
}

void UITweener::Update() {
    if (!useFixedUpdate) Step(ignoreTimeScale ? GetWorld().realDelta : GetWorld().delta);
}
void UITweener::FixedUpdate() {
    if (useFixedUpdate) Step(App::kFixedStep);
}
void UITweener::Step(double seconds) {
    if (m_fWaited < delay) { // the rest of this step counts already
        // With a delay of 1, 0.9 waited and a step of 0.3, the remaining 0.2 already moves the
        // tween.
        double rest = m_fWaited + seconds - delay;
        m_fWaited = std::min<double>(m_fWaited + seconds, delay);
        if (rest < 0) return;
        seconds = rest;
    }
    float step = duration > 0 ? float(seconds / duration) : 1;
    m_fFactor += m_bForward ? step : -step;
    bool over = m_fFactor >= 1 || m_fFactor <= 0;
    if (style == TweenStyle::Loop) {
        // 1.25 becomes 0.25 and -0.25 becomes 0.75; exactly 1 stays, so the last value is shown.
        if (m_fFactor > 1 || m_fFactor < 0) m_fFactor -= std::floor(m_fFactor);
    } else if (style == TweenStyle::PingPong) {
        if (m_fFactor > 1 || m_fFactor < 0) {
            m_bForward = m_fFactor < 0;
            m_fFactor = std::fmod(std::abs(m_fFactor), 2.f);
            // Reflects at the end: 1.2 becomes 0.8, now going backwards.
            if (m_fFactor > 1) m_fFactor = 2 - m_fFactor;
        }
    } else if (over && m_bForward == (m_fFactor >= 1)) {
        m_fFactor = m_bForward ? 1 : 0;
        // Stopped and at its final value before the callbacks run, so that one of them can call
        // Play() again.
        enabled = false;
        Sample(m_fFactor);
        return onFinished();
    }
    Sample(m_fFactor);
}

void UITweener::Play(bool forward) {
    m_bForward = forward;
    // Only a tween at rest waits for the delay again; a running one turns round at once.
    if (!enabled) m_fWaited = 0;
    enabled = true;
}
void UITweener::ResetToBeginning() {
    m_fWaited = 0;
    m_fFactor = m_bForward ? 0 : 1;
    Sample(m_fFactor);
}

// ---- what they move

void TweenPosition::Apply(float way) { GetTransform().SetLocalPosition(from + (to - from) * way); }
// Each angle is blended by itself, not by the shortest turn: from 350 to 10 it passes 180.
void TweenRotation::Apply(float way) { GetTransform().SetLocalRotation(Euler(from + (to - from) * way)); }
void TweenScale::Apply(float way) { GetTransform().SetLocalScale(from + (to - from) * way); }
void TweenColor::Apply(float way) {
    if (auto* widget = GetGameObject().Get<UIWidget>()) widget->color = from + (to - from) * way;
}
void TweenAlpha::Apply(float way) {
    if (auto* rect = GetGameObject().Get<UIRect>()) rect->SetAlpha(from + (to - from) * way);
}
void TweenSize::Apply(float way) {
    int size = int(std::lround(from + (to - from) * way));
    if (auto* widget = GetGameObject().Get<UIWidget>()) (m_bHeight ? widget->height : widget->width) = size;
    auto* parent = GetTransform().Parent();
    if (auto* grid = updateTable && parent ? parent->GetGameObject().Get<UIGrid>() : nullptr) grid->Reposition();
}
}
