/*
 * Names the item records for RECORD_TABLES and turns the comma-separated columns of a set into
 * bonuses and item rows. The items are looked up in the ItemInfo table, so that has to be filled
 * first.
 */
#include "items.h"
#include "core/record_tables.h"
#include "core/text.h"
#include "infoz_mgr.h"

namespace InfozLib {

RECORD_TABLES(ItemInfo, ItemGradeInfo, ItemQualityValueInfo, ItemTypeWeightInfo, ItemSubOptInfo, ItemSubOptUpgradeInfo);
RECORD_TABLES(After_ItemSubOptUpgradeInfoz, SetItemInfo, _InfozSubOpt, After_SetItemInfoz, EquipSlotUpgradePriceInfo);
RECORD_TABLES(EquipSlotMinUpgradeSubOptInfo, BoxItemInfo, After_BoxItemInfoz, ItemUpgrade, After_ItemUpgradeInfoz);
RECORD_TABLES(ItemUpgradeInfo, ItemAirplaneWeightInfo, After_ItemAirplaneWeightInfoz, ItemBuildupAttributeInfo);
RECORD_TABLES(After_ItemBuildupAttributeInfoz, After_ItemInfoz_Medal, ItemPieceInfo, DropItemPercentInfo);
RECORD_TABLES(After_DropItemPercentInfoz, After_ItemStarGroupForDropInfoz);

List<Ptr<_InfozSubOpt>> After_SetItemInfoz::listSubOptInfoz() const {
    List<Ptr<_InfozSubOpt>> bonuses;
    auto upgrades = Split(szItemSubOptUpgradez, ',');
    for (auto& option : Split(szItemSubOptInfoIdxz, ',')) {
        auto n = bonuses.size();
        auto bonus = Make<_InfozSubOpt>();
        // An unreadable option stays in the list as -1, so the bonuses after it keep the place of
        // the worn item they belong to.
        bonus->nSubOptIdx = ParseNumber<int32_t>(Trim(option)).value_or(-1);
        // Paired by position: options "7,9" with levels "3" give 7 at level 3 and 9 at level 1.
        bonus->nSubOptUpgrade = n < upgrades.size() ? ParseNumber<int32_t>(Trim(upgrades[n])).value_or(1) : 1;
        bonuses.push_back(bonus);
    }
    return bonuses;
}

std::vector<const ItemInfo*> After_SetItemInfoz::listInfoItemz() const {
    std::vector<const ItemInfo*> items;
    for (auto n : InfozMgr::TryStingToIntList(szItemInfoIdxz))
        if (auto* item = Sheet<ItemInfo>().Find(n)) items.push_back(item);
    return items;
}

}
