// What the scenes before a battle share: they start one, join its room, and change to it under the fade screen.
#pragma once
#include "app/messages/scenes.h"
#include "core/message.h"
#include "engine/scene.h"

namespace _Preset {
struct _MissionRoomInfo;
}

namespace KVR7 {

void RequestMission(int32_t nTheMissionIdx, const Text& szClassifiedMissionIdx, bool bTheSoloPlay);
void JoinRoom(const Ptr<_MissionRoomInfo>&, int32_t nTheMissionIdx);
void ChangeScene(ENUM_SCENE_MGR, int32_t nOptionValue1, int32_t nOptionValue2);
void EnableBackKey(bool);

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
