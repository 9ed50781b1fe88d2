// The platform of a player at home. Each service does what it can do here, and says what it is.
#include "app/device.h"
#include "app/k7dazi_mgr.h"
#include "core/cipher.h"
#include "core/files.h"
#include "game_server/json.h"
#include "login_mgr.h"
#include "service/request.h"
#include "services.h"
#include "tables/packer_mgr.h"
#include "texts/account.h"
#include "texts/shop.h"
#include "ui/common_popup.h"
#include "ui/resource_mgr.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

// Asks, takes no money, and signs a receipt that the home services accept.
class HomeStore : public Store {
public:
    explicit HomeStore(STORE nStore) : m_nStore(nStore) {}

    void Initialize(Listener& listener, const std::vector<std::string>& szProductIdz, const std::string&) override {
        m_pListener = &listener;
        m_szProductIdz = szProductIdz;
        listener.OnInitialized(*this);
    }
    std::vector<Product> Products() const override {
        std::vector<Product> products;
        for (auto& szId : m_szProductIdz)
            products.push_back({szId, Lang(Say::FreeOfCharge), "XXX"}); // the code of no currency
        return products;
    }
    void Buy(const std::string& szProductId) override {
        if (!m_pListener) return;
        if (!std::ranges::count(m_szProductIdz, szProductId))
            return m_pListener->OnPurchaseFailed(szProductId, "ProductUnavailable");
        UI_Common_Popup::SetPopup(
            Say::HomeStore, Say::StoreTakesNoMoney, [=, this] { Sell(szProductId); },
            [=, this] { m_pListener->OnPurchaseFailed(szProductId, "UserCancelled"); });
    }
    void Confirm(const std::string& szReceipt) override {
        std::erase_if(m_open, [&](auto& purchase) { return purchase.szReceipt == szReceipt; });
    }
    void RestorePurchases() override {
        for (auto& purchase : std::vector(m_open)) m_pListener->ProcessPurchase(purchase);
    }

private:
    void Sell(const std::string& szProductId) {
        const std::string szReceipt = K7DAziMgr::pRequest()->MakeReceipt(m_nStore, szProductId);
        auto order = record::ParseJson(szReceipt);
        if (m_nStore != STORE::ONESTORE)
            order = record::ParseJson(TextIn(record::ParseJson(TextIn(order, "Payload")), "json"));
        m_open.push_back({szProductId, TextIn(order, "orderId"), szReceipt});
        m_pListener->ProcessPurchase(Purchase(m_open.back()));
    }
    const STORE m_nStore;
    Listener* m_pListener = nullptr;
    std::vector<std::string> m_szProductIdz;
    std::vector<Purchase> m_open; // of this run: beyond it, the save keeps their receipts
};

// A few quiet seconds in place of an advertisement.
class UI_AdPause_Popup : public UI_BasePopup<UI_AdPause_Popup> {
    BOUND(UILabel, lbl_Text, lbl_CountDown);
    SUB(UI_FrameWork_Button, m_pSkip);

public:
    std::function<void(ShowResult)> m_onEnd;

private:
    void FrameWorkInit() override {
        SetTitle(Say::AShortRest);
        m_pSkip->Set(Say::SkipRest, [this] { Hide(); });
    }
    void OnShow() override {
        CountDown(lbl_CountDown, Say::YourRewardIn, 5, [this] {
            End(ShowResult::Finished);
            Hide();
        });
    }
    void UpdateView_Main() override { SetTexts({{lbl_Text, Say::WatchTheFlameInstead}}); }
    void OnHide() override { End(ShowResult::Skipped); }
    void End(ShowResult result) {
        if (auto onEnd = std::exchange(m_onEnd, nullptr)) onEnd(result);
    }
};
WINDOW(UI_AdPause_Popup)

class HomeVideos : public VideoAds {
    void Initialize() override {
        if (!UI_AdPause_Popup::Instance()) ResourceMgr::LoadWindow<UI_AdPause_Popup>(_UIMgr::GetTransform());
    }
    bool IsReady() const override { return UI_AdPause_Popup::CheckInstance() && !UI_AdPause_Popup::CheckIsShow(); }
    void Show(std::function<void(ShowResult)> onEnd) override {
        UI_AdPause_Popup::Instance()->m_onEnd = std::move(onEnd);
        UI_AdPause_Popup::Instance()->Show();
    }
};

// A banner that nobody paid for takes no room, and an interstitial no time.
class HomeDisplays : public DisplayAds {
    void SetBannerShown(bool) override {}
    void LoadInterstitial() override { m_bLoaded = true; }
    bool IsInterstitialLoaded() const override { return m_bLoaded; }
    void ShowInterstitial(Dele_VoidCallback onClosed) override {
        m_bLoaded = false;
        onClosed();
    }
    bool m_bLoaded = false;
};

// An id that nobody can guess. It counts only once it is stored: a save under a lost one could never be opened. So it
// has a file of its own, which is written once.
class HomeIdentity : public Identity {
    void Authenticate(bool bIsAskedFor, std::function<void(bool)> onEnd) override {
        Guard("signing in", [&] {
            const auto file = KeyFile();
            const auto key = file.empty() ? std::nullopt : ReadFile(file);
            std::string szID(key ? Trim(ByteView(*key).text()) : "");
            if (szID.empty() && bIsAskedFor && !file.empty()) {
                szID = cipher::Hex(cipher::Random(20));
                WriteFile(file, ByteView(szID), Readers::Owner);
            }
            SetUser(szID);
        });
        onEnd(IsAuthenticated());
    }
    virtual std::filesystem::path KeyFile() const = 0; // empty: there can be none
};

// Both keys lie by themselves: patches may replace what is in res/, and players delete home/ when its services fail.
static std::filesystem::path DataFolder() {
    return World::Current()->Service<PackerMgr>()->GetSaveDataPath().parent_path().parent_path();
}
class HomeGuest : public HomeIdentity {
    std::filesystem::path KeyFile() const override { return DataFolder() / "guest.key"; }
};
class HomeAccount : public HomeIdentity { // its cloud saves lie with the home services
    std::filesystem::path KeyFile() const override {
        const bool bHasHome = !World::Current()->Service<ServiceSettings>()->homeFolder.empty();
        return bHasHome ? DataFolder() / "account.key" : "";
    }
};

void MoveFormerKeys() {
    const auto guest = DataFolder() / "guest.key", besideTheSave = DataFolder() / "res/guest.key";
    const auto present = ReadFile(guest), former = ReadFile(besideTheSave);
    auto opens = [](const Bytes& key) { return _LoginMgr::OpensTheSave(std::string(Trim(ByteView(key).text()))); };
    // Somebody may have brought back an old res/ with both in it. Then the save decides.
    if (former && (!present || (!opens(*present) && opens(*former)))) {
        if (present) WriteFile(DataFolder() / "guest.key.old", *present, Readers::Owner);
        WriteFile(guest, *former, Readers::Owner);
        std::filesystem::remove(besideTheSave);
    }

    // The old one stays, as several data folders may share a home.
    const std::filesystem::path home = std::string(World::Current()->Service<ServiceSettings>()->homeFolder);
    const auto account = home.empty() ? std::nullopt : ReadFile(home / "account.key");
    if (account && !ReadFile(DataFolder() / "account.key"))
        WriteFile(DataFolder() / "account.key", *account, Readers::Owner);
}

class HomeSocial : public Social { // there is none
    void ReportProgress(const std::string&, int32_t, std::function<void(bool)> onEnd) override { onEnd(false); }
    void ReportScore(int64_t, const std::string&) override {}
    void ShowAchievements() override { UI_Common_Popup::Tell(Say::NoServiceForAchievements); }
    void ShowLeaderboard() override { UI_Common_Popup::Tell(Say::NoServiceForAchievements); }
};

Platform::Platform(World&)
    : store(std::make_unique<HomeStore>(STORE::GOOGLE)), secondStore(std::make_unique<HomeStore>(STORE::ONESTORE)),
      videos(std::make_unique<HomeVideos>()), displays(std::make_unique<HomeDisplays>()),
      account(std::make_unique<HomeAccount>()), guest(std::make_unique<HomeGuest>()),
      social(std::make_unique<HomeSocial>()) {}
}
