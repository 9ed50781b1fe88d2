// Signing in: with the platform's account, or as a guest. The id that comes of it is the key of the save.
#pragma once
#include "app/singleton.h"

namespace KVR7 {

class _LoginMgr : public Singleton_KeepAcrossScenes<_LoginMgr> {
public:
    // How the player came in last time. The save opens only the same way.
    static constexpr const char* kAutoCheckKey = "KVR7.Login.AutoCheck";
    static constexpr int32_t kAccount = 1, kGuest = 3;
    static int32_t StoredAutoCheck();
    static void StoreAutoCheck(int32_t nLoginCheck);

    void LoginStart_Google_Apple(bool bIsAccountLink); // to link: the cloud save popup does the rest
    void Login();
    void Login_Guest();
    static void LogOut();
    static void Test_Achievement(); // for whoever brings the game to a new platform

    static bool OpensTheSave(const std::string& szUserID);

    // Opens the save with this id, and goes on to the choice of a hero.
    static void EnterGame(const std::string& szUserID);

private:
    void OnAccountAnswer(bool bSuccess);
    static void OfferAnotherTry(Dele_VoidCallback);
    bool m_bIsAccountLink = false;
};
}
