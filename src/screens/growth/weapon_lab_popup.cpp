/*
 * Raises the lamps, which are the levels of the player's equipment slots, one at a time or all
 * together, and shows what that costs and brings. The choice lives in m_Selected_ITEM_EQUIPPOS,
 * set on opening, by slot messages and after new glass; SelectedSlot turns it into a slot or null
 * for both the drawing and the button. A slot that needs new glass must be built up before it can
 * rise further, so price, material and request all depend on that one state. The codes of the
 * requests end in Answer, which offers material, tells the refusal, or celebrates and redraws.
 */
#include "weapon_lab_popup.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/contents.h"
#include "app/messages/items.h"
#include "app/value_mgr.h"
#include "core/result_codes.h"
#include "equip_doll.h"
#include "growing.h"
#include "records/item_messages.h"
#include "service/request.h"
#include "service/ui_noti.h"
#include "state/user_data.h"
#include "state/util.h"
#include "texts/account.h"
#include "texts/common.h"
#include "texts/gear.h"
#include "texts/growth.h"
#include "texts/tips.h"
#include "ui/common_popup.h"
#include "ui/ui_mgr.h"
#include "ui/widgets/counters.h"
#include "upgrade_refusals.h"

namespace KVR7 {

// What is worn in the chosen slot, now and one level higher. New glass adds nothing yet.
class UI_WeaponLab_ItemOptions : public UI_Base {
    BOUND(Transform, trn_Item);
    BOUND(UILabel, lbl_ItemName, lbl_ItemGrade, lbl_ItemLevel, lbl_ItemLevel_Value, lbl_UpgradeLevel,
          lbl_UpgradeLevel_Value, lbl_ItemOption_Text_Basic, lbl_ItemOption_Value_Basic, lbl_ItemOption_BattlePower,
          lbl_ItemOption_BattlePower_Value, lbl_ItemOption_Additional, lbl_Empty);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);
    SUB(UI_ItemOption_Rows, m_pItemOption_Rows);

public:
    void Set_ItemInfo(const Ptr<_ItemInfo>& pTheItem, bool bNeedsGlass, int32_t nTheEmptyTextIdx) {
        const ItemData item(pTheItem);
        SetActive(trn_Item, bool(item));
        // Emptied when something is worn, or the words for the bare slot shown before would stay.
        SetLabelText(lbl_Empty, item ? "" : Lang(nTheEmptyTextIdx));
        if (!item) return;
        ItemData::Option main;
        item.TryGetMainOption(main);
        m_pFrameWork_IconSlot->SetItemIcon(item);
        m_pItemOption_Rows->Set(item);
        SetTexts({{lbl_ItemLevel, Say::QualityOfLamp},
                  {lbl_UpgradeLevel, Say::Lamp},
                  {lbl_ItemOption_BattlePower, Say::Power},
                  {lbl_ItemOption_Additional, Say::Extras}});
        SetLabelText(lbl_ItemName, item.szOneLineName());
        SetLabelText(lbl_ItemGrade, item.szClassName());
        SetLabelText(lbl_ItemLevel_Value, item.nQuality());
        SetLabelText(lbl_ItemOption_Text_Basic, main.szName);
        // Level 7 shows as 7 and 8 together; while new glass is due, the 7 stands alone.
        auto show = [&](auto& pLabel, int64_t nNow, int64_t nNext) {
            SetLabelText(pLabel, bNeedsGlass ? Amount(nNow) : Gain(Amount(nNow), Amount(nNext)));
        };
        show(lbl_UpgradeLevel_Value, item.nUpgrade(), item.nUpgrade() + 1);
        show(lbl_ItemOption_Value_Basic, main.nValue, item.GetVDLNextUpgradeMainOption());
        show(lbl_ItemOption_BattlePower_Value, item.GetVDLPower(), item.GetVDLNextUpgradePower());
    }
};

WINDOW(UI_WeaponLab_ItemOptions)
WINDOW(UI_WeaponLab_Popup)

void UI_WeaponLab_Popup::FrameWorkInit() {
    SetTitle(Say::HarnessTitle);
    m_pWeaponLab_Tip->Set(Say::TipTitleHarness, Say::TipHarness);
    m_pMyResources_Ghem->SetShowResources(ENUM_MY_RESOURCES::Ghem);
    m_pExecution->Set(Say::RaiseLamp, [this] { OnClick_Btn_Execution(); });
    m_pExecution_All->Set(Say::RaiseAll, [this] { OnClick_Btn_Execution_All(); });
}

void UI_WeaponLab_Popup::OnShow() {
    // An effect left from an earlier raise must not show when the window opens again.
    SetActive(trn_Upgrade_Effect, false);
    SelectItem4Default();
}
void UI_WeaponLab_Popup::SelectItem4Default() {
    using enum ITEM_EQUIPPOS;
    auto* pHero = K7DAziMgr::pPCInfo();
    // The order is a preference: a worn weapon wins over a belt, a belt over a helmet. If nothing
    // is worn, the earlier choice stands.
    for (auto nPos : {WEAPON01, WEAPON02, BELT, RING, NECKLESS, HEALSTONE, BOOTS, BODYARMOR, HELMET, GLOVES})
        if (auto pSlot = pHero ? pHero->GetEquipSlot(nPos) : nullptr; pSlot && pSlot->isEquip()) {
            m_Selected_ITEM_EQUIPPOS = nPos;
            return;
        }
}
Ptr<_VDLEquipSlot> UI_WeaponLab_Popup::SelectedSlot() const {
    const auto nPos = m_Selected_ITEM_EQUIPPOS;
    // Leans on the order of the enum: from WEAPON01 up to HEALSTONE, which itself is left out. Any
    // other position gives null, and a caller has to be ready for that.
    const bool bIsOfGear = nPos >= ITEM_EQUIPPOS::WEAPON01 && nPos < ITEM_EQUIPPOS::HEALSTONE;
    return bIsOfGear ? K7DAziMgr::pPCInfo()->GetEquipSlot(nPos) : nullptr;
}

void UI_WeaponLab_Popup::DoMsg(const BasePacket* pThePacket) {
    constexpr int32_t kGuidedButton = 2302;
    // Stands before the test for m_bIsShow, so this answer is handled while the window is hidden,
    // too.
    if (auto* p = As<SM_K7_Req_ItemUpgrade>(pThePacket)) MSG_SM_K7_Req_ItemUpgrade(p->nErrCode);
    if (!m_bIsShow) return; // the slots of other windows say the same as its own
    if (auto* p = As<_Msg4Client_EquipSlot_Select>(pThePacket)) {
        m_Selected_ITEM_EQUIPPOS = p->nItemEquipPos;
        m_bNeedRefresh = true;
    }
    if (auto* p = As<_Msg4Client_VDL_Select_Slot_EquipPos>(pThePacket)) {
        m_Selected_ITEM_EQUIPPOS = p->m_ITEM_EQUIPPOS;
        m_bNeedRefresh = true;
    }
    // The guide's click does what the button does, but not while an animation of the UI is
    // playing.
    if (auto* p = As<_Msg4Client_Tutorial_Guide_ButtonClicked>(pThePacket))
        if (p->nButtonIdx == kGuidedButton && !_gValueMgr::IsUIAnimationPlaying()) OnClick_Btn_Execution();
    if (IsNewsOfPlayer(pThePacket)) m_bNeedRefresh = true;
}

// -- Drawing

void UI_WeaponLab_Popup::UpdateView_Main() {
    if (!K7DAziMgr::pPCInfo()) return;
    m_pEquipDoll->Set(m_Selected_ITEM_EQUIPPOS, true);
    UpdateView_Detail();
    UpdateView_All();
}

// The chosen slot. An empty one rises, too, so it shows its price.
void UI_WeaponLab_Popup::UpdateView_Detail() {
    using namespace K7DAzi::Util;
    const auto pSlot = SelectedSlot();
    const auto pItem = pSlot ? pSlot->equippedItem : nullptr;
    const bool bBuildUp = pSlot && pSlot->bIsNeedBuildUp();
    if (pItem)
        m_pFrameWork_IconSlot->SetItemIcon(pItem, false);
    else
        m_pFrameWork_IconSlot->SetEquipIcon("");
    SetLabelText(lbl_Weaponlab_Item_UpgradeStep, pSlot ? Lang(Say::LampLevel, pSlot->nUpgrade) : "");
    const bool bIsHealStone = m_Selected_ITEM_EQUIPPOS == ITEM_EQUIPPOS::HEALSTONE;
    // Three reasons for an empty view: a slot with nothing in it, the heal stone, which has no
    // lamp to raise, or no fitting choice at all.
    m_pWeaponLab_ItemOptions->Set_ItemInfo(pItem, bBuildUp,
                                           pSlot          ? Say::YouWearNothingHere
                                           : bIsHealStone ? Say::NoLampOnThisHook
                                                          : Say::ChooseLampFirst);

    m_pExecution->SetButtonLabel(bBuildUp ? Say::NewGlass : Say::RaiseLamp);
    // Has to be cleared up here, because without a slot the method returns before the obstacle is
    // set again.
    m_pExecution->SetObstacle(""); // that of the lamp before
    m_pExecution->SetEnabled(bool(pSlot));
    m_pMaterial_Need->SetViewState(bool(pSlot));
    m_pCommon_Notice_Upgrade->SetDot(pSlot && IsEquipSlotUpgradeAble(m_Selected_ITEM_EQUIPPOS));
    // From here on the slot is read without a test.
    if (!pSlot) return m_pExecution->SetPrice("");
    const int32_t nPrice = bBuildUp ? GetEquipSlotBuildUpGhemPrice(pSlot) : GetEquipSlotUpgradeGhemPrice(pSlot);
    m_pExecution->SetPrice(kGhemIcon, nPrice, K7DAziMgr::GetMyGhem());
    // New glass has no level to wait for; a raise is measured by the level the slot has now.
    m_pExecution->SetObstacle(bBuildUp ? "" : WaitForLevel(pSlot->nUpgrade));
    if (bBuildUp)
        m_pMaterial_Need->Set(ITEMIDX::SLOT_BUILDUP, GetEquipSlotBuildUPMaterialCnt(pSlot));
    else
        m_pMaterial_Need->Set(ITEMIDX::SLOT_UPGRADE, GetEquipSlotUpgradeMaterialCnt(pSlot));
}

// All slots together: what they earn, and what it costs to raise those that may rise.
void UI_WeaponLab_Popup::UpdateView_All() {
    auto& my = *K7DAziMgr::pUserData();
    const auto now = my.GetEquipSlotMinUpgradeSubOption(), next = my.GetNextEquipSlotMinUpgradeSubOption();
    const auto nSlots = std::ssize(VDL_ITEM_TYPE::posz);
    SetTexts({{lbl_Upgrade_Effect, Say::LowestLamp},
              {lbl_Upgrade_Effect_Critical, Say::CriticalHits},
              {lbl_Upgrade_Effect_Immune, Say::LessDamageTaken}});
    SetLabelText(lbl_Upgrade_Effect_Progress, Format("{0} / {1}", next.nSlotCnt, nSlots));
    SetGauge(spr_Upgrade_Effect_Progress, next.nSlotCnt, double(nSlots));
    auto percent = [](int32_t nNow, int32_t nNext) { return Gain(Format("{0}%", nNow), Format("{0}%", nNext)); };
    SetLabelText(lbl_Upgrade_Effect_Critical_Value, percent(now.nCriticalValue, next.nCriticalValue));
    SetLabelText(lbl_Upgrade_Effect_Immune_Value, percent(now.nAntiDemageValue, next.nAntiDemageValue));

    // The sum over all slots is kept in 64 bits, while the price of a single slot fits in 32.
    int64_t nPrice = 0;
    // Starts at the next goal and sinks to the lowest slot: a goal of 20 with slots at 12 and 15
    // gives 12, shown as +12 and +20. With no slot at all it stays at the goal.
    int32_t nMaterialCnt = 0, nLowest = next.nMinUpgrade;
    bool bNeedsGlass = false;
    for (auto& position : VDL_ITEM_TYPE::posz) {
        const auto pSlot = my.pcinfo->GetEquipSlot(position.pos);
        if (pSlot) nLowest = std::min(nLowest, pSlot->nUpgrade);
        // Noted before the slot may be skipped below, since it later explains why nothing can
        // rise.
        bNeedsGlass |= pSlot && pSlot->bIsNeedBuildUp();
        // Left out of the sums are slots that have reached the player's level or wait for glass.
        // For a player of level 30, a slot at 30 is skipped, and one at 29 counts if it needs no
        // glass.
        if (!pSlot || pSlot->nUpgrade >= my.nLevel() || pSlot->bIsNeedBuildUp()) continue;
        nPrice += K7DAzi::Util::GetEquipSlotUpgradeGhemPrice(pSlot);
        nMaterialCnt += K7DAzi::Util::GetEquipSlotUpgradeMaterialCnt(pSlot);
    }
    SetLabelText(lbl_Upgrade_Effect_Value, Gain(Format("+{0}", nLowest), Format("+{0}", next.nMinUpgrade)));
    m_pExecution_All->SetPrice(kGhemIcon, nPrice, my.nGhem());
    // A material count of 0 is taken to mean that no slot may rise. Glass is then the reason if
    // even one slot waits for it, otherwise the player's level is.
    m_pExecution_All->SetObstacle(nMaterialCnt  ? ""
                                  : bNeedsGlass ? Lang(Say::NewGlassFirst)
                                                : WaitForLevel(my.nLevel()));
    m_pMaterial_Need_All->SetViewState(nMaterialCnt);
    m_pMaterial_Need_All->Set(ITEMIDX::SLOT_UPGRADE, nMaterialCnt);
    // The dot asks for enough of both for all the counted slots; what would do for a single one
    // does not light it.
    m_pCommon_Notice_Upgrade_All->SetDot(nMaterialCnt && nPrice <= my.nGhem()
                                         && nMaterialCnt <= my.GetItemCnt(Int(ITEMIDX::SLOT_UPGRADE)));
}

// -- Raising

void UI_WeaponLab_Popup::OnClick_Btn_Execution() {
    const auto pSlot = SelectedSlot();
    // Tested here as well, since the guide's click calls this method directly and does not pass
    // through the disabled button.
    if (!pSlot) return;
    auto& request = *K7DAziMgr::pRequest();
    if (pSlot->bIsNeedBuildUp()) {
        Answer(request.ReqVDLEquipSlotBuildUp(m_Selected_ITEM_EQUIPPOS), "success_1");
        // The same slot is asked again after the request: the choice moves on if its need is gone,
        // and a refusal leaves it where it was.
        if (!pSlot->bIsNeedBuildUp()) SelectNextWithoutGlass();
    } else
        Answer(request.ReqVDLEquipSlotUpgrade(m_Selected_ITEM_EQUIPPOS), "success_0");
}
// Every tenth level all lamps need new glass: the next one is at hand.
void UI_WeaponLab_Popup::SelectNextWithoutGlass() {
    // Searches from the start of the list and not from the current slot, so slots passed over
    // earlier are found, too. If none waits for glass, the choice stays.
    for (auto& position : VDL_ITEM_TYPE::posz)
        if (const auto pSlot = K7DAziMgr::pPCInfo()->GetEquipSlot(position.pos); pSlot && pSlot->bIsNeedBuildUp()) {
            m_Selected_ITEM_EQUIPPOS = position.pos;
            return RefreshUI();
        }
}
void UI_WeaponLab_Popup::OnClick_Btn_Execution_All() {
    // Sends no list of slots; the sums drawn beside the button are not part of the request.
    Answer(K7DAziMgr::pRequest()->ReqVDLEquipSlotUpgradeAll(), "success_0");
}

void UI_WeaponLab_Popup::Answer(ERRCODE nCode, const char* szTheSound) {
    using enum ERRCODE;
    // Missing material is handled before the table of refusals, as it leads to an offer for the
    // item that is lacking: one kind for raising, another for new glass.
    if (nCode == ITEMUPGRADE_FAIL_MATERIALITEM) return OfferMaterial(ITEMIDX::SLOT_UPGRADE);
    if (nCode == ITEMBUILDUP_FAIL_MATERIALITEM) return OfferMaterial(ITEMIDX::SLOT_BUILDUP);
    if (!Succeeded(nCode, {{FAIL_GHEM, Say::NotEnoughGlimmer, true},
                           {FAIL, Say::LampDidNotRise},
                           {ITEMUPGRADE_FAIL, Say::LampDidNotRise},
                           {ITEMUPGRADE_FAIL_MAXUPGRADE, Say::LampAtItsHighest},
                           {ITEMUPGRADE_FAIL_ITEM, Say::ChooseLampFirst},
                           {ITEMUPGRADE_FAIL_NEEDBUILDUP, Say::LampNeedsNewGlass},
                           {ITEMUPGRADE_FAIL_OVERLEVEL, Say::LampCantOutshineYou},
                           {ITEMBUILDUP_FAIL, Say::LampGlassNeeded},
                           {ITEMBUILDUP_FAIL_ITEM, Say::NoNewGlassNeededYet}}))
        return;
    // Reached by success alone, so a refusal neither plays the effect nor redraws from here. The
    // caller picks the sound, which tells new glass from a raise.
    DoFx(trn_Upgrade_Effect);
    PlaySound(szTheSound, 0.9f);
    RefreshUI();
}

// The older game raised the item itself, by chance.
void UI_WeaponLab_Popup::MSG_SM_K7_Req_ItemUpgrade(ERRCODE nCode) {
    // Has words or an offer for certain refusals and is silent otherwise, so the sound and the
    // redraw follow whatever the code was.
    TellUpgradeRefusal(nCode);
    PlaySound("TUNE_UP_Normal");
    m_bNeedRefresh = true;
}
}
