/*
 * Shows one skill of the hero and lets him put it on or buy it. SetSkillInfo chooses the skill
 * from the tables, while what the hero owns of it is looked up through m_SkillData() whenever it
 * is needed. Messages ask for a new view, and UpdateView_Main derives block, price and dot from
 * the state of the skill. A tap posts the selection, by which the slots mark themselves or drop
 * their mark.
 */
#include "skill_slot.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "service/request.h"
#include "service/ui_noti.h"
#include "state/user_data.h"
#include "tables/skills.h"
#include "texts/gear.h"
#include "ui/common_popup.h"

namespace KVR7 {
WINDOW(UI_SlotItem_Skill)

void UI_SlotItem_Skill::InitSetting() {
    SetButtonEvent(btn_SlotIem_Skill, [this] { OnClick_Btn_SlotIem_Skill(); });
    SetButtonEvent(btn_Unlock_Cash, [this] { OnClick_Btn_Unlock_Cash(); });
    // Blank until there is a skill, as UpdateView_Main does nothing without one.
    SetSkillName("");
    SetSkillLevel("");
    SetTexture("");
}

// Not stored, so a purchase or an upgrade shows at the next call. Without a chosen skill the
// result is empty and tests as false.
SkillData UI_SlotItem_Skill::m_SkillData() const {
    return m_SkillInfo ? K7DAziMgr::GetSkillData_VDL(m_SkillInfo) : SkillData();
}
void UI_SlotItem_Skill::SetSkillInfo(const SkillInfo* pTheSkillInfo) {
    m_SkillInfo = pTheSkillInfo;
    UpdateView_Main();
}

void UI_SlotItem_Skill::DoMsg(const BasePacket* pThePacket) {
    m_bNeedRefresh = true; // the dot follows the purse, the rank and the stage
    // Compares the index both ways: the slot that matches gets the mark, another that has a skill
    // loses it.
    if (auto* p = As<_Msg4Client_VDL_SkillSlot_Select>(pThePacket); p && m_SkillInfo)
        SetActive(trn_SlotItem_Select, p->nSkillInfoIdx == m_SkillInfo->nIdx);
    // The effect is for the hero's own copy, so it goes by nDBIdx. Testing the data first keeps
    // empty data from being compared.
    if (auto* p = As<_Msg4Client_VDL_SkillUpgrade_FX>(pThePacket);
        p && m_SkillData() && m_SkillData().nDBIdx() == p->nDBIdx)
        DoFx(trn_SlotItem_Skill_Effect);
}

void UI_SlotItem_Skill::UpdateView_Main() {
    if (!m_SkillInfo) return;
    const SkillData skill = m_SkillData();
    // What the hero doesn't have counts as closed.
    const SKILL_STATE nState = skill ? skill.nSkillOpenState() : SKILL_STATE::CLOSE;
    SetSkillName(Lang(m_SkillInfo->nName_Idx));
    SetTexture(m_SkillInfo->szSkillIconName);
    auto* pMy = K7DAziMgr::pUserData();
    // The stage is named before the rank. If a skill opens at stage 5, the text names the stage up
    // to stage 4 and the rank from 5 on. Without user data the stage counts as lacking.
    const bool bLacksStage = !pMy || pMy->nBattleStage() < m_SkillInfo->nOpenAtBattleStage;
    SetLabelText(lbl_SkillSlotBlock, bLacksStage ? Lang(Say::SkillFromStage, m_SkillInfo->nOpenAtBattleStage)
                                                 : Lang(Say::SkillFromRank, m_SkillInfo->nOpenAtClassUp));
    SetActive(trn_SkillSlot_Block, nState == SKILL_STATE::CLOSE);
    SetActive(trn_SkillSlot_Unlock_Cash, nState == SKILL_STATE::LOCK);
    if (nState == SKILL_STATE::LOCK)
        SetLabelText(lbl_Unlock_Price, Price(skill.nUnlockCashPirce(), K7DAziMgr::GetMyCash()));

    // The groups 0 to 3 match four consecutive values from SKILLLAB_SLOT_1 on, so that order in
    // VDL_UINOTI_POS must stay. Other groups get no dot.
    const int32_t nGroup = m_SkillInfo->nUIGroupIdx;
    if (!m_pCommon_Notice) return;
    // Only the one that hangs there can be practised. A dot on another would have it hung up, though it may be weaker.
    m_pCommon_Notice->SetDot(
        nGroup >= 0 && nGroup <= 3 && m_bIsShow && skill.isEquipped()
        && K7DAzi::Util::IsVDLUINoti(VDL_UINOTI_POS(Int(VDL_UINOTI_POS::SKILLLAB_SLOT_1) + nGroup)));
}

// Both click handlers ask this first, since they and PostSelect read m_SkillInfo without a test of
// their own.
bool UI_SlotItem_Skill::HasSkill() const {
    if (m_SkillData()) return true;
    DebugEx::LogWarning("Log {0} == null ", m_SkillInfo ? "m_SkillData" : "m_SkillInfo");
    return false;
}
void UI_SlotItem_Skill::PostSelect() const {
    Post<_Msg4Client_VDL_SkillSlot_Select>([&](auto& msg) {
        msg.nSkillInfoIdx = m_SkillInfo->nIdx;
        msg.m_SkillInfo = m_SkillInfo;
        msg.m_SkillData = m_SkillData();
    });
}

void UI_SlotItem_Skill::OnClick_Btn_SlotIem_Skill() {
    if (!HasSkill()) return;
    const int32_t nGroup = m_SkillInfo->nUIGroupIdx;
    // Each group has one position: group 2 goes to SKILL1 + 2. A group outside 0 to 3 ends the tap
    // before anything is requested or selected.
    if (nGroup < 0 || nGroup > 3) return DebugEx::LogWarning("ERR~~!! m_SkillInfo.nUIGroupIdx [{0}]", nGroup);
    const auto nPos = ITEM_EQUIPPOS(Int(ITEM_EQUIPPOS::SKILL1) + nGroup);
    if (K7DAziMgr::GetEquippedSkill(nPos).nDBIdx() != m_SkillData().nDBIdx()) // putting it on starts its cooldown anew
        K7DAziMgr::pRequest()->ReqSkillEquip(m_SkillData().nDBIdx(), nPos);
    // Posted even if the skill was already on, so that a tap on it still selects it.
    PostSelect();
    PlaySound("EquipSlot_1", 0.7f);
}

void UI_SlotItem_Skill::OnClick_Btn_Unlock_Cash() {
    // Only a skill in the state LOCK has a price to pay; in other states the tap does nothing.
    if (!HasSkill() || m_SkillData().nSkillOpenState() != SKILL_STATE::LOCK) return;
    PostSelect(); // the popup buys the chosen one
    UI_Common_Popup::SetPopup(
        UI_Common_Popup::kUsualTitle,
        Lang(Say::LearnNowForAmber, m_SkillData().nUnlockCashPirce(), Lang(m_SkillInfo->nName_Idx)),
        [] { Post<_Msg4Client_VDL_SkillBuy_FX>(); });
}
}
