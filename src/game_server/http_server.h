// The server's side of HTTP, for a small server: one thread serves all, so no two requests are answered at once. Who
// connects and says nothing is hung up on after five seconds, and at once when others need the place.
#pragma once
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

struct MHD_Daemon;
struct MHD_Connection;

struct HttpRequest {
    std::string target; // as it was sent, still escaped, with the query
    std::string method; // GET or PUT; others are refused
    std::string body;
};
struct HttpReply {
    int status = 200;
    std::string type, body;
    bool isCutShort = false; // it breaks off in the middle
};

class HttpServer {
public:
    explicit HttpServer(std::function<HttpReply(const HttpRequest&)> answer) : m_answer(std::move(answer)) {}
    ~HttpServer() { Stop(); }
    HttpServer(const HttpServer&) = delete;

    int Start(const std::string& address, int port); // 0: any free port. Answers the port; -1: it can't listen
    void Stop();                                     // waits for nobody
    void HoldReplies(bool); // as long as that is wished, requests are answered but the replies stay here

private:
    struct Callbacks;
    const std::function<HttpReply(const HttpRequest&)> m_answer;
    std::unique_ptr<MHD_Daemon, void (*)(MHD_Daemon*)> m_daemon{nullptr, nullptr};
    std::vector<int> m_sockets; // of those who are connected, first come first
    std::mutex m_holdLock;
    bool m_isHolding = false;
    std::vector<MHD_Connection*> m_held;
};
