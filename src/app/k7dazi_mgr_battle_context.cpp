/*
 * Holds the manager's picture of the current battle. SetMissionRoomInfo takes a room, collects its
 * pilots, picks out the player's own record and finds the table rows for the map and its setup by
 * battle type. The indexes for PVP, RVR and FLEETWAR are read from the manager, so they must be
 * set before that call. The getters below answer from this state and have a fallback for when
 * there is no room.
 */
#include "k7dazi_mgr.h"
#include "records/battle_participants.h"
#include "records/battle_room.h"
#include "records/pilot.h"
#include "tables/guild.h"
#include "tables/pvp.h"
#include "tables/realm_war.h"

namespace KVR7 {

// Linear scan of the whole sheet: the first row with this text wins, null if none has it.
template <class T> static const T* FindMission(const Text& szTheClassifiedIdx) {
    for (auto* row : Sheet<T>())
        if (row->szClassifiedMissionIdx == szTheClassifiedIdx) return row;
    return nullptr;
}

void K7DAziMgr::SetMissionRoomInfo(const Ptr<_MissionRoomInfo>& pTheRoom, int32_t nTheMissionIdx) {
    auto* p = Instance();
    if (!p) return;
    p->_nCurrentMissionIdx = nTheMissionIdx;
    p->_pMissionRoomInfo = pTheRoom;
    // Cleared before the null check below, so that a null room also empties the list of pilots.
    p->m_pMyMissionPCInfo = nullptr;
    p->m_dicMissionPCInfoz.clear();
    if (!pTheRoom || pTheRoom->MissionPCInfoz.isNull()) return;
    for (auto& [nPilotIdx, pPC] : pTheRoom->MissionPCInfoz) {
        if (!pPC) continue;
        p->m_dicMissionPCInfoz[nPilotIdx] = pPC;
        if (nPilotIdx == GetMyPilotIdx()) p->m_pMyMissionPCInfo = pPC;
    }

    // Sets both pointers together. PVP and FLEETWAR pass no setup, which clears the one of the
    // battle before.
    auto set = [&](const BaseMapInfo* pMap, const After_BaseBattleSetupInfoz* pSetup = nullptr) {
        p->_pBaseMapInfo = pMap;
        p->m_pAfter_BaseBattleSetupInfoz = pSetup;
    };
    auto& szMission = pTheRoom->szClassifiedMissionIdx;
    switch (pTheRoom->nBattleType) {
    case BATTLE_TYPE::MISSION:
    case BATTLE_TYPE::CHALLENGE:
        return set(FindMission<MissionInfo>(szMission),
                   Sheet<After_MissionSetupInfoz>().Find(szMission)); // not the story's
    case BATTLE_TYPE::RAID: return set(FindMission<RaidInfo>(szMission), Infoz<After_RaidSetupInfoz>(szMission));
    case BATTLE_TYPE::PVP: return set(Infoz<PVPRoomInfo>(p->m_nPVPIdx));
    case BATTLE_TYPE::RVR:
        // The node comes from the manager's index, but the setup from the room's own text.
        return set(Infoz<RVRNodeInfo>(p->m_nRVRIdx), Infoz<After_RVRSetupInfoz>(pTheRoom->szBattleSetupIdx));
    case BATTLE_TYPE::FLEETWAR: return set(Infoz<FleetWarNodeInfo>(p->m_nGuildWarIdx));
    default: return;
    }
}

// -- The room

bool K7DAziMgr::IsRoomOf(BATTLE_TYPE nType) {
    // Without a room this is false even for MISSION, although nBattleType() then answers MISSION.
    auto room = m_pMissionRoomInfo();
    return room && room->nBattleType == nType;
}
BATTLE_TYPE K7DAziMgr::nBattleType() {
    auto room = m_pMissionRoomInfo();
    return room ? room->nBattleType : BATTLE_TYPE::MISSION;
}
bool K7DAziMgr::bIsSoloPlay() {
    auto room = m_pMissionRoomInfo();
    return room ? room->bIsSoloPlay : CheckInstance();
}
NATION K7DAziMgr::nRVROwnerNation() {
    auto room = m_pMissionRoomInfo();
    return room ? room->nOwnerNation : NATION::MIDDLE;
}
Text K7DAziMgr::GetMissionRoomClassifiedIdx() {
    auto room = m_pMissionRoomInfo();
    return room ? room->szClassifiedMissionIdx : "";
}
Text K7DAziMgr::GetMissionRoomID() {
    auto room = m_pMissionRoomInfo();
    return room ? room->_id : "";
}
int64_t K7DAziMgr::GetMainAIMaster() {
    auto room = m_pMissionRoomInfo();
    return room ? room->nMainAIMaster : -1;
}

// -- Who fights

List<Ptr<_MissionPCInfo>> K7DAziMgr::GetMissionPCInfoz() { return ListOf(&K7DAziMgr::m_dicMissionPCInfoz); }
void K7DAziMgr::AddMissionPCInfo(const Ptr<_MissionPCInfo>& pThePC) {
    auto* p = Instance();
    // The first record of a pilot stays; a later one with the same index is ignored.
    if (p && pThePC && !p->m_dicMissionPCInfoz.contains(pThePC->nPilotIdx))
        p->m_dicMissionPCInfoz[pThePC->nPilotIdx] = pThePC;
}
void K7DAziMgr::SetMissionPCInfo(const Ptr<_MissionPCInfo>& pThePC) {
    // Changes the separate pointer that GetMyTeam() reads, not the entry in the dictionary.
    if (pThePC && pPCInfo() && pThePC->nPilotIdx == GetMyPilotIdx()) Set(&K7DAziMgr::m_pMyMissionPCInfo, pThePC);
}
int32_t K7DAziMgr::GetMyTeam() {
    auto pc = Get(&K7DAziMgr::m_pMyMissionPCInfo, nullptr);
    return pc ? pc->nTeam : -1;
}
}
