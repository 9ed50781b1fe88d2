// Quests that start anew each day. Those that were rewarded give points, and points give further rewards.
#pragma once
#include "quest_base.h"
#include "records/hero_content.h"

namespace InfozLib {
struct VDLDailyQuestAchieveRewardInfo;
struct VDLDailyQuestInfo;
}

namespace Link {

class VDLDailyQuestData : public VDLBaseQuestData {
public:
    explicit VDLDailyQuestData(const InfozLib::VDLDailyQuestInfo*);

    const InfozLib::VDLDailyQuestInfo* infoDailyQuest;
    Ptr<_EventRewardInfo> reward() const; // or null
    QUEST_STATE nQuestState() const;
    bool IsNoti() const { return nQuestState() == QUEST_STATE::CLEAR; }
    ERRCODE ReqRewardRecv();
    std::string szTitle() const override;

protected:
    int64_t GetNowCnt() const override;
};

// A reward for the points of the day.
class VDLDailyQuestAchieveRewardData {
public:
    const InfozLib::VDLDailyQuestAchieveRewardInfo* infoAchieveReward = nullptr; // null: no such step

    int32_t nGoalAchievePoint() const;
    Ptr<_EventRewardInfo> reward() const; // or null
    QUEST_STATE nState() const;
    bool bIsRewardAble() const { return nState() == QUEST_STATE::CLEAR; }
    ERRCODE ReqRewardRecv();
};

class VDLDailyQuestDataMgr {
public:
    static VDLDailyQuestDataMgr& Instance();
    using Steps = std::array<VDLDailyQuestAchieveRewardData, 5>;

    Ptr<_VDL_DailyQuest> dailyQuest = Make<_VDL_DailyQuest>(); // the save's own; Today() starts it anew

    _VDL_DailyQuest& Today();
    Ptr<_VDL_QuestInfo> GetMyInfo(int32_t nTheQuestIdx); // how far a quest has come; null for a deed that nobody counts
    std::vector<VDLDailyQuestData> GetSortedDailyQuestDataz() const; // those to be rewarded, to be done, rewarded
    int32_t nNowAchievePoint() { return Today().nAchievePoint; }
    int32_t nMaxAchievePoint() const; // of the last step
    Steps achieveRewardDataz() const; // by points
    bool IsNoti() const;
    void OnDone(VDL_QUEST_TYPE nTheDeed, int32_t nTheCnt);
};
}
