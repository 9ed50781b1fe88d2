/*
 * Moves an airplane's model over the square in one of two ways. MoveStart compares the way to the
 * target with the object's forward direction and sets one of two flags; Update then eases straight
 * on or follows a curve until that flag falls. Neither does anything until Set_Airplane_Model has
 * loaded the model.
 */
#include "mover.h"
#include "engine/motion/bodies.h"
#include "ui/resource_mgr.h"

namespace KVR7 {

Routine AirField_User_Infoz::Set_Airplane_Model() {
    m_fBezierValue = 0;
    model_Air = ResourceMgr::LoadPrefab<Model_Airplane_Flying>(transform(), "Model_Airplane_Flying");
    co_await NextFrame();
    // The object may have been destroyed during the frame waited for, so it is tested before the
    // collider is added.
    if (Alive()) GetGameObject().Add<SphereCollider>().radius = 1.2f;
}

void AirField_User_Infoz::MoveStart(vec3 vecPos) {
    m_bAirplaneNormalMove = m_bAirplaneBezierMove = false;
    vecTargetPosition = vecPos;
    if (!model_Air) return;
    const vec3 from = model_Air->position(), way = vecPos - from;
    // A zero way cannot be normalised, so it counts as 0 and takes the straight move.
    const float fAhead = way == kZero ? 0 : glm::dot(forward(), glm::normalize(way));
    (fAhead >= 0 ? m_bAirplaneNormalMove : m_bAirplaneBezierMove) = true;
    if (m_bAirplaneNormalMove) return;

    auto inner = [&](float fTurn) {
        // fAhead is negative here. For a target straight behind it is -1, so the inner points lie
        // a fifth of the way out, turned by -0.3 and -0.7 radians.
        const vec3 at = from + 0.2f * (glm::angleAxis(fTurn * fAhead, kUp) * way);
        return vec3(at.x, m_fGrid_PosY, at.z);
    };
    m_AirBezierspling.points = {from, inner(0.3f), inner(0.7f), vecPos};
    m_fBezierValue = 0;
}

void AirField_User_Infoz::Update() {
    if (!model_Air) return;
    const auto fDelta = float(GetWorld().delta);
    if (m_bAirplaneNormalMove) {
        model_Air->position(Lerp(model_Air->position(), vecTargetPosition, m_fAirplanNormalSpeed * fDelta));
        m_bAirplaneNormalMove = glm::distance(vecTargetPosition, model_Air->position()) >= 0.01f;
    } else if (m_bAirplaneBezierMove) {
        const float fStep = m_fAirplanBezierSpeed * fDelta;
        m_fBezierValue += fStep;
        if (m_fBezierValue > 1) {
            m_fBezierValue = 1;
            m_bAirplaneBezierMove = false;
        }
        model_Air->position(model_Air->position() + m_AirBezierspling.GetVelocity(m_fBezierValue) * fStep);
    }
}
}
