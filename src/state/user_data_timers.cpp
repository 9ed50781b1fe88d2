// What runs out, comes back or starts anew each day.
#include "core/numbers.h"
#include "core/result_codes.h"
#include "post_data.h"
#include "tables/enums.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/pvp.h"
#include "tables/rewards.h"
#include "texts/contents.h"
#include "user_data.h"
#include "util.h"

namespace Link {
using namespace InfozLib;
using K7DAzi::Util::SecondsUntil;

// -- Potions and other effects

int32_t UserData::GetExpPotionRemainSec() const { return SecondsUntil(potionSaveData->nExpPotionEndEpoch); }
int32_t UserData::GetAtkBuffPotionRemainSec() const { return SecondsUntil(potionSaveData->nAtkBuffPotionEndEpoch); }
int32_t UserData::GetItemEffectRemainSec(int32_t nTheEffectIdx) const {
    auto effect = pcinfo->dicItemEffect.get(nTheEffectIdx);
    // An effect the player has not got counts as run out.
    return effect ? SecondsUntil(effect->nExpireEpoch) : 0;
}
bool UserData::IsAutoPremium() const { return GetItemEffectRemainSec(Int(ITEMEFFECT_IDX::AUTO_PREMIUM)) > 0; }

// -- Advertisements

static UserData::MovieAdBuff AdBuff(int32_t nBuffSec, const Timer& coolTime) {
    auto nCoolTimeSec = coolTime.GetRemainSec();
    // The last field tells whether another advertisement may be watched: the cool time is over and
    // no more than one period of the buff is left. With a period of 30 minutes, 1800 seconds left
    // allows it and 1801 does not.
    return {nBuffSec, nCoolTimeSec, nCoolTimeSec < 1 && nBuffSec <= GlobalValue::nMovieAdBuffPeriodMin * 60};
}
UserData::MovieAdBuff UserData::GetMovieAdAttackBuffRemainSec() const {
    return AdBuff(GetItemEffectRemainSec(Int(ITEMEFFECT_IDX::ATTACK_BUFF)), m_movieAdBuffAttackCoolTime);
}
UserData::MovieAdBuff UserData::GetMovieAdGhemBuffRemainSec() const {
    return AdBuff(GetItemEffectRemainSec(Int(ITEMEFFECT_IDX::GHEM_BUFF)), m_movieAdBuffGhemCoolTime);
}
void UserData::SetMovieAdAttackBuffCoolTime() {
    // The table holds minutes and the timer takes milliseconds, hence 60000.
    m_movieAdBuffAttackCoolTime.Set(GlobalValue::nMovieAdBuffCoolTimeMin * 60000);
}
void UserData::SetMovieAdGhemBuffCoolTime() {
    m_movieAdBuffGhemCoolTime.Set(GlobalValue::nMovieAdBuffCoolTimeMin * 60000);
}

// The step is the row of the day's last reward, counted on where the rows begin again; the row says how long to wait
// for the next one.
static _MovieADRewardStep& AdStepToday(_MovieADRewardStep& step) {
    if (!step.nLastRecvEpoch || !K7DAzi::Util::IsToday(step.nLastRecvEpoch)) {
        // -1 means that no reward was taken today, so the first increase in SetMovieAdView lands
        // on step 0.
        step.nLastRecvStep = -1;
        step.nLastRecvEpoch = 0;
    }
    return step;
}

void UserData::SetMovieAdView() {
    // The step is raised before the time is written. AdStepToday judges by the old time, and with
    // the new one in place yesterday's step would be counted on.
    ++AdStepToday(*movieAdRewardStep).nLastRecvStep;
    movieAdRewardStep->nLastRecvEpoch = GetVDLServerTimeEpoch();
}

UserData::MovieAdReward UserData::GetNextMovieAdReward() {
    static constexpr int32_t kMaxPerDay = 17;
    auto nStep = AdStepToday(*movieAdRewardStep).nLastRecvStep;
    auto nRows = static_cast<int32_t>(Sheet<MovieAdRewardInfo>().size());
    // Steps 0 to 16 make up the 17 rewards of a day. Past that, or with an empty table, the result
    // is blank.
    if (!nRows || nStep + 1 >= kMaxPerDay) return {};
    // The step keeps counting while the rows repeat, so row indexes have to run from 0 without
    // gaps. With 5 rows and a last step of 6, the next reward is row 7 % 5 = 2 and the wait comes
    // from row 6 % 5 = 1.
    auto* next = Infoz<MovieAdRewardInfo>((nStep + 1) % nRows);
    auto* last = nStep < 0 ? nullptr : Infoz<MovieAdRewardInfo>(nStep % nRows);
    // Nothing was taken today, or the last row is missing, so there is no wait. The whole wait is
    // given as 1 and not 0.
    if (!last) return {next, 0, 1};
    auto nEnd = movieAdRewardStep->nLastRecvEpoch + last->nCoolTimeSec;
    return {next, SecondsUntil(nEnd), last->nCoolTimeSec};
}

// -- The arena

void UserData::CheckPVPData() {
    auto nToday = K7DAzi::Util::Today();
    // The stored day is compared with today's day of the year, so the daily values are reset at
    // the first check on another day and left alone for the rest of it.
    if (pvpSaveData->nDayOfYear == nToday) return;
    pvpSaveData->InitDaily();
    pvpSaveData->nDayOfYear = nToday;
}
void UserData::CheckPVPTicketRefresh() {
    CheckPVPData();
    // The last argument asks for the daily refill, which brings the tickets up to the default on a
    // new day however few terms have passed.
    K7DAzi::Util::CheckChargeTimer(pvpSaveData->nTicketRemainCnt, pvpSaveData->nFreeTicketLastChargeEpoch,
                                   GlobalValue::nPVPTicketDefault, GlobalValue::nPVPTicketFreeChargeTermSec, true);
}
void UserData::UsePVPTicket() {
    // Recharging comes first, so the ticket is taken from an up-to-date count.
    CheckPVPTicketRefresh();
    pvpSaveData->nTicketRemainCnt = std::max(pvpSaveData->nTicketRemainCnt - 1, 0);
    // A start of 0 means that no charge is running, and just then it begins now. Setting it on
    // each use would push back a wait already under way; leaving it at 0 would make the next check
    // fill the tickets at once.
    if (!pvpSaveData->nFreeTicketLastChargeEpoch) pvpSaveData->nFreeTicketLastChargeEpoch = GetVDLServerTimeEpoch();
}
void UserData::IncPVPTicket() {
    // Bought tickets may exceed the default. CheckChargeTimer leaves such a count alone, and
    // charging resumes when it falls below the default.
    ++pvpSaveData->nTicketRemainCnt;
    ++pvpSaveData->nTicketBuyCnt;
}
int32_t UserData::GetPVPTicketRemain() {
    CheckPVPTicketRefresh();
    return pvpSaveData->nTicketRemainCnt;
}
int32_t UserData::GetPVPTicketBuyCnt() {
    CheckPVPData();
    return pvpSaveData->nTicketBuyCnt;
}
int32_t UserData::GetPVPTicketTotal() const { return GlobalValue::nPVPTicketDefault; }
int32_t UserData::GetPVPTicketFreeChargeRemainSec() {
    // GetPVPTicketRemain also moves the start of the charge on, so it has to run before that start
    // is read below.
    if (GetPVPTicketRemain() >= GetPVPTicketTotal()) return 0;
    auto nEnd = pvpSaveData->nFreeTicketLastChargeEpoch + GlobalValue::nPVPTicketFreeChargeTermSec;
    return SecondsUntil(nEnd);
}
static int32_t SecondsLeftOfPart(int32_t nHours) { // the day has parts of that length
    auto nSec = nHours * 3600;
    // Parts are counted from midnight on the server's wall clock, so nHours has to divide 24. At
    // 04:10 with parts of 3 hours, 4200 seconds of the part are gone and 6600 are left, up to
    // 06:00.
    return nSec - static_cast<int32_t>(K7DAzi::Util::GetServerTime().seconds % nSec);
}
int32_t UserData::GetPVPDailyRewardRemainSec() {
    CheckPVPData();
    return pvpSaveData->bIsDailyRewardRecv ? SecondsLeftOfPart(24) : 0;
}
int32_t UserData::GetPVPTimeRewardRemainSec() {
    static constexpr int32_t kHours = 3;
    CheckPVPData();
    auto nRecvHHMM = pvpSaveData->nTimeRewardRecvHHMM;
    // A negative value means not received. Otherwise both hours are divided into parts of 3:
    // received at 1410 gives 14 / 3 = 4, and at 13 or 14 o'clock the current part is also 4, while
    // at 15 it is 5 and the reward is due.
    bool bIsRecv = nRecvHHMM >= 0 && nRecvHHMM / 100 / kHours == Calendar(GetVDLServerDateTime()).hour / kHours;
    return bIsRecv ? SecondsLeftOfPart(kHours) : 0;
}
int32_t UserData::GetPVPSeasonRemainSec() const { return K7DAzi::Util::GetVDLPVPRemainSeasonSec(); }
const PVPMissionInfo* UserData::GetPVPMissionInfo() const { return Infoz<PVPMissionInfo>(nPVPMissionInfoIdx()); }

// Attack buffs grow by a fifth a level.
static float AttackBuff(int32_t nTheLevel) { return 1 + 0.2f * static_cast<float>(nTheLevel); }
// Level 0 leaves the attack at 1, level 3 gives 1 + 0.2 * 3 = 1.6.
float UserData::GetPVPAttackBuffValue() const { return AttackBuff(nPVPAttackBuffLevel()); }
float UserData::GetNextPVPAttackBuffValue() const { return AttackBuff(nPVPAttackBuffLevel() + 1); }

int32_t UserData::nDungeonAttackBuffLevel() const {
    auto run = GetVDLCurrentDungeonRecordData();
    // Outside a dungeon there is no run to hold a level, so the buff value falls back to 1.
    return run ? run->nAttackBuffLevel : 0;
}
float UserData::GetDungeonAttackBuffValue() const { return AttackBuff(nDungeonAttackBuffLevel()); }
float UserData::GetNextDungeonAttackBuffValue() const { return AttackBuff(nDungeonAttackBuffLevel() + 1); }
bool UserData::IncDungeonAttackBuffLevel() {
    auto run = GetVDLCurrentDungeonRecordData();
    if (run) ++run->nAttackBuffLevel;
    return bool(run);
}

// -- The guardian fights by itself for a time

static int32_t GuardianAutoBuyCntToday(const _PCInfo& pc) {
    // The stored count belongs to the stored day. On another day it reads as 0, and the record
    // itself is not rewritten until the next purchase.
    return pc.nSpeicalSkillAutoBuyDayOfYear == K7DAzi::Util::Today() ? pc.nSpecialSkillAutoBuyCnt : 0;
}
int32_t UserData::GetVDLGuardianAutoRemainSec() const { return SecondsUntil(pcinfo->nSpecialSkillAutoEndEpoch); }
int32_t UserData::GetVDLGuardianAutoCashPrice() const {
    static constexpr int32_t kPrices[] = {0, 1, 3, 5};
    // The first purchase of a day is free, the next two cost 1 and 3, and from the fourth on the
    // price stays at 5.
    return kPrices[std::clamp(GuardianAutoBuyCntToday(*pcinfo), 0, 3)];
}
ERRCODE UserData::ReqVDLGuardianAutoBuy() {
    // The price of 0 passes UseCash as well, so the free purchase needs no branch of its own.
    if (!UseCash(GetVDLGuardianAutoCashPrice())) return ERRCODE::FAIL_CASH;
    auto& nEnd = pcinfo->nSpecialSkillAutoEndEpoch;
    // Time is added to whichever is later, the running end or now. Ten minutes left are kept on
    // top of the new ones, while an end long past does not eat into them.
    nEnd = std::max(nEnd, GetVDLServerTimeEpoch()) + GlobalValue::nGuardianAutoBuyMin * 60;
    // The count has to be worked out before the day is stamped below. With today's stamp already
    // set, an old count of another day would pass for today's.
    pcinfo->nSpecialSkillAutoBuyCnt = GuardianAutoBuyCntToday(*pcinfo) + 1;
    pcinfo->nSpeicalSkillAutoBuyDayOfYear = K7DAzi::Util::Today();
    Report();
    return ERRCODE::SUCCESS;
}

// -- Being a member, and staying

void UserData::CheckMembershipReward() {
    static constexpr int32_t kTitle = Say::YourDailyAmber;
    if (!m_membershipTimer.isExpire()) return;
    // Set before the conditions are looked at, so they are checked at most once a minute, whatever
    // they yield.
    m_membershipTimer.Set(60000);
    auto nNow = GetVDLServerTimeEpoch();
    // Stops when the membership has run out or today's supply was already sent.
    if (nNow >= pcinfo->nMembershipExpireEpoch || K7DAzi::Util::IsToday(pcinfo->nLastMembershipSupplyEpoch)) return;
    PostDataMgr::Instance().MakePostBox(
        kTitle, {Make<_EventRewardInfo>(POST_TYPE::CASH, Int(ITEMIDX::CASH), GlobalValue::nMembershipDailyCashSupply)},
        30 * 86400);
    // This stamp is what keeps the supply to one a day.
    pcinfo->nLastMembershipSupplyEpoch = nNow;
}

void UserData::InitStayConnectData() {
    pcinfo->nStayConnectStartEpoch = Global::GetTickCount();
    pcinfo->nStayConnectRewardIdx = 0;
}
int32_t UserData::GetConnectStaySec() const { return static_cast<int32_t>(pcinfo->nStayConnectSec()); }
int32_t UserData::GetNextStayConnectRewardRemainSec() const {
    // Rewards fall due by the hour. With index 1 and a stay of 5000 seconds, 3600 * 2 - 5000 =
    // 2200 are left; the result is negative when one is overdue.
    return 3600 * (pcinfo->nStayConnectRewardIdx + 1) - GetConnectStaySec();
}

bool UserData::GetNextStayConnectReward(int32_t& nOutGroupIdx, int32_t& nOutRemainSec) const {
    // Both outputs are set up front, so they hold -1 and 0 when the function returns false.
    nOutGroupIdx = -1;
    nOutRemainSec = 0;
    // Takes the first row of the first group of a step, and null if the step is missing or blank.
    auto first = [](const After_RewardStayConnectedInfoz* step) -> const RewardStayConnectedInfo* {
        return step && !step->_data.empty() && !step->_data.begin()->value.empty()
                   ? step->_data.begin()->value.begin()->value.get()
                   : nullptr;
    };
    Sheet<After_RewardStayConnectedInfoz> steps;
    int32_t nCycleSec = 0, nStepCnt = static_cast<int32_t>(steps.size());
    // The largest nSecond of the steps is the length of one round.
    for (auto* step : steps)
        if (auto* row = first(step)) nCycleSec = std::max(nCycleSec, row->nSecond);
    // The reward index keeps growing while the steps repeat, so it is split into a step and a
    // number of full rounds.
    auto nNext = pcinfo->nStayConnectRewardIdx + 1;
    auto* next = nStepCnt ? first(steps.Find(nNext % nStepCnt)) : nullptr;
    if (!next) return false;
    nOutGroupIdx = next->nGroupIdx;
    // With 4 steps and a round of 3600 seconds, reward 6 is step 6 % 4 = 2 after 6 / 4 = 1 full
    // round, so 3600 is added to its nSecond. The result turns negative once the reward is due.
    nOutRemainSec = next->nSecond + nNext / nStepCnt * nCycleSec - GetConnectStaySec();
    return true;
}

// -- What is shown once a day, and timers of screens

bool UserData::IsEventPopupDailyClose() const { return pcinfo->nEventPopupDailyClose == Util::GetYYMMDD(); }
void UserData::SetEventPopupDailyClose(bool bIsClose) {
    // 0 stands for no day, so the popup counts as not closed.
    pcinfo->nEventPopupDailyClose = bIsClose ? Util::GetYYMMDD() : 0;
}

void UserData::SetActionTimer(int32_t nTheActionIdx, int32_t nThePeriodSec, int32_t nTheCoolTimeSec) {
    // The cool time is counted from the end of the period: 60 and 30 seconds give timers of 60,000
    // and 90,000 milliseconds. The sums run in 64 bits because the milliseconds of a long period
    // would not fit 32.
    m_actionTimerz[nTheActionIdx] = {Timer(nThePeriodSec * int64_t{1000}),
                                     Timer((int64_t{nThePeriodSec} + nTheCoolTimeSec) * 1000)};
}
void UserData::GetActionTimerPeriodRemainSec(int32_t nTheActionIdx, int32_t& nOutPeriodSec,
                                             int32_t& nOutCoolTimeSec) const {
    // Looked up with find, so asking for an action without timers adds none and gives 0 for both.
    auto timer = m_actionTimerz.find(nTheActionIdx);
    bool bIsSet = timer != m_actionTimerz.end();
    nOutPeriodSec = bIsSet ? timer->second.period.GetRemainSec() : 0;
    nOutCoolTimeSec = bIsSet ? timer->second.cooltime.GetRemainSec() : 0;
}
}
