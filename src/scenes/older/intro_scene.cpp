/*
 * Loads the story's window behind a black fade, then posts the scene's first option as an intro
 * step. DoMsg turns the battle step into a mission request; the start message leads to joining a
 * room, and the join message stores that room and starts the change to the game scene.
 */
#include "intro_scene.h"
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "records/battle_room_messages.h"
#include "scenes/battle_start.h"
#include "ui/fade_screen.h"
#include "ui/resource_mgr.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

Routine SceneMgr_Intro::Initialize() {
    m_pIntroFrame = ResourceMgr::LoadWindow(_UIMgr::GetTransform(), "UI_Intro_Frame");
    UI_Common_FadeScreen::Instance()->ChangeFadeImage("BlackTile");
    UI_Common_FadeScreen::Instance()->Show();
    // The blind goes and the step is posted only after this wait, so the story does not go on
    // before its window has been waited for.
    co_await WaitingUI(m_pIntroFrame, "UI_Intro_Frame");
    _UIMgr::ActiveBlind(false);
    Post<_Msg4Client_Intro_State>([this](auto& msg) { msg.nIntroStep = m_nPreLoadOption1; });
}
void SceneMgr_Intro::DestroyContents() { DestroyScript(m_pIntroFrame); }

void SceneMgr_Intro::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_Intro_State>(pThePacket)) {
        if (auto* pFade = UI_Common_FadeScreen::Instance(); p->nIntroStep == kCover && !pFade->m_bIsShow) pFade->Show();
        if (p->nIntroStep == kBattle) {
            // The old room is cleared before a new mission is asked for.
            K7DAziMgr::SetMissionRoomInfo(nullptr, 1);
            _MsgMgr::ReqIntroMissionStart();
        }
    }
    if (auto* p = As<SM_K7_Req_MissionStart>(pThePacket)) JoinRoom(p->MissionRoomInfo, 1);
    if (auto* p = As<SM_K7_Req_MissionJoin>(pThePacket)) {
        K7DAziMgr::SetMissionRoomInfo(p->MissionRoomInfo, 1);
        StartRoutine(LoadGameScene());
    }
}

Routine SceneMgr_Intro::LoadGameScene() {
    UI_Common_FadeScreen::Instance()->ShowAnyOf(10);
    // Gives the fade a frame to appear before the window behind it is destroyed.
    co_await NextFrame();
    DestroyContents();
    ChangeScene(ENUM_SCENE_MGR::SCENE_MGR_IN_GAME, kBattle, -1);
}
}
