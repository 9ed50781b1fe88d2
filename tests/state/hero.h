// A player with a hero of the tables' own small world: two kinds of equipment, three levels, a few mercenaries.
#pragma once
#include "content.h"
#include "tables/airplanes.h"
#include "tables/skills.h"

// Builds a world small enough to work out by hand and listens to what the player sends. The
// constructor writes table rows and global values and points _::req at ears, which keeps packets
// in the order they come. A test then calls MakeHero for a dressed character, Add for things in
// the bag and Slot for the level that a place keeps, and asks ears.Count which messages went out.
class Hero : public Content {
protected:
    static constexpr int32_t nHelmet = 102, nWizardSword = 103, nMercenary = 100163;

    Hero() {
        for (int32_t n = 0; n <= 30; ++n) {
            auto& level = tables.Add<ItemQualityValueInfo>(n);
            // Levels 0 and 1 are both worth 10, and level 5 is worth 50; many expected sums rest
            // on this.
            level.nBaseValue = 10 * std::max(n, 1);
            level.nOptValue = n;
        }
        auto& grade = tables.Add<ItemGradeInfo>(1);
        grade.fGradeWeight = 1;
        grade.nOptCnt = 2;
        grade.nRandPercent = 10000;
        for (auto [nKind, nOption] : {std::pair(11, 42), {13, 41}}) {
            tables.Add<ItemSubOptInfo>(nOption);
            auto& kind = tables.Add<ItemTypeWeightInfo>(nKind);
            kind.nMainOptIdx = nOption;
            kind.fMainOptWeight = 1;
        }
        auto& helmet = tables.Add<ItemInfo>(nHelmet);
        helmet.szItemType = "VD-01-13";
        helmet.nItemEquipType = -1;
        tables.Add<ItemInfo>(nWizardSword) = *Infoz<ItemInfo>(nSword);
        // The copied row still carries nSword's number and needs its own. Equip type 2 then gives
        // it to class 2.
        tables.Edit<ItemInfo>(nWizardSword)->nIdx = nWizardSword;
        tables.Edit<ItemInfo>(nWizardSword)->nItemEquipType = 2;
        for (int32_t nHero : {41, 42, 43}) tables.Add<AirplaneInfo>(nHero).nClass = 128;
        // lMaxExp is the running sum of nDegreeExp: 50, 50 + 100 = 150, 150 + 50 = 200, 200 + 100
        // = 300.
        for (auto [nLevel, nDegree, lMax] : {std::tuple(1, 50, 50), {2, 100, 150}, {3, 50, 200}, {4, 100, 300}}) {
            auto& level = tables.Add<LevelInfo>(nLevel);
            level.nLevelNum = nLevel;
            level.nDegreeExp = nDegree;
            level.lMaxExp = lMax;
        }
        for (int32_t nIdx : {nMercenary, 100002, 100104}) {
            auto& mercenary = tables.Add<MercenaryInfo>(nIdx);
            mercenary.nSkillCnt = 3;
            mercenary.nSkillInfoIdx0 = mercenary.nSkillInfoIdx1 = mercenary.nSkillInfoIdx2 = 60;
            mercenary.fGhemeBonus = mercenary.fExpBonus = 1.5f;
            mercenary.fAtkWeight = 1;
        }

        GlobalValue::nMinNickNameLen = 4;
        GlobalValue::nMaxNickNameLen = 8;
        GlobalValue::nMercenarySlotFreeSec = 3600;
        // Only 101 and 102 become things; what stands between them has to be skipped.
        GlobalValue::szDefaultItem_Warrior = GlobalValue::szDefaultItem_Paladin = "101,-,,x,0,102";
        GlobalValue::szDefaultItem_Wizard = "103";
        GlobalValue::nDefaultMaterial_Upgrade = 20;
        GlobalValue::fVDLAttackDivideValue = 1;
        _::req = &ears;
    }

    // A failed ASSERT_EQ leaves this method but not the calling test. Clearing ears lets counts
    // start after the hero is made.
    void MakeHero(int32_t nClass = 0) {
        ASSERT_EQ(my.MakeNewLocalCharacter("Ada" + std::to_string(nClass), nClass), ERRCODE::SUCCESS);
        ears.heard.clear();
    }
    Ptr<_ItemInfo> Add(int32_t nInfoIdx, int32_t nQuality = 1) {
        Ptr<_ItemInfo> item;
        EXPECT_TRUE(my.AddItem(nInfoIdx, nQuality, 1, 1, {}, false, &item));
        return item;
    }
    Ptr<_VDLEquipSlot> Slot(ITEM_EQUIPPOS pos) { return my.pcinfo->GetEquipSlot(pos); }

    struct Ears : Service {
        void SendToLogic(Ptr<BasePacket> p) override { heard.push_back(p); }
        template <class T> int64_t Count() const {
            return std::ranges::count_if(heard, [](auto& p) { return As<T>(p.get()) != nullptr; });
        }
        std::vector<Ptr<BasePacket>> heard;
    } ears;
};
