/*
 * Turns the service's answers about battles into a room to join and then a change of scene.
 * Answers to a start or enter request lead to JoinOrTell or JoinRoom; SM_K7_Req_MissionJoin then
 * stores the room and starts LoadGameScene. Each packet also goes to HearBattleServer, together
 * with the mission name kept in szClassfiedIdx.
 */
#include "battle_start.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/tests.h"
#include "records/battle_room_messages.h"
#include "records/notices.h"
#include "records/older/quests.h"
#include "records/older/realm_war.h"
#include "scenes/older/lobby_scene.h"
#include "texts/town.h"
#include "ui/disconnect_popup.h"
#include "ui/fade_screen.h"

namespace KVR7 {

void BattleStart::DoMsg(const BasePacket* pThePacket, Component& scene) {
    if (auto* p = As<SM_K7_Req_MissionStart>(pThePacket))
        JoinOrTell(p->nErrCode, p->MissionRoomInfo, Say::MissionCouldNotBegin, K7DAziMgr::m_nCurrentMissionIdx());
    if (auto* p = As<SM_K7_Req_ChallengeStart>(pThePacket))
        JoinOrTell(p->nErrCode, p->MissionRoomInfo, Say::ChallengeCouldNotBegin, 1);
    if (auto* p = As<SM_K7_Req_RaidStart>(pThePacket))
        JoinOrTell(p->nErrCode, p->MissionRoomInfo, Say::RaidCouldNotBegin, 1);
    if (auto* p = As<SM_K7_Req_RVREnter>(pThePacket)) JoinRoom(p->MissionRoomInfo, 1);
    if (auto* p = As<SM_K7_Req_PVPEnter>(pThePacket)) JoinRoom(p->MissionRoomInfo, 1);

    if (auto* p = As<SM_K7_Req_MissionJoin>(pThePacket)) {
        K7DAziMgr::SetMissionRoomInfo(p->MissionRoomInfo, K7DAziMgr::m_nCurrentMissionIdx());
        // The exchange sets bJoin and returns its old value, so a second join answer still updates
        // the room but starts no second change of scene.
        if (!std::exchange(bJoin, true)) scene.StartRoutine(LoadGameScene());
    }
    HearBattleServer(pThePacket, szClassfiedIdx);
    if (auto* p = As<SM_K7_Msg_SimpleNoti>(pThePacket); p && p->nNotiCode == SIMPLENOTI::DISCONNECT_DOUBLE_CONN)
        UI_Disconnect_Popup::SetPopup(-1, -1, ENUM_VACATION_TYPE::VACATION_TYPE_DOUBLE_LOGIN,
                                      [] { World::Current()->quit = true; });
    if (As<_Msg4Client_TestMission_Start>(pThePacket)) SceneMgr_Lobby::StartMission(1, "Mission-00-00-00-0001", true);
}

Routine BattleStart::LoadGameScene() {
    // A fade still on screen must end first, since the next line shows the same screen anew.
    co_await Until([] { return !UI_Common_FadeScreen::Instance()->m_bIsShow; });
    UI_Common_FadeScreen::Instance()->ShowAnyOf(10);
    // Gives the fade screen one frame before the change of scene begins.
    co_await NextFrame();
    EnableBackKey(false);
    ChangeScene(ENUM_SCENE_MGR::SCENE_MGR_IN_GAME, 0, 0);
}
}
