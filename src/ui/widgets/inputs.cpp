/*
 * Turns touches into a share, a whole number or a search text. InitSetting wires the controls
 * once. After that the slider hands its value to two callbacks, the pad keeps its number in
 * m_nInputValue and redraws, and the search bar posts its text as a message.
 */
#include "inputs.h"
#include "app/messages/older_guild.h"
#include "tables/global_value.h"
#include "texts/account.h"

namespace KVR7 {
WINDOW(UI_FrameWork_Slider)
WINDOW(UI_FrameWork_NumberPad)
WINDOW(UI_FrameWork_SearchView)

void UI_FrameWork_Slider::InitSetting() {
    auto tell = [this](const Callback& callback) {
        if (callback) callback(m_fSliderValue());
    };
    Slider().SetForeground(spr_FrameWork_Slider_On);
    // The callback is read when the event fires, so one set after InitSetting is heard too, and an
    // unset one is skipped.
    Slider().onChange.Set([this, tell] { tell(m_deleCallback_OnChange); });
    Slider().onDragFinished = [this, tell] { tell(m_deleCallback_DragFinish); };
}
void UI_FrameWork_Slider::UpdateView_Main() { // only now is it known how wide its place has made it
    Slider().GetGameObject().Get<UIWidget>()->UpdateAnchors();
    Slider().SetThumb(&spr_FrameWork_Slider_Thumb->GetTransform());
}
void UI_FrameWork_Slider::SetSliderEnable(bool bTheValue) {
    for (auto* pTouch : Slider().GetGameObject().GetAll<UITouch>()) pTouch->enabled = bTheValue;
    Slider().GetGameObject().Get<UIWidget>()->SetAlpha(bTheValue ? 1 : 0.45f);
}

void UI_FrameWork_NumberPad::InitSetting() {
    for (int32_t i = 0; i <= 9; ++i) {
        SetLabelText(m_lstDigitz[i], i);
        SetButtonEvent(m_lstKeyz[i], [this, i] { AddNumber(i); });
    }
    SetButtonEvent(btn_Backspace, [this] {
        // Whole division drops the last digit: 123 becomes 12, and 0 stays 0.
        m_nInputValue /= 10;
        RefreshUI(true);
    });
}
void UI_FrameWork_NumberPad::AddNumber(int32_t nTheDigit) {
    // Widened to 64 bits before the range check: 214748364 takes a 7, but an 8 would make
    // 2147483648, so that key changes nothing.
    if (const int64_t nLonger = int64_t(m_nInputValue) * 10 + nTheDigit; std::in_range<int32_t>(nLonger))
        m_nInputValue = int32_t(nLonger);
    RefreshUI(true);
}

void UI_FrameWork_SearchView::InitSetting() {
    // Typed brackets such as [ff7060] stay text and don't colour the label.
    lbl_FrameWork_Search_InputBar->supportEncoding = false;
    Bar().SetLabel(lbl_FrameWork_Search_InputBar);
    Bar().characterLimit = GlobalValue::nMaxNickNameLen;
    SetButtonEvent(btn_FrameWork_Search, [this] {
        Post<_Msg4Client_FleetSearch>([&](auto& msg) {
            msg.bIsFleetSearch = true;
            msg.szFleetSearchText = Bar().Value();
        });
    });
}
void UI_FrameWork_SearchView::UpdateView_Main() {
    SetTexts({{lbl_FrameWork_Search, Say::Search}});
    Bar().SetDefaultText(Lang(Say::Search));
}
}
