// What a hero's equipment, skills, guardian and mercenaries are worth in battle. Nothing here keeps state.
#pragma once
#include "core/dice.h"
#include "records/equipment.h"
#include "tables/enums.h"

namespace _MissionLib {
using namespace _Preset;
using InfozLib::IDX_ITEMSUBOPT;

using OptPowerz = Dict<IDX_ITEMSUBOPT, int32_t>; // power by option

namespace ItemCalc_VDL {

// Powers by option. Those of one item are added to what the map holds; false, and nothing added, when the tables lack
// the item or one of its levels.
void OptPowerSum(IDX_ITEMSUBOPT nTheOptIdx, int32_t nThePower, OptPowerz&);
bool TryGetOptPowerz(const Ptr<_VDLEquipSlot>&, OptPowerz&);
bool TryGetOptPowerz(const Ptr<_ItemInfo>&, int32_t nTheUpgrade, int32_t nThePromotion, OptPowerz&);
bool TryGetOptPowerz(const Ptr<_EquippedItem>&, OptPowerz& outPowerz); // of all that is worn; replaces the map

// The same without the levels of the slot, to compare items.
bool TryGetPureOptPowerz(const Ptr<_ItemInfo>&, OptPowerz&);
bool TryGetPureOptPowerz(const Ptr<_EquippedItem>&, OptPowerz& outPowerz);

int32_t GetOptPower(const OptPowerz&, IDX_ITEMSUBOPT);
int32_t GetOptPower(const Ptr<_EquippedItem>&, IDX_ITEMSUBOPT);
int32_t GetItemPower(const Ptr<_ItemInfo>&, int32_t nTheUpgrade, int32_t nThePromotion); // all options together
int32_t GetItemPurePower(const Ptr<_ItemInfo>&);
// The main option alone: its own weight, that of the item's grade, and the base values of the three levels.
int32_t CalcMainOptPower(float fTheWeight, float fTheGrade, int32_t nQuality, int32_t nUpgrade, int32_t nPromotion);

// The hero
int32_t GetMaxHP(const Ptr<_EquippedItem>&);
int32_t GetMaxDef(const Ptr<_EquippedItem>&);
int32_t GetAtk(const Ptr<_EquippedItem>&);
int32_t GetAtk(const OptPowerz&);
int32_t GetDirectAtk(const OptPowerz&);
float CharacterClassHPWeight(int32_t nTheCharacterInfoIdx); // these three: 1 for what is no hero
float CharacterClassDefWeight(int32_t nTheCharacterInfoIdx);
float CharacterClassAtkWeight(int32_t nTheCharacterInfoIdx);
bool TryGetPormotionWeight(int32_t nThePromotion, float& fOutAtk, float& fOutDef, float& fOutHP); // false: all 1
int32_t GetSkillAtk(const Ptr<_SkillItemInfo>&, int32_t nTheUpgrade);
int32_t GetGuardianAtk(int32_t nTheGuardianIdx, int32_t nTheLevel);

// Criticals and avoids: 0.05 is 5 percent. It counts whether an option is worn, not how much of it. Screens that only
// show a number roll dice of their own.
float GetCriticalPercent(const Ptr<_EquippedItem>&);
float GetCriticalWeight(const Ptr<_EquippedItem>&, Dice& = Dice::Battle());
float GetAvoidPercent(const Ptr<_EquippedItem>&, Dice& = Dice::Battle());
float GetAntiCriticalPercent(const Ptr<_EquippedItem>&);
bool CheckCritical(const Ptr<_EquippedItem>&, int32_t nMorePercent = 0);
bool CheckAvoid(const Ptr<_EquippedItem>&);
bool CheckAntiCritical(const Ptr<_EquippedItem>&);
int32_t ApplyRandPowerRange(int32_t nThePower, float fTheRangePercent); // up to so much less

// Mercenaries
int32_t GetMercenaryAtk(const Ptr<_MercenaryItemInfo>&);
int32_t GetMercenaryMaxDef(const Ptr<_MercenaryItemInfo>&);
int32_t GetMercenaryMaxHP(const Ptr<_MercenaryItemInfo>&);
int32_t GetMercenaryPower(const Ptr<_MercenaryItemInfo>&);

// Factors that the mercenaries worn give together; 1 without any.
float CalcExpBonus(const Ptr<_EquippedItem>&);
float CalcGhemBonus(const Ptr<_EquippedItem>&);
float CalcWorldBossAtkBonus(const Ptr<_EquippedItem>&);
float CalcFieldBossAtkBonus(const Ptr<_EquippedItem>&);
float CalcDungeonRewardBonus(int32_t nTheDungeonIdx, const Ptr<_EquippedItem>&); // without that of running events

}
}
