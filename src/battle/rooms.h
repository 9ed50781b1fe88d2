// The steps into a battle's room and into another scene, which all scenes take alike.
#pragma once
#include "app/messages/scenes.h"
#include "core/enums.h"

namespace _Preset {
struct _MissionRoomInfo;
}

namespace KVR7 {

void RequestMission(int32_t nTheMissionIdx, const Text& szClassifiedMissionIdx, bool bTheSoloPlay);
void JoinRoom(const Ptr<_MissionRoomInfo>&, int32_t nTheMissionIdx);
// After the answer to a start: joins, or tells the player this text.
void JoinOrTell(ERRCODE, const Ptr<_MissionRoomInfo>&, int32_t nRefusalIdx, int32_t nTheMissionIdx);
void HearBattleServer(const BasePacket*, std::string& szClassfiedIdx); // notes and loads the mission that one names

void ChangeScene(ENUM_SCENE_MGR, int32_t nOptionValue1, int32_t nOptionValue2);
void EnableBackKey(bool);
}
