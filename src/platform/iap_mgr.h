// Buying what costs real money. The store keeps a purchase open until the service says that the hero has it.
#pragma once
#include "app/singleton.h"
#include "services.h"
#include <set>

namespace InfozLib {
struct IAP4CashInfo;
}

namespace KVR7 {

class _IAPMgr : public Static_Singleton_GameObj<_IAPMgr>, Store::Listener {
public:
    // All that a shop needs, for rows of "IAP4CashInfo" and "IAP4GhemInfo". The goods and the thanks come by themselves.
    static void Buy(const IAP4CashInfo&);
    static std::string PriceText(const IAP4CashInfo&); // the store's; without a store the row's own

    void SetIAPInfo(const IAP4CashInfo&);
    void BuyProductID(const std::string& productId); // nothing happens unless the store has it
    bool IsInitialized();                            // and copies the store's prices into the rows
    void SendConfirmPendingPurchase(const std::string& transactionID);
    void RestorePurchases();

    const IAP4CashInfo *m_pIAP4CashInfo = nullptr, *m_pIAP4GhemInfo = nullptr; // last asked for
    bool m_bIsCash = true;

    void Start() override;
    void DoMsg(const BasePacket*) override;

private:
    void InitializePurchasing();
    Routine TestMain();
    Routine TellIfItWaits(std::string szOrderId);
    void OnInitializeFailed(const std::string& szReason) override { DebugEx::Log(szReason); }
    void ProcessPurchase(const Store::Purchase&) override;
    void OnPurchaseFailed(const std::string& szProductId, const std::string& szReason) override;
    void OnInitialized(Store& store) override { m_StoreController = &store; }

    Store* m_StoreController = nullptr;
    std::map<std::string, Store::Purchase> m_dicSaveProductz; // reported and not yet confirmed, by their order
    std::set<std::string> m_szUnansweredz;                    // orders
};

// The second store. No shop starts a purchase there; a build for it closes its purchases there.
class OnestoreIapMgr : public Component, Store::Listener {
public:
    static std::string ProductId(int32_t n);
    static std::vector<std::string> ProductIds();
    void connectService();
    bool isBillingSupported() const { return m_pStore; }
    void getPurchases();
    std::vector<Store::Product> getProductDetails() const;
    void buyProductInapp(const std::string& productId);
    void consume(const std::string& receipt) { Platform::Get().secondStore->Confirm(receipt); }
    void login() { Platform::Get().secondStore->Login(); }
    void destroy() { m_pStore = nullptr; }

private:
    void OnInitialized(Store& store) override { m_pStore = &store; }
    void ProcessPurchase(const Store::Purchase&) override;
    Store* m_pStore = nullptr;
};

class _OneStoreIAPMgr : public Singleton_KeepAcrossScenes<_OneStoreIAPMgr> {
public:
    Ref<OnestoreIapMgr> m_OnestoreIapMgr;
    void Button_Init() { m_OnestoreIapMgr->connectService(); }
    void Button_getPurchases() { m_OnestoreIapMgr->getPurchases(); }
    void Button_buyProductInapp() { m_OnestoreIapMgr->buyProductInapp(OnestoreIapMgr::ProductIds()[0]); }

    void Awake() override;
    void DoMsg(const BasePacket*) override;
};
}
