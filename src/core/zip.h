// Zip archives in memory and bare deflate streams. Damaged input is std::runtime_error.
#pragma once
#include "bytes.h"
#include <map>
#include <memory>
#include <optional>
#include <string>

constexpr size_t kMostUnpackedBytes = 1 << 28;

class Zip {
public:
    explicit Zip(Bytes archive);
    std::vector<std::string> Names() const; // folders end with a slash
    // The content of an entry, its name in any case; none if there is none.
    std::optional<Bytes> Read(const std::string& name, size_t most = kMostUnpackedBytes) const;

private:
    Bytes m_bytes;
    std::shared_ptr<struct zip> m_archive;
};
Bytes MakeZip(const std::map<std::string, Bytes>& files);

Bytes Deflate(ByteView);
Bytes Inflate(ByteView, size_t most = kMostUnpackedBytes);
