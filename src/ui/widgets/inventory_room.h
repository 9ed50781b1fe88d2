// How full the pack is, and more room for cash.
#pragma once
#include "ui/popup.h"

namespace KVR7 {

// Listens for both item and pilot refreshes, as either may change the used count or the total.
class UI_FrameWork_Item_Quantity : public UI_Base {
    BOUND(UILabel, lbl_Item_Quantity_Now);
    BOUND(UIButton, btn_Item_Quantity_Exetend);

    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
};

// Has no state of its own: price, cash and room are read at each redraw, so after a purchase it
// can stay open and offer the next one.
class UI_FrameWork_Item_Buy_Popup : public UI_BasePopup<UI_FrameWork_Item_Buy_Popup> {
    BOUND(Transform, trn_Reset_Effect);
    BOUND(UILabel, lbl_Common_Reset_Item_Context, lbl_Common_Reset_Item_Cost_Cash, lbl_Inventory_Now,
          lbl_Inventory_Value_Now, lbl_Inventory_Next, lbl_Inventory_Value_Next, lbl_Inventory_Buy_Price);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Confirm);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Cancel);

    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
};
}
