/*
 * Lets the player look at skills in a tree and wear them in slots, by tap or by drag. A tap on a
 * cell posts Select, which the cells, the slots and the picture of the chosen skill each note for
 * themselves. A drag posts Drag, on which each slot waits for the release, and the one under the
 * pointer posts _Msg4Client_UI_SkillLab_Equip. That message is only a wish; when an answer reports
 * success, the slots read what is worn afresh from K7DAziMgr.
 */
#include "skill_lab.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/older_guild.h"
#include "app/messages/older_lobby.h"
#include "core/result_codes.h"
#include "records/item_messages.h"
#include "records/older/guild_messages.h"
#include "records/pilot.h"
#include "tables/skills.h"
#include "texts/gear.h"
#include "ui/resource_mgr.h"
#include "ui/widgets/drag_item.h"

namespace KVR7 {
WINDOW(UI_AirplaneStorage_SkillLab)
WINDOW(UI_AirplaneStorage_SkillLab_EquipSlot)

namespace skill_lab {
using Select = _Msgz4Client_UI_AirplaneStorage_SkillLab_SelectListItem;
using Drag = _Msgz4Client_UI_AirplaneStorage_SkillLab_DragItem;

// The skill may be empty, as cells also post skills that the player doesn't have. Receivers
// therefore have to test pSkillData before they use it.
void PostSelect(int32_t nSkillIdx, const SkillData& skill) {
    Post<Select>([&](auto& msg) {
        msg.nSelectedSkillIdx = nSkillIdx;
        msg.pSkillData = skill;
    });
}
// The position lets the place where the drag began, and no other, blank its picture. Receivers
// also understand bIsDrag false, which ends a drag.
void PostDrag(ITEM_EQUIPPOS nFromPos, const SkillData& skill) { // UNKNOWN: from a tree
    Post<Drag>([&](auto& msg) {
        msg.bIsDrag = true;
        msg.nFromPos = nFromPos;
        msg.pSkillData = skill;
    });
}
}

void ShowSkill(UI_SlotItem_Skill& slot, const SkillInfo* pSkill, const _SkillItemInfo* pTheLevel, bool bTheLearned) {
    // The slot's own buttons, inactive ones included, must not take the taps and drags meant for
    // the button of the cell around it.
    for (auto* pButton : slot.GetGameObject().GetInChildren<UIButton>(true)) SetTouchable(*pButton, false);
    const std::string szIcon = pSkill ? std::string(pSkill->szSkillIconName) : "";
    const std::string szGrey = Format("{0}_disable", szIcon);
    // A grey picture is looked for only if the skill is not learned. For an icon "Roll" that is
    // "Roll_disable", shown in its plain colours; if there is none, "Roll" itself is shown and
    // dimmed by the colour below.
    const bool bHasGrey = !bTheLearned && ResourceMgr::GetResource(szGrey, false);
    slot.SetTexture(bHasGrey ? szGrey : szIcon);
    slot.SetTextureColor(bTheLearned || bHasGrey ? Color(1) : Color(0.4f, 0.4f, 0.45f, 1));
    slot.SetSkillName(pSkill ? Lang(pSkill->nName_Idx) : "");
    slot.SetSkillLevel(pTheLevel ? Format("Lv{0}", pTheLevel->nUpgrade) : "");
}

// -- The tree

const SkillInfo* UI_BaseSkillCell::m_pSkillInfo() const { return Sheet<SkillInfo>().Find(Place4Skill().nIdx); }
// Asked afresh at each call and not kept, so that a redraw is enough to show a changed skill.
SkillData UI_BaseSkillCell::m_pSkillData() const { return K7DAziMgr::GetSkillData_VDL(m_pSkillInfo()); }

void UI_BaseSkillCell::InitSetting() {
    SetButtonEvent(btn_SkillTree_ListItem, [this] { OnClick_Btn_SkillTree_ListItem(); });
    SetDragButton(btn_SkillTree_ListItem);
}
void UI_BaseSkillCell::OnDragStart() {
    const SkillData skill = m_pSkillData();
    if (skill)
        skill_lab::PostDrag(ITEM_EQUIPPOS::UNKNOWN, skill);
    else
        UI_BaseTreeCell::OnDragStart();
}
void UI_BaseSkillCell::OnDragEnd() {
    UI_BaseTreeCell::OnDragEnd();
    // The picture comes back wherever the skill was let go; whether it is worn now is the slots'
    // concern.
    m_bCarriedOff = false;
    RefreshUI(true);
}
void UI_BaseSkillCell::DoMsg(const BasePacket* pThePacket) {
    auto* p = As<skill_lab::Drag>(pThePacket);
    if (!p || !p->pSkillData) return;
    // The cell blanks its picture only for a running drag that began in a tree and carries this
    // very skill. A drag from a slot, which has a real position, leaves the tree as it is.
    m_bCarriedOff = p->bIsDrag && p->nFromPos == ITEM_EQUIPPOS::UNKNOWN && p->pSkillData.infoSkill == m_pSkillInfo();
    m_bNeedRefresh = true;
}
void UI_BaseSkillCell::UpdateView_Main() {
    auto* pSkill = m_pSkillInfo();
    const int32_t nLineFlag = Place4Skill().nLineFlag;
    // A place without a skill stays if lines run through it, since the links between other skills
    // would otherwise break off there.
    if (!pSkill && nLineFlag == UI_Tree_Lines::None) return Hide();
    m_pTree_Lines->SetLines(nLineFlag);
    SetActive(btn_SkillTree_ListItem, pSkill);
    SetActive(trn_SkillTree_ListItem_Select, pSkill && pSkill->nIdx == m_nSelectedSkillIdx);
    SetActive(trn_Block, pSkill && !Learned());
    m_pSlotItem_Skill->SetViewState(pSkill && !m_bCarriedOff);
    // Learned() serves twice: as the record that gives the level, and as a yes or no for the grey
    // look.
    ShowSkill(*m_pSlotItem_Skill, pSkill, Learned(), Learned());
}

class UI_AirplaneStorage_SkillLab_SkillTree_StepList_ListItem : public UI_BaseSkillCell {
    static constexpr int32_t kFirstTab = 10, kFirstSkill = 3; // which chooses itself, once
    bool m_bIsFristSelect = false;

    const _SkillItemInfo* Learned() const override { return m_pSkillData().skillInfo.get(); }
    void OnClick_Btn_SkillTree_ListItem() override {
        skill_lab::PostSelect(m_pSkillInfo() ? m_pSkillInfo()->nIdx : -1, m_pSkillData());
    }
    void DoMsg(const BasePacket* pThePacket) override {
        // The base has to see each message as well, because it handles the drags.
        UI_BaseSkillCell::DoMsg(pThePacket);
        if (auto* p = As<skill_lab::Select>(pThePacket)) {
            // Each cell takes this in, whichever skill is meant, so that the one marked before
            // loses its mark.
            m_nSelectedSkillIdx = p->nSelectedSkillIdx;
            m_bNeedRefresh = true;
        }
        if (As<SM_K7_Req_SkillUpgrade>(pThePacket)) m_bNeedRefresh = true;
    }
    void UpdateView_Main() override {
        UI_BaseSkillCell::UpdateView_Main();
        const bool bIsFirst = m_nTapType() == kFirstTab && m_pSkillInfo() && m_pSkillInfo()->nIdx == kFirstSkill;
        // The exchange tests and sets the flag in one go, so that later redraws don't take the
        // choice away from the player. In cells other than that of skill 3 on tab 10 the flag
        // isn't touched.
        if (bIsFirst && !std::exchange(m_bIsFristSelect, true)) OnClick_Btn_SkillTree_ListItem();
    }
};
WINDOW(UI_AirplaneStorage_SkillLab_SkillTree_StepList_ListItem)

class UI_AirplaneStorage_SkillLab_SkillTree : public UI_BaseTree {
    BOUND(UITexture, txr_SkillLab_BG);

public:
    static constexpr float ITEM_HEIGHT = 200;
    UI_AirplaneStorage_SkillLab_SkillTree()
        : UI_BaseTree({Kind::SKILLS, "UI_AirplaneStorage_SkillLab_SkillTree_StepList_ListItem", {170, ITEM_HEIGHT}}) {}

private:
    static const char* GetBGTextureName(int32_t nTheTabType) {
        switch (nTheTabType) {
        case 10: return "SkillLab_BG_All";
        case 20: return "SkillLab_BG_Fighter";
        case 30: return "SkillLab_BG_AWAC";
        case 40: return "SkillLab_BG_Bomber";
        default: return "";
        }
    }
    Routine Initialize() override {
        co_await UI_BaseTree::Initialize();
        Show();
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<_Msgz4Client_UI_AirplaneStorage_SkillLab_TreeChange>(pThePacket)) {
            m_nTapType = p->nSelectedTapTypeIdx;
            m_bNeedRefresh = true;
        }
        if (As<SM_K7_Req_SkillInit>(pThePacket)) m_bNeedRefresh = true;
    }
    void UpdateView_Main() override {
        SetTexture(txr_SkillLab_BG, GetBGTextureName(m_nTapType));
        // -1 means that no tab has been chosen yet, so a failure with it is expected and not
        // logged.
        if (!SetTab(m_nTapType) && m_nTapType != -1)
            DebugEx::LogWarning("ERR MSG_Msgz4Client_UI_AirplaneStorage_SkillLab_TreeChange pTempSkillUIInfoz == null");
    }
};
WINDOW(UI_AirplaneStorage_SkillLab_SkillTree)

// -- The skill that is looked at

void UI_BaseSkillSelectSlot::Select(int32_t nTheSkillIdx) {
    m_pSkillInfo = Infoz<SkillInfo>(m_nSelectedSkillIdx = nTheSkillIdx);
    m_bNeedRefresh = true;
}
void UI_BaseSkillSelectSlot::ShowUpgradeEffect(bool bTheResult) {
    // The flag is tested and set at once: a result that comes while a sign is up is dropped and
    // not queued.
    if (!std::exchange(m_bShowEffect, true)) Restart("UpgradeEffect", PlayEffect(bTheResult));
}
Routine UI_BaseSkillSelectSlot::PlayEffect(bool bTheResult) {
    // Only one of the two signs is used. With a suspense of 0.2 the effect starts at once, the
    // sign follows after 0.2 seconds, and both go after 1.2.
    Transform* pSign = &(bTheResult ? txr_Upgrade_Success_Texture : txr_Upgrade_Failed_Texture)->GetTransform();
    DoFx(trn_Upgrade_Effect);
    co_await Seconds(m_fSuspense);
    DoFx(pSign);
    co_await Seconds(1);
    SetActive(pSign, false);
    // Clears the flag and hides the effect in one call; from here on the next result can be shown.
    SetActive(trn_Upgrade_Effect, m_bShowEffect = false);
}

class UI_AirplaneStorage_SkillLab_SelectSlot : public UI_BaseSkillSelectSlot {
public:
    UI_AirplaneStorage_SkillLab_SelectSlot() : UI_BaseSkillSelectSlot(0.2) {}

private:
    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<skill_lab::Select>(pThePacket)) {
            Select(p->nSelectedSkillIdx);
            Show();
        }
        if (auto* p = As<_Msg4Client_UI_SkillLab_Equip>(pThePacket); p && p->nSkillDBIdx != -1) {
            if (p->nTargetEquipPos != ITEM_EQUIPPOS::NOT_EQUIPPED)
                m_nSelectedSkillIdx = K7DAziMgr::GetMySkillData(p->nSkillDBIdx).nInfoIdx();
            Show();
        }
        auto* p = As<SM_K7_Req_SkillUpgrade>(pThePacket);
        // A try that failed by chance is a result too and gets its sign. Other codes show none.
        if (p && (p->nErrCode == ERRCODE::SUCCESS || p->nErrCode == ERRCODE::SKILLUPGRADE_FAIL_PERCENT))
            ShowUpgradeEffect(p->nErrCode == ERRCODE::SUCCESS);
    }
    void UpdateView_Main() override { ShowSkill(*m_pSlotItem_Skill, m_pSkillInfo); }
};
WINDOW(UI_AirplaneStorage_SkillLab_SelectSlot)

// -- Where a skill is worn

Routine UI_AirplaneStorage_SkillLab_EquipSlot::Initialize() {
    co_await UI_Base::Initialize();
    Show();
}
void UI_AirplaneStorage_SkillLab_EquipSlot::InitSetting() {
    SetButtonEvent(btn_EquipSlot, [this] { OnClick_Btn_EquipSlot(); });
    // Sits on the button's own object, the same one that IsUnderPointer compares with, so that
    // drags start and end on what counts as the slot.
    auto& trigger = btn_EquipSlot->GetGameObject().Add<UIEventTrigger>();
    trigger.onDragStart.Set([this] { OnDragStart(); });
    trigger.onDragEnd.Set([this] { OnDragEnd(); });
}
void UI_AirplaneStorage_SkillLab_EquipSlot::SetEquipPos(ITEM_EQUIPPOS nThePos) {
    m_nEquipPos = nThePos;
    // Comes after the position is stored, as the skill is looked up by it.
    SetSkillIcon();
}
void UI_AirplaneStorage_SkillLab_EquipSlot::SetSkillIcon() {
    m_pSkillData = K7DAziMgr::GetEquippedSkill(m_nEquipPos);
    RefreshUI(true);
}
void UI_AirplaneStorage_SkillLab_EquipSlot::UpdateView_Main() {
    m_pFrameWork_IconSlot->SetViewState(!m_bCarriedOff);
    m_pFrameWork_IconSlot->SetSkillIcon(m_pSkillData, true);
    // The first test keeps an empty slot unmarked, whatever index an empty skill gives.
    SetActive(trn_EquipSlot_Select, m_pSkillData && m_pSkillData.nInfoIdx() == m_nSelectedSkillIdx);
}

void UI_AirplaneStorage_SkillLab_EquipSlot::DoMsg(const BasePacket* pThePacket) {
    using enum ITEM_EQUIPPOS;
    if (!m_bIsReady) return;
    // Puts the slot back to rest: it waits for no drop and shows its picture. The branches below
    // run it before their own work, so that a drag left over from before can't end in a wish to
    // equip.
    auto dropNothing = [this] {
        StopRoutine("WaitForDrop");
        m_bCarriedOff = false;
        m_bNeedRefresh = true;
    };
    if (auto* p = As<skill_lab::Drag>(pThePacket); p && p->pSkillData) {
        dropNothing();
        // Each slot starts to wait, since none can know where the finger will be lifted.
        if (p->bIsDrag) Restart("WaitForDrop", WaitForDrop(p->pSkillData));
        // Has to follow dropNothing, which clears the mark. Position and skill must both match, so
        // that only the slot where the drag began goes blank.
        m_bCarriedOff = p->bIsDrag && p->nFromPos == m_nEquipPos && p->pSkillData.nInfoIdx() == m_pSkillData.nInfoIdx();
        Show();
    }
    if (auto* p = As<skill_lab::Select>(pThePacket)) {
        m_nSelectedSkillIdx = p->nSelectedSkillIdx;
        m_pSelectedSkillData = p->pSkillData;
        dropNothing();
        Show();
    }
    if (auto* p = As<_Msg4Client_UI_SkillLab_Equip>(pThePacket)) {
        dropNothing();
        if (p->nSkillDBIdx != -1) StopRoutine("WaitUnEquipedSkill"); // it was dropped on another slot
        SetEquipPos(p->nSkillDBIdx == -1 ? NOT_EQUIPPED : m_nEquipPos);
    }
    if (As<SM_K7_Req_SkillUpgrade>(pThePacket)) {
        dropNothing();
        Show();
    }
    // A refused request leaves the picture as it is. After a success both skill positions look
    // again, as a skill moved from one to the other changes the two.
    if (auto* p = As<SM_K7_Req_SkillEquip>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS)
        if (m_nEquipPos == SKILL1 || m_nEquipPos == SKILL2) SetSkillIcon();
    if (auto* p = As<SM_K7_Req_FleetSkillEquip>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS) {
        auto& pCarried = K7DAziMgr::pPCInfo()->dicEquipped->fleetSkill;
        m_pSkillData = pCarried ? K7DAziMgr::GetGuildSkillData(int32_t(pCarried->nDBIdx)) : SkillData();
        dropNothing();
    }
}

void UI_AirplaneStorage_SkillLab_EquipSlot::PostEquip(ITEM_EQUIPPOS nThePos, const SkillData& skill) {
    // Changes nothing that is worn. NOT_EQUIPPED as the position asks for the skill to be taken
    // off.
    Post<_Msg4Client_UI_SkillLab_Equip>([&](auto& msg) {
        msg.nTargetEquipPos = nThePos;
        msg.nSkillDBIdx = skill.nDBIdx();
    });
}
void UI_AirplaneStorage_SkillLab_EquipSlot::OnClick_Btn_EquipSlot() {
    // With a skill of the player's chosen, a tap works as a switch: if its DB index is 12, a slot
    // that holds 12 asks to take it off, and a slot that holds 15 asks to wear 12 instead. With
    // none chosen, the tap chooses what the slot holds; the Select that this posts comes back here
    // too, so a second tap takes it off.
    if (m_pSelectedSkillData) {
        const bool bIsHere = m_pSelectedSkillData.nDBIdx() == nSkillDataDBIdx();
        PostEquip(bIsHere ? ITEM_EQUIPPOS::NOT_EQUIPPED : m_nEquipPos, m_pSelectedSkillData);
    } else if (m_pSkillData) {
        skill_lab::PostSelect(m_pSkillData.nInfoIdx(), m_pSkillData);
    }
    Post<_Msg4SelectedGuildSkillSlot>(
        [](auto& msg) { msg.m_EnumSelectedSlot = ENUM_SELECT_SLOT_GUILD_SKILL::ENUM_SELECT_SLOT_GUILD_EQUIP_SKILL; });
}

bool UI_AirplaneStorage_SkillLab_EquipSlot::IsUnderPointer() const {
    auto& screen = Screen::Of(GetWorld());
    return screen.ObjectAt(screen.Pointer()) == &btn_EquipSlot->GetGameObject();
}
Routine UI_AirplaneStorage_SkillLab_EquipSlot::WaitForDrop(SkillData dragged) {
    // At least one frame passes before the pointer is looked at. The skill is the routine's own
    // copy, because the message that brought it doesn't last through the wait.
    do co_await NextFrame();
    while (Screen::Of(GetWorld()).Held());
    // All slots get here, but only the one under the pointer posts. A skill let go over the slot
    // that already holds it asks for nothing.
    if (IsUnderPointer() && dragged.nDBIdx() != nSkillDataDBIdx()) PostEquip(m_nEquipPos, dragged);
    m_bCarriedOff = false;
    RefreshUI(true);
}
void UI_AirplaneStorage_SkillLab_EquipSlot::OnDragStart() {
    if (m_pSkillData) skill_lab::PostDrag(m_nEquipPos, m_pSkillData);
}
void UI_AirplaneStorage_SkillLab_EquipSlot::OnDragEnd() {
    // A release over the slot itself is no removal. Anywhere else it is, but only after a wait
    // that a drop on another slot can still cut short.
    if (m_pSkillData && !IsUnderPointer()) Restart("WaitUnEquipedSkill", WaitUnEquipedSkill());
}
Routine UI_AirplaneStorage_SkillLab_EquipSlot::WaitUnEquipedSkill() {
    co_await Seconds(WAITING_TIME_2);
    // Tested again, as the slot may have been emptied during the wait; what is taken off is the
    // skill held now.
    if (m_pSkillData) PostEquip(ITEM_EQUIPPOS::NOT_EQUIPPED, m_pSkillData);
}

// -- The popup

void UI_AirplaneStorage_SkillLab::UpdateView_Main() {
    constexpr int32_t kLevel = 10;
    SetTitle(Say::Skill);
    // Without a skill, ShowSkill clears the icon, the name and the level and still turns the
    // slot's buttons off.
    for (auto& pSlot : m_lstSlotItem_Skillz) ShowSkill(*pSlot, nullptr);
    for (auto& pLabel : m_lstLevelz) SetLabelText(pLabel, Lang(Say::SkillFromLevel, kLevel));
    for (auto& pLabel : m_lstLightz) SetLabelText(pLabel, Lang(Say::SkillLitFromLevel, kLevel));
}
}
