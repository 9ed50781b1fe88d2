// The hero's ten positions, in two columns around whatever its owner puts between them.
#pragma once
#include "ui/framework.h"
#include "ui/widgets/item_slots.h"

namespace KVR7 {

class UI_EquipDoll : public UI_Base {
    // All in the order of the positions.
    SUB_LIST(UI_FrameWork_EquipSlot, m_lstEquipSlotz, "pref_FrameWork_EquipSlot111..120");
    SUB_LIST(UI_Common_Notice, m_lstCommon_Noticez, "pref_Common_Notice111..120");
    BOUND_LIST(Transform, m_lstEquip_Promotionz, "trn_Equip_Promotion111..120");
    BOUND_LIST(UILabel, m_lstEquip_Kindz, "lbl_Equip_Kind111..120");

public:
    // The marks of the weapon lab: which slot can rise, and which needs a build-up first.
    void Set(ITEM_EQUIPPOS nTheSelectedPos, bool bTheLabMarks);
};
}
