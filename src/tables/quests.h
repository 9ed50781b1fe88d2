// Quests and achievements.
#pragma once
#include "row.h"

namespace InfozLib {

struct MedalAchievementInfo;
struct QuestSetupInfo;

RECORD(QuestSetupInfo) {
    Text FIELD(szPlayClassfiedIdxPrefix);
    int32_t FIELDS(nPlayResultType, nPlaySec, nPlayUserCnt, nRewardSkillPoint, nNationCode, nMissionBranchIdx);
    int32_t FIELDS(nRewardExp, nRecvPos, nIsOnOff, nIdx);
    Text FIELDS(szClassfiedQuestIdx, szItemClassfiedIdx);
    int32_t FIELDS(nMinLevel, nBeforeQuestIdx, nQuestType);
    Text FIELD(szStart4Mission);
    int32_t FIELDS(nRewardGhem, nMaxPlayUserCnt, nDoCnt);
    Text FIELDS(szRewardItemInfoIdxz, szKillObjectIdxz);
};

RECORD(After_QuestSetupInfoz) { Dict<int32_t, Ptr<QuestSetupInfo>> FIELD(_data); };

RECORD(QuestGoalMsgPatternInfo) {
    int32_t FIELDS(nUserCnt, nPlayResultType, nQuestType);
    Text FIELD(szBattleMode);
    int32_t FIELDS(nMsgStringIdx, nIsBranchIdx, nIsPlayTimeLimit, nIdx);
};

RECORD(VDLQuestInfo) {
    int32_t FIELDS(nRewardType1, nRewardType2, nRewadInfoIdx2, nRewadInfoIdx1, nRewardCnt2, nRewardCnt1);
    int32_t FIELD(nQuestType);
    bool FIELD(bIsUseTotalValue);
    int32_t FIELDS(nGoalCnt, nIdx);
};

RECORD(VDLQuestTypeInfo) { int32_t FIELDS(nDescStringInfoIdx, nTitleStringInfoIdx, nIdx, nQuestDescStringInfoIdx); };

RECORD(VDLDailyQuestInfo) {
    int32_t FIELDS(nRewardInfoIdx, nAchievePoint, nRewardType, nGoalType, nGoalCnt);
    bool FIELD(bIsUse);
    int32_t FIELDS(nRewardCnt, nIdx);
};

RECORD(VDLDailyQuestAchieveRewardInfo) {
    int32_t FIELDS(nAchievePoint, nIdx, nRewardType, nRewardCnt, nRewardInfoIdx);
};

RECORD(AchievementInfoz_S01) {
    int32_t FIELD(nAchievementType);
    Text FIELD(szAchievementID);
    int32_t FIELD(nValue);
    Text FIELD(szAchievementName_kr);
    int32_t FIELD(nIdx);
    Text FIELD(szAchievementName_en);
    int32_t FIELD(nAchievementName_Idx);
};

RECORD(MedalAchievementInfo) { int32_t FIELDS(nMedalInfoIdx, nCount, nClearType, nIdx, nParam2, nParam); };

RECORD(After_MedalAchievementInfoz_ClearType) { Dict<int32_t, Ptr<MedalAchievementInfo>> FIELD(_data); };

RECORD(StoreAchievementInfo) {
    Text FIELDS(szGoogleKey, szIOSKey);
    int32_t FIELD(nCount);
    Text FIELD(szSteamKey);
    int32_t FIELDS(nClearType, nIdx);
};

RECORD(SevenDayChallengeInfo) {
    int32_t FIELDS(nRewardType1, nRewardType0, nRewardType2, nRewardInfoIdx0, nRewardInfoIdx1, nDay, nRewardCnt1);
    int32_t FIELDS(nRewardCnt0, nOrderInDay, nRewardInfoIdx2, nGoalType, nRewardCnt2, nGoalCnt, nIdx);
    int32_t FIELD(nDescStingIdx);
};

}
