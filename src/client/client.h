// The whole game, put together: the engine, the packs, the settings, and who stands behind `neighbours`. The program
// gives it a window; a test steps it by hand.
#pragma once
#include "app/device.h"
#include "engine/engine.h"
#include "engine/platform/settings.h"
#include "service/settings.h"
#include "tables/packer_mgr.h"
#include "ui/window_table.h"

namespace KVR7 {

struct ClientFolders {
    std::filesystem::path content; // what the game brings along
    std::filesystem::path data;    // what it keeps: save, settings, patches, the home services
};

class Client {
public:
    explicit Client(const ClientFolders&);
    ~Client();
    void Start(); // what is to be otherwise is changed before. Both throw std::runtime_error in words for the player

    // Saves. False: that fails, and the player is asked whether to leave all the same; the game goes on meanwhile. To
    // close it once more is an answer, too.
    bool MayEnd();
    bool IsUnsaved() const; // what was done last will be lost

    Settings settings;
    PackerMgr packs;
    ServiceSettings service;
    Device device;
    WindowTable windows{AllWindows()};
    Engine engine; // last: its scripts use all the others until they end

private:
    bool m_bLeavesUnsaved = false;
};
}
