// Who runs out of something is offered more of it.
#pragma once
#include "core/enums.h"
#include "tables/enums.h"
#include "ui/popup.h"

namespace KVR7 {

// Three indices that belong together: the row of the shop, the item it brings, and the guide
// popup.
struct Offer {
    int32_t nShopInfoIdx, nItemInfoIdx, nGuidePopupInfoIdx;
    void Open() const { OpenPopup("UI_Sales_Popup", {true, false, nShopInfoIdx, nItemInfoIdx, nGuidePopupInfoIdx}); }
};

namespace Offers {
using enum InfozLib::ITEMIDX;
// Read in the order of the fields: kPotion opens shop row 1 for HP_POTION with guide popup 6.
inline constexpr Offer kPotion{1, Int(HP_POTION), 6}, kExpPotion{3, Int(EXP_POTION), 7},
    kAttackPotion{15, Int(ATKBUFF_POTION), 14}, kMercenarySlot{13, Int(MERCENARY_SLOT), 8},
    kSkillPoint{12, Int(SKILL_POINT), 13};
// The last two are copies of the constants above, which therefore have to be defined before this
// list.
inline constexpr Offer kOfGrowth[] = {{2, Int(SLOT_UPGRADE), 9},
                                      {5, Int(SLOT_BUILDUP), 10},
                                      {6, Int(GUARDIAN_UPGRADE), 11},
                                      {7, Int(MERCENARY_EXPUP), 12},
                                      kSkillPoint,
                                      kAttackPotion};
}
}
