/*
 * Measures named stretches of work with stopwatches that add up over many runs, and writes totals
 * and averages to the log as warnings. Start creates a stopwatch on first use, finish banks its
 * running time, and printing includes those still running. At the end, gMgr puts the shared
 * managers under its own object.
 */
#include "log_mgr.h"
#include "app/msg_mgr.h"
#include "core/clock.h"
#include "test_console_cmd.h"

namespace KVR7 {

double CManagerProfiler::STestCase::Seconds() const { return fSeconds + (fSince ? Clock::RealTime() - *fSince : 0); }

// The pointer goes into a vector, so it holds only until the next new name is added.
CManagerProfiler::STestCase* CManagerProfiler::Case(const std::string& strTestCaseName) {
    auto found = std::ranges::find(_mapTestCase, strTestCaseName, &STestCase::strTestCaseName);
    return found == _mapTestCase.end() ? nullptr : &*found;
}

void CManagerProfiler::DoStartTestCase(const std::string& strTestCaseName) {
    auto* pCase = Case(strTestCaseName);
    if (!pCase) pCase = &_mapTestCase.emplace_back(STestCase{strTestCaseName});
    // Starting a running stopwatch keeps its first start but still counts: starts at 1 s and 3 s
    // with a finish at 5 s give 4 s and a count of 2.
    if (!pCase->fSince) pCase->fSince = Clock::RealTime();
    ++pCase->iExcuteCount;
}
void CManagerProfiler::DoFinishTestCase(const std::string& strTestCaseName) {
    if (auto* pCase = Case(strTestCaseName)) {
        // Must come before the reset, or the present run would be lost.
        pCase->fSeconds = pCase->Seconds();
        pCase->fSince.reset();
    }
}
void CManagerProfiler::DoResetTestCase() {
    // Names stay listed, and running stopwatches stop.
    for (auto& one : _mapTestCase) one = {one.strTestCaseName};
}

void CManagerProfiler::DoPrintResult(bool bReset) {
    constexpr int64_t kSecond = 10'000'000; // ticks
    auto span = [](int64_t nTicks) {
        const int64_t s = nTicks / kSecond;
        // 75.5 s are 755,000,000 ticks and print as 00:01:15.5000000; whole seconds drop the
        // fraction, and hours run past 24.
        return Format(nTicks % kSecond ? "{0:D2}:{1:D2}:{2:D2}.{3:D7}" : "{0:D2}:{1:D2}:{2:D2}", s / 3600, s / 60 % 60,
                      s % 60, nTicks % kSecond);
    };
    for (auto& one : _mapTestCase) {
        const int64_t nTicks = std::llround(one.Seconds() * kSecond);
        _LogMgr::LogWarnings("Profile Name : [{0}] TotalTime : [{1}] TestCount : [{2}] AverageMilliSec [{3}]",
                             one.strTestCaseName, span(nTicks), one.iExcuteCount,
                             one.iExcuteCount ? span(nTicks / one.iExcuteCount) : "0");
    }
    if (bReset) DoResetTestCase();
}

void gMgr::Awake() {
    SingletonClass::Awake();
    gLog = _LogMgr::Instance();
    gMsgMgr = _MsgMgr::Instance();
    gTestConsoleCmd = _TestConsoleCmd::Instance();
    // Managers without an instance are skipped.
    for (auto& pManager : {gLog, gMsgMgr, gTestConsoleCmd})
        if (pManager) pManager->GetTransform().SetParent(transform());
}
}
