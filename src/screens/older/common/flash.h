// Sparks, for a second. Who shows an upgrade by them asks for no further one meanwhile.
#pragma once
#include "ui/ui_base.h"

namespace KVR7 {

class UI_Flash : public UI_Base {
    BOUND(Transform, trn_Effect);

public:
    bool m_bShowEffect = false;
    void Play(); // unless it plays
    void Stop();

private:
    void OnHide() override { Stop(); }
};
}
