// The post box: mails that carry rewards, and the messages about them.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

struct _EventRewardInfo;
struct _List_ItemBase;

// A mail's text: a row of the string table, and what fills its {0}, {1} ...
RECORD(_PostMemoData) {
    int32_t FIELD(nPostMemoIdx);
    List<Text> FIELD(memoParamz);
};

RECORD(_PostBoxInfo) {
    int64_t FIELD(nPostIdx);
    POST_TYPE FIELD(nPostType);
    int32_t FIELD(nTitleIdx);       // from 1 on: the title is this row of the string table
    Text FIELD(szTitleMsg);         // ... in the current language, made before mails are shown; so is szMemo
    List<int64_t> FIELD(nDBIdxz);   // the items of older mails
    int64_t FIELD(nValue);          // the amount of older mails
    int64_t FIELD(nExpireUnixTime); // 0: never
    POST_STATE FIELD(nState);
    int64_t FIELD(nFromPilotIdx);
    Text FIELDS(szFromNickName, szMemo);
    int64_t FIELD(nRecvUnixTime);
    List<Ptr<_EventRewardInfo>> FIELD(rewardItemz);
    Ptr<_PostMemoData> FIELD(postMemoData);

    static constexpr int64_t kFirstOwn = 100'000'000'000'000'000; // servers number theirs from below
    bool isFromServer() const { return nPostIdx < kFirstOwn; }
    bool isNew() const { return nState == POST_STATE::RECV; }
    bool isUnlimitPost() const { return nExpireUnixTime == 0; }
    void SetDBIdxz(std::string_view szTheIdxz); // from a text like "12,34"
    Text GetDBIdxString() const;                // null without items
};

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
    List<Ptr<_PostBoxInfo>> FIELDS(listOpenedPostBox, listPostBox); // just opened; all that are left
};
MESSAGE(CM_K7_Req_PostBoxDrop, 412007) { int64_t FIELD(nPostIdx); };
MESSAGE(SM_K7_Req_PostBoxDrop, 412008) {
    ERRCODE FIELD(nErrCode);
    int64_t FIELD(nPostIdx);
};

// Mails of the older game.
RECORD(_BasePostBox) {
    int64_t FIELDS(nPostDBIdx, nPilotIdx, nFromPilotIdx);
    Text FIELD(szTitle);
    int32_t FIELDS(nTitleStringIdx, nRecvUnixTime, nExpireDay);
};
RECORD(_PostBoxItemInfo, _BasePostBox) { Ptr<_List_ItemBase> FIELD(itemList); };
RECORD(_PostBoxFollowerNoti, _BasePostBox) { Text FIELD(szFollowerNickName); };
}
