// The forge: three offers of equipment for the hero's class.
#pragma once
#include "item_data.h"
#include "records/hero_content.h"
#include <optional>

namespace Link {

class ForgingData { // an offer
public:
    ItemData itemData;
    POST_TYPE nPriceType = POST_TYPE::ITEM; // material, or CASH
    int32_t nPrice = 0;

    static ForgingData Draw(); // by chance
    int32_t DiffEquippedItemPower() const { return itemData.DiffEquippedItemPower(); }
    bool IsNoti() const; // better than what the hero wears, and the player can pay it
    ERRCODE Buy();       // another one takes its place

private:
    ERRCODE CheckPrice() const;
};

class ForgingDataMgr {
public:
    static ForgingDataMgr& Instance();

    std::vector<ForgingData>& forgingz();
    int32_t nMaterialCnt() const;
    int32_t nFreeRefreshCnt(); // that are left; they come back like tickets
    int32_t nMaxFreeRefreshCnt() const;
    int32_t nFreeRefreshChargeRemainSec(); // until there is one more; 0 while all are there
    int32_t nRefreshCashPrice();
    void Refresh();       // three new offers
    ERRCODE ReqRefresh(); // ... that are paid for
    bool IsNoti();        // an offer is better than what the hero wears, and the player can pay for it
    bool IsRefreshNoti(); // all free looks at others are there: these offers are old

    Ptr<_VDL_ForgingSaveData> TryGetSaveData();
    void SetSaveData(const Ptr<_VDL_ForgingSaveData>&); // null: no offers until the next refresh

private:
    std::optional<std::vector<ForgingData>> m_forgingz; // made for a new hero when first asked for
};
}
