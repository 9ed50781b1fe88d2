// Tickets, sweeping and bosses.
#include "content.h"
#include "tables/airplanes.h"
#include "tables/dungeons.h"

class Dungeons : public Content {
protected:
    Dungeons() {
        cave.nTicketChargeSec = 600;
        cave.nClearItemInfoIdx = 17024;
        // Two of the four entries are no numbers. They must be passed over without upsetting the
        // others, so only 17002 and 17005 can be won.
        cave.szRewardItemInfoIdxz = "17002,-,abc,17005";
        cave.szRewardPercent = "100,0";
        for (int32_t nIdx = 1; nIdx <= 4; ++nIdx) {
            auto& row = tables.Add<BossDungeonInfo>(nIdx);
            row.nTicketPerSchedule = 3;
            row.nTicketChargeSec = 600;
            // Three spans with three different separators, of which only the first is in the right
            // form. The parser must drop the other two and keep 1200~1300.
            row.szSchedule = "1200~1300,1800-1900,18~19~20";
        }
    }
    // The row is added before the constructor's body fills it, and after the base class has made
    // the tables.
    DungeonInfo& cave = tables.Add<DungeonInfo>(1);
    DungeonData dungeon{1, nullptr};
};

TEST_F(Dungeons, TicketsComeBackAndCanBeBought) {
    EXPECT_EQ(dungeon.nRemainTicket(), 2); // without a VIP grade
    EXPECT_EQ(dungeon.nRemainTicketFreeChargeSec(), -1);
    dungeon.UseTicket();
    dungeon.UseTicket();
    // One ticket takes 600 seconds. After 700 one of the two is back, and the next is due at 1200,
    // so 500 seconds remain.
    clock.Advance(700);
    EXPECT_EQ(dungeon.nRemainTicket(), 1);
    EXPECT_EQ(dungeon.nRemainTicketFreeChargeSec(), 500);

    // Enough for the three prices, 30 + 60 + 90 = 180, with 29 left over. The next day the price
    // starts at 30 again, one more than is left.
    pc.nCash = 180 + 29;
    for (auto nPrice : {30, 60, 90}) {
        EXPECT_EQ(dungeon.nTicketPrice(), nPrice);
        EXPECT_EQ(dungeon.ReqBuyTicket(), ERRCODE::SUCCESS);
    }
    EXPECT_EQ(dungeon.nRemainTicket(), 4); // more than come back
    EXPECT_EQ(dungeon.ReqBuyTicket(), ERRCODE::FAIL_CASH);
    EXPECT_EQ(dungeon.nBuyTicketCnt(), 3);
    NextDay();
    EXPECT_EQ(dungeon.ReqBuyTicket(), ERRCODE::FAIL_CASH); // 29 of 30
    pc.nCash = 30;
    EXPECT_EQ(dungeon.ReqBuyTicket(), ERRCODE::SUCCESS);
    EXPECT_EQ(pc.nCash, 0);
}

TEST_F(Dungeons, AllTicketsComeBackAtMidnight) {
    // Moves noon to five minutes before midnight. The next ticket would take 600 seconds, but
    // midnight is only 300 away and brings both back at once.
    clock.Advance(12 * 3600 - 300);
    dungeon.UseTicket();
    dungeon.UseTicket();
    EXPECT_EQ(dungeon.nRemainTicketFreeChargeSec(), 300) << "whoever waits for ten minutes might buy one";
    clock.Advance(300);
    EXPECT_EQ(dungeon.nRemainTicket(), 2);
}

TEST_F(Dungeons, SweepingTakesTheClearItemOnlyForRewards) {
    RewardList rewardz;
    my.AddItem(17024, 0, 0, 2);
    EXPECT_EQ(dungeon.UseClearItem(rewardz), ERRCODE::USEDUNGEONCLEARITEM_FAIL_NORECORD);
    dungeon.playData->nBestKill = 3;
    // The clear items already fill the only place in the bag. The refusal must come before an item
    // is used up or a reward listed.
    SetBag(1);
    EXPECT_EQ(dungeon.UseClearItem(rewardz), ERRCODE::FAIL_INVENTORYFULL);
    EXPECT_EQ(dungeon.nRemainClearItemCnt(), 2);
    EXPECT_TRUE(rewardz.empty());
    SetBag(10);
    EXPECT_EQ(dungeon.UseClearItem(rewardz), ERRCODE::SUCCESS);
    EXPECT_EQ(dungeon.nRemainClearItemCnt(), 1);
    // The best result is 3 kills and the first chance is 100 percent, so there are three stones.
    // The second chance is 0, so 17005 comes from the rule that gives each missing reward once.
    EXPECT_EQ(my.GetItemCnt(nStone), 3); // one for each kill
    EXPECT_EQ(my.GetItemCnt(17005), 1);  // what no kill gave comes once
    EXPECT_EQ(rewardz.size(), 2);
    dungeon.UseClearItem(rewardz);
    EXPECT_EQ(dungeon.UseClearItem(rewardz), ERRCODE::USEDUNGEONCLEARITEM_FAIL_NOITEM);
}

TEST_F(Dungeons, BossTickets) {
    auto& raid = my.GetDragonRaidData();
    EXPECT_EQ(raid.nRemainTicket(), 3);
    for (auto nPrice : {30, 40, 50}) {
        EXPECT_EQ(raid.nTicketPrice(), nPrice);
        EXPECT_EQ(raid.ReqBuyTicket(), ERRCODE::SUCCESS);
    }
    NextDay();
    EXPECT_EQ(raid.nTicketPrice(), 30);
    // The three bought tickets stay and the new day adds its three, while the price falls back to
    // 30.
    EXPECT_EQ(raid.nRemainTicket(), 6);

    auto& loot = my.GetLootBossData();
    auto nCash = pc.nCash;
    // This boss sells no tickets while all are there. The price is then -1, which must not reach
    // the hero's cash as a payment.
    EXPECT_EQ(loot.nTicketPrice(), -1);
    EXPECT_EQ(loot.ReqBuyTicket(), ERRCODE::BOSSDUNGEONTICKETBUY_FAIL_FULL);
    EXPECT_EQ(pc.nCash, nCash);
    EXPECT_EQ(loot.nRemainTicket(), 3);
    EXPECT_FALSE(my.UseCash(-1)); // would give money
    EXPECT_FALSE(my.UseGhem(-1));
    loot.UseTicket();
    EXPECT_EQ(loot.nTicketPrice(), 30);
}

TEST_F(Dungeons, HoursOfTheTimeBoss) {
    auto& boss = my.GetTimeBossData();
    EXPECT_TRUE(boss.bIsPlayTime()); // noon
    clock.Advance(3600);
    // It is now exactly 13:00, and the end of the span still counts as play time; a minute later
    // it is over.
    EXPECT_TRUE(boss.bIsPlayTime());
    clock.Advance(60);
    EXPECT_FALSE(boss.bIsPlayTime());
    EXPECT_EQ(BossDungeonData::ParseSchedule("1200~1300,1800-1900,18~19~20").size(), 1);
}

TEST_F(Dungeons, WorldBosses) {
    tables.Add<AirplaneInfo>(7).nAirplaneNameIdx = 10;
    SetText(10, "Hydra");
    for (int32_t nIdx : {1, 2, 3}) {
        auto& row = tables.Add<WorldBossNpcInfo>(nIdx);
        row.nBossInfoIdx = nIdx == 3 ? 8 : 7; // the third is unknown
        // The rows open at stages 50, 40 and 30. The third is left out because its boss is
        // unknown, so boss 2, open from 40, comes first in the list.
        row.nOpenBattleStage = 60 - nIdx * 10;
        row.nMaxBattleStage = nIdx == 1 ? 80 : -1;
        row.nRewardType2 = row.nJoinRewardType0 = -1;
    }
    auto& world = my.GetWorldBossData();
    // Sets the hero's stage and then asks for the state. Boss 1 is there from 50 to 80, both
    // included, so 49 and 81 give CLOSE.
    auto state = [&](int32_t nStage) {
        pc.nBattleStage = nStage;
        return world.GetBossNpc(1)->nState();
    };
    using enum BOSSDUNGEON_BOSS_STATE;
    EXPECT_EQ(world.bossNpcz().size(), 2);
    EXPECT_EQ(world.bossNpcz()[0].nBossIdx(), 2);
    EXPECT_EQ(world.GetBossNpc(1)->szName(), "Hydra");
    EXPECT_EQ(world.GetBossNpc(1)->rewardz().size(), 4);
    EXPECT_EQ(world.GetBossNpc(1)->joinrewardz().size(), 3);
    EXPECT_FALSE(world.GetBossNpc(3));
    EXPECT_EQ(state(49), CLOSE);
    EXPECT_EQ(state(50), ALIVE);
    EXPECT_EQ(state(81), CLOSE);
    world.SetRespawn({{1, -1}});
    EXPECT_EQ(state(80), OPEN);
    // The boss is dead for 600 seconds from now. At 601 it is ALIVE again, without a new call to
    // SetRespawn.
    world.SetRespawn({{1, 600}});
    EXPECT_EQ(state(80), DIE);
    clock.Advance(601);
    EXPECT_EQ(state(80), ALIVE); // no longer open
    EXPECT_TRUE(world.IsNoti());
    // Uses up the three tickets of the day; with none left there is nothing to notify about.
    for (int i = 0; i < 3; ++i) world.UseTicket();
    EXPECT_FALSE(world.IsNoti());
}
