// The forge: three offers of equipment, for filings or cash, and a button for three others.
#pragma once
#include "ui/popup.h"

namespace KVR7 {
class UI_Forging_ListItem;
class UI_MyResources;

// The window has no setter for its content. It draws from ForgingDataMgr, so opening it needs no
// data from the caller.
class UI_Forging_Popup : public UI_BasePopup<UI_Forging_Popup> {
    BOUND(UILabel, lbl_Free_Renewal, lbl_Free_Renewal_Value, lbl_Free_Renewal_Time, lbl_Free_Renewal_Time_Value,
          lbl_Forging_Change, lbl_Forging_Material, lbl_Forging_Material_Value);
    // The order of these rows matters: FrameWorkInit numbers them by it, and the number picks the
    // offer each one shows and buys.
    SUB_LIST(UI_Forging_ListItem, m_lstForging_ListItemz, "pref_Forging_ListItem01..03");
    SUB(UI_FrameWork_Button, m_pForging_Item_Change);
    SUB(UI_MyResources, m_pMyResources_Cash);
    SUB(UI_FrameWork_Tip, m_pForging_Tip);
    SUB(UI_Common_Notice, m_pCommon_Notice);

    void FrameWorkInit() override;
    void OnShow() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void OnClick_Btn_Forging_Item_Change();
};
}
