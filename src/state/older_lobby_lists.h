// Lists of the older game's lobby: arena rooms, the places of the realm war and of the guild wars, the party. They show
// what the tables have and what servers reported.
#pragma once
#include "locator.h"
#include "records/battle_room_messages.h"
#include "records/older/guild.h"
#include "records/older/realm_war.h"
#include <array>
#include <map>

namespace InfozLib {
struct FleetWarNodeInfo;
struct PVPRoomInfo;
struct RVRNodeInfo;
}

namespace Link {

struct PVPRoomData {
    Ptr<_PVPRoomInfo> pvpRoomInfo;
    const InfozLib::PVPRoomInfo* infoPVPRoom() const;
    const Text& szName() const;
    int32_t nIdx() const { return pvpRoomInfo->nIdx; }
    PVP_STATE nState() const { return pvpRoomInfo->nState; }
    const auto& listUser() const { return pvpRoomInfo->listMissionPCInfo; }
    size_t nUserCnt() const { return listUser().size(); }
};

struct PVPRoomListData {
    int64_t nBaseUpdateTime = 0;
    std::map<int32_t, PVPRoomData> pvpRoomDic;

    PVPRoomListData();                                     // the rooms of the table
    const PVPRoomData* GetRoom(int32_t nTheRoomIdx) const; // or null
    void UpdateRoomList(const List<Ptr<_PVPRoomInfo>>&);
};

struct RVRNodeData {
    Ptr<_RVRNode> rvrNodeInfo;
    void SetInfoz(const InfozLib::RVRNodeInfo&); // as it is before any war
    const InfozLib::RVRNodeInfo* infoRVRNode() const;
    int32_t nIdx() const { return rvrNodeInfo->nIdx; }
    NATION nOwnerNation() const { return rvrNodeInfo->nOwnerNation; }
    RVR_STATE nState() const { return rvrNodeInfo->nState; }
    const Text& szName() const;
    int32_t nAttribute() const; // a RVR_ATTRIBUTE; -1: none
    bool isBase() const;
    bool isArea(RVR_AREA) const;
};

struct RVRNodeListData {
    int64_t nBaseUpdateTime = 0;
    Ptr<_RVRBonusStat> rvrBonusStat = Make<_RVRBonusStat>();
    std::map<int32_t, RVRNodeData> rvrNodeDataDic;

    const RVRNodeData* GetNode(int32_t nTheNodeIdx) const; // or null
    void UpdateNodeState(const List<Ptr<_RVRNode>>&);      // of the known ones
    bool IsRVRWarTime() const { return true; }             // the hours are Data's to know
    void GetNationPercent(float& fOutAlli, float& fOutAxis) const;
    List<Ptr<_RVRNode>> OnTimer(); // those that can be attacked again
};

struct FleetWarNodeData {
    const InfozLib::FleetWarNodeInfo* infoFleetWarNode;
    Ptr<_FleetWarNodeInfo> fleetWarNodeInfo; // null: nothing is known yet
    RVR_STATE nNodeState() const;
    int64_t nSafeEndUnixTime() const { return fleetWarNodeInfo ? fleetWarNodeInfo->nSafeEndUnixTime : 0; }
};

struct FleetWarNodeListData {
    std::map<int32_t, FleetWarNodeData> dicFleetWarNodeData;

    FleetWarNodeListData();                                      // the places of the table
    void SetOwner(const Dict<int32_t, Ptr<_FleetWarNodeInfo>>&); // forgets the others
    void UpdateOwner(const Dict<int32_t, Ptr<_FleetWarNodeInfo>>&);
};

struct FormationData {
    int64_t nFormationIdx = -1;                    // the leader's number; -1: no party
    std::array<Ptr<_PCSimpleInfo>, 4> memberSlotz; // the player comes first

    void Init() { *this = {}; }
    bool isFormation() const { return nFormationIdx > 0; }
    bool AddMemberToEmptySlot(const Ptr<_PCSimpleInfo>&);
    void SetMemberz(const List<Ptr<_PCSimpleInfo>>&); // null: no party
    void UpdateMember(const Ptr<_PCSimpleInfo>&);
    void DelMember(int64_t nThePilotIdx);
    Ptr<_PCSimpleInfo> GetMember(int64_t nThePilotIdx) const; // or null
    Ptr<_PCSimpleInfo> GetMaster() const { return GetMember(nFormationIdx); }
};
}
