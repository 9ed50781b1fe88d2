/*
 * Names the records of dungeons.h, bosses and monsters included, for RECORD_TABLES.
 */
#include "dungeons.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(DungeonInfo, BossDungeonInfo, LootBossDungeonNpcInfo, WorldBossNpcInfo, TimeBossNpcInfo);
RECORD_TABLES(TimeBossRankRewardInfo, DragonRaidRewardInfo, NpcGradeInfo, MonsterInfo);

}
