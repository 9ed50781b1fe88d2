// The game's web services as a program of their own:
//     lantern_server --data FOLDER [--port N] [--content FILE]
// The folder keeps the database and server.json, the settings. At the first start that file is made, with new keys; the
// game needs the same webKey and the printed address in its own settings. Stops on Ctrl+C.
#include "core/cipher.h"
#include "core/files.h"
#include "core/record_forms.h"
#include "core/text.h"
#include "game_server/game_server.h"
#include <csignal>
#include <cstdio>
#include <map>
#include <sys/stat.h>

int main(int argc, char** argv) try {
    std::map<std::string, std::string> options{{"--data", ""}, {"--port", ""}, {"--content", ""}};
    for (int i = 1; i < argc; i += 2) {
        if (!options.contains(argv[i]) || i + 1 == argc)
            throw std::runtime_error("unknown option " + std::string(argv[i]));
        options[argv[i]] = argv[i + 1];
    }
    if (options["--data"].empty())
        throw std::runtime_error("usage: lantern_server --data FOLDER [--port N] [--content FILE]");
    auto port = ParseNumber<int32_t>(options["--port"]);
    if (!port && !options["--port"].empty()) throw std::runtime_error("--port needs a number");

    umask(077); // keys and saves are nobody else's business
    std::filesystem::path data = options["--data"], file = data / "server.json";
    auto settings = Make<ServerSettings>();
    if (auto known = ReadFile(file)) {
        settings = record::FromJson<ServerSettings>(ByteView(*known).text());
    } else {
        settings->webKey = cipher::Hex(cipher::Random(32));
        settings->storeKey = cipher::Hex(cipher::Random(32));
        WriteFile(file, record::ToJson(*settings));
    }
    if (!options["--content"].empty()) settings->content = options["--content"];
    if (settings->content.empty()) // the game's own, wherever the server is started
        settings->content =
            (std::filesystem::canonical("/proc/self/exe").parent_path() / "../../content/server.json").string();
    if (port) settings->port = *port;

    sigset_t stop;
    sigemptyset(&stop);
    sigaddset(&stop, SIGINT);
    sigaddset(&stop, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &stop, nullptr); // in all threads; this one waits for it

    GameServer server(data / "server.db", *settings);
    printf("http://%s:%d, settings in %s\n", settings->address.c_str(), server.Start(), file.c_str());
    fflush(stdout);
    int signal;
    sigwait(&stop, &signal);
    return 0;
} catch (const std::exception& e) {
    fprintf(stderr, "%s\n", e.what());
    return 1;
}
