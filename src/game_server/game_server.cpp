/*
 * Turns HTTP requests into calls of services on one shared World. The thread of HttpServer enters
 * Handle(), which takes the lock and serves the version reply, a patch file or, through Answer(),
 * a signed service; Spoil() then applies the fault that a test has set. Refusals are thrown from
 * any depth below Handle() and become JSON replies there. Start(), SetMaintenance() and Handle()
 * share the lock, because they run on different threads.
 */
#include "game_server.h"
#include "core/clock.h"
#include "core/record_tables.h"
#include "http_server.h"
#include "patches.h"
#include "services.h"
#include <openssl/crypto.h>

using namespace record;

RECORD_TABLES(ServerSettings);
ServerSettings::ServerSettings() : gameId("vdl"), address("127.0.0.1") {}

namespace {

constexpr const char *kJson = "application/json", *kFile = "application/octet-stream";
constexpr int64_t kMostClockError = 10 * 60'000; // milliseconds

int64_t NowMilliseconds() {
    auto now = Clock::Utc();
    return now.seconds * 1000 + now.nanoseconds / 1'000'000;
}

std::string Reply(std::string_view ret, Node res) {
    return ToJson(Fields{{"ret", std::string(ret)}, {"res", std::move(res)}});
}

HttpReply Spoil(GameServer::Fault fault, HttpReply reply) {
    using enum GameServer::Fault;
    // Turning the bits of one byte keeps the length right, so just the checksum fails.
    if (fault == BadDigest && reply.type == kFile && !reply.body.empty()) reply.body[0] = char(~reply.body[0]);
    if (fault == Short) reply.isCutShort = true;
    if (fault == NotFound) reply = {404, "text/html", "<html>not here</html>"};
    if (fault == Broken) reply = {200, "text/html", "<html>hello"};
    if (fault == Huge) reply.body.assign(64 << 20, ' ');
    return reply;
}
}

// The order of members matters: http comes last, so it is destroyed first and its thread has ended
// before the world and the patches go.
struct GameServer::Inside {
    Inside(const std::filesystem::path& database, const ServerSettings& settings)
        : world(database, settings), patches(settings) {}

    std::string Answer(const HttpRequest&, const std::string& path);
    void CheckSignature(const HttpRequest&, const std::string& path, bool isChange, Call&);
    HttpReply Handle(const HttpRequest&);

    std::mutex one; // request at a time touches what follows
    World world;
    Patches patches;

    // Atomic, because Spoil() gets it after Handle() has given up the lock.
    std::atomic<Fault> fault = Fault::None;
    std::string address;
    HttpServer http{[this](auto& request) { return Spoil(fault, Handle(request)); }};
};

// Throws when a request does not come from the game, or came before.
void GameServer::Inside::CheckSignature(const HttpRequest& request, const std::string& path, bool isChange,
                                        Call& call) {
    // The signature can't cover itself, so it is kept apart; the other parameters stay in the
    // order they came, as they are signed.
    std::string given;
    for (auto& [name, value] : web::ReadQuery(request.target)) {
        if (name == "hmac")
            given = value;
        else
            call.query.emplace_back(name, value);
    }
    auto right = web::SignQuery(request.method, path, call.query, request.body, world.settings.webKey);
    // CRYPTO_memcmp takes equally long wherever the first difference is, but needs equal lengths,
    // hence the size check before it.
    if (given.size() != right.size() || CRYPTO_memcmp(given.data(), right.data(), right.size()))
        throw Refusal{"fail_signature", 401};

    call.account = call.Text("_id");
    auto ts = call.Number("ts"), now = NowMilliseconds();
    // Off by nine minutes in either direction passes, by eleven is refused.
    if (std::abs(ts - now) > kMostClockError) throw Refusal{"fail_clock", 401};
    if (!isChange) return;
    // Signatures are remembered as long as their time would still pass the check above; older ones
    // are refused there, so their rows can go.
    world.db.Do("DELETE FROM changes WHERE ts < ?", {now - kMostClockError});
    // Do() answers false if the row was ignored, as for a signature already noted. This happens
    // outside the service's transaction, so the signature stays used even if the service then
    // throws.
    if (!world.db.Do("INSERT OR IGNORE INTO changes VALUES(?, ?)", {ts, given})) throw Refusal{"fail_repeated", 409};
}

std::string GameServer::Inside::Answer(const HttpRequest& request, const std::string& path) {
    auto home = "/inapp/" + world.settings.gameId + "/";
    Call call;
    call.nNow = Clock::Utc().seconds;
    auto* service =
        path.starts_with(home) ? FindService(request.method, path.substr(home.size()), call.pieces) : nullptr;
    if (!service) throw Refusal{"fail_path", 404};
    // A GET whose service is GiveNumber counts as a change too, so it can't be repeated either.
    CheckSignature(request, path, request.method != "GET" || service->answer == GiveNumber, call);
    if (!request.body.empty()) call.body = ParseJson(request.body);
    // A transaction of its own: what the contests paid stays, even if the service below refuses.
    world.db.Together([&] { PayContests(world, call.nNow); });
    Node res;
    // A Refusal thrown in here also undoes what the service has written so far.
    world.db.Together([&] { res = service->answer(world, call); });
    return Reply("success", std::move(res));
}

HttpReply GameServer::Inside::Handle(const HttpRequest& request) try {
    std::lock_guard lock(one);
    auto path = request.target.substr(0, request.target.find('?')); // still escaped, as it is signed
    if (path == "/version.php") return {200, kJson, ToJson(patches.Answer(world.settings, address))};
    if (!path.starts_with("/patch/")) return {200, kJson, Answer(request, path)};
    // Cuts off "/patch/", seven characters: "/patch/12/infoz.infoz" leaves "12/infoz.infoz".
    auto file = patches.File(web::Unescape(path.substr(7)));
    if (!file) throw Refusal{"fail_path", 404};
    return {200, kFile, std::string(ByteView(*file).text())};
} catch (const Refusal& refusal) { // with the time, so that a wrong clock can be put right
    return {refusal.nStatus, kJson, Reply(refusal.ret, Fields{{"time", NowMilliseconds()}})};
} catch (const Error&) { // broken JSON
    return {400, kJson, Reply("fail_request", nullptr)};
} catch (const std::exception& e) {
    fprintf(stderr, "%s\n", e.what());
    return {500, kJson, Reply("fail_server", nullptr)};
}

GameServer::GameServer(const std::filesystem::path& database, const ServerSettings& settings) {
    // Comes before Inside is made, so a refusal here creates no database file.
    if (settings.webKey.empty()) throw std::runtime_error("the server's settings have no webKey");
    m_inside = std::make_unique<Inside>(database, settings);
}

GameServer::~GameServer() { Stop(); }

int32_t GameServer::Start() {
    std::lock_guard lock(m_inside->one); // the first request may come before the address is known
    auto& settings = m_inside->world.settings;
    auto port = m_inside->http.Start(settings.address, settings.port);
    if (port < 0)
        throw std::runtime_error("cannot listen on " + settings.address + ":" + std::to_string(settings.port));
    // Uses the port that was really bound, as the settings may say 0. Patches::Answer() takes this
    // apart again at the last colon.
    m_inside->address = "http://" + settings.address + ":" + std::to_string(port);
    return port;
}

void GameServer::Stop() { m_inside->http.Stop(); }

// Replies that were held are already made and go out as they were, not with the new fault.
void GameServer::SetFault(Fault fault) {
    m_inside->fault = fault;
    m_inside->http.HoldReplies(fault == Fault::Late);
}

void GameServer::SetMaintenance(Text message) {
    std::lock_guard lock(m_inside->one);
    m_inside->world.settings.maintenance = message;
}
