/*
 * Picks a random background, initialises the base, and only then shows the screen.
 */
#include "screen.h"
#include "core/dice.h"

namespace KVR7 {

Routine UI_BaseRealmScreen::Initialize() {
    SetTexture(txr_AirplaneStorage_BG, Format("FrameWork_BackTexture_0{0}", Dice::Show().Roll(1, 6)));
    co_await UI_BaseMain::Initialize();
    Show();
}
}
