// Notices to the player, guides, and the older game's rankings.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

struct _MicroPCInfo;
struct _TotalRankPCInfo;

// What the service and the battle rooms have to say once: maintenance, an old version, an offer ...
MESSAGE(SM_K7_Msg_SimpleNoti, 980002) {
    SIMPLENOTI FIELD(nNotiCode);
    Text FIELD(szSubValue);
};

// The rest belongs to the older game.

MESSAGE(CM_K7_Req_NotiCheck, 910001){}; // what to mark with a red dot
MESSAGE(SM_K7_Req_NotiCheck, 910002) {
    ERRCODE FIELD(nErrCode);
    bool FIELD(bHeadquarter);
    Dict<int32_t, bool> FIELD(dicNotiQuestz); // by QUEST_RECVPOS
    bool FIELD(bFleetWarRequest);
};
MESSAGE(SM_K7_Msg_UserGachaNoti, 980004) {
    Text FIELD(szNickName);
    int64_t FIELD(nPilotIdx);
    int32_t FIELDS(nItemType, nInfoIdx);
};
MESSAGE(SM_K7_Msg_RankerConnect, 980006) {
    Ptr<_MicroPCInfo> FIELD(pcinfo);
    int32_t FIELD(nRank);
    RANKING_TAB FIELD(nRankTab);
};

MESSAGE(SM_K7_Msg_UIGuide, 980012) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nUIGuideIdx);
    bool FIELD(bIsSubGuide);
};
MESSAGE(CM_K7_Req_UIGuideViewSet, 980013) { int32_t FIELD(nUIGuideIdx); };
MESSAGE(CM_K7_Req_UIGuideViewSync, 980014){};
MESSAGE(SM_K7_Req_UIGuideViewSync, 980015) {
    ERRCODE FIELD(nErrCode);
    List<int32_t> FIELD(viewIdxz);
};

MESSAGE(CM_K7_Req_TotalRanking, 830101) {
    RANKING_TAB FIELD(nRankingTab);
    int32_t FIELD(nPage);
};
MESSAGE(SM_K7_Req_TotalRanking, 830102) {
    ERRCODE FIELD(nErrCode);
    RANKING_TAB FIELD(nRankingTab);
    List<Ptr<_TotalRankPCInfo>> FIELD(rankPCInfoz);
    int32_t FIELDS(nMyRanking, nPage, nLastPage);
};
}
