// Small rules that many others share. They ask the tables and the game's own player, nothing else.
#pragma once
#include "core/clock.h"
#include "core/dice.h"
#include "item_data.h"
#include "records/equipment.h"
#include "rewards.h"
#include "system_open.h"
#include <optional>

namespace _Preset {
struct _PCInfo;
struct _PCSimpleInfo;
}
namespace InfozLib {
struct AirplaneInfo;
struct ItemInfo;
struct MercenaryInfo;
struct ShopListInfo;
}
namespace Link {
struct WorldBossNpcData;
}

namespace K7DAzi::Util {
using namespace _Preset;
using Link::RewardList;

// -- The server's clock: ours, until the service says how far it is off (core/clock.h tells of times in general). Times
// that are kept come from NowEpoch and are universal. GetServerTime is what the clock on the server's wall shows: only
// for hours, weekdays and the day of the year, by which daily things go.
int64_t NowEpoch();
DateTime GetServerTime();
DateTime GetServerTime(int64_t nTheEpoch);                  // what it showed then
void SetServerTime(int64_t nTheEpoch, int64_t nTheZoneSec); // as the service says it is now
int32_t Today();
bool IsToday(int64_t nTheEpoch);
int32_t DayOfYear(const DateTime&);
inline int32_t SecondsUntil(int64_t nTheEpoch) { // 0 once that is over
    return static_cast<int32_t>(std::clamp<int64_t>(nTheEpoch - NowEpoch(), 0, std::numeric_limits<int32_t>::max()));
}
int64_t GetVDLPVPSeason();                                               // its number
int32_t GetVDLPVPRemainSeasonSec();                                      // to the next Monday
constexpr const char* GetPVPOpenTimeString() { return "10:00 ~ 21:00"; } // as screens say it: the arena never closes

// What comes back over time: one after each term since the start, and all of them on a new day. The start is 0 while
// there is nothing to wait for. True: all came back because a day is over.
bool CheckChargeTimer(int32_t& nCnt, int64_t& nStartEpoch, int32_t nTheMax, int64_t nTheTermSec, bool bIsDailyReset);
int32_t SecondsUntilCharge(int64_t nTheStartEpoch, int64_t nTheTermSec); // until the next one is there, or all of them

// -- Chance
inline int32_t GetRandom(int32_t nMin, int32_t nMax) { return Dice::Game().Roll(nMin, nMax); } // both included
inline size_t GetRandomArrayIdx(size_t nTheCnt) { return nTheCnt ? size_t(GetRandom(0, int32_t(nTheCnt) - 1)) : 0; }
template <class L> auto* GetRandomElement(const L& list) { // null: there is none
    return list.size() ? &list[GetRandomArrayIdx(list.size())] : nullptr;
}

// -- Names and chat
bool CheckNickNameLength(std::string_view szTheNickName);
bool CheckProhibitionChat(std::string_view szTheText); // false: it has a forbidden word
bool CheckProhibitionName(std::string_view szTheText);
std::string GetRandomNickName();

// -- Equipment
int32_t GetRandItemQuality(int32_t nTheBattleStage);
int32_t GetRandItemGrade();
const InfozLib::ItemInfo* GetRandVDLEquipItem(int32_t nTheClass); // a VDL_CHARACTER_CLASS, or -1 for any; null: none
Ptr<_ItemInfo> GetRandEquipItem(int32_t nTheBattleStage);         // belongs to nobody yet

// Where a hero should wear this: its place is empty, or what is there (then pOutWorn) is weaker. Else NOT_EQUIPPED.
ITEM_EQUIPPOS FindRecommendEquipPos(const Ptr<_ItemInfo>&, const Ptr<_EquippedItem>&,
                                    Ptr<_ItemInfo>* pOutWorn = nullptr);
bool IsCheckItemEquipPos(const InfozLib::ItemInfo&, ITEM_EQUIPPOS);

// The older game's airplanes: what can be mounted where, whether something better than what is mounted lies around, and
// whether no research leads to one.
bool IsCheckPlaneEquipPos(const InfozLib::AirplaneInfo&, ITEM_EQUIPPOS);
bool TryCheckBetterEquip(const Link::UserData&);
bool IsPremiumPlane(int32_t nThePlaneInfoIdx);

int32_t GetEquipSlotUpgradeMaterialCnt(const Ptr<_VDLEquipSlot>&);
int32_t GetEquipSlotBuildUPMaterialCnt(const Ptr<_VDLEquipSlot>&);
int32_t GetEquipSlotUpgradeGhemPrice(const Ptr<_VDLEquipSlot>&);
int32_t GetEquipSlotBuildUpGhemPrice(const Ptr<_VDLEquipSlot>&);
bool IsEquipSlotUpgradeAble(ITEM_EQUIPPOS);

// -- Power: what the hero's things, skills and mercenaries are worth together
int32_t GetVDLCharacterPower(const Ptr<_EquippedItem>&);
int32_t GetVDLMercenaryPower(const Ptr<_EquippedItem>&);
int64_t GetVDLTotalPower(const Ptr<_EquippedItem>&);
template <class PC> int32_t GetVDLCharacterPower(const PC* pc) {
    return pc ? GetVDLCharacterPower(pc->dicEquipped) : 0;
}
template <class PC> int32_t GetVDLMercenaryPower(const PC* pc) {
    return pc ? GetVDLMercenaryPower(pc->dicEquipped) : 0;
}
template <class PC> int64_t GetVDLTotalPower(const PC* pc) { return pc ? GetVDLTotalPower(pc->dicEquipped) : 0; }

// -- Guardian and mercenaries
bool TryGetVDLGuardianUpgradePrice(int32_t& nOutGhemPrice, int32_t& nOutMaterialCnt);
std::vector<Link::SkillData> GetVDLGuardianSkillDataz();               // all; those the player lacks are at level 0
std::vector<const InfozLib::MercenaryInfo*> GetMercenarySortedSheet(); // the player's first
int32_t GetMercenaryRespawnSec();

// -- What the stage has opened
bool IsSystemOpen(VDL_UINOTI_POS);
int32_t GetSystemOpenStage(VDL_UINOTI_POS);                             // 0: there is none
VDL_UINOTI_POS GetSystemOpenUIPos(int32_t nTheBattleStage);             // what opens right there; 0: nothing
bool TryGetNextSystemOpenReward(Link::SystemOpenRewardData& OutReward); // that the player hasn't taken
Link::SystemOpenRewardData GetGoddessShoutSystemOpenData();
int32_t GetPotionOpenStage(int32_t nTheItemInfoIdx); // from which it can be drunk; 0: always, or it is none
VDL_UI GoalType2UIShortCut(int32_t nTheGoalType);    // where a quest's goal is reached; BLOCK while that is closed
int32_t GetGoalOpenStage(int32_t nTheGoalType);      // ... from which that is open; 0: always
bool IsTimeBossOpen();
std::optional<Link::WorldBossNpcData> IsWorldBossOpen(); // the last one that is
int32_t GetFieldBossNpcInfoIdx();                        // of the player's stage; 0: none

// Where on a map heroes appear, by name; "": the tables don't say.
std::string GetSpawnPosition(int32_t nTheBattleMapIdx);
std::string GetPlayerSpawnPosition(int32_t nTheBattleStage);
inline std::string GetPVPEnemySpawnPosition() { return GetSpawnPosition(302); }
inline std::string GetWorldBossPlayerSpawnPosition() { return GetSpawnPosition(203); }
inline std::string GetTimeBossPlayerSpawnPosition() { return GetSpawnPosition(202); }

// -- Rewards, the shop, events
bool TryGetVDLDungeonItemReward(int32_t nTheDungeonIdx, int32_t& nOutItemInfoIdx, int32_t& nOutCnt);
bool TryGetVDLPVPDailyReward(int32_t nTheRank, RewardList& OutRewardz); // -1: without a rank
bool TryGetVDLPVPTimeReward(int32_t nTheRank, RewardList& OutRewardz);
bool TryGetFirstChargeRewardz(RewardList& OutRewardz);    // for the player's class
bool CheckShopListBuyAble(const InfozLib::ShopListInfo&); // false: has an airplane that the player has, too
bool TryGetLimitedSaleItemInfoz(int32_t nTheStep, std::vector<Link::ItemData>& OutItemz,
                                Link::MercenaryData& OutMercenary);
bool IsUpgradeTimeNow(float& fOutBoost); // events make upgrades easier
int64_t GetUpgradeEndTimeRemainSec();
int64_t GetUpgradeStartTimeRemainSec();
bool IsGloryBallonEventTime(int32_t nTheNationCode, int64_t& nOutEndRemainSec, float& fOutExp, float& fOutGhem);
}
