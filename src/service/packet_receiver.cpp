/*
 * Takes each box that comes back to the player, looks up its command in the table below and in
 * that of the older handlers, and runs what it finds before the game hears of the box. Handlers
 * share the PacketReceiver they are given: they write to the player's data, tell the game of
 * events and answer with new requests through req. Starting a mission stores the room's id, which
 * the drop check and the mission's end read later.
 */
#include "packet_receiver.h"
#include "core/by_name.h"
#include "core/codes.h"
#include "core/text.h"
#include "core/util.h"
#include "packet_handlers.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "records/hero_messages.h"
#include "records/older/quests.h"
#include "records/older/town.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "tables/infoz_mgr.h"

namespace Link {

// -- Battles

void OnRecv(R& r, const SM_K7_Req_MissionStart& msg) {
    // A refused start, or one without a room, changes nothing, not even the solo flag or the id of
    // the last mission.
    if (!IsDone(msg.nErrCode) || !msg.MissionRoomInfo) return;
    r.req.m_bIsMissionSoloPlay = msg.bIsSoloPlay;
    r.my.older->UpdateQuestDoList(msg.listQuestDo);
    if (msg.MissionRoomInfo->IsIntro())
        r.my.RefreshIntroPCInfo();
    else
        r.my.RefreshMissionPCInfo();
    if (msg.bIsSoloPlay) {
        r.evt.OnLog("Mission Single Mode");
        r.host.AddMissionRoom(msg.MissionRoomInfo, true)->m_eventSync = msg.eventSync;
    }
    r.my.lastest_mission_id = msg.MissionRoomInfo->_id;
}
void OnRecv(R& r, const SM_K7_Req_RaidStart& msg) {
    r.req.m_bIsMissionSoloPlay = msg.bIsSoloPlay;
    r.evt.OnLog(Format("Raid Single Mode {0}", msg.bIsSoloPlay));
    if (msg.bIsSoloPlay && msg.MissionRoomInfo)
        r.host.AddMissionRoom(msg.MissionRoomInfo, true)->m_eventSync = msg.eventSync;
}
void OnRecv(R& r, const SM_K7_Req_MissionReady& msg) {
    if (!msg.MissionRoomInfo) return;
    r.my.lastest_mission_id = msg.MissionRoomInfo->_id;
    r.req.Send<CM_K7_Req_TownExit>();
}
void OnRecv(R& r, const SM_K7_Msg_BattleEndSync& msg) {
    r.req.Send<CM_K7_Msg_BattleEndSync>([&](auto& report) {
        report.szRoom_id = msg.szRoom_id;
        report.nBattleType = msg.nBattleType;
    });
}
void OnRecv(R& r, const SM_K7_Msg_MissionEnd& msg) {
    r.req.Send<CM_K7_Req_MissionClose>();
    r.req.m_bIsMissionSoloPlay = false;
    r.evt.OnLog(Format("[K7DAziDLL] OnRecvSM_K7_Msg_MissionEnd() {0}", r.my.lastest_mission_id));
    if (Util::IsSuccessWaveIdx(msg.nWaveIdx) && msg.nBattleType == BATTLE_TYPE::MISSION) {
        // The id holds the mission's index up to the first underscore, so one like "A-1_77" clears
        // "A-1". Without rank info the mission still counts as cleared, with 0 stars.
        auto szMission = Split(r.my.lastest_mission_id, '_')[0];
        r.my.older->UpdateMissionClear(szMission, msg.missionClearRankInfo ? msg.missionClearRankInfo->StarCnt() : 0);
        r.evt.OnLog(
            Format("[K7DAziDLL] OnRecvSM_K7_Msg_MissionEnd() MissionIdx : {0}, IsClear : {1}", szMission, true));
    }
    if (msg.nBattleType == BATTLE_TYPE::CHALLENGE) r.req.Send<CM_K7_Req_ChallengePlayState>();
    r.req.Send<CM_K7_Req_TownEnter>();
}
void OnRecv(R& r, const CM_VD_Msg_BossDungeonLiveInfo& msg) {
    r.req.ReqBossDungeonAttack(msg.nBossIdx, msg.nAtkDmg, [](auto&) {});
}
void OnRecv(R& r, const SM_K7_Req_MissionClearInfo& msg) {
    // The message replaces the whole list: the former entries go first, and if an index comes
    // twice the later one stays.
    r.my.older->missionClearDic.clear();
    for (auto& clear : msg.listMissionClear) r.my.older->missionClearDic[clear->nMissionIdx] = clear;
}
void OnRecv(R& r, const SM_K7_Msg_ItemDropInfo& msg) {
    if (msg.nPilotIdx == r.my.nPilotIdx()) r.my.UpdateBaseItem(msg.itemInfo);
}
// Null leaves the hero dressed as before. The refresh comes after the new equipment is in pcinfo,
// so that it works from what is worn now.
void SetEquipped(R& r, const Ptr<_EquippedItem>& equipped) {
    if (!equipped) return;
    r.my.pcinfo->dicEquipped = equipped;
    r.my.RefreshMissionPCInfo();
}
void OnRecv(R& r, const SM_K7_Req_EquipDropItem& msg) {
    if (!IsDone(msg.nErrCode)) return;
    SetEquipped(r, msg.dicEquipped);
    r.evt.OnItemEquipDone(msg.nErrCode);
}
void OnRecv(R& r, const SM_K7_Msg_EquipDropItem& msg) {
    r.req.SendMsg(Make<SM_K7_Msg_EquipDropItem>(msg)); // into the room
}
static bool IsMe(R& r, const Ptr<_MissionObjKey>& key) {
    return key && key->bIsPilot() && key->nPilotIdx() == r.my.nPilotIdx();
}
void OnRecv(R& r, const SM_K7_Req_Hit& msg) { // with a server, it is the one who knows what was dropped
    auto dropsForMe = [&](auto& dmg) { return dmg->bItemDrop && IsMe(r, dmg->fromKey); };
    // However many drops there are for the hero, one request is sent; in solo play there is none.
    if (!r.req.m_bIsMissionSoloPlay && std::ranges::any_of(msg.listDmgInfo, dropsForMe))
        r.req.Send<CM_K7_Req_DropItemCheck>([&](auto& check) { check.szRoom_id = r.my.lastest_mission_id; });
}
void OnRecv(R& r, const SM_K7_Msg_SkillEffectAdd& msg) {
    if (IsMe(r, msg.objKey)) r.my.older->UpdateSkillEffect(msg.listSkillEffect);
}
void OnRecv(R& r, const SM_K7_Msg_SkillEffectDel& msg) {
    if (IsMe(r, msg.objKey)) r.my.older->DelSkillEffect(msg.listEffInfoIdx);
}
void OnRecv(R& r, const SM_K7_Req_LocalQuestDoInfoUpdate& msg) {
    // Progress is taken in before completions, so a quest in both lists is handled as cleared
    // last.
    for (auto& quest : msg.listQuestDoUpdate) r.my.older->OnQuestDo(quest);
    for (auto& quest : msg.listQuestClearUpdate) r.my.older->OnQuestClear(quest);
}

// A new OnRecv above does nothing until it has a row here. The search stops at the first match, so
// a second row for the same command would not run.
static constexpr Handler kHandlers[] = {
    Handles<SM_K7_Req_MissionStart>(),
    Handles<SM_K7_Req_RaidStart>(),
    Handles<SM_K7_Req_MissionReady>(),
    Handles<SM_K7_Msg_BattleEndSync>(),
    Handles<SM_K7_Msg_MissionEnd>(),
    Handles<CM_VD_Msg_BossDungeonLiveInfo>(),
    Handles<SM_K7_Req_MissionClearInfo>(),
    Handles<SM_K7_Msg_ItemDropInfo>(),
    Handles<SM_K7_Req_EquipDropItem>(),
    Handles<SM_K7_Msg_EquipDropItem>(),
    Handles<SM_K7_Req_Hit>(),
    Handles<SM_K7_Msg_SkillEffectAdd>(),
    Handles<SM_K7_Msg_SkillEffectDel>(),
    Handles<SM_K7_Req_LocalQuestDoInfoUpdate>(),
};

// Looks only at lists that belong to the message itself, not at those inside its records.
void DropMissing(const record::Info& info, BasePacket& packet) {
    for (auto& member : info.members) {
        const record::Type& type = *member.type;
        if (type.kind != record::Kind::List || type.item->kind != record::Kind::Record) continue;
        auto& list = *static_cast<ListBase*>(record::At(packet, member));
        // Runs from the end, as a cut moves up what follows: of [a, null, null, b] index 2 goes,
        // then 1, and [a, b] is left. An empty list ends the loop at once.
        for (size_t i = list.size(); i--;)
            if (!static_cast<PtrBase*>(list.data())[i]) list.cut(i, 1);
    }
}

void PacketReceiver::OnRecv(const Ptr<_PacketBox>& box) {
    evt.PacketLog(false, box);
    // Both tables are searched, so a command with a row in each runs twice, this table's handler
    // first. A box without a packet runs none but still goes on to the line below.
    for (auto handlers : {std::span<const Handler>(kHandlers), OlderHandlers()})
        if (auto handler = std::ranges::find(handlers, box->nCmd, &Handler::nCmd);
            handler != handlers.end() && box->packet)
            req.Guard([&] { handler->handle(*this, *box->packet); });
    if (box->nCmd != CM_VD_Msg_BossDungeonLiveInfo::_CMD) evt.OnRecvUnhandledMsg(box); // that one is for the web
}
}
