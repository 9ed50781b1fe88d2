// The terms. The player can leave them only by agreeing; the notice about saving follows.
#pragma once
#include "popup.h"

namespace KVR7 {

class UI_Condition_Popup : public UI_BasePopup<UI_Condition_Popup> {
    BOUND_LIST(Transform, m_lstMarkz, "trn_Condition_Check_01..03");
    BOUND_LIST(UILabel, m_lstTextz, "lbl_Condition_Context_01..03");
    BOUND_LIST(UIButton, m_lstCheckz, "btn_Condition_Context_Check_01..03");
    BOUND_LIST(UIButton, m_lstLinkz, "btn_Condition_Context_ShortCut_01..02");
    BOUND(Transform, trn_Condition_Context_03);
    BOUND(UITexture, txr_Condition_NPC_Texture);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Apply_All);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Apply);

    void InitSetting() override;
    void FrameWorkInit() override;
    void UpdateView_Main() override;
    Routine Do_Apply_All();
    void Agree();
    std::array<bool, 3> m_bIsCheckBox{}; // the third, for news, is neither shown nor needed
};
}
