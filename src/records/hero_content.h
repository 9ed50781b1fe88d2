// What a save keeps of each content: dungeons, quests, rewards, the arena, potions, the forge. Times named "Epoch" are
// the server's, in seconds since 1970; what starts anew each day notes the day of the year it belongs to.
#pragma once
#include "core/enums.h"
#include "core/record.h"

namespace _Preset {

struct _EventRewardInfo;
struct _MissionPCInfo;
struct _PostBoxInfo;

// A dungeon or a boss, and the tickets for it.
RECORD(_VDL_DungeonPlayData) {
    int32_t FIELDS(nDungeonIdx, nRemainTicket);
    int64_t FIELD(nLastChargeEpoch); // 0 while the tickets are full
    int64_t FIELDS(nBastScore, nLastPlayEpoch, nLastBuyTicketEpoch);
    int32_t FIELD(nBuyTicketCnt); // on that day
    int32_t FIELD(nBestKill);
};

// What the hero has done in all its life. Quests count some of it.
RECORD(_VDL_Record) {
    int64_t FIELDS(nUseGhem, nUseCash, nTotalGhem, nTotalCash, nCashChargeCnt, nForgingCnt, nDisassembleCnt);
    int64_t FIELDS(nEquipSlotUpgradeCnt, nEquipSlotBuildupCnt, nFastChallengeCnt, nMercenaryGachaCnt);
    int32_t FIELD(nIAPBuyCnt);
};
RECORD(_VDL_BattleRecord) {
    int64_t FIELDS(nKillMonster, nKillBoss, nPVPWin, nPVPLose, nDungeonPlay, nBossDungeonPlay);
};

RECORD(_VDL_QuestInfo) {
    int32_t FIELD(nQuestIdx);
    VDL_QUEST_TYPE FIELD(nQuestType);
    int32_t FIELDS(nDoCnt, nMaxCnt);
    QUEST_STATE FIELD(nQuestState);
};
RECORD(_VDL_DailyQuest) {
    int32_t FIELD(nDayOfYear);
    List<Ptr<_VDL_QuestInfo>> FIELD(questz);
    int32_t FIELD(nAchievePoint);
    List<bool> FIELD(bAchieveRewardRecvz); // by reward step
};
RECORD(_VDL_SevenDayChallengeState) {
    Dict<int32_t, bool> FIELD(rewardStatez); // goals whose reward was taken
};

// Rewards for playing on, and for reaching a stage.
RECORD(_VDL_TimeRewardSaveData) {
    int32_t FIELD(nDayOfYear);
    int64_t FIELD(nLastRecvEpoch); // 0: the next one need not be waited for
    int32_t FIELD(nLastRecvIdx);   // today; -1: none yet
};
RECORD(_VDL_BattleStageRewardSaveData) { Dict<int32_t, bool> FIELD(receivedStagez); };

// The arena.
RECORD(_VDL_PVPSaveData) {
    int32_t FIELDS(nDayOfYear, nTicketRemainCnt, nTicketBuyCnt);
    bool FIELD(bIsDailyRewardRecv);
    int32_t FIELD(nTimeRewardRecvHHMM); // -1: not yet today
    int32_t FIELDS(nAttackBuffLevel, nAttackBuffYYMMDD);
    int32_t FIELDS(nPVPMissionInfoIdx, nPVPMissionDoneCnt);
    int64_t FIELD(nFreeTicketLastChargeEpoch);

    void InitDaily(); // tickets, buff and mission last longer than a day
};

// What was shown or bought once.
RECORD(_VDL_NotiFlagData) {
    bool FIELD(bIsMercenarySlotBuy); // the offer of a mercenary slot
    bool FIELD(bIsVIPNoti);          // a higher VIP grade waits to be seen
    bool FIELDS(bIsRecommendIAPBuy, bIsFirstChargeReward, bIsRecommendIAPBuy2);
    int32_t FIELD(nRecommendIAPBuyStep); // how many of the recommended packages; 0 in older saves, which have the flags
    int32_t FIELD(nGoddessShoutStage);   // of the First Lamplighter's last visit (state/lanterns.h)
    bool FIELD(bIsRoadWalked);           // the last boss has fallen: all nine lanterns burn

    int32_t GetRecommendIAPBuyStep() const;
};

RECORD(_VDL_PostBoxSaveData) {
    List<Ptr<_PostBoxInfo>> FIELD(postDataz);
    List<Ptr<_PostBoxInfo>> FIELD(expiredz); // the latest that have run out, in case that the date was wrong
};

// What the forge offers.
RECORD(_VDL_ForgingItemSaveData) {
    int32_t FIELD(nInfoIdx, "i");
    int32_t FIELD(nQuality, "q");
    int32_t FIELD(nGrade, "g");
    POST_TYPE FIELD(nPriceType, "pt");
    int32_t FIELD(nPrice, "p");
};
RECORD(_VDL_ForgingSaveData) { List<Ptr<_VDL_ForgingItemSaveData>> FIELD(itemz, "itz"); };

// Until when potions work, and which are drunk by themselves.
RECORD(_VDL_PotionSaveData) {
    int64_t FIELD(nExpPotionEndEpoch);
    bool FIELD(bIsExpPotionAuto);
    int64_t FIELD(nAtkBuffPotionEndEpoch);
    bool FIELDS(bIsAtkBuffPotionAuto, bIsMercenaryRespawnPotionAuto);
};

RECORD(_VDL_FastCombatSaveData) { int32_t FIELDS(nDayOfYear, nTicketUseCnt); };

// Rewards for watching advertisements.
RECORD(_MovieADRewardStep) {
    int32_t FIELD(nLastRecvStep); // today; -1: none yet
    int64_t FIELD(nLastRecvEpoch);
};

RECORD(_VDL_ConfigSaveData) {
    bool FIELD(bIsAutoSave); // to the cloud
};

// The rest is never saved.

// A new item that is put on by itself if the player doesn't.
RECORD(_VDL_RecommendAutoEquipWaitInfo) { int64_t FIELDS(nDBIdx, nWaitEndTick); };

RECORD(VDL_FastCombatResult) {
    int32_t FIELDS(nFastCombatMinute, nFastCombatStage, nRewardGhem, nRewardExp, nRewardItemCnt);
};

// The damage of a fight in the arena, by hero (CHARACTER) and mercenary.
RECORD(_VDL_PVPRecord) {
    Dict<ITEM_EQUIPPOS, int32_t> FIELDS(nMyAtkz, nMyHealz, nEnemyAtkz, nEnemyHealz);
    Ptr<_MissionPCInfo> FIELD(enemyPCInfo);

    void Init();
    void AddMyAtk(ITEM_EQUIPPOS, int32_t nTheDmg);
    void AddEnemyAtk(ITEM_EQUIPPOS, int32_t nTheDmg);
};

// The dungeon run that is going on.
RECORD(_VDL_DungeonCurrentRecord) {
    int64_t FIELDS(nKillCnt, nTotalAttackDemage);
    List<Ptr<_EventRewardInfo>> FIELD(rewardz);
    int32_t FIELDS(nAttackBuffLevel, nStage);

    void Init(); // all but the stage
};

// Another player in the fight against a boss.
RECORD(_VDL_DungeonPCInfo) {
    Ptr<_MissionPCInfo> FIELD(missionPCInfo);
    int64_t FIELD(nAtkDmg);
};

RECORD(_VDL_WorldBossState) {
    int32_t FIELD(nWorldBossIdx);
    int64_t FIELD(nRespawnEpoch);

    bool bIsAlive() const { return nRemainRespawnSec() < 0; }
    int32_t nRemainRespawnSec() const;
};
}
