/*
 * Awake gives the background a picture numbered by a die roll if its object has no tag.
 */
#include "lobby_screen.h"
#include "core/dice.h"

namespace KVR7 {

void UI_BaseLobbyScreen::Awake() {
    UI_BaseMain::Awake();
    if (txr_AirplaneStorage_BG && txr_AirplaneStorage_BG->GetGameObject().tag.empty())
        SetTexture(txr_AirplaneStorage_BG, Format("FrameWork_BackTexture_0{0}", Dice::Show().Roll(1, 6)));
}
}
