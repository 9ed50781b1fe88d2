// What the game's scripts write their logs through. Only warnings and spans of time reach the engine's log; plain and
// error lines and those for files are left out of this build.
#pragma once
#include "client.h"
#include "core/text.h"
#include <functional>
#include <map>

namespace KVR7 {

class DebugEx {
public:
    static constexpr bool bLogAvalilable = false;
    template <class... A> static void Log(const A&...) {}
    template <class... A> static void LogError(const A&...) {}
    template <class... A> static void LogToFile(const A&...) {}
    template <class... A> static void LogToFile2(const A&...) {}
    template <class... A> static void LogToFile3(const A&...) {}
    template <class... A> static void LogToFileAndroid(const A&...) {}
    template <class... A> static void ExceptionToFile(const A&...) {}

    static void LogWarning(std::string_view szTheLog, bool bTheUseStackTrace = false);
    template <class... A> static void LogWarning(std::string_view szTheFormat, const A&... args) {
        LogWarning(Format(szTheFormat, args...));
    }

    // To the game's log report, the first with a stack trace.
    static void LogException(std::string_view szTheLog);
    template <class... A> static void LogException(std::string_view szTheFormat, const A&... args) {
        LogException(Format(szTheFormat, args...));
    }
    static void Log2Server(std::string_view szTheLog);
    template <class... A> static void Log2Server(std::string_view szTheFormat, const A&... args) {
        LogException(Format(szTheFormat, args...));
    }
    static inline std::function<void(const std::string&)> ReqExceptionSave; // takes the reports, once there is one

    // On the screen, over everything: the last lines.
    static void Log4WidgetDebug(std::string_view szTheLog);
    template <class... A> static void Log4WidgetDebug(std::string_view szTheFormat, const A&... args) {
        Log4WidgetDebug(Format(szTheFormat, args...));
    }

    static void TimeSet(const std::string& szKey);                        // an earlier mark of this name stays
    static void TimeLog(const std::string& szKey, float minimum = 0.01f); // tells the time since and drops the mark

private:
    static inline std::map<std::string, double> m_DicLogTime;
};
}
