/*
 * Answers what a shop window needs to know about a row: whether the platform's store sells it,
 * what its button says, and whether the purse covers it. ProductOf decides the first, and
 * ShowPrice builds on it. A window tries a product with BuyProduct first; for other rows it calls
 * OpenStoreIfShort before it sends its own request. UI_Sale_Marks shows the discount of the same
 * offer.
 */
#include "offer.h"
#include "app/k7dazi_mgr.h"
#include "app/value_mgr.h"
#include "platform/iap_mgr.h"
#include "records/pilot.h"
#include "texts/battle.h"
#include "ui/common_popup.h"

namespace KVR7 {
WINDOW(UI_Sale_Marks)

const ShopListInfo* FirstRowOf(const After_ShopListInfoz* pGroup) {
    // A group may hold empty entries, so the first one with a row counts, not the first one of
    // all.
    if (pGroup)
        for (auto& [nIdx, pRow] : pGroup->_data)
            if (pRow) return pRow.get();
    return nullptr;
}

bool IsProduct(const ShopListInfo& row) {
    return row.nShopType == Int(SHOP_TYPE::IAP_CASH) || row.nShopType == Int(SHOP_TYPE::IAP_GHEM);
}
const IAP4CashInfo* ProductOf(const ShopListInfo& row) {
    // Products paid out in glimmer have a table of their own; its entries are handed on as the
    // common product type.
    if (row.nShopType == Int(SHOP_TYPE::IAP_GHEM)) return Infoz<IAP4GhemInfo>(row.nIAPIdx);
    return IsProduct(row) ? Infoz<IAP4CashInfo>(row.nIAPIdx) : nullptr;
}

int32_t BuyCaption(const ShopListInfo& row) {
    return row.nItemType == GACHAITEM_TYPE::MERCENARY ? Say::TakeCompanionOn : Say::Buy;
}
void ShowPrice(UI_FrameWork_Button& button, const ShopData& offer) {
    auto* pRow = offer.infoShopListInfo;
    auto* pProduct = pRow ? ProductOf(*pRow) : nullptr;
    // A product shows the store's own price text as its caption. If its entry is not found, it
    // falls back to the caption of its row.
    button.SetButtonLabel(pProduct ? Wording(_IAPMgr::PriceText(*pProduct)) : pRow ? BuyCaption(*pRow) : Say::Buy);
    // Products and a missing row are both treated as IAP, which ends in the default branch and
    // clears the price. The row's own price type is never read for them.
    switch (pRow && !IsProduct(*pRow) ? PRICE_TYPE(pRow->nPriceType) : PRICE_TYPE::IAP) {
    case PRICE_TYPE::GHEM: return button.SetPrice(kGhemIcon, offer.nPriceNow(), K7DAziMgr::GetMyGhem());
    case PRICE_TYPE::CASH: return button.SetPrice(kCashIcon, offer.nPriceNow(), K7DAziMgr::GetMyCash());
    // There is no purse for adverts, so the price is given as the balance too.
    case PRICE_TYPE::MOVIEAD: return button.SetPrice("Btn_AD_Reward", offer.nPriceNow(), offer.nPriceNow());
    default: return button.SetPrice("");
    }
}

// The offer must have a row; unlike ShowPrice, this does not check it. A purse that holds exactly
// the price is enough, and other price types never open the store.
bool OpenStoreIfShort(const ShopData& offer) {
    const auto nType = PRICE_TYPE(offer.infoShopListInfo->nPriceType);
    const int64_t nPrice = offer.nPriceNow();
    if (nType == PRICE_TYPE::GHEM && K7DAziMgr::GetMyGhem() < nPrice) {
        OpenStore(Currency::GHEM, true);
        return true;
    }
    if (nType == PRICE_TYPE::CASH && K7DAziMgr::GetMyCash() < nPrice) {
        OpenStore(Currency::CASH, true);
        return true;
    }
    return false;
}

// As long as no pilot is loaded, the purchase counts as the first.
bool HasNeverBought() { return !K7DAziMgr::pPCInfo() || K7DAziMgr::pPCInfo()->bIsFirstCashCharge(); }

void BuyProduct(const IAP4CashInfo* pProduct) {
    _gValueMgr::Instance()->m_bIsNeedAd_ApplicationPause = false; // who comes back from the store has not been away
    if (pProduct) _IAPMgr::Buy(*pProduct);
}

void UI_Sale_Marks::Set(const ShopData& offer) {
    const int64_t nPrice = offer.nPrice();
    SetActive(trn_sales_Price_Discount, offer.bSaleEvent());
    SetLabelText(lbl_Sales_Buy_Original_Price, Amount(nPrice));
    // From 1000 down to 700 gives 300 * 100 / 1000 = 30%. Fractions are cut off, so 300 down to
    // 200 shows 33%. A price of 0 shows 0% instead of dividing by it.
    SetLabelText(lbl_Sales_Discount, Format("{0}%", nPrice ? (nPrice - offer.nSalePrice()) * 100 / nPrice : 0));
    SetActive(trn_ListItem_PlusOne, offer.bOnePlusOne());
    SetLabelText(lbl_PlusOne, "1+1");
}
}
