// Rows, texts and the player, as screens ask about them.
#include "core/codes.h"
#include "k7dazi_mgr.h"
#include "records/equipment.h"
#include "records/pilot.h"
#include "state/data.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "tables/airplanes.h"
#include "tables/items.h"
#include "tables/skills.h"
#include "tables/strings.h"
#include "texts/gear.h"
#include "texts/shop.h"
#include "texts/town.h"

namespace KVR7 {

// -- Texts

Text K7DAziMgr::GetLangString(const BaseStringInfo* pTheRow) {
    return CheckInstance() ? InfozMgr::Instance().GetLangString(pTheRow) : "";
}
std::string_view K7DAziMgr::GetNowLang() { return CheckInstance() ? EnumName(InfozMgr::Instance().GetNowLang()) : ""; }

// Rows of "StringInfo"
static constexpr struct {
    std::string_view szItemType;
    int32_t nName, nStat;
} kItemTypes[] = {
    {ITEM_TYPE::GUN, Say::GunIsWeapon, Say::Attack},         {ITEM_TYPE::CANNON, Say::CannonIsWeapon, Say::Attack},
    {ITEM_TYPE::ROCKET, Say::RocketIsWeapon, Say::Attack},   {ITEM_TYPE::MISSILE, Say::MissileIsWeapon, Say::Attack},
    {ITEM_TYPE::AIRMINE, Say::MineIsWeapon, Say::Attack},    {ITEM_TYPE::BOMB, Say::BombIsWeapon, Say::Attack},
    {ITEM_TYPE::TORPEDO, Say::TorpedoIsWeapon, Say::Attack}, {ITEM_TYPE::ARMOR, Say::KindArmour, Say::Defence},
    {ITEM_TYPE::PROPELLER, Say::KindBoots, Say::Pace},       {ITEM_TYPE::ENGINE, Say::KindCloak, Say::Life},
};
static const auto* FindItemType(const ItemInfo& item) {
    auto* type = std::ranges::find(kItemTypes, std::string_view(item.szItemType), [](auto& t) { return t.szItemType; });
    return type == std::end(kItemTypes) ? nullptr : type;
}

Text K7DAziMgr::GetItemTypeString(const ItemInfo* pTheItem) {
    if (!CheckInstance() || !pTheItem) return "";
    if (auto* type = FindItemType(*pTheItem)) return LangString(type->nName);
    return pTheItem->bIsSpecial ? LangString(Say::ShopGoods) : "";
}
Text K7DAziMgr::GetItemStatType(const ItemInfo* pTheItem) {
    if (!CheckInstance() || !pTheItem) return "";
    auto* type = FindItemType(*pTheItem);
    return LangString(type ? type->nStat : Say::Effect);
}

int32_t K7DAziMgr::GetItemStatValue(const ItemInfo* pTheItem, int32_t nTheUpgrade) {
    if (!CheckInstance() || !pTheItem) return 0;
    auto* upgrade = Infoz<After_ItemUpgradeInfoz>(pTheItem->nItemUpgradeInfoIdx, std::clamp(nTheUpgrade, 1, 15));
    return upgrade ? upgrade->nValue : 0;
}
int32_t K7DAziMgr::GetItemStatValue(const ItemData& item) {
    return GetItemStatValue(item.infoItem, item.itemInfo ? item.itemInfo->nUpgrade : 0);
}

std::string K7DAziMgr::GetItemColoredString(std::string_view szTheString, int32_t nTheBuildUp) {
    static constexpr const char* kColors[] = {"FFFFFF", "A0FF4B", "30E156", "E3EE1C", "EEC61C", "EE911C",
                                              "EE4C1C", "3D95FE", "4C2CFE", "AE1CEE", "AE1CFF", "AB10EE",
                                              "AE1CEE", "AE1CFF", "AB10EE", "AE1CEE"};
    if (nTheBuildUp < 0 || nTheBuildUp >= std::ssize(kColors)) return std::string(szTheString);
    return Format("[{0}]{1}[-]", kColors[nTheBuildUp], szTheString);
}

Text K7DAziMgr::GetAirplaneTypeString(const AirplaneInfo* pTheAirplane) {
    // In the order of their names
    static constexpr int32_t kClasses[] = {
        PLANE_CLASS::FIGHTER_SPEED,  PLANE_CLASS::FIGHTER_ATTACK, PLANE_CLASS::BOMBER_HEAVY, PLANE_CLASS::BOMBER_DIVE,
        PLANE_CLASS::BOMBER_TORPEDO, PLANE_CLASS::AWACS_HEAL,     PLANE_CLASS::AWACS_ATTACK};
    if (!CheckInstance() || !pTheAirplane) return "";
    auto* i = std::ranges::find(kClasses, pTheAirplane->nClass);
    return i == std::end(kClasses) ? "" : LangString(Say::ClassScout + static_cast<int32_t>(i - kClasses));
}
std::string K7DAziMgr::GetAirplaneIconPath(const AirplaneInfo* pTheAirplane) {
    return CheckInstance() && pTheAirplane ? "plane_icon_" + pTheAirplane->szModelFileName : "";
}
std::string K7DAziMgr::GetAirplaneIconPath(int32_t nTheAirplaneInfozIdx) {
    return CheckInstance() ? GetAirplaneIconPath(Infoz<AirplaneInfo>(nTheAirplaneInfozIdx)) : "";
}

std::vector<int32_t> K7DAziMgr::ParseStringToIntList(std::string_view szTheString, std::string_view szTheSaparatorz) {
    std::vector<int32_t> numbers;
    if (szTheSaparatorz.empty()) szTheSaparatorz = " \t\r\n";
    for (size_t from = 0, to; from <= szTheString.size(); from = to + 1) {
        to = std::min(szTheString.find_first_of(szTheSaparatorz, from), szTheString.size());
        if (auto n = ParseNumber<int32_t>(Trim(szTheString.substr(from, to - from)))) numbers.push_back(*n);
    }
    return numbers;
}
std::stack<int32_t> K7DAziMgr::ParseStringToIntStack(std::string_view szTheString, std::string_view szTheSaparatorz) {
    std::stack<int32_t> numbers;
    for (int32_t n : ParseStringToIntList(szTheString, szTheSaparatorz)) numbers.push(n);
    return numbers;
}

// -- The hero

int64_t K7DAziMgr::GetMyPilotIdx() { return pPCInfo() ? pPCInfo()->nPilotIdx : -1; }
NATION K7DAziMgr::GetNationCode() { return pPCInfo() ? NATION(pPCInfo()->nNationCode) : NATION::MIDDLE; }
int64_t K7DAziMgr::GetMyGhem() { return pPCInfo() ? pPCInfo()->nGhem : 0; }
int64_t K7DAziMgr::GetMyCash() { return pPCInfo() ? pPCInfo()->nCash : 0; }

static _EquippedItem* Equipment() {
    auto* pc = K7DAziMgr::pPCInfo();
    return pc ? pc->dicEquipped.get() : nullptr;
}
Ptr<_BaseItemInfo> K7DAziMgr::GetEquippedThing(ITEM_EQUIPPOS nThePos) {
    return Equipment() ? Equipment()->GetEquippedItem<_BaseItemInfo>(nThePos) : nullptr;
}
Ptr<_ItemInfo> K7DAziMgr::GetEquipItemInfo(ITEM_EQUIPPOS nThePos) {
    return Equipment() ? Equipment()->dicEquippedItem.get(nThePos) : nullptr;
}
Ptr<_SkillItemInfo> K7DAziMgr::GetEquippedSkillInfo(ITEM_EQUIPPOS nThePos) {
    return Equipment() ? Equipment()->dicEquippedSkill.get(nThePos) : nullptr;
}
SkillData K7DAziMgr::GetEquippedSkill(ITEM_EQUIPPOS nThePos) {
    return pUserData() ? pUserData()->GetEquippedSkill(nThePos) : SkillData();
}

// -- What the player owns

template <class Data> static Data Owned(const auto UserData::*all, int64_t nTheDBIdx) {
    auto* my = K7DAziMgr::pUserData();
    return my ? Data((my->*all).get(nTheDBIdx)) : Data();
}
template <class Data> static Data FindOwned(const auto UserData::*all, int32_t nTheInfoIdx) {
    if (auto* my = K7DAziMgr::pUserData())
        for (auto& [nDBIdx, pThing] : my->*all)
            if (pThing && pThing->nInfoIdx == nTheInfoIdx) return Data(pThing);
    return Data();
}

ItemData K7DAziMgr::GetMyItemData(int64_t nTheDBIdx) { return Owned<ItemData>(&UserData::itemdic, nTheDBIdx); }
SkillData K7DAziMgr::GetMySkillData(int64_t nTheDBIdx) { return Owned<SkillData>(&UserData::skilldic, nTheDBIdx); }
SkillData K7DAziMgr::GetGuildSkillData(int32_t nTheDBIdx) {
    return pUserData() ? SkillData(pUserData()->older->fleetSkillDic.get(nTheDBIdx)) : SkillData();
}
MedalData K7DAziMgr::GetMyMedalItemData(int64_t nTheDBIdx) {
    return pUserData() ? MedalData(pUserData()->older->medalDic.get(nTheDBIdx)) : MedalData();
}
ItemData K7DAziMgr::FindItemData(int32_t nTheInfoIdx) { return FindOwned<ItemData>(&UserData::itemdic, nTheInfoIdx); }
SkillData K7DAziMgr::GetSkillData_VDL(const SkillInfo* pTheSkill) {
    return pTheSkill ? FindOwned<SkillData>(&UserData::skilldic, pTheSkill->nIdx) : SkillData();
}
PlaneData K7DAziMgr::GetMyPlane(int32_t nTheInfozIdx) {
    if (auto worn = nTheInfozIdx == -1 && Equipment() ? Equipment()->equippedPlaneItem() : nullptr)
        nTheInfozIdx = worn->nInfoIdx;
    return FindOwned<PlaneData>(&UserData::planedic, nTheInfozIdx);
}
std::vector<TacticianData> K7DAziMgr::GetMyTacticianList() {
    std::vector<TacticianData> all;
    if (auto* my = pUserData())
        for (auto& [nDBIdx, pTactician] : my->older->tacticianDic) all.emplace_back(pTactician);
    return all;
}

List<int64_t> K7DAziMgr::GetMyItemList(bool bTheWeapon, bool bTheEquip, bool bTheSpecial) {
    List<int64_t> all;
    auto* my = pUserData();
    if (!my) return all;
    for (auto& [nDBIdx, pItem] : my->itemdic) {
        ItemData item(pItem);
        if (!item.isOk() || !item.infoItem) continue;
        auto& i = *item.infoItem;
        if (!bTheWeapon
            && (i.bIsMachineGun || i.bIsCannon || i.bIsRocket || i.bIsMissile || i.bIsAirMine || i.bIsBomb
                || i.bIsTorpedo))
            continue;
        if (!bTheEquip && (i.bIsArmor || i.bIsEngine || i.bIsPropeller)) continue;
        if (!bTheSpecial
            && (i.bIsSpecial || i.bIsDecal || i.bIsGuildMark || i.bIsMedal || i.bIsTactician || i.bIsNationMark
                || i.bIsNoseArt))
            continue;
        all.push_back(nDBIdx);
    }
    std::ranges::sort(all);
    return all;
}
std::vector<ItemData> K7DAziMgr::GetMyItemDataList(bool bTheWeapon, bool bTheMaterial, bool bTheSpecial) {
    std::vector<ItemData> all;
    auto* my = pUserData();
    if (!my) return all;
    for (auto& [nDBIdx, pItem] : my->itemdic) {
        ItemData item(pItem);
        if (item.isOk() && (!bTheWeapon || item.isEquipItem()) && (!bTheMaterial || item.isMaterialItem())
            && (!bTheSpecial || item.isSpecialItem()))
            all.push_back(item);
    }
    return all;
}

const RVRNodeData* K7DAziMgr::GetRVRNodeData(int32_t nTheNodeIdx) {
    if (!pData()) return nullptr;
    auto& nodes = pData()->rvrlistdata.rvrNodeDataDic;
    auto i = nodes.find(nTheNodeIdx);
    return i == nodes.end() ? nullptr : &i->second;
}

const SkillInfo* K7DAziMgr::GetSkillInfo_VDL(int32_t nTheCharacterClass, int32_t nTheUIGroupIdx,
                                             int32_t nTheUIGroup_SubIdx) {
    if (!pRequest()) return nullptr;
    for (auto* row : Sheet<SkillInfo>())
        if (row->bIsUse && row->nUIGroupIdx == nTheUIGroupIdx && row->nUIGroup_SubIdx == nTheUIGroup_SubIdx
            && row->nClass == nTheCharacterClass)
            return row;
    DebugEx::LogWarning("ERR~~~!! GetSkillInfo TempSkillInfo == null [{0}] [{1}]", nTheUIGroupIdx, nTheUIGroup_SubIdx);
    return nullptr;
}
}
