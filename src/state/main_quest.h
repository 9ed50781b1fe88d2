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
    static VDLQuestData Instance(); // the present one

    const InfozLib::VDLQuestInfo* infoQuest; // null after the last one
    int32_t nQuestIdx() const;
    Ptr<_EventRewardInfo> reward() const; // only the first of the row is given
    bool bIsRewardAble() const { return infoQuest && isClear(); }
    ERRCODE ReqRecvReward(Ptr<_EventRewardInfo>& OutRewardInfo); // and on to the next quest
    static void OnDone(VDL_QUEST_TYPE nTheDeed, int32_t nTheCnt);

protected:
    int64_t GetNowCnt() const override;

private:
    explicit VDLQuestData(const InfozLib::VDLQuestInfo*);
};

class VDLPVPMissionData : public VDLBaseQuestData {
public:
    static VDLPVPMissionData Instance(); // draws one if there is none
    static void MissionChange();         // draws another

    const InfozLib::PVPMissionInfo* infoPVPMission; // null only without a table
    RewardList rewardz() const;
    static void OnDone(VDL_QUEST_TYPE nTheDeed, int32_t nTheCnt);

protected:
    int64_t GetNowCnt() const override;

private:
    explicit VDLPVPMissionData(const InfozLib::PVPMissionInfo*);
};
}
