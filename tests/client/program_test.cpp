// The program itself, as a shell starts it.
#include "core/files.h"
#include <csignal>
#include <gmock/gmock.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace fs = std::filesystem;
using testing::HasSubstr;

namespace {

// Runs the built program through a shell in a folder of its own, where its output lands in the
// file "said". Start gives the process id, End waits for the exit code, and Said should be read
// after End, when the output is complete.
class Program : public testing::Test {
protected:
    Program() { fs::create_directories(folder); }
    ~Program() override { fs::remove_all(folder); }

    pid_t Start(const std::string& szOptions, const std::string& szEnvironment = "SDL_VIDEODRIVER=offscreen",
                const std::string& szBefore = "") {
        // Through exec the program takes over the shell's process, so signals and exit code are
        // its own. The display variables are dropped first and szEnvironment is set after them, so
        // it can bring one back.
        const std::string szLine = szBefore + "cd '" + folder.string() + "' && exec env -u DISPLAY -u WAYLAND_DISPLAY "
                                   + "-u SDL_VIDEODRIVER XDG_RUNTIME_DIR=$PWD SDL_AUDIODRIVER=dummy XDG_DATA_HOME=$PWD "
                                   + szEnvironment + " '" CONTENT "/../lanternguard' " + szOptions + " >said 2>&1";
        const pid_t pid = fork();
        // If the shell can't be started, the child must leave at once, without running on into the
        // test.
        if (!pid) _exit(execl("/bin/sh", "sh", "-c", szLine.c_str(), nullptr));
        return pid;
    }
    static int End(pid_t pid) {
        int nStatus = 0;
        waitpid(pid, &nStatus, 0);
        // Death by a signal gives -1, which no expected exit code equals.
        return WIFEXITED(nStatus) ? WEXITSTATUS(nStatus) : -1;
    }
    std::string Said() { return std::string(ByteView(ReadFile(folder / "said").value()).text()); }

    const fs::path folder = fs::temp_directory_path() / ("lanternguard.program." + std::to_string(getpid()));
};

TEST_F(Program, SaysWhatKeepsItFromStarting) {
    EXPECT_EQ(End(Start("--help", "")), 0);
    EXPECT_THAT(Said(), HasSubstr("--data DIR"));
    WriteFile(folder / "zenity", "#!/bin/sh\necho 'cannot open display' >&2\n"); // shows a desktop's message boxes
    fs::permissions(folder / "zenity", fs::perms::owner_all);
    EXPECT_EQ(End(Start("", "PATH=$PWD:$PATH")), 2);
    EXPECT_THAT(Said(), HasSubstr("--headless"));
    // One line only: what the false zenity complains of must not show up in the output.
    EXPECT_EQ(std::ranges::count(Said(), '\n'), 1);

    EXPECT_EQ(End(Start("", "SDL_VIDEODRIVER=offscreen MESA_GL_VERSION_OVERRIDE=2.1")), 2);
    EXPECT_THAT(Said(), HasSubstr("lacks OpenGL 3.3"));

    // Held to the end of the test, so that the program finds the folder in use.
    const FolderLock other(folder / "taken");
    WriteFile(folder / "blocked/res", "a file where the saves belong");
    WriteFile(folder / "odd/service.json", "{");
    for (auto [szOptions, szWords] : {std::pair{"--data", "needs a folder"},
                                      {"--fly", "unknown option --fly"},
                                      {"--data taken", "already running"},
                                      {"--data blocked", "can't save in blocked/res"},
                                      {"--data odd", "service.json"}}) {
        EXPECT_EQ(End(Start(szOptions)), 2) << szOptions;
        EXPECT_THAT(Said(), HasSubstr(szWords));
    }
}

TEST_F(Program, ADiskThatTakesOnlyEmptyFilesIsFull) {
    // An ignored signal stays ignored across exec, so writing past the limit fails with an error
    // instead of killing the program.
    EXPECT_EQ(End(Start("--data full", "SDL_VIDEODRIVER=offscreen", "trap '' XFSZ; ulimit -f 8; ")), 2);
    EXPECT_THAT(Said(), HasSubstr("can't save in full"));
}

TEST_F(Program, StartsWithNothingAndEndsCleanlyOnASignal) {
    for (int signal : {SIGTERM, SIGINT}) {
        // Otherwise the second round would find the first one's home and send its signal too
        // early.
        fs::remove_all(folder / "lanternguard");
        const pid_t pid = Start("");
        while (!fs::exists(folder / "lanternguard/home")) { // the services run
            // Zero means that it still runs. A program that ended early fails here instead of
            // leaving the loop waiting forever.
            ASSERT_EQ(waitpid(pid, nullptr, WNOHANG), 0) << Said();
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
        kill(pid, signal);
        EXPECT_EQ(End(pid), 0) << Said();
        EXPECT_TRUE(fs::exists(folder / "lanternguard/settings.json"));
    }
}
}
