// What a save keeps of dungeons, quests, the arena and other content.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

struct _EventRewardInfo;
struct _MissionPCInfo;
struct _PostBoxInfo;
struct _VDL_QuestInfo;

RECORD(_VDL_DungeonPlayData) {
    int32_t FIELDS(nDungeonIdx, nRemainTicket);
    int64_t FIELDS(nLastChargeEpoch, nBastScore, nLastPlayEpoch, nLastBuyTicketEpoch);
    int32_t FIELDS(nBuyTicketCnt, nBestKill);
};

RECORD(_VDL_Record) {
    int64_t FIELDS(nUseGhem, nUseCash, nTotalGhem, nTotalCash, nCashChargeCnt, nForgingCnt, nDisassembleCnt);
    int64_t FIELDS(nEquipSlotUpgradeCnt, nEquipSlotBuildupCnt, nFastChallengeCnt, nMercenaryGachaCnt);
    int32_t FIELD(nIAPBuyCnt);
};

RECORD(_VDL_BattleRecord) {
    int64_t FIELDS(nKillMonster, nKillBoss, nPVPWin, nPVPLose, nDungeonPlay, nBossDungeonPlay);
};

RECORD(_VDL_DailyQuest) {
    int32_t FIELD(nDayOfYear);
    List<Ptr<_VDL_QuestInfo>> FIELD(questz);
    int32_t FIELD(nAchievePoint);
    List<bool> FIELD(bAchieveRewardRecvz);
};

RECORD(_VDL_QuestInfo) {
    int32_t FIELD(nQuestIdx);
    VDL_QUEST_TYPE FIELD(nQuestType);
    int32_t FIELDS(nDoCnt, nMaxCnt);
    QUEST_STATE FIELD(nQuestState);
};

RECORD(_VDL_SevenDayChallengeState) { Dict<int32_t, bool> FIELD(rewardStatez); };

RECORD(_VDL_TimeRewardSaveData) {
    int32_t FIELD(nDayOfYear);
    int64_t FIELD(nLastRecvEpoch);
    int32_t FIELD(nLastRecvIdx);
};

RECORD(_VDL_BattleStageRewardSaveData) { Dict<int32_t, bool> FIELD(receivedStagez); };

RECORD(_VDL_PVPSaveData) {
    int32_t FIELDS(nDayOfYear, nTicketRemainCnt, nTicketBuyCnt);
    bool FIELD(bIsDailyRewardRecv);
    int32_t FIELDS(nTimeRewardRecvHHMM, nAttackBuffLevel, nAttackBuffYYMMDD, nPVPMissionInfoIdx);
    int32_t FIELD(nPVPMissionDoneCnt);
    int64_t FIELD(nFreeTicketLastChargeEpoch);
};

RECORD(_VDL_NotiFlagData) {
    bool FIELDS(bIsMercenarySlotBuy, bIsVIPNoti, bIsRecommendIAPBuy, bIsFirstChargeReward, bIsRecommendIAPBuy2);
    int32_t FIELD(nRecommendIAPBuyStep);
};

RECORD(_VDL_PostBoxSaveData) { List<Ptr<_PostBoxInfo>> FIELD(postDataz); };

RECORD(_VDL_PVPRecord) {
    Dict<ITEM_EQUIPPOS, int32_t> FIELDS(nMyAtkz, nMyHealz, nEnemyAtkz, nEnemyHealz);
    Ptr<_MissionPCInfo> FIELD(enemyPCInfo);
};

RECORD(_VDL_DungeonCurrentRecord) {
    int64_t FIELDS(nKillCnt, nTotalAttackDemage);
    List<Ptr<_EventRewardInfo>> FIELD(rewardz);
    int32_t FIELDS(nAttackBuffLevel, nStage);
};

RECORD(_VDL_DungeonPCInfo) {
    Ptr<_MissionPCInfo> FIELD(missionPCInfo);
    int64_t FIELD(nAtkDmg);
};

RECORD(_VDL_WorldBossState) {
    int32_t FIELD(nWorldBossIdx);
    int64_t FIELD(nRespawnEpoch);
};

}
