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
    int32_t nQuestIdx() const;
    int32_t nAchievePoint() const;
    Ptr<_EventRewardInfo> reward() const { return rewardz.empty() ? nullptr : rewardz[0]; }
    Ptr<_VDL_QuestInfo> questInfo() const; // how far it has come; null for a deed that nobody counts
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
    Ptr<_EventRewardInfo> reward;

    explicit operator bool() const { return infoAchieveReward; }
    int32_t nGoalAchievePoint() const;
    QUEST_STATE nState() const;
    bool bIsRewardAble() const { return nState() == QUEST_STATE::CLEAR; }
    ERRCODE ReqRewardRecv();
};

class VDLDailyQuestDataMgr {
public:
    static VDLDailyQuestDataMgr& Instance();
    static constexpr size_t nStepCnt = 5;

    Ptr<_VDL_DailyQuest> dailyQuest = Make<_VDL_DailyQuest>(); // the save's own. Ask Today() instead

    _VDL_DailyQuest& Today(); // started anew if the day is over
    int32_t nNowAchievePoint() { return Today().nAchievePoint; }
    int32_t nMaxAchievePoint() const; // the points of the last step
    Ptr<_VDL_QuestInfo> GetMyInfo(int32_t nTheQuestIdx);
    std::vector<VDLDailyQuestData> GetDailyQuestDataz() const;
    std::vector<VDLDailyQuestData> GetSortedDailyQuestDataz() const;        // to be rewarded, to be done, rewarded
    std::vector<VDLDailyQuestAchieveRewardData> achieveRewardDataz() const; // always five; some may be empty
    bool IsNoti() const;
    void OnDone(VDL_QUEST_TYPE nTheDeed, int32_t nTheCnt);
};
}
