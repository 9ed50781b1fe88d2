/*
 * Turns a player's worn items, item sets, effects and commander into factors for battle and
 * rewards. EachSubOpt walks the options of the equipment and hands each to a callback; Calc
 * multiplies the columns that a Boost names and takes an option's share from that walk. Skill
 * effects go through Effects instead. Products start at 1, so that a missing source is simply left
 * out, and both defence factors are inverted at the end.
 */
#include "item_calc_origin.h"
#include "core/clock.h"
#include "core/codes.h"
#include "core/numbers.h"
#include "records/hits.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/progress.h"
#include <set>

using namespace InfozLib;
using Opt = IDX_ITEMSUBOPT;

namespace _MissionLib::ItemCalc_Origin {

// The options of all that is worn and of all item sets.
static void EachSubOpt(const Ptr<_EquippedItem>& equipped, auto take) {
    if (!equipped) return;
    for (auto& [pos, slot] : equipped->dicEquipItemSlot)
        if (slot && slot->equippedItem)
            for (auto& opt : slot->equippedItem->SubOptz)
                if (opt) take(*opt);
    // An option found on an item and again in a set is taken twice. Only sets are cleared of -1
    // here; callers get whatever index a worn item holds.
    for (auto& [n, set] : equipped->dicItemSetInfo)
        if (set)
            for (auto& opt : set->SubOptz)
                if (opt && opt->nOptIdx != -1) take(*opt);
}

static const ItemSubOptUpgradeInfo* Level(const _ItemSubOpt& opt) {
    return InfozMgr::Instance().TryGetItemSubOptUpgradeInfo(opt.nOptIdx, opt.nOptUpgrade());
}

float CalcItemSubOptValue(const Ptr<_EquippedItem>& equipped, Opt nTheOptIdx) {
    float f = 1;
    // Without equipment the bounds are not applied; with it they are, even when nothing matches
    // and the product is still 1.
    if (!equipped) return f;
    EachSubOpt(equipped, [&](auto& opt) {
        auto* level = opt.nOptIdx == Int(nTheOptIdx) ? Level(opt) : nullptr;
        if (level) f *= level->fApplyValue0;
    });
    auto* option = Sheet<ItemSubOptInfo>().Find(Int(nTheOptIdx));
    // Levels of 1.2 and 1.5 give 1.8, which a maximum of 1.6 cuts to 1.6.
    return option ? std::min(std::max(f, option->fMinValue), option->fMaxValue) : f;
}

float CalcItemSubOptSumValue(const Ptr<_EquippedItem>& equipped, Opt nTheOptIdx) {
    float f = 0;
    EachSubOpt(equipped, [&](auto& opt) {
        if (auto* level = opt.nOptIdx == Int(nTheOptIdx) ? Level(opt) : nullptr) f += level->fApplyValue0;
    });
    return f;
}

List<int32_t> GetItemSubOptDistinctList(const Ptr<_EquippedItem>& equipped) {
    std::set<int32_t> options;
    EachSubOpt(equipped, [&](auto& opt) {
        // Worn items can still hand over a negative index. The set drops duplicates and sorts.
        if (opt.nOptIdx >= 0) options.insert(opt.nOptIdx);
    });
    return {options.begin(), options.end()};
}

bool TryCalcItemSubOptFlame(const Ptr<_EquippedItem>& equipped, float& fOutDmg, int32_t& nOutPeriodSec,
                            int32_t& nOutPercent) {
    bool bFound = false;
    fOutDmg = 0;
    nOutPeriodSec = nOutPercent = 0;
    EachSubOpt(equipped, [&](auto& opt) {
        auto* level = opt.nOptIdx == Int(Opt::FLAMME) ? Level(opt) : nullptr;
        if (!level) return;
        // The first damage is taken as it is and later ones raise it: 10, then 0.5, gives 10 * 1.5
        // = 15. Time and percentage don't add up; the largest of each wins, perhaps from different
        // items.
        fOutDmg = fOutDmg == 0 ? level->fApplyValue0 : fOutDmg * (level->fApplyValue0 + 1);
        nOutPeriodSec = std::max(nOutPeriodSec, Trunc(level->fApplyValue1));
        nOutPercent = std::max(nOutPercent, Trunc(level->fApplyValue2));
        bFound = true;
    });
    return bFound;
}

// Where each boost comes from: a column of the items and of the commander, an option, and item effects, either those
// that still last or a single one, which counts for ever.
struct Boost {
    // Calc applies this one to worn items and item effects alike. The defaults of the others leave
    // out the commander and the option, and let each effect count that has not expired.
    float ItemInfo::*item;
    float TacticianUpgrade::*commander = nullptr;
    Opt opt = {};
    int32_t nOnlyEffect = 0;
};
static constexpr Boost kAttack{&ItemInfo::fEffect_Attack, &TacticianUpgrade::fEffect_Attack, {}, 14016};
static constexpr Boost kDefence{&ItemInfo::fEffect_Deffence, &TacticianUpgrade::fEffect_Deffence, Opt::DEFENCE_BUFF,
                                14027};
static constexpr Boost kHP{&ItemInfo::fEffect_HP, &TacticianUpgrade::fEffect_HP};
static constexpr Boost kExp{&ItemInfo::fEffect_EXP, &TacticianUpgrade::fEffect_EXP, Opt::EXP_BUFF};
static constexpr Boost kGhem{&ItemInfo::fEffect_Ghem, &TacticianUpgrade::fEffect_Ghem, Opt::GHEM_BUFF};

// Multiplies all the sources: an item of 1.1, an option of 1.2 and an effect of 1.5 give 1.98.
// Effects and the commander count even when there is no equipment.
static float Calc(const _MissionPCInfo& pc, const Boost& boost) {
    float f = 1;
    if (pc.dicEquipped) {
        for (auto& [pos, slot] : pc.dicEquipped->dicEquipItemSlot)
            if (auto* item = slot && slot->isOK() ? Infoz<ItemInfo>(slot->nInfoIdx()) : nullptr) f *= item->*boost.item;
        if (boost.opt != Opt()) f *= CalcItemSubOptValue(pc.dicEquipped, boost.opt);
    }
    for (auto& [n, effect] : pc.dicItemEffect) {
        if (!effect) continue;
        // An effect still counts in the very second it expires.
        bool bCounts =
            boost.nOnlyEffect ? effect->nEffectIdx == boost.nOnlyEffect : effect->nExpireEpoch >= Global::NowUnixTime();
        if (auto* item = bCounts ? Infoz<ItemInfo>(effect->nEffectIdx) : nullptr) f *= item->*boost.item;
    }
    // The commander's row takes two steps: its item gives the index of the upgrades, and the
    // commander's own upgrade picks the row among them.
    if (auto commander = boost.commander ? pc.equippedTactician() : nullptr)
        if (auto* item = Infoz<ItemInfo>(commander->nInfoIdx))
            if (auto* level = Infoz<After_TacticianUpgradez>(item->nItemUpgradeInfoIdx, commander->nUpgrade))
                f *= level->*boost.commander;
    return f;
}
// A product of 1.25 becomes 0.8. Zero gives 1, as it can't be divided by.
static float Inverse(float f) { return f == 0 ? 1 : 1 / f; }

float CalcItemAttackBoost(const _MissionPCInfo& pc) { return Calc(pc, kAttack); }
float CalcItemHPBoost(const _MissionPCInfo& pc) { return Calc(pc, kHP); }
float CalcItemDefenceBoost(const _MissionPCInfo& pc) { return Inverse(Calc(pc, kDefence)); }
float CalcItemDropBoost(const _MissionPCInfo& pc) {
    return Calc(pc, {&ItemInfo::fEffect_DropProbability, &TacticianUpgrade::fEffect_DropProbability, Opt::DROP_BUFF});
}
float CalcItemExpBoost(const _MissionPCInfo& pc) { return Calc(pc, {kExp.item}); }
float CalcItemGhemBoost(const _MissionPCInfo& pc) { return Calc(pc, {kGhem.item, kGhem.commander}); }
void CalcItemExpGhemBoost(const _MissionPCInfo& pc, float& fOutExp, float& fOutGhem) {
    fOutExp = Calc(pc, kExp);
    fOutGhem = Calc(pc, kGhem);
}

// No expiry is checked here: what is in dicSkillEffect counts. The callback must return 1 for
// skills that do not concern it.
static float Effects(const _MissionPCInfo& pc, auto factor) {
    float f = 1;
    for (auto& [n, effect] : pc.dicSkillEffect)
        if (effect) f *= factor(IDX_SKILLINFO(effect->nInfoIdx), effect->fValue);
    return f;
}

float CalcSkillAttackBoost(const _MissionPCInfo& pc) {
    return Effects(pc, [&](IDX_SKILLINFO skill, float fValue) {
        switch (skill) {
        case IDX_SKILLINFO::ATTACK_BUFF:
        case IDX_SKILLINFO::FLEET_ATTACK_BUFF: return fValue;
        case IDX_SKILLINFO::WRATH:
        // Exactly 0.3 still counts here, but not for WARDEN in CalcSkillDefenceBoost.
        case IDX_SKILLINFO::FLEET_WRATH: return pc.fNowHpRatio() <= 0.3f ? fValue : 1;
        // Must be a float: the returns of this lambda have to agree in type.
        default: return 1.0f;
        }
    });
}

float CalcSkillDefenceBoost(const _MissionPCInfo& pc) {
    return Inverse(Effects(pc, [&](IDX_SKILLINFO skill, float fValue) {
        switch (skill) {
        case IDX_SKILLINFO::DEFENCE_BUFF:
        case IDX_SKILLINFO::HIGH_ALTITUDE_AIR_DEFENCE:
        case IDX_SKILLINFO::FLEET_DEFENCE_BUFF: return fValue;
        case IDX_SKILLINFO::WARDEN: return pc.fNowHpRatio() < 0.3f ? fValue : 1;
        default: return 1.0f;
        }
    }));
}

}
