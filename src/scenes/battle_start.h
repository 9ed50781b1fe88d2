// What the scenes before a battle share: they start one, join its room, and change to it under the fade screen.
#pragma once
#include "battle/rooms.h"
#include "engine/scene/scene.h"

namespace KVR7 {

// Hears the service for the server-select scene and for the lobby.
class BattleStart {
public:
    void DoMsg(const BasePacket*, Component& scene);
    std::string szClassfiedIdx; // of the mission that a battle server has last named

private:
    static Routine LoadGameScene();
    bool bJoin = false;
};
}
