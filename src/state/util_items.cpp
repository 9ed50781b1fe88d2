// Equipment, skills and mercenaries: what to find, what to wear, what it costs and what it is worth.
#include "core/codes.h"
#include "core/numbers.h"
#include "formulas/item_calc_origin.h"
#include "formulas/item_calc_vdl.h"
#include "tables/airplanes.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/progress.h"
#include "tables/skills.h"
#include "user_data.h"
#include "util.h"

namespace K7DAzi::Util {
using namespace InfozLib;
using namespace _MissionLib;
using Link::_;

// -- Equipment

int32_t GetRandItemQuality(int32_t nTheBattleStage) {
    // One step for every ten stages, plus a one in ten chance of a step more, and never below 1.
    // Stage 37 gives 3, or 4 on a roll of 10 or less; below stage 10 both rolls end at 1.
    return std::max(nTheBattleStage / 10 + (GetRandom(1, 100) <= 10 ? 1 : 0), 1);
}

// Takes each grade's chance off the roll, in the order of the sheet, until less than 1 is left.
// With chances of 7000 and 2500, a roll of 7000 gives the first grade and 7001 the second, while
// 9501 still leaves 1 and falls through to the lowest.
int32_t GetRandItemGrade() {
    auto nLeft = GetRandom(1, 10000);
    int32_t nLowest = 0;
    for (auto* grade : Sheet<ItemGradeInfo>()) {
        if ((nLeft -= grade->nRandPercent) < 1) return grade->nIdx;
        // 0 stands for none seen yet, so an empty sheet gives grade 0.
        if (!nLowest || grade->nIdx < nLowest) nLowest = grade->nIdx;
    }
    return nLowest; // the chances of all grades together are below 1
}

// -1 matches from both sides: a caller who asks for any class gets every kind of equipment, and an
// item marked -1 fits whatever class is asked for.
const ItemInfo* GetRandVDLEquipItem(int32_t nTheClass) {
    std::vector<const ItemInfo*> pool;
    for (auto* item : Sheet<ItemInfo>())
        if (VDL_ITEM_TYPE::IsEquipItem(item->szItemType)
            && (nTheClass == -1 || item->nItemEquipType == -1 || item->nItemEquipType == nTheClass))
            pool.push_back(item);
    // The pool is gone after the return, so the row pointer is copied out of it. Emptiness is
    // tested first because GetRandomElement then gives null, which must not be dereferenced.
    return pool.empty() ? nullptr : *GetRandomElement(pool);
}

// The stage only moves the quality. Kind and grade are drawn without regard to it, and the piece
// may be for a class other than the player's.
Ptr<_ItemInfo> GetRandEquipItem(int32_t nTheBattleStage) {
    auto* info = GetRandVDLEquipItem(-1);
    if (!info) return nullptr;
    auto item = Make<_ItemInfo>();
    item->Init();
    item->nInfoIdx = info->nIdx;
    item->nQuality = GetRandItemQuality(nTheBattleStage);
    item->nGrade = GetRandItemGrade();
    return item;
}

ITEM_EQUIPPOS FindRecommendEquipPos(const Ptr<_ItemInfo>& item, const Ptr<_EquippedItem>& equipped,
                                    Ptr<_ItemInfo>* pOutWorn) {
    // Cleared before any return, so a position that comes back with null here means that the place
    // was empty.
    if (pOutWorn) *pOutWorn = nullptr;
    auto hero = equipped ? equipped->equippedPlaneItem() : nullptr;
    Link::ItemData data(item);
    if (!hero || !data.CheckEquipClass(_Preset::Util::GetCharacterInfoIdx2Class(hero->nInfoIdx)))
        return ITEM_EQUIPPOS::NOT_EQUIPPED;
    auto pos = VDL_ITEM_TYPE::ToEquipPos(data.szItemType());
    auto slot = equipped->GetEquipSlot(pos);
    if (!slot) return ITEM_EQUIPPOS::NOT_EQUIPPED;
    if (!slot->equippedItem) return pos;
    // Both pieces are measured with the upgrade and promotion of this slot, so only the pieces
    // themselves make the difference.
    auto power = [&](auto& piece) { return ItemCalc_VDL::GetItemPower(piece, slot->nUpgrade, slot->nPromotion); };
    // On a tie the worn piece stays; otherwise two equal pieces would be recommended in place of
    // each other without end.
    if (power(slot->equippedItem) >= power(item)) return ITEM_EQUIPPOS::NOT_EQUIPPED;
    if (pOutWorn) *pOutWorn = slot->equippedItem;
    return pos;
}

bool IsCheckItemEquipPos(const ItemInfo& item, ITEM_EQUIPPOS pos) {
    return _Preset::Util::IsCheckEquipTypeEquipPos(item.szItemType, pos);
}

// Each place has its own flag in the plane's row. Decals go on every plane, and a place not listed
// here takes nothing.
bool IsCheckPlaneEquipPos(const AirplaneInfo& plane, ITEM_EQUIPPOS pos) {
    switch (pos) {
    case ITEM_EQUIPPOS::WEAPON_GUN: return plane.bIsGun;
    case ITEM_EQUIPPOS::WEAPON_BACKGUN1: return plane.bIsBackGun1;
    case ITEM_EQUIPPOS::WEAPON_BACKGUN2: return plane.bIsBackGun2;
    case ITEM_EQUIPPOS::WEAPON_CANNON: return plane.bIsCannon;
    case ITEM_EQUIPPOS::WEAPON_HEAVYCANNON: return plane.bIsHeavyCannon;
    case ITEM_EQUIPPOS::WEAPON_HEAVYCANNON_BULLET: return plane.bIsHeavyCannonBullet;
    case ITEM_EQUIPPOS::WEAPON_ROCKET: return plane.bIsRocket;
    case ITEM_EQUIPPOS::WEAPON_MISSILE: return plane.bIsMissile;
    case ITEM_EQUIPPOS::WEAPON_AIRMINE: return plane.bIsAirMine;
    case ITEM_EQUIPPOS::WEAPON_BOMB: return plane.bIsBomb;
    case ITEM_EQUIPPOS::WEAPON_TORPEDO: return plane.bIsTorpedo;
    case ITEM_EQUIPPOS::ARMOR: return plane.bIsArmor;
    case ITEM_EQUIPPOS::ENGINE: return plane.bIsEngine;
    case ITEM_EQUIPPOS::PROP: return plane.bIsPropeller;
    case ITEM_EQUIPPOS::DECAL1:
    case ITEM_EQUIPPOS::DECAL2:
    case ITEM_EQUIPPOS::DECAL3:
    case ITEM_EQUIPPOS::DECAL4: return true;
    default: return false;
    }
}

// True as soon as one piece in the bag beats what is mounted in its place. It needs pcinfo to be
// set, and without a plane or its row there is nothing to compare, so the answer is false.
bool TryCheckBetterEquip(const Link::UserData& my) {
    auto plane = my.pcinfo->equippedPlaneItem();
    auto* mounts = plane ? Infoz<AirplaneInfo>(plane->nInfoIdx) : nullptr;
    if (!mounts) return false;
    return std::ranges::any_of(my.itemdic, [&](auto& i) {
        auto* info = Infoz<ItemInfo>(i.value->nInfoIdx);
        // Pieces that are worn, not upgraded even once, decorative or special don't count, however
        // strong they are.
        if (!info || !i.value->isOK() || i.value->isEquipped() || i.value->nUpgrade < 1 || info->bIsDecal
            || info->bIsNoseArt || info->bIsNationMark || info->bIsSpecial || info->bIsSpecialUse)
            return false;
        auto pos = _Preset::Util::GetEquipPos(info->szItemType);
        // An empty place counts as 0, so any fitting piece with a value above 0 is better.
        auto worn = my.pcinfo->dicEquipped->dicEquippedItem.get(pos);
        return IsCheckPlaneEquipPos(*mounts, pos)
               && ItemCalc_Origin::GetItemUpgradeValue(i.value)
                      > (worn ? ItemCalc_Origin::GetItemUpgradeValue(worn) : 0);
    });
}

bool IsPremiumPlane(int32_t nThePlaneInfoIdx) {
    Sheet<After_AirplaneTreeInfoz> tree;
    // The sheet itself is tested first: without it no plane could be found, and every one would
    // pass for premium.
    return tree && !tree.Find(nThePlaneInfoIdx);
}

// One piece more for every ten levels: levels 0 to 9 take 1, level 37 takes 4. Without a slot it
// is 0.
int32_t GetEquipSlotUpgradeMaterialCnt(const Ptr<_VDLEquipSlot>& slot) { return slot ? slot->nUpgrade / 10 + 1 : 0; }
// One less than an upgrade takes at the same level: 3 at level 37, and none below level 10.
int32_t GetEquipSlotBuildUPMaterialCnt(const Ptr<_VDLEquipSlot>& slot) { return slot ? slot->nUpgrade / 10 : 0; }

// The member pointer picks the price column, so both prices share one lookup by the slot's present
// level. 0 also stands for a missing slot or a level without a row, so it doesn't prove that the
// step is free.
static int32_t SlotPrice(const Ptr<_VDLEquipSlot>& slot, int32_t EquipSlotUpgradePriceInfo::*nPrice) {
    auto* level = slot ? Infoz<EquipSlotUpgradePriceInfo>(slot->nUpgrade) : nullptr;
    return level ? level->*nPrice : 0;
}
int32_t GetEquipSlotUpgradeGhemPrice(const Ptr<_VDLEquipSlot>& slot) {
    return SlotPrice(slot, &EquipSlotUpgradePriceInfo::nUpgradeGhemPrice);
}
int32_t GetEquipSlotBuildUpGhemPrice(const Ptr<_VDLEquipSlot>& slot) {
    return SlotPrice(slot, &EquipSlotUpgradePriceInfo::nBuildUpGhemPrice);
}
bool IsEquipSlotUpgradeAble(ITEM_EQUIPPOS nThePos) { return _::mydata && _::mydata->IsEquipSlotUpgradeAble(nThePos); }

// -- Power. It is the sum of what the screens show beside each thing, so a better item adds just what it promised.

int32_t GetVDLCharacterPower(const Ptr<_EquippedItem>& equipped) {
    OptPowerz powerz;
    // When the option powers can't be had the result is 0 as a whole; skills are not counted
    // alone. The loop over the skill slots relies on this return.
    if (!ItemCalc_VDL::TryGetOptPowerz(equipped, powerz)) return 0;
    double total = 0;
    for (auto& [opt, power] : powerz) total += power;
    for (auto& [pos, slot] : equipped->dicSkillSlot)
        if (slot) total += ItemCalc_VDL::GetSkillAtk(slot->equippedSkill, slot->nUpgrade);
    // Fractions are dropped once, after adding: 10.6 and 10.6 make 21, where cutting each first
    // would make 20.
    return Trunc(total);
}

int32_t GetVDLMercenaryPower(const Ptr<_EquippedItem>& equipped) {
    double total = 0;
    if (equipped)
        for (auto& [pos, mercenary] : equipped->dicEquippedMercenary)
            total += ItemCalc_VDL::GetMercenaryPower(mercenary);
    return Trunc(total);
}

int64_t GetVDLTotalPower(const Ptr<_EquippedItem>& equipped) {
    // Widened before the addition: 1,500,000,000 from each side is 3,000,000,000, more than 32
    // bits with a sign can hold.
    return int64_t{GetVDLCharacterPower(equipped)} + GetVDLMercenaryPower(equipped);
}

// -- Guardian and mercenaries

bool TryGetVDLGuardianUpgradePrice(int32_t& nOutGhemPrice, int32_t& nOutMaterialCnt) {
    // The row is that of the guardian's present level. If there is none, both outputs become 0 and
    // the result is false, so callers should go by the result and not by a price of 0.
    auto* level = _::mydata ? Infoz<GuardianLevelUpInfo>(_::mydata->nGuardianLevel()) : nullptr;
    nOutGhemPrice = level ? level->nGhemPrice : 0;
    nOutMaterialCnt = level ? level->nMaterialCnt : 0;
    return level;
}

std::vector<Link::SkillData> GetVDLGuardianSkillDataz() {
    std::vector<Link::SkillData> all;
    for (auto* info : Sheet<SkillInfo>()) {
        if (!info->bIsUse) continue;
        auto own = _::mydata ? _::mydata->TryGetSkillData(info->nIdx) : Link::SkillData();
        // A skill the player lacks gets a stand-alone entry, because whether it is a guardian's
        // can only be asked of SkillData here.
        auto skill = own ? own : Link::SkillData::Create(info->nIdx);
        if (skill.bIsGuardian()) all.push_back(skill);
    }
    return all;
}

std::vector<const MercenaryInfo*> GetMercenarySortedSheet() {
    Sheet<MercenaryInfo> sheet;
    std::vector<const MercenaryInfo*> all;
    for (auto* info : sheet) all.push_back(info);
    // False sorts before true, so the first two keys make the groups and the third orders within
    // them: by position for the equipped, by nOrder for the rest. One equipped at position 2 has
    // (false, false, 2) and comes before an owned one with (false, true, 1). Equal keys keep the
    // order of the sheet.
    std::ranges::stable_sort(all, {}, [](auto* info) { // those who fight, those who could, the others
        auto own = _::mydata ? _::mydata->TryGetMercenaryData(info->nIdx) : Link::MercenaryData();
        return std::tuple(!own, !own.isEquipped(), own.isEquipped() ? Int(own.nEquipPos()) : info->nOrder);
    });
    return all;
}

int32_t GetMercenaryRespawnSec() {
    auto* my = _::mydata;
    // The short time needs all of it: the system open, automatic use switched on and at least one
    // potion left. The potion is only counted here, not used up.
    bool bIsPotion = my && IsSystemOpen(VDL_UINOTI_POS::MERCENARY_RESPAWN_POTION) && my->IsMercenaryRespawnPotionAuto()
                     && my->GetItemCnt(Int(ITEMIDX::MERCENARY_RESPAWN_POTION)) > 0;
    return bIsPotion ? 6 : GlobalValue::nMercenaryRespawnSec;
}
}
