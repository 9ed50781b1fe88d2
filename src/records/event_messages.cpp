/*
 * Enters each message of event_messages.h in RECORD_TABLES once; a message added to that header
 * belongs in this list as well.
 */
#include "event_messages.h"
#include "core/record_tables.h"

namespace _Preset {

RECORD_TABLES(CM_K7_Req_EventList, SM_K7_Req_EventList, CM_K7_Req_SaleEventList, SM_K7_Req_SaleEventList);
RECORD_TABLES(CM_K7_Req_AttendEventReward, SM_K7_Req_AttendEventReward, CM_K7_Req_ExchangeEventReward);
RECORD_TABLES(SM_K7_Req_ExchangeEventReward, CM_K7_Req_StayConnectReward, SM_K7_Msg_StayConnectReward);
RECORD_TABLES(CM_K7_Req_LinkShareReward, SM_K7_Req_LinkShareReward, CM_K7_Req_ReviewConfirm);
RECORD_TABLES(CM_K7_Req_EventPopupDailyClose);
}
