// Messages about the account: login, name, saves, coupons. The game plays offline, so the service answers only login,
// a new character and coupons, and says when the player has changed; the rest is for a server.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

// Carries the data that account traffic needs; apart from two small helpers, the types only hold
// fields. Each MESSAGE has its own number, and a CM type is mostly followed by the SM type that
// answers it, usually with an ERRCODE first. The flow runs from the server list and the choice of
// a server to login, then to the character, its statistics and its saves. The records named here
// are only declared, so code that looks inside one of these pointers must include its full
// definition.
struct _MedalItemInfo;
struct _MicroPCInfo;
struct _PCInfo;
struct _Record_Pilot;
struct _Record_PilotBattle;

// Connection and upload
MESSAGE(CM_K7_PING_PONG, 410001) {
    int64_t FIELD(nSendTime);
    int32_t FIELDS(nPopQCnt, nPushQCnt);
    List<uint8_t> FIELD(buffer);
};
MESSAGE(CM_K7_Req_AliveCheck, 989999) { float FIELD(fTick); };
// Carries the kind of server beside the error, so one message can serve more than one kind of
// connection.
MESSAGE(SM_K7_Msg_ConnectError, 989902) {
    ERRCODE FIELD(nErrCode);
    SERVER_TYPE FIELD(nServerType);
};
// Neither this nor the next message has an SM partner in this file, so the sender gets no result
// to wait for.
MESSAGE(CM_K7_Req_LogSave, 410002) { Text FIELD(szLog); };
MESSAGE(CM_K7_Req_ExceptionSave, 410003) { Text FIELD(szLog); };
MESSAGE(CM_K7_Req_DevPacket, 410005) { Text FIELD(strJsonData); };
MESSAGE(SM_K7_Req_DevPacket, 410006) {
    ERRCODE FIELD(nErrCode);
    Text FIELD(strJsonData);
};
MESSAGE(CM_K7_Req_DevSpecialRequest, 410011) {
    Text FIELD(strKey);
    int32_t FIELD(nRequest);
};
MESSAGE(SM_K7_Req_DevSpecialRequest, 410012) { ERRCODE FIELD(nErrCode); };

// Servers
RECORD(_ServerListInfo) {
    Text FIELDS(szServerKey, szIP);
    int32_t FIELDS(nPort, nUserRatio);
    Ptr<_MicroPCInfo> FIELD(myPCInfo); // the player's hero there

    // The port alone decides: an entry with a key and an address but port 0 counts as not in use.
    bool bIsUse() const { return nPort != 0; }
};
MESSAGE(CM_K7_Req_ServerList, 410100) {
    Text FIELDS(szChannelName, szAppName);
    Text FIELD(szLoginKey, "szLoginKey", record::Secret);
};
MESSAGE(SM_K7_Req_ServerList, 410101) {
    ERRCODE FIELD(nErrCode);
    Dict<Text, Ptr<_ServerListInfo>> FIELD(serverListInfoz); // by szServerKey
};
// Only the key goes out and only an error code comes back, so the address and port must be kept
// from the server list.
MESSAGE(CM_K7_Req_SelectServer, 410102) { Text FIELD(szServerKey); };
MESSAGE(SM_K7_Req_SelectServer, 410103) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_K7_Req_VersionCheck, 410202) { int32_t FIELD(nMajorVersion); };
MESSAGE(SM_K7_Req_VersionCheck, 410203) { ERRCODE FIELD(nErrCode); };

// Login
MESSAGE(CM_K7_Login, 410200) {
    Text FIELDS(szChannelName, szAppName);
    Text FIELD(szLoginKey, "szLoginKey", record::Secret);
    Text FIELDS(szOSInfo, szDeviceModel, szProcessorType, szAPPID, szUDID);
};
MESSAGE(SM_K7_Login, 410201) {
    ERRCODE FIELD(nErrCode);
    Ptr<_PCInfo> FIELD(PCInfo);
    Text FIELD(szConnSession, "szConnSession", record::Secret); // for a CM_K7_Req_Reconnect
    int32_t FIELD(nServerGMT);
    List<int32_t> FIELD(nEventJoinz);
};
MESSAGE(CM_K7_Req_Reconnect, 410204) { Text FIELD(szSession, "szSession", record::Secret); };
MESSAGE(SM_K7_Req_Reconnect, 410205) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_K7_Req_AccountLink, 410206) {
    Text FIELDS(szChannelName, szAppName);
    Text FIELD(szLoginKey, "szLoginKey", record::Secret);
    bool FIELD(bIsOverwrite);

    // Joins the three parts in this order with nothing between them, so another order gives
    // another id. The result contains the login key but is a plain string without the Secret mark,
    // so handle it as carefully as the key itself.
    std::string _id() const { return szChannelName + szAppName + szLoginKey; }
};
MESSAGE(SM_K7_Req_AccountLink, 410207) {
    ERRCODE FIELD(nErrCode);
    Ptr<_MicroPCInfo> FIELD(beforePCInfo); // the character that the account had before
};

// The character
MESSAGE(CM_K7_CreateUserInfo, 410500) {
    // Marked secret as the login keys are; the _id that CM_K7_Req_AccountLink builds ends in such
    // a key.
    Text FIELD(_id, "_id", record::Secret);
    Text FIELD(szNickName);
    int32_t FIELD(nNationCode);
};
MESSAGE(SM_K7_CreateUserInfo, 410501) {
    ERRCODE FIELD(nErrCode);
    Ptr<_PCInfo> FIELD(PCInfo);
};
// Has no fields: its number is the whole request. The answer is the complete _PCInfo without an
// error code.
MESSAGE(CM_K7_Msg_PilotRefresh, 410502){};
MESSAGE(SM_K7_Msg_PilotRefresh, 410503) { Ptr<_PCInfo> FIELD(PCInfo); };
MESSAGE(CM_K7_Req_NickNameCheck, 410504) { Text FIELD(szNickName); };
MESSAGE(SM_K7_Req_NickNameCheck, 410505) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_K7_Req_NickNameChange, 502011) {
    Text FIELD(szNewNickName);
    bool FIELD(bIsUseItem);
};
// Repeats the new name, so the receiver can apply it without having kept the request. The answer
// to a country change does the same with its code.
MESSAGE(SM_K7_Req_NickNameChange, 502012) {
    ERRCODE FIELD(nErrCode);
    Text FIELD(szNewNickName);
};
MESSAGE(CM_K7_Req_CountryCodeChange, 502015) { int32_t FIELD(nCountryCode); };
MESSAGE(SM_K7_Req_CountryCodeChange, 502016) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nCountryCode);
};

// Statistics, and the achievements and medals that they earn
MESSAGE(SM_K7_Msg_RecordRefresh, 410602) {
    ERRCODE FIELD(nErrCode);
    Ptr<_Record_PilotBattle> FIELD(recordPilotBattlez);
    Ptr<_Record_Pilot> FIELD(recordPilot);
};
MESSAGE(CM_K7_Msg_StoreAchievementCheck, 410603){};
MESSAGE(SM_K7_Msg_StoreAchievementCheck, 410604) {
    ERRCODE FIELD(nErrCode);
    List<int32_t> FIELD(nStoreAchievementInfoIdxz);
};
MESSAGE(CM_K7_Req_MedalRecv, 410611) { List<int32_t> FIELD(newMedalIdxz); };
// One error code covers the whole list that was asked for; there is no result for a single medal.
MESSAGE(SM_K7_Req_MedalRecv, 410612) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_MedalItemInfo>> FIELD(medalItemInfoz);
};

// Saves on a server
RECORD(_Local_SaveListInfo) {
    int64_t FIELD(nDBIdx);
    Text FIELDS(szTitle, szSaveDate);
};
MESSAGE(CM_K7_Local_Load, 490001) {
    Text FIELDS(strAppName, strChannelName);
    Text FIELD(strLoginKey, "strLoginKey", record::Secret);
    int64_t FIELD(nDBIdx);
};
// The messages for saves don't use ERRCODE: loading and saving report a bool, and the list of
// saves has no result field at all. Code that expects nErrCode in an answer can't treat them like
// the others.
MESSAGE(SM_K7_Local_Load, 490002) {
    Text FIELDS(strAppName, strChannelName);
    Text FIELD(strLoginKey, "strLoginKey", record::Secret);
    bool FIELD(bLoadResult);
    Text FIELD(strData, "strData", record::Secret); // holds the login key too
};
MESSAGE(CM_K7_Local_Save, 490003) {
    Text FIELDS(strAppName, strChannelName);
    Text FIELD(strLoginKey, "strLoginKey", record::Secret);
    Text FIELD(strTitle);
    Text FIELD(strData, "strData", record::Secret);
};
MESSAGE(SM_K7_Local_Save, 490004) { bool FIELD(bSaveResult); };
MESSAGE(CM_K7_Local_LoadList, 490005) {
    Text FIELDS(strAppName, strChannelName);
    Text FIELD(strLoginKey, "strLoginKey", record::Secret);
};
MESSAGE(SM_K7_Local_LoadList, 490006) {
    GAP(4);
    List<Ptr<_Local_SaveListInfo>> FIELD(listData);
};

// E-mail addresses and coupons
MESSAGE(CM_K7_Req_EmailRegist, 841001) { Text FIELD(szEmail); };
MESSAGE(SM_K7_Req_EmailRegist, 841002) { ERRCODE FIELD(nErrCode); };
// Sends the address again with the code, so the two can be checked together without the earlier
// request.
MESSAGE(CM_K7_Req_EmailRegistConfirmCode, 841003) {
    Text FIELD(szEmail);
    Text FIELD(szConfirmCode, "szConfirmCode", record::Secret);
};
MESSAGE(SM_K7_Req_EmailRegistConfirmCode, 841004) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_K7_Req_CouponUse, 842001) { Text FIELD(szCoupon); };
MESSAGE(SM_K7_Req_CouponUse, 842002) { ERRCODE FIELD(nErrCode); };
// SM_K7_Req_CouponUse has only an error code, so what a coupon gives doesn't arrive in that
// answer.
RECORD(_CouponRewrd) {
    POST_TYPE FIELD(nRewardType);
    int32_t FIELDS(nInfoIdx, nCnt, nPeriodMinute);
};

}
