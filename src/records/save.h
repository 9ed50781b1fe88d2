// The save file: up to three heroes, each with all that is theirs. Its JSON keys are its format and must stay.
#pragma once
#include "hero_content.h"
#include "items.h"
#include "pilot.h"
#include "post.h"

namespace _Preset {

// One hero. It refers to the living records, so it always shows how things are now.
RECORD(_VDL_SaveData) {
    Ptr<_PCInfo> FIELD(pcinfo, "pc");
    Dict<int64_t, Ptr<_MercenaryItemInfo>> FIELD(mercenaryz, "me"); // these four by nDBIdx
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

RECORD(_VDL_SaveFileData) {
    List<Ptr<_VDL_SaveData>> FIELD(saveSlotz);
    int64_t FIELD(nLastUpdateServerEpoch); // of the last save to the cloud
};
}
