/*
 * Checks the life and attack of opponents and the stage that sets a dungeon's strength. The first
 * two tests start from an empty InfozMgr and add rows between the calls, so the same question is
 * asked with and without a row; the last needs only a number in GlobalValue. As both are shared,
 * each test puts back what it has changed.
 */
#include "formulas/npc_calc.h"
#include "tables/airplanes.h"
#include "tables/dungeons.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include <gtest/gtest.h>

using namespace InfozLib;
using namespace _MissionLib;

TEST(NpcCalc, LifeGrowsWithPlayersAndRuns) {
    InfozMgr::SetInstance(nullptr);
    auto& tables = InfozMgr::Instance();
    tables.Add<AirplaneInfo>(1);
    tables.Add<NpcGradeInfo>(1).nHP = 1000;
    auto hp = [](int32_t nTeam, int32_t nUsers, int32_t nPlays) {
        return NpcCalc::GetHP(1, 1, nTeam, BATTLE_TYPE::MISSION, nUsers, nPlays);
    };
    // Each run after the first adds 10 percent, and the second player 20: 1000 * 1.2 * 1.2. Run 0
    // counts as the first.
    EXPECT_EQ(hp(2, 2, 3), 1440);
    EXPECT_EQ(hp(2, 1, 0), 1000);
    EXPECT_EQ(hp(2, 1, 2), 1100);
    // Until this row exists life goes unweighted, whereas GetPower() gives 0 without it. Team 1
    // takes fPlaneHP4OurForces, team 2 fPlaneHP.
    auto& weights = tables.Add<After_ItemAirplaneWeightInfoz>("0");
    weights.fPlaneHP = 0.5f;
    weights.fPlaneHP4OurForces = 3;
    EXPECT_EQ(hp(2, 1, 1), 500);
    EXPECT_EQ(hp(1, 1, 1), 3000);
    EXPECT_EQ(NpcCalc::GetHP(1, 2, 2, BATTLE_TYPE::MISSION, 1, 1), 0);
    InfozMgr::SetInstance(nullptr);
}

TEST(NpcCalc, EachWeaponAddsToAMonstersOwnPower) {
    InfozMgr::SetInstance(nullptr);
    auto& tables = InfozMgr::Instance();
    tables.Add<AirplaneInfo>(1).nAttack = 10;
    EXPECT_EQ(NpcCalc::GetPower(1, 1, "00-00-00", 1, false), 0); // its class has no weights
    auto& weights = tables.Add<After_ItemAirplaneWeightInfoz>("0");
    weights.fBackGun = weights.fCannon = 1.5f;
    auto& grade = tables.Add<NpcGradeInfo>(1);
    grade.nAttackBackgun = 5;
    grade.nAttackConnon = 20;
    // 10 + 5 * 1.5 = 17.5, cut to 17 and not rounded.
    EXPECT_EQ(NpcCalc::GetPower(1, 1, "00-00-00", 1, true), 17);
    // 10 + 20 * 1.5 = 40, and the 6 raises it by half. The two calls below get no weapon's share,
    // one for its type and one for want of grade 2, and keep the 10.
    EXPECT_EQ(NpcCalc::GetPower(1, 1, "00-00-02", 6, false), 60);
    EXPECT_EQ(NpcCalc::GetPower(1, 1, "00-00-06", 1, false), 10);
    EXPECT_EQ(NpcCalc::GetPower(1, 2, "00-00-02", 1, false), 10);
    InfozMgr::SetInstance(nullptr);
}

TEST(NpcCalc, DungeonsGetHarderWithEachRound) {
    GlobalValue::nDungeon2NpcPowerStageTerm = 5;
    struct {
        int32_t nWave, nPlays, nStage;
    } cases[] = {{102001, 1, 1}, {102002, 1, 5}, {102001, 3, 20}, {102002, 3, 25}, {102002, 0, 5}, {105002, 3, 5}};
    for (auto& c : cases) EXPECT_EQ(NpcCalc_VDL::GetDungeonNpcBaseStageIdx(c.nWave, c.nPlays), c.nStage) << c.nWave;
    GlobalValue::Init();
}
