/*
 * The tests drive the start of the program with its neighbours replaced by small functions that
 * add their names to one string, so that a single comparison shows which parts were started, how
 * often and in what order. Flags hold a part back or make it throw, and because they are read
 * whenever readiness is asked, a test can change them midway. Begin puts an InitScript on a screen
 * with a label and plays ten frames; then a test steps on or taps to try again. The last test
 * sends scene changes and looks which of two scene managers is left.
 */
#include "app/game_mgr.h"
#include "app/messages/contents.h"
#include "app/start_up.h"
#include "app/value_mgr.h"
#include "client.h"
#include "engine/ui/label.h"

namespace {

// A scene's manager, as the rooms above write them.
template <int N> struct Scene : Static_Singleton_GameObj<Scene<N>> {
    // Static, so it can be read without the instance. Make fills it after CreateInstance, so Init
    // must not count on it.
    static inline std::pair<int32_t, int32_t> options;
    void Init() override {
        this->Add_Dele();
        this->m_bIsReady = true;
    }
    // A change to the scene's own number leaves the instance alone; with another number it ends
    // itself.
    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<_Msg4Client_SceneChange>(pThePacket); p && Int(p->nSceneIdx) != N) this->DestroyInstance();
    }
    static void Make(int32_t nOption1, int32_t nOption2) {
        Scene::CreateInstance();
        options = {nOption1, nOption2};
    }
};
using Battle = Scene<3>;
using SelectServer = Scene<4>;

struct StartUp : Client {
    std::string trace;
    bool bIsPatched = true, bIsResourcesBroken = false, bIsWindowsReady = true;
    InitScript* start = nullptr;

    void SetUp() override {
        // The lambda copies the pointer szName, which stays valid after SetUp because the names
        // are literals.
        auto part = [this](const char* szName, std::function<bool()> isReady) {
            return Neighbours::Part{[=, this] { trace += szName + std::string(" "); }, std::move(isReady)};
        };
        neighbours.patches = part("patches", [this] { return bIsPatched; });
        // Throwing is how a part fails; returning false merely means that it must be waited for.
        neighbours.resources = part("resources", [this] {
            if (bIsResourcesBroken) throw std::runtime_error("a bundle is damaged");
            return true;
        });
        neighbours.windows = part("windows", [this] { return bIsWindowsReady; });
        neighbours.managers = {[this] { trace += "managers "; }};
        neighbours.scenes = {{ENUM_SCENE_MGR::SCENE_MGR_IN_GAME, Battle::Make},
                             {ENUM_SCENE_MGR::SCENE_MGR_SELECT_SERVER, SelectServer::Make}};
        ProvidePacks();
    }
    void Begin() {
        // The label is there before InitScript is added, so the script can find it from its first
        // frame.
        auto& screen = app->world.Create("InitScript");
        app->world.Create("text", &screen.transform).Add<UILabel>().text = "Lanternguard";
        start = &screen.Add<InitScript>();
        Step(0.02, 10);
    }
    std::string Label() { return start->GetGameObject().GetInChildren<UILabel>(true)[0]->text; }
    // Press and release lie in different frames, so that the press is seen; five more frames let
    // the new attempt run.
    void Tap() {
        input.Press({1, 1});
        Step();
        input.Release({1, 1});
        Step(0.02, 5);
    }
};

TEST_F(StartUp, EachPartWaitsForTheOneBefore) {
    settings.SetString("_KVR7_LOGIN_", "INPUT"); // changes nothing
    bIsPatched = bIsWindowsReady = false;
    Begin();
    EXPECT_EQ(trace, "patches ");
    EXPECT_FALSE(K7DAziMgr::Instance());
    bIsPatched = true;
    // Made before the steps that open the scene, or the message would be missed.
    Recorder bus;
    Step(0.02, 10);
    EXPECT_EQ(trace, "patches resources windows managers ");
    // The windows aren't ready, yet the managers have started and the start screen is hidden: the
    // first scene alone waits.
    EXPECT_FALSE(start->GetGameObject().Active());
    EXPECT_FALSE(SelectServer::Instance());
    bIsWindowsReady = true;
    Step(0.02, 3);
    ASSERT_TRUE(SelectServer::Instance());
    EXPECT_EQ(SelectServer::options, std::pair(0, 0));
    EXPECT_TRUE(bus.Last<_Msg4Client_SceneChange>());
    EXPECT_EQ(trace, "patches resources windows managers ");

    std::string values;
    for (auto* szName : {"LOGIN", "SERVER", "PATCH", "LOG", "SCRIPT"})
        values += settings.GetString(Format("_KVR7_{0}_", szName)) + ' ';
    EXPECT_EQ(values, "GOOGLEPLAY IDC1 RELEASE HIDE EDITOR ");
    EXPECT_TRUE(K7DAziMgr::bPreOption_Login_GooglePlay());
    EXPECT_FALSE(K7DAziMgr::bPreOption_Login_Input() || K7DAziMgr::bPreOption_Log_Enforce());
}

TEST_F(StartUp, WhatFailsIsShownAndCanBeTriedAgain) {
    // This folder has no tables. They are read between patches and resources, so the trace stops
    // after the first.
    packs.emplace(PackerMgr::Key(), folder / "nothing");
    app->world.Provide(*packs);
    Begin();
    EXPECT_THAT(Label(), testing::AllOf(HasSubstr("tables: "), HasSubstr("infoz.infoz"), HasSubstr("Tap")));
    EXPECT_EQ(trace, "patches ");
    Tap();
    EXPECT_THAT(start->szProblem(), HasSubstr("tables: ")); // still

    ProvidePacks();
    bIsResourcesBroken = true;
    Tap();
    EXPECT_EQ(start->szProblem(), "resources: a bundle is damaged");
    bIsResourcesBroken = false;
    Tap();
    EXPECT_EQ(Label(), "Lanternguard");
    // Resources stand here twice because a tap resumes at the part that failed; patches aren't
    // started again.
    EXPECT_EQ(trace, "patches resources resources windows managers ");
    EXPECT_TRUE(SelectServer::Instance());
}

TEST_F(StartUp, AMissingPartIsNoReadyPart) {
    neighbours.resources = {};
    Begin();
    EXPECT_THAT(start->szProblem(), HasSubstr("resources: "));
    EXPECT_EQ(trace, "patches ");
}

TEST_F(StartUp, TheGameWaitsForWindowsThatFail) {
    neighbours.windows.IsReady = [this] {
        if (!bIsWindowsReady) throw std::runtime_error("no font");
        return true;
    };
    bIsWindowsReady = false;
    Begin();
    EXPECT_EQ(start->szProblem(), "windows: no font");
    EXPECT_TRUE(start->GetGameObject().Active()); // the start screen is back
    bIsWindowsReady = true;
    Tap();
    EXPECT_FALSE(start->GetGameObject().Active());
    // The windows fail after the managers have started, so trying again repeats the windows but
    // not the managers.
    EXPECT_EQ(trace, "patches resources windows managers windows ");
}

TEST_F(StartUp, AnotherSceneTakesTheOldOnesPlace) {
    Begin();
    // The second option isn't set and arrives as 0, hence the pair (100, 0) below.
    auto change = [this](int32_t nScene, int32_t nOption) {
        K7DAziMgr::AddPacketReceive<_Msg4Client_SceneChange>([&](auto& msg) {
            msg.nSceneIdx = ENUM_SCENE_MGR(nScene);
            msg.nOptionValue1 = nOption;
        });
        Step();
    };
    change(4, 100); // it is on already
    EXPECT_FALSE(K7DAziMgr::bIsIntro());
    change(3, 100);
    auto* pBattle = Battle::Instance();
    ASSERT_TRUE(pBattle);
    EXPECT_FALSE(SelectServer::Instance());
    EXPECT_EQ(Battle::options, std::pair(100, 0));
    EXPECT_TRUE(K7DAziMgr::bIsIntro());
    // The same scene again changes nothing: the instance stays, and so does the intro that option
    // 100 began.
    change(3, 0);
    EXPECT_EQ(Battle::Instance(), pBattle);
    EXPECT_TRUE(K7DAziMgr::bIsIntro());
    change(4, 0);
    EXPECT_TRUE(SelectServer::Instance());
    EXPECT_FALSE(Battle::Instance() || K7DAziMgr::bIsIntro());
    change(0, 0); // there is none of that kind
    // The old scene goes even if no other takes its place.
    EXPECT_FALSE(SelectServer::Instance());
}
}
