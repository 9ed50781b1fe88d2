// Advertisements: videos that pay, and those of a second service that only show.
#pragma once
#include "app/messages/scenes.h"
#include "app/value_mgr.h"
#include "services.h"

namespace KVR7 {

class _AdMgr : public Static_Singleton_GameObj<_AdMgr> {
public:
    // All that a button needs. The reward comes as the service's answer. False: there is none to be had now, so no
    // video plays, and the player has been told why.
    static bool Watch(ENUM_AD_POSITION);

    static void StartListening(); // from the choice of a server on
    void DoMsg(const BasePacket*) override;

private:
    void MSG_Msg4Client_AD(const _Msg4Client_AD&);
};

class VideoAdsMgr : public Static_Singleton_GameObj<VideoAdsMgr> {
public:
    void ShowRewardedAd();
    static void HandleShowResult(ShowResult);
    static bool IsWorthWatching(ENUM_AD_POSITION); // tells the player if not
    void Start() override;
};

class AdMobMgr : public Singleton_KeepAcrossScenes<AdMobMgr> {
public:
    bool m_bIsBannerShow = false;
    void ShowBannerAd() { SetBanner(true); }
    void HideBannerAd() { SetBanner(false); }
    void RequestInterstitialAd() { Platform::Get().displays->LoadInterstitial(); }
    void ShowInterstitialAd(); // the first call only loads one

    // Its own rewarded video is shown only after this.
    void InitializeRewardAD() { m_bHasRewardAD = true; }
    void ShowRewardedVideo();

    void Start() override;

private:
    void SetBanner(bool bIsShown);
    bool m_bHasBanner = false, m_bHasRewardAD = false;
};
}
