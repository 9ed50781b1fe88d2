/*
 * Hands the guild messages to RECORD_TABLES. The message header only forward-declares the records
 * that its messages point to, so guild.h and items.h are included here, before the tables.
 */
#include "guild_messages.h"
#include "core/record_tables.h"
#include "guild.h"
#include "records/items.h"

namespace _Preset {

// Each message of the header stands here once, in the header's order: first membership and upkeep,
// then the two messages between servers, then the wars. Keep both files in step when a message is
// added or removed.
RECORD_TABLES(CM_K7_Req_FleetMake, SM_K7_Req_FleetMake, CM_K7_Req_FleetJoin, SM_K7_Req_FleetJoin, CM_K7_Req_FleetList);
RECORD_TABLES(SM_K7_Req_FleetList, CM_K7_Req_FleetMemberList, SM_K7_Req_FleetMemberList, CM_K7_Req_FleetInfo);
RECORD_TABLES(SM_K7_Req_FleetInfo, CM_K7_Req_FleetMemberTypeSet, SM_K7_Req_FleetMemberTypeSet, CM_K7_Req_FleetLeave);
RECORD_TABLES(SM_K7_Req_FleetLeave, CM_K7_Req_FleetInfoEdit, SM_K7_Req_FleetInfoEdit, CM_K7_Req_FleetSupplyList);
RECORD_TABLES(SM_K7_Req_FleetSupplyList, CM_K7_Req_FleetSupplyRecv, SM_K7_Req_FleetSupplyRecv, CM_K7_Req_FleetLevelUp);
RECORD_TABLES(SM_K7_Req_FleetLevelUp, CM_K7_Req_FleetMonthlyFee, SM_K7_Req_FleetMonthlyFee, CM_K7_Req_FleetDonation);
RECORD_TABLES(SM_K7_Req_FleetDonation, CM_K7_Req_FleetSkillUpgrade, SM_K7_Req_FleetSkillUpgrade);
RECORD_TABLES(CM_K7_Req_FleetSkillEquip, SM_K7_Req_FleetSkillEquip, SM_K7_S2S_FleetMemberTypeSet);
RECORD_TABLES(SM_K7_S2S_FleetWarNoti, CM_K7_Req_FleetWarRequest, SM_K7_Req_FleetWarRequest, CM_K7_Req_FleetWarAccept);
RECORD_TABLES(SM_K7_Req_FleetWarAccept, CM_K7_Req_FleetWarNodeOwner, SM_K7_Req_FleetWarNodeOwner);
RECORD_TABLES(CM_K7_Req_FleetWarEnter, SM_K7_Req_FleetWarEnter, CM_K7_Msg_FleetWarNodeRefresh);
RECORD_TABLES(SM_K7_Msg_FleetWarNodeRefresh, SM_K7_Msg_FleetWarNoti);
}
