// ./play --headless: the game plays itself, and tells of each stage in a line.
#include "core/files.h"
#include "core/record_forms.h"
#include "core/record_tables.h"
#include "core/text.h"
#include "game.h"
#include "state/user_data.h"
#include "tables/packer_mgr.h"
#include <cinttypes>
#include <csignal>
#include <cstdio>
#include <thread>

namespace headless {

static constexpr char kUsage[] = R"(./play --headless [options]: the game plays itself, without a window.
  --class warrior|paladin|wizard, --name NAME
                  the hero: one that the save has, else a new one
  --stages N      until so many more stages are passed; 10 if nothing else is asked
  --hours H       until so many hours of the game are over; beside --stages: at most so many
  --seed N        of all chance (1). The same seed, options and save give the same lines
  --data DIR      keeps the save in this folder and goes on with it; else nothing is kept
  --speed max|1   as fast as it can (max), or as fast as players see it
  --json          each line is a JSON object
It ends with 0 if what was asked came true, with 1 if not, with 2 if it can't play.)";

// Game takes these as the plain Settings they derive from; the fields here matter only to this
// file.
struct Options : Settings {
    std::filesystem::path data;
    int32_t nStages = 0;
    double fHours = 0;
    bool bIsRealTime = false, bIsJson = false;
};

// Throws std::invalid_argument for whatever it can't read, which main answers with the usage and a
// 2.
static Options ReadOptions(const std::vector<std::string>& args) {
    Options options;
    for (size_t i = 0; i < args.size(); ++i) {
        auto& option = args[i];
        if (option == "--json") {
            options.bIsJson = true;
            continue;
        }
        // Takes the next argument and steps over it. `option` still refers to the name before it.
        // At the end of the line the value is empty, which `text` and `choice` refuse.
        auto value = i + 1 < args.size() ? args[++i] : "";
        auto text = [&] {
            // Thus "--name --json" is an error and not a hero called "--json".
            if (value.empty() || value.starts_with("--")) throw std::invalid_argument(option + " needs a value");
            return value;
        };
        // The type of `least` decides what is parsed: 1 asks for an int32_t, 0.0 for a double. The
        // least itself is allowed.
        auto number = [&]<class T>(T least) {
            auto n = ParseNumber<T>(value);
            if (!n || *n < least) throw std::invalid_argument(option + " needs a number");
            return *n;
        };
        // Gives the position in the list, which the callers cast, so the order of the names
        // matters. For the speed, "max" is 0 and so false, "1" is 1 and so true.
        auto choice = [&](const std::vector<std::string>& choices) {
            auto found = std::ranges::find(choices, value);
            if (found == choices.end()) throw std::invalid_argument(option + " can't be \"" + value + "\"");
            return static_cast<int32_t>(found - choices.begin());
        };
        if (option == "--class")
            options.nClass = VDL_CHARACTER_CLASS(choice({"warrior", "paladin", "wizard"}));
        else if (option == "--name")
            options.szName = text();
        else if (option == "--stages")
            options.nStages = number(1);
        else if (option == "--hours")
            options.fHours = number(0.0);
        else if (option == "--seed")
            options.nSeed = static_cast<uint64_t>(number(int64_t{0}));
        else if (option == "--data")
            options.data = text();
        else if (option == "--speed")
            options.bIsRealTime = choice({"max", "1"});
        else
            throw std::invalid_argument("unknown option " + option);
    }
    // "--hours 0" counts as not given, so it ends up with ten stages as well.
    if (!options.nStages && !options.fHours) options.nStages = 10;
    if (!options.bIsRealTime) options.saveSeconds = 60; // each takes longer than a minute of play
    return options;
}

// The first line, and the last one. Times are in seconds.
RECORD(Start) {
    Text FIELD(name);
    int64_t FIELD(date); // Unix time, by the game's clock
    int32_t FIELDS(stage, level);
    int64_t FIELD(exp);
};
RECORD(Summary) {
    bool FIELD(done);      // what was asked
    int32_t FIELD(stages); // passed
    int64_t FIELD(time);   // of play
    int32_t FIELD(slowestStage);
    int64_t FIELD(slowestTime);
    int32_t FIELD(deaths);
};
RECORD_TABLES(Start, Summary);

// Hours are not padded and may grow past a day: 3725 seconds become 1:02:05, and 90000 become
// 25:00:00.
static std::string Clock(int64_t nSec) { return Format("{0}:{1:D2}:{2:D2}", nSec / 3600, nSec / 60 % 60, nSec % 60); }

// Written by the signal handler, which may do little more than set a flag of this type. The loop
// in Play looks at it between frames.
static volatile std::sig_atomic_t s_bIsStopped = 0;

static int Play(const Options& options) {
    Game game(options);
    // The values serve the printf pattern alone; as JSON the record itself is written, so both
    // must be given.
    auto print = [&](const auto& record, const char* pattern, auto... values) {
        if (options.bIsJson)
            puts(record::ToJson(record).c_str());
        else
            printf(pattern, values...);
        // Into a pipe or a file the output would otherwise be held back, and a reader would see
        // the stages late.
        fflush(stdout);
    };
    Start start;
    start.name = game.my().pcinfo->szNickName;
    start.date = Global::NowUnixTime();
    start.stage = game.my().nBattleStage();
    start.level = game.my().nLevel();
    start.exp = game.my().pcinfo->nExp;
    print(start,
          "%s, level %d, sets out at stage %d\n"
          "stage      time level        power             exp            ghem items deaths\n",
          start.name.c_str(), start.level, start.stage);

    Summary summary;
    int64_t nStageStart = 0;
    game.OnStage = [&](const Report& report) {
        // Time of this stage alone: reports at 600 and 1500 seconds give 600 and 900. The exchange
        // also restarts the wait that isOver measures.
        auto nTime = report.time - std::exchange(nStageStart, report.time);
        ++summary.stages;
        summary.deaths += report.deaths;
        if (nTime > summary.slowestTime) {
            summary.slowestTime = nTime;
            summary.slowestStage = report.stage;
        }
        print(report, "%5d %9s %5d %12" PRId64 " %15" PRId64 " %15" PRId64 " %5d %6d\n", report.stage,
              Clock(report.time).c_str(), report.level, report.power, report.exp, report.ghem, report.items,
              report.deaths);
    };

    static constexpr int64_t kDay = 86400; // nobody waits longer for a stage
    // Hours, if given, are the only limit of time: 1.5 of them end the run at 5400 seconds.
    // Without them it gives up once a single stage has taken a day.
    auto isOver = [&] {
        auto nTime = game.nPlayedSec();
        return s_bIsStopped || (options.nStages && summary.stages >= options.nStages)
               || (options.fHours > 0 ? static_cast<double>(nTime) >= options.fHours * 3600
                                      : nTime - nStageStart >= kDay);
    };
    while (!isOver()) {
        game.Frame(); // takes next to no time
        // As long as a frame is in the game, so that both clocks go about equally fast.
        if (options.bIsRealTime) std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
    // Also reached after a signal, so that what happened since the last regular save is kept.
    game.Save();

    summary.time = game.nPlayedSec();
    // With hours alone nStages is 0, so reaching the end is enough. With both, running out of
    // hours before the last stage gives false, and the program ends with 1.
    summary.done = !s_bIsStopped && summary.stages >= options.nStages;
    // Without a stage there is no slowest one to name. The shorter pattern uses the first two
    // values, and printf ignores the rest.
    print(summary, summary.stages ? "%d stages in %s, the slowest one %d in %s, %d deaths\n" : "%d stages in %s\n",
          summary.stages, Clock(summary.time).c_str(), summary.slowestStage, Clock(summary.slowestTime).c_str(),
          summary.deaths);
    return summary.done ? 0 : 1;
}
}

// The try spans the whole function, so loading, signing in and playing all end in the handlers
// below. The one for std::invalid_argument must stand first, as it is a std::exception too.
int main(int argc, char** argv) try {
    using namespace headless;
    std::vector<std::string> args(argv + 1, argv + argc);
    if (std::ranges::find(args, "--help") != args.end()) {
        puts(kUsage);
        return 0;
    }
    auto options = ReadOptions(args);
    for (int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { s_bIsStopped = 1; }); // saves before it ends
    // Declared out here so that the lock is held until main ends, past the last save in Play.
    std::optional<FolderLock> lock;
    if (!options.data.empty()) lock.emplace(options.data);
    // The content is looked for beside the program itself, whatever folder it is started from.
    PackerMgr packs(std::filesystem::canonical("/proc/self/exe").parent_path() / "content", options.data);
    InfozLib::LoadTables(packs);
    // Otherwise the path stays empty, by which Game knows that nothing is read or written.
    if (!options.data.empty()) options.save = packs.GetSaveDataPath();
    return Play(options);
} catch (const std::invalid_argument& e) {
    fprintf(stderr, "%s\n%s\n", e.what(), headless::kUsage);
    return 2;
} catch (const std::exception& e) {
    fprintf(stderr, "%s\n", e.what());
    return 2;
}
