#include "web_exchange.h"
#include "http.h"
#include <condition_variable>
#include <csignal>
#include <thread>

namespace Link {

static bool IsSafe(std::string_view address) {
    if (address.starts_with("https://")) return true;
    for (std::string_view here : {"http://127.0.0.1", "http://localhost", "http://[::1]"})
        if (address.starts_with(here)
            && std::string_view(":/").find(address.substr(here.size(), 1)) != std::string::npos)
            return true;
    return false;
}

WebAnswer WebExchange::Run(std::stop_token stop) const try {
    // A server that hangs up while it is written to must not end the game.
    static const auto ignored = std::signal(SIGPIPE, SIG_IGN);
    (void)ignored;

    if (!IsSafe(address)) return {0, "no safe address"};
    auto path = std::min(address.find('/', address.find("://") + 3), address.size());
    httplib::Client client(address.substr(0, path));
    if (!client.is_valid()) return {0, "no valid address"};
    auto limit = std::chrono::duration<double>(fSeconds);
    auto step = std::chrono::duration<double>(std::min(fSeconds, fSilentSeconds));
    client.set_connection_timeout(step);
    client.set_read_timeout(step);
    client.set_write_timeout(step);
    client.set_tcp_nodelay(true); // head and body are written apart
    client.set_url_encode(false); // it is

    // The library's limits are for each step, not for all of them. This one hangs up when the time is over, or when
    // nobody wants the answer any more.
    std::mutex lock;
    std::condition_variable_any wake;
    bool bUnwanted = false;
    std::jthread watch([&](std::stop_token done) {
        std::unique_lock guard(lock);
        wake.wait_for(guard, done, limit, [&] { return bUnwanted; });
        while (!done.stop_requested()) { // again, as it may not have been connected yet
            client.stop();
            wake.wait_for(guard, done, std::chrono::milliseconds(20), [] { return false; });
        }
    });
    std::stop_callback unwanted(stop, [&] {
        std::lock_guard guard(lock);
        bUnwanted = true;
        wake.notify_all();
    });

    WebAnswer answer;
    httplib::Request request;
    request.method = method;
    request.path = path < address.size() ? address.substr(path) : "/";
    request.body = body;
    request.set_header("Accept-Encoding", "identity"); // replies are small, and packing them takes the server long
    if (!body.empty()) request.set_header("Content-Type", "application/json");
    request.content_receiver = [&](const char* data, size_t size, uint64_t, uint64_t total) {
        answer.body.append(data, size);
        if (onProgress && total) onProgress(std::min(float(answer.body.size()) / float(total), 1.0f));
        return answer.body.size() <= most;
    };
    httplib::Response response;
    auto error = httplib::Error::Success;
    if (client.send(request, response, error))
        answer.nStatus = response.status;
    else
        answer.body = answer.body.size() > most ? "too long an answer" : httplib::to_string(error);
    return answer;
} catch (const std::out_of_range&) { // the library's, for a port beyond an int
    return {0, "no valid address"};
} catch (const std::exception& e) { return {0, e.what()}; }

WebDownload::WebDownload(WebExchange exchange) {
    exchange.onProgress = [pShare = m_pShare](float fShare) { *pShare = fShare; };
    std::packaged_task<WebAnswer(std::stop_token)> task(
        [exchange](std::stop_token stop) { return exchange.Run(stop); });
    m_answer = task.get_future();
    m_thread = std::jthread(std::move(task));
}
WebDownload::~WebDownload() {
    using namespace std::chrono_literals;
    m_thread.request_stop();
    if (!m_answer.valid()) return;
    // When the game closes, all end one after the other: they share a second, and each has time to hang up.
    static std::chrono::steady_clock::time_point shared;
    const auto now = std::chrono::steady_clock::now();
    if (now > shared + 1s) shared = now + 1s;
    if (m_answer.wait_until(std::max(shared, now + 50ms)) != std::future_status::ready) m_thread.detach();
}
bool WebDownload::IsDone() const { return m_answer.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }
}
