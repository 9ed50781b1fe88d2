/*
 * Tests purchases and ad pauses in a running client, through the popups that a player taps. Buy()
 * drives one purchase from question to answer and returns what it added, so that a test can
 * compare plain amounts. Where something is to go wrong from the start, the test alters the game's
 * folder between Quit() and Begin().
 */
#include "core/files.h"
#include "platform/ad_mgr.h"
#include "platform/iap_mgr.h"
#include "player.h"
#include "tables/shop.h"
#include "texts/account.h"
#include "texts/shop.h"

class AtHome : public Hero {
protected:
    // Reads the balance before and after, so a purchase that is cancelled or still waiting gives
    // 0. The first wait lets the question open, as there is nothing to tap before.
    int64_t Buy(const char* szAnswer) { // the amber that it brings
        const auto nBefore = K7DAziMgr::GetMyCash();
        _IAPMgr::Buy(*Infoz<IAP4CashInfo>(1));
        Wait(1.1);
        EXPECT_THAT(TextOf("UI_Common_Popup"), HasSubstr(Lang(Say::StoreTakesNoMoney)));
        Tap(Format("UI_Common_Popup/pref_FrameWork_Button_TypeD_{0}", szAnswer));
        Wait(0.5);
        return K7DAziMgr::GetMyCash() - nBefore;
    }
};

TEST_F(AtHome, TheStoreAsksAndSellsForNothing) {
    EXPECT_EQ(_IAPMgr::PriceText(*Infoz<IAP4GhemInfo>(1)), Lang(Say::FreeOfCharge));
    EXPECT_EQ(Buy("Cancel"), 0);
    // 160 is twice the usual 80. The cancelled attempt before it has not used up the doubling.
    EXPECT_EQ(Buy("Apply"), 160) << "the first counts twice";
    EXPECT_EQ(Message(), Lang(Say::ThankYouAllYours));
    EXPECT_EQ(Buy("Apply"), 80);
    EXPECT_THAT(TakeLog(), ElementsAre(HasSubstr("SM_K7_Req_IAP"), HasSubstr("SM_K7_Req_IAP"))) << "both confirmed";

    const auto nCash = K7DAziMgr::GetMyCash();
    Restart();
    // Time enough for a purchase to turn up again; as both were confirmed, the balance has to stay
    // as it was.
    Wait(6);
    EXPECT_EQ(Message(), "") << "nothing is offered unasked";
    EXPECT_EQ(K7DAziMgr::GetMyCash(), nCash);
}

TEST_F(AtHome, ABuyerHearsThatHisPurchaseWaits) {
    Quit();
    WriteFile(folder / "service.json", R"({"homeContent": "nowhere"})"); // so the services at home don't start
    Begin();
    EXPECT_EQ(Buy("Apply"), 0);
    Wait(4);
    ExpectFlawless("UI_Common_Popup", "purchase_waits");
    EXPECT_EQ(Message(), Lang(Say::PurchaseWaits));

    const auto next = client->packs.GetSaveDataPath() += ".new";
    // A directory cannot be opened for writing as a file. It stays empty, so the plain remove()
    // below is enough to clear the way.
    std::filesystem::create_directory(next); // where the save is written: as if the disk were full
    req().SaveDataWrite();
    Wait();
    Message();
    EXPECT_EQ(Buy("Apply"), 0);
    Wait(4);
    EXPECT_EQ(Message(), Lang(Say::DiskTakesNothing)) << "nothing comes by itself now";
    std::filesystem::remove(next);
    Quit();
    std::filesystem::remove(folder / "service.json");
    Begin();
    // Nothing is bought after this start: the purchase left over from before arrives by itself,
    // now that services and disk work again.
    ASSERT_TRUE(WaitUntil([&] { return Sees("UI_Common_Popup"); }, 30));
    EXPECT_EQ(Message(), Lang(Say::ThankYouAllYours));
    TakeLog();
}

TEST_F(AtHome, ABuyerHearsWhereTheGameMayNotWrite) {
    Quit();
    // The folder has to go first, because a file cannot take the name of a directory that is still
    // there.
    std::filesystem::remove_all(folder / "home");
    WriteFile(folder / "home", "in the way of the services' folder");
    Begin();
    _IAPMgr::Buy(*Infoz<IAP4CashInfo>(1));
    Wait();
    EXPECT_EQ(Message(), Lang(Say::CounterCannotOpen, (folder / "home").string())) << "and sells nothing";
    TakeLog();
}

TEST_F(AtHome, APausePaysOnlyToItsEndAndIsNotOfferedInVain) {
    const auto nGhem = K7DAziMgr::GetMyGhem();
    ASSERT_TRUE(_AdMgr::Watch(ENUM_AD_POSITION::AD_COMMON_BUTTON));
    Wait(1);
    ExpectFlawless("UI_AdPause_Popup", "ad_pause");
    Tap("UI_AdPause_Popup/pref_Skip");
    // Waits past the time at which a full pause would have paid, so a late reward would show. The
    // skipped pause doesn't block the next one either.
    Wait(6);
    EXPECT_EQ(K7DAziMgr::GetMyGhem(), nGhem);

    ASSERT_TRUE(_AdMgr::Watch(ENUM_AD_POSITION::AD_COMMON_BUTTON));
    Wait(6);
    EXPECT_EQ(K7DAziMgr::GetMyGhem(), nGhem + 3000);

    EXPECT_FALSE(_AdMgr::Watch(ENUM_AD_POSITION::AD_COMMON_BUTTON));
    Wait();
    EXPECT_FALSE(Sees("UI_AdPause_Popup/lbl_Text"));
    // The countdown is already running, so the second number is a pattern: 50 to 59 will do.
    EXPECT_THAT(Message(), testing::ContainsRegex(Lang(Say::NextRewardReadyIn, 4, "5[0-9]")));
}
