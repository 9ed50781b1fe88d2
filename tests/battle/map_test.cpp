// Maps, paths, models and the small scripts between a unit and its figure.
#include "app/spawn_pool_mgr.h"
#include "battle/map_mgr.h"
#include "battle/models.h"
#include "battle/path_mgr.h"
#include "battle/position_pools.h"
#include "battle/relays.h"
#include "player.h"
#include "ui/resource_mgr.h"

// Puts maps, paths, models and animators into the client's world and checks what the battle then
// finds by name. Map and path tests create the manager first and then call its static functions,
// which work on that same instance, so its fields show what a call has changed. Lookups that fail
// must give null, false or an empty list, and a map or model that does not exist also leaves an
// error in the log.
class BattleMap : public Hero {
protected:
    Transform& Add(const std::string& szName, Transform* pParent, float x = 0) {
        auto& t = client->engine.world.Create(szName, pParent).transform;
        t.SetPosition({x, 0, 0});
        return t;
    }
};

TEST_F(BattleMap, ANewMapBringsItsPostsAndLeavesThoseItLacks) {
    auto& maps = *InGameMapMgr::CreateInstance();
    EXPECT_FALSE(Pool_SpawnPosMgr::GetSpawnPos("Spawn_Position_1"));
    ASSERT_TRUE(InGameMapMgr::PlaceMap("Map_Arena"));
    Transform* pCamera = maps.m_trn_PVP_Camera_Position;
    ASSERT_TRUE(pCamera);
    EXPECT_EQ(maps.m_trn_Mercenary_Battle_Position_PVP_Enemy[2]->GetGameObject().name,
              "Trn_Mercenary03_Battle_Position_PVP_Enemy");
    EXPECT_FALSE(maps.m_trn_Boss_Battle_Position_DragonRaid);

    ASSERT_TRUE(InGameMapMgr::PlaceMap("Map_GloamsBed"));
    EXPECT_TRUE(maps.m_trn_Boss_Battle_Position_DragonRaid);
    // The second map has no camera post, so the field keeps the one of the arena. That object has
    // to outlive the change of maps, since pCamera is still read here, but it is no longer active.
    EXPECT_EQ(maps.m_trn_PVP_Camera_Position, pCamera);
    EXPECT_FALSE(pCamera->GetGameObject().ActiveInHierarchy());
    EXPECT_TRUE(Pool_SpawnPosMgr::GetSpawnPos("Spawn_Position_1")->GetGameObject().ActiveInHierarchy());
    EXPECT_FALSE(Pool_SpawnPosMgr::GetSpawnPos("Trn_Boss_Battle_Position_DragonRaid"));

    EXPECT_FALSE(InGameMapMgr::PlaceMap("Map_Nowhere"));
    EXPECT_THAT(TakeLog(), testing::Contains("ERR~~!! TempTrn == null [Map_Nowhere]"));
}

TEST_F(BattleMap, OneWorldRootStays) {
    auto* pRoot = InGameMapMgr::CreateInstance()->transform();
    auto &road = Add("Trn_World_03", pRoot), &raid = Add("Trn_World_Raid_02", pRoot);
    InGameMapMgr::ToggleTrn("Trn_World_Raid_02");
    EXPECT_TRUE(!road.GetGameObject().Active() && raid.GetGameObject().Active());
    InGameMapMgr::ToggleTrn("Trn_World_03");
    EXPECT_TRUE(road.GetGameObject().Active() && !raid.GetGameObject().Active());
}

TEST_F(BattleMap, PathsAreReadFromNames) {
    auto* pRoot = InGamePathMgr::CreateInstance()->transform();
    auto& seven = Add("PATH-7", pRoot);
    auto &three = Add("POS-3", &seven), &one = Add("pos-1", &seven);
    Add("MID-2", &seven, 2);
    Add("MID-1", &seven, 1);
    Add("MID-1", &seven, 9);
    Add("MID-x", &seven, 9);
    // The name path-team1 gives the number 1001. PATH-1001 below gives the same number but comes
    // second, so it does not replace this one.
    auto& first = Add("POS-0", &Add("path-team1", pRoot));
    Add("POS-0", &Add("PATH-1001", pRoot));
    Add("POS-0", &Add("PATH-X", pRoot));

    InGamePathMgr::LoadPath("-");
    EXPECT_FALSE(InGamePathMgr::GetPath(7, 1)) << "before it is ready";
    ASSERT_TRUE(WaitUntil(InGamePathMgr::CheckIsReady, 1));
    EXPECT_EQ(InGamePathMgr::GetPath(7, 1), &one);
    EXPECT_EQ(InGamePathMgr::GetPath(7, 2), &three);
    EXPECT_EQ(InGamePathMgr::GetPath(1001, 0), &first);
    EXPECT_FALSE(InGamePathMgr::GetPath(8, 0));

    // The element put in beforehand must vanish: the list is replaced, not added to. The points
    // come as MID-2, MID-1, not in rising order, without the second MID-1 and without MID-x, which
    // has no number.
    std::vector<vec3> patrol{kOne};
    InGamePathMgr::GetPatrolPath(7, patrol);
    EXPECT_THAT(patrol, ElementsAre(vec3(2, 0, 0), vec3(1, 0, 0)));
    InGamePathMgr::GetPatrolPath(8, patrol);
    EXPECT_THAT(patrol, IsEmpty());
}

TEST_F(BattleMap, AHolderHasOneFigure) {
    auto& holder = *ResourceMgr::LoadPrefab<Model_Airplane>(nullptr, "Model_Base", "Mine");
    const Ref<Transform> pFirst = holder.LoadModel("Hero_Warrior", "Mine");
    EXPECT_TRUE(holder.m_bModelReady && pFirst->Parent() == holder.trn_ModelPos);
    holder.LoadModel("Hero_Wizard", "Mine");
    Wait();
    EXPECT_FALSE(pFirst);
    EXPECT_EQ(holder.trn_ModelPos->Children().size(), 1u);

    // The load stands on the left and runs first, so the flag is read as the failed load has left
    // it.
    EXPECT_FALSE(holder.LoadModel("Hero_Nobody", "Mine") || holder.m_bModelReady);
    EXPECT_THAT(TakeLog(), testing::Contains("ERR~~!! trnTemp == null m_szModelFileName [Hero_Nobody]"));
}

TEST_F(BattleMap, TextCommandsReachEveryAnimator) {
    auto& controller = Add("Unit", nullptr).GetGameObject().Add<Move_AnimatorController>();
    for (int i = 0; i < 2; ++i)
        controller.m_Animatorz.push_back(
            SpawnPoolMgr::SpawnItem("Mine", "Hero_Warrior")->GetGameObject().GetInChildren<Animator>()[0]);
    // Both a semicolon and a comma part the name from the value. Lean becomes 2 and stays 2, as a
    // word or a missing value changes nothing. 1.5 is no whole number, so SetInt leaves Speed at
    // 0.5.
    for (auto* szText : {"Speed;0.5", "Lean,2", "Lean,much", "Lean"}) controller.SetFloat(szText);
    controller.SetInt("Speed,1.5");
    for (auto& pAnimator : controller.m_Animatorz)
        EXPECT_THAT(pAnimator->values, ElementsAre(testing::Pair("Lean", 2), testing::Pair("Speed", 0.5f)));
}
