// Other players' profiles and statistics, and the player's headquarters, all of the older game.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

// Covers two things: the player's headquarters with its rewards, and looking up another player by
// nPilotIdx. Each request is followed by its answer, numbered one higher and starting with
// nErrCode. The records below are used only through Ptr, so they needn't be complete here.
struct _List_ItemBase;
struct _PCSimpleInfo;
struct _Record_PilotBattle;

RECORD(_HeadquartersReward) {
    int64_t FIELDS(nDBIdx, nGhem);
    // nIsRecv is a number, not a bool.
    int32_t FIELDS(nItemInfoIdx, nIsRecv);
    int64_t FIELD(nRecvUnixTime);
};
MESSAGE(CM_K7_Req_HeadquartersRewardList, 800001){};
MESSAGE(SM_K7_Req_HeadquartersRewardList, 800002) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_HeadquartersReward>> FIELD(listRewardItemz);
    int64_t FIELD(nRewardGhem);
};
MESSAGE(CM_K7_Req_HeadquartersUpgrade, 800003) { int32_t FIELD(nUpgrade); };
MESSAGE(SM_K7_Req_HeadquartersUpgrade, 800004) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_K7_Req_HeadquartersRewardRecv, 800005){};
MESSAGE(SM_K7_Req_HeadquartersRewardRecv, 800006) {
    ERRCODE FIELD(nErrCode);
    // What was handed out, as items; the list answer above describes the rewards as
    // _HeadquartersReward instead.
    Ptr<_List_ItemBase> FIELD(listRewardItemz);
    int64_t FIELD(nRewardGhem);
};

MESSAGE(CM_K7_Req_UserSimpleInfo, 811101) { int64_t FIELD(nPilotIdx); };
MESSAGE(SM_K7_Req_UserSimpleInfo, 811102) {
    ERRCODE FIELD(nErrCode);
    Ptr<_PCSimpleInfo> FIELD(simplePCInfo);
};
MESSAGE(CM_K7_Req_UserWarRecord, 811111) { int64_t FIELD(nPilotIdx); };
MESSAGE(SM_K7_Req_UserWarRecord, 811112) {
    ERRCODE FIELD(nErrCode);
    // Repeated from the request, because the record is a separate pointer and the answer should
    // name its player even without it.
    int64_t FIELD(nPilotIdx);
    Ptr<_Record_PilotBattle> FIELD(battleRecord);
};
}
