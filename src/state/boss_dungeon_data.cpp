/*
 * Gives the boss contents their table values, hours and bosses. The tickets are counted in
 * TicketData, which asks the overrides here for maximum, charge time and price. Lists of bosses
 * are built from the tables at each call, and those of world bosses are joined with what
 * SetRespawn() stored last, so a boss already handed out does not follow later reports.
 */
#include "boss_dungeon_data.h"
#include "core/text.h"
#include "core/util.h"
#include "tables/airplanes.h"
#include "tables/dungeons.h"
#include "tables/infoz_mgr.h"
#include "user_data.h"

namespace Link {
using namespace InfozLib;

static const Text& NameOf(const AirplaneInfo* row) { return LangString(row->nAirplaneNameIdx); }

const BossDungeonInfo* BossDungeonData::infoBossDungeon() const { return Sheet<BossDungeonInfo>().Find(nDungeonIdx()); }

int32_t BossDungeonData::nMaxTicketCnt() const {
    auto* row = infoBossDungeon();
    return row ? row->nTicketPerSchedule : 0;
}
int32_t BossDungeonData::nTicketChargeSec() const {
    auto* row = infoBossDungeon();
    return row ? row->nTicketChargeSec : 0;
}
// The price rises with each ticket bought today: 30, 40, 50. Without a row it is -1, which
// ReqBuyTicket() refuses like anything below 1.
int32_t BossDungeonData::nTicketPrice() { return infoBossDungeon() ? 30 + 10 * nBuyTicketCnt() : -1; }

const Text& BossDungeonData::szName() const {
    auto* row = infoBossDungeon();
    return LangString(row ? row->nNameStringInfoIdx : -1);
}
const Text& BossDungeonData::szDesc() const {
    auto* row = infoBossDungeon();
    return LangString(row ? row->nInfoStringInfoIdx : -1);
}

// "1200~1300,1900~2000" gives two spans. A part that does not split into two numbers is left out,
// and the rest still count.
std::vector<_DungeonSchedule> BossDungeonData::ParseSchedule(std::string_view szTheSchedule) {
    std::vector<_DungeonSchedule> schedulez;
    for (auto& szPart : Split(szTheSchedule, ',')) {
        auto ends = Split(szPart, '~');
        if (ends.size() != 2) continue;
        auto nStart = ParseNumber<int32_t>(ends[0]), nEnd = ParseNumber<int32_t>(ends[1]);
        if (nStart && nEnd) schedulez.push_back({*nStart, *nEnd});
    }
    return schedulez;
}

bool BossDungeonData::bIsPlayTime() const {
    Calendar now(_::mydata->GetVDLServerDateTime());
    auto* row = infoBossDungeon();
    auto schedulez = ParseSchedule(row ? row->szSchedule : "");
    // The time takes the form of the schedule, so 19:05 becomes 1905. Without any span the result
    // is false.
    return std::any_of(schedulez.begin(), schedulez.end(), [n = now.hour * 100 + now.minute](auto& s) {
        return _Preset::Util::Between(n, s.nStartHourMinute, s.nEndHourMinute);
    });
}

template <class Row> static Dict<int32_t, RewardList> RankRewards() {
    Dict<int32_t, RewardList> rankRewardz;
    // The key is the row's own index; a later row with the same index would replace the earlier
    // one.
    for (auto* row : Sheet<Row>()) rankRewardz[row->nIdx] = RewardsOf(row);
    return rankRewardz;
}
Dict<int32_t, RewardList> TimeBossDungeonData::TryGetRankReward() const {
    return RankRewards<TimeBossRankRewardInfo>();
}
Dict<int32_t, RewardList> DragonRaidData::TryGetRankReward() const { return RankRewards<DragonRaidRewardInfo>(); }

const Text& LootBossNpcData::szName() const { return NameOf(infoAirplane); }
RewardList LootBossNpcData::rewardz() const { return RewardsOf(infoLootBossNpcInfo); }

int32_t LootBossDungeonData::nTicketPrice() {
    // With all tickets there, -1 makes ReqBuyTicket() fail before any cash is used.
    return nRemainTicket() < nMaxTicketCnt() ? BossDungeonData::nTicketPrice() : -1;
}

std::vector<LootBossNpcData> LootBossDungeonData::bossNpcz() const {
    std::vector<LootBossNpcData> bosses;
    // A row whose airplane is not in the table is left out, so infoAirplane is never null in this
    // list and szName() can rely on it.
    for (auto* row : Sheet<LootBossDungeonNpcInfo>())
        if (auto* airplane = Infoz<AirplaneInfo>(row->nBossInfoIdx)) bosses.push_back({row, airplane});
    return bosses;
}

int32_t WorldBossNpcData::nBossIdx() const { return infoWorldBossNpcInfo->nIdx; }
int32_t WorldBossNpcData::nLimitBattleStage() const { return infoWorldBossNpcInfo->nOpenBattleStage; }
int32_t WorldBossNpcData::nMaxBattleStage() const { return infoWorldBossNpcInfo->nMaxBattleStage; }
const Text& WorldBossNpcData::szName() const { return NameOf(infoAirplane); }
RewardList WorldBossNpcData::rewardz() const { return RewardsOf(infoWorldBossNpcInfo); }
RewardList WorldBossNpcData::joinrewardz() const { return RewardsOf(infoWorldBossNpcInfo, 1, "nJoin"); }

BOSSDUNGEON_BOSS_STATE WorldBossNpcData::nState() const {
    auto nStage = _::mydata->nBattleStage();
    // Both limits belong to the range: with 100 and 200, the boss is closed at 99 and at 201. The
    // stage is checked first, so a boss out of range is CLOSE even while its timer runs.
    if (nStage < nLimitBattleStage() || (nMaxBattleStage() != -1 && nStage > nMaxBattleStage()))
        return BOSSDUNGEON_BOSS_STATE::CLOSE;
    if (!respawnTimer.isExpire()) return BOSSDUNGEON_BOSS_STATE::DIE;
    return bIsOpen ? BOSSDUNGEON_BOSS_STATE::OPEN : BOSSDUNGEON_BOSS_STATE::ALIVE;
}

bool WorldBossNpcData::IsNoti() const {
    auto state = nState();
    // The tickets are those of the world boss content as a whole, not of this one boss.
    return (state == BOSSDUNGEON_BOSS_STATE::OPEN || state == BOSSDUNGEON_BOSS_STATE::ALIVE)
           && _::mydata->GetWorldBossData().nRemainTicket() > 0;
}

std::vector<WorldBossNpcData> WorldBossDungeonData::bossNpcz() const {
    std::vector<WorldBossNpcData> bosses;
    for (auto* row : Sheet<WorldBossNpcInfo>())
        if (auto* airplane = Infoz<AirplaneInfo>(row->nBossInfoIdx)) {
            auto respawn = m_respawnz.find(row->nIdx);
            // A boss that the last report did not name gets a default Respawn, which is not open.
            auto state = respawn != m_respawnz.end() ? respawn->second : Respawn();
            bosses.push_back({row, airplane, state.timer, state.bIsOpen});
        }
    std::stable_sort(bosses.begin(), bosses.end(),
                     [](auto& a, auto& b) { return a.nLimitBattleStage() < b.nLimitBattleStage(); });
    return bosses;
}

std::optional<WorldBossNpcData> WorldBossDungeonData::GetBossNpc(int32_t nTheBossIdx) const {
    for (auto& boss : bossNpcz())
        if (boss.nBossIdx() == nTheBossIdx) return boss;
    return {};
}

bool WorldBossDungeonData::IsNoti() const { return std::ranges::any_of(bossNpcz(), &WorldBossNpcData::IsNoti); }

void WorldBossDungeonData::SetRespawn(const Dict<int32_t, int32_t>& nTheRespawnSecz) {
    // Each report replaces the one before: a boss that is no longer named loses its old timer.
    m_respawnz.clear();
    // 90 seconds become a timer of 90000 ms. The factor is applied in 64 bits because 32 would
    // overflow from 2147484 seconds on.
    for (auto& [nBossIdx, nSec] : nTheRespawnSecz)
        m_respawnz[nBossIdx] = nSec == -1 ? Respawn{{}, true} : Respawn{Timer(int64_t(nSec) * 1000), false};
}
}
