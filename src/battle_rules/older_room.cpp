/*
 * Holds the rules in which shared and team battles differ from a plain mission: who gets in, on
 * which team and place, who wins and what it pays. MissionRoom drives it through the overridden
 * methods. Team 1 is the Axis and team 2 the Allies. An outcome is itself a wave number, chosen by
 * DecideWave or passed to StartWave, and ranks and rewards read it back from nWaveIdx(). Kills,
 * the flag and the last boss's killer are noted during the fight and used at its end. Ranks must
 * be set before rewards, which look them up.
 */
#include "older_room.h"
#include "core/codes.h"
#include "core/dice.h"
#include "core/numbers.h"
#include "core/older_enums.h"
#include "linker.h"
#include "records/battle_room_messages.h"
#include "records/older/guild.h"
#include "tables/dungeons.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/pvp.h"
#include "tables/realm_war.h"
#include "tables/rewards.h"

using namespace InfozLib;

namespace _MissionLib {

// A plain enum, so that the values compare with wave numbers without a cast. 103 is only a
// request: DecideWave turns it into a win for the side that does not own the node.
enum Waves : int32_t { kFirst = 1, kFight = 2, kOwnerLoses = 103 };
static bool IsAirWar(const RVRNodeInfo* node) { return node && node->nWarType == Int(RVR_WAR_TYPE::AIRWAR); }
// Every war type from FLAG_AIRWAR upwards counts as a flag war, so a new type added above it would
// become one too.
static bool IsFlagWar(const RVRNodeInfo* node) { return node && node->nWarType >= Int(RVR_WAR_TYPE::FLAG_AIRWAR); }

const RaidInfo* OlderRoom::GetRaid() const {
    return Is(Type::RAID) ? Infoz<RaidInfo>(_MissionClassifiedIdx(m_RoomInfo->szClassifiedMissionIdx).nRaidIdx())
                          : nullptr;
}
static const auto* GetChallengeStage(const _MissionRoomInfo& room) {
    return Infoz<After_ChallengeStageInfoz>(room.nChallengeIdx, room.nChallengeStageIdx);
}

int32_t OlderRoom::m_nGrade() const {
    // GetRaid gives null outside raids, so it serves as the test of the type as well. Without a
    // raid or a stage the grade is 1.
    if (auto* raid = GetRaid()) return raid->nStar4Mission;
    auto* stage = Is(Type::CHALLENGE) ? GetChallengeStage(*m_RoomInfo) : nullptr;
    return stage ? stage->nStar4Mission : 1;
}

int32_t OlderRoom::GetUserCnt(int32_t nTheTeam) const {
    return static_cast<int32_t>(std::ranges::count_if(GetPCz(), [&](auto& pilot) { return pilot->nTeam == nTheTeam; }));
}

// Before the battle there are eight places for all, then four for each team.
int32_t OlderRoom::GetNextPVPRespawnPos(int32_t nTheTeam) {
    // This also guards the array below, which has places for 0, 1 and 2 only.
    if (nTheTeam != 1 && nTheTeam != 2) return Dice::Battle().Roll(1, 8);
    if (nWaveIdx() < kFirst) return m_nRespawnIdxz[0]++ % 8;
    // Team 1 goes round places 0 to 3 and team 2 round 4 to 7. If team 2's counter stands at 5,
    // the place is 5 % 4 + 4 = 5 and the counter moves on to 6.
    return m_nRespawnIdxz[nTheTeam]++ % 4 + (nTheTeam == 2 ? 4 : 0);
}

bool OlderRoom::OnJoin(_MissionPCInfo& pilot) {
    // AddPC calls this before it puts the pilot into the room, so the count is of the others only.
    auto nPlayers = m_RoomInfo->MissionPCInfoz.size();
    if (Is(Type::FLEETWAR)) {
        auto* guilds = _fleetWarRequest.get();
        pilot.nTeam = !guilds                                      ? 0
                      : pilot.nFleetIdx == guilds->nToFleetIdx     ? 1
                      : pilot.nFleetIdx == guilds->nFromFleetIdx() ? 2
                                                                   : 0;
        // Team 0 turns into false, and AddPC then refuses the pilot. That happens to members of
        // other guilds, and to everybody while there is no request.
        return pilot.nTeam;
    }
    if (Is(Type::PVP) && nWaveIdx() > 0) {
        // Whoever joins a running PVP battle goes to the smaller team: 3 against 2 gives 1, so
        // team 2. Equal teams are settled by a roll.
        auto nMore = GetUserCnt(1) - GetUserCnt(2);
        pilot.nTeam = nMore < 0 ? 1 : nMore > 0 ? 2 : Dice::Battle().Roll(1, 2);
    }
    // One player in the room and one at the door make two. A clock that already runs is left
    // alone, so a third player does not put off the start.
    if (Is(Type::PVP) && nWaveIdx() == 0 && nPlayers && !m_RoomInfo->nTimerEndTime) {
        auto clock = Make<_MissionWaveInfo>(); // two are enough; others have half a minute to join them
        clock->nMakeCnt = 30;
        clock->nIsNextWaveKey = kFirst;
        clock->szClassifiedObjectIdx = "PVP-00-00-00-00-99";
        SetTimer(clock);
    }
    // This has to come after the team is chosen, because the place depends on it.
    if (Is(Type::PVP) || Is(Type::RVR)) pilot.nReapawnPos = GetNextPVPRespawnPos(pilot.nTeam);
    return true;
}

void OlderRoom::OnLeave(const _MissionPCInfo& pilot) {
    // A challenge does not end because somebody leaves, and a team battle that has not begun has
    // nothing to decide yet.
    if (Is(Type::CHALLENGE) || (IsTeamBattle() && nWaveIdx() < kFirst)) return;
    if (m_RoomInfo->MissionPCInfoz.empty()) StartWave(MISSION_WAVEIDX::FAIL);
    // DelPC has already taken the pilot out of the room, so a count of 0 means that this was the
    // last of the team. The other team wins.
    if (IsTeamBattle() && !GetUserCnt(pilot.nTeam))
        StartWave(pilot.nTeam == 1 ? MISSION_WAVEIDX::RVR_ALLI_WIN : MISSION_WAVEIDX::RVR_AXIS_WIN);
    if (Is(Type::PVP) && nWaveIdx() == MISSION_WAVEIDX::PVP_WAITING && m_RoomInfo->MissionPCInfoz.size() == 1) {
        DelTimer(); // one alone waits for others
        SendBroadCast_BattleWaitStep(BATTLE_WAIT_STEP::WAIT);
    }
}

int32_t OlderRoom::OwnerWins() const {
    return m_RoomInfo->nOwnerNation == NATION::ALLI ? MISSION_WAVEIDX::RVR_ALLI_WIN : MISSION_WAVEIDX::RVR_AXIS_WIN;
}

// Who has won when the time is over: in the air who shot down more, with a flag who carries it, else who was there
// first. Nobody, if the one with the flag is gone.
int32_t OlderRoom::DecideWave(int32_t nTheWaveIdx) {
    using namespace MISSION_WAVEIDX;
    if (!IsTeamBattle()) return nTheWaveIdx;
    if (nTheWaveIdx == kOwnerLoses) return m_RoomInfo->nOwnerNation == NATION::AXIS ? RVR_ALLI_WIN : RVR_AXIS_WIN;
    if (nTheWaveIdx == kFight && infoRVRNode && infoRVRNode->nWarType == Int(RVR_WAR_TYPE::FLAG_AIRWAR)) {
        auto pilots = GetPCz();
        auto nOwner = Nation2Team(m_RoomInfo->nOwnerNation);
        // The list is a copy made by GetPCz, so striking out the dead and the other team leaves
        // the room as it is.
        std::erase_if(pilots, [&](auto& pilot) { return pilot->isDie() || pilot->nTeam != nOwner; });
        // The flag starts with a random living pilot of the owner's team. If there is none the
        // carrier stays as it was, and with -1 the owner wins when time is up.
        if (!pilots.empty()) SetFlagUser(DrawOne(pilots)->nPilotIdx);
    }
    if (nTheWaveIdx != SUCCESS) return nTheWaveIdx;
    // Between guilds the end names no winning side here.
    if (Is(Type::FLEETWAR)) return SUCCESS;
    auto nLead = m_RVRScorez[0].nKillCnt - m_RVRScorez[1].nKillCnt;
    // Kills decide only if they differ: 7 against 5 is a lead of 2 and a win for team 1. A tie
    // falls through to the rules below, which in PVP and air wars means the owner's side.
    if ((Is(Type::PVP) || IsAirWar(infoRVRNode)) && nLead) return nLead > 0 ? RVR_AXIS_WIN : RVR_ALLI_WIN;
    if (!IsFlagWar(infoRVRNode) || m_nFlagPilotIdx == -1) return OwnerWins();
    auto carrier = GetPC(m_nFlagPilotIdx);
    // This counts on the win codes following SUCCESS in the order of the teams. GetEndReward does
    // the same for PVP.
    return carrier && !carrier->isDie() ? SUCCESS + carrier->nTeam : SUCCESS;
}

void OlderRoom::OnWaveStart() {
    if (!IsTeamBattle() || nWaveIdx() != kFirst) return;
    if (Is(Type::PVP)) {
        // The counters start again so that the places are dealt out afresh for the new teams: 0
        // onwards for team 1 and 4 onwards for team 2.
        std::ranges::fill(m_nRespawnIdxz, 0);
        int32_t nTeam = 2;
        for (auto& pilot : GetPCz()) {
            // 3 - nTeam swaps 1 and 2. Starting from 2, the pilots get 1, 2, 1, 2 and so on, so
            // five players make teams of three and two. Teams given earlier are overwritten.
            pilot->nTeam = nTeam = 3 - nTeam;
            pilot->nReapawnPos = GetNextPVPRespawnPos(nTeam);
            SendBroadcast_MissionUserRefresh(pilot);
        }
    }
    // Counted only after PVP has dealt out its teams. With nobody there the battle fails, and
    // outside PVP a side without an opponent wins at once.
    bool bIsThere1 = GetUserCnt(1), bIsThere2 = GetUserCnt(2);
    if (!bIsThere1 && !bIsThere2)
        StartWave(MISSION_WAVEIDX::FAIL);
    else if (!Is(Type::PVP) && !(bIsThere1 && bIsThere2))
        StartWave(bIsThere1 ? MISSION_WAVEIDX::RVR_AXIS_WIN : MISSION_WAVEIDX::RVR_ALLI_WIN);
}

int32_t OlderRoom::GetTeam(const _MissionWaveInfo& step) const {
    return Is(Type::RVR) && step.nTeam == 3 ? Nation2Team(m_RoomInfo->nOwnerNation) : step.nTeam; // 3: the owner's
}

// The carrier and the news of it change together, so every change of the flag should go through
// here, or the players' games would show the wrong one.
void OlderRoom::SetFlagUser(int64_t nThePilotIdx) {
    m_nFlagPilotIdx = nThePilotIdx;
    auto msg = Make<SM_K7_Msg_FlagUser>();
    msg->nFlatHavePilotIdx = nThePilotIdx;
    SendBroadcast(msg);
}

void OlderRoom::OnDefeat(const Pilot& pilot, const Pilot& killer) {
    if (!IsTeamBattle()) {
        // The pilot who has just fallen must already count as dead here, otherwise the last death
        // would not end the battle.
        if (std::ranges::all_of(GetPCz(), [](auto& other) { return other->isDie(); })) StartWave(MISSION_WAVEIDX::FAIL);
        return;
    }
    // Assists are paid before the killer is looked at, so they count even if no player struck the
    // last blow. In that case everyone who hit the pilot gets them.
    if (Is(Type::RVR))
        for (auto& [nPilotIdx, nDmg] : pilot->dicHitUserz)
            if (!killer || nPilotIdx != killer->nPilotIdx)
                GetRecord(nPilotIdx)->nRVRRankPoint += GlobalValue::nRVRRankPoint_Assist;
    // A death by a monster or by one's own hand gives neither team a kill.
    if (!killer || killer == pilot) return;
    if (Is(Type::RVR)) {
        // Must be read before SetFlagUser, which makes the killer the carrier. Afterwards the test
        // would fail and the wrong points would be paid.
        bool bHadFlag = IsFlagWar(infoRVRNode) && m_nFlagPilotIdx == pilot->nPilotIdx;
        if (bHadFlag) SetFlagUser(killer->nPilotIdx);
        GetRecord(killer->nPilotIdx)->nRVRRankPoint += IsAirWar(infoRVRNode) ? GlobalValue::nRVRRankPoint_AirWar_Kill
                                                       : bHadFlag            ? GlobalValue::nRVRRankPoint_Flag_Kill
                                                       : IsFlagWar(infoRVRNode)
                                                           ? GlobalValue::nRVRRankPoint_Flag_FlagKill
                                                           : GlobalValue::nRVRRankPoint_Bomb_Kill;
    }
    AddRVRKillScore(killer->nTeam);
}

void OlderRoom::AddRVRKillScore(int32_t nTheTeam) {
    if (nTheTeam != 1 && nTheTeam != 2) return;
    ++m_RVRScorez[nTheTeam - 1].nKillCnt;
    // Scores lie at team - 1, and the other team's at 2 - team. A kill by team 1 adds to kills at
    // 0 and deaths at 1, one by team 2 to kills at 1 and deaths at 0.
    ++m_RVRScorez[2 - nTheTeam].nDeathCnt;
    SetMissionBoard("TK" + std::to_string(nTheTeam), 1, false);
}

void OlderRoom::OnLastDeath(const _MissionWaveInfo& step, const Pilot& killer) {
    // -1 stands for a last blow by no player, so that GetEndReward finds no hero. In a raid each
    // call overwrites the one before, and the latest counts.
    if (Is(Type::RAID) || step.HasMark("LB")) m_nRaidLastBossKillPilotIdx = killer ? killer->nPilotIdx : -1;
}

// -- The end

void OlderRoom::SetRanks() {
    if (!IsTeamBattle()) return MissionRoom::SetRanks();
    if (Is(Type::FLEETWAR)) return; // it has none
    // Each team is ranked by itself, so both have a first place. Records of players who have left
    // the room are passed over and get no new rank.
    for (int32_t nTeam : {1, 2}) {
        std::vector<Ptr<_MissionRecord>> records;
        for (auto& [nPilotIdx, record] : m_Recordz)
            if (auto pilot = GetPC(nPilotIdx); pilot && pilot->nTeam == nTeam) records.push_back(record);
        RankRecords(records);
    }
    if (Is(Type::RVR))
        for (auto& pilot : GetPCz()) {
            // The win codes are taken to follow the nation codes: RVR_AXIS_WIN gives 0 and pays
            // pilots with code 0, the next wave number those with code 1.
            bool bIsWin = pilot->nNationCode == nWaveIdx() - MISSION_WAVEIDX::RVR_AXIS_WIN;
            GetRecord(pilot->nPilotIdx)->nRVRRankPoint +=
                bIsWin ? GlobalValue::nRVRRankPoint_Win : GlobalValue::nRVRRankPoint_Lose;
        }
}

// A fixed item with its own chance, or else one out of some boxes.
static int32_t GetItemReward(float fTheChance, int32_t nTheItemInfoIdx, const Text& szTheRewardBoxIdxz) {
    // A chance of 0.25 wins on rolls 1 to 25. A chance of 0 skips the roll and goes straight to
    // the boxes, which is how a raid keeps its fixed item from all but one player.
    if (fTheChance > 0 && Dice::Battle().Roll(1, 100) <= Trunc(fTheChance * 100)) return nTheItemInfoIdx;
    auto keys = Split(szTheRewardBoxIdxz, ',');
    auto* items = Infoz<After_RewardInfoz>(DrawOne(keys));
    // Each box is as likely as the others, and so is each item in it. -1 means no item.
    return items && !items->_data.empty() ? DrawOne(items->_data)->nItemInfoIdx : -1;
}

// A node that is harder for one nation pays it more, and the other one less.
MissionRoom::EndReward OlderRoom::GetHandicap(const _MissionPCInfo& pilot, bool bIsWin) const {
    using G = GlobalValue;
    if (!infoRVRNode) return {};
    const EndReward won[] = {{G::nSuccessGhem_1, G::nSuccessExp_1},
                             {G::nSuccessGhem_2, G::nSuccessExp_2},
                             {G::nSuccessGhem_3, G::nSuccessExp_3}};
    const EndReward lost[] = {
        {G::nFailGhem_1, G::nFailExp_1}, {G::nFailGhem_2, G::nFailExp_2}, {G::nFailGhem_3, G::nFailExp_3}};
    auto nTeam = Nation2Team(NATION(pilot.nNationCode));
    auto nPaidMore = infoRVRNode->nHandicap > 0 ? 1 : 2;
    // Row 1 is the even one, for nodes without a handicap and pilots without a team. With a
    // handicap of 1, team 1 is paid by row 2 and team 2 by row 0. A negative one turns this round.
    return (bIsWin ? won : lost)[!infoRVRNode->nHandicap || !nTeam ? 1 : nTeam == nPaidMore ? 2 : 0];
}

MissionRoom::EndReward OlderRoom::GetEndReward(const _MissionPCInfo& pilot, bool bIsWin) {
    auto record = GetRecord(pilot.nPilotIdx);
    // A table row becomes a reward here, and a missing row pays nothing. The item goes only to
    // those who win.
    auto of = [&](auto* row, int32_t nItemInfoIdx) -> EndReward {
        if (!row) return {};
        return bIsWin ? EndReward{row->nSuccessGhem, row->nSuccessExp, nItemInfoIdx}
                      : EndReward{row->nFailGhem, row->nFailExp};
    };
    // Experience for kills is added for winners and losers alike, but only where a row for the
    // rank is found.
    auto nKillExp = record->nTotalKillCnt * GlobalValue::nWeight_PVP_RVR_PC_Shoot_EXP;
    auto versus = [&](auto* row) -> EndReward {
        if (!row) return {};
        return bIsWin ? EndReward{row->nWinGhem, row->nWinExp + nKillExp}
                      : EndReward{row->nLoseGhem, row->nLoseExp + nKillExp};
    };
    switch (nBattleType()) {
    case Type::RAID: {
        auto* raid = GetRaid();
        bool bIsHero = raid && m_nRaidLastBossKillPilotIdx == pilot.nPilotIdx; // only they can get the fixed item
        return of(raid, !raid || !bIsWin ? -1
                                         : GetItemReward(bIsHero ? raid->fRewardProbability_Fix : 0,
                                                         Trunc(raid->fRewardItemInfoIdx), raid->szRewardBoxIdxz));
    }
    case Type::CHALLENGE: {
        auto* stage = GetChallengeStage(*m_RoomInfo);
        return of(stage, !stage || !bIsWin ? -1
                                           : GetItemReward(stage->fRewardProbability_Fix, stage->nRewardItemInfoIdx,
                                                           stage->szRewardBoxIdxz));
    }
    case Type::PVP:
        if (!Util::IsSuccessWaveIdx(nWaveIdx()) || !pilot.nTeam) return {};
        // Either team's win counts as a success, so the flag that was passed in cannot tell the
        // sides apart. It is worked out again from the pilot's own team.
        bIsWin = nWaveIdx() == MISSION_WAVEIDX::SUCCESS + pilot.nTeam;
        // The last of a team always gets row 5, whatever its size. In a team of four, rank 1 gives
        // 1 - 4 + 5 = 2 and rank 4 gives 5, while in a team of two, rank 1 gives 4.
        return versus(Infoz<PVPRewardInfo>(record->nRank - GetUserCnt(pilot.nTeam) + 5));
    case Type::RVR: {
        auto* row = Sheet<RVRRewardInfo>().Find(record->nRank - 1);
        // Ranks beyond the table are paid by row 5. The handicap pays only if that is missing too.
        if (!row) row = Infoz<RVRRewardInfo>(5);
        return row ? versus(row) : GetHandicap(pilot, bIsWin); // that only where ranks pay nothing
    }
    default: return {};
    }
}
}
