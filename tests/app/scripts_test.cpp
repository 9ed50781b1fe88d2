/*
 * Checks what scripts are built on: single managers, waiting in routines, helpers for layers and
 * positions, spawn pools and the debug log. The Scripts fixture moves the clock and the app by the
 * same time, and Lines collects what is logged meanwhile. Managers kept as game objects need
 * SpawnPoolMgr first, so most of their tests begin by creating it. Callbacks held in static
 * members outlive a test and are emptied at its end.
 */
#include "app/spawn_pool_mgr.h"
#include "core/clock.h"
#include "engine/scene/app.h"
#include <gmock/gmock.h>

using namespace KVR7;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

struct Lines {
    // Declared before the id, so that it exists when the listener can first be called. The
    // listener holds the address of this object, which therefore must not be copied or moved.
    std::vector<std::string> all;
    int id = engine::Log::Listen([this](auto text, auto, auto) { all.emplace_back(text); });
    ~Lines() { engine::Log::Unlisten(id); }
};

struct Scripts : testing::Test {
    ManualClock clock;
    engine::App app;
    Lines log;
    void Step(double seconds) {
        // The clock goes first, so scripts running in this step already see the new time.
        clock.Advance(seconds);
        app.Step(seconds);
    }
};

struct Mgr : Static_Singleton_GameObj<Mgr> {};
struct SlowMgr : Static_Singleton_GameObj<SlowMgr> {
    // Leaves out the base's Init, after which a manager such as Mgr counts as ready; this one
    // waits for Finish.
    void Init() override {}
    void Finish() { m_bIsReady = true; }
};

TEST_F(Scripts, AManagerIsEmptyRegisteredOrLost) {
    EXPECT_EQ(Mgr::CreateInstance(), nullptr); // the pools come first
    ASSERT_TRUE(SpawnPoolMgr::CreateInstance());
    auto* pMgr = Mgr::CreateInstance();
    ASSERT_TRUE(pMgr);
    EXPECT_EQ(pMgr->GetGameObject().name, "Mgr");
    EXPECT_EQ(Mgr::CreateInstance(), pMgr);
    EXPECT_TRUE(Mgr::CheckIsReady());

    EXPECT_THAT(log.all, IsEmpty());
    app.world.Create("second").Add<Mgr>();
    EXPECT_THAT(log.all, ElementsAre("Mgr managed error. Instance is already exist"));
    // The second one is reported, and the first stays registered.
    EXPECT_EQ(Mgr::Instance(), pMgr);

    Mgr::DestroyInstance();
    EXPECT_FALSE(Mgr::CheckIsReady());
    auto* pNext = Mgr::CreateInstance(); // in the same frame
    EXPECT_NE(pNext, pMgr);
    // The old object's end is carried out here, after its successor has registered, and must not
    // take that registration away.
    Step(0);
    EXPECT_EQ(Mgr::Instance(), pNext);

    app.world.Destroy(&pNext->GetGameObject()); // by other means
    Step(0);
    // Destroyed behind the manager's back, it counts as lost and is not quietly made again.
    // DestroyInstance clears that state, and then creating works.
    EXPECT_EQ(Mgr::CreateInstance(), nullptr);
    Mgr::DestroyInstance();
    EXPECT_TRUE(Mgr::CreateInstance());
}

TEST_F(Scripts, AManagerMayGetReadyLater) {
    SpawnPoolMgr::CreateInstance();
    auto* pMgr = SlowMgr::CreateInstance();
    EXPECT_FALSE(SlowMgr::CheckIsReady());
    pMgr->Finish();
    EXPECT_TRUE(SlowMgr::CheckIsReady());
}

TEST_F(Scripts, AFoundManagerIsGoneForGoodUntilMadeOnPurpose) {
    struct Sound : SingletonClass<Sound> {};
    struct Latest : Singleton_KeepAcrossScenes<Latest> {};
    SpawnPoolMgr::CreateInstance();
    auto& placed = app.world.Create("placed").Add<Sound>();
    auto& second = app.world.Create("second").Add<Sound>();
    EXPECT_EQ(Sound::Instance(), &placed);
    app.world.Destroy(&second.GetGameObject());
    Step(0);
    EXPECT_EQ(Sound::Instance(), &placed); // that was only a second one
    app.world.Destroy(&placed.GetGameObject());
    Step(0);
    // Losing the registered one leaves nothing, and asking does not make another; CreateInstance
    // does.
    EXPECT_EQ(Sound::Instance(), nullptr);
    EXPECT_TRUE(Sound::CreateInstance());

    // This kind is made by asking for it and named after its type. One added later takes its
    // place, unlike Sound, where the first stays.
    EXPECT_EQ(Latest::Instance()->GetGameObject().name, "Latest");
    auto& latest = app.world.Create("").Add<Latest>();
    EXPECT_EQ(Latest::Instance(), &latest);
}

TEST_F(Scripts, APlainManagerLivesFromItsFirstUseToItsRelease) {
    // Static because the methods of a local class cannot use the test's ordinary local variables.
    static std::string s_trace;
    struct Values : CSingletonBase_Not_EngineComponent<Values> {
        void OnMakeSingleton() override { s_trace += "made "; }
        void OnReleaseSingleton() override { s_trace += "released "; }
    };
    // Nothing has been made yet, so this adds no "released" to the trace.
    Values::DoReleaseSingleton();
    EXPECT_EQ(Values::Instance(), Values::Instance());
    Values::DoReleaseSingleton();
    {
        engine::App other;
        // Nobody releases this one by hand: the second "released" comes with the end of the inner
        // app.
        Values::Instance();
    }
    EXPECT_EQ(s_trace, "made released made released ");
}

struct Window : Custom_Behaviour {
    bool m_bIsReady = false;
};
struct Opener : Custom_Behaviour {
    std::string trace;
    // The routine outlives the call, so it takes a Ref by value, which turns empty when the window
    // is destroyed.
    Routine Open(Ref<Window> window) {
        co_await WaitingUI(window, "", 1);
        trace += "done";
    }
    Routine Use(Ref<Window> unit) {
        co_await WaitingUnit(unit, "Wolf", 1, 1);
        trace += "done";
    }
};

TEST_F(Scripts, WaitingEndsWithReadinessWithTheTargetOrWithPatience) {
    auto& opener = app.world.Create("opener").Add<Opener>();
    auto &a = app.world.Create("a").Add<Window>(), &b = app.world.Create("b").Add<Window>();
    // Also clears the trace, so each check speaks of the routine started last.
    auto done = [&] { return std::exchange(opener.trace, "") == "done"; };

    opener.StartRoutine(opener.Open(nullptr));
    // With no target the wait ends at once, without a single step.
    EXPECT_TRUE(done());
    opener.StartRoutine(opener.Open(&a));
    Step(0.5);
    EXPECT_FALSE(done());
    a.m_bIsReady = true;
    Step(0.1);
    EXPECT_TRUE(done());
    opener.StartRoutine(opener.Open(&b));
    // Steps of 0.6 against a patience of 1 second: it is exceeded at the second, fourth and sixth
    // step, at 1.2, 2.4 and 3.6 seconds. These five steps therefore see it twice, without a line
    // in the log.
    for (int i = 0; i < 5; ++i) Step(0.6);
    EXPECT_FALSE(done());
    EXPECT_THAT(log.all, IsEmpty());
    Step(0.6); // the third time that more than a second has passed
    EXPECT_TRUE(done());
    // This wait gives up the first time its second is exceeded, so one step of 1.1 is enough.
    opener.StartRoutine(opener.Use(&b));
    Step(1.1);
    EXPECT_TRUE(done());
    EXPECT_THAT(log.all, ElementsAre(HasSubstr("Window</b> Waiting too long.."),
                                     HasSubstr("Window[/b] [Wolf]  Waiting too long.. Break waiting")));
    opener.StartRoutine(opener.Open(&b));
    app.world.Destroy(&b.GetGameObject());
    Step(0.1);
    Step(0.1);
    // Only 0.2 seconds have passed, so it was the loss of the target that ended the wait, not
    // patience.
    EXPECT_TRUE(done());
}

TEST_F(Scripts, LayersAndStatesOfOthersAndOfNothing) {
    auto& script = app.world.Create("script").Add<Window>();
    auto& child = app.world.Create("child", script.transform());
    script.SetLayer("UI");
    EXPECT_NE(script.GetGameObject().layer, child.layer);
    script.SetLayer("Team1", &child);
    EXPECT_EQ(child.layer, app.world.Layer("Team1"));
    // The last argument carries the layer down to the children; the first call, without it, left
    // the child alone.
    script.SetLayer(5, script.transform(), true);
    EXPECT_EQ(child.layer, 5);
    script.SetLayer("UI", static_cast<Transform*>(nullptr));

    script.SetActive(&child, false);
    script.SetActive(static_cast<GameObject*>(nullptr), false);
    EXPECT_FALSE(child.Active());
    script.position({1, 2, 3});
    // The child sits at no offset from its parent, so it moves to the same place, though it is
    // inactive.
    EXPECT_EQ(child.transform.Position(), vec3(1, 2, 3));
}

TEST_F(Scripts, PoolsComeWithTheirFirstSpawnAndKeepTheirTemplates) {
    EXPECT_EQ(SpawnPoolMgr::SpawnItem("NPC_0", "Wolf"), nullptr);
    // Without the manager there are neither spawns nor pool names.
    EXPECT_EQ(SpawnPoolMgr::m_szPoolName_Normal(), "");
    auto* pMgr = SpawnPoolMgr::CreateInstance();
    int nAsked = 0;
    Template wolf, other;
    wolf.name = "Wolf";
    wolf.build = other.build = [](GameObject&) {};
    SpawnPoolMgr::GetTemplate = [&](const std::string& szName) {
        ++nAsked;
        return szName == "Wolf" ? &wolf : nullptr;
    };
    auto szPool = SpawnPoolMgr::m_szPoolName_NPC();
    Ref<Transform> a = SpawnPoolMgr::SpawnItem(szPool, "Wolf");
    ASSERT_TRUE(a);
    EXPECT_TRUE(pMgr->transform()->Find("Pool_NPC_0"));
    SpawnPoolMgr::DespawnItem(szPool, a);
    // The despawned wolf is used again, hence the same transform.
    EXPECT_EQ(SpawnPoolMgr::SpawnItem(szPool, "Wolf", &other), a); // the first template counts
    EXPECT_EQ(SpawnPoolMgr::SpawnItem(szPool, "Nothing"), nullptr);
    EXPECT_EQ(SpawnPoolMgr::SpawnItem(szPool, "Nothing", &other), nullptr);
    // One question for each name. That there is no "Nothing" is remembered as well, so a template
    // offered afterwards does not help.
    EXPECT_EQ(nAsked, 2);
    SpawnPoolMgr::DestroyPool(szPool);
    Step(0);
    EXPECT_FALSE(a);
    EXPECT_TRUE(SpawnPoolMgr::SpawnItem(szPool, "Wolf"));
    // Destroying the pool ended its objects but not its knowledge of the template: a new wolf
    // comes without a third question.
    EXPECT_EQ(nAsked, 2);
    // The function refers to locals of this test.
    SpawnPoolMgr::GetTemplate = {};
}

TEST_F(Scripts, OnlyWarningsAndSpansReachTheLog) {
    DebugEx::Log("x");
    DebugEx::LogError("x {0}", 1);
    DebugEx::LogWarning("a");
    DebugEx::LogWarning("{0}-{1}", 1, "b");
    DebugEx::LogWarning("c", true);
    // Log and LogError left nothing. The flag on the third warning appends more text after a line
    // break.
    ASSERT_EQ(log.all.size(), 3u);
    EXPECT_EQ(log.all[1], "1-b");
    EXPECT_THAT(log.all[2], testing::StartsWith("c\n"));

    log.all.clear();
    DebugEx::TimeSet("load");
    clock.Advance(0.25);
    DebugEx::TimeSet("load");
    clock.Advance(0.25);
    DebugEx::TimeLog("load");
    DebugEx::TimeLog("load");
    DebugEx::TimeSet("short");
    DebugEx::TimeLog("short");
    // The second TimeSet did not restart the span, so both quarters count. The first TimeLog used
    // it up, and a span of no length is not written.
    EXPECT_THAT(log.all, ElementsAre("load took 0.5s"));

    std::vector<std::string> reports;
    DebugEx::Log2Server("nobody takes it");
    DebugEx::ReqExceptionSave = [&](auto& szText) { reports.push_back(szText); };
    DebugEx::Log2Server("plain");
    DebugEx::Log2Server("{0}", 7);
    DebugEx::ReqExceptionSave = {};
    // The report sent before anyone took it is lost, not kept for later. A formatted one gets
    // something appended after " : ", a plain one does not.
    EXPECT_THAT(reports, ElementsAre("plain", testing::StartsWith("7 : ")));
}
}
