// ./play: the game in a window.
#include "client.h"
#include "core/files.h"
#include "core/text.h"
#include "engine/platform/window.h"
#include <csignal>

namespace KVR7 {

static constexpr char kUsage[] = R"(./play [options]: plays Lanternguard. The mouse is your finger, Escape goes back.
  --data DIR      keeps saves and settings in this folder; else in $XDG_DATA_HOME/lanternguard
                  (~/.local/share/lanternguard). A service.json there may name web services: docs/web_services.md
  --developer     F12 opens the developers' console; its commands also work in the chat
  --headless      without a window, the game plays itself: ./play --headless --help
Closing the window or Ctrl-C saves and ends the game.)";

struct Options {
    std::filesystem::path data;
    bool bDeveloper = false;
};

// An unset variable and an empty one look the same to the callers.
static std::string Environment(const char* szName) { return std::getenv(szName) ? std::getenv(szName) : ""; }

// A relative XDG_DATA_HOME is passed over, as it would depend on where the game was started; then
// HOME decides.
static std::filesystem::path UsualDataFolder() {
    if (std::filesystem::path own = Environment("XDG_DATA_HOME"); own.is_absolute()) return own / "lanternguard";
    if (Environment("HOME").empty()) throw std::invalid_argument("There is no home folder: name one with --data");
    return std::filesystem::path(Environment("HOME")) / ".local/share/lanternguard";
}

static Options ReadOptions(const std::vector<std::string>& args) {
    Options options;
    for (size_t i = 0; i < args.size(); ++i) {
        // After these two tests only --data is left, and ++i steps onto its folder. "--data
        // --developer" is refused instead of making a folder of that name.
        if (args[i] == "--developer")
            options.bDeveloper = true;
        else if (args[i] != "--data")
            throw std::invalid_argument("unknown option " + args[i]);
        else if (++i == args.size() || args[i].empty() || args[i].starts_with("--"))
            throw std::invalid_argument("--data needs a folder");
        else
            options.data = args[i];
    }
    // Asked for only when needed, so a missing HOME is no error for those who name a folder.
    if (options.data.empty()) options.data = UsualDataFolder();
    return options;
}

// The last argument of setenv, false, keeps a driver that the player has chosen.
static std::unique_ptr<Window> OpenWindow() try {
    // Left to itself, SDL would settle for a window that nobody sees.
    setenv("SDL_VIDEODRIVER", Environment("WAYLAND_DISPLAY").empty() ? "x11" : "x11,wayland", false);
    return std::make_unique<Window>("Lanternguard", glm::ivec2(1280, 720));
} catch (const std::exception& e) {
    throw std::runtime_error(Format("{0}. Without a display, ./play --headless lets the game play itself.", e.what()));
}

// A signal handler may do little more than set such a flag; the Input phase looks at it in each
// frame.
static volatile std::sig_atomic_t s_bIsStopped = 0;

static int Play(const Options& options) {
    for (int signal : {SIGINT, SIGTERM, SIGHUP}) std::signal(signal, [](int) { s_bIsStopped = 1; });
    // Locals end in reverse order: the client goes first, then renderer and window, and the lock
    // last, when nothing writes to the folder any more.
    const FolderLock lock(options.data);
    const auto pWindow = OpenWindow();
    const auto pRenderer = MakeRenderer(*pWindow);
    // The content lies beside the program, wherever it was started from.
    Client client({std::filesystem::canonical("/proc/self/exe").parent_path() / "content", options.data});
    client.device = Device::This();
    // The option can switch the console on, but doesn't switch off what service.json has set.
    client.service.bDeveloper |= options.bDeveloper;
    client.engine.app.At(Phase::Input, [&](double) { client.engine.world.quit |= bool(s_bIsStopped); });
    client.engine.world.screen = pWindow->Size();
    client.Start();
    do {
        // Without this a window closed once would end the next run at once, and the player could
        // not answer the question MayEnd has put up.
        pWindow->closed = false;
        client.engine.Run(*pWindow, *pRenderer);
    } while (!client.MayEnd() && !s_bIsStopped);
    if (!client.IsUnsaved()) return 0;
    fprintf(stderr, "What was played last could not be saved in %s\n", options.data.c_str()); // the player knows
    return 2;
}
}

int main(int argc, char** argv) try {
    const std::vector<std::string> args(argv + 1, argv + argc);
    // Looked for before the options are read, so --help works even next to a wrong option.
    if (std::ranges::find(args, "--help") != args.end()) {
        puts(KVR7::kUsage);
        return 0;
    }
    return KVR7::Play(KVR7::ReadOptions(args));
} catch (const std::invalid_argument& e) {
    // Has to be caught ahead of std::exception, its base. Only mistakes in the options get the
    // usage text.
    fprintf(stderr, "%s\n%s\n", e.what(), KVR7::kUsage);
    return 2;
} catch (const std::exception& e) {
    fprintf(stderr, "%s\n", e.what());
    for (int signal : {SIGINT, SIGTERM, SIGHUP}) std::signal(signal, SIG_DFL); // no frame looks at them any more
    engine::ShowError("Lanternguard", e.what());
    return 2;
}
