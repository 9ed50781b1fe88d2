// What the quests of all kinds have in common: a deed, how often it must be done, and how often it was. `_::OnNpcKill`
// and its like tell the quests what the player does.
#pragma once
#include "rewards.h"

namespace Link {

class VDLBaseQuestData {
public:
    VDL_QUEST_TYPE nQuestType; // UNKNOWN: nobody counts that
    int32_t nGoalCnt;

    virtual ~VDLBaseQuestData() = default;
    int32_t nNowCnt() const; // at most the goal
    bool isClear() const { return GetNowCnt() >= nGoalCnt; }
    virtual std::string szTitle() const;
    virtual std::string szDesc() const;
    VDL_UI nShortCut() const;   // the screen where it is done; BLOCK while that is closed
    int32_t nOpenStage() const; // ... from which that is open; 0: always

protected:
    VDLBaseQuestData(int32_t nTheQuestType, int32_t nTheGoalCnt);
    virtual int64_t GetNowCnt() const = 0;
};
}
