#include "web_home.h"
#include "core/cipher.h"
#include "core/files.h"
#include "core/text.h"
#include "game_server/database.h"
#include <unistd.h>

namespace Link {
namespace fs = std::filesystem;

// What another user owns, say after a restored backup, is as much use as a damaged file. So is a folder in its place.
static bool IsOurs(const fs::path& path, fs::file_type nType = fs::file_type::regular, int nRights = R_OK | W_OK) {
    std::error_code error;
    const auto nFound = fs::status(path, error).type();
    if (nFound == fs::file_type::not_found) return true;
    fs::permissions(path, fs::perms::owner_read | fs::perms::owner_write, fs::perm_options::add, error);
    return nFound == nType && access(path.c_str(), nRights) == 0;
}
static constexpr const char* kParts[] = {"", "-wal", "-shm"}; // the database and its journal

// Its journal belongs to it. What was put aside before stays: it may hold the only copies.
static void PutAside(const std::string& database) {
    std::string aside = database + ".damaged";
    for (int n = 2; fs::exists(aside); ++n) aside = Format("{0}.damaged{1}", database, n);
    for (auto* part : kParts) {
        std::error_code isMissing;
        fs::rename(database + part, aside + part, isMissing);
    }
}

// Kept, so that a receipt from before still counts. Nobody has to write it again.
static std::string StoreKey(const fs::path& file) {
    if (!IsOurs(file, fs::file_type::regular, R_OK)) PutAside(file);
    auto known = ReadFile(file);
    if (known && !known->empty()) return std::string(ByteView(*known).text());
    auto key = cipher::Hex(cipher::Random(32));
    WriteFile(file, key, Readers::Owner);
    return key;
}

static bool IsDatabaseOurs(const std::string& database) {
    return std::ranges::all_of(kParts, [&](auto* part) { return IsOurs(database + part); });
}

std::unique_ptr<GameServer> StartHomeServer(ServiceSettings& settings, IEventHandler& evt) try {
    if (!settings.webAddress.empty() || settings.homeFolder.empty()) return nullptr;
    fs::path folder = std::string(settings.homeFolder), database = folder / "home.db";
    ServerSettings own;
    own.webKey = cipher::Hex(cipher::Random(32));       // nobody else needs to know it
    settings.storeKey = StoreKey(folder / "store.key"); // also if they can't start: what is bought then counts later
    own.storeKey = settings.storeKey;
    own.gameId = settings.gameId;
    own.content = settings.homeContent;
    std::unique_ptr<GameServer> server;
    auto open = [&] {
        if (!IsDatabaseOurs(database)) throw DamagedDatabase("database: the game may not write it");
        server = std::make_unique<GameServer>(database, own);
    };
    try {
        open();
    } catch (const DamagedDatabase& e) {
        evt.OnException(e);
        PutAside(database);
        open();
        settings.bHasNewHome = true;
    }
    settings.webAddress = "http://127.0.0.1:" + std::to_string(server->Start());
    settings.webKey = own.webKey;
    return server;
} catch (const std::exception& e) {
    evt.OnException(e);
    const fs::path folder = std::string(settings.homeFolder);
    settings.bIsHomeClosed =
        settings.storeKey.empty() || !IsOurs(folder, fs::file_type::directory) || !IsDatabaseOurs(folder / "home.db");
    return nullptr;
}
}
