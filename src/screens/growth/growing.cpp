/*
 * Draws the pieces that the growth windows share and links them to the shop. The Set methods write
 * straight to their labels and keep nothing, so a window must call them again whenever its data
 * changes. A ShopOffer looks up its table rows once, when it is made, and from them serves both
 * the price on a button and the message that opens the purchase popup.
 */
#include "growing.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/windows.h"
#include "records/account_messages.h"
#include "records/item_messages.h"
#include "screens/shop/refills.h"
#include "state/user_data.h"
#include "tables/shop.h"
#include "texts/growth.h"

namespace KVR7 {
WINDOW(UI_Material_Need)
WINDOW(UI_ItemOption_Rows)

bool IsNewsOfPlayer(const BasePacket* pThePacket) {
    return As<SM_K7_Msg_ItemRefresh>(pThePacket) || As<SM_K7_Msg_PilotRefresh>(pThePacket);
}

void OfferMaterial(ITEMIDX nTheItem) {
    for (auto& offer : Offers::kOfGrowth)
        if (offer.nItemInfoIdx == Int(nTheItem)) offer.Open();
}

void UI_Material_Need::Set(ITEMIDX nTheItem, int32_t nTheNeedCnt) {
    const int32_t nOwned = K7DAziMgr::pUserData()->GetItemCnt(Int(nTheItem));
    m_pFrameWork_IconSlot_Material->SetItemIcon(Int(nTheItem), false);
    SetLabelText(lbl_Material_Name, ItemData::Create(Int(nTheItem), 1).szOneLineName());
    SetTexts({{lbl_Material_Consume, Say::MaterialNeeded}, {lbl_Material_My, Say::MaterialYouHave}});
    SetLabelText(lbl_Material_Consume_Value, Price(nTheNeedCnt, nOwned));
    SetLabelText(lbl_Material_My_Value, Amount(nOwned));
}

void UI_ItemOption_Rows::Set(const ItemData& item) {
    // Walks all the rows, not just the options the item has, so that texts of an item shown before
    // are blanked: with two options, the last two rows get empty strings.
    for (size_t i = 0; i < m_lstItemOption_Textz.size(); ++i) {
        ItemData::Option option;
        const bool bHas = item.TryGetOption(i, option);
        SetLabelText(m_lstItemOption_Textz[i], bHas ? std::string(option.szName) : "");
        SetLabelText(m_lstItemOption_Valuez[i], bHas ? Amount(option.nValue) : "");
    }
    SetLabelText(lbl_ItemOption_None, item.isEquipItem() && !item.GetOptionCnt() ? Lang(Say::NoExtras) : "");
}

ShopOffer::ShopOffer(int32_t nTheShopListInfoIdx)
    : m_pShopListInfoz(Sheet<After_ShopListInfoz>().Find(nTheShopListInfoIdx)),
      m_pShopListInfoSample(FirstRowOf(m_pShopListInfoz)) {}
void ShopOffer::ShowPrice(UI_FrameWork_Button& button) const {
    // An offer that tests false has no row to read, so its type stays 0.
    const int32_t nPriceType = *this ? m_pShopListInfoSample->nPriceType : 0;
    const int32_t nPrice = ShopData(m_pShopListInfoSample).nPriceNow();
    if (nPriceType == Int(PRICE_TYPE::GHEM))
        button.SetPrice(kGhemIcon, nPrice, K7DAziMgr::GetMyGhem());
    else // real money is for the purchase popup to name
        button.SetPrice(nPriceType == Int(PRICE_TYPE::CASH) ? kCashIcon : "", nPrice, K7DAziMgr::GetMyCash());
}
void ShopOffer::Open() const {
    // Callers may open an offer without testing it; one that the shop lacks does nothing.
    if (!*this) return;
    Post<_Msg4Client_UI_Purchase_Popup>([&](auto& msg) {
        msg.pAfter_ShopListInfoz = m_pShopListInfoz;
        msg.nShopType = m_pShopListInfoSample->nShopType;
        msg.nListType = m_pShopListInfoSample->nListType;
        msg.ShopData = ShopData(m_pShopListInfoSample);
    });
}
}
