// The older formulas. The hero's battles take their boosts from them; the rest is for airplanes.
#pragma once
#include "records/battle_participants.h"
#include "tables/enums.h"

namespace _Preset {
struct _HitInfo;
}
namespace InfozLib {
struct AirplaneInfo;
struct AirplaneRemodelInfo;
struct ItemAirplaneWeightInfo;
struct ItemInfo;
}

namespace _MissionLib {
using namespace _Preset;
using InfozLib::IDX_ITEMSUBOPT;

namespace ItemCalc_Origin {

// Factors of a player in battle; 1 changes nothing.
float CalcItemAttackBoost(const _MissionPCInfo&); // items, item effects, commander
float CalcItemHPBoost(const _MissionPCInfo&);
// The more of this one, the less a blow takes; but see the room's CalcDefenceBoost.
float CalcItemDefenceBoost(const _MissionPCInfo&);
void CalcItemExpGhemBoost(const _MissionPCInfo&, float& fOutExp, float& fOutGhem);
float CalcItemExpBoost(const _MissionPCInfo&); // alone, these two count no options, and the first no commander
float CalcItemGhemBoost(const _MissionPCInfo&);
float CalcItemDropBoost(const _MissionPCInfo&);
float CalcSkillAttackBoost(const _MissionPCInfo&); // the skill effects that the player is under
float CalcSkillDefenceBoost(const _MissionPCInfo&);

// The factor of an option over all that is worn and all item sets, within the bounds of the option.
float CalcItemSubOptValue(const Ptr<_EquippedItem>&, IDX_ITEMSUBOPT);
float CalcItemSubOptSumValue(const Ptr<_EquippedItem>&, IDX_ITEMSUBOPT); // added up instead, without bounds
List<int32_t> GetItemSubOptDistinctList(const Ptr<_EquippedItem>&);      // all options, ascending

// Weapons that set on fire: damage a second, for how long, in how many of 100 hits. False: none is worn.
bool TryCalcItemSubOptFlame(const Ptr<_EquippedItem>&, float& fOutDmg, int32_t& nOutPeriodSec, int32_t& nOutPercent);

// -- older_airplanes.cpp
// Airplanes and what is mounted on them. 0 when the tables lack something, which is logged.
Ptr<InfozLib::AirplaneRemodelInfo> GetPlaneRemodelStat(const _PlaneItemInfo&); // all together; null: it has no slots
int32_t GetMaxHP(const Ptr<_EquippedItem>&, BATTLE_TYPE);
int32_t GetMaxHP(const Ptr<_PlaneItemInfo>&, const Ptr<_ItemInfo>& armor, BATTLE_TYPE);
int32_t GetAttack(const Ptr<_PlaneItemInfo>&, const Ptr<_ItemInfo>& weapon, bool bIsBackGun);
int32_t GetAttack(const Ptr<_PlaneItemInfo>&, const Ptr<_ItemInfo>& weapon, bool bIsBackGun,
                  const InfozLib::AirplaneInfo*& pOutInfo, const InfozLib::ItemAirplaneWeightInfo*& pOutWeights);
float GetSpeed(const Ptr<_EquippedItem>&);
float GetTurning(const Ptr<_EquippedItem>&);
int32_t GetItemUpgradeValue(int32_t nTheUpgradeInfoIdx, int32_t nTheUpgrade);
int32_t GetItemUpgradeValue(const Ptr<_ItemInfo>&);
int32_t GetAttack4UI(const Ptr<_ItemInfo>&);
int32_t GetAttack4UI(const InfozLib::ItemInfo&); // of a new one

// What a blow does to a kind of target; classes are those of PLANE_CLASS. 1 when the tables lack something.
std::string_view Equippos2ItemType(ITEM_EQUIPPOS); // "UNKNOWN": airplanes have no such place
float GetTargetWeight(int32_t nTheClass, std::string_view szTheItemType, int32_t nTheTargetClass);
float GetTargetWeight(const InfozLib::ItemAirplaneWeightInfo*, int32_t nTheTargetClass);
float CalcItemSubOptAttackBuff(const Ptr<_EquippedItem>&, int32_t nTheTargetInfoIdx, bool bIsTargetPlayer); // -1: any
int32_t GetAttack4Preview(const _MissionPCInfo& attacker, const _MissionPCInfo& target, const _HitInfo&,
                          int32_t nTheTargetClass);

// Factors of the medal that is worn; 1 without one.
float GetAttackRangeEffect(const Ptr<_EquippedItem>&);
float GetSplashRangeEffect(const Ptr<_EquippedItem>&);
float GetItemUpgradeEffect(const Ptr<_EquippedItem>&);
float GetItemDropEffect(const Ptr<_EquippedItem>&);

// What is at a position, if it is of just this class; another one is logged.
using Things = Dict<ITEM_EQUIPPOS, Ptr<_BaseItemInfo>>;
Ptr<_BaseItemInfo> GetEquippedItem(const Things&, ITEM_EQUIPPOS, const std::type_info& wanted);
template <class T> Ptr<T> GetEquippedItem(const Things& things, ITEM_EQUIPPOS nThePos) {
    return Cast<T>(GetEquippedItem(things, nThePos, typeid(T)));
}

}
}
