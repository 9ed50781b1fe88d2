// The root of all that lies over the battle. It loads the HUD and the layers under it, and shows and hides them together.
#pragma once
#include "battle/ref_map.h"
#include "ui/chat_input.h"
#include "ui/roles.h"

namespace KVR7 {
class Unit_Base;

class UI_InGame_Frame : public UI_BaseInGameFrame {
    BOUND(Transform, trn_InGame_Chat, trn_Chatting_Input);
    BOUND(UILabel, lbl_Chatting_Text);
    BOUND(UIButton, btn_Chatting_Send);
    BOUND(UITexture, txr_InGame_Vignette);

public:
    static UI_InGame_Frame* Instance() { return static_cast<UI_InGame_Frame*>(UI_BaseInGameFrame::Instance()); }
    void SetViewState(bool) override;
    void OpenInGamePopup(const std::string& szPopupName, Dele_VoidCallback onFinished, bool bShow) override;
    void OnClick_Btn_Auto_Premium();
    bool IsNamingTheFight() const { return m_pInGame_MissionTitle && m_pInGame_MissionTitle->m_bIsShow; }

    // Degrees from one direction to another, clockwise as seen from above: 0 to 360.
    static float ConvertAngle(vec3 forward, vec3 target);
    static int32_t AngleDirection(vec3 forward, vec3 target, vec3 up); // 1: to the right, -1: to the left, or 0

    static constexpr size_t MAX_SAVE_CHAT = 4;
    ChatLog m_lstChatting_Info{MAX_SAVE_CHAT};
    bool m_bIsLoading = false; // a popup
    bool m_bGameStart = false;

    // Who is alive
    RefMap<int64_t, Unit_Base> m_dicNpcz, m_dicPlayerz;
    int64_t m_nMainPlayerPilotIdx = 0;
    Ref<Transform> m_trnMainPlayerTransform;
    float m_fHpGaugeValue = 0;

private:
    Routine Initialize() override;
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    Routine Do_Vignette();
    Routine ShowPausePopup();
    Routine _OpenLobbyPopup(std::string szPopupUIName, Dele_VoidCallback onFinished, bool bShow);
    void AddUnitState(Unit_Base&, bool bTheIsLive);

    Ref<UI_Base> m_pInGame_MissionTitle, m_pInGame_Spinner, m_pInGame_NextStage_Popup;
};
}
