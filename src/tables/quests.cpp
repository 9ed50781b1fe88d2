/*
 * Passes the record types of quests.h to RECORD_TABLES; the After_ types hold pointers to rows,
 * grouped for lookup.
 */
#include "quests.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(VDLQuestInfo, VDLQuestTypeInfo, VDLDailyQuestInfo, VDLDailyQuestAchieveRewardInfo, SevenDayChallengeInfo);
RECORD_TABLES(StoreAchievementInfo, QuestSetupInfo, After_QuestSetupInfoz, QuestGoalMsgPatternInfo);
RECORD_TABLES(MedalAchievementInfo, After_MedalAchievementInfoz_ClearType, AchievementInfoz_S01);

}
