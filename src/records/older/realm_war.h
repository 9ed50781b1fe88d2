// The realm war of the older game: two sides fight for the places of a map.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

struct _MissionRoomInfo;
struct _PCSimpleInfo;
struct _PilotMonthlyData;
struct _RankPCInfo;

// A place.
RECORD(_RVRNode) {
    int32_t FIELD(nIdx);
    RVR_STATE FIELD(nState);
    NATION FIELD(nOwnerNation);
    int64_t FIELD(nSafeEndTime); // can't be attacked until then
};

// What the places of a side give to its players, as fractions.
RECORD(_RVRBonusStat) { float FIELDS(fPlusAttack, fPlusDefence, fPlusExp, fPlusGhem, fShopSale); };

RECORD(_RVRScore) { int32_t FIELDS(nKillCnt, nDeathCnt); };
MESSAGE(CM_K7_Req_RVRNodeList, 416001) {
    int64_t FIELD(nBaseUpdateTime);
    bool FIELD(bIsView);

    std::string ToString() const;
};
MESSAGE(SM_K7_Req_RVRNodeList, 416002) {
    ERRCODE FIELD(nErrCode);
    int64_t FIELD(nBaseUpdateTime);
    List<Ptr<_RVRNode>> FIELD(rvrNodeList);
    Ptr<_RVRBonusStat> FIELD(rvrBonusStat);
    Ptr<_PilotMonthlyData> FIELD(pilotMonthlyData);
    int32_t FIELD(nMyRvRRank);
    int64_t FIELD(nMyRvRRankPoint);
    List<Ptr<_RankPCInfo>> FIELDS(rvrAxisRankPCInfoz, rvrAlliRankPCInfoz);
    int32_t FIELD(nTaxYYMM);
    int64_t FIELD(nTax);

    std::string ToString() const; // a line for each place: "> 3 : ALLI, WAR"
};
MESSAGE(CM_K7_Req_RVREnter, 416003) {
    Text FIELD(szClassfiedIdx);
    int32_t FIELD(nNodeIdx);
};
MESSAGE(SM_K7_Req_RVREnter, 416004) {
    ERRCODE FIELD(nErrCode);
    Ptr<_MissionRoomInfo> FIELD(MissionRoomInfo);
};
MESSAGE(SM_K7_Msg_RVRNodeRefresh, 416006) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_RVRNode>> FIELD(listRVRNodeInfo);
    int64_t FIELD(nBaseUpdateTime);
};
MESSAGE(CM_K7_Req_RVRNodeBattleInfo, 416007) { int32_t FIELD(nNodeIdx); };
MESSAGE(SM_K7_Req_RVRNodeBattleInfo, 416008) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nNodeIdx);
    List<Ptr<_PCSimpleInfo>> FIELD(listMissionPCInfo);
};
MESSAGE(SM_K7_Msg_RVRNoti, 416099) { List<Ptr<_RVRNode>> FIELD(listRVRNodeInfo); };
}
