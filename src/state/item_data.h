// What a player owns, as screens and rules ask about it: a record, and what the tables say of it. These are views. They
// cost next to nothing to make, keep nothing, and always show how the record is now.
#pragma once
#include "locator.h"
#include "records/items.h"
#include <memory>
#include <vector>

namespace _Preset {
struct _EventRewardInfo;
struct _VDLSkillSlot;
}
namespace InfozLib {
struct AirplaneInfo;
struct ItemGradeInfo;
struct ItemInfo;
struct MercenaryInfo;
struct MovieAdRewardInfo;
struct ShopListInfo;
struct SkillInfo;
struct SkillUpgrade;
struct TacticianUpgrade;
}

namespace Link {

class BaseItemData {
public:
    virtual ~BaseItemData() = default;
    static std::unique_ptr<BaseItemData> Convert(const Ptr<_BaseItemInfo>&);     // as what it is; null for other things
    static std::unique_ptr<BaseItemData> Convert(const InfozLib::ShopListInfo*); // what an offer of the shop sells

    Ptr<_BaseItemInfo> itemBase; // null: nothing
    explicit operator bool() const { return bool(itemBase); }
    int64_t nDBIdx() const { return itemBase ? itemBase->nDBIdx : -1; }
    int32_t nInfoIdx() const { return itemBase ? itemBase->nInfoIdx : -1; }
    ITEM_EQUIPPOS nEquipPos() const { return itemBase ? itemBase->nEquipPos : ITEM_EQUIPPOS::NOT_EQUIPPED; }
    ITEM_STATE nState() const { return itemBase ? itemBase->nState : ITEM_STATE::ERROR; }
    bool isOk() const { return itemBase && itemBase->isOK(); }
    bool isEquipped() const { return itemBase && itemBase->isEquipped(); }
    bool isItem() const { return itemBase && itemBase->isItem(); }
    bool isPlane() const { return itemBase && itemBase->isPlane(); }
    bool isGhem() const { return itemBase && itemBase->isGhem(); }
    bool isSkill() const { return itemBase && itemBase->isSkill(); }
    bool isTactician() const { return itemBase && itemBase->isTactician(); }
    bool isMedal() const { return itemBase && itemBase->isMedal(); }
    bool isMercenary() const { return itemBase && itemBase->isMercenary(); }
    const char* strType() const { return itemBase ? itemBase->strType() : "unknown"; }
    bool isUserShopRegisted() const; // on sale in the player's own shop

    const Text& szName() const;
    const Text& szDesc() const;
    std::string szOneLineName() const;
    virtual const Text& szIconName() const;

protected:
    explicit BaseItemData(Ptr<_BaseItemInfo> p) : itemBase(std::move(p)) {}
    int32_t m_nNameIdx = -1, m_nDescIdx = -1; // rows of "StringInfo"
};

// Equipment, materials, stacks.
class ItemData : public BaseItemData {
public:
    explicit ItemData(Ptr<_ItemInfo> = {});
    // Things that nobody owns, to show them. Money looks like an item, too.
    static ItemData Create(int32_t nTheInfoIdx, int32_t nTheCnt);
    static ItemData Create(const _EventRewardInfo&);
    static ItemData Create(const InfozLib::MovieAdRewardInfo&);
    static ItemData Create(const InfozLib::ShopListInfo&);
    void Update(const InfozLib::ItemInfo&); // shows that item instead, as good as this one but without options

    Ptr<_ItemInfo> itemInfo;
    const InfozLib::ItemInfo* infoItem; // null: unknown to the tables
    const InfozLib::ItemGradeInfo* infoItemGrade() const;

    int32_t nCnt() const { return itemInfo ? itemInfo->nCnt : 0; }
    int32_t nQuality() const { return itemInfo ? std::max(itemInfo->nQuality, 1) : 1; }
    int32_t GetVDLQuality() const { return itemInfo ? itemInfo->nQuality : 0; } // 0 for what has none
    int32_t nGrade() const { return itemInfo ? itemInfo->nGrade : 0; }
    int32_t nBuildUp() const { return itemInfo ? itemInfo->nBuildUp : 0; }
    int32_t nUpgrade() const; // of what is worn: the slot's

    const Text& szItemType() const;
    const Text& szIconName() const override;
    const Text& szGradeName() const;
    const Text& szBorderFileName() const;
    bool bIsLegendEffectOn() const;
    std::string szClassName() const; // "Paladin's armour (Rare)"
    bool isEquipItem() const;
    bool isWeaponItem() const;
    bool isArmorItem() const;
    bool isMaterialItem() const;
    bool isSpecialItem() const;
    bool CheckEquipClass(VDL_CHARACTER_CLASS) const;
    bool CheckEquipPos(ITEM_EQUIPPOS) const;
    bool bIsEquipAble() const; // by the player's hero

    // What it adds to a hero: in the slot of its kind, with that slot's level, and by itself.
    int32_t GetVDLPower() const;
    int32_t GetVDLNextUpgradePower() const;
    int32_t GetVDLPurePower() const;
    int32_t DiffEquippedItemPower() const; // to what the player wears; 0 if that is nothing
    int32_t GetForgingMaterialCnt() const { return GetVDLPurePower(); }
    int32_t GetDisassembleMaterialCnt() const;
    int32_t GetItemStatValue() const; // the older game's
    bool IsNoti() const;              // its level is below the player's

    struct Option {
        Text szName;
        int32_t nValue = 0;
    };
    bool TryGetMainOption(Option&) const;
    int32_t GetVDLNextUpgradeMainOption() const;
    size_t GetOptionCnt() const { return itemInfo ? itemInfo->SubOptz.size() : 0; }
    bool TryGetOption(size_t i, Option&) const;
    void SetRandomOption(); // as many as its grade allows, each another one

private:
    int32_t SlotPower(int32_t nThePlusUpgrade) const;
    int32_t MainOptionAt(int32_t nTheUpgrade) const; // -1: the tables lack something
};

// Skills of the hero and of mercenaries, and the guardian.
class SkillData : public BaseItemData {
public:
    explicit SkillData(Ptr<_SkillItemInfo> = {});
    static SkillData Create(int32_t nTheInfoIdx); // to show it: nobody has learned it

    Ptr<_SkillItemInfo> skillInfo;
    const InfozLib::SkillInfo* infoSkill;
    bool bIsMercenarySkill = false;

    bool bIsGuardian() const;
    int32_t nUpgrade() const; // of the guardian: the player's
    const InfozLib::SkillUpgrade* infoSkillUpgrade() const;
    int32_t nCoolTimeSec() const;
    int32_t nNeedUpgradeItemCnt() const; // for the next level
    const Text& szIconName() const override;
    bool bIsOpen() const;           // by the stage and the promotion of the player
    bool bIsOpen4Mercenary() const; // the mercenary has a slot for it
    bool bIsUnlock() const { return skillInfo && skillInfo->nUpgrade > 0; }
    int32_t nUnlockCashPirce() const;
    SKILL_STATE nSkillOpenState() const;
    int32_t GetPower() const;
    int32_t GetNextUpgradePower() const;
    ITEM_EQUIPPOS GetSkillSlotPos() const; // UNKNOWN: none
    Ptr<_VDLSkillSlot> GetSkillSlot() const;
};

// The hero; in the older game an airplane.
class PlaneData : public BaseItemData {
public:
    explicit PlaneData(Ptr<_PlaneItemInfo> = {});

    Ptr<_PlaneItemInfo> planeInfo;
    const InfozLib::AirplaneInfo* infoAirplane;
};

class MedalData : public BaseItemData {
public:
    explicit MedalData(Ptr<_MedalItemInfo> = {});

    Ptr<_MedalItemInfo> medalInfo;
    const InfozLib::ItemInfo* infoMedal;
};

class TacticianData : public BaseItemData {
public:
    explicit TacticianData(Ptr<_TacticianItemInfo> = {});

    Ptr<_TacticianItemInfo> tacticianInfo;
    const InfozLib::ItemInfo* infoTactician;
    const InfozLib::TacticianUpgrade* infoTacticianUpgrade;
};

// Mercenaries have levels, which experience and items give, stars, which pieces give, and skills, which ghem makes
// better. One without a star isn't there yet, only pieces of it.
class MercenaryData : public BaseItemData {
public:
    explicit MercenaryData(Ptr<_MercenaryItemInfo> = {});
    static MercenaryData Create(int32_t nTheInfoIdx); // to show it: nobody has it

    Ptr<_MercenaryItemInfo> mercenaryInfo;
    const InfozLib::MercenaryInfo* infoMercenary;
    const InfozLib::AirplaneInfo* infoAirplane;
    const Text& szIconName() const override;

    int64_t nExp() const { return mercenaryInfo ? mercenaryInfo->nExp : 0; }
    int32_t nLevel() const { return mercenaryInfo ? mercenaryInfo->nLevel : 0; }
    int64_t nMaxExp() const;          // where the level ends
    bool AddExp(int32_t nThePlusExp); // true: one level more, whatever is left over
    bool SetLevel(int32_t nTheLevel, bool bIsTheBlockLevelDown);
    int32_t nNeedExpUpItemCnt() const { return nLevel() / 10 + 1; } // for the next level

    int32_t nStar() const { return mercenaryInfo ? mercenaryInfo->nUpgrade : 1; }
    int32_t nPieceCnt() const { return mercenaryInfo ? mercenaryInfo->nPieceCnt : 0; }
    int32_t nMaxPieceCnt() const; // that the next star takes; 0: no more
    bool IsOpen() const { return nStar() > 0; }
    bool GetNeedInfo4Upgrade(int32_t& nOutPieceCnt, int32_t& nOutLevel) const; // for the next star; false: no more
    bool IsUpgradeAble() const;

    struct Ability {
        int32_t nHP = 0, nAtk = 0, nDef = 0;
    };
    Ability GetNowAbility() const;
    Ability GetNextLevelAbility() const;
    Ability GetNextStarAbility() const;

    // Skills, by slot. The first slot is free, the others are bought. A record that joins the player gets a level for
    // each.
    void FillSkillLevelz();
    std::vector<SkillData> skillDataz() const;
    int32_t nSkillCnt() const;
    int32_t GetSkillSlotCnt() const;
    int32_t GetSkillLevel(int32_t nTheSlot) const;
    int32_t GetSkillLevelUpGhemPrice(int32_t nTheSlot) const;
    void SkillUpgrade(int32_t nTheSlot);
    int64_t SkillUpgradeInit();                  // all to level 1; returns what they had cost
    int32_t GetSkillSlotExtendCashPrice() const; // -1: all are open
    ERRCODE ReqSkillSlotExtend();                // the price is the caller's

    bool IsSkillUpgradeNoti() const;
    bool IsSkillUpgradeNoti(int32_t nTheSlot) const;
    bool IsLevelUpNoti() const;
    bool IsPromotionNoti() const { return false; } // stars have no red dot
    bool IsSkillSlotExtendNoti() const;
    bool IsNoti() const { return IsSkillUpgradeNoti() || IsLevelUpNoti() || IsSkillSlotExtendNoti(); }
};
}
