// Work that goes on beside the game's frames, on a few threads that stay: starting one of its own for a small picture
// would take longer than unpacking it.
//     std::future<Image> image = Beside([bytes] { return ReadImage(bytes); });
// It must keep to itself all that it touches, and never wait for other such work. What is left when the game ends is
// dropped.
#pragma once
#include <future>

namespace engine {

void AddBeside(std::function<void()> work);

template <class F> auto Beside(F work) {
    auto task = std::make_shared<std::packaged_task<std::invoke_result_t<F&>()>>(std::move(work));
    AddBeside([task] { (*task)(); });
    return task->get_future();
}

}
