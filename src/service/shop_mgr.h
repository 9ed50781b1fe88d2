// The shop's rules.
#pragma once
#include "state/locator.h"

namespace InfozLib {
struct ShopListInfo;
}

namespace Link::ShopMgr {

using Offers = std::vector<const InfozLib::ShopListInfo*>;

// What is bought together: all of a package, or one entry of another list.
ERRCODE GetShopItemList(int32_t nTheShopListIdx, int32_t nTheShopItemIdx, Offers& OutOffers);

// Buys for ghem or cash. The buyer can say what the price was when they decided; -1: they don't care.
ERRCODE ShopBuy(int32_t nTheShopListIdx, int32_t nTheShopItemIdx, int32_t nThePrice, bool bTheIsOnePlusOne,
                ItemList& OutItems);

ItemList Grant(const Offers&); // however full the bag is

float ExportFloat(std::string_view szThePrice); // of a price as a store writes it
}
