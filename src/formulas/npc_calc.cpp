/*
 * Works out a monster's life and attack from table rows, and rolls the chances of battle. NpcCalc
 * starts from an airplane row and a grade row, weighs them by the airplane's class and raises the
 * result with each further run of the wave. NpcCalc_VDL reads its numbers straight from a stage's
 * row, and turns a dungeon's wave and run into the number of such a stage.
 */
#include "npc_calc.h"
#include "core/codes.h"
#include "core/dice.h"
#include "core/numbers.h"
#include "tables/airplanes.h"
#include "tables/dungeons.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/missions.h"

using namespace InfozLib;

namespace _MissionLib {

// The first run gives 1, the eleventh 2. A count below 1 is taken as the first run, so the factor
// never falls under 1.
static float PlayFactor(int32_t nTheWavePlayCnt) {
    return 1 + 0.1f * static_cast<float>(std::max(nTheWavePlayCnt, 1) - 1);
}

// With 1000 in the grade, a weight of 1, six users and the eleventh run, the factors are 2 and 2
// and the life is 4000. The fraction is cut off once, at the end.
int32_t NpcCalc::GetHP(int32_t nTheObjectIdx, int32_t nTheGradeIdx, int32_t nTheTeam, BATTLE_TYPE nTheBattleType,
                       int32_t nTheUserCnt, int32_t nTheWavePlayCnt) {
    auto* object = Infoz<AirplaneInfo>(nTheObjectIdx);
    auto* grade = object ? Infoz<NpcGradeInfo>(nTheGradeIdx) : nullptr;
    // A missing object leaves the grade null too, so this one test covers both rows.
    if (!grade) return 0;
    auto* weights = Sheet<After_ItemAirplaneWeightInfoz>().Find(object->nClass); // today's monsters have none
    bool bOurs = nTheBattleType == BATTLE_TYPE::MISSION && nTheTeam == 1;
    float fWeight = !weights ? 1 : bOurs ? weights->fPlaneHP4OurForces : weights->fPlaneHP;
    float fUsers = 1 + 0.2f * static_cast<float>(nTheUserCnt - 1);
    return Trunc(fUsers * (PlayFactor(nTheWavePlayCnt) * (fWeight * static_cast<float>(grade->nHP))));
}

// Each product loses its fraction here, before GetPower adds the airplane's own attack. A type
// that is not listed adds 0.
static int32_t WeaponPower(const NpcGradeInfo& grade, const ItemAirplaneWeightInfo& weights, std::string_view szType,
                           bool bIsBackGun) {
    auto of = [](float fWeight, int32_t nAttack) { return Trunc(fWeight * static_cast<float>(nAttack)); };
    if (szType == ITEM_TYPE::GUN)
        return bIsBackGun ? of(weights.fBackGun, grade.nAttackBackgun) : of(weights.fGun, grade.nAttackGun);
    if (szType == ITEM_TYPE::CANNON || szType == ITEM_TYPE::HEAVYCANNON)
        return of(weights.fCannon, grade.nAttackConnon);
    if (szType == ITEM_TYPE::ROCKET) return of(weights.fRocket, grade.nAttackRocket);
    if (szType == ITEM_TYPE::MISSILE) return of(weights.fMissile, grade.nAttackMissile);
    return szType == ITEM_TYPE::BOMB ? of(weights.fBomb, grade.nAttackBomb) : 0;
}

// Unlike GetHP, this gives 0 when the class has no weights. A missing grade only drops the
// weapon's part, and the object's own attack still counts.
int32_t NpcCalc::GetPower(int32_t nTheObjectIdx, int32_t nTheGradeIdx, std::string_view szTheItemType,
                          int32_t nTheWavePlayCnt, bool bIsBackGun) {
    auto* object = Infoz<AirplaneInfo>(nTheObjectIdx);
    auto* weights = object ? Infoz<After_ItemAirplaneWeightInfoz>(object->nClass) : nullptr;
    if (!weights) return 0;
    auto* grade = Infoz<NpcGradeInfo>(nTheGradeIdx);
    auto nWeapon = grade ? WeaponPower(*grade, *weights, szTheItemType, bIsBackGun) : 0;
    return Trunc(PlayFactor(nTheWavePlayCnt) * static_cast<float>(Sum(nWeapon, object->nAttack)));
}

namespace NpcCalc_VDL {

static int32_t OfStage(int32_t nTheBattleStage, int32_t BattleStageInfo::*column) {
    auto* stage = Infoz<BattleStageInfo>(nTheBattleStage);
    return stage ? stage->*column : 0;
}
int32_t GetFieldNpcMaxHP(int32_t n) { return OfStage(n, &BattleStageInfo::nNPC_HP); }
int32_t GetFieldNpcAtk(int32_t n) { return OfStage(n, &BattleStageInfo::nNPC_Atk); }
int32_t GetFieldNpcDef(int32_t n) { return OfStage(n, &BattleStageInfo::nNPC_Def); }
int32_t GetFieldBossNpcMaxHP(int32_t n) { return OfStage(n, &BattleStageInfo::nBossNPC_HP); }
int32_t GetFieldBossNpcAtk(int32_t n) { return OfStage(n, &BattleStageInfo::nBossNPC_Atk); }
int32_t GetFieldBossNpcDef(int32_t n) { return OfStage(n, &BattleStageInfo::nBossNPC_Def); }

static int32_t DrawPercent() {
    return Dice::Battle().Roll(GlobalValue::nCriticalBaseMin, GlobalValue::nCriticalBaseMax);
}
float GetAvoidPercent() { return static_cast<float>(DrawPercent()) * 0.01f; }
float GetCriticalPercent() { return GetAvoidPercent(); }

// Rolls twice: first the chance, then the throw against it. A chance got earlier from
// GetAvoidPercent plays no part.
static bool Check() { // in whole numbers: 5 percent are 500 of the rolls, not 499
    auto nPercent = DrawPercent();
    return nPercent * 100 >= Dice::Battle().Roll(1, 10000);
}
bool CheckAvoid() { return Check(); }
bool CheckCritical() { return Check(); }

// Odd waves come one step before even ones. On the third run wave 11 gives 4 and wave 12 gives 5.
int32_t GetDungeonStage(int32_t nTheWaveIdx, int32_t nThePlayCnt) {
    return std::max(0, 2 * nThePlayCnt - nTheWaveIdx % 10 % 2 - 1);
}

// A dungeon number outside the array takes the first term, 1. An odd wave on the first run gives
// step 0, which is lifted to stage 1.
int32_t GetDungeonNpcBaseStageIdx(int32_t nTheWaveIdx, int32_t nThePlayCnt) {
    const int32_t terms[] = {1, GlobalValue::nDungeon1NpcPowerStageTerm, GlobalValue::nDungeon2NpcPowerStageTerm,
                             GlobalValue::nDungeon3NpcPowerStageTerm};
    auto dungeon = static_cast<size_t>(MISSION_WAVEIDX::GetDungeonIdx(nTheWaveIdx));
    auto term = terms[dungeon < std::size(terms) ? dungeon : 0];
    return std::max(1, GetDungeonStage(nTheWaveIdx, std::max(1, nThePlayCnt)) * term);
}

}
}
