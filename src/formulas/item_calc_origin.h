// The older formulas. The hero's battles take their boosts from them; the rest is for airplanes.
#pragma once
#include "records/battle_participants.h"
#include "tables/enums.h"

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
float CalcSkillAttackBoost(const _MissionPCInfo&); // the skill effects that the player is under
float CalcSkillDefenceBoost(const _MissionPCInfo&);

// The factor of an option over all that is worn and all item sets, within the bounds of the option.
float CalcItemSubOptValue(const Ptr<_EquippedItem>&, IDX_ITEMSUBOPT);
List<int32_t> GetItemSubOptDistinctList(const Ptr<_EquippedItem>&); // all options, ascending

// Weapons that set on fire: damage a second, for how long, in how many of 100 hits. False: none is worn.
bool TryCalcItemSubOptFlame(const Ptr<_EquippedItem>&, float& fOutDmg, int32_t& nOutPeriodSec, int32_t& nOutPercent);

// Airplanes and what is mounted on them. 0 when the tables lack something.
int32_t GetMaxHP(const Ptr<_EquippedItem>&, BATTLE_TYPE);
int32_t GetMaxHP(const Ptr<_PlaneItemInfo>&, const Ptr<_ItemInfo>& armor, BATTLE_TYPE);
int32_t GetAttack(const Ptr<_PlaneItemInfo>&, const Ptr<_ItemInfo>& weapon, bool bIsBackGun);
int32_t GetItemUpgradeValue(const Ptr<_ItemInfo>&);
int32_t GetAttack4UI(const Ptr<_ItemInfo>&);

}
}
