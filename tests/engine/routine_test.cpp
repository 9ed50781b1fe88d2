/*
 * Checks when coroutines run, wait, stop and fail under the Scheduler of an App's world. Starting
 * one runs it to its first wait inside the call; app.Step then resumes what is due. The routines
 * add letters to one trace string, so the order and the frame of their steps can be read from it.
 * They take what they need as parameters, which live in the coroutine itself; what comes by
 * reference must outlive it.
 */
#include "engine/platform/log.h"
#include "engine/scene/app.h"
#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct Lines { // what the log said
    std::vector<std::string> all;
    // The listener holds this, so a Lines must stay in place, and the destructor must take it off
    // before the vector goes.
    int id = Log::Listen([this](auto text, auto, auto) { all.emplace_back(text); });
    ~Lines() { Log::Unlisten(id); }
};

struct Routines : testing::Test {
    App app;
    Scheduler& routines = app.world.routines;
    std::string trace;

    // The steps come by value because the caller's string is gone when the routine resumes. After
    // the last letter it still waits once, so "ab" ends in the second frame after its start.
    static Routine Say(std::string& trace, std::string steps) {
        for (char c : steps) {
            trace += c;
            co_await NextFrame();
        }
    }
};

TEST_F(Routines, FirstStepRunsInTheCallTheOthersOnceAFrameInOrderOfStart) {
    routines.Start(nullptr, Say(trace, "abc"));
    routines.Start(nullptr, Say(trace, "xyz"));
    EXPECT_EQ(trace, "ax");
    app.Step(0.1);
    EXPECT_EQ(trace, "axby");
    app.timeScale = 0; // frames go on while the game's time stands still
    app.Step(0.1);
    EXPECT_EQ(trace, "axbycz");
}

TEST_F(Routines, OneStartedInAnUpdateTakesOneStepInThatFrame) {
    struct Starter : Component {
        std::string* trace;
        void Start() override { StartRoutine(Routines::Say(*trace, "ab")); }
    };
    app.world.Create("").Add<Starter>().trace = &trace;
    app.Step(0.1);
    EXPECT_EQ(trace, "a");
    app.Step(0.1);
    EXPECT_EQ(trace, "ab");
}

TEST_F(Routines, WaitsForGameTimeConditionsAndOtherRoutines) {
    bool ready = false;
    auto inner = [](std::string& trace) -> Routine {
        trace += 'i';
        co_await Seconds(0.25);
        trace += 'j';
    };
    auto outer = [](std::string& trace, bool& ready, Routine inner, Scheduler& routines, Task other) -> Routine {
        co_await std::move(inner);
        trace += 'o';
        co_await Until([&] { return ready; });
        trace += 'r';
        co_await routines.End(other);
        trace += 'e';
    };
    auto other = routines.Start(nullptr, Say(trace, "123456"));
    auto task = routines.Start(nullptr, outer(trace, ready, inner(trace), routines, other));
    EXPECT_EQ(trace, "1i");
    app.timeScale = 0;
    app.Step(1); // "2"
    app.timeScale = 1;
    // Game time is now 0.2 of the 0.25 that inner waits; the next 0.1 ends it, and outer goes on
    // to its o in that same frame.
    app.Step(0.2);
    EXPECT_EQ(trace, "1i23");
    app.Step(0.1);
    EXPECT_EQ(trace, "1i234jo");
    ready = true;
    app.Step(0.1);
    EXPECT_EQ(trace, "1i234jo5r");
    // The other routine writes its 6 and waits once more. It ends in the next frame, and outer
    // adds its e there.
    app.Step(0.1);
    EXPECT_TRUE(routines.Running(task));
    app.Step(0.1);
    EXPECT_EQ(trace, "1i234jo5r6e");
    EXPECT_FALSE(routines.Running(task));
}

TEST_F(Routines, StopByTagReachesEverybodyStopByOwnerOnlyItsOwn) {
    auto &a = app.world.Create("a"), &b = app.world.Create("b");
    auto start = [&] {
        trace.clear();
        routines.Start(&a, Say(trace, "aaa"), "fx");
        routines.Start(&b, Say(trace, "bbb"), "fx");
        routines.Start(&b, Say(trace, "ccc"), "drop");
    };
    // The three first letters are written at the start; without the two tagged fx, one frame adds
    // just c.
    start();
    routines.Stop("fx");
    app.Step(0.1);
    EXPECT_EQ(trace, "abcc");
    routines.Stop(b);
    start();
    routines.Stop(b, "fx");
    app.Step(0.1);
    EXPECT_EQ(trace, "abcac");
    routines.Stop(b);
    app.Step(0.1);
    EXPECT_EQ(trace, "abcaca");
}

TEST_F(Routines, OneThatStopsItselfEndsAtItsNextWait) {
    auto self = [](std::string& trace, Scheduler& routines, Routine inner) -> Routine {
        co_await NextFrame();
        // A running routine is not cut off midway, so s is still written. The end comes at the
        // next co_await, before inner has begun: a Routine handed over does not run until it is
        // awaited, so no n appears.
        routines.Stop("me");
        trace += 's';
        co_await std::move(inner);
        trace += "never";
    };
    auto task = routines.Start(nullptr, self(trace, routines, Say(trace, "n")), "me");
    app.Step(0.1);
    app.Step(0.1);
    EXPECT_EQ(trace, "s");
    EXPECT_FALSE(routines.Running(task));
}

TEST_F(Routines, SingleWaitsForTheRunningOneOfItsTag) {
    routines.StartSingle(nullptr, Say(trace, "ab"), "one");
    routines.StartSingle(nullptr, Say(trace, "cd"), "one");
    routines.StartSingle(nullptr, Say(trace, "e"), "one");
    for (int i = 0; i < 8; ++i) app.Step(0.1);
    EXPECT_EQ(trace, "abcde");
}

TEST_F(Routines, AnErrorIsReportedAndCostsTheOthersNothing) {
    Lines log;
    auto bad = [](int step) -> Routine {
        if (step == 0) throw std::runtime_error("at once");
        co_await NextFrame();
        if (step == 1) throw std::runtime_error("later");
        co_await Until([]() -> bool { throw std::runtime_error("asked"); });
    };
    auto catcher = [](std::string& trace, Routine inner) -> Routine {
        try {
            co_await std::move(inner);
        } catch (const std::exception& e) { trace += e.what(); }
    };
    for (int i = 0; i < 3; ++i) routines.Start(nullptr, bad(i), "bad");
    routines.Start(nullptr, Say(trace, "abc"));
    // The error of the awaited routine goes to the one awaiting it; caught there, it leaves three
    // lines in the log, not four.
    routines.Start(nullptr, catcher(trace, bad(0)));
    app.Step(0.1);
    app.Step(0.1);
    EXPECT_EQ(trace, "aat oncebc");
    EXPECT_THAT(log.all, ElementsAre(HasSubstr("at once"), HasSubstr("later"), HasSubstr("asked")));
}

TEST_F(Routines, OneOutlivesItsObject) {
    struct Drop : Component {
        std::string text = "a text long enough to live on the heap";
        std::string* trace;
        Routine Fall(Ref<Component> self) {
            co_await NextFrame();
            co_await NextFrame();
            *trace += Alive() || self || !GetTransform().Children().empty() ? "alive" : text;
            GetTransform().SetPosition({1, 2, 3}); // without effect, and without harm
            GetTransform().SetParent(nullptr);
            GetGameObject().SetActive(false);
            EXPECT_FALSE(Ref<Component>(&GetGameObject().Add<Component>()));
            EXPECT_FALSE(GetWorld().Create("left", &GetTransform()).transform.Parent());
        }
    };
    auto& object = app.world.Create("drop");
    app.world.Create("child", &object.transform);
    auto& drop = object.Add<Drop>();
    drop.trace = &trace;
    auto task = drop.StartRoutine(drop.Fall(&drop));
    // The object goes at the end of the first frame, so Fall passes its second wait in a component
    // that is gone. The memory must last until the routine ends, since it still reads text.
    app.world.Destroy(&object);
    app.Step(0.1);
    app.Step(0.1);
    EXPECT_EQ(trace, "a text long enough to live on the heap");
    EXPECT_FALSE(routines.Running(task));
}
}
