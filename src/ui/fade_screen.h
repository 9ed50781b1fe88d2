// The picture that covers every change of scene. It is ready with the common frame, and shown until its first Hide.
// Whoever loads under it tells how far he is: UI_Loading_Tip::Instance()->SetProgress_Gauge(0.45f).
#pragma once
#include "loading.h"

namespace KVR7 {

class UI_Common_FadeScreen : public UI_BaseSingleObject<UI_Common_FadeScreen> {
    BOUND(UITexture, txr_BackGround);
    SUB(UI_Loading_Spinner, m_pLoading_Spinner);
    SUB(UI_Loading_Tip, m_pLoading_Tip);

public:
    // It counts as shown or hidden at once.
    void Show(bool bIsViewLobbyRTT = false) override { Show(true, bIsViewLobbyRTT); }
    void Show(bool bTheShowTip, bool bIsViewLobbyRTT);
    void ChangeFadeImage(int32_t nTheIdx) { ChangeFadeImage(Format("Loading_Img_{0:D2}", nTheIdx)); }
    void ChangeFadeImage(std::string szTheImageName);
    void ShowAnyOf(int32_t nImages); // one of the first so many pictures

private:
    Routine Initialize() override;
    void ChangeText();
};
}
