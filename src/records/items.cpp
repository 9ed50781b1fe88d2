#include "items.h"
#include "core/record_tables.h"

namespace _Preset {

RECORD_TABLES(_BaseItemInfo, _ItemInfo, _PlaneItemInfo, _SkillItemInfo, _TacticianItemInfo, _MedalItemInfo);
RECORD_TABLES(_MercenaryItemInfo, _CashItemInfo, _GhemInfo, _PointItemInfo, _ItemSubOpt, _ItemEffect, _ItemSetInfo);
RECORD_TABLES(_PlaneRemodelSlot, _ItemSellResult, _ItemLog, _ShopLog, _List_ItemBase);

}
