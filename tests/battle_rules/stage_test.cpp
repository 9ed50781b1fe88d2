// Stages: from the first request through waves, boss and defeat.
#include "battle.h"
#include "records/notices.h"
#include <thread>

// Drives whole stages by the clock: the calm of wave 1000, the ordinary waves, the boss at 1099
// and then the next stage or the way back after a defeat. Play and Notices advance the room and
// kill what arrives, so the waves move on as they would for a strong hero, while Die fells him
// without a blow. Some tests jump to a wave or a stage directly and let the room go on from there.
// Since a tick is 501 ms, counts of ticks stand for exact moments.
class Stage : public Battle {
protected:
    // Kills what comes, for some ticks; returns the waves that began.
    std::vector<int32_t> Play(int32_t nTicks) {
        std::vector<int32_t> waves;
        for (; nTicks > 0; --nTicks) {
            // Cleared for each tick, so that a change of wave is written down once.
            service.messages.clear();
            Tick();
            for (auto* msg : service.All<SM_K7_Msg_WaveChange>()) waves.push_back(msg->nWaveIdx);
            KillAll();
        }
        return waves;
    }
    std::vector<SIMPLENOTI> Notices(int32_t nTicks) {
        std::vector<SIMPLENOTI> codes;
        for (; nTicks > 0; --nTicks) {
            service.messages.clear();
            Tick();
            for (auto& monster : Monsters()) {
                Kill(monster);
                // Read after each kill and not once per tick, since a kill can bring a notice of
                // its own.
                for (auto* msg : service.All<SM_K7_Msg_SimpleNoti>()) codes.push_back(msg->nNotiCode);
            }
        }
        return codes;
    }
    void Die() {
        // Life has to be at 0 before the room is told, as it would be after a deadly blow. The
        // null stands for a death without a killer.
        me->nNowHP = me->nNowDef = 0;
        room->OnUserDie(me, nullptr);
    }
};

TEST_F(Stage, BeginsWithTheseMessages) {
    auto& clockStep = *mission._data["nWaveIdx1000"]["nIdx1"];
    clockStep.szSubKeyOption = "FBT";
    // The count of this step is the number of seconds on the clock: the second timer shows 3,
    // after a first one of 0.
    clockStep.nMakeCnt = 3;
    Start();
    EXPECT_THAT(service.Commands(), ElementsAre(415240, 415023, 415029, 415035, 415029, 415027, 415017));
    auto timers = service.All<SM_K7_Msg_MissionTimer>();
    EXPECT_EQ(timers[0]->nTimerSec, 0);
    EXPECT_EQ(timers[1]->nTimerSec, 3);
    EXPECT_EQ(service.Last<SM_K7_Msg_WaveChange>()->nWaveIdx, 1000);
    // Comparing the pointers shows that the message carries the room's own record and no copy, so
    // later changes to the room are seen through it.
    EXPECT_EQ(service.Last<SM_K7_Req_MissionReady>()->MissionRoomInfo, room->RoomInfo()); // the living record
    EXPECT_EQ(room->_id(), Format("{0}_7_{1}", szMission, room->RoomInfo()->nStartTime));
}

TEST_F(Stage, UnknownRoomsAreRefused) {
    Start();
    service.messages.clear();
    // The id belongs to no room. Each refusal is answered with its own error code, and the room in
    // play is left as it is.
    Request<CM_K7_Req_MissionJoin>([](auto& msg) { msg._id = "gone"; });
    Request<CM_K7_Req_MissionReady>([](auto& msg) { msg._id = "gone"; });
    EXPECT_EQ(service.Last<SM_K7_Req_MissionJoin>()->nErrCode, ERRCODE::MISSIONJOIN_FAIL);
    EXPECT_EQ(service.Last<SM_K7_Req_MissionReady>()->nErrCode, ERRCODE::MISSIONREADY_FAIL);
    EXPECT_EQ(host.GetMissionRoom(), room);
    Request<CM_K7_Req_MissionStart>([](auto& msg) { msg.szClassifiedMissionIdx = "Mission-09-00-00-0009"; });
    EXPECT_EQ(service.Last<SM_K7_Req_MissionStart>()->nErrCode, ERRCODE::MISSIONSTART_FAIL);
}

TEST_F(Stage, RoomsTickEveryHalfSecond) {
    Start();
    host.OnTimer(); // the first time at once
    auto nBefore = service.messages.size();
    // Exactly half a second is not enough, however often the timer calls; the time since the last
    // tick must be greater.
    clock.Advance(0.5);
    for (int i = 0; i < 3; ++i) host.OnTimer();
    EXPECT_EQ(service.messages.size(), nBefore);
    clock.Advance(0.501); // the calm before the stage is over
    host.OnTimer();
    EXPECT_EQ(room->nWaveIdx(), 1001);
}

TEST_F(Stage, InItsTimes) {
    Start();
    std::vector<std::pair<int64_t, int32_t>> waves;
    while (Elapsed() < 7100)
        for (auto nWave : Play(1)) waves.emplace_back(Elapsed(), nWave);
    EXPECT_THAT(
        waves, ElementsAre(std::pair(1002, 1001), std::pair(1503, 1002), std::pair(2004, 1099), std::pair(7014, 1000)));
    EXPECT_EQ(room->GetNowbattleStage(), 2);
    int32_t nExp = 0, nGhem = 0;
    for (auto& kill : kills) {
        nExp += kill.nRewardExp;
        nGhem += kill.nRewardGhem;
    }
    EXPECT_EQ(kills.size(), 7);
    EXPECT_EQ(nExp, 92);
    EXPECT_EQ(nGhem, 118);
}

TEST_F(Stage, BossPaysWhatFits) {
    for (auto nIdx : {17002, 17004}) tables.Add<ItemInfo>(nIdx).bIsCntCombine = true;
    auto rewards = [&] {
        Start();
        service.messages.clear();
        room->StartWave(1099);
        auto boss = Monsters().at(0);
        // One life is left so that the first blow that lands kills. The dice are not scripted here
        // and a blow can be avoided, hence the loop.
        boss->nNowHP = 1;
        while (boss->IsAlive()) Hit(MyKey(), boss);
        return service.Last<SM_VD_Msg_BattleStageBossClear>()->rewardz;
    };
    auto paid = rewards();
    EXPECT_EQ(paid.size(), 4);
    EXPECT_EQ(my.nGhem(), 100);
    EXPECT_GT(my.GetItemCnt(17002), 0);

    // One place, taken by a stack of 17002. More of the same fits on that stack, while 17004 would
    // need a place of its own and is left out of what is shown. nGhem needs no place and grows by
    // another 100.
    GlobalValue::nInventoryDefaultCnt = 1; // full, with one of the two stacks
    my.itemdic.clear();
    my.AddItem(17002, 1, 1, 1);
    std::vector<int32_t> shown;
    for (auto& reward : rewards()) shown.push_back(reward->nInfoIdx);
    EXPECT_THAT(shown, testing::UnorderedElementsAre(17002, 14075));
    EXPECT_GT(my.GetItemCnt(17002), 1);
    EXPECT_EQ(my.GetItemCnt(17004), 0);
    EXPECT_EQ(my.nGhem(), 200);
}

TEST_F(Stage, RunsBackwards) {
    GlobalValue::nFieldWaveCnt = 6;
    Start(false);
    // Downwards from the sixth wave, but the boss still comes last.
    EXPECT_THAT(Play(9), ElementsAre(1006, 1005, 1004, 1003, 1002, 1001, 1099));
}

TEST_F(Stage, AfterADefeatByTheBossItWaitsToBeCalled) {
    Start();
    EXPECT_THAT(Play(4), ElementsAre(1001, 1002, 1099));
    // A back timer of 0 would send the room back on its next tick.
    room->SetVDLStageBackTimer(0); // ignored: the stage is won
    Play(10);
    EXPECT_EQ(room->GetNowbattleStage(), 2);

    // The room is put before the boss of stage 2 and the hero dies there, which marks the boss as
    // lost.
    room->StartWave(1099);
    Die();
    Dice::Battle().Answer({1});
    service.messages.clear();
    Tick(10);
    // The room returns to the calm of the same stage, and the hero gets up once with full life.
    EXPECT_EQ(room->nWaveIdx(), 1000);
    EXPECT_EQ(room->GetNowbattleStage(), 2);
    EXPECT_EQ(me->nNowHP, 1000);
    EXPECT_EQ(service.All<SM_K7_Msg_MissionUserRespawn>().size(), 1);

    // After a defeat 1006 is followed by 1000 instead of 1099, and the waves go round until the
    // boss is asked for.
    EXPECT_THAT(Play(10), ElementsAre(1001, 1002, 1003, 1004, 1005, 1006, 1000, 1001));
    Request<CM_VD_Req_StartBossWave>();
    EXPECT_EQ(room->nWaveIdx(), 1099);
    EXPECT_EQ(service.Last<SM_VD_Msg_FieldBossStart>()->nBossInfoIdx, 1002);
    KillAll();
    // The victory clears the mark, so the next boss comes by itself.
    EXPECT_FALSE(room->m_bIsFieldBossFail);
}

TEST_F(Stage, AHeroWhoGainsALevelWhileHeLiesStillGetsUp) {
    Start();
    room->StartWave(1001);
    Die();
    room->OnLevelUp(7);
    // Gaining a level must not fill the life of a dead hero: he would then stand without having
    // been revived, and the respawn expected below would not come.
    EXPECT_TRUE(me->isDie());
    EXPECT_FALSE(room->AddPotionUseStack(7, 1)) << "it would be wasted";
    service.messages.clear();
    Dice::Battle().Answer({1});
    Tick(11);
    EXPECT_EQ(service.All<SM_K7_Msg_MissionUserRespawn>().size(), 1);
    EXPECT_EQ(me->nNowHP, me->nMaxHP);
}

TEST_F(Stage, NoticesComeOnceHoweverOftenTheWavesGoRound) {
    using enum SIMPLENOTI;
    for (int32_t nStage : {9, 10, 19}) {
        auto& stage = tables.Add<BattleStageInfo>(nStage);
        stage.nMapStageIdx = 1;
        stage.nNPC_HP = 100;
    }
    me->nBattleStage = 9;
    Start();
    auto told = [&](int32_t nStage) {
        // The stage is written to both the battle copy and the saved record, so the two agree.
        // With the boss marked as lost, the waves of this stage go round for the 30 ticks and it
        // does not move on.
        room->StartBattleStage(me->nBattleStage = my.pcinfo->nBattleStage = nStage);
        room->m_bIsFieldBossFail = true; // he does not call the boss
        return Notices(30);
    };
    EXPECT_THAT(told(9), ElementsAre(RECOMMEND_PACKAGE_POPUP, GODDESS_SHOUT));
    // The packages are not offered a second time, though the waves have gone round again in
    // another stage.
    EXPECT_THAT(told(10), ElementsAre(GODDESS_SHOUT, AUTOSAVE_CHECK)) << "she comes until he has met her";
    my.notiFlagData->nGoddessShoutStage = 19; // the game was started anew since
    EXPECT_THAT(told(19), testing::IsEmpty());
    my.configSaveData->bIsAutoSave = true;
    // Stage 10 would bring two notices: the saved 19 silences the first, and the setting that is
    // now on silences the second.
    EXPECT_THAT(told(10), testing::IsEmpty());
}

TEST_F(Stage, TheRoadHasAnEnd) {
    me->nBattleStage = 99; // from other tables
    my.nStartBattleStageOnCurrentRun = 2;
    Start();
    // Stage 99 is not in the tables, so the room falls back to 2, the last one there is, instead
    // of failing.
    EXPECT_EQ(room->GetNowbattleStage(), 2);
    EXPECT_EQ(room->nWaveIdx(), 1000);
    Play(16);
    // Sixteen ticks are enough to beat the boss. With no stage 3 to go to, stage 2 starts over
    // from its calm.
    EXPECT_EQ(room->GetNowbattleStage(), 2);
    EXPECT_LT(room->nWaveIdx(), 1099); // once more
    EXPECT_GE(kills.size(), 7);
    EXPECT_TRUE(my.bRecommendPopViewByEvent) << "parcels still come round";
    EXPECT_THAT(Notices(30), testing::Contains(SIMPLENOTI::GODDESS_SHOUT)) << "who ends the tale";
}

TEST_F(Stage, ADeathAfterTheLastBossIsNoDefeat) {
    me->nBattleStage = 2;
    Start();
    room->StartWave(1099);
    // The boss is dead before the hero falls. Were this taken for a defeat, the boss would wait to
    // be called and 1099 would be missing from the waves.
    KillAll();
    Die();
    Dice::Battle().Answer({1});
    EXPECT_THAT(Play(16), testing::Contains(1099)); // it comes by itself again
}

TEST_F(Stage, WhatIsSetForNeverOrCalledOffDoesNotCome) {
    Start();
    room->StartWave(1003);
    // -1 means never and 0 means with the next tick. The room stays in 1003 through a back timer
    // of -1, a next wave of -1, and a back timer of 0 that is called off before a tick can see it.
    room->SetVDLStageBackTimer(-1);
    Tick(2);
    room->SetVDLNextWaveTimer(-1, 1004);
    Tick(2);
    room->SetVDLStageBackTimer(0);
    room->InitStageBackTimer();
    Tick(2);
    EXPECT_EQ(room->nWaveIdx(), 1003);
    room->SetVDLStageBackTimer(-1);
    room->SetVDLNextWaveTimer(0, 1004); // "never" stands in nobody's way
    Tick();
    EXPECT_EQ(room->nWaveIdx(), 1004);
}

TEST_F(Stage, NothingComesWhileTheRoomWaits) {
    // The wave does have an airplane to bring, so the empty list shows that the waiting room holds
    // it back.
    AddStep(9999, 1, MISSION_OBJECT::PLANE, 1, 1000);
    Start();
    room->StartWave(9999);
    Tick(2);
    EXPECT_TRUE(Monsters().empty());
}

TEST_F(Stage, StepsAreFoundAndWhatIsMissingIsLogged) {
    mission._data["nWaveIdx1001"]["nIdx1"]->nTotalMakeCnt = 5;
    Start();
    room->StartWave(1001);
    // The key is the mission's name followed by the wave and the step.
    auto step = room->GetWaveObjInfo("Mission-01-00-00-0001-1001-1");
    ASSERT_TRUE(step);
    EXPECT_EQ(step->szStar, "1");
    // The step found is the living one: the kill that follows is entered as a bomber because of
    // this change.
    step->nClass = PLANE_CLASS::BOMBER_DIVE;
    Kill(Monsters().at(0));
    // Five in total less the one killed; those still flying count as remaining.
    EXPECT_EQ(room->GetMakeObjTotalRemainCnt(*step), 4);
    EXPECT_EQ(room->GetRecord(7)->killRecord->nBomber, 1);

    log.clear();
    // Each lookup must find nothing, or the || would skip the ones after it and their lines would
    // be missing from the log.
    EXPECT_FALSE(room->GetNPCInfo({1001, 1, 9, 2}) || room->GetNPCInfo({1001, 2, 0, 2}) || room->GetMakeObjz(5, 1));
    EXPECT_FALSE(room->GetWaveInfo(5) || room->GetWaveInfo(100));
    using testing::StartsWith;
    EXPECT_THAT(log, ElementsAre("Wrong Objectidx 10010001009", "Wrong ObjKey : nIdx2", "GetMakeObjz fail",
                                 StartsWith("GetMakeObjz() Wrong WaveKey"), StartsWith("GetWaveInfo() Wrong WaveKey")));
}

TEST_F(Stage, SubscribersHearOfWavesAndPlayers) {
    Start();
    std::string heard;
    auto nFirst = room->WaveChangeHandler.Add([&](auto&, int32_t nWave) { heard += Format("a{0} ", nWave); });
    room->WaveChangeHandler.Add([&](auto&, int32_t nWave) { heard += Format("b{0} ", nWave); });
    room->UserCountChangeHandler.Add([&](auto&, auto*, bool bIsAdded, auto& pilot) {
        heard += !pilot ? "over" : bIsAdded ? "in " : "out ";
    });
    room->StartWave(1002);
    // Add returns a number by which this one subscriber can be taken out; b goes on hearing the
    // waves.
    room->WaveChangeHandler.Remove(nFirst);
    auto other = Make<_MissionPCInfo>();
    room->AddPC(other);
    room->DelPC(other, false);
    room->StartWave(100);
    Tick(9);
    // A room that closes calls the player handlers with a null pilot, so a subscriber has to check
    // for that before using it.
    EXPECT_EQ(heard, "a1002 b1002 in out b100 over");
}

TEST_F(Stage, TheHostTellsOfWhatEndsTheProgram) {
    host.SetExceptionHandler([](auto& e) { std::cerr << "heard: " << e.what(); });
    // An exception that leaves a thread ends the program, so this runs in a child process of the
    // test, and what the handler writes to the error stream is matched there.
    EXPECT_DEATH(std::thread([] { throw std::runtime_error("lost"); }).join(), "heard: lost");
}

TEST_F(Stage, ALostMissionEndsTheRoom) {
    Ptr<_BattleEndSync> end;
    host.m_fnOnMissionEnd = [&](auto& sync) { end = sync; };
    Start();
    Request<CM_K7_Req_MissionClose>();
    EXPECT_EQ(room->nWaveIdx(), 999);
    EXPECT_FALSE(service.Last<SM_VD_Msg_FieldBossStart>());
    // Eight ticks are 4008 ms: after seven the end has not been reported, and with the eighth it
    // is and the room is gone.
    Tick(7);
    EXPECT_FALSE(end);
    Tick();
    ASSERT_TRUE(end);
    EXPECT_EQ(end->nEndWaveIdx, 999);
    EXPECT_EQ(host.GetMissionRoom(), nullptr);
}

TEST_F(Stage, WhatPlayersSayIsHeardInTheRoom) {
    me->szNickName = "Wick";
    auto say = [&] { Request<CM_K7_Req_BattleChat>([](auto& msg) { msg.szChat = "::userdie is a word"; }); };
    // There is no room yet, so these words are dropped and not kept for later: one message is
    // expected in the end, not two.
    say(); // to nobody
    Start();
    say();
    auto heard = service.All<SM_K7_Req_BattleChat>();
    ASSERT_EQ(heard.size(), 1);
    EXPECT_EQ(heard[0]->szNickName, "Wick");
    EXPECT_EQ(heard[0]->nPilotIdx, 7);
    // The text passes unchanged, and the "::" at its start does not make it a command.
    EXPECT_EQ(heard[0]->szChat, "::userdie is a word");
    EXPECT_FALSE(me->isDie());
}

TEST_F(Stage, ANewBattleCopyKeepsItsPlace) {
    Start();
    auto other = Make<_MissionPCInfo>(*me);
    other->nPilotIdx = 8;
    // Pilot 8 stands second in the room with stage 50. If the refreshed hero were put at the end,
    // pilot 8 would be first and the room would answer 50.
    other->nBattleStage = 50;
    room->AddPC(other);
    auto copy = Make<_MissionPCInfo>(*me);
    copy->nBattleStage = 2;
    Request<SM_K7_Msg_MissionUserRefresh>([&](auto& msg) { msg.missionPCInfo = copy; });
    // Found by the same pilot number, the new copy replaces the old object, so pointers to the old
    // one no longer lead to the hero in the room.
    EXPECT_EQ(room->GetPC(7), copy);
    EXPECT_EQ(room->GetNowbattleStage(), 2); // the stage of the first player
    EXPECT_EQ(copy->nMaxHP, 1000);
}
