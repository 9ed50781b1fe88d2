// A hero's life through requests only.
#include "game.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "records/item_messages.h"

TEST_F(Game, AHeroIsMadeFightsGrowsAndComesBack) {
    EXPECT_THAT(slots, IsEmpty());
    ASSERT_EQ(MakeHero(), ERRCODE::SUCCESS);
    EXPECT_EQ(handler.nSaves, 1);
    EXPECT_GT(my().GetVDLTotalPower(), 0);

    auto nGhem = my().nGhem();
    StartBattle();
    Fight(60);
    EXPECT_GT(my().nGhem(), nGhem);
    EXPECT_GT(my().nLevel(), 1);
    EXPECT_GT(my().nBattleStage(), 1);

    req().ReqVDLItemFastEquip();
    EXPECT_EQ(req().ReqVDLEquipSlotUpgrade(Pos::WEAPON01), ERRCODE::SUCCESS);
    EXPECT_EQ(req().ReqVDLEquipSlotUpgradeAll(), ERRCODE::SUCCESS);
    req().SaveDataWrite();
    auto nPower = my().GetVDLTotalPower(), nLevel = int64_t{my().nLevel()};

    EXPECT_EQ(SignIn(), ERRCODE::SUCCESS);
    ASSERT_THAT(slots, SizeIs(1));
    EXPECT_EQ(req().ReqVDLSelectCharacter(slots[0]), ERRCODE::SUCCESS);
    EXPECT_EQ(my().GetVDLTotalPower(), nPower);
    EXPECT_EQ(my().nLevel(), nLevel);
    EXPECT_THAT(handler.exceptions, IsEmpty());
}
