// What only screens of the older game look up. K7DAziMgr and _gValueMgr have these functions.
#pragma once
#include "app/client.h"
#include "core/enums.h"
#include "state/item_data.h"

namespace InfozLib {
struct After_ShopListInfoz;
struct QuestSetupInfo;
}

namespace KVR7 {

struct OlderLookups {
    // What kind of thing it is, and what it makes better, in words.
    static Text GetItemTypeString(const ItemInfo*);
    static Text GetItemTypeString(const ItemData& item) { return GetItemTypeString(item.infoItem); }
    static Text GetItemTypeString(const Ptr<_ItemInfo>& p) { return GetItemTypeString(ItemData(p)); }
    static Text GetItemStatType(const ItemInfo*);
    static Text GetItemStatType(const ItemData& item) { return GetItemStatType(item.infoItem); }
    static Text GetItemStatType(const Ptr<_ItemInfo>& p) { return GetItemStatType(ItemData(p)); }
    static int32_t GetItemStatValue(const ItemInfo*, int32_t nTheUpgrade);
    static int32_t GetItemStatValue(const ItemData&);
    static std::string GetItemColoredString(std::string_view szTheString, int32_t nTheBuildUp);
    static Text GetAirplaneTypeString(const AirplaneInfo*);

    static SkillData GetMySkillData(int64_t nTheDBIdx);
    static SkillData GetGuildSkillData(int32_t nTheDBIdx);
    static std::vector<TacticianData> GetMyTacticianList();
    // Of the things that are fit for use: all but the kinds that are switched off, by number.
    static List<int64_t> GetMyItemList(bool bTheWeapon, bool bTheEquip, bool bTheSpecial);

    using ShopGroups = std::vector<const After_ShopListInfoz*>;
    static ShopGroups GetRecommandShopList();
    static ShopGroups GetGachaShopList();
    static ShopGroups GetIAPShopList(int32_t nTheSubTabIdx); // 0: cash, 1: ghem; null for a product without a group
    static std::vector<const QuestSetupInfo*> GetQuestList(int32_t nTheRecvPos);
};

struct OlderValues {
    static std::string FormatChatColor(std::string_view szTheString, CHAT_TYPE);
    static std::string GetIconName_RewardType(POST_TYPE);
};
}
