// The panels of the plane's buttons. They show what the plane can do; they read no stick and fire nothing.
#pragma once
#include "cockpit.h"
#include "core/enums.h"
#include <array>

namespace KVR7 {
class Launcher_Base;
class Unit_MainPlayer;

class UI_InGame_Controller : public UI_BaseMissionPanel {
    BOUND(Transform, trn_Controller, trn_TouchStickControl, trn_Button_Frame8);
    BOUND(UITexture, txr_Button_Icon8, txr_Gauge_Back8, txr_Gauge_Value8);
    BOUND_LIST(Transform, m_dicButtonz, "trn_Button0..6");
    BOUND_LIST(Transform, m_dicButtonUIz, "trn_Button_Frame0..6");
    BOUND_LIST(Transform, m_lstGaugeRootz, "trn_Gauge_Back0..6");
    BOUND_LIST(Transform, m_lstReadyEffectz, "trn_Button_Effect4..5");
    BOUND_LIST(UILabel, m_dicLabelz, "lbl_Button0..6");
    BOUND_LIST(UITexture, m_dicButtonIconz, "txr_Button_Icon0..6");
    BOUND_LIST(UITexture, m_dicGaugeBackz, "txr_Gauge_Back0..6");
    BOUND_LIST(UITexture, m_dicGaugeValuez, "txr_Gauge_Value0..6");
    // Where the buttons from 1 on stand on a touch screen, and the keys of all on a desk.
    BOUND_LIST(Transform, m_lstAnchorz,
               "trn_Button_Frame_Subweapon00..01 trn_Button_Frame_Boost trn_Button_Frame_Skillslot00..01 "
               "trn_Button_Frame_BomberMode");
    BOUND_LIST(UILabel, m_lstKeyz,
               "lbl_Button_Frame_Gun_PC lbl_Button_Frame_Subweapon00_PC lbl_Button_Frame_Subweapon01_PC "
               "lbl_Button_Frame_Boost_PC lbl_Button_Frame_Skillslot00_PC lbl_Button_Frame_Skillslot01_PC "
               "lbl_Button_Frame_BomberMode_PC");

public:
    enum Button : int32_t { WEAPON0, WEAPON1, WEAPON2, BOOST, SKILL1, SKILL2, BOMB_MODE, BUTTON_COUNT };
    void SetGaugeValue(int32_t nTheIdx, float fTheValue); // these four ignore what is no Button
    void SetButtonLabel(int32_t nTheIdx, const std::string& szTheText);
    void SetButtonTexture(int32_t nTheIdx, const std::string& szTextureName);
    void SetButtonActive(int32_t nTheIdx, bool bTheActive);

    int32_t GetMagazineCnt(int32_t nTheSlot);
    std::string GetButtonIconName(ITEM_EQUIPPOS) const;
    std::string GetCrosshairIconName(int32_t nTheSlot) const;

    bool m_bDoAutoPlay = false;
    bool m_bCooling = false; // a developer has taken the skills' cooldowns away

private:
    struct Weapon;
    static std::span<const Weapon> Weapons();
    static bool IsButton(int32_t n) { return n >= 0 && n < BUTTON_COUNT; }
    Launcher_Base* LauncherAt(ITEM_EQUIPPOS) const;
    Launcher_Base* LauncherIn(int32_t nTheSlot) const;

    void InitSetting() override;
    void OnShow() override;
    void SetUIPos_PC_Mobile();
    void DoMsg(const BasePacket*) override;
    Routine ButtonSetting();
    void UpdateView_Main() override;
    void ShowSkill(Button, ITEM_EQUIPPOS, float fShareLeft, float fSecondsLeft);

    Ref<Unit_MainPlayer> m_pUnit_MainPlayer;
    std::vector<const Weapon*> m_dicEquipWeaponz; // by slot
};

// The simpler one: six buttons, of which two show the skills. It gets ready when the hero is.
class UI_Controller : public UI_BaseMissionPanel {
    BOUND(Transform, trn_TouchStickControl);
    BOUND(UITexture, txr_Button4, txr_Button5);
    BOUND_LIST(Transform, trnButtonz, "trn_Button0..5");

public:
    static constexpr int32_t BUTTON_COUNT = 6;
    // Kept for its owner, and not drawn.
    std::array<float, BUTTON_COUNT> dicGaugeValuez{};
    std::array<std::string, BUTTON_COUNT> dicButtonLabelz;
    std::array<bool, BUTTON_COUNT> dicButtonEnablez{true, true, true, true, true, true};
    void SetGaugeValue(int32_t nIdx, float fValue) { Store(dicGaugeValuez, nIdx, fValue); }
    void SetButtonLabel(int32_t nIdx, const std::string& szText) { Store(dicButtonLabelz, nIdx, szText); }
    void SetButtonEnable(int32_t nIdx, bool bActive) { Store(dicButtonEnablez, nIdx, bActive); }

    void SetButtonActive(int32_t nTheIdx, bool bTheActive);
    void SetSkillIcon(int32_t nTheIdx, std::string_view strSkillIcon);
    bool m_bUseControl = false, m_bDoAutoPlay = false;

private:
    static bool IsButton(int32_t n) { return n >= 0 && n < BUTTON_COUNT; }
    static void Store(auto& table, int32_t nIdx, const auto& value) {
        if (IsButton(nIdx)) table[size_t(nIdx)] = value;
    }
    Routine Initialize() override;
    void DoMsg(const BasePacket*) override;
    void OnShow() override { RedrawEveryFrame(); }
    void UpdateView_Main() override { SetActive(trn_TouchStickControl, m_bUseControl); }
};

// While the plane flies by itself, a finger on the screen turns the camera.
class UI_InGame_TouchPanel : public UI_Base {
    BOUND(Transform, trn_TouchPanel);

public:
    bool m_bTouched = false;
    float m_fDirection_X = 0, m_fDirection_Y = 0; // of all drags that ended within it

private:
    void InitSetting() override { SetActive(trn_TouchPanel, false); }
    void DoMsg(const BasePacket*) override;
    void OnShow() override;
    void FollowFinger();
    vec3 m_vPrePosition = kZero, m_vLastPosition = kZero; // where the drag began, and is: in the UI camera's world
};
}
