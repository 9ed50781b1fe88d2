// The living rooms, and how they are made of the tables.
#pragma once
#include "mission_room.h"

namespace InfozLib {
struct After_BaseBattleSetupInfoz;
}

namespace _MissionLib {

class MissionMgr {
public:
    explicit MissionMgr(Linker& host) : m_Host(host) {}
    using Room = std::shared_ptr<MissionRoom>;

    Room AddMissionRoom(const Ptr<_MissionRoomInfo>&);        // null: it is here already
    Room GetMissionRoom(std::string_view szTheRoom_id) const; // or null
    void ClearMissionRoom() { m_roomz.clear(); }
    void OnTimer();

    // Null when there is no such mission. A player alone can do without one: the room then has no waves.
    Room MakeMissionRoom(const Pilot& maker, const Text& szTheClassifiedMissionIdx, bool bTheIsSoloPlay);

    // Rooms of the older game, which nothing opens any more. Null: the tables lack them.
    Room MakeRaidRoom(const Pilot& maker, const Text& szTheClassifiedRaidIdx, bool bTheIsSoloPlay);
    Room MakeRVRRoom(const Text& szTheRoom_id, int32_t nTheNodeIdx, NATION nTheOwnerNation);
    Room MakePVPRoom(const Text& szTheRoom_id, int32_t nTheRoomIdx);
    Room MakeFleetWarRoom(const Text& szTheRoom_id, int32_t nTheNodeIdx);
    Room MakeChallengeRoom(const Pilot& maker, int32_t nTheChallengeIdx, int32_t nTheStage, bool bTheIsSoloPlay);

    // What comes in which wave, as a copy for one room.
    static Dict<Text, Dict<Text, WaveStep>> ConvertMissionSetupInfoz(const InfozLib::After_BaseBattleSetupInfoz*);
    static Dict<Text, Dict<Text, WaveStep>> ConvertMissionSetupInfoz(const Text& szTheClassifiedMissionIdx);

private:
    Room Make(const Text& szTheRoom_id, BATTLE_TYPE, const Text& szTheClassifiedMissionIdx,
              const Text& szTheBattleSetupIdx, const InfozLib::After_BaseBattleSetupInfoz*,
              bool bTheIsSoloPlay = false);

    Linker& m_Host;
    std::vector<Room> m_roomz;
};
}
