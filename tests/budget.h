// Limits on time and memory stand only in tests whose names begin with Speed. ./test leaves those out, so that a busy
// machine never turns it red; ./test --speed runs them one after the other.
#pragma once
#include <cstdio>
#include <ctime>
#include <gtest/gtest.h>

class Stopwatch {
public:
    explicit Stopwatch(clockid_t kind = CLOCK_MONOTONIC) : m_kind(kind), m_fBegin(Now()) {}
    double Ms() const { return Now() - m_fBegin; }

private:
    double Now() const {
        timespec t;
        clock_gettime(m_kind, &t);
        return double(t.tv_sec) * 1e3 + double(t.tv_nsec) / 1e6;
    }
    clockid_t m_kind;
    double m_fBegin;
};

inline void AtMost(const char* szWhat, double fMeasured, double fBudget, const char* szUnit) {
    std::printf("%-68s %9.2f %-5s at most  %g\n", szWhat, fMeasured, szUnit, fBudget);
    EXPECT_LE(fMeasured, fBudget) << szWhat;
}
inline void AtLeast(const char* szWhat, double fMeasured, double fBudget, const char* szUnit) {
    std::printf("%-68s %9.2f %-5s at least %g\n", szWhat, fMeasured, szUnit, fBudget);
    EXPECT_GE(fMeasured, fBudget) << szWhat;
}
