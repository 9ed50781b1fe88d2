/*
 * Builds small maps from lines of shapes, puts agents on them and checks where they stand or walk
 * after some frames. The fixture is an Engine itself, so the tests reach its world, app and stage
 * directly. A ground and agents must be there before a step: an agent finds its footing in a
 * frame, and a way asked for before that counts as closed. Places are compared with margins.
 */
#include "engine/drawing/shapes.h"
#include "engine/engine.h"
#include "engine/motion/bodies.h"
#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

using namespace engine;

namespace {

struct PathsTest : testing::Test, Engine {
    GameObject& MakeGround(const nlohmann::ordered_json& shapes) {
        auto& o = world.Create("map");
        auto& mesh = o.Add<MeshRenderer>();
        mesh.parts = {{MakeMesh(shapes), ""}};
        mesh.sharedMaterial = std::make_shared<Material>();
        o.Add<Ground>();
        return o;
    }
    NavAgent& MakeAgent(vec3 at) {
        auto& agent = world.Create("agent").Add<NavAgent>();
        agent.GetTransform().SetPosition(at);
        agent.speed = 7;
        agent.radius = 1;
        return agent;
    }
    // Runs frames of 0.02 s until the time is used up: 0.02 gives one, 0.5 about 25. Rounding in
    // the subtraction may add one more over longer spans.
    void Step(double seconds) {
        for (; seconds > 0; seconds -= 0.02) app.Step(0.02);
    }
};

float Flat(vec3 a, vec3 b) { return glm::distance(vec2(a.x, a.z), vec2(b.x, b.z)); }

TEST_F(PathsTest, WalksRoundAWall) {
    MakeGround({"ground #404040 #404040 40 1", "box #808080 1 4 24 at 0 2 0"});
    NavAgent& agent = MakeAgent({-8, 2, 0});
    const Transform& t = agent.GetTransform();
    Step(0.02);
    EXPECT_NEAR(t.Position().y, 0, 0.3f) << "it stands on the ground";
    EXPECT_FALSE(agent.HasPath());

    float detour = 0;
    bool turned = false;
    agent.SetDestination({8, 0, 0});
    EXPECT_TRUE(agent.HasPath()) << "at once";
    // Past an end of the wall the way is at least 2 * sqrt(8 * 8 + 12 * 12), about 28.8 units, or
    // 4.1 s at speed 7. The 400 frames give 8 s and end the loop for an agent that gets stuck.
    for (int i = 0; i < 400 && agent.HasPath(); ++i) {
        agent.SetDestination({8, 0, 0}); // as scripts do
        Step(0.02);
        vec3 at = t.Position();
        EXPECT_FALSE(std::abs(at.x) < 0.9f && std::abs(at.z) < 12) << "through the wall at " << at.z;
        detour = std::max(detour, std::abs(at.z));
        // Straight at the goal Forward has z 0; above 0.7 it points about as much along the wall
        // as across it, or more.
        turned |= std::abs(t.Forward().z) > 0.7f;
    }
    EXPECT_LT(Flat(t.Position(), {8, 0, 0}), 0.5f);
    EXPECT_GT(detour, 12);
    EXPECT_TRUE(turned) << "it looks where it goes";
}

TEST_F(PathsTest, NobodyFloatsAtTheFootOfHills) {
    MakeGround({"ground #404040 #404040 80 1.5 hills 30 12"});
    for (int i = 0; i < 120; ++i) {
        const float turn = glm::radians(float(i) * 3);
        MakeAgent(vec3(std::sin(turn), 0, std::cos(turn)) * 27.f);
    }
    Step(0.02);
    for (NavAgent* agent : world.All<NavAgent>()) EXPECT_NEAR(agent->GetTransform().Position().y, 0, 0.55f);
}

TEST_F(PathsTest, NobodyClimbsOnHeaps) {
    const std::string heap = "turned #808080 2 0 1.5 0.5 0.7 1.1 0 1.3 sides 9 at ";
    MakeGround({"ground #404040 #404040 40 1", heap + "0 0 0", heap + "2.2 0 1.2", heap + "4.4 0 0"});
    // Four rows of 15, x from -1 to 6 and z from -1 to 2, begin at height 1 over and between the
    // heaps; they must come down to the ground.
    for (int i = 0; i < 60; ++i) MakeAgent({float(i % 15) * 0.5f - 1, 1, float(i / 15) - 1});
    Step(0.02);
    for (NavAgent* agent : world.All<NavAgent>()) EXPECT_NEAR(agent->GetTransform().Position().y, 0, 0.3f);
}

TEST_F(PathsTest, AWayIsOpenUntilAWallOrTheEdge) {
    MakeGround({"ground #404040 #404040 40 1", "box #808080 1 4 24 at 0 2 0"});
    NavAgent& agent = MakeAgent({-8, 0, 0});
    EXPECT_FALSE(stage.paths.IsOpen(agent, {-8, 0, 3})) << "before it stands on the ground";
    MakeAgent({-8, 0, 3});
    Step(0.02);
    EXPECT_TRUE(stage.paths.IsOpen(agent, {-8, 0, 6})) << "others don't count";
    EXPECT_TRUE(stage.paths.IsOpen(agent, {-3, 0, 0}));
    EXPECT_FALSE(stage.paths.IsOpen(agent, {8, 0, 0}));
    EXPECT_FALSE(stage.paths.IsOpen(agent, {-30, 0, 0}));
}

TEST_F(PathsTest, StopResumeAndTeleport) {
    MakeGround({"ground #404040 #404040 60 1"});
    NavAgent& agent = MakeAgent({0, 0, 0});
    const Transform& t = agent.GetTransform();
    agent.SetDestination({20, 0, 0});
    Step(0.5);
    agent.Stop();
    // Time to come to rest, so that the place noted next is a standing one.
    Step(0.3);
    vec3 stopped = t.Position();
    EXPECT_GT(stopped.x, 1);
    Step(0.5);
    EXPECT_LT(Flat(t.Position(), stopped), 0.1f);
    agent.Resume();
    Step(0.5);
    EXPECT_GT(t.Position().x, stopped.x + 1);

    // A move made while the agent is off drops the old way when it is on again, though the agent
    // does not count as stopped.
    agent.enabled = false;
    agent.GetTransform().SetPosition({-10, 3, 10});
    agent.enabled = true;
    EXPECT_TRUE(agent.IsStopped() == false);
    Step(0.5);
    EXPECT_LT(Flat(t.Position(), {-10, 0, 10}), 0.1f) << "it does not walk on to where it wanted to go before";
    EXPECT_FALSE(agent.HasPath());

    agent.GetTransform().SetPosition({-10, 3, -10});
    agent.SetDestination({0, 0, -10}); // told after it was put there: that counts
    Step(3);
    EXPECT_LT(Flat(t.Position(), {0, 0, -10}), 0.5f);
    agent.SetDestination(t.Position());
    EXPECT_FALSE(agent.HasPath()) << "its own place means to stop";
}

TEST_F(PathsTest, APushEndsAtTheEdge) {
    MakeGround({"ground #404040 #404040 20 1"});
    NavAgent& agent = MakeAgent({7, 0, 0});
    auto& body = agent.GetGameObject().Add<Rigidbody>();
    body.drag = 3;
    Step(0.1);
    // One fixed step of 0.02 s with 300 gives 6 units a second on a mass of 1; drag 3 lets that
    // glide 6 / 3 = 2 units, from 7 to 5.
    body.AddForce({-300, 0, 0});
    Step(2);
    EXPECT_NEAR(agent.GetTransform().Position().x, 5, 0.1f);
    // Four pushes of 2 units would reach 13, but the ground of 20 ends at 10.
    for (int i = 0; i < 4; ++i) {
        body.AddForce({300, 0, 0});
        Step(2);
    }
    EXPECT_LT(agent.GetTransform().Position().x, 10);
    EXPECT_GT(agent.GetTransform().Position().x, 8);
}

TEST_F(PathsTest, AnotherMap) {
    GameObject& low = MakeGround({"ground #404040 #404040 30 1"});
    GameObject& high = MakeGround({"ground #404040 #404040 30 1 at 0 5 0"});
    high.SetActive(false);
    NavAgent& agent = MakeAgent({3, 0, 3});
    Step(0.1);
    EXPECT_NEAR(agent.GetTransform().Position().y, 0, 0.3f);
    low.SetActive(false);
    Step(0.1); // no ground at all: it stays
    high.SetActive(true);
    agent.SetDestination({-3, 5, 3});
    Step(2);
    EXPECT_NEAR(agent.GetTransform().Position().y, 5, 0.3f);
    EXPECT_LT(Flat(agent.GetTransform().Position(), {-3, 5, 3}), 0.5f);
}

TEST_F(PathsTest, NobodyStandsInsideAnother) {
    MakeGround({"ground #404040 #404040 40 1"});
    std::vector<NavAgent*> agents;
    for (int i = 0; i < 6; ++i) agents.push_back(&MakeAgent({i * 3.f - 9, 0, 10}));
    for (NavAgent* agent : agents) agent->SetDestination({0, 0, 0});
    // The farthest starts about 13.5 units away, 2 s at speed 7, so they crowd at the goal. 1.5
    // lets agents of radius 1 overlap a little.
    Step(4);
    for (NavAgent* a : agents) {
        for (NavAgent* b : agents) {
            if (a != b) { EXPECT_GT(Flat(a->GetTransform().Position(), b->GetTransform().Position()), 1.5f); }
        }
    }
}
}
