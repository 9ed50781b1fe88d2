// The save file.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

struct _ItemInfo;
struct _MercenaryItemInfo;
struct _MovieADRewardStep;
struct _PCInfo;
struct _PlaneItemInfo;
struct _SkillItemInfo;
struct _VDL_BattleRecord;
struct _VDL_BattleStageRewardSaveData;
struct _VDL_ConfigSaveData;
struct _VDL_DailyQuest;
struct _VDL_DungeonPlayData;
struct _VDL_FastCombatSaveData;
struct _VDL_ForgingItemSaveData;
struct _VDL_ForgingSaveData;
struct _VDL_NotiFlagData;
struct _VDL_PVPSaveData;
struct _VDL_PostBoxSaveData;
struct _VDL_PotionSaveData;
struct _VDL_Record;
struct _VDL_SaveData;
struct _VDL_SevenDayChallengeState;
struct _VDL_TimeRewardSaveData;

RECORD(_VDL_SaveFileData) {
    List<Ptr<_VDL_SaveData>> FIELD(saveSlotz);
    int64_t FIELD(nLastUpdateServerEpoch);
};

RECORD(_VDL_SaveData) {
    Ptr<_PCInfo> FIELD(pcinfo, "pc");
    Dict<int64_t, Ptr<_MercenaryItemInfo>> FIELD(mercenaryz, "me");
    Dict<int64_t, Ptr<_ItemInfo>> FIELD(itemz, "it");
    Dict<int64_t, Ptr<_SkillItemInfo>> FIELD(skillz, "sk");
    Dict<int64_t, Ptr<_PlaneItemInfo>> FIELD(planez, "pl");
    Dict<int32_t, Ptr<_VDL_DungeonPlayData>> FIELD(dungeonPlayData, "dpd");
    Ptr<_VDL_Record> FIELD(mainRecord, "recp");
    Ptr<_VDL_BattleRecord> FIELD(battleRecord, "recb");
    Ptr<_VDL_ForgingSaveData> FIELD(forging, "fg");
    Ptr<_VDL_DailyQuest> FIELD(dailyQuest, "dq");
    Ptr<_VDL_SevenDayChallengeState> FIELD(sevenDayChallenge, "sdc");
    Ptr<_VDL_TimeRewardSaveData> FIELD(timeRewardData, "trd");
    Ptr<_VDL_BattleStageRewardSaveData> FIELD(battleStageRewardData, "bsrd");
    Ptr<_VDL_PVPSaveData> FIELD(pvpSaveData, "pvpsd");
    Ptr<_VDL_FastCombatSaveData> FIELD(fastCombatSaveData, "fcsd");
    Ptr<_MovieADRewardStep> FIELD(movieAdRewardStep, "mrs");
    Ptr<_VDL_NotiFlagData> FIELD(notiFlagData, "nfd");
    Ptr<_VDL_PotionSaveData> FIELD(potionSaveData, "ptsd");
    Ptr<_VDL_PostBoxSaveData> FIELD(postSaveData, "postsd");
    Dict<int32_t, Ptr<_VDL_DungeonPlayData>> FIELD(bossDungeonPlayDataz, "bdpd");
    Ptr<_VDL_ConfigSaveData> FIELD(configSaveData, "cfg");
};

RECORD(_VDL_ConfigSaveData) { bool FIELD(bIsAutoSave); };

RECORD(_VDL_ForgingSaveData) { List<Ptr<_VDL_ForgingItemSaveData>> FIELD(itemz, "itz"); };

RECORD(_VDL_ForgingItemSaveData) {
    int32_t FIELD(nInfoIdx, "i");
    int32_t FIELD(nQuality, "q");
    int32_t FIELD(nGrade, "g");
    POST_TYPE FIELD(nPriceType, "pt");
    int32_t FIELD(nPrice, "p");
};

RECORD(_VDL_PotionSaveData) {
    int64_t FIELD(nExpPotionEndEpoch);
    bool FIELD(bIsExpPotionAuto);
    int64_t FIELD(nAtkBuffPotionEndEpoch);
    bool FIELDS(bIsAtkBuffPotionAuto, bIsMercenaryRespawnPotionAuto);
};

RECORD(_VDL_FastCombatSaveData) { int32_t FIELDS(nDayOfYear, nTicketUseCnt); };

RECORD(_MovieADRewardStep) {
    int32_t FIELD(nLastRecvStep);
    int64_t FIELD(nLastRecvEpoch);
};

RECORD(_VDL_RecommendAutoEquipWaitInfo) { int64_t FIELDS(nDBIdx, nWaitEndTick); };

RECORD(VDL_FastCombatResult) {
    int32_t FIELDS(nFastCombatMinute, nFastCombatStage, nRewardGhem, nRewardExp, nRewardItemCnt);
};

RECORD(_IdleRewardStep) { int32_t FIELDS(nYYMMDD, nRewardLevel, nStep); };

}
