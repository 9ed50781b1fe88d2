#include "web_home.h"
#include "core/cipher.h"
#include "core/files.h"
#include "core/text.h"
#include "game_server/database.h"

namespace Link {
namespace fs = std::filesystem;

// Kept, so that a receipt from before still counts.
static std::string StoreKey(const fs::path& file) {
    auto known = ReadFile(file);
    if (known && !known->empty()) return std::string(ByteView(*known).text());
    auto key = cipher::Hex(cipher::Random(32));
    WriteFile(file, key, Readers::Owner);
    return key;
}

// Its journal belongs to it. What was put aside before stays: it may hold the only copies.
static void PutAside(const std::string& database) {
    std::string aside = database + ".damaged";
    for (int n = 2; fs::exists(aside); ++n) aside = Format("{0}.damaged{1}", database, n);
    for (auto* journal : {"", "-wal", "-shm"}) {
        std::error_code isMissing;
        fs::rename(database + journal, aside + journal, isMissing);
    }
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
    try {
        server = std::make_unique<GameServer>(database, own);
    } catch (const DamagedDatabase& e) {
        evt.OnException(e);
        PutAside(database);
        settings.bHasNewHome = true;
        server = std::make_unique<GameServer>(database, own);
    }
    settings.webAddress = "http://127.0.0.1:" + std::to_string(server->Start());
    settings.webKey = own.webKey;
    settings.bIsAtHome = true;
    return server;
} catch (const std::exception& e) {
    evt.OnException(e);
    return nullptr;
}
}
