// Shops, purchases and coupons.
#pragma once
#include "row.h"

namespace InfozLib {

// Everything for sale. A list is headed by the row whose number is its nShopInfoIdx.
RECORD(ShopListInfo) {
    bool FIELDS(bIsSpecial, bIsEngine);
    int32_t FIELD(nListType); // SHOPLIST_TYPE: one entry is bought, or all together
    bool FIELD(bIsBomb);
    Text FIELD(szIconName); // "" or "-": the icon of the goods
    int32_t FIELD(nItemNameIdx);
    bool FIELDS(bIsMachineGun, bIsTorpedo);
    int32_t FIELD(nItemType); // goods: 0 item, 2 ghem, 3 cash, 21 companion, 32 guardian
    int32_t FIELD(nShopType); // SHOP_TYPE
    Text FIELD(szItemType);
    Text FIELD(szBgPrefab); // background of a package
    Text FIELD(szThumbNail);
    bool FIELDS(bIsAirMine, bIsTactician);
    int32_t FIELD(nCnt); // how many of it
    bool FIELDS(bIsArmor, bIsDecal);
    int32_t FIELD(nDescIdx);
    int32_t FIELD(nSortIdx); // place in the shop
    bool FIELDS(bIsNoseArt, bIsNationMark);
    int32_t FIELDS(nIdx, nEffectPeriodMinute);
    bool FIELDS(bIsMedal, bIsMissile);
    int32_t FIELDS(nPeriodMinute, nPercent);
    int32_t FIELD(nSalesLabel); // sticker: 1, 2 limited, 3 hot, 4 new
    bool FIELD(bIsCannon);
    int32_t FIELD(nPriceType); // PRICE_TYPE
    bool FIELD(bUse);          // for sale
    bool FIELD(bIsHeavyCannonBullet);
    int32_t FIELD(nItemInfoIdx); // the goods, a row of the sheet for their kind
    int32_t FIELD(nShopInfoIdx); // the list
    bool FIELD(bIsRocket);
    int32_t FIELD(nIAPIdx); // product of the app store, -1 none
    bool FIELDS(bIsPropeller, bIsGuildMark, bIsHeavyCannon);
    int32_t FIELD(nPrice); // 1 or more
};
// By list, then entry.
RECORD(After_ShopListInfoz) { Dict<int32_t, Ptr<ShopListInfo>> FIELD(_data); };

// Products of the app stores, listed with the cash. The store's answers are written into szStorePriceString,
// fStorelocalizedPrice and szStoreIsoCurrencyCode.
RECORD(IAP4CashInfo) {
    bool FIELD(bIsFirstBuyGetBonus); // shows that the first purchase counts twice
    int32_t FIELD(nIAPValueBonus);
    Text FIELD(szIconName);
    int32_t FIELD(nIAPValue);    // cash
    Text FIELD(szIAPKey_Google); // what the product is called in the stores
    int32_t FIELD(nOrder);
    int32_t FIELD(nPackageIdx); // a shop list that comes with it
    float FIELD(fPrice4LimitedRatio);
    Text FIELDS(szStorePriceString, szIAPKey_OneStore);
    int32_t FIELD(nIdx);
    float FIELD(fStorelocalizedPrice);
    int32_t FIELD(nMembershipType);
    Text FIELD(szIAPKey_IOS);
    bool FIELD(bIsDisplay);
    int32_t FIELD(nGhemBonus);
    Text FIELDS(szPriceUnit, szIAPKey_Google_Test);
    int32_t FIELD(nIAPDescIdx);
    Text FIELD(szIAPKey_Test);
    int32_t FIELDS(nPriceStringIdx, nIAPNameIdx);
    Text FIELD(szStoreIsoCurrencyCode);
    int32_t FIELDS(nGhem, nPrice);
    int32_t FIELD(nMembershipMinute); // membership
};

// The same, listed with the ghem.
RECORD(IAP4GhemInfo, IAP4CashInfo){};

// Steps of the limited sale.
RECORD(Limited_ItemInfo) {
    Text FIELD(szImgName);
    int32_t FIELD(nIAPInfoIdx); // IAP4CashInfo
    int32_t FIELD(nIdx);
};

RECORD(BannerInfo) {
    Text FIELD(szVariableName);
    int32_t FIELDS(nIdx, nValueType);
    Text FIELD(szValue);
};

RECORD(gInfo_CouponInfo_OneStore) {
    int32_t FIELDS(nStart_Hour, nStart_Day, nStart_Second, nStart_Month, nStart_Minute, nEnd_Hour, nEventType);
    Text FIELD(szDesc);
    int32_t FIELD(nEnd_Minute);
    Text FIELD(szCouponNum);
    int32_t FIELDS(nCash, nIdx, nCouponType, nStart_Year, nEnd_Month, nEnd_Year, nEnd_Second, nGhem, nEnd_Day);
    int32_t FIELDS(nShopInfozIdx5, nShopInfozIdx4, nShopInfozIdx6, nShopInfozIdx1, nShopInfozIdx0, nShopInfozIdx3);
    int32_t FIELD(nShopInfozIdx2);
};

RECORD(gInfo_CouponInfoSheetList) {
    int32_t FIELDS(nEventType, nUse, nIdx);
    Text FIELDS(szSheetName, szComment);
};

}
