// The older game's quests, as its screens show them. Texts name the mission, what to destroy and how often.
#pragma once
#include "locator.h"
#include "records/older/quests.h"

namespace InfozLib {
struct QuestSetupInfo;
}

namespace Link {

class BaseQuestData {
public:
    explicit BaseQuestData(Ptr<_BaseQuestInfo> p) : questInfo(std::move(p)) {} // one of the player's
    explicit BaseQuestData(int32_t nTheQuestIdx);                              // any

    Ptr<_BaseQuestInfo> questInfo;
    int32_t nQuestIdx() const { return questInfo ? questInfo->nQuestIdx : -1; }
    const InfozLib::QuestSetupInfo* infoQuestSetup() const; // or null
    bool bIsOnOff() const;
    bool bIsDailyQuest() const;
    std::string szName() const;
    std::string szMsg() const;
    std::string szFinishMsg() const;
    std::string szGoalMsg() const;

private:
    std::string ApplyKeyword(std::string szTheMsg) const;
};
}
