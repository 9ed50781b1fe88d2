// What points at units: the mark over a head, and the arrow to the nearest target.
#pragma once
#include "core/values.h"
#include "ref_map.h"
#include "ui/script_matching.h"

namespace _Preset {
struct _MissionPCInfo;
}
namespace InfozLib {
struct BaseBattleSetupInfo;
}

namespace KVR7 {
class Unit_Base;

// In the colour of its unit's side. It binds what stands below it; parts that a template lacks are skipped.
class Part_InGame_Pointer : public ScriptMatching {
public:
    BOUND(Transform, trn_Point, trn_Point_Green, trn_Point_Blue, trn_Point_Red, trn_Point_Red_Flag,
          trn_Point_Blue_Flag);
    BOUND(Transform, trn_SubPoint_Green, trn_SubPoint_Blue, trn_SubPoint_Red, trn_SubPoint_RedBomb);
    BOUND(Transform, trn_SidePoint, trn_SidePoint_Red); // at the edge of the screen, for an enemy beyond it
    bool m_bIsReady = false, m_bIsShow = false;

    void SetFlag(bool bVisible, bool bIsAlly);
    // With a record it colours and places itself.
    void SetTarget(const Ptr<_MissionPCInfo>&);
    void SetTarget(const BaseBattleSetupInfo*);

    Part_InGame_Pointer();
    ~Part_InGame_Pointer() override;
    void LateUpdate() override;

private:
    Routine Initialize() override;
    Routine SetColor();
    void PlaceSidePoint(vec3 vScreenPos);
    Ptr<_MissionPCInfo> m_pMissionPCInfo;
    const BaseBattleSetupInfo* m_pBaseBattleSetupInfo = nullptr;
    bool m_bUseSidePoint = false;
};

// Tells the bus whenever another target is the nearest.
class Part_InGame_GuideArrow : public ScriptMatching {
    BOUND(Transform, trn_ViewState, trn_GuideArrow);

public:
    bool m_bIsReady = false, m_bIsShow = false;
    Ref<Unit_Base> m_pTargetUnit;

    void Awake() override;
    void LateUpdate() override;
    void DoMsg(const BasePacket*) override;

private:
    Routine Initialize() override;
    void ChooseTarget();
    RefMap<int64_t, Unit_Base> m_dicUnitz; // by object key
    Ref<Transform> m_trnMainPlayerTransform;
    vec3 m_vTargetPos = kZero;
};

class Part_AttackRangeCheck : public ScriptMatching {}; // marks the volume in which its unit's blows land
}
