#include "debug_ex.h"
#include "core/clock.h"
#include "engine/log.h"
#include <execinfo.h>
#include <memory>

namespace KVR7 {
namespace {

std::string StackTrace() {
    void* frames[64];
    int n = backtrace(frames, std::size(frames));
    std::unique_ptr<char*, void (*)(void*)> names(backtrace_symbols(frames, n), std::free);
    std::string text;
    for (int i = 2; names && i < n; ++i) text += std::string(i > 2 ? "\n" : "") + names.get()[i]; // without our own
    return text;
}
}

void DebugEx::LogWarning(std::string_view szTheLog, bool bTheUseStackTrace) {
    engine::Log::Warning(bTheUseStackTrace ? Format("{0}\n{1}", szTheLog, StackTrace()) : szTheLog);
}

void DebugEx::LogException(std::string_view szTheLog) {
    if (auto szStack = StackTrace(); !szStack.empty()) Log2Server(Format("{0} : {1}", szTheLog, szStack));
}
void DebugEx::Log2Server(std::string_view szTheLog) {
    if (ReqExceptionSave) ReqExceptionSave(std::string(szTheLog));
}

void DebugEx::TimeSet(const std::string& szKey) { m_DicLogTime.emplace(szKey, Clock::RealTime()); }
void DebugEx::TimeLog(const std::string& szKey, float minimum) {
    auto mark = m_DicLogTime.extract(szKey);
    if (!mark) return;
    double span = Clock::RealTime() - mark.mapped();
    if (span > minimum) engine::Log::Info(Format("{0} took {1}s", szKey, span));
}
}
