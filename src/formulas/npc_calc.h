// What a monster is worth in battle. Nothing here keeps state.
#pragma once
#include "records/battle_room.h"

namespace _MissionLib {
using namespace _Preset;

// Monsters of boss dungeons and of the older missions: more life for each player and each run of the wave.
namespace NpcCalc {
int32_t GetHP(int32_t nTheObjectIdx, int32_t nTheGradeIdx, int32_t nTheTeam, BATTLE_TYPE, int32_t nTheUserCnt,
              int32_t nTheWavePlayCnt);
int32_t GetPower(int32_t nTheObjectIdx, int32_t nTheGradeIdx, std::string_view szTheItemType, int32_t nTheWavePlayCnt,
                 bool bIsBackGun);

// The grade of the mission changes nothing.
inline int32_t GetHP(int32_t /*nTheMissionGrade*/, int32_t nObject, int32_t nGrade, int32_t nTeam, BATTLE_TYPE nType,
                     int32_t nUsers, int32_t nPlays) {
    return GetHP(nObject, nGrade, nTeam, nType, nUsers, nPlays);
}
inline int32_t GetPower(int32_t /*nTheMissionGrade*/, int32_t nObject, int32_t nGrade, std::string_view szItemType,
                        int32_t nPlays, bool bIsBackGun) {
    return GetPower(nObject, nGrade, szItemType, nPlays, bIsBackGun);
}
}

namespace NpcCalc_VDL {

// A stage's monsters and its boss; 0 for a stage that the tables lack.
int32_t GetFieldNpcMaxHP(int32_t nTheBattleStage);
int32_t GetFieldNpcAtk(int32_t nTheBattleStage);
int32_t GetFieldNpcDef(int32_t nTheBattleStage);
int32_t GetFieldBossNpcMaxHP(int32_t nTheBattleStage);
int32_t GetFieldBossNpcAtk(int32_t nTheBattleStage);
int32_t GetFieldBossNpcDef(int32_t nTheBattleStage);

// Dungeons have no monsters of their own: see GetDungeonNpcBaseStageIdx.
constexpr int32_t GetDungeonNpcMaxHp() { return 0; }
constexpr int32_t GetDungeonNpcAtk() { return 0; }
constexpr int32_t GetDungeonNpcDef() { return 0; }

float GetAvoidPercent(); // 0.05 is 5 percent; the chance itself is drawn anew each time
float GetCriticalPercent();
bool CheckAvoid();
bool CheckCritical();

// Dungeons get harder with each round: two steps a round, and each step the monsters of a later stage.
int32_t GetDungeonStage(int32_t nTheWaveIdx, int32_t nThePlayCnt);
int32_t GetDungeonNpcBaseStageIdx(int32_t nTheWaveIdx, int32_t nThePlayCnt);
}

}
