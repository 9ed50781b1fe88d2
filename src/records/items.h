// What a player owns: equipment and things in stacks, the hero, skills, mercenaries. One record is one thing: the
// store, the slot it is worn in and the save all hold the same.
#pragma once
#include "core/enums.h"
#include "core/record.h"

namespace _Preset {

RECORD(_BaseItemInfo) {
    int64_t FIELD(nDBIdx, "di"); // its number among all that the player owns
    int64_t FIELD(nPilotIdx, "pi");
    int32_t FIELD(nInfoIdx, "ii"); // its table row
    ITEM_EQUIPPOS FIELD(nEquipPos, "ep");
    ITEM_STATE FIELD(nState, "st");
    int64_t FIELD(nRegUnixTimeStamp, "rt");
    int64_t FIELD(nExpireTimeEpoch, "et"); // 0: never

    // The values of a fresh one. Records that are read never get them: what a save lacks stays zero.
    virtual void Init();

    virtual bool isOK() const; // usable
    bool isEquipped() const;   // money and points never are
    bool isPeriod() const { return nExpireTimeEpoch != 0; }
    int64_t nRemainExpireSec() const;

    const char* strType() const; // the kind, in a word
    bool isPlane() const;
    bool isItem() const;
    bool isSkill() const;
    bool isTactician() const;
    bool isMedal() const;
    bool isMercenary() const;
    bool isGhem() const;
    bool isCash() const;
    bool isSkillPoint() const;
    bool isTechPoint() const;
    std::string ToString() const;
};

// A random option of an item, or a bonus of an item set.
RECORD(_ItemSubOpt) {
    int32_t FIELD(nOptIdx, "oi"); // -1: this step of the set has no bonus
    int32_t FIELD(nOptVal, "ov"); // its level

    _ItemSubOpt() = default;
    _ItemSubOpt(int32_t nTheOptIdx, int32_t nTheOptVal) : nOptIdx(nTheOptIdx), nOptVal(nTheOptVal) {}
    int32_t nOptUpgrade() const { return nOptVal; }
};

// Equipment, or a stack of equal things.
RECORD(_ItemInfo, _BaseItemInfo) {
    int32_t FIELD(nUpgrade, "up"); // in a slot of the hero, this and the next are the slot's
    int32_t FIELD(nBuildUp, "bu");
    List<Ptr<_ItemSubOpt>> FIELD(SubOptz, "so");
    int32_t FIELD(nCnt, "cn");
    int64_t FIELD(nEquippedPlaneDBIdx, "epi"); // the hero who wears it
    int32_t FIELD(nQuality, "qt");
    int32_t FIELD(nGrade, "grd");

    void Init() override;
    bool isOK() const override { return _BaseItemInfo::isOK() && nCnt > 0; }
    bool AddSubOpt(int32_t nTheOptIdx, int32_t nTheOptVal); // false: it has four already
    Ptr<_ItemInfo> Clone() const;                           // with sub-options of its own
};

RECORD(_PlaneRemodelSlot) { int32_t FIELD(nPlaneRemodelInfoIdx, "i"); };

// An airplane of the older game. Here: the hero.
RECORD(_PlaneItemInfo, _BaseItemInfo) {
    int32_t FIELD(nUpgrade, "up");
    Dict<int32_t, Ptr<_PlaneRemodelSlot>> FIELD(PlaneRemodelSlotz, "re");
    int32_t FIELD(nSkillInfoIdx0, "si0"); // the skills worn in SKILL1 to SKILL4
    int32_t FIELD(nSkillInfoIdx1, "si1");
    int32_t FIELD(nSkillInfoIdx2, "si2");
    int32_t FIELD(nSkillInfoIdx3, "si3");

    void Init() override;
    Ptr<_PlaneItemInfo> Clone() const; // with remodel slots of its own
};

// A learned skill, or the guardian.
RECORD(_SkillItemInfo, _BaseItemInfo) {
    int32_t FIELD(nExp, "xp");
    int32_t FIELD(nUpgrade, "up"); // in a slot of the hero: the slot's

    void Init() override;
    Ptr<_SkillItemInfo> LooseCopy() const; // worn nowhere, and without its times
};

RECORD(_MercenaryItemInfo, _BaseItemInfo) {
    int32_t FIELD(nUpgrade, "up"); // stars; 0: only pieces of this one so far
    int64_t FIELD(nExp, "xp");
    List<int32_t> FIELD(nSkillUpgradez, "su"); // the level of each skill
    int32_t FIELD(nPieceCnt, "pe");
    int32_t FIELD(nLevel, "lv");
    int32_t FIELD(nNowHP, "nowhp");
    int32_t FIELD(nNowDef, "nowdef");
    int32_t FIELD(nMaxHp, "maxhp");
    int32_t FIELD(nMaxDef, "maxdef");
    int32_t FIELD(nSkillSlotBuyCnt, "sbc");
    int64_t nDieTick = 0; // not stored

    void Init() override;
    bool isDie() const { return nNowHP < 1; }
};

// Commanders and medals of the older game.
RECORD(_TacticianItemInfo, _BaseItemInfo) {
    int32_t FIELD(nUpgrade, "up");

    void Init() override;
};
RECORD(_MedalItemInfo, _BaseItemInfo){};

// Amounts of money and points, as lists of goods show them among the things.
RECORD(_CashItemInfo, _BaseItemInfo) { int32_t FIELD(nCash); };
RECORD(_GhemInfo, _BaseItemInfo) { int32_t FIELD(nGhem); };
RECORD(_PointItemInfo, _BaseItemInfo) {
    int32_t FIELD(nCnt);
    POST_TYPE FIELD(nPointType); // SKILLPOINT or TECHPOINT
};

// A mixed list as messages carry it: each kind in a list of its own, so that every record keeps its class.
RECORD(_List_ItemBase) {
    List<Ptr<_PlaneItemInfo>> FIELD(listPlaneItemInfo);
    List<Ptr<_ItemInfo>> FIELD(listItemInfo);
    List<Ptr<_SkillItemInfo>> FIELD(listSkillItemInfo);
    List<Ptr<_TacticianItemInfo>> FIELD(listTacticianInfo);
    List<Ptr<_GhemInfo>> FIELD(listGhemInfo);
    List<Ptr<_MedalItemInfo>> FIELD(listMedalInfo);
    List<Ptr<_CashItemInfo>> FIELD(listCashInfo);
    List<Ptr<_PointItemInfo>> FIELD(listPointInfo);
    List<Ptr<_MercenaryItemInfo>> FIELD(listMercenaryInfo);

    _List_ItemBase() = default;
    explicit _List_ItemBase(const List<Ptr<_BaseItemInfo>>& items);
    void Add(const Ptr<_BaseItemInfo>&); // what is none of these kinds stays out
    void Distinct();                     // keeps each record once
    int32_t Count() const;
    List<Ptr<_BaseItemInfo>> ToList() const;       // in the order of the lists above
    Ptr<_BaseItemInfo> Item(int32_t nTheAt) const; // of that order; throws std::out_of_range
};

// An effect that a player is under for a time.
RECORD(_ItemEffect) {
    int32_t FIELD(nEffectIdx, "ei");
    int64_t FIELD(nExpireEpoch, "ee");
};

// What is worn of an item set, and the bonuses that it gives: each further piece unlocks one.
RECORD(_ItemSetInfo) {
    int32_t FIELD(nSetIdx, "si");
    List<int32_t> FIELD(equippedSetItemInfoIdxz, "cn");
    List<Ptr<_ItemSubOpt>> FIELD(SubOptz, "oz");

    int32_t nSetCnt() const { return int32_t(equippedSetItemInfoIdxz.size()); }
    bool IsEquippedItem(int32_t nTheInfoIdx) const { return equippedSetItemInfoIdxz.contains(nTheInfoIdx); }
};

RECORD(_ItemSellResult) {
    Ptr<_ItemInfo> FIELD(itemInfo);
    int32_t FIELD(nGhem);
    ERRCODE FIELD(nErrCode);
};

// Log entries of the older game's servers.
RECORD(_ItemLog) {
    Text FIELD(szLogType);
    int64_t FIELD(nLogGroupIdx);
    Text FIELD(szLogin_id);
    int64_t FIELD(nPilotIdx);
    Text FIELD(szLogin_id2);
    int64_t FIELDS(nPilotIdx2, nItemDBIdx);
    Text FIELDS(szBeforeInfo, szAfterInfo, szEtcInfo, szErrCode);
    int64_t FIELDS(nGhem, nCash);
    Text FIELD(szGroupType);
    int32_t FIELD(nItemDBType);

    static int64_t MakeLogGroupIdx(); // shared by the entries of one operation
};
RECORD(_ShopLog) {
    int64_t FIELD(nDBIdx);
    Text FIELDS(szLogin_id, szPilotName);
    int64_t FIELD(nPilotIdx);
    Text FIELD(szLogType);
    int32_t FIELDS(nShopListIdx, nShopItemIdx, nPriceType, nPrice, nResult);
};
}
