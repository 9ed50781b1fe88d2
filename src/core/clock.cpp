/*
 * Tells the time of day, zones, the server's lead and the game's time, and derives calendar dates,
 * day numbers and timers from them. Clock asks the innermost ManualClock if there is one and the
 * system otherwise, and the functions below build on Clock, so a manual clock governs them too.
 * The system's wall clock is read only once; later times add what has elapsed since, so changing
 * the device's clock doesn't move them.
 */
#include "clock.h"
#include <chrono>
#include <ctime>

namespace {

constexpr int64_t kSecond = 1'000'000'000;               // nanoseconds
constexpr int64_t kYear1ToUnixMs = 62'135'596'800'000LL; // from the start of year 1 to that of 1970

std::atomic<ManualClock*> s_pManual = nullptr;
std::atomic<double> s_fGameTime = 0;
Clock::Ahead s_server;

int64_t Nanoseconds(clockid_t clock) {
    timespec t;
    clock_gettime(clock, &t);
    return t.tv_sec * kSecond + t.tv_nsec;
}

// Keeps later sums with these seconds far from overflow.
int64_t Bounded(int64_t nSec) { return std::clamp(nSec, -Clock::kYear9999, Clock::kYear9999); }

// The offset in seconds that holds at that moment, summer time included; 0 if the system can't
// convert it.
int64_t SystemZone(time_t when) {
    tm local;
    return localtime_r(&when, &local) ? local.tm_gmtoff : 0;
}

// zone is worked out from wall and so must be declared after it. CLOCK_BOOTTIME keeps counting
// while the device sleeps.
struct Start {
    int64_t wall = Nanoseconds(CLOCK_REALTIME), steady = Nanoseconds(CLOCK_BOOTTIME);
    int64_t zone = SystemZone(wall / kSecond);
};
const Start& SystemStart() {
    static const Start start;
    return start;
}
int64_t SystemElapsed() {
    // The start is fetched before the clock is read again: on the first call it is only being made
    // here, and the other order would give a negative time.
    auto& start = SystemStart();
    return Nanoseconds(CLOCK_BOOTTIME) - start.steady;
}

int64_t Milliseconds(const DateTime& t) { return t.seconds * 1000 + t.nanoseconds / 1'000'000; }
int32_t YYYYMMDD(const DateTime& t) {
    Calendar c(t);
    return c.year * 10000 + c.month * 100 + c.day;
}
}

DateTime Clock::Utc() {
    int64_t now;
    if (auto* manual = s_pManual.load())
        now = manual->m_nUnixTime * kSecond + manual->m_nElapsed;
    else
        now = SystemStart().wall + SystemElapsed();
    return {now / kSecond, static_cast<int32_t>(now % kSecond)};
}
DateTime Clock::Local() { return Local(Utc()); }
DateTime Clock::Local(const DateTime& utc) { return {utc.seconds + ZoneSec(utc.seconds), utc.nanoseconds}; }
int64_t Clock::ZoneSec(int64_t nUnixTime) {
    if (Bounded(nUnixTime) != nUnixTime) return 0; // from a damaged save
    auto* manual = s_pManual.load();
    if (!manual) return SystemZone(nUnixTime);
    // The new hours hold from the very second of the change.
    return 3600 * (nUnixTime < manual->m_nZoneChange ? manual->m_nZoneHours : manual->m_nNextZoneHours.load());
}
// Stays as it was at the start, even when ZoneSec moves on to other hours.
int64_t Clock::StartZoneSec() {
    auto* manual = s_pManual.load();
    return manual ? manual->m_nZoneHours * 3600 : SystemStart().zone;
}
Clock::Ahead Clock::Server() {
    auto* manual = s_pManual.load();
    return manual ? manual->m_server : s_server;
}
void Clock::SetServer(Ahead ahead) {
    auto* manual = s_pManual.load();
    (manual ? manual->m_server : s_server) = {Bounded(ahead.time), Bounded(ahead.zone)};
}
// Seconds since the system clock was first used here, or those a manual clock was advanced by.
double Clock::RealTime() {
    auto* manual = s_pManual.load();
    return static_cast<double>(manual ? manual->m_nElapsed.load() : SystemElapsed()) / kSecond;
}
double Clock::GameTime() {
    auto* manual = s_pManual.load();
    return manual ? manual->m_fGameTime : s_fGameTime;
}
void Clock::SetGameTime(double fSeconds) {
    auto* manual = s_pManual.load();
    (manual ? manual->m_fGameTime : s_fGameTime) = fSeconds;
}

// Manual clocks nest: each remembers the one before and puts it back at its end, so they must be
// destroyed in reverse order.
ManualClock::ManualClock(int64_t nUnixTime, int32_t nZoneHours)
    : m_pOuter(s_pManual), m_nUnixTime(nUnixTime), m_nZoneHours(nZoneHours) {
    s_pManual = this;
}
ManualClock::~ManualClock() { s_pManual = m_pOuter; }
// Moves Utc and RealTime, but not the game time, which is only ever set.
void ManualClock::Advance(double fSeconds) { m_nElapsed += std::llround(fSeconds * kSecond); }
void ManualClock::ChangeZone(int64_t nUnixTime, int32_t nZoneHours) {
    // The hours are stored before the moment from which ZoneSec uses them.
    m_nNextZoneHours = nZoneHours;
    m_nZoneChange = nUnixTime;
}

Calendar::Calendar(const DateTime& t) {
    using namespace std::chrono;
    auto time = sys_seconds(seconds(t.seconds));
    // floor rounds down before 1970 too: -1 second is 23:59:59 on 31 December 1969, not a negative
    // time on 1 January. Nanoseconds are dropped.
    auto date = floor<days>(time);
    year_month_day ymd(date);
    hh_mm_ss hms(time - date);
    year = static_cast<int>(ymd.year());
    month = static_cast<int32_t>(static_cast<unsigned>(ymd.month()));
    day = static_cast<int32_t>(static_cast<unsigned>(ymd.day()));
    hour = static_cast<int32_t>(hms.hours().count());
    minute = static_cast<int32_t>(hms.minutes().count());
    second = static_cast<int32_t>(hms.seconds().count());
}
Calendar::operator DateTime() const {
    using namespace std::chrono;
    year_month_day ymd{std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
                       std::chrono::day(static_cast<unsigned>(day))};
    // The time of day is simply added, so hour 25 becomes 1 o'clock on the next day.
    return {sys_seconds(sys_days(ymd)).time_since_epoch().count() + hour * 3600 + minute * 60 + second, 0};
}

namespace _Preset {

// Uses the zone of the start, so that a change of zone or summer time doesn't make these
// milliseconds, or the timers counting in them, jump.
int64_t Global::GetTime() { return Milliseconds(Clock::Utc()) + Clock::StartZoneSec() * 1000; }
int64_t Global::GetTickCount() { return GetTime() + kYear1ToUnixMs; }
int64_t Global::ToUnixTime(const DateTime& date) {
    // Rounds to the nearest second, and an exact half to the even one: 2.5 gives 2 and 3.5 gives
    // 4.
    bool bUp = date.nanoseconds * 2LL > kSecond || (date.nanoseconds * 2LL == kSecond && date.seconds % 2);
    return date.seconds + bUp;
}
// The device's time corrected by the server's lead; NowLocalEpoch goes without that correction.
int64_t Global::NowUnixTime() { return ToUnixTime(Clock::Utc()) + Clock::Server().time; }
int64_t Global::NowLocalEpoch() { return ToUnixTime(Clock::Local()); }
DateTime Global::UnixTimeToDateTime(int64_t nTheUtc, int32_t nTheGMT) { return {nTheUtc + nTheGMT * 3600, 0}; }
DateTime Global::NowDateTime(int32_t nTheGMT) { return UnixTimeToDateTime(NowUnixTime(), nTheGMT); }
int32_t Global::NowYYMMDD(int32_t nTheGMT) { return Util::GetYYMMDD(NowDateTime(nTheGMT)); }

int32_t Util::NowUnixTime() { return static_cast<int32_t>(Global::NowUnixTime()); }
int32_t Util::DateTime2UnixTime(const DateTime& date) { return static_cast<int32_t>(Global::ToUnixTime(date)); }
DateTime Util::Epoch2DateTime(int64_t nTheUnixTime, int32_t nTheGMT) {
    return Global::UnixTimeToDateTime(nTheUnixTime, nTheGMT);
}
int32_t Util::GetYYYYMMDD() { return YYYYMMDD(Clock::Local()); }
// The remainder drops the century: 20240315 becomes 240315, and GetYYMM makes 2403 of that.
int32_t Util::GetYYMMDD(const DateTime& date) { return YYYYMMDD(date) % 1000000; }
int32_t Util::GetYYMMDD() { return GetYYMMDD(Clock::Local()); }
int32_t Util::GetYYMM() { return GetYYMMDD() / 100; }

void Timer::Set(int64_t nTheExpireMilliSec) {
    _periodMilliSec = nTheExpireMilliSec;
    // Stored as a point in time, so nothing has to count down; GetRemainMSec takes the difference
    // and stops at 0 once it has passed.
    _expireTick = GetTickCount() + _periodMilliSec;
}
int64_t Timer::GetRemainMSec() const { return std::max<int64_t>(0, _expireTick - GetTickCount()); }

}
