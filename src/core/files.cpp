/*
 * Reads and replaces whole files and locks folders through POSIX calls. Writing goes to a
 * neighbour named ".new", which is flushed and then renamed over the old file, so a reader meets
 * either the old content or the new. Descriptors close themselves on errors, except the lock's,
 * which FolderLock keeps.
 */
#include "files.h"
#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <system_error>
#include <unistd.h>

namespace {

[[noreturn]] void Fail(int error, const char* what, const std::filesystem::path& path) {
    throw std::system_error(error, std::generic_category(), std::string(what) + " " + path.string());
}

struct File {
    // A descriptor inherited by a started program could hold a folder's lock after its owner is
    // gone, hence O_CLOEXEC.
    File(const std::filesystem::path& path, int flags, mode_t mode = 0)
        : fd(open(path.c_str(), flags | O_CLOEXEC, mode)) {}
    ~File() {
        if (fd >= 0) close(fd);
    }
    File(const File&) = delete;
    int fd;
};
}

std::optional<Bytes> ReadFile(const std::filesystem::path& path, size_t most) {
    File file(path, O_RDONLY);
    if (file.fd < 0 && (errno == ENOENT || errno == ENOTDIR)) return std::nullopt;
    struct stat info;
    if (file.fd < 0 || fstat(file.fd, &info)) Fail(errno, "cannot read", path);
    if (static_cast<size_t>(info.st_size) > most) Fail(EFBIG, "cannot read", path);
    // The size is taken once; what is appended later is not read.
    Bytes content(static_cast<size_t>(info.st_size));
    for (size_t done = 0; done < content.size();) {
        auto n = read(file.fd, content.data() + done, content.size() - done);
        // An interrupted read changes nothing and is tried again.
        if (n < 0 && errno != EINTR) Fail(errno, "cannot read", path);
        if (!n) content.resize(done); // became shorter meanwhile
        if (n > 0) done += static_cast<size_t>(n);
    }
    return content;
}

void WriteFile(const std::filesystem::path& path, ByteView content, Readers readers) {
    static std::mutex oneAtATime; // two writers of one file would share the new one
    std::lock_guard lock(oneAtATime);

    // A bare file name has an empty parent, and the current folder stands in for it.
    auto folder = path.has_parent_path() ? path.parent_path() : ".";
    std::filesystem::create_directories(folder);
    auto fresh = path;
    fresh += ".new";
    try {
        File file(fresh, O_WRONLY | O_CREAT | O_TRUNC, readers == Readers::Owner ? 0600 : 0644);
        if (file.fd < 0) Fail(errno, "cannot write", path);
        while (!content.empty()) {
            auto n = write(file.fd, content.data(), content.size());
            if (n < 0 && errno != EINTR) Fail(errno, "cannot write", path);
            if (n > 0) content = content.subspan(static_cast<size_t>(n));
        }
        // The content must reach the disk before the rename, or a power cut could leave the name
        // on a file without its data.
        if (fsync(file.fd)) Fail(errno, "cannot write", path);
        if (rename(fresh.c_str(), path.c_str())) Fail(errno, "cannot write", path);
    } catch (...) {
        unlink(fresh.c_str());
        throw;
    }
    // The name stands only once the folder is on the disk too.
    File place(folder, O_RDONLY | O_DIRECTORY);
    // A failure here is reported although the new content already has the name.
    if (place.fd < 0 || fsync(place.fd)) Fail(errno, "cannot write", folder);
}

FolderLock::FolderLock(const std::filesystem::path& folder) {
    std::filesystem::create_directories(folder);
    File place(folder, O_RDONLY | O_DIRECTORY);
    if (place.fd < 0) Fail(errno, "cannot open", folder);
    // Some network drives have no locks. That is no reason to keep the player out.
    if (flock(place.fd, LOCK_EX | LOCK_NB) && errno == EWOULDBLOCK)
        throw std::runtime_error("another game is already running with the data in " + folder.string());
    // Takes the descriptor away from place, whose destructor would close it and so end the lock at
    // once.
    m_fd = std::exchange(place.fd, -1);
}

FolderLock::~FolderLock() { close(m_fd); }
