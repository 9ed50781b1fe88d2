#include "util.h"
#include "core/codes.h"
#include "core/numbers.h"
#include "core/text.h"
#include "core/util.h"
#include "data.h"
#include "formulas/item_calc_vdl.h"
#include "tables/airplanes.h"
#include "tables/dungeons.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/missions.h"
#include "tables/progress.h"
#include "tables/pvp.h"
#include "tables/rewards.h"
#include "tables/skills.h"
#include "tables/strings.h"
#include "user_data.h"
#include <numeric>

namespace K7DAzi::Util {
using namespace InfozLib;
using namespace _MissionLib;
using Link::_;
using Pos = VDL_UINOTI_POS;

// -- The server's clock

static int64_t s_nServerAheadSec = 0;

DateTime GetServerTime() {
    auto now = Clock::Utc();
    now.seconds += s_nServerAheadSec;
    return now;
}
void SetServerTime(const DateTime& now) { s_nServerAheadSec = now.seconds - Clock::Utc().seconds; }
int64_t NowEpoch() { return GetServerTime().seconds; }

int32_t DayOfYear(const DateTime& t) {
    DateTime newYear = Calendar(Calendar(t).year, 1, 1);
    return static_cast<int32_t>((t.seconds - newYear.seconds) / 86400) + 1;
}
int32_t Today() { return DayOfYear(GetServerTime()); }
bool IsToday(int64_t nTheEpoch) { return DayOfYear({std::max<int64_t>(nTheEpoch, 0)}) == Today(); }

int32_t GetVDLPVPRemainSeasonSec() {
    static constexpr int64_t kWeek = 7 * 86400, kMonday = 4 * 86400; // 1970 began on a Thursday
    return static_cast<int32_t>(kWeek - (NowEpoch() - kMonday) % kWeek);
}

bool CheckChargeTimer(int32_t& nCnt, int64_t& nStartEpoch, int32_t nTheMax, int64_t nTheTermSec, bool bIsDailyReset) {
    if (nCnt >= nTheMax) return false;
    bool bIsNewDay = bIsDailyReset && !IsToday(nStartEpoch);
    auto nTerms = nTheTermSec > 0 ? (NowEpoch() - nStartEpoch) / nTheTermSec : 0;
    if (bIsNewDay || nTerms >= nTheMax - nCnt) {
        nCnt = nTheMax;
        nStartEpoch = 0;
    } else if (nTerms > 0) {
        nCnt += static_cast<int32_t>(nTerms);
        nStartEpoch += nTerms * nTheTermSec;
    }
    return bIsNewDay;
}

// -- Names and chat

bool CheckNickNameLength(std::string_view szTheNickName) {
    return _Preset::Util::Between(_Preset::Util::GetByteCount(szTheNickName), GlobalValue::nMinNickNameLen,
                                  GlobalValue::nMaxNickNameLen);
}

template <class Row> static bool HasWord(std::string szTheText, Text Row::*szWord) {
    std::erase(szTheText, ' ');
    for (auto* row : Sheet<Row>())
        if (!(row->*szWord).empty() && szTheText.find(row->*szWord) != std::string::npos) return true;
    return false;
}
bool CheckProhibitionChat(std::string_view szTheText) {
    return !HasWord(std::string(szTheText), &ProhibitionChat::szPohibChat);
}
bool CheckProhibitionName(std::string_view szTheText) {
    return CheckProhibitionChat(szTheText) && !HasWord(std::string(szTheText), &ProhibitionName::szPohibName);
}

template <class Row> static std::string RandomText() {
    Sheet<Row> sheet;
    return sheet.empty() ? "" : InfozMgr::Instance().GetLangString(sheet[GetRandomArrayIdx(sheet.size())]);
}
std::string GetRandomNickName() {
    auto first = RandomText<NickNameStringInfo>(), last = RandomText<LastNameStringInfo>();
    return first.empty() || last.empty() ? "" : first + last;
}

// -- Equipment

int32_t GetRandItemQuality(int32_t nTheBattleStage) {
    return std::max(nTheBattleStage / 10 + (GetRandom(1, 100) <= 10 ? 1 : 0), 1);
}

int32_t GetRandItemGrade() {
    auto nLeft = GetRandom(1, 10000);
    int32_t nLowest = 0;
    for (auto* grade : Sheet<ItemGradeInfo>()) {
        if ((nLeft -= grade->nRandPercent) < 1) return grade->nIdx;
        if (!nLowest || grade->nIdx < nLowest) nLowest = grade->nIdx;
    }
    return nLowest; // the chances of all grades together are below 1
}

const ItemInfo* GetRandVDLEquipItem(int32_t nTheClass) {
    std::vector<const ItemInfo*> pool;
    for (auto* item : Sheet<ItemInfo>())
        if (VDL_ITEM_TYPE::IsEquipItem(item->szItemType)
            && (nTheClass == -1 || item->nItemEquipType == -1 || item->nItemEquipType == nTheClass))
            pool.push_back(item);
    return pool.empty() ? nullptr : *GetRandomElement(pool);
}

Ptr<_ItemInfo> GetRandEquipItem(int32_t nTheBattleStage) {
    auto* info = GetRandVDLEquipItem(-1);
    if (!info) return nullptr;
    auto item = Make<_ItemInfo>();
    item->Init();
    item->nInfoIdx = info->nIdx;
    item->nQuality = GetRandItemQuality(nTheBattleStage);
    item->nGrade = GetRandItemGrade();
    return item;
}

ITEM_EQUIPPOS FindRecommendEquipPos(const Ptr<_ItemInfo>& item, const Ptr<_EquippedItem>& equipped,
                                    Ptr<_ItemInfo>* pOutWorn) {
    if (pOutWorn) *pOutWorn = nullptr;
    auto hero = equipped ? equipped->equippedPlaneItem() : nullptr;
    Link::ItemData data(item);
    if (!hero || !data.CheckEquipClass(_Preset::Util::GetCharacterInfoIdx2Class(hero->nInfoIdx)))
        return ITEM_EQUIPPOS::NOT_EQUIPPED;
    auto pos = VDL_ITEM_TYPE::ToEquipPos(data.szItemType());
    auto slot = equipped->GetEquipSlot(pos);
    if (!slot) return ITEM_EQUIPPOS::NOT_EQUIPPED;
    if (!slot->equippedItem) return pos;
    if (ItemCalc_VDL::GetItemPurePower(slot->equippedItem) >= data.GetVDLPurePower())
        return ITEM_EQUIPPOS::NOT_EQUIPPED;
    if (pOutWorn) *pOutWorn = slot->equippedItem;
    return pos;
}

bool IsCheckItemEquipPos(const ItemInfo& item, ITEM_EQUIPPOS pos) {
    return _Preset::Util::IsCheckEquipTypeEquipPos(item.szItemType, pos);
}

bool IsCheckPlaneEquipPos(const AirplaneInfo& plane, ITEM_EQUIPPOS pos) {
    switch (pos) {
    case ITEM_EQUIPPOS::WEAPON_GUN: return plane.bIsGun;
    case ITEM_EQUIPPOS::WEAPON_BACKGUN1: return plane.bIsBackGun1;
    case ITEM_EQUIPPOS::WEAPON_BACKGUN2: return plane.bIsBackGun2;
    case ITEM_EQUIPPOS::WEAPON_CANNON: return plane.bIsCannon;
    case ITEM_EQUIPPOS::WEAPON_HEAVYCANNON: return plane.bIsHeavyCannon;
    case ITEM_EQUIPPOS::WEAPON_HEAVYCANNON_BULLET: return plane.bIsHeavyCannonBullet;
    case ITEM_EQUIPPOS::WEAPON_ROCKET: return plane.bIsRocket;
    case ITEM_EQUIPPOS::WEAPON_MISSILE: return plane.bIsMissile;
    case ITEM_EQUIPPOS::WEAPON_AIRMINE: return plane.bIsAirMine;
    case ITEM_EQUIPPOS::WEAPON_BOMB: return plane.bIsBomb;
    case ITEM_EQUIPPOS::WEAPON_TORPEDO: return plane.bIsTorpedo;
    case ITEM_EQUIPPOS::DECAL1:
    case ITEM_EQUIPPOS::DECAL2:
    case ITEM_EQUIPPOS::DECAL3:
    case ITEM_EQUIPPOS::DECAL4: return true;
    default: return false;
    }
}

int32_t GetEquipSlotUpgradeMaterialCnt(const Ptr<_VDLEquipSlot>& slot) { return slot ? slot->nUpgrade / 10 + 1 : 0; }
int32_t GetEquipSlotBuildUPMaterialCnt(const Ptr<_VDLEquipSlot>& slot) { return slot ? slot->nUpgrade / 10 : 0; }

static int32_t SlotPrice(const Ptr<_VDLEquipSlot>& slot, int32_t EquipSlotUpgradePriceInfo::*nPrice) {
    auto* level = slot ? Infoz<EquipSlotUpgradePriceInfo>(slot->nUpgrade) : nullptr;
    return level ? level->*nPrice : 0;
}
int32_t GetEquipSlotUpgradeGhemPrice(const Ptr<_VDLEquipSlot>& slot) {
    return SlotPrice(slot, &EquipSlotUpgradePriceInfo::nUpgradeGhemPrice);
}
int32_t GetEquipSlotBuildUpGhemPrice(const Ptr<_VDLEquipSlot>& slot) {
    return SlotPrice(slot, &EquipSlotUpgradePriceInfo::nBuildUpGhemPrice);
}
bool IsEquipSlotUpgradeAble(ITEM_EQUIPPOS nThePos) { return _::mydata && _::mydata->IsEquipSlotUpgradeAble(nThePos); }

// -- Power. It is the sum of what the screens show beside each thing, so a better item adds just what it promised.

int32_t GetVDLCharacterPower(const Ptr<_EquippedItem>& equipped) {
    OptPowerz powerz;
    if (!ItemCalc_VDL::TryGetOptPowerz(equipped, powerz)) return 0;
    double total = 0;
    for (auto& [opt, power] : powerz) total += power;
    for (auto& [pos, slot] : equipped->dicSkillSlot)
        if (slot) total += ItemCalc_VDL::GetSkillAtk(slot->equippedSkill, slot->nUpgrade);
    return Trunc(total);
}

int32_t GetVDLMercenaryPower(const Ptr<_EquippedItem>& equipped) {
    double total = 0;
    if (equipped)
        for (auto& [pos, mercenary] : equipped->dicEquippedMercenary)
            total += ItemCalc_VDL::GetMercenaryPower(mercenary);
    return Trunc(total);
}

int64_t GetVDLTotalPower(const Ptr<_EquippedItem>& equipped) {
    return int64_t{GetVDLCharacterPower(equipped)} + GetVDLMercenaryPower(equipped);
}

// -- Guardian and mercenaries

bool TryGetVDLGuardianUpgradePrice(int32_t& nOutGhemPrice, int32_t& nOutMaterialCnt) {
    auto* level = _::mydata ? Infoz<GuardianLevelUpInfo>(_::mydata->nGuardianLevel()) : nullptr;
    nOutGhemPrice = level ? level->nGhemPrice : 0;
    nOutMaterialCnt = level ? level->nMaterialCnt : 0;
    return level;
}

std::vector<Link::SkillData> GetVDLGuardianSkillDataz() {
    std::vector<Link::SkillData> all;
    for (auto* info : Sheet<SkillInfo>()) {
        if (!info->bIsUse) continue;
        auto own = _::mydata ? _::mydata->TryGetSkillData(info->nIdx) : Link::SkillData();
        auto skill = own ? own : Link::SkillData::Create(info->nIdx);
        if (skill.bIsGuardian()) all.push_back(skill);
    }
    return all;
}

std::vector<const MercenaryInfo*> GetMercenarySortedSheet() {
    Sheet<MercenaryInfo> sheet;
    std::vector<const MercenaryInfo*> all;
    for (auto* info : sheet) all.push_back(info);
    std::ranges::stable_sort(all, {}, [](auto* info) { // those who fight, those who could, the others
        auto own = _::mydata ? _::mydata->TryGetMercenaryData(info->nIdx) : Link::MercenaryData();
        return std::tuple(!own, !own.isEquipped(), own.isEquipped() ? Int(own.nEquipPos()) : info->nOrder);
    });
    return all;
}

int32_t GetMercenaryRespawnSec() {
    auto* my = _::mydata;
    bool bIsPotion = my && IsSystemOpen(Pos::MERCENARY_RESPAWN_POTION) && my->IsMercenaryRespawnPotionAuto()
                     && my->GetItemCnt(Int(ITEMIDX::MERCENARY_RESPAWN_POTION)) > 0;
    return bIsPotion ? 6 : GlobalValue::nMercenaryRespawnSec;
}

// -- What the stage has opened

static bool Opens(const SystemOpenRewardInfo* row, Pos nThePos) {
    if (nThePos == Pos::BOSS) nThePos = Pos::WORLDBOSS;
    if (nThePos == Pos::DUNGEON) nThePos = Pos::DUNGEON_1;
    return row->nUINotiPosEnum == Int(nThePos);
}

bool IsSystemOpen(Pos nThePos) {
    if (nThePos == Pos::MERCENARY && _::mydata && _::mydata->GetMercenaryCnt() > 0) return true;
    for (auto* row : Sheet<SystemOpenRewardInfo>())
        if (Opens(row, nThePos) && row->nStage > _::nBattleStage()) return false;
    return true;
}

int32_t GetSystemOpenStage(Pos nThePos) {
    int32_t nLowest = 0;
    for (auto* row : Sheet<SystemOpenRewardInfo>())
        if (Opens(row, nThePos) && (!nLowest || row->nStage < nLowest)) nLowest = row->nStage;
    return nLowest;
}

Pos GetSystemOpenUIPos(int32_t nTheBattleStage) {
    return Link::SystemOpenRewardDataMgr::GetOpenUINotiPos(nTheBattleStage);
}

bool TryGetNextSystemOpenReward(Link::SystemOpenRewardData& OutReward) {
    OutReward = _::mydata ? Link::SystemOpenRewardDataMgr::GetNext(_::mydata->nSystemOpenRewardRecv())
                          : Link::SystemOpenRewardData{};
    return bool(OutReward);
}

Link::SystemOpenRewardData GetGoddessShoutSystemOpenData() {
    return Link::SystemOpenRewardDataMgr::TryGetByUINotiPos(Pos::GODDESS_SHOUT);
}

VDL_UI GoalType2UIShortCut(int32_t nTheGoalType) {
    using enum VDL_QUEST_TYPE;
    struct Door {
        VDL_UI ui;
        Pos opens; // 0: always open
        std::initializer_list<VDL_QUEST_TYPE> goals;
    };
    static const Door doors[] = {
        {VDL_UI::WEAPONLAB, Pos::UPGRADE, {ITEMUPGRADECNT, EQUIPSLOTUPGRADESUM, JEWELMAXLEVEL, EQUIPSLOTPROMOTION}},
        {VDL_UI::FORGING, Pos::FORGING, {FORGINGCNT}},
        {VDL_UI::PVP, Pos::PVP, {PVPCNT, PVPWIN}},
        {VDL_UI::MERCENARY, Pos::MERCENARY, {MERCENARYCNT, MERCENARYSKILLUP}},
        {VDL_UI::INVENTORY, {}, {ITEMDISASSEMBLECNT}},
        {VDL_UI::QUICKCLEAR, {}, {FASTCHALLENGECNT}},
        {VDL_UI::SHOP, {}, {MERCENARYGACHACNT, SHOPBUYCNT}},
        {VDL_UI::IAP_CASH, {}, {CASHCHARGECNT}},
        {VDL_UI::SKILL, Pos::SKILLLAB, {SKILLLEVELUP}},
        {VDL_UI::GUARDIAN, Pos::GUARDIAN, {GUARDIANLEVELUP}},
        {VDL_UI::TIMEBOSS, Pos::TIMEBOSS, {TIMEBOSSJOIN}},
        {VDL_UI::DUNGEON, Pos::DUNGEON, {DUNGEONCLEAR}},
    };
    for (auto& door : doors)
        if (std::ranges::find(door.goals, VDL_QUEST_TYPE(nTheGoalType)) != door.goals.end())
            return door.opens == Pos() || IsSystemOpen(door.opens) ? door.ui : VDL_UI::BLOCK;
    return VDL_UI::FIELDBATTLE;
}

bool IsTimeBossOpen() {
    auto nHour = Calendar(GetServerTime()).hour;
    return IsSystemOpen(Pos::TIMEBOSS) && (nHour == 17 || nHour == 18);
}

int32_t GetFieldBossNpcInfoIdx() {
    auto* stage = Infoz<BattleStageInfo>(_::nBattleStage());
    return stage ? stage->nBossNPCInfoIdx : 0;
}

// -- Rewards

static std::vector<int32_t> Numbers(std::string_view szTheList) { // what is no number stays out
    std::vector<int32_t> all;
    for (auto& part : Split(szTheList, ','))
        if (auto n = ParseNumber<int32_t>(part)) all.push_back(*n);
    return all;
}

bool TryGetVDLDungeonItemReward(int32_t nTheDungeonIdx, int32_t& nOutItemInfoIdx, int32_t& nOutCnt) {
    nOutItemInfoIdx = nOutCnt = 0;
    auto* dungeon = Infoz<DungeonInfo>(nTheDungeonIdx);
    if (!dungeon) return false;
    auto itemz = Numbers(dungeon->szRewardItemInfoIdxz), weightz = Numbers(dungeon->szRewardPercent);
    if (itemz.empty()) return false;
    if (weightz.size() != itemz.size()) weightz.assign(itemz.size(), 1);
    auto nLeft = GetRandom(1, std::accumulate(weightz.begin(), weightz.end(), 0));
    for (size_t i = 0; i < itemz.size() && nLeft > 0; nLeft -= weightz[i++]) nOutItemInfoIdx = itemz[i];

    // Each full 100 percent of bonus is one piece more, the rest a chance for another.
    auto* pc = _::mypcinfo();
    auto fBonus = pc ? ItemCalc_VDL::CalcDungeonRewardBonus(nTheDungeonIdx, pc->dicEquipped) : 1;
    if (_::data) fBonus *= _::data->eventlistdata.GetDungeonRewardEventValue(nTheDungeonIdx);
    auto nBonusPercent = std::max(Trunc((fBonus - 1) * 100), 0);
    nOutCnt = 1 + nBonusPercent / 100 + (nBonusPercent % 100 >= GetRandom(1, 100));
    return true;
}

// The row for a rank; `nWithout` is the first row for those without one.
template <class Row> static bool RankReward(int32_t nTheRank, RewardList& OutRewardz, auto isWithoutRank) {
    const Row *found = nullptr, *without = nullptr;
    for (auto* row : Sheet<Row>()) {
        if (!found && row->nFromRank <= nTheRank && nTheRank <= row->nToRank) found = row;
        if (!without && isWithoutRank(*row)) without = row;
    }
    OutRewardz = Link::RewardsOf(found ? found : without);
    return found || without;
}

bool TryGetVDLPVPDailyReward(int32_t nTheRank, RewardList& OutRewardz) {
    return RankReward<VDLPVPDailyRewardInfo>(nTheRank, OutRewardz,
                                             [](auto& row) { return row.nFromRank == -1 && row.nToRank == -1; });
}
bool TryGetVDLPVPTimeReward(int32_t nTheRank, RewardList& OutRewardz) {
    return RankReward<VDLPVPTimeRewardInfo>(nTheRank, OutRewardz, [&](auto&) { return nTheRank == -1; });
}

bool TryGetFirstChargeRewardz(RewardList& OutRewardz) {
    OutRewardz.clear();
    for (auto* row : Sheet<FirstChargeRewardInfo>())
        if (row->nClass == -1 || (_::mydata && row->nClass == Int(_::mydata->GetCharacterClass())))
            OutRewardz.push_back(Make<_EventRewardInfo>(ToRewardType(row->nRewardType), row->nRewardInfoIdx,
                                                        row->nRewardCnt, row->nGrade, 1));
    return !OutRewardz.empty();
}
}
