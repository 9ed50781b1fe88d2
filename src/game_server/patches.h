// The patch service: which builds of the game may run, and the data files they need.
#pragma once
#include "core/bytes.h"
#include "core/record_forms.h"
#include "game_server.h"

class Patches {
public:
    explicit Patches(const ServerSettings&); // reads all files of settings.patches, VERSION/NAME
    // The reply of /version.php for a game of this build. `address` is where the files are to be had.
    record::Node Answer(const ServerSettings&, const std::string& address) const;
    std::optional<Bytes> File(const std::string& path) const; // "12/infoz.infoz"

private:
    struct Entry {
        int32_t version;
        int64_t size;
        std::string checksum;
    };
    std::filesystem::path m_folder;
    std::map<std::string, Entry> m_files; // the newest of each name
};
