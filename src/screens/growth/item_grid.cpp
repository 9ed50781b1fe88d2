/*
 * Draws one page of the items that its owner writes into m_lstMyItemDataz, and tells which items
 * the visible cells hold. The page number comes by message or directly from the owner.
 */
#include "item_grid.h"
#include "app/messages/items.h"
#include "app/messages/windows.h"
#include "records/item_messages.h"

namespace KVR7 {
WINDOW(UI_Airplanestorage_Hangar_WeaponList)

void UI_Airplanestorage_Hangar_WeaponList::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_UI_Inventory_Popup_PageButton>(pThePacket)) {
        m_nPageIdx = p->nPageIdx;
        m_bNeedRefresh = true;
    }
    // Asks for no redraw: the inventory window hears the same message and refreshes this grid.
    if (auto* p = As<_Msg4Client_MyItemSlot_Select>(pThePacket)) m_nSelectedDBIdx = p->nDBIdx;
    if (As<SM_K7_Msg_ItemRefresh>(pThePacket)) m_bNeedRefresh = true;
    if (As<SM_K7_Req_ItemSell>(pThePacket)) Post<_Msg4Client_Make_ScrollView_Hangar_TabFilter1>();
}

void UI_Airplanestorage_Hangar_WeaponList::UpdateView_Main() {
    auto show = [&](UI_FrameWork_MyItemSlot& slot, const ItemData& item) {
        slot.m_bSelect = item.nDBIdx() == m_nSelectedDBIdx;
        slot.SetItemData(item, true);
    };
    m_lstMyItemSlotz.Fill(m_lstMyItemDataz, show, m_nPageIdx);
}

List<int64_t> UI_Airplanestorage_Hangar_WeaponList::m_lstCurrentViewItemDBIdxz() const {
    List<int64_t> nDBIdxz;
    // Hidden and empty cells, as on a last page that is not full, are left out.
    for (auto& slot : m_lstMyItemSlotz)
        if (slot->m_bIsShow && slot->p_ItemInfo) nDBIdxz.push_back(slot->nDBIdx());
    return nDBIdxz;
}
}
