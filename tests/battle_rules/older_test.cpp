// Rooms of the older game.
#include "battle.h"
#include "battle_rules/older_room.h"
#include "core/numbers.h"
#include "core/older_enums.h"
#include "tables/pvp.h"

// Plays player fights and base wars in the older rooms, where teams rather than stages decide the
// outcome. Fight4Node writes the tables first and then makes the room, because a room cannot be
// made without its setup row. Joining goes straight to the room, while Strike sends a client's
// message through the host, so the dispatch is tested too. Waves steer a fight: the tests ask for
// one directly or let the clock run, then read teams, scores and rewards from the room.
class Older : public Battle {
protected:
    // A refused pilot gives a null pointer, so a test that uses the result relies on the room
    // having space.
    Pilot Join(int64_t nPilotIdx) {
        auto pilot = Make<_MissionPCInfo>();
        pilot->nPilotIdx = nPilotIdx;
        pilot->nMaxHP = 100;
        return room->AddPC(pilot) > 0 ? pilot : nullptr;
    }
    OlderRoom& Fight4Node(NATION nOwner) { // of a base war, with one airplane of the owner and one of team 2
        tables.Add<RVRNodeInfo>(3).nWarType = Int(RVR_WAR_TYPE::BASEWAR);
        AddStep(5, 1, MISSION_OBJECT::PLANE, 1, 0).nTeam = 3;
        AddStep(5, 2, MISSION_OBJECT::PLANE, 1, 0);
        // The steps are changed before the setup takes over the mission's data, so the room starts
        // with them. Each airplane gets 100 life here instead of from an object's row.
        for (auto& [key, step] : mission._data["nWaveIdx5"]) {
            step->nObjectIdx = -1;
            step->nMaxHP = 100;
        }
        tables.Add<After_RVRSetupInfoz>("RVR-00-01-00")._data = mission._data;
        // The room's name is the same in each call, so the earlier one has to go before a new
        // "node" is made.
        host.missionMgr.ClearMissionRoom();
        room = host.missionMgr.MakeRVRRoom("node", 3, nOwner);
        room->StartWave(5);
        return static_cast<OlderRoom&>(*room);
    }
    void Strike(const Pilot& from, const Pilot& to) {
        auto msg = Make<CM_K7_Req_AttackUser2User>();
        msg->_id = room->_id();
        msg->UserDmgInfoz.push_back(Make<_MissionUserDmgInfo>());
        msg->UserDmgInfoz[0]->nPilotIdx = to->nPilotIdx;
        // As much as the life Join gives, so one strike that counts is enough to kill.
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
    // The room is still waiting for players, and a strike in that time does no harm.
    EXPECT_FALSE(b->isDie()); // not yet
    // 61 ticks are about 30.5 seconds, just past the 30 of waiting. Teams are given out then, one
    // pilot to each.
    Tick(61);
    EXPECT_EQ(room->nWaveIdx(), 1);
    EXPECT_EQ(a->nTeam, 1);
    EXPECT_EQ(b->nTeam, 2);
    room->StartWave(2);
    Strike(b, a);
    EXPECT_TRUE(a->isDie());
    EXPECT_EQ(a->nDieTick, 0); // no clock brings back whom a player shot down
    auto& scores = static_cast<OlderRoom&>(*room).m_RVRScorez;
    // Scores are stored from 0, so team 1 is scores[0]. The one kill shows as a death there and as
    // a kill for team 2.
    EXPECT_EQ(std::tuple(scores[0].nDeathCnt, scores[1].nKillCnt, scores[1].nDeathCnt), std::tuple(1, 1, 0));
    room->StartWave(100); // the time is over
    // Wave 100 asks who has won. Team 2 leads by one kill to none, so the room goes on to 102
    // instead of staying in 100.
    EXPECT_EQ(room->nWaveIdx(), 102);
    Tick(9);
    ASSERT_TRUE(end);
    // The winner has 100 for the victory and 7 for his kill, times 1.2: 128.4, cut to 128. The
    // loser has 10 * 1.2 = 12.
    EXPECT_EQ(end->GetPilotBattleEndReward(2)->nExp, Trunc((100 + 7) * 1.2f));
    EXPECT_EQ(end->GetPilotBattleEndReward(1)->nExp, 12);
    EXPECT_EQ(host.missionMgr.GetMissionRoom("pvp"), nullptr);
}

TEST_F(Older, TheRealmWarBelongsToWhoIsLeft) {
    auto& node = tables.Add<RVRNodeInfo>(3);
    node.nWarType = Int(RVR_WAR_TYPE::BASEWAR);
    // The node's row alone is not enough: without a setup for its kind of war no room is made.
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
    // With a gone, only team 2 has a player, and the war ends at once, without waiting for the
    // clock.
    room->DelPC(a, false);
    EXPECT_EQ(room->nWaveIdx(), 102);
}

TEST_F(Older, ANodeOfNeitherNation) {
    Fight4Node(NATION::MIDDLE);
    // The step asks for team 3, the owner's side. A node of MIDDLE has no such side, so the
    // airplane ends up with team 0.
    EXPECT_EQ(Monsters().at(0)->nTeam, 0);
    room->StartWave(103);
    EXPECT_EQ(room->nWaveIdx(), 101);
}

TEST_F(Older, WhereRanksPayNothingTheHandicapDoes) {
    GlobalValue::nSuccessExp_1 = 10;
    GlobalValue::nSuccessExp_2 = 20;
    GlobalValue::nSuccessExp_3 = 30;
    GlobalValue::nWeight_PVP_RVR_PC_Shoot_EXP = 7;
    struct {
        int32_t nHandicap, nNation, nExp;
    } cases[] = {{0, 0, 20}, {1, 0, 30}, {1, 1, 10}, {-1, 0, 10}, {-1, 1, 30}, {1, 2, 20}}; // and nothing for the kill
    for (auto& c : cases) {
        Fight4Node(NATION::AXIS);
        // This comes after Fight4Node, which adds the row of the node itself.
        tables.Edit<RVRNodeInfo>(3)->nHandicap = c.nHandicap;
        Join(1)->nNationCode = c.nNation;
        room->GetRecord(1)->nTotalKillCnt = 1;
        room->StartWave(101);
        Tick(9);
        EXPECT_EQ(room->GetPilotBattleEndReward(1)->nExp, c.nExp) << c.nHandicap << ' ' << c.nNation;
    }
}

TEST_F(Older, WhoIsLeftAloneInAWaitingRoomWaitsAgain) {
    tables.Add<After_RVRSetupInfoz>("RVR-00-00-00");
    room = host.missionMgr.MakePVPRoom("pvp", 1);
    auto a = Join(1), b = Join(2);
    room->StartWave(MISSION_WAVEIDX::PVP_WAITING);
    service.messages.clear();
    room->DelPC(a, false);
    // The order counts as well as the content, and the last word must be that the room waits
    // again.
    EXPECT_THAT(service.Commands(), ElementsAre(415196, 415029, 415367));
    EXPECT_EQ(service.Last<SM_K7_Msg_BattleWaitStep>()->nBattleWaitStep, BATTLE_WAIT_STEP::WAIT);
}

TEST_F(Older, AMonsterIsMovedByWhomItMetLast) {
    auto& older = Fight4Node(NATION::AXIS);
    auto a = Join(1), b = Join(2);
    auto monster = Monsters().at(1);
    // 0 also stands for a message that names more than one monster, so a change of both at once
    // would not pass as a change of this one.
    auto told = [&] { // whose it is now; 0: nothing was told
        service.messages.clear();
        Tick(2);
        auto* msg = service.Last<SM_K7_Msg_NpcAIControl>();
        return msg && msg->listNpcAIMaster.size() == 1 ? msg->listNpcAIMaster[0]->nPilotIdx : 0;
    };
    // Both pilots are in the room, but neither has met the monster, so it belongs to nobody, -1.
    // The second call is silent because nothing has changed.
    EXPECT_EQ(told(), -1);
    EXPECT_EQ(told(), 0);
    // A key given twice counts once and the unknown key 5 is passed over. Pilot 2 came last and
    // gets the monster; when he leaves its range, it falls back to pilot 1, who is still near.
    older.NpcAIRangeIn(*a, {monster->nObjKey, monster->nObjKey});
    older.NpcAIRangeIn(*b, {monster->nObjKey, 5});
    EXPECT_EQ(told(), 2);
    older.NpcAIRangeOut(*b, {monster->nObjKey});
    EXPECT_EQ(told(), 1);
}

TEST_F(Older, MessagesForSinglePlayers) {
    auto& older = Fight4Node(NATION::AXIS);
    auto a = Join(1), dummy = Join(-2);
    std::string sent;
    host.m_fnOutputPacket = [&](auto& to, auto& msg) { sent += Format("{0}:{1} ", to->nPilotIdx, msg->CMD()); };
    room->SendBroadcastEx(Make<SM_K7_Msg_Heal>(), 1);
    room->SendMissionTimer(a); // there is no clock
    room->SendMissionRespawn(a, {});
    // The heal goes to everyone but pilot 1, so only the dummy has it. The timer sends nothing,
    // and the respawn reaches pilot 1 alone, even with an empty list.
    EXPECT_EQ(sent, "-2:415223 1:415021 ");

    clock.Advance(1);
    // The second call follows without any time passing and must add nothing, so one message is
    // expected from the two.
    older.OnTimer_DummyMoving();
    older.OnTimer_DummyMoving();
    auto moves = service.All<CM_K7_Msg_MovingInfo>();
    ASSERT_EQ(moves.size(), 1);
    ASSERT_EQ(moves[0]->MovingInfo.size(), 1);
    EXPECT_EQ(moves[0]->MovingInfo.get(0)->nPilotIdx, -2);
}
