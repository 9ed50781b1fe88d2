/*
 * Fills the ten positions by one running index that links slot, mark, label and notice. The lab's
 * marks show only when the caller asks for them.
 */
#include "equip_doll.h"
#include "app/k7dazi_mgr.h"
#include "records/pilot.h"
#include "state/util.h"
#include "texts/growth.h"

namespace KVR7 {
WINDOW(UI_EquipDoll)

void UI_EquipDoll::Set(ITEM_EQUIPPOS nTheSelectedPos, bool bTheLabMarks) {
    constexpr int32_t kFirstKindIdx = Say::PlaceForWeapon;
    auto& hero = *K7DAziMgr::pPCInfo();
    for (int32_t i = 0; i < std::ssize(m_lstEquipSlotz); ++i) {
        // Position and label both count up from their first value: i = 2 gives WEAPON01 + 2 and
        // PlaceForWeapon + 2. The enum and the texts must therefore keep the same order without
        // gaps.
        const auto nPos = ITEM_EQUIPPOS(Int(ITEM_EQUIPPOS::WEAPON01) + i);
        auto& cell = *m_lstEquipSlotz[i];
        cell.SetEquipPos(nPos);
        cell.m_bSelect = nPos == nTheSelectedPos;
        cell.SetEquippedInfo(hero.dicEquipped);
        SetLabelText(m_lstEquip_Kindz[i], cell.pItemInfo ? "" : Lang(kFirstKindIdx + i));

        const auto pSlot = hero.GetEquipSlot(nPos);
        SetActive(m_lstEquip_Promotionz[i], bTheLabMarks && pSlot && pSlot->bIsNeedBuildUp());
        m_lstCommon_Noticez[i]->SetDot(bTheLabMarks && K7DAzi::Util::IsEquipSlotUpgradeAble(nPos));
    }
}
}
