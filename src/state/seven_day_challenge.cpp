/*
 * Builds the days and goals of the challenge from its table whenever they are asked for, and keeps
 * only the marks of rewarded goals. A goal holds its row and a pointer to the shared mark record,
 * so a reward taken through a copy is still noted for the save. Ordinary goals are reached by the
 * player's own counts, but the reward for a whole day by the marks of that day's other goals.
 */
#include "seven_day_challenge.h"
#include "core/result_codes.h"
#include "core/text.h"
#include "tables/infoz_mgr.h"
#include "tables/quests.h"
#include "user_data.h"

namespace Link {
using namespace InfozLib;

static constexpr int32_t nWholeDay = 99; // the order of the reward for a whole day

// Day 3 with order 2 gives 302, and the reward for the whole of day 3 gives 399. Keys stay unique
// as long as orders stay below 100.
static int32_t GoalIdx(const SevenDayChallengeInfo& row) { return row.nDay * 100 + row.nOrderInDay; }

SevenDayGoalData::SevenDayGoalData(const SevenDayChallengeInfo* row, Ptr<_VDL_SevenDayChallengeState> pState)
    : VDLBaseQuestData(row->nGoalType, row->nGoalCnt), infoSevenDayGoal(row), m_pState(std::move(pState)) {}

int32_t SevenDayGoalData::nGoalIdx() const { return GoalIdx(*infoSevenDayGoal); }
int32_t SevenDayGoalData::nOrderInDay() const { return infoSevenDayGoal->nOrderInDay; }
int64_t SevenDayGoalData::GetNowCnt() const { return _::mydata->GetNowGoalCnt(Int(nQuestType)); }
RewardList SevenDayGoalData::rewardz() const { return RewardsOf(infoSevenDayGoal); }
std::string SevenDayGoalData::szDesc() const { return Format(LangString(infoSevenDayGoal->nDescStingIdx), nGoalCnt); }

bool SevenDayGoalData::IsReached() const {
    if (nOrderInDay() != nWholeDay) return isClear();
    for (auto* row : Sheet<SevenDayChallengeInfo>()) // all others of the day must be rewarded
        if (row->nDay == infoSevenDayGoal->nDay && row->nOrderInDay != nWholeDay
            && !m_pState->rewardStatez.get(GoalIdx(*row)))
            return false;
    return true;
}

QUEST_STATE SevenDayGoalData::nState() const {
    if (bIsRewardRecv()) return QUEST_STATE::COMPLETE;
    return IsReached() ? QUEST_STATE::CLEAR : QUEST_STATE::RECV;
}

ERRCODE SevenDayGoalData::ReqReward() {
    // After a payment the state is COMPLETE, so a second call fails here.
    if (nState() != QUEST_STATE::CLEAR) return ERRCODE::FAIL;
    return PayOut(rewardz(), [this] { m_pState->rewardStatez[nGoalIdx()] = true; });
}

ERRCODE SevenDayDailyData::ReqDailyReward() { return dailyReward ? dailyReward->ReqReward() : ERRCODE::FAIL; }
bool SevenDayDailyData::IsUINoti() const {
    return nState() == QUEST_STATE::CLEAR
           || std::any_of(goalz.begin(), goalz.end(), [](auto& goal) { return goal.IsNoit(); });
}

std::vector<SevenDayDailyData> SevenDayChallengeData::sevenDayz() const {
    std::vector<SevenDayDailyData> days;
    for (auto* row : Sheet<SevenDayChallengeInfo>()) {
        // Rows of one day needn't stand together. If an order comes twice in a day, the first row
        // counts, but of two whole-day rows the last.
        auto day = std::find_if(days.begin(), days.end(), [&](auto& d) { return d.nDay == row->nDay; });
        if (day == days.end()) {
            day = days.emplace(days.end());
            day->nDay = row->nDay;
        }
        auto& goalz = day->goalz;
        if (row->nOrderInDay == nWholeDay)
            day->dailyReward.emplace(row, m_pState);
        else if (std::none_of(goalz.begin(), goalz.end(),
                              [&](auto& goal) { return goal.nOrderInDay() == row->nOrderInDay; }))
            goalz.emplace_back(row, m_pState);
    }
    return days;
}

std::optional<SevenDayDailyData> SevenDayChallengeData::TryGetDayChallenge(int32_t nTheDay) const {
    for (auto& day : sevenDayz())
        if (day.nDay == nTheDay) return day;
    return {};
}

Ptr<_VDL_SevenDayChallengeState> SevenDayChallengeData::TryGetSaveData() const {
    auto state = Make<_VDL_SevenDayChallengeState>();
    // Goals without a mark are written as false, and marks whose rows have left the table are
    // dropped.
    for (auto* row : Sheet<SevenDayChallengeInfo>())
        state->rewardStatez[GoalIdx(*row)] = m_pState->rewardStatez.get(GoalIdx(*row));
    return state;
}

void SevenDayChallengeData::SetSaveData(const Ptr<_VDL_SevenDayChallengeState>& state) {
    // A new record replaces the old one, so goals handed out before still point to the former
    // marks and must be fetched again.
    m_pState = state ? Make<_VDL_SevenDayChallengeState>(*state) : Make<_VDL_SevenDayChallengeState>();
}
}
