/*
 * Gives the library a stream over a raw socket that limits time and bytes, and lets it handle one
 * request through it. Until the head is read only the head's allowance applies; the body's is
 * added afterwards. The socket is closed when the stream is destroyed.
 */
#include "bounded_server.h"
#include <poll.h>

using namespace std::chrono;

namespace {

constexpr size_t kMostHeadBytes = 32 << 10;
constexpr milliseconds kPatience = 5s;
// 160,000 bytes received, for example, move the end back by ten seconds.
constexpr size_t kLeastBytesPerMillisecond = 16; // who sends that fast gets all the time he needs

class Connection : public httplib::Stream {
public:
    explicit Connection(socket_t socket) : m_socket(socket) {}
    Connection(const Connection&) = delete;
    ~Connection() override {
        shutdown(m_socket, SHUT_RDWR);
        close(m_socket);
    }
    size_t most = kMostHeadBytes; // that it reads in all

    bool is_readable() const override {
        // Counted from the start of the connection, not from the last byte, so a slow trickle
        // hardly gains time.
        auto end = m_start + kPatience + milliseconds(m_received / kLeastBytesPerMillisecond);
        return !m_unread.empty()
               || Await(POLLIN, std::min(duration_cast<milliseconds>(end - steady_clock::now()), kPatience));
    }
    bool is_writable() const override { return Await(POLLOUT, kPatience); }

    ssize_t read(char* to, size_t size) override { // the head is asked for byte by byte
        if (m_unread.empty()) {
            // The limit is tested before the call, so the total can pass it by less than one
            // buffer.
            auto n = m_received < most && is_readable() ? recv(m_socket, m_buffer, sizeof m_buffer, 0) : -1;
            if (n <= 0) return n;
            m_received += size_t(n);
            m_unread = {m_buffer, size_t(n)};
        }
        size = m_unread.copy(to, size);
        m_unread.remove_prefix(size);
        return ssize_t(size);
    }
    ssize_t write(const char* from, size_t size) override {
        return is_writable() ? send(m_socket, from, size, MSG_NOSIGNAL | MSG_DONTWAIT) : -1;
    }
    void get_remote_ip_and_port(std::string&, int&) const override {} // no service asks where a game is
    void get_local_ip_and_port(std::string&, int&) const override {}
    socket_t socket() const override { return m_socket; }

private:
    // Once the time is used up this fails without asking the socket.
    bool Await(short event, milliseconds time) const {
        pollfd one{m_socket, event, 0};
        return time > 0ms && TEMP_FAILURE_RETRY(poll(&one, 1, int(time.count()))) > 0;
    }

    const socket_t m_socket;
    const steady_clock::time_point m_start = steady_clock::now();
    size_t m_received = 0;
    char m_buffer[4096];
    std::string_view m_unread;
};
}

bool BoundedServer::process_and_close_socket(socket_t socket) {
    Connection connection(socket);
    bool isClosed = false;
    // Runs between head and body, so a long head cannot use the body's allowance.
    auto afterHead = [&](httplib::Request&) { connection.most += m_mostBodyBytes; };
    return process_request(connection, true, isClosed, afterHead);
}
