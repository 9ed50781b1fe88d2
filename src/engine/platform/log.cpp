#include "log.h"
#include <algorithm>
#include <cstdio>
#include <cxxabi.h>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {
namespace {

struct Line {
    LogType type;
    std::string text, stack;
};
struct Listening {
    int id;
    Log::Listener hear;
};
const auto kMainThread = std::this_thread::get_id();
std::mutex s_lock;
std::vector<Line> s_waiting; // from other threads; guarded by s_lock
std::vector<Listening> s_listeners;
Log::Listener s_exclusive;
int s_nLast = 0;

void Deliver(const Line& line) {
    static bool s_bDelivering = false; // a listener's own lines reach no listener
    if (std::exchange(s_bDelivering, true)) return;
    auto hear = [&](const Log::Listener& listener) {
        try {
            listener(line.text, line.stack, line.type);
        } catch (...) { std::fputs("A listener of the log failed.\n", stderr); }
    };
    if (s_exclusive) hear(Log::Listener(s_exclusive));
    for (auto& listener : std::vector(s_listeners)) hear(listener.hear);
    s_bDelivering = false;
}
}

void Log::Write(LogType type, std::string_view text, std::string_view stack) {
    constexpr const char* kNames[] = {"error: ", "assert: ", "warning: ", "", "exception: "};
    Line line{type, std::string(text), std::string(stack)};
    std::fprintf(stderr, "%s%s%s%s\n", kNames[int(type)], line.text.c_str(), stack.empty() ? "" : "\n",
                 line.stack.c_str());
    if (std::this_thread::get_id() == kMainThread) return engine::Deliver(line);
    std::lock_guard lock(s_lock);
    s_waiting.push_back(std::move(line));
}

void Log::Deliver() {
    std::vector<Line> lines;
    {
        std::lock_guard lock(s_lock);
        lines.swap(s_waiting);
    }
    for (auto& line : lines) engine::Deliver(line);
}

void Log::Caught(std::string_view where) {
    std::string what = "unknown error";
    try {
        throw;
    } catch (const std::exception& e) { what = e.what(); } catch (...) {
    }
    Write(LogType::Exception, std::string(where) + ": " + what);
}

int Log::Listen(Listener listener) {
    s_listeners.push_back({++s_nLast, std::move(listener)});
    return s_nLast;
}
void Log::Unlisten(int id) {
    std::erase_if(s_listeners, [id](auto& l) { return l.id == id; });
}
void Log::SetListener(Listener listener) { s_exclusive = std::move(listener); }

std::string TypeName(const std::type_info& type) {
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
    return name ? name.get() : type.name();
}
}
