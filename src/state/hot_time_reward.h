// Gifts in the post box for playing at certain hours, one for each such time of a day.
#pragma once
#include "core/clock.h"
#include "locator.h"

namespace Link {

class HotTimeRewardDataMgr {
public:
    static HotTimeRewardDataMgr& Instance();
    void OnTimer_CheckReward(); // each frame

private:
    Timer m_timer;
};
}
