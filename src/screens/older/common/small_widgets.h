// Small widgets of the older game.
#pragma once
#include "ui/ui_base.h"

namespace KVR7 {

class UI_FrameWork_Button_TypeA : public UI_Base { // always says "OK"
    BOUND(Transform, trn_FrameWork_Button_Abled);
    BOUND(UILabel, lbl_FrameWork_Button_Text);
    BOUND(UIButton, btn_FrameWork_Button);

public:
    void SetCallBack(Dele_VoidCallback);
    void SetEnabled(bool);

private:
    void InitSetting() override { SetEnabled(false); }
};

class UI_FrameWork_Button_Event : public UI_Base { // its screen fills it
public:
    BOUND(UILabel, lbl_FrameWork_Event_ButtonName, lbl_Event_Icon_Count);
    BOUND(UIButton, btn_FrameWork_Event_Frame);
    BOUND(UITexture, txr_Event_Icon);
};

// Opens and closes its object with the clips "Popup_Open" and "Popup_Close".
class UI_Popup_Base : public Component {
public:
    enum class AnimType { Popup_Open, Popup_Close };
    bool isPlaying = false, isOpen = false;
    void Init(GameObject& anchorTarget, int32_t nDepth);
    void SetPopup(AnimType); // ignored while a clip plays

private:
    Routine Play(bool bOpen);
};
}
