/*
 * Checks the readings of date, tick and zone, the conversions between calendar and Unix time, and
 * the expiry timer. A ManualClock replaces the system's time while it lives, and the tests move it
 * with Advance, so the results are exact and need no waiting. Tests without one read the real
 * clock and can demand just order and nearness.
 */
#include "core/clock.h"
#include <gmock/gmock.h>

using namespace _Preset;

TEST(Clock, ReadingsOfOneMoment) {
    // Eight in the evening UTC on January 31 is five in the morning of February 1 at zone 9, so
    // local and UTC dates differ.
    ManualClock clock(Global::ToUnixTime(Calendar(2024, 1, 31, 20, 0, 0)), 9);
    EXPECT_EQ(Util::GetYYMMDD(), 240201); // the local date
    EXPECT_EQ(Util::GetYYYYMMDD(), 20240201);
    EXPECT_EQ(Util::GetYYMM(), 2402);
    EXPECT_EQ(Global::NowYYMMDD(0), 240131);
    // The argument is a number of hours added to UTC: 20 + 4 reaches midnight, which already
    // belongs to the next day.
    EXPECT_EQ(Global::NowYYMMDD(4), 240201);
    EXPECT_EQ(Global::NowLocalEpoch() - Global::NowUnixTime(), 9 * 3600);
    EXPECT_EQ(Global::GetTime(), Global::NowLocalEpoch() * 1000);
    // Ticks are milliseconds since the first day of year 1. The Unix time of that day is negative,
    // so taking it away makes the count larger.
    EXPECT_EQ(Global::GetTickCount(), Global::GetTime() - Global::ToUnixTime(Calendar(1, 1, 1)) * 1000);

    // 1.9 milliseconds: GetTime drops the fraction and shows 1, RealTime keeps it.
    clock.Advance(0.0019);
    EXPECT_EQ(Global::GetTime() % 1000, 1);
    EXPECT_DOUBLE_EQ(Clock::RealTime(), 0.0019);
    Clock::SetGameTime(5);
    EXPECT_EQ(Clock::GameTime(), 5);
    {
        // A nested clock starts with a Unix time and a game time of 0. Its end brings back the
        // outer one, with its game time of 5.
        ManualClock inner;
        EXPECT_EQ(Global::NowUnixTime(), 0);
        EXPECT_EQ(Clock::GameTime(), 0);
    }
    EXPECT_EQ(Clock::GameTime(), 5);
}

// In New York the clock went back from two to one on the third of November 2024, at 6:00 UTC.
TEST(Clock, SummerTimeChangesTheWallAndNoSpan) {
    const int64_t nChange = Global::ToUnixTime(Calendar(2024, 11, 3, 6));
    auto hourAt = [](int64_t nUnixTime) { return Calendar(Clock::Local({nUnixTime})).hour; };
    // Copied into a string, because setenv may invalidate what getenv returned. The zone belongs
    // to the whole process and has to be put back for the tests that follow.
    const std::string before = getenv("TZ") ? getenv("TZ") : ":/etc/localtime"; // as it is without one
    auto moveTo = [](const std::string& zone) {
        setenv("TZ", zone.c_str(), 1);
        tzset();
    };
    moveTo("EST5EDT,M3.2.0,M11.1.0");
    // The second before the change is 1:59:59 and the change itself 1:00:00, so the hour 1 comes
    // twice.
    EXPECT_THAT((std::array{hourAt(nChange - 1), hourAt(nChange)}), testing::ElementsAre(1, 1));
    EXPECT_EQ(Clock::ZoneSec(nChange - 1), -4 * 3600);
    EXPECT_EQ(Clock::ZoneSec(nChange), -5 * 3600);
    moveTo(before);

    ManualClock clock(nChange - 60, -4);
    clock.ChangeZone(nChange, -5);
    auto nTick = Global::GetTickCount(), nWall = Global::NowLocalEpoch();
    clock.Advance(120);
    EXPECT_EQ(Global::GetTickCount() - nTick, 120'000);
    // Two minutes pass across the change. The wall clock ends 120 - 3600 = -3480 seconds from
    // where it was, while the ticks went on by the full 120,000.
    EXPECT_EQ(Global::NowLocalEpoch() - nWall, 120 - 3600);
}

TEST(Clock, SystemTimeAdvancesSteadily) {
    EXPECT_NEAR(Clock::Utc().seconds, time(nullptr), 2);
    auto tick = Global::GetTickCount();
    auto real = Clock::RealTime();
    for (int i = 0; i < 1000; ++i) {
        EXPECT_GE(Global::GetTickCount(), tick);
        tick = Global::GetTickCount();
    }
    EXPECT_GT(Clock::RealTime(), real);
}

TEST(Clock, UnixTime) {
    EXPECT_EQ(Global::ToUnixTime({0, 500'000'000}), 0); // halves go to the even second
    EXPECT_EQ(Global::ToUnixTime({1, 500'000'000}), 2);
    EXPECT_EQ(Global::ToUnixTime({2, 500'000'001}), 3);
    EXPECT_EQ(Global::ToUnixTime({-2, 500'000'000}), -2);
    EXPECT_EQ(Global::ToUnixTime({-1, 500'000'000}), 0);
    EXPECT_EQ(Util::GetYYMMDD(Calendar(2024, 1, 31)), 240131);

    // There and back again for a leap day, the first day of year 1 and a moment before 1970, where
    // a division that rounds toward zero would go wrong.
    for (auto [y, m, d, h] : {std::array{1970, 1, 1, 9}, {2024, 2, 29, 23}, {1, 1, 1, 0}, {1969, 12, 31, 5}}) {
        Calendar c(DateTime(Calendar(y, m, d, h, 58, 59)));
        EXPECT_EQ((std::array{c.year, c.month, c.day, c.hour, c.minute, c.second}), (std::array{y, m, d, h, 58, 59}));
    }
    Calendar c(Global::UnixTimeToDateTime(0, 9));
    EXPECT_EQ((std::array{c.year, c.month, c.day, c.hour}), (std::array{1970, 1, 1, 9}));
}

TEST(Clock, Timer) {
    ManualClock clock(1'700'000'000);
    EXPECT_TRUE(Timer().isExpire());
    Timer timer(1500);
    // 1500 milliseconds are left, and the seconds are cut, not rounded.
    EXPECT_EQ(timer.GetRemainSec(), 1);
    clock.Advance(1.5);
    // At exactly 1500 milliseconds the timer still runs; it expires one later. What remains then
    // is 0, not -1.
    EXPECT_FALSE(timer.isExpire());
    clock.Advance(0.001);
    EXPECT_TRUE(timer.isExpire());
    EXPECT_EQ(timer.GetRemainMSec(), 0);

    // Without an argument the timer starts again with the span it was made with.
    timer.Set();
    EXPECT_EQ(timer.GetRemainMSec(), 1500);
    timer.SetExpire();
    EXPECT_TRUE(timer.isExpire());
    EXPECT_EQ(timer.GetRemainSec(), 0);
    timer.SetExpireTick(Timer::GetTickCount() + 3999);
    EXPECT_EQ(timer.GetRemainSec(), 3);
}
