/*
 * Answers what an offer is called, costs and contains by joining its list row, the thing it sells
 * and a sale from the event list. Nothing is cached, so prices follow that list as it is now.
 * Without a row, name and description are empty, and number and list price are -1.
 */
#include "shop_data.h"
#include "data.h"
#include "tables/infoz_mgr.h"
#include "tables/shop.h"
#include "tables/strings.h"

namespace Link {
using namespace InfozLib;

static Ptr<_EventSaleItem> Sale(const ShopData& shop) { return _::data->eventlistdata.GetEventSale(shop.nIdx()); }

std::unique_ptr<BaseItemData> ShopData::shopItemData() const { return BaseItemData::Convert(infoShopListInfo); }

ItemData ShopData::itemData() const {
    auto sold = shopItemData();
    // Hands out a copy, since `sold` is destroyed on return.
    auto* item = dynamic_cast<ItemData*>(sold.get());
    return item ? *item : ItemData();
}

const IAP4CashInfo* ShopData::infoIAP4Cash() const {
    return bIsIAPShop() ? Infoz<IAP4CashInfo>(infoShopListInfo->nIAPIdx) : nullptr;
}

int32_t ShopData::nIdx() const { return infoShopListInfo ? infoShopListInfo->nIdx : -1; }

Text ShopData::szName() const {
    if (!infoShopListInfo) return "";
    // The offer's own text wins; only without one is the thing that is sold asked.
    if (auto* text = Sheet<StringInfo>().Find(infoShopListInfo->nItemNameIdx)) return text->szString_KOR;
    auto sold = shopItemData();
    return sold ? sold->szName() : "";
}

Text ShopData::szDesc() const {
    if (!infoShopListInfo) return "";
    if (auto* text = Sheet<StringInfo>().Find(infoShopListInfo->nDescIdx)) return text->szString_KOR;
    auto sold = shopItemData();
    return sold ? sold->szDesc() : "";
}

Text ShopData::szIconName() const {
    auto sold = shopItemData();
    return sold ? sold->szIconName() : "";
}

int32_t ShopData::nPrice() const { return infoShopListInfo ? infoShopListInfo->nPrice : -1; }

int32_t ShopData::nSalePrice() const {
    auto sale = Sale(*this);
    // May lie above the list price. nPriceNow() takes the lower one: list 100 and sale 120 give
    // 100.
    return sale ? sale->nPrice : nPrice();
}

bool ShopData::bUse() const {
    auto sale = Sale(*this);
    // A sale decides alone, so it can open an offer that the list has switched off, or close one
    // that is on.
    return sale ? sale->nUse == 1 : infoShopListInfo && infoShopListInfo->bUse;
}

bool ShopData::bOnePlusOne() const {
    auto sale = Sale(*this);
    return sale && sale->nOnePlusOne == 1;
}

bool ShopData::bIsIAPShop() const { return infoShopListInfo && infoShopListInfo->nIAPIdx > 0; }
int32_t ShopData::nGachaFailCnt() const { return _::data->nGachaFailCntz.get(nIdx()); }
}
