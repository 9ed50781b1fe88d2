// The slot in the save file: a hero who has lived comes back just as they were.
#include "core/record_forms.h"
#include "hero.h"
#include "tables/dungeons.h"
#include "tables/quests.h"

using Pos = ITEM_EQUIPPOS;

// Writes a player to JSON, reads it back and looks for differences. Play drives the player through
// random actions, Write turns the save data into text, and ApplySaveData puts a slot back in place
// of the present hero. One test demands that the text is the same after the round trip; the other
// feeds in a sparse slot and expects defaults, dropped entries and refusals.
class Saves : public Hero {
protected:
    Saves() {
        for (int32_t nDungeon : {1, 2}) tables.Add<DungeonInfo>(nDungeon).nMaxTicketCnt = 2;
        for (int32_t nBoss : {1, 2, 3, 4}) tables.Add<BossDungeonInfo>(nBoss).nTicketPerSchedule = 3;
        auto& quest = tables.Add<VDLDailyQuestInfo>(1);
        // An open quest with a goal of 5 gives the kills in Play something to count.
        quest.bIsUse = true;
        quest.nGoalType = Int(VDL_QUEST_TYPE::NPCKILL);
        quest.nGoalCnt = 5;
        // The mercenaries of Hero all name skill 60, which needs a row before stages can open it.
        auto& skill = tables.Add<SkillInfo>(60);
        skill.nOpenAtBattleStage = 2;
    }
    static std::string Write(UserData& player) { return record::ToJson(*player.TryGetSaveData()); }
};

// Some hundred things that players do, by chance.
static void Play(UserData& my, Dice& dice) {
    ItemList changed;
    // Roll includes both ends, hence size - 1. An empty bag would make that range 0 to -1, so it
    // gives id 0 instead.
    auto thing = [&] {
        return my.itemdic.empty() ? int64_t{}
                                  : (my.itemdic.begin() + dice.Roll(0, int32_t(my.itemdic.size()) - 1))->key;
    };
    for (int i = 0; i < 300; ++i) {
        // Drawn in each round, also where the action needs no thing. Many actions will fail, which
        // is fine: refused calls must leave a state that can be saved, too.
        auto nId = thing();
        switch (dice.Roll(0, 13)) {
        case 0: my.AddItem(dice.Roll(101, 103), dice.Roll(1, 9), 1, dice.Roll(1, 3)); break;
        case 1: my.AddItem(17002, 0, 0, 5); break;
        case 2: my.EquipItem(nId, dice.Roll(0, 1) ? Pos::WEAPON01 : Pos::HELMET, changed); break;
        case 3: my.UseItemCnt(my.TryGetItemData(nId).itemInfo, 1); break;
        case 4: my.AddExp(dice.Roll(0, 60), true); break;
        case 5: my.OnBattleStageChange(my.nBattleStage() + 1); break;
        case 6: ++my.pcinfo->GetEquipSlot(Pos::WEAPON01)->nUpgrade; break;
        case 7: my.AddMercenaryPiece(100002, 1); break;
        case 8: my.EquipMercenary(my.AddMercenary(100163).nInfoIdx(), Pos::MERCENARY1); break;
        case 9: PostDataMgr::Instance().MakePostBox(1, {Make<_EventRewardInfo>(POST_TYPE::GHEM, 0, 5)}, 9999); break;
        case 10: my.TryGetVDLDungeonPlayData(dice.Roll(1, 2))->UseTicket(); break;
        case 11: my.GetDragonRaidData().UseTicket(); break;
        case 12: _::OnNpcKill(); break;
        case 13: my.UsePVPTicket(); break;
        }
    }
}

TEST_F(Saves, AHeroWhoHasLivedComesBackTheSame) {
    SetBag(1000);
    for (uint64_t nSeed : {1, 2, 3}) {
        Dice dice(nSeed);
        MakeHero();
        // Slots of earlier seeds would come first, and saveSlotz[0] below has to be this hero.
        my._saveFileData->saveSlotz.clear();
        Play(my, dice);
        ItemList changed;
        // Play raises a slot's level behind the player's back, so what is worn is settled before
        // the first writing.
        my.SettingEquipment(changed);
        my.InitStayConnectData(); // which every start does
        auto before = Write(my);
        auto nPower = my.GetVDLTotalPower();
        // Guards against two nearly empty texts that would agree without proving anything.
        EXPECT_GT(before.size(), 5000);

        // Reading from text builds new records, so nothing is shared with the player who is
        // overwritten next.
        auto file = record::FromJson<_VDL_SaveFileData>(before);
        ASSERT_TRUE(my.ApplySaveData(file->saveSlotz[0]));
        // Comparing text also catches entries that come back in another order.
        EXPECT_EQ(Write(my), before);
        EXPECT_EQ(my.GetVDLTotalPower(), nPower);
        // Write has saved the hero twice by now; the second time replaced the slot rather than
        // adding one.
        EXPECT_EQ(my._saveFileData->saveSlotz.size(), 1);
    }
}

TEST_F(Saves, WhatASlotLacksStartsAnew) {
    MakeHero();
    // Set only to be lost: the slot below mentions neither, and what the hero before had must not
    // shine through.
    my.configSaveData->bIsAutoSave = true;
    my.mainRecord->nUseCash = 5;
    // The key "new" is unknown and has to be passed over. Thing 6 is marked as used up, thing 7 is
    // null, and mercenary 5 has no row, so of all these only thing 5000000000 stays.
    auto slot = record::FromJson<_VDL_SaveData>(
        R"({"pc":{"nn":"Old","lv":3,"bs":7,"eq":{"sl":{"111":{"nUpgrade":7}}}},"new":[1,{}],)"
        R"("bdpd":{"4":{"nBastScore":12}},"me":{"5":{"di":5,"ii":5,"ep":91}},)"
        R"("it":{"5000000000":{"di":5000000000,"ii":101,"ep":111,"cn":1},"6":{"di":6,"ii":101,"st":8003},"7":null}})");
    ASSERT_TRUE(my.ApplySaveData(slot));
    EXPECT_EQ(my.pcinfo->szNickName, "Old");
    EXPECT_FALSE(my.IsAutoSave());
    EXPECT_EQ(my.mainRecord->nUseCash, 0);
    EXPECT_EQ(my.nStartBattleStageOnCurrentRun, 7);
    EXPECT_EQ(my.itemdic.size(), 1);      // used up things don't return
    EXPECT_TRUE(my.mercenaryDic.empty()); // nor do those that the tables have lost
    EXPECT_EQ(Slot(Pos::WEAPON01)->nUpgrade, 7);
    EXPECT_EQ(my.GetDragonRaidData().nBastScore(), 12);

    // Without a hero that can be worn by anything, things are put down.
    EXPECT_EQ(my.itemdic.get(5'000'000'000)->nEquipPos, Pos::NOT_EQUIPPED);

    auto hero = my.pcinfo;
    // A slot without a hero and no slot at all are refused before anything changes, so the same
    // hero object is still there.
    EXPECT_FALSE(my.ApplySaveData(Make<_VDL_SaveData>()));
    EXPECT_FALSE(my.ApplySaveData(nullptr));
    EXPECT_EQ(my.pcinfo, hero);
    my._saveFileData->saveSlotz = {Make<_VDL_SaveData>(), nullptr};
    // Neither the empty slot nor the null one belongs to this hero, so his is appended as the
    // third.
    EXPECT_EQ(my.TryGetSaveData()->saveSlotz.size(), 3);
    std::vector<int32_t> bosses;
    for (auto& boss : my._saveFileData->saveSlotz[2]->bossDungeonPlayDataz) bosses.push_back(boss.key);
    // Only boss 4 was in the slot that was read; the entries for 3 and 2 were added by the player,
    // and they come before it.
    EXPECT_THAT(bosses, ElementsAre(3, 2, 4));
}
