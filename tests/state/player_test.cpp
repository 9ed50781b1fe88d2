// Heroes: how they are made, what they wear, how they grow.
#include "core/codes.h"
#include "hero.h"
#include "records/combat_messages.h"
#include "records/hero_messages.h"
#include "records/item_messages.h"
#include "records/notices.h"
#include "tables/shop.h"

using Pos = ITEM_EQUIPPOS;

// Follows a hero from creation through equipment, experience, stages and mercenaries to the dots
// that show what can be improved. Most tests make a hero, change records, rows, money or the clock
// directly, and then call the method that reacts. Results are read from pcinfo, the state being
// played, from missionpcinfo, which fights use, and from the messages caught by ears. The power of
// things comes from the quality rows of Hero: base values for quality and slot level, option
// values for extra options.
class Player : public Hero {};

TEST_F(Player, NewHeroes) {
    // Three letters and nine letters, one outside each end of the allowed 4 to 8. A refusal must
    // not log anybody in.
    EXPECT_EQ(my.MakeNewLocalCharacter("Ada", 0), ERRCODE::MAKEPILOT_FAIL_NICKNAME_LEN);
    EXPECT_EQ(my.MakeNewLocalCharacter("Ada Lovel", 0), ERRCODE::MAKEPILOT_FAIL_NICKNAME_LEN);
    EXPECT_FALSE(my.bIsLogin);
    // Each new hero replaces pcinfo, so the key has to be carried over into _id every time.
    my.pcinfo->szLoginKey = "key";
    for (int32_t nClass : {0, 1, 2}) {
        MakeHero(nClass);
        auto& hero = *my.pcinfo;
        EXPECT_EQ(hero.nPilotIdx, -1 - nClass); // until the service gives a real one
        EXPECT_EQ(hero.equippedPlaneItem()->nInfoIdx, 41 + nClass);
        EXPECT_EQ(hero.equippedPlaneItem()->nEquipPos, Pos::AIRPLANE);
        EXPECT_EQ(hero._id, "key");
        EXPECT_EQ(my.GetCharacterClass(), VDL_CHARACTER_CLASS(nClass));
        EXPECT_EQ(my.nLevel(), 1);
        EXPECT_EQ(my.nBattleStage(), 1);
        // The wizard's default list names one thing, the others' lists two.
        EXPECT_EQ(my.itemdic.size(), nClass == 2 ? 2 : 3); // nothing of the hero before
        EXPECT_EQ(hero.equippedWeapon1()->nInfoIdx, nClass == 2 ? nWizardSword : nSword);
        // The fight's copy is ready as soon as the hero is made, without another call.
        EXPECT_GT(_MissionLib::ItemCalc_VDL::GetAtk(my.missionpcinfo->dicEquipped), 0);
        // Files this hero in the save before the next one takes his place.
        my.TryGetSaveData();
    }
    auto hero = my.pcinfo;
    // The name is long enough, so the refusal is about the hero who exists already. It comes
    // before pcinfo is touched.
    EXPECT_EQ(my.MakeNewLocalCharacter("Ada4", 0), ERRCODE::MAKEPILOT_FAIL_ALREADY_MAKE);
    EXPECT_EQ(my.pcinfo, hero);
}

TEST_F(Player, OpponentsAreSilentPlayers) {
    // Open from stage 1, so that the opponent's mercenary has a skill that the tables know.
    auto& skill = tables.Add<SkillInfo>(60);
    skill.nOpenAtBattleStage = 1;
    MakeHero();
    Dice::SeedAll(5);
    UserData opponent;
    // A name of three letters would be too short for a real hero; opponents aren't held to that
    // rule.
    opponent.MakeDummyCharacter("Bob", 2, 77, 20, 50);
    EXPECT_EQ(opponent.pcinfo->equippedWeapon1()->nInfoIdx, nWizardSword);
    EXPECT_EQ(opponent.pcinfo->equippedWeapon1()->nUpgrade, opponent.pcinfo->slotWeapon1()->nUpgrade);
    EXPECT_EQ(opponent.pcinfo->equippedMercenary1()->nEquipPos, Pos::MERCENARY1);
    // The opponent shares _::req with the player, so whatever he sent would be heard here.
    EXPECT_TRUE(ears.heard.empty());
    EXPECT_EQ(my.nPilotIdx(), -1);
}

TEST_F(Player, LevelsBelongToSlots) {
    MakeHero();
    Slot(Pos::WEAPON01)->nUpgrade = 7;
    auto old = my.pcinfo->equippedWeapon1(), sword = Add(nSword, 5);
    ItemList changed;
    // Four refusals: an id that isn't in the bag, a place for skills, a place for another kind of
    // thing, and a weapon of another class. None of them may add to changed.
    EXPECT_EQ(my.EquipItem(99, Pos::WEAPON01, changed), ERRCODE::ITEMEQUIP_FAIL);
    EXPECT_EQ(my.EquipItem(sword->nDBIdx, Pos::SKILL1, changed), ERRCODE::ITEMEQUIP_FAIL_EQUIPPOS);
    EXPECT_EQ(my.EquipItem(sword->nDBIdx, Pos::HELMET, changed), ERRCODE::ITEMEQUIP_FAIL_EQUIPPOS);
    EXPECT_EQ(my.EquipItem(Add(nWizardSword)->nDBIdx, Pos::WEAPON01, changed), ERRCODE::ITEMEQUIP_FAIL_PLANECLASS);
    EXPECT_TRUE(changed.empty());
    EXPECT_EQ(my.EquipItem(sword->nDBIdx, Pos::WEAPON01, changed), ERRCODE::SUCCESS);
    // EquipItem only collects what has changed. This call sends the one refresh and brings
    // missionpcinfo up to date.
    my.OnEquipChange(changed);
    EXPECT_EQ(sword->nUpgrade, 7);
    EXPECT_EQ(ItemData(sword).nUpgrade(), 7);
    // Taken off, the old sword loses the slot's 7 and is back at 1.
    EXPECT_EQ(old->nUpgrade, 1);
    EXPECT_EQ(old->nEquipPos, Pos::NOT_EQUIPPED);
    EXPECT_EQ(ears.Count<SM_K7_Msg_ItemRefresh>(), 1);
    EXPECT_EQ(my.missionpcinfo->equippedWeapon1(), sword);
    // Half of quality 5, 50 / 2 = 25, then 70 for slot level 7 and 10 for level 1.
    EXPECT_EQ(my.GetItemOptPowerSum(IDX_ITEMSUBOPT::VDLOPT_ATK), 25 + 70 + 10);
}

TEST_F(Player, ThingsSayWhereTheyAreWorn) {
    MakeHero();
    auto first = my.pcinfo->equippedHelmet(), second = Add(nHelmet), third = Add(nHelmet);
    // Three helmets now claim a place, two of them the same. nEquipPos on the things decides, and
    // SettingEquipment fills the slots from it.
    second->nEquipPos = Pos::HELMET;
    third->nEquipPos = Pos::GLOVES;
    ItemList changed;
    my.SettingEquipment(changed);
    EXPECT_EQ(my.pcinfo->equippedHelmet(), second); // the later one
    EXPECT_EQ(first->nEquipPos, Pos::NOT_EQUIPPED);
    EXPECT_EQ(third->nEquipPos, Pos::NOT_EQUIPPED); // a helmet is no glove
    // Only things whose place was altered are reported; the second helmet keeps the place it
    // claimed and isn't among them.
    EXPECT_THAT(changed, ElementsAre(Ptr<_BaseItemInfo>(first), Ptr<_BaseItemInfo>(third)));
}

TEST_F(Player, SetsGiveABonusForEachPiece) {
    auto& set = tables.Add<SetItemInfo>(4);
    set.szItemInfoIdxz = "101,102";
    set.szItemSubOptInfoIdxz = "5";
    set.szItemSubOptUpgradez = "3";
    tables.Prepare();
    // Set after tables.Prepare(), so that these values hold whatever it does to the globals.
    SetBag(10);
    GlobalValue::nMaxNickNameLen = 8;
    GlobalValue::szDefaultItem_Warrior = "101,102";
    MakeHero();
    auto worn = my.pcinfo->GetSetItemInfo(4);
    ASSERT_TRUE(worn);
    // The new hero wears both pieces from his default list. Two pieces give one bonus, the only
    // one the row names.
    EXPECT_EQ(worn->nSetCnt(), 2);
    ASSERT_EQ(worn->SubOptz.size(), 1);
    EXPECT_EQ(worn->SubOptz[0]->nOptIdx, 5);
    EXPECT_EQ(worn->SubOptz[0]->nOptVal, 3);
}

TEST_F(Player, BetterThingsAreOfferedThenPutOn) {
    MakeHero();
    Add(nSword, 1); // no better
    EXPECT_EQ(ears.Count<SM_VD_Msg_RecommendEquipItem>(), 0);
    auto good = Add(nSword, 5), best = Add(nSword, 6), used = Add(nSword, 7);
    // Each of the three beats the worn sword of quality 1, so each is offered, although only one
    // can be put on.
    EXPECT_EQ(ears.Count<SM_VD_Msg_RecommendEquipItem>(), 3);
    EXPECT_TRUE(my.IsFastEquipNoti());
    // The best offer is gone before its time comes, so the choice has to fall back to quality 6.
    my.UseItemCnt(used, 1);
    clock.Advance(4);
    my.CheckRecommendAutoEquipWait();
    // After 4 seconds it is too early; after 6 the sword is put on without being asked for.
    EXPECT_NE(my.pcinfo->equippedWeapon1(), best);
    clock.Advance(2);
    my.CheckRecommendAutoEquipWait();
    EXPECT_EQ(my.pcinfo->equippedWeapon1(), best);
    EXPECT_FALSE(my.IsFastEquipNoti());

    // The worn sword is now worth 60 + 2 × 8 = 76. In a fight only the quality is halved: 60 / 2 +
    // 16 = 46 against 80 / 2 = 40 for the new one, so both measures have to agree before a sword
    // is offered.
    tables.Edit<ItemQualityValueInfo>(6)->nOptValue = 8;
    for (int i = 0; i < 2; ++i) best->AddSubOpt(42, 0);
    Add(nSword, 8); // worth 80, not 76, but in the light of a lamp only 40, not 46
    EXPECT_FALSE(my.IsFastEquipNoti()) << "it would make him weaker";
}

TEST_F(Player, LevelUp) {
    MakeHero();
    my.AddExp(1000, true); // one level at a time; what is left over is lost
    // Level 1 needs 50. nExp stops at exactly that sum, and the other 950 are gone.
    EXPECT_EQ(std::tuple(my.nLevel(), my.pcinfo->nExp, my.pcinfo->nLvExp), std::tuple(2, 50, 0));
    my.AddExp(99, true);
    EXPECT_EQ(my.nLevel(), 2);
    my.AddExp(1, true);
    EXPECT_EQ(std::tuple(my.nLevel(), my.pcinfo->nExp, my.pcinfo->nLvExp), std::tuple(3, 150, 0));
    EXPECT_EQ(ears.Count<SM_VD_Msg_LevelUp>(), 2);
    my.AddExp(1000, false);
    // Without the flag one call may climb several levels: 50 for level 3 and 100 for level 4 lead
    // to 5, which has no row, and there it ends.
    EXPECT_EQ(my.nLevel(), 5);
}

TEST_F(Player, ASumWorthManyLevelsIsPaidInFull) {
    MakeHero();
    my.AddExpOfManyLevels(50 + 100 + 7);
    // 50 and 100 pay for two levels, and the 7 left over count towards the third. The total stays
    // whole, unlike with AddExp.
    EXPECT_EQ(std::tuple(my.nLevel(), my.pcinfo->nExp, my.pcinfo->nLvExp), std::tuple(3, 157, 7));
    EXPECT_EQ(ears.Count<SM_VD_Msg_LevelUp>(), 2);
    my.AddExpOfManyLevels(1'000'000'000); // more than there are levels
    // The climb must end where the rows do, yet the full sum is still added to the total: 157 +
    // 1'000'000'000.
    EXPECT_EQ(my.pcinfo->nExp, 1'000'000'157);
}

TEST_F(Player, StagesOpenFeatures) {
    // The feature at position 19, opened by stage 5, is what brings the first mercenary.
    for (auto [nStage, nPos] : {std::pair(3, 37), {5, 19}}) {
        auto& feature = tables.Add<SystemOpenRewardInfo>(nStage);
        feature.nStage = nStage;
        feature.nUINotiPosEnum = nPos;
    }
    tables.Add<ItemInfo>(17022).bIsCntCombine = true;
    // Skill 60 opens free at stage 3, 61 opens there but costs cash, and 62 with stage 0 doesn't
    // open by stages at all.
    for (auto [nIdx, nStage, nPrice] : {std::tuple(60, 3, 0), {61, 3, 5}, {62, 0, 0}}) {
        auto& skill = tables.Add<SkillInfo>(nIdx);
        skill.nOpenAtBattleStage = nStage;
        skill.nUnlockCashPrice = nPrice;
        skill.nUIGroupIdx = nIdx - 60;
    }
    GlobalValue::nHPPotionDefaultCnt = 4;
    MakeHero();
    my.OnBattleStageChange(3);
    // Reporting the same stage again must not give the potions twice: 4, not 8.
    my.OnBattleStageChange(3);
    EXPECT_EQ(my.GetItemCnt(17022), 4);
    EXPECT_EQ(my.GetHPPotionAutoUseHPCfg(), 30);
    EXPECT_EQ(my.pcinfo->equippedSkill1()->nInfoIdx, 60);
    EXPECT_EQ(my.TryGetSkillData(60).nUpgrade(), 1);
    EXPECT_EQ(my.TryGetSkillData(61).nUpgrade(), 0); // to be bought first
    EXPECT_FALSE(my.TryGetSkillData(61).isEquipped());
    EXPECT_FALSE(my.TryGetSkillData(62));
    EXPECT_EQ(my.GetMercenaryCnt(), 0);
    EXPECT_FALSE(K7DAzi::Util::IsSystemOpen(VDL_UINOTI_POS::MERCENARY));

    my.OnBattleStageChange(6); // a jump past the stage must not cost the first mercenary
    EXPECT_EQ(my.pcinfo->equippedMercenary1()->nInfoIdx, nMercenary);
    my.OnBattleStageChange(10);
    // Going on to stage 10 passes the feature again but brings no second one.
    EXPECT_EQ(my.GetMercenaryCnt(), 1);
    EXPECT_EQ(ears.Count<SM_VD_Msg_MercenaryOpen>(), 1);
    EXPECT_EQ(ears.Count<SM_VD_Msg_SytemOpenNoti>(), 1);
    EXPECT_EQ(ears.Count<SM_K7_Msg_SimpleNoti>(), 1); // stage 10 asks for a review
}

TEST_F(Player, TheFirstMercenaryAlsoComesToWhoeverTookAnother) {
    auto& feature = tables.Add<SystemOpenRewardInfo>(5);
    feature.nStage = 5;
    feature.nUINotiPosEnum = 19;
    MakeHero();
    my.AddMercenary(100002);
    // The first place is taken before the stage brings its own mercenary.
    EXPECT_EQ(my.EquipMercenary(100002, Pos::MERCENARY1), ERRCODE::SUCCESS);
    my.OnBattleStageChange(5);
    EXPECT_EQ(my.GetMercenaryCnt(), 2);
    EXPECT_EQ(my.pcinfo->equippedMercenary1()->nInfoIdx, 100002) << "nobody is sent away for him";

    my.mercenaryDic.erase(nMercenary); // as in an older save
    // The gift depends on whether he is in mercenaryDic, not on whether the stage is new.
    my.OnBattleStageChange(5);
    EXPECT_EQ(my.GetMercenaryCnt(), 2) << "also where the stage only repeats";
}

TEST_F(Player, MercenarySlots) {
    MakeHero();
    auto& price = tables.Add<VDLMercenarySlotInfo>(0);
    price.nCashPrice = 50;
    price.nSaleCashPrice = 30;
    my.AddMercenaryPiece(100002, 5);
    // Pieces alone make a record but no mercenary who could be sent out. The 5 are kept when he
    // does join.
    EXPECT_EQ(my.EquipMercenary(100002, Pos::MERCENARY1), ERRCODE::ITEM_INVAILD); // pieces only
    auto mercenary = my.AddMercenary(100002);
    EXPECT_EQ(mercenary.nPieceCnt(), 5);
    my.AddMercenary(nMercenary);
    // The sale price holds while the free hour from nMercenarySlotFreeSec runs.
    EXPECT_EQ(my.GetMercenarySlotExtendCashPrice(), 30);
    // There is only one place so far, so the second doesn't exist for anybody.
    EXPECT_EQ(my.EquipMercenary(100002, Pos::MERCENARY2), ERRCODE::ITEMEQUIP_FAIL_EQUIPPOS);
    EXPECT_EQ(my.EquipMercenary(100002, Pos::MERCENARY1), ERRCODE::SUCCESS);
    // Whoever holds the place is put down without being asked, and NOT_EQUIPPED empties it.
    EXPECT_EQ(my.EquipMercenary(nMercenary, Pos::MERCENARY1), ERRCODE::SUCCESS);
    EXPECT_FALSE(mercenary.isEquipped());
    EXPECT_EQ(my.EquipMercenary(nMercenary, Pos::NOT_EQUIPPED), ERRCODE::SUCCESS);
    EXPECT_FALSE(my.pcinfo->equippedMercenary1());

    clock.Advance(3600);
    // At exactly 3600 seconds the hour is over, and with it both the place and the sale.
    EXPECT_EQ(my.GetMercenarySlotCnt(), 0);
    EXPECT_EQ(my.GetMercenarySlotExtendCashPrice(), 50);
    // Earlier messages would spoil the count below.
    ears.heard.clear();
    EXPECT_TRUE(my.MercenarySlotExtend());
    EXPECT_EQ(my.pcinfo->equippedMercenary1()->nInfoIdx, 100002); // the first that has nothing to do
    EXPECT_EQ(ears.Count<SM_VD_Msg_MercenaryOpen>(), 1) << "he comes at once, whoever sold the place";
    EXPECT_TRUE(my.MercenarySlotExtend());
    EXPECT_TRUE(my.MercenarySlotExtend());
    // Three places are the most that can be bought.
    EXPECT_FALSE(my.MercenarySlotExtend());
}

TEST_F(Player, Mercenaries) {
    for (auto [nLevel, nPrice] : {std::pair(1, 10), {2, 20}, {3, 30}})
        tables.Add<MercenarySkillLevelUpInfo>(nLevel).nGhemPrice = nPrice;
    auto record = Make<_MercenaryItemInfo>();
    record->nInfoIdx = nMercenary;
    record->nUpgrade = 1;
    record->nSkillUpgradez = {3, 0, 1}; // as older saves have it
    my.UpdateMercenary(record);
    auto mercenary = my.TryGetMercenaryData(nMercenary);
    // UpdateMercenary mends the record in place: 0 becomes 1, and a fourth entry of -1 marks a
    // skill he doesn't have, as nSkillCnt is 3.
    EXPECT_THAT(record->nSkillUpgradez, ElementsAre(3, 1, 1, -1));
    EXPECT_EQ(mercenary.skillDataz()[0].bIsOpen4Mercenary(), true);
    EXPECT_EQ(mercenary.skillDataz()[1].bIsOpen4Mercenary(), false);
    my.pcinfo->nGhem = 1'000'000'000;
    // The mercenary reads this same record, so writing to it here shows in his answers at once.
    record->nLevel = 2;
    EXPECT_TRUE(mercenary.IsSkillUpgradeNoti(1));
    EXPECT_FALSE(mercenary.IsSkillUpgradeNoti(3)); // it has three skills, however rich the player is
    // Only the first skill had been raised: 10 from level 1 to 2 and 20 from 2 to 3. The price in
    // row 3 was never paid.
    EXPECT_EQ(mercenary.SkillUpgradeInit(), 30);   // what it had cost
    EXPECT_THAT(record->nSkillUpgradez, ElementsAre(1, 1, 1, -1));

    mercenary.SetLevel(4, true);
    record->nExp = 240;
    EXPECT_EQ(mercenary.AddExp(100), true);
    // 240 + 100 passes the 300 that end level 4. He rises by one level, and the 40 beyond are
    // lost.
    EXPECT_EQ(std::pair(record->nLevel, record->nExp), std::pair(5, int64_t{300}));
    // One item and one more for each full ten levels: 9 gives 1, 10 gives 2, 25 gives 3.
    for (auto [nLevel, nCnt] : {std::pair(9, 1), {10, 2}, {25, 3}}) {
        record->nLevel = nLevel;
        EXPECT_EQ(mercenary.nNeedExpUpItemCnt(), nCnt);
    }
    auto& star = tables.Add<MercenaryUpgradeInfo>(2);
    star.nNeedPieceCnt = 50;
    star.nNeedLevel = 20;
    // The loop above left him at level 25, past the 20 needed, so only the pieces decide: 49 are
    // too few, 50 enough.
    record->nPieceCnt = 49;
    EXPECT_FALSE(mercenary.IsUpgradeAble());
    record->nPieceCnt = 50;
    EXPECT_TRUE(mercenary.IsUpgradeAble());
}

TEST_F(Player, DotsAreForWhatHeCanPay) {
    MakeHero();
    auto& offer = ForgingDataMgr::Instance().forgingz()[0];
    offer.itemData = ItemData::Create(nHelmet, 1);
    offer.itemData.itemInfo->nQuality = 20;
    offer.itemData.itemInfo->nGrade = 1;
    offer.nPriceType = POST_TYPE::CASH;
    // One more than he has, while the other currency added next would cover the price easily.
    offer.nPrice = my.pcinfo->nCash + 1;
    my.AddItem(17005, 0, 0, offer.nPrice + 1);
    EXPECT_FALSE(ForgingDataMgr::Instance().IsNoti()) << "filings don't buy what costs amber";
    ++my.pcinfo->nCash;
    EXPECT_TRUE(ForgingDataMgr::Instance().IsNoti());

    tables.Add<ItemInfo>(Int(ITEMIDX::MERCENARY_EXPUP)) = *Infoz<ItemInfo>(nStone);
    GlobalValue::nMercenaryExpUpItemGhem = 100;
    my.pcinfo->nLevel = 20;
    auto mercenary = my.AddMercenary(nMercenary);
    // At level 10 one step takes 1 + 10 / 10 = 2 items.
    mercenary.mercenaryInfo->nLevel = 10;
    my.pcinfo->nGhem = 100;
    my.AddItem(Int(ITEMIDX::MERCENARY_EXPUP), 0, 0, 1);
    EXPECT_FALSE(mercenary.IsLevelUpNoti()) << "it takes two";
    my.AddItem(Int(ITEMIDX::MERCENARY_EXPUP), 0, 0, 1);
    EXPECT_TRUE(mercenary.IsLevelUpNoti());
    // 100 were enough for both items together, so the price is for the step and not for each item;
    // one less puts the dot out.
    my.pcinfo->nGhem = 99;
    EXPECT_FALSE(mercenary.IsLevelUpNoti());
}

TEST_F(Player, SlotsThatCanBeImproved) {
    auto& price = tables.Add<EquipSlotUpgradePriceInfo>(1);
    price.nUpgradeGhemPrice = 100;
    tables.Add<EquipSlotMinUpgradeSubOptInfo>(2).nCriticalValue = 9;
    MakeHero();
    my.pcinfo->nLevel = 2;
    my.pcinfo->nGhem = 99;
    my.CheckEquipSlotUpgradeAble();
    EXPECT_FALSE(my.IsEquipSlotUpgradeAble(Pos::HELMET));
    my.pcinfo->nGhem = 100;
    // The check runs again after the money has changed, and only then is the answer read.
    my.CheckEquipSlotUpgradeAble();
    EXPECT_TRUE(my.IsEquipSlotUpgradeAble(Pos::HELMET));
    EXPECT_FALSE(my.IsEquipSlotUpgradeAble(Pos::HEALSTONE));

    // All nine together; nothing can be worn in the tenth, so it doesn't hold the others back.
    for (auto& [code, bit, pos] : VDL_ITEM_TYPE::posz) Slot(pos)->nUpgrade = 27;
    Slot(Pos::BELT)->nUpgrade = 30;
    // The lowest of the nine is 27, which counts as the full ten below it: 20, found in row 2.
    EXPECT_EQ(my.GetEquipSlotMinUpgradeSubOption().nMinUpgrade, 20);
    EXPECT_EQ(my.GetEquipSlotMinUpgradeSubOption().nCriticalValue, 9);
    auto next = my.GetNextEquipSlotMinUpgradeSubOption(); // which the table lacks
    // The next goal is 30, and only the belt is there. Goal and count are still given without a
    // row; just the value is 0.
    EXPECT_EQ(std::tuple(next.nMinUpgrade, next.nSlotCnt, next.nCriticalValue), std::tuple(30, 1, 0));
    // 246, the nine slots alone. A level in the tenth would show here.
    EXPECT_EQ(my.GetNowGoalCnt(Int(VDL_QUEST_TYPE::EQUIPSLOTUPGRADESUM)), 8 * 27 + 30);
    EXPECT_EQ(my.GetNowGoalCnt(Int(VDL_QUEST_TYPE::JEWELMAXLEVEL)), 0);
}
