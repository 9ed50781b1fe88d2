#include "account_messages.h"
#include "core/record_tables.h"
#include "items.h"
#include "pilot.h"

namespace _Preset {

RECORD_TABLES(CM_K7_PING_PONG, CM_K7_Req_AliveCheck, SM_K7_Msg_ConnectError, CM_K7_Req_LogSave);
RECORD_TABLES(CM_K7_Req_ExceptionSave, CM_K7_Req_DevPacket, SM_K7_Req_DevPacket, CM_K7_Req_DevSpecialRequest);
RECORD_TABLES(SM_K7_Req_DevSpecialRequest, _ServerListInfo, CM_K7_Req_ServerList, SM_K7_Req_ServerList);
RECORD_TABLES(CM_K7_Req_SelectServer, SM_K7_Req_SelectServer, CM_K7_Req_VersionCheck, SM_K7_Req_VersionCheck);
RECORD_TABLES(CM_K7_Login, SM_K7_Login, CM_K7_Req_Reconnect, SM_K7_Req_Reconnect, CM_K7_Req_AccountLink);
RECORD_TABLES(SM_K7_Req_AccountLink, CM_K7_CreateUserInfo, SM_K7_CreateUserInfo, CM_K7_Msg_PilotRefresh);
RECORD_TABLES(SM_K7_Msg_PilotRefresh, CM_K7_Req_NickNameCheck, SM_K7_Req_NickNameCheck, CM_K7_Req_NickNameChange);
RECORD_TABLES(SM_K7_Req_NickNameChange, CM_K7_Req_CountryCodeChange, SM_K7_Req_CountryCodeChange);
RECORD_TABLES(SM_K7_Msg_RecordRefresh, CM_K7_Msg_StoreAchievementCheck, SM_K7_Msg_StoreAchievementCheck);
RECORD_TABLES(CM_K7_Req_MedalRecv, SM_K7_Req_MedalRecv, _Local_SaveListInfo, CM_K7_Local_Load, SM_K7_Local_Load);
RECORD_TABLES(CM_K7_Local_Save, SM_K7_Local_Save, CM_K7_Local_LoadList, SM_K7_Local_LoadList, CM_K7_Req_EmailRegist);
RECORD_TABLES(SM_K7_Req_EmailRegist, CM_K7_Req_EmailRegistConfirmCode, SM_K7_Req_EmailRegistConfirmCode);
RECORD_TABLES(CM_K7_Req_CouponUse, SM_K7_Req_CouponUse, _CouponRewrd);

}
