#include "shop.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(IAP4CashInfo, IAP4GhemInfo, gInfo_CouponInfo_OneStore, gInfo_CouponInfoSheetList, BannerInfo);
RECORD_TABLES(After_ShopListInfoz, ShopListInfo);

}
