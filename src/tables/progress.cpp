#include "progress.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(SystemOpenRewardInfo, ContentOpenInfo, PromotionInfo, PromotionMissionInfo, LevelInfo, MercenaryInfo);
RECORD_TABLES(MercenaryLevelInfo, MercenarySkillLevelUpInfo, MercenaryUpgradeInfo, VDLMercenarySlotInfo);
RECORD_TABLES(VDLMercenarySkillSlotInfo, VDLInventoryExtendInfo, GuardianLevelUpInfo, TacticianUpgrade);
RECORD_TABLES(TacticianUpgradePercentInfo, After_TacticianUpgradez, HeadquartersUpgrade);

}
