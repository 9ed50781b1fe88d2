// Chat and whispers.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

struct _Chatting_Info;
struct _MicroPCInfo;
struct _Whisper_Info;

RECORD(_Chatting_Info) {
    Ptr<_MicroPCInfo> FIELD(fromPCinfo);
    Text FIELD(szChat);
    CHAT_TYPE FIELD(nChatType);
    int32_t FIELD(nRegTimeEpoch);
};

RECORD(_Whisper_Info) {
    int64_t FIELDS(nFromPilotIdx, nToPilotIdx);
    Text FIELD(szChat);
    int32_t FIELD(nRegTimeEpoch);
};

MESSAGE(CM_K7_Req_Chat, 900001) {
    Text FIELD(szChat);
    CHAT_TYPE FIELD(nChatType);
};

MESSAGE(SM_K7_Req_Chat, 900002) {
    ERRCODE FIELD(nErrCode);
    Ptr<_MicroPCInfo> FIELD(pcinfo);
    GAP(1);
    CHAT_TYPE FIELD(nChatType);
    Text FIELD(szChat);
};

MESSAGE(CM_K7_Req_BattleChat, 900003) { Text FIELD(szChat); };

MESSAGE(SM_K7_Req_BattleChat, 900004) {
    ERRCODE FIELD(nErrCode);
    int64_t FIELD(nPilotIdx);
    Text FIELDS(szNickName, szChat);
    CHAT_TYPE FIELD(nChatType);
};

MESSAGE(CM_K7_Req_Whisper, 900005) {
    Text FIELDS(szChat, szToNickName);
    int64_t FIELD(nToPilotIdx);
    int32_t FIELD(nToNationCode);
};

MESSAGE(SM_K7_Req_Whisper, 900006) {
    ERRCODE FIELD(nErrCode);
    Ptr<_Whisper_Info> FIELD(whisperInfo);
    Ptr<_MicroPCInfo> FIELD(fromPCInfo);
};

MESSAGE(CM_K7_Req_WhisperList, 900007) { Ptr<_MicroPCInfo> FIELD(toPilotInfo); };

MESSAGE(SM_K7_Req_WhisperList, 900008) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_Whisper_Info>> FIELD(whisperz);
    Ptr<_MicroPCInfo> FIELD(toPilotInfo);
};

MESSAGE(CM_K7_Msg_ChatList, 900011){};

MESSAGE(SM_K7_Msg_ChatList, 900012) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_Chatting_Info>> FIELD(chatz);
};

}
