// The requests that the battle host answers.
#include "linker.h"
#include "records/battle_room_messages.h"
#include "records/chat.h"
#include "records/combat_messages.h"
#include "records/hero_messages.h"
#include "records/pilot.h"

namespace _MissionLib {
namespace {

// Turns the messages that reach the host into calls on a mission room and sends what comes of it
// to the sender or to the whole room. The Linker constructor at the end registers the handlers, so
// a packet goes from its command through the cast in Handle to the OnRecv overload for its type.
// Some handlers find the room by the id in the message, others ask the host for its current one;
// blows and branch choices go through GetOpenRoom, which also turns away an ended room. Without a
// room, start, join and ready answer with an error code, and the others send nothing.
template <class M>
std::shared_ptr<MissionRoom> GetOpenRoom(const Linker& host, const M& msg) { // or null, and a log line
    auto room = host.missionMgr.GetMissionRoom(msg._id);
    if (room && !room->IsEnd()) return room;
    host.OutputLog("[_MissionLib] OnRecv{0}() {1}", record::InfoOf<M>().name,
                   room ? "Already End" : "GetMissionRoomInfo fail");
    return nullptr;
}

// -- A room's life: start, join, ready; from then on it runs.

void OnRecv(Linker& host, const Pilot& sender, const CM_K7_Req_MissionStart& msg) {
    auto room = host.missionMgr.MakeMissionRoom(sender, msg.szClassifiedMissionIdx, msg.bIsSoloPlay);
    // A start that makes no room is still answered, with the error code and without room info.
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
        // Set before AddPC, so that the pilot enters the room with its team. In other battles
        // nTeam stays as it came.
        if (room->isMission() || room->nBattleType() == BATTLE_TYPE::CHALLENGE) sender->nTeam = 1;
        room->AddPC(sender);
        answer->MissionRoomInfo = room->RoomInfo();
        answer->PCInfo_MissionRoomInfo = Make<_PCInfo_MissionRoomInfo>(*room->RoomInfo());
    }
    Tell(host.m_fnOutputPacket, sender, answer);
}

void OnRecv(Linker& host, const Pilot& sender, const CM_K7_Req_MissionReady& msg) {
    auto room = host.missionMgr.GetMissionRoom(msg._id);
    if (!room) return Tell(host.m_fnOutputPacket, sender, Answer<SM_K7_Req_MissionReady>(ERRCODE::MISSIONREADY_FAIL));
    // The pilot is marked first, so that IsReadyWait is asked with this one counted in. If it says
    // no, nothing starts, but the room still hears of the change.
    room->SetReadyPCInfo(sender->nPilotIdx);
    if (room->IsReadyWait() && room->isMission()) {
        auto* me = Link::_::mypcinfo();
        // Read before the stage is started, because afterwards nBattleStage could already be the
        // new one. Having no pilot info counts as the first time too.
        bool bIsFirstTime = !me || me->nBattleStage == 0;
        room->StartBattleStage(room->IncreseBattleStage(0));
        if (bIsFirstTime) room->OnBattleStageChangeAfter();
    } else if (room->IsReadyWait())
        room->StartWave(0);
    auto answer = Answer<SM_K7_Req_MissionReady>();
    answer->MissionRoomInfo = room->RoomInfo();
    room->SendBroadcast(answer);
    // Reached only with a room, so a failed ready leaves the remembered id as it was.
    host.m_strRoomID = msg._id;
}

void OnRecv(Linker& host, const Pilot&, const CM_K7_Req_SelectMissionBranch& msg) {
    auto room = GetOpenRoom(host, msg);
    if (!room) return;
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
    // An empty list also stands for a missing room, so past this line room is not null. Hits that
    // did no damage are not broadcast.
    if (damages.empty()) return;
    auto answer = Answer<SM_K7_Req_Hit>();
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
    // The pilot is the one named in the message, not the sender. The answer below takes
    // dicEquipped from the pilot after the update, not from the message, so the room sees what was
    // really put on.
    auto pilot = room ? room->UpdateEquippedItem(msg.nPilotIdx, msg.dicEquipped) : nullptr;
    if (!pilot) return;
    auto answer = Answer<SM_K7_Req_EquipDropItem>();
    answer->nPilotIdx = pilot->nPilotIdx;
    answer->dicEquipped = pilot->dicEquipped;
    room->SendBroadcast(answer);
}

void OnRecv(Linker& host, const Pilot& sender, const CM_K7_Req_BattleChat& msg) {
    auto room = host.GetMissionRoom();
    if (!room) return;
    auto answer = Answer<SM_K7_Req_BattleChat>();
    answer->nChatType = CHAT_TYPE::NORMAL;
    answer->nPilotIdx = sender->nPilotIdx;
    answer->szNickName = sender->szNickName;
    answer->szChat = msg.szChat;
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
    // Both pointers are checked from the outside in, because the inner one is dereferenced to
    // build the new _MissionPCInfo that the room gets.
    if (room && msg.rankPCInfo && msg.rankPCInfo->pcinfo) room->StartPVP(Make<_MissionPCInfo>(*msg.rankPCInfo->pcinfo));
}

void OnRecv(Linker& host, const Pilot&, const CM_VD_Req_ClosePVP&) {
    if (auto room = host.GetMissionRoom()) room->GoBackNow();
}

// -- Blows as the older game reports them

void Attack2NPC(Linker& host, const Pilot& attacker, const auto& msg) {
    auto room = GetOpenRoom(host, msg);
    if (!room) return;
    // Kept from before the blows, since one of them can move the room on to another wave.
    auto nWaveIdx = room->nWaveIdx();
    auto answer = Make<SM_K7_Req_AttackUser2NPC>();
    for (auto& blow : msg.NPCDmgInfoz)
        if (auto monster = room->Attack2NPC(*blow, attacker)) answer->NPCInfoz.push_back(monster);
    answer->nWaveIdx = room->nWaveIdx();
    // If the wave was 3 before the blows and is 4 now, the monsters collected so far belong to
    // wave 3, so the list is filled anew with those of wave 4. Blows between monsters come with a
    // null attacker and keep their list even then.
    if (attacker && answer->nWaveIdx != nWaveIdx) { // those who were hit are gone
        answer->NPCInfoz.clear();
        for (auto& monster : room->GetAllNPCInfoInWave()) answer->NPCInfoz.push_back(monster);
    }
    room->SendBroadcast(answer);
    room->SendBroadcast_MissionBoard(true);
}
void OnRecv(Linker& host, const Pilot& sender, const CM_K7_Req_AttackUser2NPC& msg) { Attack2NPC(host, sender, msg); }
void OnRecv(Linker& host, const Pilot&, const CM_K7_Req_AttackNPC2NPC& msg) { Attack2NPC(host, nullptr, msg); }

// Shared by both kinds of blows against pilots: attack does the actual work for one blow and
// returns the pilot hit, or null to leave it out of the answer. The template parameter hides the
// function template Answer in here, so Make<Answer> builds the message type the caller names.
template <class Answer> void Attack2User(Linker& host, const auto& msg, auto attack) {
    auto room = GetOpenRoom(host, msg);
    if (!room) return;
    auto answer = Make<Answer>();
    for (auto& blow : msg.UserDmgInfoz)
        if (auto pilot = attack(*room, *blow)) answer->UserDmgInfoz.push_back(pilot);
    room->SendBroadcast(answer);
    room->SendBroadcast_MissionBoard(true);
}
void OnRecv(Linker& host, const Pilot&, const CM_K7_Req_AttackNPC2User& msg) {
    Attack2User<SM_K7_Req_AttackNPC2User>(host, msg, [](auto& room, auto& blow) { return room.AttackNpc2User(blow); });
}
void OnRecv(Linker& host, const Pilot& sender, const CM_K7_Req_AttackUser2User& msg) {
    // Capturing sender by reference is enough, as the lambda is called only before Attack2User
    // returns.
    Attack2User<SM_K7_Req_AttackUser2User>(host, msg,
                                           [&](auto& room, auto& blow) { return room.AttackUser2User(blow, sender); });
}

// What servers needed to know, and this one doesn't.
void OnRecv(Linker&, const Pilot&, const CM_K7_Msg_MovingInfo&) {}
void OnRecv(Linker&, const Pilot&, const CM_K7_Msg_NpcState&) {}
void OnRecv(Linker&, const Pilot&, const CM_K7_Msg_Relay&) {}

// For developers: where they are at work, the service puts in handlers that act.
void OnRecv(Linker&, const Pilot&, const CM_K7_Req_Chat&) {}
void OnRecv(Linker&, const Pilot&, const CM_K7_Req_Cheat_MissionEnd&) {}

// Registers one handler per type in M, by a fold over the comma operator. The OnRecv overloads
// must stand above this template: they are in an unnamed namespace, which argument-dependent
// lookup does not search, so a later one would not be found. The handlers keep a reference to
// host, which must therefore stay in place for as long as they can be called.
template <class... M> void Handle(Linker& host) {
    (host.SetHandler(M::_CMD,
                     [&host](const Pilot& sender, const BasePacket& packet) {
                         // A packet that is not an M gives null here and is dropped.
                         if (auto* msg = As<M>(&packet)) OnRecv(host, sender, *msg);
                     }),
     ...);
}
}

Linker::Linker() {
    // A new message needs both an OnRecv overload and a place in this list; with the overload
    // alone, nothing here would ever call it.
    Handle<CM_K7_Req_MissionStart, CM_K7_Req_MissionJoin, CM_K7_Req_MissionReady, CM_K7_Req_SelectMissionBranch,
           CM_K7_Req_MissionClose, CM_K7_Req_AttackUser2NPC, CM_K7_Req_AttackNPC2NPC, CM_K7_Req_AttackNPC2User,
           CM_K7_Req_AttackUser2User, CM_K7_Req_Hit, CM_K7_Req_SkillUse, CM_K7_Msg_SkillEffectDel,
           SM_K7_Msg_MissionUserRefresh, SM_K7_Msg_EquipDropItem, CM_K7_Req_BattleChat, CM_VD_Req_StartBossWave,
           CM_VD_Req_StartDungeon, CM_VD_Req_StartBossDungeon, CM_VD_Req_StartPVP, CM_VD_Req_ClosePVP,
           CM_K7_Msg_MovingInfo, CM_K7_Msg_NpcState, CM_K7_Msg_Relay, CM_K7_Req_Chat, CM_K7_Req_Cheat_MissionEnd>(
        *this);
}
}
