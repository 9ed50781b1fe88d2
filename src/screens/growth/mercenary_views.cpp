// The views of the chosen mercenary: its level, its skills, its stars. Where it walks is in mercenary_employ.cpp.
#include "mercenary_views.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/contents.h"
#include "core/result_codes.h"
#include "service/request.h"
#include "state/user_data.h"
#include "tables/global_value.h"
#include "texts/battle.h"
#include "texts/common.h"
#include "texts/gear.h"
#include "texts/growth.h"

namespace KVR7 {
WINDOW(UI_Mecenary_Info)
WINDOW(UI_Mercenary_Skill)
WINDOW(UI_Mercenary_Skill_ListItem)
WINDOW(UI_Mercenary_Promotion)

MercenaryData UI_BaseMercenary::m_SelectedMercenaryData() const {
    // -1 stands for no choice and is kept from the table lookup.
    return m_nInfoIdx == -1 ? MercenaryData() : MercenaryData::Create(m_nInfoIdx);
}
MercenaryData UI_BaseMercenary::m_HaveMercenaryData() const {
    auto* pMy = K7DAziMgr::pUserData();
    // Before the user data is there, the answer is the same as for a mercenary the player has
    // nothing of.
    return pMy ? pMy->TryGetMercenaryData(m_nInfoIdx) : MercenaryData();
}
bool UI_BaseMercenary::IsOwned() const {
    const auto mine = m_HaveMercenaryData();
    // A record may hold mere pieces, so it proves nothing by itself; IsOpen has to agree.
    return mine && mine.IsOpen();
}
bool UI_BaseMercenary::IsLocked() const {
    const auto mine = m_HaveMercenaryData();
    // 3 of 10 pieces is locked. 10 of 10 is not, though he is not owned yet: in that state the
    // list offers to open him through Promote. Once he is open, the count of pieces no longer
    // matters here.
    return !mine || (!mine.IsOpen() && mine.nPieceCnt() < mine.nMaxPieceCnt());
}
bool UI_BaseMercenary::Promote() {
    using enum ERRCODE;
    // One request serves the first opening and the later stars. The rows of the list and the
    // promotion view both come here, so their refusals read alike.
    return Succeeded(K7DAziMgr::pRequest()->ReqVDLMercenaryUpgarde(m_nInfoIdx),
                     {{FAIL, Say::CompanionNotPromoted},
                      {MERCENARYUPGRADE_FAIL, Say::CompanionNotPromoted},
                      {MERCENARYUPGRADE_FAIL_MERCENARY, Say::PromotedUnknownCompanion},
                      {MERCENARYUPGRADE_FAIL_MATERIALITEM, Say::TooFewMarks},
                      {MERCENARYUPGRADE_FAIL_LEVEL, Say::CompanionLevelTooLow}});
}

void UI_BaseMercenaryView::DoMsg(const BasePacket* pThePacket) {
    // Each view keeps the index for itself and stays at -1 until a choice is posted. The data is
    // fetched by that index at drawing, so the rest of the message is not kept.
    if (auto* p = As<_Msg4Client_VDL_Select_MercenarySlot>(pThePacket)) {
        m_nInfoIdx = p->m_SelectedMercenaryData.nInfoIdx();
        m_bNeedRefresh = true;
    }
    // A bought skill slot or news of the player leaves the choice as it is, but the figures drawn
    // from it may be old.
    if (IsNewsOfPlayer(pThePacket) || As<_Msg4Client_MercenarySlot>(pThePacket)) m_bNeedRefresh = true;
}

// -- Its level

void UI_Mecenary_Info::FrameWorkInit() {
    m_pMecenary_LevelUP->Set(Say::LevelUp, [this] { OnClick_Btn_Mecenary_LevelUP(); });
}

void UI_Mecenary_Info::UpdateView_Main() {
    SetLabelText(lbl_Mercenary_Name, m_SelectedMercenaryData().szName());
    SetActive(trn_Mercenary_Statue_Hide, IsOwned());
    // The name comes from the table and shows for anyone. What follows is reckoned from the
    // player's own record, so the drawing ends here for one he does not own.
    if (!IsOwned()) return;
    const auto mine = m_HaveMercenaryData();
    // Both abilities come from the same record, so the pairs below compare him with himself one
    // level on.
    const auto now = mine.GetNowAbility(), next = mine.GetNextLevelAbility();
    SetTexts({{lbl_Mercenary_HP, Say::StatLife},
              {lbl_Mercenary_ATK, Say::StatAttack},
              {lbl_Mercenary_DEF, Say::StatDefence}});
    SetLabelText(lbl_Mercenary_Level, Lang(Say::Level, mine.nLevel()));
    SetLabelText(lbl_Mercenary_Level_Percent, Lang(Say::CompanionExperience, Amount(mine.nExp())));
    SetLabelText(lbl_Mercenary_HP_Value, Gain(Amount(now.nHP), Amount(next.nHP)));
    SetLabelText(lbl_Mercenary_ATK_Value, Gain(Amount(now.nAtk), Amount(next.nAtk)));
    SetLabelText(lbl_Mercenary_DEF_Value, Gain(Amount(now.nDef), Amount(next.nDef)));
    m_pMaterial_Need->Set(ITEMIDX::MERCENARY_EXPUP, mine.nNeedExpUpItemCnt());
    m_pMecenary_LevelUP->SetPrice(kGhemIcon, GlobalValue::nMercenaryExpUpItemGhem, K7DAziMgr::GetMyGhem());
    m_pMecenary_LevelUP->SetObstacle(WaitForLevel(mine.nLevel()));
    m_pCommon_Notice_Levelup->SetDot(mine.IsLevelUpNoti());
}

void UI_Mecenary_Info::OnClick_Btn_Mecenary_LevelUP() {
    using enum ERRCODE;
    const auto nCode = K7DAziMgr::pRequest()->ReqVDLMercenaryExpUpItemUse(m_nInfoIdx);
    // Taken out before the table of refusals, since missing material leads to an offer and not to
    // a plain text.
    if (nCode == MERCENARYEXPUPITEM_FAIL_MATERIALITEM) return OfferMaterial(ITEMIDX::MERCENARY_EXPUP);
    if (!Succeeded(nCode, {{FAIL_GHEM, Say::NoGlimmerForCompanion, true},
                           {FAIL, Say::NobodyWantsToHearTale},
                           {MERCENARYEXPUPITEM_FAIL, Say::NobodyWantsToHearTale},
                           {MERCENARYEXPUPITEM_FAIL_MERCENARY, Say::TaleForUnknownCompanion},
                           {MERCENARYEXPUPITEM_FAIL_OVERMAINLEVEL, Say::CompanionCantOutgrowYou}}))
        return;
    Celebrate(trn_Mercenary_LevelUp_Effect);
}

// -- Its skills

void UI_Mercenary_Skill::FrameWorkInit() {
    // The number is both the skill a row shows and the slot it asks to raise; left at 0, all rows
    // would act on the first.
    for (int32_t i = 0; auto& row : m_UI_Mercenary_Skill_ListItemz) row->m_SlotIdx = i++;
}
void UI_Mercenary_Skill::UpdateView_Main() {
    // Nothing is done per row here: a row hears of the choice itself and draws by its own
    // m_SlotIdx.
    m_UI_Mercenary_Skill_ListItemz.Fill(m_SelectedMercenaryData().skillDataz(), [](auto&, auto&) {});
}
void UI_Mercenary_Skill::DoSillInit() {
    using enum ERRCODE;
    if (m_nInfoIdx == -1) return;
    Succeeded(K7DAziMgr::pRequest()->ReqVDLMercenarySkillInit(m_nInfoIdx),
              {{FAIL, Say::SkillsNotUnlearned},
               {MERCENARYSKILLINIT_FAIL, Say::SkillsNotUnlearned},
               {MERCENARYSKILLINIT_FAIL_CASH, Say::NoAmberToUnlearn}});
}

void UI_Mercenary_Skill_ListItem::FrameWorkInit() {
    m_pMercenary_Skill->Set(Say::PractiseWithCompanion, [this] { OnClick_Btn_Mercenary_Skill(); });
    m_pMercenary_Skill_Slot_Buy->Set(Say::OpenHook, [this] { OnClick_Btn_Mercenary_Skill_Slot_Buy(); });
}

// A slot is usable, the next to be bought, or locked; each has its own button or none.
void UI_Mercenary_Skill_ListItem::UpdateView_Main() {
    const auto skills = m_SelectedMercenaryData().skillDataz();
    // Guards the index into skills below, for a mercenary with fewer skills than there are rows.
    if (m_SlotIdx >= std::ssize(skills)) return;
    const auto mine = m_HaveMercenaryData();
    // With two slots open, rows 0 and 1 are usable, row 2 is for sale if its price is above 0, and
    // row 3 is locked. For one who is not owned all rows are locked.
    const bool bUsable = IsOwned() && m_SlotIdx < mine.GetSkillSlotCnt();
    const bool bForSale = IsOwned() && m_SlotIdx == mine.GetSkillSlotCnt() && mine.GetSkillSlotExtendCashPrice() > 0;
    SetTexture(txr_SlotItem_Skill_Icon, skills[m_SlotIdx].szIconName());
    SetLabelText(lbl_SlotItem_Skill_Name, skills[m_SlotIdx].szName());
    SetActive(trn_SkillSlot_Usable, bUsable);
    SetActive(trn_SkillSlot_Block, bForSale);
    SetActive(trn_SkillSlot_Unlock, !bUsable && !bForSale);
    SetTexts({{lbl_SkillSlotUnlock, Say::CompanionLocked}});
    if (bForSale) {
        SetLabelText(lbl_SkillSlotBlock, Lang(Say::HookNumber, m_SlotIdx + 1));
        m_pMercenary_Skill_Slot_Buy->SetPrice(kCashIcon, mine.GetSkillSlotExtendCashPrice(), K7DAziMgr::GetMyCash());
    }
    if (!bUsable) return;
    SetLabelText(lbl_SlotItem_Skill_Level, Lang(Say::Level, mine.GetSkillLevel(m_SlotIdx)));
    m_pMercenary_Skill->SetPrice(kGhemIcon, mine.GetSkillLevelUpGhemPrice(m_SlotIdx), K7DAziMgr::GetMyGhem());
    const int32_t nSkillLevel = mine.GetSkillLevel(m_SlotIdx);
    // A skill may climb as far as the mercenary's own level: 4 at level 5 has no obstacle, while 5
    // at level 5 names level 6 as the one to wait for.
    m_pMercenary_Skill->SetObstacle(nSkillLevel < mine.nLevel() ? "" : Lang(Say::SkillFromLevel, nSkillLevel + 1));
    m_pCommon_Notice->SetDot(mine.IsSkillUpgradeNoti(m_SlotIdx));
}

void UI_Mercenary_Skill_ListItem::OnClick_Btn_Mercenary_Skill() {
    using enum ERRCODE;
    if (Succeeded(K7DAziMgr::pRequest()->ReqVDLMercenarySkillLevelUp(m_nInfoIdx, m_SlotIdx),
                  {{FAIL, Say::CompanionSkillNotPractised},
                   {MERCENARYSKILLUP_FAIL, Say::CompanionSkillNotPractised},
                   {MERCENARYSKILLUP_FAIL_MERCENARY, Say::SkillOfUnknownCompanion},
                   {MERCENARYSKILLUP_FAIL_GHEM, Say::NoGlimmerForCompanion},
                   {MERCENARYSKILLUP_FAIL_OVERLEVEL, Say::CompanionNeedsHigherLevel}}))
        Celebrate();
}
void UI_Mercenary_Skill_ListItem::OnClick_Btn_Mercenary_Skill_Slot_Buy() {
    using enum ERRCODE;
    // The request names the mercenary but no slot, which fits the drawing: the buy button shows on
    // the next slot in line alone.
    if (Succeeded(
            K7DAziMgr::pRequest()->ReqVDLMercenarySkillSlotBuy(m_nInfoIdx),
            {{FAIL_FULL, Say::AllHooksAreOpen}, {FAIL_CASH, Say::NoAmberForHook, true}, {FAIL, Say::HookNotOpened}})) {
        Celebrate();
        Post<_Msg4Client_MercenarySlot>();
    }
    // Sent after a refusal as well. The popup answers by choosing the same mercenary again, which
    // gives the views the choice anew.
    Post<_Msg4Client_UI_MercenaryUI_Reflesh>();
}
// Hides the Celebrate that takes a transform, so the calls in this class play the effect of this
// row.
void UI_Mercenary_Skill_ListItem::Celebrate() {
    DoFx(trn_Mercenary_Skill_Effect);
    PlaySound("success_0", 0.9f);
}

// -- Its stars

void UI_Mercenary_Promotion::FrameWorkInit() {
    m_pFrameWork_Button_TypeD->Set(Say::PromoteCompanion, [this] {
        // Without a record no request goes out, and after a refusal, already told in Promote, the
        // effect is skipped.
        if (!m_HaveMercenaryData() || !Promote()) return;
        DoFx(trn_Mercenary_Promotion_Effect);
        PlaySound("success_0", 0.9f);
    });
}

void UI_Mercenary_Promotion::UpdateView_Main() {
    const auto mine = m_HaveMercenaryData();
    SetActive(trn_Mercenary_Unlock, IsLocked());
    SetActive(trn_Mercenary_Promotion, !IsLocked());
    SetTexts({{lbl_Mercenary_Next_Grade, Say::StarsOfCompanion},
              {lbl_Mercenary_Next_BattlePower, Say::PowerAfter},
              {lbl_Mercenary_Unlock, Say::NotAtFireYet}});
    // The texts above need no record; the figures below do.
    if (!mine) return;
    const auto next = mine.GetNextStarAbility();
    // Power is the plain sum of the three: 300 life, 40 attack and 20 defence make 360.
    SetLabelText(lbl_Mercenary_Next_BattlePower_Value, next.nHP + next.nAtk + next.nDef);
    SetLabelText(lbl_Mercenary_Piece_Value, Lang(Say::MarksOfNeeded, mine.nPieceCnt(), mine.nMaxPieceCnt()));
    SetTexture(txr_Mercenary_Piece, mine.szIconName());
    // At two stars the first two are lit and the rest switched off, which also clears those of the
    // mercenary shown before.
    for (int32_t i = 0; auto& pStar : m_lstMercenary_Grade_Starz) SetActive(pStar, i++ < mine.nStar());
    // Filled by the call below. The level is read only if that call says there is a next star; the
    // order of the && keeps it so.
    int32_t nNeedPieceCnt, nNeedLevel;
    const bool bHasNextStar = mine.GetNeedInfo4Upgrade(nNeedPieceCnt, nNeedLevel);
    m_pFrameWork_Button_TypeD->SetObstacle(
        bHasNextStar && mine.nLevel() < nNeedLevel ? Lang(Say::SkillFromLevel, nNeedLevel) : "");
    m_pFrameWork_Button_TypeD->SetEnabled(mine.IsUpgradeAble());
    m_pCommon_Notice->SetDot(mine.IsPromotionNoti());
}
}
