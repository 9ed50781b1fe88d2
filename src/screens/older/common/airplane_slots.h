// The older game's small slots, without texts, and the panel that fills an airplane's mounts.
#pragma once
#include "ui/framework.h"
#include "ui/widgets/icon_slot.h"

namespace _Preset {
struct _EquippedItem;
}

namespace KVR7 {

class UI_SlotItem : public UI_BaseItem { // an item, an airplane, a skill or an empty place
    BOUND(UITexture, txr_Background, txr_Thumbnail, txr_Thumbnail_BlankSlot);

public:
    enum class SlotType : int32_t { None = -1, Item, Airplane, Skill, Ghem, Tactician };
    SlotType GetSlotType() const { return m_nSlotType; }

    // Each shows it; without a row, or with a number below 0, it hides.
    void SetSlotItem(const ItemInfo*);
    void SetSlotItem(int32_t nTheInfoIdx);
    void SetSlotAirplane(const AirplaneInfo*, const std::string& szTheIconPath = {});
    void SetSlotAirplane(int32_t nTheInfoIdx);
    void SetSlotSkill(const SkillInfo*);
    void SetSlotSkill(int32_t nTheInfoIdx);
    void SetEmptySlot(int32_t nTheIdx);
    static std::string GetAirplaneNationPath(int32_t nTheAirplaneIdx);

private:
    void Set(SlotType, std::string_view szTheThumbnail, std::string_view szTheStar = "1");
    void OnShow() override;
    SlotType m_nSlotType = SlotType::None;
    int32_t m_nEmptySlotIdx = -1;
};

class UI_SlotItem_Equied : public UI_Base { // what an airplane carries at one mount
    BOUND(UITexture, txr_Background, txr_Thumbnail);

public:
    void SetEquipPos(ITEM_EQUIPPOS nThePos) { m_nEquipPos = nThePos; }
    void SetEquippedInfo(const Ptr<_EquippedItem>&); // and shows it
    std::string GetEquipIconName() const;

private:
    void UpdateView_Main() override;
    ITEM_EQUIPPOS m_nEquipPos{};
    Ptr<_ItemInfo> m_pEquipedItemInfo;
};

class UI_Slot_Equip : public UI_BaseItem { // an owned item in a list that drags its rows itself
    BOUND(UIButton, btn_Slot);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);

public:
    ItemData m_pItemData;
    SkillData m_pSkillData;
    ITEM_EQUIPPOS m_nEquipPos{};
    bool m_bNowDragging = false;

    void SetItemData(const ItemData&);
    void SetItemData(int64_t nTheDBIdx);
    void SetSkillData(int64_t nTheDBIdx);
    Transform* GetDragTarget() const { return m_pItemData ? &m_pFrameWork_IconSlot.pref()->GetTransform() : nullptr; }

private:
    void InitSetting() override;
};

std::string AirplaneClassText(const AirplaneInfo&); // by its szClassName; "": that is none of the seven

// The player's airplane with its mounts, and a button that asks for the strongest item on each.
class UI_FrameWork_Item_AutoEquip : public UI_Base {
    BOUND(UILabel, lbl_Airplane_Class, lbl_Airplane_Name, lbl_Airplane_Level);
    BOUND(UITexture, txr_ListItem_Flag, txr_ListItem_AirplaneIcon);
    SUB_LIST(UI_SlotItem_Equied, m_lstListItem_EquipSlot, "pref_SlotItem00..11");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Equip);
    SUB(UI_Common_Notice, m_pCommon_Notice);

public:
    using Choice = std::vector<std::pair<int64_t, ITEM_EQUIPPOS>>; // which item goes where
    static Choice Choose(const AirplaneInfo&, std::vector<ItemData> owned);

private:
    void FrameWorkInit() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void EquipTheBest();
};
}
