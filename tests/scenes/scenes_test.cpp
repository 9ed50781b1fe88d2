// The scenes before a battle, without their frames and without the battle's own scene.
#include "app/messages/windows.h"
#include "app/neighbours.h"
#include "player.h"
#include "records/account_messages.h"
#include "records/battle_room_messages.h"
#include "records/notices.h"
#include "scenes/older/intro_scene.h"
#include "scenes/older/lobby_scene.h"
#include "scenes/select_server_scene.h"
#include "scenes/spare_scenes.h"
#include "texts/common.h"
#include "texts/town.h"

namespace {
using enum ENUM_SCENE_MGR;

class Scenes : public Hero {
protected:
    // Leaves out the windows whose names end in "_Frame", so the scenes complain about them in the
    // log, and Go accepts just those complaints. The sign-in scene is the real one, the dummy does
    // nothing, and the battle only notes its first option in battles.
    void SetUp() override {
        Begin();
        for (auto& window : AllWindows())
            if (!window.szName.ends_with("_Frame")) windows.push_back(window);
        client->windows.classes = windows;
        neighbours.scenes[SCENE_MGR_SELECT_SERVER] = SceneMgr_SelectServer::Enter;
        neighbours.scenes[SCENE_MGR_DUMMY] = [](int32_t, int32_t) {};
        neighbours.scenes[SCENE_MGR_IN_GAME] = [this](int32_t nOption, int32_t) { battles.push_back(nOption); };
    }
    // Passes through the dummy scene first, so that a scene is left and entered anew even if it is
    // already on, as when the story test goes to the intro twice.
    void Go(ENUM_SCENE_MGR nScene, int32_t nOption = -1) {
        ChangeScene(SCENE_MGR_DUMMY, -1, -1);
        ChangeScene(nScene, nOption, -1);
        Wait(1.5);
        EXPECT_THAT(TakeLog(), testing::Each(HasSubstr("_Frame")));
    }
    template <class M> void Answer(ERRCODE nCode) {
        Post<M>([&](auto& msg) { msg.nErrCode = nCode; });
        Wait(0.5);
    }
    std::vector<WindowClass> windows;
    std::vector<int32_t> battles; // the first option of each
};

TEST_F(Scenes, AHeroWhoIsSignedInSetsOut) {
    Go(SCENE_MGR_SELECT_SERVER);
    EXPECT_FALSE(Sees("UI_Common_FadeScreen"));
    Answer<SM_K7_Login>(ERRCODE::FAIL);
    // From here on a successful login is not enough: the battle has to wait until the user has
    // been created, too.
    K7DAziMgr::bMakePilot(true);
    Answer<SM_K7_Login>(ERRCODE::SUCCESS);
    EXPECT_THAT(battles, IsEmpty());

    Answer<SM_K7_CreateUserInfo>(ERRCODE::SUCCESS);
    EXPECT_THAT(battles, ElementsAre(-1));
    EXPECT_EQ(K7DAziMgr::GetMissionRoomClassifiedIdx(), "Mission-01-00-00-0001");
    EXPECT_TRUE(Last<SM_K7_Req_MissionJoin>() && Sees("UI_Common_FadeScreen"));
    // The scene must leave nothing behind: no instance, no background and no escape key that still
    // works.
    EXPECT_FALSE(SceneMgr_SelectServer::Instance() || Sees("BackTile") || _UIMgr::Instance()->m_bEnabledEscape);
}

TEST_F(Scenes, TheLobbyReopensItsScreenAndStartsBattles) {
    // Without a lobby the call must do nothing, not even ask the server. The same call further
    // down, with a lobby open, starts the battle and ends the lobby.
    SceneMgr_Lobby::StartMission(1, "Mission-01-00-00-0001", true);
    Wait();
    EXPECT_FALSE(Last<SM_K7_Req_MissionStart>()) << "there is no lobby yet";
    // Option 3 names the screen to reopen, here the raids.
    Go(SCENE_MGR_LOBBY, 3);
    EXPECT_TRUE(SceneMgr_Lobby::CheckIsReady());
    EXPECT_EQ(Last<_Msg4Client_Lobby_Open_UI>()->szUIName, "UI_Raid");

    Answer<SM_K7_Req_RaidStart>(ERRCODE::FAIL);
    EXPECT_EQ(Message(), Lang(Say::RaidCouldNotBegin));
    Answer<SM_K7_Req_MissionStart>(ERRCODE::FAIL);
    EXPECT_EQ(Message(), Lang(Say::MissionCouldNotBegin));
    SceneMgr_Lobby::StartMission(1, "Mission-01-00-00-0001", true);
    Wait(0.5);
    EXPECT_THAT(battles, ElementsAre(0));
    EXPECT_FALSE(SceneMgr_Lobby::Instance());
}

TEST_F(Scenes, ASecondSignInElsewhereEndsTheGame) {
    Go(SCENE_MGR_LOBBY);
    Post<SM_K7_Msg_SimpleNoti>([](auto& msg) { msg.nNotiCode = SIMPLENOTI::DISCONNECT_DOUBLE_CONN; });
    Wait();
    EXPECT_THAT(TextOf("UI_Disconnect_Popup"), HasSubstr(Lang(Say::OpenedOnAnotherDevice)));
}

TEST_F(Scenes, TheStoryStartsItsBattleAtItsStep) {
    // With -1 the story stays on its own scene; with 100 it goes straight to the battle and hands
    // the step on as the option.
    Go(SCENE_MGR_INTRO, -1);
    EXPECT_TRUE(Sees("UI_Common_FadeScreen") && battles.empty());
    Go(SCENE_MGR_INTRO, 100);
    EXPECT_THAT(battles, ElementsAre(100));
    EXPECT_TRUE(K7DAziMgr::bIsIntro() && !SceneMgr_Intro::Instance());
}

TEST_F(Scenes, TheEmptySceneLeadsToTheNextBattle) {
    // Created directly rather than through Go, since the scene has to move on to the battle by
    // itself.
    SceneMgr_Empty4NextMission::CreateInstance();
    Wait();
    EXPECT_THAT(battles, ElementsAre(0));
}
}
