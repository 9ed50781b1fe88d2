// Buying. What costs real money was paid in an app store, which gave a receipt. The receipt stays in the save until the
// hero has what it stands for: then the order is noted, so that it counts once, and the save is written before the game
// hears of it and tells the store.
#include "core/cipher.h"
#include "core/result_codes.h"
#include "game_server/game_server.h"
#include "game_server/json.h"
#include "records/hero_messages.h"
#include "records/items.h"
#include "records/shop_messages.h"
#include "request.h"
#include "shop_mgr.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/rewards.h"
#include "tables/shop.h"

namespace Link {
using namespace InfozLib;
using K7DAzi::Util::NowEpoch;

void Request::ReqShopBuy(int32_t nTheShopListIdx, int32_t nTheShopItemIdx, int32_t nThePrice, bool bTheIsOnePlusOne) {
    ItemList items;
    auto result = ShopMgr::ShopBuy(nTheShopListIdx, nTheShopItemIdx, nThePrice, bTheIsOnePlusOne, items);
    if (result == ERRCODE::SUCCESS) {
        _::OnShopBuy();
        my.Report(items);
    }
    Answer<SM_K7_Req_ShopBuy>(result, [&](auto& msg) {
        msg.nFromCMD = CM_K7_Req_ShopBuy::_CMD;
        msg.nShopListIdx = nTheShopItemIdx; // the row that was bought: the window of the result looks it up
        if (result == ERRCODE::SUCCESS) msg.itemInfoList = Make<_List_ItemBase>(items);
    });
}

// -- Receipts

namespace {

struct Store {
    STORE nStore;
    const char* path; // of the web service that knows its receipts
    Text IAP4CashInfo::*szProduct;
};
constexpr Store kStores[] = {
    {STORE::GOOGLE, "purchase/playstore", &IAP4CashInfo::szIAPKey_Google},
    {STORE::APPLE, "purchase/appstore", &IAP4CashInfo::szIAPKey_IOS},
    {STORE::ONESTORE, "purchase/onestore", &IAP4CashInfo::szIAPKey_OneStore},
};

struct Order {
    std::string id, product, purchase, proof; // the store signs the purchase's number; the order's can be anything
};

// Throws record::Error for what is no receipt.
Order ReadReceipt(STORE nStore, const Text& szReceipt) {
    auto receipt = record::ParseJson(szReceipt);
    auto proof = std::string(szReceipt);
    if (nStore != STORE::ONESTORE) { // one text in another
        proof = TextIn(record::ParseJson(TextIn(receipt, "Payload")), "json");
        receipt = record::ParseJson(proof);
    }
    Order order{TextIn(receipt, "orderId"), TextIn(receipt, "productId"), TextIn(receipt, "purchaseId"), proof};
    if (order.purchase.empty()) order.purchase = order.id;
    if (order.id.empty()) throw record::Error("a receipt without an order");
    return order;
}

template <class Row> const IAP4CashInfo* FindProduct(const Store& store, const std::string& szProduct) {
    for (auto* row : Sheet<Row>())
        if (!szProduct.empty() && row->*store.szProduct == szProduct) return row;
    return nullptr;
}
}

Text Request::MakeReceipt(STORE nStore, const Text& szProductId) const {
    auto order = cipher::Hex(cipher::Random(16));
    auto proof = record::ToJson(record::Fields{{"orderId", order},
                                               {"purchaseId", order},
                                               {"productId", std::string(szProductId)},
                                               {"purchaseToken", SignPurchase(settings.storeKey, order, szProductId)}});
    if (nStore == STORE::ONESTORE) return proof;
    return record::ToJson(record::Fields{{"Payload", record::ToJson(record::Fields{{"json", proof}})}});
}

void Request::ReqIAP(STORE nStore, const Text& szReceipt) {
    if (!blocker.Set(szReceipt, 1000)) return;
    try {
        ReadReceipt(nStore, szReceipt);
    } catch (const record::Error& e) { return evt.OnException(e); }
    auto& waiting = SaveFile().receiptz;
    if (std::ranges::none_of(waiting, [&](auto& receipt) { return receipt->szReceipt == szReceipt; })) {
        auto receipt = Make<_Receipt>();
        receipt->nStore = nStore;
        receipt->szReceipt = szReceipt;
        waiting.push_back(receipt);
        SaveDataWrite();
    }
    CheckLazyReqReceipt();
}

void Request::CheckLazyReqReceipt() {
    if (nHeroNumber() < 1) return;
    for (auto& receipt : List(SaveFile().receiptz)) {
        if (!receipt->nPilotIdx) receipt->nPilotIdx = nHeroNumber();
        if (receipt->nPilotIdx == nHeroNumber()) ReportReceipt(receipt);
    }
}

void Request::ReportReceipt(const Ptr<_Receipt>& receipt) {
    auto order = ReadReceipt(receipt->nStore, receipt->szReceipt);
    if (SaveFile().szCreditedOrderz.contains(order.purchase)) // a store that still asks has not heard that it is done
        return FinishPurchase(
            receipt, receipt->nStore == STORE::ONESTORE ? ERRCODE::IAP_FAIL_DUPLICATE_KEY : ERRCODE::SUCCESS, nullptr);
    if (!blocker.Set("order " + order.purchase, 10'000)) return; // it is on its way
    auto& store = *std::ranges::find(kStores, receipt->nStore, &Store::nStore);
    web.Get(store.path,
            {{"purchaseId", order.purchase},
             {"loginkey", std::string(my.pcinfo->szLoginKey)},
             {"receipt", order.proof},
             {"userkey", receipt->nPilotIdx}},
            [this, receipt, order, &store](const WebReply& reply) {
                blocker.Release("order " + order.purchase);
                auto* result = reply.res.Find("result");
                if (!reply.isSuccess() || !result || !result->as<bool>()) return; // asked again later
                if (receipt->nPilotIdx != nHeroNumber() || !SaveFile().receiptz.contains(receipt)) return;
                if (SaveFile().szCreditedOrderz.contains(order.purchase)) return ReportReceipt(receipt); // meanwhile
                if (!*result->as<bool>()) {
                    bool bIsSettled = TextIn(reply.res, "result_message") == "error_needconsume";
                    return FinishPurchase(receipt, bIsSettled ? ERRCODE::SUCCESS : ERRCODE::IAP_FAIL, nullptr);
                }
                auto* product = FindProduct<IAP4CashInfo>(store, order.product);
                if (!product) product = FindProduct<IAP4GhemInfo>(store, order.product);
                if (!product) // a newer game may know it
                    return Answer<SM_K7_Req_IAP>(ERRCODE::SHOPBUY_FAIL, [&](auto& msg) { msg.szOrderId = order.id; });
                AddBuyIAPItem(*product);
                SaveFile().szCreditedOrderz.push_back(order.purchase);
                FinishPurchase(receipt, ERRCODE::SUCCESS, product);
            });
}

// The store may forget the purchase only after the save has it. If it can't be written, the receipt waits on, and the
// order's number keeps it from counting again.
void Request::FinishPurchase(const Ptr<_Receipt>& receipt, ERRCODE result, const IAP4CashInfo* product) {
    if (!SaveDataWrite()) return;
    EraseIf(SaveFile().receiptz, [&](auto& r) { return r == receipt; });
    LocalSave();
    Answer<SM_K7_Req_IAP>(result, [&](auto& msg) {
        msg.szReceipt = receipt->szReceipt;
        msg.szOrderId = ReadReceipt(receipt->nStore, receipt->szReceipt).id;
        msg.nIAPInfoIdx = product ? product->nIdx : -1;
        if (dynamic_cast<const IAP4GhemInfo*>(product)) msg.nIAPSheetType = IAP_SHEET::GHEM;
    });
    SendLocalItemRefresh();
    SendLocalPilotRefresh();
    ReqVDLSaveUserData(true);
}

void Request::AddBuyIAPItem(const IAP4CashInfo& product) {
    auto& pc = *my.pcinfo;
    auto& flags = *my.notiFlagData;
    bool bIsCash = !dynamic_cast<const IAP4GhemInfo*>(&product);
    auto nIdx = bIsCash ? product.nIdx : 0; // the recommended packages are among the products for cash

    if (int64_t nCash = int64_t{product.nIAPValue} + product.nIAPValueBonus; nCash > 0) {
        if (pc.bIsFirstCashCharge()) nCash *= 2;
        my.AddCash(nCash);
        pc.nTotalChargeCash += nCash;
        ++my.mainRecord->nCashChargeCnt;
    }
    ++my.mainRecord->nIAPBuyCnt;
    if (int64_t nGhem = int64_t{product.nGhem} + product.nGhemBonus; nGhem > 0) my.AddGhem(nGhem, false);
    if (product.nMembershipMinute > 0) {
        auto nNow = NowEpoch();
        pc.nMembershipExpireEpoch = std::max(pc.nMembershipExpireEpoch, nNow) + product.nMembershipMinute * int64_t{60};
        pc.nLastMembershipSupplyEpoch = nNow;
    }
    if (ShopMgr::Offers package;
        product.nPackageIdx > 0 && ShopMgr::GetShopItemList(product.nPackageIdx, -1, package) == ERRCODE::SUCCESS)
        ShopMgr::Grant(package);

    if (nIdx == 7) flags.bIsRecommendIAPBuy = true;
    if (nIdx == 8) flags.bIsRecommendIAPBuy2 = true;
    if (nIdx >= 7 && nIdx <= 16) flags.nRecommendIAPBuyStep = nIdx - 6;
    if (RewardList rewardz; !flags.bIsFirstChargeReward && K7DAzi::Util::TryGetFirstChargeRewardz(rewardz)) {
        flags.bIsFirstChargeReward = true;
        my.AddEventRewardz(rewardz, false);
    }
}

// -- Advertisements, and a word to the store

ERRCODE Request::ReqMovieAdReward() {
    auto next = my.GetNextMovieAdReward();
    auto reward = next.infoReward ? Make<_EventRewardInfo>(ToRewardType(next.infoReward->nRewardType),
                                                           next.infoReward->nInfoIdx, next.infoReward->nCnt, 1, 1)
                                  : nullptr;
    const int64_t nGhemBefore = my.nGhem();
    auto result = !reward               ? ERRCODE::MOVIEAD_REWARD_FAIL_DAYMAX
                  : next.nRemainSec > 0 ? ERRCODE::MOVIEAD_REWARD_FAIL_COOLTIME
                                        : PayOut({reward}, [&] { my.SetMovieAdView(); });
    if (result == ERRCODE::SUCCESS && reward->nRewardType == POST_TYPE::GHEM) // companions and events add to it
        reward->nCnt = static_cast<int32_t>(my.nGhem() - nGhemBefore);
    Answer<SM_K7_Req_MovieAdReward>(result, [&](auto& msg) {
        msg.movieAdRewardStep = my.movieAdRewardStep;
        if (result == ERRCODE::SUCCESS) msg.recvReward = reward;
    });
    return result;
}

void Request::ReqMovieAdCashReward() {
    static constexpr int32_t kCash = 3;
    my.AddCash(kCash);
    my.Report();
    Answer<SM_VD_Req_MovieAdCashReward>(ERRCODE::SUCCESS, [](auto& msg) { msg.nRewardCash = kCash; });
}

// Only the wait for the next one is ours: the buff was a server's to give.
void Request::ReqMovieAdAttackBuff() {
    Send<CM_K7_Req_MovieAdBuff>([](auto& msg) { msg.nBuffType = 0; });
    my.SetMovieAdAttackBuffCoolTime();
}
void Request::ReqMovieAdGhemBuff() {
    Send<CM_K7_Req_MovieAdBuff>([](auto& msg) { msg.nBuffType = 1; });
    my.SetMovieAdGhemBuffCoolTime();
}

void Request::ReqReviewConfirm() {
    if (my.IsReviewConfirm()) return;
    my.SetReviewConfirm();
    my.AddCash(GlobalValue::nReviewRewardDia);
    my.AddGhem(GlobalValue::nReviewRewardGhem, false);
    my.Report();
}
}
