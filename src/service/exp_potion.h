// Experience potions for cash. There is no rule for selling them, so every purchase fails.
#pragma once
#include "core/enums.h"

namespace Link {
inline ERRCODE ReqVDLExpPotionCashBuy(int32_t /*nTheCnt*/) { return ERRCODE::FAIL; }
}
