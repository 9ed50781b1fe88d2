#include "items.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(ItemInfo, After_ItemInfoz_Medal, ItemAirplaneWeightInfo, After_ItemAirplaneWeightInfoz);
RECORD_TABLES(ItemBuildupAttributeInfo, After_ItemBuildupAttributeInfoz, ItemGradeInfo, ItemQualityValueInfo);
RECORD_TABLES(ItemTypeWeightInfo, ItemPieceInfo, Limited_ItemInfo, ItemSubOptInfo, ItemSubOptUpgradeInfo);
RECORD_TABLES(After_ItemSubOptUpgradeInfoz, ItemUpgrade, After_ItemUpgradeInfoz, ItemUpgradeInfo);
RECORD_TABLES(EquipSlotMinUpgradeSubOptInfo, EquipSlotUpgradePriceInfo, SetItemInfo, After_SetItemInfoz, BoxItemInfo);
RECORD_TABLES(After_BoxItemInfoz, DropItemPercentInfo, After_DropItemPercentInfoz, After_ItemStarGroupForDropInfoz);
RECORD_TABLES(_InfozSubOpt);

}
