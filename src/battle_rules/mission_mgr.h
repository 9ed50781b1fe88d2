// The living rooms, and how they are made of the tables.
#pragma once
#include "mission_room.h"

namespace _MissionLib {

class MissionMgr {
public:
    explicit MissionMgr(Linker& host) : m_Host(host) {}

    // Both null when there is no such mission. A player alone can do without one: the room then has no waves.
    std::shared_ptr<MissionRoom> MakeMissionRoom(const Pilot& maker, const Text& szTheClassifiedMissionIdx,
                                                 bool bTheIsSoloPlay);
    std::shared_ptr<MissionRoom> AddMissionRoom(const Ptr<_MissionRoomInfo>&); // null: it is here already
    std::shared_ptr<MissionRoom> GetMissionRoom(std::string_view szTheRoom_id) const;
    void ClearMissionRoom() { m_roomz.clear(); }
    void OnTimer();

    static Dict<Text, Dict<Text, WaveStep>> ConvertMissionSetupInfoz(std::string_view szTheClassifiedMissionIdx);

private:
    Linker& m_Host;
    std::vector<std::shared_ptr<MissionRoom>> m_roomz;
};
}
