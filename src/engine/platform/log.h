// The log. Lines go to the standard error stream and to the listeners, on the main thread; any thread may write.
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <typeinfo>

namespace engine {

enum class LogType : int32_t { Error, Assert, Warning, Log, Exception };

class Log {
public:
    static void Info(std::string_view text) { Write(LogType::Log, text); }
    static void Warning(std::string_view text) { Write(LogType::Warning, text); }
    static void Error(std::string_view text) { Write(LogType::Error, text); }
    static void Caught(std::string_view where); // in a catch block: reports the exception
    static void Write(LogType, std::string_view text, std::string_view stack = {});

    using Listener = std::function<void(std::string_view text, std::string_view stack, LogType)>;
    static int Listen(Listener); // any number of them
    static void Unlisten(int listener);
    static void SetListener(Listener); // the one exclusive listener; replaces the one before

    static void Deliver(); // hands on what other threads wrote; once a frame
};

std::string TypeName(const std::type_info&); // "engine::Transform"

// Runs one of many things that must not cost the others their turn: an exception is reported, the answer is false.
template <class F> bool Guard(std::string_view where, F&& f) {
    try {
        f();
        return true;
    } catch (...) {
        Log::Caught(where);
        return false;
    }
}
}
