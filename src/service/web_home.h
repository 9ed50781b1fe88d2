// The web services of a game that has none configured: its own, on this machine, for as long as it runs.
#pragma once
#include "game_server/game_server.h"
#include "settings.h"

namespace Link {

// Starts them and completes the settings, so that a WebClient made with these finds them. `data` is the folder of what
// they keep, `content` the file of what they give (assets/server/content.json). Does nothing if an address is
// configured. std::runtime_error if they can't start; the game then plays without.
std::unique_ptr<GameServer> StartHomeServer(ServiceSettings&, const std::filesystem::path& data,
                                            const std::filesystem::path& content);
}
