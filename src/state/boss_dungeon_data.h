// The boss contents: loot bosses, the time boss of fixed hours, world bosses that return some time after their death,
// and the dragon raid.
#pragma once
#include "core/clock.h"
#include "dungeon_data.h"
#include <map>
#include <optional>

namespace InfozLib {
struct AirplaneInfo;
struct BossDungeonInfo;
struct LootBossDungeonNpcInfo;
struct WorldBossNpcInfo;
}

namespace Link {

struct _DungeonSchedule {
    int32_t nStartHourMinute, nEndHourMinute; // 1230 is half past twelve; both included
};

class BossDungeonData : public TicketData {
public:
    const InfozLib::BossDungeonInfo* infoBossDungeon() const; // null: no such content, and no tickets for it
    int32_t nMaxTicketCnt() const override;
    int32_t nTicketPrice() override;
    const Text& szName() const;
    const Text& szDesc() const;
    bool bIsPlayTime() const;
    static std::vector<_DungeonSchedule> ParseSchedule(std::string_view);

protected:
    using TicketData::TicketData;
    int32_t nTicketChargeSec() const override;
};

class TimeBossDungeonData : public BossDungeonData {
public:
    explicit TimeBossDungeonData(Ptr<_VDL_DungeonPlayData> p = {}) : BossDungeonData(2, std::move(p)) {}
    Dict<int32_t, RewardList> TryGetRankReward() const; // by row
};

class DragonRaidData : public BossDungeonData {
public:
    explicit DragonRaidData(Ptr<_VDL_DungeonPlayData> p = {}) : BossDungeonData(4, std::move(p)) {}
    Dict<int32_t, RewardList> TryGetRankReward() const;
};

struct LootBossNpcData {
    const InfozLib::LootBossDungeonNpcInfo* infoLootBossNpcInfo;
    const InfozLib::AirplaneInfo* infoAirplane;
    const Text& szName() const;
    RewardList rewardz() const;
};

class LootBossDungeonData : public BossDungeonData {
public:
    explicit LootBossDungeonData(Ptr<_VDL_DungeonPlayData> p = {}) : BossDungeonData(1, std::move(p)) {}
    int32_t nTicketPrice() override; // none can be bought while all are there
    std::vector<LootBossNpcData> bossNpcz() const;
};

struct WorldBossNpcData {
    const InfozLib::WorldBossNpcInfo* infoWorldBossNpcInfo;
    const InfozLib::AirplaneInfo* infoAirplane;
    Timer respawnTimer;
    bool bIsOpen;

    int32_t nBossIdx() const;
    int32_t nLimitBattleStage() const;
    int32_t nMaxBattleStage() const; // -1: no limit
    const Text& szName() const;
    RewardList rewardz() const;                   // for its death
    RewardList joinrewardz() const;               // for fighting it
    int32_t nRecommendPower() const { return 0; } // the tables name none
    int32_t nRemainRespawn() const { return respawnTimer.GetRemainSec(); }
    BOSSDUNGEON_BOSS_STATE nState() const;
    bool IsNoti() const; // it can be fought, and there is a ticket for it
};

class WorldBossDungeonData : public BossDungeonData {
public:
    explicit WorldBossDungeonData(Ptr<_VDL_DungeonPlayData> p = {}) : BossDungeonData(3, std::move(p)) {}
    std::vector<WorldBossNpcData> bossNpcz() const; // by the stage that opens them
    std::optional<WorldBossNpcData> GetBossNpc(int32_t nTheBossIdx) const;
    bool IsNoti() const; // of any
    // What the service told: by boss, the seconds until it returns; -1: it is open. The others are alive.
    void SetRespawn(const Dict<int32_t, int32_t>& nTheRespawnSecz);

private:
    struct Respawn {
        Timer timer;
        bool bIsOpen = false;
    };
    std::map<int32_t, Respawn> m_respawnz;
};
}
