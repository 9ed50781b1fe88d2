// What the hero aims with in the air: the sight of his plane, and the two marks that lie on a target.
#pragma once
#include "app/messages/battle.h"
#include "battle/units/unit_base.h"
#include "ui/ui_base.h"

namespace KVR7 {

class UI_Crosshair : public UI_Base {
    BOUND(Transform, trn_Sight, trn_NormalMode, trn_BombMode, trn_Hit_Marker);
    BOUND(UITexture, txr_Crosshair_Aim1_HeatGauge, txr_Crosshair_Aim2);

public:
    vec3 GetBombDropPos() const; // the ground that is seen through the bomb sight; zero: none
    void LateUpdate() override;

private:
    static constexpr Color defaultColor{0.12f, 1, 0.45f, 1}, warningColor{1, 0.6f, 0.25f, 1}, errorColor{1, 0, 0, 1};
    static constexpr float m_fCrosshair_Horizontal = 2; // units for each degree of roll
    static constexpr float m_fCrosshair_Vertical = 20;  // at full input
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void HeatGauge(float fHeating, bool bIsOverHeat);
    Routine ShowHitMarker();

    Ref<TweenColor> twnColor; // blinks while the gun is locked
    InGameCamera_ViewType nModeType = InGameCamera_ViewType::None;
    float m_fVertical = 0;
    bool m_bInGameFinish = false;
};

// Once a mark has lost its target, it stays hidden until it is given the next.
class UI_InGame_AimingMark : public UI_Base {
    BOUND(UITexture, txr_AimingMark);

public:
    void SetTargetUnit(Unit_Base* pTheTargetUnit) {
        m_pTarget = pTheTargetUnit;
        Show();
    }
    void LateUpdate() override { RefreshUI(true); }

private:
    void UpdateView_Main() override;
    Ref<Unit_Base> m_pTarget;
};

class UI_InGame_LockOn : public UI_Base { // holds a target only near the middle of the view
    BOUND(Transform, trn_LockOn);

public:
    void SetTargetUnit(Unit_Base* pTheUnit) { StartRoutine(_SetTargetUnit(pTheUnit)); }
    void SetData(int32_t nTheAirplaneInfoIdx);
    void LateUpdate() override { RefreshUI(true); }
    const AirplaneInfo* m_pAirplaneInfo = nullptr;
    bool m_bIsMySkill = false; // the latest effect of a skill came from the target's own pilot

private:
    static constexpr float SHOW_RANGE = 0.2f; // of the viewport
    static constexpr float SHOW_DISTANCE_NEAR = 5, SHOW_DISTANCE_FAR = 280;
    Routine _SetTargetUnit(Ref<Unit_Base>);
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    Ref<Unit_Base> m_pTarget;
};
}
