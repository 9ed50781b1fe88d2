// Messages of the hero's battles.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

// Held by Ptr alone, so declarations do. The source with the tables includes hero_content.h, where
// _VDL_DungeonPCInfo is defined.
struct _EventRewardInfo;
struct _RankPCInfo;
struct _VDL_DungeonPCInfo;

// This message and the others below also stand in hero_messages.h, with the same numbers and
// fields. Change both places together, and include only one of the two headers in a source, since
// a type can't be defined twice there.
MESSAGE(CM_VD_Req_StartBossWave, 415231){};

MESSAGE(SM_VD_Msg_ReadyBossWave, 415232) { ERRCODE FIELD(nErrCode); };

MESSAGE(CM_VD_Req_LocalBattleStageChange, 415233) { int32_t FIELD(nBattleStage); };

// Its number doesn't follow that of the request above: 415233 asks, and 415236 tells of the stage.
MESSAGE(SM_VD_Msg_BattleStageChange, 415236) {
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
    List<Ptr<_EventRewardInfo>> FIELD(rewardz);
};

MESSAGE(CM_VD_Req_StartDungeon, 415237) { int32_t FIELD(nDungeonIdx); };

MESSAGE(SM_VD_Req_StartDungeon, 415238) { ERRCODE FIELD(nErrCode); };

MESSAGE(SM_VD_Msg_BossDungeonOpen, 415242) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nBossDungeonIdx);
};

MESSAGE(CM_VD_Req_StartBossDungeon, 415243) {
    int32_t FIELD(nBossDungeonIdx);
    List<Ptr<_VDL_DungeonPCInfo>> FIELD(dungeonPCInfoz);
    int32_t FIELD(nWorldBossNpcIdx);
    // Damage and health have 64 bits, as a sum over many players can pass 2,147,483,647, the most
    // that int32_t holds.
    int64_t FIELDS(nMyAtkDmg, nBossTotalDmg, nBossMaxHp);
};

MESSAGE(SM_VD_Req_StartBossDungeon, 415244) { ERRCODE FIELD(nErrCode); };

MESSAGE(CM_VD_Req_ClosePVP, 415251){};

MESSAGE(SM_VD_Req_ClosePVP, 415252) { ERRCODE FIELD(nErrCode); };

MESSAGE(CM_VD_Msg_BossDungeonLiveInfo, 415259) {
    int32_t FIELD(nBossIdx);
    int64_t FIELD(nAtkDmg);
};

MESSAGE(SM_VD_Msg_BossDungeonLiveInfo, 415260) {
    ERRCODE FIELD(nErrCode);
    List<Ptr<_RankPCInfo>> FIELD(liveRankz);
    // Separate from the list, so the player's own place can be shown even if liveRankz doesn't
    // reach down to it.
    Ptr<_RankPCInfo> FIELD(myRank);
};

MESSAGE(CM_VD_Msg_LevelUp, 415273){};

MESSAGE(SM_VD_Msg_LevelUp, 415274) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nLevel);
};

MESSAGE(CM_VD_Msg_SkillSlotOpen, 415275){};

MESSAGE(SM_VD_Msg_SkillSlotOpen, 415276) {
    ERRCODE FIELD(nErrCode);
    ITEM_EQUIPPOS FIELD(nSlotPos);
};

MESSAGE(CM_VD_Msg_PotionUse, 415277){};

MESSAGE(SM_VD_Msg_PotionUse, 415278) { ERRCODE FIELD(nErrCode); };

// The spelling "Sytem" is part of the name wherever the message is used, the tables included.
MESSAGE(SM_VD_Msg_SytemOpenNoti, 415280) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nBattleStage);
};

MESSAGE(SM_VD_Msg_MercenaryOpen, 415286) { ERRCODE FIELD(nErrCode); };

MESSAGE(SM_VD_Msg_ScrollNotice, 415290) {
    ERRCODE FIELD(nErrCode);
    Text FIELD(szNotice);
};

MESSAGE(SM_VD_Msg_RegularHourAlarm, 415292) {
    ERRCODE FIELD(nErrCode);
    int32_t FIELD(nHour);
};

}
