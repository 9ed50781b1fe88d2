// Fast combat: the rewards of two hours of battle at once, for cash, a few times a day.
#pragma once
#include "core/result_codes.h"
#include "locator.h"
#include "records/hero_content.h"

namespace Link {

class FastCombatData {
public:
    static FastCombatData& Instance();

    Ptr<_VDL_FastCombatSaveData> saveData = Make<_VDL_FastCombatSaveData>(); // the save's own

    int32_t nRemainTicket() const; // today; the VIP grade says how many there are
    int32_t nRewardGhem() const;   // all that will come, with what mercenaries and events add
    int32_t nRewardExp() const;
    int32_t nRewardItemCnt() const;
    int32_t nCashPrice() const;
    bool IsNoti() const { return Refusal() == ERRCODE::SUCCESS; }
    ERRCODE ReqFastCombat(Ptr<VDL_FastCombatResult>& OutResult);

private:
    int32_t nPlainGhem() const;
    int32_t nPlainExp() const;
    ERRCODE Refusal() const; // SUCCESS: none
};
}
