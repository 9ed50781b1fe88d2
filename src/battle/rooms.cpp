/*
 * Sends the requests that lead into a battle room and posts the messages that change scenes. A
 * start is requested first; its answer goes to JoinOrTell, which joins the room or shows a
 * refusal. The battle server's address comes as a packet of its own and is answered with
 * authentication.
 */
#include "rooms.h"
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "core/result_codes.h"
#include "records/battle_room.h"
#include "records/battle_room_messages.h"
#include "ui/common_popup.h"

namespace KVR7 {

void RequestMission(int32_t nTheMissionIdx, const Text& szClassifiedMissionIdx, bool bTheSoloPlay) {
    // The room is unknown until the answer comes, so only the mission index is kept.
    K7DAziMgr::SetMissionRoomInfo(nullptr, nTheMissionIdx);
    _MsgMgr::Send_CM_K7_Req_MissionStart(szClassifiedMissionIdx, bTheSoloPlay);
}
void JoinRoom(const Ptr<_MissionRoomInfo>& pRoom, int32_t nTheMissionIdx) {
    // A null room is stored as well, which clears the former one, and no join is sent.
    K7DAziMgr::SetMissionRoomInfo(pRoom, nTheMissionIdx);
    if (pRoom) _MsgMgr::Send_CM_K7_Req_MissionJoin(pRoom->_id);
}
void JoinOrTell(ERRCODE nCode, const Ptr<_MissionRoomInfo>& pRoom, int32_t nRefusalIdx, int32_t nTheMissionIdx) {
    if (nCode == ERRCODE::SUCCESS)
        JoinRoom(pRoom, nTheMissionIdx);
    else
        UI_Common_Popup::Refuse(nRefusalIdx);
}

void HearBattleServer(const BasePacket* pThePacket, std::string& szClassfiedIdx) {
    if (auto* p = As<SM_K7_Msg_BattleServerInfo>(pThePacket); p && p->battleServerConnInfo) {
        auto& server = *p->battleServerConnInfo;
        // For other battle types szClassfiedIdx stays as it was.
        if (server.nBattleType == BATTLE_TYPE::MISSION || server.nBattleType == BATTLE_TYPE::CHALLENGE) {
            szClassfiedIdx = server.szClassfiedIdx;
            if (!InfozMgr::Instance().CheckMissionSetupInfoz(szClassfiedIdx))
                K7DAziMgr::SetLoadInfozBinary(InfozMgr::GetMissionInfozFileName(szClassfiedIdx), szClassfiedIdx);
        }
        // Comes after the mission tables are asked for, and is sent for every battle type.
        _MsgMgr::ReqBattleServerAuth(server);
    }
}

void ChangeScene(ENUM_SCENE_MGR nSceneIdx, int32_t nOptionValue1, int32_t nOptionValue2) {
    Post<_Msg4Client_SceneChange>([&](auto& msg) {
        msg.nSceneIdx = nSceneIdx;
        msg.nOptionValue1 = nOptionValue1;
        msg.nOptionValue2 = nOptionValue2;
    });
}
void EnableBackKey(bool bEnabled) {
    Post<_Msg4Client_Enable_EscapeButton>([&](auto& msg) { msg.bEnabled = bEnabled; });
}
}
