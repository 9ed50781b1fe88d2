#include "shop_messages.h"
#include "core/record_tables.h"
#include "events.h"
#include "items.h"
#include "save.h"

namespace _Preset {

RECORD_TABLES(CM_K7_Req_ShopBuy, SM_K7_Req_ShopBuy, CM_K7_Req_IAP, SM_K7_Req_IAP, CM_K7_Req_IAPGhem);
RECORD_TABLES(SM_K7_Req_IAPGhem, CM_K7_Req_SteamPurchase, SM_K7_Req_SteamPurchase, CM_K7_Req_MovieAdReward);
RECORD_TABLES(SM_K7_Req_MovieAdReward, CM_K7_Req_MovieAdBuff, SM_K7_Req_MovieAdBuff, CM_K7_Req_IdleRewardStep);
RECORD_TABLES(SM_K7_Req_IdleRewardStep, CM_K7_Req_AutoPremium, SM_K7_Req_AutoPremium);

}
