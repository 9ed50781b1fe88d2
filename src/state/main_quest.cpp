/*
 * Keeps the player's place in two chains of tasks and pays for the finished ones. Both classes are
 * short-lived views: Instance() reads the saved index, finds its table row and builds an object
 * around it, while the progress itself stays in the player's record or in pvpSaveData. Deeds come
 * in through the static OnDone methods, which add to the saved count that GetNowCnt later reads.
 */
#include "main_quest.h"
#include "core/result_codes.h"
#include "core/util.h"
#include "tables/infoz_mgr.h"
#include "tables/pvp.h"
#include "tables/quests.h"
#include "user_data.h"
#include "util.h"

namespace Link {
using namespace InfozLib;

// Raises a saved index below 1 to 1 and writes that back, so a new record begins with the first
// quest. Past the last row Find gives null, which the callers have to expect.
static const VDLQuestInfo* PresentQuest() {
    auto& nQuestIdx = _::mypcinfo()->nQuestIdx;
    nQuestIdx = std::max(nQuestIdx, 1);
    return Sheet<VDLQuestInfo>().Find(nQuestIdx);
}

VDLQuestData::VDLQuestData(const VDLQuestInfo* row)
    : VDLBaseQuestData(row ? row->nQuestType : 0, row ? row->nGoalCnt : 0), infoQuest(row) {}

VDLQuestData VDLQuestData::Instance() { return VDLQuestData(PresentQuest()); }

int32_t VDLQuestData::nQuestIdx() const { return infoQuest ? infoQuest->nIdx : 0; }

// A quest with bIsUseTotalValue reads its count from the player's data, so OnDone adds nothing for
// it.
int64_t VDLQuestData::GetNowCnt() const {
    if (!infoQuest) return 0;
    return infoQuest->bIsUseTotalValue ? _::mydata->GetNowGoalCnt(infoQuest->nQuestType) : _::mypcinfo()->nQuestNowCnt;
}

Ptr<_EventRewardInfo> VDLQuestData::reward() const { return FirstRewardOf(infoQuest); }

ERRCODE VDLQuestData::ReqRecvReward(Ptr<_EventRewardInfo>& OutRewardInfo) {
    OutRewardInfo = nullptr;
    auto& pc = *_::mypcinfo();
    // The index is compared again because this object may be older than the record: once the quest
    // has moved on, a kept object can't pay a second time.
    if (!bIsRewardAble() || pc.nQuestIdx != infoQuest->nIdx) return ERRCODE::FAIL;
    OutRewardInfo = reward();
    RewardList rewardz;
    rewardz.clear();
    if (OutRewardInfo) rewardz.push_back(OutRewardInfo);
    return PayOut(rewardz, [&] {
        ++pc.nQuestIdx;
        pc.nQuestNowCnt = 0;
    });
}

void VDLQuestData::OnDone(VDL_QUEST_TYPE nTheDeed, int32_t nTheCnt) {
    using enum VDL_QUEST_TYPE; // the others are asked for only in total
    static constexpr VDL_QUEST_TYPE counted[] = {NPCKILL,         FORGINGCNT, ITEMDISASSEMBLECNT, SKILLLEVELUP,
                                                 GUARDIANLEVELUP, PVPWIN,     SHOPBUYCNT};
    auto* quest = PresentQuest();
    if (quest && !quest->bIsUseTotalValue && quest->nQuestType == Int(nTheDeed)
        && std::find(std::begin(counted), std::end(counted), nTheDeed) != std::end(counted))
        _::mypcinfo()->nQuestNowCnt += nTheCnt;
}

static const PVPMissionInfo* PresentMission() {
    // A reference, so the second Find below sees the index that MissionChange has just drawn.
    auto& nIdx = _::mydata->pvpSaveData->nPVPMissionInfoIdx;
    if (!Sheet<PVPMissionInfo>().Find(nIdx)) VDLPVPMissionData::MissionChange();
    return Sheet<PVPMissionInfo>().Find(nIdx);
}

VDLPVPMissionData::VDLPVPMissionData(const PVPMissionInfo* row)
    : VDLBaseQuestData(Int(row && row->nWinType == 1 ? VDL_QUEST_TYPE::PVPWIN : VDL_QUEST_TYPE::PVPCNT),
                       row ? row->nGoalCnt : 0),
      infoPVPMission(row) {}

VDLPVPMissionData VDLPVPMissionData::Instance() { return VDLPVPMissionData(PresentMission()); }

void VDLPVPMissionData::MissionChange() {
    auto& saved = *_::mydata->pvpSaveData;
    std::vector<int32_t> others;
    for (auto* row : Sheet<PVPMissionInfo>())
        if (row->nIdx != saved.nPVPMissionInfoIdx) others.push_back(row->nIdx);
    // With no other row to draw, the index stays as it is, but the count still starts again at 0.
    if (auto* nIdx = K7DAzi::Util::GetRandomElement(others)) saved.nPVPMissionInfoIdx = *nIdx;
    saved.nPVPMissionDoneCnt = 0;
}

RewardList VDLPVPMissionData::rewardz() const { return RewardsOf(infoPVPMission); }

int64_t VDLPVPMissionData::GetNowCnt() const { return _::mydata->pvpSaveData->nPVPMissionDoneCnt; }

void VDLPVPMissionData::OnDone(VDL_QUEST_TYPE nTheDeed, int32_t nTheCnt) {
    if (nTheDeed != VDL_QUEST_TYPE::PVPCNT && nTheDeed != VDL_QUEST_TYPE::PVPWIN) return;
    auto mission = Instance();
    auto& nDoneCnt = _::mydata->pvpSaveData->nPVPMissionDoneCnt;
    // The count stops at the goal: at 4 of 5, three more give 5.
    if (mission.nQuestType == nTheDeed) nDoneCnt = std::min(nDoneCnt + nTheCnt, mission.nGoalCnt);
}
}
