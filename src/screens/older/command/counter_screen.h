// What the lobby's shops and its headquarters have around their contents.
#pragma once
#include "ui/main_screen.h"
#include "ui/widgets/tabs.h"

namespace KVR7 {

class UI_BaseCounterScreen : public UI_BaseMain {
protected:
    BOUND(UITexture, txr_AirplaneStorage_BG);
    SUB(UI_FrameWork_Title, m_pFrameWork_Title);
    SUB(UI_FrameWork_MainTab, m_pFrameWork_MainTab);
    SUB(UI_FrameWork_Tip, m_pFrameWork_Tip);
    SUB(UI_FrameWork_Close, m_pFrameWork_Close);
};
}
