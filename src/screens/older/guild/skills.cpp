/*
 * Windows for browsing the wing's skills, raising one and carrying one along. Tapping a tree cell
 * posts the chosen skill index, and the cells, the slot and the page each pick it up in their own
 * DoMsg. The cells, the slot and the older page each keep a WingSkills, which is fed with packets
 * through Hear and then tells by skill what the wing has. A change mostly just sets
 * m_bNeedRefresh, and UpdateView_Main draws from the stored state later. Requests leave through
 * _MsgMgr, and their answers return through DoMsg as well.
 */
#include "skills.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/older_guild.h"
#include "app/messages/older_lobby.h"
#include "app/msg_mgr.h"
#include "core/result_codes.h"
#include "records/item_messages.h"
#include "records/older/guild_messages.h"
#include "records/pilot.h"
#include "tables/skills.h"
#include "texts/gear.h"
#include "texts/guild.h"

namespace KVR7 {
WINDOW(UI_Wing_Base_Skill_SkillTree_StepList_ListItem)
WINDOW(UI_Wing_Base_Skill_SkillTree)
WINDOW(UI_Wing_Base_Skill_SelectSlot)
WINDOW(UI_Wing_Base_Skill)
WINDOW(UI_Wing_Skill_M)

namespace wing_skills {
using Select = _Msgz4Client_UI_Wing_Base_Skill_SelectListItem;
using Slot = ENUM_SELECT_SLOT_GUILD_SKILL;

// A cell without a skill sends -1, so receivers must cope with an index that names no skill.
void PostSelect(int32_t nSkillIdx) {
    Post<Select>([&](auto& msg) { msg.nSelectedSkillIdx = nSkillIdx; });
}
void PostTouched(Slot nSlot) {
    Post<_Msg4SelectedGuildSkillSlot>([&](auto& msg) { msg.m_EnumSelectedSlot = nSlot; });
}
// A lost roll still counts as an attempt: Hear takes the record from such an answer too, and the
// slot plays its effect for failure.
bool WasTried(ERRCODE n) { return n == ERRCODE::SUCCESS || n == ERRCODE::FLEET_SKILLUPGRADE_FAIL_PERCENT; }
// Null without a player record, without equipment or without a guild skill in it, so callers need
// to test only the result.
Ptr<_SkillItemInfo> Carried() {
    auto* pMe = K7DAziMgr::pPCInfo();
    return pMe && pMe->dicEquipped ? pMe->dicEquipped->fleetSkill : nullptr;
}
}

WingSkills::WingSkills() = default;
WingSkills::~WingSkills() = default;
bool WingSkills::Hear(const BasePacket* pThePacket) {
    Ptr<_FleetInfo> pTold;
    if (auto* p = As<SM_K7_Req_FleetInfo>(pThePacket)) {
        if (p->nErrCode == ERRCODE::SUCCESS)
            pTold = p->fleetInfo;
        else
            DebugEx::LogError("Err - SM_K7_Req_FleetInfo : {0}", p->nErrCode);
    }
    if (auto* p = As<SM_K7_Req_FleetSkillUpgrade>(pThePacket)) {
        if (wing_skills::WasTried(p->nErrCode))
            pTold = p->fleetInfo;
        else
            DebugEx::LogError("Err - SM_K7_Req_FleetSkillUpgrade : {0}", p->nErrCode);
    }
    // A refusal, an unrelated packet or an answer without a record leaves pTold empty. The last
    // known record then stays, and the caller sees no change.
    if (pTold) m_pFleetInfo = pTold;
    return bool(pTold);
}
const _SkillItemInfo* WingSkills::Of(const SkillInfo* pSkill) const {
    // The raw pointer belongs to the kept record. Look it up again for each use, since the next
    // Hear may replace that record.
    return m_pFleetInfo && pSkill ? m_pFleetInfo->dicFleetSkillz.get(pSkill->nIdx).get() : nullptr;
}

// -- The tree

void UI_Wing_Base_Skill_SkillTree_StepList_ListItem::SetSkillInfo(int32_t nTheSkillInfozIdx,
                                                                  const std::vector<int32_t>& nTheLinez) {
    // Once this is set, Place4Skill prefers it to GetPlace, and a tap goes to the list's callback
    // instead of being posted.
    m_ownPlace = {nTheSkillInfozIdx, UI_Tree_Lines::FlagsOf(nTheLinez)};
    Show();
    RefreshUI();
}
void UI_Wing_Base_Skill_SkillTree_StepList_ListItem::OnClick_Btn_SkillTree_ListItem() {
    if (m_ownPlace) return m_deleItemSelected ? m_deleItemSelected(m_nListItemIdx) : void();
    wing_skills::PostSelect(m_pSkillInfo() ? m_pSkillInfo()->nIdx : -1);
    // Touching the tree clears m_bEquipSlotTouched in UI_Wing_Skill_M, which brings back its Equip
    // button.
    wing_skills::PostTouched(wing_skills::Slot::ENUM_SELECT_SLOT_GUILD_SKILL_TREE);
}
void UI_Wing_Base_Skill_SkillTree_StepList_ListItem::DoMsg(const BasePacket* pThePacket) {
    UI_BaseSkillCell::DoMsg(pThePacket);
    if (auto* p = As<wing_skills::Select>(pThePacket)) {
        m_nSelectedSkillIdx = p->nSelectedSkillIdx;
        m_bNeedRefresh = true;
    }
    // With |= Hear runs even if a refresh is already due. Writing it with || would skip the call
    // and lose the new record.
    m_bNeedRefresh |= m_wing.Hear(pThePacket);
}

UI_Wing_Base_Skill_SkillTree::UI_Wing_Base_Skill_SkillTree()
    : UI_BaseTree({Kind::SKILLS, "UI_Wing_Base_Skill_SkillTree_StepList_ListItem", {132, ITEM_HEIGHT}}) {}
void UI_Wing_Base_Skill_SkillTree::InitWingSkill() {
    constexpr int32_t kWingTab = 50;
    SetTab(kWingTab);
    // A positive limit grows by one row, so 320 becomes 480; zero or less is left alone.
    if (m_fLimitMaxY > 0) m_fLimitMaxY += ITEM_HEIGHT;
}

// -- The chosen skill

Routine UI_Wing_Base_Skill_SelectSlot::Initialize() {
    co_await UI_Base::Initialize();
    SetButtonEvent(btn_SlotItem_Skill,
                   [] { wing_skills::PostTouched(wing_skills::Slot::ENUM_SELECT_SLOT_GUILD_SELECTED_SKILL); });
    Show();
}
void UI_Wing_Base_Skill_SelectSlot::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<wing_skills::Select>(pThePacket)) Select(p->nSelectedSkillIdx);
    if (auto* p = As<SM_K7_Req_FleetSkillUpgrade>(pThePacket); p && wing_skills::WasTried(p->nErrCode))
        ShowUpgradeEffect(p->nErrCode == ERRCODE::SUCCESS);
    m_bNeedRefresh |= m_wing.Hear(pThePacket);
}

// -- The pages

void UI_BaseWingSkillPage::SetUpgradeButton(int32_t nTheLabelIdx) {
    m_pFrameWork_Button_Upgrade->Set(nTheLabelIdx, [this] {
        // Without a chosen skill, or while the slot's m_bShowEffect is set, a press sends nothing,
        // so attempts cannot pile up during the effect.
        if (m_pSkillInfo && !m_pWing_Base_Skill_SelectSlot->m_bShowEffect)
            _MsgMgr::ReqFleetSkillUpgrade(m_pSkillInfo->nIdx);
    });
}
void UI_BaseWingSkillPage::Select(int32_t nTheSkillIdx) {
    m_pSkillInfo = Infoz<SkillInfo>(nTheSkillIdx);
    m_bNeedRefresh = true;
}
void UI_BaseWingSkillPage::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<wing_skills::Select>(pThePacket)) Select(p->nSelectedSkillIdx);
}
void UI_BaseWingSkillPage::FrameWorkSetting() {
    SetLabelText(lbl_Explanation, m_pSkillInfo ? Lang(m_pSkillInfo->nDesc_Idx) : "");
}

void UI_Wing_Base_Skill::DoMsg(const BasePacket* pThePacket) {
    UI_BaseWingSkillPage::DoMsg(pThePacket);
    m_bNeedRefresh |= m_wing.Hear(pThePacket);
}
void UI_Wing_Base_Skill::UpdateView_Main() {
    constexpr int32_t kTopLevel = 9;
    auto* pLearned = m_wing.Of(m_pSkillInfo);
    SetTexts({{lbl_Header, Say::GuildCrafts}});
    // A skill that the wing lacks cannot be raised here. At upgrade 8 the button still works, at 9
    // it is off.
    m_pFrameWork_Button_Upgrade->SetEnabled(pLearned && pLearned->nUpgrade < kTopLevel);
}

void UI_Wing_Skill_M::FrameWorkInit() {
    SetUpgradeButton(Say::Practise);
    // Index -1 asks for the carried skill to be put back.
    m_pFrameWork_Button_UnEquip->Set(Say::PutSkillBack, [] { _MsgMgr::ReqFleetSkillEquip(-1); });
    m_pFrameWork_Button_Equip->Set(Say::TakeSkillAlong, [this] {
        if (m_pSkillInfo) _MsgMgr::ReqFleetSkillEquip(m_pSkillInfo->nIdx);
    });
    // This repeats the equip request for what is already carried; DoMsg reacts to the answer by
    // sending ReqSkillEquip.
    if (auto pCarried = wing_skills::Carried()) _MsgMgr::ReqFleetSkillEquip(pCarried->nInfoIdx); // fills the slot
}

void UI_Wing_Skill_M::DoMsg(const BasePacket* pThePacket) {
    // The code below reaches into the sub-windows. Messages that come before they are ready are
    // dropped, not kept for later.
    if (!m_bIsReady) return;
    UI_BaseWingSkillPage::DoMsg(pThePacket);
    if (auto* p = As<_Msgz4Client_UI_AirplaneStorage_SkillLab_SelectListItem>(pThePacket)) {
        Select(p->nSelectedSkillIdx);
        m_pSkillData = p->pSkillData;
        // If the chosen skill is the one in the equip slot, the tree and the slot are told to
        // follow. This cannot loop, as PostSelect sends a different message type from the one
        // handled here.
        if (m_pSkillData && m_pSkillData.nDBIdx() == m_pAirplaneStorage_SkillLab_EquipSlot00->nSkillDataDBIdx())
            wing_skills::PostSelect(p->nSelectedSkillIdx);
    }
    if (auto* p = As<_Msg4SelectedGuildSkillSlot>(pThePacket)) {
        m_bEquipSlotTouched = p->m_EnumSelectedSlot == wing_skills::Slot::ENUM_SELECT_SLOT_GUILD_EQUIP_SKILL;
        m_bNeedRefresh = true;
    }
    if (auto* p = As<_Msgz4Client_UI_AirplaneStorage_SkillLab_DragItem>(pThePacket)) {
        SetActive(trn_Wing_Skill_DragItem, p->bIsDrag);
        ShowSkill(*m_pSlotItem_Skill, p->pSkillData.infoSkill);
        if (p->bIsDrag)
            Restart("FollowPointer", FollowPointer());
        else
            StopRoutine("FollowPointer");
    }
    // The player's record decides what happens next, not the answer's content: an entry with
    // nDBIdx -1 is not passed on.
    if (As<SM_K7_Req_FleetSkillEquip>(pThePacket))
        if (auto pCarried = wing_skills::Carried(); pCarried && pCarried->nDBIdx != -1)
            _MsgMgr::ReqSkillEquip(pCarried->nDBIdx, ITEM_EQUIPPOS::FLEET_SKILL1);
    if (As<SM_K7_Req_SkillUpgrade>(pThePacket) || As<SM_K7_Req_SkillEquip>(pThePacket)) m_bNeedRefresh = true;
}
Routine UI_Wing_Skill_M::FollowPointer() {
    auto& screen = Screen::Of(GetWorld());
    // The loop body runs before the first test, so the item is placed at the pointer at least
    // once, even after a very short touch.
    do {
        if (auto* pCamera = UICamera::ForLayer(GetWorld(), GetGameObject().layer))
            trn_Wing_Skill_DragItem->SetPosition(pCamera->ToWorld(screen.Pointer()));
        co_await NextFrame();
    } while (screen.Held());
    Post<_Msgz4Client_UI_AirplaneStorage_SkillLab_DragItem>();
}

void UI_Wing_Skill_M::UpdateView_Main() {
    SetTexts({{lbl_Header, Say::Skill}, {lbl_Wing_Skill_Equip_Header_Title, Say::TakenAlong}});
    SetLabelText(lbl_Wing_Skill_Info_SkillLevel_Text,
                 m_pSkillData ? Lang(Say::SkillLevel, m_pSkillData.skillInfo->nUpgrade) : "");
    // The last touched slot decides between the two buttons, so exactly one of them is on view.
    m_pFrameWork_Button_Equip->SetViewState(!m_bEquipSlotTouched);
    m_pFrameWork_Button_UnEquip->SetViewState(m_bEquipSlotTouched);
}
}
