#include "battle_start.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/tests.h"
#include "app/msg_mgr.h"
#include "lobby_scene.h"
#include "records/battle_room.h"
#include "records/battle_room_messages.h"
#include "records/notices.h"
#include "records/quests.h"
#include "records/realm_war.h"
#include "ui/common_popup.h"
#include "ui/disconnect_popup.h"
#include "ui/fade_screen.h"

namespace KVR7 {

void RequestMission(int32_t nTheMissionIdx, const Text& szClassifiedMissionIdx, bool bTheSoloPlay) {
    K7DAziMgr::SetMissionRoomInfo(nullptr, nTheMissionIdx);
    _MsgMgr::Send_CM_K7_Req_MissionStart(szClassifiedMissionIdx, bTheSoloPlay);
}
void JoinRoom(const Ptr<_MissionRoomInfo>& pRoom, int32_t nTheMissionIdx) {
    K7DAziMgr::SetMissionRoomInfo(pRoom, nTheMissionIdx);
    if (pRoom) _MsgMgr::Send_CM_K7_Req_MissionJoin(pRoom->_id);
}
void ChangeScene(ENUM_SCENE_MGR nSceneIdx, int32_t nOptionValue1, int32_t nOptionValue2) {
    Post<_Msg4Client_SceneChange>([&](auto& msg) {
        msg.nSceneIdx = nSceneIdx, msg.nOptionValue1 = nOptionValue1, msg.nOptionValue2 = nOptionValue2;
    });
}
void EnableBackKey(bool bEnabled) {
    Post<_Msg4Client_Enable_EscapeButton>([&](auto& msg) { msg.bEnabled = bEnabled; });
}

void BattleStart::DoMsg(const BasePacket* pThePacket, Component& scene) {
    constexpr auto started = [](const auto& answer, int32_t nRefusalIdx, int32_t nMissionIdx) {
        if (answer.nErrCode != ERRCODE::SUCCESS) return UI_Common_Popup::Tell(nRefusalIdx);
        JoinRoom(answer.MissionRoomInfo, nMissionIdx);
    };
    if (auto* p = As<SM_K7_Req_MissionStart>(pThePacket)) started(*p, 4002066, K7DAziMgr::m_nCurrentMissionIdx());
    if (auto* p = As<SM_K7_Req_ChallengeStart>(pThePacket)) started(*p, 4002151, 1);
    if (auto* p = As<SM_K7_Req_RaidStart>(pThePacket)) started(*p, 4002150, 1);
    if (auto* p = As<SM_K7_Req_RVREnter>(pThePacket)) JoinRoom(p->MissionRoomInfo, 1);
    if (auto* p = As<SM_K7_Req_PVPEnter>(pThePacket)) JoinRoom(p->MissionRoomInfo, 1);

    if (auto* p = As<SM_K7_Req_MissionJoin>(pThePacket)) {
        K7DAziMgr::SetMissionRoomInfo(p->MissionRoomInfo, K7DAziMgr::m_nCurrentMissionIdx());
        if (!std::exchange(bJoin, true)) scene.StartRoutine(LoadGameScene());
    }
    if (auto* p = As<SM_K7_Msg_BattleServerInfo>(pThePacket); p && p->battleServerConnInfo) {
        auto& server = *p->battleServerConnInfo;
        if (server.nBattleType == BATTLE_TYPE::MISSION || server.nBattleType == BATTLE_TYPE::CHALLENGE) {
            szClassfiedIdx = server.szClassfiedIdx;
            if (!InfozMgr::Instance().CheckMissionSetupInfoz(szClassfiedIdx))
                K7DAziMgr::SetLoadInfozBinary(InfozMgr::GetMissionInfozFileName(szClassfiedIdx), szClassfiedIdx);
        }
        _MsgMgr::ReqBattleServerAuth(server);
    }
    if (auto* p = As<SM_K7_Msg_SimpleNoti>(pThePacket); p && p->nNotiCode == SIMPLENOTI::DISCONNECT_DOUBLE_CONN)
        UI_Disconnect_Popup::SetPopup(-1, -1, ENUM_VACATION_TYPE::VACATION_TYPE_DOUBLE_LOGIN,
                                      [] { World::Current()->quit = true; });
    if (As<_Msg4Client_TestMission_Start>(pThePacket)) SceneMgr_Lobby::StartMission(1, "Mission-00-00-00-0001", true);
}

Routine BattleStart::LoadGameScene() {
    co_await Until([] { return !UI_Common_FadeScreen::Instance()->m_bIsShow; });
    UI_Common_FadeScreen::Instance()->ShowAnyOf(10);
    co_await NextFrame();
    EnableBackKey(false);
    ChangeScene(ENUM_SCENE_MGR::SCENE_MGR_IN_GAME, 0, 0);
}
}
