/*
 * Checks single items and the list that holds items of mixed kinds, all made in memory. Whether an
 * item is usable depends on the time, so that test sets up a ManualClock before it asks. The list
 * files each thing under its kind, and that decides the order in which things come out.
 */
#include "core/clock.h"
#include "core/record_forms.h"
#include "records/items.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace _Preset;
using testing::ElementsAre;

TEST(Items, AFreshOneHasStartingValuesAndOneThatIsReadHasNot) {
    auto item = Make<_ItemInfo>();
    item->Init();
    EXPECT_EQ(record::ToJson(*item), R"({"di":-1,"pi":-1,"ii":-1,"ep":-1,"st":0,"rt":0,"et":0,)"
                                     R"("up":1,"bu":0,"so":[],"cn":0,"epi":0,"qt":1,"grd":1})");
    // Reading doesn't call Init(): fields missing in the text are 0 or null, so the level is 0
    // here and not 1.
    auto read = record::FromJson<_ItemInfo>("{}");
    EXPECT_EQ(read->nUpgrade, 0);
    EXPECT_TRUE(read->SubOptz.isNull());
}

TEST(Items, AreUsableWhileInOrderInTimeAndThere) {
    ManualClock clock(1000);
    struct {
        ITEM_STATE state;
        // 0 means no end. The clock stands at 1000, so 1001 is still good and 1000 has already run
        // out.
        int64_t nExpire;
        int32_t nCnt;
        bool bUsable;
    } cases[] = {
        {ITEM_STATE::OK, 0, 1, true},    {ITEM_STATE::OK, 1001, 1, true}, {ITEM_STATE::OK, 1000, 1, false},
        {ITEM_STATE::SELL, 0, 1, false}, {ITEM_STATE::OK, 0, 0, false},
    };
    for (auto& c : cases) {
        auto item = Make<_ItemInfo>();
        item->nState = c.state;
        item->nExpireTimeEpoch = c.nExpire;
        item->nCnt = c.nCnt;
        EXPECT_EQ(item->isOK(), c.bUsable) << int(c.state) << ' ' << c.nExpire << ' ' << c.nCnt;
    }
}

TEST(Items, MoneyAndPointsAreNeverWorn) {
    for (auto& thing : List<Ptr<_BaseItemInfo>>{Make<_ItemInfo>(), Make<_GhemInfo>(), Make<_CashItemInfo>(),
                                                Make<_PointItemInfo>()}) {
        thing->nEquipPos = ITEM_EQUIPPOS::HELMET;
        // All four get the same position, but it counts only for those that are items.
        EXPECT_EQ(thing->isEquipped(), thing->isItem()) << thing->ToString();
    }
}

TEST(Items, HoldFourSubOptionsAndClonesHaveTheirOwn) {
    auto item = Make<_ItemInfo>();
    for (int i = 0; i < 4; ++i) EXPECT_TRUE(item->AddSubOpt(i, 10));
    EXPECT_FALSE(item->AddSubOpt(4, 10));
    auto clone = item->Clone();
    // Changed in the clone only: if the two shared their options, the original would show 11 as
    // well.
    clone->SubOptz[3]->nOptVal = 11;
    EXPECT_EQ(item->SubOptz.size(), 4u);
    EXPECT_EQ(item->SubOptz[3]->nOptVal, 10);
}

TEST(Items, AMixedListGroupsByKind) {
    auto mercenary = Make<_MercenaryItemInfo>();
    auto item = Make<_ItemInfo>();
    auto plane = Make<_PlaneItemInfo>();
    // Goes in as mercenary, item, plane, item and comes out by kind. What has no kind, and null,
    // is left out without an error.
    _List_ItemBase list(List<Ptr<_BaseItemInfo>>{mercenary, item, plane, item});
    list.Add(Make<_BaseItemInfo>()); // no kind of its own
    list.Add(nullptr);
    EXPECT_THAT(list.ToList(), ElementsAre(plane, item, item, mercenary));
    list.Distinct();
    EXPECT_THAT(list.ToList(), ElementsAre(plane, item, mercenary));
    EXPECT_EQ(list.Count(), 3);
    // The index runs on through the kinds: plane 0, item 1, mercenary 2.
    EXPECT_EQ(list.Item(2), mercenary);
    EXPECT_THROW(list.Item(3), std::out_of_range);
    // The list of a kind that never came in stays null, not empty.
    EXPECT_TRUE(list.listGhemInfo.isNull());
}
