/*
 * Draws the panels of the older weapon lab: the extras that can be spent on an upgrade, an item
 * beside its next level, and a centre frame that sends the request. The centre frame keeps the
 * selected item's record and passes its level to both extras, which work out from it what a try
 * costs; on execution it reads their spent counts back. Server answers mark the panels for
 * redrawing, and TakeCurrentRecord swaps the kept record for the current one after a change.
 */
#include "lab_panels.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/items.h"
#include "app/msg_mgr.h"
#include "core/result_codes.h"
#include "records/item_messages.h"
#include "screens/growth/upgrade_refusals.h"
#include "screens/older/common/item_panels.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "tables/items.h"
#include "texts/gear.h"
#include "texts/growth.h"
#include "ui/common_popup.h"

namespace KVR7 {
WINDOW(UI_WeaponLab_Extra)
WINDOW(UI_Weaponlab_ItemInfo)
WINDOW(UI_Weaponlab_Effect)
WINDOW(UI_WeaponLab_CenterFrame)

bool IsForTheLab(const ItemInfo* p) {
    // Works by exclusion: a row with none of these flags is accepted, so a new kind of item has to
    // be added here to be kept out. Null is refused.
    return p && !p->bIsDecal && !p->bIsGuildMark && !p->bIsMedal && !p->bIsNationMark && !p->bIsNoseArt
           && !p->bIsSpecial && !p->bIsTactician;
}
void TakeCurrentRecord(Ptr<_ItemInfo>& pItem) {
    // The record is replaced only if the lookup finds the item; a null one is looked up as -1.
    if (const ItemData owned = K7DAziMgr::GetMyItemData(pItem ? pItem->nDBIdx : -1)) pItem = owned.itemInfo;
}

// -- Extras

void UI_WeaponLab_Extra::InitSetting() {
    SetButtonEvent(btn_Extra, [this] {
        m_bUse = !m_bUse;
        RefreshUI();
    });
}
int32_t UI_WeaponLab_Extra::nOwnedCnt() const {
    // Indexed by Kind, so the enum's order, 0 for STABILIZER and 1 for PROTECTANT, has to fit the
    // two places. Without user data both counts stay 0.
    int32_t nCountz[2] = {};
    if (auto* pMy = K7DAziMgr::pUserData()) pMy->older->GetUpgradeItemCnt(nCountz[STABILIZER], nCountz[PROTECTANT]);
    return nCountz[m_nKind];
}
void UI_WeaponLab_Extra::UpdateView_Main() {
    const bool bProtects = m_nKind == PROTECTANT;
    SetTexture(txr_Texture, bProtects ? "item_icon_special_14028" : "item_icon_special_14001");
    SetTexts({{lbl_Text, bProtects ? Say::Padding : Say::SteadyHand},
              {lbl_Notice, bProtects ? Say::SavesWhenFails : Say::HelpsItSucceed}});
    SetLabelText(lbl_Cost, Lang(Say::NeedsPieces, m_nLevel));
    // The second argument becomes -1 when there are too few pieces: at level 3, owning 2 passes 2
    // and -1, and owning 3 passes 3 and 3.
    SetLabelText(lbl_Own, Lang(Say::YouHavePieces, Price(nOwnedCnt(), nOwnedCnt() < m_nLevel ? -1 : nOwnedCnt())));
    SetActive(trn_UseMark, m_bUse);
    SetActive(trn_Blind, !m_bUse);
}

// -- Before and after

void UI_Weaponlab_ItemInfo::SetItemInfo(int32_t nTheIdx) {
    // The record stays if its row index matches; else null goes on to the other overload, which
    // empties the panel.
    SetItemInfo(ItemData(m_p_ItemInfo_Before).nInfoIdx() == nTheIdx ? m_p_ItemInfo_Before : nullptr);
}
void UI_Weaponlab_ItemInfo::DoMsg(const BasePacket* pThePacket) {
    if (As<SM_K7_Req_ItemUpgrade>(pThePacket)) m_bNeedRefresh = true;
}
void UI_Weaponlab_ItemInfo::UpdateView_Main() {
    const auto& pBefore = m_p_ItemInfo_Before;
    Ptr<_ItemInfo> pAfter;
    // An item at level 8 is set beside level 9. One already at 9 has no next level, so that side
    // is drawn blank.
    if (pBefore && pBefore->nUpgrade < kHighestLevel) {
        // A stand-alone record for drawing, not an owned item: only the row index and the level
        // are filled in.
        pAfter = Make<_ItemInfo>();
        pAfter->nInfoIdx = pBefore->nInfoIdx;
        pAfter->nUpgrade = pBefore->nUpgrade + 1;
    }
    SetLabelText(lbl_ItemInfo_Value_Type, K7DAziMgr::GetItemTypeString(pBefore));
    DrawSide(m_lstBeforez, pBefore, false);
    DrawSide(m_lstAfterz, pAfter, true);
}
void UI_Weaponlab_ItemInfo::DrawSide(const BoundList<UILabel>& labels, const Ptr<_ItemInfo>& pItem, bool bIsColored) {
    // In the order of the label lists in the header. Without an item the five texts stay empty,
    // which wipes what an earlier item left in the labels.
    std::array<std::string, 5> texts;
    if (pItem) {
        const int32_t n = pItem->nUpgrade;
        const std::string szName = Format(n > 0 ? "{0} +{1}" : "{0}", ItemData(pItem).szName(), n);
        texts = {bIsColored ? K7DAziMgr::GetItemColoredString(szName, n) : szName, Lang(Say::LampValue),
                 AttackText(pItem), Lang(Say::LevelOfPiece), Format("+{0}", n)};
    }
    for (size_t i = 0; i < texts.size(); ++i) SetLabelText(labels[i], texts[i]);
}

// -- The centre frame

void UI_WeaponLab_CenterFrame::FrameWorkInit() {
    // An extra is a STABILIZER by default, so only the other one has to be told its kind.
    m_pWeaponLab_Extra_Protectant->m_nKind = UI_WeaponLab_Extra::PROTECTANT;
    m_pWeaponLab_Extra_Protectant->m_bUse = m_pWeaponLab_Extra_Stabilizer->m_bUse = true;
    SetButtonEvent(btn_Execution, [this] {
        // The protectant count comes before the stabilizer count, and an extra that is switched
        // off counts as 0.
        if (m_pSelectedItemInfo)
            _MsgMgr::ReqItemUpgrade(m_pSelectedItemInfo->nDBIdx, m_pWeaponLab_Extra_Protectant->nSpentCnt(),
                                    m_pWeaponLab_Extra_Stabilizer->nSpentCnt());
    });
}
void UI_WeaponLab_CenterFrame::DoMsg(const BasePacket* pThePacket) {
    auto answer = [](ERRCODE nCode) {
        if (nCode == ERRCODE::ITEMBUILDUP_FAIL_AIDITEM)
            UI_Common_Popup::Tell(Say::HelperIsMissing);
        else
            TellUpgradeRefusal(nCode);
    };
    if (auto* p = As<SM_K7_Req_ItemUpgrade>(pThePacket)) answer(p->nErrCode);
    if (auto* p = As<SM_K7_Req_ItemBuildUp>(pThePacket)) answer(p->nErrCode);
    // A message without an item is passed over, so the frame keeps its last item when a selection
    // ends elsewhere.
    if (auto* p = As<_Msg4Client_MyItemSlot_Select>(pThePacket); p && p->p_ItemInfo)
        m_pSelectedItemInfo = p->p_ItemInfo;
    // The level on show comes from the kept record, so it has to be fetched again once an upgrade
    // is done.
    if (As<SM_K7_Msg_ItemRefresh>(pThePacket) || As<_Msg4Client_UI_Popup_Item_Upgrade_Finish>(pThePacket))
        TakeCurrentRecord(m_pSelectedItemInfo);
    if (pThePacket) m_bNeedRefresh = true;
}
void UI_WeaponLab_CenterFrame::UpdateView_Main() {
    const ItemData item(m_pSelectedItemInfo);
    auto* pRow = item.infoItem;
    const int32_t nLevel = item ? item.itemInfo->nUpgrade : 0;
    // The row is found by the present level, the one the try starts from. If there is none, the
    // cost below is shown as 0.
    auto* pTry = item ? Sheet<ItemUpgradeInfo>().Find(nLevel) : nullptr;
    auto orDash = [&](std::string_view szText) { return item ? std::string(szText) : "-"; };

    std::string szName = Format(nLevel > 0 ? "{0} +{1}" : "{0}", item.szName(), nLevel);
    // The mark for one level more appears only while there is room: with a maximum of 9, level 8
    // gets it and level 9 does not.
    if (pRow && nLevel < pRow->nMaxUpgrade) szName += "[00FF00](+1)[-]";
    if (IsForTheLab(pRow))
        m_pFrameWork_IconSlot->SetItemIcon(item);
    else
        m_pFrameWork_IconSlot->SetEquipIcon("");
    SetLabelText(lbl_WeaponLab_Spec_ItemName, orDash(K7DAziMgr::GetItemColoredString(szName, nLevel)));
    SetLabelText(lbl_WeaponLab_Spec_ItemStat, K7DAziMgr::GetItemStatType(item));
    SetLabelText(lbl_WeaponLab_Spec_ItemStatValue, AttackText(item.itemInfo));
    SetLabelText(lbl_WeaponLab_Spec_ItemTypeValue, orDash(K7DAziMgr::GetItemTypeString(item)));
    SetLabelText(lbl_WeaponLab_Spec_LimitLevelValue, orDash(pRow ? std::string_view(pRow->szStar) : ""));
    SetLabelText(lbl_WeaponLab_ItemExplain, orDash(item.szDesc()));
    SetLabelText(lbl_WeaponLab_Ghem_Cost, Lang(Say::NeedsGlimmer, Amount(pTry ? pTry->nGhem : 0)));
    SetLabelText(lbl_WeaponLab_Ghem_Own, Lang(Say::YouHaveGlimmer, Amount(K7DAziMgr::GetMyGhem())));
    SetTexts({{lbl_WeaponLab_Spec_ItemType, Say::KindOfPiece},
              {lbl_WeaponLab_Spec_LimitLevel, Say::LevelOfPiece},
              {lbl_WeaponLab_Ghem_Text, Say::LabGlimmer},
              {lbl_Execution_Text, Say::RaisePiece}});
    // A try takes one piece of each chosen extra per level, so both must know the new level before
    // their costs and spent counts are right.
    m_pWeaponLab_Extra_Stabilizer->SetLevel(nLevel);
    m_pWeaponLab_Extra_Protectant->SetLevel(nLevel);
    UpdateView_Options();
}
void UI_WeaponLab_CenterFrame::UpdateView_Options() {
    const size_t nOptions = ItemData(m_pSelectedItemInfo).GetOptionCnt();
    // Goes through every label and not just the item's options, so that those of the previous item
    // are wiped. An option whose row is not found still shows its level, without a name.
    for (size_t i = 0; i < lbl_OptionLevelz.size(); ++i) {
        auto* pOption = i < nOptions ? m_pSelectedItemInfo->SubOptz[i].get() : nullptr;
        auto* pRow = pOption ? Sheet<ItemSubOptInfo>().Find(pOption->nOptIdx) : nullptr;
        SetLabelText(lbl_OptionLevelz[i], pOption ? Format("[+{0}]", pOption->nOptUpgrade()) : "");
        SetLabelText(lbl_OptionValuez[i], pRow ? Lang(pRow->nName_Idx) : "");
    }
}
}
