// The airplanes of the older game: what they are worth with what is mounted on them, and against whom.
#include "core/codes.h"
#include "core/numbers.h"
#include "core/text.h"
#include "item_calc_origin.h"
#include "records/hits.h"
#include "tables/airplanes.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/skills.h"

using namespace InfozLib;
using Opt = IDX_ITEMSUBOPT;

namespace _MissionLib::ItemCalc_Origin {

// -- Rows

template <class T> static const T* Row(int32_t nIdx, std::string_view szTheComplaint) {
    // The missing index goes into the complaint, and the null goes on to the caller, who has to
    // test for it.
    auto* row = Sheet<T>().Find(nIdx);
    if (!row) InfozMgr::Log(Format(szTheComplaint, nIdx));
    return row;
}
static const AirplaneInfo* InfoOf(const Ptr<_PlaneItemInfo>& plane) {
    return plane ? Row<AirplaneInfo>(plane->nInfoIdx, "Err AirplaneInfoz Idx : {0}") : nullptr;
}
// A null info passes through without a second complaint, so one gap in the tables is logged once.
static const ItemAirplaneWeightInfo* WeightsOf(const AirplaneInfo* info) {
    return info ? Row<After_ItemAirplaneWeightInfoz>(info->nClass, "Err ItemAirpaleWeightInfoz Idx : {0}") : nullptr;
}

// -- What is mounted

int32_t GetItemUpgradeValue(int32_t nTheUpgradeInfoIdx, int32_t nTheUpgrade) {
    // Levels below 1 are read as 1. With six entries the highest usable level is 5; anything
    // above, or an empty entry, is logged and gives 0.
    auto* levels = Row<After_ItemUpgradeInfoz>(nTheUpgradeInfoIdx, "Unknown UpgradeInfoIdx : {0}");
    if (!levels) return 0;
    auto nLevel = std::max(1, nTheUpgrade);
    bool bIsBeyond = nLevel >= std::ssize(levels->_data); // they count from 0
    auto level = bIsBeyond ? nullptr : levels->_data.get(nLevel);
    if (!level)
        InfozMgr::Log(bIsBeyond ? Format("Upgrade bigger then upgradeinfo count : {0}", nLevel)
                                : "after_itemUpgradeInfo[] except");
    return level ? level->nValue : 0;
}

// No item gives 0 silently, while an item whose row is missing is logged first.
int32_t GetItemUpgradeValue(const Ptr<_ItemInfo>& item) {
    auto* info = item ? Row<ItemInfo>(item->nInfoIdx, "GetInfozData<ItemInfoz> is null") : nullptr;
    return info ? GetItemUpgradeValue(info->nItemUpgradeInfoIdx, item->nUpgrade) : 0;
}

// How much an airplane makes of a mounted item.
static float Weight(const ItemAirplaneWeightInfo& weights, std::string_view szItemType, bool bIsBackGun) {
    using W = ItemAirplaneWeightInfo;
    // Ties each item type to its column. Back guns are not in it, because they share the type GUN
    // and only the flag tells them apart.
    static constexpr struct {
        std::string_view szItemType;
        float W::*column;
    } kColumns[] = {
        {ITEM_TYPE::GUN, &W::fGun4Mine},         {ITEM_TYPE::CANNON, &W::fCannon4Mine},
        {ITEM_TYPE::ROCKET, &W::fRocket4Mine},   {ITEM_TYPE::HEAVYCANNON, &W::fHeavyCannon4Mine},
        {ITEM_TYPE::MISSILE, &W::fMissile4Mine}, {ITEM_TYPE::AIRMINE, &W::fAirmine4Mine},
        {ITEM_TYPE::BOMB, &W::fBomb4Mine},       {ITEM_TYPE::TORPEDO, &W::fTorpedo4Mine},
        {ITEM_TYPE::ARMOR, &W::fArmor},          {ITEM_TYPE::PROPELLER, &W::fPropeller4Mine},
        {ITEM_TYPE::ENGINE, &W::fEngine4Mine},
    };
    // Has to come before the loop, which would find GUN and return the weight of the front gun.
    if (bIsBackGun && szItemType == ITEM_TYPE::GUN) return weights.fBackGun4Mine;
    for (auto& [type, column] : kColumns)
        if (type == szItemType) return weights.*column;
    // Types without a column, such as decals, weigh nothing and so add nothing to the airplane's
    // value.
    return 0;
}

// An airplane's own value with that of a mounted item.
static float Mounted(float fPlane, const ItemAirplaneWeightInfo* weights, const Ptr<_ItemInfo>& item,
                     bool bIsBackGun = false) {
    // The order of these tests matters. With nothing mounted the airplane's value stands even if
    // the weights are null; with an item but no weights or no item row, the whole result is 0, not
    // the airplane's part alone. Otherwise an airplane's 100 with an item of 40 at weight 0.5
    // makes 120.
    if (!item) return fPlane;
    auto* info = weights ? Row<ItemInfo>(item->nInfoIdx, "Err ItemInfoz Idx : {0}") : nullptr;
    if (!info) return 0;
    return fPlane + Weight(*weights, info->szItemType, bIsBackGun) * static_cast<float>(GetItemUpgradeValue(item));
}
// From 0 upwards this rounds halves up: 119.5 becomes 120 and 119.25 becomes 119.
static int32_t Nearest(float f) { return Trunc(f + 0.5f); }

// Values the item alone: the airplane's part is 0 and the weights are those of row 0, not of any
// airplane's class.
int32_t GetAttack4UI(const Ptr<_ItemInfo>& item) {
    return item ? Nearest(Mounted(0, Row<ItemAirplaneWeightInfo>(0, "Err AirplaneInfoz Idx : {0}"), item)) : 0;
}

// Shows a bare table row as an item of level 1 that lives only for this call. The row is looked up
// again by its nIdx, so it must be in the sheet under that number.
int32_t GetAttack4UI(const ItemInfo& info) {
    auto item = Make<_ItemInfo>();
    item->nInfoIdx = info.nIdx;
    item->nUpgrade = 1;
    return GetAttack4UI(item);
}

// -- The airplane

Ptr<AirplaneRemodelInfo> GetPlaneRemodelStat(const _PlaneItemInfo& plane) {
    using R = AirplaneRemodelInfo;
    // These are multiplied over the slots and so have to start at 1. The bomb count is not among
    // them, because it is summed.
    constexpr float R::*kFactors[] = {&R::fPlusAttack, &R::fPlusDefense, &R::fPlusEngineTemp, &R::fPlusSpeed,
                                      &R::fPlusTurning};
    // An airplane without slots gives null, not a row of ones; callers must be ready for it, as
    // Remodel is.
    if (plane.PlaneRemodelSlotz.isNull()) return nullptr;
    auto all = Make<R>();
    for (auto factor : kFactors) (*all).*factor = 1;
    for (auto& [n, slot] : plane.PlaneRemodelSlotz) {
        if (!slot || slot->nPlaneRemodelInfoIdx < 2) continue; // not remodelled
        auto* row = Row<R>(slot->nPlaneRemodelInfoIdx, "unknown AirplaneRemodeInfoz idx : {0}");
        // A slot with an unknown row is passed over, and the others still count.
        if (!row) continue;
        // Slots build on each other: factors of 1.5 and 2 make 3.
        for (auto factor : kFactors) (*all).*factor *= row->*factor;
        all->nPlusBombCnt += row->nPlusBombCnt;
    }
    return all;
}

// Walks through all the slots again on each call, and reads a missing remodel as 1, which changes
// nothing.
static float Remodel(const _PlaneItemInfo& plane, float AirplaneRemodelInfo::*factor) {
    auto all = GetPlaneRemodelStat(plane);
    return all ? (*all).*factor : 1;
}

// The remodel's factor raises only the airplane's own life, before the armor is added. With 1000
// life, a weight of 1, a factor of 1.5 and 200 from the armor, the result is 1700.
int32_t GetMaxHP(const Ptr<_PlaneItemInfo>& plane, const Ptr<_ItemInfo>& armor, BATTLE_TYPE nTheBattleType) {
    auto* info = InfoOf(plane);
    auto* weights = WeightsOf(info);
    if (!weights) return 0;
    // In these battle types the airplane's life is weighed by a column of its own; the armor's
    // weight is the same in all of them.
    bool bVersus = nTheBattleType == BATTLE_TYPE::RVR || nTheBattleType == BATTLE_TYPE::PVP
                   || nTheBattleType == BATTLE_TYPE::FLEETWAR;
    auto fHP = (bVersus ? weights->fPlaneHP4PVPRVR : weights->fPlaneHP4Mine) * static_cast<float>(info->nHP);
    return Nearest(Mounted(fHP * Remodel(*plane, &AirplaneRemodelInfo::fPlusDefense), weights, armor));
}

// The buff multiplies the life that has already been rounded, armor included, and then the
// fraction is cut off.
int32_t GetMaxHP(const Ptr<_EquippedItem>& equipped, BATTLE_TYPE nTheBattleType) {
    if (!equipped) return 0;
    auto hp = GetMaxHP(equipped->equippedPlaneItem(), equipped->equippedArmor(), nTheBattleType);
    return Trunc(CalcItemSubOptValue(equipped, Opt::MAXHP_BUFF) * static_cast<float>(hp));
}

// Also hands back the rows it used. Info is null if the airplane or its row is missing, and then
// the result is 0. Weights are null without a weapon too, which is no error: the airplane's own
// attack remains.
int32_t GetAttack(const Ptr<_PlaneItemInfo>& plane, const Ptr<_ItemInfo>& weapon, bool bIsBackGun,
                  const AirplaneInfo*& pOutInfo, const ItemAirplaneWeightInfo*& pOutWeights) {
    // Both outputs are set before the first return, so callers may pass pointers that they have
    // not initialised.
    pOutInfo = InfoOf(plane);
    pOutWeights = weapon ? WeightsOf(pOutInfo) : nullptr;
    if (!pOutInfo) return 0;
    auto fAttack = static_cast<float>(pOutInfo->nAttack) * Remodel(*plane, &AirplaneRemodelInfo::fPlusAttack);
    return Nearest(Mounted(fAttack, pOutWeights, weapon, bIsBackGun));
}

int32_t GetAttack(const Ptr<_PlaneItemInfo>& plane, const Ptr<_ItemInfo>& weapon, bool bIsBackGun) {
    const AirplaneInfo* info;
    const ItemAirplaneWeightInfo* weights;
    return GetAttack(plane, weapon, bIsBackGun, info, weights);
}

// Shared by speed and turning: the airplane's own column times its remodel, plus the mounted item.
// The result keeps its fraction, unlike life and attack. Weights are looked up only if there is an
// item, so a bare airplane causes no complaint about them.
static float Flight(const Ptr<_PlaneItemInfo>& plane, int32_t AirplaneInfo::*own, float AirplaneRemodelInfo::*factor,
                    const Ptr<_ItemInfo>& item) {
    auto* info = InfoOf(plane);
    return info ? Mounted(static_cast<float>(info->*own) * Remodel(*plane, factor), item ? WeightsOf(info) : nullptr,
                          item)
                : 0;
}
float GetSpeed(const Ptr<_EquippedItem>& e) {
    return e ? Flight(e->equippedPlaneItem(), &AirplaneInfo::nSpeed, &AirplaneRemodelInfo::fPlusSpeed,
                      e->equippedEngine())
             : 0;
}
float GetTurning(const Ptr<_EquippedItem>& e) {
    return e ? Flight(e->equippedPlaneItem(), &AirplaneInfo::nTurning, &AirplaneRemodelInfo::fPlusTurning,
                      e->equippedProp())
             : 0;
}

// -- Against whom

std::string_view Equippos2ItemType(ITEM_EQUIPPOS nThePos) {
    using enum ITEM_EQUIPPOS;
    // Front and back guns all become GUN here, so whoever needs the difference must keep the
    // position or a flag beside the type.
    switch (nThePos) {
    case WEAPON_GUN:
    case WEAPON_BACKGUN1:
    case WEAPON_BACKGUN2: return ITEM_TYPE::GUN;
    case WEAPON_CANNON: return ITEM_TYPE::CANNON;
    case WEAPON_HEAVYCANNON: return ITEM_TYPE::HEAVYCANNON;
    case WEAPON_ROCKET: return ITEM_TYPE::ROCKET;
    case WEAPON_MISSILE: return ITEM_TYPE::MISSILE;
    case WEAPON_AIRMINE: return ITEM_TYPE::AIRMINE;
    case WEAPON_BOMB: return ITEM_TYPE::BOMB;
    case WEAPON_TORPEDO: return ITEM_TYPE::TORPEDO;
    case ARMOR: return ITEM_TYPE::ARMOR;
    case ENGINE: return ITEM_TYPE::ENGINE;
    case PROP: return ITEM_TYPE::PROPELLER;
    case DECAL1:
    case DECAL2:
    case DECAL3:
    case DECAL4: return ITEM_TYPE::DECAL;
    case TACTICIAN: return ITEM_TYPE::TACTICIAN;
    default: return "UNKNOWN";
    }
}

// Serves two kinds of rows that share these column names. Without a row the factor is 1. A class
// that is no building, vehicle or ship counts as a plane.
static float Against(const auto* row, int32_t nTheTargetClass) {
    return !row                                       ? 1
           : PLANE_CLASS::isBuilding(nTheTargetClass) ? row->fAttack2Building
           : PLANE_CLASS::isVehicle(nTheTargetClass)  ? row->fAttack2Vehicle
           : PLANE_CLASS::isShip(nTheTargetClass)     ? row->fAttack2Ship
                                                      : row->fAttack2Plane;
}
// Looks the row up by the attacker's class and the weapon's type together; the overload below
// takes the columns from the weights of the airplane itself.
float GetTargetWeight(int32_t nTheClass, std::string_view szTheItemType, int32_t nTheTargetClass) {
    return Against(Infoz<After_AttackWeightInfoz>(nTheClass, szTheItemType), nTheTargetClass);
}
float GetTargetWeight(const ItemAirplaneWeightInfo* weights, int32_t nTheTargetClass) {
    return Against(weights, nTheTargetClass);
}

// The first group that fits wins, so an airplane marked as both bomber and fighter counts as a
// bomber. Opt() means that no group fits.
static Opt OptAgainst(const AirplaneInfo& i) {
    if (i.bIsAWACSAttack || i.bIsAWACSHeal) return Opt::ADDHIT_CONTROL;
    if (i.bIsBomberDive || i.bIsBomberHeavy || i.bIsBomberTorpedo) return Opt::ADDHIT_BOMBER;
    if (i.bIsFighterAttack || i.bIsFighterSpeed) return Opt::ADDHIT_FIGHTER;
    if (i.bIsTransportShip || i.bIsBattleship || i.bIsSubmarine) return Opt::ADDHIT_SHIP;
    return i.bIsBuilding || i.bIsTank || i.bIsTurret ? Opt::ADDHIT_GROUND : Opt();
}

// Multiplies up to three factors: the general buff, the one against the target's group, and the
// one against players or the rest. The middle one is left out if the target has no row or no
// group. Factors of 1.5, 2 and 1 make 3.
float CalcItemSubOptAttackBuff(const Ptr<_EquippedItem>& equipped, int32_t nTheTargetInfoIdx, bool bIsTargetPlayer) {
    float f = CalcItemSubOptValue(equipped, Opt::ATTACK_BUFF);
    if (auto* target = Infoz<AirplaneInfo>(nTheTargetInfoIdx); target && OptAgainst(*target) != Opt())
        f *= CalcItemSubOptValue(equipped, OptAgainst(*target));
    return f * CalcItemSubOptValue(equipped, bIsTargetPlayer ? Opt::ADDHIT_PVP : Opt::ADDHIT_PVE);
}

// Combines the attacker's weapon, the boosts of both sides and the target's class into one hit.
// The class comes from the caller and is not read from the target's airplane, which only decides
// the group in the buff.
int32_t GetAttack4Preview(const _MissionPCInfo& attacker, const _MissionPCInfo& target, const _HitInfo& hit,
                          int32_t nTheTargetClass) {
    auto nPos = hit.nWeaponEquipPos;
    // Has to be taken from the position, since the item type no longer shows it.
    bool bIsBackGun = nPos == ITEM_EQUIPPOS::WEAPON_BACKGUN1 || nPos == ITEM_EQUIPPOS::WEAPON_BACKGUN2;
    const AirplaneInfo* info;
    const ItemAirplaneWeightInfo* weights;
    auto nAttack =
        GetAttack(attacker.equippedPlaneItem(), attacker.GetEquippedItem<_ItemInfo>(nPos), bIsBackGun, info, weights);
    // The class is read from info below, so an attacker without a known airplane ends here with 0.
    if (!info) return 0;
    auto plane = target.equippedPlaneItem();
    // A target without an airplane is passed as -1, and a hit without a target key counts as one
    // on something other than a player.
    auto fBuff = CalcItemSubOptAttackBuff(attacker.dicEquipped, plane ? plane->nInfoIdx : -1,
                                          hit.toKey && hit.toKey->bIsPilot());
    // The target's defence boosts are factors as well, so one below 1 lowers the hit. The fraction
    // is cut off only after everything is multiplied.
    return Trunc(fBuff
                 * (CalcSkillAttackBoost(attacker) * CalcItemAttackBoost(attacker) * static_cast<float>(nAttack)
                    * (CalcSkillDefenceBoost(target) * CalcItemDefenceBoost(target))
                    * GetTargetWeight(info->nClass, Equippos2ItemType(nPos), nTheTargetClass)));
}

// -- What is worn

static float Medal(const Ptr<_EquippedItem>& equipped, float ItemInfo::*factor) {
    // No equipment, no medal or no row for it all give 1, so the effects below can be multiplied
    // in without a test.
    auto medal = equipped ? equipped->equippedMedal() : nullptr;
    auto* info = medal ? Infoz<ItemInfo>(medal->nInfoIdx) : nullptr;
    return info ? info->*factor : 1;
}
float GetAttackRangeEffect(const Ptr<_EquippedItem>& e) { return Medal(e, &ItemInfo::fEffect_AttackRange); }
float GetSplashRangeEffect(const Ptr<_EquippedItem>& e) { return Medal(e, &ItemInfo::fEffect_SplashRange); }
float GetItemUpgradeEffect(const Ptr<_EquippedItem>& e) { return Medal(e, &ItemInfo::fEffect_UpgradeProbability); }
float GetItemDropEffect(const Ptr<_EquippedItem>& e) { return Medal(e, &ItemInfo::fEffect_DropProbability); }

// An empty place is returned as it is, without a complaint. The type must match exactly: an object
// of a class derived from the wanted one is logged and refused too.
Ptr<_BaseItemInfo> GetEquippedItem(const Things& things, ITEM_EQUIPPOS nThePos, const std::type_info& wanted) {
    auto thing = things.get(nThePos);
    auto* found = thing.get();
    if (!found || typeid(*found) == wanted) return thing;
    InfozMgr::Log(Format("Err not matched type {0} != {1}", typeid(*found).name(), wanted.name()));
    return nullptr;
}
}
