/*
 * Runs the scene where the player logs in and, if need be, makes a pilot, and then hands over to
 * the game. Initialize puts up the login window behind a fade; from then on DoMsg steers by the
 * answers that arrive. A finished login or a newly made pilot leads to ChangeToLobbyScene.
 */
#include "select_server_scene.h"
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "app/value_mgr.h"
#include "core/result_codes.h"
#include "records/account_messages.h"
#include "service/request.h"
#include "ui/fade_screen.h"
#include "ui/resource_mgr.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

void SceneMgr_SelectServer::Init() {
    SceneMgr::Init();
    // Stays on for the whole scene; OnLeave takes it off again.
    _UIMgr::ActiveBlind(true);
}

Routine SceneMgr_SelectServer::Initialize() {
    K7DAziMgr::pRequest()->SetMyVersion(_gValueMgr::Instance()->m_nLastestVersion);
    Ref pFade = UI_Common_FadeScreen::Instance();
    pFade->ChangeFadeImage(1);
    pFade->Show();
    m_pUI_Login_Frame = ResourceMgr::LoadWindow(_UIMgr::GetTransform(), "UI_Login_Frame");
    co_await WaitingUI(m_pUI_Login_Frame, "UI_Login_Frame");
    // Posted only after the login window has been waited for, so that it is there to hear this.
    if (K7DAziMgr::bPreOption_Login_Input()) Post<_Msg4Client_Show_UI_AccountLogin>();
    co_await NextFrame();
    pFade->Hide();
    EnableBackKey(true);
}

void SceneMgr_SelectServer::OnLeave() { _UIMgr::ActiveBlind(false); }
void SceneMgr_SelectServer::DestroyContents() { DestroyScript(m_pUI_Login_Frame); }

void SceneMgr_SelectServer::DoMsg(const BasePacket* pThePacket) {
    // An account that still has to make its pilot stays here, until SM_K7_CreateUserInfo reports
    // success.
    if (auto* p = As<SM_K7_Login>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS && !K7DAziMgr::bMakePilot())
        StartRoutine(ChangeToLobbyScene());
    if (auto* p = As<SM_K7_CreateUserInfo>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS)
        StartRoutine(ChangeToLobbyScene());
    if (auto* p = As<_Msg4Client_UI_Login_Nation>(pThePacket)) _MsgMgr::MakePilot(m_nNation = p->nNation);
    m_battleStart.DoMsg(pThePacket, *this);
}

// The mission's start is answered at once, so this scene still joins its room; the next one hears the answer to that.
Routine SceneMgr_SelectServer::ChangeToLobbyScene() {
    UI_Common_FadeScreen::Instance()->ShowAnyOf(6);
    // Gives the fade a frame before the work of changing begins.
    co_await NextFrame();
    EnableBackKey(false);
    RequestMission(1, "Mission-01-00-00-0001", true);
    ChangeScene(ENUM_SCENE_MGR::SCENE_MGR_IN_GAME, -1, -1);
}

Routine SceneMgr_SelectServer::ChangeToTitleScene() {
    UI_Common_FadeScreen::Instance()->ShowAnyOf(6);
    for (int i = 0; i < 20; ++i) co_await NextFrame();
    EnableBackKey(false);
}
}
