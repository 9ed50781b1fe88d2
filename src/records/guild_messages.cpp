/*
 * Enters the guild messages in RECORD_TABLES, from founding and joining a guild to its supplies,
 * fees, skills and wars. Each CM_ message stands with the SM_ message of the same name, so a new
 * pair goes in together.
 */
#include "guild_messages.h"
#include "core/record_tables.h"
#include "guild.h"
#include "items.h"

namespace _Preset {

RECORD_TABLES(CM_K7_Req_FleetMake, SM_K7_Req_FleetMake, CM_K7_Req_FleetJoin, SM_K7_Req_FleetJoin);
RECORD_TABLES(CM_K7_Req_FleetList, SM_K7_Req_FleetList, CM_K7_Req_FleetMemberList, SM_K7_Req_FleetMemberList);
RECORD_TABLES(CM_K7_Req_FleetInfo, SM_K7_Req_FleetInfo, CM_K7_Req_FleetMemberTypeSet, SM_K7_Req_FleetMemberTypeSet);
RECORD_TABLES(CM_K7_Req_FleetLeave, SM_K7_Req_FleetLeave, CM_K7_Req_FleetInfoEdit, SM_K7_Req_FleetInfoEdit);
RECORD_TABLES(CM_K7_Req_FleetSupplyList, SM_K7_Req_FleetSupplyList, CM_K7_Req_FleetSupplyRecv);
RECORD_TABLES(SM_K7_Req_FleetSupplyRecv, CM_K7_Req_FleetLevelUp, SM_K7_Req_FleetLevelUp, CM_K7_Req_FleetMonthlyFee);
RECORD_TABLES(SM_K7_Req_FleetMonthlyFee, CM_K7_Req_FleetDonation, SM_K7_Req_FleetDonation);
RECORD_TABLES(CM_K7_Req_FleetSkillUpgrade, SM_K7_Req_FleetSkillUpgrade, CM_K7_Req_FleetSkillEquip);
// The two S2S messages have no CM_ partner in this list; no request of that name leads to them.
RECORD_TABLES(SM_K7_Req_FleetSkillEquip, SM_K7_S2S_FleetMemberTypeSet, SM_K7_S2S_FleetWarNoti);
RECORD_TABLES(CM_K7_Req_FleetWarRequest, SM_K7_Req_FleetWarRequest, CM_K7_Req_FleetWarAccept);
RECORD_TABLES(SM_K7_Req_FleetWarAccept, CM_K7_Req_FleetWarNodeOwner, SM_K7_Req_FleetWarNodeOwner);
RECORD_TABLES(CM_K7_Req_FleetWarEnter, SM_K7_Req_FleetWarEnter, CM_K7_Msg_FleetWarNodeRefresh);
// SM_K7_Msg_FleetWarNoti has no request either, and is a different message from
// SM_K7_S2S_FleetWarNoti above.
RECORD_TABLES(SM_K7_Msg_FleetWarNodeRefresh, SM_K7_Msg_FleetWarNoti);

}
