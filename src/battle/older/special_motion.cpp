/*
 * Carries a unit, and a camera if one is bound, along a path laid from where the target stands.
 * Play() and Camera_Play() place this object at the target and start an animator, whose Update()
 * then moves the target frame by frame. A finished path stays at its end until rewound, so Stop()
 * or, for the camera, Despawn() comes before the next start.
 */
#include "special_motion.h"
#include "battle/get_or_add.h"

namespace KVR7 {

void PathAnimator::Update() {
    if (!m_bPlaying) return;
    m_fPosition = std::min(m_fPosition + float(GetWorld().delta) / seconds, 1.f);
    m_bPlaying = m_fPosition < 1;
    auto& points = GetTransform().Children();
    if (!target || points.empty()) return;
    // With four points and m_fPosition 0.5, fAlong is 1.5: halfway from points[1] to points[2]. At
    // 1 it is 3, and min() keeps the second index on the last point.
    const float fAlong = m_fPosition * float(points.size() - 1);
    const auto nFrom = size_t(fAlong);
    const Transform &from = *points[nFrom], &to = *points[std::min(nFrom + 1, points.size() - 1)];
    target->SetPosition(Lerp(from.Position(), to.Position(), fAlong - float(nFrom)));
    target->SetRotation(glm::slerp(from.Rotation(), to.Rotation(), fAlong - float(nFrom)));
}

Routine SpecialMotion::Initialize() {
    if (trn_UnitPos) m_pPathAnimator = &GetOrAdd<PathAnimator>(trn_UnitPos->GetGameObject());
    if (trn_CameraPos) m_pPathAnimator_Camera = trn_CameraPos->GetGameObject().Get<PathAnimator>();
    co_await Seconds(WAITING_TIME);
    for (auto& pPath : {m_pPathAnimator, m_pPathAnimator_Camera})
        if (pPath) pPath->Rewind();
    m_bIsReady = true;
}

void SpecialMotion::Play(Transform* TheTMTarget) {
    if (!m_bIsPlaying()) PlayAround(m_pPathAnimator, TheTMTarget);
}
void SpecialMotion::Camera_Play(Transform* TheTMTarget) { PlayAround(m_pPathAnimator_Camera, TheTMTarget); }

void SpecialMotion::PlayAround(PathAnimator* pPath, Transform* pTarget) {
    if (!pPath || !pTarget) return;
    pPath->target = pTarget;
    position(pTarget->Position());
    // Dropping y from the heading keeps the motion level while the target climbs or dives.
    rotation(LookRotation(pTarget->Forward() * vec3(1, 0, 1)));
    pPath->Play();
}

void SpecialMotion::Stop() {
    if (m_pPathAnimator) {
        m_pPathAnimator->Stop();
        m_pPathAnimator->Rewind();
    }
}
void SpecialMotion::Despawn() {
    if (m_pPathAnimator_Camera) {
        m_pPathAnimator_Camera->Stop();
        m_pPathAnimator_Camera->Rewind();
    }
    SetActive(false);
}

void SpecialEffect::SetEffectToTarget(Transform* trnTheTarget) {
    SetParent(trnTheTarget);
    SetPosition(kZero);
}
void SpecialEffect::SetPosition(vec3 v3ThePos) {
    localPosition(v3ThePos);
    localRotation(kNoRotation);
    SetActive(true);
}
}
