/*
 * Runs coroutines step by step. Start takes the first step at once; Update resumes, in order of
 * start, those whose game time has come and whose condition holds. What finishes, fails or is
 * stopped is only marked as over, and Sweep frees it later, so that entries keep their places
 * while steps run.
 */
#include "routine.h"
#include "core/clock.h"
#include "engine/platform/log.h"
#include <algorithm>

namespace engine {

struct Scheduler::Entry {
    uint64_t id;
    std::string tag;
    const Object* owner;
    // Stands before the routine because members are destroyed in reverse: the coroutine's locals
    // go while the owner's storage is still held.
    Pin pin;
    Routine routine;
    Routine::Run run{};
    double due = 0;     // game time
    uint64_t frame = 0; // of the last step
    bool running = false, over = false;
};

Scheduler::Scheduler() = default;
Scheduler::~Scheduler() {
    while (!m_entries.empty()) { // what ends with a routine may start another
        StopIf([](auto&) { return true; });
        Sweep();
    }
}

Task Scheduler::Start(Object* owner, Routine routine, std::string tag) {
    // Ids rise and entries are appended, so the list stays sorted by id, which the binary search
    // in Find needs. The entry is on the heap: the reference holds when the first step starts more
    // routines.
    auto& e = *m_entries.emplace_back(new Entry{++m_nLast, std::move(tag), owner, Pin(owner), std::move(routine)});
    e.run.innermost = e.routine.m_handle;
    e.routine.m_handle.promise().run = &e.run;
    Step(e);
    return {e.id};
}

Task Scheduler::StartSingle(Object* owner, Routine routine, std::string tag) {
    // From the newest back, so that they queue up: with A running and B waiting for A, C waits for
    // B.
    for (auto i = m_entries.rbegin(); i != m_entries.rend(); ++i)
        if (!(*i)->over && (*i)->tag == tag) {
            constexpr auto after = [](Wait before, Routine routine) -> Routine {
                co_await std::move(before);
                co_await std::move(routine);
            };
            return Start(owner, after(End({(*i)->id}), std::move(routine)), std::move(tag));
        }
    return Start(owner, std::move(routine), std::move(tag));
}

Scheduler::Entry* Scheduler::Find(Task task) const {
    auto i = std::ranges::lower_bound(m_entries, task.id, {}, [](auto& e) { return e->id; });
    return i != m_entries.end() && (*i)->id == task.id && !(*i)->over ? i->get() : nullptr;
}
bool Scheduler::Running(Task task) const { return Find(task); }
Wait Scheduler::End(Task task) const {
    return Until([this, task] { return !Running(task); });
}

template <class F> void Scheduler::StopIf(F condition) {
    for (auto& e : m_entries)
        if (condition(*e)) e->over = m_bStopped = true;
}
void Scheduler::Stop(Task task) {
    if (auto* e = Find(task)) e->over = m_bStopped = true;
}
void Scheduler::Stop(std::string_view tag) {
    StopIf([&](auto& e) { return e.tag == tag; });
}
void Scheduler::Stop(const Object& owner) {
    StopIf([&](auto& e) { return e.owner == &owner; });
}
void Scheduler::Stop(const Object& owner, std::string_view tag) {
    StopIf([&](auto& e) { return e.owner == &owner && e.tag == tag; });
}

void Scheduler::Step(Entry& e) {
    e.running = true;
    for (;;) {
        // Awaiting another routine makes that one the innermost. For an outer routine that awaits
        // an inner one, the loop resumes outer, inner, and outer again when inner is done, all in
        // one step unless a Wait comes between.
        auto h = e.run.innermost;
        h.resume();
        if (h.done()) {
            e.run.innermost = h.promise().outer;
            // An error of the inner routine is not logged here: await_resume throws it again in
            // the outer one, which may catch it.
            if (e.run.innermost && !e.over) continue; // the one that waited for it goes on at once
            e.over = m_bStopped = true;
            try {
                if (auto error = h.promise().error) std::rethrow_exception(error);
            } catch (...) { Fail(e); }
        } else if (e.run.innermost != h && !e.over) {
            continue; // it waits for another one: that begins at once
        }
        break;
    }
    e.due = Clock::GameTime() + e.run.wait.seconds;
    // Keeps Update from stepping it twice in a frame, even when its wait has no seconds and is due
    // at once.
    e.frame = m_nFrame;
    e.running = false;
}

void Scheduler::Fail(Entry& e) {
    e.over = m_bStopped = true;
    Log::Caught("routine " + e.tag + (e.owner ? " of " + TypeName(typeid(*e.owner)) : ""));
}

void Scheduler::Update() {
    const auto now = Clock::GameTime();
    const auto n = m_entries.size(); // those started from now on take their first step in Start
    for (size_t i = 0; i < n; ++i) {
        auto& e = *m_entries[i];
        if (e.over || e.due > now || e.frame == m_nFrame) continue;
        try {
            if (e.run.wait.until && !e.run.wait.until()) continue;
        } catch (...) {
            Fail(e);
            continue;
        }
        Step(e);
    }
    if (m_bStopped) Sweep();
}

void Scheduler::Sweep() {
    // Cleared before anything is freed: an end that stops another routine sets it again for the
    // next sweep.
    m_bStopped = false;
    std::vector<std::unique_ptr<Entry>> over; // their ends may start and stop others
    auto keep = m_entries.begin();
    // A routine that is in the middle of its step stays, since its coroutine cannot be destroyed
    // while it runs.
    for (auto& e : m_entries) (e->over && !e->running ? over.emplace_back() : *keep++) = std::move(e);
    m_entries.erase(keep, m_entries.end());
}
}
