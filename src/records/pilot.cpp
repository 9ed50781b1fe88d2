/*
 * Holds the logic behind the player records. CopyPlayer carries identity and equipment between the
 * full, simple and mission forms, while Fill makes the short rows for chat and rankings, which
 * keep just the hero's item number. The time helpers compare stored epochs with
 * Global::NowUnixTime, except the connection time, which runs on the tick count. The two
 * statistics records can be reset in part through Init, and their totals are summed anew at each
 * call instead of being stored.
 */
#include "pilot.h"
#include "battle_participants.h"
#include "battle_results.h"
#include "core/clock.h"
#include "core/numbers.h"
#include "core/record_forms.h"
#include "core/record_tables.h"
#include "core/text.h"

namespace _Preset {

RECORD_TABLES(_PCInfo, _PCSimpleInfo, _MicroPCInfo, _RankPCInfo, _TotalRankPCInfo, _PVPRankPCInfo, _Record_Pilot);
RECORD_TABLES(_Record_PilotBattle, _PilotMonthlyData);

static int32_t SecondsUntil(int64_t nTheEpoch) {
    // Subtracts in double, then cuts to a 32-bit count of seconds; a moment already past gives a
    // negative number.
    return Trunc(static_cast<double>(nTheEpoch) - static_cast<double>(Global::NowUnixTime()));
}

bool _PCInfo::isFleetVIP() const { return Global::NowUnixTime() < nFleetVIPExpire; }
// The comparison is strict, so in the very second of the expiry the membership is already over.
bool _PCInfo::isMembership() const { return Global::NowUnixTime() < nMembershipExpireEpoch; }
int32_t _PCInfo::nRemainMembershipSec() const { return std::max(SecondsUntil(nMembershipExpireEpoch), 0); }
int32_t _PCInfo::nRemainFleetVIPSec() const { return SecondsUntil(nFleetVIPExpire); }
// Both tick values are in milliseconds, so a difference of 90500 gives 90 seconds.
int64_t _PCInfo::nStayConnectSec() const { return (Global::GetTickCount() - nStayConnectStartEpoch) / 1000; }
std::string _PCInfo::ToString() const { return Format("{0} : LV.{1} {2}", nPilotIdx, nLevel, szNickName); }

// CopyPlayer does not touch nLastUpdateUnixEpoch or bIsLogin. Whoever needs nRecentLoginSec must
// set the epoch separately.
_PCSimpleInfo::_PCSimpleInfo(const _PCInfo& pc) { CopyPlayer(*this, pc); }
_PCSimpleInfo::_PCSimpleInfo(const _MissionPCInfo& pc) { CopyPlayer(*this, pc); }
Ptr<_PCInfo> _PCSimpleInfo::ToPCInfo() const {
    auto pc = Make<_PCInfo>();
    // Fills just what the two forms share. Money, experience and the account's keys keep their
    // defaults, so the result is no substitute for the player's own _PCInfo.
    CopyPlayer(*pc, *this);
    return pc;
}
int64_t _PCSimpleInfo::nRecentLoginSec() const { return Global::NowUnixTime() - nLastUpdateUnixEpoch; }

// For the lists: the player without the equipment, but with the hero's item.
template <class Row> static void Fill(Row& row, const auto& pc, int32_t nTheNoPlane) {
    row.nPilotIdx = pc.nPilotIdx;
    row.szNickName = pc.szNickName;
    row.nLevel = pc.nLevel;
    // The cast follows the row's own type: _MicroPCInfo keeps a NATION, _RankPCInfo a plain
    // number.
    row.nNationCode = static_cast<decltype(row.nNationCode)>(pc.nNationCode);
    row.nCountryCode = pc.nCountryCode;
    auto plane = pc.equippedPlaneItem();
    // Without a hero's item the caller's value goes in: -1 for _MicroPCInfo, 0 for _RankPCInfo.
    // Keep the two apart when comparing rows.
    row.nPlaneInfoIdx = plane ? plane->nInfoIdx : nTheNoPlane;
}

_MicroPCInfo::_MicroPCInfo(const _PCInfo& pc) { Fill(*this, pc, -1); }
_MicroPCInfo::_MicroPCInfo(const _PCSimpleInfo& pc) { Fill(*this, pc, -1); }
_MicroPCInfo::_MicroPCInfo(const _MissionPCInfo& pc) { Fill(*this, pc, -1); }

_RankPCInfo::_RankPCInfo(const _PCInfo& pc, int64_t nTheTotalPower) {
    Fill(*this, pc, 0);
    nTotalPower = nTheTotalPower;
}
_RankPCInfo::_RankPCInfo(const _MissionPCInfo& pc, int64_t nTheTotalPower) {
    Fill(*this, pc, 0);
    nTotalPower = nTheTotalPower;
}
// For a player known by number and name alone; level, nation and hero's item keep their defaults.
_RankPCInfo::_RankPCInfo(int64_t nThePilotIdx, Text szTheNickName, int64_t nTheTotalPower) {
    nPilotIdx = nThePilotIdx;
    szNickName = std::move(szTheNickName);
    nTotalPower = nTheTotalPower;
}

_TotalRankPCInfo::_TotalRankPCInfo(const _PCInfo& pc) { microPCInfo = Make<_MicroPCInfo>(pc); }
_TotalRankPCInfo::_TotalRankPCInfo(const _PCInfo& pc, const Ptr<_Record_PilotBattle>& record) : _TotalRankPCInfo(pc) {
    battleRecord = record;
    nExp = pc.nExp;
}
_TotalRankPCInfo::_TotalRankPCInfo(int64_t nThePilotIdx, Text szTheNickName) {
    // The row must exist before the number and name can go in, and nPilotIdx() reads from it too.
    microPCInfo = Make<_MicroPCInfo>();
    microPCInfo->nPilotIdx = nThePilotIdx;
    microPCInfo->szNickName = std::move(szTheNickName);
}

void _Record_Pilot::Init() {
    nShopBuyCnt = nGachaBuyCnt = nBlackMarketBuyCnt = nTreePlaneMakeCnt = nUpgradeFail = 0;
    nShopUseGhem = nShopUseCash = nBlackMarketUseCash = nBallonDonationGhem = 0;
    // Clearing first makes resize write ten fresh zeros, for levels 0 to 9; resize alone would
    // keep the old counts.
    nUpgradeSuccessz.clear();
    nUpgradeSuccessz.resize(10);
}

int32_t _Record_Pilot::GetUpgradeSuccess(int32_t nTheUpgrade) const {
    // A negative level turns into a huge size_t and so fails the range check below, giving 0.
    auto level = static_cast<size_t>(nTheUpgrade);
    return level < nUpgradeSuccessz.size() ? nUpgradeSuccessz[level] : 0;
}

int32_t _Record_Pilot::GetUpgradeSuccessBiggerThen(int32_t nTheMinUpgrade) const {
    int32_t sum = 0;
    // Clamped before the cast, or a negative minimum would skip the whole list. With counts 4, 2,
    // 1 for levels 0 to 2, a minimum of 1 gives 3.
    for (auto level = static_cast<size_t>(std::max(nTheMinUpgrade, 0)); level < nUpgradeSuccessz.size(); ++level)
        sum += nUpgradeSuccessz[level];
    return sum;
}

// Of the six kinds of battle.
static int64_t Sum(const _Record_PilotBattle& r, int64_t _BattleRecord::*count) {
    int64_t sum = 0;
    // The cast gives the list one common pointer type, as missionRecord is of a derived class.
    // Acts are not added in, and a missing record counts as nothing.
    for (auto* record : {static_cast<_BattleRecord*>(r.missionRecord.get()), r.challengeRecord.get(),
                         r.raidRecord.get(), r.pvpRecord.get(), r.rvrRecord.get(), r.fleetWarRecord.get()})
        if (record) sum += record->*count;
    return sum;
}

void _Record_PilotBattle::Init() {
    nTotalPlaySec = 0;
    // Reset with the table of its own class, not that of _BattleRecord as the others below.
    if (missionRecord) record::Reset(record::InfoOf<_BattleMissionRecord>(), *missionRecord);
    for (auto& totals : {challengeRecord, raidRecord, pvpRecord, rvrRecord, fleetWarRecord})
        if (totals) record::Reset(record::InfoOf<_BattleRecord>(), *totals);
}

int64_t _Record_PilotBattle::nRVRJoin() const { return rvrRecord ? rvrRecord->nPlayCnt() : 0; }
int64_t _Record_PilotBattle::nTotalKill() const { return Sum(*this, &_BattleRecord::nKill); }
int64_t _Record_PilotBattle::nTotalDeath() const { return Sum(*this, &_BattleRecord::nDeath); }
int64_t _Record_PilotBattle::nTotalAssist() const { return Sum(*this, &_BattleRecord::nAssist); }
float _Record_PilotBattle::fTotalKDRatio() const {
    // Deaths count as at least 1, which avoids a division by zero: 7 kills without a death give 7.
    return static_cast<float>(nTotalKill() / std::max<int64_t>(nTotalDeath(), 1));
}
int64_t _Record_PilotBattle::nTotalKDRatio() const { return Trunc<int64_t>(fTotalKDRatio() * 10000); }

}
