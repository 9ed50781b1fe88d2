// Rooms of the older game: raids and challenges of several players, and battles of two teams, in the realm war, the PVP
// rooms and between guilds. Nothing opens them any more.
#pragma once
#include "mission_room.h"
#include "records/older/realm_war.h"

namespace _Preset {
struct _FleetWarRequest;
}
namespace InfozLib {
struct RaidInfo;
struct RVRNodeInfo;
}

namespace _MissionLib {

class OlderRoom final : public MissionRoom {
public:
    using MissionRoom::MissionRoom;

    const InfozLib::RVRNodeInfo* infoRVRNode = nullptr; // what the realm war fights for
    Ptr<_FleetWarRequest> _fleetWarRequest;             // the two guilds; without it nobody comes in
    _RVRScore m_RVRScorez[2];                           // of team 1 and team 2

    static int32_t Nation2Team(NATION nation) { return nation == NATION::AXIS ? 1 : nation == NATION::ALLI ? 2 : 0; }
    int32_t m_nGrade() const override;

    // -- older_ai.cpp: whose game moves which monster
    void NpcAIRangeIn(const _MissionPCInfo& pilot, const List<int64_t>& nTheObjKeyz) {
        SetRange(pilot, nTheObjKeyz, true);
    }
    void NpcAIRangeOut(const _MissionPCInfo& pilot, const List<int64_t>& nTheObjKeyz) {
        SetRange(pilot, nTheObjKeyz, false);
    }
    static Ptr<_AggroData> BestAggroData(const _MissionMakeObj&); // null: it minds nobody
    void OnTimer_DummyMoving(); // players without an account stand still; no part of the tick

private:
    using Type = BATTLE_TYPE;
    bool Is(Type nTheType) const { return nBattleType() == nTheType; }
    bool IsTeamBattle() const override { return Is(Type::RVR) || Is(Type::PVP) || Is(Type::FLEETWAR); }
    bool isAttackBlock() const override { return (Is(Type::RVR) || Is(Type::PVP)) && nWaveIdx() < 2; }
    bool OnJoin(_MissionPCInfo&) override;
    void OnLeave(const _MissionPCInfo&) override;
    int32_t DecideWave(int32_t nTheWaveIdx) override;
    void OnWaveStart() override;
    void OnTimer_NpcAIControl(int64_t now) override;
    void OnDefeat(const Pilot&, const Pilot& killer) override;
    void OnLastDeath(const _MissionWaveInfo&, const Pilot& killer) override;
    int32_t GetTeam(const _MissionWaveInfo&) const override;
    void SetRanks() override;
    EndReward GetEndReward(const _MissionPCInfo&, bool bIsWin) override;

    int32_t GetUserCnt(int32_t nTheTeam) const;
    int32_t GetNextPVPRespawnPos(int32_t nTheTeam);
    int32_t OwnerWins() const;
    void SetFlagUser(int64_t nThePilotIdx);
    void AddRVRKillScore(int32_t nTheTeam);
    EndReward GetHandicap(const _MissionPCInfo&, bool bIsWin) const;
    const InfozLib::RaidInfo* GetRaid() const; // or null
    void SetRange(const _MissionPCInfo&, const List<int64_t>& nTheObjKeyz, bool bIsIn);

    int64_t m_nLastAITimer = 0;
    Timer dummyMoveingTimer{300};
    int32_t m_nRespawnIdxz[3] = {}; // by team; 0 is for the time before the battle
    int64_t m_nFlagPilotIdx = -1;
    int64_t m_nRaidLastBossKillPilotIdx = -1;
};
}
