/*
 * Works out what a hero's equipment and helpers are worth. Each worn item goes through AddPowerz,
 * which adds its main option and its other options to a map of powers; health, defence and attack
 * are read from that map, while the chances only ask whether an option is in it. Functions that
 * take the whole equipment build the map anew at each call, so several questions are cheaper
 * through those that take the map. Levels of items, skills, guardians and mercenaries are all
 * looked up in ItemQualityValueInfo.
 */
#include "item_calc_vdl.h"
#include "core/codes.h"
#include "core/numbers.h"
#include "core/text.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/progress.h"
#include "tables/skills.h"

using namespace InfozLib;
using Opt = IDX_ITEMSUBOPT;
using Pos = ITEM_EQUIPPOS;

namespace _MissionLib::ItemCalc_VDL {

// Only these nine places give power; EachWorn passes over what is worn elsewhere.
static constexpr Pos kWorn[] = {Pos::WEAPON01, Pos::WEAPON02, Pos::HELMET, Pos::BODYARMOR, Pos::GLOVES,
                                Pos::BOOTS,    Pos::NECKLESS, Pos::RING,   Pos::BELT};

static int32_t Weighted(float fTheWeight, int32_t nTheBase) { return Round(fTheWeight * static_cast<float>(nTheBase)); }

// A new option gets its entry here even for a power of 0, and Worn asks only whether that entry
// exists.
void OptPowerSum(Opt nTheOptIdx, int32_t nThePower, OptPowerz& powerz) {
    auto& power = powerz[nTheOptIdx];
    power = Sum(power, nThePower);
}

// The main option comes with the kind of item, the others with the item. `main` makes the main option's power of its
// weight and that of the grade.
static bool AddPowerz(const Ptr<_ItemInfo>& item, OptPowerz& powerz, int32_t nOptValue, auto main) {
    auto* info = Infoz<ItemInfo>(item->nInfoIdx);
    auto* type = info ? InfozMgr::Instance().TryGetInfoItemTypeWeight(info->szItemType) : nullptr;
    // The only way to false, and it comes before anything is added. An unknown grade or main
    // option merely leaves the main option out.
    if (!type) return false;
    auto* grade = Infoz<ItemSubOptInfo>(type->nMainOptIdx) ? Sheet<ItemGradeInfo>().Find(item->nGrade) : nullptr;
    if (grade) OptPowerSum(Opt(type->nMainOptIdx), main(type->fMainOptWeight, grade->fGradeWeight), powerz);
    // Each of these gets the same flat value, whatever its own upgrade. One that is listed twice,
    // or is also the main option, adds to the same entry.
    for (auto& opt : item->SubOptz)
        if (opt && Infoz<ItemSubOptInfo>(opt->nOptIdx)) OptPowerSum(Opt(opt->nOptIdx), nOptValue, powerz);
    return true;
}

bool TryGetOptPowerz(const Ptr<_ItemInfo>& item, int32_t nTheUpgrade, int32_t nThePromotion, OptPowerz& powerz) {
    if (!item) return false;
    // Quality, upgrade and promotion are all indexes into the same table, and each needs a row
    // there, level 0 included.
    auto* quality = Infoz<ItemQualityValueInfo>(item->nQuality);
    auto* upgrade = Infoz<ItemQualityValueInfo>(nTheUpgrade);
    auto* promotion = Infoz<ItemQualityValueInfo>(nThePromotion);
    if (!quality || !upgrade || !promotion) return false;
    // The upgrade raises only the main option; the others get the values of quality and promotion,
    // such as 20 + 5 = 25 each.
    return AddPowerz(item, powerz, Sum(quality->nOptValue, promotion->nOptValue), [&](float fWeight, float fGrade) {
        return CalcMainOptPower(fWeight, fGrade, quality->nBaseValue, upgrade->nBaseValue, promotion->nBaseValue);
    });
}

// The grade and the 0.5 touch only the quality. With weight 2, grade 1.5 and base values 100, 40
// and 20 it is 150 + 80 + 40 = 270. Each part is rounded before it is added.
int32_t CalcMainOptPower(float fTheWeight, float fTheGrade, int32_t nQuality, int32_t nUpgrade, int32_t nPromotion) {
    auto own = Round(fTheWeight * static_cast<float>(nQuality) * 0.5f * fTheGrade);
    return Sum(Sum(own, Weighted(fTheWeight, nUpgrade)), Weighted(fTheWeight, nPromotion));
}

bool TryGetOptPowerz(const Ptr<_VDLEquipSlot>& slot, OptPowerz& powerz) {
    return slot && TryGetOptPowerz(slot->equippedItem, slot->nUpgrade, slot->nPromotion, powerz);
}

bool TryGetPureOptPowerz(const Ptr<_ItemInfo>& item, OptPowerz& powerz) {
    auto* quality = item ? Infoz<ItemQualityValueInfo>(item->nQuality) : nullptr;
    return quality && AddPowerz(item, powerz, quality->nOptValue, [&](float fWeight, float fGrade) {
               // Quality counts in full here, without the 0.5 of CalcMainOptPower: weight 2, base
               // value 100 and grade 1.5 give 300. Pure powers therefore compare only with other
               // pure ones.
               return Round(fWeight * static_cast<float>(quality->nBaseValue) * fGrade);
           });
}

static bool EachWorn(const Ptr<_EquippedItem>& equipped, OptPowerz& powerz, auto add) {
    // Cleared before the check, so that false also leaves the map empty.
    powerz.clear();
    if (!equipped) return false;
    for (auto pos : kWorn)
        if (auto slot = equipped->GetEquippedItem<_VDLEquipSlot>(pos)) add(slot);
    return true;
}

bool TryGetOptPowerz(const Ptr<_EquippedItem>& equipped, OptPowerz& outPowerz) {
    // The result is dropped: an item that the tables lack adds nothing, and the whole still
    // succeeds.
    return EachWorn(equipped, outPowerz, [&](auto& slot) { TryGetOptPowerz(slot, outPowerz); });
}

bool TryGetPureOptPowerz(const Ptr<_EquippedItem>& equipped, OptPowerz& outPowerz) {
    return EachWorn(equipped, outPowerz, [&](auto& slot) { TryGetPureOptPowerz(slot->equippedItem, outPowerz); });
}

static OptPowerz PowerzOf(const Ptr<_EquippedItem>& equipped) {
    OptPowerz powerz;
    TryGetOptPowerz(equipped, powerz);
    return powerz;
}

int32_t GetOptPower(const OptPowerz& powerz, Opt nTheOptIdx) { return powerz.get(nTheOptIdx); }
int32_t GetOptPower(const Ptr<_EquippedItem>& equipped, Opt nTheOptIdx) { return PowerzOf(equipped).get(nTheOptIdx); }

static int32_t Total(const OptPowerz& powerz) {
    int32_t total = 0;
    for (auto& [opt, power] : powerz) total = Sum(total, power);
    return total;
}

int32_t GetItemPower(const Ptr<_ItemInfo>& item, int32_t nTheUpgrade, int32_t nThePromotion) {
    OptPowerz powerz;
    TryGetOptPowerz(item, nTheUpgrade, nThePromotion, powerz);
    return Total(powerz);
}

int32_t GetItemPurePower(const Ptr<_ItemInfo>& item) {
    OptPowerz powerz;
    TryGetPureOptPowerz(item, powerz);
    return Total(powerz);
}

// Pointers, so that each call reads the present value in GlobalValue. The struct has no name;
// Class below gets it from the array.
static constexpr struct {
    int32_t nCharacterInfoIdx;
    const float *pHP, *pDef, *pAtk;
} kClasses[] = {
    {41, &GlobalValue::fWarriorHpWeight, &GlobalValue::fWarriorDefWeight, &GlobalValue::fWarriorAtkWeight},
    {42, &GlobalValue::fPaladinHpWeight, &GlobalValue::fPaladinDefWeight, &GlobalValue::fPaladinAtkWeight},
    {43, &GlobalValue::fWizardHpWeight, &GlobalValue::fWizardDefWeight, &GlobalValue::fWizardAtkWeight},
};

static float ClassWeight(int32_t nTheCharacterInfoIdx, auto weight) {
    for (auto& c : kClasses)
        if (c.nCharacterInfoIdx == nTheCharacterInfoIdx) return *(c.*weight);
    return 1;
}

using Class = std::remove_cvref_t<decltype(kClasses[0])>;
float CharacterClassHPWeight(int32_t n) { return ClassWeight(n, &Class::pHP); }
float CharacterClassDefWeight(int32_t n) { return ClassWeight(n, &Class::pDef); }
float CharacterClassAtkWeight(int32_t n) { return ClassWeight(n, &Class::pAtk); }

// The weighted power is cut off, not rounded: weight 1.1 and power 105 give 115. Without a hero it
// stays unweighted.
static int32_t ClassPower(const Ptr<_EquippedItem>& equipped, Opt nTheOptIdx, float (*weight)(int32_t)) {
    auto power = GetOptPower(equipped, nTheOptIdx);
    auto hero = equipped ? equipped->equippedPlaneItem() : nullptr;
    return hero ? Trunc(weight(hero->nInfoIdx) * static_cast<float>(power)) : power;
}

int32_t GetMaxHP(const Ptr<_EquippedItem>& equipped) {
    return ClassPower(equipped, Opt::VDLOPT_HP, CharacterClassHPWeight);
}
int32_t GetMaxDef(const Ptr<_EquippedItem>& equipped) {
    return ClassPower(equipped, Opt::VDLOPT_DEF, CharacterClassDefWeight);
}

// No class weight goes in here, unlike for health and defence. A power of 254 and a divisor of 10
// give 25; the divisor must not be 0.
static int32_t Attack(const OptPowerz& powerz, Opt nTheOptIdx) {
    return Round(static_cast<float>(powerz.get(nTheOptIdx)) / GlobalValue::fVDLAttackDivideValue);
}
int32_t GetAtk(const Ptr<_EquippedItem>& equipped) { return GetAtk(PowerzOf(equipped)); }
int32_t GetAtk(const OptPowerz& powerz) { return Attack(powerz, Opt::VDLOPT_ATK); }
int32_t GetDirectAtk(const OptPowerz& powerz) { return Attack(powerz, Opt::VDLOPT_DIRECTATK); }

bool TryGetPormotionWeight(int32_t nThePromotion, float& fOutAtk, float& fOutDef, float& fOutHP) {
    auto* row = Infoz<PromotionInfo>(nThePromotion);
    // Set to 1 also on failure, so a caller can multiply by them without looking at the result.
    fOutAtk = row ? row->fWeightAttack : 1;
    fOutDef = row ? row->fWeightDef : 1;
    fOutHP = row ? row->fWeightHP : 1;
    return row;
}

// What grows with a level: its weight times the base value of the level. 0 when a row is missing.
template <class T> static int32_t Grown(int32_t nTheLevel, int32_t nTheIdx, float T::*weight) {
    auto* level = Infoz<ItemQualityValueInfo>(nTheLevel);
    auto* row = level ? Infoz<T>(nTheIdx) : nullptr;
    return row ? Weighted(row->*weight, level->nBaseValue) : 0;
}

// A guardian is looked up as a skill, whose nSkillWeightIdx leads to the row with the weight.
int32_t GetGuardianAtk(int32_t nTheGuardianIdx, int32_t nTheLevel) {
    auto* skill = Infoz<SkillInfo>(nTheGuardianIdx);
    return skill ? Grown(nTheLevel, skill->nSkillWeightIdx, &SkillWeightInfo::fAtkWeight) : 0;
}
int32_t GetSkillAtk(const Ptr<_SkillItemInfo>& skill, int32_t nTheUpgrade) {
    return skill ? GetGuardianAtk(skill->nInfoIdx, nTheUpgrade) : 0;
}

static float Worn(const Ptr<_EquippedItem>& equipped, Opt nTheOptIdx) {
    return PowerzOf(equipped).contains(nTheOptIdx) ? 1 : 0;
}
// Rolls anew at each call, so two calls can differ. A roll of 10 gives 0.112 with the option and
// 0.1 without.
static float RollPercent(const Ptr<_EquippedItem>& equipped, Opt nTheOptIdx, Dice& dice) {
    auto base = dice.Roll(GlobalValue::nCriticalBaseMin, GlobalValue::nCriticalBaseMax);
    return (Worn(equipped, nTheOptIdx) * 1.2f + static_cast<float>(base)) * 0.01f;
}
// A chance of 0.25 wins on rolls up to 2500. Since the roll starts at 1, a chance of 0 never wins,
// and one of 1 or more always does.
static bool Check(float fThePercent) {
    return fThePercent * 10000 >= static_cast<float>(Dice::Battle().Roll(1, 10000));
}

float GetCriticalPercent(const Ptr<_EquippedItem>& equipped) {
    // 6.15 percent with the option, 5 without.
    return (Worn(equipped, Opt::VDLOPT_CTK) * 1.15f + 5) * 0.01f;
}
float GetAntiCriticalPercent(const Ptr<_EquippedItem>& equipped) {
    return (Worn(equipped, Opt::VDLOPT_ANTI_CRITICAL) * 1.15f + 5) * 0.01f;
}
float GetCriticalWeight(const Ptr<_EquippedItem>& equipped, Dice& dice) {
    return RollPercent(equipped, Opt::VDLOPT_UP_CTK, dice);
}
float GetAvoidPercent(const Ptr<_EquippedItem>& equipped, Dice& dice) {
    return RollPercent(equipped, Opt::VDLOPT_AVOID, dice);
}
bool CheckCritical(const Ptr<_EquippedItem>& equipped, int32_t nMorePercent) {
    // Whole percents: 10 more turns 0.05 into 0.15.
    return Check(GetCriticalPercent(equipped) + 0.01f * static_cast<float>(nMorePercent));
}
// Takes two rolls, one for the chance itself and one to test it.
bool CheckAvoid(const Ptr<_EquippedItem>& equipped) { return Check(GetAvoidPercent(equipped)); }
bool CheckAntiCritical(const Ptr<_EquippedItem>& equipped) { return Check(GetAntiCriticalPercent(equipped)); }

// The range is in percent, and the dice work in hundredths of one. A range of 10 rolls 0 to 1000,
// so a power of 205 ends between 184 and 205.
int32_t ApplyRandPowerRange(int32_t nThePower, float fTheRangePercent) {
    auto less = static_cast<float>(Dice::Battle().Roll(0, Trunc(fTheRangePercent * 100)));
    return Trunc((1 - less * 0.0001f) * static_cast<float>(nThePower));
}

static int32_t MercenaryValue(const Ptr<_MercenaryItemInfo>& mercenary, float MercenaryInfo::*weight) {
    return mercenary ? Grown(mercenary->nLevel, mercenary->nInfoIdx, weight) : 0;
}
int32_t GetMercenaryAtk(const Ptr<_MercenaryItemInfo>& m) { return MercenaryValue(m, &MercenaryInfo::fAtkWeight); }
int32_t GetMercenaryMaxDef(const Ptr<_MercenaryItemInfo>& m) { return MercenaryValue(m, &MercenaryInfo::fDefWeight); }
int32_t GetMercenaryMaxHP(const Ptr<_MercenaryItemInfo>& m) { return MercenaryValue(m, &MercenaryInfo::fHPWeight); }
int32_t GetMercenaryPower(const Ptr<_MercenaryItemInfo>& m) {
    return Sum(Sum(GetMercenaryAtk(m), GetMercenaryMaxDef(m)), GetMercenaryMaxHP(m));
}

// Factors of 1.1 and 1.2 give 1.32. A mercenary that the tables lack is passed over, but a 0 in
// its column makes the whole product 0.
static float Product(const Ptr<_EquippedItem>& equipped, auto bonus) {
    float product = 1;
    if (!equipped) return product;
    for (auto& [pos, mercenary] : equipped->dicEquippedMercenary)
        if (auto* info = mercenary ? Infoz<MercenaryInfo>(mercenary->nInfoIdx) : nullptr) product *= bonus(*info);
    return product;
}

float CalcExpBonus(const Ptr<_EquippedItem>& equipped) {
    return Product(equipped, [](auto& info) { return info.fExpBonus; });
}
float CalcGhemBonus(const Ptr<_EquippedItem>& equipped) {
    return Product(equipped, [](auto& info) { return info.fGhemeBonus; });
}
float CalcWorldBossAtkBonus(const Ptr<_EquippedItem>& equipped) {
    return Product(equipped, [](auto& info) { return info.fWorldBossAtkBonus; });
}
float CalcFieldBossAtkBonus(const Ptr<_EquippedItem>& equipped) {
    return Product(equipped, [](auto& info) { return info.fFieldBossAtkBonus; });
}
float CalcDungeonRewardBonus(int32_t nTheDungeonIdx, const Ptr<_EquippedItem>& equipped) {
    return Product(equipped, [&](auto& info) {
        auto parts = Split(info.szDungeonRewardBonus, ',');
        // Dungeon 3 reads the third entry. For 0 the subtraction wraps round to a huge number,
        // which fails the check below and gives 1, as do dungeons past the end of the list and
        // entries that are no numbers.
        auto i = static_cast<size_t>(nTheDungeonIdx) - 1; // the list starts with dungeon 1
        return i < parts.size() ? ParseNumber<float>(parts[i]).value_or(1) : 1;
    });
}

}
