// What a wave brings, and when.
#include "battle.h"

// Follows the monsters of a wave from their arrival to the change of wave, with the steps that
// wait for others and the messages and objectives that go with them. The tests shape the mission's
// steps before Start and then move the clock by ticks. Monsters names those announced in the
// messages at hand, so a test that clears the messages sees just the newcomers afterwards.
TEST_F(Battle, TheDeadComeBackAsThemselves) {
    mission._data["nWaveIdx1001"]["nIdx1"]->nTotalMakeCnt = 5; // three at a time
    Start();
    Tick(2);
    auto first = Monsters();
    ASSERT_EQ(first.size(), 3);
    // Wave 1001, step 0001, object 002: objects are counted from 0, so this is the third.
    EXPECT_EQ(first[2]->nObjKey, 10010001002);
    EXPECT_EQ(first[0]->nMaxHP, 100);
    EXPECT_EQ(first[0]->nMaxDef, 10);
    Kill(first[0]);
    Kill(first[2]);
    service.messages.clear();
    Tick(19); // 9.5 seconds: whole multiples of 5 count, and nobody comes back within 8
    // first[1] is alive all this time; the list is empty because no one new has come.
    EXPECT_TRUE(Monsters().empty());
    Tick(2);
    EXPECT_THAT(Monsters(), ElementsAre(first[0], first[2]));
    EXPECT_EQ(first[0]->nNowHP, 100);
    EXPECT_EQ(first[0]->nNowDef, 10);
    // Three came at first and two came back, which uses up the total of 5. Nobody is left to
    // return, so the wave can end.
    for (auto& monster : first) Kill(monster);
    Tick();
    EXPECT_EQ(room->nWaveIdx(), 1002);
}

TEST_F(Battle, StepsFollowEachOther) {
    auto& leader = AddStep(1001, 2, MISSION_OBJECT::PLANE, 1, 0);
    leader.szNextMakeStepIdxz = "3,x";
    auto& guards = AddStep(1001, 3, MISSION_OBJECT::PLANE, 2, 1002);
    guards.nMakeDelay = -1; // never by themselves
    guards.fSpawnHPRatio = 0.5f;
    mission._data["nWaveIdx1001"]["nIdx1"]->nMakeDelay = 2;
    std::vector<std::string> lines;
    host.m_fnOnLog = [&](auto line) { lines.emplace_back(line); };
    Start();
    Tick(2);
    ASSERT_EQ(Monsters().size(), 1);
    Kill(Monsters()[0]);
    // The known step 3 is still started although x in the same list is unknown. The guards come
    // with the leader's death, without a tick in between.
    EXPECT_THAT(lines, testing::Contains("Unknown StepIdx : x, " + leader.szClassifiedObjectIdx));
    auto later = Monsters();
    ASSERT_EQ(later.size(), 2);
    // The ratio lowers the life they start with, half of 100, and leaves their maximum alone.
    EXPECT_EQ(later[0]->nNowHP, 50);
    EXPECT_EQ(later[0]->nMaxHP, 100);
    for (auto& monster : later) Kill(monster);
    Tick(4);
    EXPECT_EQ(room->nWaveIdx(), 1001); // the first step has only now come, and leads to the same wave
    KillAll();
    Tick();
    EXPECT_EQ(room->nWaveIdx(), 1002);
}

TEST_F(Battle, MessagesAndObjectivesOfAWave) {
    auto& text = AddStep(1001, 2, MISSION_OBJECT::MESSAGE, 1, 0);
    text.nObjectIdx = 77;
    text.szSubKeyOption = "1000";
    auto& other = AddStep(1001, 3, MISSION_OBJECT::MESSAGE, 1, 0);
    other.szSubKeyOption = "1006"; // only when the room comes from there
    auto& board = AddStep(1001, 4, MISSION_OBJECT::BOARD, 1, 0);
    board.szTargetGroup = "1,-,2";
    mission._data["nWaveIdx1001"]["nIdx1"]->nGroupIdx = 1;
    Start();
    service.messages.clear();
    Tick(2);
    auto texts = service.All<SM_K7_Msg_MissionMessage>();
    ASSERT_EQ(texts.size(), 1);
    EXPECT_EQ(texts[0]->nMissionMsgInfoIdx, 77);
    auto objective = service.Last<SM_K7_Msg_MissionBoard>()->MissionBoardInfoz[0];
    // Group 1 has three airplanes; the "-" and the group 2, which no step carries, add nothing.
    EXPECT_EQ(objective->nMax, 3);
    Kill(Monsters()[0]);
    // The objective taken from the message is the room's living record, so the kill shows in it
    // before a new message is sent.
    EXPECT_EQ(objective->nNow, 2);
    service.messages.clear();
    Tick(2);
    EXPECT_EQ(service.All<SM_K7_Msg_MissionBoard>().size(), 1); // once for a change
}
