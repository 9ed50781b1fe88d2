#include "login_mgr.h"
#include "achievements.h"
#include "app/device.h"
#include "app/k7dazi_mgr.h"
#include "app/msg_mgr.h"
#include "app/value_mgr.h"
#include "core/result_codes.h"
#include "engine/platform/log.h"
#include "service/request.h"
#include "services.h"
#include "tables/packer_mgr.h"
#include "texts/account.h"
#include "ui/common_popup.h"

namespace KVR7 {

int32_t _LoginMgr::StoredAutoCheck() { return StoredSettings().GetInt(kAutoCheckKey); }
void _LoginMgr::StoreAutoCheck(int32_t nLoginCheck) {
    _gValueMgr::Instance()->m_nLoginCheck = nLoginCheck;
    StoredSettings().SetInt(kAutoCheckKey, nLoginCheck);
    StoredSettings().Save();
}

void _LoginMgr::LoginStart_Google_Apple(bool bIsAccountLink) {
    m_bIsAccountLink = bIsAccountLink;
    Login();
}
void _LoginMgr::Login() {
    Platform::Get().account->Authenticate(m_bIsAccountLink, [this](bool bSuccess) { OnAccountAnswer(bSuccess); });
}
void _LoginMgr::LogOut() { Platform::Get().account->SignOut(); }
void _LoginMgr::Test_Achievement() { AchievementMgr::SetAchievement("lanternguard.test", 100); }

void _LoginMgr::OnAccountAnswer(bool bSuccess) {
    auto& account = *Platform::Get().account;
    auto& values = *_gValueMgr::Instance();
    if (!bSuccess && !account.IsAuthenticated()) {
        if (m_bIsAccountLink) return UI_Common_Popup::Tell(Say::SignInDidNotWork);
        if (StoredAutoCheck() != kAccount) return Login_Guest();
        // No guest can open this player's save. Whoever has lost the account for good begins anew.
        return UI_Common_Popup::Choose(Say::GameStaysClosed, {Say::TryAgain, [this] { Login(); }},
                                       {Say::BeginAnew, [this] { Login_Guest(); }});
    }
    values.m_bIsLoginGoogle = true;
    if (m_bIsAccountLink) {
        values.m_szID4AccountLink = account.UserID();
        return Post<_Msg4Client_Login_Account_Link>([](auto& msg) { msg.m_nLoginCheck = kAccount; });
    }
    StoreAutoCheck(kAccount);
    EnterGame(account.UserID());
}

bool _LoginMgr::OpensTheSave(const std::string& szUserID) {
    try {
        const auto image = World::Current()->Service<PackerMgr>()->GetSaveData();
        return image && !SaveCipher(*World::Current()->Service<ServiceSettings>(), szUserID).Decipher(*image).empty();
    } catch (const std::exception&) { return false; }
}

void _LoginMgr::Login_Guest() {
    _gValueMgr::Instance()->m_nLoginType = ENUM_LOGIN_TYPE::GUEST;
    Platform::Get().guest->Authenticate(true, [this](bool bSuccess) {
        if (!bSuccess) return OfferAnotherTry([this] { Login_Guest(); });
        auto enter = [] {
            StoreAutoCheck(kGuest);
            EnterGame(Platform::Get().guest->UserID());
        };
        if (OpensTheSave(Platform::Get().guest->UserID())) return enter();
        // A link that was cut off has left the save under the account's key.
        Platform::Get().account->Authenticate(false, [this, enter](bool bIsThere) {
            auto& account = *Platform::Get().account;
            if (!bIsThere || !OpensTheSave(account.UserID())) {
                account.SignOut();
                return enter();
            }
            _gValueMgr::Instance()->m_nLoginType = ENUM_LOGIN_TYPE::GOOGLE;
            m_bIsAccountLink = false;
            OnAccountAnswer(true);
        });
    });
}

void _LoginMgr::OfferAnotherTry(Dele_VoidCallback again) {
    UI_Common_Popup::SetPopup(UI_Common_Popup::kUsualTitle, Say::SignInDidNotWork, {}, std::move(again));
}

void _LoginMgr::EnterGame(const std::string& szUserID) {
    Ptr<_VDL_SaveFileData> pHeroes;
    bool bIsRefused = false;
    if (!Guard("reading the save", [&] {
            const auto image = World::Current()->Service<PackerMgr>()->GetSaveData();
            bIsRefused = _MsgMgr::ReqVDLSaveDataLoad(szUserID, image, pHeroes) != ERRCODE::SUCCESS;
        }))
        return OfferAnotherTry([=] { EnterGame(szUserID); });
    const bool bAskCloud = pHeroes && pHeroes->saveSlotz.empty();
    auto goOn = [bAskCloud] { // after the notice, which the cloud's offer would replace
        if (auto& me = *_MsgMgr::Instance(); bAskCloud)
            K7DAziMgr::pRequest()->ReqVDLLoadUserDataFromServer(me.m_szAppName, me.m_szChannelName, me.m_szUserID,
                                                                true);
    };
    if (bIsRefused)
        UI_Common_Popup::SetPopup(UI_Common_Popup::kUsualTitle, Say::SavedGameCouldNotOpen, {}, goOn);
    else if (K7DAziMgr::pRequest()->IsCopyLost())
        UI_Common_Popup::SetPopup(UI_Common_Popup::kUsualTitle, Say::CopyPutAside, {}, goOn);
    else
        goOn();
    if (!pHeroes) return;
    _gValueMgr::Instance()->m_bServerSelectView = true;
    Post<_Msg4Client_UI_Character_Select>([&](auto& msg) {
        msg.bIsHaveData = true;
        msg.m_VDL_SaveFileData = pHeroes;
    });
}
}
