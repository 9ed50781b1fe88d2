// Each family of web services once, through the game's client and server.
#include "at_home.h"
#include "core/cipher.h"
#include "game_server/database.h"
#include "game_server/signature.h"
#include "service/save_cipher.h"
#include <set>

using namespace at_home;

namespace {

TEST_F(WebServices, SyncEventsMailsAndCoupons) {
    EXPECT_EQ(
        ToJson(game->Get("sync").res),
        R"({"time":)" + std::to_string(kNoon)
            + R"(,"zone":32400,"worldboss":{"respawnttl":{"1":-1}},"scrnoti":["[1010001]"],"limitver":0,"mtsch":""})");
    EXPECT_EQ(ToJson(game->Get("event").res), R"({"eventz":[{"nEvtIdx":1}]})");

    auto hero = std::to_string(game->NewHero());
    // The letter keeps kNoon as its date, so the very same text must come back after 29 days;
    // after 31 it is gone.
    auto mails =
        R"({"postdata":[{"nUIdx":5,"nPostTitleIdx":3010046,"szPostData":"{\"nUIdx\":5,\"nPostTitleIdx\":3010046,)"
        R"(\"rewardz\":[]}","RegDate":")"
        + ToText(DateTime{kNoon}) + R"("}]})";
    EXPECT_EQ(ToJson(game->Get("vdl/postbox/" + hero).res), mails);
    clock.Advance(29 * 86400.0);
    EXPECT_EQ(ToJson(game->Get("vdl/postbox/" + hero).res), mails);
    clock.Advance(2 * 86400.0);
    EXPECT_EQ(ToJson(game->Get("vdl/postbox/" + hero).res), R"({"postdata":[]})");

    auto coupon = [&](const char* code, const char* use = "") {
        return game->Put("coupon/use/" + hero, {{"code", code}}, Fields{{"coupon", code}, {"use", use}});
    };
    EXPECT_EQ(ToJson(coupon("LANTERN").res), R"({"couponinfo":{"rewarddata":[{"rewardtype":20}]}})");
    // Case makes no new coupon: small letters meet the one already used.
    EXPECT_EQ(coupon("lantern").ret, "fail_coupon_used");
    EXPECT_EQ(coupon("OLD").ret, "fail_date");
    EXPECT_EQ(coupon("' OR 1=1 --").ret, "fail_coupon");
    EXPECT_THAT(game->errors, IsEmpty()); // a refusal is an answer
}

TEST_F(WebServices, HeroesBelongToTheirAccount) {
    auto hero = game->NewHero();
    Game other(settings, "QORV002Vdlu2");
    auto mails = "vdl/postbox/" + std::to_string(hero);
    EXPECT_EQ(other.Get(mails).ret, "fail_hero");
    EXPECT_TRUE(other.Put("pilot/uid", {}, Fields{{"former", "QORV002Vdlu1"}}).isSuccess()); // the accounts are linked
    EXPECT_TRUE(other.Get(mails).isSuccess());
    // Linking moves the hero rather than sharing it: the former account is now refused the letters
    // it could read before.
    EXPECT_EQ(game->Get(mails).ret, "fail_hero");
    EXPECT_TRUE(game->Get("vdl/postbox/987654").isSuccess()); // from another server: whoever shows it first
    // The line before has bound this number to the first account, so the order of the two decides
    // who is refused.
    EXPECT_EQ(other.Get("vdl/postbox/987654").ret, "fail_hero");
}

TEST_F(WebServices, Rankings) {
    auto enter = [](Game& game, int64_t hero, int64_t score, const char* name) {
        return game.Put("ranking/dungeon_1/page/" + std::to_string(hero), {{"page", 0}, {"cnt", 2}},
                        Fields{{"score", score}, {"userdata", Hero(name)}});
    };
    auto mine = game->NewHero(), second = game->NewHero(), third = game->NewHero();
    enter(*game, second, 500, "Ben");
    enter(*game, third, 100, "Cleo");
    EXPECT_EQ(ToJson(enter(*game, mine, 300, "Anna").res),
              R"({"userrank":2,"bestscore":300,"ranking":[{"rank":1,"score":500,"userData":{"nn":"Ben"}},)"
              R"({"rank":2,"score":300,"userData":{"nn":"Anna"}}]})");
    EXPECT_EQ(*enter(*game, mine, 200, "Anna").res.Find("bestscore"), Node(300)); // the best one stays
    // Page 1 of two rows starts at rank 3. myrank belongs to the userkey and is given though that
    // hero is not on this page.
    EXPECT_EQ(ToJson(game->Get("ranking/dungeon_1", {{"page", 1}, {"cnt", 2}, {"userkey", mine}}).res),
              R"({"ranking":[{"rank":3,"score":100,"userData":{"nn":"Cleo"}}],"myrank":2,"myscore":300})");
    EXPECT_EQ(ToJson(game->Get("ranking/stage", {{"page", 0}, {"cnt", 5}, {"userkey", mine}}).res),
              R"({"ranking":[],"myrank":-1,"myscore":0})");
}

TEST_F(WebServices, Arena) {
    auto hero = game->NewHero();
    auto targets = game->Get("vdl/pvp/target", {{"useridx", hero}});
    EXPECT_THAT(Names(targets), ElementsAre("Anna", "Ben", "Cleo"));
    EXPECT_EQ(*targets.res.Find("myrank"), Node(-1));
    auto ben = ReadRecord<_Preset::_PCSimpleInfo>((*targets.res.Find("ranking")->as<Nodes>())[1].Find("userData"));
    EXPECT_EQ(ben->equippedWeapon1()->nInfoIdx, 1101);
    EXPECT_EQ(ben->equippedSkill1()->nInfoIdx, 201);

    // Reports a won fight. The winner takes the loser's place if that is better than his own, and
    // the loser falls in behind him.
    auto win = [&](int64_t enemy) {
        return game->Put("vdl/pvp/result", {},
                         Fields{{"useridx", hero}, {"enemyidx", enemy}, {"userdata", Hero("Me")}});
    };
    auto ranking = [&] { return Names(game->Get("vdl/pvp/rank", {{"startrank", 1}, {"endrank", 10}})); };
    EXPECT_EQ(*win(ben->nPilotIdx).res.Find("myrank"), Node(2));
    EXPECT_THAT(ranking(), ElementsAre("Anna", "Me", "Ben", "Cleo"));
    EXPECT_EQ(*win(ben->nPilotIdx).res.Find("myrank"), Node(2)); // behind already
    EXPECT_EQ(*win(1001).res.Find("myrank"), Node(1));
    EXPECT_THAT(ranking(), ElementsAre("Me", "Anna", "Ben", "Cleo"));
    const auto all = game->Get("vdl/pvp/rank", {{"startrank", 1}, {"endrank", 10}});
    for (int64_t nRank = 1; auto& row : ListIn(all.res, "ranking")) EXPECT_EQ(NumberIn(row, "rank"), nRank++);
    EXPECT_EQ(win(hero + 1).ret, "fail_enemy");
}

TEST_F(WebServices, Bosses) {
    auto mine = game->NewHero();
    Game other(settings, "other");
    auto others = other.NewHero();
    auto enter = [](Game& game, int64_t hero, const std::string& path, const char* name) {
        return game.Put(path, {}, Fields{{"userkey", hero}, {"userdata", Hero(name)}});
    };
    auto attack = [](Game& game, int64_t hero, const std::string& path, int64_t damage) {
        return game.Put(path, {}, Fields{{"useridx", hero}, {"nickname", "-"}, {"atkdmg", damage}});
    };

    EXPECT_EQ(enter(*game, mine, "vdl/timeboss/enter", "Anna").ret, "fail_time");
    clock.Advance(5 * 3600 + 60);
    EXPECT_EQ(ToJson(enter(*game, mine, "vdl/timeboss/enter", "Anna").res),
              R"({"bossmaxhp":1000,"bossdmg":0,"userz":[],"myscore":0})");
    EXPECT_EQ(attack(other, others, "vdl/timeboss/attack", 5).ret, "fail_enter");
    attack(*game, mine, "vdl/timeboss/attack", 300);
    // The 300 stand alone: the refused blow of 5 has left no damage. Ben has entered but not
    // struck, so he is not in userz.
    EXPECT_EQ(ToJson(enter(other, others, "vdl/timeboss/enter", "Ben").res),
              R"({"bossmaxhp":1000,"bossdmg":300,"userz":[{"score":300,"userData":"{\"nn\":\"Anna\"}"}],"myscore":0})");
    // The path may be whole, as the battle rooms have it.
    EXPECT_EQ(ToJson(attack(other, others, "/inapp/vdl/vdl/timeboss/attack", 400).res),
              R"({"bossmaxhp":1000,"bossdmg":700,"userz":[{"score":400,"userData":"{\"nn\":\"Ben\"}"},)"
              R"({"score":300,"userData":"{\"nn\":\"Anna\"}"}],"isdie":false})");
    EXPECT_EQ(ToJson(game->Get("vdl/timeboss/ranking", {{"page", 0}, {"cntperpage", 1}, {"userkey", mine}}).res),
              R"({"myrank":{"rank":2,"score":300},"nowpage":0,"rankz":[{"rank":1,"score":400,)"
              R"("userData":"{\"nn\":\"Ben\"}"}]})");
    clock.Advance(86400);
    EXPECT_EQ(*enter(*game, mine, "vdl/timeboss/enter", "Anna").res.Find("bossdmg"), Node(0)); // a new day

    EXPECT_EQ(enter(*game, mine, "vdl/worldboss/enter/2", "Anna").ret, "fail_boss");
    enter(*game, mine, "vdl/worldboss/enter/1", "Anna");
    enter(other, others, "vdl/worldboss/enter/1", "Ben");
    EXPECT_EQ(*attack(*game, mine, "vdl/worldboss/attack/1", 60).res.Find("isdie"), Node(false));
    EXPECT_EQ(ToJson(game->Get("vdl/worldboss/state").res), R"({"respawnttl":{"1":0}})"); // somebody fights it
    // Twenty seconds without a blow end the fight and turn 0 into -1. The 60 damage stays, for the
    // next 40 are enough to fell a boss of 100.
    clock.Advance(20);
    EXPECT_EQ(ToJson(game->Get("vdl/worldboss/state").res), R"({"respawnttl":{"1":-1}})");
    EXPECT_EQ(*attack(other, others, "vdl/worldboss/attack/1", 40).res.Find("isdie"), Node(true));
    EXPECT_EQ(*attack(*game, mine, "vdl/worldboss/attack/1", 61).res.Find("isdie"), Node(true)); // hears it too
    EXPECT_EQ(enter(*game, mine, "vdl/worldboss/enter/1", "Anna").ret, "fail_die");
    EXPECT_EQ(ToJson(game->Get("vdl/worldboss/state").res), R"({"respawnttl":{"1":3600}})");
    clock.Advance(3600);
    EXPECT_EQ(ToJson(game->Get("vdl/worldboss/state").res), R"({"respawnttl":{"1":-1}})");
    EXPECT_EQ(*enter(*game, mine, "vdl/worldboss/enter/1", "Anna").res.Find("bossdmg"), Node(0));

    // The ban is written into the database beside the running server, which must notice it on the
    // next request: the same hero entered just before.
    Database(folder / "home.db").Do("UPDATE heroes SET banned = 1 WHERE idx = ?", {mine});
    EXPECT_EQ(enter(*game, mine, "vdl/worldboss/enter/1", "Anna").ret, "fail_banned");
}

// Plays for prizes and reads them from the postbox, where they arrive once a boss has fallen or a
// ranking has ended. The hero idle is there to get nothing.
class Prizes : public WebServices {
protected:
    // Enters before striking, because a blow without entering is refused. The replies are dropped,
    // so a refused entry passes quietly and the letters must show what counted.
    void Hit(int64_t hero, const std::string& boss, const std::string& which, int64_t damage) {
        game->Put("vdl/" + boss + "/enter" + which, {}, Fields{{"userkey", hero}, {"userdata", Hero("-")}});
        game->Put("vdl/" + boss + "/attack" + which, {},
                  Fields{{"useridx", hero}, {"nickname", "Zoe"}, {"atkdmg", damage}});
    }
    // Of each letter: the values of its text, and its rewards.
    std::string Letters(int64_t hero) {
        // Letters become one string in the order of the postbox, so a comparison covers their
        // order and number too. Mails without a postMemo, such as the one in the mail test, are
        // left out.
        std::string letters;
        std::set<int64_t> numbers;
        auto reply = game->Get("vdl/postbox/" + std::to_string(hero));
        for (auto& row : ListIn(reply.res, "postdata")) {
            EXPECT_TRUE(numbers.insert(NumberIn(row, "nUIdx")).second);
            auto mail = ParseJson(TextIn(row, "szPostData"));
            if (auto* memo = mail.Find("postMemo"))
                letters += ToJson(*memo->Find("memoParamz")) + ToJson(*mail.Find("rewardz"));
        }
        return letters;
    }
    void Raid(int64_t hero, int64_t score) {
        game->Put("ranking/dragonraid/page/" + std::to_string(hero), {{"page", 0}, {"cnt", 1}},
                  Fields{{"score", score}, {"userdata", Hero("-")}});
    }
    // These are made while the fixture is constructed, before SetUp would run, so game has to be
    // ready when the base class's constructor is done.
    int64_t first = game->NewHero(), second = game->NewHero(), third = game->NewHero(), idle = game->NewHero();
};

TEST_F(Prizes, OfAWorldBoss) {
    Hit(idle, "worldboss", "/1", 0);
    Hit(first, "worldboss", "/1", 60);
    EXPECT_EQ(Letters(first), "");
    for (int i = 0; i < 2; ++i) Hit(second, "worldboss", "/1", 40); // it falls only once
    EXPECT_EQ(Letters(first), R"(["Zoe","1"]["share"])");
    // 60 and 40 make the 100 that fell it. The horn goes with the last blow and not with the
    // greatest damage.
    EXPECT_EQ(Letters(second), R"(["Zoe","1"]["share","horn"])");
    EXPECT_EQ(Letters(idle), "");

    clock.Advance(3600);
    Hit(first, "worldboss", "/1", 100);
    EXPECT_EQ(Letters(first), R"(["Zoe","1"]["share"]["Zoe","1"]["share","horn"])");
    // Letters that were already fetched are gone after 31 days; those in the time boss test, not
    // yet asked for, outlast 40.
    clock.Advance(31 * 86400.0);
    EXPECT_EQ(Letters(first), "");
}

TEST_F(Prizes, OfASeasonInTheArena) {
    auto win = [&](int64_t hero, int64_t enemy) {
        game->Put("vdl/pvp/result", {}, Fields{{"useridx", hero}, {"enemyidx", enemy}, {"userdata", Hero("Me")}});
    };
    auto ranking = [&] { return Names(game->Get("vdl/pvp/rank", {{"startrank", 1}, {"endrank", 10}})); };
    win(first, 1003);
    win(second, 1002);
    win(third, 1001);
    // Each winner moves in just ahead of the one he beat: first before Cleo, second before Ben,
    // third before Anna. That makes ranks 5, 3 and 1, which the prizes below go by.
    EXPECT_THAT(ranking(), ElementsAre("Me", "Anna", "Me", "Ben", "Me", "Cleo"));
    // Noon of a Tuesday plus five days is Sunday noon; twelve hours less a minute lead to 23:59.
    clock.Advance(5 * 86400 + 12 * 3600 - 60); // the last minute of Sunday
    EXPECT_EQ(Letters(third), "");
    clock.Advance(60);
    EXPECT_EQ(Letters(third), R"(["1"]["crown"])");
    EXPECT_EQ(Letters(second), R"(["3"]["ribbon"])");
    EXPECT_EQ(Letters(first), R"(["5"]["apple"])");
    EXPECT_EQ(Letters(idle), "");
    EXPECT_THAT(ranking(), ElementsAre("Anna", "Ben", "Cleo")) << "a new season";
    // The ranking has started again with three rows, so beating 1003 now gives place 3 and not 5.
    win(first, 1003);
    clock.Advance(7 * 86400);
    EXPECT_EQ(Letters(first), R"(["5"]["apple"]["3"]["ribbon"])");
}

TEST_F(Prizes, OfTheTimeBoss) {
    clock.Advance(7 * 3600 - 60); // its last minute
    for (auto [hero, damage] : {std::pair(first, 1), {second, 20}, {third, 10}, {idle, 0}})
        Hit(hero, "timeboss", "", damage);
    clock.Advance(180);
    // Two minutes after the end a blow still counts: 30 more lift first above second's 20. The
    // prizes therefore wait, and are there five minutes later.
    Hit(first, "timeboss", "", 30);
    EXPECT_EQ(Letters(first), "");
    clock.Advance(300);
    EXPECT_EQ(Letters(first), R"(["1"]["gold"])");
    EXPECT_EQ(Letters(third), R"(["3"]["tin"])");
    EXPECT_EQ(Letters(idle), "");

    clock.Advance(23 * 3600);
    // second is alone on the next day, so 5 are enough for the first place.
    Hit(second, "timeboss", "", 5);
    clock.Advance(40 * 86400.0); // letters wait for who is away
    EXPECT_EQ(Letters(second), R"(["2"]["tin"]["1"]["gold"])");
}

TEST_F(Prizes, OfTheDragonRaid) {
    Raid(first, 201); // the three opponents have 500, 200 and 100
    // The scores are now 500, 201, 200, 100 and 1, so the hero first has rank 2 and the hero
    // second rank 5.
    Raid(second, 1);
    clock.Advance(12 * 3600 - 1);
    EXPECT_EQ(Letters(first), "");
    clock.Advance(1);
    // Entering the new hunt before the old letters are read must not overwrite the old result:
    // second still gets rank 5 for the 1, and a day later rank 1 for 501 against 500.
    Raid(second, 501); // a new hunt
    EXPECT_EQ(Letters(first), R"(["2"]["claw"])");
    EXPECT_EQ(Letters(second), R"(["5"]["ash"])");
    auto ranking = game->Get("ranking/dragonraid", {{"page", 0}, {"cnt", 9}, {"userkey", first}});
    EXPECT_THAT(ListIn(ranking.res, "ranking"), testing::SizeIs(4));

    clock.Advance(86400);
    EXPECT_EQ(Letters(first), R"(["2"]["claw"])");
    EXPECT_EQ(Letters(second), R"(["5"]["ash"]["1"]["scale"])");
}

TEST_F(Prizes, DoNotWaitForADateThatWasWrong) {
    clock.Advance(400 * 86400.0);
    // Both happen while the clock is 400 days ahead. Once it is set back, the boss's return and
    // the hunt's end would lie more than a year away; the server must settle both at once instead.
    Hit(first, "worldboss", "/1", 100);
    Raid(first, 201);
    clock.Advance(-400 * 86400.0);
    EXPECT_EQ(ToJson(game->Get("vdl/worldboss/state").res), R"({"respawnttl":{"1":-1}})");
    EXPECT_EQ(Letters(first), R"(["Zoe","1"]["share","horn"]["2"]["claw"])");
}

TEST_F(WebServices, Purchases) {
    auto hero = game->NewHero(), another = game->NewHero();
    // The receipt travels as JSON text within the query. Its token must be the signature over this
    // order and product under the store's key.
    auto check = [&](int64_t hero, const char* id, const std::string& token) {
        auto receipt = ToJson(Fields{{"orderId", id}, {"productId", "cash1"}, {"purchaseToken", token}});
        return ToJson(
            game->Get("purchase/playstore", {{"purchaseId", id}, {"receipt", receipt}, {"userkey", hero}}).res);
    };
    auto right = SignPurchase(settings.storeKey, "order1", "cash1");
    const char *yes = R"({"result":true,"result_message":""})",
               *no = R"({"result":false,"result_message":"error_receipt"})";
    EXPECT_EQ(check(hero, "order1", right), yes);
    EXPECT_EQ(check(hero, "order1", right), yes); // the first answer may have been lost
    EXPECT_EQ(check(another, "order1", right), yes);
    EXPECT_EQ(check(hero, "order2", right), no);
    EXPECT_EQ(check(hero, "order2", ""), no);
    game->web.SetAccount("a stranger");
    // The receipt is genuine, but the order is taken by the first account, hence another message
    // than for a false one. NewHero comes after SetAccount, so that the hero is the stranger's.
    EXPECT_EQ(check(game->NewHero(), "order1", right), R"({"result":false,"result_message":"error_needconsume"})");
}

TEST_F(WebServices, SavesInTheCloud) {
    SaveCipher cipher(settings, "u1");
    // The account name holds a slash, a space and a letter beyond ASCII. Without Escape the slash
    // would split the path.
    const std::string path = "gamedata/" + web::Escape("QORV/002 Vdl\xC3\xA9u1");
    auto save = [&](const Node& userdata) { return game->Put(path, {}, Fields{{"userdata", userdata}}); };
    // Returns the decoded save, or the whole reply if it has no userdata, as for an account that
    // has not saved yet.
    auto load = [&] {
        auto reply = game->Get(path);
        auto* text = reply.res.Find("userdata");
        return text ? std::string(ByteView(cipher.FromText(*text->as<std::string>())).text()) : ToJson(reply.res);
    };
    EXPECT_EQ(load(), "{}");
    EXPECT_EQ(*save(cipher.ToText("first")).res.Find("lastupdateepoch"), Node(kNoon));
    EXPECT_EQ(load(), "first");

    for (const Node& broken : {Node(), Node(""), Node(5), Node("<html>"), Node("AAA")})
        EXPECT_EQ(save(broken).nStatus, 400) << ToJson(broken);
    EXPECT_EQ(load(), "first");

    // Many at once: the last one stays, in whatever order they arrive.
    int32_t nDone = 0;
    // All twenty are sent without waiting for a reply. The loop below turns the client's frames
    // until every one has succeeded.
    for (int i = 1; i <= 20; ++i)
        game->web.Put(path, {}, Fields{{"userdata", cipher.ToText("save " + std::to_string(i))}},
                      [&](const WebReply& reply) { nDone += reply.isSuccess(); });
    while (nDone < 20) game->Frame();
    EXPECT_EQ(load(), "save 20");

    // The server keeps it when it is started again.
    server.reset();
    settings.webAddress = nullptr;
    server = StartHomeServer(settings, quiet);
    game.emplace(settings);
    EXPECT_EQ(load(), "save 20");

    // A device whose clock is ahead does not keep the next one from saving.
    clock.Advance(8 * 60);
    // This save is dated eight minutes after the one that follows. Going by the date alone would
    // turn the later one away, yet it has to win.
    save(cipher.ToText("ahead"));
    clock.Advance(-8 * 60);
    game.emplace(settings);
    EXPECT_TRUE(save(cipher.ToText("later")).isSuccess());
    EXPECT_EQ(load(), "later");
}

TEST_F(WebServices, NoRecordMakesAListUnreadable) {
    // 198 arrays in an object are 199 levels. A ranking that carried this would nest it deeper
    // still, so the record is refused on arrival and 5555 does not appear in the list.
    auto deep = R"({"a":)" + std::string(198, '[') + std::string(198, ']') + "}";
    EXPECT_EQ(
        game->Put("vdl/pvp/result", {}, Fields{{"useridx", 5555}, {"enemyidx", 1001}, {"userdata", deep}}).nStatus,
        400);
    // INT64_MAX as a rank must not overflow: as the end it means all rows, as the start it lies
    // past the last one.
    EXPECT_THAT(Names(game->Get("vdl/pvp/rank", {{"startrank", 1}, {"endrank", INT64_MAX}})),
                ElementsAre("Anna", "Ben", "Cleo"));
    EXPECT_THAT(Names(game->Get("vdl/pvp/rank", {{"startrank", INT64_MAX}, {"endrank", INT64_MAX}})), IsEmpty());
}

TEST_F(WebServices, KeysAndSavesAtHomeAreTheOwnersAlone) {
    using std::filesystem::perms;
    // Exact equality leaves no rights to group or others. home.db-wal is SQLite's write-ahead log,
    // which holds recent changes and so needs the same rights as the database.
    for (auto* name : {"store.key", "home.db", "home.db-wal"})
        EXPECT_EQ(status(folder / name).permissions(), perms::owner_read | perms::owner_write) << name;
}
}
