// Small helpers for whoever hunts a fault or a slow place: lines for the log, stopwatches by name.
#pragma once
#include "app/singleton.h"

namespace KVR7 {

class _LogMgr : public Singleton_KeepAcrossScenes<_LogMgr> {
public:
    static void Logs(std::string_view szStr, const auto&... args) { Write(LogType::Log, szStr, {args...}); }
    static void LogWarnings(std::string_view szStr, const auto&... args) { Write(LogType::Warning, szStr, {args...}); }
    static void LogErrors(std::string_view szStr, const auto&... args) { Write(LogType::Error, szStr, {args...}); }
    void PrintTest() { Logs("_LogMgr PrintTest"); }
    bool Test_Main() { return true; }

private:
    static void Write(LogType type, std::string_view szStr, std::initializer_list<FormatArg> args) {
        if (!szStr.empty()) Log::Write(type, FormatAll(szStr, args));
    }
};

class CManagerProfiler : public Singleton_KeepAcrossScenes<CManagerProfiler> {
public:
    void DoStartTestCase(const std::string& strTestCaseName);
    void DoFinishTestCase(const std::string& strTestCaseName);
    void DoResetTestCase();
    void DoPrintResult(bool bReset);

private:
    struct STestCase {
        std::string strTestCaseName;
        int32_t iExcuteCount = 0;
        double fSeconds = 0;          // before the present run
        std::optional<double> fSince; // none: it stands still
        double Seconds() const;
    };
    STestCase* Case(const std::string& strTestCaseName);
    std::vector<STestCase> _mapTestCase;
};

// Gathers log, requests and the test commands under its object. No code makes one: it acts where a scene carries it.
class gMgr : public SingletonClass<gMgr> {
public:
    Ref<Component> gLog, gMsgMgr, gTestConsoleCmd;
    void Awake() override;
};
}
