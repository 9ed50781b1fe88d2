#include "items.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(ItemInfo, ItemGradeInfo, ItemQualityValueInfo, ItemTypeWeightInfo, ItemSubOptInfo, ItemSubOptUpgradeInfo);
RECORD_TABLES(After_ItemSubOptUpgradeInfoz, SetItemInfo, _InfozSubOpt, After_SetItemInfoz, EquipSlotUpgradePriceInfo);
RECORD_TABLES(EquipSlotMinUpgradeSubOptInfo, BoxItemInfo, After_BoxItemInfoz, ItemUpgrade, After_ItemUpgradeInfoz);
RECORD_TABLES(ItemUpgradeInfo, ItemAirplaneWeightInfo, After_ItemAirplaneWeightInfoz, ItemBuildupAttributeInfo);
RECORD_TABLES(After_ItemBuildupAttributeInfoz, After_ItemInfoz_Medal, ItemPieceInfo, DropItemPercentInfo);
RECORD_TABLES(After_DropItemPercentInfoz, After_ItemStarGroupForDropInfoz);

}
