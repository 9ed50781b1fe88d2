// A server at home, and the games of players who ask it.
#pragma once
#include "core/clock.h"
#include "core/files.h"
#include "game_server/game_server.h"
#include "game_server/json.h"
#include "records/pilot.h"
#include "service/web_client.h"
#include "service/web_home.h"
#include <gmock/gmock.h>
#include <thread>
#include <unistd.h>

using namespace Link;
using namespace record;
using testing::ElementsAre;
using testing::IsEmpty;

namespace at_home {

// These entries are tied to kNoon: by then the first coupon has begun and has no end, the second
// is over, and the time boss's hours are still ahead. Names, levels and prizes all differ, so a
// test can tell from a reply which row it came from.
constexpr const char* kContent = R"({
    "notices": ["[1010001]"],
    "events": [{"nEvtIdx": 1}],
    "coupons": [{"code": "Lantern", "from": "2023-01-01T00:00:00Z", "to": "", "rewarddata": [{"rewardtype": 20}]},
                {"code": "OLD", "from": "2020-01-01T00:00:00Z", "to": "2021-01-01T00:00:00Z", "rewarddata": []}],
    "mails": [{"nUIdx": 5, "nPostTitleIdx": 3010046, "rewardz": []}],
    "timeboss": {"maxhp": 1000, "fromhour": 17, "tohour": 19, "places": [["gold"], ["tin"]]},
    "dragonraid": {"places": [["scale"], ["claw"], ["ash"]]},
    "arena": {"upto": [1, 3], "places": [["crown"], ["ribbon"], ["apple"]]},
    "worldbossmail": {},
    "worldbosses": [{"idx": 1, "maxhp": 100, "backsec": 3600, "share": ["share"], "lastblow": ["horn"]}],
    "scores": {"dragonraid": [{"level": 10, "score": 100}, {"level": 50, "score": 500}]},
    "outfits": {"Warrior": [{"pos": 1, "row": 41}, {"pos": 111, "row": 1101}, {"pos": 40, "row": 201}]},
    "opponents": [{"name": "Anna", "class": "Warrior", "level": 50}, {"name": "Ben", "class": "Warrior", "level": 20},
                  {"name": "Cleo", "class": "Warrior", "level": 10}]})";

// The division drops the time of day, which leaves midnight in UTC; three hours more, seen from
// zone 9, make 12:00.
constexpr int64_t kNoon = 1'700'000'000 / 86400 * 86400 + 3 * 3600; // far in the east
constexpr int32_t kZone = 9;

// The game of one player.
struct Game {
    // OnError holds this, so a Game has to stay where it was built. The fixture therefore emplaces
    // it.
    explicit Game(const ServiceSettings& settings, const char* account = "QORV002Vdlu1") : web(settings) {
        web.SetAccount(account);
        web.OnError = [this](int32_t nCode, const std::string& text) { errors.emplace_back(nCode, text); };
    }
    // Turns a call that answers later into one that returns its reply, by running frames until the
    // callback has come. The callback writes to a local without a lock, so it has to run on this
    // thread, and the call has to answer in the end, for the loop sets no limit.
    WebReply Wait(auto call) {
        std::optional<WebReply> reply;
        call([&](const WebReply& r) { reply = r; });
        while (!reply) Frame();
        return *reply;
    }
    // The short sleep leaves the processor to the server's side while a reply is awaited.
    void Frame() {
        web.Drain();
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    WebReply Get(const std::string& path, const Fields& query = {}) {
        return Wait([&](auto done) { web.Get(path, query, done); });
    }
    WebReply Put(const std::string& path, const Fields& query, const Node& body) {
        return Wait([&](auto done) { web.Put(path, query, body, done); });
    }
    // Joins verdict and content into one text, so that a single comparison covers both.
    std::string Res(const WebReply& reply) { return reply.ret + " " + ToJson(reply.res); }

    // Use it only where pilot/uid succeeds: the reply has to hold useridx as a whole number.
    int64_t NewHero() { return *Get("pilot/uid").res.Find("useridx")->as<int64_t>(); }

    WebClient web;
    std::vector<std::pair<int32_t, std::string>> errors;
};

// A server with its own folder, content and clock for each test, and one player already connected.
// The clock is declared before the server, so the server starts within the set time.
class WebServices : public testing::Test {
protected:
    // The process number keeps test programs that run side by side out of each other's files.
    std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / ("web" + std::to_string(getpid()));
    ManualClock clock{kNoon, kZone};
    ServiceSettings settings;
    IEventHandler quiet;
    std::unique_ptr<GameServer> server;
    std::optional<Game> game;

    WebServices() {
        // A folder left by an earlier process of the same number would bring its old records into
        // this test.
        std::filesystem::remove_all(folder);
        WriteFile(folder / "content.json", kContent);
        settings.homeFolder = folder.string();
        settings.homeContent = (folder / "content.json").string();
        server = StartHomeServer(settings, quiet);
        game.emplace(settings);
    }
    ~WebServices() override {
        // The server has to go before its folder does, and members would be destroyed only after
        // this body.
        server.reset();
        std::filesystem::remove_all(folder);
    }
    // Gives an empty name where the row has no readable userData, so a comparison fails with a
    // plain difference.
    static std::string Name(const Node& row) {
        auto pc = ReadRecord<_Preset::_PCSimpleInfo>(row.Find("userData"));
        return pc ? std::string(pc->szNickName) : "";
    }
    // Keeps the order of the ranking, which is what the tests compare. The reply has to have a
    // ranking.
    static std::vector<std::string> Names(const WebReply& reply) {
        std::vector<std::string> names;
        for (auto& row : *reply.res.Find("ranking")->as<Nodes>()) names.push_back(Name(row));
        return names;
    }
    static Fields Hero(const char* name) { return {{"nn", name}}; }
};
}
