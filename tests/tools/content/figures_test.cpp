// The figures, maps and effects that the game is delivered with, as its scripts use them.
#include "../../budget.h"
#include "../../engine/library.h"
#include "../../engine/picture.h"
#include "core/dice.h"
#include "engine/assets/assets.h"
#include "engine/drawing/particles.h"
#include "engine/engine.h"
#include "engine/motion/animation.h"
#include "engine/motion/bodies.h"
#include "engine/motion/paths.h"
#include <chrono>
#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Puts the delivered objects into a world of their own for each test and steps the engine by hand.
// The library is opened once for a whole suite and shared through s_library, while world and app
// are new every time. The dice get the same seed, so chance falls alike on every run. SamplesTest
// inherits all this.
struct FiguresTest : testing::Test, Engine {
    static inline std::unique_ptr<Library> s_library;
    static void SetUpTestSuite() { s_library = std::make_unique<Library>(); }
    static void TearDownTestSuite() { s_library.reset(); }

    FiguresTest() { Dice::SeedAll(1); }
    // Puts a copy of the named object at a place, turned by so many degrees about the vertical
    // axis. If it has the pointer's Trn_Point, that is switched off. The reference is to the
    // object in the world, not to the library's.
    GameObject& Put(const std::string& name, vec3 at = kZero, float turn = 0) {
        auto& o = world.Instantiate(s_library->Get(name));
        o.transform.SetPosition(at);
        o.transform.SetRotation(Euler({0, turn, 0}));
        if (auto* mark = o.transform.Find("Trn_InGame_Pointer/Part_InGame_Pointer/Trn_Point"))
            mark->GetGameObject().SetActive(false);
        return o;
    }
};

TEST_F(FiguresTest, HaveWhatScriptsLookFor) {
    std::vector<std::string> names;
    for (const char* kind : {"Hero_", "Mercenary_", "Monster_", "Boss_"})
        for (auto& name : s_library->Names(kind)) names.push_back(name);
    EXPECT_GE(names.size(), 50u);
    for (auto& name : names) {
        SCOPED_TRACE(name);
        Transform& t = Put(name).transform;
        auto* anim = t.Find("Trn_Model_Vehicle/Anim");
        ASSERT_TRUE(anim);
        auto* animator = anim->GetGameObject().Get<Animator>();
        ASSERT_TRUE(animator);
        std::map<std::string, float> lengths;
        for (auto& clip : animator->Clips()) lengths[clip->name] = clip->Length();
        // The first two attacks of a mercenary may last 0.8, those of the others 1.1, and the
        // third attack 1.1 for everyone. The digit at index 9 of "_Attack_03" tells which attack
        // it is.
        float most = name.starts_with("Mercenary_") ? 0.8f : 1.1f;
        for (const char* attack : {"_Attack_01", "_Attack_02", "_Attack_03"}) {
            // This has to stop the test: operator[] in the next line would put in a length of 0
            // for a missing clip, which passes any upper limit.
            ASSERT_TRUE(lengths.contains(name + attack));
            EXPECT_LE(lengths[name + attack], attack[9] == '3' ? 1.1f : most);
        }
        EXPECT_TRUE(lengths.contains(name + "_Run"));
        EXPECT_TRUE(lengths.contains(name + "_Death"));
        // The order of the states matters, not just the name: the idle one must be the first.
        EXPECT_EQ(animator->animations->motions->states[0].name, "Idle_Eqip_01");

        auto* range = t.Find("Trn_InGame_Pointer/Part_AttackRangeCheck");
        ASSERT_TRUE(range);
        EXPECT_GE(range->GetGameObject().Get<SphereCollider>()->radius, 3);
        EXPECT_TRUE(t.Find("Trn_InGame_Pointer/Part_InGame_Pointer/Trn_Point/Trn_Point_Blue"));
        EXPECT_TRUE(t.Find("Trn_InGame_Pointer/Part_InGame_Pointer/Trn_Point/Trn_Point_Red"));
        int flashing = 0; // scripts count on one such material a figure
        for (auto* mesh : t.GetGameObject().GetInChildren<MeshRenderer>())
            flashing += mesh->sharedMaterial->name.find("Hit_Shader") != std::string::npos;
        EXPECT_EQ(flashing, 1);
    }
    bool found = false;
    // Looks at the names of all children at any depth, as the path to it isn't fixed here.
    for (auto* t : Put("Hero_Wizard").GetInChildren<Transform>())
        found |= t->GetGameObject().name == "Trn_Wizard_Projectile";
    EXPECT_TRUE(found) << "fireballs come from there";
}

TEST_F(FiguresTest, ObjectsThatScriptsBind) {
    // Each object with the paths that must lead to something in it. A name with slashes is
    // followed step by step from the object itself.
    for (auto& [name, children] : std::map<std::string, std::vector<const char*>>{
             {"Unit_Frame_Airplane", {"Trn_InGame_Pointer", "Trn_Model_Airplane"}},
             {"Model_Base", {"Trn_ModelPos"}},
             {"Part_InGame_Pointer", {"Trn_Point/Trn_Point_Blue", "Trn_Point/Trn_Point_Red"}},
             {"Object_InGame_Camera",
              {"Trn_Pos00", "Trn_Pos01", "Trn_Pos02", "Trn_Pos03", "Trn_Pos04", "Shake/Trn_MainCamera"}},
             {"Map_GloamsBed",
              {"Trn_Player_Battle_Position_DragonRaid", "Trn_Boss_Battle_Position_DragonRaid",
               "Trn_Mercenary03_Battle_Position_DragonRaid"}},
             {"Map_Arena",
              {"Trn_Player_Battle_Position_PVP_My", "Trn_Mercenary03_Battle_Position_PVP_Enemy",
               "Trn_PVP_Camera_Position", "Spawn_Position_2"}},
             {"Battle_Paths", {"PATH-TEAM1/POS-0", "PATH-7/POS-0"}}}) {
        GameObject& o = Put(name);
        for (const char* child : children) EXPECT_TRUE(o.transform.Find(child)) << name << " lacks " << child;
    }
    // The objects put above are still in the world, so the main camera is the one inside
    // Object_InGame_Camera.
    EXPECT_EQ(Camera::Main(world)->GetGameObject().name, "Trn_MainCamera");
}

TEST_F(FiguresTest, SoundsCanBeRead) {
    // Each bundle has its own least length, since a blow may be very short but music has to go on
    // for a while.
    for (auto [bundle, least] : {std::pair("effects", 0.05), std::pair("music", 60.)}) {
        auto sounds = Bundle::Open(CONTENT "/res/" + std::string(bundle) + ".gab");
        for (auto& name : sounds->Names()) EXPECT_GE(sounds->Load<SoundClip>(name)->Length(), least) << name;
    }
}

// A hero beside a monster, set up as units do it: the blow reaches whoever stands in the attack volume at that moment.
TEST_F(FiguresTest, ABlowLands) {
    // Stands in for a unit's script. It notes the event's function and value and, after the colon,
    // how many were in reach at that very moment: "Attack_AnimationEvent1:1" is value 1 with one
    // in reach.
    struct Unit : Component {
        std::vector<std::string> inReach, blows;
        void OnAnimationEvent(const AnimationEvent& e) override {
            blows.push_back(e.function + std::to_string(e.value) + ":" + std::to_string(inReach.size()));
        }
    };
    // Keeps the unit's list up to date as bodies enter and leave the attack volume. Bodies are
    // told apart by name alone, so two of the same name would leave together.
    struct Range : Component {
        Unit* unit = nullptr;
        void OnTriggerEnter(Collider& c) override { unit->inReach.push_back(c.GetGameObject().name); }
        void OnTriggerExit(Collider& c) override { std::erase(unit->inReach, c.GetGameObject().name); }
    };
    // The root gets the body that others can reach, the object with the Animator gets the Unit so
    // that the clip's events arrive there, and the attack volume gets the Range. The unit must be
    // set before the first step, since Range uses it without asking.
    auto make = [&](const std::string& name, vec3 at) -> Unit& {
        GameObject& o = Put(name, at);
        o.name = name;
        auto& body = o.Add<SphereCollider>();
        body.trigger = true;
        body.radius = 5;
        o.Add<Rigidbody>();
        Unit& unit = o.transform.Find("Trn_Model_Vehicle/Anim")->GetGameObject().Add<Unit>();
        o.transform.Find("Trn_InGame_Pointer/Part_AttackRangeCheck")->GetGameObject().Add<Range>().unit = &unit;
        return unit;
    };
    Unit& hero = make("Hero_Warrior", {0, 0, 0});
    Unit& monster = make("Monster_Latchling", {0, 0, 7});
    auto& animator = *hero.GetGameObject().Get<Animator>();
    for (auto& clip : animator.Clips())
        if (clip->name == "Hero_Warrior_Attack_01") clip->events = {{0.35f, "Attack_AnimationEvent", 1}};
    animator.SetTrigger("Attack_01");
    // Seventeen steps of 0.02 make 0.34, just short of the event at 0.35. The next one reaches
    // 0.36, and there must be one blow, not more.
    for (int i = 0; i < 17; ++i) app.Step(0.02);
    EXPECT_THAT(hero.blows, IsEmpty());
    app.Step(0.02);
    EXPECT_THAT(hero.blows, ElementsAre("Attack_AnimationEvent1:1"));
    // Each sees only the other: a figure's own body, which its volume also touches, isn't counted.
    EXPECT_THAT(hero.inReach, ElementsAre("Monster_Latchling"));
    EXPECT_THAT(monster.inReach, ElementsAre("Hero_Warrior"));
}

TEST_F(FiguresTest, EveryMapIsWalkable) {
    for (auto& name : Bundle::Open(CONTENT "/res/maps.gab")->Names()) {
        if (!name.starts_with("Map_")) continue;
        SCOPED_TRACE(name);
        GameObject& map = Put(name);
        GameObject& waves = Put("Battle_Paths");
        auto& agent = world.Create("agent").Add<NavAgent>();
        agent.radius = 1;
        agent.speed = 7;
        agent.GetTransform().SetPosition(map.transform.Find("Spawn_Position_1")->Position());
        app.Step(0.02);
        int points = 0;
        for (auto* point : waves.GetInChildren<Transform>()) {
            if (!point->GetGameObject().name.starts_with("POS-")) continue;
            ++points;
            vec3 at = point->Position();
            // The agent is set right on the point and given one step. Where it can't stand it is
            // moved to where it can, so a distance of 0.7 or more means that the point is off the
            // walkable ground.
            agent.GetTransform().SetPosition(at);
            app.Step(0.02);
            EXPECT_LT(glm::distance(agent.GetTransform().Position(), at), 0.7f)
                << point->Parent()->GetGameObject().name << " " << point->GetGameObject().name
                << " is no place to stand";
        }
        // Ten paths of five points. Without the count, a renamed point would simply not be tested.
        EXPECT_EQ(points, 10 * 5);
        // From the last point the agent walks to the middle of the map. It has at most 300 steps
        // of 0.02, six seconds, which at speed 7 is enough for 42 units of way.
        agent.SetDestination({0, 0, 0});
        for (int i = 0; i < 300 && agent.HasPath(); ++i) app.Step(0.02);
        EXPECT_LT(glm::length(agent.GetTransform().Position()), 1) << "all places are connected";
        // All three go before the next map comes, or its agent would meet the ground and the
        // points of this one.
        for (GameObject* o : {&map, &waves, &agent.GetGameObject()}) world.Destroy(o);
        app.Step(0);
    }
}

TEST_F(FiguresTest, EffectsEnd) {
    for (auto& name : Bundle::Open(CONTENT "/res/objects.gab")->Names()) {
        // Effects are known by their names only: those that begin with FX_ or have "Effect"
        // anywhere in them.
        if (!name.starts_with("FX_") && name.find("Effect") == name.npos) continue;
        auto systems = Put(name).GetInChildren<ParticleSystem>();
        for (auto* system : systems) system->Play();
        app.Step(0.1);
        // With the step before, 51 steps of 0.1 have passed. After 5.1 seconds no system may still
        // be playing, so one that loops is caught here.
        for (int i = 0; i < 50; ++i) app.Step(0.1);
        for (auto* system : systems) EXPECT_FALSE(system->IsPlaying()) << name;
    }
}

TEST_F(FiguresTest, SpeedOfFortyFigures) {
    Put("Map_DoorstepMeadow");
    auto names = s_library->Names("M");
    std::vector<Animator*> animators;
    std::vector<NavAgent*> agents;
    for (int i = 0; i < 40; ++i) {
        // Eight in a row and five rows, 4 apart, about the middle: x runs from -14 to 14 and z
        // from -8 to 8. The names start again from the first when they run out.
        GameObject& o = Put(names[i % names.size()], {i % 8 * 4 - 14.f, 0, i / 8 * 4 - 8.f});
        auto& body = o.Add<SphereCollider>();
        body.trigger = true;
        body.radius = 5;
        o.Add<Rigidbody>();
        agents.push_back(&o.Add<NavAgent>());
        agents.back()->radius = 1;
        animators.push_back(o.GetInChildren<Animator>()[0]);
    }
    world.Create("camera").Add<Camera>();
    Frame frame;
    // One frame serves all the steps, so its lists are emptied before the stage fills them. No
    // picture is taken: the time measured is that of stepping the world and listing what to draw.
    app.At(Phase::Draw, [&](double) {
        frame.views.clear();
        frame.models.clear();
        stage.Draw(frame);
    });
    double least = 1e9;
    constexpr int kFrames = 300;
    for (int i = 0; i < kFrames; ++i) {
        if (i % 60 == 0) {
            for (size_t k = 0; k < agents.size(); ++k) {
                // Once every 60 frames each agent sets out for the place of another. As 7 and 40
                // have no common divisor, every place is chosen once and the crowd crosses itself
                // instead of gathering.
                agents[k]->SetDestination(agents[(k * 7 + i) % agents.size()]->GetTransform().Position());
                animators[k]->SetBool("Run", k % 2);
                animators[k]->SetTrigger("Attack_01");
            }
        }
        const Stopwatch watch;
        app.Step(1 / 60.);
        // The best frame counts, so an interruption from outside can't fail the test, but neither
        // does a single slow frame show.
        least = std::min(least, watch.Ms());
    }
    AtMost("a frame of 40 figures, at best", least, 1, "ms");
}

// Pictures to look at.
struct SamplesTest : FiguresTest {
    // The camera starts at distance behind the point along z and is swung around it by the angles,
    // then turned to face it. With no angles and a distance of 10 it stands at z - 10.
    Camera& LookAt(vec3 point, vec3 degrees, float distance, float fieldOfView) {
        auto& camera = world.Create("camera").Add<Camera>();
        camera.fieldOfView = fieldOfView;
        camera.GetTransform().SetPosition(point + Euler(degrees) * vec3(0, 0, -distance));
        camera.GetTransform().LookAt(point);
        return camera;
    }
    // Only the figure's animators are stepped, not the app, so each figure can be stopped at a
    // moment of its own while the others stand still.
    void Pose(GameObject& figure, const char* state, double seconds) {
        for (auto* animator : figure.GetInChildren<Animator>()) {
            animator->Play(state);
            for (; seconds > 0; seconds -= 0.05) animator->Step(0.05f);
        }
    }
};

TEST_F(SamplesTest, Battlefield) {
    PictureTaker taker({1600, 900});
    world.screen = {1600, 900};
    Put("Map_DoorstepMeadow");
    Pose(Put("Hero_Warrior", {0, 0, 0}, 40), "Attack_01", 0.35);
    Pose(Put("Mercenary_Wenna", {-4, 0, 2}, 50), "Run", 0.2);
    Pose(Put("Mercenary_Grumm", {3.5f, 0, -4}, 20), "Attack_02", 0.3);
    Pose(Put("Mercenary_Berrin", {-3.5f, 0, -3.5f}, 40), "Idle_Eqip_01", 0.2);
    GameObject& struck = Put("Monster_Latchling", {3.4f, 0, 4}, 220);
    // The flash goes into the mesh's own material, not the shared one, so the other Latchling in
    // the picture keeps its colours.
    for (auto* mesh : struck.GetInChildren<MeshRenderer>()) mesh->OwnMaterial().values["_FlashAmount"] = 0.5f;
    Pose(Put("Monster_Latchling", {7.5f, 0, 1.5f}, 250), "Attack_01", 0.3);
    Pose(Put("Monster_Hound", {-0.5f, 0, 8}, 170), "Run", 0.1);
    Pose(Put("Boss_Landlord", {9, 0, 9}, 225), "Idle_Eqip_01", 0.5);
    for (auto& [effect, at] : std::map<std::string, vec3>{
             {"InGame_Effect_Hit", {3, 0, 3.4f}}, {"FX_Cast", {-4, 0, 2}}, {"FX_Fire", {9, 0, 9}}})
        for (auto* system : Put(effect, at).GetInChildren<ParticleSystem>()) system->Play();
    Put("Effect_InGame_Ghem", {5, 0, -2});
    Put("Effect_InGame_Star", {2, 0, -1});
    // The particles alone move on, by 0.45 in all, so that the effects are in full view while the
    // figures keep their poses.
    for (int i = 0; i < 9; ++i) StepParticles(world, 0.05);

    LookAt({2, 1.5f, 2}, {42, 45, 0}, 27, 40);
    // A model on a texture, as windows show it: a camera of its own, which sees only its layer.
    int layer = world.Layer("Portrait");
    // The wizard stands 500 away from the battle. His layer is set for his children too, or the
    // portrait's camera, whose mask has just that one bit, would miss parts of him.
    Put("Hero_Wizard", {0, 0, 500}).SetLayer(layer, true);
    Camera& portrait = LookAt({0, 2.2f, 500}, {8, 200, 0}, 11, 30);
    portrait.cullingMask = 1u << layer;
    portrait.clear = Clear::Color;
    portrait.background = Color(0);
    portrait.target = std::make_shared<Texture>(400, 400);
    stage.fog = {true, {0.35f, 0.27f, 0.47f, 1}, 25, 90};
    stage.sky = std::dynamic_pointer_cast<Material>(s_library->Load("Sky_LongDusk"));

    Frame frame;
    stage.Draw(frame);
    // A view for flat things over the scene. It clears the depth only, so the picture below
    // remains, and its layer must be that of the sheet pushed further down.
    View flat = FlatView({1600, 900});
    flat.clear = Clear::Depth;
    flat.depth = 10;
    flat.layers = 1u << world.Layer("UI");
    frame.views.push_back(flat);
    Canvas canvas;
    // The dark panel goes first and the portrait over it on the same rectangle; the other way
    // round the panel would cover him.
    canvas.Add(nullptr, {1260, 30, 310, 310}, {}, Color(0.1f, 0.06f, 0.16f, 0.6f));
    canvas.Add(portrait.target, {1260, 30, 310, 310});
    frame.sheets.push_back({&canvas, mat4(1), {}, 1, world.Layer("UI")});
    Image image = taker.Take("battlefield", frame);
    auto bright = [&](int x, int y) { return image.at(x, y).r + image.at(x, y).g + image.at(x, y).b; };
    // The frame is 310 high and starts at 30, which in the picture's rows, counted from the other
    // end, is 560 to 870. The upper 140 of them are searched for points whose blue is more than 30
    // above their green.
    int hat = 0; // the wizard's, in his frame
    for (int y = 560; y < 700; ++y)
        for (int x = 1270; x < 1560; ++x) hat += image.at(x, y).b > image.at(x, y).g + 30;
    EXPECT_GT(hat, 500);
    EXPECT_GT(bright(800, 700), 90) << "the ground is lit";
}

TEST_F(SamplesTest, Everyone) {
    PictureTaker taker({1900, 760});
    world.screen = {1900, 760};
    float z = 0;
    int nRow = 0;
    std::vector<std::string> names[4]; // from the nearest row on: people, monsters, bosses of the road, the largest
    for (auto& name : s_library->Names("Hero_")) names[0].push_back(name);
    for (auto& name : s_library->Names("Mercenary_")) names[0].push_back(name);
    names[1] = s_library->Names("Monster_");
    for (auto& name : s_library->Names("Boss_")) {
        // A boss is put in once just to read the radius of its body: above 5 it belongs to the
        // last row. At z -900 this copy is far behind the camera, and the one for the picture is
        // made later.
        GameObject& boss = Put(name, {0, 0, -900});
        names[boss.GetInChildren<SphereCollider>()[0]->radius > 5 ? 3 : 2].push_back(name);
    }
    for (auto& row : names) {
        const float space = std::array{5.f, 4.7f, 9.5f, 11.f}[nRow++];
        // Centres the row on x 0: three figures 4.7 apart stand at -4.7, 0 and 4.7.
        for (size_t i = 0; i < row.size(); ++i) Put(row[i], {(i - (row.size() - 1) / 2.f) * space, 0, z}, 165);
        // Larger figures get more depth as well. The rows come to stand at 0, 7.5, 14.55 and 28.8,
        // and z ends at 45.3, from which the camera takes its aim at about 19.
        z += space * 1.5f;
    }
    app.Step(0.1);
    LookAt({0, 3, z * 0.42f}, {34, 0, 0}, 178, 14);
    Frame frame;
    stage.Draw(frame);
    // Set after stage.Draw, which would otherwise have the last word on the sky. Three equal
    // colours give an even background.
    frame.sky = {{0.3f, 0.28f, 0.4f, 1}, {0.3f, 0.28f, 0.4f, 1}, {0.3f, 0.28f, 0.4f, 1}};
    taker.Take("everyone", frame);
    // Asked after the picture is taken, when the renderer has counted its calls. New figures add
    // to this number.
    EXPECT_LT(taker.renderer->drawCalls, 900);
}
}
