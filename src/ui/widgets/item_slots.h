// The cells of equipment and inventory. A tap on one is a message, by which all of its kind mark the chosen one.
#pragma once
#include "drag_item.h"
#include "icon_slot.h"

namespace _Preset {
struct _EquippedItem;
}

namespace KVR7 {

// A position of the hero, with what is worn there. A tap posts _Msg4Client_EquipSlot_Select.
class UI_FrameWork_EquipSlot : public UI_Base {
    BOUND(Transform, trn_EquipSlot_Select, trn_EquipSlot_Noti);
    BOUND(UIButton, btn_EquipSlot);

public:
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);
    ITEM_EQUIPPOS nEquipPos = ITEM_EQUIPPOS::UNKNOWN;
    Ptr<_ItemInfo> pItemInfo; // one of the two at most
    Ptr<_SkillItemInfo> pSkillItemInfo;
    bool m_bSelect = false;
    int64_t nDBIdx() const { return pItemInfo ? pItemInfo->nDBIdx : pSkillItemInfo ? pSkillItemInfo->nDBIdx : -1; }

    void SetEquipPos(ITEM_EQUIPPOS nThePos) { nEquipPos = nThePos; }
    void SetEquippedInfo(const Ptr<_EquippedItem>&); // takes what is at its position, and shows itself
    void SetDragable(bool bTheActive, bool bTheCloneOnDrag, DragRestriction = DragRestriction::None);
    void SetEnable(bool bTheValue) { SetButtonEnable(btn_EquipSlot, bTheValue); }
    std::string GetEquipIconName() const; // while it is empty
    void OnClick_Btn_EquipSlot();

private:
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    bool TakesDropOf(const UI_Base* pTheDragged) const;
    Ref<DragableItem> m_pDragableItem;
    bool m_bDragable = false;
};

// An owned item. A tap posts _Msg4Client_MyItemSlot_Select, or _Msg4Client_MutiSelect while several are chosen.
class UI_FrameWork_MyItemSlot : public UI_BaseItem {
    BOUND(Transform, trn_MyItemSlot_Select, trn_Checkbox, trn_Checkbox_Mark, trn_ItemSlot_NotAttach, trn_Item_Stats_UP,
          trn_Item_EquipMark);
    BOUND(UIButton, btn_MyItemSlot);
    BOUND(UILabel, lbl_ItemSlot_NotAttach_Context);
    BOUND(UITexture, txr_MyItemSlot_SaleMark);

public:
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);
    Ptr<_ItemInfo> p_ItemInfo; // null: empty
    const ItemInfo* pItemInfo() const { return ItemData(p_ItemInfo).infoItem; }
    int64_t nDBIdx() const { return p_ItemInfo ? p_ItemInfo->nDBIdx : -1; }
    bool m_bSelect = false, m_bMultiSelect = false, m_bMultiSelectON = false;

    // Each shows it. The check: whether the airplane can carry it. Temporary: nobody owns it.
    void SetItemData(const ItemData&, bool bTheCheck = false, bool bTheTemporary = false);
    void SetItemData(int64_t nTheDBIdx);
    void SetItemInfo(const Ptr<_ItemInfo>&, bool bTheCheck = false);
    void SetDragable(bool bTheActive, bool bTheEquipedDragable, DragRestriction = DragRestriction::None);
    void SetITEM_EQUIPPOS(ITEM_EQUIPPOS nThePos) { m_ITEM_EQUIPPOS = nThePos; } // that a tap tells of
    void OnClick_Btn_MyItemSlot();

private:
    void InitSetting() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    bool AirplaneEquipCanItemCheck(); // false: it can't, and the label says why
    Ref<DragableItem> m_pDragableItem;
    bool m_bDragable = false, m_bEquipedCanCheck = false, m_bIsImsiItemData = false;
    ITEM_EQUIPPOS m_ITEM_EQUIPPOS = ITEM_EQUIPPOS::NOT_EQUIPPED;
};
}
