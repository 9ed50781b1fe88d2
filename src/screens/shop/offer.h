// What all windows that sell a row of the shop have in common: its price, its sale, and paying for it.
#pragma once
#include "state/shop_data.h"
#include "tables/shop.h"
#include "ui/framework.h"

namespace KVR7 {

inline constexpr const char *kGhemIcon = "Icon_Gham", *kCashIcon = "Icon_Cash";

const ShopListInfo* FirstRowOf(const After_ShopListInfoz*); // it stands for its group; null: there is none
const IAP4CashInfo* ProductOf(const ShopListInfo&);         // null: it is not sold by the store
bool IsProduct(const ShopListInfo&);

int32_t BuyCaption(const ShopListInfo&);               // a companion is taken on, everything else is bought
void ShowPrice(UI_FrameWork_Button&, const ShopData&); // on the button that pays it
bool OpenStoreIfShort(const ShopData&);                // false: the purse is enough
bool HasNeverBought(); // the amber of the first purchase is doubled, whatever it comes with
void BuyProduct(const IAP4CashInfo*);

// Of a sale: the price before, how much less it is now, and one more for free. Without one nothing is seen.
class UI_Sale_Marks : public UI_Base {
    BOUND(Transform, trn_sales_Price_Discount, trn_ListItem_PlusOne);
    BOUND(UILabel, lbl_Sales_Buy_Original_Price, lbl_Sales_Discount, lbl_PlusOne);

public:
    void Set(const ShopData&);
};
}
