// Work that goes on beside the game's frames, on a few threads that stay: starting one of its own for a small picture
// would take longer than unpacking it.
//     std::future<Image> image = Beside([bytes] { return ReadImage(bytes); });
// It must keep to itself all that it touches, and never wait for other such work. What is left when the game ends is
// dropped.
#pragma once
#include <future>

namespace engine {

void AddBeside(std::function<void()> work); // whose end nobody waits for. It must not throw

template <class F> auto Beside(F work) {
    struct Task { // unlike std::packaged_task, the future of this one doesn't keep what the work was made from
        F work;
        std::promise<std::invoke_result_t<F&>> result;
    };
    auto task = std::make_shared<Task>(std::move(work));
    auto result = task->result.get_future();
    AddBeside([task] {
        try {
            task->result.set_value(task->work());
        } catch (...) { task->result.set_exception(std::current_exception()); }
    });
    return result;
}

}
