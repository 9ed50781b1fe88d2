/*
 * Registers the text and language records, and tells text rows apart by their base.
 */
#include "strings.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(BaseStringInfo, StringInfo, LanguageInfo, NickNameStringInfo, LastNameStringInfo, ProhibitionChat);
RECORD_TABLES(ProhibitionName, MissionName, MissionInfoStringInfo, ChallengeNameStringInfo, ChallengeInfoStringInfo);
RECORD_TABLES(RaidNameStringInfo, RaidInfoStringInfo, RVRNodeNameStringInfo, QuestNameStringInfo, QuestMsgStringInfo);
RECORD_TABLES(QuestFinishMsgStringInfo, QuestGoalMsgPatternStringInfo, UIStringInfo, PatchViewStringInfo);
RECORD_TABLES(ShopListNameStringInfo, ShopListInfoStringInfo, GachaNameStringInfo, GachaInfoStringInfo);

// The test starts at the base, so BaseStringInfo itself does not count as a text. Nor do the two
// Gacha sheets: they have the same columns but do not derive from it.
bool IsText(const record::Info& info) { return info.base && info.base->Is(record::InfoOf<BaseStringInfo>()); }

}
