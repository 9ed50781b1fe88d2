// The forge: three offers of equipment for the hero's class.
#pragma once
#include "locator.h"
#include "records/hero_content.h"
#include "records/items.h"

namespace Link {

class ForgingData { // an offer
public:
    Ptr<_ItemInfo> itemInfo;                // belongs to nobody yet
    POST_TYPE nPriceType = POST_TYPE::ITEM; // material, or CASH
    int32_t nPrice = 0;

    static ForgingData Make();
    int32_t DiffEquippedItemPower() const; // to what the hero wears
    bool IsNoti() const;                   // better, and the player can pay it
    ERRCODE Buy();                         // another one takes its place

private:
    friend class ForgingDataMgr;
    bool IsPayAble() const;
};

class ForgingDataMgr {
public:
    static ForgingDataMgr& Instance();

    std::vector<ForgingData> forgingz;
    static constexpr int32_t nMaxFreeRefreshCnt = 3;
    int32_t nFreeRefreshCnt();
    int32_t nFreeRefreshChargeRemainSec(); // until there is one more; 0 while all are there
    int32_t nMaterialCnt() const;
    int32_t nRefreshCashPrice();
    void Refresh();       // three new offers
    ERRCODE ReqRefresh(); // ... that are paid for
    bool IsNoti() const;

    Ptr<_VDL_ForgingSaveData> TryGetSaveData() const;
    void SetSaveData(const Ptr<_VDL_ForgingSaveData>&); // null: no offers
};
}
