/*
 * Plays the client as a developer or player would and checks the game's state, its messages, the
 * screen and the log. Most tests type whole lines through the engine's input, so the key, the text
 * field, the console and the command are tried together. Others call the console, its history or
 * the profiler directly. The last ones let a script fail against a small local web server and try
 * out helper components in the world.
 */
#include "app/messages/battle.h"
#include "app/messages/tests.h"
#include "app/msg_mgr.h"
#include "devtools/log_mgr.h"
#include "devtools/test_scripts.h"
#include "devtools/viewer.h"
#include "engine/motion/bodies.h"
#include "fighter.h"
#include "lobby.h"
#include "records/hero_messages.h"
#include "records/notices.h"
#include "service/battle_questions.h"
#include "service/http.h"
#include "state/data.h"
#include "tables/areas.h"
#include "tables/realm_war.h"
#include "ui/ui_mgr.h"

using namespace QorvDevConsole;

namespace {

class Developer : public Fighter {
protected:
    void Hit(Key key) {
        client->engine.input.Hit(key);
        Wait();
    }
    void Run(const std::string& szLine) {
        // The pause matters: a line sent right after another one stays in the field unsent, as
        // ReadsRecallsAndLeaves shows.
        Hit(Key::Console);
        Wait(0.8);
        // A command that failed leaves its line in the field, so 40 backspaces clear it before the
        // new one is typed. The line break sends it.
        client->engine.input.Type(std::string(40, '\b') + szLine + "\n");
        Wait();
    }
    std::string Typed() { return TextOf("UI_Console/trn_Input"); }
    // Looks the viewer up anew on each call, so it must not be used once the viewer is destroyed.
    Console& console() { return client->engine.world.Find<ConsoleViewer>()->console; }
};

TEST_F(Player, HasNoConsoleAndNoWordsWithoutTheSetting) {
    // With the setting off, both ways in are shut: the key opens nothing and the words typed as a
    // cheat change nothing.
    Launch([](Client& game) { game.service.bDeveloper = false; });
    Wait(3);
    client->engine.input.Hit(Key::Console);
    Wait(1);
    EXPECT_FALSE(Sees("UI_Console"));
    Cheat("::cash 500");
    EXPECT_NE(my().pcinfo->nCash, 500);
}

TEST_F(Developer, DrivesTheGame) {
    Run("Cash 500");
    EXPECT_EQ(my().pcinfo->nCash, 500);
    // A line that worked leaves the field empty. One that failed, as below, stays there to be
    // corrected.
    EXPECT_EQ(Typed(), "");
    Run("cash");
    EXPECT_THAT(TakeLog(), ElementsAre(HasSubstr("CASH needs a whole number")));
    EXPECT_EQ(console().messages.back().type, LogType::Exception);
    EXPECT_EQ(Typed(), "cash");
    Run("cash ");
    Run("stage 14");
    EXPECT_EQ(my().nBattleStage(), 14);
    // The chat command hands on the rest of its line, so a cheat word works through it as well.
    // Level 9999 ends at 250, as VIP grade 99 below ends at 20.
    Run("chat ::level 9999");
    EXPECT_EQ(my().pcinfo->nLevel, 250);
    Run("vip 99");
    EXPECT_EQ(my().pcinfo->nVIPGrade, 20);

    Run("ingamecamera 4");
    EXPECT_NEAR(Last<_Msg4Client_InGame_CameraView>()->vFixedPos.y, hero().position().y + 30, 1);
    // The bare word means on, and upper or lower case makes no difference.
    for (auto [szLine, bAuto] : {std::pair{"auto", true}, {"auto off", false}, {"AUTO On", true}}) {
        Run(szLine);
        EXPECT_EQ(Last<_Msg4Client_InGame_MainPlayer_AutoPlay>()->bDoAuto, bAuto) << szLine;
    }
    // None of these can be carried out here, and each must say so in exactly one log entry.
    for (auto* szLine : {"m 1", "rvr", "help now", "setfov"}) {
        Run(szLine);
        EXPECT_THAT(TakeLog(), testing::SizeIs(1)) << szLine;
    }

    for (int32_t nCode : {99, 7}) {
        // Emptied in each round, so that an earlier message can't answer for this one.
        heard.clear();
        Run(Format("simplenoti {0}", nCode));
        EXPECT_EQ(bool(Last<SM_K7_Msg_SimpleNoti>()), nCode == 7) << "only those that there are";
    }

    Run("pvpresult");
    EXPECT_EQ(Last<SM_VD_Req_PVPResult>()->nMyRank, 104);
    Run("exit");
    EXPECT_TRUE(client->engine.world.quit);
}

TEST_F(Developer, ReadsRecallsAndLeaves) {
    Run("HELP");
    EXPECT_EQ(console().messages.back().lines, 4);
    EXPECT_THAT(TextOf("UI_Console/trn_Entries"), HasSubstr("setfov - Changes the FOV"));
    // 49.9 lies just below the range, whose two ends, 130 and 50, are both accepted afterwards.
    Run("setfov 49.9");
    EXPECT_THAT(TextOf("lbl_Line01"), testing::EndsWith("Error - New FOV out of range: 50-130"));
    Run("setfov 130");
    EXPECT_EQ(Camera::Main(client->engine.world)->fieldOfView, 130);
    Run("setfov 50");
    client->engine.input.Type("send1\n");
    Wait(); // too soon
    EXPECT_EQ(Typed(), "send1");
    Picture("console");
    // Up goes to older lines and Down to newer ones. The unsent "send1" isn't among them, so the
    // first Up gives "setfov 50".
    for (auto [key, szLine] : {std::pair{Key::Up, "setfov 50"}, {Key::Up, "setfov 130"}, {Key::Down, "setfov 50"}}) {
        Hit(key);
        EXPECT_EQ(Typed(), szLine);
    }

    // The first label shows the newest entry until the list is dragged away from it.
    Drag("UI_Console/trn_Entries", {0, -100});
    EXPECT_NE(TextOf("lbl_Line01"), "setfov 50");
    // More lines than the console keeps, so the oldest must go. The [b] has to appear as typed
    // instead of being taken for markup.
    for (int i = 0; i < 400; ++i) Log::Info("[b]chatter");
    Wait();
    EXPECT_THAT(TextOf("lbl_Line01"), testing::EndsWith("[b]chatter"));
    EXPECT_EQ(console().messages.size(), Console::kKept);

    Open("UI_Option_Popup");
    for (int i = 0; i < 2; ++i) { // after a drag the field has let go; opened anew, it takes the keys
        Hit(Key::Console);
        // Going back closes the console alone; the popup beneath it stays.
        Back();
        EXPECT_FALSE(Sees("UI_Console"));
        EXPECT_TRUE(Sees("UI_Option_Popup"));
    }
    // The name is found despite its blank and capitals. The second call finds nothing, since the
    // command is gone.
    EXPECT_TRUE(console().RemoveCommand("Set Fov"));
    EXPECT_FALSE(console().RemoveCommand("setfov"));
}

TEST_F(Developer, StaysOpenWhileTheSceneChangesAndGoesWithItsViewer) {
    Run("stage 14");
    Run("allopen");
    Run("startdungeon");
    // An assertion, because the rest means nothing unless the dungeon has really begun.
    ASSERT_TRUE(WaitUntil(K7DAzi::Util::IsVDLDungeon));
    Wait(5);
    Run("cash 7");
    EXPECT_EQ(my().pcinfo->nCash, 7);
    client->engine.world.Destroy(client->engine.world.Find<ConsoleViewer>());
    Wait();
    EXPECT_FALSE(Sees("UI_Console"));
}

TEST_F(InLobby, TheConsoleOpensAMissionAndAPlaceOfTheRealm) {
    // The two commands need something to open: area 3 for "m 3" and a realm node with its table
    // entry for "rvr".
    InfozMgr::Instance().Add<AreaInfoz_Origin>(3);
    K7DAziMgr::pData()->rvrlistdata.rvrNodeDataDic[2].SetInfoz(InfozMgr::Instance().Add<RVRNodeInfo>(2));
    for (auto [szLine, szPopup] : {std::pair{"m 3", "UI_Mission_Popup"}, {"rvr", "UI_RVR_Popup"}}) {
        // The command runs on a console made for the occasion, so no key, field or pause is
        // involved.
        Console(false).RunCommand(szLine);
        WaitForFrame();
        EXPECT_TRUE(Sees(szPopup)) << szLine;
        Back();
    }
    EXPECT_THAT(TakeLog(), ElementsAre(HasSubstr("pTempItemInfo"))) << "the mission has no prize";
}

TEST(ConsoleHistory, ForgetsTheOldestAndGoesRound) {
    // With room for two, "c" pushes "a" out. Going forward starts at the newest and wraps, giving
    // c, b, c; one step back from c wraps the other way, to b.
    ConsoleHistory history(2);
    EXPECT_EQ(history.GoForward(), "");
    for (auto* szLine : {"a", "b", "c"}) history.AddHistory(szLine);
    for (auto* szLine : {"c", "b", "c"}) EXPECT_EQ(history.GoForward(), szLine);
    EXPECT_EQ(history.GoBack(), "b");
}

TEST_F(Player, ReportsAFailingScriptOnceIfHeHasAgreed) {
    struct Failing : Component {
        int nFrames = 0;
        // The text differs in each frame, so the log can't recognise the repeated failure by its
        // words alone.
        void Update() override { throw std::runtime_error(Format("broken in frame {0}", ++nFrames)); }
    };
    // The server answers on threads of its own, so adding a report is guarded.
    std::mutex lock;
    std::vector<std::string> reports;
    httplib::Server collector;
    collector.Get("/log", [&](auto& request, auto&) {
        std::lock_guard guard(lock);
        reports.push_back(request.get_param_value("message"));
    });
    // Bound before the thread starts, so the port that the system picked is known when the address
    // is made up below.
    const int nPort = collector.bind_to_any_port("127.0.0.1");
    std::jthread thread([&] { collector.listen_after_bind(); });

    // The first round must send nothing. The reports expected at the end are those of the second
    // round alone.
    for (bool bAgreed : {false, true}) {
        Launch([&](Client& game) {
            game.service.logAddress = Format("http://127.0.0.1:{0}/log", nPort);
            game.service.bSendLogs = bAgreed;
        });
        _MsgMgr::Instance()->m_szUserID = "the-login-key";
        auto& script = client->engine.world.Create("Broken").Add<Failing>();
        Wait(1);
        // The script goes on being updated although it throws each time, yet its failure is logged
        // just once, with the text of frame 1.
        EXPECT_GT(script.nFrames, 20);
        EXPECT_THAT(TakeLog(), ElementsAre(HasSubstr("broken in frame 1")));
        // The same error three times makes one report, and warnings make none.
        for (int i = 0; i < 3; ++i) {
            Log::Error("again");
            Log::Warning("no error");
            Wait();
        }
        TakeLog();
        Quit();
    }
    // Ends listen_after_bind(); without it the jthread would wait forever when it is joined at the
    // end of the test.
    collector.stop();
    EXPECT_THAT(reports, testing::UnorderedElementsAre(HasSubstr("broken in frame 1"), HasSubstr("again")));
    EXPECT_THAT(reports, testing::Each(Not(HasSubstr("the-login-key"))));
}

TEST_F(Hero, TimesStretchesOfCode) {
    auto& profiler = *CManagerProfiler::Instance();
    // The stretches last 1 and 2 seconds: 3 in total, 1.5 on average. The 5 seconds between them
    // don't count, and finishing "b", which never started, leaves no trace.
    for (double fSeconds : {1., 2.}) {
        profiler.DoStartTestCase("a");
        clock.Advance(fSeconds);
        profiler.DoFinishTestCase("a");
        profiler.DoFinishTestCase("b");
        clock.Advance(5);
    }
    // Passing true also resets the numbers, which is why the second print shows zeros.
    profiler.DoPrintResult(true);
    profiler.DoPrintResult(false);
    EXPECT_THAT(
        TakeLog(),
        ElementsAre("Profile Name : [a] TotalTime : [00:00:03] TestCount : [2] AverageMilliSec [00:00:01.5000000]",
                    "Profile Name : [a] TotalTime : [00:00:00] TestCount : [0] AverageMilliSec [0]"));
}

TEST_F(Hero, TriesThingsOut) {
    auto& world = client->engine.world;
    auto& gathered = world.Create("managers").Add<gMgr>();
    EXPECT_EQ(_MsgMgr::Instance()->GetTransform().Parent(), gathered.transform());
    EXPECT_EQ(gathered.transform()->Children().size(), 3u);

    auto& effects = world.Create("effects");
    for (auto* szName : {"first", "second"}) world.Create(szName, &effects.transform).SetActive(false);
    effects.Add<FX>();
    effects.Add<TestQuillo>();
    auto& waiting = effects.Add<_Test>();
    Wait();
    EXPECT_EQ(waiting.nResult, 10);
    EXPECT_THAT(TakeLog(), ElementsAre("szTemp1 : 8", "szTemp2 : 5", "자르기 : 01234", "자르기 : 가나"));
    // One child shows at a time. The button goes to the second and from there round to the first.
    for (bool bFirst : {true, false, true}) {
        EXPECT_EQ(Sees("effects/first"), bFirst);
        EXPECT_EQ(Sees("effects/second"), !bFirst);
        Tap("btn_Next");
    }
    world.Destroy(&effects);
    Wait();
    EXPECT_FALSE(Sees("btn_Next"));

    struct Wall : TestBox2::Target {
        float fDamage = 0;
        vec3 at = kZero;
        void ApplyDamage(float f) override { fDamage += f; }
        void PointHit(vec3 v) override { at = v; }
    };
    auto& wall = world.Create("wall").Add<Wall>();
    wall.GetGameObject().Add<BoxCollider>();
    wall.GetTransform().SetPosition({0, 0, 3});
    auto& box = world.Create("box");
    // The box is a trigger with a body: it reports the wall it meets and carries the damage of 7
    // to it.
    box.Add<BoxCollider>().trigger = true;
    box.Add<Rigidbody>();
    box.Add<TestBox2>().damage = 7;
    auto& thrown = box.Add<SplineTester>();
    thrown.initSpeed = 10;
    thrown.accelDirection = &box.transform;
    // Asked for before the box flies; the assertion protects the access to the first piece below.
    ASSERT_THAT(thrown.Draw(), testing::SizeIs(16));
    EXPECT_NEAR(glm::distance(thrown.Draw()[0].to, {0, -0.25f, 1}), 0, 1e-4);
    Wait(1);
    // Exactly 7 means that the wall was hit once.
    EXPECT_EQ(wall.fDamage, 7);
    // The wall's centre is at z = 3 and its collider reaches half a unit to each side, so the near
    // face is at 2.5.
    EXPECT_EQ(wall.at, vec3(0, 0, 2.5f));
    EXPECT_FALSE(Sees("box"));
}
}
