// Who runs out of something is offered more of it.
#pragma once
#include "ui/popup.h"

namespace KVR7 {

struct Offer {
    int32_t nShopInfoIdx, nItemInfoIdx, nGuidePopupInfoIdx;
    void Open() const { OpenPopup("UI_Sales_Popup", {true, false, nShopInfoIdx, nItemInfoIdx, nGuidePopupInfoIdx}); }
};

namespace Offers {
inline constexpr Offer kPotion{1, 17022, 6}, kExpPotion{3, 17029, 7}, kAttackPotion{15, 17032, 14},
    kMercenarySlot{13, 17031, 8}, kSkillPoint{12, 17010, 13};
inline constexpr Offer kOfGrowth[] = {{2, 17002, 9},  {5, 17001, 10}, {6, 17009, 11},
                                      {7, 17004, 12}, kSkillPoint,    kAttackPotion};
}
}
