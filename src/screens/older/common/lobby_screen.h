// What the lobby's main screens have around their contents.
#pragma once
#include "main_screen.h"
#include "ui/framework.h"

namespace KVR7 {

class UI_BaseLobbyScreen : public UI_BaseMain {
public:
    void Awake() override; // draws lots for its back, unless its layout shows one

protected:
    BOUND(UITexture, txr_AirplaneStorage_BG);
    SUB(UI_FrameWork_Title, m_pFrameWork_Title);
    SUB(UI_FrameWork_Tip, m_pFrameWork_Tip);
    SUB(UI_FrameWork_Close, m_pFrameWork_Close);
};
}
