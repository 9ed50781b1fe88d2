/*
 * Moves a small engine forward by hand and checks what animators, clip players and particle
 * systems do. The fixture builds a figure with one arm from the motions in kMotions. Tests set its
 * bools and triggers, let time pass with Step, and then read the pose of the arm or the events
 * that Listener has written down. Time passes in steps of 0.05 seconds, so lengths and event times
 * can be worked out in advance.
 */
#include "engine/drawing/particles.h"
#include "engine/engine.h"
#include "engine/motion/animation.h"
#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A key holds its time and then three values: a turn for "Arm", a shift for "Arm move". The
// ordered JSON keeps Attack in third place, on which Clips()[2] below relies.
const auto kMotions = nlohmann::ordered_json::parse(R"({
    "Idle": {"length": 1, "loop": true, "parts": {"Arm": [[0, 0, 0, 0]]}},
    "Run": {"length": 0.5, "loop": true, "parts": {"Arm": [[0, 0, 0, 90]]}},
    "Attack": {"length": 0.5, "parts": {"Arm move": [[0, 0, 0, 0], [0.5, 0, 1, 0]]}},
    "Dead": {"clip": "Death", "length": 0.5, "hold": true, "parts": {"Arm move": [[0, 0, 0, 0], [0.5, 0, -1, 0]]}}
})");

struct Listener : Component {
    std::vector<std::string> heard;
    // Lets a test act from inside an event, while the animator is still at work.
    std::function<void()> then;
    void OnAnimationEvent(const AnimationEvent& e) override {
        heard.push_back(e.function + std::to_string(e.value));
        if (then) then();
    }
};

// The members are initialised in this order and need it: MakeFigure uses motions, while arm and
// listener need the finished figure.
struct AnimationTest : testing::Test, Engine {
    std::shared_ptr<const MotionSet> motions = std::make_shared<MotionSet>(kMotions);
    Animator& figure = MakeFigure("Hero");
    Transform& arm = *figure.GetTransform().Find("Arm");
    Listener& listener = figure.GetGameObject().Add<Listener>();

    Animator& MakeFigure(const std::string& model) {
        auto& o = app.world.Create(model);
        // The arm rests at height 5. Shifts are added to that, so Attack lifts it towards 6 and
        // Dead lowers it to 4.
        app.world.Create("Arm", &o.transform).transform.SetLocalPosition({0, 5, 0});
        auto& animator = o.Add<Animator>();
        animator.animations = AnimationSet::Of(model, motions, 1);
        return animator;
    }
    void Step(double seconds) {
        // The small remainder absorbs rounding, so Step(0.2) makes four steps and not a fifth.
        for (; seconds > 0.001; seconds -= 0.05) app.Step(0.05);
    }
    // A quarter turn about z has sin 45°, about 0.707, as its z part, so this is true only close
    // to the full 90 degrees.
    bool Turned() const { return arm.Rotation().z > 0.7f; }
};

TEST_F(AnimationTest, States) {
    Step(0.2);
    EXPECT_FALSE(Turned());
    figure.SetBool("Run", true);
    Step(0.3);
    EXPECT_TRUE(Turned());
    figure.SetTrigger("Attack");
    Step(0.4);
    // After 0.4 of 0.5 seconds the shift is about 0.8, well above 5.5.
    EXPECT_GT(arm.LocalPosition().y, 5.5f) << "on top of where it rests";
    // Attack has no turn for the arm, so the turn from running must fade instead of staying.
    EXPECT_FALSE(Turned());
    Step(0.4);
    EXPECT_TRUE(Turned()) << "back to running";
    figure.SetBool("Run", false);
    figure.SetTrigger("Attack");
    // A trigger that is withdrawn before the next step has no effect, nor has one with an unknown
    // name.
    figure.ResetTrigger("Attack");
    figure.SetTrigger("Nothing");
    Step(0.3);
    EXPECT_FALSE(Turned());
    EXPECT_NEAR(arm.LocalPosition().y, 5, 1e-3f);

    figure.SetTrigger("Dead");
    Step(3);
    EXPECT_NEAR(arm.LocalPosition().y, 4, 1e-3f) << "it stays in the last pose";
    // A trigger doesn't lead out of Dead, but a direct Play does.
    figure.SetTrigger("Attack");
    Step(1);
    EXPECT_NEAR(arm.LocalPosition().y, 4, 1e-3f);
    figure.Play("Idle");
    Step(0.3);
    EXPECT_NEAR(arm.LocalPosition().y, 5, 1e-3f);

    figure.SetTrigger("Dead");
    Step(1);
    figure.GetGameObject().SetActive(false); // back to its pool, and out again
    figure.GetGameObject().SetActive(true);
    Step(0.05);
    EXPECT_NEAR(arm.LocalPosition().y, 5, 1e-3f) << "whoever is used again begins anew";
}

TEST_F(AnimationTest, Events) {
    // Clips are shared by the figures of a model, so events that were put on them before are
    // removed first.
    for (auto& clip : figure.Clips()) clip->events.clear();
    auto clip = [&](std::string_view name) {
        return *std::ranges::find(figure.Clips(), name, [](auto& c) { return std::string_view(c->name); });
    };
    // Listed out of order on purpose, since they must come by time. Those at the very start and
    // the very end count; the one at 9 lies beyond the clip and doesn't.
    clip("Hero_Attack")->events = {
        {0.3f, "Hit", 2}, {0.1f, "Hit", 1}, {9, "Never", 0}, {0.5f, "End", 0}, {0, "Begin", 0}};
    clip("Hero_Run")->events = {{0.2f, "Step", 0}};
    figure.SetTrigger("Attack");
    Step(0.15);
    EXPECT_THAT(listener.heard, ElementsAre("Begin0", "Hit1"));
    Step(1);
    EXPECT_THAT(listener.heard, ElementsAre("Begin0", "Hit1", "Hit2", "End0"));
    listener.heard.clear();
    figure.SetBool("Run", true);
    // Three rounds of 0.5 seconds, each passing 0.2 once.
    Step(1.5);
    EXPECT_THAT(listener.heard, ElementsAre("Step0", "Step0", "Step0")) << "in each round";
    figure.SetBool("Run", false);

    // Clips are the model's: whoever comes later finds the events of the first, others have their own.
    Animator& second = MakeFigure("Hero");
    EXPECT_EQ(second.Clips()[2]->events.size(), 5u);
    EXPECT_THAT(MakeFigure("Monster").Clips()[2]->events, IsEmpty());

    // An event may begin another movement, and change the clip that it is in.
    listener.heard.clear();
    listener.then = [&] {
        listener.then = nullptr;
        clip("Hero_Attack")->events.clear();
        figure.Play("Dead");
    };
    figure.SetTrigger("Attack");
    Step(2);
    // Once the event has started Dead, the remaining events of Attack must not follow.
    EXPECT_THAT(listener.heard, ElementsAre("Begin0"));
    EXPECT_NEAR(arm.LocalPosition().y, 4, 1e-3f);
}

TEST_F(AnimationTest, APlayerOfClips) {
    auto& o = app.world.Create("camera");
    auto& player = o.Add<ClipPlayer>();
    // The part "." is the object itself. It goes from 0 to 1 in x and back within 0.4 seconds.
    player.animations = AnimationSet::Of(
        "Shake",
        std::make_shared<MotionSet>(
            R"({"Shake": {"length": 0.4, "parts": {". move": [[0, 0, 0, 0], [0.2, 1, 0, 0], [0.4, 0, 0, 0]]}}})"_json),
        1);
    Step(0.2);
    EXPECT_FALSE(player.IsPlaying());
    player.Play();
    Step(0.2);
    EXPECT_TRUE(player.IsPlaying());
    EXPECT_NEAR(o.transform.LocalPosition().x, 1, 0.01f);
    // Rewound at 0.2, the clip has its whole length before it again. Otherwise the next 0.2
    // seconds would bring it to its end.
    player.Rewind();
    Step(0.2);
    EXPECT_TRUE(player.IsPlaying());
    Step(0.25);
    EXPECT_FALSE(player.IsPlaying());
    EXPECT_NEAR(o.transform.LocalPosition().x, 0, 0.01f);
}

TEST_F(AnimationTest, ParticlesEnd) {
    auto& sparks = app.world.Create("sparks").Add<ParticleSystem>();
    // New particles come for 0.5 seconds and live for 0.5, so the last is gone after about 1:
    // still playing at 0.9, finished at 1.2.
    sparks.duration = 0.5f;
    sparks.rate = 20;
    sparks.life = {0.5f, 0.5f};
    Step(0.2);
    EXPECT_FALSE(sparks.IsPlaying());
    sparks.Play();
    Step(0.9);
    EXPECT_TRUE(sparks.IsPlaying()) << "the last ones still fly";
    Step(0.3);
    EXPECT_FALSE(sparks.IsPlaying());
    sparks.loop = true;
    sparks.Play();
    Step(5);
    EXPECT_TRUE(sparks.IsPlaying());
    // Stopping ends the supply but leaves the flying ones their half second, which the next step
    // outlasts.
    sparks.Stop();
    Step(0.6);
    EXPECT_FALSE(sparks.IsPlaying());
    // Particles sent out by hand count as playing even without Play.
    sparks.Emit(3);
    EXPECT_TRUE(sparks.IsPlaying());
    sparks.GetGameObject().SetActive(false);
    sparks.GetGameObject().SetActive(true);
    Step(0.05);
    EXPECT_FALSE(sparks.IsPlaying()) << "nothing is left of its last use";
}
}
