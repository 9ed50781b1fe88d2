// One exchange with a web server.
#pragma once
#include <atomic>
#include <functional>
#include <future>
#include <string>
#include <thread>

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
    WebAnswer Run(std::stop_token = {}) const;       // on the caller's thread
};

// On a thread of its own. Its end hangs up; but a thread that is still looking for a silent host can't be hurried, and
// is left to itself after a second, which all that end together share.
class WebDownload {
public:
    explicit WebDownload(WebExchange);
    ~WebDownload();
    bool IsDone() const;
    float Share() const { return *m_pShare; }
    WebAnswer Take() { return m_answer.get(); } // once it is done

private:
    std::shared_ptr<std::atomic<float>> m_pShare = std::make_shared<std::atomic<float>>(0.f);
    std::future<WebAnswer> m_answer;
    std::jthread m_thread;
};
}
