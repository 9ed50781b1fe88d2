// Messages of the hero's own game: stages, dungeons, bosses, the arena, rankings, the save in the cloud. The battle
// rooms and the service answer and report with them; requests that nothing answers only keep their numbers.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

// Held by Ptr alone, so declarations do; hero_messages.cpp includes further headers before it
// lists the tables.
struct _EventRewardInfo;
struct _MissionPCInfo;
struct _PVPRankPCInfo;
struct _RankPCInfo;
struct _VDL_DungeonPCInfo;
struct _VDL_SaveFileData;

// Stages and their bosses.
MESSAGE(CM_VD_Req_StartBossWave, 415231){}; // once more, after a defeat
// The messages for stages, starting dungeons and bosses, and most notices stand in
// hero_battle_messages.h as well. Keep their numbers and fields equal in both, and include only
// one of the two headers in a source.
MESSAGE(SM_VD_Msg_ReadyBossWave, 415232) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_VD_Req_LocalBattleStageChange, 415233) { int32_t FIELD(nBattleStage); };
MESSAGE(SM_VD_Msg_BattleStageChange, 415236) { // whenever a stage, a dungeon or a fight in the arena begins
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nBattleStage);
};
MESSAGE(SM_VD_Msg_PlayerPositionChange, 415240) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nBattleMapIdx);
    Text FIELD(szPositionName);
};
MESSAGE(SM_VD_Msg_FieldBossStart, 415288) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nBossInfoIdx);
};
MESSAGE(SM_VD_Msg_BattleStageBossClear, 415272) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nClearBattleStage);
    // These are for showing only; adding them to the hero again would pay twice.
    List<Ptr<_EventRewardInfo>> FIELD(rewardz); // already received
};

// Dungeons.
MESSAGE(CM_VD_Req_StartDungeon, 415237) { int32_t FIELD(nDungeonIdx); };
MESSAGE(SM_VD_Req_StartDungeon, 415238) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_VD_Req_DungeonResult, 415253){};
// The request is empty, so everything about the run comes from the sender: what was won, the
// kills, the damage, and which dungeon it was.
MESSAGE(SM_VD_Req_DungeonResult, 415254) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_EventRewardInfo>> FIELDS(rewardz, plusRewardz);
    // The same two counts as in _VDL_DungeonCurrentRecord, spelling included, and 64 bits wide
    // like them.
    int64_t FIELDS(nKillCnt, nTotalAttackDemage);
    int32_t FIELD(nDungeonIdx);
    bool FIELDS(bIsBossDungeon, bIsDragonRaid);
};
MESSAGE(CM_VD_Req_DungeonTopRank, 415255) { int32_t FIELD(nDungeonIdx); };
// Repeats nDungeonIdx from the request, so that an answer can be matched to the dungeon a screen
// shows now.
MESSAGE(SM_VD_Req_DungeonTopRank, 415256) {
    ERRCODE FIELD(nErrCode);
    int64_t FIELD(nMyBestScore);
    int32_t FIELD(nMyRank);
    List<Ptr<_RankPCInfo>> FIELD(rankz);
    int32_t FIELD(nDungeonIdx);
    bool FIELD(bIsBossDungeon);
};

// Bosses that many players fight.
MESSAGE(SM_VD_Msg_BossDungeonOpen, 415242) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nBossDungeonIdx);
};
// Carries the state of a fight that may already be under way: who is there, the damage so far and
// the boss's full health.
MESSAGE(CM_VD_Req_StartBossDungeon, 415243) {
    int32_t FIELD(nBossDungeonIdx);
    List<Ptr<_VDL_DungeonPCInfo>> FIELD(dungeonPCInfoz); // the others who are there
    int32_t FIELD(nWorldBossNpcIdx);
    int64_t FIELDS(nMyAtkDmg, nBossTotalDmg, nBossMaxHp);
};
MESSAGE(SM_VD_Req_StartBossDungeon, 415244) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_VD_Msg_BossDungeonLiveInfo, 415259) {
    int32_t FIELD(nBossIdx);
    // Doesn't say whether this is the sum so far or only what came since the last message; both
    // ends must agree on it.
    int64_t FIELD(nAtkDmg);
};
MESSAGE(SM_VD_Msg_BossDungeonLiveInfo, 415260) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_RankPCInfo>> FIELD(liveRankz);
    // The player's own entry, apart from the list, so it doesn't depend on being among those
    // listed.
    Ptr<_RankPCInfo> FIELD(myRank);
};
MESSAGE(CM_VD_Req_TimeBossRanking, 415245){};
MESSAGE(SM_VD_Req_TimeBossRanking, 415246) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_RankPCInfo>> FIELD(rankPCInfoz);
    // The request has no field for a page, so the sender chooses which one nNowPage is.
    int32_t FIELDS(nMyRanking, nMyRankPoint, nNowPage, nLastPage);
};
// Like 415246 with nMyTotalPower added, but no CM_ message here asks for it.
MESSAGE(SM_VD_Req_DragonRaidRanking, 415262) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_RankPCInfo>> FIELD(rankPCInfoz);
    int32_t FIELDS(nMyRanking, nMyRankPoint);
    int64_t FIELD(nMyTotalPower);
    int32_t FIELDS(nNowPage, nLastPage);
};
MESSAGE(CM_VD_Req_WorldBossState, 415247){};
// Carries only the error code. The boss and its time of return are in _VDL_WorldBossState, not in
// this answer.
MESSAGE(SM_VD_Req_WorldBossState, 415248) { ERRCODE FIELD(nErrCode); };

// The arena.
MESSAGE(CM_VD_Req_PVPRankList, 415401){};
MESSAGE(SM_VD_Req_PVPRankList, 415402) { // whom to fight
    ERRCODE FIELD(nErrCode);
    List<Ptr<_PVPRankPCInfo>> FIELD(rankz);
    int32_t FIELD(nMyRank);
};
MESSAGE(CM_VD_Req_PVPTop10RankList, 415403){};
MESSAGE(SM_VD_Req_PVPTop10RankList, 415404) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_PVPRankPCInfo>> FIELD(rankz);
};
// Takes a whole entry of the type that 415402 lists, not just a rank or an index, so the chosen
// opponent goes along as it was shown.
MESSAGE(CM_VD_Req_StartPVP, 415249) { Ptr<_PVPRankPCInfo> FIELD(rankPCInfo); };
MESSAGE(SM_VD_Req_StartPVP, 415250) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_VD_Req_PVPResult, 415257){};
// The request is empty: the sender of this answer has to know the fight and its outcome.
MESSAGE(SM_VD_Req_PVPResult, 415258) {
    ERRCODE FIELD(nErrCode);
    // Both ranks are sent so that the change can be shown: from 12 to 9 is three places up.
    int32_t FIELDS(nMyRank, nMyBeforeRank);
    List<Ptr<_EventRewardInfo>> FIELD(rewardz);
    // By position, as in _VDL_PVPRecord, whose nMyAtkz and nEnemyAtkz match the two fields named
    // AttackDemage here.
    Dict<ITEM_EQUIPPOS, int32_t> FIELDS(nMyAttackDemagez, nMyHealz, nEnemyAttackDemagez, nEnemyHealz);
    Ptr<_MissionPCInfo> FIELDS(enemyMissionPCInfo, myMissionPCInfo);
    bool FIELD(bIsWin);
};
MESSAGE(CM_VD_Req_ClosePVP, 415251){}; // leaves dungeons and bosses too
MESSAGE(SM_VD_Req_ClosePVP, 415252) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_VD_Req_PVPTimerReward, 415411){};
// Not what a claim is answered with: see 415282 and 415284 below. Code that waits for the answer
// to a claim has to listen for those.
MESSAGE(SM_VD_Req_PVPTimerReward, 415412) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_EventRewardInfo>> FIELD(rewardz);
};
MESSAGE(CM_VD_Req_PVPDailyReward, 415413){};
MESSAGE(SM_VD_Req_PVPDailyReward, 415414) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_EventRewardInfo>> FIELD(rewardz);
};
MESSAGE(CM_VD_Req_PVPMissionReward, 415415){};
MESSAGE(SM_VD_Req_PVPMissionReward, 415416) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_EventRewardInfo>> FIELD(rewardz);
};
MESSAGE(SM_VD_Req_PVPDailyRewardRecv, 415282) { ERRCODE FIELD(nErrCode); }; // what claims are answered with
// Lists its rewards, while the daily one above has an error code and nothing else.
MESSAGE(SM_VD_Req_PVPTimeRewardRecv, 415284) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_EventRewardInfo>> FIELD(rewardz);
};

MESSAGE(CM_VD_Req_Ranking, 415501){};
// The request names neither a ranking nor a page, so nRankingType and nPage are what tells the
// receiver which list this is.
MESSAGE(SM_VD_Req_Ranking, 415502) {
    ERRCODE FIELD(nErrCode);
    VDL_RANKING_TYPE FIELD(nRankingType);
    List<Ptr<_RankPCInfo>> FIELD(rankingz);
    int32_t FIELDS(nPage, nMyRank);
    int64_t FIELD(nMyPoint);
};

// The save in the cloud.
MESSAGE(CM_VD_Req_SaveUserDataToServer, 491001) {
    Text FIELDS(strAppName, strChannelName);
    // The key is spelled out, though it equals the field's name, because record::Secret comes
    // after it as the third argument. Keep the mark if the field is renamed.
    Text FIELD(strLoginKey, "strLoginKey", record::Secret);
};
// Answers with the save itself and not just with success, so the receiver has the data that the
// answer is about.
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
// The same fields as 415... no, as 491004, under a number of its own, so that loading during login
// can be handled apart from loading later.
MESSAGE(SM_VD_Req_LoadUserDataInLoginStep, 491006) {
    ERRCODE FIELD(nErrCode);
    Ptr<_VDL_SaveFileData> FIELD(saveFileData);
};

// Notices to the player.
MESSAGE(CM_VD_Msg_LevelUp, 415273){};
MESSAGE(SM_VD_Msg_LevelUp, 415274) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nLevel);
};
MESSAGE(CM_VD_Msg_SkillSlotOpen, 415275){};
// nSlotPos is an ITEM_EQUIPPOS, the same type by which the arena's damage is kept.
MESSAGE(SM_VD_Msg_SkillSlotOpen, 415276) {
    ERRCODE FIELD(nErrCode);
    ITEM_EQUIPPOS FIELD(nSlotPos);
};
MESSAGE(SM_VD_Msg_SytemOpenNoti, 415280) { // this stage has opened a part of the game
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nBattleStage);
};
MESSAGE(SM_VD_Msg_MercenaryOpen, 415286) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_VD_Msg_PotionUse, 415277){};
MESSAGE(SM_VD_Msg_PotionUse, 415278) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_VD_Req_MovieAdCashReward, 415293){};
// Gives a plain amount and no list of _EventRewardInfo, so it can only pay in one kind.
MESSAGE(SM_VD_Req_MovieAdCashReward, 415294) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nRewardCash);
};
MESSAGE(SM_VD_Msg_ScrollNotice, 415290) {
    ERRCODE FIELD(nErrCode);
    Text FIELD(szNotice);
};
MESSAGE(SM_VD_Msg_RegularHourAlarm, 415292) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nHour);
};
}
