#include "web_home.h"
#include "core/cipher.h"
#include "core/files.h"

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

std::unique_ptr<GameServer> StartHomeServer(ServiceSettings& settings) {
    if (!settings.webAddress.empty() || settings.homeFolder.empty()) return nullptr;
    fs::path folder = std::string(settings.homeFolder);
    ServerSettings own;
    own.webKey = cipher::Hex(cipher::Random(32)); // nobody else needs to know it
    own.storeKey = StoreKey(folder / "store.key");
    own.gameId = settings.gameId;
    own.content = settings.homeContent;
    auto server = std::make_unique<GameServer>(folder / "home.db", own);
    settings.webAddress = "http://127.0.0.1:" + std::to_string(server->Start());
    settings.webKey = own.webKey;
    settings.storeKey = own.storeKey;
    return server;
}
}
