/*
 * Checks the powers, chances and bonuses that ItemCalc_VDL works out, against sums small enough to
 * do by hand. The fixture puts a few rows into a fresh InfozMgr, the one instance that the
 * formulas share, and the tests then build items and, where a formula asks for a whole hero, wear
 * them in an _EquippedItem. Rows and GlobalValue numbers have to be set before the formula that
 * needs them is called. A missing row is expected to yield 0 or to leave the result unchanged, not
 * to stop the call.
 */
#include "formulas/item_calc_vdl.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/progress.h"
#include "tables/skills.h"
#include <gtest/gtest.h>

using namespace InfozLib;
using namespace _MissionLib;
using namespace _MissionLib::ItemCalc_VDL;
using Opt = IDX_ITEMSUBOPT;
using Pos = ITEM_EQUIPPOS;

class Powers : public testing::Test {
protected:
    static constexpr int32_t nHelmet = 13, nSword = 11;

    Powers() {
        // Levels 3 and 4 have no row, so a test can ask for a missing one. nBaseValue multiplies
        // the weight of a main option, while nOptValue is what a further option adds: at quality 5
        // the helmet has 1.5 * 5 = 7.5 from the first and 7 from the second.
        for (auto [nLevel, nBase, nOpt] : {std::tuple(0, 1, 0), {1, 1, 2}, {2, 3, 4}, {5, 5, 7}}) {
            auto& level = tables.Add<ItemQualityValueInfo>(nLevel);
            level.nBaseValue = nBase;
            level.nOptValue = nOpt;
        }
        AddKind(nHelmet, "VD-01-13", Opt::VDLOPT_HP, 1.5f);
        AddKind(nSword, "VD-00-11", Opt::VDLOPT_ATK, 100);
        tables.Add<ItemSubOptInfo>(Int(Opt::VDLOPT_CTK));
        tables.Add<ItemGradeInfo>(1).fGradeWeight = 1;
        GlobalValue::fVDLAttackDivideValue = 4;
        GlobalValue::fPaladinHpWeight = 1.5f;
    }
    ~Powers() override { InfozMgr::SetInstance(nullptr); }
    void AddKind(int32_t nIdx, const char* szType, Opt option, float fWeight) {
        // The item and its weights share nIdx, which is also the last part of szType, so a lookup
        // by either number ends at the same row.
        tables.Add<ItemInfo>(nIdx).szItemType = szType;
        tables.Add<ItemSubOptInfo>(Int(option));
        auto& type = tables.Add<ItemTypeWeightInfo>(nIdx);
        type.nMainOptIdx = Int(option);
        type.fMainOptWeight = fWeight;
    }
    static Ptr<_ItemInfo> Item(int32_t nInfoIdx, int32_t nQuality) {
        auto item = Make<_ItemInfo>();
        // Init() comes first, so that it cannot overwrite the fields set below. The grade stays as
        // Init() leaves it, and the expected powers need it to be 1, the only grade with a row.
        item->Init();
        item->nInfoIdx = nInfoIdx;
        item->nQuality = nQuality;
        item->nCnt = 1;
        return item;
    }
    static InfozMgr& Empty() {
        InfozMgr::SetInstance(nullptr);
        return InfozMgr::Instance();
    }
    // Initialised before the constructor's body runs, which already adds rows through this
    // reference.
    InfozMgr& tables = Empty();
    Ptr<_EquippedItem> equipped = Make<_EquippedItem>();
};

TEST_F(Powers, OfAnItem) {
    auto helmet = Item(nHelmet, 5);
    EXPECT_EQ(GetItemPower(helmet, 2, 1), 4 + 4 + 2); // 3.75, 4.5 and 1.5, each rounded to the even neighbour
    EXPECT_EQ(GetItemPurePower(helmet), 8);
    helmet->AddSubOpt(Int(Opt::VDLOPT_CTK), 99); // its own number counts for nothing
    helmet->AddSubOpt(12345, 99);
    // The new option adds 7, the nOptValue of quality 5, and 2, that of level 1. Upgrade level 2
    // adds nothing for it, and option 12345 has no row and so no effect.
    EXPECT_EQ(GetItemPower(helmet, 2, 1), 10 + 7 + 2);
    EXPECT_EQ(GetItemPurePower(helmet), 8 + 7);
    EXPECT_EQ(GetItemPower(helmet, 3, 1), 0); // no such level
    helmet->nGrade = 9;
    EXPECT_EQ(GetItemPurePower(helmet), 7); // an unknown grade costs the main option only
    EXPECT_EQ(GetItemPurePower(nullptr), 0);
}

TEST_F(Powers, OfAHero) {
    OptPowerz powerz;
    EXPECT_TRUE(TryGetOptPowerz(equipped, powerz));
    EXPECT_TRUE(powerz.empty());
    EXPECT_FLOAT_EQ(GetCriticalPercent(equipped), 0.05f);

    auto sword = Item(nSword, 5), helmet = Item(nHelmet, 5);
    sword->AddSubOpt(Int(Opt::VDLOPT_CTK), 0);
    equipped->Add(Pos::WEAPON01, sword);
    equipped->Add(Pos::HELMET, helmet);
    // The upgrade belongs to the slot and not to the item in it. With 2 here the helmet gives 4 +
    // 4 + 2 again, the 10 expected below.
    equipped->slotHelmet()->nUpgrade = 2;
    EXPECT_EQ(GetAtk(equipped), (250 + 100 + 100) / 4); // 112.5
    EXPECT_EQ(GetMaxHP(equipped), 10);
    auto hero = Make<_PlaneItemInfo>();
    // Of the two numbers tried, 42 is the one that gets fPaladinHpWeight: 10 * 1.5 = 15.
    hero->nInfoIdx = 42;
    equipped->Add(Pos::AIRPLANE, hero);
    EXPECT_EQ(GetMaxHP(equipped), 15);
    hero->nInfoIdx = 99;
    EXPECT_EQ(GetMaxHP(equipped), 10);

    EXPECT_FLOAT_EQ(GetCriticalPercent(equipped), 0.0615f);
    helmet->AddSubOpt(Int(Opt::VDLOPT_CTK), 0);
    EXPECT_FLOAT_EQ(GetCriticalPercent(equipped), 0.0615f); // two are no better than one
    // The four calls below use up these rolls in order. A roll counts in ten-thousandths and may
    // equal the chance: 0.0615 lets 615 through and stops 616. For the power range, 0 takes
    // nothing off and 1000 takes off the full 10 percent.
    Dice::Battle().Answer({615, 616, 0, 1000});
    EXPECT_TRUE(CheckCritical(equipped));
    EXPECT_FALSE(CheckCritical(equipped));
    EXPECT_EQ(ApplyRandPowerRange(1000, 10), 1000);
    EXPECT_EQ(ApplyRandPowerRange(1000, 10), 900);
}

TEST_F(Powers, OfOptionsThatTurnABlow) {
    // With both ends equal the base of the critical weight can only be 10 percent, whatever is
    // rolled.
    GlobalValue::nCriticalBaseMin = GlobalValue::nCriticalBaseMax = 10;
    struct {
        Opt option;
        float (*chance)(const Ptr<_EquippedItem>&);
        float fWithout, fWith;
    } cases[] = {
        {Opt::VDLOPT_AVOID, [](auto& worn) { return GetAvoidPercent(worn); }, 0.1f, 0.112f},
        {Opt::VDLOPT_ANTI_CRITICAL, GetAntiCriticalPercent, 0.05f, 0.0615f},
        {Opt::VDLOPT_UP_CTK, [](auto& worn) { return GetCriticalWeight(worn); }, 0.1f, 0.112f},
    };
    auto helmet = Item(nHelmet, 5);
    equipped->Add(Pos::HELMET, helmet);
    // The helmet keeps the options of earlier rounds, so each fWithout also shows that those leave
    // this chance alone.
    for (auto& c : cases) {
        tables.Add<ItemSubOptInfo>(Int(c.option));
        EXPECT_FLOAT_EQ(c.chance(equipped), c.fWithout) << Int(c.option);
        helmet->AddSubOpt(Int(c.option), 0);
        EXPECT_FLOAT_EQ(c.chance(equipped), c.fWith) << Int(c.option);
    }
}

TEST_F(Powers, OfSkillsAndMercenaries) {
    // Skill 60 finds its weight through row 8, and level 2 has the base value 3: 2.5 * 3 = 7.5,
    // rounded to the even 8. Skill 61 has no row and gives 0.
    tables.Add<SkillWeightInfo>(8).fAtkWeight = 2.5f;
    tables.Add<SkillInfo>(60).nSkillWeightIdx = 8;
    EXPECT_EQ(GetGuardianAtk(60, 2), 8); // 7.5
    EXPECT_EQ(GetGuardianAtk(61, 2), 0);

    // The bonus texts differ on purpose: the first has no third part, and the last has one that is
    // not a number.
    for (auto [nIdx, szBonus] : {std::pair(1, "1.2,1.1"), {2, "1,1,1.5"}, {3, "2,2,many"}}) {
        auto& info = tables.Add<MercenaryInfo>(nIdx);
        info.fGhemeBonus = 1.5f;
        info.fAtkWeight = 2;
        info.szDungeonRewardBonus = szBonus;
    }
    EXPECT_EQ(CalcGhemBonus(equipped), 1);
    for (auto [pos, nIdx] : {std::pair(Pos::MERCENARY1, 1), {Pos::MERCENARY2, 2}, {Pos::MERCENARY3, 3}}) {
        auto mercenary = Make<_MercenaryItemInfo>();
        mercenary->Init();
        mercenary->nInfoIdx = nIdx;
        mercenary->nLevel = 5;
        equipped->Add(pos, mercenary);
        EXPECT_EQ(GetMercenaryPower(mercenary), 10);
    }
    // The bonuses multiply: 1.5 * 1.5 * 1.5.
    EXPECT_FLOAT_EQ(CalcGhemBonus(equipped), 3.375f);
    // The number picks a part of each text, counted from 1: 1.2 * 1 * 2 = 2.4. At 3 only the
    // second mercenary has a usable part, and 0 picks none.
    EXPECT_FLOAT_EQ(CalcDungeonRewardBonus(1, equipped), 2.4f);
    EXPECT_FLOAT_EQ(CalcDungeonRewardBonus(3, equipped), 1.5f); // those who say nothing about it change nothing
    EXPECT_FLOAT_EQ(CalcDungeonRewardBonus(0, equipped), 1);
}
