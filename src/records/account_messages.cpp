#include "account_messages.h"
#include "core/record_tables.h"
#include "items.h"
#include "pilot.h"

namespace _Preset {

RECORD_TABLES(CM_K7_PING_PONG, CM_K7_Req_LogSave, CM_K7_Req_ExceptionSave, CM_K7_Req_DevPacket, SM_K7_Req_DevPacket);
RECORD_TABLES(CM_K7_Req_DevSpecialRequest, SM_K7_Req_DevSpecialRequest, SM_K7_Msg_ConnectError, CM_K7_Req_AliveCheck);
RECORD_TABLES(CM_K7_Req_ServerList, SM_K7_Req_ServerList, CM_K7_Req_SelectServer, SM_K7_Req_SelectServer);
RECORD_TABLES(CM_K7_Login, SM_K7_Login, CM_K7_Req_VersionCheck, SM_K7_Req_VersionCheck, CM_K7_Req_Reconnect);
RECORD_TABLES(SM_K7_Req_Reconnect, CM_K7_Req_AccountLink, SM_K7_Req_AccountLink, CM_K7_CreateUserInfo);
RECORD_TABLES(SM_K7_CreateUserInfo, CM_K7_Msg_PilotRefresh, SM_K7_Msg_PilotRefresh, CM_K7_Req_NickNameCheck);
RECORD_TABLES(SM_K7_Req_NickNameCheck, CM_K7_Req_NickNameChange, SM_K7_Req_NickNameChange);
RECORD_TABLES(CM_K7_Req_CountryCodeChange, SM_K7_Req_CountryCodeChange, SM_K7_Msg_RecordRefresh);
RECORD_TABLES(CM_K7_Msg_StoreAchievementCheck, SM_K7_Msg_StoreAchievementCheck, CM_K7_Req_MedalRecv);
RECORD_TABLES(SM_K7_Req_MedalRecv, CM_K7_Local_Load, SM_K7_Local_Load, CM_K7_Local_Save, SM_K7_Local_Save);
RECORD_TABLES(CM_K7_Local_LoadList, SM_K7_Local_LoadList, CM_K7_Req_EmailRegist, SM_K7_Req_EmailRegist);
RECORD_TABLES(CM_K7_Req_EmailRegistConfirmCode, SM_K7_Req_EmailRegistConfirmCode, CM_K7_Req_CouponUse);
RECORD_TABLES(SM_K7_Req_CouponUse);

}
