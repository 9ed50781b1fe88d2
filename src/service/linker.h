// The service: what a server was to the game, inside the program. The game makes one after it has loaded the tables,
// asks through `req`, hears through its IEventHandler, and calls OnTimer each frame.
#pragma once
#include "packet_receiver.h"

class GameServer;

namespace Link {

class Linker {
public:
    explicit Linker(IEventHandler&, ServiceSettings = {}); // the handler must live longer
    ~Linker();
    Linker(const Linker&) = delete;
    void OnTimer() { req.OnTimer(); }
    void OnRVRViewTimer(); // tells which places of the realm war can be attacked again

    IEventHandler& evt;
    const std::unique_ptr<GameServer> home; // null: web services of others, or none
    _MissionLib::Linker boxlinker;          // the battle host
    Data data;
    Request req;
    UIGuideMgr uiguide{data};
    PacketReceiver recv;
    ContentMgr contentMgr{*data._mydata, uiguide};
};
}
