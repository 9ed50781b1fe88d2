// The tables as designers write them, and the check that keeps the game whole.
#include "check_tables.h"
#include "core/files.h"
#include "core/text.h"
#include "languages.h"
#include "tables/airplanes.h"
#include "tables/animations.h"
#include "tables/dungeons.h"
#include "tables/items.h"
#include "tables/missions.h"
#include "tables/progress.h"
#include "tables/quests.h"
#include "tables/rewards.h"
#include "tables/settings.h"
#include "tables/shop.h"
#include "tables/skills.h"
#include "tables/strings.h"
#include "text_tables.h"
#include <gmock/gmock.h>

using namespace InfozLib;
using testing::ElementsAre;
using testing::HasSubstr;

// Feeds tables to the readers as text and looks at the rows and the faults that come out. The rows
// go into the one InfozMgr instance, which Sheet and Infoz then read, and faults gather in a
// Problems. Since that instance is shared by the whole program, the fixture drops it before and
// after each test, and loops that read the same rows again drop it between cases. World builds on
// this with the delivered tables and damages them to see that CheckTables notices.
class TextTables : public testing::Test {
protected:
    TextTables() { InfozMgr::SetInstance(nullptr); }
    ~TextTables() override { InfozMgr::SetInstance(nullptr); }
    // Forgets the problems of the last call but keeps the rows already read. The result refers to
    // the fixture's own problems, so the next call changes it; whoever needs it longer has to copy
    // it.
    const std::vector<std::string>& Read(std::string_view sheet, std::string_view text, const Curves& curves = {}) {
        problems = {};
        ReadTextTable(InfozMgr::Instance(), sheet, text, curves, problems);
        return problems.lines();
    }
    Problems problems;
};

TEST_F(TextTables, CellsAndComments) {
    EXPECT_THAT(Read("StringInfo", "# Names\r\n\r\n"
                                   "nIdx | szString_ENG       | szString_GER\r\n"
                                   "5    | a \\| b\\nc \\\\d  | \r\n"
                                   "# 6  | not this\r\n"
                                   "7    |\r\n"),
                ElementsAre());
    EXPECT_EQ(Sheet<StringInfo>().size(), 2);
    // A backslash keeps the bar from ending the cell, n after it makes a new line and a second
    // backslash stands for one. Blanks around a cell are dropped, and so is the carriage return at
    // the end of the line.
    EXPECT_EQ(Infoz<StringInfo>(5)->szString_ENG, "a | b\nc \\d");
    EXPECT_EQ(Infoz<StringInfo>(7)->szString_ENG, "");

    EXPECT_THAT(Read("GlobalInfo", "szVariableName | szValue\nnA | 1\nnB | 2\n"), ElementsAre()); // counted from 1
    // This table is given no nIdx column, so its rows take their numbers from their order.
    EXPECT_EQ(Infoz<GlobalInfo>(2)->szVariableName, "nB");
}

TEST_F(TextTables, Progressions) {
    auto curves = ReadCurves("name | value | why\nLife | 60\nTwice | =2*Life\n", problems);
    EXPECT_THAT(Read("BattleStageInfo",
                     "nIdx | nNPC_HP | nBossNPC_HP      | nMapStageIdx | nNPC_Def\n"
                     "1..3 | =Life*n | =5*nNPC_HP+Twice | =1+(n-1)%2   | 4\n",
                     curves),
                ElementsAre());
    // Row 3 by hand: Life is 60, so nNPC_HP is 60 * 3 = 180. Twice is 120 and the boss has 5 * 180
    // + 120 = 1020, taken from a cell of the same row. The map stage is 1 + (3 - 1) % 2 = 1, and
    // the plain 4 is the same for the whole range.
    auto* stage = Infoz<BattleStageInfo>(3);
    EXPECT_EQ(stage->nNPC_HP, 180);
    EXPECT_EQ(stage->nBossNPC_HP, 1020);
    EXPECT_EQ(stage->nMapStageIdx, 1);
    EXPECT_EQ(stage->nNPC_Def, 4);
    // A range fills {n} with the number of each row, while a row that stands alone keeps the
    // braces as they are written.
    EXPECT_THAT(Read("SoundInfo", "nIdx | szSFXName\n1..2 | Step_{n}\n3 | {n}\n"), ElementsAre());
    EXPECT_EQ(Infoz<SoundInfo>(2)->szSFXName, "Step_2");
    EXPECT_EQ(Infoz<SoundInfo>(3)->szSFXName, "{n}");
}

TEST_F(TextTables, UsualCells) {
    // The row marked with a star fills the empty and missing cells of the rows below it, not of
    // those above, so row 1 keeps its empty time. A cell with a value of its own wins, as in row
    // 8, and {model} is filled in from the row that uses it.
    EXPECT_THAT(Read("AnimInfo", "nIdx | model | szTime_Attack01 | szAnimName_Run\n"
                                 "1    |       |                 | Still\n"
                                 "*    |       | 0.4             | {model}_Run\n"
                                 "7    | Hound\n"
                                 "8    | Oar   | 0.5\n"),
                ElementsAre());
    EXPECT_EQ(Infoz<AnimInfo>(1)->szTime_Attack01, "");
    EXPECT_EQ(Infoz<AnimInfo>(7)->szTime_Attack01, "0.4");
    EXPECT_EQ(Infoz<AnimInfo>(7)->szAnimName_Run, "Hound_Run");
    EXPECT_EQ(Infoz<AnimInfo>(8)->szTime_Attack01, "0.5");
    EXPECT_THAT(Read("LevelInfo", "nIdx | nClass | nMaxFuel\n* | | =10*n+nClass\n1..2 | 3\n5 | 4"), ElementsAre());
    // The usual formula is worked out for each row that takes it: 10 * 2 + 3 = 23 for row 2 and 10
    // * 5 + 4 = 54 for row 5, where n is the row number even without a range.
    EXPECT_EQ(Infoz<LevelInfo>(2)->nMaxFuel, 23);
    EXPECT_EQ(Infoz<LevelInfo>(5)->nMaxFuel, 54);
}

TEST_F(TextTables, Formulas) {
    // Powers group from the right, so 2^3^2 is 2^9 = 512, and bind tighter than the sign, so -2^2
    // is -4. Differences group from the left. The single row is number 1, so n is 1 and
    // min(4,n,9)+max(1,2) is 1 + 2.
    struct {
        const char* formula;
        int32_t result;
    } cases[] = {{"2+3*4", 14},           {"(2+3)*4", 20},     {"2^3^2", 512},    {"-2^2", -4},
                 {"10-4-3", 3},           {"7/2", 4}, // to the nearest
                 {"floor(7/2)", 3},       {"trunc(-3.7)", -3}, {"round(2.4)", 2}, {"min(4,n,9)+max(1,2)", 3},
                 {"sqrt(pow(n,2)*16)", 4}};
    for (auto& c : cases) {
        EXPECT_THAT(Read("LevelInfo", "nIdx|nMaxFuel\n1..1|=" + std::string(c.formula)), ElementsAre()) << c.formula;
        EXPECT_EQ(Infoz<LevelInfo>(1)->nMaxFuel, c.result) << c.formula;
        // The next formula writes row 1 again, and a row that is already there counts as a fault.
        InfozMgr::SetInstance(nullptr);
    }
}

TEST_F(TextTables, FaultsNameTheirPlace) {
    struct {
        const char *sheet, *text, *what;
    } cases[] = {
        {"NoSheet", "nIdx\n1", "NoSheet: there is no such table"},
        {"After_ShopListInfoz", "nIdx\n1", "there is no such table"},
        {"LevelInfo", "nIdx | nWidth\n1 | 2", "LevelInfo: there is no column nWidth"},
        {"LevelInfo", "nIdx\n1\n2\n1", "LevelInfo, line 4: there is a row 1 already"},
        {"LevelInfo", "nIdx | nClass\n1 | x", "LevelInfo, line 2: nClass: \"x\" is no whole number"},
        {"LevelInfo", "nIdx | nClass\n1 | 3000000000", "nClass"},
        {"LevelInfo", "nIdx | nClass\n1 | 1 | 2", "line 2: more cells than columns"},
        {"LevelInfo", "nIdx | nClass\n2..3 | =m*2", "line 2 (row 2): nClass: nothing is named \"m\""},
        {"LevelInfo", "nIdx | nClass\n1..2 | =nClass+1", "needs itself"},
        {"LevelInfo", "nIdx | nClass\n1..2 | =1/0", "no number comes out"},
        {"LevelInfo", "nIdx | nClass\n1..2 | =2*(n", "a ) is missing"},
        {"LevelInfo", "nIdx | nClass\n1..2 | =10^12", "fits"},
        {"LevelInfo", "nIdx | nClass\n5..3 | 1", "line 2: this is no range"},
        {"ItemInfo", "nIdx | bIsMedal\n1 | yes", "neither true nor false"},
    };
    for (auto& c : cases) {
        auto lines = Read(c.sheet, c.text);
        // Stops the test when nothing was found, because the next line reads the first fault.
        ASSERT_FALSE(lines.empty()) << c.what;
        EXPECT_THAT(lines[0], HasSubstr(c.what));
        InfozMgr::SetInstance(nullptr);
    }
}

TEST_F(TextTables, LanguagesSayWhatEnglishSays) {
    // The process number keeps test runs that go on at the same time out of each other's files.
    const std::filesystem::path assets = std::filesystem::temp_directory_path() / ("texts" + std::to_string(getpid()));
    auto write = [&](const char* szFile, std::string_view text) {
        std::filesystem::create_directories((assets / szFile).parent_path());
        WriteFile(assets / szFile, text);
    };
    write("tables/LanguageInfo.table", "nIdx | szLangFileName | nLangEnumIdx\n0 | english | 2\n3 | german | 3\n");
    write("tables/StringInfo.table",
          "nIdx | szString_ENG\n1 | {0} of {1:D2}\n2 | [ff0000]Red[-]\\nsky\n3 | Lamp\n4 | Wick\n");
    write("tables/older_StringInfo.table", "nIdx | szString_ENG\n8 | Hangar\n");
    write("tables/NickNameStringInfo.table", "nIdx | szString_ENG\n1 | Moth\n");
    // Starts afresh with the given rows as the German file. The tables have to be read before the
    // languages, as a translation is put into the row of its English text. The faults are returned
    // as a copy, so the next call does not change them.
    auto german = [&](const std::string& rows) {
        InfozMgr::SetInstance(nullptr);
        problems = {};
        write("texts/german.table", "row | english | text\n" + rows);
        ReadTextTables(InfozMgr::Instance(), assets / "tables", problems);
        ReadLanguages(InfozMgr::Instance(), assets, problems);
        return problems.lines();
    };
    const std::string szSound = "1 | {0} of {1:D2} | Von {1:D2} sind {0} da\n"
                                "2 | [ff0000]Red[-]\\nsky | Himmel\\n[ff0000]rot[-]\n"
                                "NickName 1 | Moth | Motte\n";
    EXPECT_THAT(german(szSound + "3 | Lamp | Lampe\n4 | Candle | Kerze\n"), ElementsAre())
        << "the hangar may be English";
    EXPECT_EQ(Infoz<StringInfo>(3)->szString_GER, "Lampe");
    EXPECT_EQ(Infoz<NickNameStringInfo>(1)->szString_GER, "Motte");
    // Row 4 was translated when it said Candle and the table now says Wick. That is no fault, but
    // the row is listed with both texts so that somebody can look at it again.
    auto list = ReadLanguage(InfozMgr::Instance(), assets, *Infoz<LanguageInfo>(3), problems);
    ASSERT_EQ(list.size(), 1);
    EXPECT_EQ(list[0].szWas + list[0].szEnglish, "CandleWick") << "it has changed in English";

    // A row without its English is one that nobody has translated yet. It gives way to the
    // translated one whether it comes before it, as for 3, or after it, as for 4.
    EXPECT_THAT(german(szSound + "3 | | Lamp\n3 | Lamp | Lampe\n4 | Wick | Docht\n4 | | Wick\n"), ElementsAre())
        << "one branch has translated them, the other still had them";
    EXPECT_EQ(Infoz<StringInfo>(3)->szString_GER + Infoz<StringInfo>(4)->szString_GER, "LampeDocht");
    EXPECT_THAT(german(szSound + "3 | Lamp | Lampe\n"), ElementsAre("german.table: lacks 4, \"Wick\""));
    const std::string szRest = "4 | Wick | Docht\n";
    for (auto& [szRow, szFault] : std::initializer_list<std::pair<std::string, const char*>>{
             {"3 | Lamp | {0} Lampen", "line 5: has other {}"},
             {"3 | Lamp | Die\\nLampe", "line 5: has other {}"},
             {"3 | Lamp | [b]Lampe", "line 5: has other {}"},
             {"3 | Lamp | Lampe\n3 | Lamp | Leuchte", "line 6: 3 has its text already"},
             {"3 | Lamp | Lampe\n5 | Oil | Öl", "line 6: there is no English text 5"},
             {"3 | Lamp | Lampe | Leuchte", "line 5: a row, its English and its translation"}})
        EXPECT_THAT(german(szSound + szRow + "\n" + szRest),
                    testing::Contains(HasSubstr("german.table, " + std::string(szFault))));
    // CNT is the count that follows the last language and not a language, so there is no column
    // for it. German is gone from the list now, which is why the empty file written next brings no
    // complaint.
    write("tables/LanguageInfo.table",
          Format("nIdx | szLangFileName | nLangEnumIdx\n32 | danish | {0}\n", int(LANG::CNT)));
    EXPECT_THAT(german(""), ElementsAre("LanguageInfo, row 32, nLangEnumIdx: texts have no column szString_CNT"));
    std::filesystem::remove_all(assets);
}

// The starter world is sound, and whatever breaks it is found.
class World : public TextTables {
protected:
    // The base has dropped the old instance by now. Reading, Prepare and CheckTables follow each
    // other in this order and share one list of problems, so a fault from any of them shows in the
    // first check of the test.
    World() {
        ReadTextTables(InfozMgr::Instance(), TEST_DATA "/../../assets/tables", problems);
        ReadLanguages(InfozMgr::Instance(), TEST_DATA "/../../assets", problems);
        InfozMgr::Instance().Prepare();
        CheckTables(problems);
    }
    // Changes the row in the shared instance itself, so the damage stays until the fixture drops
    // it. The row has to exist, as the pointer is followed at once.
    template <class T> T& Row(int32_t nIdx) { return *InfozMgr::Instance().Edit<T>(nIdx); }
};

TEST_F(World, IsSoundAndStaysSo) {
    ASSERT_THAT(problems.lines(), ElementsAre());
    // Constants are found by name and changed by row number. A name that is not there changes
    // nothing, and its case then fails for want of the fault.
    auto constant = [&](const char* name, const char* value) {
        for (auto* row : Sheet<GlobalInfo>())
            if (row->szVariableName == name) Row<GlobalInfo>(row->nIdx).szValue = value;
    };
    // Each case pairs a piece of the expected line with the change that brings it about. The
    // changes are functions because they must wait for their turn, after the whole world has been
    // found sound.
    struct {
        const char* what;
        std::function<void()> damage;
    } cases[] = {
        {"BattleStageInfo, row 7, nNPCInfoIdx: there is no AirplaneInfo 5",
         [&] { Row<BattleStageInfo>(7).nNPCInfoIdx = 5; }},
        {"ItemInfo, row 17002, nName_Idx: there is no StringInfo 3", [&] { Row<ItemInfo>(17002).nName_Idx = 3; }},
        {"ItemGradeInfo: nRandPercent adds up to", [&] { Row<ItemGradeInfo>(1).nRandPercent += 1; }},
        {"MercenaryInfo, row 100002, fExpBonus", [&] { Row<MercenaryInfo>(100002).fExpBonus = 0; }},
        {"VDLQuestInfo, row 1, nRewardType1", [&] { Row<VDLQuestInfo>(1).nRewardType1 = -1; }},
        {"VDLQuestInfo, row 1, nQuestType: nobody", [&] { Row<VDLQuestInfo>(1).nQuestType = 7; }},
        {"VDLInventoryExtendInfo, row 0, nPlusCnt", [&] { Row<VDLInventoryExtendInfo>(0).nPlusCnt = 10; }},
        {"LevelInfo, row 9, lMaxExp: must be", [&] { Row<LevelInfo>(9).lMaxExp += 1; }},
        {"SystemOpenRewardInfo, row 1, nStage", [&] { Row<SystemOpenRewardInfo>(1).nStage = 1; }},
        {"AirplaneInfo, row 42, nClass", [&] { Row<AirplaneInfo>(42).nClass = 0; }},
        {"AirplaneInfo, row 6, nIdx: never strikes", [] { InfozMgr::Instance().Add<AirplaneInfo>(6); }},
        {"ShopListInfo, row 1, nPrice", [&] { Row<ShopListInfo>(1).nPrice = 0; }},
        {"ShopListInfo, row 1, nIAPIdx", [&] { Row<ShopListInfo>(1).nIAPIdx = 0; }},
        {"DungeonInfo, row 1, szRewardPercent", [&] { Row<DungeonInfo>(1).szRewardPercent = "1,2,3,4,5,6,7"; }},
        {"MissionSetupInfo, row 100101, nTotalMakeCnt", [&] { Row<MissionSetupInfo>(100101).nTotalMakeCnt = -1; }},
        {"HotTimeRewardInfo, row 2, nStartHour: another row", [&] { Row<HotTimeRewardInfo>(2).nStartHour = 0; }},
        {"DragonRaidRewardInfo, row 1, nRewardType0: only", [&] { Row<DragonRaidRewardInfo>(1).nRewardType0 = 0; }},
        {"GlobalInfo: nInventoryDefaultCnt must be 30", [&] { constant("nInventoryDefaultCnt", "29"); }},
        {"GlobalInfo: nForgingFreeRefreshCnt must be 3", [&] { constant("nForgingFreeRefreshCnt", "4"); }},
        {"class 0 must start with a weapon", [&] { constant("szDefaultItem_Warrior", "17001"); }},
        {"DungeonInfo, row 2, szBgTexture: nobody has made Dungeon_02",
         [&] { InfozMgr::Instance().Add<After_AssetBundleList>("dungeon_01").szName = "scenes"; }},
    };
    // The damage adds up, since the world is not read again between cases. Each round therefore
    // collects into a new list and looks for its own line among the others, and a new case must
    // not hide the fault of a later one.
    for (auto& c : cases) {
        c.damage();
        // The rows have changed since the last Prepare, so it runs again ahead of the check, as it
        // does in the constructor.
        InfozMgr::Instance().Prepare();
        Problems found;
        CheckTables(found);
        EXPECT_THAT(found.lines(), testing::Contains(HasSubstr(c.what)));
    }
}
