#include "save.h"
#include "core/record_tables.h"
#include "hero_content.h"
#include "items.h"
#include "pilot.h"

namespace _Preset {

RECORD_TABLES(_VDL_SaveFileData, _VDL_SaveData, _VDL_ConfigSaveData, _VDL_ForgingSaveData, _VDL_ForgingItemSaveData);
RECORD_TABLES(_VDL_PotionSaveData, _VDL_FastCombatSaveData, _MovieADRewardStep, _VDL_RecommendAutoEquipWaitInfo);
RECORD_TABLES(VDL_FastCombatResult, _IdleRewardStep);

}
