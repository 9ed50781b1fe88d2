// Dungeons, shared bosses and the arena: into them, out of them, and what they bring.
#include "battle.h"
#include "battle_rules/boss_fight.h"
#include "tables/airplanes.h"

// Each test adds the waves it needs to the field of Battle. Dungeon 1 begins at wave 101000, the
// bosses 2, 3 and 4 at 202000, 203000 and 204000, the arena at 301000; whoever leaves is back at
// 1000.
class Contents : public Battle {
protected:
    Ptr<_MissionPCInfo> Other(int64_t nPilotIdx) const {
        auto other = Make<_MissionPCInfo>(*me);
        other->nPilotIdx = nPilotIdx;
        // The equipment is held by pointer. A copy of its own keeps what is put on the hero later
        // from turning up on the other pilot.
        other->dicEquipped = Make<_EquippedItem>(*me->dicEquipped);
        return other;
    }
    // nTotalDmg is what the boss has suffered before the hero comes: with 1000 life and 250 it
    // starts at 750.
    void StartBoss(int32_t nBoss, int64_t nTotalDmg = 0, List<Ptr<_VDL_DungeonPCInfo>> others = {},
                   int32_t nWorldBoss = 3) {
        Request<CM_VD_Req_StartBossDungeon>([&](auto& msg) {
            msg.nBossDungeonIdx = nBoss;
            msg.nWorldBossNpcIdx = nWorldBoss;
            msg.nBossTotalDmg = nTotalDmg;
            msg.dungeonPCInfoz = others;
        });
    }
    std::vector<int32_t> LivingBosses() const {
        std::vector<int32_t> life;
        for (auto& monster : Monsters()) life.push_back(monster->nNowHP);
        return life;
    }
};

TEST_F(Contents, ADungeonRunsUntilItsClockEndsIt) {
    auto& clockStep = AddStep(101000, 1, MISSION_OBJECT::TIMER, 10, 101001);
    clockStep.szSubKeyOption = "DGT,101001,101002";
    clockStep.nTotalMakeCnt = 0;
    AddStep(101000, 2, MISSION_OBJECT::PLANE, 1, 101001).szSubKeyOption = "DGM";
    AddStep(101001, 1, MISSION_OBJECT::PLANE, 1, 101002).szSubKeyOption = "DGM";
    AddStep(101002, 1, MISSION_OBJECT::PLANE, 1, 101001).szSubKeyOption = "DGB";
    auto& dungeon = tables.Add<DungeonInfo>(1);
    // The x is no item number and adds nothing to the rewards.
    dungeon.szRewardItemInfoIdxz = "17002,x";
    dungeon.szRewardPercent = "100";
    tables.Add<ItemInfo>(17002).bIsCntCombine = true;
    GlobalValue::nDungeon1NpcPowerStageTerm = 1; // the monsters rise with each round, as far as there are stages
    Ptr<_VDL_DungeonCurrentRecord> result;
    host.VDLDungeonResultHandler.Add([&](auto&, int32_t nDungeonIdx, auto& record) {
        EXPECT_EQ(nDungeonIdx, 1);
        // Fails on a second call: one run may report only one result.
        EXPECT_FALSE(result);
        result = record;
    });
    Start();
    me->nNowHP = 10;
    Request<CM_VD_Req_StartDungeon>([](auto& msg) { msg.nDungeonIdx = 1; });
    EXPECT_EQ(me->nNowHP, 1000);
    EXPECT_EQ(my.GetVDLCurrentBattleMode(), VDL_BATTLE_MODE::DUNGEON_1);
    EXPECT_EQ(my.GetRemainMissionTimerSec(), 10);
    std::vector<int32_t> life;
    for (int i = 0; i < 6; ++i) {
        life.push_back(Monsters().at(0)->nMaxHP);
        KillAll();
        // Cleared before the tick and not after it, since the tick brings the next wave, whose
        // message Monsters needs.
        service.messages.clear();
        Tick();
    }
    // Wave 101000 opens the run, then 101001 and the boss of 101002 take turns: 100, then 100,
    // 200, 100, 200, 100.
    EXPECT_THAT(life, ElementsAre(100, 100, 200, 100, 200, 100));
    // Six ticks took 3.006 of the 10 seconds, so about 7 are left.
    EXPECT_LT(my.GetRemainMissionTimerSec(), 8); // one clock for all waves

    room->AddPotionUseStack(7, 1);
    me->nNowHP = 500;
    EXPECT_TRUE(room->AddPotionUseStack(7, 1));
    // With the six before, these make 22 ticks or 11.022 seconds, which is past the end of the
    // clock.
    Tick(16);
    // The potion heals 0.02 of 1000 life, which is 20.
    EXPECT_EQ(me->nNowHP, 520); // potions work here, too
    ASSERT_TRUE(result);
    const auto nDamage = result->nTotalAttackDemage;
    ASSERT_FALSE(Monsters().empty());
    KillAll(); // in the seconds before the way back
    EXPECT_EQ(result->nTotalAttackDemage, nDamage);
    // The monster killed after the end is the seventh and is not counted. The six items of the six
    // kills share one entry, because the item has bIsCntCombine.
    EXPECT_EQ(result->nKillCnt, 6);
    EXPECT_EQ(result->rewardz.size(), 1);
    EXPECT_EQ(result->rewardz[0]->nCnt, 6);
    EXPECT_EQ(result->nStage, 4);
    Request<CM_VD_Req_ClosePVP>(); // and the player is in a hurry
    Tick();
    EXPECT_EQ(room->nWaveIdx(), 1000);
    EXPECT_EQ(room->GetNowbattleStage(), 1);
    Request<CM_VD_Req_StartDungeon>([](auto& msg) { msg.nDungeonIdx = 1; });
    // result still points to the room's own record, so the new start shows in it without another
    // call of the handler.
    EXPECT_EQ(result->nStage, 0); // a new run begins at the top
}

TEST_F(Contents, ABlessingThatWasPaidForMakesBlowsHarder) {
    AddStep(101000, 1, MISSION_OBJECT::PLANE, 1, 101000).szSubKeyOption = "DGM";
    Start();
    Request<CM_VD_Req_StartDungeon>([](auto& msg) { msg.nDungeonIdx = 1; });
    tables.Add<SkillInfo>(201).nSkillWeightIdx = 1;
    tables.Add<SkillWeightInfo>(1).fAtkWeight = 0.01f;
    auto skill = Make<_SkillItemInfo>();
    skill->Init();
    skill->nInfoIdx = 201;
    skill->nUpgrade = 1;
    me->dicEquipped->Add(Pos::SKILL1, skill);
    auto monster = Monsters().at(0);
    // More than the 100 it comes with: the four blows below take 50, 10, 100 and 20, and it must
    // outlive them.
    monster->nNowHP = 1000;
    // The rolls are laid down anew for each blow, so that two blows differ by the blessing alone.
    // A weapon's blow gets three of them, a skill's two.
    auto blow = [&] {
        Dice::Battle().Answer({10000, 0, 10000});
        return Hit(MyKey(), monster)->nDmg;
    };
    auto skillBlow = [&] {
        Dice::Battle().Answer({0, 10000});
        return Hit(MyKey(), monster, Pos::SKILL1)->nDmg;
    };
    EXPECT_EQ(blow(), 50);
    EXPECT_EQ(skillBlow(), 10);
    // Five levels double both kinds of blow: 50 becomes 100, and 10 becomes 20.
    for (int i = 0; i < 5; ++i) EXPECT_TRUE(my.IncDungeonAttackBuffLevel());
    EXPECT_EQ(blow(), 100);
    EXPECT_EQ(skillBlow(), 20);
}

TEST_F(Contents, AClockThatRanOutStaysAtZeroUntilTheHeroIsBack) {
    AddStep(101000, 1, MISSION_OBJECT::TIMER, 10, 101000).szSubKeyOption = "DGT";
    AddStep(101000, 2, MISSION_OBJECT::PLANE, 1, 101000);
    Start();
    Request<CM_VD_Req_StartDungeon>([](auto& msg) { msg.nDungeonIdx = 1; });
    std::vector<int32_t> seconds;
    // Each value is read before its tick, so the first is the full 10. The bound of 100 ends the
    // loop even if the hero never comes back.
    for (int i = 0; i < 100 && room->nWaveIdx() == 101000; ++i, Tick()) seconds.push_back(room->GetRemainTimerSec());
    EXPECT_EQ(room->nWaveIdx(), 1000);
    EXPECT_EQ(seconds.at(0), 10);
    // Equal neighbours are allowed, a rise is not: a clock that began again at 10 while the hero
    // waits would fail here.
    EXPECT_TRUE(std::ranges::is_sorted(seconds, std::greater()));
}

TEST_F(Contents, ABeatenBossCountsForWhoeverLeavesAtOnce) {
    std::vector<int32_t> stages;
    host.m_fnOnBattleStageChange = [&](auto&, int32_t nStage) { stages.push_back(nStage); };
    AddStep(101000, 1, MISSION_OBJECT::PLANE, 1, 101001);
    Start();
    room->StartWave(1099);
    KillAll();
    // No tick lies between the boss's death and this request, so stage 2 has to be counted without
    // one.
    Request<CM_VD_Req_StartDungeon>([](auto& msg) { msg.nDungeonIdx = 1; });
    EXPECT_THAT(stages, ElementsAre(1, 2));
    Request<CM_VD_Req_ClosePVP>();
    Tick();
    EXPECT_EQ(room->GetNowbattleStage(), 2);
}

TEST_F(Contents, TheWorldBossIsAsTheWebHasIt) {
    auto& boss = tables.Add<WorldBossNpcInfo>(3);
    // One number serves twice, as the boss's nBossInfoIdx and as the key of the row it leads to.
    tables.Add<AirplaneInfo>(boss.nBossInfoIdx = 1103);
    boss.nOpenBattleStage = 2;
    boss.nMaxHP = 1000;
    boss.nRewardType0 = Int(POST_TYPE::GHEM);
    boss.nRewardCnt0 = 500;
    AddStep(203000, 1, MISSION_OBJECT::PLANE, 1, 203000).szSubKeyOption = "BDB";
    Start();
    List<Ptr<_VDL_DungeonPCInfo>> others;
    // 0 makes an entry without a pilot, and 7 is the hero himself.
    for (int64_t nPilotIdx : {0, 7, 11, 12, 13, 14}) {
        others.push_back(Make<_VDL_DungeonPCInfo>());
        if (nPilotIdx) others.back()->missionPCInfo = Other(nPilotIdx);
    }
    StartBoss(3, 250, others);
    auto monster = Monsters().at(0);
    EXPECT_EQ(monster->nObjectIdx, 1103); // the boss of this fight
    EXPECT_EQ(monster->nNowHP, 750);
    // The hero and three others: the empty entry and the second 7 are passed over, and one of 11
    // to 14 finds no place.
    EXPECT_EQ(room->RoomInfo()->MissionPCInfoz.size(), 4);

    // Companions come in late, and again after each death.
    auto companion = room->GetPC(11);
    EXPECT_TRUE(companion->isDie());
    for (int i = 0; i < 2; ++i) {
        // Nine ticks are 4.509 seconds and too few; with five more it is 7.014, and the companion
        // is there.
        Tick(9);
        EXPECT_TRUE(companion->isDie());
        Tick(5);
        EXPECT_FALSE(companion->isDie());
        // Life is set by hand, so the room has to be told of the death as well.
        companion->nNowHP = 0;
        room->OnUserDie(companion, nullptr);
    }

    Dice::Battle().Answer({10000, 0, 10000});
    Hit(MyKey(), monster);
    EXPECT_EQ(monster->nNowHP, 700);
    Tick(11);
    // The report names the hero's own 50, not the 250 with which the fight began.
    EXPECT_EQ(service.reports.back(), std::pair(3, int64_t{50}));
    auto& helper = tables.Add<MercenaryInfo>(100163);
    // Set before Hire, whose message brings it to the host. The blow that took 50 now takes 100,
    // from 700 to 600.
    helper.fWorldBossAtkBonus = 2;
    Hire(helper);
    Dice::Battle().Answer({10000, 0, 10000});
    Hit(MyKey(), monster);
    EXPECT_EQ(monster->nNowHP, 600);

    Link::BossFight fight{1000, 1200, {{Other(11), 900}, {nullptr, 80}, {me, 50}}, true};
    service.messages.clear();
    service.onBossFight(fight);
    // The same news twice must bring one result only.
    service.onBossFight(fight);
    int32_t nHP, nMaxHP;
    EXPECT_TRUE(host.GetBossDungeonBossRemainHP(nHP, nMaxHP));
    EXPECT_EQ(nHP, 0);
    EXPECT_EQ(nMaxHP, 1000);
    auto results = service.All<SM_VD_Req_DungeonResult>();
    ASSERT_EQ(results.size(), 1);
    EXPECT_EQ(results[0]->rewardz[0]->nCnt, 500);
    EXPECT_EQ(service.Last<SM_VD_Req_DungeonTopRank>()->nMyRank, 3);
    // The second in the ranking has no pilot but keeps the place, which leaves the hero third.
    EXPECT_EQ(service.Last<SM_VD_Msg_BossDungeonLiveInfo>()->liveRankz[1]->nRanking, 2);
    Tick(10);
    EXPECT_EQ(room->nWaveIdx(), 1000);
    EXPECT_EQ(room->RoomInfo()->MissionPCInfoz.size(), 1);
    service.onBossFight(fight); // too late
    EXPECT_EQ(room->nWaveIdx(), 1000);
}

TEST_F(Contents, ALateAnswerAboutABossIsNotTakenForTheNext) {
    AddStep(203000, 1, MISSION_OBJECT::PLANE, 1, 203000).szSubKeyOption = "BDB";
    Start();
    StartBoss(3);
    Tick(11);
    // A copy, since the next report would overwrite the one in the service. It belongs to the
    // first fight and is called during the second.
    const auto late = service.onBossFight;
    room->GoBackNow();
    Tick();
    StartBoss(3, 0, {}, 4);
    late({1000, 1000, {}, true});
    EXPECT_TRUE(service.All<SM_VD_Req_DungeonResult>().empty());
    EXPECT_EQ(room->nWaveIdx(), 203000);
}

TEST_F(Contents, TheLastBlowsCountForWhoeverLeaves) {
    auto& step = AddStep(203000, 1, MISSION_OBJECT::PLANE, 1, 203000);
    step.szSubKeyOption = "BDB";
    step.nMaxHP = 1000;
    Start();
    StartBoss(3);
    Dice::Battle().Answer({10000, 0, 10000});
    Hit(MyKey(), Monsters().at(0));
    // No tick has passed since the blow, so its 50 are not reported yet; leaving has to send them,
    // and just once.
    room->GoBackNow();
    Tick();
    EXPECT_THAT(service.reports, ElementsAre(std::pair(3, int64_t{50})));
    Tick(11);
    EXPECT_THAT(service.reports, testing::SizeIs(1)) << "on the road";
}

TEST_F(Contents, AWorldBossWithoutARowIsStillOne) {
    auto& step = AddStep(203000, 1, MISSION_OBJECT::PLANE, 1, 203000);
    step.szSubKeyOption = "BDB";
    step.nMaxHP = 1000;
    Start();
    // StartBoss would fill in a world boss number; here it is left out, and the 1000 life come
    // from the step.
    Request<CM_VD_Req_StartBossDungeon>([](auto& msg) {
        msg.nBossDungeonIdx = 3;
        msg.nBossTotalDmg = 250;
    });
    EXPECT_THAT(LivingBosses(), ElementsAre(750));
    Tick(11);
    EXPECT_NE(service.reports.back().first, Link::kTimeBoss);
}

TEST_F(Contents, NoRunBeginsInAnother) {
    Start();
    auto companion = Make<_VDL_DungeonPCInfo>();
    companion->missionPCInfo = Other(11);
    StartBoss(4, 0, {companion});
    // A mark: a record begun anew would not hold 77, so the check below shows that none of the
    // three attempts touched the run.
    room->m_currentDungeonRecord->nTotalAttackDemage = 77;
    StartBoss(4);
    EXPECT_EQ(service.Last<SM_VD_Req_StartBossDungeon>()->nErrCode, ERRCODE::BOSSDUNGEONSTART_FAIL);
    room->StartDungeon(1);
    room->StartPVP(Other(99));
    EXPECT_EQ(room->nWaveIdx(), 204000);
    EXPECT_EQ(room->m_currentDungeonRecord->nTotalAttackDemage, 77);
    room->GoBackNow();
    Tick();
    EXPECT_EQ(room->RoomInfo()->MissionPCInfoz.size(), 1);
}

TEST_F(Contents, MonstersStayThoseOfAHeroWithoutANumber) {
    me->nPilotIdx = my.pcinfo->nPilotIdx = -1;
    // AddStep gave the wave three in all. With nine, one that was killed can come again.
    mission._data["nWaveIdx1001"]["nIdx1"]->nTotalMakeCnt = 9;
    Start();
    room->StartPVP(Other(99));
    room->GoBackNow();
    Tick();
    room->StartWave(1001);
    auto monster = Monsters().at(0);
    EXPECT_EQ(monster->nAIMaster, -1);
    EXPECT_EQ(room->RoomInfo()->nMainAIMaster, -1);
    Kill(monster);
    // A wrong master set by hand, which the monster's return has to replace with the hero's -1.
    monster->nAIMaster = 5;
    Tick(21);
    EXPECT_TRUE(monster->IsAlive()); // again
    EXPECT_EQ(monster->nAIMaster, -1);
}

TEST_F(Contents, OfTheTimeBossesOneStands) {
    for (auto [nStep, nHP] : {std::pair(3, 2000), {2, 500}, {1, 1000}}) { // the odd ones, in their order
        auto& step = AddStep(202000, nStep, MISSION_OBJECT::PLANE, 1, 202000);
        step.szSubKeyOption = "BDB";
        step.nMaxHP = nHP;
    }
    Start();
    // Of the steps only 1 and 3 stand, one after the other, though they were added the other way
    // round; the 500 of step 2 never show.
    StartBoss(2);
    EXPECT_THAT(LivingBosses(), ElementsAre(1000));
    Tick(11);
    EXPECT_EQ(service.reports.back(), std::pair(Link::kTimeBoss, int64_t{0}));
    // The damage of all players goes through the bosses in turn. 999 leaves the first of them 1
    // life; 1000 ends it and brings in the second with its full 2000.
    service.onBossFight({3000, 999});
    EXPECT_THAT(LivingBosses(), ElementsAre(1));
    service.messages.clear();
    service.onBossFight({3000, 1000});
    EXPECT_THAT(LivingBosses(), ElementsAre(2000));
    // A blow of 0 against step 1 is how the game learns that the first boss is gone.
    auto gone = service.Last<SM_K7_Req_Hit>()->listDmgInfo[0];
    EXPECT_EQ(gone->nDmg, 0);
    EXPECT_EQ(gone->toKey->nMissionStepIdx(), 1);
    service.onBossFight({3000, 5000}); // more than all of them have
    EXPECT_TRUE(LivingBosses().empty());
}

TEST_F(Contents, TheArena) {
    auto& clockStep = AddStep(301000, 1, MISSION_OBJECT::TIMER, 10, 0);
    clockStep.szSubKeyOption = "PVPT";
    clockStep.nTotalMakeCnt = 0;
    Start();
    auto fight = [&] {
        Request<CM_VD_Req_StartPVP>([&](auto& msg) {
            msg.rankPCInfo = Make<_PVPRankPCInfo>();
            msg.rankPCInfo->pcinfo = Make<_PCSimpleInfo>(*Other(99));
        });
        auto enemy = room->GetPC(99);
        EXPECT_TRUE(enemy->isDie());
        // The enemy comes in as late as a companion does. These 7.014 seconds already run on the
        // arena's clock of 10.
        Tick(14);
        EXPECT_FALSE(enemy->isDie());
        return enemy;
    };
    auto enemy = fight();
    EXPECT_TRUE(my.IsVDLPVPMode());
    my.pvpSaveData->nAttackBuffLevel = 5; // bought: twice the power
    Dice::Battle().Answer({10000, 0, 10000, 10000});
    enemy->nNowDef = 0;
    auto damage = Hit(MyKey(), Make<_MissionObjKey>(*enemy));
    EXPECT_EQ(damage->nDmg, 100);
    // The blow was struck with WEAPON01 but is booked under CHARACTER.
    EXPECT_EQ(room->m_currendPVPRecord->nMyAtkz.get(Pos::CHARACTER), 100);
    EXPECT_FALSE(room->AddPotionUseStack(7, 1));
    auto struck = [&] {
        Dice::Battle().Answer({10000, 0, 10000});
        return Hit(Make<_MissionObjKey>(*enemy), MyKey())->nDmg;
    };
    // Struck once without the potion and once with it, under the same rolls, so the two can be
    // compared.
    auto nBefore = struck();
    my.potionSaveData->nAtkBuffPotionEndEpoch = Clock::Utc().seconds + 60;
    EXPECT_EQ(struck(), nBefore) << "what the hero drinks strengthens nobody else";
    enemy->nNowHP = 1;
    while (!enemy->isDie()) Hit(MyKey(), Make<_MissionObjKey>(*enemy));
    // The enemy fell first, so the hero's own death must not turn the victory into a defeat.
    me->nNowHP = 0; // by the enemy's mercenaries
    room->OnUserDie(me, enemy);
    Tick(10);
    EXPECT_EQ(service.nWon, 1);
    EXPECT_EQ(service.nLost, 0); // and the clock has run out meanwhile, too
    EXPECT_EQ(room->nWaveIdx(), 1000);
    EXPECT_EQ(room->GetPC(99), nullptr);

    fight();
    // With the 14 ticks in fight this makes 10.521 seconds. Both still live when the clock runs
    // out, and that counts as lost.
    Tick(7);
    EXPECT_EQ(service.nLost, 1);
}
