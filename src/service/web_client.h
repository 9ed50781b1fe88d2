// Calls to the game's web services. They are made and their replies read on worker threads; the callbacks run on the
// main thread, when the service's timer calls Drain. Each call ends in its callback, whatever happens on the way.
// docs/web_services.md tells what the services ask and answer.
#pragma once
#include "core/record_forms.h"
#include "settings.h"
#include <functional>
#include <memory>
#include <thread>

namespace Link {

struct WebReply {
    int32_t nStatus = 0; // of HTTP; 0: no whole reply came
    std::string ret;     // the verdict, "success", "fail_date" ...; empty if the reply can't be read
    record::Node res;    // what the service gives
    bool isRead() const { return !ret.empty(); }
    bool isSuccess() const { return nStatus == 200 && ret == "success"; }
};

class WebClient {
public:
    using Callback = std::function<void(const WebReply&)>;
    // For long replies: runs on the worker thread, so it touches nothing of the game. What it returns runs on the main
    // thread.
    using Reader = std::function<std::function<void()>(const WebReply&)>;

    explicit WebClient(const ServiceSettings&);
    ~WebClient(); // callbacks that have not run never will

    // Both run on the main thread. A call that got no usable reply is reported before its callback runs: with its HTTP
    // status, -1 if no reply came, or 0 and the reply's text if it can't be read.
    std::function<void(int32_t nCode, const std::string&)> OnError;
    std::function<void(const std::exception&)> OnException; // what a callback threw

    void SetAddress(std::string address) { m_address = std::move(address); } // "https://host:port"
    const std::string& Address() const { return m_address; }
    bool HasAddress() const { return !m_address.empty(); }
    void SetAccount(std::string id) { m_account = std::move(id); } // _PCInfo::_id
    void SetVersion(int32_t nVersion) { m_nVersion = nVersion; }

    // The path goes on after "/inapp/<game id>/", or is whole and starts with a slash; pieces that players or records
    // give need web::Escape. Query and body are lists of names and values: {{"page", 0}, {"userkey", nPilotIdx}}.
    void Get(const std::string& path, const record::Fields& query, Callback);
    void Put(const std::string& path, const record::Fields& query, const record::Node& body, Callback);
    void GetAndRead(const std::string& path, const record::Fields& query, Reader);

    void Report(const std::string& address, const record::Fields& query); // unsigned, to anywhere; nobody waits for it
    void Drain();
    bool IsBusy() const; // a call is on its way

private:
    struct Call;
    struct Shared;
    void Start(std::string method, const std::string& path, const record::Fields& query, std::string body, Reader);
    void Start(Call);

    std::shared_ptr<Shared> m_shared;
    std::vector<std::thread> m_workers;
    std::string m_address, m_gameId, m_account;
    int32_t m_nVersion = 0;
    int64_t m_nLastTime = 0;
};

// A record inside a reply, as an object or as JSON text; null if there is none that can be read.
template <class R> Ptr<R> ReadRecord(const record::Node* node) {
    if (!node) return nullptr;
    try {
        auto r = Make<R>();
        auto* text = node->as<std::string>();
        record::FromNode(record::InfoOf<R>(), *r, text ? record::ParseJson(*text) : *node);
        return r;
    } catch (const record::Error&) { return nullptr; }
}
}
