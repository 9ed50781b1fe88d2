// What makes the hero stronger.
#include "battle_rules/linker.h"
#include "core/codes.h"
#include "records/hero_messages.h"
#include "records/item_messages.h"
#include "request.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/enums.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/progress.h"
#include "tables/skills.h"

namespace Link {
using namespace InfozLib;
using namespace K7DAzi::Util;
using Pos = ITEM_EQUIPPOS;

// -- Equipment

ERRCODE Request::ReqVDLItemEquip(int64_t nTheDBIdx, ITEM_EQUIPPOS nThePos) {
    ItemList changed;
    auto result = my.EquipItem(nTheDBIdx, nThePos, changed);
    // EquipItem fills the list of what changed; after a refusal nothing is passed on.
    if (result == ERRCODE::SUCCESS) my.OnEquipChange(changed);
    return result;
}
ERRCODE Request::ReqVDLItemEquip(int64_t nTheDBIdx) {
    // The position follows from the item's type, for callers that don't name one.
    return ReqVDLItemEquip(nTheDBIdx, VDL_ITEM_TYPE::ToEquipPos(my.TryGetItemData(nTheDBIdx).szItemType()));
}

void Request::ReqVDLItemFastEquip() {
    // The pair encloses the whole change: Start before anything is put on, End after OnEquipChange
    // has dealt with it.
    my.CheckPowerUpMsgStart();
    auto changed = my.ItemFastEquip();
    my.OnEquipChange(changed);
    my.CheckPowerUpMsgEnd();
}

ERRCODE Request::ReqVDLItemDisassemble(const List<int64_t>& nTheDBIdxz, int32_t& nOutMaterialCnt) {
    nOutMaterialCnt = 0;
    ItemList gone;
    for (auto nDBIdx : nTheDBIdxz) {
        auto item = my.TryGetItemData(nDBIdx);
        // Unknown, unequippable and worn items are passed over without an error, so the result is
        // SUCCESS even if nothing was taken apart. Two items worth 3 and 5 together with a worn
        // one give 8 material and two entries in the list.
        if (!item.isOk() || !item.isEquipItem() || item.isEquipped()) continue;
        nOutMaterialCnt += item.GetDisassembleMaterialCnt();
        // The state is set because the item leaves itemdic next: the list keeps it alive, and
        // Report gets it marked as disassembled.
        item.itemInfo->nState = ITEM_STATE::DISASSEMBLE;
        my.itemdic.erase(nDBIdx);
        gone.push_back(item.itemInfo);
    }
    // The material is added once as a sum, and not at all if it is 0.
    if (nOutMaterialCnt > 0) my.AddItem(Int(ITEMIDX::FORGING), 1, 1, nOutMaterialCnt, {}, false);
    _::OnItemDisassembleDone(static_cast<int32_t>(gone.size()));
    my.Report(gone);
    return ERRCODE::SUCCESS;
}

// -- The weapon lab

// One level more, paid. The caller reports it.
ERRCODE Request::UpgradeSlot(ITEM_EQUIPPOS nThePos) {
    auto slot = my.pcinfo->GetEquipSlot(nThePos);
    if (!slot || nThePos == Pos::HEALSTONE) return ERRCODE::ITEMUPGRADE_FAIL_ITEM; // nothing fits that one
    // A slot may reach the hero's level but not pass it: at level 30, a slot at 29 can rise and
    // one at 30 can't.
    if (slot->nUpgrade >= my.nLevel()) return ERRCODE::ITEMUPGRADE_FAIL_OVERLEVEL;
    if (slot->bIsNeedBuildUp()) return ERRCODE::ITEMUPGRADE_FAIL_NEEDBUILDUP;
    auto nPrice = GetEquipSlotUpgradeGhemPrice(slot);
    // Ghem is only compared here and paid further down. UseItemCntByInfoIdx takes the material as
    // it tests it, so each other check has to come before it, or a refusal would cost material.
    if (my.nGhem() < nPrice) return ERRCODE::FAIL_GHEM;
    if (!my.UseItemCntByInfoIdx(Int(ITEMIDX::SLOT_UPGRADE), GetEquipSlotUpgradeMaterialCnt(slot)))
        return ERRCODE::ITEMUPGRADE_FAIL_MATERIALITEM;
    my.UseGhem(nPrice);
    ++slot->nUpgrade;
    slot->Put(slot->equippedItem); // what is worn has the slot's level
    return ERRCODE::SUCCESS;
}

ERRCODE Request::ReqVDLEquipSlotUpgrade(ITEM_EQUIPPOS nThePos) { return UpgradeSlots({nThePos}); }

ERRCODE Request::ReqVDLEquipSlotUpgradeAll() {
    std::vector<Pos> all;
    for (auto& [code, bit, pos] : VDL_ITEM_TYPE::posz) all.push_back(pos);
    return UpgradeSlots(all);
}

// Each of them once; what one lacks doesn't stop the others. If none rises, the player hears what those lack that may, or
// else why the last may not.
ERRCODE Request::UpgradeSlots(const std::vector<ITEM_EQUIPPOS>& positions) {
    my.CheckPowerUpMsgStart();
    int32_t nDone = 0;
    // Lack of ghem or material, once noted, isn't replaced by a later reason. Refusals for
    // over-level, material and build-up, in that order, end as the material one. One raised slot
    // is enough for SUCCESS, and the refusals are then dropped.
    auto refusal = ERRCODE::SUCCESS;
    for (auto pos : positions)
        if (auto result = UpgradeSlot(pos); result == ERRCODE::SUCCESS)
            ++nDone;
        else if (refusal != ERRCODE::FAIL_GHEM && refusal != ERRCODE::ITEMUPGRADE_FAIL_MATERIALITEM)
            refusal = result;
    if (!nDone) return refusal;
    // The count goes out once for all slots, and so do the refresh and the report, which is why
    // UpgradeSlot leaves them to its caller.
    _::OnEquipSlotUpgrade(nDone);
    my.RefreshMissionPCInfo();
    my.Report();
    my.CheckPowerUpMsgEnd();
    return ERRCODE::SUCCESS;
}

ERRCODE Request::ReqVDLEquipSlotBuildUp(ITEM_EQUIPPOS nThePos) {
    auto slot = my.pcinfo->GetEquipSlot(nThePos);
    if (!slot || nThePos == Pos::HEALSTONE || !slot->bIsNeedBuildUp()) return ERRCODE::ITEMBUILDUP_FAIL_ITEM;
    // Only asks for at least one; the full amount is tested when it is taken. A player with none
    // hears of the material, while one with 2 of 5 and too little ghem hears of the ghem first.
    if (!my.GetItemCnt(Int(ITEMIDX::SLOT_BUILDUP))) return ERRCODE::ITEMBUILDUP_FAIL_MATERIALITEM;
    auto nPrice = GetEquipSlotBuildUpGhemPrice(slot);
    if (my.nGhem() < nPrice) return ERRCODE::FAIL_GHEM;
    if (!my.UseItemCntByInfoIdx(Int(ITEMIDX::SLOT_BUILDUP), GetEquipSlotBuildUPMaterialCnt(slot)))
        return ERRCODE::ITEMBUILDUP_FAIL_MATERIALITEM;
    my.UseGhem(nPrice);
    // Set to the level reached, not raised by one: a slot at 20 gets 20, whatever stood here
    // before.
    slot->nBuildUp = slot->nUpgrade;
    slot->Put(slot->equippedItem);
    my.Report();
    return ERRCODE::SUCCESS;
}

ERRCODE Request::ReqInventoryExtend() {
    auto nPrice = my.GetInventoryExtendCashPrice();
    // A negative price means that no extension can be had, and UseCash isn't tried. Otherwise
    // UseCash pays as it tests, so SUCCESS here means that the cash is gone and the count has to
    // rise.
    auto result = nPrice < 0            ? ERRCODE::FAIL
                  : !my.UseCash(nPrice) ? ERRCODE::INVENTORY_EXTEND_FAIL_CASH
                                        : ERRCODE::SUCCESS;
    if (result == ERRCODE::SUCCESS) {
        ++my.pcinfo->nInventoryBuyCnt;
        LocalSave();
    }
    // Too little cash also refreshes the pilot; only FAIL doesn't. The answer is sent in each
    // case.
    if (result != ERRCODE::FAIL) SendLocalPilotRefresh();
    Answer<SM_K7_Req_InventoryExtend>(result);
    return result;
}

// -- Skills

ERRCODE Request::ReqVDLSkillUpgrade(int64_t nTheDBIdx, SkillData& OutSkill) {
    // The local name is the caller's own OutSkill, so the skill is handed back even if the upgrade
    // is refused. ReqSkillUpgrade relies on this to put it in its answer.
    auto& skill = OutSkill = my.TryGetSkillData(nTheDBIdx);
    auto slot = skill.GetSkillSlot();
    if (!skill || !slot) return ERRCODE::SKILLUPGRADE_FAIL_SKILLDBIDX;
    if (slot->nUpgrade >= my.nLevel()) return ERRCODE::SKILLUPGRADE_FAIL_OVERLEVEL;
    if (!my.GetItemCnt(Int(ITEMIDX::SKILL_POINT))) return ERRCODE::FLEET_SKILLUPGRADE_FAIL_POINT;
    auto* price = Infoz<VDLSkillUpgradeInfo>(slot->nUpgrade); // the level is the slot's, whichever skill is in it
    // No row for the present level means that it can't be raised further. Having some points but
    // too few ends here too: with 3 of 5 the result is SKILLUPGRADE_FAIL, with none it is the
    // point failure above.
    if (!price || !my.UseItemCntByInfoIdx(Int(ITEMIDX::SKILL_POINT), price->nNeedPoint))
        return ERRCODE::SKILLUPGRADE_FAIL;
    my.CheckPowerUpMsgStart();
    slot->IncUpgrade(1);
    my.CheckPowerUpMsgEnd();
    _::OnSkillUpgrade();
    SendLocalItemRefresh();
    LocalSave();
    return ERRCODE::SUCCESS;
}

void Request::ReqSkillUpgrade(int64_t nTheDBIdx) {
    SkillData skill;
    auto result = ReqVDLSkillUpgrade(nTheDBIdx, skill);
    Answer<SM_K7_Req_SkillUpgrade>(result, [&](auto& msg) {
        // Cleared first, so that an unknown skill is answered with an empty list.
        msg.listSkillItemInfo.clear();
        if (skill) msg.listSkillItemInfo.push_back(skill.skillInfo);
    });
}

ERRCODE Request::ReqSkillEquip(int64_t nTheDBIdx, ITEM_EQUIPPOS nThePos) {
    auto skill = my.skilldic.get(nTheDBIdx);
    if (!skill) return ERRCODE::FAIL;
    // Guardians fit only the guardian's place, and nothing else fits there: an ordinary skill for
    // GUARDIAN compares true with false and is refused. NOT_EQUIPPED has no such test, as it takes
    // the skill off.
    bool bIsItsPlace = my.pcinfo->GetSkillSlot(nThePos) && (nThePos == Pos::GUARDIAN) == SkillData(skill).bIsGuardian();
    if (!bIsItsPlace && nThePos != Pos::NOT_EQUIPPED) return ERRCODE::ITEMEQUIP_FAIL_EQUIPPOS;
    // Holds the skill and whatever it pushes out of its place, so that both are settled and
    // refreshed together. Taking a skill off pushes nothing out; without that test, each skill not
    // worn would match.
    ItemList changed{skill};
    for (auto& [nDBIdx, other] : my.skilldic)
        if (other != skill && nThePos != Pos::NOT_EQUIPPED && other->nEquipPos == nThePos) {
            other->nEquipPos = Pos::NOT_EQUIPPED;
            changed.push_back(other);
        }
    skill->nEquipPos = nThePos;
    my.SettingEquipment(changed);
    SendLocalItemRefresh(changed);
    Answer<SM_K7_Req_SkillEquip>(ERRCODE::SUCCESS, [&](auto& msg) {
        msg.dicEquipped = my.pcinfo->dicEquipped;
        msg.nEquipPos = nThePos;
    });
    SendLocalPilotRefresh();
    LocalSave();
    return ERRCODE::SUCCESS;
}

// -- The guardian

ERRCODE Request::ReqVDLGuardianUpgrade() {
    auto nLevel = my.nGuardianLevel();
    int32_t nGhemPrice, nMaterialCnt;
    if (nLevel >= my.nLevel()) return ERRCODE::GUARDIANUPGRADE_FAIL_OVERLEVEL;
    if (!TryGetVDLGuardianUpgradePrice(nGhemPrice, nMaterialCnt)) return ERRCODE::GUARDIANUPGRADE_FAIL;
    // As with the slots, ghem is compared before the material is taken, so that a lack of either
    // costs nothing.
    if (my.nGhem() < nGhemPrice) return ERRCODE::FAIL_GHEM;
    if (!my.UseItemCntByInfoIdx(Int(ITEMIDX::GUARDIAN_UPGRADE), nMaterialCnt))
        return ERRCODE::GUARDIANUPGRADE_FAIL_MATERIAL;
    my.UseGhem(nGhemPrice);
    my.CheckPowerUpMsgStart();
    // The level is held twice, in the hero's record and in the guardian's skill slot, and both
    // must change together: from 4, both go to 5.
    my.pcinfo->nGuardianLevel = nLevel + 1;
    my.pcinfo->GetSkillSlot(Pos::GUARDIAN)->SetUpgrade(nLevel + 1);
    my.CheckPowerUpMsgEnd();
    _::OnGuardianLevelUp();
    my.Report();
    return ERRCODE::SUCCESS;
}

ERRCODE Request::ReqVDLGuardianEquip(int64_t nTheDBIdx) {
    auto guardian = my.TryGetSkillData(nTheDBIdx);
    return guardian.bIsGuardian() ? ReqSkillEquip(nTheDBIdx, Pos::GUARDIAN) : ERRCODE::FAIL;
}

// -- Potions

void Request::ReqVDLPotionUse() {
    auto room = host.GetMissionRoom();
    auto potion = my.TryGetItemByInfoIdx(Int(ITEMIDX::HP_POTION));
    // AddPotionUseStack comes last because it changes the room. If it refuses, no potion is used
    // up, and the player gets no answer.
    if (!IsSystemOpen(VDL_UINOTI_POS::POTION) || potion.nCnt() < 1 || !room
        || !room->AddPotionUseStack(my.nPilotIdx(), GlobalValue::nPotionPeriodSec))
        return;
    my.UseItemCnt(potion.itemInfo, 1);
    SendLocalItemRefresh();
    Answer<SM_VD_Msg_PotionUse>(ERRCODE::SUCCESS);
    LocalSave();
}

// Another potion makes the time longer.
ERRCODE Request::UseTimedPotion(VDL_UINOTI_POS nThePos, int32_t nTheItemInfoIdx, int64_t& nEndEpoch) {
    auto* info = Infoz<ItemInfo>(nTheItemInfoIdx);
    // Using the item is the last condition, so a system that isn't open yet or an unknown item
    // takes no potion.
    if (!IsSystemOpen(nThePos) || !info || !my.UseItemCntByInfoIdx(nTheItemInfoIdx, 1)) return ERRCODE::FAIL;
    // Counts from the present end if that is still ahead, else from now. With now at 1000 and 30
    // minutes of effect, an end of 1600 becomes 3400, and an end of 400 becomes 2800. The
    // reference is the field in the save itself.
    nEndEpoch = std::max(nEndEpoch, NowEpoch()) + info->nEffectPeriodMinute * 60;
    my.Report();
    return ERRCODE::SUCCESS;
}
ERRCODE Request::ReqVDLExpPotionUse() {
    return UseTimedPotion(VDL_UINOTI_POS::EXP_POTION, Int(ITEMIDX::EXP_POTION), my.potionSaveData->nExpPotionEndEpoch);
}
ERRCODE Request::ReqVDLAtkBuffPotionUse() {
    return UseTimedPotion(VDL_UINOTI_POS::ATKBUFF_POTION, Int(ITEMIDX::ATKBUFF_POTION),
                          my.potionSaveData->nAtkBuffPotionEndEpoch);
}

void Request::OnTimer_AutoPotion() {
    // Renewing a little early keeps the effect from lapsing between two checks, and nothing is
    // lost by it, since the new time is added to what remains. If no potion is left, the failure
    // is ignored and the next check tries again.
    static constexpr int32_t kEarlySec = 30;
    if (!m_autoPotionTimer.isExpire()) return;
    m_autoPotionTimer.Set(1000);
    if (my.IsExpPotionAuto() && my.GetExpPotionRemainSec() <= kEarlySec) ReqVDLExpPotionUse();
    if (my.IsAtkBuffPotionAuto() && my.GetAtkBuffPotionRemainSec() <= kEarlySec) ReqVDLAtkBuffPotionUse();
}

void Request::ReqVDLAutoPostionSetting(bool bIsOn, int32_t nTheHPPercent) {
    // Off is stored as 0 percent, so the chosen percentage isn't kept and must be given again when
    // it is turned on.
    my.pcinfo->nPotionAutoUseHPCfg = bIsOn ? nTheHPPercent : 0;
    LocalSave();
}
void Request::ReqVDLAutoExpPostionSetting(bool bIsOn) {
    my.potionSaveData->bIsExpPotionAuto = bIsOn;
    LocalSave();
}
void Request::ReqVDLAutoAtkBuffPostionSetting(bool bIsOn) {
    my.potionSaveData->bIsAtkBuffPotionAuto = bIsOn;
    LocalSave();
}
void Request::ReqVDLAutoMercenaryRespawnSetting(bool bIsOn) {
    my.potionSaveData->bIsMercenaryRespawnPotionAuto = bIsOn;
    LocalSave();
}
}
