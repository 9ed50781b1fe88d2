// What the older missions show at their end.
#include "app/messages/battle.h"
#include "app/messages/windows.h"
#include "texts/battle.h"
#include "ui/popup.h"

namespace KVR7 {

// Go on, or after a defeat try again; or back to the lobby. Whoever hears the answer takes it away.
class UI_InGame_NextStage_Popup : public UI_BasePopup<UI_InGame_NextStage_Popup> {
    BOUND(UILabel, lbl_ContextBar_Text);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Next);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Lobby);
    // Set by the message that opens the popup; both the texts and the answer depend on it.
    bool m_bIsVictory = false;

    void FrameWorkInit() override {
        SetTitle(Say::TheRoad);
        // The handler is set once but reads m_bIsVictory when the button is pressed, so it serves
        // victory and defeat alike. Copying the flag into the lambda here would freeze it at
        // false.
        m_pFrameWork_Button_TypeC_Next->Set(Say::GoOn, [this] {
            Post<_Msg4Client_GO_NextMission>([this](auto& msg) { msg.bIsVictory = m_bIsVictory; });
        });
        m_pFrameWork_Button_TypeC_Lobby->Set(Say::BackToTheRoad, [] { Post<_Msg4Client_GO_TO_LOBBY>(); });
    }
    // For this popup bOption says whether the battle was won. It is stored before Show, so that
    // the view does not appear with the last battle's result.
    void MSG_Msg4Client_UI_Lobby_OpenPopup(const _Msg4Client_UI_Lobby_OpenPopup& msg) override {
        m_bIsVictory = msg.bOption;
        Show();
    }
    void UpdateView_Main() override {
        SetLabelText(lbl_ContextBar_Text, Lang(m_bIsVictory ? Say::TheLampBurnsAgain : Say::ItGoesOn));
        // Replaces the label given in FrameWorkInit and leaves the handler in place: after a
        // defeat, OnceMore posts the same message with bIsVictory false.
        m_pFrameWork_Button_TypeC_Next->SetButtonLabel(m_bIsVictory ? Say::GoOn : Say::OnceMore);
    }
};

class UI_Result_Fail_Notice : public UI_Base { // three ways to grow stronger
    BOUND(UILabel, lbl_Result_Fail_Title, lbl_Result_Fail_Npc, lbl_Result_Fail_Airplane_Location,
          lbl_Result_Fail_Skill_Location, lbl_Result_Fail_Equip_Location);

    void UpdateView_Main() override {
        SetTexts({{lbl_Result_Fail_Title, Say::NotThisTime},
                  {lbl_Result_Fail_Npc, Say::ItGoesOn},
                  {lbl_Result_Fail_Airplane_Location, Say::RaiseALamp},
                  {lbl_Result_Fail_Skill_Location, Say::PractiseASkill},
                  {lbl_Result_Fail_Equip_Location, Say::WearSomethingBetter}});
    }
};

WINDOW(UI_InGame_NextStage_Popup)
WINDOW(UI_Result_Fail_Notice)
}
