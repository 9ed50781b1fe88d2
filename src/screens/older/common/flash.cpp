/*
 * Shows the effect for a second unless hidden or already playing; Stop cancels the pending end and
 * clears the flag.
 */
#include "flash.h"

namespace KVR7 {
WINDOW(UI_Flash)

void UI_Flash::Play() {
    if (!m_bIsShow || std::exchange(m_bShowEffect, true)) return;
    DoFx(trn_Effect);
    After(
        1,
        [this] {
            m_bShowEffect = false;
            SetActive(trn_Effect, false);
        },
        "DoFx");
}
void UI_Flash::Stop() {
    StopRoutine("DoFx");
    SetActive(trn_Effect, m_bShowEffect = false);
}
}
