#include "web_client.h"
#include "core/cipher.h"
#include "core/clock.h"
#include "game_server/json.h"
#include "game_server/signature.h"
#include "web_exchange.h"
#include <condition_variable>
#include <deque>
#include <thread>

using namespace record;

namespace Link {

struct WebClient::Call {
    std::string method, server, path, body;
    web::Query query;
    int64_t nTime = 0; // milliseconds of this machine's clock; 0: not signed
    Reader read;
};

// What the workers share with the main thread. It lives as long as one of them needs it.
struct WebClient::Shared {
    std::mutex lock;
    std::deque<Call> waiting;
    std::vector<std::function<void(WebClient&)>> ready; // for Drain
    int workers = 0, calls = 0;                         // that are being made
    std::condition_variable more, workerLeft;
    std::stop_source end;

    const std::string run = cipher::Hex(cipher::Random(8)); // tells this game's calls from those of any other
    std::string key;
    double fSeconds = 0;
    std::atomic<int64_t> nClockError = 0; // how far the server's clock is ahead, in milliseconds

    void Work();
    void Do(const Call&);
    WebAnswer Send(const Call&);
    void Finish(std::function<void(WebClient&)> rest) {
        std::lock_guard guard(lock);
        if (!end.stop_requested()) ready.push_back(std::move(rest));
    }
};

namespace {

constexpr int kMostWorkers = 4;
constexpr size_t kMostBytes = 9 << 20; // of a reply; the longest ones are saves

WebReply Read(const WebAnswer& answer) {
    WebReply reply;
    reply.nStatus = answer.nStatus;
    if (!answer.nStatus) return reply;
    try {
        auto all = ParseJson(answer.body);
        auto *ret = all.Find("ret"), *res = all.Find("res");
        if (ret && ret->as<std::string>()) reply.ret = *ret->as<std::string>();
        if (res) reply.res = *res;
    } catch (const Error&) {} // unread
    return reply;
}

web::Query ToQuery(const Fields& fields) {
    web::Query query;
    for (auto& [name, value] : fields)
        query.emplace_back(name, value.as<std::string>() ? *value.as<std::string>() : ToJson(value));
    return query;
}
}

WebClient::WebClient(const ServiceSettings& settings)
    : m_shared(std::make_shared<Shared>()), m_address(settings.webAddress), m_gameId(settings.gameId) {
    m_shared->key = settings.webKey;
    m_shared->fSeconds = settings.webSeconds;
}

// A thread must be gone before the program ends: both would clear up what the ciphers keep for it, and crash. But a
// worker that is still looking for a lost server can't be hurried. It is left to itself, and the game ends without it.
WebClient::~WebClient() {
    m_shared->end.request_stop();
    std::unique_lock guard(m_shared->lock);
    m_shared->waiting.clear();
    m_shared->ready.clear();
    m_shared->more.notify_all();
    const bool bAllLeft =
        m_shared->workerLeft.wait_for(guard, std::chrono::seconds(1), [&] { return !m_shared->workers; });
    guard.unlock();
    for (auto& worker : m_workers) {
        if (bAllLeft)
            worker.join();
        else
            worker.detach();
    }
}

void WebClient::Get(const std::string& path, const Fields& query, Callback callback) {
    GetAndRead(path, query, [callback = std::move(callback)](const WebReply& reply) {
        return [callback, reply] { callback(reply); };
    });
}
void WebClient::GetAndRead(const std::string& path, const Fields& query, Reader read) {
    Start("GET", path, query, "", std::move(read));
}
void WebClient::Put(const std::string& path, const Fields& query, const Node& body, Callback callback) {
    Start("PUT", path, query, ToJson(body),
          [callback = std::move(callback)](const WebReply& reply) { return [callback, reply] { callback(reply); }; });
}

void WebClient::Start(std::string method, const std::string& path, const Fields& fields, std::string body,
                      Reader read) {
    // Every call has a later time than the one before. So the server knows a save that was overtaken, and does
    // nothing twice.
    auto now = Clock::Utc();
    m_nLastTime = std::max(m_nLastTime + 1, now.seconds * 1000 + now.nanoseconds / 1'000'000);
    auto query = ToQuery(fields);
    query.emplace_back("_id", m_account);
    query.emplace_back("ver", std::to_string(m_nVersion));
    query.emplace_back("run", m_shared->run);
    query.emplace_back("seq", std::to_string(m_nLastTime));
    Start({std::move(method), m_address, path.starts_with('/') ? path : "/inapp/" + m_gameId + "/" + path,
           std::move(body), std::move(query), m_nLastTime, std::move(read)});
}

void WebClient::Report(const std::string& address, const Fields& query) {
    auto path = std::min(address.find('/', address.find("://") + 3), address.size());
    Start({"GET", address.substr(0, path), address.substr(path), "", ToQuery(query), 0, nullptr});
}

void WebClient::Start(Call call) {
    std::lock_guard guard(m_shared->lock);
    m_shared->waiting.push_back(std::move(call));
    m_shared->more.notify_one();
    if (m_shared->calls + std::ssize(m_shared->waiting) <= m_shared->workers) return; // one of them is free
    if (m_shared->workers == kMostWorkers) return;
    ++m_shared->workers;
    m_workers.emplace_back([shared = m_shared] { shared->Work(); });
}

bool WebClient::IsBusy() const {
    std::lock_guard guard(m_shared->lock);
    return m_shared->calls > 0 || !m_shared->waiting.empty();
}

void WebClient::Drain() {
    std::unique_lock guard(m_shared->lock);
    auto ready = std::exchange(m_shared->ready, {});
    guard.unlock();
    for (auto& rest : ready) try {
            rest(*this);
        } catch (const std::exception& e) {
            if (OnException) OnException(e);
        }
}

// On the worker threads.

void WebClient::Shared::Work() {
    std::unique_lock guard(lock);
    for (;;) {
        more.wait(guard, [this] { return !waiting.empty() || end.stop_requested(); });
        if (end.stop_requested()) break;
        auto call = std::move(waiting.front());
        waiting.pop_front();
        ++calls;
        guard.unlock();
        Do(call);
        guard.lock();
        --calls;
    }
    --workers;
    workerLeft.notify_all();
}

void WebClient::Shared::Do(const Call& call) {
    auto answer = Send(call);
    auto reply = Read(answer);
    if (reply.ret == "fail_clock") { // nothing was done yet, and the server tells its time
        if (auto nTime = NumberIn(reply.res, "time"); nTime > 0 && nTime < INT64_MAX / 2)
            nClockError = nTime - call.nTime;
        answer = Send(call);
        reply = Read(answer);
    }
    if (!call.read) return;
    if (!reply.isRead() || reply.nStatus != 200) {
        int32_t nCode = !answer.nStatus ? -1 : reply.isRead() ? answer.nStatus : 0;
        Finish([nCode, text = answer.body.substr(0, 1000)](WebClient& client) {
            if (client.OnError) client.OnError(nCode, text);
        });
    }
    try {
        Finish([rest = call.read(reply)](WebClient&) {
            if (rest) rest();
        });
    } catch (const std::exception& e) {
        Finish([what = std::string(e.what())](WebClient&) { throw std::runtime_error(what); });
    }
}

WebAnswer WebClient::Shared::Send(const Call& call) {
    WebExchange exchange;
    exchange.method = call.method;
    exchange.body = call.body;
    exchange.fSeconds = fSeconds;
    exchange.most = kMostBytes;
    auto query = call.query;
    if (call.nTime) {
        query.emplace_back("ts", std::to_string(call.nTime + nClockError));
        query.emplace_back("hmac", web::SignQuery(call.method, call.path, query, call.body, key));
    }
    exchange.address = call.server + call.path + "?" + web::ToText(query);
    return exchange.Run(end.get_token());
}
}
