/*
 * Checks the sums behind a player's boosts, options and airplane values against numbers that can
 * be worked out by hand. The fixture fills the shared tables with neutral effects and puts one
 * item on the ring; a test then changes table rows, adds options, effects or skills, and calls the
 * calculations, which get the player or the equipment and look up the rest in the tables. The
 * tables are one global instance, so the fixture starts from an empty one and drops it at the end.
 */
#include "core/clock.h"
#include "core/codes.h"
#include "formulas/item_calc_origin.h"
#include "records/hits.h"
#include "tables/airplanes.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/progress.h"
#include "tables/skills.h"
#include <gmock/gmock.h>

using namespace InfozLib;
using namespace _MissionLib;
using namespace _MissionLib::ItemCalc_Origin;
using Opt = IDX_ITEMSUBOPT;
using Pos = ITEM_EQUIPPOS;

// Effects are factors, so the 1 given to the items here changes nothing until a test raises it.
// The tables member is initialised before the constructor's body, which already adds rows to it.
class Boosts : public testing::Test {
protected:
    Boosts() {
        pc.dicEquipped = Make<_EquippedItem>();
        for (int32_t nIdx : {1, 14016, 14027, 14080}) {
            auto& item = tables.Add<ItemInfo>(nIdx);
            item.fEffect_Attack = item.fEffect_Deffence = item.fEffect_HP = item.fEffect_EXP = item.fEffect_Ghem = 1;
        }
        auto item = Make<_ItemInfo>();
        item->Init();
        item->nInfoIdx = item->nCnt = 1;
        pc.dicEquipped->Add(Pos::RING, item);
    }
    ~Boosts() override { InfozMgr::SetInstance(nullptr); }
    // Drops what an earlier test may have left before asking for the instance, so that a new one
    // is made.
    static InfozMgr& Empty() {
        InfozMgr::SetInstance(nullptr);
        return InfozMgr::Instance();
    }
    // An option whose first level has these values, worn on the ring.
    void AddOption(Opt option, float f0, float f1 = 0, float f2 = 0) {
        auto& info = tables.Add<ItemSubOptInfo>(Int(option));
        info.nItemAttributeUpgradeInfoIdx = nLevels;
        info.fMinValue = 0.8f;
        info.fMaxValue = 2;
        auto& level = tables.Add<After_ItemSubOptUpgradeInfoz>(std::to_string(nLevels++))._data[1];
        level = Make<ItemSubOptUpgradeInfo>();
        level->fApplyValue0 = f0;
        level->fApplyValue1 = f1;
        level->fApplyValue2 = f2;
        pc.dicEquipped->GetEquipSlot(Pos::RING)->equippedItem->AddSubOpt(Int(option), 1);
    }
    void AddEffect(int32_t nIdx, int64_t nExpireEpoch) {
        auto& effect = pc.dicItemEffect[nIdx] = Make<_ItemEffect>();
        effect->nEffectIdx = nIdx;
        effect->nExpireEpoch = nExpireEpoch;
    }
    void AddSkillEffect(int32_t nIdx, float fValue) {
        auto& effect = pc.dicSkillEffect[nIdx] = Make<_SkillEffect>();
        effect->nInfoIdx = nIdx;
        effect->fValue = fValue;
    }
    ManualClock clock{1000};
    InfozMgr& tables = Empty();
    int32_t nLevels = 1;
    _MissionPCInfo pc;
};

TEST_F(Boosts, OptionsStayInTheirBounds) {
    // The value 0.5 lies below the lower bound and is raised to 0.8. Defence divides by it: 1 /
    // 0.8 = 1.25. An option not worn counts as 1.
    AddOption(Opt::DEFENCE_BUFF, 0.5f);
    EXPECT_FLOAT_EQ(CalcItemSubOptValue(pc.dicEquipped, Opt::DEFENCE_BUFF), 0.8f);
    EXPECT_FLOAT_EQ(CalcItemDefenceBoost(pc), 1.25f);
    EXPECT_EQ(CalcItemSubOptValue(pc.dicEquipped, Opt::EXP_BUFF), 1);
    auto set = Make<_ItemSetInfo>();
    // The list has to pass over the empty entry and the index -1, and to name the option worn both
    // on the ring and in the set once. It comes out in ascending order, though 2 is added last.
    set->SubOptz = {nullptr, Make<_ItemSubOpt>(-1, 1), Make<_ItemSubOpt>(Int(Opt::DEFENCE_BUFF), 1),
                    Make<_ItemSubOpt>(2, 1)};
    pc.dicEquipped->dicItemSetInfo[1] = set;
    EXPECT_THAT(GetItemSubOptDistinctList(pc.dicEquipped), testing::ElementsAre(2, 13));
}

TEST_F(Boosts, ItemEffectsAndTheirTimes) {
    tables.Edit<ItemInfo>(14016)->fEffect_Attack = 2;
    tables.Edit<ItemInfo>(14080)->fEffect_Attack = 3;
    tables.Edit<ItemInfo>(14080)->fEffect_HP = 1.5f;
    // The clock stands at 1000, so the first effect ran out long ago and still gives its attack of
    // 2. The second lasts through its final moment, 1000, and ends at 1001; its attack of 3 is
    // left out, for the result is 2 and not 6.
    AddEffect(14016, 1);
    AddEffect(14080, 1000);
    EXPECT_EQ(CalcItemAttackBoost(pc), 2); // its own effect, for ever
    EXPECT_EQ(CalcItemHPBoost(pc), 1.5f);  // all that last
    clock.Advance(1);
    EXPECT_EQ(CalcItemHPBoost(pc), 1);
}

TEST_F(Boosts, SkillsOfTheNearlyBeaten) {
    // 3 of 10 is exactly 30 percent. Defence then has skill 12 alone, 1 / 0.5 = 2; at 2 of 10
    // skill 9 joins in, 1 / (0.5 * 0.5) = 4. Skill 38 triples the attack at 30 percent but not at
    // 40.
    pc.nMaxHP = 10;
    pc.nNowHP = 3;
    AddSkillEffect(12, 0.5f);
    AddSkillEffect(9, 0.5f);
    AddSkillEffect(38, 3);
    EXPECT_EQ(CalcSkillDefenceBoost(pc), 2); // 9 works below 30 percent, 38 already there
    EXPECT_EQ(CalcSkillAttackBoost(pc), 3);
    pc.nNowHP = 4;
    EXPECT_EQ(CalcSkillAttackBoost(pc), 1);
    pc.nNowHP = 2;
    EXPECT_EQ(CalcSkillDefenceBoost(pc), 4);
}

TEST_F(Boosts, Fire) {
    // These are filled by the call and read here only after it has returned true.
    float fDmg;
    int32_t nSec, nPercent;
    EXPECT_FALSE(TryCalcItemSubOptFlame(pc.dicEquipped, fDmg, nSec, nPercent));
    AddOption(Opt::FLAMME, 10, 3.9f, 5);
    // The first option added has the key "1". Its level 1 is built anew without the third value,
    // so the 7 percent come from level 2; the 3.9 seconds are cut to 3.
    auto& levels = tables.Add<After_ItemSubOptUpgradeInfoz>("1")._data;
    levels[1] = Make<ItemSubOptUpgradeInfo>();
    levels[1]->fApplyValue0 = 10;
    levels[1]->fApplyValue1 = 3.9f;
    levels[2] = Make<ItemSubOptUpgradeInfo>();
    levels[2]->fApplyValue0 = 20;
    levels[2]->fApplyValue2 = 7;
    pc.dicEquipped->GetEquipSlot(Pos::RING)->equippedItem->AddSubOpt(Int(Opt::FLAMME), 2);
    EXPECT_TRUE(TryCalcItemSubOptFlame(pc.dicEquipped, fDmg, nSec, nPercent));
    EXPECT_EQ(fDmg, 210);
    EXPECT_EQ(nSec, 3);
    EXPECT_EQ(nPercent, 7);
}

TEST_F(Boosts, Airplanes) {
    auto& plane = tables.Add<AirplaneInfo>(5);
    plane.nHP = 100;
    plane.nAttack = 10;
    auto& weights = tables.Add<After_ItemAirplaneWeightInfoz>("0");
    weights.fPlaneHP4Mine = 1;
    weights.fPlaneHP4PVPRVR = 2;
    weights.fArmor = 0.5f;
    weights.fBackGun4Mine = 3;
    auto& item = *tables.Edit<ItemInfo>(1);
    item.szItemType = "00-01-00";
    item.nItemUpgradeInfoIdx = 4;
    auto& levels = tables.Add<After_ItemUpgradeInfoz>("4")._data;
    levels[1] = Make<ItemUpgrade>();
    levels[1]->nValue = 31;
    // The value 31 is stored under 1 but belongs to level 0, so asking for level 1 finds nothing
    // and gives 0.
    EXPECT_EQ(GetItemUpgradeValue(4, 1), 0); // levels count from 0
    levels[0] = Make<ItemUpgrade>();
    EXPECT_EQ(GetItemUpgradeValue(4, 0), 31);
    auto mine = Make<_PlaneItemInfo>();
    mine->nInfoIdx = 5;
    auto mounted = pc.dicEquipped->GetEquipSlot(Pos::RING)->equippedItem;
    // The plane's 100 * 1 plus the armour's 31 * 0.5 make 115.5, which is rounded up. Without a
    // mounted item the other weight applies alone: 100 * 2.
    EXPECT_EQ(GetMaxHP(mine, mounted, BATTLE_TYPE::MISSION), 116); // 115.5
    EXPECT_EQ(GetMaxHP(mine, nullptr, BATTLE_TYPE::PVP), 200);
    // The type decides which weight counts. Now it is the back gun's: 10 + 31 * 3 = 103.
    item.szItemType = "00-00-00";
    EXPECT_EQ(GetAttack(mine, mounted, true), 103);
    mine->PlaneRemodelSlotz[0] = Make<_PlaneRemodelSlot>();
    mine->PlaneRemodelSlotz[0]->nPlaneRemodelInfoIdx = 2;
    // The remodelling multiplies the plane's own attack: 10 * 1.5 = 15.
    tables.Add<AirplaneRemodelInfo>(2).fPlusAttack = 1.5f;
    EXPECT_EQ(GetAttack(mine, nullptr, false), 15);

    plane.nSpeed = 200;
    tables.Edit<AirplaneRemodelInfo>(2)->fPlusSpeed = 1.25f;
    pc.dicEquipped->Add(Pos::AIRPLANE, mine);
    // 200 * 1.25 = 250. Once the item is an engine and worn as one, it adds 31 * 0.5 = 15.5.
    EXPECT_EQ(GetSpeed(pc.dicEquipped), 250);
    item.szItemType = "00-01-02";
    weights.fEngine4Mine = 0.5f;
    pc.dicEquipped->Add(Pos::ENGINE, mounted);
    EXPECT_EQ(GetSpeed(pc.dicEquipped), 265.5f);
    // The value for display takes its weight from this other table: 31 * 2 = 62, not 31 * 0.5.
    tables.Add<ItemAirplaneWeightInfo>(0).fEngine4Mine = 2;
    EXPECT_EQ(GetAttack4UI(item), 62);

    auto& against = tables.Add<After_AttackWeightInfoz>("0")._data["00-00-00"] = Make<AttackWeightInfo>();
    against->fAttack2Building = 4;
    against->fAttack2Vehicle = 3;
    AddOption(Opt::ATTACK_BUFF, 2);
    _HitInfo hit;
    hit.nWeaponEquipPos = Pos::WEAPON_BACKGUN1;
    // Remodelled attack, option and weight against the target are multiplied. For a target of two
    // classes the building's 4 is used, not the product of both weights.
    EXPECT_EQ(GetAttack4Preview(pc, {}, hit, PLANE_CLASS::TANK), 15 * 2 * 3);
    EXPECT_EQ(GetAttack4Preview(pc, {}, hit, PLANE_CLASS::TANK | PLANE_CLASS::BUILDING), 15 * 2 * 4);
}

TEST_F(Boosts, OptionsAgainstKindsOfTargets) {
    // A submarine counts as a ship here, so 1.5 applies, and in a fight between players the 2 is
    // multiplied on top. With -1 for the plane, no ship option applies.
    tables.Add<AirplaneInfo>(5).bIsSubmarine = true;
    AddOption(Opt::ADDHIT_SHIP, 1.5f);
    AddOption(Opt::ADDHIT_PVP, 2);
    EXPECT_EQ(CalcItemSubOptAttackBuff(pc.dicEquipped, 5, true), 3);
    EXPECT_EQ(CalcItemSubOptAttackBuff(pc.dicEquipped, 5, false), 1.5f);
    EXPECT_EQ(CalcItemSubOptAttackBuff(pc.dicEquipped, -1, false), 1);
    pc.dicEquipped->GetEquipSlot(Pos::RING)->equippedItem->AddSubOpt(Int(Opt::ADDHIT_PVP), 1);
    // The option is now worn twice, and 2 + 2 exceeds the upper bound of 2: this sum is not held
    // to it.
    EXPECT_EQ(CalcItemSubOptSumValue(pc.dicEquipped, Opt::ADDHIT_PVP), 4); // beyond its bounds
}

TEST_F(Boosts, SingleBoostsAndMedals) {
    auto& item = *tables.Edit<ItemInfo>(1);
    item.fEffect_EXP = item.fEffect_DropProbability = 1.5f;
    AddOption(Opt::EXP_BUFF, 2);
    AddOption(Opt::DROP_BUFF, 2);
    // Both have an item effect of 1.5 and an option of 2, but experience leaves the option out
    // while drops multiply: 1.5 * 2 = 3.
    EXPECT_EQ(CalcItemExpBoost(pc), 1.5f); // without the option
    EXPECT_EQ(CalcItemDropBoost(pc), 3);

    // The ring's effect of 1.5 is not counted here; a medal with the same item row is.
    EXPECT_EQ(GetItemDropEffect(pc.dicEquipped), 1);
    auto medal = Make<_MedalItemInfo>();
    medal->nInfoIdx = 1;
    pc.dicEquipped->Add(Pos::MEDAL, medal);
    EXPECT_EQ(GetItemDropEffect(pc.dicEquipped), 1.5f);
    Things things;
    things[Pos::MEDAL] = medal;
    EXPECT_EQ(GetEquippedItem<_MedalItemInfo>(things, Pos::MEDAL), medal);
    // The type asked for matters: the medal in the slot is not handed out as a _BaseItemInfo.
    EXPECT_FALSE(GetEquippedItem<_BaseItemInfo>(things, Pos::MEDAL));
}
