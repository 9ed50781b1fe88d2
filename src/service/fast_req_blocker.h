// Keeps requests from coming too fast.
#pragma once
#include "core/clock.h"
#include "core/text.h"
#include <unordered_map>

namespace Link {

class FastReqBlocker {
public:
    // True: go on, and nobody else does for so long. Keys are the same in any case.
    bool Set(std::string_view key, int64_t nTheMilliSec) {
        auto& timer = m_timerz[ToLower(key)];
        if (!timer.isExpire()) return false;
        timer.Set(nTheMilliSec);
        return true;
    }
    void Release(std::string_view key) { m_timerz.erase(ToLower(key)); } // the answer came

private:
    std::unordered_map<std::string, _Preset::Timer> m_timerz;
};
}
