// Zip archives and bare deflate streams. Damaged input is std::runtime_error.
#pragma once
#include "bytes.h"
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>

constexpr size_t kMostUnpackedBytes = 1 << 28;

class Zip {
public:
    explicit Zip(Bytes archive);
    explicit Zip(
        const std::filesystem::path&);      // stays on the disk, and open. It may be replaced meanwhile, not changed
    std::vector<std::string> Names() const; // folders end with a slash
    // The content of an entry, its name in any case; none if there is none.
    std::optional<Bytes> Read(const std::string& name, size_t most = kMostUnpackedBytes) const;
    std::optional<std::string> ReadText(const std::string& name) const;

private:
    template <class Out> std::optional<Out> ReadAs(const std::string& name, size_t most) const;
    Bytes m_bytes; // none for a file
    size_t m_size;
    std::shared_ptr<struct zip> m_archive;
};
Bytes MakeZip(const std::map<std::string, Bytes>& files);

Bytes Deflate(ByteView);
Bytes Inflate(ByteView, size_t most = kMostUnpackedBytes);
