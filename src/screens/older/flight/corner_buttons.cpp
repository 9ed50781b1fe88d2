// The single buttons at the edge of an air combat: flying by itself, the pause, and out of the introduction.
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "app/msg_mgr.h"
#include "app/value_mgr.h"
#include "battle/scene_in_game.h"
#include "cockpit.h"
#include "core/result_codes.h"
#include "records/battle_participants.h"
#include "records/battle_room.h"
#include "records/battle_room_messages.h"
#include "texts/common.h"
#include "texts/town.h"
#include "ui/common_popup.h"

namespace KVR7 {

// It only asks; like all who listen, it changes when its message comes round.
class UI_InGame_AutoPlay : public UI_BaseMissionPanel {
    BOUND(Transform, trn_AutoPlay_On);
    BOUND(UIButton, btn_AutoPlay);
    BOUND(UITexture, txr_AutoPlay_Texture);
    // The nButtonIdx by which a tutorial message presses this button.
    static constexpr int32_t kGuideButton = 9001;
    bool m_bDoAutoPlay = false;

    void InitSetting() override {
        SetButtonEvent(btn_AutoPlay, [this] { OnClick_Btn_AutoPlay(); });
    }
    void OnClick_Btn_AutoPlay() {
        // Clicks are dropped while an interface animation plays or before the window is ready.
        if (_gValueMgr::IsUIAnimationPlaying() || !m_bIsReady) return;
        // Until this message is handled the flag keeps its old value, so a second click before
        // then asks for the same state again.
        Post<_Msg4Client_InGame_MainPlayer_AutoPlay>([this](auto& msg) { msg.bDoAuto = !m_bDoAutoPlay; });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<_Msg4Client_InGame_MainPlayer_AutoPlay>(pThePacket)) {
            m_bDoAutoPlay = p->bDoAuto;
            // This window does not redraw every frame, so the change has to ask for it.
            m_bNeedRefresh = true;
        }
        // Goes through the click handler, so the same conditions apply as for a finger.
        if (auto* p = As<_Msg4Client_Tutorial_Guide_ButtonClicked>(pThePacket); p && p->nButtonIdx == kGuideButton)
            OnClick_Btn_AutoPlay();
    }
    void UpdateView_Main() override {
        SetTexture(txr_AutoPlay_Texture, m_bDoAutoPlay ? "AutoPlay_Button_Active" : "AutoPlay_Button_NonActive");
        SetActive(trn_AutoPlay_On, m_bDoAutoPlay);
    }
};

class UI_PauseButton : public UI_BaseMissionPanel {
    BOUND(UIButton, btn_PauseButton);
    // Stays false until a successful ready answer lists the player's own pilot as ready; the pause
    // popup waits for it.
    bool m_bGameStart = false;

    void InitSetting() override {
        // The button only posts. The popup opens in DoMsg, so a pause message from elsewhere has
        // the same effect.
        SetButtonEvent(btn_PauseButton, [] { Post<_Msg4Client_InGame_DoPause>(); });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        auto* pReady = As<SM_K7_Req_MissionReady>(pThePacket);
        // A failed answer, one without room data or one that lacks the player's pilot leaves the
        // flag as it was.
        if (pReady && pReady->nErrCode == ERRCODE::SUCCESS && pReady->MissionRoomInfo)
            if (auto& pMine = pReady->MissionRoomInfo->MissionPCInfoz.get(K7DAziMgr::GetMyPilotIdx()))
                m_bGameStart = pMine->isReady;
        // A hidden button ignores the pause message.
        if (As<_Msg4Client_InGame_DoPause>(pThePacket) && m_bIsShow) StartRoutine(ShowPausePopup());
    }
    // A pause asked for before the mission has started is not lost: the routine waits and opens
    // the popup once m_bGameStart is set.
    Routine ShowPausePopup() {
        while (!m_bGameStart) co_await NextFrame();
        // The pause check is posted before the lobby is loaded.
        auto leave = [] {
            Post<_Msg4Client_InGame_DoPause_Check>([](auto& msg) { msg.bDoPauseCheck = true; });
            SceneMgr_InGame::LoadLobbyScene();
        };
        auto stay = [] { Post<_Msg4Client_Set_UI_Blind>([](auto& msg) { msg.nSortOrder = -1; }); };
        UI_Common_Popup::SetPopup(Say::ABreather, Question(), leave, stay);
    }
    // The three kinds of mission share one question; a battle type not listed gives -1.
    static int32_t Question() {
        switch (K7DAziMgr::nBattleType()) {
        case BATTLE_TYPE::MISSION:
        case BATTLE_TYPE::CHALLENGE:
        case BATTLE_TYPE::RAID: return Say::GiveUpThisFight;
        case BATTLE_TYPE::PVP: return Say::LeaveTheDuel;
        case BATTLE_TYPE::RVR: return Say::LeaveTheFront;
        default: return -1;
        }
    }
};

class UI_InGame_IntroSkip : public UI_BaseMissionPanel {
    BOUND(UILabel, lbl_InGame_IntroSkip);
    BOUND(UIButton, btn_InGame_IntroSkip);

    // The click only sends the request. The window closes when the mission end packet reaches
    // UI_BaseMissionPanel.
    void InitSetting() override { SetButtonEvent(btn_InGame_IntroSkip, _MsgMgr::ReqIntroMissionEnd); }
    void UpdateView_Main() override { SetTexts({{lbl_InGame_IntroSkip, Say::Skip}}); }
};

WINDOW(UI_InGame_AutoPlay)
WINDOW(UI_PauseButton)
WINDOW(UI_InGame_IntroSkip)
}
