/*
 * Hands each record and message of chat.h to RECORD_TABLES, so a new one belongs here too.
 */
#include "chat.h"
#include "core/record_tables.h"

namespace _Preset {

RECORD_TABLES(_Chatting_Info, _Whisper_Info, CM_K7_Req_Chat, SM_K7_Req_Chat, CM_K7_Req_BattleChat);
RECORD_TABLES(SM_K7_Req_BattleChat, CM_K7_Req_Whisper, SM_K7_Req_Whisper, CM_K7_Req_WhisperList, SM_K7_Req_WhisperList);
RECORD_TABLES(CM_K7_Msg_ChatList, SM_K7_Msg_ChatList);
}
