// What the game asks of the platform it is published on: stores, advertisements, accounts, achievements, push messages.
// Behind each stands a home form (home.cpp) until whoever publishes the game puts in another. All answer on the main
// thread.
#pragma once
#include "app/client.h"
#include "engine/scene/scene.h"
#include <optional>

namespace KVR7 {

class Store {
public:
    struct Product {
        std::string szId, szPriceString, szIsoCurrencyCode;
        float fPrice = 0;
        bool bAvailable = true;
    };
    struct Purchase {
        std::string szProductId, szOrderId, szReceipt;
    };
    struct Listener {
        virtual ~Listener() = default;
        virtual void OnInitializeFailed(const std::string& /*szReason*/) {}
        virtual void ProcessPurchase(const Purchase&) = 0; // it stays open until it is confirmed
        virtual void OnPurchaseFailed(const std::string& /*szProductId*/, const std::string& /*szReason*/) {}
        virtual void OnInitialized(Store&) {}
    };
    virtual ~Store() = default;
    virtual void Initialize(Listener&, const std::vector<std::string>& szProductIdz,
                            const std::string& szPublicKey) = 0;
    virtual std::vector<Product> Products() const = 0;
    virtual void Buy(const std::string& szProductId) = 0;
    virtual void Confirm(const std::string& szReceipt) = 0;
    virtual void RestorePurchases() = 0; // hands over again all that is open
    virtual void Login() {}              // where the store has accounts of its own
};

enum class ShowResult { Failed, Skipped, Finished };
class VideoAds {
public:
    virtual ~VideoAds() = default;
    virtual void Initialize() = 0;
    virtual bool IsReady() const = 0;
    virtual void Show(std::function<void(ShowResult)> onEnd) = 0;
};

class DisplayAds {
public:
    virtual ~DisplayAds() = default;
    virtual void SetBannerShown(bool) = 0;
    virtual void LoadInterstitial() = 0;
    virtual bool IsInterstitialLoaded() const = 0;
    virtual void ShowInterstitial(Dele_VoidCallback onClosed) = 0;
};

// Knows the player by an id. That id opens the save and names the account: it is never shown, logged or reported.
class Identity {
public:
    virtual ~Identity() = default;
    // Unless the player asked for it, one who has no account yet does not get one.
    virtual void Authenticate(bool bIsAskedFor, std::function<void(bool bSuccess)> onEnd) = 0;
    void SignOut() { SetUser({}); }
    bool IsAuthenticated() const { return !m_szUserID.empty(); }
    const std::string& UserID() const { return m_szUserID; }
    Dele_VoidCallback onStateChanged;

protected:
    void SetUser(std::string szUserID) {
        if (std::exchange(m_szUserID, szUserID) != szUserID && onStateChanged) onStateChanged();
    }

private:
    std::string m_szUserID;
};

class Social {
public:
    virtual ~Social() = default;
    virtual void ReportProgress(const std::string& szAchievement, int32_t nPercent,
                                std::function<void(bool)> onEnd) = 0;
    virtual void ReportScore(int64_t nScore, const std::string& szLeaderboard) = 0;
    virtual void ShowAchievements() = 0;
    virtual void ShowLeaderboard() = 0;
};

struct Push { // called by whoever receives them; at home nobody sends any
    Dele_VoidCallback onToken;
    std::function<void(const std::string& szFrom, const std::string& szMessageId)> onMessage;
};

void MoveFormerKeys(); // of the home accounts, from where older games kept them. Before any patch comes

struct Platform {
    explicit Platform(World&); // at home
    static Platform& Get() { return World::Current()->Own<Platform>(); }

    std::unique_ptr<Store> store, secondStore;
    std::unique_ptr<VideoAds> videos;
    std::unique_ptr<DisplayAds> displays;
    std::unique_ptr<Identity> account, guest;
    std::unique_ptr<Social> social;
    Push push;
};
}
