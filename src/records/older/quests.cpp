/*
 * Hands the quest and challenge records to RECORD_TABLES. The included record headers come first,
 * since quests.h only forward-declares the rooms, items and challenge data its messages point to.
 */
#include "quests.h"
#include "core/record_tables.h"
#include "records/battle_results.h"
#include "records/battle_room.h"
#include "records/items.h"

namespace _Preset {

RECORD_TABLES(_BaseQuestInfo, _QuestDoInfo, _QuestClearInfo, CM_K7_Req_QuestRecv, SM_K7_Req_QuestRecv);
RECORD_TABLES(CM_K7_Req_QuestMyList, SM_K7_Req_QuestMyList, SM_K7_Msg_QuestClear, CM_K7_Req_QuestReward);
RECORD_TABLES(SM_K7_Req_QuestReward, CM_K7_Req_QuestClose, SM_K7_Req_QuestClose, CM_K7_Req_QuestSlotExtend);
RECORD_TABLES(SM_K7_Req_QuestSlotExtend, CM_K7_Req_ChallengeStart, SM_K7_Req_ChallengeStart, CM_K7_Req_ChallengeReset);
RECORD_TABLES(SM_K7_Req_ChallengeReset, CM_K7_Req_ChallengePlayState, SM_K7_Req_ChallengePlayState);
}
