// The main quest, one after the other, and the mission of the arena, one by chance after the other. The player's record
// and the arena's say which one it is and how far it has come.
#pragma once
#include "quest_base.h"

namespace InfozLib {
struct PVPMissionInfo;
struct VDLQuestInfo;
}

namespace Link {

class VDLQuestData : public VDLBaseQuestData {
public:
    static VDLQuestData Instance(); // the present one; past the last one without a row
    explicit VDLQuestData(int32_t nTheQuestIdx);

    const InfozLib::VDLQuestInfo* infoQuest;
    int32_t nQuestIdx() const;
    Ptr<_EventRewardInfo> reward() const { return rewardz.empty() ? nullptr : rewardz[0]; } // the one that is given
    bool bIsRewardAble() const { return infoQuest && isClear(); }
    ERRCODE ReqRecvReward(Ptr<_EventRewardInfo>& OutRewardInfo); // and on to the next quest
    void OnDone(VDL_QUEST_TYPE nTheDeed, int32_t nTheCnt);

protected:
    int64_t GetNowCnt() const override;
};

class VDLPVPMissionData : public VDLBaseQuestData {
public:
    static VDLPVPMissionData Instance(); // draws one if there is none
    static void MissionChange();         // draws another; it may be the same

    const InfozLib::PVPMissionInfo* infoPVPMission = nullptr;
    int32_t nPVPMissionInfoIdx() const;
    void OnDone(VDL_QUEST_TYPE nTheDeed, int32_t nTheCnt);

protected:
    int64_t GetNowCnt() const override;

private:
    explicit VDLPVPMissionData(const InfozLib::PVPMissionInfo*);
};
}
