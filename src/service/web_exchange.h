// One exchange with a web server, on the caller's thread.
#pragma once
#include <functional>
#include <stop_token>
#include <string>

namespace Link {

struct WebAnswer {
    int32_t nStatus = 0; // of HTTP; 0: no whole answer came, and the body says why
    std::string body;
};

struct WebExchange {
    std::string method = "GET";
    std::string address; // whole and escaped: "https://host:port/path?query". Plain http only reaches this machine.
    std::string body = {};
    double fSeconds = 10;                            // for all of it
    size_t most = 32 << 20;                          // a longer answer is none
    std::function<void(float)> onProgress = nullptr; // the share that has come, 0 to 1
    double fSilentSeconds = 60;                      // for each step, so that a long one may take its time
    WebAnswer Run(std::stop_token = {}) const;
};
}
