// What a hero wears, and the slots it is worn in. Levels belong to the slots: what sits in one has the slot's level and
// falls back to the lowest when it leaves.
#pragma once
#include "equipment_getters.h"
#include "items.h"

namespace _Preset {

// Equipment: WEAPON01 to HEALSTONE.
RECORD(_VDLEquipSlot) {
    GAP(1); // 0, 2 and 4 are the worn item's
    int64_t FIELD(nPilotIdx, "pi");
    GAP(1);
    ITEM_EQUIPPOS FIELD(nEquipPos, "ep");
    GAP(1);
    int64_t FIELD(nRegUnixTimeStamp, "rt");
    int64_t FIELD(nExpireTimeEpoch, "et");
    int32_t FIELDS(nUpgrade, nBuildUp);
    Ptr<_ItemInfo> FIELD(equippedItem);
    int32_t FIELD(nPromotion);

    static Ptr<_VDLEquipSlot> Create();  // empty, at level 1
    bool Put(const Ptr<_BaseItemInfo>&); // false: no item
    void RemoveItem();

    bool isEquip() const { return bool(equippedItem); }
    bool bIsEmpty() const { return !equippedItem; }
    bool isOK() const { return equippedItem && equippedItem->isOK(); }
    int64_t nDBIdx() const { return equippedItem ? equippedItem->nDBIdx : -1; }
    int32_t nInfoIdx() const { return equippedItem ? equippedItem->nInfoIdx : -1; }
    ITEM_STATE nState() const { return equippedItem ? equippedItem->nState : ITEM_STATE::ERROR; }
    int32_t nCnt() const { return equippedItem ? equippedItem->nCnt : -1; }
    bool bIsNeedBuildUp() const { return nUpgrade / 10 != nBuildUp / 10; } // before the next ten levels
};

// Skills: SKILL1 to SKILL4, and the guardian.
RECORD(_VDLSkillSlot) {
    GAP(1);
    int64_t FIELD(nPilotIdx, "pi");
    GAP(1);
    ITEM_EQUIPPOS FIELD(nEquipPos, "ep");
    GAP(1);
    int64_t FIELD(nRegUnixTimeStamp, "rt");
    int64_t FIELD(nExpireTimeEpoch, "et");
    int32_t FIELD(nUpgrade);
    Ptr<_SkillItemInfo> FIELD(equippedSkill);
    int32_t FIELD(nPromotion);

    static Ptr<_VDLSkillSlot> Create();
    bool Put(const Ptr<_BaseItemInfo>&); // false: no skill
    void RemoveSkill();
    void SetUpgrade(int32_t nTheUpgrade); // of the slot and what is in it
    void IncUpgrade(int32_t nTheCnt) { SetUpgrade(nUpgrade + nTheCnt); }

    bool isEquip() const { return bool(equippedSkill); }
    bool bIsEmpty() const { return !equippedSkill; }
    bool isOK() const { return equippedSkill && equippedSkill->isOK(); }
    int64_t nDBIdx() const { return equippedSkill ? equippedSkill->nDBIdx : -1; }
    int32_t nInfoIdx() const { return equippedSkill ? equippedSkill->nInfoIdx : -1; }
    ITEM_STATE nState() const { return equippedSkill ? equippedSkill->nState : ITEM_STATE::ERROR; }
};

// Everything that one hero wears. It refers to the player's own things; a copy refers to the same things and slots.
RECORD(_EquippedItem, EquipmentGetters<_EquippedItem>) {
    Ptr<_PlaneItemInfo> FIELD(planeItem, "pl");                       // at AIRPLANE, and read at CHARACTER too
    Dict<ITEM_EQUIPPOS, Ptr<_ItemInfo>> FIELD(dicEquippedItem, "it"); // the older game's; the hero's are in slots
    Dict<ITEM_EQUIPPOS, Ptr<_SkillItemInfo>> FIELD(dicEquippedSkill, "sk");
    Ptr<_TacticianItemInfo> FIELD(tacticianItem, "ta");
    Ptr<_MedalItemInfo> FIELD(medalItem, "me");
    Ptr<_SkillItemInfo> FIELD(fleetSkill, "fs");
    Dict<int32_t, Ptr<_ItemSetInfo>> FIELD(dicItemSetInfo, "is"); // by set
    Dict<ITEM_EQUIPPOS, Ptr<_MercenaryItemInfo>> FIELD(dicEquippedMercenary, "mc");
    Dict<ITEM_EQUIPPOS, Ptr<_VDLEquipSlot>> FIELD(dicEquipItemSlot, "sl");
    Dict<ITEM_EQUIPPOS, Ptr<_VDLSkillSlot>> FIELD(dicSkillSlot);

    // Puts a thing where it is worn. False: it can't be worn there. First remove what is.
    bool Add(ITEM_EQUIPPOS, const Ptr<_BaseItemInfo>&);
    void Remove(ITEM_EQUIPPOS);
    void Clear(); // the slots stay, with their levels

    // The slots of the hero are made when they are first asked for. Null: there is no slot at this position.
    Ptr<_VDLEquipSlot> GetEquipSlot(ITEM_EQUIPPOS);
    Ptr<_VDLSkillSlot> GetSkillSlot(ITEM_EQUIPPOS);
    void InitEquipSlot(); // new ones, empty and at level 1
    void InitSkillSlot();

    Ptr<Record> Item(ITEM_EQUIPPOS) const;           // a slot, or what is worn outside of slots
    Ptr<_BaseItemInfo> GetWorn(ITEM_EQUIPPOS) const; // what is worn, in a slot or not
    bool ContainsKey(ITEM_EQUIPPOS nThePos) const { return bool(Item(nThePos)); }
    template <class T> Ptr<T> GetEquippedItem(ITEM_EQUIPPOS nThePos) const { // if it is a T and usable
        auto item = Cast<T>(Item(nThePos));
        return item && item->isOK() ? item : nullptr;
    }
    bool IsEquippedItem(int32_t nTheInfoIdx) const; // in a slot of the hero
    List<Ptr<_BaseItemInfo>> ToList() const;
};
}
