// The finger of the tutorial. A tap on it stands for a tap on the button that it points at.
#pragma once
#include "ui/ui_base.h"

namespace InfozLib {
struct UIGuideInfo;
}

namespace KVR7 {

void PointGuideAt(int32_t nPhase);                         // how deep the player is in the screens; -1: no guide
bool IsGuidedPress(const BasePacket*, int32_t nButtonIdx); // the tutorial presses that button, and presses count now

class UI_Lobby_Tutorial_Guide : public UI_Base {
    BOUND(UIButton, btn_Tutorial_GuideArrow);
    BOUND_LIST(UITexture, m_lstFingerz, // for the directions 1 to 4
               "txr_Tutorial_GuideArrow_LeftUpper txr_Tutorial_GuideArrow_RightUpper txr_Tutorial_GuideArrow "
               "txr_Tutorial_GuideArrow_Right");

public:
    void SetData(int32_t nTheUIGuideInfoIdx);
    bool m_bTutorial_Guide_SubUI = false;
    std::vector<int32_t> m_stkSubUIIdxz;

private:
    void InitSetting() override;
    void OnShow() override;
    void DoMsg(const BasePacket*) override;
    void OnPress(bool bIsPressed);
    void Tell(int32_t nTheButtonIdx);
    const UIGuideInfo* m_pUIGuideInfo = nullptr;
    bool m_bInGame = false; // its step is about a control that is held, not tapped
    bool m_bButtonClick = false;
};
}
