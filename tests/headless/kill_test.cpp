// The program can be killed at any moment: the save is always whole, and not much older than what was played.
#include "core/dice.h"
#include "core/files.h"
#include "core/record_forms.h"
#include "core/text.h"
#include <algorithm>
#include <csignal>
#include <fcntl.h>
#include <filesystem>
#include <gtest/gtest.h>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using record::Node;

namespace {

#ifdef __SANITIZE_ADDRESS__ // starts slowly
constexpr int kAtOnce = 4, kTimes = 5;
#else
constexpr int kAtOnce = 4, kTimes = 25;
#endif
constexpr int64_t kBetweenSaves = 60; // seconds of the game's clock, and a tick

int64_t Number(const Node& line, const char* name) {
    auto* n = line.Find(name);
    return n && n->as<int64_t>() ? *n->as<int64_t>() : -1;
}

// What it printed until it was killed: so long after so many lines, the first of which says that it has begun.
std::vector<Node> PlayAndKill(const std::string& data, int nLines, std::chrono::milliseconds after) {
    int out[2];
    EXPECT_EQ(pipe2(out, O_CLOEXEC), 0);
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, out[1], STDOUT_FILENO);
    std::string program = CONTENT "/../play_headless";
    std::vector<std::string> words{program, "--data", data, "--hours", "1000", "--json"};
    std::vector<char*> args;
    for (auto& word : words) args.push_back(word.data());
    args.push_back(nullptr);
    pid_t pid = 0;
    EXPECT_EQ(posix_spawn(&pid, program.c_str(), &files, nullptr, args.data(), environ), 0);
    posix_spawn_file_actions_destroy(&files);
    close(out[1]);
    std::string text;
    char part[4096];
    auto listen = [&] {
        auto n = read(out[0], part, sizeof part);
        if (n > 0) text.append(part, static_cast<size_t>(n));
        return n > 0;
    };
    while (std::ranges::count(text, '\n') < nLines && listen()) {}
    std::this_thread::sleep_for(after);
    kill(pid, SIGKILL);
    while (listen()) {}
    close(out[0]);
    int status = 0;
    waitpid(pid, &status, 0);
    EXPECT_TRUE(WIFSIGNALED(status)) << "it ended by itself, with " << WEXITSTATUS(status);
    std::vector<Node> lines;
    for (auto& line : Split(text.substr(0, text.rfind('\n') + 1), '\n')) // the last one may be half a line
        if (!line.empty()) lines.push_back(record::ParseJson(line));
    return lines;
}

void PlayOn(const std::string& data, Dice dice) {
    int64_t nDate = 0, nPlayed = 0, nExp = 0; // where the run before began, how far it surely came
    for (int i = 0; i < kTimes; ++i) {
        const int nLines = i == 1 ? 5 : i % 5 != 0; // once through four stages, however busy the machine is
        auto lines = PlayAndKill(data, nLines, std::chrono::milliseconds(dice.Roll(0, 80)));
        if (lines.empty()) continue; // killed before it had begun
        auto& start = lines.front();
        EXPECT_GE(Number(start, "date"), nDate + nPlayed - kBetweenSaves);
        EXPECT_GE(Number(start, "exp"), nExp);
        nDate = Number(start, "date");
        nExp = Number(start, "exp");
        nPlayed = lines.size() > 1 ? Number(lines.back(), "time") : 0;
    }
    EXPECT_GT(nExp, 0); // or it never got anywhere
}
}

TEST(Kill, CostsNoMoreThanTheTimeBetweenTwoSaves) {
    auto folder = std::filesystem::temp_directory_path() / ("headless_" + std::to_string(getpid()));
    std::vector<std::thread> games;
    for (int i = 0; i < kAtOnce; ++i)
        games.emplace_back(PlayOn, folder / std::to_string(i), Dice(static_cast<uint64_t>(i)));
    for (auto& game : games) game.join();
    std::filesystem::remove_all(folder);
}

TEST(DataFolder, IsLeftAloneWhenItIsInUseOrDamaged) {
    auto folder = std::filesystem::temp_directory_path() / ("headless_twice_" + std::to_string(getpid()));
    auto play = [](const std::string& options) {
        return WEXITSTATUS(
            std::system(("'" CONTENT "/../play_headless' >/dev/null 2>&1 --stages 1 " + options).c_str()));
    };
    auto data = "--data '" + folder.string() + "'";
    EXPECT_EQ(play("--data"), 2);
    {
        FolderLock otherGame(folder);
        EXPECT_EQ(play(data), 2);
        EXPECT_TRUE(is_empty(folder));
    }
    EXPECT_EQ(play(data), 0);

    std::filesystem::path save;
    for (auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.is_regular_file()) save = entry;
    WriteFile(save, "");
    EXPECT_EQ(play(data), 2);
    EXPECT_EQ(file_size(save), 0u);
    remove_all(folder);
}
