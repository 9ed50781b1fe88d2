/*
 * Checks that Settings come back from their JSON file after a Save, and who hears a line of the
 * Log. The settings tests work in a folder named after the process, which the fixture removes at
 * the end. The log test tells its listeners apart by a letter before the text.
 */
#include "engine/platform/log.h"
#include "engine/platform/settings.h"
#include <fstream>
#include <gmock/gmock.h>
#include <thread>

using namespace engine;
using testing::ElementsAre;
namespace fs = std::filesystem;

namespace {

struct SettingsFile : testing::Test {
    fs::path folder = fs::temp_directory_path() / ("settings" + std::to_string(::getpid()));
    fs::path file = folder / "new" / "settings.json";
    ~SettingsFile() { fs::remove_all(folder); }
};

TEST_F(SettingsFile, OnlyWhatWasSavedLasts) {
    Settings first(file);
    first.SetInt("KVR7.Option.Count", -7);
    first.SetFloat("volume", 1);
    first.SetString("name", "전사 \"A\"\n");
    EXPECT_TRUE(first.Save());
    first.SetFloat("volume", 0.5f);

    Settings second(file);
    EXPECT_EQ(second.GetInt("KVR7.Option.Count"), -7);
    EXPECT_EQ(second.GetFloat("volume"), 1);
    EXPECT_EQ(second.GetString("name"), "전사 \"A\"\n");
    EXPECT_EQ(second.GetInt("volume", 3), 3); // of another kind
    EXPECT_EQ(second.GetString("missing", "x"), "x");
}

TEST_F(SettingsFile, ABrokenFileIsReportedAndASaveThatFailsKeepsTheOldOne) {
    fs::create_directories(file.parent_path());
    std::ofstream(file) << "{\"a\": 1";
    std::vector<LogType> types;
    int id = Log::Listen([&](auto, auto, LogType type) { types.push_back(type); });
    Settings settings(file);
    EXPECT_FALSE(settings.Has("a"));
    // A folder of this name blocks the new file that Save writes first; the old 7 bytes stay. One
    // report comes from the reading, one from the saving.
    fs::create_directories(file.string() + ".new"); // in the way
    EXPECT_FALSE(settings.Save());
    EXPECT_EQ(fs::file_size(file), 7u);
    Log::Unlisten(id);
    EXPECT_THAT(types, ElementsAre(LogType::Exception, LogType::Exception));
}

TEST(Log, OneExclusiveListenerManyOthersAndLinesFromOtherThreadsInTheNextFrame) {
    std::string heard;
    auto listener = [&](char c) {
        return [&heard, c](std::string_view text, std::string_view, LogType) {
            heard += c + std::string(text) + ' ';
            // Were this passed on to the listeners, it would call them again without end.
            Log::Info("a listener's own line reaches no listener");
        };
    };
    int a = Log::Listen(listener('a')), b = Log::Listen(listener('b'));
    Log::SetListener(listener('x'));
    Log::SetListener(listener('y'));
    Log::Warning("1");
    Log::Unlisten(a);
    std::thread([] { Log::Error("2"); }).join();
    EXPECT_EQ(heard, "y1 a1 b1 ");
    // The line of the other thread waited until now; a was off before it came.
    Log::Deliver();
    EXPECT_EQ(heard, "y1 a1 b1 y2 b2 ");
    Log::Unlisten(b);
    // The listener refers to heard, which ends with this test.
    Log::SetListener({});
}
}
