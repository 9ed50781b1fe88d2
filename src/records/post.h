// The post box.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

struct _EventRewardInfo;
struct _List_ItemBase;
struct _PostBoxInfo;
struct _PostMemoData;

RECORD(_PostBoxInfo) {
    int64_t FIELD(nPostIdx);
    POST_TYPE FIELD(nPostType);
    int32_t FIELD(nTitleIdx);
    Text FIELD(szTitleMsg);
    List<int64_t> FIELD(nDBIdxz);
    int64_t FIELDS(nValue, nExpireUnixTime);
    int32_t FIELD(nState);
    int64_t FIELD(nFromPilotIdx);
    Text FIELDS(szFromNickName, szMemo);
    int64_t FIELD(nRecvUnixTime);
    List<Ptr<_EventRewardInfo>> FIELD(rewardItemz);
    Ptr<_PostMemoData> FIELD(postMemoData);
};

RECORD(_PostMemoData) {
    int32_t FIELD(nPostMemoIdx);
    List<Text> FIELD(memoParamz);
};

RECORD(_BasePostBox) {
    int64_t FIELDS(nPostDBIdx, nPilotIdx, nFromPilotIdx);
    Text FIELD(szTitle);
    int32_t FIELDS(nTitleStringIdx, nRecvUnixTime, nExpireDay);
};

RECORD(_PostBoxItemInfo, _BasePostBox) { Ptr<_List_ItemBase> FIELD(itemList); };

MESSAGE(CM_K7_Req_PostBox, 412001){};

MESSAGE(SM_K7_Req_PostBox, 412002) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_PostBoxInfo>> FIELD(listPostBox);
};

MESSAGE(CM_K7_Req_PostBoxOpen, 412003) { int64_t FIELD(nPostIdx); };

MESSAGE(SM_K7_Req_PostBoxOpen, 412004) {
    ERRCODE FIELD(nErrCode);
    Ptr<_PostBoxInfo> FIELD(postBox);
};

MESSAGE(CM_K7_Req_PostBoxAllOpen, 412005){};

MESSAGE(SM_K7_Req_PostBoxAllOpen, 412006) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_PostBoxInfo>> FIELDS(listOpenedPostBox, listPostBox);
};

MESSAGE(CM_K7_Req_PostBoxDrop, 412007) { int64_t FIELD(nPostIdx); };

MESSAGE(SM_K7_Req_PostBoxDrop, 412008) {
    ERRCODE FIELD(nErrCode);
    int64_t FIELD(nPostIdx);
};

RECORD(_PostBoxFollowerNoti, _BasePostBox) { Text FIELD(szFollowerNickName); };

}
