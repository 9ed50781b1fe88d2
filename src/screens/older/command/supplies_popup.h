// What the headquarters' supplies have just brought. It opens by itself.
#pragma once
#include "screens/older/hangar/item_questions.h"

namespace KVR7 {

class UI_Command_Supplies_Popup : public UI_BasePopup<UI_Command_Supplies_Popup> {
    BOUND(UILabel, lbl_Command_Supplies_Info);
    // Eight rows make a page; the page button leads to the rest of a longer list.
    SUB_LIST(UI_Inventory_SellItem_ListItem, m_lstInventory_SellItem_ListItemz,
             "pref_Inventory_SellItem_ListItem00..07");
    SUB(UI_FrameWork_PageButton, m_pFrameWork_PageButton);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Confirm);

public:
    static void SetPopup(const List<Ptr<_BaseItemInfo>>& lstTheItemz, int64_t nTheGhem);

private:
    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    // Both messages meet here, so whatever must happen on each opening belongs in this method.
    void Open(const List<Ptr<_BaseItemInfo>>& lstTheItemz, int64_t nTheGhem);
    void UpdateView_Main() override;
    // Kept after the message is gone, because turning a page or refreshing fills the rows from it
    // again.
    List<Ptr<_BaseItemInfo>> m_lstRewardItemz;
    int64_t m_nRewardGhem = 0;
};
}
