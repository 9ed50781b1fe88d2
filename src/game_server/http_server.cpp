/*
 * Wraps libmicrohttpd, whose single thread runs the callbacks and, through Go(), the answer
 * function. Begin() makes an Exchange for a request, Go() fills it over several calls and sends
 * the reply, and End() deletes it. Connected() keeps the list of open sockets and needs no lock,
 * being on that thread. HoldReplies() may come from another thread, so m_isHolding and m_held are
 * guarded by m_holdLock.
 */
#include "http_server.h"
#include <microhttpd.h>
#include <netdb.h>
#include <sys/socket.h>

namespace {

constexpr size_t kMostConnections = 100;
constexpr size_t kMostHeadBytes = 32 << 10;
constexpr size_t kMostBodyBytes = 8 << 20;
constexpr unsigned kMostSilentSeconds = 5;

struct Exchange {
    HttpRequest request;
    std::optional<HttpReply> reply;
};

MHD_Result Send(MHD_Connection* to, const HttpReply& reply) {
    // A body of 1000 bytes is cut to 500 while the header below still announces 1000, so the
    // receiver sees the connection end too early.
    auto size = reply.isCutShort ? reply.body.size() / 2 : reply.body.size();
    auto* data = const_cast<char*>(reply.body.data()); // it is copied
    auto* response = MHD_create_response_from_buffer(size, data, MHD_RESPMEM_MUST_COPY);
    if (!reply.type.empty()) MHD_add_response_header(response, "Content-Type", reply.type.c_str());
    if (reply.isCutShort) {
        // Without this flag the library insists on the true length.
        MHD_set_response_options(response, MHD_RF_INSANITY_HEADER_CONTENT_LENGTH, MHD_RO_END);
        MHD_add_response_header(response, "Content-Length", std::to_string(reply.body.size()).c_str());
        MHD_add_response_header(response, "Connection", "close");
    }
    auto result = MHD_queue_response(to, reply.status, response);
    // Drops our own reference; a queued response is kept by the library until it is sent.
    MHD_destroy_response(response);
    return result;
}
}

// What the library calls, all on its one thread.
struct HttpServer::Callbacks {
    // Too many at once would take the files that the game needs for itself, so the first makes room for the last. A
    // sound request is over long before.
    static void Connected(void* server, MHD_Connection* who, void**, MHD_ConnectionNotificationCode what) {
        auto& sockets = static_cast<HttpServer*>(server)->m_sockets;
        auto socket = MHD_get_connection_info(who, MHD_CONNECTION_INFO_CONNECTION_FD)->connect_fd;
        if (what == MHD_CONNECTION_NOTIFY_CLOSED) {
            // Finds nothing if the socket was pushed out below, which does no harm.
            std::erase(sockets, socket);
            return;
        }
        sockets.push_back(socket);
        if (sockets.size() <= kMostConnections) return;
        // Just shut down, not closed: the descriptor belongs to the library, which notices the end
        // and closes it. Closing it here could hit a new connection with the same number.
        shutdown(sockets.front(), SHUT_RDWR);
        sockets.erase(sockets.begin());
    }

    // The pointer returned here is what Go() and End() receive as *exchange.
    static void* Begin(void*, const char* target, MHD_Connection*) { return new Exchange{{.target = target}, {}}; }
    static void End(void*, MHD_Connection*, void** exchange, MHD_RequestTerminationCode) {
        delete static_cast<Exchange*>(*exchange);
    }

    // First with the head alone, then with each piece of the body, and at last with none.
    static MHD_Result Go(void* self, MHD_Connection* who, const char*, const char* method, const char*,
                         const char* piece, size_t* size, void** exchange) {
        auto& server = *static_cast<HttpServer*>(self);
        auto& [request, reply] = *static_cast<Exchange*>(*exchange);
        // An empty method marks the first call, before any body. Other methods get their 405 right
        // here.
        if (request.method.empty()) {
            request.method = method;
            return request.method == "GET" || request.method == "PUT" ? MHD_YES : Send(who, {.status = 405});
        }
        if (*size) {
            // Setting the size to 0 tells the library that the whole piece was taken.
            request.body.append(piece, std::exchange(*size, 0));
            // MHD_NO drops the connection without a reply, once the body exceeds 8 MiB.
            return request.body.size() <= kMostBodyBytes ? MHD_YES : MHD_NO;
        }
        // After a held connection is resumed, Go() is called again; the kept reply prevents the
        // request from being carried out twice.
        if (!reply) reply = server.m_answer(request);
        // Held until the connection is suspended, so HoldReplies(false) can't slip in between and
        // resume it too early.
        std::lock_guard lock(server.m_holdLock);
        if (!server.m_isHolding) return Send(who, *reply);
        server.m_held.push_back(who);
        MHD_suspend_connection(who);
        return MHD_YES;
    }
};

int HttpServer::Start(const std::string& address, int port) {
    addrinfo wanted{}, *found = nullptr;
    wanted.ai_flags = AI_PASSIVE | AI_NUMERICSERV;
    wanted.ai_socktype = SOCK_STREAM;
    if (getaddrinfo(address.c_str(), std::to_string(port).c_str(), &wanted, &found)) return -1;
    unsigned flags = MHD_USE_EPOLL_INTERNAL_THREAD | MHD_ALLOW_SUSPEND_RESUME;
    if (found->ai_family == AF_INET6) flags |= MHD_USE_IPv6;
    // clang-format off
    m_daemon = {MHD_start_daemon(flags, 0, nullptr, nullptr, Callbacks::Go, this,
                                 MHD_OPTION_SOCK_ADDR, found->ai_addr,
                                 MHD_OPTION_CONNECTION_MEMORY_LIMIT, kMostHeadBytes,
                                 MHD_OPTION_CONNECTION_TIMEOUT, kMostSilentSeconds,
                                 MHD_OPTION_NOTIFY_CONNECTION, Callbacks::Connected, this,
                                 MHD_OPTION_URI_LOG_CALLBACK, Callbacks::Begin, this,
                                 MHD_OPTION_NOTIFY_COMPLETED, Callbacks::End, this,
                                 MHD_OPTION_END),
                MHD_stop_daemon};
    // clang-format on
    freeaddrinfo(found);
    // With port 0 the system has chosen one, so the daemon is asked for it.
    return m_daemon ? MHD_get_daemon_info(m_daemon.get(), MHD_DAEMON_INFO_BIND_PORT)->port : -1;
}

void HttpServer::Stop() {
    // The library demands that suspended connections are resumed before it is stopped. A second
    // Stop() finds no daemon and does nothing.
    HoldReplies(false);
    m_daemon.reset();
}

void HttpServer::HoldReplies(bool isWished) {
    std::lock_guard lock(m_holdLock);
    m_isHolding = isWished;
    if (isWished) return;
    // The list is emptied as it is taken, so no connection is resumed twice. Go() then waits for
    // the lock and finds the holding over.
    for (auto* who : std::exchange(m_held, {})) MHD_resume_connection(who);
}
