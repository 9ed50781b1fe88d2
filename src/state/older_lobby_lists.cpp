/*
 * Holds what the lobby's lists show and merges server reports into them. Arena rooms and guild war
 * places begin with their table rows; the realm war's map takes only reports on places it already
 * holds. Safe times run out against the local clock, both when a report comes in and in OnTimer.
 * The party is a fixed row of four slots, with the first kept for the player.
 */
#include "older_lobby_lists.h"
#include "core/clock.h"
#include "core/older_enums.h"
#include "tables/guild.h"
#include "tables/infoz_mgr.h"
#include "tables/pvp.h"
#include "tables/realm_war.h"
#include "tables/strings.h"

namespace Link {
using namespace InfozLib;

// -- Arena rooms

const PVPRoomInfo* PVPRoomData::infoPVPRoom() const { return Infoz<PVPRoomInfo>(pvpRoomInfo->nIdx); }

const Text& PVPRoomData::szName() const {
    auto* row = infoPVPRoom();
    // Without a row, -1 is what gets looked up as the name.
    return LangString(row ? row->nRoomNameIdx : -1);
}

PVPRoomListData::PVPRoomListData() {
    for (auto* row : Sheet<PVPRoomInfo>()) {
        auto room = Make<_PVPRoomInfo>();
        room->nIdx = row->nIdx;
        room->nState = PVP_STATE::UNKNOWN;
        pvpRoomDic[row->nIdx] = {room};
    }
}

const PVPRoomData* PVPRoomListData::GetRoom(int32_t nTheRoomIdx) const {
    auto room = pvpRoomDic.find(nTheRoomIdx);
    return room != pvpRoomDic.end() ? &room->second : nullptr;
}

void PVPRoomListData::UpdateRoomList(const List<Ptr<_PVPRoomInfo>>& rooms) {
    // A reported room replaces the one with its number or is added. Rooms that the report leaves
    // out stay as they were.
    for (auto& room : rooms) pvpRoomDic[room->nIdx] = {room};
}

// -- Realm war

static bool IsSafeTimeOver(const _RVRNode& node) {
    // The last second still counts as safe: with nSafeEndTime 100 the time is over from 101 on.
    return node.nState == RVR_STATE::SAFE && node.nSafeEndTime < Global::NowUnixTime();
}

void RVRNodeData::SetInfoz(const RVRNodeInfo& row) {
    rvrNodeInfo = Make<_RVRNode>();
    rvrNodeInfo->nIdx = row.nIdx;
    rvrNodeInfo->nState = RVR_STATE::NORMAL;
    rvrNodeInfo->nOwnerNation = NATION(row.nOwner);
}

const RVRNodeInfo* RVRNodeData::infoRVRNode() const { return Infoz<RVRNodeInfo>(rvrNodeInfo->nIdx); }

const Text& RVRNodeData::szName() const {
    auto* row = infoRVRNode();
    return InfozMgr::Instance().GetLangString(row ? Infoz<RVRNodeNameStringInfo>(row->nNameIdx) : nullptr);
}

int32_t RVRNodeData::nAttribute() const {
    auto* row = infoRVRNode();
    return row ? row->nAttribute : -1;
}

bool RVRNodeData::isBase() const { return nAttribute() == Int(RVR_ATTRIBUTE::BASE); }
bool RVRNodeData::isArea(RVR_AREA nTheArea) const {
    auto* row = infoRVRNode();
    return row && row->nAreaIdx == Int(nTheArea);
}

const RVRNodeData* RVRNodeListData::GetNode(int32_t nTheNodeIdx) const {
    auto node = rvrNodeDataDic.find(nTheNodeIdx);
    return node != rvrNodeDataDic.end() ? &node->second : nullptr;
}

// The report is copied into the existing record instead of replacing the pointer, so whoever holds
// that record sees the news. A safe time that is already over is turned to NORMAL here, and
// OnTimer then has nothing to report for it.
void RVRNodeListData::UpdateNodeState(const List<Ptr<_RVRNode>>& nodes) {
    for (auto& node : nodes)
        if (auto known = rvrNodeDataDic.find(node->nIdx); known != rvrNodeDataDic.end()) {
            *known->second.rvrNodeInfo = *node;
            if (IsSafeTimeOver(*node)) known->second.rvrNodeInfo->nState = RVR_STATE::NORMAL;
        }
}

// Bases are left out. With ten places, two of them bases and six of the rest owned by ALLI, the
// results are 75 and 25. An owner other than ALLI counts towards fOutAxis. Without places both are
// 0, which also avoids a division by zero.
void RVRNodeListData::GetNationPercent(float& fOutAlli, float& fOutAxis) const {
    float fAlli = 0, fAll = 0;
    for (auto& [nIdx, node] : rvrNodeDataDic)
        if (!node.isBase()) {
            ++fAll;
            fAlli += node.rvrNodeInfo->nOwnerNation == NATION::ALLI;
        }
    fOutAlli = fAll ? fAlli / fAll * 100 : 0;
    fOutAxis = fAll ? (fAll - fAlli) / fAll * 100 : 0;
}

// Setting the state to NORMAL takes the place out of the next check, so the end of a safe time is
// returned once. The returned pointers are the list's own records.
List<Ptr<_RVRNode>> RVRNodeListData::OnTimer() {
    List<Ptr<_RVRNode>> changed;
    for (auto& [nIdx, node] : rvrNodeDataDic)
        if (IsSafeTimeOver(*node.rvrNodeInfo)) {
            node.rvrNodeInfo->nState = RVR_STATE::NORMAL;
            changed.push_back(node.rvrNodeInfo);
        }
    return changed;
}

// -- Guild war

RVR_STATE FleetWarNodeData::nNodeState() const {
    return fleetWarNodeInfo ? fleetWarNodeInfo->nNodeState : RVR_STATE::UNKNOWN;
}
FleetWarNodeListData::FleetWarNodeListData() {
    for (auto* row : Sheet<FleetWarNodeInfo>()) dicFleetWarNodeData[row->nIdx] = {row, nullptr};
}

// Every place is emptied first, so those not in the report read as UNKNOWN afterwards. UpdateOwner
// alone leaves them as they are.
void FleetWarNodeListData::SetOwner(const Dict<int32_t, Ptr<_FleetWarNodeInfo>>& nodes) {
    for (auto& [nIdx, node] : dicFleetWarNodeData) node.fleetWarNodeInfo = nullptr;
    UpdateOwner(nodes);
}

void FleetWarNodeListData::UpdateOwner(const Dict<int32_t, Ptr<_FleetWarNodeInfo>>& nodes) {
    for (auto& [nIdx, node] : nodes)
        if (auto known = dicFleetWarNodeData.find(nIdx); known != dicFleetWarNodeData.end())
            known->second.fleetWarNodeInfo = node;
}

// -- The party

bool FormationData::AddMemberToEmptySlot(const Ptr<_PCSimpleInfo>& member) {
    // The player goes to slot 0 even if it is taken. Others get the first gap in slots 1 to 3, and
    // false means that there was none. Whether the member is already in another slot isn't
    // checked; UpdateMember does that first.
    if (_::mypcinfo() && member->nPilotIdx == _::mypcinfo()->nPilotIdx) {
        memberSlotz[0] = member;
        return true;
    }
    auto empty = std::find(memberSlotz.begin() + 1, memberSlotz.end(), nullptr);
    if (empty == memberSlotz.end()) return false;
    *empty = member;
    return true;
}

// Fills the slots anew but doesn't set the leader's number, except to -1 for a null list. An empty
// list that isn't null keeps that number. Members who find no slot are dropped.
void FormationData::SetMemberz(const List<Ptr<_PCSimpleInfo>>& members) {
    memberSlotz = {};
    if (members.isNull()) nFormationIdx = -1;
    for (auto& member : members) AddMemberToEmptySlot(member);
}

void FormationData::UpdateMember(const Ptr<_PCSimpleInfo>& member) {
    for (auto& slot : memberSlotz)
        if (slot && slot->nPilotIdx == member->nPilotIdx) {
            slot = member;
            return;
        }
    AddMemberToEmptySlot(member);
}

// Leaves a gap and doesn't move the others up; the next member to join fills it. nFormationIdx
// stays, even if the leader is the one who goes.
void FormationData::DelMember(int64_t nThePilotIdx) {
    for (auto& slot : memberSlotz)
        if (slot && slot->nPilotIdx == nThePilotIdx) slot = nullptr;
}

Ptr<_PCSimpleInfo> FormationData::GetMember(int64_t nThePilotIdx) const {
    for (auto& slot : memberSlotz)
        if (slot && slot->nPilotIdx == nThePilotIdx) return slot;
    return nullptr;
}
}
