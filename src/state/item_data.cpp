/*
 * Joins a record with its table rows and answers from both, with a harmless default where either
 * is lacking. A constructor looks up the row by the record's index and takes the name and
 * description from it; the other methods work from that pair. Levels and powers of equipment come
 * mostly from the hero's slots, reached through the player's data, so the same record can give
 * other numbers once a slot is upgraded. Most methods only read; SetRandomOption writes into the
 * record itself, and Update gives the view a new one.
 */
#include "item_data.h"
#include "core/codes.h"
#include "core/numbers.h"
#include "core/text.h"
#include "formulas/item_calc_origin.h"
#include "formulas/item_calc_vdl.h"
#include "older_user_data.h"
#include "tables/airplanes.h"
#include "tables/enums.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/progress.h"
#include "tables/rewards.h"
#include "tables/shop.h"
#include "tables/skills.h"
#include "texts/growth.h"
#include "user_data.h"
#include "util.h"

namespace Link {
using namespace InfozLib;
using namespace _MissionLib;

// Getters that return a Text by reference need one that outlives the call when there is no row to
// point into.
static const Text kNoText = "";

// -- All kinds

std::unique_ptr<BaseItemData> BaseItemData::Convert(const Ptr<_BaseItemInfo>& thing) {
    // The first cast that succeeds decides the kind; a thing that fits none of them ends as null.
    if (auto item = Cast<_ItemInfo>(thing)) return std::make_unique<ItemData>(item);
    if (auto plane = Cast<_PlaneItemInfo>(thing)) return std::make_unique<PlaneData>(plane);
    if (auto skill = Cast<_SkillItemInfo>(thing)) return std::make_unique<SkillData>(skill);
    if (auto tactician = Cast<_TacticianItemInfo>(thing)) return std::make_unique<TacticianData>(tactician);
    if (auto medal = Cast<_MedalItemInfo>(thing)) return std::make_unique<MedalData>(medal);
    if (auto mercenary = Cast<_MercenaryItemInfo>(thing)) return std::make_unique<MercenaryData>(mercenary);
    return nullptr;
}

std::unique_ptr<BaseItemData> BaseItemData::Convert(const ShopListInfo* offer) {
    // The -1 takes the place of the type when the offer is null, so that the offer isn't read.
    switch (offer ? offer->nItemType : -1) {
    case GACHAITEM_TYPE::ITEM: return std::make_unique<ItemData>(ItemData::Create(*offer));
    case GACHAITEM_TYPE::MERCENARY: return std::make_unique<MercenaryData>(MercenaryData::Create(offer->nItemInfoIdx));
    // A guardian is kept as a skill, told apart by its class number, so it gets the same view.
    case GACHAITEM_TYPE::GUARDIAN: return std::make_unique<SkillData>(SkillData::Create(offer->nItemInfoIdx));
    default: return nullptr;
    }
}

bool BaseItemData::isUserShopRegisted() const {
    return _::mydata && _::mydata->older->IsUserShopRegistedItem(nDBIdx());
}
const Text& BaseItemData::szName() const { return LangString(m_nNameIdx); }
const Text& BaseItemData::szDesc() const { return LangString(m_nDescIdx); }
const Text& BaseItemData::szIconName() const { return kNoText; }
// Works on a copy, because szName() refers to a shared text that must keep its line breaks for
// other screens.
std::string BaseItemData::szOneLineName() const {
    std::string name = szName();
    std::ranges::replace(name, '\n', ' ');
    return name;
}

// -- Items

ItemData::ItemData(Ptr<_ItemInfo> p) : BaseItemData(p), itemInfo(std::move(p)), infoItem(Infoz<ItemInfo>(nInfoIdx())) {
    // The base has already stored its own copy of the pointer when nInfoIdx() is asked for the
    // row. Without a row the name and description indices stay -1.
    if (!infoItem) return;
    m_nNameIdx = infoItem->nName_Idx;
    m_nDescIdx = infoItem->nDesc_Idx;
}

// The database index -1 is also what an empty view answers, so such an item can't be told from
// nothing by nDBIdx(); use the bool operator for that.
ItemData ItemData::Create(int32_t nTheInfoIdx, int32_t nTheCnt) {
    auto item = Make<_ItemInfo>();
    item->nDBIdx = -1;
    item->nInfoIdx = nTheInfoIdx;
    item->nCnt = nTheCnt;
    return ItemData(item);
}

// Ghem and cash have fixed item rows of their own, so the index given with them is ignored; for
// other types it is used as it is.
static int32_t ShownAs(POST_TYPE nTheType, int32_t nTheInfoIdx) {
    if (nTheType == POST_TYPE::GHEM) return Int(ITEMIDX::GHEM);
    return nTheType == POST_TYPE::CASH ? Int(ITEMIDX::CASH) : nTheInfoIdx;
}

ItemData ItemData::Create(const _EventRewardInfo& reward) {
    auto item = Create(ShownAs(reward.nRewardType, reward.nInfoIdx), reward.nCnt);
    item.itemInfo->nGrade = reward.nGrade;
    item.itemInfo->nQuality = reward.nQuality;
    return item;
}

ItemData ItemData::Create(const MovieAdRewardInfo& reward) {
    return Create(ShownAs(ToRewardType(reward.nRewardType), reward.nInfoIdx), reward.nCnt);
}

ItemData ItemData::Create(const ShopListInfo& offer) { return Create(offer.nItemInfoIdx, offer.nCnt); }

// Fills a new record and then points this view at it, so the record shown before, which may be the
// player's own, stays unchanged. The quality is taken with GetVDLQuality(), since nQuality() would
// turn a 0 into 1. The new record has the database index -1.
void ItemData::Update(const ItemInfo& info) {
    auto other = Create(info.nIdx, nCnt());
    other.itemInfo->nQuality = GetVDLQuality();
    other.itemInfo->nGrade = nGrade();
    other.itemInfo->nUpgrade = itemInfo ? itemInfo->nUpgrade : 0;
    other.itemInfo->nBuildUp = nBuildUp();
    *this = other;
}

// The older game's things have none.
const ItemGradeInfo* ItemData::infoItemGrade() const { return Sheet<ItemGradeInfo>().Find(nGrade()); }

// A worn item shows the level of its slot: with 3 in its own record and 12 in the slot, the answer
// is 12. Not worn, or without a hero, it shows its own 3. Worn where there is no such slot, it
// shows its own level, but at least 1.
int32_t ItemData::nUpgrade() const {
    if (!itemInfo) return 0;
    auto* pc = _::mypcinfo();
    if (nEquipPos() == ITEM_EQUIPPOS::NOT_EQUIPPED || !pc) return itemInfo->nUpgrade;
    auto slot = pc->dicEquipped->dicEquipItemSlot.get(nEquipPos()); // an airplane has none
    return slot ? slot->nUpgrade : std::max(itemInfo->nUpgrade, 1);
}

const Text& ItemData::szItemType() const { return infoItem ? infoItem->szItemType : kNoText; }
const Text& ItemData::szIconName() const { return infoItem ? infoItem->szIconName : kNoText; }
const Text& ItemData::szGradeName() const {
    auto* grade = infoItemGrade();
    return grade ? LangString(grade->nNameIdx) : kNoText;
}
const Text& ItemData::szBorderFileName() const {
    static const Text plain = "item_bg_1";
    auto* grade = infoItemGrade();
    return grade && !grade->szBorderFileName.empty() ? grade->szBorderFileName : plain;
}
bool ItemData::bIsLegendEffectOn() const {
    auto* grade = infoItemGrade();
    return grade && grade->bIsLegendEffectOn;
}

bool ItemData::isEquipItem() const { return VDL_ITEM_TYPE::IsEquipItem(szItemType()); }
bool ItemData::isWeaponItem() const { return VDL_ITEM_TYPE::IsWeaponItem(szItemType()); }
bool ItemData::isArmorItem() const { return VDL_ITEM_TYPE::IsArmorItem(szItemType()); }
bool ItemData::isMaterialItem() const { return VDL_ITEM_TYPE::IsMaterialItem(szItemType()); }
bool ItemData::isSpecialItem() const { return VDL_ITEM_TYPE::IsSpecialItem(szItemType()); }

std::string ItemData::szClassName() const {
    static constexpr int32_t kArmor[] = {Say::ForWarriors, Say::ForPaladins, Say::ForWizards},
                             kWeapon[] = {Say::WarriorsWeapon, Say::PaladinsWeapon, Say::WizardsWeapon};
    static constexpr int32_t kAnyClass = Say::ForEverybody;
    if (!infoItem || isSpecialItem() || isMaterialItem()) return "";
    // An equip type of -1 becomes a huge number as size_t, so one comparison sends both it and
    // types past the third class to the text for everybody.
    auto forClass = static_cast<size_t>(infoItem->nItemEquipType);
    auto& text = forClass >= std::size(kArmor) ? kAnyClass : (isWeaponItem() ? kWeapon : kArmor)[forClass];
    return Format(LangString(text), szGradeName());
}

bool ItemData::CheckEquipPos(ITEM_EQUIPPOS nThePos) const {
    return infoItem && _Preset::Util::IsCheckEquipTypeEquipPos(szItemType(), nThePos);
}
// An equip type of -1 fits every class; otherwise the numbers must be equal.
bool ItemData::CheckEquipClass(VDL_CHARACTER_CLASS nTheClass) const {
    return infoItem && (infoItem->nItemEquipType == -1 || infoItem->nItemEquipType == Int(nTheClass));
}
bool ItemData::bIsEquipAble() const { return _::mydata && CheckEquipClass(_::mydata->GetCharacterClass()); }

// Calculates with the level and promotion of the hero's slot for this type, whether the item is
// worn or not. Two items of one type are thus compared on equal terms. It is 0 without a hero or a
// slot.
int32_t ItemData::SlotPower(int32_t nThePlusUpgrade) const {
    auto* pc = _::mypcinfo();
    auto slot = pc ? pc->GetEquipSlot(VDL_ITEM_TYPE::ToEquipPos(szItemType())) : nullptr;
    return slot ? ItemCalc_VDL::GetItemPower(itemInfo, slot->nUpgrade + nThePlusUpgrade, slot->nPromotion) : 0;
}
int32_t ItemData::GetVDLPower() const { return SlotPower(0); }
int32_t ItemData::GetVDLNextUpgradePower() const { return SlotPower(1); }
int32_t ItemData::GetVDLPurePower() const { return ItemCalc_VDL::GetItemPurePower(itemInfo); }
// A tenth of the pure power with the fraction cut off: 1234 gives 123, and anything from 0 to 9
// gives 0.
int32_t ItemData::GetDisassembleMaterialCnt() const { return Trunc(static_cast<float>(GetVDLPurePower()) * 0.1f); }
int32_t ItemData::GetItemStatValue() const { return itemInfo ? ItemCalc_Origin::GetAttack4UI(itemInfo) : 0; }

// Positive means that this item is the stronger one: 500 against 420 worn gives 80. As 0 also
// stands for a missing slot, it doesn't prove that the two are equal.
int32_t ItemData::DiffEquippedItemPower() const {
    auto* pc = _::mypcinfo();
    auto slot = pc ? pc->GetEquippedItem<_VDLEquipSlot>(VDL_ITEM_TYPE::ToEquipPos(szItemType())) : nullptr;
    return slot ? GetVDLPower() - ItemData(slot->equippedItem).GetVDLPower() : 0;
}

bool ItemData::IsNoti() const { return _::mydata && nUpgrade() < _::mydata->nLevel(); }

// Quality and upgrade level are looked up in the same table, and row 1 serves as the base value.
// All rows are checked before the calculation, the option's name row too, though only
// TryGetMainOption reads that one.
int32_t ItemData::MainOptionAt(int32_t nTheUpgrade) const {
    auto* type = InfozMgr::Instance().TryGetInfoItemTypeWeight(szItemType());
    auto* grade = infoItemGrade();
    auto* quality = Infoz<ItemQualityValueInfo>(nQuality());
    auto* upgrade = Infoz<ItemQualityValueInfo>(nTheUpgrade);
    auto* first = Infoz<ItemQualityValueInfo>(1);
    if (!type || !grade || !quality || !upgrade || !first || !Infoz<ItemSubOptInfo>(type->nMainOptIdx)) return -1;
    return ItemCalc_VDL::CalcMainOptPower(type->fMainOptWeight, grade->fGradeWeight, quality->nBaseValue,
                                          upgrade->nBaseValue, first->nBaseValue);
}

bool ItemData::TryGetMainOption(Option& option) const {
    option = {.nValue = MainOptionAt(nUpgrade())};
    if (option.nValue < 0) {
        option = {};
        return false;
    }
    // A value of 0 or more means that MainOptionAt found the type and its option row, so both can
    // be used here without another check.
    auto* type = InfozMgr::Instance().TryGetInfoItemTypeWeight(szItemType());
    option.szName = LangString(Infoz<ItemSubOptInfo>(type->nMainOptIdx)->nName_Idx);
    return true;
}
// The -1 for missing rows becomes 0, so a level past the end of the table shows as 0.
int32_t ItemData::GetVDLNextUpgradeMainOption() const { return std::max(MainOptionAt(nUpgrade() + 1), 0); }

// The option is emptied first, so a caller never keeps the previous one after a false. A weight of
// 0.5 and an option value of 30 give 15; without a quality row the name is still filled in and the
// value stays 0.
bool ItemData::TryGetOption(size_t i, Option& option) const {
    option = {};
    auto* info = i < GetOptionCnt() ? Infoz<ItemSubOptInfo>(itemInfo->SubOptz[i]->nOptIdx) : nullptr;
    if (!info) return false;
    auto* quality = Infoz<ItemQualityValueInfo>(nQuality());
    option.szName = LangString(info->nName_Idx);
    if (quality) option.nValue = Round(info->fPowerSetWeight * static_cast<float>(quality->nOptValue));
    return true;
}

// Replaces the options in the shared record, so other views of it see the new ones. A record that
// isn't OK is left alone, but one whose quality or grade has no row loses its old options and gets
// none.
void ItemData::SetRandomOption() {
    auto* quality = Infoz<ItemQualityValueInfo>(nQuality());
    auto* grade = infoItemGrade();
    if (!isOk()) return;
    itemInfo->SubOptz.clear();
    if (!quality || !grade) return;

    // An option's target type is a set of bits, one for each kind of item it suits. With bit 4, a
    // target of 6 fits, as it holds 4 and 2, and a target of 3 doesn't.
    auto bit = Int(VDL_ITEM_TYPE::ToBit(szItemType()));
    std::vector<const ItemSubOptInfo*> candidates;
    for (auto* option : Sheet<ItemSubOptInfo>())
        if (option->nIsUse == 1 && option->nQualityLimit <= nQuality() && option->nGradeLimit <= nGrade()
            && (option->nTargetType & bit) == bit)
            candidates.push_back(option);
    // Whichever is smallest sets the number: the grade's count, the general maximum or the
    // candidates. A grade with 3 options and only 2 candidates gives 2.
    for (auto left = std::min(grade->nOptCnt, MAX::ITEM_SUBOPT_CNT); left > 0 && !candidates.empty(); --left) {
        auto drawn = candidates.begin() + static_cast<ptrdiff_t>(K7DAzi::Util::GetRandomArrayIdx(candidates.size()));
        itemInfo->AddSubOpt((*drawn)->nIdx, quality->nOptValue);
        // Taking the drawn one out is what keeps an option from coming twice. It must come last,
        // as erasing makes the iterator invalid.
        candidates.erase(drawn);
    }
}

// -- Skills

static constexpr int32_t kGuardianClass = 10;

SkillData::SkillData(Ptr<_SkillItemInfo> p)
    : BaseItemData(p), skillInfo(std::move(p)), infoSkill(Infoz<SkillInfo>(nInfoIdx())) {
    if (!infoSkill) return;
    m_nNameIdx = infoSkill->nName_Idx;
    m_nDescIdx = infoSkill->nDesc_Idx;
}

// Here the database index is the table index, unlike items made for show, which have -1.
SkillData SkillData::Create(int32_t nTheInfoIdx) {
    auto skill = Make<_SkillItemInfo>();
    skill->nDBIdx = skill->nInfoIdx = nTheInfoIdx;
    return SkillData(skill);
}

bool SkillData::bIsGuardian() const { return infoSkill && infoSkill->nClass == kGuardianClass; }
// The guardian's level belongs to the player, and the one in its record is not used for this;
// without a player it is 1.
int32_t SkillData::nUpgrade() const {
    if (bIsGuardian()) return _::mydata ? _::mydata->nGuardianLevel() : 1;
    return skillInfo ? skillInfo->nUpgrade : 0;
}

// The row is chosen by the skill and not by its level, so an upgrade doesn't change the cool time.
const SkillUpgrade* SkillData::infoSkillUpgrade() const {
    return infoSkill ? Infoz<SkillUpgrade>(infoSkill->nSkillUpgradeInfoIdx) : nullptr;
}
int32_t SkillData::nCoolTimeSec() const {
    auto* level = infoSkillUpgrade();
    return level ? level->nCoolTimeSec : 0;
}
// A level without a row gets a huge need, since 0 would read as an upgrade that costs nothing.
int32_t SkillData::nNeedUpgradeItemCnt() const {
    auto* level = Infoz<VDLSkillUpgradeInfo>(nUpgrade());
    return level ? level->nNeedPoint : 999999999;
}
const Text& SkillData::szIconName() const { return infoSkill ? infoSkill->szSkillIconName : kNoText; }

// The guardian skips the stage and promotion checks: it is open once its record has a level above
// 0.
bool SkillData::bIsOpen() const {
    if (bIsGuardian()) return bIsUnlock();
    return infoSkill && infoSkill->bIsUse && _::mydata && _::mydata->nBattleStage() >= infoSkill->nOpenAtBattleStage
           && _::mydata->nPromotion() >= infoSkill->nOpenAtClassUp;
}
bool SkillData::bIsOpen4Mercenary() const { return nState() == ITEM_STATE::OK; }
int32_t SkillData::nUnlockCashPirce() const { return infoSkill ? infoSkill->nUnlockCashPrice : 0; }
// Open comes before unlocked: a skill that the stage doesn't allow yet is CLOSE even if it has a
// level. For the guardian both tests are the same, so it is never LOCK.
SKILL_STATE SkillData::nSkillOpenState() const {
    if (!bIsOpen()) return SKILL_STATE::CLOSE;
    return bIsUnlock() ? SKILL_STATE::OPEN : SKILL_STATE::LOCK;
}
// The level is passed beside the record because the guardian's comes from the player.
int32_t SkillData::GetPower() const { return ItemCalc_VDL::GetSkillAtk(skillInfo, nUpgrade()); }
int32_t SkillData::GetNextUpgradePower() const { return ItemCalc_VDL::GetSkillAtk(skillInfo, nUpgrade() + 1); }

ITEM_EQUIPPOS SkillData::GetSkillSlotPos() const {
    switch (infoSkill ? infoSkill->nUIGroupIdx : -1) {
    case 0: return ITEM_EQUIPPOS::SKILL1;
    case 1: return ITEM_EQUIPPOS::SKILL2;
    case 2: return ITEM_EQUIPPOS::SKILL3;
    case 3: return ITEM_EQUIPPOS::SKILL4;
    // Groups 4 and 10 share the one guardian slot.
    case 4:
    case 10: return ITEM_EQUIPPOS::GUARDIAN;
    default: return ITEM_EQUIPPOS::UNKNOWN;
    }
}
Ptr<_VDLSkillSlot> SkillData::GetSkillSlot() const {
    auto* pc = _::mypcinfo();
    return pc ? pc->GetSkillSlot(GetSkillSlotPos()) : nullptr;
}

// -- The hero, medals, tacticians

PlaneData::PlaneData(Ptr<_PlaneItemInfo> p)
    : BaseItemData(p), planeInfo(std::move(p)), infoAirplane(Infoz<AirplaneInfo>(nInfoIdx())) {
    if (!infoAirplane) return;
    m_nNameIdx = infoAirplane->nAirplaneNameIdx;
    m_nDescIdx = infoAirplane->nAirplaneDescIdx;
}

MedalData::MedalData(Ptr<_MedalItemInfo> p)
    : BaseItemData(p), medalInfo(std::move(p)), infoMedal(Infoz<ItemInfo>(nInfoIdx())) {
    if (!infoMedal) return;
    m_nNameIdx = infoMedal->nName_Idx;
    m_nDescIdx = infoMedal->nDesc_Idx;
}

TacticianData::TacticianData(Ptr<_TacticianItemInfo> p)
    : BaseItemData(p), tacticianInfo(std::move(p)), infoTactician(Infoz<ItemInfo>(nInfoIdx())),
      infoTacticianUpgrade(
          infoTactician ? Infoz<After_TacticianUpgradez>(infoTactician->nItemUpgradeInfoIdx, tacticianInfo->nUpgrade)
                        : nullptr) {
    // infoTactician is declared before infoTacticianUpgrade in the class and is therefore set when
    // the upgrade row is looked up by it. Changing the order of these fields would break that.
    if (!infoTactician) return;
    m_nNameIdx = infoTactician->nName_Idx;
    m_nDescIdx = infoTactician->nDesc_Idx;
}
}
