#include "quests.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(QuestSetupInfo, After_QuestSetupInfoz, QuestGoalMsgPatternInfo, VDLQuestInfo, VDLQuestTypeInfo);
RECORD_TABLES(VDLDailyQuestInfo, VDLDailyQuestAchieveRewardInfo, AchievementInfoz_S01, MedalAchievementInfo);
RECORD_TABLES(After_MedalAchievementInfoz_ClearType, StoreAchievementInfo, SevenDayChallengeInfo);

}
