/*
 * Sets up the record tables for the realm war's nodes, bonus stats, scores and messages, and
 * nothing more.
 */
#include "realm_war.h"
#include "battle_room.h"
#include "core/record_tables.h"
#include "pilot.h"

namespace _Preset {

RECORD_TABLES(_RVRNode, _RVRBonusStat, _RVRScore, CM_K7_Req_RVRNodeList, SM_K7_Req_RVRNodeList, CM_K7_Req_RVREnter);
RECORD_TABLES(SM_K7_Req_RVREnter, SM_K7_Msg_RVRNodeRefresh, CM_K7_Req_RVRNodeBattleInfo, SM_K7_Req_RVRNodeBattleInfo);
RECORD_TABLES(SM_K7_Msg_RVRNoti);
}
