/*
 * Brings the lobby frame into sight on entry, reopens the screen named by the first option, and
 * only then accepts the back key. The frame outlives the scene: leaving switches off its render
 * texture and hides it, and the next visit uses it again. The static Start methods check that the
 * scene exists and then ask the server for a battle. Messages about rooms pass through DoMsg to
 * m_battleStart.
 */
#include "lobby_scene.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/older_lobby.h"
#include "app/messages/windows.h"
#include "app/msg_mgr.h"
#include "app/value_mgr.h"
#include "npc_standing.h"
#include "records/battle_results.h"
#include "records/battle_room_messages.h"
#include "state/data.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "ui/fade_screen.h"
#include "ui/resource_mgr.h"
#include "ui/roles.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

// -- Coming and going. The frame is made once, and only put out of sight between two visits

Routine SceneMgr_Lobby::Initialize() {
    m_bIsReady = false;
    // The flag is set before the loading begins and is kept outside the scene, so a later visit
    // does not load a second frame.
    if (!std::exchange(_gValueMgr::Instance()->m_bIsUIPooled4UI_Lobby_Frame, true)) {
        ResourceMgr::LoadWindow(_UIMgr::GetTransform(), "UI_Lobby_Frame");
        for (int i = 0; i < 15; ++i) co_await NextFrame();
        co_await WaitingUI(Ref(m_pLobbyFrame()), "UI_Lobby_Frame");
    }
    // Fetched again because the frame may only have come into being during the waits above. It can
    // still be null, which is why the later uses test it.
    Ref pFrame = m_pLobbyFrame();
    if (pFrame) {
        SetActive(pFrame->trn_UIObj, true);
        pFrame->Main_Town_RTT_Active(true);
    }
    co_await NextFrame();

    _MsgMgr::ReqChallengePlayState();
    if (!ScreenToReopen().empty()) Post<_Msg4Client_Lobby_Open_UI>([&](auto& msg) { msg.szUIName = ScreenToReopen(); });
    co_await Seconds(0.5);

    // The fade goes first; the lobby itself is shown only when the frame has finished loading.
    UI_Common_FadeScreen::Instance()->Hide();
    while (pFrame && pFrame->m_bIsLoading) co_await NextFrame();
    if (pFrame) pFrame->ShowLobby();
    Post<_Msg4Client_TakeOff_Motion>();
    // Set last, after all the waits, as is the back key, so neither is on while the lobby is still
    // being put together.
    m_bIsReady = true;
    EnableBackKey(true);
}

void SceneMgr_Lobby::DestroyContents() {
    if (auto* pAdviser = UI_NPC_RTT::Instance()) pAdviser->Hide();
    // Asks the frame's class directly, since m_pLobbyFrame() gives null when the scene has no
    // instance.
    auto* pFrame = UI_BaseLobbyFrame::Instance();
    if (!pFrame) return;
    pFrame->Main_Town_RTT_Active(false);
    SetActive(pFrame->trn_UIObj, false);
}

std::string_view SceneMgr_Lobby::ScreenToReopen() const {
    constexpr std::string_view kScreens[] = {"UI_Mission", "UI_Challenge", "UI_Raid", "UI_PVP", "UI_RVR"};
    // Option 1 gives the first name, UI_Mission, and 5 gives UI_RVR. Values such as 0, 6 or -1
    // give an empty name, which means no screen.
    return m_nPreLoadOption1 >= 1 && m_nPreLoadOption1 <= std::ssize(kScreens) ? kScreens[m_nPreLoadOption1 - 1] : "";
}

void SceneMgr_Lobby::DoMsg(const BasePacket* pThePacket) {
    auto* pFrame = m_pLobbyFrame(); // a screen that shows itself while the frame loads is hidden again
    // Once the wanted screen has reported itself to a ready frame, both options are cleared, so it
    // is not asked for again. typeid on the reference gives the real class of the screen, not
    // UI_Base.
    if (auto* p = As<_Msg4Client_Managed_UI>(pThePacket); p && p->pTargetUI && pFrame && pFrame->m_bIsReady)
        if (UI_Base& opened = *p->pTargetUI; ClassName(typeid(opened)) == ScreenToReopen())
            m_nPreLoadOption1 = m_nPreLoadOption2 = -1;
    m_battleStart.DoMsg(pThePacket, *this);
}

UI_BaseLobbyFrame* SceneMgr_Lobby::m_pLobbyFrame() { return Instance() ? UI_BaseLobbyFrame::Instance() : nullptr; }
void SceneMgr_Lobby::SetEnableSpinner(bool bIsShow) {
    if (auto* pFrame = m_pLobbyFrame()) pFrame->SetEnableSpinner(bIsShow);
}

// -- Battles

void SceneMgr_Lobby::StartMission(int32_t nTheMissionIdx, const Text& szClassifiedMissionIdx, bool bTheSoloPlay) {
    if (Instance()) RequestMission(nTheMissionIdx, szClassifiedMissionIdx, bTheSoloPlay);
}
void SceneMgr_Lobby::StartRaid(const Text& szClassifiedRaidIdx) {
    if (!Instance()) return;
    // The old room is cleared before the request, as WaitStartGame() takes a filled room ID as the
    // sign to join.
    K7DAziMgr::SetMissionRoomInfo(nullptr, 1);
    _MsgMgr::ReqRaidStart(szClassifiedRaidIdx, false);
}
void SceneMgr_Lobby::StartChallenge() {
    if (!Instance()) return;
    const int32_t nIdx = _gValueMgr::Instance()->m_nCurrentChallengeIdx;
    auto* pUser = K7DAziMgr::pUserData();
    // Without a chosen challenge, or without a record of any, it starts with challenge 1 at stage
    // 1.
    if (!pUser || pUser->older->challengedic.empty() || nIdx == -1) return _MsgMgr::ReqChallengeStart(1, 1, true);
    const auto pPlayed = pUser->older->challengedic.get(nIdx);
    // With stage 4 cleared last, stage 5 is asked for; a challenge without a record starts at
    // stage 1.
    _MsgMgr::ReqChallengeStart(nIdx, pPlayed ? pPlayed->nLastClearStage + 1 : 1, true);
}
void SceneMgr_Lobby::StartPVP(int32_t nTheIdx) {
    if (!Instance()) return;
    auto& rooms = K7DAziMgr::pData()->pvplistdata.pvpRoomDic;
    // An index that is not in the list sends nothing. The index kept and sent is the one stored in
    // the room.
    if (auto room = rooms.find(nTheIdx); room != rooms.end()) {
        K7DAziMgr::nPVPIdx(room->second.nIdx());
        _MsgMgr::ReqPVPRoomEnter(room->second.nIdx());
    }
}
void SceneMgr_Lobby::StartRVR(int32_t nNodeIdx) {
    if (!Instance()) return;
    K7DAziMgr::SetMissionRoomInfo(nullptr, 1);
    _MsgMgr::ReqRVREnter(nNodeIdx);
}
void SceneMgr_Lobby::StartGuildWar(int32_t nTheIdx) {
    if (!Instance()) return;
    K7DAziMgr::SetMissionRoomInfo(nullptr, 1);
    K7DAziMgr::nGuildWarIdx(nTheIdx);
}
Routine SceneMgr_Lobby::WaitStartGame() {
    if (!Instance()) co_return;
    // The ID is read again after the wait, so the join carries the value that ended it.
    co_await Until([] { return !K7DAziMgr::GetMissionRoomID().empty(); });
    _MsgMgr::Send_CM_K7_Req_MissionJoin(K7DAziMgr::GetMissionRoomID());
}
}
