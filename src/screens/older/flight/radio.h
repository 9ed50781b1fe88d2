// Who speaks to the pilot: the mission's messages, the question of the way, the teacher, and their living portrait.
#pragma once
#include "cockpit.h"
#include "screens/older/common/guide_arrow.h"
#include "ui/widgets/model_view.h"
#include <map>

namespace InfozLib {
struct BaseBattleSetupInfo;
struct MissionStringEffectInfo;
struct MissionStringInfo;
}

namespace KVR7 {

class UI_InGame_Message : public UI_BaseMissionPanel { // a new message cuts off the one that plays
    BOUND(UILabel, lbl_Message);
    BOUND(UITexture, txr_Character, txr_BG);

public:
    void SetViewState(bool bTheValue) override { UI_Base::SetViewState(bTheValue && m_bShowMessage); }

private:
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    Routine ShowMessage(std::vector<const MissionStringInfo*> lines);
    bool m_bShowMessage = false;
};

// Two ways on from a wave. Its owner may show it while the question is open; seen or not, chance answers in the end.
class UI_InGame_Choice : public UI_Base {
    BOUND(UILabel, lbl_Choice_Title, lbl_ChoiceA_Text, lbl_ChoiceA_Info, lbl_ChoiceB_Text, lbl_ChoiceB_Info);
    BOUND(UIButton, btn_ChoiceA, btn_ChoiceB);
    BOUND(UITexture, txr_Character, txr_BG);

public:
    void SetInfoz(const BaseBattleSetupInfo&);
    void SelectChoice(int32_t nTheChoice); // 1: A, 2: B; any other only closes it
    void SetViewState(bool bTheValue) override { UI_Base::SetViewState(bTheValue && m_pShowChoice); }

private:
    struct Options {
        const BaseBattleSetupInfo *pA = nullptr, *pB = nullptr;
    };
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    Routine Do_AutoSelect();
    void UpdateView_Main() override;
    std::map<int32_t, Options> m_dicChoicez; // by wave; each asks once
    std::optional<Options> m_pShowChoice;
};

class UI_InGame_Tutorial : public UI_BaseCockpit {
    BOUND(UILabel, lbl_Tutorial_Guide_Name_Left, lbl_Tutorial_Left, lbl_Tutorial_Right, lbl_Tutorial_Guide_Name_Right);
    BOUND(UIButton, btn_Tutorial_GuideArrow);
    BOUND(UITexture, txr_Tutorial_Npc_Left, txr_Tutorial_Npc_Right);
    // An arrow for each control, and what lies behind it. No lesson shows them.
    SUB_LIST(UI_Lobby_Tutorial_Guide, m_lstGuidez,
             "pref_Lobby_Tutorial_Guide_AutoPlay pref_Lobby_Tutorial_Guide_Attack pref_Lobby_Tutorial_Guide_Move "
             "pref_Lobby_Tutorial_Guide_Booster pref_Lobby_Tutorial_Guide_SubWeapon");
    BOUND_LIST(Transform, m_lstGuideBackz,
               "trn_Tutorial_Guide_AutoPlay_Back trn_Tutorial_Guide_Attack_Back trn_Tutorial_Guide_Move_Back "
               "trn_Tutorial_Guide_Booster_Back trn_Tutorial_Guide_SubWeapon_Back");

public:
    void SetETCData(int32_t nTheUIGuideIdx); // what is said, and from which side
    void SetViewState(bool) override;
    int32_t nPhase = 0; // of the lobby's guide

private:
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void ShowSpeakers(bool bLeft, bool bRight);
};

// Draws whoever speaks, for the window that shows its texture.
class UI_InGame_Npc_RTT : public UI_BaseSingleObject<UI_InGame_Npc_RTT, UI_ModelView> {
public:
    enum PictureEffNum : int32_t { Dummy, General_00, Common_Pilot };
    void SetMissionStringEffectInfoz(int32_t nTheIndex);
    void SetMissionStringEffectInfoz(const MissionStringEffectInfo*);
    void SetCameraActive(bool bIsActive);

private:
    int32_t m_nTextureWidth() const override { return 512; }
    int32_t m_nTextureHeight() const override { return 512; }
    Routine Initialize() override;
    void UpdateView_Main() override;
    const MissionStringEffectInfo* m_pMissionStringEffectInfo = nullptr;
};
}
