/*
 * Gathers the table rows for the promotion after the hero's present one, checks their goals and
 * raises the hero when all are met. Instance() builds a new object on each call: its rows stay
 * fixed, while the goals read their counts from the player's data whenever asked.
 */
#include "promotion.h"
#include "core/result_codes.h"
#include "core/text.h"
#include "tables/infoz_mgr.h"
#include "tables/progress.h"
#include "texts/quests.h"
#include "user_data.h"

namespace Link {
using namespace InfozLib;

PromotionMissionData::PromotionMissionData(const PromotionMissionInfo* row)
    : VDLBaseQuestData(row->nGoalType, row->nGoalCnt), infoPromotionMission(row) {}

int64_t PromotionMissionData::GetNowCnt() const { return _::mydata->GetNowGoalCnt(Int(nQuestType)); }

std::string PromotionMissionData::szDesc() const {
    // The texts must follow the order of VDL_QUEST_TYPE: LEVELUP gives ReachLevel itself, the type
    // after it the next string.
    return Format(LangString(Say::ReachLevel - Int(VDL_QUEST_TYPE::LEVELUP) + Int(nQuestType)), nGoalCnt);
}

static const PromotionInfo* Find(int32_t nThePromotion) {
    for (auto* row : Sheet<PromotionInfo>())
        if (row->nClass == Int(_::mydata->GetCharacterClass()) && row->nPromotion == nThePromotion) return row;
    return nullptr;
}

PromotionMissionDataMgr PromotionMissionDataMgr::Instance() {
    PromotionMissionDataMgr next;
    auto nPromotion = _::mypcinfo()->nPromotion + 1;
    next.infoPromotion = Find(nPromotion);
    // Goals are chosen by promotion number alone, whereas Find also matches the class.
    for (auto* row : Sheet<PromotionMissionInfo>())
        if (row->nPromotion == nPromotion) next.goalz.emplace_back(row);
    return next;
}

std::string PromotionMissionDataMgr::szClassName() const {
    auto* row = infoPromotion ? infoPromotion : Find(_::mypcinfo()->nPromotion); // after the last one its name stays
    return row ? Format(LangString(row->nNameIdx), row->nPromotion) : "";
}

int32_t PromotionMissionDataMgr::nPlusTotalPower() const { return infoPromotion ? infoPromotion->nPlusTotalPower : 0; }

bool PromotionMissionDataMgr::IsAllClear() const {
    // A promotion without goal rows counts as clear, since all_of is true for an empty list.
    return infoPromotion && std::all_of(goalz.begin(), goalz.end(), [](auto& goal) { return goal.isClear(); });
}

ERRCODE PromotionMissionDataMgr::ReqPromotion() {
    auto& pc = *_::mypcinfo();
    // IsAllClear comes first because it rules out a null infoPromotion. The second test stops an
    // outdated object: built for promotion 3, it fails once the hero has reached 3.
    if (!IsAllClear() || infoPromotion->nPromotion != pc.nPromotion + 1) return ERRCODE::FAIL;
    ++pc.nPromotion;
    _::mydata->RefreshMissionPCInfo(); // battles count it
    _::req->LocalSave();
    _::req->SendLocalPilotRefresh();
    return ERRCODE::SUCCESS;
}
}
