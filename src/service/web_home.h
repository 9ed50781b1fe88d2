// The web services of a game that has none configured: its own, on this machine, for as long as it runs.
#pragma once
#include "event_handler.h"
#include "game_server/game_server.h"
#include "settings.h"

namespace Link {

// Starts them and completes the settings, so that a WebClient made with these finds them. Null if an address is
// configured, or no folder, or if they can't start. The handler hears why; the game then plays without. A database
// that is damaged, or not the game's to write, is put aside, and a new one begun.
std::unique_ptr<GameServer> StartHomeServer(ServiceSettings&, IEventHandler&);
}
