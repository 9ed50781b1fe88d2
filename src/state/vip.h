// VIP grades and what they are good for.
#pragma once
#include "locator.h"

namespace InfozLib {
struct VIPRewardInfo;
}

namespace Link {

struct VIPRewardData {
    const InfozLib::VIPRewardInfo* infoVIP; // null: no such grade
    explicit operator bool() const { return infoVIP; }
    int32_t nVIPGrade() const;
    int32_t nNeedVIPPoint() const;
    std::string szDesc() const;
};

struct VIPRewardDataMgr {
    static VIPRewardData TryGetVIPRewardData(int32_t nTheVIPGrade);
    static VIPRewardData currentVIPData(); // the player's
    static VIPRewardData GetNextVIP();
    static int32_t GetDungeonTicketCnt(); // of each dungeon
    static int32_t GetFastCombatCnt();    // a day
    static float GetFastCombatBonus();    // a factor
};
}
