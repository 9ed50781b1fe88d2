// Scripts that only a template can bring.
#include "battle/spare/scenery.h"
#include "battle/windows/damage_text.h"
#include "engine/drawing/particles.h"
#include "engine/motion/bodies.h"
#include "engine/platform/mouse.h"
#include "engine/scene/template.h"
#include "player.h"
#include <nlohmann/json.hpp>

// Builds small objects from JSON templates and checks the scripts on them in the client's world.
// Build registers the scene components and the scenery scripts, parses the text and puts the
// result into the world, answering null whenever the template asks for something from outside. A
// test then lets time pass, sends input or calls the script, and reads positions, materials or
// flags. Scripts that follow a camera need one in the world before the wait.
class Scenery : public Hero {
protected:
    GameObject& Build(const char* szJson) {
        ComponentRegistry registry;
        AddSceneComponents(registry);
        AddSceneryScripts(registry);
        return client->engine.world.Instantiate(
            *MakeTemplate("Thing", nlohmann::ordered_json::parse(szJson), registry, [](auto&) { return nullptr; }));
    }
};

TEST_F(Scenery, ThingsKeepToTheTrackedCamera) {
    Resize(1500, 1000);
    auto& camera = Build(R"({"tag": "RenderCamera", "at": [1, 2, 3], "turn": [0, 90, 0], "Camera": {},
                             "CameraLocationTracker": {}})");
    auto &match = Build(R"({"MatchOrientation": {}, "MirrorMainCamera": {}})"),
         &sign = Build(R"({"at": [10, 0.3, 0], "AspectRatioFix": {}, "FaceCamera": {}})");
    Wait();
    EXPECT_EQ(match.transform.Position(), camera.transform.Position());
    EXPECT_NEAR(match.transform.Forward().x, 1, 0.001);
    EXPECT_NEAR(sign.transform.Position().x, 10.5f, 0.001);
    // The sign looks exactly against the camera's direction, not at the place where the camera
    // stands. The camera is turned by 90 degrees and looks along +x, so the sign gets -1; aimed at
    // the camera from x 10.5 it would get about -0.94.
    EXPECT_NEAR(sign.transform.Forward().x, -1, 0.001);
}

TEST_F(Scenery, TheTallerTheScreenTheCoarserThePixels) {
    // Both sides are divided by the same whole number and rounded down: by 4 for 1920, by 3 for
    // 1280, by 2 for 800. So 1280 / 3 = 426.67 becomes 426.
    for (auto [screen, buffer] : {std::pair<glm::ivec2, glm::ivec2>{{1080, 1920}, {270, 480}},
                                  {{720, 1280}, {240, 426}},
                                  {{480, 800}, {240, 400}}}) {
        Resize(screen.x, screen.y);
        auto& camera = *Build(R"({"Camera": {}, "SetRes": {}})").Get<Camera>();
        Wait();
        EXPECT_EQ(glm::ivec2(camera.target->width, camera.target->height), buffer);
    }
}

TEST_F(Scenery, ARingGrowsAndShrinksAndItsBoxGoes) {
    auto& o = Build(R"({"MeshRenderer": {}, "BoxCollider": {}, "ProjectorMaterialChanger": {"Timer": 1},
                        "ColliderTurnOff": {"timer": 2}})");
    auto size = [&] { return o.Get<MeshRenderer>()->OwnMaterial().Get("_MoveCirle"); };
    Wait(1);
    EXPECT_NEAR(size(), 4, 0.2);
    EXPECT_TRUE(o.Get<BoxCollider>()->enabled);
    // At 2.5 seconds the ring has shrunk again and the box, whose timer is 2, is off; at 1 second
    // it was still on.
    Wait(1.5);
    EXPECT_NEAR(size(), 0.01, 0.001);
    EXPECT_FALSE(o.Get<BoxCollider>()->enabled);
}

TEST_F(Scenery, AFreeCameraCirclesItsTarget) {
    auto& stage = Build(R"({"children": {"Lamp": {}, "Eye": {"CamControl2": {"target": "Lamp", "distanceMin": 2,
                                                                             "distanceMax": 5, "xSpeed": 9}}}})");
    auto& orbit = *stage.GetInChildren<CamControl2>().front();
    // Without the right button the movement is ignored, and the wheel moves the camera out until
    // distanceMax stops it at 5. In the next call 10 times xSpeed 9 makes a quarter turn, and the
    // wheel brings the distance from 5 to 4.
    orbit.Steer({.right = false, .moved = {10, 0}, .wheel = -1});
    EXPECT_LT(glm::distance(orbit.GetTransform().Position(), vec3(0, 0, -5)), 0.01f);
    orbit.Steer({.right = true, .moved = {10, 0}, .wheel = 0.1f});
    EXPECT_LT(glm::distance(orbit.GetTransform().Position(), vec3(-4, 0, 0)), 0.01f);
}

TEST_F(Scenery, APathIsFollowedToItsEnd) {
    auto& path = *Build(R"({"PathFindingDrawer": {"m_goMoveTarget": "", "m_bDoMove": true,
                                                  "m_lstPathFinderPosz": [[10, 0, 0], [20, 0, 10], [30, 0, 0]]}})")
                      .Get<PathFindingDrawer>();
    ASSERT_TRUE(WaitUntil([&] { return path.m_bArrived; }));
    EXPECT_LT(glm::distance(path.GetTransform().Position(), vec3(30, 0, 0)), 3);
}

TEST_F(Scenery, ANumberFollowsItsTargetWhileThatIsInView) {
    auto& o = Build(R"({"Object_Damage_Text": {},
                        "children": {"trn_TweenObject": {"children": {"trn_TextLabel": {}}}}})");
    auto& text = *o.Get<Object_Damage_Text>();
    auto& label = text.transform()->Find("trn_TweenObject/trn_TextLabel")->GetGameObject();
    auto& target = Build("{}").transform;
    Build(R"({"tag": "MainCamera", "Camera": {}})");
    // The target is first behind the camera, then in front. The same text is used for both, so a
    // label that was hidden has to appear again.
    for (float fAhead : {-10.f, 10.f}) {
        target.SetPosition(kForward * fAhead);
        text.SetDamageText(&target, 5);
        ASSERT_TRUE(WaitUntil([&] { return text.m_bIsShow; }));
        Wait();
        EXPECT_EQ(label.Active(), fAhead > 0);
    }
}

TEST_F(Scenery, ATouchSparksOnThePlane) {
    auto& o = Build(R"({"at": [4, 0, -10], "Camera": {}, "TouchParticle": {"m_nEffectCnt": 3, "bStop": true},
                        "children": {"Spark": {"ParticleSystem": {}}}})");
    auto& touch = *o.Get<TouchParticle>();
    Wait();
    // The first touch comes while bStop is true and must not spark. The second one does, 10 ahead
    // of the camera at (4, 0, 0).
    for (bool bSparks : {false, true}) {
        client->engine.input.Press({800, 450});
        client->engine.input.Release({800, 450});
        Wait();
        EXPECT_EQ(touch.m_Effect->IsPlaying(), bSparks);
        touch.bStop = false;
    }
    EXPECT_LT(glm::distance(touch.m_Effect->GetTransform().Position(), vec3(4, 0, 0)), 0.01f);
}
