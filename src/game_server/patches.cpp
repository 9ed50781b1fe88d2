/*
 * Reads the patch folder once, at construction, and keeps for each file name its highest version
 * with size and checksum. Answer() announces that list, and File() hands out just what is on it,
 * reading the bytes from disk again. Files added or changed later are therefore not announced anew
 * until the object is rebuilt.
 */
#include "patches.h"
#include "core/cipher.h"
#include "core/files.h"
#include "core/text.h"

using namespace record;

Patches::Patches(const ServerSettings& settings) : m_folder(std::string(settings.patches)) {
    // Without a folder the list stays empty: no files are offered and the last version is 0.
    if (m_folder.empty()) return;
    for (auto& folder : std::filesystem::directory_iterator(m_folder)) {
        auto version = ParseNumber<int32_t>(folder.path().filename().string());
        if (!version || !folder.is_directory()) continue;
        for (auto& file : std::filesystem::directory_iterator(folder)) {
            if (!file.is_regular_file()) continue;
            auto& entry = m_files[file.path().filename().string()];
            // Folders come in no particular order. A new entry starts at version 0; if 12 was read
            // before 9, the file in 9 is passed over here.
            if (entry.version >= *version) continue;
            auto content = ReadFile(file.path()).value();
            entry = {*version, int64_t(content.size()), cipher::Hex(cipher::Md5(content))};
        }
    }
}

Node Patches::Answer(const ServerSettings& settings, const std::string& address) const {
    int32_t last = 0;
    Nodes files;
    for (auto& [name, entry] : m_files) {
        last = std::max(last, entry.version);
        files.push_back(Fields{{"v", entry.version}, {"n", name}, {"s", entry.size}, {"c", entry.checksum}});
    }
    auto colon = address.rfind(':');
    return Fields{{"server", Fields{{"installurl", std::string(settings.installAddress)},
                                    {"url", address + "/patch"},
                                    {"last", last},
                                    {"limit", settings.lowestBuild},
                                    {"state", settings.maintenance.empty() ? 0 : 1},
                                    {"maintenancetime", std::string(settings.maintenance)},
                                    {"gameserverurl", address.substr(0, colon)},
                                    {"gameserverport", ParseNumber<int32_t>(address.substr(colon + 1)).value_or(0)}}},
                  {"fileinfoz", files}};
}

// Only files that were there at the start are given out, so no path leads out of the folder.
std::optional<Bytes> Patches::File(const std::string& path) const {
    auto pieces = Split(path, '/');
    auto known = pieces.size() == 2 ? m_files.find(pieces[1]) : m_files.end();
    // The version must be the listed one: if 12 is the newest, "9/infoz.infoz" finds nothing, even
    // if that file exists.
    if (known == m_files.end() || pieces[0] != std::to_string(known->second.version)) return std::nullopt;
    return ReadFile(m_folder / pieces[0] / pieces[1]);
}
