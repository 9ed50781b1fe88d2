// The library's server waits for a request as long as bytes keep coming, and keeps a head of any length. This one gives
// each connection one request, and only so much time and room for it.
#pragma once
#include "http.h"

class BoundedServer : public httplib::Server {
public:
    explicit BoundedServer(size_t mostBodyBytes) : m_mostBodyBytes(mostBodyBytes) {}

private:
    bool process_and_close_socket(socket_t) override;
    const size_t m_mostBodyBytes; // as it is sent
};
