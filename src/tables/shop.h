// Shops, purchases and coupons.
#pragma once
#include "row.h"

namespace InfozLib {

struct ShopListInfo;

RECORD(IAP4CashInfo) {
    bool FIELD(bIsFirstBuyGetBonus);
    int32_t FIELD(nIAPValueBonus);
    Text FIELD(szIconName);
    int32_t FIELD(nIAPValue);
    Text FIELD(szIAPKey_Google);
    int32_t FIELDS(nOrder, nPackageIdx);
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
    int32_t FIELDS(nGhem, nPrice, nMembershipMinute);
};

RECORD(IAP4GhemInfo, IAP4CashInfo){};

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

RECORD(BannerInfo) {
    Text FIELD(szVariableName);
    int32_t FIELDS(nIdx, nValueType);
    Text FIELD(szValue);
};

RECORD(After_ShopListInfoz) { Dict<int32_t, Ptr<ShopListInfo>> FIELD(_data); };

RECORD(ShopListInfo) {
    bool FIELDS(bIsSpecial, bIsEngine);
    int32_t FIELD(nListType);
    bool FIELD(bIsBomb);
    Text FIELD(szIconName);
    int32_t FIELD(nItemNameIdx);
    bool FIELDS(bIsMachineGun, bIsTorpedo);
    int32_t FIELDS(nItemType, nShopType);
    Text FIELDS(szItemType, szBgPrefab, szThumbNail);
    bool FIELDS(bIsAirMine, bIsTactician);
    int32_t FIELD(nCnt);
    bool FIELDS(bIsArmor, bIsDecal);
    int32_t FIELDS(nDescIdx, nSortIdx);
    bool FIELDS(bIsNoseArt, bIsNationMark);
    int32_t FIELDS(nIdx, nEffectPeriodMinute);
    bool FIELDS(bIsMedal, bIsMissile);
    int32_t FIELDS(nPeriodMinute, nPercent, nSalesLabel);
    bool FIELD(bIsCannon);
    int32_t FIELD(nPriceType);
    bool FIELDS(bUse, bIsHeavyCannonBullet);
    int32_t FIELDS(nItemInfoIdx, nShopInfoIdx);
    bool FIELD(bIsRocket);
    int32_t FIELD(nIAPIdx);
    bool FIELDS(bIsPropeller, bIsGuildMark, bIsHeavyCannon);
    int32_t FIELD(nPrice);
};

}
