// How units move in the air combat of the older game. A movement does nothing by itself: its owner calls Initialize once,
// and in each frame steers it and calls Move. On the road heroes walk with their agents, and these rest.
//
//     Move_Base
//       Move_Npc_Vehicle
//       Move_Flying             drifts after its nose
//         Move_Player           another player's plane: follows what is reported of it
//         Move_RotationMatrix   is steered
//           Move_MainPlayer, Move_Npc_Airplane, Move_Npc_Ship
#pragma once
#include "app/custom_behaviour.h"
#include "core/values.h"

namespace _Preset {
struct _MovingInfo;
}

namespace KVR7 {
class Unit_Base;

class Move_Base : public Custom_Behaviour {
public:
    void SetUnit(Unit_Base* pTheUnit);
    virtual void Initialize(float fTheSpeed, float fTheTurning) {
        SetSpeed(fTheSpeed);
        SetTurning(fTheTurning);
    }
    virtual void SetSpeed(float) {}
    virtual void SetTurning(float) {}
    void SetBoost(bool bTheValue);
    virtual void Move() {}

    virtual float m_fSpeed() const { return 0; } // units a second
    virtual float m_fTurning() const { return 0; }
    vec3 m_vSide() const;                  // its right, and
    vec3 m_vCross() const;                 // its up, if it did not bank
    static float FloatRound(float fValue); // cuts off after six decimals; no number is 0

    Ref<Unit_Base> m_pUnit_Base;
    float m_fBasicSpeed = 0, m_fAddedSpeed = 0; // what was asked for: within the limits, and above them
    float m_fBasicTurning = 0;
    float m_fAccel = 0, m_fTargetAccel = 0; // factors of its speed
    bool m_bDoBoost = false;
    vec3 m_vMoveDirection = kZero;
};

class Move_Npc_Vehicle : public Move_Base { // its unit walks with an agent
public:
    bool m_bPathFinding = false; // it looks for its way
};

class Move_Flying : public Move_Base {
public:
    void Initialize(float fTheSpeed, float fTheTurning) override;
    void SetSpeed(float fTheSpeed) override;
    void SetTurning(float fTheTurning) override { m_fBasicTurning = fTheTurning; }
    float GetBankAngle() const; // positive: to the left

protected:
    struct Handling {
        float m_fPitchRotateSpeed = 0, m_fYawRotateSpeed = 0, m_fRollRotateSpeed = 0;
        float m_fSpeedLowerLimit = 0, m_fSpeedUpperLimit = 0, m_fBasicSpeedWeight = 0, m_fAddedSpeedWeight = 0;
        float m_fTurningWeight = 0, m_fTurningSpeedMin = 0, m_fTurningSpeedMax = 0;
        float m_fPitchLimitValue = 0, m_fRollLimitValue = 0; // the steepest it is asked to fly; its bank at full input
        float m_fChasePitchAngle = 0, m_fChaseYawAngle = 0;  // cosines: a target further off makes it turn
    };
    virtual Handling GetHandling() const; // here a player's plane

    float dt() const { return float(GetWorld().delta); }
    float GetWeightedSpeed() const;
    float GetWeightedTurning(float fFactor) const;
    vec3 m_vAirResist() const { return -m_vMoveDirection * glm::length(m_vMoveDirection) * dt(); }
    void Drift(float fPull = 1) { m_vMoveDirection += m_vAirResist() + forward() * dt() * fPull; }
    vec3 GetStep() const { return m_vMoveDirection * m_fSpeed() * dt(); }
};

class Move_Player : public Move_Flying {
public:
    void Initialize(float fTheSpeed, float fTheTurning) override;
    void SetFollowInfo(const Ptr<_MovingInfo>&); // it blends over to that within a second
    void Move() override;
    float m_fSpeed() const override { return m_fFollowSpeed; }
    float m_fTurning() const override { return m_fFollowTurning; }

    vec3 m_vFollowPos = kZero;
    quat m_qFollowRotation = kNoRotation;
    float m_fFollowSpeed = 0, m_fFollowTurning = 0;
    float m_fBaseTime = 0, m_fLerpTime = 0; // seconds left of the blend; this frame's share of it

private:
    void HorizontalRotation();
};

class Move_RotationMatrix : public Move_Flying {
public:
    void Initialize(float fTheSpeed, float fTheTurning) override;
    virtual void SetRotationCurrent(); // after somebody else has turned the object
    void SetTargetPosition(vec3 vTheTargetPos);
    void SetTargetPosition(vec3 vTheTargetPos, bool bTheLeftTurn); // that way round, even if it is the longer
    void SetRotation(float fVertical, float fHorizontal);          // positive: down; to the right
    virtual void VerticalRotation(float) {}
    virtual void HorizontalRotation(float) {}
    void Move() override { Fly(); }

    float m_fSpeed() const override;
    float m_fTurning() const override { return GetWeightedTurning(m_pUnit_Base ? 1.1f : 1); }
    quat m_qMoveDirection() const { return QuaternionFromMatrix(m_matYaw * m_matPitch * m_matRoll); }
    static quat QuaternionFromMatrix(const mat4& m) { return LookRotation(vec3(m[2]), vec3(m[1])); }
    static mat4 MatrixFromQuaternion(quat q) { return glm::mat4_cast(q); }

    vec3 m_vTargetPos = kZero;
    bool m_bChasePitchRotation = false, m_bChaseYawRotation = false; // the last target made it turn

protected:
    void Fly(float fPull = 1, float fPace = 1);
    // The controllers: each goes a share of the way that is left, and drops a step below fLeast.
    void PitchTowards(float fNoseDown, float fRate, float fLeast);
    void TurnByBank(float fRate, float fLeast);
    void RollTowards(float fHorizontal, float fRate, float fLeast);

private:
    struct Demand {
        std::optional<float> fVertical, fHorizontal; // none: it is on course
    };
    Demand GetDemand() const;
    static void Turn(mat4&, vec3 axis, float fAngle, float fLeast);
    mat4 m_matPitch{1}, m_matYaw{1}, m_matRoll{1};
};

class Move_MainPlayer : public Move_RotationMatrix {
public:
    void Initialize(float fTheSpeed, float fTheTurning) override;
    void SetRotationCurrent() override;
    void SetFollowTargetMode(bool bTheValue) { m_bIsFollowTarget = bTheValue; }
    void VerticalRotation(float fVertical) override; // stick or tilt, from -1 to 1; an angle while it follows a target
    void HorizontalRotation(float fHorizontal) override;
    void Move() override;
    float m_fSpeed() const override;

    float m_fVerticalValue = 0; // the pitch that it holds if it does not level itself
    bool m_bIsFollowTarget = false;

private:
    static constexpr float m_fTiltWeight = 2, m_fTilt_Z_BoundaryLower = -0.6f, m_fTilt_Z_BoundaryUpper = 0.4f;
    static constexpr float kLeastStep = 0.001f;
    Handling GetHandling() const override;
    static float Shape(float fInput, float fBoundary, float fBoundaryValue);
    static float GetControlWeight();
};

// Each draws its own factors, so that no two fly alike.
class Move_Npc : public Move_RotationMatrix {
public:
    void Initialize(float fTheSpeed, float fTheTurning) override;

protected:
    static constexpr float kLeastStep = 0.00001f;
    float m_fRandomSeed_SpeedWeight = 0, m_fRandomSeed_Angle = 0, m_fRandomSeed_LimitValue = 0,
          m_fRandomSeed_RotateSpeed = 0;
};

class Move_Npc_Airplane : public Move_Npc {
public:
    void Initialize(float fTheSpeed, float fTheTurning) override;
    void VerticalRotation(float fVertical) override;
    void HorizontalRotation(float fHorizontal) override;

private:
    Handling GetHandling() const override;
    float m_fRandomSeed_TurningLimit = 0;
};

class Move_Npc_Ship : public Move_Npc { // stays on the ground below it
public:
    void Initialize(float fTheSpeed, float fTheTurning) override;
    void HorizontalRotation(float fHorizontal) override;
    void Move() override;
    bool m_bTurning = false; // it heels, which slows it

private:
    Handling GetHandling() const override;
};
}
