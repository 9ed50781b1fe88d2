// Cut-ins of the older game: a unit, and perhaps the camera, is carried along a path.
#pragma once
#include "ui/script_matching.h"

namespace KVR7 {

// Carries its target through the places and poses of its object's children, in their order.
class PathAnimator : public Component {
public:
    Ref<Transform> target;
    float seconds = 3; // for the whole way
    void Play() { m_bPlaying = true; }
    void Stop() { m_bPlaying = false; }
    void Rewind() { m_fPosition = 0; }
    bool IsPlaying() const { return m_bPlaying; }
    float Position() const { return m_fPosition; } // 0 to 1
    void Update() override;

private:
    bool m_bPlaying = false;
    float m_fPosition = 0;
};

class SpecialMotion : public ScriptMatching {
public:
    bool m_bIsReady = false;
    float m_fPlayingPos() const { return m_pPathAnimator ? m_pPathAnimator->Position() : 0; }
    bool m_bIsPlaying() const { return m_pPathAnimator && m_pPathAnimator->IsPlaying(); }
    Transform* GetCameraPosition() const { return m_bIsReady ? trn_CameraPos.get() : nullptr; }

    void Play(Transform* TheTMTarget); // from where that stands, the way it heads
    void Camera_Play(Transform* TheTMTarget);
    void Stop();
    void Despawn();

private:
    Routine Initialize() override;
    void PlayAround(PathAnimator*, Transform*);
    BOUND(Transform, trn_UnitPos, trn_CameraPos);
    Ref<PathAnimator> m_pPathAnimator, m_pPathAnimator_Camera;
};

class SpecialEffect : public Custom_Behaviour {
public:
    void SetEffectToTarget(Transform* trnTheTarget);
    void SetPosition(vec3 v3ThePos);
};
}
