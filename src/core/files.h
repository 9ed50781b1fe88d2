// Whole files. All failures are std::system_error and name the file.
#pragma once
#include "bytes.h"
#include <filesystem>
#include <optional>

constexpr size_t kMostFileBytes = 1 << 30;

// None if there is no such file. A file larger than this is refused.
std::optional<Bytes> ReadFile(const std::filesystem::path&, size_t most = kMostFileBytes);

// Puts the new content in the old one's place at once: whatever happens, the file holds one of them whole. Makes the
// folder.
enum class Readers { All, Owner }; // Owner: for keys
void WriteFile(const std::filesystem::path&, ByteView content, Readers = Readers::All);

// Keeps a data folder to one game: two would write over each other's saves. Take it before anything there is read. It
// ends with the object or the process, however that ends, and leaves nothing behind.
class FolderLock {
public:
    explicit FolderLock(const std::filesystem::path&); // makes the folder; std::runtime_error if another game has it
    FolderLock(const FolderLock&) = delete;
    ~FolderLock();

private:
    int m_fd;
};
