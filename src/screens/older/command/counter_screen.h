// What the lobby's shops and its headquarters have around their contents.
#pragma once
#include "screens/older/common/lobby_screen.h"
#include "ui/widgets/tabs.h"

namespace KVR7 {

class UI_BaseCounterScreen : public UI_BaseLobbyScreen {
protected:
    SUB(UI_FrameWork_MainTab, m_pFrameWork_MainTab);
};
}
