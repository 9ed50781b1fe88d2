/*
 * Checks what moves by itself in the interface: tweens of widgets, the frames of a sprite and a
 * ship led along a path. The tests set up a component, let time pass with Step, whose arguments
 * are a number of frames and the seconds of one, and then read the transform, widget or sprite it
 * drives. Expected values follow from the time passed so far, so the steps of a test build on each
 * other and cannot be reordered.
 */
#include "ui_fixture.h"
#include <gmock/gmock.h>

using namespace engine;

namespace {

// Both bases are complete before the members, so Box can already use the kit, and object has to
// stay below box, from which it is taken.
struct UIMoves : testing::Test, Kit {
    UIWidget& box = Box("Box", {0, 0}, {100, 100});
    GameObject& object = box.GetGameObject();
};

TEST_F(UIMoves, EveryKindOfTween) {
    // Takes a tween just added, gives it its ends and runs one frame of half a second. The
    // duration stays at its default of one second, so the value is read halfway. Earlier tweens
    // run on meanwhile, hence a check right after its own call.
    auto half = [&](auto& tween, auto from, auto to) {
        tween.from = from;
        tween.to = to;
        Step(1, 0.5);
    };
    half(object.Add<TweenPosition>(), vec3(0), vec3(100, 20, 0));
    EXPECT_EQ(object.transform.LocalPosition(), vec3(50, 10, 0));
    half(object.Add<TweenRotation>(), vec3(0), vec3(0, 0, 60));
    EXPECT_NEAR(EulerAngles(object.transform.LocalRotation()).z, 30, 0.01f);
    half(object.Add<TweenScale>(), vec3(0), vec3(1));
    EXPECT_EQ(object.transform.LocalScale(), vec3(0.5f));
    half(object.Add<TweenWidth>(), 100, 201);
    // Halfway is 150.5, and whole widths are rounded, not cut off.
    EXPECT_EQ(box.width, 151);
    half(object.Add<TweenHeight>(), 100, 0);
    EXPECT_EQ(box.height, 50);
    half(object.Add<TweenColor>(), Color(1), Color(0, 0, 0, 1));
    EXPECT_EQ(box.color, Color(0.5f, 0.5f, 0.5f, 1));
    half(panel->GetGameObject().Add<TweenAlpha>(), 1.f, 0.f);
    EXPECT_EQ(panel->Alpha(), 0.5f);
}

TEST_F(UIMoves, StylesAndCurves) {
    // A key holds time, value and the slopes on both sides. With slopes of 0 the curve is 3t² -
    // 2t³, so flat gives 0.15625 at a quarter, the 15.625 below. The middle key of high has the
    // value 2, which must carry the tween to 200, past its end.
    AnimationCurve flat{{{0, 0, 0, 0}, {1, 1, 0, 0}}}, high{{{0, 0, 0, 0}, {0.5f, 2, 0, 0}, {1, 1, 0, 0}}};
    struct {
        const char* what;
        TweenStyle style;
        float delay;
        AnimationCurve curve;
        std::vector<float> values; // every quarter of a second of a tween of one second from 0 to 100
        int ends;
    } cases[] = {
        {"once", TweenStyle::Once, 0, {}, {25, 50, 75, 100, 100, 100}, 1},
        {"late", TweenStyle::Once, 0.5f, {}, {0, 0, 25, 50, 75, 100, 100}, 1},
        {"over and over", TweenStyle::Loop, 0, {}, {25, 50, 75, 100, 25, 50}, 0},
        {"to and fro", TweenStyle::PingPong, 0, {}, {25, 50, 75, 100, 75, 50, 25, 0, 25}, 0},
        {"softly", TweenStyle::Once, 0, flat, {15.625f, 50, 84.375f, 100}, 1},
        {"beyond its end", TweenStyle::Once, 0, high, {100, 200, 150, 100}, 1},
    };
    // An empty curve runs evenly. A loop shows its end, 100, before it starts over, and neither it
    // nor the one to and fro counts as finished.
    for (auto& c : cases) {
        auto& tween = Box("Box", {0, 0}, {1, 1}).GetGameObject().Add<TweenPosition>();
        tween.to = {100, 0, 0};
        tween.style = c.style;
        tween.delay = c.delay;
        tween.animationCurve = c.curve;
        int ends = 0;
        tween.onFinished.Set([&] { ++ends; });
        std::vector<float> values;
        for (size_t i = 0; i < c.values.size(); ++i) {
            Step(1, 0.25);
            values.push_back(tween.GetTransform().LocalPosition().x);
        }
        EXPECT_THAT(values, testing::Pointwise(testing::FloatNear(0.01f), c.values)) << c.what;
        EXPECT_EQ(ends, c.ends) << c.what;
        EXPECT_EQ(tween.enabled, c.ends == 0) << c.what;
        // Keeps a looping tween from running on into the next case; its callback refers to a count
        // that ends with this one.
        tween.enabled = false;
    }
}

TEST_F(UIMoves, TweensPlayBothWays) {
    auto& tween = object.Add<TweenPosition>();
    tween.to = {100, 0, 0};
    std::string trace;
    tween.onFinished.Set([&] { trace += "end "; });
    auto x = [&] { return object.transform.LocalPosition().x; };
    Step(1, 0.5);
    // Turning back keeps the place reached: from 50, a quarter of a second leads to 25, and the
    // next half second stops at 0 and reports the end once.
    tween.PlayReverse();
    Step(1, 0.25);
    EXPECT_EQ(x(), 25) << "turns where it stands";
    Step(1, 0.5);
    EXPECT_EQ(x(), 0);
    EXPECT_EQ(trace, "end ");
    tween.ResetToBeginning();
    EXPECT_EQ(x(), 100) << "where it begins backwards";
    tween.PlayForward();
    tween.ResetToBeginning();
    EXPECT_EQ(x(), 0);
    app.timeScale = 0;
    Step(1, 0.5);
    EXPECT_EQ(x(), 50) << "the interface goes on in a pause";
    tween.ignoreTimeScale = false;
    Step(1, 0.25);
    EXPECT_EQ(x(), 50);
    app.timeScale = 1;
    // A tween that finishes is disabled, so a restart made inside its callback has to outlast
    // that. The duration of 0 brings the end within a single frame.
    tween.onFinished.Set([&] { // played anew from its end
        tween.PlayForward();
        tween.ResetToBeginning();
    });
    tween.duration = 0;
    Step();
    EXPECT_TRUE(tween.enabled);
}

TEST_F(UIMoves, FramesOfASprite) {
    // The empty frame in the middle has to be shown like the others, as no sprite. The pointers
    // differ, so comparing them tells the frames apart.
    std::vector<SpritePtr> frames{std::make_shared<Sprite>(), nullptr, std::make_shared<Sprite>()};
    // Frames are counted from the time passed: at a rate of 20 a step skips one, 0 to 2 to 4 % 3 =
    // 1, and at 5 a frame lasts two steps. A negative rate runs backwards, and 0 stays on the
    // first.
    struct {
        bool loop;
        int rate;
        std::vector<int> shown; // every tenth of a second
        bool playing;
    } cases[] = {
        {true, 10, {1, 2, 0, 1}, true}, {false, 10, {1, 2, 2, 2}, false}, {true, -10, {2, 1, 0, 2}, true},
        {true, 20, {2, 1, 0, 2}, true}, {true, 5, {0, 1, 1, 2}, true},    {true, 0, {0, 0, 0, 0}, true},
    };
    for (auto& c : cases) {
        auto& sprite = Make<UI2DSprite>("Sprite");
        auto& animation = sprite.GetGameObject().Add<UI2DSpriteAnimation>();
        animation.frames = frames;
        animation.loop = c.loop;
        animation.framesPerSecond = c.rate;
        for (int frame : c.shown) {
            // Slightly more than a tenth, so that rounding cannot leave a frame just short of its
            // time.
            Step(1, 0.1001);
            EXPECT_EQ(sprite.sprite2D, frames[frame]);
        }
        EXPECT_EQ(animation.IsPlaying(), c.playing);
        animation.Play();
        EXPECT_TRUE(animation.IsPlaying());
    }
}

TEST_F(UIMoves, Wayglide) {
    auto& path = Make<engine::Wayglide>("Path", &object, {10, 0});
    auto& ship = world.Create("Ship");
    path.target = &ship.transform;
    path.waypoints.resize(3);
    path.waypoints[1].position = {0, 10, 0};
    path.waypoints[1].rotation = {0, 0, 90};
    path.waypoints[2].position = {10, 10, 0};
    path.waypoints[2].velocity = 3;
    // The first leg of 10 units takes one second, at 10 units a second; the velocity of 3 at the
    // last point speeds up the second leg.
    path.velocityBias = 10;
    object.transform.SetPosition(kZero); // one unit of the path is one of the world's
    path.GetTransform().SetParent(nullptr, false);
    path.Play();
    Step(1, 0.5);
    EXPECT_NEAR(ship.transform.Position().y, 5, 0.1f);
    EXPECT_NEAR(ship.transform.Position().x, 10, 0.1f);
    EXPECT_NEAR(EulerAngles(ship.transform.Rotation()).z, 45, 1);
    Step(1, 0.5);
    // Small steps, since the speed changes on the way. At a steady 10 a second the ship would be
    // at 15 after this half second.
    Step(10, 0.05);
    EXPECT_GT(ship.transform.Position().x, 15.5f) << "faster and faster";
    Step(10, 0.05);
    EXPECT_FALSE(path.IsPlaying());
    EXPECT_NEAR(ship.transform.Position().x, 20, 0.01f);
    path.Rewind();
    EXPECT_NEAR(ship.transform.Position().y, 0, 0.01f);
    path.loop = path.globalFollowPath = true;
    // The tangent points out of the plane of the waypoints, so a ship facing along z shows that
    // the path's direction is followed and not a waypoint's rotation.
    path.waypoints[0].outTangent = {0, 0, 10};
    path.Play();
    Step();
    EXPECT_GT(ship.transform.Forward().z, 0.9f) << "leaves along the tangent";
    // Four seconds are longer than one round, so it still plays just because it loops.
    Step(40, 0.1);
    EXPECT_TRUE(path.IsPlaying());
}

}
