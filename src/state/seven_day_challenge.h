// Seven days of goals, each with rewards, and one more for a whole day. Nobody has to keep to the days.
#pragma once
#include "quest_base.h"
#include "records/hero_content.h"
#include <optional>

namespace InfozLib {
struct SevenDayChallengeInfo;
}

namespace Link {

class SevenDayGoalData : public VDLBaseQuestData {
public:
    SevenDayGoalData(const InfozLib::SevenDayChallengeInfo*, Ptr<_VDL_SevenDayChallengeState>);

    const InfozLib::SevenDayChallengeInfo* infoSevenDayGoal;
    int32_t nGoalIdx() const; // its key in the save
    int32_t nOrderInDay() const;
    bool bIsRewardRecv() const { return m_pState->rewardStatez.get(nGoalIdx()); }
    QUEST_STATE nState() const;
    bool IsNoit() const { return nState() == QUEST_STATE::CLEAR; }
    RewardList rewardz() const;
    ERRCODE ReqReward();
    std::string szDesc() const override;

protected:
    int64_t GetNowCnt() const override;

private:
    bool IsReached() const;
    Ptr<_VDL_SevenDayChallengeState> m_pState;
};

struct SevenDayDailyData {
    int32_t nDay = 0;
    std::vector<SevenDayGoalData> goalz;         // in the table's order
    std::optional<SevenDayGoalData> dailyReward; // for the whole day

    QUEST_STATE nState() const { return dailyReward ? dailyReward->nState() : QUEST_STATE::RECV; }
    bool IsDailyComplete() const { return nState() != QUEST_STATE::RECV; } // every goal is rewarded
    bool IsUINoti() const;
    ERRCODE ReqDailyReward();
};

class SevenDayChallengeData {
public:
    std::vector<SevenDayDailyData> sevenDayz() const; // in the table's order
    std::optional<SevenDayDailyData> TryGetDayChallenge(int32_t nTheDay) const;

    Ptr<_VDL_SevenDayChallengeState> TryGetSaveData() const;   // has every goal
    void SetSaveData(const Ptr<_VDL_SevenDayChallengeState>&); // null: nothing was rewarded yet

private:
    Ptr<_VDL_SevenDayChallengeState> m_pState = Make<_VDL_SevenDayChallengeState>();
};
}
