/*
 * Fills the hangar's lists with the player's items and airplanes. Items come from MyItemsOf(),
 * which fetches one kind and sorts it. The paged grid is served by a helper that hands it the
 * items as soon as a message asks for them. The scrolled lists only mark themselves for a redraw,
 * and UpdateView_Main() then passes rows, count and a fill function to MakeScrollView(), which
 * makes the scroll view once and builds it anew each time.
 */
#include "lists.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/items.h"
#include "app/messages/windows.h"
#include "records/item_messages.h"
#include "tables/items.h"

namespace KVR7 {
WINDOW(UI_Airplanestorage_Hangar_ArmorList)
WINDOW(UI_Airplanestorage_Hangar_SpecialList)
WINDOW(UI_Airplanestorage_Hangar_AirplaneList)

void SortItems(std::vector<ItemData>& items, ItemOrder nOrder) {
    std::ranges::stable_sort(items, [nOrder](const ItemData& a, const ItemData& b) {
        // Items without a table row go to the end, and two of them count as equal. This has to
        // come first, as the lines below read both rows.
        if (!a.infoItem || !b.infoItem) return a.infoItem && !b.infoItem;
        const std::string_view starA = a.infoItem->szStar, starB = b.infoItem->szStar;
        const std::string_view typeA = a.infoItem->szItemType, typeB = b.infoItem->szItemType;
        // Swapping a and b turns one key around: stars run downward, types upward. With stars "5"
        // and "3", "3" < "5" puts the first item in front. Stars are compared as text, and full
        // ties keep the order they came in.
        if (nOrder == ItemOrder::STARS) return std::tie(starB, typeA) < std::tie(starA, typeB);
        if (nOrder == ItemOrder::TYPE) return std::tie(typeA, starB) < std::tie(typeB, starA);
        return std::tie(typeB, starB) < std::tie(typeA, starA);
    });
}
std::vector<ItemData> MyItemsOf(ItemKind nKind, ItemOrder nOrder) {
    using enum ItemKind;
    auto items = K7DAziMgr::GetMyItemDataList(nKind == EQUIPMENT, nKind == MATERIAL, nKind == SPECIAL);
    SortItems(items, nOrder);
    return items;
}

// -- Paged

void UI_Airplanestorage_Hangar_TabFilter1_ScrollView::Serve(UI_Airplanestorage_Hangar_WeaponList& grid) {
    auto& filter = grid.GetGameObject().Add<UI_Airplanestorage_Hangar_TabFilter1_ScrollView>();
    filter.m_pUI = &grid;
    filter.Add_Dele();
}
void UI_Airplanestorage_Hangar_TabFilter1_ScrollView::DoMsg(const BasePacket* pThePacket) {
    auto* pAsk = As<_Msg4Client_Make_ScrollView_Hangar_TabFilter1>(pThePacket);
    if (!m_pUI || (!pAsk && !As<SM_K7_Req_ItemList>(pThePacket) && !As<SM_K7_Msg_ItemRefresh>(pThePacket))) return;
    // Tabs 2 and 3 are taken as they are, any other number, such as 0 or 1, means EQUIPMENT. A -1
    // leaves m_nKind alone, so an item refresh fills the grid with the kind already on view.
    if (const int32_t nTab = pAsk ? pAsk->m_nSelectedTabIdx : -1; nTab != -1) // after a sale the kind stays
        m_nKind = nTab == 2 || nTab == 3 ? ItemKind(nTab) : ItemKind::EQUIPMENT;
    m_pUI->m_lstMyItemDataz = MyItemsOf(m_nKind);
    m_pUI->RefreshUI(true);
}

// -- Scrolled

void UI_BaseHangarList::MakeScrollView(std::vector<UI_BaseItem*> rows, size_t nCount, int32_t nPerLine,
                                       UI_ScrollViewInfo::Fill fill) {
    // The exchange empties m_onFinished, so the callback goes along with one build and a later
    // redraw does not carry it again.
    UI_ScrollViewSetupInfo setup{std::move(rows), int32_t(nCount), std::exchange(m_onFinished, {}), nPerLine};
    if (!m_pScrollView) m_pScrollView = UI_ScrollViewInfo::Make(setup);
    if (m_pScrollView) m_pScrollView->Build(std::move(setup), std::move(fill));
}

void UI_BaseHangarItemList::DoMsg(const BasePacket* pThePacket) {
    // Stands before the m_bIsShow test, so a hidden list also learns of the selection and marks
    // the right item when it is next drawn.
    if (auto* p = As<_Msg4Client_MyItemSlot_Select>(pThePacket)) m_nSelectedDBIdx = p->nDBIdx;
    if (!m_bIsShow) return;
    const bool bSpecial = m_nKind == ItemKind::SPECIAL;
    if (auto* p = As<_Msg4Client_Make_ScrollView_Hangar_TabFilter2>(pThePacket); p && !bSpecial) Ask(p->onFinished);
    if (auto* p = As<_Msg4Client_Make_ScrollView_Hangar_TabFilter3>(pThePacket); p && bSpecial) Ask(p->onFinished);
    if (As<SM_K7_Req_ItemList>(pThePacket) || As<SM_K7_Msg_ItemRefresh>(pThePacket)
        || As<SM_K7_Req_ItemSell>(pThePacket))
        m_bNeedRefresh = true;
}
void UI_BaseHangarItemList::UpdateView_Main() {
    const auto items = MyItemsOf(m_nKind);
    MakeScrollView({m_lstMyItemSlotz.begin(), m_lstMyItemSlotz.end()}, items.size(), 3,
                   [this, items](UI_BaseItem& row, int32_t i) {
                       auto& slot = static_cast<UI_FrameWork_MyItemSlot&>(row);
                       slot.m_bSelect = items[i].nDBIdx() == m_nSelectedDBIdx;
                       slot.SetItemData(items[i], true);
                   });
}

void UI_Airplanestorage_Hangar_AirplaneList::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_Make_ScrollView_Hangar>(pThePacket)) Ask(p->onFinished);
}
void UI_Airplanestorage_Hangar_AirplaneList::UpdateView_Main() {
    const auto planes = MyReadyPlanes();
    MakeScrollView({m_lstListItemz.begin(), m_lstListItemz.end()}, planes.size(), 1, [planes](auto& row, int32_t i) {
        static_cast<UI_Bottom_AirplaneList_ListItem&>(row).SetData(planes[i]);
    });
}
}
