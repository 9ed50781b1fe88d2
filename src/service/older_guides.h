// What the older game's lobby opens, marks as new and explains.
#pragma once
#include "state/data.h"
#include "tables/enums.h"
#include <set>

namespace Link {

class UIGuideMgr {
public:
    explicit UIGuideMgr(Data& theData) : data(theData), my(*theData._mydata) {}
    void CheckUINoti(UIVIEW);                // anew, for that view
    bool IsUINotiOn(std::string_view) const; // one of UINOTI
    void OnViewChange(UIVIEW);               // tells the guides that are due there
    void SetViewed(int32_t nTheGuideIdx) { m_viewed.insert(nTheGuideIdx); }
    bool IsViewed(std::string_view szTheGuidez) const; // all of a list like "3,4"

    // Whether the mission before was cleared, or played, as a row asks.
    bool IsBeforeDone(int32_t nIsBeforeClear, int32_t nTheAct, int32_t nTheArea, int32_t nTheStage) const;

private:
    Data& data;
    UserData& my;
    std::set<int32_t> m_viewed;
};

class ContentMgr {
public:
    ContentMgr(UserData& theMy, const UIGuideMgr& theGuides) : my(theMy), guides(theGuides) {}
    bool IsOpen(InfozLib::CONTENTOPEN_IDX) const;
    bool IsOpen_MissionStage(int32_t nTheAct, int32_t nTheArea, int32_t nTheStage) const;
    bool IsNow_MissionStage(int32_t nTheAct, int32_t nTheArea, int32_t nTheStage) const; // open, and not yet cleared
    void SetIsAllOpen(bool bIsAllOpen) { m_bIsAllOpen = bIsAllOpen; }                    // for tests

private:
    UserData& my;
    const UIGuideMgr& guides;
    bool m_bIsAllOpen = false;
};
}
