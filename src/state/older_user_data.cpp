// The older game's lobby: quests, campaign, guild supplies, medals, the player's stall, fuel.
#include "older_user_data.h"
#include "core/codes.h"
#include "core/text.h"
#include "records/older/town.h"
#include "records/shop_messages.h"
#include "tables/areas.h"
#include "tables/enums.h"
#include "tables/global_value.h"
#include "tables/guild.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/progress.h"
#include "tables/quests.h"
#include "tables/rewards.h"
#include "user_data.h"

namespace Link {
using namespace InfozLib;

// -- Quests and challenges

static void ReplaceAll(auto& store, const auto& quests) {
    // A list that is empty but not null does clear the store.
    if (quests.isNull()) return; // a refusal brings no list
    store.clear();
    for (auto& quest : quests) store[quest->nQuestIdx] = quest;
}
void OlderUserData::UpdateQuestDoList(const List<Ptr<_QuestDoInfo>>& quests) { ReplaceAll(questdodic, quests); }
void OlderUserData::UpdateQuestClearList(const List<Ptr<_QuestClearInfo>>& quests) {
    ReplaceAll(questcleardic, quests);
}
void OlderUserData::UpdateQuestCompleteList(const List<Ptr<_QuestClearInfo>>& quests) {
    ReplaceAll(questcompletedic, quests);
}

// Takes over only the count, and only for a quest that is under way. Unknown quests aren't added.
void OlderUserData::OnQuestDo(const Ptr<_QuestDoInfo>& quest) {
    if (auto own = quest ? questdodic.get(quest->nQuestIdx) : nullptr) own->nDoCnt = quest->nDoCnt;
}
// Moves the quest into questcleardic from whichever of the other two stores holds it. A record
// already there is kept, so a repeated report changes nothing. OnQuestComplete works the same way
// for its own store, and between them a quest stays in one store at a time.
void OlderUserData::OnQuestClear(const Ptr<_QuestClearInfo>& quest) {
    if (!quest) return;
    questdodic.erase(quest->nQuestIdx);
    questcompletedic.erase(quest->nQuestIdx);
    if (!questcleardic.contains(quest->nQuestIdx)) questcleardic[quest->nQuestIdx] = quest;
}
void OlderUserData::OnQuestComplete(const Ptr<_QuestClearInfo>& quest) {
    if (!quest) return;
    questdodic.erase(quest->nQuestIdx);
    questcleardic.erase(quest->nQuestIdx);
    if (!questcompletedic.contains(quest->nQuestIdx)) questcompletedic[quest->nQuestIdx] = quest;
}
bool OlderUserData::IsInMyQuestList(int32_t nTheQuestIdx) const {
    return questdodic.contains(nTheQuestIdx) || questcleardic.contains(nTheQuestIdx)
           || questcompletedic.contains(nTheQuestIdx);
}
int32_t OlderUserData::GetMaxQuestRecvCnt() const { return GlobalValue::nMaxQuestRecvCnt; }
// Cleared quests still take up a place until they are completed; daily ones never do. Three
// ordinary quests and a daily one under way, with two ordinary ones cleared, make 5.
int32_t OlderUserData::GetQuestRecvCnt() const {
    auto isOrdinary = [](auto& i) { return !i.value->isDailyQuest(); };
    return static_cast<int32_t>(std::ranges::count_if(questdodic, isOrdinary)
                                + std::ranges::count_if(questcleardic, isOrdinary));
}
// Marks the places where a cleared quest is waiting, by the nRecvPos of its setup. Marks are only
// set, never taken away, so the caller should start with an empty dictionary.
void OlderUserData::QuestNotiCheck(Dict<int32_t, bool>& notiz) const {
    for (auto& [nQuestIdx, quest] : questcleardic)
        if (auto* info = Infoz<QuestSetupInfo>(nQuestIdx)) notiz[info->nRecvPos] = true;
}

// Unlike the quest lists, the store is emptied here without asking whether the list is null.
void OlderUserData::UpdateChallengePlay(const List<Ptr<_ChallengePlay>>& plays) {
    challengedic.clear();
    for (auto& play : plays) UpdateChallengePlay(play);
}
void OlderUserData::UpdateChallengePlay(const Ptr<_ChallengePlay>& play) {
    if (play) challengedic[play->nChallengeIdx] = play;
}

// -- The campaign

void OlderUserData::UpdateMissionClear(int32_t nTheMissionIdx, int32_t nTheClearRank) {
    // A negative number names no mission and must not create an entry in the dictionary.
    if (nTheMissionIdx < 0) return;
    auto& clear = missionClearDic[nTheMissionIdx];
    if (!clear) clear = Make<_MissionClearInfo>();
    clear->nMissionIdx = nTheMissionIdx;
    // The best rank stays while the count goes up each time: ranks 3 and then 1 leave rank 3 and
    // two clears.
    clear->nClearRank = std::max(clear->nClearRank, nTheClearRank);
    ++clear->nClearCnt;
}
int32_t OlderUserData::GetMissionIdxInClassfiedIdx(std::string_view szTheClassifiedIdx) {
    return _MissionClassifiedIdx(szTheClassifiedIdx).nMissionIdx;
}
void OlderUserData::UpdateMissionClear(std::string_view szTheClassifiedIdx, int32_t nTheClearRank) {
    UpdateMissionClear(GetMissionIdxInClassfiedIdx(szTheClassifiedIdx), nTheClearRank);
}
Ptr<_MissionClearInfo> OlderUserData::GetMissionClearInfo(std::string_view szTheClassifiedIdx) const {
    return GetMissionClearInfo(GetMissionIdxInClassfiedIdx(szTheClassifiedIdx));
}
// Goes from act, area and stage to the mission's text index, which differs between the two
// nations, and from there to the player's record. Null can mean that there is no such stage, that
// the nation has no mission there, or that the player has no record of it.
Ptr<_MissionClearInfo> OlderUserData::GetMissionClearInfo(int32_t nTheAct, int32_t nTheArea, int32_t nTheStage) const {
    auto* act = Sheet<After_AreaInfoz_Origin_Stage>().Find(nTheAct);
    auto stage = act ? act->_data.get(nTheArea).get(nTheStage) : nullptr;
    if (!stage) return nullptr;
    Text szClassifiedIdx;
    if (my.pcinfo->nNationCode == Int(NATION::ALLI)) szClassifiedIdx = stage->szClassifiedMissionIdx_Alliance;
    if (my.pcinfo->nNationCode == Int(NATION::AXIS)) szClassifiedIdx = stage->szClassifiedMissionIdx_Axis;
    return szClassifiedIdx.empty() ? nullptr : GetMissionClearInfo(szClassifiedIdx);
}
bool OlderUserData::IsMissionClear(int32_t nTheAct, int32_t nTheArea, int32_t nTheStage) const {
    auto clear = GetMissionClearInfo(nTheAct, nTheArea, nTheStage);
    return clear && clear->nClearCnt > 0;
}
// A record is enough here, whatever its count. IsMissionClear also wants nClearCnt above 0.
bool OlderUserData::IsMissionPlay(int32_t nTheAct, int32_t nTheArea, int32_t nTheStage) const {
    return bool(GetMissionClearInfo(nTheAct, nTheArea, nTheStage));
}

// -- Skill effects

void OlderUserData::UpdateSkillEffect(const Ptr<_SkillEffect>& effect) {
    if (effect) skilleffectdic[effect->nInfoIdx] = effect;
}
void OlderUserData::UpdateSkillEffect(const List<Ptr<_SkillEffect>>& effects) {
    for (auto& effect : effects) UpdateSkillEffect(effect);
}
void OlderUserData::DelSkillEffect(const List<int32_t>& nTheSkillInfoIdxz) {
    for (auto n : nTheSkillInfoIdxz) DelSkillEffect(n);
}

// -- Guild, medals, achievements

bool OlderUserData::FleetSupplyTimeCheck(bool bIsVIP, int32_t nTheServerGMT) const {
    // Both times are read in the server's time zone, so that the day changes there and not where
    // the player is.
    auto nLastEpoch = bIsVIP ? my.pcinfo->nLastFleetVIPSupplyRecv : my.pcinfo->nLastFleetSupplyRecv;
    Calendar now(Global::NowDateTime(nTheServerGMT)), last(Global::UnixTimeToDateTime(nLastEpoch, nTheServerGMT));
    bool bIsToday = std::tie(now.year, now.month, now.day) == std::tie(last.year, last.month, last.day);
    // True if a supply has begun since the last one was taken. With starts at 9 and 18, someone
    // who took one at 10 today can take the next from 18 on; after taking it at 18 there is none
    // until tomorrow at 9. If the last one was on another day, any start hour already reached will
    // do.
    for (auto* supply : Sheet<FleetSupplyScheduleInfo>())
        if (supply->nStartHour <= now.hour && (!bIsToday || supply->nStartHour > last.hour)) return true;
    return false;
}

// The player's figure for one kind of medal. It needs recordPilotBattle, which MedalCheck has
// tested before. A partial record that is missing counts as 0, whereas -1 marks a kind that isn't
// measured here.
static int64_t MedalValue(const UserData& my, const MedalAchievementInfo& medal) {
    auto& all = *my.older->recordPilotBattle;
    auto of = [](auto& record, auto count) { return record ? record.get()->*count : 0; };
    switch (MEDAL_CLEARTYPE(medal.nClearType)) {
    case MEDAL_CLEARTYPE::MISSION_CLEAR: return of(all.missionRecord, &_BattleRecord::nWin);
    case MEDAL_CLEARTYPE::MISSION_ACT_CLEAR: return of(all.actRecordz.get(medal.nParam), &_BattleRecord::nWin);
    case MEDAL_CLEARTYPE::MISSION_FAIL: return of(all.missionRecord, &_BattleRecord::nLose);
    case MEDAL_CLEARTYPE::MISSION_DEATH: return of(all.missionRecord, &_BattleRecord::nDeath);
    // The medal's nCount is therefore compared with whole minutes, not seconds.
    case MEDAL_CLEARTYPE::PLAYTIME: return all.nTotalPlaySec / 60;
    case MEDAL_CLEARTYPE::PLANE_BUY: return static_cast<int64_t>(my.planedic.size());
    case MEDAL_CLEARTYPE::BATTLE_KILL: return of(all.pvpRecord, &_BattleRecord::nKill);
    case MEDAL_CLEARTYPE::NPC_KILL:
        // For kills nParam picks the class of target. A class not listed gives 0, not -1, so the
        // medal is still compared.
        switch (medal.nParam) {
        case PLANE_CLASS::FIGHTER: return of(all.missionKill, &_MissionKillRecord::nFighter);
        case PLANE_CLASS::BOMBER: return of(all.missionKill, &_MissionKillRecord::nBomber);
        case PLANE_CLASS::BUILDING: return of(all.missionKill, &_MissionKillRecord::nBuilding);
        case PLANE_CLASS::SHIP_BATTLESHIP: return of(all.missionKill, &_MissionKillRecord::nShip);
        case PLANE_CLASS::TANK: return of(all.missionKill, &_MissionKillRecord::nTank);
        default: return 0;
        }
    case MEDAL_CLEARTYPE::RVR_PLAY: return all.nRVRJoin();
    case MEDAL_CLEARTYPE::MISSION_NO_HIT_CLEAR: return of(all.missionRecord, &_BattleMissionRecord::nNoHitWin);
    case MEDAL_CLEARTYPE::ASSIST: return all.nTotalAssist();
    case MEDAL_CLEARTYPE::FLEETWAR_PLAY: return all.fleetWarRecord ? all.fleetWarRecord->nPlayCnt() : 0;
    case MEDAL_CLEARTYPE::FLEETWAR_WIN: return of(all.fleetWarRecord, &_BattleRecord::nWin);
    default: return -1;
    }
}
void OlderUserData::MedalCheck(List<int32_t>& newMedalIdxz) const {
    if (!recordPilotBattle) return;
    for (auto* medal : Sheet<MedalAchievementInfo>()) {
        // Medals already owned get -1 as well, so one test below skips both these and the kinds
        // that aren't measured. Ownership is looked up by nMedalInfoIdx, but the row's nIdx is
        // what gets reported.
        auto nValue = medalDic.contains(medal->nMedalInfoIdx) ? -1 : MedalValue(my, *medal);
        if (nValue >= 0 && nValue >= medal->nCount) newMedalIdxz.push_back(medal->nIdx);
    }
}
void OlderUserData::StoreAchievementCheck(MEDAL_CLEARTYPE nTheType, int64_t nTheValue,
                                          List<int32_t>& achievementIdxz) const {
    // Only an exact match counts: for a row with nCount 10, the values 9 and 11 add nothing. The
    // caller must therefore ask at every step. Matches are added to what the list already holds.
    for (auto* row : Sheet<StoreAchievementInfo>())
        if (row->nClearType == Int(nTheType) && row->nCount == nTheValue) achievementIdxz.push_back(row->nIdx);
}

// -- The player's stall, and what the older weapon lab suggests

bool OlderUserData::IsUserShopRegistedItem(int64_t nTheDBIdx) const {
    return myUserShopInfo && myUserShopInfo->sellItemz.contains(nTheDBIdx);
}
// The item must be in the player's own store and in state OK as well as in the stall's list, so an
// entry in the stall alone isn't enough.
static bool IsOnSale(const UserData& my, ITEMIDX item) {
    return std::ranges::any_of(my.itemdic, [&](auto& i) {
        return i.value->nInfoIdx == Int(item) && i.value->nState == ITEM_STATE::OK
               && my.older->IsUserShopRegistedItem(i.key);
    });
}
bool OlderUserData::IsUserShopRegistedUpgradeStabilizer() const { return IsOnSale(my, ITEMIDX::UPGRADE_STABILIZER); }
bool OlderUserData::IsUserShopRegistedUpgradeProtect() const { return IsOnSale(my, ITEMIDX::UPGRADE_PROTECT); }

// Adds up the stacks that can really be used. What is on offer in the stall is left out, as is
// anything not in state OK: stacks of 5 and 3 with the 3 on offer give 5.
void OlderUserData::GetUpgradeItemCnt(int32_t& nOutStabilizerCnt, int32_t& nOutProtectCnt) const {
    nOutStabilizerCnt = nOutProtectCnt = 0;
    for (auto& [nDBIdx, item] : my.itemdic) {
        if (item->nState != ITEM_STATE::OK || IsUserShopRegistedItem(nDBIdx)) continue;
        if (item->nInfoIdx == Int(ITEMIDX::UPGRADE_STABILIZER)) nOutStabilizerCnt += item->nCnt;
        if (item->nInfoIdx == Int(ITEMIDX::UPGRADE_PROTECT)) nOutProtectCnt += item->nCnt;
    }
}

// Suggests the item with the highest upgrade that can still go higher. Decoration and special
// items are passed over, as are those at nMaxUpgrade. If nothing is left the result is empty, so
// the caller has to test it before use.
ItemData OlderUserData::RecommendUpgradeItem() const {
    ItemData best;
    for (auto& [nDBIdx, record] : my.itemdic) {
        ItemData item(record);
        auto* info = item.infoItem;
        if (record->nState != ITEM_STATE::OK || !info || info->bIsDecal || info->bIsNoseArt || info->bIsNationMark
            || info->bIsSpecial || info->bIsSpecialUse || item.nUpgrade() >= info->nMaxUpgrade)
            continue;
        // Strictly greater, so among equals the one met first stays.
        if (!best || item.nUpgrade() > best.nUpgrade()) best = item;
    }
    return best;
}

// -- Fuel

bool OlderUserData::IsFullFuel() const {
    // Without a row for the level there is no limit to fill up to, and the tank counts as full.
    // The two methods below then report that no charging is going on.
    auto* level = Infoz<LevelInfo>(my.nLevel());
    return !level || my.pcinfo->nFuel >= level->nMaxFuel;
}
static int64_t FuelChargeSec(const _PCInfo& pc) { return Global::NowUnixTime() - pc.nFuelChargeStartEpoch; }
// Seconds until the next charge, or -1 with a full tank. With a term of 600 and 1500 seconds gone,
// 300 of the present term have passed and 300 remain. Exactly at the end of a term the result is a
// whole term again, not 0.
int32_t OlderUserData::GetRemainFuelChargeSec() const {
    if (IsFullFuel()) return -1;
    auto nTerm = GlobalValue::nFuelChargeSec;
    // Without a term there is nothing to divide by, so the start time itself is counted down to
    // and the result is held at 0 once it has passed.
    auto nRemain = nTerm > 0 ? nTerm - FuelChargeSec(*my.pcinfo) % nTerm : -FuelChargeSec(*my.pcinfo);
    return static_cast<int32_t>(std::max<int64_t>(nRemain, 0));
}
// How many whole terms have gone by since charging began: 1500 seconds at 600 each give 2. The
// number isn't limited to what the tank can still take. The test for a term below 1 comes first
// and prevents a division by zero.
int32_t OlderUserData::GetRemainFuelChargeTimes() const {
    auto nTerm = GlobalValue::nFuelChargeSec;
    return IsFullFuel() || nTerm < 1 ? 0 : static_cast<int32_t>(FuelChargeSec(*my.pcinfo) / nTerm);
}

// -- Idle rewards

OlderUserData::IdleRewardState OlderUserData::GetIdleRewardState() const {
    // Before a step is known, the state goes back with its defaults.
    IdleRewardState state;
    if (!idleRewardStep) return state;
    state.nLevel = idleRewardStep->nRewardLevel;
    state.nStep = idleRewardStep->nStep;
    Sheet<After_IdleRewardInfoz> groups;
    auto nGroups = static_cast<int32_t>(groups.size());
    // Levels beyond the number of groups go round again: with 5 groups, level 7 looks up group 2.
    // The test of nGroups keeps an empty table from causing a division by zero.
    auto* group = state.infoRewardz = nGroups ? groups.Find(state.nLevel % nGroups) : nullptr;
    // The last step is read from the very first entry alone, not searched for, so it depends on
    // how the table is ordered. Both levels are tested for being empty before begin() is followed.
    if (group && !group->_data.empty() && !group->_data.begin()->value.empty())
        state.nMaxStep = group->_data.begin()->value.begin()->value->nStep;
    return state;
}
}
