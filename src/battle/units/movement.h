// How heroes move in the air combat of the older game. On the road they walk with their agents, and these rest.
#pragma once
#include "app/custom_behaviour.h"
#include "records/battle_participants.h"

namespace KVR7 {
class Unit_Base;

class Move_Base : public Custom_Behaviour {
public:
    void SetUnit(Ref<Unit_Base> pTheUnit) { m_pUnit_Base = pTheUnit; }
    float m_fSpeed() const { return m_fBasicSpeed; }
    Ref<Unit_Base> m_pUnit_Base;
    float m_fBasicSpeed = 0;
};

class Move_MainPlayer : public Move_Base {
public:
    void SetRotationCurrent() { m_qMoveDirection = rotation(); }
    void SetFollowTargetMode(bool bTheValue) { m_bFollowTargetMode = bTheValue; }
    void SetTargetPosition(vec3 vTheTargetPos) { m_vTargetPos = vTheTargetPos; }
    quat m_qMoveDirection = kNoRotation;
    bool m_bFollowTargetMode = false;
    vec3 m_vTargetPos = kZero;
};

class Move_Player : public Move_Base { // follows what is reported of it
public:
    void SetFollowInfo(const Ptr<_MovingInfo>& info) {
        if (!info) return;
        m_vFollowPos = {info->fPosX, info->fPosY, info->fPosZ};
        m_qFollowRotation = {info->fRotW, info->fRotX, info->fRotY, info->fRotZ};
        m_fFollowSpeed = info->fSpeed;
        m_fBaseTime = 1;
    }
    vec3 m_vFollowPos = kZero;
    quat m_qFollowRotation = kNoRotation;
    float m_fFollowSpeed = 0, m_fBaseTime = 0; // seconds in which to get there
};
}
