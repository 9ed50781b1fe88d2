// The time that is left of a mission. The room tells it now and then; in between it runs down by itself.
#pragma once
#include "core/clock.h"
#include "core/text.h"

namespace KVR7 {

inline std::string MinutesSeconds(double fSeconds) { // 125.7 is "02:05"
    return Format("{0:D2}:{1:D2}", int32_t(fSeconds) / 60, int32_t(fSeconds) % 60);
}

// It goes by game time, so it needs no steps and also runs while its window is hidden.
class MissionTimer {
public:
    void Set(double fSeconds) { m_fEnd = Clock::GameTime() + fSeconds; }
    double Left() const { return std::max(m_fEnd - Clock::GameTime(), 0.); }
    std::string str() const { return MinutesSeconds(Left()); }

private:
    double m_fEnd = 0;
};
}
