// The scene of the battle, its loader and its camera.
#include "app/messages/battle.h"
#include "app/neighbours.h"
#include "battle/camera.h"
#include "battle/contents_loader.h"
#include "battle/map_mgr.h"
#include "battle/markers.h"
#include "battle/relays.h"
#include "battle/windows/frame.h"
#include "battle/world_to_ui.h"
#include "battle_rules/mission_room.h"
#include "fighter.h"
#include "records/battle_participants.h"
#include "records/combat_messages.h"
#include "service/battle_questions.h"
#include "ui/common_popup.h"
#include "ui/fade_screen.h"
#include "ui/ui_mgr.h"

using Scene = SceneMgr_InGame;

// These tests start on a road where the scene is already playing and the hero is its main player.
// The fixtures further down replace SetUp because they need an earlier moment or other conditions.
class BattleScene : public Fighter {
protected:
    // While this flag is true the hero does not set out by himself, so distances measured from him
    // stay as the test has laid them.
    void HoldStill() { // with nobody near
        hero().m_bIsFisrtEnter = true;
        Cheat("::nohit");
    }
    bool IsOnScreen(Unit_Base& unit) { return ScreenPoint::Of(client->engine.world, unit.position())->InView(-0.1f); }
};

TEST_F(BattleScene, TheHeroSetsOutAndTheCameraGoesWithHim) {
    EXPECT_EQ(Scene::nPhase(), Scene::Phase::Playing);
    EXPECT_EQ(Scene::pMainPlayer(), &hero());
    EXPECT_THAT(Scene::GetUserList(), ElementsAre(&hero()));
    const vec3 vStart = hero().position();
    ASSERT_TRUE(WaitUntil([&] { return glm::distance(hero().position(), vStart) > 3; }));
    // The height is compared alone and x and z as one length, so the camera may stand on any side
    // of the hero as long as its distance is right.
    const vec3 vRig = Object_InGame_Camera::Instance()->position() - hero().position();
    EXPECT_NEAR(vRig.y, 13.657f, 0.01f);
    EXPECT_NEAR(std::hypot(vRig.x, vRig.z), 5.657f, 0.01f);
    EXPECT_LT(glm::length(ScreenPoint::Of(client->engine.world, hero().position())->InUnits(client->engine.world)), 30);
}

TEST_F(BattleScene, ADropPaysWhenItReachesTheHero) {
    HoldStill();
    // The coin comes from the pool and may have been used before, so its DropItem is taken if
    // there is one and added otherwise. The routine is started directly, without a monster that
    // falls.
    auto fall = [&] {
        auto* pCoin = SpawnPoolMgr::SpawnItem(SpawnPoolMgr::m_szPoolName_InGame(), "Effect_InGame_Ghem");
        auto& drop = GetOrAdd<DropItem>(pCoin->GetGameObject());
        drop.StartRoutine(drop.DoMoveItem(true, hero().position() + vec3(9, 0, 9), pCoin, false), "DoMoveItem");
        return pCoin;
    };
    const int64_t nGhem = K7DAziMgr::GetMyGhem();
    auto* pCoin = fall();
    // Nothing may be paid on the way: after 3.9 seconds the sum is unchanged, and after 5.9 it has
    // grown by one and the coin is switched off.
    Wait(3.9);
    EXPECT_EQ(K7DAziMgr::GetMyGhem(), nGhem);
    Wait(2);
    EXPECT_EQ(K7DAziMgr::GetMyGhem(), nGhem + 1);
    EXPECT_FALSE(pCoin->GetGameObject().Active());

    // With this timer running the second coin has to pay within 3 seconds, a time in which the
    // first one was still on its way.
    K7DAzi::Util::missionRoom()->SetVDLStageBackTimer(5); // it hurries: what lies there goes with the place
    fall();
    Wait(3);
    EXPECT_EQ(K7DAziMgr::GetMyGhem(), nGhem + 2);
}

class BattleSceneLoads : public Fighter {
    void SetUp() override { Begin(); }
};

TEST_F(BattleSceneLoads, AWindowThatOpenedMeanwhileKeepsItsPlace) {
    UI_Common_Popup::SetPopup(UI_Common_Popup::kUsualTitle, "We are closed.", {}, [] {});
    LoadScene();
    Wait(1);
    // UI_Event lies over the older popup once the scene has loaded. When it is hidden, the popup
    // opened before the loading must be the current window again.
    UI_BaseAnyPopup::Find("UI_Event")->Hide();
    Wait();
    ASSERT_TRUE(_UIMgr::m_pNowOpenUI());
    EXPECT_EQ(_UIMgr::m_pNowOpenUI()->GetGameObject().name, "UI_Common_Popup");
    EXPECT_GE(Last<_Msg4Client_Set_UI_Blind>()->nSortOrder, 0) << "nothing under it can be tapped";
}

TEST_F(BattleScene, OtherHeroesComeOnceAndAreForgottenWithTheStage) {
    Grow(20);
    StartDuel(1);
    ASSERT_TRUE(WaitUntil([] { return Scene::GetUserList().size() == 2; }, 10));
    // The enemy is already in the list, so spawning him a second time must leave it at two.
    Scene::m_pContentsLoader()->SpawnPlayer(K7DAzi::Util::GetVDLPVPEnemyPCInfo());
    EXPECT_EQ(Scene::GetUserList().size(), 2u);
    ASSERT_TRUE(WaitForBlow());
    for (auto* pUnit : Scene::GetUserList()) EXPECT_TRUE(IsOnScreen(*pUnit));
    ASSERT_TRUE(WaitForRoad());
    Wait(1);
    EXPECT_THAT(Scene::GetUserList(), ElementsAre(&hero()));
}

TEST_F(BattleScene, GroupsAndTheArrowKnowMonstersThatToldOfThemselves) {
    HoldStill();
    ASSERT_TRUE(WaitUntil([] { return Monsters().size() > 1; }));
    auto& arrow = client->engine.world.Create("Arrow").Add<Part_InGame_GuideArrow>();
    auto tell = [&](Unit_Base* pUnit, bool bIsLive) {
        Post<_Msg4Client_InGame_UnitState>([&](auto& m) {
            m.pUnit = pUnit;
            m.bIsLive = bIsLive;
            m.bIsTarget = true;
        });
        Wait();
    };
    auto *pNear = Monsters()[0], *pFar = Monsters()[1];
    pNear->PlaceAt(hero().position() + kRight * 3.f);
    // The hero tells of himself too, even marked as a target, and must still not be taken for one.
    // Groups are asked for by number, and -1 or a number without monsters gives null.
    tell(&hero(), true);
    tell(pFar, true);
    EXPECT_EQ(Scene::GetTargetUnit(pFar->nGroupIdx()), pFar);
    EXPECT_FALSE(Scene::GetTargetUnit(-1) || Scene::GetTargetUnit(77));
    tell(pNear, true);
    EXPECT_EQ(Last<_Msg4Client_InGame_GuideArrow_Target>()->pTargetUnit, pNear);
    // When the nearer monster is reported dead, the arrow has to fall back on the farther one,
    // which has not reported again.
    tell(pNear, false);
    EXPECT_EQ(arrow.m_pTargetUnit, pFar);
}

TEST_F(BattleScene, ItMovesTheMonstersThatTheRoomGivesIt) {
    auto give = [&](int64_t nNpcIdx, int64_t nPilotIdx) {
        Post<SM_K7_Msg_NpcAIControl>([&](auto& msg) {
            msg.listNpcAIMaster = {Make<_NpcAIMaster>()};
            msg.listNpcAIMaster[0]->nNpcIdx = nNpcIdx;
            msg.listNpcAIMaster[0]->nPilotIdx = nPilotIdx;
        });
        Wait();
    };
    give(5, K7DAziMgr::GetMyPilotIdx());
    give(6, K7DAziMgr::GetMyPilotIdx());
    // Monster 5 passes to another pilot and leaves the list, while 6 stays, although this message
    // does not mention it.
    give(5, 4711);
    EXPECT_THAT(Scene::Instance()->m_lstManagedNpcz, ElementsAre(6));
}

class BattleOffline : public Fighter {
    void SetUp() override {
        // This has to be set before the base SetUp, which already starts the game.
        bOnline = false;
        Fighter::SetUp();
    }
};

TEST_F(BattleOffline, AHeroWithoutANumberFightsAllTheSame) {
    EXPECT_EQ(Scene::pMainPlayer(), &hero());
    EXPECT_TRUE(WaitForStage(2));
}

class BattleSceneLeft : public Fighter {
protected:
    void SetUp() override {
        Begin();
        // An empty function stands in for the lobby, so the change of scene ends there and its
        // message can be examined.
        neighbours.scenes[ENUM_SCENE_MGR::SCENE_MGR_LOBBY] = [](int32_t, int32_t) {};
    }
    void ExpectLobby(int32_t nScreen, int32_t nIdx) {
        ASSERT_TRUE(WaitUntil([] { return !Scene::Instance(); }, 10));
        Wait();
        auto& change = *Last<_Msg4Client_SceneChange>();
        EXPECT_EQ(std::tuple(change.nSceneIdx, change.nOptionValue1, change.nOptionValue2),
                  std::tuple(ENUM_SCENE_MGR::SCENE_MGR_LOBBY, nScreen, nIdx));
        // The log must hold exactly this line, so any error written while the scene is taken down
        // fails the test as well.
        EXPECT_THAT(TakeLog(), ElementsAre("Log ~~!! Unload()"));
        EXPECT_FALSE(Unit_MainPlayer::Instance() || InGameMapMgr::Instance() || UI_InGame_Frame::Instance()
                     || Object_InGame_Camera::Instance() || client->engine.world.Find<Unit_Base>(true));
    }
};

TEST_F(BattleSceneLeft, WithoutARoomItLeadsToTheLobby) {
    // The scene is asked for without entering a room first. It then leaves by itself and gives the
    // lobby -1 and -1, where LoadLobbyScene gives 1 and 1.
    Post<_Msg4Client_SceneChange>([](auto& msg) { msg.nSceneIdx = ENUM_SCENE_MGR::SCENE_MGR_IN_GAME; });
    Wait();
    ExpectLobby(-1, -1);
}

TEST_F(BattleSceneLeft, NothingStaysBehindAndItCanBeEnteredAgain) {
    Enter();
    Strengthen();
    ASSERT_TRUE(WaitForBlow());
    Scene::LoadLobbyScene();
    ExpectLobby(1, 1);
    Enter();
    EXPECT_TRUE(WaitForBlow());
}
