#include "beside.h"
#include <SDL2/SDL_thread.h>
#include <condition_variable>
#include <deque>
#include <thread>

namespace engine {

namespace {

class Workers {
public:
    Workers() {
        for (unsigned i = 0; i < std::clamp(std::thread::hardware_concurrency(), 2u, 4u); ++i)
            m_threads.emplace_back([this](std::stop_token end) { Work(end); });
    }
    void Add(std::function<void()> work) {
        std::unique_lock lock(m_lock);
        m_waiting.push_back(std::move(work));
        lock.unlock();
        m_more.notify_one();
    }

private:
    void Work(const std::stop_token& end) {
        for (;;) {
            std::unique_lock lock(m_lock);
            m_more.wait(lock, end, [this] { return !m_waiting.empty(); });
            if (end.stop_requested()) break;
            const auto work = std::move(m_waiting.front());
            m_waiting.pop_front();
            lock.unlock();
            work();
        }
        SDL_TLSCleanup(); // what the readers of pictures and sounds keep for this thread
    }

    std::mutex m_lock;
    std::condition_variable_any m_more;
    std::deque<std::function<void()>> m_waiting;
    std::vector<std::jthread> m_threads; // the last member: they end first
};

}

void AddBeside(std::function<void()> work) {
    static Workers workers;
    workers.Add(std::move(work));
}

}
