// What a room tells. Messages carry the room's own objects, so the game sees them as they are.
#include "linker.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "records/hero_messages.h"
#include "state/util.h"
#include "tables/infoz_mgr.h"
#include "tables/missions.h"

namespace _MissionLib {

// Goes to the game through Link::_::req and not through the host's callbacks. While there is no
// req the message is dropped, and the room carries on.
void MissionRoom::SendBroadcast(const Ptr<BasePacket>& msg) {
    if (Link::_::req) Link::_::req->SendToLogic(msg);
}

// The way to a single pilot, through the host's callback; without one the message is lost.
void MissionRoom::SendMsg(const Pilot& pilot, const Ptr<BasePacket>& msg) { Tell(m_Host.m_fnOutputPacket, pilot, msg); }

void MissionRoom::SendBroadcast_MissionTimer(int32_t nTheSec) {
    auto msg = Make<SM_K7_Msg_MissionTimer>();
    msg->nTimerSec = nTheSec;
    SendBroadcast(msg);
}

void MissionRoom::SendBroadCast_WaveChange() {
    auto msg = Make<SM_K7_Msg_WaveChange>();
    msg->nWaveIdx = nWaveIdx();
    msg->nBattleStage = GetNowbattleStage();
    SendBroadcast(msg);
}

void MissionRoom::SendBroadCast_BattleStageChange() {
    auto msg = Answer<SM_VD_Msg_BattleStageChange>();
    msg->nBattleStage = GetNowbattleStage();
    SendBroadcast(msg);
}

void MissionRoom::SendBroadCast_PlayerPositionChange(int32_t nTheMapIdx) {
    auto msg = Answer<SM_VD_Msg_PlayerPositionChange>();
    msg->nBattleMapIdx = nTheMapIdx;
    msg->szPositionName = K7DAzi::Util::GetSpawnPosition(nTheMapIdx);
    SendBroadcast(msg);
}

void MissionRoom::SendBroadcast_BattleStageBossStart() {
    auto msg = Answer<SM_VD_Msg_FieldBossStart>();
    auto* stage = InfozLib::Infoz<InfozLib::BattleStageInfo>(GetNowbattleStage());
    // A stage that the tables don't know gives a boss of 0, and the message still goes out.
    msg->nBossInfoIdx = stage ? stage->nBossNPCInfoIdx : 0;
    SendBroadcast(msg);
}

// Makes the message without sending it; the caller chooses the way.
Ptr<BasePacket> MissionRoom::MakeBattleEndSync() const {
    auto msg = Make<SM_K7_Msg_BattleEndSync>();
    msg->szRoom_id = _id();
    msg->nBattleType = nBattleType();
    return msg;
}

// Kept apart from the sending, and made for an empty list too. SendBroadcast_MissionRespawn is
// what holds empty ones back.
Ptr<BasePacket> MissionRoom::MakeMissionRespawn(const List<Monster>& monsters) const {
    auto msg = Make<SM_K7_Msg_MissionRespawn>();
    msg->nWaveIdx = nWaveIdx();
    msg->nBattleStage = GetNowbattleStage();
    msg->NPCInfoz = monsters;
    return msg;
}

void MissionRoom::SendBroadcast_MissionRespawn(const List<Monster>& monsters) {
    if (!monsters.empty()) SendBroadcast(MakeMissionRespawn(monsters));
}

void MissionRoom::SendBroadcast_NpcDie(const List<Key>& keys) {
    if (keys.empty()) return;
    auto msg = Answer<SM_VD_Msg_NpcDie>();
    msg->dieNpcz = keys;
    SendBroadcast(msg);
}

// One message carries the whole list, and an empty list sends nothing, so callers can pass on what
// Hit gave them without a check.
void MissionRoom::SendBroadcast_DmgInfo(const List<Ptr<_DmgInfo>>& damages) {
    if (damages.empty()) return;
    auto msg = Answer<SM_K7_Req_Hit>();
    msg->listDmgInfo = damages;
    SendBroadcast(msg);
}

void MissionRoom::SendBroadcast_HealInfo(const List<Ptr<_HealInfo>>& heals) {
    // HPChangeTrigger relies on this: it passes its list on even when nobody was healed.
    if (heals.empty()) return;
    auto msg = Answer<SM_K7_Msg_Heal>();
    msg->listHealInfo = heals;
    SendBroadcast(msg);
}

void MissionRoom::SendBroadCast_MissionUserRespawn(const List<Pilot>& pilots) {
    if (pilots.empty()) return;
    auto msg = Make<SM_K7_Msg_MissionUserRespawn>();
    msg->missionPCInfoz = pilots;
    SendBroadcast(msg);
}

void MissionRoom::SendBroadCast_MercenaryRespawn(int64_t nThePilotIdx, const List<Mercenary>& mercenaryz) {
    if (mercenaryz.empty()) return;
    auto msg = Answer<SM_VD_Msg_MercenaryRespawn>();
    msg->nPilotIdx = nThePilotIdx;
    msg->mercenaryz = mercenaryz;
    SendBroadcast(msg);
}

void MissionRoom::SendBroadcast_MissionUserRefresh(const Pilot& pilot) {
    auto msg = Make<SM_K7_Msg_MissionUserRefresh>();
    msg->missionPCInfo = pilot;
    SendBroadcast(msg);
}

void MissionRoom::SendBroadcast_MissionBoard(bool bIsCheckChanged) {
    // Reads the mark and clears it in one go, so a change is sent once. With bIsCheckChanged false
    // the mark isn't touched: the board goes out regardless, and a change still marked is sent
    // again by the next checked call.
    if (bIsCheckChanged && !std::exchange(m_bIsBoardChange, false)) return;
    auto msg = Make<SM_K7_Msg_MissionBoard>();
    msg->MissionBoardInfoz.clear();
    // Goes through the groups but lists each board once: one that stands under groups 3 and 4
    // appears a single time.
    for (auto& [group, board] : m_Boardz) // a board can stand under several groups
        if (!msg->MissionBoardInfoz.contains(board)) msg->MissionBoardInfoz.push_back(board);
    SendBroadcast(msg);
}
}
