// An idle game is open all day: what it keeps, and what it costs.
#include "../budget.h"
#include "../screens/account/road.h"
#include "app/msg_mgr.h"
#include "engine/platform/window.h"
#include "fighter.h"
#include "ui/ui_mgr.h"
#include <SDL2/SDL_events.h>
#include <fstream>

namespace {

// Fight plays the battle for some minutes and returns a Census. The tests take one from an early
// stretch and one from a later stretch of the same game, so whatever piles up shows as growth
// between the two.
class AllDay : public Fighter {
protected:
    // A grown hero with three mercenaries, who has come as far as he can: the road goes round and round.
    void SetUp() override {
        // Begin and Enter are called here instead of Fighter::SetUp, because the growing comes
        // between them. Grow stands before Strengthen, which copies the hero's level to his
        // mercenaries.
        Begin();
        Grow(60);
        Strengthen();
        Enter();
        GoTo(60);
        Wait(5);
        CloseAll();
    }

    // The huge defaults lose against the first sample in std::min, so each field ends as a real
    // measurement.
    struct Census {
        double objects = 1e9, routines = 1e9, handlers = 1e9, textures = 1e9, megabytes = 1e9;
    };
    // Of each, the least in the last minutes: monsters and effects come and go.
    Census Fight(double fMinutes) {
        Census least;
        // Six rounds of ten seconds make a minute. For 10 minutes n runs from 0 to 59, and rounds
        // below (10 - 5) * 6 = 30 are played but not counted. Five minutes or fewer are counted
        // from the first round.
        for (int n = 0; n < fMinutes * 6; ++n) {
            Wait(10);
            if (n < (fMinutes - 5) * 6) continue;
            auto& world = client->engine.world;
            size_t nObjects = 0, nPages = 0;
            for (auto* pRoot : world.Roots()) nObjects += pRoot->GetGameObject().GetInChildren<Transform>(true).size();
            // The first number in statm is the whole address space, the second what is resident,
            // both in pages. Reading twice into nPages keeps the second.
            std::ifstream("/proc/self/statm") >> nPages >> nPages;
            auto note = [](double& fLeast, auto now) { fLeast = std::min(fLeast, double(now)); };
            note(least.objects, nObjects);
            note(least.routines, world.routines.Count());
            note(least.handlers, Bus().HandlerNames().size());
            note(least.textures, Texture::Count());
            note(least.megabytes, double(nPages) * getpagesize() / 1e6);
        }
        std::printf("%.0f objects, %.0f routines, %.0f handlers, %.0f textures, %.0f MB, stage %d\n", least.objects,
                    least.routines, least.handlers, least.textures, least.megabytes, my().nBattleStage());
        return least;
    }
    // Memory is missing from the list, since it has limits of its own in SpeedOfEightHours. The
    // flat ten gives small counts some room: 1000 may become 1030, and 20 may become 30.
    static void ExpectNoMore(const Census& later, const Census& first) {
        for (auto count : {&Census::objects, &Census::routines, &Census::handlers, &Census::textures})
            EXPECT_LE(later.*count, first.*count * 1.02 + 10); // a picture stays once it was seen
    }
};

TEST_F(AllDay, GathersNothing) {
    fFrame = 0.1;
    const bool bIsLong = std::getenv("LANTERN_LONG_TESTS");
    // The variable only has to exist, so even a value of 0 asks for the long run. The first census
    // is complete before the second Fight goes on from where it stopped.
    const Census first = Fight(bIsLong ? 60 : 10);
    ExpectNoMore(Fight(bIsLong ? 7 * 60 : 10), first);
}

TEST_F(AllDay, SpeedOfEightHours) {
    const Stopwatch watch;
    // The two declarators run in order, one hour and then seven, in one game. Eight hours are
    // 28,800,000 ms, so 50 times means that both took at most 576,000 ms, or 9.6 minutes.
    const Census first = Fight(60), last = Fight(7 * 60);
    AtLeast("the whole client without drawing, at 30 steps a second", 8 * 3600e3 / watch.Ms(), 50, "times");
    AtMost("memory after eight hours, without the driver", last.megabytes, 150, "MB");
    AtMost("... more than after the first", 100 * (last.megabytes / first.megabytes - 1), 5, "%");
    ExpectNoMore(last, first);
}

TEST_F(AllDay, SpeedOfAFrame) {
    fFrame = 1. / 60;
    double fSum = 0, fWorst = 0;
    // Each call starts fSum and fWorst afresh, so a caller has to read them before the next call.
    auto frames = [&](int n) {
        for (fSum = fWorst = 0; n--;) {
            WaitForTheWeb();
            // The watch starts after the wait for the web and counts the processor time of this
            // thread alone, so neither that wait nor other programs enter the figure.
            const Stopwatch watch(CLOCK_THREAD_CPUTIME_ID);
            Frame();
            client->engine.Look();
            fSum += watch.Ms();
            fWorst = std::max(fWorst, watch.Ms());
        }
    };
    frames(3600);
    AtMost("a battle frame with the HUD, without the driver", fSum / 3600, 1, "ms");

    double fChange = 0;
    for (int32_t nStage = 61; nStage <= 80; ++nStage) { // over two borders
        _MsgMgr::ReqBattleChat(Format("::stage {0}", nStage));
        frames(600);
        // The 600 frames are ten seconds after each jump. Their worst is kept here because the
        // next call of frames resets fWorst.
        fChange = std::max(fChange, fWorst);
    }
    AtMost("... the worst of a change of stage", fChange, 10, "ms");

    // Pairs compare by time first, so the greatest one carries the name of the slowest popup with
    // it.
    std::pair<double, std::string> opening;
    for (auto* szPopup :
         {"UI_Inventory_Popup", "UI_WeaponLab_Popup", "UI_Mercenary_Popup", "UI_SpecialSkill_Upgrade_Popup",
          "UI_PVP_Popup", "UI_Quest_Popup", "UI_Shop_Popup", "UI_Dungeon", "UI_Event", "UI_Option_Popup", "UI_Gift"}) {
        CloseAll();
        OpenPopup(szPopup);
        frames(30);
        EXPECT_TRUE(IsPopupShown(szPopup)) << szPopup;
        opening = std::max(opening, {fWorst, szPopup});
    }
    AtMost(("... the worst of a popup that opens: " + opening.second).c_str(), opening.first, 10, "ms");

    double fEntry = 0; // of places that were made ready while their window was open
    auto enter = [&](const char* szPopup, auto start) {
        CloseAll();
        OpenPopup(szPopup);
        frames(60);
        // The request itself runs outside the watch; what counts is the worst of the 120 frames
        // after it. WaitForRoad then brings him back to the field before the next window opens.
        EXPECT_EQ(start(), ERRCODE::SUCCESS) << szPopup;
        frames(120);
        fEntry = std::max(fEntry, fWorst);
        EXPECT_TRUE(WaitForRoad()) << szPopup;
    };
    enter("UI_Dungeon", [] { return req().ReqStartDungeon(1); });
    enter("UI_DragonRaid_Popup", [] { return req().ReqStartDragonRaid(); });
    AtMost("... the worst of an entry into a dungeon or a boss's place", fEntry, 8, "ms");
}

TEST_F(AllDay, SpeedInAWindow) {
    Window window("Speed", {1600, 900});
    const auto pRenderer = MakeRenderer(window);
    auto frame = [&] {
        Frame();
        pRenderer->Draw(client->engine.Look());
        window.Show();
    };
    // These frames are drawn before the watch starts, so that what the first ones load does not
    // count.
    for (int i = 0; i < 30; ++i) frame();
    const Stopwatch watch;
    for (int i = 0; i < 300; ++i) frame();
    pRenderer->Picture(); // waits for the driver
    AtLeast("the battle with the HUD at 1600x900, on this machine's driver", 300e3 / watch.Ms(), 60, "fps");

    // The game's own loop sleeps by the clock, which here moves only as far as it is told.
    SDL_Event away{.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_MINIMIZED}};
    SDL_PushEvent(&away);
    // The second watch adds up the processor time of all threads. Over 20 seconds, 2 % of one core
    // are 400 ms.
    const Stopwatch wall, work(CLOCK_PROCESS_CPUTIME_ID);
    double fBefore = 0;
    // On each pass the game's clock moves by the real time since the last one, as std::exchange
    // hands out the old fBefore while it stores the new. After 20 seconds quit ends Run.
    client->engine.app.At(Phase::Draw, [&](double) {
        const double fNow = wall.Ms();
        clock.Advance((fNow - std::exchange(fBefore, fNow)) / 1000);
        client->engine.world.quit = fNow > 20e3;
    });
    const double fBegin = Clock::GameTime();
    client->engine.Run(window, *pRenderer);
    AtMost("minimised, of one core", 100 * work.Ms() / wall.Ms(), 2, "%");
    EXPECT_NEAR(Clock::GameTime() - fBegin, 20, 0.5) << "the hero fights on at full pace";
}

// The clock stands still unless the test moves it, so the game's own waits cost nothing here.
TEST_F(Road, SpeedOfTheSecondStart) {
    FirstStart();
    Create("Anna");
    Quit();
    // The first start and the making of the hero lie before the watch, so only the return to an
    // existing save is timed.
    const Stopwatch watch;
    Restart();
    AtMost("the second start, to the choice of a hero", watch.Ms(), 400, "ms");
}
}
