/*
 * Holds the small rules of the hero's content: the daily reset of the arena, the step of
 * recommended packages, the damage sums of a fight, the start of a dungeon run and the wait for a
 * boss. A fight calls Init before it adds damage.
 */
#include "hero_content.h"
#include "battle_participants.h"
#include "core/clock.h"
#include "core/numbers.h"
#include "core/record_tables.h"
#include "post.h"
#include "rewards.h"

namespace _Preset {

RECORD_TABLES(_VDL_DungeonPlayData, _VDL_Record, _VDL_BattleRecord, _VDL_QuestInfo, _VDL_DailyQuest);
RECORD_TABLES(_VDL_SevenDayChallengeState, _VDL_TimeRewardSaveData, _VDL_BattleStageRewardSaveData, _VDL_PVPSaveData);
RECORD_TABLES(_VDL_NotiFlagData, _VDL_PostBoxSaveData, _VDL_ForgingItemSaveData, _VDL_ForgingSaveData);
RECORD_TABLES(_VDL_PotionSaveData, _VDL_FastCombatSaveData, _MovieADRewardStep, _VDL_ConfigSaveData);
RECORD_TABLES(_VDL_RecommendAutoEquipWaitInfo, VDL_FastCombatResult, _VDL_PVPRecord, _VDL_DungeonCurrentRecord);
RECORD_TABLES(_VDL_DungeonPCInfo, _VDL_WorldBossState);

// Doesn't look at nDayOfYear: the caller decides that a new day has begun and notes it.
void _VDL_PVPSaveData::InitDaily() {
    nTicketBuyCnt = 0;
    bIsDailyRewardRecv = false;
    nTimeRewardRecvHHMM = -1;
    nFreeTicketLastChargeEpoch = 0;
}

// A step above 0 wins over the flags. With step 0, the second flag gives 2 even if the first is
// not set.
int32_t _VDL_NotiFlagData::GetRecommendIAPBuyStep() const {
    if (nRecommendIAPBuyStep > 0) return nRecommendIAPBuyStep;
    return bIsRecommendIAPBuy2 ? 2 : bIsRecommendIAPBuy ? 1 : 0;
}

void _VDL_PVPRecord::Init() {
    using Pos = ITEM_EQUIPPOS;
    nMyAtkz = nMyHealz = nEnemyAtkz =
        nEnemyHealz = {{Pos::CHARACTER, 0}, {Pos::MERCENARY1, 0}, {Pos::MERCENARY2, 0}, {Pos::MERCENARY3, 0}};
}

// Adds as double, because 2,000,000,000 and 500,000,000 together would overflow int32_t before
// Trunc could see the sum.
static void AddDamage(int32_t& nSum, int32_t nTheDmg) { nSum = Trunc(double(nSum) + nTheDmg); }

void _VDL_PVPRecord::AddMyAtk(ITEM_EQUIPPOS nThePos, int32_t nTheDmg) { AddDamage(nMyAtkz[nThePos], nTheDmg); }
void _VDL_PVPRecord::AddEnemyAtk(ITEM_EQUIPPOS nThePos, int32_t nTheDmg) { AddDamage(nEnemyAtkz[nThePos], nTheDmg); }

void _VDL_DungeonCurrentRecord::Init() {
    nKillCnt = nTotalAttackDemage = 0;
    nAttackBuffLevel = 0;
    rewardz.clear();
}

// At the very second of nRespawnEpoch this is 0, and bIsAlive still says no; one second later it
// is -1, and the boss is alive.
int32_t _VDL_WorldBossState::nRemainRespawnSec() const { return Trunc(double(nRespawnEpoch - Global::NowUnixTime())); }
}
