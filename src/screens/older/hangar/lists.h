// What the player owns, in the lists of the hangar. The paged grid is screens/growth/item_grid.h.
#pragma once
#include "screens/growth/item_grid.h"
#include "screens/older/common/plane_row.h"
#include "screens/older/common/recycled_list.h"

namespace KVR7 {

enum class ItemKind { EQUIPMENT = 1, MATERIAL, SPECIAL }; // as the hangar numbers its tabs
enum class ItemOrder { STARS, TYPE, TYPE_REVERSED };
void SortItems(std::vector<ItemData>&, ItemOrder);
std::vector<ItemData> MyItemsOf(ItemKind, ItemOrder = ItemOrder::STARS);

// Keeps a paged grid filled with the items of the kind that _Msg4Client_Make_ScrollView_Hangar_TabFilter1 names.
class UI_Airplanestorage_Hangar_TabFilter1_ScrollView : public Custom_Behaviour {
public:
    static void Serve(UI_Airplanestorage_Hangar_WeaponList&);
    void DoMsg(const BasePacket*) override;

private:
    Ref<UI_Airplanestorage_Hangar_WeaponList> m_pUI;
    ItemKind m_nKind = ItemKind::EQUIPMENT;
};

class UI_BaseHangarList : public UI_BaseItem { // scrolls; each redraw fills it anew, from its top
protected:
    void Ask(const Dele_VoidCallback& onFinished) {
        m_onFinished = onFinished;
        m_bNeedRefresh = true;
    }
    void MakeScrollView(std::vector<UI_BaseItem*> rows, size_t nCount, int32_t nPerLine, UI_ScrollViewInfo::Fill);

private:
    void OnShow() override { Bus().PostRefresh(); }
    Ref<UI_ScrollViewInfo> m_pScrollView;
    Dele_VoidCallback m_onFinished;
};

class UI_BaseHangarItemList : public UI_BaseHangarList {
    SUB_LIST(UI_FrameWork_MyItemSlot, m_lstMyItemSlotz, "pref_FrameWork_MyItemSlot00..29");

public:
    void SetData(int32_t /*nTheAirplaneInfoIdx*/) { m_bNeedRefresh = true; }

protected:
    explicit UI_BaseHangarItemList(ItemKind nKind) : m_nKind(nKind) {}

private:
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    const ItemKind m_nKind;
    int64_t m_nSelectedDBIdx = -1; // the mark stays with the item, whichever cell shows it
};
class UI_Airplanestorage_Hangar_ArmorList : public UI_BaseHangarItemList {
public:
    UI_Airplanestorage_Hangar_ArmorList() : UI_BaseHangarItemList(ItemKind::MATERIAL) {}
};
class UI_Airplanestorage_Hangar_SpecialList : public UI_BaseHangarItemList {
public:
    UI_Airplanestorage_Hangar_SpecialList() : UI_BaseHangarItemList(ItemKind::SPECIAL) {}
};

class UI_Airplanestorage_Hangar_AirplaneList : public UI_BaseHangarList {
    SUB_LIST(UI_Bottom_AirplaneList_ListItem, m_lstListItemz, "pref_Bottom_AirplaneList_ListItem0..11");

    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
};
}
