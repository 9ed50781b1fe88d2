/*
 * Checks cameras, object templates and shape meshes without a window or renderer: each test builds
 * its own World or mesh and compares plain numbers. The template tests share a fixture that parses
 * JSON text into a Template, which is then instantiated into the fixture's world. Faulty input is
 * tested as closely as good input, and a fault has to name the offending word. The expected
 * coordinates follow from the sizes given in each test and can be worked out by hand.
 */
#include "engine/assets/assets.h"
#include "engine/drawing/shapes.h"
#include "engine/drawing/stage.h"
#include "engine/motion/bodies.h"
#include "engine/scene/app.h"
#include "engine/scene/template.h"
#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

using namespace engine;
using Json = nlohmann::ordered_json;

namespace {

// Compares by distance, so the error over all components together has to stay below 0.001.
MATCHER_P(Near, expected, "") { return glm::length(arg - expected) < 1e-3f; }

TEST(Cameras, PointsAndRays) {
    World world;
    world.screen = {1600, 800};
    auto& camera = world.Create("camera").Add<Camera>();
    // The angle is vertical. At depth 5 half the height is 5 * tan(45°) = 5, and half the width is
    // 10 on a 2:1 screen. The point (10, 15, 5) lies 10 right of and 5 above the camera, which is
    // exactly the upper right corner.
    camera.fieldOfView = 90;
    camera.GetTransform().SetPosition({0, 10, 0});
    EXPECT_THAT(camera.WorldToViewport({0, 10, 5}), Near(vec3(0.5f, 0.5f, 5)));
    EXPECT_THAT(camera.WorldToViewport({10, 15, 5}), Near(vec3(1, 1, 5))) << "twice as wide as high";
    EXPECT_THAT(camera.WorldToViewport({10, 15, -5}), Near(vec3(0, 0, -5))) << "mirrored behind it";

    camera.GetTransform().SetRotation(Euler({30, 50, 0}));
    vec3 point(3, 4, 20);
    EXPECT_THAT(camera.ViewportToWorld(camera.WorldToViewport(point)), Near(point));
    vec3 seen = camera.WorldToViewport(point);
    Ray ray = camera.ViewportToRay(vec2(seen));
    // Holds only if the direction has length one and the ray's start lies on the line of sight
    // through the point.
    EXPECT_THAT(ray.At(glm::distance(ray.from, point)), Near(point));
    // The viewport now covers pixels 800 to 1600 across and 0 to 800 up. Its middle is therefore
    // (1200, 400), and it is square.
    camera.viewport = {0.5f, 0, 0.5f, 1}; // the right half of the screen
    EXPECT_THAT(camera.ScreenToRay({1200, 400}).direction, Near(camera.GetTransform().Forward()));
    EXPECT_EQ(camera.Aspect(), 1);

    // The plane is given by a point on it and its normal. A ray that points away from it or runs
    // parallel to it yields no result.
    auto ground = Meet({{1, 10, 2}, {0, -1, 0}}, kZero, kUp);
    ASSERT_TRUE(ground);
    EXPECT_THAT(*ground, Near(vec3(1, 0, 2)));
    EXPECT_FALSE(Meet({{1, 10, 2}, {0, 1, 0}}, kZero, kUp)) << "it lies behind";
    EXPECT_FALSE(Meet({{1, 10, 2}, {1, 0, 0}}, kZero, kUp)) << "beside it";

    auto& second = world.Create("second").Add<Camera>();
    // An untagged camera serves while no active one carries the tag, so deactivating the tagged
    // camera brings the first one back.
    EXPECT_EQ(Camera::Main(world), &camera);
    second.GetGameObject().tag = "MainCamera";
    EXPECT_EQ(Camera::Main(world), &second);
    second.GetGameObject().SetActive(false);
    EXPECT_EQ(Camera::Main(world), &camera);
}

struct TemplatesTest : testing::Test {
    World world;
    ComponentRegistry registry;
    std::shared_ptr<Material> material = std::make_shared<Material>();
    TemplatesTest() {
        AddSceneComponents(registry);
        material->color = {1, 0, 0, 1};
    }
    // The lookup knows only "Red" and returns null for other names, which is how the "Blue" case
    // below comes to fail.
    std::unique_ptr<Template> Make(const char* text) {
        return MakeTemplate("Thing", Json::parse(text), registry, [&](const std::string& name) {
            return name == "Red" ? std::shared_ptr<Asset>(material) : nullptr;
        });
    }
};

TEST_F(TemplatesTest, BuildObjects) {
    auto made = Make(R"({"layer": "MapGround", "tag": "Ground", "at": [1, 2, 3], "turn": [0, 90, 0], "scale": 2,
        "SphereCollider": {"radius": 3.5, "sensor": true},
        "children": {"Mesh": {"active": false, "MeshRenderer": {"material": "Red", "parts": {"": ["box #ffffff 1 1 1"]}}},
                     "Empty": {}}})");
    GameObject& first = world.Instantiate(*made);
    GameObject& second = world.Instantiate(*made);
    EXPECT_EQ(first.name, "Thing(Clone)");
    EXPECT_EQ(first.layer, world.Layer("MapGround"));
    EXPECT_EQ(first.tag, "Ground");
    // A quarter turn about y takes +z to +x and the scale doubles it, so the point lands at (1 +
    // 2, 2, 3).
    EXPECT_THAT(first.transform.ToWorld({0, 0, 1}), Near(vec3(3, 2, 3)));
    EXPECT_EQ(second.Get<SphereCollider>()->radius, 3.5f);
    // The lookup goes by base class too: the component is a SphereCollider.
    EXPECT_TRUE(second.Get<Collider>()->sensor);
    ASSERT_EQ(first.transform.Children().size(), 2u);
    auto *mesh = first.transform.Find("Mesh")->GetGameObject().Get<MeshRenderer>(),
         *other = second.transform.Find("Mesh")->GetGameObject().Get<MeshRenderer>();
    EXPECT_FALSE(mesh->GetGameObject().Active());
    EXPECT_EQ(mesh->parts[0].mesh, other->parts[0].mesh) << "made once";
    // Writing through OwnMaterial must leave the material shared by the clones untouched, while
    // the copy starts with the shared colour.
    mesh->OwnMaterial().values["_FlashAmount"] = 1;
    EXPECT_EQ(mesh->OwnMaterial().color, material->color);
    EXPECT_TRUE(material->values.empty()) << "who flashes, flashes alone";
}

TEST_F(TemplatesTest, SayWhatIsWrong) {
    for (auto [text, fault] : {
             std::pair(R"({"Spherecollider": {}})", "Spherecollider"),
             std::pair(R"({"SphereCollider": {"radios": 1}})", "radios"),
             std::pair(R"({"SphereCollider": {"radius": "wide"}})", "radius"),
             std::pair(R"({"children": {"Body": {"MeshRenderer": {"material": "Blue"}}}})", "Blue"),
             std::pair(R"({"MeshRenderer": {"parts": {"": ["box #ffffff 1 1"]}}})", "box #ffffff 1 1"),
             std::pair(R"({"MeshRenderer": {"parts": {"": ["bex #ffffff 1 1 1"]}}})", "bex"),
             std::pair(R"({"MeshRenderer": {"parts": {"": ["ball #fffff 1 1 1"]}}})", "#fffff"),
         }) {
        try {
            Make(text);
            ADD_FAILURE() << text;
        } catch (const std::exception& e) { EXPECT_THAT(e.what(), testing::HasSubstr(fault)); }
    }
    // With the parts written as an object holding "shapes", reading the template succeeds, and the
    // bad colour turns up in the log only after Instantiate.
    std::string log;
    const int listener = Log::Listen([&](auto text, auto, auto) { log += text; });
    const auto place = Make(R"({"MeshRenderer": {"parts": {"": {"shapes": ["ball #fffff 1 1 1"]}}}})");
    EXPECT_EQ(log, "");
    world.Instantiate(*place);
    EXPECT_THAT(log, testing::HasSubstr("#fffff")) << "made beside the frames";
    // The listener holds a reference to the local string, so it has to go before the string does.
    Log::Unlisten(listener);
}

TEST(Shapes, PlaceTurnAndRepeat) {
    // The box starts inside out, so the first vertex sets both corners.
    auto bounds = [](const Json& shapes) {
        std::pair<vec3, vec3> b{vec3(1e9f), vec3(-1e9f)};
        MeshPtr mesh = MakeMesh(shapes);
        for (auto& v : mesh->vertices) b = {glm::min(b.first, v.at), glm::max(b.second, v.at)};
        return b;
    };
    // The quarter turn swaps the x and z extents: 6 along x around 10 gives 7 to 13, and 2 along z
    // gives -1 to 1. Rounding the edges must not change the outer size.
    auto [low, high] = bounds({"box #ffffff 2 4 6 round 0.5 at 10 0 0 turn 0 90 0"});
    EXPECT_THAT(low, Near(vec3(7, -2, -1)));
    EXPECT_THAT(high, Near(vec3(13, 2, 1)));
    // The ball reaches from 2 to 4, and its twin on the other side of x = 0 reaches from -4 to -2.
    std::tie(low, high) = bounds({"ball #ffffff 2 2 2 sides 8 at 3 0 0 twin"});
    EXPECT_THAT(low, Near(vec3(-4, -1, -1)));
    std::tie(low, high) =
        bounds({{"lists", {{"post", {"turned #ffffff 1 0 1 2 sides 4"}}}},
                {"shapes", {"ground #ffffff #ffffff 80 2 hills 10 8 hidden", "use post at 0 0 30 by 2 drop"}}});
    EXPECT_GT(low.y, 1) << "on the hill";
    // The post is 2 high and doubled by "by 2". The result is 4 only if the hidden ground adds no
    // vertices of its own.
    EXPECT_NEAR(high.y - low.y, 4, 1e-3f);
    for (auto* line :
         {"ground #ffffff #000000 100 0.001", "ground #ffffff #000000 100 0", "ground #ffffff #000000 nan 1",
          "ball #ffffff 1 1 1 sides 100000", "ball #ffffff 1 1 1 sides -1"})
        EXPECT_THROW(MakeMesh(nlohmann::ordered_json::array({line})), std::runtime_error) << line;
    // Seven levels of a hundred uses each end in one box. The builder has to give up early, as
    // building them all would never finish.
    nlohmann::ordered_json swarm{{"lists", {{"l7", {"box #ffffff 1 1 1"}}}}, {"shapes", {"use l0"}}}; // 100^7 boxes
    for (int i = 0; i < 7; ++i)
        swarm["lists"]["l" + std::to_string(i)] = std::vector(100, "use l" + std::to_string(i + 1));
    EXPECT_THROW(MakeMesh(swarm), std::runtime_error);
    // A list that uses itself must throw instead of recursing without end.
    EXPECT_THROW(MakeMesh({{"lists", {{"a", {"use a"}}}}, {"shapes", {"use a"}}}), std::runtime_error);
}
}
