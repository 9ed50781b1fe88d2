#include "game_server.h"
#include "bounded_server.h"
#include "core/clock.h"
#include "core/record_tables.h"
#include "core/text.h"
#include "patches.h"
#include "services.h"
#include <condition_variable>
#include <openssl/crypto.h>
#include <thread>

using namespace record;

RECORD_TABLES(ServerSettings);
ServerSettings::ServerSettings() : gameId("vdl"), address("127.0.0.1") {}

namespace {

constexpr size_t kMostBytes = 8 << 20;           // of a request
constexpr int64_t kMostClockError = 10 * 60'000; // milliseconds

int64_t NowMilliseconds() {
    auto now = Clock::Utc();
    return now.seconds * 1000 + now.nanoseconds / 1'000'000;
}

std::string Reply(std::string_view ret, Node res) {
    return ToJson(Fields{{"ret", std::string(ret)}, {"res", std::move(res)}});
}
}

struct GameServer::Inside {
    Inside(const std::filesystem::path& database, const ServerSettings& settings)
        : world(database, settings), patches(settings) {}

    std::string Answer(const httplib::Request&, const std::string& body);
    void CheckSignature(const std::string& path, const httplib::Request&, const std::string& body, bool isChange,
                        Call&);
    void Handle(const httplib::Request&, httplib::Response&, const std::string& body);
    void Spoil(Fault, httplib::Response&);

    std::mutex one; // request at a time touches what follows
    World world;
    Patches patches;

    std::mutex faultLock;
    std::condition_variable faultChanged;
    Fault fault = Fault::None;

    std::string address;
    BoundedServer http{kMostBytes};
    std::thread thread;
};

// Throws when a request does not come from the game, or came before.
void GameServer::Inside::CheckSignature(const std::string& path, const httplib::Request& request,
                                        const std::string& body, bool isChange, Call& call) {
    std::string given;
    for (auto& [name, value] : request.params) {
        if (name == "hmac")
            given = value;
        else
            call.query.emplace_back(name, value);
    }
    auto right = web::SignQuery(request.method, path, call.query, body, world.settings.webKey);
    if (given.size() != right.size() || CRYPTO_memcmp(given.data(), right.data(), right.size()))
        throw Refusal{"fail_signature", 401};

    call.account = call.Text("_id");
    auto ts = call.Number("ts"), now = NowMilliseconds();
    if (std::abs(ts - now) > kMostClockError) throw Refusal{"fail_clock", 401};
    if (!isChange) return;
    world.db.Do("DELETE FROM changes WHERE ts < ?", {now - kMostClockError});
    if (!world.db.Do("INSERT OR IGNORE INTO changes VALUES(?, ?)", {ts, given})) throw Refusal{"fail_repeated", 409};
}

std::string GameServer::Inside::Answer(const httplib::Request& request, const std::string& body) {
    auto path = request.target.substr(0, request.target.find('?')); // still escaped, as it is signed
    auto home = "/inapp/" + world.settings.gameId + "/";
    Call call;
    call.nNow = Clock::Utc().seconds;
    auto* service =
        path.starts_with(home) ? FindService(request.method, path.substr(home.size()), call.pieces) : nullptr;
    if (!service) throw Refusal{"fail_path", 404};
    CheckSignature(path, request, body, request.method != "GET" || service->answer == GiveNumber, call);
    if (!body.empty()) call.body = ParseJson(body);
    world.db.Together([&] { PayContests(world, call.nNow); });
    Node res;
    world.db.Together([&] { res = service->answer(world, call); });
    return Reply("success", std::move(res));
}

void GameServer::Inside::Handle(const httplib::Request& request, httplib::Response& response, const std::string& body) {
    std::unique_lock lock(one);
    std::string reply, type = "application/json";
    try {
        if (request.path == "/version.php") {
            reply = ToJson(patches.Answer(world.settings, address));
        } else if (request.path.starts_with("/patch/")) {
            auto file = patches.File(request.path.substr(7));
            if (!file) throw Refusal{"fail_path", 404};
            reply = ByteView(*file).text();
            type = "application/octet-stream";
        } else {
            reply = Answer(request, body);
        }
    } catch (const Refusal& refusal) {
        response.status = refusal.nStatus;
        reply = Reply(refusal.ret, Fields{{"time", NowMilliseconds()}}); // so that a wrong clock can be put right
    } catch (const Error&) {                                             // broken JSON
        response.status = 400;
        reply = Reply("fail_request", nullptr);
    } catch (const std::exception& e) {
        fprintf(stderr, "%s\n", e.what());
        response.status = 500;
        reply = Reply("fail_server", nullptr);
    }
    lock.unlock();
    response.set_content(reply, type.c_str());

    std::unique_lock faults(faultLock);
    auto now = fault;
    if (now == Fault::Late) faultChanged.wait(faults, [&] { return fault != Fault::Late; });
    faults.unlock();
    Spoil(now, response);
}

void GameServer::Inside::Spoil(Fault now, httplib::Response& response) {
    auto body = response.body;
    switch (now) {
    case Fault::None:
    case Fault::Late: return;
    case Fault::BadDigest:
        if (response.get_header_value("Content-Type") == "application/octet-stream" && !body.empty())
            response.body[0] = char(~response.body[0]);
        return;
    case Fault::Short:
        response.body.clear();
        return response.set_content_provider(body.size(), "application/json",
                                             [body](size_t at, size_t, httplib::DataSink& sink) {
                                                 if (!at) sink.write(body.data(), body.size() / 2);
                                                 return !at;
                                             });
    case Fault::NotFound: response.status = 404; return response.set_content("<html>not here</html>", "text/html");
    case Fault::Broken: return response.set_content("<html>hello", "text/html");
    case Fault::Huge:
        response.body.clear();
        return response.set_chunked_content_provider("application/json", [](size_t, httplib::DataSink& sink) {
            static const std::string some(1 << 16, ' ');
            return sink.write(some.data(), some.size());
        });
    }
}

GameServer::GameServer(const std::filesystem::path& database, const ServerSettings& settings) {
    if (settings.webKey.empty()) throw std::runtime_error("the server's settings have no webKey");
    m_inside = std::make_unique<Inside>(database, settings);
    auto& http = m_inside->http;
    http.set_tcp_nodelay(true); // head and body of a reply are written apart
    http.set_payload_max_length(kMostBytes);
    http.new_task_queue = [] { return new httplib::ThreadPool(32); }; // a slow sender holds one for a few seconds
    http.set_socket_options([](socket_t socket) { // the library's own would let two servers share a port
        int on = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
    });
    // For these the library would gather bodies, or build replies, of any size by itself.
    http.set_pre_routing_handler([](const httplib::Request& request, httplib::Response& response) {
        using enum httplib::Server::HandlerResponse;
        bool isServed = request.method == "GET" || (request.method == "PUT" && !request.is_multipart_form_data());
        if (isServed && request.ranges.size() < 2) return Unhandled;
        response.status = isServed ? 416 : 405;
        return Handled;
    });
    http.Get(".*", [this](auto& request, auto& response) { m_inside->Handle(request, response, ""); });
    http.Put(".*", [this](auto& request, auto& response, auto& reader) {
        std::string body; // also counted when it is sent in pieces or packed
        bool whole = reader([&](const char* data, size_t size) {
            body.append(data, size);
            return body.size() <= kMostBytes;
        });
        if (whole) return m_inside->Handle(request, response, body);
        response.status = 413;
    });
}

GameServer::~GameServer() { Stop(); }

int32_t GameServer::Start() {
    auto& http = m_inside->http;
    auto& settings = m_inside->world.settings;
    auto port = settings.port;
    if (!port)
        port = http.bind_to_any_port(settings.address);
    else if (port < 0 || port > 65535 || !http.bind_to_port(settings.address, port))
        port = -1;
    if (port < 0)
        throw std::runtime_error("cannot listen on " + settings.address + ":" + std::to_string(settings.port));
    m_inside->address = "http://" + settings.address + ":" + std::to_string(port);
    m_inside->thread = std::thread([&http] { http.listen_after_bind(); });
    while (!http.is_running()) std::this_thread::yield(); // or a Stop could come too early
    return port;
}

void GameServer::Stop() {
    SetFault(Fault::None);
    if (!m_inside->thread.joinable()) return;
    m_inside->http.stop();
    m_inside->thread.join();
}

void GameServer::SetFault(Fault fault) {
    std::lock_guard lock(m_inside->faultLock);
    m_inside->fault = fault;
    m_inside->faultChanged.notify_all();
}

void GameServer::SetMaintenance(Text message) {
    std::lock_guard lock(m_inside->one);
    m_inside->world.settings.maintenance = message;
}
