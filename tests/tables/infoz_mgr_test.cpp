// Finding rows, and what the rules ask the tables.
#include "core/clock.h"
#include "tables/areas.h"
#include "tables/global_value.h"
#include "tables/guides.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/progress.h"
#include "tables/quests.h"
#include "tables/realm_war.h"
#include "tables/settings.h"
#include "tables/skills.h"
#include "tables/strings.h"
#include <gmock/gmock.h>

using namespace InfozLib;
using testing::ElementsAre;

// Each test begins with an empty instance of InfozMgr and reads the manager's messages from log.
// The hook is set in the constructor's body, when log already exists, and is taken away again in
// the destructor, since it holds a pointer to this fixture. The tests fill mgr with rows by hand,
// call Prepare() where they ask for groups or constants, and then look things up through Infoz,
// Sheet or the manager itself.
class Tables : public testing::Test {
protected:
    Tables() {
        InfozMgr::OutputLog = [this](std::string_view line) { log.emplace_back(line); };
    }
    ~Tables() override {
        InfozMgr::OutputLog = nullptr;
        InfozMgr::SetInstance(nullptr);
    }
    // The old instance goes first, so that Instance() can't hand back rows that another test has
    // added. This runs as the initialiser of mgr, before the constructor's body.
    static InfozMgr& Empty() {
        InfozMgr::SetInstance(nullptr);
        return InfozMgr::Instance();
    }
    InfozMgr& mgr = Empty();
    // A second set of tables beside the instance, which the reload test fills and hands over.
    std::shared_ptr<InfozMgr> fresh = std::make_shared<InfozMgr>();
    std::vector<std::string> log;
};

TEST_F(Tables, RowsByNumberKeyAndOrder) {
    auto& oil = mgr.Add<ItemInfo>(17002);
    mgr.Add<ItemInfo>(5);
    mgr.Add<ItemInfo>(-3);
    // A thousand rows more make the sheet grow while &oil is held from before. With the three
    // above that makes 1003 rows.
    for (int32_t n = 100; n < 1100; ++n) mgr.Add<ItemInfo>(n);
    EXPECT_EQ(Infoz<ItemInfo>(17002), &oil); // rows never move
    EXPECT_EQ(Infoz<ItemInfo>(-3)->nIdx, -3);
    std::vector<int32_t> order;
    for (auto* item : Sheet<ItemInfo>()) order.push_back(item->nIdx);
    // The walk follows the order of adding, not the numbers: 17002 stays before 5 and -3, and the
    // first four are enough to show it.
    order.resize(4);
    EXPECT_THAT(order, ElementsAre(17002, 5, -3, 100));

    EXPECT_EQ(mgr.GetInfozData<ItemInfo>("ItemInfo", 17002), &oil);
    // A number is looked up under the key "nIdx" and its digits, so 17002 and "nIdx17002" lead to
    // the same row.
    EXPECT_EQ(mgr.GetInfozData<ItemInfo>("ItemInfo", "nIdx17002"), &oil);
    const ItemInfo* found = nullptr;
    EXPECT_TRUE(mgr.TryGetInfozData(found, "ItemInfo", 5));
    EXPECT_EQ(mgr.GetInfozSheet<ItemInfo>("ItemInfo").size(), 1003);
    // The row type asked for must fit the sheet. A wrong one throws, whereas StringInfo may be
    // read as BaseStringInfo below.
    EXPECT_THROW(mgr.GetInfozSheet<SkillInfo>("ItemInfo"), std::bad_cast);
    EXPECT_EQ(mgr.GetInfozSheet<BaseStringInfo>("StringInfo").size(), 0);
}

TEST_F(Tables, EveryMissIsToldOnce) {
    mgr.Add<MissionName>(1);
    // Three rounds of the same misses must leave one line for each, so whatever the later rounds
    // repeat stays out of the log.
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(Infoz<MissionName>(77), nullptr);
        EXPECT_EQ(Infoz<MissionName>(-1), nullptr);
        EXPECT_EQ(Sheet<MissionName>().Find(78), nullptr);
        EXPECT_EQ(mgr.GetInfozData<MissionName>("MissionName", 1, false), nullptr); // the plain key is another
        EXPECT_EQ(mgr.GetInfozData<MissionName>("NoSuchSheet", 5), nullptr);
        EXPECT_FALSE(mgr.GetInfozSheet<TipInfo>("TipInfo"));
    }
    // Only four lines for six kinds of miss: the number -1 and a Find() on the sheet itself fail
    // without a word. The second line shows the key without its prefix, as asked for with false.
    EXPECT_THAT(log, ElementsAre("GetInfozData() Unknown key : MissionName[nIdx77]",
                                 "GetInfozData() Unknown key : MissionName[1]",
                                 "GetInfozData() Sheet Null : NoSuchSheet[nIdx5]",
                                 "GetInfozSheet() Unknown sheetname : TipInfo"));
}

TEST_F(Tables, GroupsAreMadeOfTheirRows) {
    for (int32_t n = 1; n <= 3; ++n) {
        // Rows 11, 12 and 13 are the levels 1, 2 and 3 of group 11, so the group's number and a
        // row's own number can be the same and still mean different things.
        auto& level = mgr.Add<SkillUpgrade>(10 + n);
        level.nItemAttributeUpgradeIdx = 11;
        level.nUpgrade = n;
    }
    auto& set = mgr.Add<SetItemInfo>(4);
    // The space before 6 does no harm, and 99 has no ItemInfo row, so the set ends up with two
    // items, not three.
    set.szItemInfoIdxz = "5, 6,99";
    set.szItemSubOptInfoIdxz = "41,-1,43";
    // One upgrade for three options: the first option gets 3 and the two without an entry get 1.
    // The option -1 keeps its place, so the lists stay in step.
    set.szItemSubOptUpgradez = "3";
    mgr.Add<ItemInfo>(5);
    mgr.Add<ItemInfo>(6).bIsMedal = true;
    // The After_ sheets are made from the rows that are there now, so everything they need must
    // have been added before.
    mgr.Prepare();

    EXPECT_EQ(Infoz<After_SkillUpgradez>(11, 3), Infoz<SkillUpgrade>(13)); // one row, found both ways
    EXPECT_EQ(Infoz<After_SkillUpgradez>(11, 4), nullptr);
    EXPECT_EQ(Infoz<After_SkillUpgradez>("12", 1), nullptr);
    EXPECT_EQ(Infoz<After_ItemInfoz_Medal>(6)->nIdx, 6);
    EXPECT_EQ(Sheet<After_ItemInfoz_Medal>().size(), 1);
    // Item 6 is named in the list of set 4; item 7 is in no set, which is told by -1.
    EXPECT_EQ(mgr.GetSetItemIdx(6), 4);
    EXPECT_EQ(mgr.GetSetItemIdx(7), -1);
    auto* worn = Infoz<After_SetItemInfoz>(6);
    std::vector<std::pair<int32_t, int32_t>> options;
    for (auto& o : worn->listSubOptInfoz()) options.emplace_back(o->nSubOptIdx, o->nSubOptUpgrade);
    EXPECT_THAT(options, ElementsAre(std::pair(41, 3), std::pair(-1, 1), std::pair(43, 1)));
    EXPECT_EQ(worn->listInfoItemz().size(), 2);
}

TEST_F(Tables, Constants) {
    // A constant is a row with a name and a text. Prepare() finds the GlobalValue of that name and
    // turns the text into its type, "50" into 50 and "0.25" into 0.25f; a name that fits none is
    // passed over.
    auto constant = [&](int32_t n, const char* name, const char* value) {
        auto& row = mgr.Add<GlobalInfo>(n);
        row.szVariableName = name;
        row.szValue = value;
    };
    constant(1, "nDefaultCash", "50");
    constant(2, "fMakeStat1Def", "0.25");
    constant(3, "szDefaultItem_Wizard", "1105,1205");
    constant(4, "nobody knows this", "1");
    mgr.Prepare();
    EXPECT_EQ(GlobalValue::nDefaultCash, 50);
    EXPECT_EQ(GlobalValue::fMakeStat1Def, 0.25f);
    EXPECT_EQ(GlobalValue::szDefaultItem_Wizard, "1105,1205");
    // The constants live outside the manager but follow it: without an instance they fall back to
    // zero and to no text.
    InfozMgr::SetInstance(nullptr);
    EXPECT_EQ(GlobalValue::nDefaultCash, 0);
    EXPECT_EQ(GlobalValue::szDefaultItem_Wizard, "");
}

// Whoever holds a row sees the new values; what the fresh tables lack remains.
TEST_F(Tables, ReloadWritesIntoLivingRows) {
    auto& item = mgr.Add<ItemInfo>(1);
    mgr.Add<ItemInfo>(2).nSell_Ghem = 2;
    // This sheet is the exception to the reload: the fresh tables say 8, yet 7 has to remain.
    mgr.Add<GlobalInfo4Ser>(1).nLocalDB = 7;
    auto& level = mgr.Add<SkillUpgrade>(1);
    level.nUpgrade = 5;
    mgr.Add<SetItemInfo>(4).szItemInfoIdxz = "1";
    mgr.Prepare();
    // The group is 0 because the level's nItemAttributeUpgradeIdx was never set.
    auto* held = Infoz<After_SkillUpgradez>(0, 5);

    fresh->Add<ItemInfo>(1).szIconName = "New";
    fresh->Add<ItemInfo>(3);
    fresh->Add<GlobalInfo4Ser>(1).nLocalDB = 8;
    fresh->Add<TipInfo>(1);
    auto& next = fresh->Add<SkillUpgrade>(1);
    next.nUpgrade = 5;
    next.fApplyValue0 = 9;
    fresh->Add<SetItemInfo>(4).szItemInfoIdxz = "1,2";
    fresh->Prepare();
    // The exchange leaves the fixture's own pointer null, so the test keeps no hold on the tables
    // it has handed over.
    mgr.SetReloadInfoz(std::exchange(fresh, nullptr));
    mgr.ApplyReloadInfoz();

    EXPECT_EQ(item.szIconName, "New");
    // Rows 1 and 2 were here and 3 is new. Row 2 isn't in the fresh tables and is kept with its
    // values.
    EXPECT_EQ(Sheet<ItemInfo>().size(), 3);
    EXPECT_EQ(Infoz<ItemInfo>(2)->nSell_Ghem, 2);
    EXPECT_EQ(Infoz<GlobalInfo4Ser>(1)->nLocalDB, 7);
    EXPECT_TRUE(Infoz<TipInfo>(1));
    EXPECT_EQ(level.fApplyValue0, 9);
    EXPECT_EQ(held->nUpgrade, 5); // still there
    EXPECT_EQ(Infoz<After_SkillUpgradez>(0, 5)->fApplyValue0, 9);
    // The new list is "1,2", but item 2 exists only in the old tables. Two items can be found only
    // if the groups are made again after the rows have come together.
    EXPECT_EQ(Infoz<After_SetItemInfoz>(1)->listInfoItemz().size(), 2);
    EXPECT_EQ(log.back(), "Apply reload infoz.");
}

TEST_F(Tables, QuestionsOfTheRules) {
    mgr.Add<ItemTypeWeightInfo>(14);
    // The last of the three parts is the row's number, 14. Too few parts, a part that is no
    // number, a number without a row and an empty text all give null.
    EXPECT_EQ(mgr.TryGetInfoItemTypeWeight("VD-01-14")->nIdx, 14);
    for (auto* type : {"VD-01", "VD-01-x", "VD-01-15", ""}) EXPECT_FALSE(mgr.TryGetInfoItemTypeWeight(type)) << type;

    // The levels are added out of order, so the answer can't come from the first row that fits. A
    // level ends just before its lMaxExp: 0 is level 1, 50 is already level 2, and 300 is past the
    // last one, which gives -1.
    for (auto [n, exp] : {std::pair(2, 150), std::pair(1, 50), std::pair(3, 300)}) {
        auto& level = mgr.Add<LevelInfo>(n);
        level.lMaxExp = exp;
        level.nLevelNum = n;
    }
    EXPECT_EQ(mgr.MercenaryExp2Level(0), 1);
    EXPECT_EQ(mgr.MercenaryExp2Level(50), 2);
    EXPECT_EQ(mgr.MercenaryExp2Level(300), -1);

    // An error's text takes two steps: 996 is found as nRetVal in ReturnValueInfo, whose nDescIdx
    // 9 is the row in StringInfo. A code without such a row, like 12, is put into a general text.
    mgr.Add<StringInfo>(9).szString_KOR = "Not enough glimmer";
    auto& result = mgr.Add<ReturnValueInfo>(1);
    result.nRetVal = 996;
    result.nDescIdx = 9;
    // The number is kept as a float and cut, not rounded: 17002.9 means item 17002.
    mgr.Add<RaidInfo>(3).fRewardItemInfoIdx = 17002.9f;
    // Makes both nations' names of one mission, which differ in the third part: 00 for Axis, 01
    // for Alliance. The zero in front of n makes two digits only for n below 10.
    auto area = [&](int32_t n, int32_t nArea, int32_t nStage) {
        auto& row = mgr.Add<AreaInfoz_Origin>(n);
        row.nArea = nArea;
        row.nStage_MK2 = nStage;
        row.szClassifiedMissionIdx_Axis = "Mission-01-00-0" + std::to_string(n) + "-0001";
        row.szClassifiedMissionIdx_Alliance = "Mission-01-01-0" + std::to_string(n) + "-0001";
    };
    // Mission 7 is followed by 8 although that begins another area, and after 8 there is nothing
    // more.
    area(7, 0, 3);
    area(8, 1, 0);
    // All three quests start switched on. The second names a mission 09 that no area row has, so
    // it isn't offered; the third holds just "Mission", which is no full name, and stays.
    for (auto [n, where] :
         {std::pair(1, "Mission-01-00-07-0001"), std::pair(2, "Mission-01-00-09-0001"), std::pair(3, "Mission")}) {
        auto& quest = mgr.Add<QuestSetupInfo>(n);
        quest.nRecvPos = 101;
        quest.nIsOnOff = 1;
        quest.szPlayClassfiedIdxPrefix = where;
    }
    mgr.Prepare();

    EXPECT_EQ(mgr.GetErrorString(996), "Not enough glimmer");
    EXPECT_EQ(mgr.GetErrorString(12), "unknown error : 12");
    EXPECT_EQ(mgr.GetRaidFixReward(3), 17002);
    EXPECT_EQ(mgr.GetRaidFixReward(4), -1);
    auto next = mgr.GetNextMissionInfo(7, NATION::ALLI);
    ASSERT_TRUE(next);
    EXPECT_EQ(next->nIdx, 8);
    EXPECT_EQ(next->szClassifiedIdx, "Mission-01-01-08-0001");
    EXPECT_FALSE(mgr.GetNextMissionInfo(8, NATION::ALLI));
    std::vector<int32_t> offered; // not those of missions that don't exist
    for (auto& [n, quest] : Infoz<After_QuestSetupInfoz>(101)->_data)
        if (quest->nIsOnOff) offered.push_back(n);
    EXPECT_THAT(offered, ElementsAre(1, 3));
}

TEST_F(Tables, HoursOfTheRealmWar) {
    auto& evening = mgr.Add<RVRScheduleInfo>(1);
    evening.szServiceGroup = "EU";
    // The hours are local ones: with nGMT 1 the war of 22:00 begins at 21:00 by the clock that the
    // cases set. The printed hours are those of the row, not shifted.
    evening.nGMT = 1;
    evening.nStartTime = 2200;
    evening.nEndTime = 2430; // the end of the day
    auto& noon = mgr.Add<RVRScheduleInfo>(2);
    noon.szServiceGroup = "EU";
    noon.nStartTime = 1200;
    noon.nEndTime = 1300;
    mgr.Prepare();
    // At 13:00 the war at noon is still on, so its last minute counts. The evening is over at
    // 23:00, which is midnight there, in spite of the 24:30 in its row. From 22:59 the next war is
    // that of the following noon.
    struct {
        int hour, minute;
        bool war;
        const char* next;
    } cases[] = {{11, 59, false, "12:00 ~ 13:00"},
                 {13, 0, true, "22:00 ~ 24:30"},
                 {20, 59, false, "22:00 ~ 24:30"},
                 {22, 59, true, "12:00 ~ 13:00"},
                 {23, 0, false, "12:00 ~ 13:00"}};
    for (auto& c : cases) {
        ManualClock clock(DateTime(Calendar(2024, 5, 1, c.hour, c.minute)).seconds);
        EXPECT_EQ(mgr.IsRVRTimeNow("EU"), c.war) << c.hour;
        EXPECT_EQ(mgr.GetNextRVRTimeString("EU"), c.next) << c.hour;
        // A service group without any row has no war at any hour.
        EXPECT_FALSE(mgr.IsRVRTimeNow("US"));
    }
}
