// What the server gives out in assets/server, against the tables that the game has.
#include "core/clock.h"
#include "core/files.h"
#include "core/text.h"
#include "game_server/services.h"
#include <gmock/gmock.h>

using namespace record;
namespace fs = std::filesystem;

// Two columns of a text table, the first as the key.
static std::map<std::string, std::string> Columns(const char* sheet, std::string_view key, std::string_view value) {
    // Lines that are empty or begin with # are skipped, and the first one left names the columns.
    // A missing table throws at value(), while a missing value column gives an empty map. If a key
    // occurs twice, the later row stays.
    auto text = ReadFile(fs::path(TEST_DATA) / "../../assets/tables" / (std::string(sheet) + ".table")).value();
    std::map<std::string, std::string> rows;
    std::vector<std::string> head;
    for (auto& line : Split(ByteView(text).text(), '\n')) {
        if (line.empty() || line[0] == '#') continue;
        auto cells = Split(line, '|');
        for (auto& cell : cells) cell = std::string(Trim(cell));
        // The head is not skipped afterwards: it ends up in the result as a row of its own, with
        // the column's name as key. Whoever counts or adds up rows has to allow for it.
        if (head.empty()) head = cells;
        // Gives the number of columns when the name is not among them, which the test before the
        // assignment relies on.
        auto at = [&](std::string_view name) {
            return size_t(std::find(head.begin(), head.end(), name) - head.begin());
        };
        // A row may end early; its missing cells then read as empty instead of lying past the end.
        cells.resize(std::max(cells.size(), head.size()));
        if (at(value) < head.size()) rows[cells[at(key)]] = cells[at(value)];
    }
    return rows;
}

static ServerSettings Settings() {
    ServerSettings settings;
    settings.content = (fs::path(TEST_DATA) / "../../assets/server/content.json").string();
    return settings;
}

// Hero 1 is not on the ring, so the places offered depend on where the server lets him begin. The
// lists show the rule: up to seven ahead, three behind, and never the hero's own place.
TEST(Content, TheRingOffersWhoIsWeakAndWhoIsStrong) {
    World world(":memory:", Settings());
    auto places = [&](int64_t nHero) {
        const Node targets = ArenaTargets(world, {.query = {{"useridx", std::to_string(nHero)}}});
        std::vector<int64_t> ranks;
        for (auto& row : ListIn(targets, "ranking")) ranks.push_back(NumberIn(row, "rank"));
        return ranks;
    };
    EXPECT_THAT(places(1), testing::ElementsAre(40, 56, 70, 81, 90, 96, 100)) << "a newcomer";
    // Hero 1, rank 12. He begins half as far down again, 12 * 1.5 = 18, which is why 18 is missing
    // from the list below.
    world.db.Do("INSERT INTO arenabefore VALUES(1, 12)");
    EXPECT_THAT(places(1), testing::ElementsAre(7, 10, 13, 14, 15, 16, 17, 19, 20, 21)) << "who was at 12 begins at 18";
    // Looks up who holds a place, since the numbers of the heroes that fill the ring are not fixed
    // here.
    auto at = [&](int64_t nRank) { return world.db.Number("SELECT hero FROM arena WHERE rank = ?", {nRank}); };
    EXPECT_THAT(places(at(12)), testing::ElementsAre(5, 6, 7, 8, 9, 10, 11, 13, 14, 15));
    // Nobody is ahead of the first, so seven from behind are offered instead.
    EXPECT_THAT(places(at(1)), testing::ElementsAre(2, 3, 4, 5, 6, 7, 8)) << "those behind";
}

TEST(Content, TheRingRemembersWhoMissedASeason) {
    constexpr int64_t kWeek = 7 * 86400;
    ManualClock clock(kWeek);
    World world(":memory:", Settings());
    auto endSeason = [&] {
        // The clock moves before the payment, so that PaySeason() sees a new week each time.
        clock.Advance(kWeek);
        PaySeason(world, Clock::Local().seconds, Clock::Utc().seconds);
    };
    endSeason();
    world.db.Do("UPDATE arena SET hero = 1 WHERE rank = 12");
    // The first round takes hero 1 off the ring and notes his 12. In the other two he is absent,
    // and the note has to survive although the season has nothing new to say about him.
    for (int i = 0; i < 3; ++i) {
        endSeason();
        EXPECT_EQ(world.db.Number("SELECT rank FROM arenabefore WHERE hero = 1"), 12);
        EXPECT_EQ(world.db.Number("SELECT count(*) FROM arena WHERE hero = 1"), 0);
    }
}

TEST(Content, FitsTheTables) {
    World world(":memory:", Settings());
    EXPECT_EQ(world.db.Number("SELECT count(*) FROM arena"), 100);

    auto life = Columns("WorldBossNpcInfo", "nIdx", "nMaxHP");
    // One less, for the head that Columns() keeps as a row.
    EXPECT_EQ(ListIn(world.content, "worldbosses").size(), life.size() - 1);
    for (auto& boss : ListIn(world.content, "worldbosses"))
        EXPECT_EQ(life[std::to_string(NumberIn(boss, "idx"))], std::to_string(NumberIn(boss, "maxhp")));
    // The time boss has one life on the server but several steps in the table, so the steps are
    // added up. The head's cell is no number and counts as 0.
    int64_t total = 0;
    for (auto& [step, hp] : Columns("TimeBossNpcInfo", "nIdx", "nMaxHP")) total += ParseNumber<int64_t>(hp).value_or(0);
    EXPECT_EQ(NumberIn(*world.content.Find("timeboss"), "maxhp"), total);

    auto items = Columns("ItemInfo", "nIdx", "szItemType"), texts = Columns("StringInfo", "nIdx", "szString_ENG");
    // Only rewards of type 10 name a row of ItemInfo; for the others infoidx is not looked up.
    auto check = [&](const Node& rewards) {
        for (auto& reward : *rewards.as<Nodes>()) {
            bool bIsItem = NumberIn(reward, "rewardtype") == 10;
            EXPECT_TRUE(!bIsItem || items.contains(std::to_string(NumberIn(reward, "infoidx")))) << ToJson(reward);
        }
    };
    for (auto& coupon : ListIn(world.content, "coupons")) check(*coupon.Find("rewarddata"));
    for (auto& mail : ListIn(world.content, "mails")) {
        check(*mail.Find("rewardz"));
        EXPECT_TRUE(texts.contains(std::to_string(NumberIn(mail, "nPostTitleIdx")))) << ToJson(mail);
    }
    for (auto& event : ListIn(world.content, "events"))
        EXPECT_TRUE(texts.contains(std::to_string(NumberIn(event, "nTitleStringIdx")))) << ToJson(event);
    for (auto& [name, outfit] : *world.content.Find("outfits")->as<Fields>())
        for (auto& worn : *outfit.as<Nodes>()) {
            // Only places above 110 hold items. An entry with pos 111 and row 1101 needs item
            // 1101, while one with pos 40 passes unchecked.
            bool bIsGear = NumberIn(worn, "pos") > 110;
            EXPECT_TRUE(!bIsGear || items.contains(std::to_string(NumberIn(worn, "row")))) << name << ToJson(worn);
        }
}

TEST(Sync, NamesTheLowestPatchNotTheLowestBuild) {
    ServerSettings settings;
    // The two numbers differ so that a mix-up shows. The build is what the patch list gives as its
    // limit.
    settings.lowestBuild = 7;
    settings.lowestVersion = 2;
    World world(":memory:", settings);
    EXPECT_EQ(NumberIn(Sync(world, Call{}), "limitver"), 2);
}

// The windows promise what the tables say; the server pays what its content says.
TEST(Content, PaysWhatTheTablesPromise) {
    auto content =
        ParseJson(ByteView(ReadFile(fs::path(TEST_DATA) / "../../assets/server/content.json").value()).text());
    // Builds the rewards of a table row as the content would write them, from columns such as
    // nRewardCnt0 to nRewardCnt4. A slot without a count is left out, and so is one whose column
    // or row does not exist, since an empty cell reads as 0. The results are compared as text, so
    // the order of the rewards counts too.
    auto promised = [](const char* sheet, int64_t row, const std::string& prefix) {
        Nodes rewards;
        for (auto n : {"0", "1", "2", "3", "4"}) {
            auto cell = [&](const char* name) {
                return ParseNumber<int64_t>(Columns(sheet, "nIdx", prefix + name + n)[std::to_string(row)]).value_or(0);
            };
            if (cell("Cnt") > 0)
                rewards.push_back(
                    Fields{{"rewardtype", cell("Type")}, {"infoidx", cell("InfoIdx")}, {"cnt", cell("Cnt")}});
        }
        return ToJson(rewards);
    };
    for (auto& boss : ListIn(content, "worldbosses")) {
        EXPECT_EQ(ToJson(ListIn(boss, "share")), promised("WorldBossNpcInfo", NumberIn(boss, "idx"), "nJoinReward"));
        EXPECT_EQ(ToJson(ListIn(boss, "lastblow")), promised("WorldBossNpcInfo", NumberIn(boss, "idx"), "nReward"));
    }
    for (auto [name, sheet] :
         {std::pair("timeboss", "TimeBossRankRewardInfo"), {"dragonraid", "DragonRaidRewardInfo"}}) {
        // Places have no number in the content; their position is the table's row, counted from 1.
        int64_t row = 0;
        for (auto& place : ListIn(*content.Find(name), "places"))
            EXPECT_EQ(ToJson(place), promised(sheet, ++row, "nReward"));
        EXPECT_EQ(promised(sheet, row + 1, "nReward"), "[]") << name; // no place is missing
    }

    auto texts = Columns("StringInfo", "nIdx", "szString_ENG");
    // Titles and memos are numbers of texts. ToJson() writes a number as bare digits, the form of
    // the keys in texts; a quoted text would not be found.
    for (auto* name : {"timeboss", "dragonraid", "arena", "worldbossmail"})
        for (auto& [key, value] : *content.Find(name)->as<Fields>())
            EXPECT_TRUE(!(key.ends_with("title") || key == "memo") || texts.contains(ToJson(value)))
                << name << " " << key;
}
