/*
 * Makes battle rooms out of the setup tables, keeps the living ones in one list and drives their
 * ticks. Each public maker looks up a setup and hands it to Make, which fills a new record with a
 * copy of the waves and passes it to AddMissionRoom to be wrapped and listed. Node, nation or
 * challenge numbers are written into the record afterwards, while its wave is still -1, so OnTimer
 * doesn't tick the room until a wave has started.
 */
#include "mission_mgr.h"
#include "core/util.h"
#include "linker.h"
#include "older_room.h"
#include "tables/infoz_mgr.h"
#include "tables/realm_war.h"

using namespace InfozLib;

namespace _MissionLib {
using Room = MissionMgr::Room;

Room MissionMgr::AddMissionRoom(const Ptr<_MissionRoomInfo>& record) {
    if (GetMissionRoom(record->_id)) return nullptr;
    // MISSION alone gets the plain room. All other types become an OlderRoom, and the cast in
    // MakeRVRRoom depends on that.
    if (record->nBattleType == BATTLE_TYPE::MISSION)
        return m_roomz.emplace_back(std::make_shared<MissionRoom>(m_Host, record));
    return m_roomz.emplace_back(std::make_shared<OlderRoom>(m_Host, record));
}

Room MissionMgr::GetMissionRoom(std::string_view szTheRoom_id) const {
    for (auto& room : m_roomz)
        if (room->_id() == szTheRoom_id) return room;
    return nullptr;
}

void MissionMgr::OnTimer() {
    // A tick may add or clear rooms, so the loop walks over a copy, which also keeps each room
    // alive until its own tick is done.
    for (auto& room : std::vector(m_roomz))
        if (room->IsDoing()) room->OnTimer();
    // Removal ignores IsDoing, so a flagged room goes even if it was not ticked.
    std::erase_if(m_roomz, [](auto& room) { return room->m_bIsDelWaiting; });
}

// -- Making rooms

Dict<Text, Dict<Text, WaveStep>> MissionMgr::ConvertMissionSetupInfoz(const After_BaseBattleSetupInfoz* setup) {
    Dict<Text, Dict<Text, WaveStep>> waves;
    waves.clear();
    if (!setup) return waves;
    for (auto& [wave, steps] : setup->_data) {
        // Creates the entry even for a wave without steps, so the wave still exists in the copy.
        auto& copies = waves[wave];
        for (auto& [key, step] : steps) {
            // Each room gets step objects of its own: MakePVPRoom sets a count to 0 in them, and
            // the table must not change with it.
            copies[key] = ::Make<_MissionWaveInfo>();
            Global::CopyValues(*copies[key], *step);
        }
    }
    return waves;
}

Dict<Text, Dict<Text, WaveStep>> MissionMgr::ConvertMissionSetupInfoz(const Text& szTheClassifiedMissionIdx) {
    return ConvertMissionSetupInfoz(Sheet<After_MissionSetupInfoz>().Find(szTheClassifiedMissionIdx));
}

static Text MakeRoomUID(const Pilot& maker, const Text& szTheClassifiedIdx) {
    // Index "A", pilot 7 and tick 5000 give "A_7_5000"; without a maker the pilot counts as 0. The
    // same three values again give the same id, which AddMissionRoom refuses.
    return Format("{0}_{1}_{2}", szTheClassifiedIdx, maker ? maker->nPilotIdx : 0, Global::GetTickCount());
}

Room MissionMgr::Make(const Text& szTheRoom_id, BATTLE_TYPE nTheBattleType, const Text& szTheClassifiedMissionIdx,
                      const Text& szTheBattleSetupIdx, const After_BaseBattleSetupInfoz* setup, bool bTheIsSoloPlay) {
    // Only a solo MISSION may lack a setup. A solo raid or challenge without one fails here like
    // the rest.
    if (!setup && !(bTheIsSoloPlay && nTheBattleType == BATTLE_TYPE::MISSION)) {
        m_Host.OutputLog("MissionSetupInfoz Find error : {0}", szTheBattleSetupIdx);
        return nullptr;
    }
    auto room = ::Make<_MissionRoomInfo>();
    room->_id = szTheRoom_id;
    room->nBattleType = nTheBattleType;
    room->szClassifiedMissionIdx = szTheClassifiedMissionIdx;
    room->szBattleSetupIdx = szTheBattleSetupIdx;
    room->szServerName = "";
    room->bIsSoloPlay = bTheIsSoloPlay;
    room->nStartTime = Global::GetTickCount();
    room->nNodeIdx = room->nWaveIdx = -1;
    room->SetupInfoz = ConvertMissionSetupInfoz(setup);
    // Null here means that the id is taken, so callers must check the result even when their setup
    // was found.
    return AddMissionRoom(room);
}

Room MissionMgr::MakeMissionRoom(const Pilot& maker, const Text& szTheIdx, bool bTheIsSoloPlay) {
    return Make(MakeRoomUID(maker, szTheIdx), BATTLE_TYPE::MISSION, szTheIdx, szTheIdx,
                Sheet<After_MissionSetupInfoz>().Find(szTheIdx), bTheIsSoloPlay);
}

Room MissionMgr::MakeRaidRoom(const Pilot& maker, const Text& szTheIdx, bool bTheIsSoloPlay) {
    return Make(MakeRoomUID(maker, szTheIdx), BATTLE_TYPE::RAID, szTheIdx, szTheIdx,
                Sheet<After_RaidSetupInfoz>().Find(szTheIdx), bTheIsSoloPlay);
}

Room MissionMgr::MakeRVRRoom(const Text& szTheRoom_id, int32_t nTheNodeIdx, NATION nTheOwnerNation) {
    auto* node = Infoz<RVRNodeInfo>(nTheNodeIdx);
    if (!node) {
        m_Host.OutputLog("RVRNodeInfoz Find error : {0}", nTheNodeIdx);
        return nullptr;
    }
    Sheet<After_RVRSetupInfoz> setups;
    Text szSetup = Format("RVR-00-{0:D2}-{1:D2}-{2:D2}", node->nWarType, node->nBaseWarType, node->nIdx);
    // War type 1, base type 2 and node 3 look for "RVR-00-01-02-03" first, then for the shared
    // "RVR-00-01-02". If that is missing too, Make logs it and returns null.
    if (!setups.Find(szSetup)) szSetup = Format("RVR-00-{0:D2}-{1:D2}", node->nWarType, node->nBaseWarType);
    auto room = Make(szTheRoom_id, BATTLE_TYPE::RVR, szTheRoom_id, szSetup, setups.Find(szSetup));
    if (!room) return nullptr;
    room->RoomInfo()->nNodeIdx = nTheNodeIdx;
    room->RoomInfo()->nOwnerNation = nTheOwnerNation;
    static_cast<OlderRoom&>(*room).infoRVRNode = node;
    return room;
}

Room MissionMgr::MakePVPRoom(const Text& szTheRoom_id, int32_t nTheRoomIdx) {
    constexpr auto szSetup = "RVR-00-00-00";
    auto room = Make(szTheRoom_id, BATTLE_TYPE::PVP, szTheRoom_id, szSetup, Sheet<After_RVRSetupInfoz>().Find(szSetup));
    if (!room) return nullptr;
    room->RoomInfo()->nPVPRoomIdx = nTheRoomIdx;
    auto& waves = room->RoomInfo()->SetupInfoz;
    if (auto first = waves.get("nWaveIdx0").get("nIdx0")) first->nMakeCnt = 0; // the players have a clock of their own
    return room;
}

Room MissionMgr::MakeFleetWarRoom(const Text& szTheRoom_id, int32_t nTheNodeIdx) {
    constexpr auto szSetup = "FLEETWAR-00-00-00";
    // Node 7 is recorded as mission "FLEETWAR-00-00-00-07", while the waves come from the one
    // setup that all nodes share.
    auto room = Make(szTheRoom_id, BATTLE_TYPE::FLEETWAR, Format("{0}-{1:D2}", szSetup, nTheNodeIdx), szSetup,
                     Sheet<After_FleetWarSetupInfoz>().Find(szSetup));
    if (room) room->RoomInfo()->nNodeIdx = nTheNodeIdx;
    return room;
}

Room MissionMgr::MakeChallengeRoom(const Pilot& maker, int32_t nTheChallengeIdx, int32_t nTheStage,
                                   bool bTheIsSoloPlay) {
    auto* stage = Infoz<After_ChallengeStageInfoz>(nTheChallengeIdx, nTheStage);
    if (!stage) return nullptr;
    // Without a maker the Alliance mission is taken.
    bool bIsAxis = maker && maker->nNationCode == Int(NATION::AXIS);
    auto& szIdx = bIsAxis ? stage->szClassifiedMissionIdx_Axis : stage->szClassifiedMissionIdx_Alliance;
    auto room =
        Make(MakeRoomUID(maker, Format("CHALLENGE-00-00-{0:D2}-{1:D2}", nTheChallengeIdx, nTheStage)),
             BATTLE_TYPE::CHALLENGE, szIdx, szIdx, Sheet<After_MissionSetupInfoz>().Find(szIdx), bTheIsSoloPlay);
    if (!room) return nullptr;
    room->RoomInfo()->nChallengeIdx = nTheChallengeIdx;
    room->RoomInfo()->nChallengeStageIdx = nTheStage;
    return room;
}
}
