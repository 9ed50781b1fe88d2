// Rooms of the older game: raids and challenges of several players, and battles of two teams, in the realm war, the PVP
// rooms and between guilds. Nothing opens them any more.
#pragma once
#include "mission_room.h"

namespace _Preset {
struct _FleetWarRequest;
}
namespace InfozLib {
struct RVRNodeInfo;
}

namespace _MissionLib {

class OlderRoom final : public MissionRoom {
public:
    using MissionRoom::MissionRoom;

    const InfozLib::RVRNodeInfo* infoRVRNode = nullptr; // what the realm war fights for
    Ptr<_FleetWarRequest> _fleetWarRequest;             // the two guilds; without it nobody comes in

private:
    using Type = BATTLE_TYPE;
    bool Is(Type nTheType) const { return nBattleType() == nTheType; }
    bool IsTeamBattle() const override { return Is(Type::RVR) || Is(Type::PVP) || Is(Type::FLEETWAR); }
    bool isAttackBlock() const override { return (Is(Type::RVR) || Is(Type::PVP)) && nWaveIdx() < 2; }
    bool OnJoin(_MissionPCInfo&) override;
    void OnLeave(const _MissionPCInfo&) override;
    int32_t DecideWave(int32_t nTheWaveIdx) override;
    void OnWaveStart() override;
    void OnDefeat(const Pilot&, const Pilot& killer) override;
    void OnLastDeath(const _MissionWaveInfo&, const Pilot& killer) override;
    int32_t GetTeam(const _MissionWaveInfo&) const override;
    void SetRanks() override;
    EndReward GetEndReward(const _MissionPCInfo&, bool bIsWin) override;

    int32_t GetUserCnt(int32_t nTheTeam) const;
    int32_t GetNextPVPRespawnPos(int32_t nTheTeam);
    int32_t OwnerWins() const;
    void SetFlagUser(int64_t nThePilotIdx);

    int32_t m_nKillCntz[3] = {};    // by team
    int32_t m_nRespawnIdxz[3] = {}; // by team; 0 is for the time before the battle
    int64_t m_nFlagPilotIdx = -1;
    int64_t m_nRaidLastBossKillPilotIdx = -1;
};
}
