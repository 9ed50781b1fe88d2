// Messages of the arena, rankings and cloud saves.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

struct _EventRewardInfo;
struct _MissionPCInfo;
struct _PVPRankPCInfo;
struct _RankPCInfo;
struct _VDL_SaveFileData;

MESSAGE(CM_VD_Req_StartPVP, 415249) { Ptr<_PVPRankPCInfo> FIELD(rankPCInfo); };

MESSAGE(SM_VD_Req_StartPVP, 415250) { ERRCODE FIELD(nErrCode); };

MESSAGE(CM_VD_Req_PVPResult, 415257){};

MESSAGE(SM_VD_Req_PVPResult, 415258) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELDS(nMyRank, nMyBeforeRank);
    List<Ptr<_EventRewardInfo>> FIELD(rewardz);
    Dict<ITEM_EQUIPPOS, int32_t> FIELDS(nMyAttackDemagez, nMyHealz, nEnemyAttackDemagez, nEnemyHealz);
    Ptr<_MissionPCInfo> FIELDS(enemyMissionPCInfo, myMissionPCInfo);
    bool FIELD(bIsWin);
};

MESSAGE(CM_VD_Req_PVPRankList, 415401){};

MESSAGE(SM_VD_Req_PVPRankList, 415402) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_PVPRankPCInfo>> FIELD(rankz);
    int32_t FIELD(nMyRank);
};

MESSAGE(CM_VD_Req_PVPTop10RankList, 415403){};

MESSAGE(SM_VD_Req_PVPTop10RankList, 415404) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_PVPRankPCInfo>> FIELD(rankz);
};

MESSAGE(CM_VD_Req_PVPTimerReward, 415411){};

MESSAGE(SM_VD_Req_PVPTimerReward, 415412) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_EventRewardInfo>> FIELD(rewardz);
};

MESSAGE(CM_VD_Req_PVPDailyReward, 415413){};

MESSAGE(SM_VD_Req_PVPDailyReward, 415414) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_EventRewardInfo>> FIELD(rewardz);
};

MESSAGE(SM_VD_Req_PVPDailyRewardRecv, 415282) { ERRCODE FIELD(nErrCode); };

MESSAGE(SM_VD_Req_PVPTimeRewardRecv, 415284) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_EventRewardInfo>> FIELD(rewardz);
};

MESSAGE(CM_VD_Req_PVPMissionReward, 415415){};

MESSAGE(SM_VD_Req_PVPMissionReward, 415416) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_EventRewardInfo>> FIELD(rewardz);
};

MESSAGE(CM_VD_Req_DungeonResult, 415253){};

MESSAGE(SM_VD_Req_DungeonResult, 415254) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_EventRewardInfo>> FIELDS(rewardz, plusRewardz);
    int64_t FIELDS(nKillCnt, nTotalAttackDemage);
    int32_t FIELD(nDungeonIdx);
    bool FIELDS(bIsBossDungeon, bIsDragonRaid);
};

MESSAGE(CM_VD_Req_DungeonTopRank, 415255) { int32_t FIELD(nDungeonIdx); };

MESSAGE(SM_VD_Req_DungeonTopRank, 415256) {
    ERRCODE FIELD(nErrCode);
    int64_t FIELD(nMyBestScore);
    int32_t FIELD(nMyRank);
    List<Ptr<_RankPCInfo>> FIELD(rankz);
    int32_t FIELD(nDungeonIdx);
    bool FIELD(bIsBossDungeon);
};

MESSAGE(CM_VD_Req_TimeBossRanking, 415245){};

MESSAGE(SM_VD_Req_TimeBossRanking, 415246) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_RankPCInfo>> FIELD(rankPCInfoz);
    int32_t FIELDS(nMyRanking, nMyRankPoint, nNowPage, nLastPage);
};

MESSAGE(SM_VD_Req_DragonRaidRanking, 415262) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_RankPCInfo>> FIELD(rankPCInfoz);
    int32_t FIELDS(nMyRanking, nMyRankPoint);
    int64_t FIELD(nMyTotalPower);
    int32_t FIELDS(nNowPage, nLastPage);
};

MESSAGE(CM_VD_Req_WorldBossState, 415247){};

MESSAGE(SM_VD_Req_WorldBossState, 415248) { ERRCODE FIELD(nErrCode); };

MESSAGE(CM_VD_Req_Ranking, 415501){};

MESSAGE(SM_VD_Req_Ranking, 415502) {
    ERRCODE FIELD(nErrCode);
    VDL_RANKING_TYPE FIELD(nRankingType);
    List<Ptr<_RankPCInfo>> FIELD(rankingz);
    int32_t FIELDS(nPage, nMyRank);
    int64_t FIELD(nMyPoint);
};

MESSAGE(CM_VD_Req_MovieAdCashReward, 415293){};

MESSAGE(SM_VD_Req_MovieAdCashReward, 415294) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nRewardCash);
};

MESSAGE(CM_VD_Req_SaveUserDataToServer, 491001) { Text FIELDS(strAppName, strChannelName, strLoginKey); };

MESSAGE(SM_VD_Req_SaveUserDataToServer, 491002) {
    ERRCODE FIELD(nErrCode);
    Ptr<_VDL_SaveFileData> FIELD(saveFileData);
    bool FIELD(bIsAutoSave);
};

MESSAGE(CM_VD_Req_LoadUserData, 491003){};

MESSAGE(SM_VD_Req_LoadUserData, 491004) {
    ERRCODE FIELD(nErrCode);
    Ptr<_VDL_SaveFileData> FIELD(saveFileData);
};

MESSAGE(CM_VD_Req_LoadUserDataInLoginStep, 491005){};

MESSAGE(SM_VD_Req_LoadUserDataInLoginStep, 491006) {
    ERRCODE FIELD(nErrCode);
    Ptr<_VDL_SaveFileData> FIELD(saveFileData);
};

}
