#include "mission_mgr.h"
#include "core/util.h"
#include "linker.h"
#include "tables/infoz_mgr.h"
#include "tables/realm_war.h"

using namespace InfozLib;

namespace _MissionLib {

// Every room has copies of its own: what has spawned is noted in them.
Dict<Text, Dict<Text, WaveStep>> MissionMgr::ConvertMissionSetupInfoz(std::string_view szTheClassifiedMissionIdx) {
    Dict<Text, Dict<Text, WaveStep>> waves;
    waves.clear();
    auto* mission = Sheet<After_MissionSetupInfoz>().Find(szTheClassifiedMissionIdx);
    if (!mission) return waves;
    for (auto& [wave, steps] : mission->_data) {
        auto& copies = waves[wave];
        for (auto& [key, step] : steps) {
            copies[key] = Make<_MissionWaveInfo>();
            _Preset::Global::CopyValues(*copies[key], *step);
        }
    }
    return waves;
}

std::shared_ptr<MissionRoom> MissionMgr::MakeMissionRoom(const Pilot& maker, const Text& szTheClassifiedMissionIdx,
                                                         bool bTheIsSoloPlay) {
    if (!bTheIsSoloPlay && !Sheet<After_MissionSetupInfoz>().Find(szTheClassifiedMissionIdx)) {
        m_Host.OutputLog("MissionSetupInfoz Find error : {0}", szTheClassifiedMissionIdx);
        return nullptr;
    }
    auto room = Make<_MissionRoomInfo>();
    room->nStartTime = Global::GetTickCount();
    room->_id = Format("{0}_{1}_{2}", szTheClassifiedMissionIdx, maker ? maker->nPilotIdx : 0, room->nStartTime);
    room->szClassifiedMissionIdx = room->szBattleSetupIdx = szTheClassifiedMissionIdx;
    room->szServerName = "";
    room->bIsSoloPlay = bTheIsSoloPlay;
    room->nBattleType = BATTLE_TYPE::MISSION;
    room->nNodeIdx = room->nWaveIdx = -1;
    room->SetupInfoz = ConvertMissionSetupInfoz(szTheClassifiedMissionIdx);
    return AddMissionRoom(room);
}

std::shared_ptr<MissionRoom> MissionMgr::AddMissionRoom(const Ptr<_MissionRoomInfo>& record) {
    if (GetMissionRoom(record->_id)) return nullptr;
    return m_roomz.emplace_back(std::make_shared<MissionRoom>(m_Host, record));
}

std::shared_ptr<MissionRoom> MissionMgr::GetMissionRoom(std::string_view szTheRoom_id) const {
    for (auto& room : m_roomz)
        if (room->_id() == szTheRoom_id) return room;
    return nullptr;
}

void MissionMgr::OnTimer() {
    for (auto& room : std::vector(m_roomz))
        if (room->IsDoing()) room->OnTimer();
    std::erase_if(m_roomz, [](auto& room) { return room->m_bIsDelWaiting; });
}
}
