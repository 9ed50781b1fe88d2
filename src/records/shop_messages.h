// Messages of shops, purchases and ads.
#pragma once
#include "core/enums.h"
#include "core/message.h"

namespace _Preset {

struct _EventRewardInfo;
struct _IdleRewardStep;
struct _List_ItemBase;
struct _MovieADRewardStep;

MESSAGE(CM_K7_Req_ShopBuy, 411016) {
    int32_t FIELDS(nShopListIdx, nShopItemIdx, nPrice);
    bool FIELD(bOnePlusOne);
};

MESSAGE(SM_K7_Req_ShopBuy, 411017) {
    ERRCODE FIELD(nErrCode);
    Ptr<_List_ItemBase> FIELD(itemInfoList);
    int32_t FIELDS(nFromCMD, nShopListIdx, nGachaFailCnt);
    bool FIELD(bIsGacha);
};

MESSAGE(CM_K7_Req_IAP, 840001) {
    Text FIELD(szReceipt);
    int32_t FIELD(nIAPInfoIdx);
    IAP_STORE FIELD(nStore);
    IAP_SHEET FIELD(nIAPSheetType);
};

MESSAGE(SM_K7_Req_IAP, 840002) {
    ERRCODE FIELD(nErrCode);
    Text FIELD(szReceipt);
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

MESSAGE(CM_K7_Req_MovieAdReward, 820033){};

MESSAGE(SM_K7_Req_MovieAdReward, 820034) {
    ERRCODE FIELD(nErrCode);
    Ptr<_MovieADRewardStep> FIELD(movieAdRewardStep);
    Ptr<_EventRewardInfo> FIELD(recvReward);
};

MESSAGE(CM_K7_Req_MovieAdBuff, 820035) { int32_t FIELD(nBuffType); };

MESSAGE(SM_K7_Req_MovieAdBuff, 820036) { ERRCODE FIELD(nErrCode); };

MESSAGE(CM_K7_Req_IdleRewardStep, 820039){};

MESSAGE(SM_K7_Req_IdleRewardStep, 820040) {
    ERRCODE FIELD(nErrCode);
    Ptr<_IdleRewardStep> FIELD(idleRewardStep);
    List<Ptr<_EventRewardInfo>> FIELD(rewardz);
};

MESSAGE(CM_K7_Req_AutoPremium, 502005) { bool FIELD(bIsUseItem); };

MESSAGE(SM_K7_Req_AutoPremium, 502006) { ERRCODE FIELD(nErrCode); };

}
