// Messages of the shop: purchases for game money and for real money, the receipts of app stores, rewards for watching
// advertisements.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

struct _EventRewardInfo;
struct _List_ItemBase;
struct _MovieADRewardStep;

MESSAGE(CM_K7_Req_ShopBuy, 411016) {
    int32_t FIELDS(nShopListIdx, nShopItemIdx);
    int32_t FIELD(nPrice); // as the buyer saw it
    bool FIELD(bOnePlusOne);
};
MESSAGE(SM_K7_Req_ShopBuy, 411017) {
    ERRCODE FIELD(nErrCode);
    Ptr<_List_ItemBase> FIELD(itemInfoList); // what was received
    int32_t FIELD(nFromCMD);                 // the request: rewards of events are shown like purchases
    int32_t FIELDS(nShopListIdx, nGachaFailCnt);
    bool FIELD(bIsGacha);

    bool IsFromExchangeEvent() const { return nFromCMD == 820021; }
    bool IsFromAttendEvent() const { return nFromCMD == 820011; }
};

MESSAGE(CM_K7_Req_IAP, 840001) {
    Text FIELD(szReceipt, "szReceipt", record::Secret);
    int32_t FIELD(nIAPInfoIdx);
    IAP_STORE FIELD(nStore);
    IAP_SHEET FIELD(nIAPSheetType);
};
MESSAGE(SM_K7_Req_IAP, 840002) {
    ERRCODE FIELD(nErrCode);
    Text FIELD(szReceipt, "szReceipt", record::Secret);
    int32_t FIELD(nIAPInfoIdx);
    IAP_SHEET FIELD(nIAPSheetType);
    Text FIELD(szOrderId);
};
MESSAGE(CM_K7_Req_IAPGhem, 840003) { int32_t FIELD(nIAPGhemInfoIdx); };
MESSAGE(SM_K7_Req_IAPGhem, 840004) { ERRCODE FIELD(nErrCode); };
MESSAGE(CM_K7_Req_SteamPurchase, 840005) {
    int32_t FIELD(nIAPInfoIdx);
    IAP_SHEET FIELD(nIAPSheetType);
    Text FIELDS(szItemDesc, szPrice);
};
MESSAGE(SM_K7_Req_SteamPurchase, 840006) { ERRCODE FIELD(nErrCode); };

// A receipt as JSON. The payload is JSON again, and so is what the store has signed in it.
RECORD(_IAPReceipt) {
    Text FIELDS(Store, TransactionID);
    Text FIELD(Payload, "Payload", record::Secret);
};
RECORD(_IAP_GooglePayload) {
    Text FIELD(json, "json", record::Secret);
    Text FIELDS(signature, skuDetails);
};
RECORD(_IAP_GooglePayload_Json) {
    Text FIELDS(orderId, packageName, productId);
    int64_t FIELD(purchaseTime); // milliseconds since 1970
    int32_t FIELD(purchaseState);
    Text FIELD(developerPayload);
    Text FIELD(purchaseToken, "purchaseToken", record::Secret);
};
RECORD(_IAP_GooglePayload_skuDetails) {
    int64_t FIELD(price_amount_micros);
    Text FIELD(price_currency_code);
};
RECORD(_IAPReceiptSteam, _IAPReceipt) { // with numbers for texts; -1: no number
    int64_t nTransId() const;
    int64_t nOrderId() const;
    void SetTransId(int64_t nTheId) { TransactionID = std::to_string(nTheId); }
    void SetOrderId(int64_t nTheId) { Payload = std::to_string(nTheId); }
};

MESSAGE(CM_K7_Req_MovieAdReward, 820033){};
MESSAGE(SM_K7_Req_MovieAdReward, 820034) {
    ERRCODE FIELD(nErrCode);
    Ptr<_MovieADRewardStep> FIELD(movieAdRewardStep);
    Ptr<_EventRewardInfo> FIELD(recvReward);
};
MESSAGE(CM_K7_Req_MovieAdBuff, 820035) {
    int32_t FIELD(nBuffType);

    bool IsAttackBuff() const { return nBuffType == 0; }
    bool IsGhemBuff() const { return nBuffType == 1; }
    void SetAttackBuff() { nBuffType = 0; }
    void SetGhemBuff() { nBuffType = 1; }
};
MESSAGE(SM_K7_Req_MovieAdBuff, 820036) { ERRCODE FIELD(nErrCode); };

// Rewards for idling, and paid automatic play, in the older game.
RECORD(_IdleRewardStep) { int32_t FIELDS(nYYMMDD, nRewardLevel, nStep); };
MESSAGE(CM_K7_Req_IdleRewardStep, 820039){};
MESSAGE(SM_K7_Req_IdleRewardStep, 820040) {
    ERRCODE FIELD(nErrCode);
    Ptr<_IdleRewardStep> FIELD(idleRewardStep);
    List<Ptr<_EventRewardInfo>> FIELD(rewardz);
};
MESSAGE(CM_K7_Req_AutoPremium, 502005) { bool FIELD(bIsUseItem); };
MESSAGE(SM_K7_Req_AutoPremium, 502006) { ERRCODE FIELD(nErrCode); };
}
