// What a beaten boss, a dungeon run and the end of a mission bring.
#include "records/rewards.h"
#include "core/codes.h"
#include "core/dice.h"
#include "core/numbers.h"
#include "formulas/item_calc_origin.h"
#include "linker.h"
#include "records/battle_room_messages.h"
#include "records/events.h"
#include "records/hero_messages.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/areas.h"
#include "tables/dungeons.h"
#include "tables/enums.h"
#include "tables/infoz_mgr.h"
#include "tables/missions.h"
#include "tables/rewards.h"

using namespace InfozLib;

namespace _MissionLib {

// Works out what players are given at three points: a cleared stage boss, the start of a dungeon
// run and the end of a mission. Boss rewards go into the user data at once and are then shown to
// the room, while the dungeon part only lays out a list with zero counts. At a mission's end the
// records are ranked first; then CalcEndReward scales the base amounts from GetEndReward for each
// pilot, with an item drawn on a win, and the whole result goes to the host in one sync message.
void MissionRoom::SendBroadcast_BattleStageBossClear() {
    auto* me = Link::_::mydata;
    if (!me) return;
    Link::RewardList rewards;
    auto* stage = Infoz<BattleStageInfo>(me->nBattleStage());
    auto item = K7DAzi::Util::GetRandEquipItem(me->nBattleStage());
    // Slots of type NONE are left out here, so the callers can pass a stage's slots without
    // checking them.
    auto add = [&](POST_TYPE nType, int32_t nInfoIdx, int32_t nCnt, int32_t nGrade = 1, int32_t nQuality = 1) {
        if (nType != POST_TYPE::NONE)
            rewards.push_back(Make<_EventRewardInfo>(nType, nInfoIdx, nCnt, nGrade, nQuality));
    };
    // The first slot decides for all four: if it is empty, the others are not looked at and the
    // drawn rewards are given instead.
    if (stage && stage->nBossRewardType0 > 0) {
        add(ToRewardType(stage->nBossRewardType0), stage->nBossRewardInfoIdx0, stage->nBossRewardCnt0);
        add(ToRewardType(stage->nBossRewardType1), stage->nBossRewardInfoIdx1, stage->nBossRewardCnt1);
        add(ToRewardType(stage->nBossRewardType2), stage->nBossRewardInfoIdx2, stage->nBossRewardCnt2);
        add(ToRewardType(stage->nBossRewardType3), stage->nBossRewardInfoIdx3, stage->nBossRewardCnt3);
    } else {
        if (item) add(POST_TYPE::ITEM, item->nInfoIdx, 1, item->nGrade, item->nQuality);
        add(POST_TYPE::ITEM, Int(ITEMIDX::SLOT_UPGRADE), Dice::Game().Roll(1, 10));
        add(POST_TYPE::ITEM, Int(ITEMIDX::MERCENARY_EXPUP), Dice::Game().Roll(1, 5));
        add(POST_TYPE::GHEM, Int(ITEMIDX::GHEM), stage ? stage->nBossRewardGhem : 0);
    }
    // One by one: what finds no place in the bag must not take the others with it.
    EraseIf(rewards, [&](auto& reward) { return me->AddEventReward(reward) != ERRCODE::SUCCESS; });
    // Shuffled only after the giving, so the written order above still decides what gets the last
    // places in the bag. With four rewards n runs 3, 2, 1; with none or one the loop does not
    // start.
    for (auto n = static_cast<int32_t>(rewards.size()); --n > 0;) // shown in any order
        std::swap(rewards[static_cast<size_t>(n)], rewards[static_cast<size_t>(Dice::Show().Roll(0, n))]);

    auto msg = Answer<SM_VD_Msg_BattleStageBossClear>();
    msg->nClearBattleStage = GetNowbattleStage();
    msg->rewardz = rewards;
    SendBroadcast(msg);
    if (Link::_::req) Link::_::req->SendLocalPilotRefresh();
}

// A run starts with all it can bring, none of each.
void MissionRoom::InitDungeonRewardInfo() {
    m_currentDungeonRecord->Init();
    m_currentDungeonRecord->nStage = 0; // how deep the run before this one went, perhaps in another dungeon
    auto* dungeon = Infoz<DungeonInfo>(GetDungeonIdx());
    // An unknown dungeon still leaves the record reset, with no rewards added.
    if (!dungeon) return;
    for (auto nInfoIdx : InfozMgr::TryStingToIntList(dungeon->szRewardItemInfoIdxz))
        m_currentDungeonRecord->rewardz.push_back(Make<_EventRewardInfo>(POST_TYPE::ITEM, nInfoIdx, 0));
}

// -- The end of a mission

void MissionRoom::RankRecords(std::vector<Ptr<_MissionRecord>>& records) {
    // The sum decides: 3 kills and 500 damage (503) rank above 10 kills and 400 damage (410). It
    // is taken in 64 bits so that it can't overflow an int32_t. Equal sums keep the order they
    // came in, yet get different ranks.
    std::ranges::stable_sort(records, std::greater(),
                             [](auto& record) { return int64_t{record->nTotalKillCnt} + record->nTotalAttackDmg; });
    int32_t nRank = 0;
    for (auto& record : records) record->nRank = ++nRank;
}

void MissionRoom::SetRanks() {
    std::vector<Ptr<_MissionRecord>> records;
    // Only the pointers are copied, so sorting leaves m_Recordz alone while the ranks land in its
    // records.
    for (auto& [n, record] : m_Recordz) records.push_back(record);
    RankRecords(records);
}

void MissionRoom::OnMissionEnd() {
    SetRanks();
    bool bIsWin = Util::IsSuccessWaveIdx(nWaveIdx());
    // The member and result are one object, so the stars set further down show up in both.
    auto result = m_MissionClearRankInfo = Make<_MissionClearRankInfo>();
    result->missionRecordz = m_Recordz;
    int64_t nNowHP = 0, nMaxHP = 0, nKillCnt = 0;
    for (auto& pilot : GetPCz()) {
        // Calculated once and put in both maps, because a second call could draw another item.
        result->battleRewardz[pilot->nPilotIdx] = m_EndRewardz[pilot->nPilotIdx] = CalcEndReward(*pilot, bIsWin);
        nNowHP += pilot->nNowHP;
        nMaxHP += pilot->nMaxHP;
    }
    for (auto& [n, record] : m_Recordz) nKillCnt += record->nTotalKillCnt;
    result->nClearSec = static_cast<int32_t>(nPlaySec());
    // Taken over all pilots together and rounded down: 250 of 400 gives 62. Without any pilots it
    // is 0 rather than a division by zero.
    result->nRemainHPPercent = nMaxHP > 0 ? static_cast<int32_t>(nNowHP * 100 / nMaxHP) : 0;
    if (auto* area = bIsWin && isMission() ? GetArea() : nullptr) {
        result->bClearStar = true;
        // A goal of 0 means there is none, and its star is then not given, whatever the result.
        result->bKillStar = area->nGoalKillCnt > 0 && nKillCnt >= area->nGoalKillCnt;
        result->bRemainHPStar = area->nGoalHPPercent > 0 && result->nRemainHPPercent >= area->nGoalHPPercent;
        result->bTimeStar = area->nGoalTimeSec > 0 && result->nClearSec <= area->nGoalTimeSec;
    } else if (bIsWin && isMission())
        m_Host.OutputLog("CheckClearRank() GetInfozData fail : {0}", _id());

    auto sync = Make<_BattleEndSync>();
    sync->_id = _id();
    sync->bIsSoloPlay = m_RoomInfo->bIsSoloPlay;
    sync->clearRankInfo = result;
    sync->missionUserPlayInfoz = m_RoomInfo->dicUserPlayInfo;
    sync->nBattleType = nBattleType();
    sync->nEndWaveIdx = nWaveIdx();
    sync->nPlaySec = result->nClearSec;
    sync->nSelectedBranch = m_nSelectedBranchIdx;
    sync->nUserCnt = static_cast<int32_t>(m_RoomInfo->MissionPCInfoz.size());
    sync->szClassfiedIdx = m_RoomInfo->szClassifiedMissionIdx;
    // Set before the host is told, so that its callback already finds the room marked.
    m_bIsDelWaiting = true;
    Tell(m_Host.m_fnOnMissionEnd, sync);
    if (!m_RoomInfo->bIsSoloPlay) SendBroadcast(MakeBattleEndSync());
    UserCountChangeHandler(*this, nullptr, false, nullptr);
}

Ptr<_BattleReward> MissionRoom::CalcEndReward(const _MissionPCInfo& pilot, bool bIsWin) {
    // More players get more each.
    auto nUsers = m_RoomInfo->bIsSoloPlay ? 1 : m_RoomInfo->MissionPCInfoz.size();
    // One player gives 1.0, three give 1.4. The max keeps an empty list from wrapping around in
    // the unsigned subtraction.
    float fUsers = 1 + 0.2f * static_cast<float>(std::max<size_t>(nUsers, 1) - 1);
    float fExp, fGhem;
    ItemCalc_Origin::CalcItemExpGhemBoost(pilot, fExp, fGhem);
    if (auto event = !m_eventSync                             ? nullptr
                     : pilot.nNationCode == Int(NATION::AXIS) ? m_eventSync->eventBoostAxis
                     : pilot.nNationCode == Int(NATION::ALLI) ? m_eventSync->eventBoostAlli
                                                              : nullptr) {
        fExp *= event->fExp;
        fGhem *= event->fGhem;
    }
    // The player factor comes first and the boost works on its result: a base of 100 with three
    // players is 140, and a boost of 1.5 adds 70 to make 210.
    auto boosted = [&](int32_t nBase, float fBoost) {
        auto n = Trunc(static_cast<float>(nBase) * fUsers);
        return Sum(n, Trunc((fBoost - 1) * static_cast<float>(n)));
    };
    auto base = GetEndReward(pilot, bIsWin);
    auto reward = Make<_BattleReward>();
    reward->nItemInfoIdxz = {base.nItemInfoIdx};
    reward->nExp = boosted(base.nExp, fExp);
    reward->nGhem = boosted(base.nGhem, fGhem);
    // Only item and event boosts are in the ratio, not the player factor: 1.5 is shown as 50.
    reward->nBonusExpRatio = Trunc((fExp - 1) * 100);
    reward->nBonusGhemRatio = Trunc((fGhem - 1) * 100);
    // Only noted beside nGhem; it is not taken off here.
    reward->nTax = Trunc(static_cast<float>(reward->nGhem) * 0.1f);
    return reward;
}

const AreaInfoz_Origin* MissionRoom::GetArea() const {
    return Infoz<After_AreaInfoz_Origin>(m_RoomInfo->szClassifiedMissionIdx);
}

MissionRoom::EndReward MissionRoom::GetEndReward(const _MissionPCInfo&, bool bIsWin) {
    auto* area = GetArea();
    if (!area) return {};
    // Only the chosen side is evaluated, so a lost mission rolls no dice for an item.
    return bIsWin ? EndReward{area->nSuccessGhem, area->nSuccessExp, GetClearItem(*area)}
                  : EndReward{area->nFailGhem, area->nFailExp};
}

// Events may have one of their own. Otherwise a tier is drawn, and one of its items.
int32_t MissionRoom::GetClearItem(const AreaInfoz_Origin& area) const {
    auto& dice = Dice::Battle();
    if (m_eventSync)
        for (auto& event : m_eventSync->eventExtraClearReward) {
            // -1 fits any act, area or stage. The dice are rolled only for an event that fits:
            // with nPercent 5 and nMaxPercent 1000 the roll must be 5 or less. A failed roll moves
            // on to the next event, and the first success replaces the tier draw.
            auto fits = [](int32_t nWanted, int32_t n) { return nWanted == -1 || nWanted == n; };
            if (fits(event->nAct, area.nActIdx_MK2) && fits(event->nArea, area.nArea)
                && fits(event->nStage, area.nStage_MK2) && dice.Roll(1, event->nMaxPercent) <= event->nPercent)
                return event->nExtraRewardInfoIdx;
        }
    auto* chance = Infoz<After_RewardProbabilityInfoz>(area.szStar4Mission, "clear");
    return chance ? DrawTierItem(*chance, "GetItemRewardProbability") : -1;
}

int32_t MissionRoom::DrawTierItem(const RewardProbabilityInfo& chance, std::string_view szTheCaller) const {
    auto& dice = Dice::Battle();
    auto nRoll = dice.Roll(1, 100);
    int32_t nTier = 0;
    for (auto fTier : {chance.fRewardProbability_1, chance.fRewardProbability_2, chance.fRewardProbability_3,
                       chance.fRewardProbability_4, chance.fRewardProbability_5, chance.fRewardProbability_5s,
                       chance.fRewardProbability_6}) {
        // Raised for skipped tiers too, so that each column keeps its own key, from 100 up to 700.
        nTier += 100;
        // Each share is taken off the roll until nothing is left. With shares of 0.5 and 0.25, a
        // roll of 65 leaves 15 after the first and -10 after the second, so tier 200 is drawn. If
        // the shares don't use up the roll, the result is -1.
        if (fTier <= 0 || (nRoll -= Trunc(fTier * 100)) > 0) continue;
        auto* items = Sheet<After_RewardInfoz>().Find(nTier);
        // A drawn tier without items ends the search with a log line; no other tier is tried in
        // its place.
        if (items && !items->_data.empty()) return DrawOne(items->_data)->nItemInfoIdx;
        m_Host.OutputLog("{0} Exception\nGetInfozData(After_RewardInfoz, {1}) is null", szTheCaller, nTier);
        break;
    }
    return -1;
}
}
