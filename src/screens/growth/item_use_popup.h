// The effects that used items have left on the player, up to ten.
#pragma once
#include "ui/popup.h"

namespace KVR7 {
class UI_Inventory_UseItem_ListItem;

class UI_ItemUse_Popup : public UI_BasePopup<UI_ItemUse_Popup> {
    BOUND(UILabel, lbl_Empty);
    SUB_LIST(UI_Inventory_UseItem_ListItem, m_lstInventory_UseItem_ListItemz, "pref_Inventory_UseItem_ListItem00..09");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Confirm);

public:
    static void SetPopup();

private:
    void FrameWorkInit() override;
    void OnShow() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
};
}
