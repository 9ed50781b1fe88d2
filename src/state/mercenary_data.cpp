/*
 * Works out what a companion is worth, what its next step costs and whether the player should be
 * told of it. A MercenaryData wraps the shared _MercenaryItemInfo record and joins it to its rows
 * in the tables; changes go straight into that record. The methods that raise a skill or open a
 * slot take no payment, so a caller reads the price first, charges it and then makes the change.
 * The notices at the end compare the same prices with what the player owns.
 */
#include "core/codes.h"
#include "core/result_codes.h"
#include "formulas/item_calc_vdl.h"
#include "item_data.h"
#include "tables/airplanes.h"
#include "tables/enums.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/progress.h"
#include "user_data.h"

namespace Link {
using namespace InfozLib;
using namespace _MissionLib;

// Stands in for a missing price, so that a comparison with the player's ghem fails without a case
// of its own.
static constexpr int32_t kUnpayable = 99999999;

// The table row of each slot's skill, -1 for none.
static std::vector<int32_t> SkillsOf(const MercenaryInfo* info) {
    // Only the first nSkillCnt of the four columns count, held between 0 and 4. With nSkillCnt 2
    // the list has two entries, and either may still be -1.
    if (!info) return {};
    std::vector skills{info->nSkillInfoIdx0, info->nSkillInfoIdx1, info->nSkillInfoIdx2, info->nSkillInfoIdx3};
    skills.resize(static_cast<size_t>(std::clamp(info->nSkillCnt, 0, 4)));
    return skills;
}

// The base gets its copy of the pointer before the move empties p, since bases are initialised
// before members. Name and description come from the airplane's row and stay as the base set them
// if there is none.
MercenaryData::MercenaryData(Ptr<_MercenaryItemInfo> p)
    : BaseItemData(p), mercenaryInfo(std::move(p)), infoMercenary(Infoz<MercenaryInfo>(nInfoIdx())),
      infoAirplane(infoMercenary ? Infoz<AirplaneInfo>(infoMercenary->nAirplaneInfoIdx) : nullptr) {
    if (!infoAirplane) return;
    m_nNameIdx = infoAirplane->nAirplaneNameIdx;
    m_nDescIdx = infoAirplane->nAirplaneDescIdx;
}

// Builds a companion from the table alone. It has no number of its own, so nDBIdx repeats the
// table index, and its state is ERROR. The skill levels are filled in last, so that its skills
// start at level 1.
MercenaryData MercenaryData::Create(int32_t nTheInfoIdx) {
    auto mercenary = Make<_MercenaryItemInfo>();
    mercenary->nDBIdx = mercenary->nInfoIdx = nTheInfoIdx;
    mercenary->nState = ITEM_STATE::ERROR;
    MercenaryData data(mercenary);
    data.FillSkillLevelz();
    return data;
}

const Text& MercenaryData::szIconName() const {
    return infoAirplane ? infoAirplane->szPortraitTexture : BaseItemData::szIconName();
}

// -- Level

int64_t MercenaryData::nMaxExp() const {
    auto* level = Infoz<LevelInfo>(nLevel());
    return level ? level->lMaxExp : 0;
}

// Goes up by one level at most and returns whether it did. Experience above the limit is lost:
// with lMaxExp 100, 90 plus 30 leaves 100 and the next level. Experience isn't set back to 0, as
// it counts on from level to level.
bool MercenaryData::AddExp(int32_t nThePlusExp) {
    if (!mercenaryInfo) return false;
    mercenaryInfo->nExp += nThePlusExp;
    auto* level = Infoz<LevelInfo>(mercenaryInfo->nLevel);
    if (!level || mercenaryInfo->nExp < level->lMaxExp) return false;
    mercenaryInfo->nExp = level->lMaxExp;
    ++mercenaryInfo->nLevel;
    return true;
}

// Puts the companion at the very start of a level: with lMaxExp 300 and nDegreeExp 200 it gets 100
// experience. With bIsTheBlockLevelDown the present level is refused as well as lower ones. False
// means that nothing has changed.
bool MercenaryData::SetLevel(int32_t nTheLevel, bool bIsTheBlockLevelDown) {
    auto* level = mercenaryInfo ? Infoz<LevelInfo>(nTheLevel) : nullptr;
    if (!level || (bIsTheBlockLevelDown && mercenaryInfo->nLevel >= nTheLevel)) return false;
    mercenaryInfo->nExp = level->lMaxExp - level->nDegreeExp;
    mercenaryInfo->nLevel = level->nLevelNum;
    return true;
}

// -- Stars

bool MercenaryData::GetNeedInfo4Upgrade(int32_t& nOutPieceCnt, int32_t& nOutLevel) const {
    auto* next = Sheet<MercenaryUpgradeInfo>().Find(nStar() + 1); // none after the last star
    nOutPieceCnt = next ? next->nNeedPieceCnt : 0;
    nOutLevel = next ? next->nNeedLevel : 0;
    return next;
}

int32_t MercenaryData::nMaxPieceCnt() const {
    int32_t nNeedPieceCnt, nNeedLevel;
    GetNeedInfo4Upgrade(nNeedPieceCnt, nNeedLevel);
    return nNeedPieceCnt;
}

// The returned bool has to be tested too: after the last star both needs are 0, and the
// comparisons alone would pass.
bool MercenaryData::IsUpgradeAble() const {
    int32_t nNeedPieceCnt, nNeedLevel;
    return GetNeedInfo4Upgrade(nNeedPieceCnt, nNeedLevel) && nPieceCnt() >= nNeedPieceCnt && nLevel() >= nNeedLevel;
}

// -- What it is worth

static MercenaryData::Ability AbilityOf(const Ptr<_MercenaryItemInfo>& mercenary) {
    return {ItemCalc_VDL::GetMercenaryMaxHP(mercenary), ItemCalc_VDL::GetMercenaryAtk(mercenary),
            ItemCalc_VDL::GetMercenaryMaxDef(mercenary)};
}

MercenaryData::Ability MercenaryData::GetNowAbility() const { return AbilityOf(mercenaryInfo); }

MercenaryData::Ability MercenaryData::GetNextLevelAbility() const {
    if (!mercenaryInfo) return {};
    // A copy, so that looking ahead doesn't raise the real companion.
    auto next = Make<_MercenaryItemInfo>(*mercenaryInfo);
    ++next->nLevel;
    return AbilityOf(next);
}

MercenaryData::Ability MercenaryData::GetNextStarAbility() const { return {120, 42, 22}; }

// -- Skills

void MercenaryData::FillSkillLevelz() {
    // Brings the record's list up to four entries, -1 for no skill, and lifts each slot that has a
    // skill to at least level 1. Higher levels stay, so it can be called again without harm to
    // them.
    if (!mercenaryInfo) return;
    auto& levels = mercenaryInfo->nSkillUpgradez;
    while (levels.size() < 4) levels.push_back(-1);
    auto skills = SkillsOf(infoMercenary);
    for (size_t i = 0; i < skills.size(); ++i)
        if (skills[i] != -1) levels[i] = std::max(levels[i], 1);
}

std::vector<SkillData> MercenaryData::skillDataz() const {
    std::vector<SkillData> all;
    for (auto nSkillInfoIdx : SkillsOf(infoMercenary)) {
        if (nSkillInfoIdx == -1) continue;
        // Taken before the entry is added, so the first skill is slot 0. With three skills and one
        // slot bought, slots 0 and 1 are OK and slot 2 is NOT_OPEN.
        auto nSlot = static_cast<int32_t>(all.size());
        auto& skill = all.emplace_back(SkillData::Create(nSkillInfoIdx));
        skill.bIsMercenarySkill = true;
        skill.skillInfo->nUpgrade = GetSkillLevel(nSlot);
        skill.skillInfo->nState = nSlot < GetSkillSlotCnt() ? ITEM_STATE::OK : ITEM_STATE::NOT_OPEN;
    }
    return all;
}

int32_t MercenaryData::nSkillCnt() const {
    return static_cast<int32_t>(std::ranges::count_if(SkillsOf(infoMercenary), [](int32_t n) { return n != -1; }));
}
// One slot is open from the start and each purchase adds one, but never more than there are
// skills.
int32_t MercenaryData::GetSkillSlotCnt() const {
    return std::min(mercenaryInfo ? mercenaryInfo->nSkillSlotBuyCnt + 1 : 1, nSkillCnt());
}

int32_t MercenaryData::GetSkillLevel(int32_t nTheSlot) const {
    // A negative slot becomes a huge number here and fails the range check like any other slot out
    // of range, giving level 0.
    auto i = static_cast<size_t>(nTheSlot);
    return mercenaryInfo && i < mercenaryInfo->nSkillUpgradez.size() ? mercenaryInfo->nSkillUpgradez[i] : 0;
}

// The price row is that of the present level, not of the one to be reached. SkillUpgradeInit
// relies on this.
int32_t MercenaryData::GetSkillLevelUpGhemPrice(int32_t nTheSlot) const {
    auto nSkillLevel = GetSkillLevel(nTheSlot);
    auto* price = nSkillLevel > 0 ? Infoz<MercenarySkillLevelUpInfo>(nSkillLevel) : nullptr;
    return price ? price->nGhemPrice : kUnpayable;
}

void MercenaryData::SkillUpgrade(int32_t nTheSlot) {
    if (GetSkillLevel(nTheSlot) > 0) ++mercenaryInfo->nSkillUpgradez[static_cast<size_t>(nTheSlot)];
}

// Sets the skills back to level 1 and returns the ghem to refund, which the caller has to hand
// out. A skill at level 4 was paid for with rows 3, 2 and 1, so those are added up. Entries at 1
// or below are left alone, and a missing row adds nothing though the level still falls.
int64_t MercenaryData::SkillUpgradeInit() {
    int64_t nRefundGhem = 0;
    if (!mercenaryInfo) return 0;
    for (auto& nSkillLevel : mercenaryInfo->nSkillUpgradez)
        for (; nSkillLevel > 1; --nSkillLevel)
            if (auto* price = Infoz<MercenarySkillLevelUpInfo>(nSkillLevel - 1)) nRefundGhem += price->nGhemPrice;
    return nRefundGhem;
}

// The row is chosen by the number of slots already bought, so after ReqSkillSlotExtend this is the
// price of the following slot. -1 means that nothing is left to open or that no price is known.
int32_t MercenaryData::GetSkillSlotExtendCashPrice() const {
    if (!mercenaryInfo || GetSkillSlotCnt() >= nSkillCnt()) return -1;
    auto* price = Infoz<VDLMercenarySlotInfo>(mercenaryInfo->nSkillSlotBuyCnt);
    return price ? price->nCashPrice : -1;
}

ERRCODE MercenaryData::ReqSkillSlotExtend() {
    if (GetSkillSlotExtendCashPrice() < 1) return ERRCODE::FAIL_FULL;
    ++mercenaryInfo->nSkillSlotBuyCnt;
    return ERRCODE::SUCCESS;
}

// -- Notices

bool MercenaryData::IsSkillUpgradeNoti(int32_t nTheSlot) const {
    auto nSkillLevel = GetSkillLevel(nTheSlot); // below 1: no skill
    // A skill may not catch up with its companion: at companion level 5 the notice ends once the
    // skill is at 5.
    return _::mydata && nSkillLevel > 0 && nSkillLevel < nLevel()
           && _::mydata->nGhem() >= GetSkillLevelUpGhemPrice(nTheSlot);
}
bool MercenaryData::IsSkillUpgradeNoti() const {
    for (int32_t nSlot = 0; nSlot < GetSkillSlotCnt(); ++nSlot)
        if (IsSkillUpgradeNoti(nSlot)) return true;
    return false;
}
bool MercenaryData::IsLevelUpNoti() const {
    return _::mydata && nLevel() < _::mydata->nLevel() && _::mydata->nGhem() >= GlobalValue::nMercenaryExpUpItemGhem
           && _::mydata->GetItemCnt(Int(ITEMIDX::MERCENARY_EXPUP)) >= nNeedExpUpItemCnt();
}
bool MercenaryData::IsSkillSlotExtendNoti() const {
    auto nPrice = GetSkillSlotExtendCashPrice();
    return nPrice > 0 && _::mydata && nPrice < _::mydata->nCash();
}
}
