// Owned items, twenty to a page, in the order in which its owner lists them.
#pragma once
#include "ui/widgets/item_slots.h"

namespace KVR7 {

class UI_Airplanestorage_Hangar_WeaponList : public UI_BaseItem {
    SUB_LIST(UI_FrameWork_MyItemSlot, m_lstMyItemSlotz, "pref_FrameWork_MyItemSlot00..19");

public:
    static constexpr int32_t m_nPageItemCnt = 20;
    std::vector<ItemData> m_lstMyItemDataz;
    int32_t m_nPageIdx = 0;
    List<int64_t> m_lstCurrentViewItemDBIdxz() const; // of what is to be seen
    void SetData(int32_t /*nTheAirplaneInfoIdx*/) { m_bNeedRefresh = true; }

private:
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    int64_t m_nSelectedDBIdx = -1; // the mark stays with the item, whichever cell shows it
};
}
