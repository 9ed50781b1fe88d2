// Another player, as the lists of guild, friends and town show him.
#pragma once
#include "airplane_slots.h"
#include "records/pilot.h"
#include "ui/widgets/counters.h"

namespace KVR7 {

std::string LastLoginText(int64_t nTheLastUpdateUnixEpoch); // "3 hours ago"
// Names of pictures; "": there is none.
std::string ClassIconOf(int32_t nTheLevel);
std::string PlaneIconOf(const _PCSimpleInfo*); // of the airplane that he flies
inline const char* VipBadge(bool bIsFleetVIP) { return bIsFleetVIP ? "TextImage_VIP" : "TextImage_Noraml"; }

// The left of a row: airplane, flag, name, class and level, and when he was last there. The row adds its buttons.
class UI_PilotLine : public UI_Base {
    BOUND(UILabel, lbl_Pilot_Name, lbl_Pilot_Level, lbl_Pilot_LastConnect);
    BOUND(UITexture, txr_Pilot_Airplane, txr_Pilot_Class, txr_Pilot_Flag);

public:
    const char* m_szLevelFormat = "Lv.{0}";
    bool m_bShowLastLogin = true;
    void SetPilot(const Ptr<_PCSimpleInfo>&); // null: nobody

private:
    void UpdateView_Main() override;
    Ptr<_PCSimpleInfo> m_pPilot;
};

// What he carries at one position, or that position's blank picture.
class UI_FriendItemSlot : public UI_Base {
    BOUND(UILabel, lbl_SlotItem_ItemName, lbl_SlotItem_ItemGrade);
    SUB(UI_SlotItem, m_pSlotItem);

public:
    void SetItemEquipPos(ITEM_EQUIPPOS nThePos) { m_nItemEquipPos = nThePos; }
    void SetItemInfo(const Ptr<_PCSimpleInfo>&);
    void SetItemInfo(const Ptr<_ItemInfo>&);
    int32_t GetEmptyIconIdx() const; // -1: none

private:
    void UpdateView_Main() override;
    ITEM_EQUIPPOS m_nItemEquipPos = ITEM_EQUIPPOS::UNKNOWN;
    Ptr<_ItemInfo> m_pItemInfo;
};

// Eight of them: in one line, or in two in a place that `shows UI_PilotEquipment_TwoLines`.
class UI_PilotEquipment : public UI_Base {
    SUB_LIST(UI_FriendItemSlot, m_lstSlotItemz, "pref_FriendItemSlot00..07");

public:
    void SetPilot(const Ptr<_PCSimpleInfo>&); // null: all are blank

private:
    void FrameWorkInit() override;
};
}
