// Things, money, and what the tables say of them.
#include "core/codes.h"
#include "hero.h"
#include "state/older_user_data.h"
#include "tables/events.h"
#include "texts/growth.h"

// Checks the bag, the purse and the values worked out from table rows. Things are reached in two
// ways: through the player, who finds, adds and uses them by id or by table number, and through
// ItemData, which wraps one record and reads the tables for its level, options and power. Tests
// change a record or a row directly and then ask again, so the answers must follow the present
// state of both.
class Items : public Hero {};

TEST_F(Items, Stacks) {
    MakeHero();
    my.itemRefreshRepo.clear();
    SetBag(0);
    EXPECT_TRUE(my.AddItem(nStone, 1, 1, 3)); // joins its stack, for which there is always room
    // The 23 are the 20 from nDefaultMaterial_Upgrade that a new hero gets and the 3 added here.
    EXPECT_EQ(my.GetItemCnt(nStone), 23);
    EXPECT_FALSE(my.AddItem(17005, 1, 1, 1));
    EXPECT_FALSE(my.AddItem(12345, 1, 1, 1, {}, false));
    // Only the stones were noted for refresh; the two refused adds leave no trace.
    EXPECT_EQ(my.itemRefreshRepo.size(), 1);

    SetBag(4);
    EXPECT_TRUE(my.AddItem(nSword, 1, 1, 3)); // room for one is enough to begin with
    // The hero's first sword and these three. Going over the limit within one call is allowed, as
    // only the start is checked.
    EXPECT_EQ(my.GetItemCnt(nSword), 4);

    // A copy under another id makes a second stack of the same kind, 3 + 4 = 7 in all.
    Ptr<_ItemInfo> first = Add(17024), second = Make<_ItemInfo>(*first);
    second->nDBIdx = 999;
    first->nCnt = 3;
    second->nCnt = 4;
    my.itemdic[999] = second;
    // Asking for more than there is must take nothing, not even a part.
    EXPECT_FALSE(my.UseItemCntByInfoIdx(17024, 8));
    EXPECT_EQ(my.GetItemCnt(17024), 7);
    EXPECT_TRUE(my.UseItemCntByInfoIdx(17024, 5));
    // The 5 come from both stacks: the first gives all its 3, the second gives 2 of its 4.
    EXPECT_EQ(std::pair(first->nCnt, second->nCnt), std::pair(0, 2));
    EXPECT_FALSE(my.UseItemCnt(second, -1));

    auto sword = my.TryGetItemByInfoIdx(nSword).itemInfo;
    EXPECT_TRUE(my.UseItemCnt(sword, 1));
    // The last one used takes the record out of the dictionary. The pointer held here still shows
    // the state it was left in.
    EXPECT_FALSE(my.TryGetItemData(sword->nDBIdx));
    EXPECT_EQ(sword->nState, ITEM_STATE::USE_DEL);
}

TEST_F(Items, Numbers) {
    // Beyond 32 bits, so an id cut short anywhere would show. The counter's present value is
    // handed out first and raised afterwards.
    my.pcinfo->nItemUniqIdxInc = 5'000'000'000;
    EXPECT_EQ(Add(nSword)->nDBIdx, 5'000'000'000);
    EXPECT_EQ(Add(nSword)->nDBIdx, 5'000'000'001);
    EXPECT_EQ(my.MakePostUniqIdx(), 100'000'000'000'000'001);
    EXPECT_EQ(my.MakePostUniqIdx(), 100'000'000'000'000'002);
}

TEST_F(Items, Money) {
    MakeHero();
    auto event = Make<_EventBoost>();
    event->commonInfo = Make<_EventCommonInfo>();
    event->commonInfo->nEventType = EVENT_SCHEDULE_TYPE::BOOST;
    event->commonInfo->nEventState = EVENT_SCHEDULE_STATE::RUN;
    event->commonInfo->eventSchedule = Make<_EventSchedule>();
    event->commonInfo->eventSchedule->EndDT = Calendar(2030, 1, 1);
    event->fGhem = 2;
    data.eventlistdata.Update({event});
    my.AddMercenary(nMercenary);
    my.EquipMercenary(nMercenary, ITEM_EQUIPPOS::MERCENARY1);
    my.AddGhem(100, true);
    // 100 × 2 from the event × 1.5 from the mercenary. Without the flag the next 100 stay 100.
    EXPECT_EQ(my.nGhem(), 300);
    my.AddGhem(100, false);
    EXPECT_EQ(my.nGhem(), 400);
    // 400 more than this would overflow, so the sum is refused and the purse stays as it was.
    my.AddGhem(std::numeric_limits<int64_t>::max(), false);
    EXPECT_EQ(my.nGhem(), 400);
    my.AddExpApplyBoost(135, false, true);
    // 135 × 1.5 = 202.5, and the fraction is dropped.
    EXPECT_EQ(my.pcinfo->nExp, 202);

    for (auto [nGrade, nPoint] : {std::pair(1, 10), {2, 11}}) tables.Add<VIPRewardInfo>(nGrade).nNeedPoint = nPoint;
    my.AddCash(20);
    EXPECT_FALSE(my.UseCash(21));
    EXPECT_FALSE(my.UseCash(-5));
    EXPECT_TRUE(my.UseCash(10));
    // Spending 10 reaches the 10 points of grade 1 but not the 11 of grade 2. Getting 20 and
    // failing to spend 21 therefore earned nothing.
    EXPECT_EQ(std::tuple(my.nCash(), my.nVIPGrade(), my.notiFlagData->bIsVIPNoti), std::tuple(10, 1, true));
}

TEST_F(Items, WhatAnAirplaneCarriesKeepsItsOwnLevel) {
    using enum ITEM_EQUIPPOS;
    MakeHero();
    auto gun = Add(nSword, 5), helmet = Add(nHelmet, 5);
    for (auto item : {gun, helmet}) {
        item->nUpgrade = 9;
        tables.Edit<ItemInfo>(item->nInfoIdx)->nMaxUpgrade = 9;
    }
    gun->nEquipPos = WEAPON_GUN;
    EXPECT_EQ(ItemData(gun).nUpgrade(), 9);
    // The gun is already at the maximum set above, so there is nothing left to recommend for it.
    EXPECT_NE(my.older->RecommendUpgradeItem().itemInfo, gun);
    my.pcinfo->dicEquipped->GetEquipSlot(HELMET)->nUpgrade = 4;
    helmet->nEquipPos = HELMET;
    // The helmet's own field still says 9; once it is worn, the level is read from its slot. The
    // gun above kept its own.
    EXPECT_EQ(ItemData(helmet).nUpgrade(), 4) << "the slot's";
}

TEST_F(Items, WhatTheTablesSay) {
    MakeHero();
    auto item = Add(nSword, 5);
    ItemData sword(item);
    ItemData::Option option;
    item->nUpgrade = 3;
    tables.Edit<ItemTypeWeightInfo>(11)->fMainOptWeight = 1.5f;
    for (auto [nLevel, nBase] : {std::pair(5, 5), {3, 3}, {1, 1}})
        tables.Edit<ItemQualityValueInfo>(nLevel)->nBaseValue = nBase;
    EXPECT_TRUE(sword.TryGetMainOption(option));
    // Half the quality's value, 5 × 1.5 / 2 = 3.75, then 3 × 1.5 = 4.5 for the upgrade and 1 × 1.5
    // = 1.5 for level 1. Each is rounded by itself with ties going to the even number: 4, 4 and 2.
    EXPECT_EQ(option.nValue, 4 + 4 + 2);
    // The worn sword has quality 1: 1 × 1.5 / 2 = 0.75, rounded to 1.
    EXPECT_EQ(sword.DiffEquippedItemPower(), 4 - 1);

    for (auto [nBase, nMaterial] : {std::pair(38, 5), {6, 0}}) { // pure powers 57 and 9
        tables.Edit<ItemQualityValueInfo>(5)->nBaseValue = nBase;
        EXPECT_EQ(sword.GetDisassembleMaterialCnt(), nMaterial);
    }
    SetText(Say::WarriorsWeapon, "Warrior's weapon ({0})");
    SetText(Say::ForEverybody, "Anybody's");
    EXPECT_EQ(sword.szClassName(), "Anybody's");
    // Type 0 picks the warrior's text, and {0} is filled with the grade's name, text 9.
    tables.Edit<ItemInfo>(nSword)->nItemEquipType = 0;
    SetText(9, "rare");
    tables.Edit<ItemGradeInfo>(1)->nNameIdx = 9;
    EXPECT_EQ(sword.szClassName(), "Warrior's weapon (rare)");

    // Options come by chance, each but once.
    auto& grade = *tables.Edit<ItemGradeInfo>(1);
    grade.nOptCnt = 6;
    for (int32_t nOption = 1; nOption <= 6; ++nOption) {
        auto& row = tables.Add<ItemSubOptInfo>(nOption);
        row.nIsUse = 1;
        row.nTargetType = nOption == 6 ? Int(VDL_ITEM_BIT::HELMET) : -1;
    }
    sword.SetRandomOption();
    std::set<int32_t> options;
    for (auto& o : item->SubOptz) options.insert(o->nOptIdx);
    // A set swallows repeats, so a size of 4 needs four different options. Six were asked for, but
    // option 6 is for helmets only.
    EXPECT_EQ(options.size(), 4);
    EXPECT_FALSE(options.contains(6));

    auto reward = ItemData::Create(_EventRewardInfo(POST_TYPE::CASH, 0, 300));
    EXPECT_EQ(std::tuple(reward.nInfoIdx(), reward.nCnt(), reward.nUpgrade()), std::tuple(14074, 300, 1));
    EXPECT_EQ(my.pcinfo->dicEquipped->dicEquipItemSlot.size(), 10); // looking at a reward makes no slot
    // A bare _BaseItemInfo is no kind of thing that can be wrapped, so the result counts as false;
    // an _ItemInfo converts and keeps its id.
    EXPECT_FALSE(BaseItemData::Convert(Make<_BaseItemInfo>()));
    EXPECT_EQ(BaseItemData::Convert(item)->nDBIdx(), item->nDBIdx);
}
