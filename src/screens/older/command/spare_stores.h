// Stores that nothing opens, and of which only the first knows what it sells.
#pragma once
#include "screens/shop/offer.h"
#include "ui/widgets/counters.h"
#include "ui/widgets/model_view.h"

namespace KVR7 {

// AddItemCnt and Buy work on m_nItemCnt, and UpdateView_Main writes it out with the total price.
// The count is changed through AddItemCnt, which keeps it in range and refreshes the view.
class UI_EXP_Potion_Popup : public UI_BasePopup<UI_EXP_Potion_Popup> {
    BOUND(Transform, trn_EXP_Potion_Effect);
    BOUND(UILabel, lbl_Cash_Price, lbl_Cash_Price_Value, lbl_Cash_Price_Total, lbl_Cash_Price_Value_Total,
          lbl_EXP_Potion_Quantity, lbl_EXP_Potion_Quantity_Value, lbl_EXP_Potion_Context, lbl_EXP_Potion_ItemTitle,
          lbl_EXP_Potion_ItemType, lbl_EXP_Potion_ItemCount);
    BOUND(UIButton, btn_EXP_Potion_Quantity_UP, btn_EXP_Potion_Quantity_Down);
    SUB(UI_FrameWork_Tip, m_pFrameWork_Tip);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD);

    void FrameWorkInit() override;
    void UpdateView_Main() override;
    void AddItemCnt(int32_t);
    void Buy();
    int32_t m_nItemCnt = 1;
};

class UI_Buy_Popup : public UI_BasePopup<UI_Buy_Popup> {
    BOUND(UILabel, lbl_Sales_Buy_Original_Price, lbl_Sales_Buy_Discount_Price, lbl_Purchase_Information_Price_Value,
          lbl_Sales_Discount, lbl_Item_Explane);
    SUB(UI_MyResources, m_pMyResources_Ghem);
    SUB(UI_MyResources, m_pMyResources_Cash);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Buy);

public:
    static void SetPopup(const After_ShopListInfoz*, int32_t nTheShopType, int32_t nTheListType, const ShopData&);
    // Given the group alone, this sends -1 for both types and a ShopData made from nullptr. The
    // popup's own DoMsg opens it when the message arrives.
    static void SetPopup(const After_ShopListInfoz*, const ShopListInfo* = nullptr,
                         const ShopData& = ShopData(nullptr));
    void SetData(int32_t) { RefreshUI(true); }

private:
    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
};

class UI_Resource_Purchase_ListItem : public UI_Base {
public:
    // Kept as a plain pointer and not freed here, so the product has to outlive the row's use of
    // it.
    const IAP4CashInfo* m_pIAP4CashInfo = nullptr;
    void SetIAPInfo(const IAP4CashInfo*);
};

class UI_Resource_Purchase_Popup : public UI_Base {
public:
    SUB_LIST(UI_Resource_Purchase_ListItem, m_lstResource_Purchase_ListItemz, "pref_Resource_Purchase_ListItem00..03");
    SUB(UI_FrameWork_Close, m_pFrameWork_Close);
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton);

private:
    // Being shown only asks for a refresh; the rows get their products one at a time through
    // SetIAPInfo.
    void OnShow() override { Bus().PostRefresh(); }
};

// Knows which airplane is sold, and shows none.
class UI_BaseSoldAirplane : public UI_ModelView {
public:
    const AirplaneInfo* m_pAirplaneInfo = nullptr;
    // Tells that the model no longer fits m_pAirplaneInfo. The view of a box sets it anew on each
    // call, to false when the same airplane comes again; the view of a card only raises it.
    bool m_bRefreshModel = false;
    // Looks the airplane up and passes it to the virtual overload, so a derived class writes just
    // that one. Declaring it there hides this one, which is why both derived classes bring it back
    // with a using line.
    void SetAirplaneInfo(int32_t nTheAirplaneInfozIdx);
    virtual void SetAirplaneInfo(const AirplaneInfo*) = 0;

protected:
    // An override has to call this as well, as the view of a box does, or the render texture is
    // not set up.
    void InitSetting() override { SettingRenderTexture(); }

private:
    int32_t m_nTextureWidth() const override { return 1024; }
    int32_t m_nTextureHeight() const override { return 512; }
};
// Several of these can exist at once and tell themselves apart by the name of their game object.
// Two with the same name would go on together, and neither would turn the other off.
class UI_Gatcha_Airplane_RTT : public UI_BaseSoldAirplane { // from a box
public:
    using UI_BaseSoldAirplane::SetAirplaneInfo;
    void SetAirplaneInfo(const AirplaneInfo*) override;

private:
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
};
class UI_Sales_ListItem_RTT : public UI_BaseSoldAirplane { // on a card
public:
    using UI_BaseSoldAirplane::SetAirplaneInfo;
    void SetAirplaneInfo(const AirplaneInfo*) override; // the one that it has changes nothing
};

// What lies behind a package. It has two more looks, and the cards of today have their own.
class UI_Sales_ListItem_BG00 : public UI_Base {
    BOUND(Transform, trn_Sales_List_Item_BG);

public:
    void SetBGActive(bool bTheValue) { SetActive(trn_Sales_List_Item_BG, bTheValue); }

private:
    // The background stays off until SetBGActive is called with true.
    void InitSetting() override { SetBGActive(false); }
};
}
