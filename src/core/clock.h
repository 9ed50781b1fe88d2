// Time. Nothing else in the program asks the system for it. The clock is read once and then advances steadily, through
// sleep too, so a clock that the player sets and a summer-time switch stop no battle.
//
// What is stored, sent and compared is always universal: seconds since 1970, by the server's clock, from
// Global::NowUnixTime or K7DAzi::Util::NowEpoch. Zones come in only where somebody reads a time (Clock::Local), and where
// the rules ask for an hour or a day, which are those of the server's wall (GetServerTime and IsToday in state/util.h).
#pragma once
#include "values.h"

class Clock {
public:
    static DateTime Utc();                      // by this device: for signatures, and for what is a server itself
    static DateTime Local();                    // what a clock on the wall shows, as if its zone were UTC
    static DateTime Local(const DateTime& utc); // ... showed or will show then
    static int64_t ZoneSec(int64_t nUnixTime);  // by which it is ahead of UTC then; summer time changes it
    static int64_t StartZoneSec();              // ... when the program began

    struct Ahead {
        int64_t time = 0, zone = 0; // seconds
    };
    static Ahead Server(); // how far the server's clock is ahead of this device's, as far as we know
    static void SetServer(Ahead);
    static constexpr int64_t kYear9999 = 253'370'764'800; // nothing is that late, or so far off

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
    void ChangeZone(int64_t nUnixTime, int32_t nZoneHours); // from then on, as summer time does

private:
    friend class Clock;
    ManualClock* const m_pOuter;
    const int64_t m_nUnixTime;
    const int32_t m_nZoneHours;
    std::atomic<int64_t> m_nZoneChange = INT64_MAX;
    std::atomic<int32_t> m_nNextZoneHours = 0;
    Clock::Ahead m_server;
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
int64_t GetTime();      // milliseconds since 1970 in the zone that held when the program began, so they never jump
int64_t GetTickCount(); // the same, but counted from the year 1: battle times, timers, room ids
int64_t ToUnixTime(const DateTime&); // to the nearest second, halves to the even one
int64_t NowUnixTime();               // universal, by the server's clock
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
