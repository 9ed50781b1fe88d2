/*
 * Checks the set of equipment that a player wears. Levels belong to the slot: a thing takes them
 * on when it is put in and loses them when it is taken out. Slots for items and slots for skills
 * are two groups, created and reset separately, while older places such as WEAPON_GUN hold their
 * thing under rules of their own. Each test gets a fresh, empty set and one thing of each kind
 * from the fixture.
 */
#include "core/record_forms.h"
#include "records/equipment.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace _Preset;
using testing::ElementsAre;
using Pos = ITEM_EQUIPPOS;

namespace {
struct Equipment : testing::Test {
    // Init() is needed for the starting values, such as level 1.
    template <class T> static Ptr<T> New() {
        auto thing = Make<T>();
        thing->Init();
        return thing;
    }
    // Init() leaves the count at 0, and with that the item would not be usable: equippedGun()
    // would answer null.
    Equipment() { item->nCnt = 1; }
    const Ptr<_EquippedItem> set = Make<_EquippedItem>();
    const Ptr<_ItemInfo> item = New<_ItemInfo>();
    const Ptr<_SkillItemInfo> skill = New<_SkillItemInfo>();
    const Ptr<_PlaneItemInfo> plane = New<_PlaneItemInfo>();
    const Ptr<_MercenaryItemInfo> mercenary = New<_MercenaryItemInfo>();
};
}

TEST_F(Equipment, LevelsBelongToTheSlots) {
    auto slot = set->GetEquipSlot(Pos::WEAPON01);
    slot->nUpgrade = 7;
    slot->nBuildUp = 3;
    // Add() writes the slot's 7 and 3 onto the item. Remove() sets the item back to 1 and 0, but
    // leaves the slot alone.
    ASSERT_TRUE(set->Add(Pos::WEAPON01, item));
    EXPECT_EQ(item->nUpgrade, 7);
    EXPECT_EQ(item->nBuildUp, 3);
    set->Remove(Pos::WEAPON01);
    EXPECT_EQ(item->nUpgrade, 1);
    EXPECT_EQ(item->nBuildUp, 0);
    EXPECT_EQ(slot->nUpgrade, 7);

    ASSERT_TRUE(set->Add(Pos::SKILL2, skill));
    // Raising the slot raises the skill in it at the same time: 1 + 2 = 3.
    set->GetSkillSlot(Pos::SKILL2)->IncUpgrade(2);
    EXPECT_EQ(skill->nUpgrade, 3);

    // Clearing takes everything off and keeps the levels.
    set->Clear();
    EXPECT_TRUE(set->ToList().empty());
    EXPECT_EQ(skill->nUpgrade, 1);
    EXPECT_EQ(set->GetSkillSlot(Pos::SKILL2)->nUpgrade, 3);
    EXPECT_EQ(set->GetEquipSlot(Pos::WEAPON01)->nUpgrade, 7);
}

TEST_F(Equipment, SlotsAppearWhenAskedForAndNowhereElse) {
    EXPECT_FALSE(set->GetEquipSlot(Pos::UNKNOWN));
    // SKILL1 belongs to the other group. The question is answered with null and creates nothing,
    // so the map is still null afterwards.
    EXPECT_FALSE(set->GetEquipSlot(Pos::SKILL1));
    EXPECT_TRUE(set->dicEquipItemSlot.isNull());
    // One valid question creates all ten slots, beginning with WEAPON01 and not with the one asked
    // for.
    EXPECT_TRUE(set->GetEquipSlot(Pos::HELMET));
    EXPECT_EQ(set->dicEquipItemSlot.size(), 10u);
    EXPECT_EQ(set->dicEquipItemSlot.begin()->key, Pos::WEAPON01);
}

TEST_F(Equipment, NewSlotsForgetLevelsAndWhatTheyHeld) {
    set->slotRing()->nUpgrade = set->slotGuardian()->nUpgrade = 7;
    set->Add(Pos::RING, item);
    // Replaces the item slots only. The guardian's slot is one of the skill slots and keeps its 7
    // until InitSkillSlot().
    set->InitEquipSlot();
    EXPECT_EQ(set->dicEquipItemSlot.size(), 10u);
    EXPECT_EQ(set->slotRing()->nUpgrade, 1);
    // An empty slot has no item whose state it could give, and answers ERROR.
    EXPECT_EQ(set->slotRing()->nState(), ITEM_STATE::ERROR);
    EXPECT_EQ(set->slotGuardian()->nUpgrade, 7);
    set->InitSkillSlot();
    EXPECT_EQ(set->slotGuardian()->nUpgrade, 1);
}

TEST_F(Equipment, EachPositionTakesItsKind) {
    struct {
        Pos pos;
        Ptr<_BaseItemInfo> thing;
        bool bFits;
    } cases[] = {
        {Pos::AIRPLANE, plane, true},        {Pos::AIRPLANE, item, false},   {Pos::CHARACTER, plane, false},
        {Pos::WEAPON01, skill, false},       {Pos::GUARDIAN, skill, true},   {Pos::GUARDIAN, item, false},
        {Pos::MERCENARY2, mercenary, true},  {Pos::MERCENARY1, item, false}, {Pos::WEAPON_GUN, item, true},
        {Pos::WEAPON_GUN, mercenary, false}, {Pos::HELMET, nullptr, false},
    };
    // All cases go into the same set, and what fits stays there for the checks below. Another
    // fitting case would change those lists.
    for (auto& c : cases) EXPECT_EQ(set->Add(c.pos, c.thing), c.bFits) << int(c.pos);

    EXPECT_EQ(set->equippedCharacter(), plane);
    EXPECT_EQ(set->GetWorn(Pos::GUARDIAN), skill);
    EXPECT_FALSE(set->ContainsKey(Pos::MERCENARY1));
    // Ordered by kind, not by when it was added: the skill went in before the mercenary and comes
    // last.
    EXPECT_THAT(set->ToList(), ElementsAre(plane, item, mercenary, skill));

    // An older place keeps what it has, and answers only for what is usable.
    EXPECT_TRUE(set->Add(Pos::WEAPON_GUN, New<_ItemInfo>()));
    EXPECT_EQ(set->equippedGun(), item);
    // The gun is used up but still in its place; only the question for a usable one gets null.
    item->nCnt = 0;
    EXPECT_FALSE(set->equippedGun());
    set->Remove(Pos::WEAPON_GUN);
    set->Remove(Pos::MERCENARY2);
    EXPECT_THAT(set->ToList(), ElementsAre(plane, skill));
}

TEST_F(Equipment, SlotsNeedBuildingUpEveryTenLevels) {
    // Due on reaching a multiple of ten that has not been built up yet: 20 with a build-up of 10
    // needs it, 19 with 10 doesn't.
    struct {
        int32_t nUpgrade, nBuildUp;
        bool bNeeded;
    } cases[] = {{9, 0, false}, {10, 0, true}, {10, 10, false}, {19, 10, false}, {20, 10, true}};
    auto slot = set->GetEquipSlot(Pos::BOOTS);
    for (auto& c : cases) {
        slot->nUpgrade = c.nUpgrade;
        slot->nBuildUp = c.nBuildUp;
        EXPECT_EQ(slot->bIsNeedBuildUp(), c.bNeeded) << c.nUpgrade << ' ' << c.nBuildUp;
    }
}

TEST_F(Equipment, ACopySharesWhatIsWorn) {
    set->Add(Pos::WEAPON_GUN, item);
    // The copy has places of its own but points to the same items. Taking one off here doesn't
    // undress the original, while a new level shows in both.
    auto copy = Make<_EquippedItem>(*set);
    copy->Remove(Pos::WEAPON_GUN);
    EXPECT_EQ(set->equippedGun(), item);
    copy->Add(Pos::WEAPON_GUN, item);
    copy->equippedGun()->nUpgrade = 9;
    EXPECT_EQ(item->nUpgrade, 9);
}

TEST_F(Equipment, ASlotIsStoredWithItsItemAndWithoutTheItemsNumbers) {
    auto slot = _VDLEquipSlot::Create();
    EXPECT_EQ(record::ToJson(*slot),
              R"({"pi":0,"ep":0,"rt":0,"et":0,"nUpgrade":1,"nBuildUp":0,"equippedItem":null,"nPromotion":0})");
    // With nothing in the slot there is no number to give, hence -1.
    EXPECT_EQ(slot->nInfoIdx(), -1);
}
