/*
 * Checks that files are read back as written, that an interrupted or failed write leaves a whole
 * file, and that a folder can be locked once at a time. Each test works in a folder of its own
 * process, which TearDown removes. Child processes are killed or limited in their file size to
 * break a write at an awkward moment, and the parent then looks at what is left.
 */
#include "core/files.h"
#include <csignal>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

namespace fs = std::filesystem;

class Files : public testing::Test {
protected:
    void TearDown() override { fs::remove_all(folder); }
    const fs::path folder = fs::temp_directory_path() / ("files_test." + std::to_string(getpid()));
    // Built from folder, which therefore has to be declared first. WriteFile must create the
    // missing "res" itself.
    const fs::path save = folder / "res" / "save";
};

TEST_F(Files, WriteAndReadBack) {
    EXPECT_EQ(ReadFile(save), std::nullopt);
    WriteFile(save, "first");
    WriteFile(save, "");
    // An empty file is empty Bytes, a missing one nullopt; callers can tell the two apart.
    EXPECT_EQ(ReadFile(save), Bytes{});
    WriteFile(save, Bytes{1, 0, 2});
    EXPECT_EQ(ReadFile(save), (Bytes{1, 0, 2}));
    EXPECT_EQ(std::distance(fs::directory_iterator(folder / "res"), {}), 1); // nothing left beside it

    // The file has three bytes, one more than the given limit. It is refused, not cut.
    EXPECT_THROW(ReadFile(save, 2), std::system_error);
    EXPECT_THROW(ReadFile(folder), std::system_error);
    EXPECT_THROW(WriteFile(folder / "res", "x"), std::system_error);
    EXPECT_THROW(WriteFile(save / "x", "x"), std::system_error);
}

TEST_F(Files, KilledRunLeavesAWholeFile) {
    const Bytes contents[] = {Bytes(300'000, 1), Bytes(200'000, 2)};
    WriteFile(save, contents[0]);
    for (int run = 0; run < 10; ++run) {
        auto child = fork();
        if (!child)
            for (int i = 0;; ++i) WriteFile(save, contents[i % 2]);
        // From 1000 to 7300 microseconds, so that the kill hits different stages of the endless
        // writing.
        usleep(static_cast<useconds_t>(1000 + run * 700));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        auto content = ReadFile(save);
        // The two contents differ in length and in each byte, so a cut or mixed file matches
        // neither.
        EXPECT_TRUE(content == contents[0] || content == contents[1]);
    }
}

TEST_F(Files, FullDiskLeavesTheOldFile) {
    WriteFile(save, "old");
    auto child = fork();
    if (!child) {
        rlimit limit{1000, 1000};
        setrlimit(RLIMIT_FSIZE, &limit);
        // The signal for a file beyond the limit would end the child. Ignored, it lets the write
        // fail with an error that WriteFile can report.
        signal(SIGXFSZ, SIG_IGN);
        try {
            WriteFile(save, Bytes(5000));
        } catch (const std::system_error& e) {
            // Here 1 means success: the right error, naming the file. _exit leaves at once, so the
            // child does not go on with the test program's own ending.
            _exit(e.code() == std::errc::file_too_large && std::string(e.what()).find("save") != std::string::npos);
        }
        _exit(0);
    }
    int status = 0;
    waitpid(child, &status, 0);
    EXPECT_EQ(WEXITSTATUS(status), 1);
    EXPECT_EQ(ReadFile(save), (Bytes{'o', 'l', 'd'}));
    EXPECT_FALSE(fs::exists(save.string() + ".new"));
}

TEST_F(Files, AFolderHasOneGameAtATime) {
    // An optional, so that the lock can be released in the middle of the test.
    std::optional<FolderLock> first(folder);
    EXPECT_THROW(FolderLock{folder}, std::runtime_error);
    EXPECT_THROW(FolderLock{folder / "."}, std::runtime_error); // also after one was refused, and by any name
    first.reset();
    EXPECT_NO_THROW(FolderLock{folder});
    // The folder was created by the lock, and no lock file stays behind in it.
    EXPECT_TRUE(fs::is_empty(folder));
}
