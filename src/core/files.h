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
void WriteFile(const std::filesystem::path&, ByteView content);
