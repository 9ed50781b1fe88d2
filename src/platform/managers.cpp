#include "managers.h"
#include "achievements.h"
#include "ad_mgr.h"
#include "app/neighbours.h"
#include "app/roles.h"
#include "app/spare_scene_scripts.h"
#include "iap_mgr.h"
#include "login_mgr.h"

namespace KVR7 {

void IntroducePlatform() {
    neighbours.managers.insert(neighbours.managers.end(),
                               {_LoginMgr::Instance, _AdMgr::CreateInstance, _IAPMgr::CreateInstance,
                                AchievementMgr::CreateInstance, _AchievementMgr::CreateInstance});
    _gInit::GetLoginMgr = _LoginMgr::Instance;
    roles.StartAdvertisements = _AdMgr::StartListening;
    roles.ConfirmPurchase = [](auto& szOrderId) { _IAPMgr::Instance()->SendConfirmPendingPurchase(szOrderId); };
    roles.ConsumeOneStorePurchase = [](auto& szReceipt) {
        if (auto* pMgr = _OneStoreIAPMgr::Instance()) pMgr->m_OnestoreIapMgr->consume(szReceipt);
    };
}
}
