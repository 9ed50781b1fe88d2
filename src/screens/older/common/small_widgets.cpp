/*
 * Wires a button to one callback under a fixed caption, and opens or closes a popup's object by
 * playing a clip on it. SetPopup switches the object on and starts Play, which waits for the clip
 * to end and then leaves the object on or off. A button stays disabled until SetCallBack gives it
 * something to do.
 */
#include "small_widgets.h"
#include "engine/motion/animation.h"
#include "texts/common.h"

namespace KVR7 {
WINDOW(UI_FrameWork_Button_TypeA)
WINDOW(UI_FrameWork_Button_Event)

void UI_FrameWork_Button_TypeA::SetCallBack(Dele_VoidCallback callback) {
    SetButtonEvent(btn_FrameWork_Button, std::move(callback));
    SetEnabled(true);
}
void UI_FrameWork_Button_TypeA::SetEnabled(bool bTheValue) {
    SetButtonEnable(btn_FrameWork_Button, trn_FrameWork_Button_Abled, bTheValue);
    SetTexts({{lbl_FrameWork_Button_Text, Say::AllRight}});
}

void UI_Popup_Base::Init(GameObject& anchorTarget, int32_t nDepth) {
    auto& own = GetTransform();
    own.SetParent(&anchorTarget.transform);
    own.SetLocalPosition(kZero);
    own.SetLocalRotation(kNoRotation);
    own.SetLocalScale(kOne);
    if (auto* pWidget = GetGameObject().Get<UIWidget>()) {
        pWidget->SetAnchor(own.Parent());
        pWidget->depth = nDepth;
    }
}
void UI_Popup_Base::SetPopup(AnimType nType) {
    // The flag is tested and set in one step, so a second call before the clip ends starts no
    // second routine.
    if (std::exchange(isPlaying, true)) return;
    GetGameObject().SetActive(true);
    StartRoutine(Play(nType == AnimType::Popup_Open));
}
Routine UI_Popup_Base::Play(bool bOpen) {
    co_await NextFrame();
    const Ref<ClipPlayer> pClips = GetGameObject().Get<ClipPlayer>();
    if (pClips) pClips->Play(bOpen ? "Popup_Open" : "Popup_Close");
    while (pClips && pClips->IsPlaying()) co_await NextFrame();
    isPlaying = false;
    isOpen = bOpen;
    GetGameObject().SetActive(bOpen);
}
}
