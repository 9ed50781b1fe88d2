/*
 * Turns table rows and the player's data into what screens show: words, colours, icon names and
 * filtered lists. Item words go from the item's type through one shared table to a row of text.
 * Shop lists run a filter over the groups of the sheet and judge a group by its first entry in
 * use. While K7DAziMgr or the player's data is missing, the lookups that need them return
 * something empty or zero. The lists of groups and quests hold plain pointers that own nothing.
 */
#include "older_lookups.h"
#include "core/codes.h"
#include "core/older_enums.h"
#include "debug_ex.h"
#include "k7dazi_mgr.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "tables/airplanes.h"
#include "tables/global_value.h"
#include "tables/items.h"
#include "tables/quests.h"
#include "tables/shop.h"
#include "texts/gear.h"
#include "texts/shop.h"
#include "texts/town.h"

namespace KVR7 {

// -- Words for things

// Rows of "StringInfo"
static constexpr struct {
    // The key that FindItemType compares; an item type without a line here falls back to the
    // general words of the callers.
    std::string_view szItemType;
    int32_t nName, nStat;
} kItemTypes[] = {
    {ITEM_TYPE::GUN, Say::GunIsWeapon, Say::Attack},         {ITEM_TYPE::CANNON, Say::CannonIsWeapon, Say::Attack},
    {ITEM_TYPE::ROCKET, Say::RocketIsWeapon, Say::Attack},   {ITEM_TYPE::MISSILE, Say::MissileIsWeapon, Say::Attack},
    {ITEM_TYPE::AIRMINE, Say::MineIsWeapon, Say::Attack},    {ITEM_TYPE::BOMB, Say::BombIsWeapon, Say::Attack},
    {ITEM_TYPE::TORPEDO, Say::TorpedoIsWeapon, Say::Attack}, {ITEM_TYPE::ARMOR, Say::KindArmour, Say::Defence},
    {ITEM_TYPE::PROPELLER, Say::KindBoots, Say::Pace},       {ITEM_TYPE::ENGINE, Say::KindCloak, Say::Life},
};
// Gives null instead of the end of the table, so that callers can test the result before they read
// it.
static const auto* FindItemType(const ItemInfo& item) {
    auto* type = std::ranges::find(kItemTypes, std::string_view(item.szItemType), [](auto& t) { return t.szItemType; });
    return type == std::end(kItemTypes) ? nullptr : type;
}

Text OlderLookups::GetItemTypeString(const ItemInfo* pTheItem) {
    if (!K7DAziMgr::Instance() || !pTheItem) return "";
    if (auto* type = FindItemType(*pTheItem)) return LangString(type->nName);
    // Reached only by types outside the table: special ones still get a word, others an empty
    // text.
    return pTheItem->bIsSpecial ? LangString(Say::ShopGoods) : "";
}
Text OlderLookups::GetItemStatType(const ItemInfo* pTheItem) {
    if (!K7DAziMgr::Instance() || !pTheItem) return "";
    auto* type = FindItemType(*pTheItem);
    // Unlike the name, the stat has a word for unlisted types too, so it is empty only without an
    // item or a manager.
    return LangString(type ? type->nStat : Say::Effect);
}

int32_t OlderLookups::GetItemStatValue(const ItemInfo* pTheItem, int32_t nTheUpgrade) {
    if (!K7DAziMgr::Instance() || !pTheItem) return 0;
    // The steps run from 1 to 15, so an upgrade of 0 reads the row of step 1, and 20 reads that of
    // step 15.
    auto* upgrade = Infoz<After_ItemUpgradeInfoz>(pTheItem->nItemUpgradeInfoIdx, std::clamp(nTheUpgrade, 1, 15));
    return upgrade ? upgrade->nValue : 0;
}
int32_t OlderLookups::GetItemStatValue(const ItemData& item) {
    // A thing without its own record counts as upgrade 0, which the other overload raises to step
    // 1.
    return GetItemStatValue(item.infoItem, item.itemInfo ? item.itemInfo->nUpgrade : 0);
}

std::string OlderLookups::GetItemColoredString(std::string_view szTheString, int32_t nTheBuildUp) {
    static constexpr const char* kColors[] = {"FFFFFF", "A0FF4B", "30E156", "E3EE1C", "EEC61C", "EE911C",
                                              "EE4C1C", "3D95FE", "4C2CFE", "AE1CEE", "AE1CFF", "AB10EE",
                                              "AE1CEE", "AE1CFF", "AB10EE", "AE1CEE"};
    // There are 16 colours, so 0 to 15 are valid; outside that the text comes back without tags.
    // "Gun" with 1 becomes "[A0FF4B]Gun[-]".
    if (nTheBuildUp < 0 || nTheBuildUp >= std::ssize(kColors)) return std::string(szTheString);
    return Format("[{0}]{1}[-]", kColors[nTheBuildUp], szTheString);
}

Text OlderLookups::GetAirplaneTypeString(const AirplaneInfo* pTheAirplane) {
    // In the order of their names
    static constexpr int32_t kClasses[] = {
        PLANE_CLASS::FIGHTER_SPEED,  PLANE_CLASS::FIGHTER_ATTACK, PLANE_CLASS::BOMBER_HEAVY, PLANE_CLASS::BOMBER_DIVE,
        PLANE_CLASS::BOMBER_TORPEDO, PLANE_CLASS::AWACS_HEAL,     PLANE_CLASS::AWACS_ATTACK};
    if (!K7DAziMgr::Instance() || !pTheAirplane) return "";
    auto* i = std::ranges::find(kClasses, pTheAirplane->nClass);
    // The place in kClasses is added to the first row of text, so both have to keep the same order
    // without gaps: BOMBER_HEAVY stands at 2 and reads ClassScout + 2.
    return i == std::end(kClasses) ? "" : LangString(Say::ClassScout + static_cast<int32_t>(i - kClasses));
}

// -- What the player owns

SkillData OlderLookups::GetMySkillData(int64_t nTheDBIdx) {
    return K7DAziMgr::pUserData() ? SkillData(K7DAziMgr::pUserData()->skilldic.get(nTheDBIdx)) : SkillData();
}
SkillData OlderLookups::GetGuildSkillData(int32_t nTheDBIdx) {
    // Fleet skills lie in the older part of the player's data, apart from the player's own skills
    // in skilldic.
    return K7DAziMgr::pUserData() ? SkillData(K7DAziMgr::pUserData()->older->fleetSkillDic.get(nTheDBIdx))
                                  : SkillData();
}
std::vector<TacticianData> OlderLookups::GetMyTacticianList() {
    std::vector<TacticianData> all;
    if (auto* my = K7DAziMgr::pUserData())
        for (auto& [nDBIdx, pTactician] : my->older->tacticianDic) all.emplace_back(pTactician);
    return all;
}

List<int64_t> OlderLookups::GetMyItemList(bool bTheWeapon, bool bTheEquip, bool bTheSpecial) {
    List<int64_t> all;
    auto* my = K7DAziMgr::pUserData();
    if (!my) return all;
    for (auto& [nDBIdx, pItem] : my->itemdic) {
        ItemData item(pItem);
        // Without its table row a thing has no kind flags to judge it by, so it is left out.
        if (!item.isOk() || !item.infoItem) continue;
        auto& i = *item.infoItem;
        // Each switch only takes kinds away. A thing with none of these flags stays in the list
        // even when all three are off, and one with flags of two groups goes as soon as either is
        // off.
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
    // Ascending numbers make the order independent of how itemdic is walked.
    std::ranges::sort(all);
    return all;
}

// -- The shop

static const ShopListInfo* FirstForSale(const After_ShopListInfoz& group) {
    // Empty entries and those not in use are skipped; a group with nothing in use gives null, and
    // the filters below leave it out.
    for (auto& [n, entry] : group._data)
        if (entry && entry->bUse) return entry.get();
    return nullptr;
}
// The filter gets the group by reference, never null, and the groups keep the order of the sheet.
static OlderLookups::ShopGroups GroupsWith(auto wanted) {
    OlderLookups::ShopGroups groups;
    if (K7DAziMgr::Instance())
        for (auto* group : Sheet<After_ShopListInfoz>())
            if (wanted(*group)) groups.push_back(group);
    return groups;
}

OlderLookups::ShopGroups OlderLookups::GetRecommandShopList() {
    return GroupsWith([](auto& group) {
        auto* first = FirstForSale(group);
        // Only the first entry in use counts: a recommended entry further down does not bring its
        // group in.
        return first && first->nShopType == Int(SHOP_TYPE::NORMAL_RECOMMAND);
    });
}
OlderLookups::ShopGroups OlderLookups::GetGachaShopList() {
    return GroupsWith([](auto& group) {
        auto* first = FirstForSale(group);
        return first && first->nShopType == Int(SHOP_TYPE::GACHA) && first->nListType == Int(SHOPLIST_TYPE::GACHA);
    });
}

template <class Product> static void AddPackages(OlderLookups::ShopGroups& groups) {
    for (auto* product : Sheet<Product>()) {
        // Pushed before the check on purpose of position: a product without a group leaves a null
        // in its place, so the list stays in step with the rows of the product sheet.
        groups.push_back(Sheet<After_ShopListInfoz>().Find(product->nPackageIdx));
        if (!groups.back()) DebugEx::LogWarning("Log TempAfter_ShopListInfoz == null [{0}]", product->nPackageIdx);
    }
}
OlderLookups::ShopGroups OlderLookups::GetIAPShopList(int32_t nTheSubTabIdx) {
    ShopGroups groups;
    if (!K7DAziMgr::Instance()) return groups;
    if (nTheSubTabIdx == 0) AddPackages<IAP4CashInfo>(groups);
    if (nTheSubTabIdx == 1) AddPackages<IAP4GhemInfo>(groups);
    // Any other tab number ends here with an empty list.
    return groups;
}

// -- Quests, by what the player has to do with them

std::vector<const QuestSetupInfo*> OlderLookups::GetQuestList(int32_t nTheRecvPos) {
    constexpr int32_t kAhead = 10; // levels that a quest may be above the player
    auto* my = K7DAziMgr::pUserData();
    if (!my) return {};
    std::vector<const QuestSetupInfo*> quests;
    // A quest has to be switched on, belong to this receiving place, and be for the player's
    // nation or for MIDDLE, which passes for everyone. At level 20 quests with a least level up to
    // 30 show.
    for (auto* quest : Sheet<QuestSetupInfo>())
        if (quest->nRecvPos == nTheRecvPos && quest->nIsOnOff == 1 && quest->nMinLevel <= my->nLevel() + kAhead
            && (quest->nNationCode == Int(NATION::MIDDLE) || quest->nNationCode == Int(K7DAziMgr::GetNationCode())))
            quests.push_back(quest);
    // False sorts before true, hence the negations. A quest in questcleardic starts with 0, one
    // only in questdodic with 1, 0, one in neither with 1, 1, 0, and one only in questcompletedic
    // with 1, 1, 1. The quest number settles ties.
    std::ranges::sort(quests, {}, [&](auto* quest) { // rewards first, then tasks, then news, then completed ones
        return std::tuple(!my->older->questcleardic.contains(quest->nIdx), !my->older->questdodic.contains(quest->nIdx),
                          my->older->questcompletedic.contains(quest->nIdx), quest->nIdx);
    });
    return quests;
}

// -- Chat, and the icons of rewards

std::string OlderValues::FormatChatColor(std::string_view szTheString, CHAT_TYPE nTheType) {
    // Called on the spot, so that the choice of colour ends in one value; types without a colour
    // give an empty one.
    auto color = [&]() -> std::string_view {
        switch (nTheType) {
        case CHAT_TYPE::NORMAL: return GlobalValue::szColor_NORMAL;
        case CHAT_TYPE::FLEET: return GlobalValue::szColor_FLEET;
        case CHAT_TYPE::WHISPER: return GlobalValue::szColor_WHISPER;
        case CHAT_TYPE::RVR: return GlobalValue::szColor_RVR;
        case CHAT_TYPE::FORMATION: return GlobalValue::szColor_FORMATION;
        case CHAT_TYPE::SYSTEM: return GlobalValue::szColor_SYSTEM;
        default: return "";
        }
    }();
    // No colour means no tags at all, since empty brackets would otherwise end up in the text.
    return color.empty() ? std::string(szTheString) : Format("[{0}]{1}[-]", color, szTheString);
}
std::string OlderValues::GetIconName_RewardType(POST_TYPE nTheRewardType) {
    // A number without a row in the item table gives an empty icon name instead of failing.
    auto icon = [](int32_t nItemInfoIdx) -> std::string {
        auto* item = Infoz<ItemInfo>(nItemInfoIdx);
        return item ? item->szIconName : "";
    };
    switch (nTheRewardType) {
    case POST_TYPE::GHEM: return icon(Int(ITEMIDX::GHEM));
    case POST_TYPE::CASH: return icon(Int(ITEMIDX::CASH));
    case POST_TYPE::SKILLPOINT: return icon(14079);
    case POST_TYPE::TECHPOINT: return icon(14018);
    case POST_TYPE::FUEL: return icon(14069);
    case POST_TYPE::MEMBERSHIP: return icon(14077);
    case POST_TYPE::EXP: return icon(14076);
    // These kinds are known but get no icon name here; they return early so that the warning below
    // is kept for unexpected ones.
    case POST_TYPE::ITEM:
    case POST_TYPE::TATICIAN:
    case POST_TYPE::MEDAL: return "";
    default: DebugEx::LogWarning("Log pTempMovieAdRewardInfo.nRewardType [{0}]", Int(nTheRewardType)); return "";
    }
}
}
