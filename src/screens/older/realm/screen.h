// What the screens of the realm war and of the duels have around their contents.
#pragma once
#include "ui/framework.h"
#include "ui/main_screen.h"

namespace KVR7 {

class UI_BaseRealmScreen : public UI_BaseMain { // shows itself once it is ready
protected:
    BOUND(UITexture, txr_AirplaneStorage_BG);
    SUB(UI_FrameWork_Title, m_pFrameWork_Title);
    SUB(UI_FrameWork_Tip, m_pFrameWork_Tip);
    SUB(UI_FrameWork_Close, m_pFrameWork_Close);

    Routine Initialize() override;
};
}
