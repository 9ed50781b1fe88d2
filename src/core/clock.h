// Time. Nothing else in the program asks the system for it. The wall clock and its zone are read once and then advance
// steadily, through sleep too, so a clock that the player sets and a summer-time switch stop no battle.
#pragma once
#include "values.h"

class Clock {
public:
    static DateTime Utc();
    static DateTime Local();         // what a clock on the wall shows, as if its zone were UTC
    static double RealTime();        // seconds; for waits and spans
    static double GameTime();        // seconds; stands still while the game does: cooldowns, fades
    static void SetGameTime(double); // by the engine, once a frame
};

// Time that moves only when told. While one lives, everybody reads it.
class ManualClock {
public:
    explicit ManualClock(int64_t nUnixTime = 0, int32_t nZoneHours = 0);
    ~ManualClock();
    ManualClock(const ManualClock&) = delete;
    void Advance(double fSeconds);

private:
    friend class Clock;
    ManualClock* const m_pOuter;
    const int64_t m_nUnixTime;
    const int32_t m_nZoneHours;
    std::atomic<int64_t> m_nElapsed = 0; // nanoseconds
    std::atomic<double> m_fGameTime = 0;
};

// Parts of a moment.
struct Calendar {
    Calendar(int32_t nYear, int32_t nMonth, int32_t nDay, int32_t nHour = 0, int32_t nMinute = 0, int32_t nSecond = 0)
        : year(nYear), month(nMonth), day(nDay), hour(nHour), minute(nMinute), second(nSecond) {}
    explicit Calendar(const DateTime&);
    operator DateTime() const;
    int32_t year, month, day, hour, minute, second;
};

namespace _Preset {

namespace Global {
int64_t GetTime();                   // local clock in milliseconds since 1970
int64_t GetTickCount();              // the same, but counted from the year 1: battle times, timers, room ids
int64_t ToUnixTime(const DateTime&); // to the nearest second, halves to the even one
int64_t NowUnixTime();
int64_t NowLocalEpoch();
DateTime UnixTimeToDateTime(int64_t nTheUtc, int32_t nTheGMT); // nTheGMT: the server's zone in hours
DateTime NowDateTime(int32_t nTheGMT);
int32_t NowYYMMDD(int32_t nTheGMT);
}

namespace Util {
int32_t NowUnixTime();
int32_t DateTime2UnixTime(const DateTime&);
DateTime Epoch2DateTime(int64_t nTheUnixTime, int32_t nTheGMT);
int32_t GetYYYYMMDD();
int32_t GetYYMMDD(const DateTime&);
int32_t GetYYMMDD();
int32_t GetYYMM();
constexpr int32_t Day2Minute(int32_t nDays) { return nDays * 1440; }
constexpr int32_t Day2Sec(int32_t nDays) { return nDays * 86400; }
constexpr int32_t Minute2Sec(int32_t nMinutes) { return nMinutes * 60; }
}

// Runs out after a number of milliseconds. A new one has run out.
class Timer {
public:
    Timer() = default;
    explicit Timer(int64_t nTheExpireMilliSec) { Set(nTheExpireMilliSec); }
    void Set(int64_t nTheExpireMilliSec);
    void Set() { Set(_periodMilliSec); } // the same time again
    void SetExpire() { _expireTick = 0; }
    void SetExpireTick(int64_t nTheTick) { _expireTick = nTheTick; }
    bool isExpire() const { return _expireTick < GetTickCount(); }
    int32_t GetRemainSec() const { return static_cast<int32_t>(GetRemainMSec() / 1000); }
    int64_t GetRemainMSec() const;
    static int64_t GetTickCount() { return Global::GetTickCount(); }

private:
    int64_t _periodMilliSec = 0;
    int64_t _expireTick = 0;
};
}
