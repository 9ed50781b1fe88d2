/*
 * Hands the notice, guide and ranking messages of the header to RECORD_TABLES, each once and in
 * the order of their declaration.
 */
#include "notices.h"
#include "core/record_tables.h"
#include "pilot.h"

namespace _Preset {

RECORD_TABLES(SM_K7_Msg_SimpleNoti, CM_K7_Req_NotiCheck, SM_K7_Req_NotiCheck, SM_K7_Msg_UserGachaNoti);
RECORD_TABLES(SM_K7_Msg_RankerConnect, SM_K7_Msg_UIGuide, CM_K7_Req_UIGuideViewSet, CM_K7_Req_UIGuideViewSync);
RECORD_TABLES(SM_K7_Req_UIGuideViewSync, CM_K7_Req_TotalRanking, SM_K7_Req_TotalRanking);
}
