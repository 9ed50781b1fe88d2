/*
 * Hands the headquarters and profile messages to RECORD_TABLES, after including the headers for
 * the records they point to.
 */
#include "profile_messages.h"
#include "core/record_tables.h"
#include "records/battle_results.h"
#include "records/items.h"
#include "records/pilot.h"

namespace _Preset {

RECORD_TABLES(_HeadquartersReward, CM_K7_Req_HeadquartersRewardList, SM_K7_Req_HeadquartersRewardList);
RECORD_TABLES(CM_K7_Req_HeadquartersUpgrade, SM_K7_Req_HeadquartersUpgrade, CM_K7_Req_HeadquartersRewardRecv);
RECORD_TABLES(SM_K7_Req_HeadquartersRewardRecv, CM_K7_Req_UserSimpleInfo, SM_K7_Req_UserSimpleInfo);
RECORD_TABLES(CM_K7_Req_UserWarRecord, SM_K7_Req_UserWarRecord);
}
