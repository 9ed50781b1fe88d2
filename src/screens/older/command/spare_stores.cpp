/*
 * Runs a potion popup, an offer popup, a row for cash products and the views that hold the
 * airplane on sale. The potion popup keeps a count within what may still be bought and turns the
 * result code of its request into an effect or a notice. The views store the airplane, note in
 * m_bRefreshModel whether the model has to change, and ask for a refresh. The views of boxes also
 * switch each other off through a message that carries a name.
 */
#include "spare_stores.h"
#include "app/k7dazi_mgr.h"
#include "core/result_codes.h"
#include "service/request.h"
#include "state/user_data.h"
#include "tables/airplanes.h"
#include "texts/growth.h"
#include "texts/hud.h"
#include "texts/shop.h"
#include "texts/tips.h"
#include "ui/common_popup.h"

namespace KVR7 {
WINDOW(UI_EXP_Potion_Popup)
WINDOW(UI_Buy_Popup)
WINDOW(UI_Resource_Purchase_ListItem)
WINDOW(UI_Resource_Purchase_Popup)
WINDOW(UI_Gatcha_Airplane_RTT)
WINDOW(UI_Sales_ListItem_RTT)
WINDOW(UI_Sales_ListItem_BG00)

// -- Potions

void UI_EXP_Potion_Popup::FrameWorkInit() {
    SetTitle(Say::StrongTea);
    SetButtonEvent(btn_EXP_Potion_Quantity_UP, [this] { AddItemCnt(1); });
    SetButtonEvent(btn_EXP_Potion_Quantity_Down, [this] { AddItemCnt(-1); });
    m_pFrameWork_Tip->Set(Say::TipTitleStrongTea, Say::TipStrongTea);
    m_pFrameWork_Button_TypeD->Set(Say::BuyNow, [this] { Buy(); });
}
void UI_EXP_Potion_Popup::UpdateView_Main() {
    auto& my = *K7DAziMgr::pUserData();
    SetTexts({{lbl_EXP_Potion_ItemTitle, Say::StrongTea},
              {lbl_EXP_Potion_ItemType, Say::DrinkIt},
              {lbl_EXP_Potion_Context, Say::MoreExperienceForAWhile},
              {lbl_Cash_Price, Say::TeaPriceEach},
              {lbl_Cash_Price_Total, Say::TeaPriceTogether},
              {lbl_EXP_Potion_Quantity, Say::HowManyCups}});
    SetLabelText(lbl_EXP_Potion_ItemCount, Lang(Say::MoreTeaToday, my.GetExpPotionRemainCnt()));
    SetLabelText(lbl_Cash_Price_Value, my.GetExpPotionCashPrice());
    // The total follows the count: at a price of 30, three cups show 90.
    SetLabelText(lbl_Cash_Price_Value_Total, my.GetExpPotionCashPrice() * m_nItemCnt);
    SetLabelText(lbl_EXP_Potion_Quantity_Value, m_nItemCnt);
}
void UI_EXP_Potion_Popup::AddItemCnt(int32_t nTheMore) {
    const int32_t nRemain = K7DAziMgr::pUserData()->GetExpPotionRemainCnt();
    DebugEx::LogWarning("K7DAziMgr.pUserData.GetExpPotionRemainCnt() [{0}] [{1}]", nRemain, m_nItemCnt + nTheMore);
    // With 2 left, a step up from 2 gives 3 and is cut back to 2; a step down from 0 stays at 0.
    // The clamp needs nRemain to be 0 or more.
    m_nItemCnt = std::clamp(m_nItemCnt + nTheMore, 0, nRemain);
    RefreshUI();
}
void UI_EXP_Potion_Popup::Buy() {
    // The count can be brought down to 0, and then no request is made.
    if (m_nItemCnt <= 0) return;
    // The request hands its result straight back. Both general failures share one notice, and a
    // code not named here is only logged.
    switch (const ERRCODE nCode = K7DAziMgr::pRequest()->ReqVDLExpPotionCashBuy(m_nItemCnt)) {
        using enum ERRCODE;
    case SUCCESS: return Celebrate(trn_EXP_Potion_Effect);
    case FAIL:
    case EXPPOTIONBUY_FAIL: return UI_Common_Popup::Tell(Say::TeaPurchaseFailed);
    case EXPPOTIONBUY_FAIL_CASH: return UI_Common_Popup::Tell(Say::NoAmberForTea);
    case EXPPOTIONBUY_FAIL_FULL: return UI_Common_Popup::Tell(Say::NoMoreTeaToday);
    default: return DebugEx::LogWarning("Log ReqVDLExpPotionCashBuy [{0}]", nCode);
    }
}

// -- One offer

void UI_Buy_Popup::SetPopup(const After_ShopListInfoz* pGroup, int32_t nTheShopType, int32_t nTheListType,
                            const ShopData& offer) {
    if (!CheckInstance()) return;
    Post<_Msg4Client_UI_Buy_Popup>([&](auto& msg) {
        msg.pAfter_ShopListInfoz = pGroup;
        msg.ShopData = offer;
        msg.nShopType = nTheShopType;
        msg.nListType = nTheListType;
    });
}
// The types are taken from the row; without one both are sent as -1.
void UI_Buy_Popup::SetPopup(const After_ShopListInfoz* pGroup, const ShopListInfo* pRow, const ShopData& offer) {
    SetPopup(pGroup, pRow ? pRow->nShopType : -1, pRow ? pRow->nListType : -1, offer);
}
void UI_Buy_Popup::FrameWorkInit() {
    m_pMyResources_Ghem->SetShowResources(ENUM_MY_RESOURCES::Ghem);
    m_pMyResources_Cash->SetShowResources(ENUM_MY_RESOURCES::Cash);
    m_pFrameWork_Button_TypeD_Buy->Set("", [] {});
}
void UI_Buy_Popup::DoMsg(const BasePacket* pThePacket) {
    if (As<_Msg4Client_UI_Buy_Popup>(pThePacket)) Show();
}
void UI_Buy_Popup::UpdateView_Main() {
    // The list holds addresses, so that the bound labels themselves are written and not copies.
    for (auto* pLabel : {&lbl_Sales_Buy_Original_Price, &lbl_Sales_Buy_Discount_Price,
                         &lbl_Purchase_Information_Price_Value, &lbl_Sales_Discount, &lbl_Item_Explane})
        SetLabelText(*pLabel, Lang(Say::Ready));
}

void UI_Resource_Purchase_ListItem::SetIAPInfo(const IAP4CashInfo* pTheProduct) {
    m_pIAP4CashInfo = pTheProduct;
    Show();
    Bus().PostRefresh();
}

// -- The airplane that is sold

void UI_BaseSoldAirplane::SetAirplaneInfo(int32_t nTheAirplaneInfozIdx) {
    SetAirplaneInfo(Infoz<AirplaneInfo>(nTheAirplaneInfozIdx));
}

void UI_Gatcha_Airplane_RTT::InitSetting() {
    UI_BaseSoldAirplane::InitSetting();
    // Names this view with bIsEnable false, which by the rule in DoMsg turns off the others and
    // leaves this one as it is.
    Post<_Msg4Client_RTT_SetActive>([this](auto& msg) {
        msg.bIsEnable = false;
        msg.szRTTName = GetGameObject().name;
    });
}
void UI_Gatcha_Airplane_RTT::SetAirplaneInfo(const AirplaneInfo* pTheInfo) {
    // Compared by index and before the pointer is replaced, or old and new would be the same. A
    // null on either side counts as a change. The view is shown and refreshed even when the model
    // stays.
    m_bRefreshModel = !pTheInfo || !m_pAirplaneInfo || pTheInfo->nIdx != m_pAirplaneInfo->nIdx;
    m_pAirplaneInfo = pTheInfo;
    Show();
    Bus().PostRefresh();
}
void UI_Gatcha_Airplane_RTT::DoMsg(const BasePacket* pThePacket) {
    auto* p = As<_Msg4Client_RTT_SetActive>(pThePacket);
    // The flag must equal the match of names. With true and the name A, A goes on and B does
    // nothing; with false and the name A, B goes off and A does nothing.
    if (p && !p->szRTTName.empty() && p->bIsEnable == (p->szRTTName == GetGameObject().name)) SetActive(p->bIsEnable);
}

void UI_Sales_ListItem_RTT::SetAirplaneInfo(const AirplaneInfo* pTheInfo) {
    // Compared by pointer, so a first call with null also ends here, as the member starts as null.
    if (pTheInfo == m_pAirplaneInfo) return;
    m_pAirplaneInfo = pTheInfo;
    m_bRefreshModel = true;
    RefreshUI();
}
}
