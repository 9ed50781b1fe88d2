#include "strings.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(LanguageInfo, ProhibitionChat, ProhibitionName, BaseStringInfo, StringInfo, UIStringInfo);
RECORD_TABLES(QuestMsgStringInfo, QuestNameStringInfo, RVRNodeNameStringInfo, GachaInfoStringInfo);
RECORD_TABLES(GachaNameStringInfo, PatchViewStringInfo, QuestFinishMsgStringInfo, QuestGoalMsgPatternStringInfo);
RECORD_TABLES(RaidInfoStringInfo, RaidNameStringInfo, ChallengeInfoStringInfo, ChallengeNameStringInfo);
RECORD_TABLES(LastNameStringInfo, MissionInfoStringInfo, MissionName, NickNameStringInfo, ShopListInfoStringInfo);
RECORD_TABLES(ShopListNameStringInfo);

}
