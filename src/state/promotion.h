// The missions before the hero's next promotion.
#pragma once
#include "quest_base.h"

namespace InfozLib {
struct PromotionInfo;
struct PromotionMissionInfo;
}

namespace Link {

class PromotionMissionData : public VDLBaseQuestData {
public:
    explicit PromotionMissionData(const InfozLib::PromotionMissionInfo*);

    const InfozLib::PromotionMissionInfo* infoPromotionMission;
    int64_t nNowCnt() const { return GetNowCnt(); } // beyond the goal too
    QUEST_STATE nState() const { return isClear() ? QUEST_STATE::CLEAR : QUEST_STATE::RECV; }
    std::string szDesc() const override;

protected:
    int64_t GetNowCnt() const override;
};

class PromotionMissionDataMgr {
public:
    static PromotionMissionDataMgr Instance(); // for the next promotion

    const InfozLib::PromotionInfo* infoPromotion = nullptr; // null after the last one
    std::vector<PromotionMissionData> goalz;

    std::string szClassName() const;
    int32_t nPlusTotalPower() const;
    bool IsAllClear() const;
    ERRCODE ReqPromotion();
};
}
