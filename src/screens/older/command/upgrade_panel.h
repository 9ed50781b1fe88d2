// A page of the headquarters on which something is raised by a level.
#pragma once
#include "ui/framework.h"

namespace KVR7 {

class UI_BaseUpgradePanel : public UI_Base {
    BOUND(Transform, trn_Command_Upgrade_Effect);

protected:
    bool m_bShowEffect = false; // meanwhile no further upgrade is asked for
    void ShowUpgradeEffect() {
        if (!std::exchange(m_bShowEffect, true)) Restart("UpgradeEffect", PlayEffect());
    }

private:
    Routine PlayEffect() {
        DoFx(trn_Command_Upgrade_Effect);
        co_await Seconds(1);
        SetActive(trn_Command_Upgrade_Effect, m_bShowEffect = false);
    }
};
}
