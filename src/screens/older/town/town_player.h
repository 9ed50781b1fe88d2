// A player on the square. He glides to each new position in a leg of at least a second, and can be tapped.
#pragma once
#include "curve.h"
#include "town.h"

namespace engine {
class SphereCollider;
}

namespace KVR7 {

class UI_AirField_Player : public UI_Base {
    BOUND(Transform, trn_Airplane_Flying);

public:
    Ptr<_TownPCInfo> m_pTownPCInfo;
    float m_fInitHeight = 0; // over the ground
    bool m_bMiniMapTouch = false;

    int64_t GetPilotIdx() const { return Town::PilotOf(m_pTownPCInfo); }
    Ptr<_PCSimpleInfo> GetPCSimpleInfo() const { return m_pTownPCInfo ? m_pTownPCInfo->pcinfo : nullptr; }
    Transform* GetModelPosition() const { return trn_Airplane_Flying; }
    bool CheckMoving() const { return m_bNowMoving; }
    void SetMoveMode(int32_t nModeModeidx); // not 0: taps go through him to the ground

    // How he takes his legs: 0 is the town's way; 1 and 2 are slower and don't turn; 3 leaves the square and comes back.
    int32_t m_nMovingType = 0;

    void Awake() override;
    void LateUpdate() override;

private:
    Routine Initialize() override;
    void DoMsg(const BasePacket*) override;
    void HeadFor(int32_t nTheX, int32_t nTheY, bool bWithSound);
    Routine Moving_Straight(float fStepLimit, bool bTurns);
    Routine Moving_Type3();
    void Step(float fStepLimit, bool bTurns);
    void AnnounceFinish();

    static constexpr float kOffStage = 80, kOutOfSight = 60; // along x
    Ref<SphereCollider> m_pSphereCollider;
    BezierCurve m_BezierCurve;
    float m_fBezierCurveValue = 0;
    bool m_bNowMoving = false;
    vec3 m_vPrePos = kZero, m_vTargetPos = kZero; // of the leg
    vec3 m_vTownPos = kZero;                      // the latest destination
};
}
