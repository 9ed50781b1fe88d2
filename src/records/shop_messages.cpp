/*
 * Sets up the record tables for shop, purchase and advertisement messages, and reads the numbers
 * in a Steam receipt.
 */
#include "shop_messages.h"
#include "core/record_tables.h"
#include "core/text.h"
#include "hero_content.h"
#include "items.h"
#include "rewards.h"

namespace _Preset {

RECORD_TABLES(CM_K7_Req_ShopBuy, SM_K7_Req_ShopBuy, CM_K7_Req_IAP, SM_K7_Req_IAP, CM_K7_Req_IAPGhem);
RECORD_TABLES(SM_K7_Req_IAPGhem, CM_K7_Req_SteamPurchase, SM_K7_Req_SteamPurchase, _IAPReceipt, _IAP_GooglePayload);
RECORD_TABLES(_IAP_GooglePayload_Json, _IAP_GooglePayload_skuDetails, _IAPReceiptSteam, CM_K7_Req_MovieAdReward);
RECORD_TABLES(SM_K7_Req_MovieAdReward, CM_K7_Req_MovieAdBuff, SM_K7_Req_MovieAdBuff, _IdleRewardStep);
RECORD_TABLES(CM_K7_Req_IdleRewardStep, SM_K7_Req_IdleRewardStep, CM_K7_Req_AutoPremium, SM_K7_Req_AutoPremium);

// The number is parsed from the text at each call: "77" gives 77, "abc" gives -1.
int64_t _IAPReceiptSteam::nTransId() const { return ParseNumber<int64_t>(TransactionID).value_or(-1); }
// Here the payload itself is the order number, not nested JSON.
int64_t _IAPReceiptSteam::nOrderId() const { return ParseNumber<int64_t>(Payload).value_or(-1); }
}
