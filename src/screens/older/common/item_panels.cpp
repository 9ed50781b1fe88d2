/*
 * Draws an item's extra options, its set and its attack value. UI_Item_Properties does the options
 * and the set for both panels: one takes its item from selection messages and shows the options
 * without levels, the other shows an item as it is beside its next level. Each draw rewrites all
 * rows, with empty texts where there is nothing, so none keeps the content of an earlier item.
 */
#include "item_panels.h"
#include "app/messages/items.h"
#include "app/messages/older_town.h"
#include "formulas/item_calc_origin.h"
#include "records/older/town.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "texts/gear.h"
#include "texts/growth.h"

namespace KVR7 {
WINDOW(UI_Item_Properties)
WINDOW(UI_FrameWork_ItemInfo)
WINDOW(UI_FrameWork_ItemOptions)

void UI_Item_Properties::SetItemInfo(const Ptr<_ItemInfo>& pTheItem, View view) {
    DrawOptions(pTheItem.get(), view);
    DrawSet(pTheItem.get());
}

void UI_Item_Properties::DrawOptions(const _ItemInfo* pItem, View view) {
    const bool bNext = view == View::NEXT_LEVEL;
    const int32_t nHas = pItem ? int32_t(pItem->SubOptz.size()) : 0;
    auto* pUpgrade = pItem && bNext ? Sheet<ItemUpgradeInfo>().Find(pItem->nUpgrade) : nullptr;
    // For the next level the sheet's row for the current upgrade tells how many options there will
    // be; without such a row nothing is listed.
    const int32_t nRows = !bNext ? nHas : pUpgrade ? pUpgrade->nSubOptCnt : 0;
    SetLabelText(lbl_Option_Title, nRows ? Lang(Say::GearExtras) : "");
    for (int32_t i = 0; i < std::ssize(m_lstNamez); ++i) {
        const auto pOption = i < std::min(nHas, nRows) ? pItem->SubOptz[i] : nullptr;
        auto* pInfo = pOption ? Infoz<ItemSubOptInfo>(pOption->nOptIdx) : nullptr;
        // Rows past the present options are new ones. An item with two options whose sheet row
        // says three gets "[+1]" and the text for a new extra in the third.
        const bool bNew = i >= nHas && i < nRows, bHasLevel = view != View::NAMES && (pOption || bNew);
        // bNext counts as 1 here, so an option at 4 reads "[+5]" in the preview.
        SetLabelText(m_lstLevelz[i], bHasLevel ? Format("[+{0}]", (pOption ? pOption->nOptUpgrade() : 0) + bNext) : "");
        SetLabelText(m_lstNamez[i], pInfo ? Lang(pInfo->nName_Idx) : bNew ? Lang(Say::NewExtra) : "");
        SetTexture(m_lstIconz[i], pInfo ? std::string(pInfo->szIconName) : "");
    }
}

void UI_Item_Properties::DrawSet(const _ItemInfo* pItem) {
    auto* pSet = pItem ? Sheet<After_SetItemInfoz>().Find(pItem->nInfoIdx) : nullptr;
    const auto members = pSet ? pSet->listInfoItemz() : std::vector<const ItemInfo*>();
    const auto bonuses = pSet ? pSet->listSubOptInfoz() : List<Ptr<_InfozSubOpt>>();
    SetLabelText(lbl_SetItem_Title, pSet ? Lang(Say::WholeSet) : "");
    for (size_t i = 0; i < m_lstMemberz.size(); ++i) {
        const auto* pMember = i < members.size() ? members[i] : nullptr;
        SetLabelText(m_lstMemberz[i], pMember ? Lang(pMember->nName_Idx) : "");
        // The item itself stands out at full strength among the dimmed members of its set.
        m_lstMemberz[i]->SetAlpha(pMember && pMember->nIdx == pItem->nInfoIdx ? 1 : 0.45f);
    }
    for (size_t i = 0; i < m_lstBonusz.size(); ++i) { // for two, three and four pieces
        // Bonuses are indexed by the number of pieces, so row 0 reads entry 2, and entries 0 and 1
        // are not shown. The titles must follow TwoOfTheSet in the same order.
        const auto pBonus = i + 2 < bonuses.size() ? bonuses[i + 2] : nullptr;
        auto* pInfo = pBonus ? Infoz<ItemSubOptInfo>(pBonus->nSubOptIdx) : nullptr;
        SetLabelText(m_lstPiecez[i], pInfo ? Lang(Say::TwoOfTheSet + int32_t(i)) : "");
        SetLabelText(m_lstBonusz[i], pInfo ? Lang(pInfo->nName_Idx) : "");
    }
}

std::string AttackText(const Ptr<_ItemInfo>& pItem) {
    // An item's attack is shown as "-" while the weight sheet has no row 0.
    if (pItem && !Sheet<ItemAirplaneWeightInfo>().Find(0)) return "-";
    return Amount(_MissionLib::ItemCalc_Origin::GetAttack4UI(pItem));
}

void UI_FrameWork_ItemInfo::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_UI_AirField_UserShop_SelectItem>(pThePacket); p && p->pUserShopItem) {
        SetItemInfo(p->pUserShopItem->itemInfo);
        // A choice in the shop also opens the panel; one among the player's own slots only asks
        // for a redraw.
        Show();
    }
    if (auto* p = As<_Msg4Client_MyItemSlot_Select>(pThePacket); p && p->p_ItemInfo) {
        SetItemInfo(p->p_ItemInfo);
        m_bNeedRefresh = true;
    }
}
void UI_FrameWork_ItemInfo::UpdateView_Main() {
    auto& pItem = m_pItemInfo_Other;
    m_pFrameWork_IconSlot_Other->SetItemIcon(pItem);
    m_pItem_Properties->SetItemInfo(pItem, UI_Item_Properties::View::NAMES);
    SetTexts({{lbl_Common_Item_Compare_Other, Say::ThisOne}, {lbl_ItemCompare_Stat_Other, Say::LampValue}});
    SetLabelText(lbl_ItemCompare_Value_Other, AttackText(pItem));
}

void UI_FrameWork_ItemOptions::SetItemInfo(const Ptr<_ItemInfo>& pTheItem) {
    m_p_ItemInfo_Before = pTheItem;
    RefreshUI();
}
void UI_FrameWork_ItemOptions::UpdateView_Main() {
    constexpr int32_t kLastWithNews = 4, kHighest = 9;
    using enum UI_Item_Properties::View;
    auto& pItem = m_p_ItemInfo_Before;
    m_pItem_Properties_Before->SetItemInfo(pItem, LEVELS);
    // At level 9 there is no next one, so the right side is drawn empty. The notice shows up to
    // and including level 4.
    m_pItem_Properties_After->SetItemInfo(pItem && pItem->nUpgrade != kHighest ? pItem : nullptr, NEXT_LEVEL);
    SetActive(trn_Item_Option_Noti, pItem && pItem->nUpgrade <= kLastWithNews);
    SetTexts({{lbl_ItemOption_Noti, Say::NextLevelMayAdd}});
}
}
