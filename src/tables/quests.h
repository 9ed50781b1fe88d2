// Quests and achievements.
#pragma once
#include "row.h"

namespace InfozLib {

// The main quests, one after the other.
RECORD(VDLQuestInfo) {
    int32_t FIELD(nRewardType1); // the second reward is never paid
    int32_t FIELDS(nRewardType2, nRewadInfoIdx2, nRewadInfoIdx1, nRewardCnt2, nRewardCnt1);
    int32_t FIELD(nQuestType);    // VDL_QUEST_TYPE
    bool FIELD(bIsUseTotalValue); // counts what the hero has reached at all, not since the quest began
    int32_t FIELDS(nGoalCnt, nIdx);
};

// Texts of a kind of quest, by VDL_QUEST_TYPE.
RECORD(VDLQuestTypeInfo) { int32_t FIELDS(nDescStringInfoIdx, nTitleStringInfoIdx, nIdx, nQuestDescStringInfoIdx); };

// Offered every day.
RECORD(VDLDailyQuestInfo) {
    int32_t FIELD(nRewardInfoIdx);
    int32_t FIELD(nAchievePoint); // towards the gifts of the day
    int32_t FIELD(nRewardType);
    int32_t FIELD(nGoalType); // VDL_QUEST_TYPE
    int32_t FIELD(nGoalCnt);
    bool FIELD(bIsUse);
    int32_t FIELDS(nRewardCnt, nIdx);
};

// Gifts of the day, five at most, numbered from 0.
RECORD(VDLDailyQuestAchieveRewardInfo) {
    int32_t FIELD(nAchievePoint); // points it needs
    int32_t FIELDS(nIdx, nRewardType, nRewardCnt, nRewardInfoIdx);
};

// A hero's first week.
RECORD(SevenDayChallengeInfo) {
    int32_t FIELDS(nRewardType1, nRewardType0, nRewardType2, nRewardInfoIdx0, nRewardInfoIdx1, nDay, nRewardCnt1);
    int32_t FIELD(nRewardCnt0);
    int32_t FIELD(nOrderInDay); // 99: the gift for the whole day
    int32_t FIELD(nRewardInfoIdx2);
    int32_t FIELD(nGoalType); // VDL_QUEST_TYPE
    int32_t FIELDS(nRewardCnt2, nGoalCnt, nIdx, nDescStingIdx);
};

// Achievements that the store keeps.
RECORD(StoreAchievementInfo) {
    Text FIELDS(szGoogleKey, szIOSKey);
    int32_t FIELD(nCount);
    Text FIELD(szSteamKey);
    int32_t FIELDS(nClearType, nIdx);
};

// The older game

// Quests of people in the lobby.
RECORD(QuestSetupInfo) {
    Text FIELD(szPlayClassfiedIdxPrefix); // battles that count: "Mission" or a mission
    int32_t FIELDS(nPlayResultType, nPlaySec, nPlayUserCnt, nRewardSkillPoint);
    int32_t FIELD(nNationCode); // NATION; MIDDLE: both
    int32_t FIELDS(nMissionBranchIdx, nRewardExp);
    int32_t FIELD(nRecvPos); // QUEST_RECVPOS, who gives it
    int32_t FIELD(nIsOnOff); // 1: offered
    int32_t FIELD(nIdx);
    Text FIELDS(szClassfiedQuestIdx, szItemClassfiedIdx);
    int32_t FIELDS(nMinLevel, nBeforeQuestIdx);
    int32_t FIELD(nQuestType); // QUEST_TYPE
    Text FIELD(szStart4Mission);
    int32_t FIELDS(nRewardGhem, nMaxPlayUserCnt);
    int32_t FIELD(nDoCnt); // how often
    Text FIELD(szRewardItemInfoIdxz);
    Text FIELD(szKillObjectIdxz); // units that count, "-" all
};
// Who gives it, number. Made when the tables load.
RECORD(After_QuestSetupInfoz) { Dict<int32_t, Ptr<QuestSetupInfo>> FIELD(_data); };

// Which sentence tells the goal: the last row that fits. -1 fits always.
RECORD(QuestGoalMsgPatternInfo) {
    int32_t FIELDS(nUserCnt, nPlayResultType, nQuestType);
    Text FIELD(szBattleMode);
    int32_t FIELD(nMsgStringIdx); // QuestGoalMsgPatternStringInfo
    int32_t FIELDS(nIsBranchIdx, nIsPlayTimeLimit, nIdx);
};

// What earns a medal.
RECORD(MedalAchievementInfo) {
    int32_t FIELDS(nMedalInfoIdx, nCount);
    int32_t FIELD(nClearType); // MEDAL_CLEARTYPE
    int32_t FIELDS(nIdx, nParam2, nParam);
};
// By kind, then row.
RECORD(After_MedalAchievementInfoz_ClearType) { Dict<int32_t, Ptr<MedalAchievementInfo>> FIELD(_data); };

RECORD(AchievementInfoz_S01) {
    int32_t FIELD(nAchievementType);
    Text FIELD(szAchievementID);
    int32_t FIELD(nValue);
    Text FIELD(szAchievementName_kr);
    int32_t FIELD(nIdx);
    Text FIELD(szAchievementName_en);
    int32_t FIELD(nAchievementName_Idx);
};

}
