/*
 * Counts deeds towards the quests of the day, pays for finished quests and for the steps that
 * their points reach. Everything stored is reached through Today(), which empties it when the day
 * has changed, so no count or mark of an earlier day is used. OnDone() raises the counts,
 * nQuestState() derives the state from them, and the payment stores COMPLETE and adds the points.
 * GetMyInfo() creates a missing record, so even asking for a state can add to the save's data.
 */
#include "daily_quest.h"
#include "core/result_codes.h"
#include "core/util.h"
#include "data.h"
#include "tables/infoz_mgr.h"
#include "tables/quests.h"
#include "user_data.h"
#include "util.h"

namespace Link {
using namespace InfozLib;

VDLDailyQuestData::VDLDailyQuestData(const VDLDailyQuestInfo* row)
    : VDLBaseQuestData(row->nGoalType, row->nGoalCnt), infoDailyQuest(row) {}

std::string VDLDailyQuestData::szTitle() const {
    auto* type = Infoz<VDLQuestTypeInfo>(Int(nQuestType));
    return type ? Format(LangString(type->nDescStringInfoIdx), nGoalCnt) : "";
}

Ptr<_EventRewardInfo> VDLDailyQuestData::reward() const { return FirstRewardOf(infoDailyQuest); }

int64_t VDLDailyQuestData::GetNowCnt() const {
    auto info = VDLDailyQuestDataMgr::Instance().GetMyInfo(infoDailyQuest->nIdx);
    return info ? info->nDoCnt : 0;
}

QUEST_STATE VDLDailyQuestData::nQuestState() const {
    auto info = VDLDailyQuestDataMgr::Instance().GetMyInfo(infoDailyQuest->nIdx);
    // Payment leaves nDoCnt as it is, so the stored COMPLETE has to be checked before isClear(),
    // or the quest would be CLEAR again.
    if (info && info->nQuestState == QUEST_STATE::COMPLETE) return QUEST_STATE::COMPLETE;
    return info && isClear() ? QUEST_STATE::CLEAR : QUEST_STATE::RECV;
}

ERRCODE VDLDailyQuestData::ReqRewardRecv() {
    if (nQuestState() != QUEST_STATE::CLEAR) return ERRCODE::FAIL;
    return PayOut(RewardsOf(infoDailyQuest, 0), [this] {
        auto& quests = VDLDailyQuestDataMgr::Instance();
        // The record exists, since nQuestState() gives CLEAR only with one.
        quests.GetMyInfo(infoDailyQuest->nIdx)->nQuestState = QUEST_STATE::COMPLETE;
        quests.Today().nAchievePoint += infoDailyQuest->nAchievePoint;
    });
}

int32_t VDLDailyQuestAchieveRewardData::nGoalAchievePoint() const {
    return infoAchieveReward ? infoAchieveReward->nAchievePoint : 0;
}

Ptr<_EventRewardInfo> VDLDailyQuestAchieveRewardData::reward() const { return FirstRewardOf(infoAchieveReward); }

QUEST_STATE VDLDailyQuestAchieveRewardData::nState() const {
    if (!infoAchieveReward) return QUEST_STATE::RECV;
    auto& today = VDLDailyQuestDataMgr::Instance().Today();
    // The mark is found by the row's index, not by the step's place in the sorted list.
    // achieveRewardDataz() admits only indices 0 to 4, and Today() keeps at least five marks.
    if (today.bAchieveRewardRecvz[size_t(infoAchieveReward->nIdx)]) return QUEST_STATE::COMPLETE;
    // Points are compared and not spent: 60 points make the steps at 20, 40 and 60 ready together.
    return today.nAchievePoint >= nGoalAchievePoint() ? QUEST_STATE::CLEAR : QUEST_STATE::RECV;
}

ERRCODE VDLDailyQuestAchieveRewardData::ReqRewardRecv() {
    if (_::mydata->isInventoryFull()) return ERRCODE::FAIL_INVENTORYFULL;
    if (!bIsRewardAble()) return ERRCODE::FAIL;
    return PayOut(RewardsOf(infoAchieveReward, 0), [this] {
        VDLDailyQuestDataMgr::Instance().Today().bAchieveRewardRecvz[size_t(infoAchieveReward->nIdx)] = true;
    });
}

VDLDailyQuestDataMgr& VDLDailyQuestDataMgr::Instance() { return _::data->dailyQuest; }

_VDL_DailyQuest& VDLDailyQuestDataMgr::Today() {
    auto& day = *dailyQuest;
    // Any difference starts a new day, not just a later number, so the turn of the year works too.
    if (auto nToday = K7DAzi::Util::Today(); day.nDayOfYear != nToday) {
        day.nDayOfYear = nToday;
        day.nAchievePoint = 0;
        day.questz.clear();
        day.bAchieveRewardRecvz.clear();
    }
    // Needed after each reset and for a save with fewer marks; without it the index in nState()
    // could run past the end.
    if (day.bAchieveRewardRecvz.size() < std::tuple_size<Steps>())
        day.bAchieveRewardRecvz.resize(std::tuple_size<Steps>());
    return day;
}

Ptr<_VDL_QuestInfo> VDLDailyQuestDataMgr::GetMyInfo(int32_t nTheQuestIdx) {
    // Today() comes first, so that a record of an earlier day is gone before the search.
    auto& questz = Today().questz;
    for (auto& info : questz)
        if (info->nQuestIdx == nTheQuestIdx) return info;
    auto* quest = Sheet<VDLDailyQuestInfo>().Find(nTheQuestIdx);
    VDL_QUEST_TYPE nType;
    // No record is made for a quest that is unknown, not in use, or whose goal type has no
    // matching enum value.
    if (!quest || !quest->bIsUse || !_Preset::Util::TryEnumConvert(quest->nGoalType, nType)) return nullptr;
    auto info = Make<_VDL_QuestInfo>();
    info->nQuestIdx = nTheQuestIdx;
    info->nQuestType = nType;
    info->nMaxCnt = quest->nGoalCnt;
    questz.push_back(info);
    return info;
}

std::vector<VDLDailyQuestData> VDLDailyQuestDataMgr::GetSortedDailyQuestDataz() const {
    std::vector<VDLDailyQuestData> quests;
    // One pass for each state gives the order of the groups; within a group the order of the table
    // stays.
    for (auto state : {QUEST_STATE::CLEAR, QUEST_STATE::RECV, QUEST_STATE::COMPLETE})
        for (auto* row : Sheet<VDLDailyQuestInfo>())
            if (VDLDailyQuestData quest(row); row->bIsUse && quest.nQuestState() == state) quests.push_back(quest);
    return quests;
}

int32_t VDLDailyQuestDataMgr::nMaxAchievePoint() const {
    int32_t nMax = 0;
    for (auto* row : Sheet<VDLDailyQuestAchieveRewardInfo>()) nMax = std::max(nMax, row->nAchievePoint);
    return nMax;
}

VDLDailyQuestDataMgr::Steps VDLDailyQuestDataMgr::achieveRewardDataz() const {
    std::vector<const VDLDailyQuestAchieveRewardInfo*> rows;
    for (auto* row : Sheet<VDLDailyQuestAchieveRewardInfo>())
        if (row->nIdx >= 0 && size_t(row->nIdx) < std::tuple_size<Steps>()) rows.push_back(row); // the save has no more
    std::stable_sort(rows.begin(), rows.end(), [](auto* a, auto* b) { return a->nAchievePoint < b->nAchievePoint; });
    Steps steps;
    // A row without a usable reward type keeps its place empty instead of letting the next move
    // up: if the second is such a row, steps[1] has a null row and its state is RECV.
    for (size_t i = 0; i < std::min(rows.size(), steps.size()); ++i)
        if (ToRewardType(rows[i]->nRewardType) != POST_TYPE::NONE) steps[i].infoAchieveReward = rows[i];
    return steps;
}

bool VDLDailyQuestDataMgr::IsNoti() const {
    if (std::ranges::any_of(achieveRewardDataz(), &VDLDailyQuestAchieveRewardData::bIsRewardAble)) return true;
    for (auto* row : Sheet<VDLDailyQuestInfo>())
        if (row->bIsUse && VDLDailyQuestData(row).IsNoti()) return true;
    return false;
}

void VDLDailyQuestDataMgr::OnDone(VDL_QUEST_TYPE nTheDeed, int32_t nTheCnt) {
    // Only quests in use with this goal type move on. The count stops at the goal: 8 of 10 plus 5
    // gives 10.
    for (auto* row : Sheet<VDLDailyQuestInfo>())
        if (auto info = row->bIsUse && row->nGoalType == Int(nTheDeed) ? GetMyInfo(row->nIdx) : nullptr)
            info->nDoCnt = std::min(info->nDoCnt + nTheCnt, info->nMaxCnt);
}
}
