// All that the service holds while the game runs: the player, the hero's contents, events, chat and the older lobby's
// lists. Each exists once, here; `ForgingDataMgr::Instance()` and its like lead to them. A new Data starts afresh.
#pragma once
#include "battle_stage_reward.h"
#include "chatting_data.h"
#include "daily_quest.h"
#include "event_list.h"
#include "fast_combat.h"
#include "forging_data.h"
#include "hot_time_reward.h"
#include "older_lobby_lists.h"
#include "play_time_reward.h"
#include "post_data.h"
#include "records/account_messages.h"
#include <optional>
#include <set>

namespace Link {

class Data {
public:
    Data(); // after the tables are loaded. From here on rules find it, and its player, through `_`
    ~Data();
    Data(const Data&) = delete;

    const std::unique_ptr<UserData> _mydata;
    ForgingDataMgr forging;
    PostDataMgr postBox;
    FastCombatData fastCombat;
    VDLDailyQuestDataMgr dailyQuest;
    VDLTimeRewardDataMgr timeReward;
    VDLBattleStageRewardDataMgr battleStageReward;
    HotTimeRewardDataMgr hotTimeReward;

    EventListData eventlistdata;
    ChattingData chattingData;
    Dict<int32_t, int32_t> nGachaFailCntz; // by shop list
    std::set<int32_t> mercenaryOffersSeen; // who was looked at is no news: no dot leads there until the hero falls
    std::optional<int32_t> nMyPVPRank;     // -1: this hero has no place; none: the web has not told it yet
    RVRNodeListData rvrlistdata;
    PVPRoomListData pvplistdata;
    FleetWarNodeListData fleetwarlistdata;
    FormationData formationdata;

    int32_t nServerGMT = 0; // the server's zone in hours
    Text strServiceGroup;
    int32_t GetServerYYMMDD() const;
    DateTime GetServerDateTime() const;
    static int32_t GetNowAttendYYMMDD(); // its day turns at nine
    static std::string ConvertServerKey2Name(const Text& szTheServerKey);
    static std::string ConvertServerKey2ServiceGroup(const Text& szTheServerKey);
    static Dict<Text, Ptr<_ServerListInfo>> GetRecommendServerz(const Dict<Text, Ptr<_ServerListInfo>>&);

    // The times of the realm war in the service group; -1: there are none.
    bool IsRVRTimeNow() const;
    std::string GetNextRVRTimeString() const;
    int64_t NextRVRSecond() const;                // until it starts; 0 while it is on
    int64_t GetUpgradeStartTimeRemainSec() const; // until it ends

    // Events that make upgrades easier.
    bool IsUpgradeTimeNow(float& fOutBoost) const;
    int64_t GetUpgradeEndTimeRemainSec() const;
};
}
