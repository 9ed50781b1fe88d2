/*
 * Runs two popups: one lists the guardians, raises their level and equips or buys one, the other
 * sells minutes of automatic strikes. A tapped row posts its guardian, of which the upgrade popup
 * keeps only the info index; drawing, equipping and buying each look the record up again through
 * m_SelectedSkillData. Requests return a code at once, and that code picks the refusal text or the
 * success effect. The second popup redraws every second, since its time runs down without a
 * message to tell of it.
 */
#include "guardian_popups.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/contents.h"
#include "battle/hud_role.h"
#include "core/result_codes.h"
#include "growing.h"
#include "records/shop_messages.h"
#include "service/request.h"
#include "service/ui_noti.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/global_value.h"
#include "tables/skills.h"
#include "texts/common.h"
#include "texts/growth.h"
#include "texts/hud.h"
#include "texts/tips.h"
#include "ui/widgets/counters.h"

namespace KVR7 {

// One cell of the guardian list. It keeps a copy of the guardian it was last given, because the
// tap handler is bound once and must post whichever guardian the cell shows by then.
class UI_SpecialSkill_ListItem : public UI_BaseItem {
    BOUND(Transform, trn_SpecialSkill_UnLock, trn_SpecialSkill_Select, trn_SpecialSkill_Use);
    BOUND(UILabel, lbl_SpecialSkill_Name, lbl_SpecialSkill_UnLock_Value, lbl_SpecialSkill_Use);
    BOUND(UIButton, btn_SpecialSkill_Select);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);

public:
    void Set(const SkillData& guardian, bool bTheSelected) {
        m_SkillData = guardian;
        m_pFrameWork_IconSlot->SetSkillIcon(guardian, false);
        SetLabelText(lbl_SpecialSkill_Name, guardian.szName());
        SetTexts({{lbl_SpecialSkill_Use, Say::GuardianWithYou}, {lbl_SpecialSkill_UnLock_Value, Say::GuardianAsleep}});
        SetActive(trn_SpecialSkill_Select, bTheSelected);
        SetActive(trn_SpecialSkill_Use, guardian.isEquipped());
        // Active while the guardian is not yet open, the reverse of what the node's name suggests.
        SetActive(trn_SpecialSkill_UnLock, !guardian.bIsOpen());
    }

private:
    void InitSetting() override {
        SetButtonEvent(btn_SpecialSkill_Select, [this] {
            Post<_Msg4Client_VDL_Select_SpecialSkillSlot>([&](auto& msg) {
                msg.m_SkillData = m_SkillData;
                msg.m_nSlotIdx = m_nListItemIdx;
            });
        });
    }
    SkillData m_SkillData;
};

WINDOW(UI_SpecialSkill_ListItem)
WINDOW(UI_SpecialSkill_Upgrade_Popup)
WINDOW(UI_Special_Skill_QuickUse_Popup)

// -- The guardians

void UI_SpecialSkill_Upgrade_Popup::FrameWorkInit() {
    SetTitle(Say::YourGuardian);
    m_pSpecialSkill_Tip->Set(Say::TipTitleGuardians, Say::TipGuardians);
    m_pMyResources_Ghem->SetShowResources(ENUM_MY_RESOURCES::Ghem);
    m_pMyResources_Cash->SetShowResources(ENUM_MY_RESOURCES::Cash);
    m_pFrameWork_Button_TypeD_Upgrade->Set(Say::RaiseGuardian, [this] { OnCallback_FrameWork_Button_TypeD_Upgrade(); });
    m_pFrameWork_Button_TypeD_Equip->Set(Say::TakeGuardianAlong, [this] { OnCallback_FrameWork_Button_TypeD_Equip(); });
    m_pFrameWork_Button_TypeD_Buy->Set(Say::BuyWick, [this] { OnCallback_FrameWork_Button_TypeD_Buy(); });
    for (int32_t i = 0; auto& row : m_lstSpecialSkillz) row->SetListItemIdx(i++);
}

void UI_SpecialSkill_Upgrade_Popup::OnShow() {
    // An upgrade during an earlier showing may have left the effect on.
    SetActive(trn_Upgrade_Effect, false);
    m_pFrameWork_PageButton->SetNowPage(0, false);
    const auto guardians = K7DAzi::Util::GetVDLGuardianSkillDataz();
    // The first guardian is chosen at each opening, to go with the first page. With an empty list
    // the index is -1, and the detail is then not drawn.
    m_nSelectedInfoIdx = guardians.empty() ? -1 : guardians.front().nInfoIdx();
}
void UI_SpecialSkill_Upgrade_Popup::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_VDL_Select_SpecialSkillSlot>(pThePacket)) {
        m_nSelectedInfoIdx = p->m_SkillData.nInfoIdx();
        m_bNeedRefresh = true;
    }
    // A purchase counts as well, since it can open the very guardian on view and so swap its buy
    // button for the equip button.
    if (IsNewsOfPlayer(pThePacket) || As<SM_K7_Req_ShopBuy>(pThePacket)) m_bNeedRefresh = true;
}
// When the index matches nothing, an empty SkillData comes back. Drawing and buying test its
// infoSkill before they use it, and new callers that read the table row must do the same.
SkillData UI_SpecialSkill_Upgrade_Popup::m_SelectedSkillData() const {
    for (auto& guardian : K7DAzi::Util::GetVDLGuardianSkillDataz())
        if (guardian.nInfoIdx() == m_nSelectedInfoIdx) return guardian;
    return SkillData();
}

void UI_SpecialSkill_Upgrade_Popup::UpdateView_Main() {
    if (!K7DAziMgr::pPCInfo()) return;
    m_pFrameWork_PageButton->Fill(
        m_lstSpecialSkillz, K7DAzi::Util::GetVDLGuardianSkillDataz(),
        [&](auto& row, auto& guardian) { row.Set(guardian, guardian.nInfoIdx() == m_nSelectedInfoIdx); });
    // If no guardian matches, the detail keeps what it showed last. The upgrade part below is
    // still brought up to date, because price and level do not depend on the choice.
    if (auto guardian = m_SelectedSkillData(); guardian.infoSkill) UpdateView_Detail(guardian);

    // The result of the call is not tested, so both amounts start at 0 to be defined in any case.
    int32_t nPrice = 0, nMaterialCnt = 0;
    K7DAzi::Util::TryGetVDLGuardianUpgradePrice(nPrice, nMaterialCnt);
    m_pFrameWork_Button_TypeD_Upgrade->SetPrice(kGhemIcon, nPrice, K7DAziMgr::GetMyGhem());
    m_pFrameWork_Button_TypeD_Upgrade->SetObstacle(WaitForLevel(K7DAziMgr::pUserData()->nGuardianLevel()));
    m_pMaterial_Need->SetViewState(nMaterialCnt > 0); // many levels take only glimmer
    m_pMaterial_Need->Set(ITEMIDX::GUARDIAN_UPGRADE, nMaterialCnt);
    m_pCommon_Notice->SetDot(K7DAzi::Util::IsVDLUINoti(VDL_UINOTI_POS::GUARDIAN));
}

// How hard a guardian strikes, beside the one that walks along.
static std::string FactsOf(const SkillData& guardian) {
    // Gives an empty string when no other guardian is equipped, as when this one is itself along,
    // so the caller can append the result without a test. Otherwise the text starts with its own
    // line break.
    for (auto& along : K7DAzi::Util::GetVDLGuardianSkillDataz())
        if (along.isEquipped() && along.nInfoIdx() != guardian.nInfoIdx()) {
            // The power as a percentage of the other's, less 100: 150 against 120 is 125, shown as
            // +25, and 90 against 120 is 75, shown as -25. The minus comes from to_string, so only
            // the plus is added by hand, and 0 has no sign. The floor of 1 keeps a power of 0 out
            // of the division.
            const auto nMore = std::lround(100.0 * guardian.GetPower() / std::max(along.GetPower(), 1)) - 100;
            return "\n"
                   + Lang(Say::ComparedWithGuardian, (nMore > 0 ? "+" : "") + std::to_string(nMore), along.szName());
        }
    return "";
}

void UI_SpecialSkill_Upgrade_Popup::UpdateView_Detail(const SkillData& guardian) {
    auto& info = *guardian.infoSkill;
    SetTexture(txr_SpecialSkill, info.szPortaitImage);
    SetTexture(txr_SpecialSkill_BG, info.szPortaitBGImage);
    SetTexts({{lbl_SpecialSkill_LevelUP, Say::LevelOfAllGuardians},
              {lbl_SpecialSkill_Power, Say::Power},
              {lbl_SpecialSkill_Auto_Notice, Say::WickLetsItStrike}});
    SetLabelText(lbl_SpecialSkill_Name, guardian.szName());
    SetLabelText(lbl_SpecialSkill_Context, std::string(guardian.szDesc()) + FactsOf(guardian));
    SetLabelText(lbl_SpecialSkill_Level, Gain(guardian.nUpgrade(), guardian.nUpgrade() + 1));
    SetLabelText(lbl_SpecialSkill_Damage, Gain(Amount(guardian.GetPower()), Amount(guardian.GetNextUpgradePower())));

    // One of three states follows from ownership and offer: an owned guardian shows the equip
    // part, one not owned but sold shows the buy part, and one that is neither shows the stage at
    // which it opens.
    const ShopOffer offer(info.nShopListInfoIdx);
    const bool bOwned = guardian.bIsOpen();
    SetActive(trn_SpecialSkill_Equip, bOwned);
    m_pFrameWork_Button_TypeD_Equip->SetButtonLabel(guardian.isEquipped() ? Say::GuardianWithYou
                                                                          : Say::TakeGuardianAlong);
    m_pFrameWork_Button_TypeD_Equip->SetEnabled(!guardian.isEquipped());
    SetActive(trn_SpecialSkill_Buy, !bOwned && offer);
    // Called even when the buy part is hidden, so ShowPrice has to accept an offer that tests
    // false.
    offer.ShowPrice(*m_pFrameWork_Button_TypeD_Buy);
    SetLabelText(lbl_SpecialSkill_OpenAt,
                 bOwned || offer ? "" : Lang(Say::WakesByItselfAtStage, info.nOpenAtBattleStage));
}

void UI_SpecialSkill_Upgrade_Popup::OnCallback_FrameWork_Button_TypeD_Upgrade() {
    using enum ERRCODE;
    const auto nCode = K7DAziMgr::pRequest()->ReqVDLGuardianUpgrade();
    // Missing material is handled before the table of refusals, because it leads to the shop's
    // offers instead of a text. Effect and sound below are reached on success alone.
    if (nCode == GUARDIANUPGRADE_FAIL_MATERIAL) return OfferMaterial(ITEMIDX::GUARDIAN_UPGRADE);
    if (!Succeeded(nCode, {{FAIL_GHEM, Say::NoGlimmerForGuardian, true},
                           {FAIL, Say::GuardianAtItsBrightest},
                           {GUARDIANUPGRADE_FAIL, Say::GuardianAtItsBrightest},
                           {GUARDIANUPGRADE_FAIL_OVERLEVEL, Say::GuardianCantOutshineYou}}))
        return;
    DoFx(trn_Upgrade_Effect);
    PlaySound("success_0", 0.9f);
}
void UI_SpecialSkill_Upgrade_Popup::OnCallback_FrameWork_Button_TypeD_Equip() {
    const auto nCode = K7DAziMgr::pRequest()->ReqVDLGuardianEquip(m_SelectedSkillData().nDBIdx());
    if (Succeeded(nCode, {{ERRCODE::FAIL, Say::GuardianStillSleeps}})) PlaySound("EquipSlot_0", 0.9f);
    // Runs after a refusal too, so label and button again match what is really equipped.
    RefreshUI();
}
void UI_SpecialSkill_Upgrade_Popup::OnCallback_FrameWork_Button_TypeD_Buy() {
    if (auto* pInfo = m_SelectedSkillData().infoSkill) ShopOffer(pInfo->nShopListInfoIdx).Open();
}

// -- Its hours

void UI_Special_Skill_QuickUse_Popup::FrameWorkInit() {
    SetTitle(Say::Guardian);
    m_pSpecial_Skill_Tip->Set(Say::TheWick, Say::WhatTheWickDoes);
    m_pMyResources_Cash->SetShowResources(ENUM_MY_RESOURCES::Cash);
    m_pFrameWork_Button_TypeD->Set(Say::BuyNow, [this] { OnCallback_FrameWork_Button_TypeD(); });
}
void UI_Special_Skill_QuickUse_Popup::OnShow() {
    Every(1, [this] { RefreshUI(); });
}

void UI_Special_Skill_QuickUse_Popup::UpdateView_Main() {
    auto* pMy = K7DAziMgr::pUserData();
    if (!pMy) return;
    const int32_t nSeconds = pMy->GetVDLGuardianAutoRemainSec();
    SetTexts({{lbl_Special_Skill_QuickUse_Context, Say::GuardianCallsItsOwnBlows},
              {lbl_Special_Skill_QuickUse_Time, nSeconds > 0 ? Say::WickTimeLeft : -1}});
    SetLabelText(lbl_Special_Skill_QuickUse_Time_Value, nSeconds > 0 ? HoursMinutesSeconds(nSeconds) : "");
    SetLabelText(lbl_Special_Skill_QuickUse_Gain, Lang(Say::MoreMinutesOfWick, GlobalValue::nGuardianAutoBuyMin));
    const int32_t nPrice = pMy->GetVDLGuardianAutoCashPrice(); // the first hour of a day costs none
    m_pFrameWork_Button_TypeD->SetButtonLabel(nPrice ? Say::BuyNow : Say::Free);
    m_pFrameWork_Button_TypeD->SetPrice(nPrice ? kCashIcon : "", nPrice, K7DAziMgr::GetMyCash());
    // Lit only when both hold: no time is left and the next purchase is free. With 40 seconds
    // left, a free purchase is not yet marked.
    m_pCommon_Notice->SetDot(nSeconds < 1 && nPrice == 0);
}

void UI_Special_Skill_QuickUse_Popup::OnCallback_FrameWork_Button_TypeD() {
    if (!Succeeded(K7DAziMgr::pUserData()->ReqVDLGuardianAutoBuy(),
                   {{ERRCODE::FAIL_CASH, Say::NoAmberForWick, true}, {ERRCODE::FAIL, Say::WickDidNotWork}}))
        return;
    Celebrate(trn_Special_Skill_Buy_Effect);
    RefreshUI();
    // The battle HUD is a separate view that this popup's own refresh does not redraw. It may not
    // exist, hence the test.
    if (auto* pHud = UI_BaseInGameHud::Instance()) pHud->UpdateView_Main();
}
}
