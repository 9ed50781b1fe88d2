#include "web_home.h"
#include "core/cipher.h"

namespace Link {

std::unique_ptr<GameServer> StartHomeServer(ServiceSettings& settings, const std::filesystem::path& data,
                                            const std::filesystem::path& content) {
    if (!settings.webAddress.empty()) return nullptr;
    settings.webKey = cipher::Hex(cipher::Random(32)); // nobody else needs to know them
    settings.storeKey = cipher::Hex(cipher::Random(32));
    ServerSettings own;
    own.webKey = settings.webKey;
    own.storeKey = settings.storeKey;
    own.gameId = settings.gameId;
    own.content = content.string();
    auto server = std::make_unique<GameServer>(data / "home.db", own);
    settings.webAddress = "http://127.0.0.1:" + std::to_string(server->Start());
    return server;
}
}
