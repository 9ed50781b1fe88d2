// Messages about things: which one is chosen, dragged, compared, improved, sold.
#pragma once
#include "app/client.h"
#include "core/enums.h"
#include "core/message.h"
#include "engine/scene/object.h"
#include "state/item_data.h"

namespace _Preset {
struct _PostBoxInfo;
}

namespace KVR7 {
class UI_Base;

// -- A slot was chosen. With nothing set, the choice is taken back.
struct _Msg4Client_MyItemSlot_Select : Message<990000> {
    Ptr<_PostBoxInfo> p_PostBoxInfo;
    Ptr<_ItemInfo> p_ItemInfo;
    const ItemInfo* pItemInfo = nullptr;
    int64_t nDBIdx = -1;
    List<int64_t> lstDBIdxz;

    // A number joins the list, or leaves it if it is there; -1 does nothing.
    void SelectListUpdate(int64_t nTheDBIdx);
    void SelectListUpdate(const ItemData& TheItemData) { SelectListUpdate(TheItemData.nDBIdx()); }
    void SelectListUpdate(const Ptr<_ItemInfo>& p) { SelectListUpdate(p ? p->nDBIdx : -1); }
    void SelectListUpdate(const List<int64_t>& nTheDBIdxz) { lstDBIdxz = nTheDBIdxz; }
    void SelectListUpdate(const Ptr<_PostBoxInfo>&); // what is in the mail
};
struct _Msg4Client_EquipSlot_Select : Message<990002> {
    ITEM_EQUIPPOS nItemEquipPos = ITEM_EQUIPPOS::NOT_EQUIPPED;
    Ptr<_ItemInfo> p_ItemInfo;
    Ptr<_SkillItemInfo> pSkillItemInfo;

    bool bIsItemSlot() const; // an airplane has it
    bool bIsSkillSlot() const {
        return nItemEquipPos >= ITEM_EQUIPPOS::SKILL1 && nItemEquipPos <= ITEM_EQUIPPOS::SKILL4;
    }
    int64_t nDBIdx() const { return p_ItemInfo ? p_ItemInfo->nDBIdx : pSkillItemInfo ? pSkillItemInfo->nDBIdx : -1; }
};
struct _Msg4Client_VDL_Select_Slot_EquipPos : Message<999229> { // where the thing in the chosen slot belongs
    ITEM_EQUIPPOS m_ITEM_EQUIPPOS = ITEM_EQUIPPOS::NOT_EQUIPPED;
};
struct _Msg4Client_UI_WeaponLab_Default_Item_Select : Message<999208> { // as if its slot were pressed
    int64_t nDBIdx = 0;
};
struct _Msg4Client_UI_Inventory_Popup_PageButton : Message<999223> {
    int32_t nPageIdx = 0;
};

// -- Dragging
struct _Msg4Client_StartDragItem : Message<990017> {
    Ref<UI_Base> pDragItem;
};
struct _Msg4Client_DragDropItem : Message<990018> { // onto a window, or outside of all
    Ref<UI_Base> pDragItem, pDropItem;
};
struct _Msg4Client_DragableItem_ButtonOnPress : Message<999157> {
    bool bOnPress = false;
    ItemData m_ItemData;
};

// -- Choosing several, to sell them
struct _Msg4Client_MutiSelect_On : Message<999185> {
    bool bIsOn = false;
    Dele_VoidCallback onFinished;
};
struct _Msg4Client_MutiSelect : Message<999184> {
    bool bIsSelect = false;
    int64_t nDBIdx = -1;
    Dele_VoidCallback onFinished;
};
struct _Msg4Client_MutiSelect_Sell_End : Message<999186> {
    Dele_VoidCallback onFinished;
};
struct _Msg4Client_Switch_MyItem_SelectMode : Message<990001> { // 0: one at a time
    int32_t nSelectMode = 0;
};
struct _Msg4Client_UI_ItemSell_Popup : Message<991908> {
    List<int64_t> lstItemDBIdxz;
};
struct _Msg4Client_UI_ItemSell_Notice_Popup : Message<991913> {
    Ptr<_ItemInfo> pItemInfo;
};

// -- Looking closer, using, improving
struct _Msg4Client_Common_Item_Compare_Popup : Message<999158> {
    ItemData ItemData_Other, ItemData_My;
    const ItemInfo* pShopItemInfo = nullptr;
};
struct _Msg4Client_UI_Common_ItemInfo_Popup : Message<999170> {};
struct _Msg4Client_UI_ItemUse_Popup : Message<991915> {};
struct _Msg4Client_UI_Popup_Item_Upgrade_Finish : Message<991916> {};
struct _Msg4Client_InGameSubOptIcon : Message<999209> {
    int64_t nDBIdx = 0;
};

}
