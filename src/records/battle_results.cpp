/*
 * Fills, resets and reads the results of battles. While a room runs, kills add up by pilot and by
 * kind of monster; at the end _BattleEndSync hands out each pilot's share by looking into its
 * maps. The ratios are worked out on demand from stored totals and never kept.
 */
#include "battle_results.h"
#include "core/numbers.h"
#include "core/record_tables.h"
#include "core/text.h"
#include "events.h"

namespace _Preset {

RECORD_TABLES(_MissionKillRecord, _MissionRecord, _BattleReward, _MissionNpcKillInfo, _MissionUserPlayInfo);
RECORD_TABLES(_MissionClearRankInfo, _BattleEndSync, _MissionBoardInfo, _MissionDmgInfo, _MissionUserDmgInfo);
RECORD_TABLES(_BattleEventSync, _BattleRecord, _BattleMissionRecord, _MissionClearInfo, _RaidClearInfo, _ChallengePlay);
RECORD_TABLES(_BattleRoomTicket);

void _MissionRecord::Init() {
    nTotalKillCnt = nTotalAttackCnt = nTotalAttackDmg = nTotalAttackedCnt = nTotalAttackedDmg = nRank = nTotalDeath = 0;
    nRVRRankPoint = 0;
    killRecord = nullptr;
}

// The cast to float comes before the division, since whole numbers would give 0 for anything below
// full. 199 of 200 makes 99.5 and so 99. A maximum of 0 gives 0 instead of dividing by it.
int32_t _MissionRecord::nRemainHPPercent() const {
    return nMaxHP ? Trunc(static_cast<float>(nRemainHP) / static_cast<float>(nMaxHP) * 100) : 0;
}

void _BattleReward::Init() {
    nExp = nGhem = nBonusExpRatio = nBonusGhemRatio = 0;
    nItemInfoIdxz.reset();
}

void _MissionUserPlayInfo::AddNpcKill(int32_t nTheObjectIdx, int32_t nTheKillCnt) {
    auto& info = dicKillInfo[nTheObjectIdx];
    // The lookup has just made an empty slot for a new kind, so it must be filled before the count
    // below. nTotalNpcKill relies on this, as it reads the entries without a null check.
    if (!info) {
        info = Make<_MissionNpcKillInfo>();
        info->nObjectIdx = nTheObjectIdx;
    }
    info->nCnt += nTheKillCnt;
}

int32_t _MissionUserPlayInfo::nTotalNpcKill() const {
    int32_t sum = 0;
    for (auto& [_, info] : dicKillInfo) sum += info->nCnt;
    return sum;
}

// While the battle goes on the ranks are 0, so this finds nobody. If several share rank 1, the
// first in the map's order is returned.
int64_t _MissionClearRankInfo::GetMVPPilotIdx() const {
    for (auto& [nPilotIdx, record] : missionRecordz)
        if (record->nRank == 1) return nPilotIdx;
    return -1;
}

std::string _MissionClearRankInfo::ToString() const {
    std::string stars;
    for (int32_t i = 0; i < StarCnt(); ++i) stars += "★";
    return Format("Rank:{0}, ClearSec:{1}, HP:{2}", stars, nClearSec, nRemainHPPercent);
}

Ptr<_BattleReward> _BattleEndSync::GetPilotBattleEndReward(int64_t nThePilotIdx) const {
    return clearRankInfo ? clearRankInfo->battleRewardz.get(nThePilotIdx) : nullptr;
}

Ptr<_MissionRecord> _BattleEndSync::GetRecord(int64_t nThePilotIdx) const {
    return clearRankInfo ? clearRankInfo->missionRecordz.get(nThePilotIdx) : nullptr;
}

// Returns a map by value, so a pilot without play info gives an empty one and callers can loop
// without a null check.
Dict<int32_t, Ptr<_MissionNpcKillInfo>> _BattleEndSync::GetNpcKillInfo(int64_t nThePilotIdx) const {
    if (auto info = GetUserPlayInfo(nThePilotIdx)) return info->dicKillInfo;
    return {};
}

std::string _MissionBoardInfo::ToString() const {
    return Format("{0} : {1}/{2}, szTargetGroup:{3}, nMissionStringIdx:{4}", szBoard_id, nNow, nMax, szTargetGroup,
                  nMissionStringIdx);
}

// A divisor of 0 counts as 1. The win ratio is wins for each loss, not a share of all battles: 3
// wins and 2 losses make 1.5, which nWinRatio gives as 15000.
static float Ratio(int64_t a, int64_t b) { return static_cast<float>(a) / static_cast<float>(b ? b : 1); }

float _BattleRecord::fKDRatio() const { return Ratio(nKill, nDeath); }
float _BattleRecord::fWinRatio() const { return Ratio(nWin, nLose); }
int64_t _BattleRecord::nKDRatio() const { return Trunc(fKDRatio() * 10000); }
int64_t _BattleRecord::nWinRatio() const { return Trunc(fWinRatio() * 10000); }

}
