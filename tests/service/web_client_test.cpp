// What the game's web client does when a reply is late, broken, huge or missing, and what it keeps to itself.
#include "../game_server/at_home.h"
#include "service/save_cipher.h"
#include "service/web_exchange.h"
#include <list>
#include <netinet/in.h>

using namespace at_home;

namespace {

TEST_F(WebServices, BadRepliesEndInTheCallback) {
    using Fault = GameServer::Fault;
    // Each fault is paired with the code that has to reach the error handler: -1 for the short and
    // the huge reply, 0 for the broken one and the one not found.
    const std::pair<Fault, int32_t> faults[] = {
        {Fault::Short, -1}, {Fault::Huge, -1}, {Fault::Broken, 0}, {Fault::NotFound, 0}};
    for (auto [fault, nCode] : faults) {
        server->SetFault(fault);
        // Emptied each round, so that the size check below proves exactly one report for each
        // fault.
        game->errors.clear();
        auto reply = game->Get("sync");
        EXPECT_FALSE(reply.isRead() || reply.isSuccess()) << int(fault);
        ASSERT_EQ(game->errors.size(), 1u) << int(fault);
        EXPECT_EQ(game->errors[0].first, nCode) << int(fault);
    }
    // NotFound was the last fault in the table, so the body of that reply has been handed on as
    // the error's text.
    EXPECT_EQ(game->errors[0].second, "<html>not here</html>");

    // Late ones hold up nobody, not even the end of the game.
    server->SetFault(Fault::Late);
    // Declared outside the game and caught by reference, so it is still there should a callback
    // run while the game is being destroyed.
    bool bCalled = false;
    for (int i = 0; i < 10; ++i) game->web.Get("sync", {}, [&](const WebReply&) { bCalled = true; });
    for (int i = 0; i < 5; ++i) game->Frame();
    auto start = std::chrono::steady_clock::now();
    // Ends the game with ten requests still open. It must return before webSeconds have passed and
    // without running their callbacks.
    game.reset();
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::duration<float>(settings.webSeconds))
        << "it has waited until they were given up";
    EXPECT_FALSE(bCalled);

    // ... and are given up in time.
    auto impatient = settings;
    // The server is still late, so this limit of a twentieth of a second decides. A request that
    // is given up reports status 0, as does one to a stopped server below.
    impatient.webSeconds = 0.05f;
    EXPECT_EQ(Game(impatient).Get("sync").nStatus, 0);

    server->SetFault(Fault::None);
    // The first game was destroyed above, so a new one takes its place once the server answers
    // properly again.
    game.emplace(settings);
    EXPECT_TRUE(game->Get("sync").isSuccess());
    server->Stop();
    EXPECT_EQ(game->Get("sync").nStatus, 0);
}

TEST_F(WebServices, WrongClocksAndKeys) {
    { // The game's time never goes back, so after this its clock is a week ahead.
        // Lasts only for this block. One request is sent while the clock reads 7 * 86400 = 604800
        // seconds too much.
        ManualClock ahead(kNoon + 7 * 86400, kZone);
        game->web.Get("sync", {}, [](const WebReply&) {});
    }
    EXPECT_TRUE(game->Get("sync").isSuccess()); // it heard the right time from the server

    // Only a game made after this line gets the wrong key. The server must answer it with a
    // refusal of the signature.
    settings.webKey = "guessed";
    Game another(settings);
    EXPECT_EQ(another.Get("sync").ret, "fail_signature");
}

TEST_F(WebServices, ErrorsInCallbacksAreReported) {
    std::vector<std::string> said;
    game->web.OnException = [&](const std::exception& e) { said.push_back(e.what()); };
    // An exception from a callback has to come out at OnException and must not break the frame
    // loop. The loop below runs until it has, so a lost exception would show as a test that
    // doesn't end.
    game->web.Get("sync", {}, [](const WebReply&) { throw std::runtime_error("callback"); });
    while (said.size() < 1) game->Frame();
    // Here the reader throws, before it can return the function that would run after it. The
    // request starts only once the first error has been reported, which fixes the order of the two
    // texts.
    game->web.GetAndRead("sync", {},
                         [](const WebReply&) -> std::function<void()> { throw std::runtime_error("reader"); });
    while (said.size() < 2) game->Frame();
    EXPECT_THAT(said, ElementsAre("callback", "reader"));
}

TEST(WebExchange, SecretsTravelSafely) {
    // The first address is plain http to another host. The next two only look like this machine:
    // in one the number is the start of a longer host name, in the other it is a user name before
    // the @. The last uses another protocol.
    for (auto* address :
         {"http://example.com/", "http://127.0.0.1.example.com/", "http://127.0.0.1@example.com/", "ftp://x/"})
        EXPECT_EQ(WebExchange{.address = address}.Run().body, "no safe address") << address;
}

TEST(WebExchange, AnImpossiblePortIsNoAddress) {
    // The host passes the check for a safe address, and the port, far above the highest possible
    // 65535, is what fails.
    EXPECT_EQ(WebExchange{.address = "http://localhost:99999999999/"}.Run().body, "no valid address");
}

TEST(WebDownload, NobodyWaitsLongForASilentHost) {
    const int host = socket(AF_INET, SOCK_STREAM, 0); // lets others in and says nothing, not even whether it enciphers
    // The port stays 0, so the system picks a free one, which getsockname reads back for the
    // address below.
    sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof place;
    ASSERT_EQ(bind(host, reinterpret_cast<sockaddr*>(&place), size), 0);
    // The system completes connections by itself up to the queue's length. Nobody calls accept, so
    // the clients wait for an answer to their TLS greeting.
    ASSERT_EQ(listen(host, 5), 0);
    getsockname(host, reinterpret_cast<sockaddr*>(&place), &size);
    const WebExchange exchange{.address = "https://127.0.0.1:" + std::to_string(ntohs(place.sin_port)) + "/"};
    const auto start = std::chrono::steady_clock::now();
    {
        // A list builds each download in place and doesn't move it when more are added. Leaving
        // the block destroys all eight, and that time counts towards the five seconds below.
        std::list<WebDownload> downloads; // as many as pictures of events
        for (int i = 0; i < 8; ++i) downloads.emplace_back(exchange);
        // Long enough for the downloads to connect and get stuck, so that destroying them meets
        // exchanges under way.
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        EXPECT_FALSE(downloads.front().IsDone());
    }
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(5));
    close(host);
}

TEST(SaveCipher, RefusesWhatIsNotItsOwn) {
    ServiceSettings settings;
    settings.saveKeyStart = "a";
    // Settings and login together decide what a cipher can open, so mine and sameLogin can read
    // each other's images and other can't.
    SaveCipher mine(settings, "u1"), sameLogin(settings, "u1"), other(settings, "u2");
    const std::string save = R"({"saveSlotz":[]})";
    auto image = mine.Encipher(save);
    EXPECT_EQ(ByteView(sameLogin.Decipher(image)).text(), save);
    // The same text gives a different image each time, so images can't be compared to find out
    // whether two saves are equal.
    EXPECT_NE(mine.Encipher(save), image);
    EXPECT_THROW(other.Decipher(image), std::runtime_error);
    // Every seventh byte is tried in two ways: with one bit flipped, and as the place where the
    // image is cut off. At i = 0 the cut image is empty, and that too must be refused.
    for (size_t i = 0; i < image.size(); i += 7) {
        auto changed = image;
        changed[i] ^= 1;
        EXPECT_THROW(mine.Decipher(changed), std::runtime_error) << i;
        EXPECT_THROW(mine.Decipher(ByteView(image.data(), i)), std::runtime_error) << i;
    }
}
}
