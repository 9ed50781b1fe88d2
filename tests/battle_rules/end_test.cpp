// What the end of a mission brings.
#include "battle.h"
#include "records/events.h"
#include "tables/areas.h"
#include "tables/rewards.h"

// Each test sets the goals and rewards of area, lets a mission end through Finish or the room
// itself, and reads what the host handed to end.
class End : public Battle {
protected:
    End() {
        area.nSuccessGhem = 100;
        area.nSuccessExp = 55;
        area.nFailExp = 5;
        area.nGoalKillCnt = 1;
        area.nGoalTimeSec = 10;
        area.nGoalHPPercent = 60;
        area.szStar4Mission = "3";
        host.m_fnOnMissionEnd = [this](auto& sync) { end = sync; };
    }
    // Each call plays a new mission and jumps to its last wave: 100 is a success, 999 a failure.
    // It returns the hero's reward; the rest is in end, which the next call replaces.
    Ptr<_BattleReward> Finish(int32_t nWave, int32_t nPlayers = 1, double fRoll = 100) {
        Start();
        room->RoomInfo()->bIsSoloPlay = nPlayers == 1;
        // Counts from 1 because the hero is already there: three players mean that 101 and 102
        // join him.
        for (int64_t n = 1; n < nPlayers; ++n) {
            auto other = Make<_MissionPCInfo>();
            other->nPilotIdx = 100 + n;
            room->AddPC(other);
        }
        room->StartWave(nWave);
        Tick(7);
        // Laid down just before the eighth tick, the one that ends the mission, so that no earlier
        // tick can use it up.
        Dice::Battle().Answer({fRoll});
        Tick();
        return end->GetPilotBattleEndReward(7);
    }
    After_AreaInfoz_Origin& area = tables.Add<After_AreaInfoz_Origin>(szMission);
    Ptr<_BattleEndSync> end;
};

TEST_F(End, MorePlayersAndBoostsEarnMore) {
    // Both others add 20 percent: 100 becomes 140 and 55 becomes 77. With a third it is 60
    // percent, so 160 and 88.
    EXPECT_EQ(Finish(100, 3)->nGhem, 140);
    EXPECT_EQ(Finish(100, 3)->nExp, 77);
    EXPECT_EQ(Finish(100, 4)->nGhem, 160);
    EXPECT_EQ(Finish(100, 4)->nExp, 88);
    EXPECT_EQ(Finish(999)->nExp, 5);
    EXPECT_EQ(end->clearRankInfo->StarCnt(), 0);

    area.nSuccessExp = 1000;
    area.nSuccessGhem = 99;
    tables.Edit<ItemInfo>(11)->fEffect_EXP = 1.25f;
    auto reward = Finish(100);
    EXPECT_EQ(reward->nExp, 1250);
    EXPECT_EQ(reward->nBonusExpRatio, 25);
    // A tenth of 99, rounded down.
    EXPECT_EQ(reward->nTax, 9);
    tables.Edit<ItemInfo>(11)->fEffect_EXP = 1.3f;
    // 1.3 in single precision is a little less than 1.3, so the bonus is 29.99 and some percent,
    // and the fraction is cut off.
    EXPECT_EQ(Finish(100)->nBonusExpRatio, 29); // single precision
}

TEST_F(End, StarsForKillsTimeAndLife) {
    Finish(150);
    EXPECT_EQ(end->nEndWaveIdx, 100);
    EXPECT_EQ(end->clearRankInfo->StarCnt(), 3); // nobody was killed
    EXPECT_FALSE(end->clearRankInfo->bKillStar);
    // The mission takes about 4 seconds, too long for a goal of 3. A life goal of 0 brings no star
    // either, so 3 become 1.
    area.nGoalTimeSec = 3;
    area.nGoalHPPercent = 0;
    Finish(100);
    EXPECT_EQ(end->clearRankInfo->StarCnt(), 1);
}

TEST_F(End, AnItemOfADrawnTier) {
    auto& chance = tables.Add<After_RewardProbabilityInfoz>("3")._data["clear"] = Make<RewardProbabilityInfo>();
    chance->fRewardProbability_1 = 0.1f;
    chance->fRewardProbability_3 = 0.2f;
    for (int32_t nTier : {100, 300}) {
        auto& items = tables.Add<After_RewardInfoz>(std::to_string(nTier))._data;
        items.push_back(Make<RewardInfo>());
        items[0]->nItemInfoIdx = nTier;
    }
    // The chances lie end to end: 1 to 10 is the first tier, 11 to 30 the third, and above that
    // there is nothing.
    for (auto [fRoll, nItem] : {std::pair(1, 100), {10, 100}, {11, 300}, {30, 300}, {31, -1}, {100, -1}})
        EXPECT_EQ(Finish(100, 1, fRoll)->nItemInfoIdx(), nItem) << fRoll;
    // A roll of 1 would win an item after a success; a failure brings none.
    EXPECT_EQ(Finish(999, 1, 1)->nItemInfoIdx(), -1);
}

TEST_F(End, WhatTheOlderMissionsDrop) {
    auto& chance = tables.Add<After_RewardProbabilityInfoz>("3")._data["1"] = Make<RewardProbabilityInfo>();
    chance->fRewardProbability_1 = chance->fRewardProbability_2 = 0.5f;
    auto reward = Make<RewardInfo>();
    reward->nItemInfoIdx = 11;
    tables.Add<After_RewardInfoz>("100")._data = {reward};
    GlobalValue::fDropRewardProbability = 0.25f;
    Start();
    auto with = [&](std::initializer_list<double> rolls, auto drop) {
        // Each case begins from the same seed, whatever the one before it has used or left over. 0
        // stands for no item.
        Dice::SeedAll(1);
        Dice::Battle().Answer(rolls);
        auto* item = drop();
        return item ? item->nIdx : 0;
    };
    auto drop = [&] { return room->CalcDropItemPercent("1", 2); };
    // The first roll is out of 10000 against 0.25 times 2, so 5000 still wins. The second picks
    // the tier: up to 50 the first, whose row is there, and 51 the second, whose row 200 is not.
    EXPECT_EQ(with({5000, 50}, drop), 11);
    EXPECT_EQ(with({5001, 50}, drop), 0);
    EXPECT_EQ(with({1, 51}, drop), 0);
    EXPECT_EQ(log.back(), "CalcDropItemPercent Exception\nGetInfozData(After_RewardInfoz, 200) is null");
    auto event = Make<_EventExchange>();
    event->nNeedInfoIdx = 13;
    event->nDropPercent = 3;
    event->nDropMaxPercent = 10;
    (room->m_eventSync = Make<_BattleEventSync>())->eventExchangez = {event};
    // The event is asked first and wins up to 3. With a 4 the usual drop follows, with its own two
    // rolls.
    EXPECT_EQ(with({3}, drop), 13);
    EXPECT_EQ(with({4, 1, 1}, drop), 11);

    GlobalValue::nMissionDropPercent = 40;
    auto star = Make<DropItemPercentInfo>();
    star->nPercent = 30;
    star->szItemStar = "2";
    tables.Add<After_DropItemPercentInfoz>("3")._data = {star};
    tables.Add<After_ItemStarGroupForDropInfoz>("2")._data = {Make<ItemInfo>(*Infoz<ItemInfo>(14))};
    auto old = [&] { return room->CalcDropItemPercent_OLD("3"); };
    // Two rolls must both succeed: up to 40 for a drop at all, up to 30 for the star.
    EXPECT_EQ(with({40, 30}, old), 14);
    EXPECT_EQ(with({41, 30}, old) + with({40, 31}, old), 0);

    area.fRewardProbability_Fix = 0.5f;
    area.fRewardItemInfoIdx = 13;
    auto clear = [&] { return room->CalcClearItemPercent(); };
    EXPECT_EQ(with({50}, clear), 13);
    EXPECT_EQ(with({51}, clear), 0);
}

TEST_F(End, AnEndThatAPlayersGameHasWorkedOut) {
    Start();
    auto theirs = Make<_BattleEndSync>();
    theirs->nEndWaveIdx = 100;
    theirs->clearRankInfo = Make<_MissionClearRankInfo>();
    auto record = theirs->clearRankInfo->missionRecordz[7] = Make<_MissionRecord>();
    room->OnLocalMissionEnd(theirs);
    // The host gets the very object that came in, not one worked out here, and the room takes over
    // the record in it.
    EXPECT_EQ(end, theirs);
    EXPECT_EQ(room->GetRecord(7), record);
    Tick();
    EXPECT_FALSE(host.GetMissionRoom());
}
