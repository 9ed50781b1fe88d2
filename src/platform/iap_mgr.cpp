#include "iap_mgr.h"
#include "app/device.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/tests.h"
#include "core/result_codes.h"
#include "records/shop_messages.h"
#include "service/request.h"
#include "tables/shop.h"
#include "texts/account.h"
#include "texts/shop.h"
#include "ui/common_popup.h"

namespace KVR7 {

static std::vector<IAP4CashInfo*> ProductRows() {
    std::vector<IAP4CashInfo*> rows;
    for (auto* pRow : Sheet<IAP4CashInfo>()) rows.push_back(InfozMgr::Instance().Edit<IAP4CashInfo>(pRow->nIdx));
    for (auto* pRow : Sheet<IAP4GhemInfo>()) rows.push_back(InfozMgr::Instance().Edit<IAP4GhemInfo>(pRow->nIdx));
    return rows;
}

void _IAPMgr::Buy(const IAP4CashInfo& row) {
    if (!Instance()) return;
    const auto& req = *K7DAziMgr::pRequest();
    if (const auto szFolder = req.ClosedHome(); !szFolder.empty()) // what is bought now might never come
        return UI_Common_Popup::Tell(req.IsSaveFailing() ? Lang(Say::DiskTakesNothing)
                                                         : Lang(Say::CounterCannotOpen, szFolder));
    Instance()->SetIAPInfo(row);
    Instance()->BuyProductID(row.szIAPKey_Google);
}
std::string _IAPMgr::PriceText(const IAP4CashInfo& row) {
    const bool bIsKnown = Instance() && Instance()->IsInitialized() && !row.szStorePriceString.empty();
    return bIsKnown ? std::string(row.szStorePriceString) : Lang(row.nPriceStringIdx);
}

void _IAPMgr::Start() {
    Add_Dele();
    InitializePurchasing();
    StartRoutine(TestMain());
}
void _IAPMgr::InitializePurchasing() {
    if (IsInitialized()) return;
    std::vector<std::string> szIdz;
    for (auto* pRow : ProductRows()) szIdz.push_back(pRow->szIAPKey_Google);
    Platform::Get().store->Initialize(*this, szIdz, {});
    IsInitialized();
}
Routine _IAPMgr::TestMain() { // buys only where a developer has put this product into a table
    co_await Seconds(5);
    if (Alive()) BuyProductID("lanternguard.test");
}

bool _IAPMgr::IsInitialized() {
    if (!m_StoreController) return false;
    const auto rows = ProductRows();
    for (auto& product : m_StoreController->Products())
        for (auto* pRow : rows) {
            if (pRow->szIAPKey_Google != product.szId) continue;
            pRow->szStorePriceString = product.szPriceString;
            pRow->szStoreIsoCurrencyCode = product.szIsoCurrencyCode;
            pRow->fStorelocalizedPrice = product.fPrice;
        }
    return true;
}

void _IAPMgr::SetIAPInfo(const IAP4CashInfo& row) {
    m_bIsCash = !dynamic_cast<const IAP4GhemInfo*>(&row);
    (m_bIsCash ? m_pIAP4CashInfo : m_pIAP4GhemInfo) = &row;
}
void _IAPMgr::BuyProductID(const std::string& productId) {
    if (!IsInitialized()) return;
    auto isOffered = [&](auto& product) { return product.szId == productId && product.bAvailable; };
    if (std::ranges::any_of(m_StoreController->Products(), isOffered)) m_StoreController->Buy(productId);
}
void _IAPMgr::RestorePurchases() {
    if (IsInitialized()) m_StoreController->RestorePurchases();
}

void _IAPMgr::ProcessPurchase(const Store::Purchase& purchase) {
    Log::Info(Format("ProcessPurchase [{0}]", purchase.szOrderId));
    m_dicSaveProductz.emplace(purchase.szOrderId, purchase);
    if (auto* pPopup = UI_BaseAnyPopup::Find("UI_Purchase_Popup")) pPopup->Hide();
    m_szUnansweredz.insert(purchase.szOrderId);
    StartRoutine(TellIfItWaits(purchase.szOrderId));
    K7DAziMgr::pRequest()->ReqIAP_Google(purchase.szReceipt);
}
// Whatever keeps the web silent. If it is the disk, only the player can help.
Routine _IAPMgr::TellIfItWaits(std::string szOrderId) {
    co_await Seconds(3);
    if (!Alive() || !m_szUnansweredz.contains(szOrderId)) co_return;
    UI_Common_Popup::Tell(K7DAziMgr::pRequest()->IsSaveFailing() ? Say::DiskTakesNothing : Say::PurchaseWaits);
}
void _IAPMgr::OnPurchaseFailed(const std::string& szProductId, const std::string& szReason) {
    Log::Info(Format("OnPurchaseFailed [{0}] [{1}]", szProductId, szReason));
}
void _IAPMgr::SendConfirmPendingPurchase(const std::string& transactionID) {
    auto filed = m_dicSaveProductz.extract(transactionID);
    if (!filed) return DebugEx::LogWarning("ERR~~!! SendConfirmPendingPurchase [{0}]", transactionID);
    m_StoreController->Confirm(filed.mapped().szReceipt);
}
void _IAPMgr::DoMsg(const BasePacket* pThePacket) {
    auto* p = As<SM_K7_Req_IAP>(pThePacket);
    if (!p) return;
    m_szUnansweredz.erase(p->szOrderId);
    if (p->nErrCode == ERRCODE::IAP_FAIL) UI_Common_Popup::Tell(Say::NothingWasCharged);
}

// -- The second store

std::string OnestoreIapMgr::ProductId(int32_t n) { return Format("lanternguard.{0:D3}", n); }
std::vector<std::string> OnestoreIapMgr::ProductIds() {
    std::vector<std::string> szIdz;
    for (int32_t n : {1, 2, 3, 4, 5, 6, 7, 8, 9, 101, 102, 103, 104, 105, 106}) szIdz.push_back(ProductId(n));
    return szIdz;
}
void OnestoreIapMgr::connectService() {
    Platform::Get().secondStore->Initialize(*this, ProductIds(), StoredSettings().GetString("OneStore.PublicKey"));
}
void OnestoreIapMgr::getPurchases() {
    if (m_pStore) m_pStore->RestorePurchases();
}
std::vector<Store::Product> OnestoreIapMgr::getProductDetails() const {
    return m_pStore ? m_pStore->Products() : std::vector<Store::Product>();
}
void OnestoreIapMgr::buyProductInapp(const std::string& productId) {
    if (m_pStore) m_pStore->Buy(productId);
}
void OnestoreIapMgr::ProcessPurchase(const Store::Purchase& purchase) {
    K7DAziMgr::pRequest()->ReqIAP_OneStore(purchase.szReceipt);
}

void _OneStoreIAPMgr::Awake() { // whoever made it may have a purchase to close at once
    Singleton_KeepAcrossScenes::Awake();
    Add_Dele();
    m_OnestoreIapMgr = &GetGameObject().Add<OnestoreIapMgr>();
}
void _OneStoreIAPMgr::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_Test_OneStore_IAP>(pThePacket)) {
        DebugEx::LogWarning("Log _Msg4Client_Test_OneStore_IAP [{0}]", p->szOneStoreIAPKey);
        m_OnestoreIapMgr->buyProductInapp(p->szOneStoreIAPKey);
    }
    if (As<_Msg4Client_Test_OneStore_Init>(pThePacket)) m_OnestoreIapMgr->connectService();
}
}
