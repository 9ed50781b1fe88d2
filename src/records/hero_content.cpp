#include "hero_content.h"
#include "battle_participants.h"
#include "core/record_tables.h"
#include "events.h"
#include "post.h"

namespace _Preset {

RECORD_TABLES(_VDL_DungeonPlayData, _VDL_Record, _VDL_BattleRecord, _VDL_DailyQuest, _VDL_QuestInfo);
RECORD_TABLES(_VDL_SevenDayChallengeState, _VDL_TimeRewardSaveData, _VDL_BattleStageRewardSaveData, _VDL_PVPSaveData);
RECORD_TABLES(_VDL_NotiFlagData, _VDL_PostBoxSaveData, _VDL_PVPRecord, _VDL_DungeonCurrentRecord, _VDL_DungeonPCInfo);
RECORD_TABLES(_VDL_WorldBossState);

}
