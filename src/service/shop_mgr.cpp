/*
 * Sells the shop's offers for ghem or cash. ShopBuy collects what belongs to a purchase through
 * GetShopItemList, makes its checks, takes the money and lets Grant hand out the goods. Nothing
 * here pays money back, so whatever can refuse a purchase has to come before the payment. The hero
 * is the shared _::mydata, which must be set before anything is bought or granted.
 */
#include "shop_mgr.h"
#include "core/codes.h"
#include "core/result_codes.h"
#include "core/text.h"
#include "state/shop_data.h"
#include "state/user_data.h"
#include "tables/enums.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/shop.h"

namespace Link::ShopMgr {
using namespace InfozLib;

static bool IsMercenarySlot(const ShopListInfo& offer) {
    return offer.nItemType == GACHAITEM_TYPE::ITEM && offer.nItemInfoIdx == Int(ITEMIDX::MERCENARY_SLOT);
}

// Things that one has only once.
static bool IsOwned(const ShopListInfo& offer) {
    auto& my = *_::mydata;
    if (IsMercenarySlot(offer)) return my.pcinfo->nMercenarySlotBuyCnt >= MAX::MERCENARY_SLOT_CNT;
    if (GACHAITEM_TYPE::IsMercenary(offer.nItemType)) {
        auto own = my.TryGetMercenaryData(offer.nItemInfoIdx);
        // An offer with an nIAPIdx of 0 or more doesn't count as owned, even if the mercenary is
        // open already.
        return offer.nIAPIdx < 0 && own && own.IsOpen();
    }
    return GACHAITEM_TYPE::IsGuardian(offer.nItemType) && my.skilldic.contains(offer.nItemInfoIdx);
}

// Only real items need room in the bag. The count is multiplied before the bag is asked: 30 pieces
// at one plus one are looked up as 60.
static int32_t PlacesFor(const ShopListInfo& offer, int32_t nTheTimes) {
    if (offer.nItemType != GACHAITEM_TYPE::ITEM || IsMercenarySlot(offer)) return 0;
    return _::mydata->PlacesFor(offer.nItemInfoIdx, nTheTimes * offer.nCnt);
}

// OutOffers is added to, not cleared, so it must come in empty for the result to mean anything.
// For a package nTheShopItemIdx is ignored.
ERRCODE GetShopItemList(int32_t nTheShopListIdx, int32_t nTheShopItemIdx, Offers& OutOffers) {
    auto* heading = Infoz<ShopListInfo>(nTheShopListIdx);
    auto* list = Infoz<After_ShopListInfoz>(nTheShopListIdx);
    if (!heading || !list) return ERRCODE::SHOPBUY_FAIL_LISTIDX;
    bool bIsPackage = heading->nListType == Int(SHOPLIST_TYPE::PACKAGE);
    if (!bIsPackage && heading->nListType != Int(SHOPLIST_TYPE::NORMAL)) return ERRCODE::SHOPBUY_FAIL_LISTIDX;
    for (auto& [nIdx, offer] : list->_data)
        if (bIsPackage || nIdx == nTheShopItemIdx) OutOffers.push_back(offer.get());
    return OutOffers.empty() ? ERRCODE::SHOPBUY_FAIL_ITEMIDX : ERRCODE::SUCCESS;
}

ERRCODE ShopBuy(int32_t nTheShopListIdx, int32_t nTheShopItemIdx, int32_t nThePrice, bool bTheIsOnePlusOne,
                ItemList& OutItems) {
    auto& my = *_::mydata;
    auto* heading = Infoz<ShopListInfo>(nTheShopListIdx);
    // A missing heading passes here, but GetShopItemList refuses it, so below this point heading
    // is not null.
    if (heading && !ShopData(heading).bUse()) return ERRCODE::SHOPBUY_FAIL_NOT_SELL;
    Offers offers;
    if (auto result = GetShopItemList(nTheShopListIdx, nTheShopItemIdx, offers); result != ERRCODE::SUCCESS)
        return result;

    if (std::ranges::any_of(offers, [](auto* offer) { return !ShopData(offer).bUse(); }))
        return ERRCODE::SHOPBUY_FAIL_NOT_SELL;

    // A normal list sells one offer at that offer's price, a package goes at its heading's. The
    // kind of money is the heading's in both cases.
    const ShopData sold(heading->nListType == Int(SHOPLIST_TYPE::NORMAL) ? offers[0] : heading);
    const bool bIsOnePlusOne = sold.bOnePlusOne();
    int32_t nPlaces = 0;
    for (auto* offer : offers) nPlaces += PlacesFor(*offer, bIsOnePlusOne ? 2 : 1);
    if (nPlaces > my.nInventoryRemainSlotCnt()) return ERRCODE::FAIL_INVENTORYFULL;
    if (std::ranges::any_of(offers, [](auto* offer) { return IsOwned(*offer); }))
        return ERRCODE::SHOPBUY_FAIL_DUPLICATE;

    auto nPrice = sold.nPriceNow();
    // If the buyer saw 300 and it costs 500 by now, the purchase ends here with nothing taken.
    // With -1 neither the price nor the one plus one is compared.
    if (nPrice < 1 || (nThePrice != -1 && (nThePrice != nPrice || bTheIsOnePlusOne != bIsOnePlusOne)))
        return ERRCODE::SHOPBUY_FAIL_GHEM;
    switch (PRICE_TYPE(heading->nPriceType)) {
    case PRICE_TYPE::GHEM:
        if (!my.UseGhem(nPrice)) return ERRCODE::SHOPBUY_FAIL_GHEM;
        break;
    case PRICE_TYPE::CASH:
        if (!my.UseCash(nPrice)) return ERRCODE::SHOPBUY_FAIL_CASH;
        break;
    default: return ERRCODE::SHOPBUY_FAIL; // only the app stores sell for real money
    }
    OutItems = Grant(offers);
    if (bIsOnePlusOne) {
        // The second round leaves out what the hero owns by now, such as a guardian that the first
        // round put into skilldic; the other offers are granted again.
        std::erase_if(offers, [](auto* offer) { return IsOwned(*offer); });
        for (auto& item : Grant(offers)) OutItems.push_back(item);
    }
    return ERRCODE::SUCCESS;
}

// Checks neither payment nor ownership; that is the caller's part. Ghem, cash and mercenary slots
// are credited but don't appear in the returned list, and unknown types are passed over.
ItemList Grant(const Offers& offers) {
    auto& my = *_::mydata;
    ItemList items;
    for (auto* offer : offers) switch (offer->nItemType) {
        case GACHAITEM_TYPE::ITEM:
            if (IsMercenarySlot(*offer))
                my.MercenarySlotExtend();
            else if (Ptr<_ItemInfo> item; my.AddItem(offer->nItemInfoIdx, 1, 1, offer->nCnt, {}, false, &item) && item)
                items.push_back(item);
            break;
        case GACHAITEM_TYPE::GHEM: my.AddGhem(offer->nCnt, false); break;
        case GACHAITEM_TYPE::CASH: my.AddCash(offer->nCnt); break;
        case GACHAITEM_TYPE::MERCENARY: items.push_back(my.AddMercenary(offer->nItemInfoIdx).mercenaryInfo); break;
        case GACHAITEM_TYPE::GUARDIAN:
            if (Ptr<_SkillItemInfo> guardian; my.AddGuardianItem(offer->nItemInfoIdx, &guardian))
                items.push_back(guardian);
            break;
        default: break;
        }
    return items;
}

// Keeps digits and dots only: "$1,200.50" becomes "1200.50" and so 1200.5. What can't be read as a
// number gives 0.
float ExportFloat(std::string_view szThePrice) {
    std::string digits;
    for (char c : szThePrice)
        if ((c >= '0' && c <= '9') || c == '.') digits += c;
    return ParseNumber<float>(digits).value_or(0);
}
}
