// What the server lets in, and what it hands out besides the game's own services.
#include "core/cipher.h"
#include "core/clock.h"
#include "core/files.h"
#include "core/record_forms.h"
#include "game_server/game_server.h"
#include "game_server/signature.h"
#include "service/http.h"
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <unistd.h>

namespace {

// Runs a real GameServer on a local port and talks to it over HTTP. A test first changes settings,
// then calls Start(), as the server is built from them there. The database is in memory unless a
// test has to find it again after a restart.
class Server : public testing::Test {
protected:
    ServerSettings settings;
    std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / ("patches" + std::to_string(getpid()));
    std::unique_ptr<GameServer> server;
    std::unique_ptr<httplib::Client> client;
    int port = 0;

    Server() { settings.webKey = "key"; }
    ~Server() override { std::filesystem::remove_all(folder); }
    // May be called again to restart: the new server is built before the old one is let go, and
    // the client is replaced because the port can change.
    void Start(const std::filesystem::path& database = ":memory:") {
        server = std::make_unique<GameServer>(database, settings);
        port = server->Start();
        client = std::make_unique<httplib::Client>("127.0.0.1", port);
        // Paths are sent exactly as written. Encoding them once more would turn %2F into %252F,
        // and the server would see another address than the one that was signed.
        client->set_url_encode(false);
        client->set_tcp_nodelay(true);
    }

    // Counts whole seconds, so two calls within one second give the same text and, for the same
    // request, the same signature. The offset makes a request old or tells it from its neighbours.
    static std::string Now(int64_t nMilliseconds = 0) {
        return std::to_string(Clock::Utc().seconds * 1000 + nMilliseconds);
    }
    // The signature covers method, path, query and body, and is added only after it has been
    // worked out, as it cannot cover itself. The default key is the one that the fixture gives the
    // server.
    static std::string Sign(const char* method, const std::string& path, std::string ts, const std::string& body = "",
                            const std::string& key = "key") {
        web::Query query{{"_id", "me"}, {"ver", "1"}, {"ts", ts}};
        query.emplace_back("hmac", web::SignQuery(method, path, query, body, key));
        return path + "?" + web::ToText(query);
    }
    // Status and verdict.
    static std::string Verdict(const httplib::Result& r) {
        // Without a reply the text is the transport's error, so a failed check still says what
        // happened. A reply without ret gives the status and a space.
        if (!r) return httplib::to_string(r.error());
        auto reply = record::ParseJson(r->body);
        auto* ret = reply.Find("ret");
        return std::to_string(r->status) + " " + (ret ? *ret->as<std::string>() : "");
    }
};

TEST(Signature, CoversEveryByte) {
    const web::Query query{{"_id", "QORV_002Vdl_u1"}, {"ts", "1700000000"}, {"ver", "12"}};
    const char* path = "/inapp/g1/vdl/timeboss/attack";
    const char* body = R"({"useridx":7,"nickname":"A","atkdmg":1234567890123})";
    const auto right = web::SignQuery("PUT", path, query, body, "test-key");
    // A fixed result, because the other tests sign with SignQuery() themselves and would not
    // notice if its outcome changed.
    EXPECT_EQ(right, "a219805756413c251279d1fab09aa5574e29efbe58175bad96b41634458e6d1e");
    EXPECT_EQ(web::SignQuery("PUT", path, {query[2], query[0], query[1]}, body, "test-key"), right); // in any order
    // A space becomes %20 and not a plus, and a letter outside ASCII is written byte by byte.
    EXPECT_EQ(web::ToText({{"a b", "1&2=\xC3\xA9/+%"}}), "a%20b=1%262%3D%C3%A9%2F%2B%25");
}

TEST_F(Server, OnlyAnswersTheGame) {
    Start();
    const std::string sync = "/inapp/vdl/sync", save = "/inapp/vdl/gamedata/me", body = R"({"userdata":"AAAA"})";
    EXPECT_EQ(Verdict(client->Get(Sign("GET", sync, Now()))), "200 success");
    EXPECT_EQ(Verdict(client->Get(sync)), "401 fail_signature");
    EXPECT_EQ(Verdict(client->Get(Sign("GET", sync, Now(), "", "other key"))), "401 fail_signature");
    // The signature was right for the address before the addition, so this shows that no parameter
    // can be added later.
    EXPECT_EQ(Verdict(client->Get(Sign("GET", sync, Now()) + "&useridx=1")), "401 fail_signature");
    EXPECT_EQ(Verdict(client->Get(Sign("GET", sync, Now(-3'600'000)))), "401 fail_clock");

    auto address = Sign("PUT", save, Now(), body);
    // The refused attempt does not use up the signature: the same address succeeds next with its
    // own body, and only then counts as repeated.
    EXPECT_EQ(Verdict(client->Put(address, R"({"userdata":"BBBB"})", "application/json")), "401 fail_signature");
    EXPECT_EQ(Verdict(client->Put(address, body, "application/json")), "200 success");
    EXPECT_EQ(Verdict(client->Put(address, body, "application/json")), "409 fail_repeated");
}

TEST_F(Server, MakesAChangeOnceEvenAfterARestart) {
    const std::string body = R"({"userdata":"AAAA"})";
    // Both are signed once, before the loop, so the second round sends the very same requests. The
    // GET is among them because asking for a new hero changes something too.
    auto save = Sign("PUT", "/inapp/vdl/gamedata/me", Now(), body), hero = Sign("GET", "/inapp/vdl/pilot/uid", Now());
    for (auto* verdict : {"200 success", "409 fail_repeated"}) {
        // The second server opens the same file, and can know the requests of the first only from
        // there.
        Start(folder / "server.db");
        EXPECT_EQ(Verdict(client->Put(save, body, "application/json")), verdict);
        EXPECT_EQ(Verdict(client->Get(hero)), verdict);
    }
}

TEST_F(Server, ASaveThatWasOvertakenOnItsWayDoesNotWin) {
    Start();
    const std::string path = "/inapp/vdl/gamedata/me";
    // Saves, then reads back what the server has kept. Each save is answered with success even if
    // it is dropped, so only the second request shows which one won.
    auto keptAfter = [&](const std::string& run, int nSeq, const std::string& save) {
        auto body = record::ToJson(record::Fields{{"userdata", save}, {"run", run}, {"seq", nSeq}});
        EXPECT_EQ(Verdict(client->Put(Sign("PUT", path, Now(), body), body, "application/json")), "200 success");
        auto reply = record::ParseJson(client->Get(Sign("GET", path, Now()))->body);
        return *reply.Find("res")->Find("userdata")->as<std::string>();
    };
    EXPECT_EQ(keptAfter("a game", 2, "BBBB"), "BBBB");
    // Number 1 of this run arrives after number 2 and must not replace it.
    EXPECT_EQ(keptAfter("a game", 1, "AAAA"), "BBBB");
    EXPECT_EQ(keptAfter("another", 1, "CCCC"), "CCCC"); // whose count says nothing about the first one's
}

TEST_F(Server, ReadsNoBodyThatItHasNoUseFor) {
    Start();
    // An unknown path alone would give 404, so 405 shows that the method is judged first.
    EXPECT_EQ(client->Post("/x")->status, 405);
    EXPECT_EQ(client->Patch("/x")->status, 405);
    EXPECT_EQ(client->Delete("/x")->status, 405);
}

TEST_F(Server, KeepsNoEndlessHead) {
    Start();
    // Each line takes about 1,010 bytes, so the head comes to some 60 KB in the first case and 20
    // KB in the second; the limit lies between. The server may also cut the connection, hence the
    // test for a reply.
    auto isAnswered = [&](int nLines) {
        httplib::Headers head;
        for (int i = 0; i < nLines; ++i) head.emplace("Filler", std::string(1000, 'x'));
        auto reply = client->Get("/version.php", head);
        return reply && reply->status == 200;
    };
    EXPECT_FALSE(isAnswered(60));
    EXPECT_TRUE(isAnswered(20));
}

// Each of them takes a file from the game that runs the server, which has 1,024 for everything.
TEST_F(Server, TheIdleAndTheSlowHoldNobodyUp) {
    Start();
    // Counts the open files of this process, which include the server's, as it runs in the same
    // one. The directory being read is itself among them.
    auto openFiles = [] { return std::distance(std::filesystem::directory_iterator("/proc/self/fd"), {}); };
    std::vector<int> sockets;
    sockaddr_in server{
        .sin_family = AF_INET, .sin_port = htons(uint16_t(port)), .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    // Half of the connections stay silent, and the other half send the start of a request and
    // never finish it.
    for (int i = 0; i < 300; ++i) {
        sockets.push_back(socket(AF_INET, SOCK_STREAM, 0));
        ASSERT_EQ(connect(sockets.back(), reinterpret_cast<sockaddr*>(&server), sizeof server), 0);
        if (i % 2) send(sockets.back(), "GET /", 5, 0);
    }
    auto start = Clock::RealTime();
    EXPECT_EQ(client->Get("/version.php")->status, 200);
    // The 300 are the test's own ends. If the server kept an end for each of them too, there would
    // be over 600; 150 are left for it and everything else.
    EXPECT_LT(openFiles(), 300 + 150);
    // The sockets are still open here, so stopping must not depend on the clients hanging up. The
    // local address hides the fixture's server, hence this.
    this->server->Stop();
    EXPECT_LT(Clock::RealTime() - start, 4) << "it has waited for them";
    for (int socket : sockets) close(socket);
}

TEST_F(Server, SharesItsPortWithNoOther) {
    Start();
    settings.port = port;
    // On Linux two sockets with SO_REUSEPORT can listen on one port and split the callers between
    // them, so that this fails cannot be taken for granted.
    EXPECT_THROW(GameServer(":memory:", settings).Start(), std::runtime_error);
}

TEST_F(Server, RefusesNonsense) {
    Start();
    // The counter shifts each request by a millisecond, so none can be answered as a repetition of
    // the one before.
    auto put = [&](const std::string& path, const std::string& body) {
        static int64_t n = 0;
        return Verdict(client->Put(Sign("PUT", path, Now(++n), body), body, "application/json"));
    };
    EXPECT_EQ(Verdict(client->Get("/")), "404 fail_path");
    // The request is unsigned, yet the answer is not 401: the path is judged before the signature.
    EXPECT_EQ(Verdict(client->Get("/inapp/vdl/ranking/stage/page/1")), "404 fail_path"); // only to PUT
    EXPECT_EQ(put("/inapp/vdl/gamedata/me", "{\"userdata\":"), "400 fail_request");
    // So many open brackets would exhaust the stack of a parser that calls itself for each level
    // without a limit.
    EXPECT_EQ(put("/inapp/vdl/gamedata/me", std::string(100'000, '[')), "400 fail_request");
    EXPECT_EQ(put("/inapp/vdl/ranking/stage/page/7", R"({"score":5,"userdata":5})"), "400 fail_request");
    EXPECT_EQ(put("/inapp/vdl/ranking/stage/page/7", R"({"score":-5,"userdata":{}})"), "400 fail_request");
    EXPECT_EQ(put("/inapp/vdl/ranking/x'%20OR%201--/page/7", R"({"score":5,"userdata":{}})"), "404 fail_request");
    EXPECT_EQ(put("/inapp/vdl/ranking/stage/page/0", R"({"score":5,"userdata":{}})"), "403 fail_hero");

    // Nine mebibytes. The server may hang up before all of it is sent, in which case the client
    // has no reply at all.
    auto tooLong = client->Put("/", std::string(9 << 20, 'x'), "text/plain");
    EXPECT_TRUE(!tooLong || tooLong->status == 413);
    EXPECT_EQ(Verdict(client->Get(Sign("GET", "/inapp/vdl/sync", Now()))), "200 success"); // still there
}

TEST_F(Server, PatchesAreTheNewestOfEachFile) {
    // Folders are compared as numbers: 12 is newer than 3, though as text it would come first. A
    // file that the newest folder lacks is taken from an older one, and secret lies in no numbered
    // folder.
    WriteFile(folder / "3" / "infoz.infoz", "old");
    WriteFile(folder / "12" / "infoz.infoz", "abc");
    WriteFile(folder / "4" / "lang.infoz", "");
    WriteFile(folder / "secret", "secret");
    settings.patches = folder.string();
    settings.lowestBuild = 7;
    settings.installAddress = "https://install";
    Start();
    auto home = "http://127.0.0.1:" + std::to_string(port);
    auto reply = [&] { return client->Get("/version.php?si=29&rev=8")->body; };
    // The list gives each file's folder, size and MD5, here those of abc and of an empty text.
    // last is the highest folder and limit is lowestBuild.
    EXPECT_EQ(reply(),
              R"({"server":{"installurl":"https://install","url":")" + home
                  + R"(/patch","last":12,"limit":7,"state":0,"maintenancetime":"","gameserverurl":)"
                  + R"("http://127.0.0.1","gameserverport":)" + std::to_string(port)
                  + R"(},"fileinfoz":[{"v":12,"n":"infoz.infoz","s":3,"c":"900150983cd24fb0d6963f7d28e17f72"},)"
                  + R"({"v":4,"n":"lang.infoz","s":0,"c":"d41d8cd98f00b204e9800998ecf8427e"}]})");
    EXPECT_EQ(client->Get("/patch/12/infoz.infoz")->body, "abc");
    // Only what the list names is handed out: the outdated copy in folder 3 gives 404 as well,
    // like the paths that climb out of a folder.
    for (auto* other : {"/patch/3/infoz.infoz", "/patch/secret", "/patch/12/..%2F..%2Fsecret", "/patch/../secret"})
        EXPECT_EQ(client->Get(other)->status, 404) << other;

    // With this fault on, the file sent no longer matches the digest in the list. It takes effect
    // on the running server, as does the maintenance text below.
    server->SetFault(GameServer::Fault::BadDigest);
    EXPECT_NE(cipher::Hex(cipher::Md5(client->Get("/patch/12/infoz.infoz")->body)), "900150983cd24fb0d6963f7d28e17f72");
    server->SetMaintenance("until noon");
    EXPECT_NE(reply().find(R"("state":1,"maintenancetime":"until noon")"), std::string::npos);
}

TEST_F(Server, NamesWhatIsWrongWithItsSettings) {
    // Gives the message of whatever Start() throws, or an empty text if it throws nothing.
    auto start = [&] {
        try {
            Start();
            return std::string();
        } catch (const std::exception& e) { return std::string(e.what()); }
    };
    settings.content = "nowhere.json";
    EXPECT_EQ(start(), "there is no nowhere.json");
    // Taken back, so that the next message can only come from the address.
    settings.content = nullptr;
    settings.address = "300.0.0.1";
    EXPECT_EQ(start(), "cannot listen on 300.0.0.1:0");
    // The bad address is still set, so this also shows that the key is checked before the server
    // tries to listen.
    settings.webKey = nullptr;
    EXPECT_EQ(start(), "the server's settings have no webKey");
}
}
