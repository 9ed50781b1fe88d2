// The service with the game's own web services: what comes from there, late or broken or never.
#include "core/files.h"
#include "game.h"
#include "game_server/database.h"
#include "game_server/json.h"
#include "records/account_messages.h"
#include "records/battle_room_messages.h"
#include "records/event_messages.h"
#include "records/hero_messages.h"
#include "records/notices.h"
#include "records/post.h"
#include "records/shop_messages.h"
#include "service/http.h"
#include "service/web_home.h"
#include "tables/shop.h"
#include "texts/contents.h"
#include <thread>
#include <unistd.h>

using enum ERRCODE;

// Runs the service against its own web services, whose files lie in a folder made for the test,
// and checks purchases, mails, coupons, the arena, bosses and cloud saves. A request only starts
// the work and its answer arrives through the service's timer, so Until drives the timer until a
// condition holds, and Next makes a request and waits for one type of message. Tests move the
// game's clock by hand. Signing in and selecting a slot stands for closing and reopening the game:
// handler.save is what the player's device keeps, and the folder is what the web keeps. SetFault
// spoils the web's answers until it is lifted or the web is started anew.
class Online : public Game {
protected:
    // The content must be on disk before signing in, because that starts the web with these
    // settings. The hero's number comes from the web, so the constructor waits until it is above
    // zero. The post box is emptied last, so that tests count only their own mails.
    Online() {
        std::filesystem::remove_all(folder);
        WriteContent();
        settings.homeFolder = folder.string();
        settings.homeContent = (folder / "content.json").string();
        SignIn(); // also starts the web services
        MakeHero();
        Until([&] { return my().nPilotIdx() > 0; });
        service->data.postBox.postBoxz().clear(); // gifts of the hour
    }
    // The service goes first, since its web keeps files such as home.db in this folder.
    ~Online() override {
        service.reset();
        std::filesystem::remove_all(folder);
    }
    // The tests count on the odd entries: event 2 lacks most fields, one dungeon boost is x, one
    // mail has a reward of kind 5, and the coupon OLD ended in 2021. The time boss is open from 17
    // to 19 o'clock.
    void WriteContent() {
        WriteFile(folder / "content.json", R"({
            "notices": ["[1010001]"],
            "events": [{"nEvtIdx": 1, "nEvtType": 1000, "nTitleStringIdx": 1, "nOrder": 1, "nEvtState": 1,
                        "StartDT": "2020-01-01T00:00:00Z", "EndDT": "2030-01-01T00:00:00Z", "szWeekFilterz": "",
                        "szBannerSubUrlz": "", "szMainSubUrlz": "", "fExpBoost": 2, "fGhemBoost": 1.5,
                        "szDungeonRewardBoost": "1,x,3"},
                       {"nEvtIdx": 2, "nEvtType": 1000}],
            "coupons": [{"code": "LANTERN", "from": "", "to": "", "rewarddata": [{"rewardtype": 21, "cnt": 30}]},
                        {"code": "SECOND", "from": "", "to": "", "rewarddata": [{"rewardtype": 21, "cnt": 30}]},
                        {"code": "OLD", "from": "", "to": "2021-01-01T00:00:00Z", "rewarddata": []}],
            "mails": [{"nUIdx": 5, "nPostTitleIdx": 3010046, "rewardz": [{"rewardtype": 20, "cnt": 100},
                       {"rewardtype": 5, "cnt": 9}, {"rewardtype": 21, "cnt": 7}]}],
            "timeboss": {"maxhp": 1000, "fromhour": 17, "tohour": 19},
            "worldbosses": [{"idx": 1, "maxhp": 100, "backsec": 3600}],
            "outfits": {"Warrior": [{"pos": 1, "row": 41}, {"pos": 111, "row": 1101}]},
            "opponents": [{"name": "Ada", "class": "Warrior", "level": 5}, {"name": "Ben", "class": "Warrior", "level": 4},
                          {"name": "Cleo", "class": "Warrior", "level": 3}, {"name": "Dora", "class": "Warrior", "level": 2}]
        })");
    }
    // Messages are cleared first, so an earlier answer of the same type can't end the wait. The
    // result points to a message that the handler holds, so take what is needed from it before the
    // next call clears the list.
    template <class M> const M* Next(auto request) { // what the request is answered with
        handler.messages.clear();
        request();
        Until([&] { return handler.Last<M>(); });
        return handler.Last<M>();
    }
    void Until(auto done) {
        // The condition is checked before each round, so one that already holds doesn't run the
        // timer. 20,000 rounds of 200 microseconds allow at least four seconds of real time, which
        // is apart from the game's clock.
        for (int i = 0; i < 20'000 && !done(); ++i) {
            service->OnTimer();
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
        ASSERT_TRUE(done());
    }

    // The process number keeps test runs at the same time out of each other's folders.
    std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / ("online" + std::to_string(getpid()));
};

TEST_F(Online, NewsEventsAndBosses) {
    Until([&] { return handler.Last<SM_K7_Req_EventList>() && handler.Last<SM_VD_Msg_ScrollNotice>(); });
    EXPECT_EQ(service->data.eventlistdata.GetBoostEventValue().fExp, 2);
    // The boost is the text "1,x,3". The third value must be found although the second is no
    // number.
    EXPECT_EQ(service->data.eventlistdata.GetDungeonRewardEventValue(3), 3);
    EXPECT_EQ(my().GetWorldBossData().GetBossNpc(1)->bIsOpen, true);
    handler.messages.clear();
    clock.Advance(11); // for another sync
    service->OnTimer();
    Next<SM_VD_Req_WorldBossState>([&] { req().ReqVDLWorldBossState(); });
    EXPECT_FALSE(handler.Last<SM_VD_Msg_ScrollNotice>());
}

// The clock on the wall is nine hours ahead of UTC. What is kept must not depend on it, nor on who was asked first.
TEST_F(Online, TimesAreUniversalAndDaysThoseOfTheWall) {
    // Clearing the server's time makes the restarted game work out the day and all remaining times
    // from its save, as a new process would.
    auto restart = [&] { // and look before the web has answered
        req().SaveDataWrite();
        service.reset();
        Clock::SetServer({});
        SignIn();
        req().ReqVDLSelectCharacter(slots[0]);
    };
    auto hear = [&] { // all that is asked now. An answer from before the clock moves would come too late
        service->OnTimer();
        Until([&] { return !req().IsWaitingForWeb(); });
        service->OnTimer();
    };
    // Answers are collected before the clock jumps as well as after. The 11 seconds are enough for
    // another sync to be due, and the expectations below subtract them.
    auto sync = [&] {
        hear();
        clock.Advance(11);
        service->OnTimer();
        hear();
    };
    sync();
    // Only the 11 seconds of the sync may be missing. A mix-up of UTC and local time would show
    // here as nine hours.
    EXPECT_EQ(my().GetMercenarySlotFreeSec(), GlobalValue::nMercenarySlotFreeSec - 11);
    EXPECT_EQ(K7DAzi::Util::NowEpoch(), Clock::Utc().seconds);
    EXPECT_EQ(Calendar(K7DAzi::Util::GetServerTime()).hour, 12);

    // Today is looked up at each call, because restart replaces the service and a kept reference
    // would point into the old one. Returning a reference lets the test set the points as well.
    auto points = [&]() -> int32_t& { return service->data.dailyQuest.Today().nAchievePoint; };
    clock.Advance(12 * 3600); // soon after midnight, while it is yesterday in Greenwich
    EXPECT_EQ(points(), 0);
    points() = 30;
    restart();
    EXPECT_EQ(points(), 30);
    sync();
    EXPECT_EQ(points(), 30);
    // It is now about nine in the morning on the wall and midnight in UTC. The points belong to
    // the wall's day, so they stay.
    clock.Advance(9 * 3600); // the day turns in Greenwich
    restart();
    EXPECT_EQ(points(), 30);

    // The end of summer time makes nothing last longer.
    my().potionSaveData->nExpPotionEndEpoch = K7DAzi::Util::NowEpoch() + 1800;
    // The zone drops from nine hours to eight a minute from now, and the next line goes past that
    // moment. The potion's end is kept in UTC seconds, so the repeated hour adds nothing: 1800 -
    // 120 - 11 leaves 1669.
    clock.ChangeZone(Clock::Utc().seconds + 60, 8);
    clock.Advance(120);
    restart();
    sync();
    EXPECT_EQ(my().GetExpPotionRemainSec(), 1800 - 120 - 11);
}

// A shared server stands in another zone than the player. Its days hold from the start on.
TEST_F(Online, DaysAreTheServersBeforeItHasAnswered) {
    // Noon at nine hours ahead is 3:00 UTC, which is 19:00 of the day before at eight hours
    // behind.
    K7DAzi::Util::SetServerTime(Clock::Utc().seconds, -8 * 3600);
    EXPECT_EQ(Calendar(K7DAzi::Util::GetServerTime()).hour, 19);
    req().SaveDataWrite();
    service.reset();
    Clock::SetServer({});
    clock.ChangeZone(Clock::Utc().seconds, 2); // he has travelled
    SignIn();
    // With the server's time cleared and the player's zone at two hours, his own clock would say
    // 5:00. The hour is still 19, so the server's offset came back with the save.
    EXPECT_EQ(Calendar(K7DAzi::Util::GetServerTime()).hour, 19);
}

TEST_F(Online, MailsAreOpenedOnce) {
    auto box = [&] {
        handler.messages.clear();
        req().ReqPostBox();
        Until([&] { return std::ranges::count(handler.Commands(), 412002) == 2; }); // what there was; what the web has
        return handler.Last<SM_K7_Req_PostBox>()->listPostBox;
    };
    auto mails = box();
    ASSERT_THAT(mails, SizeIs(1));
    // Of the three rewards, kinds 20, 5 and 21, the one of kind 5 is dropped and the mail itself
    // stays.
    EXPECT_THAT(mails[0]->rewardItemz, SizeIs(2)); // without the unknown kind
    auto nCash = my().nCash();
    req().ReqPostBoxOpen(5);
    // The second request follows at once, before the timer has run, and must already be refused.
    // The 7 cash of the mail is then paid once.
    req().ReqPostBoxOpen(5);
    EXPECT_EQ(handler.Last<SM_K7_Req_PostBoxOpen>()->nErrCode, POSTBOX_OPEN_FAIL);
    EXPECT_EQ(my().nCash(), nCash + 7);
    EXPECT_THAT(box(), IsEmpty());
    req().SaveDataWrite();
    SignIn();
    req().ReqVDLSelectCharacter(slots[0]);
    EXPECT_THAT(box(), IsEmpty());
    // What is remembered of opened mails must outlast a device date that jumps 400 days ahead and
    // back again. Other mails may have come meanwhile, so only those from the server are refused.
    for (double fDays : {400, -400}) { // the date is ahead once
        clock.Advance(fDays * 86400);
        for (auto& mail : box()) EXPECT_FALSE(mail->isFromServer());
    }
}

TEST_F(Online, Coupons) {
    auto use = [&](const char* szCode) {
        clock.Advance(2);
        return Next<SM_K7_Req_CouponUse>([&] { req().ReqCouponUse(szCode); })->nErrCode;
    };
    // Blanks around the code and small letters make no difference, and the next try with the plain
    // form counts as the same coupon.
    EXPECT_EQ(use(" lantern "), SUCCESS);
    auto& mails = service->data.postBox.postBoxz();
    ASSERT_THAT(mails, SizeIs(1));
    EXPECT_EQ(mails[0]->nTitleIdx, Say::YourCode);
    EXPECT_EQ(mails[0]->nExpireUnixTime - mails[0]->nRecvUnixTime, 30 * 86400);
    EXPECT_EQ(use("LANTERN"), COUPONUSE_FAIL_USED);
    EXPECT_EQ(use("OLD"), COUPONUSE_FAIL_TIMEOUT);
    EXPECT_EQ(use("no such"), COUPONUSE_FAIL);
    EXPECT_THAT(mails, SizeIs(1));

    service->home->SetFault(GameServer::Fault::Short); // the answer is lost, and the game closed
    EXPECT_EQ(use("SECOND"), COUPONUSE_FAIL);
    SignIn();
    req().ReqVDLSelectCharacter(slots[0]);
    // The try whose answer was lost costs the player nothing: the repeat is granted and only the
    // one after it is refused. That leaves two mails, one for each code.
    EXPECT_EQ(use("SECOND"), SUCCESS);
    EXPECT_EQ(use("SECOND"), COUPONUSE_FAIL_USED);
    EXPECT_THAT(service->data.postBox.postBoxz(), SizeIs(2));
}

TEST_F(Game, SendsCrashReportsIfThePlayerAgrees) {
    // The reports are added on the collector's thread and counted on this one.
    std::mutex lock;
    std::vector<httplib::Params> reports;
    httplib::Server collector;
    collector.Get("/log", [&](auto& request, auto&) {
        std::lock_guard guard(lock);
        reports.push_back(request.params);
    });
    // The port is chosen and bound here, before the thread starts listening, so the address
    // already holds the right number.
    settings.logAddress = "http://127.0.0.1:" + std::to_string(collector.bind_to_any_port("127.0.0.1")) + "/log";
    std::jthread thread([&] { collector.listen_after_bind(); });
    // The lock is let go before each sleep, so the collector can add a report meanwhile. Running
    // out of time only returns, and the count after the stop tells whether a report is missing.
    auto wait = [&](size_t nReports) {
        for (int i = 0; i < 5000; ++i, std::this_thread::sleep_for(std::chrono::milliseconds(1)))
            if (std::lock_guard guard(lock); reports.size() == nReports) return;
    };
    SignIn();
    // Sent before the player has agreed. If it got through, the count and the first report below
    // would be wrong.
    req().ReqExceptionSave("private");
    settings.bSendLogs = true;
    SignIn();
    MakeHero("Anna");
    req().ReqExceptionSave("a한b");
    wait(1);
    const std::string szLong(1200, 'x');
    req().ReqExceptionSave(szLong);
    wait(2);
    req().ReqLogSave(szLong);
    wait(3);
    // This must come before the ASSERT, which may leave the test. The jthread joins when it is
    // destroyed, and would wait without end for a collector that still listens.
    collector.stop();
    ASSERT_THAT(reports, SizeIs(3));
    // An exception's text is cut to 1000 characters, while the saved log keeps all 1200.
    EXPECT_THAT(reports[1], testing::Contains(testing::Pair("message", szLong.substr(0, 1000))));
    EXPECT_THAT(reports[2], testing::Contains(testing::Pair("message", szLong)));
    // These four fields and no others are sent. The hero has no number from a web here, hence -1,
    // and the letters outside ASCII arrive unchanged.
    EXPECT_THAT(reports[0],
                testing::UnorderedElementsAre(testing::Pair("pilotidx", "-1"), testing::Pair("nickname", "Anna"),
                                              testing::Pair("hash", "0166D849F21A9D699D896EA2A79A375F"),
                                              testing::Pair("message", "a한b")));
}

TEST_F(Game, PlaysWithoutWebServicesIfTheyCantStart) {
    // /dev/null is no folder, so nothing can be created below it.
    settings.homeFolder = "/dev/null/web";
    SignIn();
    EXPECT_FALSE(service->home);
    EXPECT_EQ(MakeHero(), SUCCESS);
    Play(20);
    EXPECT_THAT(handler.exceptions, SizeIs(1)) << "the log says why";
    EXPECT_EQ(handler.nErrors, 0);
}

TEST_F(Online, ADamagedDatabaseIsPutAsideForANewOne) {
    const auto file = folder / "home.db";
    // The first round spoils the first 4096 bytes, the second another 4096 from 8192 on. The file
    // put aside in the first round is still there, so the second one needs another name.
    for (auto [nFrom, szAside] : {std::pair(0, "home.db.damaged"), // the head that names its kind
                                  {8192, "home.db.damaged2"}}) {   // the rows of a table
        // The file is read and changed only while no service has it open.
        service.reset();
        auto damaged = ReadFile(file).value();
        std::fill(damaged.begin() + nFrom, damaged.begin() + nFrom + 4096, 0xA5);
        WriteFile(file, damaged);
        handler.exceptions.clear();
        SignIn();
        EXPECT_THAT(handler.exceptions, ElementsAre(testing::HasSubstr("database")));
        // What is put aside must be byte for byte the damaged file, so that nothing in it is lost.
        EXPECT_EQ(ReadFile(folder / szAside), damaged);
        req().ReqVDLSelectCharacter(slots[0]);
        // Works in both rounds, because each new database knows nothing of coupons used before.
        EXPECT_EQ(Next<SM_K7_Req_CouponUse>([&] { req().ReqCouponUse("LANTERN"); })->nErrCode, SUCCESS);
    }
}

TEST_F(Online, SoIsWhatTheGameMayNotWrite) { // here folders stand for files of another user
    service.reset();
    // A folder can't be opened as a file whoever runs the test, whereas permission bits don't hold
    // back root.
    for (auto* szFile : {"home.db", "home.db-wal", "store.key"}) {
        std::filesystem::remove(folder / szFile);
        std::filesystem::create_directory(folder / szFile);
    }
    SignIn();
    EXPECT_TRUE(service->home);
    EXPECT_TRUE(is_directory(folder / "home.db.damaged"));
    EXPECT_TRUE(req().ClosedHome().empty());
    req().ReqVDLSelectCharacter(slots[0]);
    EXPECT_EQ(Next<SM_K7_Req_CouponUse>([&] { req().ReqCouponUse("LANTERN"); })->nErrCode, SUCCESS);
}

TEST_F(Online, DevelopersSeeWhatIsRare) {
    settings.bDeveloper = true;
    SignIn();
    req().ReqVDLSelectCharacter(slots[0]);
    StartBattle();
    auto say = [&](const char* szLine) { req().ReqChat(szLine, CHAT_TYPE::CHEAT); };
    for (auto* szLine : {"::contentopen", "::bossclearpacket", "::bossdungeonliverank", "::pvpresult", "::regpvpdummy",
                         "::dungeonrewardtest 1", "::dummymercenarymake", "::mercenaryequiptest"})
        say(szLine);
    EXPECT_TRUE(handler.Last<SM_K7_Msg_MissionEnd>() && handler.Last<SM_VD_Msg_BattleStageBossClear>());
    EXPECT_THAT(handler.Last<SM_VD_Msg_BossDungeonLiveInfo>()->liveRankz, SizeIs(5));
    EXPECT_THAT(handler.Last<SM_VD_Req_PVPResult>()->nEnemyHealz, SizeIs(4));
    // Counts the open mercenaries apart from the entries: the dictionary holds ten, and six of
    // them are open.
    EXPECT_EQ(std::ranges::count_if(my().mercenaryDic, [](auto& m) { return MercenaryData(m.value).IsOpen(); }), 6);
    EXPECT_THAT(my().mercenaryDic, SizeIs(10));
    // The opponents are written to a file in the web's folder, so they are counted there.
    auto opponents = record::ParseJson(ByteView(ReadFile(folder / "pvpdummy.json").value()).text());
    EXPECT_THAT(*opponents.as<record::Nodes>(), SizeIs(100));
    EXPECT_THAT(Next<SM_VD_Req_DungeonTopRank>([&] { say("::dungeonresult"); })->rankz, SizeIs(1));
    EXPECT_TRUE(Next<SM_VD_Req_DungeonTopRank>([&] { say("::bossdungeonresult"); })->bIsBossDungeon);
    // Asks the database itself, because the answers above only show that a result was displayed
    // and not whether a score was entered.
    EXPECT_EQ(Database(folder / "home.db").Number("SELECT count(*) FROM scores WHERE ranking = 'dragonraid'"), 0)
        << "which pays tomorrow";
    auto nCash = my().nCash();
    EXPECT_EQ(Next<SM_K7_Req_IAP>([&] { say("::iapbuy 1"); })->nErrCode, SUCCESS);
    EXPECT_GT(my().nCash(), nCash);
}

// Makes receipts with the key from the web's own folder, so the web checks them as it would check
// those of a store, and reports them through the usual request.
class Purchases : public Online {
protected:
    // The receipt is text within text: the proof becomes a string under "json", and that object
    // becomes a string under "Payload". The token is made from the key, purchaseId and product,
    // but not from orderId, so szShownOrder can show the same purchase under another order. A
    // forged one differs only in its token.
    Text Receipt(const char* szOrder, bool bIsForged = false, const char* szShownOrder = nullptr) {
        auto key = std::string(ByteView(ReadFile(folder / "store.key").value()).text());
        auto product = std::string(Product().szIAPKey_Google);
        auto proof = record::Fields{{"orderId", szShownOrder ? szShownOrder : szOrder},
                                    {"purchaseId", szOrder},
                                    {"productId", product},
                                    {"purchaseToken", bIsForged ? "0" : SignPurchase(key, szOrder, product)}};
        return record::ToJson(
            record::Fields{{"Payload", record::ToJson(record::Fields{{"json", record::ToJson(proof)}})}});
    }
    // Takes the first row that gives cash and belongs to no package, and throws if the table has
    // none.
    static const IAP4CashInfo& Product() {
        for (auto* row : Sheet<IAP4CashInfo>())
            if (row->nIAPValue > 0 && row->nPackageIdx < 1) return *row;
        throw std::runtime_error("nothing is for sale");
    }
    ERRCODE Report(const Text& szReceipt) {
        clock.Advance(2);
        return Next<SM_K7_Req_IAP>([&] { req().ReqIAP_Google(szReceipt); })->nErrCode;
    }
};

TEST_F(Purchases, CountOnce) {
    auto nCash = my().nCash();
    auto nWorth = 2 * (Product().nIAPValue + Product().nIAPValueBonus); // the first time
    EXPECT_EQ(Report(Receipt("one")), SUCCESS);
    auto nRich = my().nCash();
    // At least the doubled worth, because the gift comes on top. The exact sum is kept for the
    // comparison at the end.
    EXPECT_GE(nRich, nCash + nWorth);           // and a gift
    // A repeat is answered with success although it pays nothing, since a refusal would make the
    // store offer it again and again.
    EXPECT_EQ(Report(Receipt("one")), SUCCESS); // it may be forgotten
    // Only the shown order differs. The purchase is recognised by its purchaseId, so this too is a
    // repeat.
    EXPECT_EQ(Report(Receipt("one", false, "another order")), SUCCESS);
    req().SaveDataWrite();
    SignIn();
    req().ReqVDLSelectCharacter(slots[0]);
    EXPECT_EQ(Report(Receipt("one")), SUCCESS);
    EXPECT_EQ(Next<SM_K7_Req_IAP>([&] { req().ReqIAP_OneStore(R"({"orderId": "one"})"); })->nErrCode,
              IAP_FAIL_DUPLICATE_KEY);
    EXPECT_EQ(Report(Receipt("two", true)), IAP_FAIL);
    // One check for the five reports since nRich was taken: three repeats of the signed receipt,
    // one from another store and a forged one. None of them may have paid.
    EXPECT_EQ(my().nCash(), nRich);
}

TEST_F(Purchases, AreKnownByTheKeyOfTheirStore) {
    auto nCash = my().nCash();
    auto buy = [&](const Text& szKey) {
        return Next<SM_K7_Req_IAP>([&] { req().ReqIAP_Apple(req().MakeReceipt(STORE::APPLE, szKey)); })->nErrCode;
    };
    // The table is shared by all tests in the process, so the key is put back at the end. The
    // checks between are EXPECTs, which go on after a failure, so the last line is still reached.
    auto& szKey = InfozMgr::Instance().Edit<IAP4CashInfo>(Product().nIdx)->szIAPKey_IOS;
    auto szFormer = std::exchange(szKey, "only.there");
    EXPECT_EQ(buy(szKey), SUCCESS);
    EXPECT_GT(my().nCash(), nCash);
    // The product is the same, but this is its name in another store, and a receipt is looked up
    // by the key of the store it comes from.
    EXPECT_EQ(buy(Product().szIAPKey_Google), SHOPBUY_FAIL);
    szKey = szFormer;
}

TEST_F(Purchases, WaitUntilTheWebAnswers) {
    auto nCash = my().nCash();
    service->home->SetFault(GameServer::Fault::Broken);
    req().ReqIAP_Google(Receipt("one"));
    Until([&] { return handler.nErrors > 0; });
    // The web gave no usable answer, so the purchase is neither paid nor confirmed. Without the
    // confirmation it stays open.
    EXPECT_EQ(my().nCash(), nCash);
    EXPECT_FALSE(handler.Last<SM_K7_Req_IAP>());

    // The game is closed, and comes back.
    SignIn();
    req().ReqVDLSelectCharacter(slots[0]);
    // Nothing is requested after the restart. The open purchase was kept and is reported again by
    // itself, this time to a web without the fault.
    Until([&] { return handler.Last<SM_K7_Req_IAP>(); });
    EXPECT_EQ(handler.Last<SM_K7_Req_IAP>()->nErrCode, SUCCESS);
    EXPECT_GT(my().nCash(), nCash);
}

// Every server counts from the same number, so who comes second to a shared one has somebody else's.
TEST_F(Purchases, GoAlongWhenTheHeroNeedsANewNumber) {
    auto nFormer = my().nPilotIdx(), nCash = my().nCash();
    // The hero's row now belongs to another account, so the number that the hero goes by is no
    // longer his.
    Database(folder / "home.db").Do("UPDATE heroes SET account = 'another' WHERE idx = ?", {nFormer});
    req().ReqIAP_Google(Receipt("one"));
    Until([&] { return my().nCash() > nCash; });
    // The purchase was paid only after a new number had been given. The hero himself goes by it
    // once he is loaded again, as checked at the end.
    EXPECT_GT(req().nHeroNumber(), nFormer);
    req().SaveDataWrite();
    SignIn();
    ASSERT_THAT(slots, SizeIs(1));
    req().ReqVDLSelectCharacter(slots[0]);
    EXPECT_GT(my().nPilotIdx(), nFormer);
}

TEST_F(Purchases, OutlastTheirHeroWhenTheCloudsSaveIsTaken) {
    req().ReqVDLSaveUserData(false);
    Until([&] { return handler.Last<SM_VD_Req_SaveUserDataToServer>(); });
    // Taken while Anna is the only hero, so applying this copy later removes Berta.
    auto cloud = Next<SM_VD_Req_LoadUserData>([&] {
                     req().ReqVDLLoadUserDataFromServer("002", "QORV", "u1", false);
                 })->saveFileData;
    auto nCash = my().nCash();
    MakeHero("Berta");
    Until([&] { return req().nHeroNumber() > 0; });
    service->home->SetFault(GameServer::Fault::Broken);
    req().ReqIAP_Google(Receipt("one"));
    // An error shows that the report failed, so the purchase is still open when the save that
    // holds its hero is replaced.
    Until([&] { return handler.nErrors > 0; });
    ASSERT_EQ(req().ReqVDLApplyUserDataFromServer(cloud), SUCCESS);

    SignIn();
    ASSERT_THAT(slots, SizeIs(1));
    req().ReqVDLSelectCharacter(slots[0]);
    Until([&] { return handler.Last<SM_K7_Req_IAP>(); });
    // nCash was Anna's, and she is the only hero left, so the purchase made with Berta was paid to
    // her.
    EXPECT_GT(my().nCash(), nCash);
}

TEST_F(Purchases, CanComeBeforeThePlayer) {
    auto nCash = my().nCash();
    service.reset();
    // A service made without signing in has neither account nor hero, as when a store reports a
    // purchase while the game is still starting.
    service.emplace(handler, settings);
    req().ReqIAP_Google(Receipt("one"));
    Ptr<_VDL_SaveFileData> heroes;
    // The same steps as a sign-in, but by hand, because SignIn would replace the service that
    // already holds the receipt.
    req().ReqVDLSaveDataLoad("002", "QORV", "u1", handler.File(), heroes);
    req().ReqVDLSelectCharacter(heroes->saveSlotz[0]);
    Until([&] { return handler.Last<SM_K7_Req_IAP>(); });
    EXPECT_GT(my().nCash(), nCash);
}

TEST_F(Purchases, AreToldToTheStoreWhenTheyAreSaved) {
    auto receipt = Receipt("one");
    auto nCash = my().nCash();
    handler.bIsDiskFull = true;
    req().ReqIAP_Google(receipt);
    Until([&] { return my().nCash() > nCash; });
    // The cash is there but could not be saved. Confirming now would let the store forget a
    // purchase that is lost if the game closes.
    EXPECT_FALSE(handler.Last<SM_K7_Req_IAP>());
    handler.bIsDiskFull = false;
    auto nRich = my().nCash();
    EXPECT_EQ(Report(receipt), SUCCESS);
    // The repeated receipt is confirmed once it can be saved, and the cash is not paid a second
    // time.
    EXPECT_EQ(my().nCash(), nRich);
}

TEST_F(Purchases, AreCreditedToAHeroWhoseNumberComesInMidBattle) {
    MakeHero("Berta");
    // Started without waiting for the web's number, so the room knows her by a temporary one.
    StartBattle();
    auto nCash = my().nCash(), nInBattle = my().nPilotIdx();
    EXPECT_EQ(Report(Receipt("one")), SUCCESS);
    EXPECT_GT(my().nCash(), nCash);
    auto nNumber = req().nHeroNumber();
    EXPECT_GT(nNumber, 0);
    // The new number is held back while the battle runs. Changing it now would part her from the
    // room, which finds its players by number.
    EXPECT_EQ(my().nPilotIdx(), nInBattle);
    Fight(30);
    EXPECT_GT(my().battleRecord->nKillMonster, 0); // the room still knows her

    req().ReqRankingUpdate(VDL_RANKING_TYPE::POWER_WORLD, INT32_MAX);
    Ptr<_RankPCInfo> best;
    // The ranking is asked for again and again until her score has been entered. INT32_MAX puts
    // her first, so one row is enough, and best keeps that row beyond the next clear.
    Until([&] {
        auto& rankz =
            Next<SM_VD_Req_Ranking>([&] { req().ReqVDLRanking(VDL_RANKING_TYPE::POWER_WORLD, 0, 1); })->rankingz;
        return !rankz.empty() && (best = rankz[0])->szNickName == "Berta";
    });
    // The web lists her under the new number while she still plays under the old one, so the row
    // has to be translated for her to find herself.
    EXPECT_EQ(best->nPilotIdx, my().nPilotIdx()); // and she knows herself

    SignIn();
    ASSERT_THAT(slots, SizeIs(2));
    req().ReqVDLSelectCharacter(slots[1]);
    EXPECT_EQ(my().nPilotIdx(), nNumber);
}

TEST_F(Online, ANumberIsAskedForUntilItComesAndTakenWithTheNextRoom) {
    // The web can't give Berta a number for now, so she enters the intro without one.
    service->home->SetFault(GameServer::Fault::NotFound);
    MakeHero("Berta");
    req().ReqIntroMissionStart();
    req().Send<CM_K7_Req_MissionJoin>([&](auto& msg) { msg._id = my().lastest_mission_id; });
    Until([&] { return handler.nErrors > 0; });
    service->home->SetFault(GameServer::Fault::None);
    // Time enough for the next attempt to be due.
    clock.Advance(11);
    Until([&] { return req().nHeroNumber() > 0; });
    // The number is known but not yet taken, because the intro's room is still open. Numbers below
    // zero are the game's own.
    EXPECT_LT(my().nPilotIdx(), 0);
    req().ReqIntroMissionEnd();
    StartBattle();
    EXPECT_EQ(my().nPilotIdx(), req().nHeroNumber());
    Fight(30);
    EXPECT_GT(my().battleRecord->nKillMonster, 0);
}

TEST_F(Online, AWebThatCountsAnewCostsNoHero) {
    auto nAnnas = my().nPilotIdx();
    service.reset();
    // The new web starts counting from the beginning, so it would give Berta the number that Anna
    // already has in the save.
    std::filesystem::remove_all(folder);
    WriteContent();
    SignIn();
    MakeHero("Berta");
    Until([&] {
        // The clock moves a little in every round of the wait, so that an attempt that has to wait
        // for its time comes due.
        clock.Advance(0.01);
        return my().nPilotIdx() > 0;
    });
    EXPECT_NE(my().nPilotIdx(), nAnnas);
    SignIn();
    ASSERT_THAT(slots, SizeIs(2));
    EXPECT_EQ(slots[0]->pcinfo->szNickName, "Anna");
}

TEST_F(Online, ALinkMadeWithoutAConnectionIsToldLater) {
    // Without a folder the web doesn't start, so the link is made only in the save and the former
    // account is noted there.
    auto home = std::exchange(settings.homeFolder, nullptr);
    SignIn();
    EXPECT_EQ(req().ReqAccountLink("QORV", "002", "u2"), SUCCESS);
    settings.homeFolder = home;
    SignIn("u2");
    req().ReqVDLSelectCharacter(slots[0]);
    // The list of former accounts empties when the web has been told of the link. Only then does
    // it know the hero under u2, which the coupon needs.
    Until([&] { return Cast<_SaveFile>(my()._saveFileData)->szFormerAccountz.empty(); });
    EXPECT_EQ(Next<SM_K7_Req_CouponUse>([&] { req().ReqCouponUse("LANTERN"); })->nErrCode, SUCCESS);
}

TEST_F(Online, UnsoundRecordsOfOtherPlayersAreLeftOut) {
    Database db(folder / "home.db");
    // Writes a record for the first place straight into the database and tells whether the list
    // still begins with that place. The 31 seconds let the list be fetched anew instead of taken
    // from memory.
    auto isListed = [&](const std::string& worn) {
        db.Do("UPDATE arena SET userdata = ? WHERE rank = 1", {R"({"pi":5555,"eq":{"pl":{})" + worn + "}}"});
        clock.Advance(31);
        return Next<SM_VD_Req_PVPTop10RankList>([&] { req().ReqVDLPVPTop10List(); })->rankz[0]->nRank == 1;
    };
    // A sound record must pass first, or the refusals below could come from how the test builds
    // its records.
    EXPECT_TRUE(isListed(R"(,"mc":{"91":{"ep":91}})"));
    // Each is unsound in its own way, such as a null where a record belongs, INT32_MAX as an item,
    // or an entry under 111 that holds 112. The last one repeats "pl" as null after the empty
    // object.
    for (auto* worn : {R"(,"mc":{"91":null})", R"(,"mc":{"91":{"ep":2147483647}})", R"(,"mc":{"111":{"ep":111}})",
                       R"(,"sl":{"111":null})", R"(,"sl":{"40":{}})", R"(,"sl":{"111":{"equippedItem":{"ep":112}}})",
                       R"(,"sl":{"111":{"equippedItem":{"ep":111,"so":[null]}}})", R"(,"dicSkillSlot":{"7":{}})",
                       R"(,"it":{"999":{"ep":999}})", R"(,"pl":null)"})
        EXPECT_FALSE(isListed(worn)) << worn;
}

TEST_F(Online, Arena) {
    StartBattle();
    auto list = [&] {
        clock.Advance(31);
        return Next<SM_VD_Req_PVPRankList>([&] { req().ReqVDLPVPList(); });
    };
    // A copy of the list, because later requests clear the messages it came in.
    auto first = list()->rankz;
    ASSERT_THAT(first, SizeIs(3));
    EXPECT_LT(first[0]->nRank, first[1]->nRank);
    EXPECT_LT(first[1]->nRank, first[2]->nRank);
    handler.messages.clear();
    req().ReqVDLPVPList(); // too soon
    EXPECT_THAT(handler.messages, IsEmpty());
    // Two seconds later the request is answered again, but from memory, since the answer is there
    // without running the timer.
    clock.Advance(2);
    req().ReqVDLPVPList(); // as it was
    EXPECT_TRUE(handler.Last<SM_VD_Req_PVPRankList>());

    auto nTickets = my().GetPVPTicketRemain();
    // A record of the hero himself. He can't be his own opponent, and the attempt must cost no
    // ticket.
    auto me = Make<_PVPRankPCInfo>();
    me->pcinfo = Make<_PCSimpleInfo>(*my().pcinfo);
    req().ReqVDLPVPStart(me);
    EXPECT_EQ(handler.Last<SM_VD_Req_StartPVP>()->nErrCode, FAIL);
    EXPECT_EQ(my().GetPVPTicketRemain(), nTickets);
    req().ReqVDLPVPStart(first[0]);
    EXPECT_EQ(my().GetPVPTicketRemain(), nTickets - 1);
    req().ReqVDLPVPStart(first[0]); // one fight at a time, and no ticket for a second
    EXPECT_EQ(handler.Last<SM_VD_Req_StartPVP>()->nErrCode, FAIL);
    EXPECT_EQ(my().GetPVPTicketRemain(), nTickets - 1);

    auto* won = Next<SM_VD_Req_PVPResult>([&] { _::OnPVPWin(first[0]->pcinfo->nPilotIdx); });
    EXPECT_TRUE(won->bIsWin);
    // The winner takes the place of the one he has beaten. The -1 below means that he had none
    // before.
    EXPECT_EQ(won->nMyRank, first[0]->nRank);
    EXPECT_EQ(won->nMyBeforeRank, -1);
    EXPECT_EQ(won->enemyMissionPCInfo->szNickName, first[0]->pcinfo->szNickName);
}

TEST_F(Online, ArenaRewardsComeEveryThreeHours) {
    auto claim = [&] {
        req().ReqVDLPVPTimeRewardRecv();
        return handler.Last<SM_VD_Req_PVPTimeRewardRecv>()->nErrCode;
    };
    EXPECT_EQ(claim(), FAIL) << "whose place is not known yet";
    req().ReqVDLPVPDailyRewardRecv();
    EXPECT_EQ(handler.Last<SM_VD_Req_PVPDailyRewardRecv>()->nErrCode, FAIL);
    Next<SM_VD_Req_PVPRankList>([&] { req().ReqVDLPVPList(); });
    // The periods are fixed hours of the wall clock, here 12 to 15, and do not run from the last
    // claim. The claim at 12:05 uses up this one, 14:10 is still within it, and 15:00 opens the
    // next although less than three hours have passed.
    clock.Advance(300); // 12:05
    EXPECT_EQ(claim(), SUCCESS) << "nothing was used up";
    clock.Advance(7500); // 14:10
    EXPECT_EQ(claim(), FAIL_ALREADY);
    clock.Advance(3000); // 15:00
    EXPECT_EQ(claim(), SUCCESS);
    clock.Advance(10 * 3600); // 1:00 of a new day
    EXPECT_EQ(claim(), SUCCESS);
}

TEST_F(Online, TheTimeBossHasItsHours) {
    StartBattle();
    auto enter = [&] {
        clock.Advance(6);
        return Next<SM_VD_Req_StartBossDungeon>([&] { req().ReqStartTimeBossDungeon(); })->nErrCode;
    };
    EXPECT_EQ(enter(), BOSSDUNGEONSTART_FAIL_TIME);
    // It was noon, outside the hours from 17 to 19. Five hours later the boss is open.
    clock.Advance(5 * 3600);
    EXPECT_EQ(enter(), SUCCESS);
    EXPECT_TRUE(service->boxlinker.GetMissionRoom()->isVDLTimeBossDungeon());
    auto* live = Next<SM_VD_Msg_BossDungeonLiveInfo>([&] { Play(10); }); // what the web says of the fight
    EXPECT_THAT(live->liveRankz, SizeIs(1));
}

TEST_F(Online, ALinkOverwritesNoCloudSaveUnasked) {
    using Saved = SM_VD_Req_SaveUserDataToServer;
    // Reads the copy of u1 whichever account is linked at the moment, so it shows whether an
    // upload has touched it.
    auto cloudsCash = [&] {
        auto* answer =
            Next<SM_VD_Req_LoadUserData>([&] { req().ReqVDLLoadUserDataFromServer("002", "QORV", "u1", false); });
        return answer->saveFileData->saveSlotz[0]->pcinfo->nCash;
    };
    my().pcinfo->nCash = 77;
    req().ReqVDLAutoSaveSetting(true);
    Next<Saved>([&] { req().ReqVDLSaveUserData(true); });

    req().ReqAccountLink("QORV", "002", "u2"); // which has nothing to lose
    // There is no copy under u2, so even an automatic upload may go ahead.
    EXPECT_EQ(Next<Saved>([&] { req().ReqVDLSaveUserData(true); })->nErrCode, SUCCESS);

    my().pcinfo->nCash = 5;
    // Back to an account whose copy holds 77. The automatic upload with 5 would overwrite it
    // without asking.
    req().ReqAccountLink("QORV", "002", "u1");
    SignIn();
    req().ReqVDLSelectCharacter(slots[0]);
    req().ReqVDLSaveUserData(true);
    for (int i = 0; i < 5; ++i) EXPECT_EQ(cloudsCash(), 77); // time enough for an upload to land

    Next<Saved>([&] { req().ReqVDLSaveUserData(false); }); // the player has chosen
    // After the save by hand the copy counts as this game's own, and automatic uploads may replace
    // it again.
    my().pcinfo->nCash = 6;
    Next<Saved>([&] { req().ReqVDLSaveUserData(true); });
    EXPECT_EQ(cloudsCash(), 6);
}

// Plays both devices with one service. A save put aside earlier stands for the other device, and
// GoOnWith continues from it, while the web's folder stays the same for both.
class TwoDevices : public Online {
protected:
    using Saved = SM_VD_Req_SaveUserDataToServer;
    ERRCODE Upload(int32_t nCash, bool bIsAuto = true) {
        my().pcinfo->nCash = nCash;
        return Next<Saved>([&] { req().ReqVDLSaveUserData(bIsAuto); })->nErrCode;
    }
    int64_t CloudsCash() {
        auto* answer =
            Next<SM_VD_Req_LoadUserData>([&] { req().ReqVDLLoadUserDataFromServer("002", "QORV", "u1", false); });
        return answer->saveFileData->saveSlotz[0]->pcinfo->nCash;
    }
    void GoOnWith(const Bytes& save) {
        handler.save = save;
        SignIn();
        req().ReqVDLSelectCharacter(slots[0]);
    }
};

TEST_F(TwoDevices, AnOldOneOverwritesNoNewerSaveUnasked) {
    req().ReqVDLAutoSaveSetting(true);
    EXPECT_EQ(Upload(1), SUCCESS);
    req().SaveDataWrite();
    // Kept from before the second upload, so it knows only the copy with 1 and nothing of the one
    // with 60.
    const auto old = handler.save;
    EXPECT_EQ(Upload(60), SUCCESS);
    GoOnWith(old);
    EXPECT_EQ(Upload(2), ACCOUNTLINK_FAIL_BEFORE_PILOT) << "so the game asks the player";
    EXPECT_TRUE(handler.Last<Saved>()->bIsAutoSave);
    // The question is still open, so this upload must neither reach the cloud nor ask again. The
    // five loads give it time to do so if it were sent.
    req().ReqVDLSaveUserData(true); // after the next stage: he has not chosen yet
    for (int i = 0; i < 5; ++i) EXPECT_EQ(CloudsCash(), 60);
    EXPECT_FALSE(handler.Last<Saved>()) << "and is asked once";

    // The save by hand settles the question in favour of this device, and the automatic one after
    // it goes through.
    EXPECT_EQ(Upload(3, false), SUCCESS);
    EXPECT_EQ(Upload(4), SUCCESS);
    EXPECT_EQ(CloudsCash(), 4);
}

TEST_F(TwoDevices, OnesOwnUploadIsKnownWhenItsAnswerWasLost) {
    req().ReqVDLAutoSaveSetting(true);
    EXPECT_EQ(Upload(1), SUCCESS);
    service->home->SetFault(GameServer::Fault::Broken);
    EXPECT_EQ(Upload(2), FAIL);
    service->home->SetFault(GameServer::Fault::None);
    // The upload was stored and only its answer was lost, so the game believes the copy to be
    // older than it is.
    EXPECT_EQ(CloudsCash(), 2);
    GoOnWith(Bytes(handler.save)); // the game was killed
    // The copy with 2 is newer than what the save knows, but it is recognised as this device's
    // own, so the player isn't asked.
    EXPECT_EQ(Upload(3), SUCCESS);
    EXPECT_EQ(CloudsCash(), 3);
}

TEST_F(TwoDevices, WhatTheFormerAccountAnswersSaysNothingOfTheNewOne) {
    EXPECT_EQ(Upload(1, false), SUCCESS);
    const int64_t nKnown = my()._saveFileData->nLastUpdateServerEpoch;
    // The account changes while the upload is under way, so the answer for u1 arrives when u2 is
    // linked. It must not be taken as news of a copy under u2.
    Next<Saved>([&] {
        req().ReqVDLSaveUserData(false);
        req().ReqAccountLink("QORV", "002", "u2");
    });
    EXPECT_EQ(handler.Last<Saved>()->nErrCode, FAIL) << "the new account has no copy yet";
    EXPECT_EQ(my()._saveFileData->nLastUpdateServerEpoch, nKnown);
    EXPECT_FALSE(req().IsCopyOurs());

    handler.messages.clear();
    req().ReqVDLLoadUserDataFromServer("002", "QORV", "u2", false);
    req().ReqAccountLink("QORV", "002", "u3");
    // No message is expected here, so the test waits until the web has nothing left to answer.
    // Otherwise the next line would hold merely because it came too early.
    Until([&] { return !req().IsWaitingForWeb(); });
    EXPECT_FALSE(handler.Last<SM_VD_Req_LoadUserData>());
}

// What the player has seen when he says "Save" is all that he gives up.
TEST_F(TwoDevices, ASaveByHandReplacesOnlyTheCopyThatWasSeen) {
    // nSeen is the time of the copy that the player was shown, with 0 for none. The save may
    // replace that copy or one of this device's own, but no other.
    auto saveOver = [&](int64_t nSeen, int32_t nCash) {
        my().pcinfo->nCash = nCash;
        return Next<Saved>([&] { req().ReqVDLSaveOver(nSeen); })->nErrCode;
    };
    EXPECT_EQ(saveOver(0, 1), SUCCESS);
    const int64_t nOurs = my()._saveFileData->nLastUpdateServerEpoch;
    EXPECT_EQ(saveOver(0, 2), SUCCESS) << "he saw that there was none, and ours was faster";
    EXPECT_EQ(CloudsCash(), 2);

    // The time in the database no longer matches the one this device knows, so the copy counts as
    // somebody else's.
    Database(folder / "home.db").Do("UPDATE saves SET epoch = epoch + 5"); // as if another had written it
    EXPECT_EQ(saveOver(nOurs, 3), ACCOUNTLINK_FAIL_BEFORE_PILOT);
    EXPECT_FALSE(handler.Last<Saved>()->bIsAutoSave);
    EXPECT_EQ(saveOver(nOurs, 3), ACCOUNTLINK_FAIL_BEFORE_PILOT) << "each time";
    EXPECT_EQ(CloudsCash(), 2);
    // The refusal brought the other copy along. Its time shows that the player has now seen it,
    // and with it the save goes through.
    const int64_t nTheirs = handler.Last<SM_VD_Req_LoadUserData>()->saveFileData->nLastUpdateServerEpoch;
    EXPECT_EQ(saveOver(nTheirs, 4), SUCCESS);
    EXPECT_FALSE(handler.Last<Saved>()->bIsAutoSave);
    EXPECT_EQ(CloudsCash(), 4);
}

TEST_F(Online, ASaveForAnotherDevice) {
    my().pcinfo->nCash = 77;
    EXPECT_EQ(Next<SM_VD_Req_SaveUserDataToServer>([&] { req().ReqVDLSaveUserData(false); })->nErrCode, SUCCESS);
    // An empty save stands for a device on which the game was never played.
    handler.save.clear();
    EXPECT_EQ(SignIn(), SUCCESS);
    EXPECT_THAT(slots, IsEmpty());
    auto load = [&](const char* szLoginKey) {
        return Next<SM_VD_Req_LoadUserData>(
            [&] { req().ReqVDLLoadUserDataFromServer("002", "QORV", szLoginKey, false); });
    };
    // An account without a copy is answered with an empty list of heroes, not with an error.
    EXPECT_THAT(load("nobody")->saveFileData->saveSlotz, IsEmpty());
    auto theirs = load("u1")->saveFileData;
    EXPECT_GT(theirs->nLastUpdateServerEpoch, 0);
    EXPECT_EQ(req().ReqVDLApplyUserDataFromServer(theirs), SUCCESS);
    // Applying the copy writes it to the save. The heroes are listed only after signing in again.
    SignIn();
    ASSERT_THAT(slots, SizeIs(1));
    EXPECT_EQ(slots[0]->pcinfo->nCash, 77);
}

// With what the game really gives out.
class AtHome : public Online {
protected:
    // The base class has already started a web with the small content and made a hero. Both are
    // thrown away here, so that the numbers and rankings come from the game's own content alone.
    AtHome() {
        service.reset();
        std::filesystem::remove_all(folder);
        handler.save.clear();
        settings.homeContent = TEST_DATA "/../../assets/server/content.json";
        SignIn();
        MakeHero();
        Until([&] { return my().nPilotIdx() > 0; });
    }
};

TEST_F(AtHome, TheEventBoardIsNeverEmpty) {
    // Seven days in a row cover each day of the week, since events can be limited to some of them.
    for (int nDay = 0; nDay < 7; ++nDay) {
        clock.Advance(86400);
        Next<SM_K7_Req_EventList>([&] { req().ReqEventList(); });
        auto events = service->data.eventlistdata.eventDataz();
        EXPECT_FALSE(events.empty()) << nDay;
        for (auto& event : events)
            EXPECT_FALSE(event.GetBannerImgFileName().empty() || event.GetMainImgFileName().empty());
    }
}

TEST_F(AtHome, TheRankingsHoldTheArenasHundred) {
    using enum VDL_RANKING_TYPE;
    auto ranking = [&](auto type) {
        return Next<SM_VD_Req_Ranking>([&] { req().ReqVDLRanking(type, 0, 100); })->rankingz;
    };
    auto best = Next<SM_VD_Req_PVPTop10RankList>([&] { req().ReqVDLPVPTop10List(); })->rankz[0]->pcinfo;
    // Every board must be filled to its hundredth row and be led by the hero who is first in the
    // arena.
    for (auto type : {POWER_WORLD, BATTLE_STAGE, DUNGEON_1, DUNGEON_2, DUNGEON_3, DRAGONRAID}) {
        auto rows = ranking(type);
        ASSERT_THAT(rows, SizeIs(100)) << Int(type);
        EXPECT_EQ(rows[0]->szNickName, best->szNickName);
        EXPECT_EQ(rows[0]->nPlaneInfoIdx, best->equippedPlaneItem()->nInfoIdx);
        EXPECT_GT(rows[99]->nPoint, 0) << Int(type);
    }

    // The server has no formulas, so its curve of power must stay near what the arena shows of the same heroes.
    auto rows = ranking(POWER_WORLD);
    for (auto& row : Database(folder / "home.db").Ask("SELECT userdata FROM arena ORDER BY rank")) {
        auto pc = record::FromJson<_PCSimpleInfo>(TextIn(row, "userdata"));
        auto fPower = static_cast<double>(K7DAzi::Util::GetVDLTotalPower(pc.get()));
        // Looked up by number and used without a check, because the ranking holds the same hundred
        // heroes as the arena.
        auto listed = std::ranges::find(rows, pc->nPilotIdx, [](auto& rank) { return rank->nPilotIdx; });
        // The two may differ by 15 percent of what the game works out. For a power of 10,000 the
        // server's figure must lie between 8,500 and 11,500.
        EXPECT_NEAR(static_cast<double>((*listed)->nPoint), fPower, fPower * 0.15) << "level " << pc->nLevel;
    }
}

TEST_F(AtHome, AWorldBossPaysByPost) {
    my().pcinfo->nBattleStage = 25;
    StartBattle();
    const int32_t nTickets = my().GetWorldBossData().nRemainTicket();
    ASSERT_EQ(Next<SM_VD_Req_StartBossDungeon>([&] { req().ReqStartWorldBossDungeon(1); })->nErrCode, SUCCESS);
    EXPECT_EQ(my().GetWorldBossData().nRemainTicket(), nTickets - 1);
    auto boss = my().GetWorldBossData().GetBossNpc(1);
    // Works on a copy of the post box, so leaving out the other mails doesn't remove them from the
    // box itself.
    auto letters = [&] {
        auto all = service->data.postBox.postBoxz();
        EraseIf(all, [](auto& mail) { return mail->nTitleIdx != Say::LastBlowWasYours; });
        return all;
    };
    req().ReqPostBox(); // the next one, so soon, must not be dropped
    // Damage of INT32_MAX ends the boss with one blow, so the hero gets the reward for the last
    // blow as well as the one for taking part, both in one letter.
    req().ReqBossDungeonAttack(1, INT32_MAX, [](auto&) {});
    Until([&] { return !letters().empty(); });
    ASSERT_THAT(letters(), SizeIs(1));
    auto letter = letters()[0];
    EXPECT_THAT(letter->rewardItemz, SizeIs(boss->rewardz().size() + boss->joinrewardz().size()));
    EXPECT_EQ(letter->szMemo, Format(LangString(Say::StruckLastBlowAt), "Anna", boss->szName()));
    auto nCash = my().nCash();
    req().ReqPostBoxOpen(letter->nPostIdx);
    EXPECT_EQ(my().nCash(), nCash + 20);
}
