// A field and a button that ask first for an id and then for a name. The game of today signs in without them.
#pragma once
#include "ui/ui_base.h"

namespace KVR7 {

class UI_BaseLoginForm : public UI_Base {
protected:
    BOUND(Transform, trn_Login_Button);
    BOUND(UILabel, lbl_Login_State, lbl_Login_Text, lbl_Login);
    BOUND(UIButton, btn_Login);
    BOUND(UISprite, spr_Login_Bar);

    enum class LoginStep { None, Login, CheckNickName } m_nLoginStep = LoginStep::None;
    void SetStep(LoginStep); // the field begins with the id of last time, or empty
    virtual void OnClick_Btn_Login();
    virtual void LogIn(const std::string& /*szUserID*/) {}
    UIInput& Field() const { return *spr_Login_Bar->GetGameObject().Get<UIInput>(); }

    void InitSetting() override;
    void UpdateView_Main() override;
};
}
