// Rooms of the older game.
#include "battle.h"
#include "battle_rules/older_room.h"
#include "core/numbers.h"
#include "tables/pvp.h"

class Older : public Battle {
protected:
    Pilot Join(int64_t nPilotIdx) {
        auto pilot = Make<_MissionPCInfo>();
        pilot->nPilotIdx = nPilotIdx;
        pilot->nMaxHP = 100;
        return room->AddPC(pilot) > 0 ? pilot : nullptr;
    }
    void Strike(const Pilot& from, const Pilot& to) {
        auto msg = Make<CM_K7_Req_AttackUser2User>();
        msg->_id = room->_id();
        msg->UserDmgInfoz.push_back(Make<_MissionUserDmgInfo>());
        msg->UserDmgInfoz[0]->nPilotIdx = to->nPilotIdx;
        msg->UserDmgInfoz[0]->nDmg = 100;
        host.Input(from, msg);
    }
};

TEST_F(Older, TwoTeamsInAPvpRoom) {
    tables.Add<After_RVRSetupInfoz>("RVR-00-00-00");
    auto& prize = tables.Add<PVPRewardInfo>(5); // for the first of one
    prize.nWinExp = 100;
    prize.nLoseExp = 10;
    GlobalValue::nWeight_PVP_RVR_PC_Shoot_EXP = 7;
    Ptr<_BattleEndSync> end;
    host.m_fnOnMissionEnd = [&](auto& sync) { end = sync; };
    room = host.missionMgr.MakePVPRoom("pvp", 1);
    ASSERT_TRUE(room);
    room->StartWave(0);
    auto a = Join(1);
    EXPECT_EQ(room->GetRemainTimerSec(), 0);
    auto b = Join(2);
    EXPECT_EQ(room->GetRemainTimerSec(), 30); // for others to join
    Strike(a, b);
    EXPECT_FALSE(b->isDie()); // not yet
    Tick(61);
    EXPECT_EQ(room->nWaveIdx(), 1);
    EXPECT_EQ(a->nTeam, 1);
    EXPECT_EQ(b->nTeam, 2);
    room->StartWave(2);
    Strike(b, a);
    EXPECT_TRUE(a->isDie());
    room->StartWave(100); // the time is over
    EXPECT_EQ(room->nWaveIdx(), 102);
    Tick(9);
    ASSERT_TRUE(end);
    EXPECT_EQ(end->GetPilotBattleEndReward(2)->nExp, Trunc((100 + 7) * 1.2f));
    EXPECT_EQ(end->GetPilotBattleEndReward(1)->nExp, 12);
    EXPECT_EQ(host.missionMgr.GetMissionRoom("pvp"), nullptr);
}

TEST_F(Older, TheRealmWarBelongsToWhoIsLeft) {
    auto& node = tables.Add<RVRNodeInfo>(3);
    node.nWarType = Int(RVR_WAR_TYPE::BASEWAR);
    EXPECT_EQ(host.missionMgr.MakeRVRRoom("node", 3, NATION::ALLI), nullptr);
    tables.Add<After_RVRSetupInfoz>("RVR-00-01-00");
    for (auto [nAsked, nWave] : {std::pair(100, 102), {103, 101}}) {
        host.missionMgr.ClearMissionRoom();
        room = host.missionMgr.MakeRVRRoom("node", 3, NATION::ALLI);
        room->StartWave(5);
        room->StartWave(nAsked);
        EXPECT_EQ(room->nWaveIdx(), nWave); // the owner's, or the other side's
    }
    host.missionMgr.ClearMissionRoom();
    room = host.missionMgr.MakeRVRRoom("node", 3, NATION::ALLI);
    room->StartWave(5);
    auto a = Join(1), b = Join(2);
    a->nTeam = 1;
    b->nTeam = 2;
    room->DelPC(a, false);
    EXPECT_EQ(room->nWaveIdx(), 102);
}
