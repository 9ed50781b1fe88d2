/*
 * Builds small worlds and checks who touches whom, what a ray or a ball in space meets, and how
 * far a push carries a unit. The trigger and push tests change the world, run fixed steps and then
 * look at the outcome: a component on the listening object keeps a list from its enter and exit
 * calls. Overlap and ray queries ask the world directly, without a step in between. Many distances
 * lie just inside or just outside a limit, so sizes and positions have to be changed together.
 */
#include "engine/engine.h"
#include "engine/motion/bodies.h"
#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Contacts : Component { // who is inside, as a unit keeps its list
    std::vector<std::string> inside;
    void OnTriggerEnter(Collider& c) override { inside.push_back(c.GetGameObject().name); }
    // Takes out every entry of that name, so units whose lists are compared need names of their
    // own.
    void OnTriggerExit(Collider& c) override { std::erase(inside, c.GetGameObject().name); }
};

// The fixture is itself an engine, so each test begins with a fresh world and reaches world and
// app as its own members.
struct BodiesTest : testing::Test, Engine {
    template <class C = SphereCollider> C& Make(const char* name, vec3 at, Transform* parent = nullptr) {
        auto& o = world.Create(name, parent);
        o.transform.SetLocalPosition(at);
        return o.Add<C>();
    }
    // A unit: a body that others find, and below it a volume that finds them.
    Contacts& MakeUnit(const char* name, vec3 at) {
        auto& body = Make(name, at);
        body.trigger = true;
        body.radius = 5;
        body.GetGameObject().Add<Rigidbody>();
        // It sits at its parent's origin and moves along with it. With its radius of 3 and a
        // body's 5, one unit notices another up to 8 away.
        auto& volume = Make((std::string(name) + "'s reach").c_str(), {}, &body.GetTransform());
        volume.sensor = true;
        volume.radius = 3;
        return volume.GetGameObject().Add<Contacts>();
    }
    void Step() { app.Step(App::kFixedStep); }
};

TEST_F(BodiesTest, AVolumeKnowsWhoIsInside) {
    Contacts& hero = MakeUnit("hero", {0, 0, 0});
    Contacts& monster = MakeUnit("monster", {7, 0, 0});
    // 8.1 from the hero is just beyond 3 + 5, but only 1.1 from the monster.
    MakeUnit("far", {8.1f, 0, 0});
    Step();
    EXPECT_THAT(hero.inside, ElementsAre("monster")) << "not itself, and nobody's volume";
    EXPECT_THAT(monster.inside, ElementsAre("hero", "far"));

    // The list is kept by the volume; the body is its parent, and moving the parent takes both
    // along.
    Transform& body = *monster.GetTransform().Parent();
    // Now 20 from the hero and 11.9 from the far one, so both pairs are parted.
    body.SetPosition({20, 0, 0});
    Step();
    EXPECT_THAT(hero.inside, IsEmpty());
    EXPECT_THAT(monster.inside, IsEmpty());
    body.SetPosition({0, 0, 5});
    Step();
    EXPECT_THAT(hero.inside, ElementsAre("monster"));

    // Its script empties the list; who is used again in the same frame enters anew, also where he was before.
    hero.inside.clear();
    body.GetGameObject().SetActive(false);
    body.GetGameObject().SetActive(true);
    // Nothing has moved and the list was emptied by hand, so only a new enter call can fill it.
    Step();
    EXPECT_THAT(hero.inside, ElementsAre("monster"));
    body.GetGameObject().SetActive(false);
    Step();
    EXPECT_THAT(hero.inside, IsEmpty());
    body.GetGameObject().SetActive(true);
    Step();
    // Destroying waits for the next step: the list still names the monster right after this call,
    // and a step of no length is enough to bring the exit.
    world.Destroy(&body.GetGameObject());
    EXPECT_THAT(hero.inside, ElementsAre("monster"));
    app.Step(0);
    EXPECT_THAT(hero.inside, IsEmpty()) << "destroyed";
}

TEST_F(BodiesTest, SolidThingsTellNobody) {
    auto& a = Make("a", {0, 0, 0});
    auto& b = Make("b", {0.5f, 0, 0});
    auto& contacts = a.GetGameObject().Add<Contacts>();
    Step();
    EXPECT_THAT(contacts.inside, IsEmpty());
    // Nobody moves in this test; a flag on the other collider decides whether the component on the
    // first one hears of it.
    b.trigger = true;
    Step();
    EXPECT_THAT(contacts.inside, ElementsAre("b"));
    b.enabled = false;
    Step();
    EXPECT_THAT(contacts.inside, IsEmpty());
}

TEST_F(BodiesTest, Shapes) {
    auto& box = Make<BoxCollider>("box", {0, 0, 0});
    box.size = {2, 2, 2};
    box.GetTransform().SetLocalRotation(Euler({0, 45, 0})); // its edge points along x: 1.41
    auto& capsule = Make<CapsuleCollider>("capsule", {0, 10, 0});
    capsule.radius = 0.5f;
    capsule.height = 4;
    capsule.GetTransform().SetLocalScale({2, 1, 1}); // as thick as its largest side, as long as told
    auto touches = [&](vec3 at, float radius) {
        // Room for one is enough to learn whether anything is touched.
        Ref<Collider> found[1];
        return OverlapSphere(world, at, radius, found) == 1;
    };
    // The ball reaches in to 1.4, just short of the edge at 1.41. Without the turn the box would
    // end at 1 and be missed.
    EXPECT_TRUE(touches({1.9f, 0, 0}, 0.5f));
    // This point is 1.98 from the middle and the flat side only 1, which leaves a gap of 0.98. An
    // upright box drawn around the turned one would be touched here, so the turn has to be taken
    // into account exactly.
    EXPECT_FALSE(touches({1.4f, 0, 1.4f}, 0.5f)) << "beside its flat side";
    EXPECT_TRUE(touches({1, 0, 1}, 0.5f));
    // Together with the next check this puts the top of the capsule between 12.4 and 12.6.
    EXPECT_TRUE(touches({0, 12.9f, 0}, 0.5f));
    EXPECT_FALSE(touches({0, 13.1f, 0}, 0.5f));
    // 0.9 is left between ball and axis: within the radius of 1 that the scale makes, but not
    // within the 0.5 that was set.
    EXPECT_TRUE(touches({1.4f, 11, 0}, 0.5f));

    RayHit hit = Raycast(world, {{-5, 0, 0}, kRight}, 100);
    ASSERT_EQ(hit.collider, &box);
    EXPECT_NEAR(hit.distance, 5 - std::sqrt(2.f), 0.01f);
    EXPECT_FALSE(Raycast(world, {{-5, 0, 0}, kRight}, 3)) << "too far";
    EXPECT_FALSE(Raycast(world, {{0, 0, 0}, kRight}, 100)) << "it begins inside";
    EXPECT_EQ(Raycast(world, {{0, 50, 0}, -kUp}, 100).collider, &capsule) << "the nearest";
    box.GetGameObject().layer = world.Layer("MapGround");
    // The mask has one bit for each layer, so the ray passes through the capsule and goes on to
    // the box below.
    EXPECT_EQ(Raycast(world, {{0, 50, 0}, -kUp}, 100, 1u << box.GetGameObject().layer).collider, &box);
}

TEST_F(BodiesTest, AShallowRayMeetsTheGroundFarAway) {
    auto& ground = world.Create("ground").Add<BoxCollider>();
    ground.size = {2000, 1, 2000};
    // Lowered by half its height, the ground has its top at y = 0, 5 below where the rays begin.
    ground.center = {0, -0.5f, 0};
    for (float degrees : {45.f, 4.f, 0.5f}) {
        RayHit hit = Raycast(world, {{0, 5, 0}, Euler({degrees, 30, 0}) * kForward}, 1000);
        EXPECT_NEAR(hit.distance, 5 / std::sin(glm::radians(degrees)), 0.1f) << degrees;
    }
    // This ray would come down after about 1432 units, but the ground ends 1000 ahead, where the
    // ray is still 1.5 above it. The length of 5000 is not what stops it.
    EXPECT_FALSE(Raycast(world, {{0, 5, 0}, Euler({0.2f, 0, 0}) * kForward}, 5000)) << "beyond its edge";
}

TEST_F(BodiesTest, ABallFindsNoMoreThanThereIsRoomFor) {
    for (int i = 0; i < 20; ++i) MakeUnit("unit", {float(i), 0, 0});
    Ref<Collider> found[16];
    // All 20 bodies are within reach; the count stops at the size of the array.
    EXPECT_EQ(OverlapSphere(world, {0, 0, 0}, 35, found), 16);
    for (auto& c : found) EXPECT_FALSE(c->sensor);
    // 2 + 5 reaches the units at 0 to 7, and the last, which is only just touched, counts too.
    // Volumes would add to the number if they were found.
    EXPECT_EQ(OverlapSphere(world, {0, 0, 0}, 2, found), 8) << "bodies are 5 wide";
}

TEST_F(BodiesTest, APushSlidesTwoUnits) {
    MakeUnit("monster", {0, 0, 0});
    auto& body = *world.Find<Rigidbody>();
    body.drag = 3;
    body.AddForce({300, 0, 0});
    Step();
    // The force acts for one step: 6 units a second for 0.02 seconds is 0.12. Drag does not
    // shorten this first move.
    EXPECT_NEAR(body.GetTransform().Position().x, 0.12f, 1e-3f) << "6 units a second";
    for (int i = 0; i < 200; ++i) Step();
    // A speed of 6 that fades with a drag of 3 carries 6 / 3 = 2 units in all.
    EXPECT_NEAR(body.GetTransform().Position().x, 2, 0.05f);
    // A push on a kinematic body must not be kept for later, or it would set off once the flag is
    // taken back.
    body.isKinematic = true;
    body.AddForce({300, 0, 0});
    Step();
    body.isKinematic = false;
    Step();
    EXPECT_NEAR(body.GetTransform().Position().x, 2, 0.05f) << "the push is gone";
}
}
