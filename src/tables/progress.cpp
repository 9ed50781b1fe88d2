/*
 * Passes the record types of progress.h to RECORD_TABLES, rows and grouped forms alike;
 * After_TacticianUpgradez holds TacticianUpgrade rows in a Dict by level.
 */
#include "progress.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(LevelInfo, PromotionInfo, PromotionMissionInfo, SystemOpenRewardInfo, VDLInventoryExtendInfo);
RECORD_TABLES(GuardianLevelUpInfo, MercenaryInfo, MercenaryUpgradeInfo, MercenarySkillLevelUpInfo);
RECORD_TABLES(VDLMercenarySlotInfo, VDLMercenarySkillSlotInfo, MercenaryLevelInfo, ContentOpenInfo, TacticianUpgrade);
RECORD_TABLES(After_TacticianUpgradez, TacticianUpgradePercentInfo, HeadquartersUpgrade);

}
