// What screens ask about the battle that is going on. Without one there is nothing.
#pragma once
#include "records/battle_participants.h"
#include "records/battle_results.h"
#include "records/battle_room.h"
#include <memory>
#include <vector>

namespace _MissionLib {
class MissionRoom;
}
namespace InfozLib {
struct MissionStringInfo;
}

namespace K7DAzi::Util {
using namespace _Preset;

std::shared_ptr<_MissionLib::MissionRoom> missionRoom(); // or null
bool IsVDLFieldBattle();
bool IsVDLDungeon();
bool IsVDLDungeonOver(); // or none is run
bool IsVDLTimeBoss();
bool IsVDLWorldBoss();
bool IsVDLDragonRaid();
bool IsVDLPVP();
bool IsVDLPlaceOver();      // the stage or the run is decided, and the hero about to leave
int32_t GetVDLDungeonIdx(); // these two: -1 in no such place
int32_t GetVDLBossDungeonIdx();
bool IsFieldBossWaveStartAble();                     // the boss waits to be called
Ptr<_MissionPCInfo> GetVDLPVPEnemyPCInfo();          // or null
int32_t GetRemainMercenaryRespawnSec(ITEM_EQUIPPOS); // -1: it lives, or there is none
bool GetDragonRaidBossRemainHP(int32_t& nOutNowHP, int32_t& nOutMaxHP);
int64_t GetDragonRaidTotalDamage(); // that this run has done; 0 outside the raid

// Monsters, by the key that messages name them with
bool IsBoss(const _MissionObjKey&);
bool IsBoss(const _MissionMakeObj&);           // at the end of a stage
bool IsNotMovedBackNpc(const _MissionObjKey&); // no blow moves it

// What characters say in a mission, in their order, and what stands on the board of its goals.
std::vector<const InfozLib::MissionStringInfo*> GetMissionStringInfoz(const _MissionRoomInfo&, int32_t nTheGroupIdx);
std::string GetBoardString(const _MissionRoomInfo&, int32_t nTheWaveIdx, const _MissionBoardInfo&);
}
