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
#include "tables/shop.h"
#include "tables/skills.h"
#include "tables/strings.h"

namespace KVR7 {

// -- Texts

Text K7DAziMgr::GetLangString(const BaseStringInfo* pTheRow) {
    return CheckInstance() ? InfozMgr::Instance().GetLangString(pTheRow) : "";
}
std::string_view K7DAziMgr::GetNowLang() { return CheckInstance() ? EnumName(InfozMgr::Instance().GetNowLang()) : ""; }

std::string K7DAziMgr::GetAirplaneIconPath(const AirplaneInfo* pTheAirplane) {
    return CheckInstance() && pTheAirplane ? "plane_icon_" + pTheAirplane->szModelFileName : "";
}
std::string K7DAziMgr::GetAirplaneIconPath(int32_t nTheAirplaneInfozIdx) {
    return CheckInstance() ? GetAirplaneIconPath(Infoz<AirplaneInfo>(nTheAirplaneInfozIdx)) : "";
}

// Every character of the separators parts the text on its own: "3;x,7" with ";," gives 3 and 7, as
// "x" is no number.
std::vector<int32_t> K7DAziMgr::ParseStringToIntList(std::string_view szTheString, std::string_view szTheSaparatorz) {
    std::vector<int32_t> numbers;
    if (szTheSaparatorz.empty()) szTheSaparatorz = " \t\r\n";
    // For "12,5" and ",", the parts are 0 to 2 and 3 to 4; then from is 5, past the size of 4, and
    // the loop ends. The last part has no separator behind it, so min() turns npos into the size.
    // Without that, npos + 1 would wrap to 0 and start the text again.
    for (size_t from = 0, to; from <= szTheString.size(); from = to + 1) {
        to = std::min(szTheString.find_first_of(szTheSaparatorz, from), szTheString.size());
        if (auto n = ParseNumber<int32_t>(Trim(szTheString.substr(from, to - from)))) numbers.push_back(*n);
    }
    return numbers;
}

// -- The hero

int64_t K7DAziMgr::GetMyPilotIdx() { return pPCInfo() ? pPCInfo()->nPilotIdx : -1; }
// Without a hero the nation is MIDDLE, so bIsAxis() and bIsAlli() both say no.
NATION K7DAziMgr::GetNationCode() { return pPCInfo() ? NATION(pPCInfo()->nNationCode) : NATION::MIDDLE; }
int64_t K7DAziMgr::GetMyGhem() { return pPCInfo() ? pPCInfo()->nGhem : 0; }
int64_t K7DAziMgr::GetMyCash() { return pPCInfo() ? pPCInfo()->nCash : 0; }

// Null without a hero or without an equipment record. The hero's record holds the object, so ask
// again rather than keep the pointer.
static _EquippedItem* Equipment() {
    auto* pc = K7DAziMgr::pPCInfo();
    return pc ? pc->dicEquipped.get() : nullptr;
}
Ptr<_BaseItemInfo> K7DAziMgr::GetEquippedThing(ITEM_EQUIPPOS nThePos) {
    return Equipment() ? Equipment()->GetEquippedItem<_BaseItemInfo>(nThePos) : nullptr;
}
Ptr<_SkillItemInfo> K7DAziMgr::GetEquippedSkillInfo(ITEM_EQUIPPOS nThePos) {
    return Equipment() ? Equipment()->dicEquippedSkill.get(nThePos) : nullptr;
}
// Asks the user data, while GetEquippedSkillInfo() reads the hero's equipment record.
SkillData K7DAziMgr::GetEquippedSkill(ITEM_EQUIPPOS nThePos) {
    return pUserData() ? pUserData()->GetEquippedSkill(nThePos) : SkillData();
}

// -- What the player owns

template <class Data> static Data Owned(const auto UserData::*all, int64_t nTheDBIdx) {
    auto* my = K7DAziMgr::pUserData();
    return my ? Data((my->*all).get(nTheDBIdx)) : Data();
}
// Walks the whole dictionary, as its keys are the things' own numbers and not those of their rows.
// If several things share a row, the first one met is taken; null entries are skipped.
template <class Data> static Data FindOwned(const auto UserData::*all, int32_t nTheInfoIdx) {
    if (auto* my = K7DAziMgr::pUserData())
        for (auto& [nDBIdx, pThing] : my->*all)
            if (pThing && pThing->nInfoIdx == nTheInfoIdx) return Data(pThing);
    return Data();
}

ItemData K7DAziMgr::GetMyItemData(int64_t nTheDBIdx) { return Owned<ItemData>(&UserData::itemdic, nTheDBIdx); }
ItemData K7DAziMgr::FindItemData(int32_t nTheInfoIdx) { return FindOwned<ItemData>(&UserData::itemdic, nTheInfoIdx); }
SkillData K7DAziMgr::GetSkillData_VDL(const SkillInfo* pTheSkill) {
    return pTheSkill ? FindOwned<SkillData>(&UserData::skilldic, pTheSkill->nIdx) : SkillData();
}
PlaneData K7DAziMgr::GetMyPlane(int32_t nTheInfozIdx) {
    // -1 is replaced by the row number of the plane that is worn. With no equipment or no plane
    // on, it stays -1 and is searched for like any other number.
    if (auto worn = nTheInfozIdx == -1 && Equipment() ? Equipment()->equippedPlaneItem() : nullptr)
        nTheInfozIdx = worn->nInfoIdx;
    return FindOwned<PlaneData>(&UserData::planedic, nTheInfozIdx);
}

std::vector<ItemData> K7DAziMgr::GetMyItemDataList(bool bTheWeapon, bool bTheMaterial, bool bTheSpecial) {
    std::vector<ItemData> all;
    auto* my = pUserData();
    if (!my) return all;
    for (auto& [nDBIdx, pItem] : my->itemdic) {
        ItemData item(pItem);
        // A switch that is off lets its test pass. With all three off, every item that isOk() is
        // listed; with two on, an item must be of both kinds.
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
    // Points into the dictionary itself, so it must not be kept beyond a change of the nodes.
    return i == nodes.end() ? nullptr : &i->second;
}

const SkillInfo* K7DAziMgr::GetSkillInfo_VDL(int32_t nTheCharacterClass, int32_t nTheUIGroupIdx,
                                             int32_t nTheUIGroup_SubIdx) {
    // Leaves before the warning below, which therefore tells of a sheet that was searched in vain.
    if (!pRequest()) return nullptr;
    for (auto* row : Sheet<SkillInfo>())
        if (row->bIsUse && row->nUIGroupIdx == nTheUIGroupIdx && row->nUIGroup_SubIdx == nTheUIGroup_SubIdx
            && row->nClass == nTheCharacterClass)
            return row;
    DebugEx::LogWarning("ERR~~~!! GetSkillInfo TempSkillInfo == null [{0}] [{1}]", nTheUIGroupIdx, nTheUIGroup_SubIdx);
    return nullptr;
}

K7DAziMgr::ShopGroups K7DAziMgr::GetShopList(SHOP_TYPE nTheShopType) {
    ShopGroups groups;
    if (!CheckInstance()) return groups;
    // One fitting entry brings in its whole group, once. Entries of that group that are not in use
    // or belong to another shop type come along, so whoever shows the goods has to check each
    // entry again.
    auto isOffered = [&](auto& entry) {
        return entry.value && entry.value->bUse && entry.value->nShopType == Int(nTheShopType);
    };
    for (auto* group : Sheet<After_ShopListInfoz>())
        if (std::ranges::any_of(group->_data, isOffered)) groups.push_back(group);
    return groups;
}
}
