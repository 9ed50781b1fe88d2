/*
 * Decides what the lobby marks as new, which guides are due and which contents and stages are
 * open. UIGuideMgr keeps the set of guides already seen; both it and ContentMgr judge a row by the
 * same two questions, whether the guides before it were seen and whether the mission before it was
 * cleared or played. CheckUINoti fills the list of marks that IsUINotiOn then searches, so it has
 * to run first.
 */
#include "older_guides.h"
#include "core/codes.h"
#include "core/result_codes.h"
#include "core/text.h"
#include "records/notices.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "tables/guides.h"
#include "tables/infoz_mgr.h"
#include "tables/progress.h"

namespace Link {
using namespace InfozLib;

// -- Marks. Each names the way to it, so that all buttons on the way are marked.

void UIGuideMgr::CheckUINoti(UIVIEW nTheView) {
    auto& notiz = my.older->uiNotiz;
    // Cleared before the view is checked, so every view but the lobby ends up without marks.
    notiz.clear();
    my.older->questNotiz.clear();
    if (nTheView != UIVIEW::LOBBY) return;
    if (data.postBox.IsNoti()) notiz.push_back(UINOTI::POSTBOX);
    if (my.older->FleetSupplyTimeCheck(false, data.nServerGMT)) notiz.push_back("fleet:fleet_supply");
    if (my.older->FleetSupplyTimeCheck(true, data.nServerGMT)) notiz.push_back("fleet:fleet_supply_vip");

    static constexpr std::pair<QUEST_RECVPOS, std::string_view> kPlaces[] = {
        {QUEST_RECVPOS::COMMANDER, "quest:quest_headquarters:quest_commander"},
        {QUEST_RECVPOS::OFFICER, "quest:quest_headquarters:quest_officer"},
        {QUEST_RECVPOS::PUB_MASTER, "quest:quest_pub:quest_pubmaster"},
        {QUEST_RECVPOS::PUB_OFFICER, "quest:quest_pub:quest_pubofficer"},
        {QUEST_RECVPOS::PUB_SINGER, "quest:quest_pub:quest_pubsinger"}};
    Dict<int32_t, bool> quests;
    my.older->QuestNotiCheck(quests);
    for (auto& [place, szNoti] : kPlaces)
        if (quests.get(Int(place))) {
            // Kept in both places under the same path: one for the buttons, one for the quests
            // alone.
            notiz.push_back(szNoti);
            my.older->questNotiz[szNoti] = true;
        }
}

// Compares whole parts between the colons: "quest:quest_pub:quest_pubsinger" marks "quest" and
// "quest_pub", but not "quest_p".
bool UIGuideMgr::IsUINotiOn(std::string_view szTheUI) const {
    return std::ranges::any_of(my.older->uiNotiz, [&](auto& noti) {
        auto parts = Split(noti, ':');
        return std::ranges::find(parts, szTheUI) != parts.end();
    });
}

// -- Guides

bool UIGuideMgr::IsViewed(std::string_view szTheGuidez) const {
    // A list that yields no numbers counts as seen, so a row that names no guide has nothing to
    // wait for.
    return std::ranges::all_of(InfozMgr::TryStingToIntList(szTheGuidez),
                               [&](int32_t n) { return m_viewed.contains(n); });
}

// CLEAR asks for a cleared mission and PLAY for a played one; any other value asks for nothing and
// gives true.
bool UIGuideMgr::IsBeforeDone(int32_t nIsBeforeClear, int32_t nTheAct, int32_t nTheArea, int32_t nTheStage) const {
    if (nIsBeforeClear == Int(UIGUIDE_ISBEFORECLEAR::CLEAR))
        return my.older->IsMissionClear(nTheAct, nTheArea, nTheStage);
    return nIsBeforeClear != Int(UIGUIDE_ISBEFORECLEAR::PLAY) || my.older->IsMissionPlay(nTheAct, nTheArea, nTheStage);
}

void UIGuideMgr::OnViewChange(UIVIEW nTheView) {
    auto* guides = Sheet<After_UIGuideInfoz>().Find(Int(nTheView));
    if (!guides) return;
    for (auto& guide : guides->_data) {
        // A guide is due if it is unseen, those before it were seen and its mission fits. Sending
        // doesn't mark it as seen; only SetViewed does, so until then it is told again at each
        // change to this view.
        if (m_viewed.contains(guide->nIdx) || !IsViewed(guide->szBeforeGuideIdx)
            || !IsBeforeDone(guide->nIsBeforeClear, guide->nBeforeActIdx, guide->nBeforeAreaIdx,
                             guide->nBeforeAreaStageIdx))
            continue;
        auto msg = Make<SM_K7_Msg_UIGuide>();
        msg->nErrCode = ERRCODE::SUCCESS;
        msg->nUIGuideIdx = guide->nIdx;
        _::req->SendToLogic(msg);
    }
}

// -- Contents and missions

bool ContentMgr::IsOpen(CONTENTOPEN_IDX nTheContent) const {
    if (m_bIsAllOpen) return true;
    auto* row = Infoz<ContentOpenInfo>(Int(nTheContent));
    // A content without a row stays closed.
    return row && guides.IsViewed(row->szBeforeGuideIdx)
           && guides.IsBeforeDone(row->nIsBeforeClear, row->nBeforeActIdx, row->nBeforeAreaIdx,
                                  row->nBeforeAreaStageIdx);
}

// Acts and areas have four parts each.
bool ContentMgr::IsOpen_MissionStage(int32_t nTheAct, int32_t nTheArea, int32_t nTheStage) const {
    // A cleared stage stays open, whatever the state of the one before it.
    if (m_bIsAllOpen || my.older->IsMissionClear(nTheAct, nTheArea, nTheStage)) return true;
    // Numbers all stages in one row and steps back by one, across areas and acts. Act 1, area 0,
    // stage 0 is 16, so the one before is 15: act 0, area 3, stage 3. The very first gives -1 and
    // is open.
    auto nBefore = (nTheAct * 4 + nTheArea) * 4 + nTheStage - 1;
    return nBefore < 0 || my.older->IsMissionClear(nBefore / 16, nBefore / 4 % 4, nBefore % 4);
}
bool ContentMgr::IsNow_MissionStage(int32_t nTheAct, int32_t nTheArea, int32_t nTheStage) const {
    return IsOpen_MissionStage(nTheAct, nTheArea, nTheStage) && !my.older->IsMissionClear(nTheAct, nTheArea, nTheStage);
}
}
