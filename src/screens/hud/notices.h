// What comes up over the fight for a moment and goes by itself. The others of its kind are in the source.
#pragma once
#include "ui/popup.h"

namespace KVR7 {

// The hero's power, counting up for a second.
class UI_BattlePower_UP : public UI_BaseSingleObject<UI_BattlePower_UP> {
    BOUND(UILabel, lbl_BattlePower, lbl_BattlePower_Value, lbl_BattlePower_Up_value);

public:
    static void Tell(int64_t nTheOldTotalPower, int64_t nTheNewTotalPower); // cuts off what it is telling

private:
    Routine Do_UI_BattlePower_UP_Show(int64_t nTheOldTotalPower, int64_t nTheNewTotalPower);
};
}
