// Experience, stages, and what could be improved now.
#include "core/codes.h"
#include "core/numbers.h"
#include "core/result_codes.h"
#include "data.h"
#include "older_user_data.h"
#include "records/hero_messages.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/progress.h"
#include "tables/skills.h"
#include "user_data.h"
#include "util.h"
#include <numeric>

namespace Link {
using namespace InfozLib;
using namespace _MissionLib;

// -- Levels

int32_t UserData::BoostedExp(int32_t nTheExp) const {
    // The boost of the worn things and that of an event multiply, and the fraction is cut off: 1.5
    // x 1 x 101 gives 151. Without _::data the event part is left out.
    auto fBoost = ItemCalc_VDL::CalcExpBonus(pcinfo->dicEquipped);
    if (_::data) fBoost *= _::data->eventlistdata.GetBoostEventValue().fExp;
    return Trunc(fBoost * static_cast<float>(nTheExp));
}
void UserData::AddExpApplyBoost(int32_t nTheExp, bool bIsLevelUpCut, bool bIsApplyBoost) {
    AddExp(bIsApplyBoost ? BoostedExp(nTheExp) : nTheExp, bIsLevelUpCut);
}
// Hands over the experience in parts that end at the next level at most, because the cut mode of
// AddExp drops whatever passes it. With nDegreeExp 100, nLvExp 40 and 250 to give, the first part
// is 60; nLvExp is then 0 and the other 190 are measured against the next level.
void UserData::AddExpOfManyLevels(int32_t nTheExp) {
    for (int64_t nLeft = BoostedExp(nTheExp); nLeft > 0;) {
        auto* level = Infoz<LevelInfo>(nLevel());
        // The lower bound of 1 keeps the loop moving when nLvExp already stands at nDegreeExp.
        // Without a level row the rest goes in one part.
        auto nToNextLevel = level ? std::max<int64_t>(level->nDegreeExp - pcinfo->nLvExp, 1) : nLeft;
        auto nPart = std::min(nLeft, nToNextLevel);
        AddExp(static_cast<int32_t>(nPart), true);
        nLeft -= nPart;
    }
}

bool UserData::TryGetMinExp(int32_t nTheLevel, int64_t& nOutMinExp) const {
    auto* before = nTheLevel > 1 ? Infoz<LevelInfo>(nTheLevel - 1) : nullptr;
    nOutMinExp = before ? before->lMaxExp : 0;
    return before;
}

void UserData::AddExp(int32_t nTheExp, bool bIsLevelUpCut) {
    auto& pc = *pcinfo;
    // Raises a total that lags behind the level: with a start of 1000, nLvExp 30 and nExp 900 it
    // becomes 1030 before the new experience is added. A higher total is left as it is.
    if (int64_t nMinExp; TryGetMinExp(pc.nLevel, nMinExp)) pc.nExp = std::max(pc.nExp, nMinExp + pc.nLvExp);
    pc.nExp += nTheExp;
    pc.nLvExp += nTheExp;
    CheckLevelUp(bIsLevelUpCut);
}

// With bIsLevelUpCut the hero rises one level at most and the level-up message goes out; without
// it the loop can pass several levels and a gain in power is reported instead. No row for the
// level means no rise.
bool UserData::CheckLevelUp(bool bIsLevelUpCut) {
    auto& pc = *pcinfo;
    auto* level = Infoz<LevelInfo>(pc.nLevel);
    if (!level) return false;
    if (!bIsLevelUpCut) {
        CheckPowerUpMsgStart();
        auto nBefore = pc.nLevel;
        for (; level && (pc.nLvExp > level->nDegreeExp || pc.nExp > level->lMaxExp);
             level = Infoz<LevelInfo>(pc.nLevel))
            ++pc.nLevel;
        if (pc.nLevel > nBefore) CheckPowerUpMsgEnd();
        return pc.nLevel > nBefore;
    }
    // Standing exactly at a limit is enough here. AddExpOfManyLevels depends on that, since its
    // parts end right at nDegreeExp.
    if (pc.nLvExp < level->nDegreeExp && pc.nExp < level->lMaxExp) return false;
    // The surplus is dropped: 130 of 100 ends as nLvExp 0. The total is set to the value
    // TryGetMinExp returns for the next level, so the two counts agree.
    pc.nExp = level->lMaxExp;
    pc.nLvExp = 0;
    ++pc.nLevel;
    if (auto* req = Reporter(); req && pc.nLevel > 1) {
        auto answer = Make<SM_VD_Msg_LevelUp>();
        answer->nErrCode = ERRCODE::SUCCESS;
        answer->nLevel = pc.nLevel;
        req->SendToLogic(answer);
        if (_::boxlinker) _::boxlinker->OnLevelUp(nPilotIdx());
    }
    return true;
}

// The power is taken before the first AddExp, or the gain could not be seen. If no mercenary
// reports a change, that start value is left unused.
void UserData::AddMercenaryExp(int32_t nTheExp) {
    CheckPowerUpMsgStart();
    ItemList changed;
    for (auto& [pos, worn] : pcinfo->dicEquipped->dicEquippedMercenary)
        if (auto mercenary = TryGetMercenaryData(worn->nInfoIdx); mercenary && mercenary.AddExp(nTheExp))
            changed.push_back(mercenary.mercenaryInfo);
    if (changed.empty()) return;
    RefreshMissionPCInfo();
    CheckPowerUpMsgEnd();
    if (auto* req = Reporter()) req->SendLocalItemRefresh(changed);
}

int64_t UserData::GetVDLTotalPower() const { return K7DAzi::Util::GetVDLTotalPower(pcinfo.get()); }
// There is one stored start value, so these pairs must not be nested: a second start would
// overwrite the first, and the outer end would measure only from the second.
void UserData::CheckPowerUpMsgStart() { m_nTempCheckStartPower = GetVDLTotalPower(); }
void UserData::CheckPowerUpMsgEnd() {
    auto nPower = GetVDLTotalPower();
    auto* req = Reporter();
    if (!req || nPower <= m_nTempCheckStartPower) return;
    req->SendLocalPowerUp(m_nTempCheckStartPower, nPower);
    if (K7DAzi::Util::IsSystemOpen(VDL_UINOTI_POS::RANKING))
        req->ReqRankingUpdate(VDL_RANKING_TYPE::POWER_WORLD, nPower);
}

// -- Stages

int32_t UserData::GetMercenaryCnt() const {
    return static_cast<int32_t>(std::ranges::count_if(mercenaryDic, [](auto& i) {
        return i.value->nState == ITEM_STATE::OK && i.value->nUpgrade > 0; // more than pieces
    }));
}

// Openings are compared for equality with the stage, so they happen on arrival at exactly that
// one; a move from 4 to 6 passes over what opens at 5.
void UserData::OnNewBattleStage(int32_t nTheBattleStage) {
    auto* req = Reporter();
    if (req && nTheBattleStage == 10) req->SendLocalSimpleNoti(SIMPLENOTI::REQREVIEWPOPUP);
    if (req && nTheBattleStage != 1 && SystemOpenRewardDataMgr::Get(nTheBattleStage))
        req->SendLocalSystemOpenNoti(nTheBattleStage);

    // Potions come with a first stock, and are drunk by themselves from then on.
    auto opens = [&](VDL_UINOTI_POS pos) { return K7DAzi::Util::GetSystemOpenStage(pos) == nTheBattleStage; };
    // The automatic use and the first stock depend on the same test, so a potion gets both or
    // neither.
    auto open = [&](VDL_UINOTI_POS pos, ITEMIDX potion, int32_t nCnt, auto setAuto) {
        if (!opens(pos)) return;
        setAuto();
        AddItem(Int(potion), 1, 1, nCnt, {}, false);
    };
    open(VDL_UINOTI_POS::POTION, ITEMIDX::HP_POTION, GlobalValue::nHPPotionDefaultCnt,
         [&] { pcinfo->nPotionAutoUseHPCfg = 30; });
    open(VDL_UINOTI_POS::EXP_POTION, ITEMIDX::EXP_POTION, GlobalValue::nExpPotionDefaultCnt,
         [&] { potionSaveData->bIsExpPotionAuto = true; });
    open(VDL_UINOTI_POS::ATKBUFF_POTION, ITEMIDX::ATKBUFF_POTION, GlobalValue::nAtkBuffPotionDefaultCnt,
         [&] { potionSaveData->bIsAtkBuffPotionAuto = true; });
    open(VDL_UINOTI_POS::MERCENARY_RESPAWN_POTION, ITEMIDX::MERCENARY_RESPAWN_POTION,
         GlobalValue::nMercenaryRespawnPotionDefaultCnt, [&] { potionSaveData->bIsMercenaryRespawnPotionAuto = true; });

    if (req) req->SendLocalItemRefresh();
    if (req && K7DAzi::Util::IsSystemOpen(VDL_UINOTI_POS::RANKING))
        req->ReqRankingUpdate(VDL_RANKING_TYPE::BATTLE_STAGE, nTheBattleStage);
}

// Can be called at each stage change, because a mercenary that is already open ends it at once. An
// opening stage of 0 or less means that nothing is handed out here.
void UserData::CheckFirstMercenary() {
    static constexpr int32_t kFirstMercenary = 100163;
    const int32_t nOpenStage = K7DAzi::Util::GetSystemOpenStage(VDL_UINOTI_POS::MERCENARY);
    const auto first = TryGetMercenaryData(kFirstMercenary);
    if (nOpenStage <= 0 || nBattleStage() < nOpenStage || (first && first.IsOpen())) return;
    AddMercenary(kFirstMercenary);
    if (!pcinfo->equippedMercenary1()) EquipMercenary(kFirstMercenary, ITEM_EQUIPPOS::MERCENARY1);
    if (auto* req = Reporter()) {
        req->SendLocalMercenaryOpen();
        req->SendLocalItemRefresh();
    }
}

void UserData::OnBattleStageChange(int32_t nTheBattleStage) {
    // Compared before the new stage is stored, or none would count as new. The checks below need
    // the stored stage, and the save comes last so that it includes what they hand out.
    bool bIsNew = nTheBattleStage != pcinfo->nBattleStage;
    pcinfo->nBattleStage = nTheBattleStage;
    if (bIsNew) OnNewBattleStage(nTheBattleStage);
    CheckFirstMercenary(); // also for whoever stands on the last stage, which only repeats
    CheckSkillOpen();
    if (auto* req = Reporter()) {
        req->CheckLazyReqReceipt();
        req->LocalSave();
        req->ReqVDLSaveUserData(true);
    }
}

// -- The weapon lab

void UserData::CheckEquipSlotUpgradeAble() {
    using namespace K7DAzi::Util;
    auto nUpgradeCnt = GetItemCnt(Int(ITEMIDX::SLOT_UPGRADE)), nBuildUpCnt = GetItemCnt(Int(ITEMIDX::SLOT_BUILDUP));
    // Each slot is judged by itself against the full stock: with 10 materials and two slots that
    // need 8, both are marked. A slot due for a build-up is tested for that alone; otherwise it
    // must be below the hero's level, so 20 at level 20 is not upgradable.
    for (auto& [code, bit, pos] : VDL_ITEM_TYPE::posz) {
        auto slot = pcinfo->GetEquipSlot(pos);
        m_equipSlotUpgradeAble[pos] =
            slot->bIsNeedBuildUp()
                ? nBuildUpCnt >= GetEquipSlotBuildUPMaterialCnt(slot) && nGhem() >= GetEquipSlotBuildUpGhemPrice(slot)
                : slot->nUpgrade < nLevel() && nUpgradeCnt >= GetEquipSlotUpgradeMaterialCnt(slot)
                      && nGhem() >= GetEquipSlotUpgradeGhemPrice(slot);
    }
}

// The levels of the nine slots that a hero can fill.
static std::vector<int32_t> SlotLevels(const _PCInfo& pc) {
    std::vector<int32_t> all;
    for (auto& [code, bit, pos] : VDL_ITEM_TYPE::posz) all.push_back(pc.GetEquipSlot(pos)->nUpgrade);
    return all;
}
static UserData::EquipSlotTier Tier(const _PCInfo& pc, int32_t nTheStepsUp) {
    auto levels = SlotLevels(pc);
    // The weakest slot sets the tier, in steps of ten. With one slot at 23, one at 31 and seven at
    // 40, tier 2 asks for 20 and all nine reach it; one step up asks for 30, which eight reach.
    auto nTier = std::ranges::min(levels) / 10 + nTheStepsUp, nMinUpgrade = nTier * 10;
    auto nSlotCnt = std::ranges::count_if(levels, [&](auto n) { return n >= nMinUpgrade; });
    UserData::EquipSlotTier tier{nMinUpgrade, static_cast<int32_t>(nSlotCnt)};
    UserData::GetEquipSlotMinUpgradeSubOption(nTier, tier.nCriticalValue, tier.nAntiDemageValue);
    return tier;
}
bool UserData::GetEquipSlotMinUpgradeSubOption(int32_t nTheTier, int32_t& nOutCriticalValue,
                                               int32_t& nOutAntiDemageValue) {
    auto* row = Sheet<EquipSlotMinUpgradeSubOptInfo>().Find(nTheTier);
    nOutCriticalValue = row ? row->nCriticalValue : 0;
    nOutAntiDemageValue = row ? row->nAntiDemageValue : 0;
    return row;
}
UserData::EquipSlotTier UserData::GetEquipSlotMinUpgradeSubOption() const { return Tier(*pcinfo, 0); }
UserData::EquipSlotTier UserData::GetNextEquipSlotMinUpgradeSubOption() const { return Tier(*pcinfo, 1); }

// -- Guardian and skills

ERRCODE UserData::IsGuardianUpgradeAble(const SkillData& guardian) const {
    auto* price = Infoz<GuardianLevelUpInfo>(guardian.nUpgrade());
    // FAIL covers both a level without a price row and too little material; missing ghem is tested
    // before the material and has its own code.
    if (!price) return ERRCODE::FAIL;
    if (nGhem() < price->nGhemPrice) return ERRCODE::FAIL_GHEM;
    return GetItemCnt(Int(ITEMIDX::GUARDIAN_UPGRADE)) < price->nMaterialCnt ? ERRCODE::FAIL : ERRCODE::SUCCESS;
}
bool UserData::IsGuardianUpgradeAble() const {
    int32_t nGhemPrice, nMaterialCnt;
    // The price call has to stand before the comparisons, since it fills the two variables they
    // read.
    return nGuardianLevel() < nLevel() && K7DAzi::Util::TryGetVDLGuardianUpgradePrice(nGhemPrice, nMaterialCnt)
           && nGhem() >= nGhemPrice && GetItemCnt(Int(ITEMIDX::GUARDIAN_UPGRADE)) >= nMaterialCnt;
}

bool UserData::CheckSkillUpgradeAble(ITEM_EQUIPPOS nThePos) const {
    auto slot = pcinfo->GetSkillSlot(nThePos);
    auto skill = slot && slot->nUpgrade < nLevel() ? TryGetSkillData(slot->nDBIdx()) : SkillData();
    return skill && GetItemCnt(Int(ITEMIDX::SKILL_POINT)) >= skill.nNeedUpgradeItemCnt();
}
bool UserData::CheckSkillUpgradeAble() const {
    using enum ITEM_EQUIPPOS;
    return std::ranges::any_of(std::array{SKILL1, SKILL2, SKILL3, SKILL4}, [&](auto pos) {
        return !GetEquippedSkill(pos).bIsGuardian() && CheckSkillUpgradeAble(pos);
    });
}

SkillData UserData::RecommendUpgradeSkill() const {
    // The order is a preference: levels 5 and 2 give the skill in SKILL1, not the lower one.
    for (auto pos : {ITEM_EQUIPPOS::SKILL1, ITEM_EQUIPPOS::SKILL2})
        if (auto skill = GetEquippedSkill(pos); skill && skill.nUpgrade() < 9) return skill;
    return SkillData();
}

SkillData UserData::FindStrongerSkill(ITEM_EQUIPPOS nThePos) const {
    const SkillData worn = GetEquippedSkill(nThePos);
    if (!worn) return SkillData();
    SkillData best = worn;
    auto power = [&](const SkillData& skill) { // the level belongs to the place
        return ItemCalc_VDL::GetSkillAtk(skill.skillInfo, worn.nUpgrade());
    };
    for (auto& [nInfoIdx, info] : skilldic) {
        const SkillData skill(info);
        // Only strictly more power wins, so at a tie the worn skill stays and the result is empty.
        if (skill.GetSkillSlotPos() == nThePos && skill.nSkillOpenState() == SKILL_STATE::OPEN
            && power(skill) > power(best))
            best = skill;
    }
    return best.nInfoIdx() == worn.nInfoIdx() ? SkillData() : best;
}

// -- Goals of quests

int64_t UserData::GetNowGoalCnt(int32_t nTheGoalType) const {
    using enum VDL_QUEST_TYPE;
    // Nothing is counted up here; present levels and stored records are only read. An unknown goal
    // type reads as 0.
    switch (VDL_QUEST_TYPE(nTheGoalType)) {
    case LEVELUP: return nLevel();
    case BATTLESTATE: return nBattleStage();
    case ITEMUPGRADECNT: return older->recordPilot ? older->recordPilot->nTotalUpgrade() : 0;
    case MERCENARYCNT: return static_cast<int64_t>(mercenaryDic.size());
    case EQUIPSLOTUPGRADESUM: {
        auto levels = SlotLevels(*pcinfo);
        // The int64_t start value makes the sum run in 64 bits.
        return std::accumulate(levels.begin(), levels.end(), int64_t{});
    }
    case FORGINGCNT: return mainRecord->nForgingCnt;
    case PVPCNT: return battleRecord->nPVPWin + battleRecord->nPVPLose;
    case ITEMDISASSEMBLECNT: return mainRecord->nDisassembleCnt;
    case VEHICLELEVELUP: {
        auto vehicle = pcinfo->equippedVehicle();
        return vehicle ? vehicle->nUpgrade : 0;
    }
    case MERCENARYGACHACNT: return mainRecord->nMercenaryGachaCnt;
    case FASTCHALLENGECNT: return mainRecord->nFastChallengeCnt;
    case CASHCHARGECNT: return mainRecord->nCashChargeCnt;
    case NPCKILL: return battleRecord->nKillMonster + battleRecord->nKillBoss;
    case GUARDIANLEVELUP: return nGuardianLevel();
    case SKILLLEVELUP: {
        int64_t nSum = 0;
        // The guardian has its own goal, GUARDIANLEVELUP: skills at 5, 5, 3 and 2 give 15 whatever
        // its level.
        for (auto& [pos, slot] : pcinfo->dicEquipped->dicSkillSlot)
            if (pos != ITEM_EQUIPPOS::GUARDIAN) nSum += slot->nUpgrade;
        return nSum;
    }
    default: return 0;
    }
}
}
