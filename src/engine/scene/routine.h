// Routines: functions that take several frames, written as they are told.
//     Routine UI_Tip::Open() {
//         co_await NextFrame();                               // also: Seconds(0.5), Until([this] { return m_bReady; })
//         co_await WaitingUI(m_pFrame);                       // another routine, to its end
//     }
//     StartRoutine(Open(), "Open");                           // the first step runs in this call
// The owner's storage stays until the routine ends, its life does not: after a wait, test Alive() before touching the
// scene. Take parameters by value, texts as std::string. A lambda's captures are gone after the first wait: give it
// parameters instead.
#pragma once
#include "object.h"
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <string_view>

namespace engine {

struct Wait {
    double seconds = 0; // of game time; none: until the next frame
    std::function<bool()> until;
};
inline Wait NextFrame() { return {}; }
inline Wait Seconds(double seconds) { return {seconds, {}}; }
inline Wait Until(std::function<bool()> condition) { return {0, std::move(condition)}; }

class [[nodiscard]] Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;
    struct Run { // of a started routine
        Handle innermost;
        Wait wait;
    };
    struct promise_type {
        Run* run = nullptr;
        Handle outer; // waits for this one
        std::exception_ptr error;

        Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { error = std::current_exception(); }

        std::suspend_always await_transform(Wait wait) {
            run->wait = std::move(wait);
            return {};
        }
        auto await_transform(Routine inner) {
            struct Awaiter {
                Routine inner;
                bool await_ready() { return !inner.m_handle; }
                void await_suspend(Handle outer) {
                    auto& promise = inner.m_handle.promise();
                    promise.run = outer.promise().run;
                    promise.outer = outer;
                    promise.run->innermost = inner.m_handle;
                }
                void await_resume() {
                    if (inner.m_handle && inner.m_handle.promise().error)
                        std::rethrow_exception(inner.m_handle.promise().error);
                }
            };
            return Awaiter{std::move(inner)};
        }
    };

    Routine(Routine&& o) noexcept : m_handle(std::exchange(o.m_handle, {})) {}
    ~Routine() {
        if (m_handle) m_handle.destroy();
    }

private:
    friend class Scheduler;
    explicit Routine(Handle handle) : m_handle(handle) {}
    Handle m_handle;
};

struct Task { // a started routine
    uint64_t id = 0;
};

class Scheduler {
public:
    Scheduler();
    ~Scheduler();
    Task Start(Object* owner, Routine, std::string tag = {});
    Task StartSingle(Object* owner, Routine, std::string tag); // begins when no other with this tag runs
    bool Running(Task) const;
    size_t Count() const { return m_entries.size(); }
    Wait End(Task) const; // co_await routines.End(task)

    // A stopped routine never goes on after its present wait; one that stops itself ends at its next wait.
    void Stop(Task);
    void Stop(std::string_view tag); // everybody's
    void Stop(const Object& owner);  // all of this owner
    void Stop(const Object& owner, std::string_view tag);

    void BeginFrame() { ++m_nFrame; }
    void Update(); // a step for each that waits since an earlier frame, in the order of their start

private:
    struct Entry;
    template <class F> void StopIf(F);
    Entry* Find(Task) const;
    void Step(Entry&);
    void Fail(Entry&); // in a catch block
    void Sweep();
    std::vector<std::unique_ptr<Entry>> m_entries;
    uint64_t m_nLast = 0, m_nFrame = 0;
    bool m_bStopped = false;
};
}
