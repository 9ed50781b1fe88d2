// For whoever brings the game to a new platform: scripts that try its services one by one. They run only where a scene
// carries them.
#pragma once
#include "ad_mgr.h"
#include "app/spawn_pool_mgr.h"
#include "iap_mgr.h"
#include "login_mgr.h"

namespace KVR7 {

class GpgsMgr : public Component {
public:
    void Start() override {
        Platform::Get().account->Authenticate(true, [](bool bSuccess) {
            if (bSuccess)
                DebugEx::LogWarning("Quillo Authentication successful");
            else
                Log::Info("Authentication failed");
        });
    }
};

class gMain : public Component {
public:
    void Awake() override { SpawnPoolMgr::CreateInstance(); }
    void Start() override { m_OnestoreIapMgr = &GetGameObject().Add<OnestoreIapMgr>(); }

    void Button_Init() { m_OnestoreIapMgr->connectService(); }
    void Button_getPurchases() { m_OnestoreIapMgr->getPurchases(); }
    void Button_buyProductInapp() { m_OnestoreIapMgr->buyProductInapp(OnestoreIapMgr::ProductIds()[0]); }
    static void Button_AdMob() { AdMobMgr::Instance()->ShowInterstitialAd(); }
    static void Button_Login_Google() { _LoginMgr::Instance()->Login(); }
    static void Button_Login_Guest() { _LoginMgr::Instance()->Login_Guest(); }

private:
    Ref<OnestoreIapMgr> m_OnestoreIapMgr;
};
}
