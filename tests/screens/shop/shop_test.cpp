// The shop, the stores and the post box, by taps.
#include "app/msg_mgr.h"
#include "bench.h"
#include "customer.h"
#include "fighter.h"
#include "records/shop_messages.h"
#include "screens/shop/gift_row.h"
#include "screens/shop/purchase_popup.h"
#include "state/data.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/shop.h"
#include "texts/common.h"
#include "texts/contents.h"
#include "texts/shop.h"

using Shop = Customer;

TEST_F(Shop, ACardIsBoughtAndTheResultShowsWhatCame) {
    auto* pOil = Infoz<ShopListInfo>(2);
    // Ten short of the price: the purse gets one price plus this rest, so the first purchase
    // succeeds and the second cannot. At a price of 100 it starts with 190 and keeps 90.
    const int64_t nLeft = pOil->nPrice - 10;
    Purse(0, pOil->nPrice + nLeft);
    const int32_t nBefore = Count(ITEMIDX::SLOT_UPGRADE);
    Open("UI_Shop_Popup");
    ExpectFlawless("UI_Shop_Popup", "shop_supplies");
    Tap("pref_Sales_ListItem01/pref_FrameWork_Button_Buy");
    ExpectFlawless("UI_Purchase_Popup", "shop_purchase");
    Confirm("UI_Purchase_Popup");
    EXPECT_EQ(Cash(), nLeft);
    EXPECT_EQ(Count(ITEMIDX::SLOT_UPGRADE), nBefore + pOil->nCnt);
    // The text names what was bought, not the new total: 5 bought on top of 20 must read 5 and not
    // 25. Some must be owned beforehand, for with nBefore at 0 both amounts are the same and no
    // text could pass.
    EXPECT_THAT(TextOf("UI_BuyResult_Popup"),
                testing::AllOf(HasSubstr(Amount(pOil->nCnt)), Not(HasSubstr(Amount(nBefore + pOil->nCnt)))));
    ExpectFlawless("UI_BuyResult_Popup", "shop_result");
    Confirm("UI_BuyResult_Popup");

    Tap("pref_Sales_ListItem01/pref_FrameWork_Button_Buy"); // too little is left: the store lies over the question
    Confirm("UI_Purchase_Popup");
    EXPECT_THAT(TextOf("UI_Cash_Popup"), HasSubstr(Lang(Say::AmberRunOutFirstBuy)));
    EXPECT_EQ(Cash(), nLeft);
    Back();
    EXPECT_TRUE(Sees("UI_Purchase_Popup"));
}

TEST_F(Shop, APotionThatIsStillLockedSaysWhenItOpens) {
    // Leaves the shop open for the picture below, so it has to be closed before the next call
    // opens it anew.
    auto broth = [&] {
        Open("UI_Shop_Popup");
        return TextOf("pref_Sales_ListItem00/pref_FrameWork_Button_Buy");
    };
    EXPECT_EQ(broth(), Lang(Say::NeedsStage, 4));
    ExpectFlawless("UI_Shop_Popup", "shop_locked");
    Back();
    Grow(4);
    EXPECT_THAT(broth(), HasSubstr(Amount(Infoz<ShopListInfo>(1)->nPrice)));
}

TEST_F(Shop, TabsHavePagesAndOwnedThingsAreMarked) {
    Grow(12);
    Open("UI_Shop_Popup");
    // Tab 1 comes last because the purchase below is made in the tab that the loop leaves open.
    for (auto [nTab, shop] :
         {std::pair(0, SHOP_TYPE::VDL_GROCERY), {2, SHOP_TYPE::VDL_GUARDIAN}, {1, SHOP_TYPE::VDL_MERCENARY}}) {
        Tap(Format("UI_Shop_Popup/btn_Tab{0}", nTab));
        // The first page is counted here; the loop then turns a page and adds its rows until the
        // arrow is no longer enabled. Pages of 5, 5 and 2 rows give 12.
        size_t nSeen = FindAll("UI_Sales_ListItem").size();
        for (; Sees("UI_Shop_Popup/trn_PageDown_Abled"); nSeen += FindAll("UI_Sales_ListItem").size())
            Tap("UI_Shop_Popup/btn_PageDown");
        std::set<int32_t> cards; // a card has all rows of a list
        // Rows with the same nShopInfoIdx share a card: indices 7, 7, 8 and 9 give 3.
        for (auto* pRow : InfozLib::Sheet<ShopListInfo>())
            if (pRow->bUse && pRow->nShopType == Int(shop)) cards.insert(pRow->nShopInfoIdx);
        EXPECT_EQ(nSeen, cards.size()) << nTab;
    }
    // The loop ended on the tab's last page; two turns lead back to the first from the third at
    // most.
    Tap("UI_Shop_Popup/btn_PageUp");
    Tap("UI_Shop_Popup/btn_PageUp");
    Tap("pref_Sales_ListItem00/pref_FrameWork_Button_Buy");
    Confirm("UI_Purchase_Popup");
    Confirm("UI_BuyResult_Popup");
    EXPECT_TRUE(Sees("pref_Sales_ListItem00/trn_Airplane_Gacha_Complete"));
    ExpectFlawless("UI_Shop_Popup", "shop_companions");
    EXPECT_FALSE(Sees("pref_Sales_ListItem00/pref_FrameWork_Button_Buy/btn_FrameWork_Button"));
}

TEST_F(Shop, TheParcelIsPromisedUntilItHasCome) {
    for (bool bIsGiven : {false, true}) {
        // The two fields are set against each other: charged money without the flag leaves the
        // promise standing, and the flag ends it though nothing was charged. A greeting that went
        // by nTotalChargeCash would be wrong in both rounds.
        my().notiFlagData->bIsFirstChargeReward = bIsGiven;
        my().pcinfo->nTotalChargeCash = bIsGiven ? 0 : 80; // a pass or glimmer brings it, too
        Open("UI_Cash_Popup");
        EXPECT_EQ(TextOf("lbl_Purchase_NPC_Text"), Lang(bIsGiven ? Say::AmberGreeting : Say::AmberGreetingFirstBuy));
        Back();
    }
}

TEST_F(Shop, EachRefusalHasItsAnswer) {
    using enum ERRCODE;
    for (auto [nCode, nText] : {std::pair(FAIL_INVENTORYFULL, Say::PackFull),
                                {SHOPBUY_FAIL_DUPLICATE, Say::BoughtAlready},
                                {FAIL, Say::PurchaseFailed}}) {
        Post<SM_K7_Req_ShopBuy>([n = nCode](auto& msg) { msg.nErrCode = n; });
        Wait();
        EXPECT_EQ(Message(), Lang(nText));
    }
    // An empty purse is answered by a store, not by a message. Row 20 leads to UI_Ghem_Popup,
    // where the card of the first test led to UI_Cash_Popup.
    Purse(0, 0);
    _MsgMgr::ReqShopBuy(20, 20, -1, false);
    Wait();
    ExpectFlawless("UI_Ghem_Popup", "store_glimmer");
    EXPECT_EQ(TextOf("pref_Store_ListItem00/lbl_Amount"), Amount(Infoz<IAP4GhemInfo>(1)->nGhem));

    Back();
    Purse(0, Infoz<ShopListInfo>(13)->nPrice); // a place at the campfire: it goes into no pack, but it is shown
    _MsgMgr::ReqShopBuy(13, 13, -1, false);
    Wait();
    EXPECT_EQ(Cash(), 0);
    ExpectFlawless("UI_BuyResult_Popup", "shop_result_place");
}

TEST_F(Shop, TheStoreGivesOnceAndItStays) {
    const int64_t nAfter = Cash() + 2 * Infoz<IAP4CashInfo>(1)->nIAPValue; // the first purchase counts twice
    Open("UI_Cash_Popup");
    ExpectFlawless("UI_Cash_Popup", "store_amber");
    Tap("UI_Cash_Popup/pref_Store_ListItem00/pref_FrameWork_Button_Buy");
    Tap("UI_Common_Popup/pref_FrameWork_Button_TypeD_Apply");
    Wait(2);
    EXPECT_EQ(Cash(), nAfter);
    EXPECT_FALSE(Sees("trn_ContextBar_DoubleCharge"));
    TakeLog();
    Restart();
    // A second delivery after the restart may take a while to show, so the balance is read twelve
    // seconds later: it must be neither lost nor raised.
    Wait(12);
    EXPECT_EQ(Cash(), nAfter);
}

TEST_F(Shop, AParcelBringsTheNext) {
    Open("UI_Limited_Item_Popup");
    ExpectFlawless("UI_Limited_Item_Popup", "shop_parcel");
    const int64_t nAmber = 2 * Infoz<IAP4CashInfo>(7)->nIAPValue;
    EXPECT_THAT(TextOf("UI_Limited_Item_Popup/Parcel"), testing::EndsWith(Format("x{0}", nAmber)))
        << "a first purchase's amber";
    const auto nBefore = Cash();
    const int32_t nOil = Count(ITEMIDX::SLOT_UPGRADE) + Infoz<ShopListInfo>(5100)->nCnt;
    Tap("UI_Limited_Item_Popup/pref_FrameWork_Button_TypeD_Buy");
    Tap("UI_Common_Popup/pref_FrameWork_Button_TypeD_Apply");
    Wait(2);
    EXPECT_EQ(Message(), Lang(Say::FirstParcelIsYours));
    // A lower bound, so more oil than row 5100 brings is no failure; the amber has to match
    // exactly.
    EXPECT_GE(Count(ITEMIDX::SLOT_UPGRADE), nOil);
    EXPECT_EQ(Cash(), nBefore + nAmber);
    EXPECT_TRUE(my().notiFlagData->bIsFirstChargeReward) << "he has bought amber";
    TakeLog();
    Open("UI_Limited_Item_Popup");
    EXPECT_EQ(TextOf("lbl_Limited_Package_Title"), Lang(Say::ForTheSecondWind));
    // The doubling is used up: this parcel shows the plain value of row 8, where the first showed
    // twice that of row 7.
    EXPECT_THAT(TextOf("UI_Limited_Item_Popup/Parcel"),
                testing::EndsWith(Format("x{0}", Infoz<IAP4CashInfo>(8)->nIAPValue)));
}

TEST_F(Fighter, ABossLeavesItsChestForSevenSeconds) {
    Strengthen();
    ASSERT_TRUE(WaitUntil([&] { return Sees("UI_Item_Get_Result"); }, 200));
    Wait(1);
    EXPECT_TRUE(Sees("UI_Item_Get_Result/UI_FrameWork_IconSlot"));
    EXPECT_THAT(Flaws("UI_Item_Get_Result"), IsEmpty());
    Picture("boss_chest");
    // With the second waited above this makes 7.2 seconds, just past the seven that the chest
    // stays.
    Wait(6.2);
    EXPECT_FALSE(Sees("UI_Item_Get_Result"));
}

struct PostBox : Customer {
    // Takes the letters a customer starts with, so that a test's own letters are the first in the
    // box. Their contents are credited, so balances must be read after this call.
    void Empty() {
        Open("UI_Gift");
        Tap("pref_FrameWork_Button_TypeD_AcceptAll");
        Message();
        Back();
    }
    // The clock moves on a second after each letter, so no two share a time of arrival.
    void Send(POST_TYPE nType, int32_t nInfoIdx, int32_t nCnt) {
        K7DAziMgr::pData()->postBox.MakePostBox(Say::Post, {Make<_EventRewardInfo>(nType, nInfoIdx, nCnt)}, 3600);
        Skip(1);
    }
    // Counts the rows on the open page, not the whole box: of seven letters the second page gives
    // 2.
    size_t Letters() { return FindAll("UI_Gift_Thumb_ListItem").size(); }
};

TEST_F(PostBox, TheWelcomeIsTakenOnce) {
    Open("UI_Gift");
    ExpectFlawless("UI_Gift", "post_box");
    const auto nLetters = Letters();
    // The number is taken before the loop because the list shrinks with every letter accepted.
    // Asking Letters() anew each time would stop after 2 of 4.
    for (size_t i = 0; i < nLetters; ++i) {
        Tap("pref_FrameWork_Button_TypeD_Accept");
        EXPECT_EQ(Message(), Lang(Say::AllStowedAway));
    }
    const auto nGhem = Ghem();
    EXPECT_GE(nGhem, 1500);
    Restart();
    Open("UI_Gift");
    EXPECT_EQ(Letters(), 0u);
    EXPECT_EQ(Ghem(), nGhem);
    ExpectFlawless("UI_Gift", "post_box_empty");
}

// It is noon, far in the west, and the clock goes back an hour.
TEST_F(PostBox, TellsWhenALetterCameByTheClockOnTheWall) {
    Empty();
    Send(POST_TYPE::CASH, -1, 100);
    // The change lies 1800 seconds ahead: the 1000 skipped next stay before it, and the 1200
    // further down go past it.
    clock.ChangeZone(Clock::Utc().seconds + 1800, -9);
    Skip(1000);
    Restart();
    Open("UI_Gift");
    // The pattern ends at the tens of the minutes, so 12:00 to 12:09 will do. After the change it
    // must still match; with the new offset the same letter would read 11:0x.
    EXPECT_THAT(TextOf("UI_Gift/lbl_Gift_Time"), HasSubstr("2023-11-14 12:0"));
    Skip(1200);
    _MsgMgr::ReqPostBox();
    Wait();
    EXPECT_THAT(TextOf("UI_Gift/lbl_Gift_Time"), HasSubstr("2023-11-14 12:0"));
}

TEST_F(PostBox, PageAndChoiceOutliveANewList) {
    Empty();
    // Different amounts tell by the balance which letter was taken. A page holds five, so 600 and
    // 700 are on the second.
    for (int n = 1; n <= 7; ++n) Send(POST_TYPE::CASH, -1, n * 100);
    const auto nCash = Cash();
    Open("UI_Gift");
    Tap("UI_Gift/btn_PageDown");
    Tap("pref_Gift_Thumb_ListItem01");
    // The new list arrives while the second row of page two is chosen. A lost page would show 5
    // letters instead of 2, and a lost choice would pay 600 instead of 700.
    _MsgMgr::ReqPostBox();
    Wait();
    EXPECT_EQ(Letters(), 2u);
    Tap("pref_FrameWork_Button_TypeD_Accept");
    Message();
    EXPECT_EQ(Cash(), nCash + 700);
    EXPECT_EQ(Letters(), 1u);
    Tap("UI_Gift/btn_PageUp");
    Tap("UI_Gift/btn_PageDown");
    Tap("pref_FrameWork_Button_TypeD_Accept");
    Message();
    EXPECT_EQ(Cash(), nCash + 1300) << "a turn of the page chooses its first letter";
    // The second page has no letter left, so the window shows the first again, with 100 to 500.
    EXPECT_EQ(Letters(), 5u);
}

TEST_F(PostBox, LettersSayHowLongTheyStay) {
    Empty();
    auto& postBox = K7DAziMgr::pData()->postBox;
    // What is left is rounded down to whole units, and Skip(1) sees to it that some time has
    // passed: 7200 seconds less a few are 1 hour, and 900 less a few are 14 minutes.
    const std::pair<int32_t, std::string> cases[] = {
        {30 * 86400, Lang(Say::DaysLeft, 29)}, {7200, Lang(Say::HoursLeft, 1)}, {900, Lang(Say::MinutesLeft, 14)}};
    for (auto& [nSeconds, szLeft] : cases) {
        postBox.MakePostBox(Say::Post, {Make<_EventRewardInfo>(POST_TYPE::CASH, -1, 5)}, nSeconds);
        Skip(1);
    }
    postBox.postBoxz()[0]->nExpireUnixTime = 0; // a letter that stays for ever
    Open("UI_Gift");
    EXPECT_THAT(TextOf("lbl_Gift_Time"), Not(HasSubstr("left")));
    Tap("pref_Gift_Thumb_ListItem01");
    EXPECT_THAT(TextOf("lbl_Gift_Time"), HasSubstr(cases[1].second));
    Tap("pref_Gift_Thumb_ListItem02");
    EXPECT_THAT(TextOf("lbl_Gift_Time"), HasSubstr(cases[2].second));
    ExpectFlawless("UI_Gift", "post_box_times");
}

TEST_F(PostBox, WhatDoesNotFitStays) {
    Empty();
    for (int i = 0; i < 150; ++i) my().AddItem(1101, 1, 1, 1, {}, false);
    // The item comes first because a freshly opened window has the first letter chosen, and Accept
    // has to meet the one that does not fit.
    Send(POST_TYPE::ITEM, 1101, 1);
    Send(POST_TYPE::GHEM, -1, 77);
    const auto nGhem = Ghem();
    Open("UI_Gift");
    Tap("pref_FrameWork_Button_TypeD_Accept");
    EXPECT_EQ(Message(), Lang(Say::PackFull));
    Tap("pref_FrameWork_Button_TypeD_AcceptAll");
    EXPECT_EQ(Message(), Lang(Say::SomeDidNotFit));
    EXPECT_EQ(Ghem(), nGhem + 77);
    // Now the item's letter is alone. Nothing can be taken, so the answer is that of a full pack
    // and no longer that of a partial success.
    Tap("pref_FrameWork_Button_TypeD_AcceptAll");
    EXPECT_EQ(Message(), Lang(Say::PackFull));
    EXPECT_EQ(Letters(), 1u);
}

TEST_F(Bench, RowsThatNoWindowPlacesWork) {
    auto& postBox = K7DAziMgr::pData()->postBox;
    postBox.MakePostBox(Say::Post, {Make<_EventRewardInfo>(POST_TYPE::CASH, -1, 5)}, 3600);
    Put<UI_Gift_ListItem>({0, 200}, {900, 112}).SetupItem(postBox.postBoxz()[0]);
    Wait();
    Tap("UI_Gift_ListItem/btn_Receive");
    EXPECT_EQ(TextOf("lbl_Receive_Text"), Lang(Say::GiftTaken));

    Put<UI_Purchase_Popup_ListItem>({0, -100}, {900, 200}).SetShopListInfo(Infoz<ShopListInfo>(2));
    EXPECT_THAT(TextOf("UI_Purchase_Popup_ListItem"), HasSubstr("x" + Amount(Infoz<ShopListInfo>(2)->nCnt)));
}
