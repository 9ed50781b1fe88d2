// What a window fetches from the web while the game goes on.
#pragma once
#include "engine/scene/routine.h"
#include "service/web_exchange.h"
#include <atomic>
#include <thread>

namespace KVR7 {

// Hands what has come to read(), on a thread of its own; not at all if the request fails.
inline engine::Routine Fetch(std::string szUrl, std::function<void(const std::string& body)> read) {
    std::atomic<bool> bIsDone = false;
    std::jthread worker([&](std::stop_token stop) { // stopped and awaited if the routine ends early
        if (auto answer = Link::WebExchange{.address = szUrl}.Run(stop); answer.nStatus == 200) read(answer.body);
        bIsDone = true;
    });
    do co_await engine::NextFrame();
    while (!bIsDone);
}
}
