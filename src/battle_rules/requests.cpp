// The requests that the battle host answers.
#include "core/util.h"
#include "linker.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "records/hero_messages.h"
#include "records/pilot.h"

namespace _MissionLib {
namespace {

template <class M> Ptr<M> Answer(ERRCODE nErrCode) {
    auto msg = Make<M>();
    msg->nErrCode = nErrCode;
    return msg;
}

// -- A room's life: start, join, ready; from then on it runs.

void OnRecv(Linker& host, const Pilot& sender, const CM_K7_Req_MissionStart& msg) {
    auto room = host.missionMgr.MakeMissionRoom(sender, msg.szClassifiedMissionIdx, msg.bIsSoloPlay);
    auto answer = Answer<SM_K7_Req_MissionStart>(room ? ERRCODE::SUCCESS : ERRCODE::MISSIONSTART_FAIL);
    if (room) {
        answer->MissionRoomInfo = room->RoomInfo();
        answer->bIsSoloPlay = msg.bIsSoloPlay;
    }
    Tell(host.m_fnOutputPacket, sender, answer);
}

void OnRecv(Linker& host, const Pilot& sender, const CM_K7_Req_MissionJoin& msg) {
    auto room = host.missionMgr.GetMissionRoom(msg._id);
    auto answer = Answer<SM_K7_Req_MissionJoin>(room ? ERRCODE::SUCCESS : ERRCODE::MISSIONJOIN_FAIL);
    if (room) {
        if (room->isMission()) sender->nTeam = 1;
        room->AddPC(sender);
        answer->MissionRoomInfo = room->RoomInfo();
        answer->PCInfo_MissionRoomInfo = Make<_PCInfo_MissionRoomInfo>(*room->RoomInfo());
    }
    Tell(host.m_fnOutputPacket, sender, answer);
}

void OnRecv(Linker& host, const Pilot& sender, const CM_K7_Req_MissionReady& msg) {
    auto room = host.missionMgr.GetMissionRoom(msg._id);
    if (!room) return Tell(host.m_fnOutputPacket, sender, Answer<SM_K7_Req_MissionReady>(ERRCODE::MISSIONREADY_FAIL));
    room->SetReadyPCInfo(sender->nPilotIdx);
    if (room->IsReadyWait()) {
        auto* me = Link::_::mypcinfo();
        bool bIsFirstTime = !me || me->nBattleStage == 0;
        room->StartBattleStage(room->IncreseBattleStage(0));
        if (bIsFirstTime) room->OnBattleStageChangeAfter();
    }
    auto answer = Answer<SM_K7_Req_MissionReady>(ERRCODE::SUCCESS);
    answer->MissionRoomInfo = room->RoomInfo();
    room->SendBroadcast(answer);
    host.m_strRoomID = msg._id;
}

void OnRecv(Linker& host, const Pilot&, const CM_K7_Req_SelectMissionBranch& msg) {
    auto room = host.missionMgr.GetMissionRoom(msg._id);
    if (!room) return host.OutputLog("[_MissionLib] OnRecvCM_K7_Req_SelectMissionBranch() GetMissionRoomInfo fail");
    if (room->IsEnd()) return host.OutputLog("[_MissionLib] OnRecvCM_K7_Req_SelectMissionBranch() Already End");
    room->SelectBranch(msg.nSelectBranch);
    auto answer = Make<SM_K7_Req_SelectMissionBranch>();
    answer->MissionRoomInfo = room->RoomInfo();
    room->SendBroadcast(answer);
}

void OnRecv(Linker& host, const Pilot& sender, const CM_K7_Req_MissionClose&) {
    if (auto room = host.GetMissionRoom()) room->DelPC(sender, false);
}

// -- In the battle

void OnRecv(Linker& host, const Pilot&, const CM_K7_Req_Hit& msg) {
    auto room = host.missionMgr.GetMissionRoom(msg._id);
    auto damages = room ? room->Hit(msg.listHitInfo) : List<Ptr<_DmgInfo>>();
    if (damages.empty()) return;
    auto answer = Answer<SM_K7_Req_Hit>(ERRCODE::SUCCESS);
    answer->listDmgInfo = std::move(damages);
    room->SendBroadcast(answer);
}

void OnRecv(Linker& host, const Pilot& sender, const CM_K7_Req_SkillUse& msg) {
    if (auto room = host.missionMgr.GetMissionRoom(msg._id))
        room->SkillUse(sender->nPilotIdx, msg.nSkillInfoIdx, msg.listTargetObjKey);
}

void OnRecv(Linker& host, const Pilot& sender, const CM_K7_Msg_SkillEffectDel& msg) {
    if (auto room = host.missionMgr.GetMissionRoom(msg._id))
        room->SkillEffectPassiveStop(sender->nPilotIdx, msg.nSkillEffectIdx);
}

void OnRecv(Linker& host, const Pilot& sender, const SM_K7_Msg_MissionUserRefresh& msg) {
    if (auto room = host.GetMissionRoom()) room->UpdateMissionPCInfo(sender->nPilotIdx, msg.missionPCInfo);
}

void OnRecv(Linker& host, const Pilot&, const SM_K7_Msg_EquipDropItem& msg) {
    auto room = host.GetMissionRoom();
    auto pilot = room ? room->UpdateEquippedItem(msg.nPilotIdx, msg.dicEquipped) : nullptr;
    if (!pilot) return;
    auto answer = Answer<SM_K7_Req_EquipDropItem>(ERRCODE::SUCCESS);
    answer->nPilotIdx = pilot->nPilotIdx;
    answer->dicEquipped = pilot->dicEquipped;
    room->SendBroadcast(answer);
}

// -- Contents of the hero's game, all in the current room

void OnRecv(Linker& host, const Pilot&, const CM_VD_Req_StartBossWave&) {
    if (auto room = host.GetMissionRoom()) room->StartFieldBossAgain();
}

void OnRecv(Linker& host, const Pilot&, const CM_VD_Req_StartDungeon& msg) {
    if (auto room = host.GetMissionRoom()) room->StartDungeon(msg.nDungeonIdx);
}

void OnRecv(Linker& host, const Pilot&, const CM_VD_Req_StartBossDungeon& msg) {
    if (auto room = host.GetMissionRoom())
        room->StartBossDungeon(msg.nBossDungeonIdx, msg.dungeonPCInfoz, msg.nWorldBossNpcIdx, msg.nMyAtkDmg,
                               msg.nBossTotalDmg);
}

void OnRecv(Linker& host, const Pilot&, const CM_VD_Req_StartPVP& msg) {
    auto room = host.GetMissionRoom();
    if (room && msg.rankPCInfo && msg.rankPCInfo->pcinfo) room->StartPVP(Make<_MissionPCInfo>(*msg.rankPCInfo->pcinfo));
}

void OnRecv(Linker& host, const Pilot&, const CM_VD_Req_ClosePVP&) {
    if (auto room = host.GetMissionRoom()) room->GoBackNow();
}

// What servers needed to know, and this one doesn't.
void OnRecv(Linker&, const Pilot&, const CM_K7_Msg_MovingInfo&) {}
void OnRecv(Linker&, const Pilot&, const CM_K7_Msg_NpcState&) {}
void OnRecv(Linker&, const Pilot&, const CM_K7_Msg_Relay&) {}

template <class... M> void Handle(Linker& host) {
    (host.SetHandler(M::_CMD,
                     [&host](const Pilot& sender, const BasePacket& packet) {
                         if (auto* msg = As<M>(&packet)) OnRecv(host, sender, *msg);
                     }),
     ...);
}
}

Linker::Linker() {
    Handle<CM_K7_Req_MissionStart, CM_K7_Req_MissionJoin, CM_K7_Req_MissionReady, CM_K7_Req_SelectMissionBranch,
           CM_K7_Req_MissionClose, CM_K7_Req_Hit, CM_K7_Req_SkillUse, CM_K7_Msg_SkillEffectDel,
           SM_K7_Msg_MissionUserRefresh, SM_K7_Msg_EquipDropItem, CM_VD_Req_StartBossWave, CM_VD_Req_StartDungeon,
           CM_VD_Req_StartBossDungeon, CM_VD_Req_StartPVP, CM_VD_Req_ClosePVP, CM_K7_Msg_MovingInfo, CM_K7_Msg_NpcState,
           CM_K7_Msg_Relay>(*this);
}
}
