// Messages about events. The service answers the list; the rest belongs to the older game.
#pragma once
#include "core/enums.h"
#include "core/message.h"
#include "events.h"

namespace _Preset {

// Requests (CM_) have odd numbers and the server's messages (SM_) even ones, so an answer usually
// takes the number after its request: 820001 and 820002.
MESSAGE(CM_K7_Req_EventList, 820001){};
MESSAGE(SM_K7_Req_EventList, 820002) {
    ERRCODE FIELD(nErrCode);
    // The values are held as _EventInfoBase, so cases_ in events.cpp picks the class by its name.
    // A kind outside its list arrives with nothing but commonInfo.
    Dict<int64_t, Ptr<_EventInfoBase>> FIELD(eventz);
};
MESSAGE(CM_K7_Req_SaleEventList, 820003){};
MESSAGE(SM_K7_Req_SaleEventList, 820004) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_EventSale>> FIELD(saleEvnetz);
    Dict<int32_t, int32_t> FIELD(nGachaFailCntz); // by shop list
};
MESSAGE(CM_K7_Req_AttendEventReward, 820011) { int64_t FIELDS(nEventIdx, nLocalTimeEpoch); };
MESSAGE(SM_K7_Req_AttendEventReward, 820012) {
    ERRCODE FIELD(nErrCode);
    int64_t FIELD(nEventIdx);
    int32_t FIELD(nStep);
};
MESSAGE(CM_K7_Req_ExchangeEventReward, 820021) {
    int64_t FIELD(nEventIdx);
    int32_t FIELD(nRewardIdx);
};
MESSAGE(SM_K7_Req_ExchangeEventReward, 820022) {
    ERRCODE FIELD(nErrCode);
    int64_t FIELD(nEventIdx);
    int32_t FIELD(nRewardIdx);
};
MESSAGE(CM_K7_Req_StayConnectReward, 820031) { int32_t FIELD(nRewardInfoIdx); };
// Answers 820031 although its name says Msg and not Req, so look for the pair by number.
MESSAGE(SM_K7_Msg_StayConnectReward, 820032) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nRewardInfoIdx);
    POST_TYPE FIELD(nRewardType);
    int32_t FIELDS(nInfoIdx, nCnt);
};
MESSAGE(CM_K7_Req_LinkShareReward, 820037){};
MESSAGE(SM_K7_Req_LinkShareReward, 820038) { ERRCODE FIELD(nErrCode); };
// This and the next have no SM_ partner here.
MESSAGE(CM_K7_Req_ReviewConfirm, 980021){};
MESSAGE(CM_K7_Req_EventPopupDailyClose, 980023) { int32_t FIELD(nYYMMDD); };
}
