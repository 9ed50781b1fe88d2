/*
 * Enters the messages of the arena, dungeon results, rankings, advertisement rewards and the cloud
 * save in RECORD_TABLES. The stage, boss and notice messages that hero_messages.h also declares
 * have their entries in hero_battle_messages.cpp. A message belongs in just one of the two
 * sources.
 */
#include "hero_messages.h"
#include "battle_participants.h"
#include "core/record_tables.h"
#include "events.h"
#include "pilot.h"
#include "save.h"

namespace _Preset {

RECORD_TABLES(CM_VD_Req_StartPVP, SM_VD_Req_StartPVP, CM_VD_Req_PVPResult, SM_VD_Req_PVPResult);
RECORD_TABLES(CM_VD_Req_PVPRankList, SM_VD_Req_PVPRankList, CM_VD_Req_PVPTop10RankList, SM_VD_Req_PVPTop10RankList);
RECORD_TABLES(CM_VD_Req_PVPTimerReward, SM_VD_Req_PVPTimerReward, CM_VD_Req_PVPDailyReward, SM_VD_Req_PVPDailyReward);
RECORD_TABLES(SM_VD_Req_PVPDailyRewardRecv, SM_VD_Req_PVPTimeRewardRecv, CM_VD_Req_PVPMissionReward);
RECORD_TABLES(SM_VD_Req_PVPMissionReward, CM_VD_Req_DungeonResult, SM_VD_Req_DungeonResult, CM_VD_Req_DungeonTopRank);
RECORD_TABLES(SM_VD_Req_DungeonTopRank, CM_VD_Req_TimeBossRanking, SM_VD_Req_TimeBossRanking);
// SM_VD_Req_DragonRaidRanking stands without a CM_ message of its name, so a missing partner here
// is no slip.
RECORD_TABLES(SM_VD_Req_DragonRaidRanking, CM_VD_Req_WorldBossState, SM_VD_Req_WorldBossState, CM_VD_Req_Ranking);
RECORD_TABLES(SM_VD_Req_Ranking, CM_VD_Req_MovieAdCashReward, SM_VD_Req_MovieAdCashReward);
RECORD_TABLES(CM_VD_Req_SaveUserDataToServer, SM_VD_Req_SaveUserDataToServer, CM_VD_Req_LoadUserData);
RECORD_TABLES(SM_VD_Req_LoadUserData, CM_VD_Req_LoadUserDataInLoginStep, SM_VD_Req_LoadUserDataInLoginStep);

}
