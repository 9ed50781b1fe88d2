// What the missions of the older game cost, and what they dropped.
#include "core/numbers.h"
#include "linker.h"
#include "records/events.h"
#include "tables/areas.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/rewards.h"

using namespace InfozLib;

namespace _MissionLib {

// A room without an area counts as grade 1, so callers need no special case.
int32_t MissionRoom::m_nGrade() const {
    auto* area = GetArea();
    return area ? area->nStar4Mission : 1;
}

// Battle types without a price of their own give -1, which is not the same as a price of 0.
int32_t MissionRoom::GetUseFuel() const {
    switch (nBattleType()) {
    case BATTLE_TYPE::MISSION: return GlobalValue::nUseFuel_Mission;
    case BATTLE_TYPE::RVR: return GlobalValue::nUseFuel_RVR;
    case BATTLE_TYPE::CHALLENGE: return GlobalValue::nUseFuel_Challenge;
    case BATTLE_TYPE::RAID: return GlobalValue::nUseFuel_Raid;
    case BATTLE_TYPE::PVP: return GlobalValue::nUseFuel_PVP;
    default: return -1;
    }
}

// -- Drops

int32_t MissionRoom::GetRandExchangeItemInfoIdx() const {
    // Events are rolled in order and the first hit ends the search, so a later one has only what
    // the earlier ones leave. With two events at 10 of 100, the second comes up in 9 of 100 cases.
    if (m_eventSync)
        for (auto& event : m_eventSync->eventExchangez)
            if (Dice::Battle().Roll(1, event->nDropMaxPercent) <= event->nDropPercent) return event->nNeedInfoIdx;
    return -1;
}

const ItemInfo* MissionRoom::CalcDropItemPercent(const Text& szTheNpcStar, float fTheDropBonus) const {
    auto* area = GetArea();
    return area ? CalcDropItemPercent(area->szStar4Mission, szTheNpcStar, fTheDropBonus) : nullptr;
}

const ItemInfo* MissionRoom::CalcDropItemPercent(const Text& szTheMissionStar, const Text& szTheNpcStar,
                                                 float fTheDropBonus) const {
    // An event item goes before everything else and does not depend on the drop chance or the
    // bonus.
    if (auto* token = Infoz<ItemInfo>(GetRandExchangeItemInfoIdx())) return token;
    auto nChance = Trunc(GlobalValue::fDropRewardProbability * 10000);
    // Chances are counted in ten-thousandths, and the bonus is a factor whose part above 1 is
    // added. A probability of 0.25 gives 2500, a bonus of 1.5 adds 1250, and a roll of up to 3750
    // drops something.
    nChance = Sum(nChance, Trunc((fTheDropBonus - 1) * static_cast<float>(nChance)));
    if (Dice::Battle().Roll(1, 10000) > nChance) return nullptr;
    auto* tiers = Infoz<After_RewardProbabilityInfoz>(szTheMissionStar, szTheNpcStar);
    return tiers ? Infoz<ItemInfo>(DrawTierItem(*tiers, "CalcDropItemPercent")) : nullptr;
}

// The stars of the item are drawn, then one that has them.
const ItemInfo* MissionRoom::CalcDropItemPercent_OLD(const Text& szTheMissionStar) const {
    if (Dice::Battle().Roll(1, 100) > GlobalValue::nMissionDropPercent) return nullptr;
    auto* stars = Sheet<After_DropItemPercentInfoz>().Find(szTheMissionStar);
    if (!stars) {
        m_Host.OutputLog("After_DropItemPercentInfoz({0}) Find Error", szTheMissionStar);
        return nullptr;
    }
    auto nRoll = Dice::Battle().Roll(1, 100);
    for (auto& star : stars->_data) {
        // The roll is worn down by each share until it reaches 0 or less. With shares 60, 30 and
        // 10, a roll of 75 leaves 15 after the first and -15 after the second, so the second is
        // taken. If the shares add up to less than the roll, nothing drops.
        if ((nRoll -= star->nPercent) > 0) continue;
        auto* items = Sheet<After_ItemStarGroupForDropInfoz>().Find(star->szItemStar);
        if (items && !items->_data.empty()) return DrawOne(items->_data).get();
        m_Host.OutputLog("After_ItemStarGroupForDropInfoz({0}) Find Error", star->szItemStar);
        break;
    }
    return nullptr;
}

const ItemInfo* MissionRoom::CalcClearItemPercent() const {
    auto* area = isMission() ? GetArea() : nullptr;
    // The fixed chance is a fraction, so 0.25 wins on rolls 1 to 25. Only missions with an area
    // get as far as rolling.
    if (!area || Dice::Battle().Roll(1, 100) > Trunc(area->fRewardProbability_Fix * 100)) return nullptr;
    return Infoz<ItemInfo>(Trunc(area->fRewardItemInfoIdx));
}

// -- The end

Ptr<_BattleReward> MissionRoom::GetPilotBattleEndReward(int64_t nThePilotIdx) {
    // The index operator makes an empty entry for a new pilot, which is filled at once, so the
    // caller never gets null. Later calls give the same reward, so several sources can add to it.
    auto& reward = m_EndRewardz[nThePilotIdx];
    if (!reward) reward = Make<_BattleReward>();
    return reward;
}

// The outcome was decided elsewhere and is only taken over here. The records are replaced only if
// the sync brings ranks, otherwise the room's own stay. The handler is told last, so it finds the
// room already in its final state.
void MissionRoom::OnLocalMissionEnd(const Ptr<_BattleEndSync>& sync) {
    m_bIsDelWaiting = true;
    m_RoomInfo->nWaveIdx = sync->nEndWaveIdx;
    m_MissionClearRankInfo = sync->clearRankInfo;
    if (m_MissionClearRankInfo) m_Recordz = m_MissionClearRankInfo->missionRecordz;
    Tell(m_Host.m_fnOnMissionEnd, sync);
}
}
