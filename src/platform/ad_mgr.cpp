/*
 * Shows ads and hands out what a watched video earns. A button calls Watch, which notes the
 * position in _gValueMgr and posts a message; _AdMgr receives it and lets the right manager show
 * the ad. When the video ends, HandleShowResult reads the position again and sends the request
 * that belongs to it. StartListening has to run first, since it creates both the listener and
 * VideoAdsMgr.
 */
#include "ad_mgr.h"
#include "app/device.h"
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "core/clock.h"
#include "service/request.h"
#include "state/user_data.h"
#include "texts/account.h"
#include "texts/shop.h"
#include "ui/common_popup.h"

namespace KVR7 {

bool _AdMgr::Watch(ENUM_AD_POSITION nPosition) {
    if (!VideoAdsMgr::IsWorthWatching(nPosition)) return false;
    // Has to be set before the message goes out, which carries only the command and not the
    // position.
    _gValueMgr::Instance()->m_CurrentAdPos = nPosition;
    Post<_Msg4Client_AD>([](auto& msg) { msg.nAdCmd = ENUM_AD_CMD::VIDEO_ADS_REWARDEDVIDEO; });
    return true;
}

void _AdMgr::StartListening() {
    // Taking it off the list before adding it keeps a second visit from making each message count
    // twice.
    CreateInstance()->Del_Dele(); // the scene may come a second time
    Instance()->Add_Dele();
    VideoAdsMgr::CreateInstance();
}
void _AdMgr::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_AD>(pThePacket)) MSG_Msg4Client_AD(*p);
}
void _AdMgr::MSG_Msg4Client_AD(const _Msg4Client_AD& msg) {
    if (!VideoAdsMgr::Instance()) return DebugEx::LogWarning("There is no VideoAdsMgr");
    switch (msg.nAdCmd) {
    case ENUM_AD_CMD::ADMOB_INTERSTITIAL: return AdMobMgr::Instance()->ShowInterstitialAd();
    case ENUM_AD_CMD::ADMOB_REWARDEDVIDEO: return AdMobMgr::Instance()->ShowRewardedVideo();
    case ENUM_AD_CMD::ADMOB_BANNER_AD: return AdMobMgr::Instance()->ShowBannerAd();
    case ENUM_AD_CMD::MINTEGRAL_REWARDEDVIDEO: return;
    case ENUM_AD_CMD::VIDEO_ADS_REWARDEDVIDEO: return VideoAdsMgr::Instance()->ShowRewardedAd();
    default: DebugEx::LogWarning("log 없네 pTheMsg.nAdCmd [{0}]", Int(msg.nAdCmd));
    }
}

// -- Videos

void VideoAdsMgr::Start() { Platform::Get().videos->Initialize(); }

// Only the common button has a wait and a limit. It also tells the player why not: with 125
// seconds left, the popup gets 2 and 5.
bool VideoAdsMgr::IsWorthWatching(ENUM_AD_POSITION nPosition) {
    if (nPosition != ENUM_AD_POSITION::AD_COMMON_BUTTON) return true;
    const auto next = K7DAziMgr::pUserData()->GetNextMovieAdReward();
    if (!next.infoReward)
        UI_Common_Popup::Refuse(Say::AllForToday);
    else if (next.nRemainSec > 0)
        UI_Common_Popup::Refuse(Lang(Say::NextRewardReadyIn, next.nRemainSec / 60, next.nRemainSec % 60));
    // No reward row means that none is left today, so both conditions are needed.
    return next.infoReward && next.nRemainSec <= 0;
}
void VideoAdsMgr::ShowRewardedAd() {
    auto& videos = *Platform::Get().videos;
    // Asked again here, because the message can also come from elsewhere than Watch.
    if (videos.IsReady() && IsWorthWatching(_gValueMgr::Instance()->m_CurrentAdPos)) videos.Show(HandleShowResult);
}
void VideoAdsMgr::HandleShowResult(ShowResult result) {
    // Failed and Skipped leave before the switch, so only a video seen to its end is rewarded.
    if (result == ShowResult::Failed) return UI_Common_Popup::Tell(Say::NothingToWatch);
    if (result == ShowResult::Skipped) return Log::Info("The ad was skipped before reaching the end.");
    // Read when the video is over, not when it began, so the position must not change in between.
    switch (const auto nPosition = _gValueMgr::Instance()->m_CurrentAdPos) {
    case ENUM_AD_POSITION::AD_NO_REWARD: return DebugEx::LogWarning("The ad was shown. AD_NO_REWARD");
    case ENUM_AD_POSITION::AD_CASH: return K7DAziMgr::pRequest()->ReqMovieAdCashReward();
    case ENUM_AD_POSITION::AD_COMMON_BUTTON: return _MsgMgr::ReqMovieAdReward();
    case ENUM_AD_POSITION::AD_BUFF_ATTACK: return _MsgMgr::ReqMovieAdAttackBuff();
    case ENUM_AD_POSITION::AD_BUFF_GHEM: return _MsgMgr::ReqMovieAdGhemBuff();
    case ENUM_AD_POSITION::AD_TOWN_DONATION: return _MsgMgr::ReqGloryBallonDonation(1, true);
    default: DebugEx::LogWarning("Log gValueMgr.m_CurrentAdPos [{0}]", Int(nPosition));
    }
}

// -- The second service

void AdMobMgr::Start() {
    m_bHasBanner = true;
    HideBannerAd();
}
void AdMobMgr::SetBanner(bool bIsShown) {
    // Until Start has set m_bHasBanner, calls to show or hide do nothing.
    if (!m_bHasBanner) return;
    DebugEx::Log(bIsShown ? "Log ShowBannerAd" : "Log HideBannerAd");
    Platform::Get().displays->SetBannerShown(m_bIsBannerShow = bIsShown);
}
void AdMobMgr::ShowInterstitialAd() {
    auto& displays = *Platform::Get().displays;
    // If none is loaded, this call only asks for one, and nothing is shown this time.
    if (!displays.IsInterstitialLoaded()) return RequestInterstitialAd();
    displays.ShowInterstitial([&displays] {
        Log::Info("HandleOnInterstitialAdClosed event received.");
        // Loads the next one as soon as this one is closed, so that it can be ready for the next
        // call.
        displays.LoadInterstitial();
    });
}
void AdMobMgr::ShowRewardedVideo() {
    auto& videos = *Platform::Get().videos;
    if (!m_bHasRewardAD || !videos.IsReady()) return;
    videos.Show([](ShowResult result) {
        if (result != ShowResult::Finished) return;
        // Stored in steps of 100,000 ticks: a count of 250,000 is kept as 2.
        StoredSettings().SetInt("shopAD", int32_t(Global::GetTickCount() / 100'000));
        StoredSettings().Save();
    });
}
}
