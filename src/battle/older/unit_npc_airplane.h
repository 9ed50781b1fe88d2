// An airplane of the computer's. It patrols at the hero's height; a fighter chases what flies, a bomber what does not.
#pragma once
#include "battle/units/unit_npc.h"

namespace KVR7 {
class Model_Airplane;
class Move_Npc_Airplane;

class Unit_Npc_Airplane : public Unit_Npc {
public:
    // Who makes one calls these two, and Spawn.
    void DoInitializePassive() { Restart("InitializePassive", InitializePassive()); }
    void SetBattleSetupInfoSync(int32_t nTheAirplaneInfoIdx, const Ptr<_MissionMakeObj>&, int32_t nTheMakeIdx);

    float m_fTargetSearchRange() const override { return IsFighter() ? 150 : IsBomber() ? 120 : 0; }
    Model_Airplane* m_pModel_Airplane() const;
    void CheckNpcAIRange(bool bInit); // tells the bus whether the hero is near: if that changed, or with bInit
    void CheckState_Stol() override;
    void Kill(bool bTheImmediately) override;
    void DoAnimEvent_Attack(int32_t) override {}
    void DoMsg(const BasePacket*) override;

    Ref<Move_Npc_Airplane> m_pNpcPlaneMove;
    vec3 m_vTargetPos = kZero; // where it flies to
    int64_t m_nAIMaster = 0;   // the pilot whose client moves it

private:
    Routine InitializePassive();
    void FrameMove() override;
    void Idle();
    void Patrol();
    void Chase();
    bool IsTargetRefreshDue(double fSeconds);
    bool IsPrey(const Unit_Base&) const;
    Unit_Base* FindPrey() const;
    void Attack_Fighter();
    void Attack_Bomber();

    bool m_bSetBattleSetupInfo = false, m_bUserInRange = false;
    double m_fRangeCheckInterval = 0, m_fTargetRefreshTime = 0;
    float m_fTargetPosweight = 1; // of the hero's height: no two patrol quite level
};
}
