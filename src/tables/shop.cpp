/*
 * Passes the record types of shop.h to RECORD_TABLES; IAP4GhemInfo inherits IAP4CashInfo's
 * columns.
 */
#include "shop.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(ShopListInfo, After_ShopListInfoz, IAP4CashInfo, IAP4GhemInfo, Limited_ItemInfo, BannerInfo);
RECORD_TABLES(gInfo_CouponInfo_OneStore, gInfo_CouponInfoSheetList);

}
