// What a monster is worth in battle. Nothing here keeps state.
#pragma once
#include "records/battle_room.h"

namespace _MissionLib {
using namespace _Preset;

// Monsters of boss dungeons and of the older missions: more life for each player and each run of the wave.
namespace NpcCalc {
int32_t GetHP(int32_t nTheObjectIdx, int32_t nTheGradeIdx, int32_t nTheTeam, BATTLE_TYPE, int32_t nTheUserCnt,
              int32_t nTheWavePlayCnt);
}

namespace NpcCalc_VDL {

// A stage's monsters and its boss; 0 for a stage that the tables lack.
int32_t GetFieldNpcMaxHP(int32_t nTheBattleStage);
int32_t GetFieldNpcAtk(int32_t nTheBattleStage);
int32_t GetFieldNpcDef(int32_t nTheBattleStage);
int32_t GetFieldBossNpcMaxHP(int32_t nTheBattleStage);
int32_t GetFieldBossNpcAtk(int32_t nTheBattleStage);
int32_t GetFieldBossNpcDef(int32_t nTheBattleStage);

bool CheckAvoid(); // the chance itself is drawn anew each time
bool CheckCritical();

// Dungeons get harder with each round: two steps a round, and each step the monsters of a later stage.
int32_t GetDungeonStage(int32_t nTheWaveIdx, int32_t nThePlayCnt);
int32_t GetDungeonNpcBaseStageIdx(int32_t nTheWaveIdx, int32_t nThePlayCnt);
}

}
