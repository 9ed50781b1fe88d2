/*
 * Checks the records of events, rewards, arena fights, post, friends, guilds and the realm war,
 * without a running client. Some tests send a record through bytes or JSON and look at what comes
 * back; others fill one by hand and check what it works out. Null, empty and -1 are told apart
 * throughout, since callers read them differently.
 */
#include "core/clock.h"
#include "core/record_forms.h"
#include "core/record_view.h"
#include "records/event_messages.h"
#include "records/hero_content.h"
#include "records/older/friends.h"
#include "records/older/guild.h"
#include "records/older/realm_war.h"
#include "records/post.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace _Preset;
using testing::ElementsAre;

TEST(Events, KeepTheirClassWhereTheyAreStored) {
    SM_K7_Req_EventList list;
    auto shop = Make<_EventShop>();
    shop->nShopInfoIdx2 = 6;
    auto extra = Make<_EventExtraClearReward>();
    extra->commonInfo = Make<_EventCommonInfo>();
    list.eventz[1] = shop;
    list.eventz[2] = extra;
    auto read = record::FromBytes<SM_K7_Req_EventList>(record::ToBytes(list));
    // The map holds its events by their base, so the cast shows whether the class itself was
    // stored and not just the common part.
    ASSERT_TRUE(Cast<_EventShop>(read->eventz.get(1)));
    EXPECT_EQ(Cast<_EventShop>(read->eventz.get(1))->nShopInfoIdx2, 6);
    // This kind has no place in the stored form: an event without anything comes back.
    EXPECT_STREQ(read->eventz.get(2)->szClassType(), "_EventInfoBase");
    EXPECT_EQ(read->eventz.get(2)->nEventIdx(), -1);
}

TEST(Events, HaveAFormOfTheirOwnWhereTheyStandAlone) {
    auto event = Make<_EventInfoBase>();
    event->commonInfo = Make<_EventCommonInfo>();
    auto bytes = record::ToBytes(*event);
    // The bare event is read back whole and through a view; the one behind a Ptr is written and
    // read as a Ptr. All three have to bring back the common part.
    EXPECT_TRUE(record::FromBytes<_EventInfoBase>(bytes)->commonInfo);
    EXPECT_TRUE(record::RecordView<_EventInfoBase>(bytes).Copy()->commonInfo);
    EXPECT_TRUE(record::FromBytes<Ptr<_EventInfoBase>>(record::ToBytes(Ptr<_EventInfoBase>(event)))->commonInfo);
}

TEST(Events, AttendanceStartsAgainIfItRepeats) {
    _EventAttend event;
    for (int i = 0; i < 7; ++i) event.attendRewardz.push_back(Make<_EventAttendReward>());
    EXPECT_FALSE(event.GetStepReward(9));
    event.nIsRepeat = 1;
    // Rewards are counted from 0: 9 % 7 is 2. Without repetition, step 9 lies past the end and
    // gives null.
    EXPECT_EQ(event.GetStepReward(9), event.attendRewardz[2]);
    // Here the steps count from 1, so 7 and 14 end a round of seven. 0 doesn't, although 0 % 7 is
    // 0 too.
    for (int nStep : {0, 6, 7, 8, 14}) EXPECT_EQ(event.IsEndStep(nStep), nStep == 7 || nStep == 14) << nStep;
    // -1 stands for no reward at the end.
    event.nEndRewardType = -1;
    EXPECT_FALSE(event.GetEndReward());
    event.nEndRewardType = 20;
    event.nEndRewardCnt = 50;
    EXPECT_EQ(event.GetEndReward()->nPoint(), 50);
}

TEST(Rewards, HaveKnownKinds) {
    EXPECT_EQ(ToRewardType(20), POST_TYPE::GHEM);
    // A number without a kind becomes NONE, so no unknown value gets into the enum.
    EXPECT_EQ(ToRewardType(5), POST_TYPE::NONE);
    // The constructor takes the grade before the quality, while the text names the quality first:
    // 3 is the grade, 4 the quality.
    EXPECT_EQ(_EventRewardInfo(POST_TYPE::ITEM, 7, 2, 3, 4).ToString(),
              "ITEM, nInfoIdx : 7, nCnt : 2, nQuality : 4, nGrade : 3");
}

TEST(Content, ArenaDamageIsCountedByFighter) {
    _VDL_PVPRecord fight;
    // Enters all four fighters at once, which is why the size below is 4 though only one has
    // struck.
    fight.Init();
    fight.AddMyAtk(ITEM_EQUIPPOS::MERCENARY2, 40);
    fight.AddMyAtk(ITEM_EQUIPPOS::MERCENARY2, 40);
    fight.AddEnemyAtk(ITEM_EQUIPPOS::CHARACTER, 2'000'000'000);
    // The sum would be 4,000,000,000, more than an int32_t holds, so it stays at the maximum.
    fight.AddEnemyAtk(ITEM_EQUIPPOS::CHARACTER, 2'000'000'000);
    EXPECT_EQ(fight.nMyAtkz.get(ITEM_EQUIPPOS::MERCENARY2), 80);
    EXPECT_EQ(fight.nMyAtkz.size(), 4u);
    EXPECT_EQ(fight.nEnemyAtkz.get(ITEM_EQUIPPOS::CHARACTER), INT32_MAX);
}

TEST(Post, WritesItsItemsAsText) {
    _PostBoxInfo mail;
    // A list that was never set gives a null string, whereas setting "" gives a list that is empty
    // but not null.
    EXPECT_TRUE(mail.GetDBIdxString().isNull());
    mail.SetDBIdxz("12,34");
    EXPECT_THAT(mail.nDBIdxz, ElementsAre(12, 34));
    EXPECT_EQ(mail.GetDBIdxString(), "12,34");
    mail.SetDBIdxz("");
    EXPECT_TRUE(mail.nDBIdxz.empty() && !mail.nDBIdxz.isNull());
}

TEST(Friends, WaitForTheNextGift) {
    ManualClock clock(10'000);
    _FriendInfo pal;
    EXPECT_EQ(pal.GetNextFuelSendRemainSec(3600), 0);
    pal.nLastFuelSendEpoch = 9000;
    // 9000 + 3600 - 10,000 leaves 2600 seconds. Before the first gift there is nothing to wait
    // for.
    EXPECT_EQ(pal.GetNextFuelSendRemainSec(3600), 2600);
}

TEST(Guilds, StartAtLevelOneWithoutFounderOrRank) {
    _FleetInfo guild;
    // Set beforehand to show that Init() clears old points as well.
    guild.fleetPointInfo().nFleetPoint = 5;
    guild.Init();
    EXPECT_EQ(record::ToJson(guild.fleetInfo()),
              R"({"fi":0,"nc":0,"cc":0,"mi":0,"n":"","m":"","mpi":-1,"s":0,"l":1,"nmc":0,"aj":0})");
    EXPECT_EQ(guild.fleetPointInfo().nFleetPoint, 0);
    EXPECT_EQ(guild.fleetPointInfo().nRank_FleetPoint, -1);
}

TEST(RealmWar, ListsItsPlacesForTheLog) {
    auto list = record::FromJson<SM_K7_Req_RVRNodeList>(
        R"({"rvrNodeList":[{"nIdx":3,"nOwnerNation":1,"nState":2},{"nIdx":5,"nState":1}]})");
    // The second place names no owner. It is read as 0, which the text shows as AXIS.
    EXPECT_EQ(list->ToString(), "SM_K7_Req_RVRNodeList\nCMD : 416002\n> 3 : ALLI, WAR\n> 5 : AXIS, SAFE\n");
}
