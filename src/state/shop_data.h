// An offer of the shop, as screens show it, with the sale that may be on.
#pragma once
#include "item_data.h"

namespace InfozLib {
struct IAP4CashInfo;
}

namespace Link {

class ShopData {
public:
    explicit ShopData(const InfozLib::ShopListInfo* row) : infoShopListInfo(row) {}

    const InfozLib::ShopListInfo* infoShopListInfo;     // null: nothing
    std::unique_ptr<BaseItemData> shopItemData() const; // what is sold; null for money and the like
    ItemData itemData() const;                          // ... if it is an item
    const InfozLib::IAP4CashInfo* infoIAP4Cash() const; // null: not for real money
    int32_t nIdx() const;
    Text szName() const; // its own, or else that of what is sold; so are the next two
    Text szDesc() const;
    Text szIconName() const;

    int32_t nPrice() const; // of the list; -1: no offer
    int32_t nSalePrice() const;
    bool bSaleEvent() const { return nSalePrice() < nPrice(); }
    int32_t nPriceNow() const { return std::min(nSalePrice(), nPrice()); } // that the buyer sees and pays
    bool bUse() const;
    bool bOnePlusOne() const;
    bool bIsIAPShop() const;
    int32_t nGachaFailCnt() const;
};
}
