// Explains a feature. A tip button opens it by itself (UI_FrameWork_Tip::Set).
#pragma once
#include "popup.h"

namespace KVR7 {

class UI_Tip_Popup : public UI_BasePopup<UI_Tip_Popup> {
    BOUND(Transform, trn_UIScrollText);
    BOUND(UILabel, lbl_Tip_Text_01);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD);

public:
    static void SetPopup(const Wording& title, const Wording& context);
    static void OpenTipPopup(std::string szTheTitle, std::string szTheContext); // whether there is one or not
    std::string m_szTitle, m_szContext;

private:
    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
};
}
