// For what a tap can't say: a share, a number, a name to look for.
#pragma once
#include "ui/ui_base.h"

namespace KVR7 {

class UI_FrameWork_Slider : public UI_Base { // from 0 to 1
    BOUND(Transform, trn_FrameWork_Slider);
    BOUND(UISprite, spr_FrameWork_Slider_On, spr_FrameWork_Slider_Thumb);

public:
    using Callback = std::function<void(float fValue)>;
    void SetCallback_OnChange(Callback callback) { m_deleCallback_OnChange = std::move(callback); }
    void SetCallback_DragFinish(Callback callback) { m_deleCallback_DragFinish = std::move(callback); }
    void SetSliderValue(float fTheValue) { Slider().Set(fTheValue, false); } // no callback hears of that
    float m_fSliderValue() const { return Slider().Value(); }
    void SetSliderEnable(bool); // false: pale and still

private:
    void InitSetting() override;
    void UpdateView_Main() override;
    UISlider& Slider() const { return *trn_FrameWork_Slider->GetGameObject().Get<UISlider>(); }
    Callback m_deleCallback_OnChange, m_deleCallback_DragFinish;
};

class UI_FrameWork_NumberPad : public UI_Base {
    BOUND_LIST(UILabel, m_lstDigitz, "lbl_Number_0..9");
    BOUND_LIST(UIButton, m_lstKeyz, "btn_Number_0..9");
    BOUND(UILabel, lbl_InputValue);
    BOUND(UIButton, btn_Backspace);

public:
    int32_t m_nInputValue = 0;
    void AddNumber(int32_t nTheDigit); // unless the number would get too large

private:
    void InitSetting() override;
    void UpdateView_Main() override { SetLabelText(lbl_InputValue, Amount(m_nInputValue)); }
};

class UI_FrameWork_SearchView : public UI_Base { // posts _Msg4Client_FleetSearch
    BOUND(Transform, trn_FrameWork_Search);
    BOUND(UILabel, lbl_FrameWork_Search, lbl_FrameWork_Search_InputBar);
    BOUND(UIButton, btn_FrameWork_Search);

public:
    int32_t m_nGletListPageIdx = 0; // kept for its screen

private:
    void InitSetting() override;
    void UpdateView_Main() override;
    UIInput& Bar() const { return *trn_FrameWork_Search->GetGameObject().Get<UIInput>(); }
};
}
