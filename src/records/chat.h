// Chat, and whispers between two players.
#pragma once
#include "core/enums.h"
#include "core/message.h"
#include "pilot.h"

namespace _Preset {

RECORD(_Chatting_Info) {
    Ptr<_MicroPCInfo> FIELD(fromPCinfo);
    Text FIELD(szChat);
    CHAT_TYPE FIELD(nChatType);
    int32_t FIELD(nRegTimeEpoch);

    // An entry without a sender gives an empty name rather than a null access.
    Text szNickName() const { return fromPCinfo ? fromPCinfo->szNickName : Text(); }
};

// Both ends are pilot indexes without names; SM_K7_Req_Whisper carries the sender's record beside
// it, which has the name.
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
    // Keeps one position unused: counting nErrCode as 0 and pcinfo as 1, nChatType is 3 and szChat
    // is 4. Without the gap both would move down by one for a reader that goes by position.
    GAP(1);
    CHAT_TYPE FIELD(nChatType);
    Text FIELD(szChat);

    // These three read through pcinfo and fall back to 0 or an empty text, so a 0 can also mean
    // that there is no sender record.
    int64_t nPilotIdx() const { return pcinfo ? pcinfo->nPilotIdx : 0; }
    Text szNickName() const { return pcinfo ? pcinfo->szNickName : Text(); }
    int32_t nLevel() const { return pcinfo ? pcinfo->nLevel : 0; }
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
