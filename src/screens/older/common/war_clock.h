// The clock of the realm war, as the lobby and the war's own screen show it.
#pragma once
#include "mission_timer.h"
#include "state/data.h"

namespace KVR7 {

// The hours of the next war, or its last half hour counted down. "": it is war now, or none is planned.
inline std::string NextWarText(const Data& data) {
    constexpr int64_t kCountedDown = 30 * 60;
    const int64_t nSeconds = data.NextRVRSecond();
    if (data.IsRVRTimeNow() || nSeconds < 0) return "";
    return nSeconds > kCountedDown ? data.GetNextRVRTimeString() : MinutesSeconds(double(nSeconds));
}
}
