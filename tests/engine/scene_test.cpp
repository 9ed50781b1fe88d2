/*
 * Checks objects, components, poses, templates and pools of a World by stepping an App and reading
 * what their hooks wrote. The hooks of Told append to one static string, which outlives a test;
 * Trace hands it over and empties it, so a call returns what came since the last one. Awake comes
 * without waiting for a frame, updates run in frames, and destruction waits for the end of a
 * frame. Refs tell afterwards which objects are still there.
 */
#include "../budget.h"
#include "core/clock.h"
#include "engine/platform/log.h"
#include "engine/scene/app.h"
#include "engine/scene/pool.h"
#include "engine/scene/registry.h"
#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::Pointwise;

namespace {

MATCHER_P(Near, expected, "") { return glm::length(arg - expected) < 1e-4f; }

struct Told : Component { // tells its hooks
    std::string& trace = s_trace;
    static inline std::string s_trace;
    void Tell(const char* hook) { trace += GetGameObject().name + hook + ' '; }
    void Awake() override { Tell(".awake"); }
    void Start() override { Tell(".start"); }
    void FixedUpdate() override { Tell(".fixed"); }
    void Update() override { Tell(".update"); }
    void LateUpdate() override { Tell(".late"); }
    void OnDestroy() override { Tell(".destroy"); }
};

struct Scene : testing::Test {
    App app;
    World& world = app.world;
    GameObject& Make(const char* name, GameObject* parent = nullptr) {
        return world.Create(name, parent ? &parent->transform : nullptr);
    }
    std::string Trace() { return std::exchange(Told::s_trace, ""); }
    void SetUp() override { Trace(); }
};

TEST_F(Scene, AFrameRunsTheHooksInItsOrder) {
    app.At(Phase::Layout, [](double) { Told::s_trace += "layout "; });
    app.At(Phase::Input, [](double) { Told::s_trace += "input "; });
    auto &a = Make("a"), &b = Make("b");
    b.Add<Told>();
    a.Add<Told>();
    // Hooks run in the order of adding the components, b before a, not in that of making the
    // objects.
    EXPECT_EQ(Trace(), "b.awake a.awake ");
    app.Step(0.01);
    EXPECT_EQ(Trace(), "input b.start a.start b.update a.update b.late a.late layout ");
    b.SetActive(false);
    world.Destroy(&a);
    // 0.01 from the first frame and 0.031 make 0.041, which holds two fixed steps of 0.02. The
    // object a still runs its whole frame before it is destroyed.
    app.Step(0.031); // two fixed steps
    EXPECT_EQ(Trace(), "input a.fixed a.fixed a.update a.late layout a.destroy ");
    b.SetActive(true);
    b.Get<Told>()->enabled = false;
    app.Step(0.01);
    EXPECT_EQ(Trace(), "input layout ");
}

TEST_F(Scene, DestroyedAtTheEndOfTheFrameWithAllBelow) {
    auto &a = Make("a"), &b = Make("b", &a), &c = Make("c", &b), &saved = Make("saved", &a);
    struct Saver : Told {
        Ref<GameObject> saved;
        void OnDestroy() override {
            Told::OnDestroy();
            // A child moved out of the tree during OnDestroy survives, while late, made below the
            // dying object, wakes and goes with it.
            saved->transform.SetParent(nullptr);
            GetWorld().Create("late", &GetTransform()).Add<Told>();
        }
    };
    a.Add<Saver>().saved = &saved;
    c.Add<Told>();
    saved.Add<Told>();
    Ref<GameObject> refs[] = {&a, &b, &c, &saved};
    Ref<Told> component = c.Get<Told>();
    Trace();
    world.Destroy(&b);
    world.Destroy(&a);
    world.Destroy(&a);
    EXPECT_TRUE(refs[0] && component);
    app.Step(0);
    EXPECT_THAT(Trace(), testing::EndsWith("c.destroy a.destroy late.awake late.destroy "));
    EXPECT_FALSE(refs[0] || refs[1] || refs[2] || component);
    EXPECT_TRUE(refs[3]);
    EXPECT_EQ(world.Roots(), std::vector{&saved.transform});
    auto& fresh = Make("fresh"); // in a used slot
    // The old reference stays empty even when a new object takes the slot, so it cannot point to a
    // stranger.
    EXPECT_FALSE(refs[0]);
    EXPECT_TRUE(Ref<GameObject>(&fresh));
}

TEST_F(Scene, AComponentCanGoAloneEvenFromItsOwnRoutine) {
    auto& o = Make("o");
    auto& told = o.Add<Told>();
    auto away = [](Ref<Told> self) -> Routine {
        // Runs inside StartRoutine, up to the first wait. The component goes at the end of the
        // frame while its routine still has a wait ahead.
        self->GetWorld().Destroy(self);
        co_await NextFrame();
        co_await NextFrame();
    };
    told.StartRoutine(away(&told));
    app.Step(0);
    EXPECT_FALSE(o.Get<Told>());
    EXPECT_TRUE(o.Alive());
    Trace();
    for (int i = 0; i < 3; ++i) app.Step(0);
    EXPECT_EQ(Trace(), "");
}

TEST_F(Scene, AHookThatFailsCostsTheOthersNothing) {
    struct Bad : Component {
        void Awake() override { throw std::runtime_error("awake"); }
        void Update() override { throw std::runtime_error("update"); }
    };
    std::vector<std::string> lines;
    int id = Log::Listen([&](auto text, auto, LogType) { lines.emplace_back(text); });
    Make("bad").Add<Bad>();
    Make("a").Add<Told>();
    Trace();
    app.Step(0);
    Log::Unlisten(id);
    EXPECT_EQ(Trace(), "a.start a.update a.late ");
    // One line for Awake, one for Update: the failed Awake neither throws out of Add nor keeps the
    // component from its updates.
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_THAT(lines[1], testing::AllOf(testing::StartsWith("bad: "), testing::EndsWith("Bad::Update: update")));
}

TEST_F(Scene, EverybodyHearsThatThePlayerIsBack) {
    struct Back : Told {
        void OnResume() override { Tell(".back"); }
    };
    auto &a = Make("a"), &b = Make("b", &a);
    a.Add<Back>();
    b.Add<Back>();
    // With a off, b below it is off too, yet Resume reaches both.
    a.SetActive(false);
    Trace();
    world.Resume();
    EXPECT_EQ(Trace(), "a.back b.back ");
}

TEST_F(Scene, FindsByPathTypeAndTag) {
    auto &a = Make("InitScript"), &b = Make("Camera", &a), &twin = Make("InitScript"), &c = Make("Lens", &twin);
    b.SetActive(false);
    b.Add<Told>();
    c.Add<Told>();
    c.tag = "UICamera";
    EXPECT_EQ(world.Find("/InitScript/Camera"), &b);
    EXPECT_EQ(world.Find("InitScript/Lens"), &c); // another of the same name may hold it
    EXPECT_EQ(world.Find("/InitScript/Nothing"), nullptr);
    // The object b got its component first but is switched off, so the plain search passes it
    // over; with true it is the one found.
    EXPECT_EQ(world.Find<Told>(), c.Get<Told>());
    EXPECT_EQ(world.Find<Told>(true), b.Get<Told>());
    EXPECT_EQ(world.FindTagged("UICamera"), &c);
    EXPECT_THAT(a.GetInChildren<Told>(), ElementsAre());
    EXPECT_THAT(a.GetInChildren<Told>(true), ElementsAre(b.Get<Told>()));
    EXPECT_EQ(Make("deep", &c).GetInParents<Told>(), c.Get<Told>());
    EXPECT_EQ(world.Layer("UI"), world.Layer("UI"));
    EXPECT_NE(world.Layer("UI"), world.Layer("Team1"));
}

TEST_F(Scene, PosesFollowTheirParents) {
    auto &a = Make("a").transform, &b = Make("b").transform;
    a.SetPosition({10, 0, 0});
    a.SetRotation(Euler({0, 90, 0}));
    a.SetLocalScale({2, 2, 2});
    EXPECT_THAT(a.Forward(), Near(kRight)); // left-handed: from forward to the right
    b.SetPosition({10, 0, -4});
    b.SetParent(&a);
    EXPECT_THAT(b.Position(), Near(vec3(10, 0, -4)));
    // From a to b it is (0, 0, -4). Turned by 90 degrees, the right of a points to -z, so that is
    // 4 to its right, halved by the scale of 2.
    EXPECT_THAT(b.LocalPosition(), Near(vec3(2, 0, 0)));
    EXPECT_THAT(b.LocalScale(), Near(vec3(0.5f)));
    EXPECT_THAT(b.Forward(), Near(kForward));
    a.SetPosition(kZero);
    EXPECT_THAT(b.Position(), Near(vec3(0, 0, -4)));
    b.LookAt({0, 5, -4});
    EXPECT_THAT(b.Forward(), Near(kUp));
    b.SetParent(nullptr, false);
    EXPECT_THAT(b.Position(), Near(vec3(2, 0, 0)));
    a.SetParent(&a); // no circles
    EXPECT_EQ(a.Parent(), nullptr);

    a.SetLocalScale(kZero); // as opening windows do: nothing may become NaN
    b.SetParent(&a);
    // A scale of 0 has no inverse; the local position must still come out finite, here as 0, so b
    // sits on a once the scale is back.
    b.SetPosition({1, 2, 3});
    a.SetLocalScale(kOne);
    EXPECT_THAT(b.Position(), Near(a.Position()));
}

TEST(Maths, AnglesTurnAboutZThenXThenY) {
    vec3 v = Euler({30, 40, 50}) * kRight;
    vec3 r = glm::radians(vec3(30, 40, 50));
    vec3 z{std::cos(r.z), std::sin(r.z), 0};
    vec3 x{z.x, z.y * std::cos(r.x), z.y * std::sin(r.x)};
    EXPECT_THAT(v,
                Near(vec3(x.x * std::cos(r.y) + x.z * std::sin(r.y), x.y, x.z * std::cos(r.y) - x.x * std::sin(r.y))));
    for (vec3 angles : {vec3(30, 40, 50), vec3(300, 200, 100), vec3(90, 20, 0), vec3(270, 200, 30), vec3(0)}) {
        quat q = Euler(angles), again = Euler(EulerAngles(q));
        // q and -q are the same turn, hence the absolute value. At 90 and 270 degrees about x
        // different angles can give the same turn, so turns are compared, not angles.
        EXPECT_NEAR(std::abs(glm::dot(q, again)), 1, 1e-5) << angles.x;
    }
    EXPECT_THAT(LookRotation({0, -3, 0}) * kForward, Near(-kUp));
    EXPECT_EQ(LookRotation(kZero), kNoRotation);
}

TEST_F(Scene, TemplatesStandBeforeTheirFirstHook) {
    struct Parent : Component {
        bool bound = false;
        void Awake() override {
            bound = GetTransform().Find("child") && GetTransform().Find("child")->GetGameObject().Get<Told>();
        }
    };
    ComponentRegistry registry;
    registry.Add<Told>("Told");
    Template made;
    made.name = "made";
    made.build = [&](GameObject& o) {
        o.Add<Parent>();
        EXPECT_TRUE(registry.AddTo(o.world.Create("child", &o.transform), "Told"));
        EXPECT_FALSE(registry.AddTo(o, "Unknown"));
    };
    // Instantiate builds the whole tree before it calls Awake, so Parent finds the child with its
    // component already there.
    EXPECT_TRUE(world.Instantiate(made).Get<Parent>()->bound);
    EXPECT_EQ(Trace(), "child.awake ");
}

TEST_F(Scene, PooledObjectsAreUsedAgainAsTheyWereLeft) {
    Template made, other;
    made.name = "Coin";
    made.build = other.build = [](GameObject& o) { o.Add<Told>(); };
    Pools pools(world);
    EXPECT_EQ(pools.Spawn("InGame", made), nullptr);
    Ref<GameObject> holder = &Make("Pool_InGame");
    pools.Create("InGame", *holder);

    Ref<GameObject> a = pools.Spawn("InGame", made), b = pools.Spawn("InGame", made);
    EXPECT_EQ(a->name + b->name, "Coin(Clone)001Coin(Clone)002");
    a->layer = 7;
    a->transform.SetPosition(kOne);
    auto& window = Make("window").transform;
    a->transform.SetParent(&window);
    // Taken back from under a parent of scale 0, a must still return with scale 1 and at the
    // origin.
    window.SetLocalScale(kZero); // closed
    Trace();
    pools.Despawn("InGame", a);
    EXPECT_FALSE(a->Active());
    // Pools go by the template, not by its build function: other has the same one, yet gets an
    // object of its own.
    EXPECT_NE(pools.Spawn("InGame", other), a);
    EXPECT_EQ(pools.Spawn("InGame", made), a);
    EXPECT_TRUE(a->Active() && a->layer == 7 && a->transform.Position() == kZero && a->transform.Scale() == kOne);
    EXPECT_EQ(Trace(), "(Clone).awake "); // only the other's

    // Both are to go after 1 s. But b goes at once and is out again before that, so at 1.01 just a
    // may be taken away.
    pools.Despawn("InGame", a, 1);
    pools.Despawn("InGame", b, 1);
    pools.Despawn("InGame", b);
    EXPECT_EQ(pools.Spawn("InGame", made), b); // its old delay is off
    app.Step(1.01);
    EXPECT_FALSE(a->Active());
    EXPECT_TRUE(b->Active());

    a->transform.SetParent(nullptr);
    // The pool also takes a, which has left the holder, and the holder itself.
    pools.Destroy("InGame");
    app.Step(0);
    EXPECT_FALSE(a || b || holder || pools.Has("InGame"));
}

TEST_F(Scene, SpeedOfAFullScene) {
    struct Busy : Component {
        int frames = 0;
        void Update() override { ++frames; }
    };
    std::vector<Busy*> all;
    for (int i = 0; i < 1000; ++i) all.push_back(&Make("busy").Add<Busy>());
    auto wait = [](int i) -> Routine {
        // About a third each waits for time, for the next frame and for a condition that stays
        // false, since i is not negative.
        for (;;) co_await (i % 3 == 0 ? Seconds(5) : i % 3 == 1 ? NextFrame() : Until([i] { return i < 0; }));
    };
    for (int i = 0; i < 10000; ++i) all[i % 1000]->StartRoutine(wait(i), "wait");
    app.Step(0.016);
    double best = 1e9;
    for (int i = 0; i < 50; ++i) {
        const Stopwatch watch;
        app.Step(0.016);
        // The best of 50 frames counts, as other work on the machine can spoil single ones. With
        // the frame before the loop that makes 51 updates.
        best = std::min(best, watch.Ms());
    }
    EXPECT_EQ(all[999]->frames, 51);
    AtMost("a frame of 1,000 scripts and 10,000 routines, at best", best, 1, "ms");
}
}
