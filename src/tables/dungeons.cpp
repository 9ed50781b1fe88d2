#include "dungeons.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(NpcRenderTextureInfo, WorldBossNpcInfo, TimeBossNpcInfo, DragonRaidRewardInfo, TimeBossRankRewardInfo);
RECORD_TABLES(LootBossDungeonNpcInfo, DungeonInfo, BossDungeonInfo, ChallengeInfo, MonsterInfo, NationalFlagInfo);
RECORD_TABLES(NpcGradeInfo);

}
