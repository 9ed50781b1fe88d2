// The offer to fly by itself, and the players along the top. No frame loads them.
#include "app/messages/windows.h"
#include "fighter.h"
#include "records/combat_messages.h"
#include "records/shop_messages.h"
#include "tables/shop.h"
#include "texts/common.h"
#include "texts/shop.h"

// Opens windows directly by name and checks their texts and visibility. The first test takes the
// offer through a refused cash purchase, then the ticket choice and a failure reply; the second
// runs three list layouts against one duel, then ends the mission.
TEST_F(Hero, TheOfferAsksForCashOrATicket) {
    const char* szOffer = "UI_InGame_AutoPremium_Popup";
    auto* pRow = Infoz<ShopListInfo>(13);
    // The refusal expected after the confirm tap depends on the price being above the hero's cash.
    ASSERT_GT(pRow->nPrice, my().nCash());
    Open(szOffer, {.nValue_0 = pRow->nIdx});
    EXPECT_EQ(TextOf("lbl_Common_Reset_Item_Cost"), Amount(pRow->nPrice));
    Picture("auto_premium");
    Tap("pref_FrameWork_Button_TypeC_Confirm");
    EXPECT_EQ(Message(), Lang(Say::NotEnoughAmber));
    Tap("btn_Common_Reset_Item_Item");
    EXPECT_TRUE(Sees("trn_Common_Reset_Item"));
    EXPECT_FALSE(Sees("trn_Common_Reset_Cash"));
    // The test posts the failure reply itself; it must both raise the ticket message and close the
    // offer.
    Post<SM_K7_Req_AutoPremium>([](auto& msg) { msg.nErrCode = ERRCODE::PREMIUMAUTO_FAIL_ITEM; });
    Wait();
    EXPECT_EQ(Message(), Lang(Say::TicketNeededToWalk));
    EXPECT_FALSE(Sees(szOffer));
}

TEST_F(Fighter, TheListsShowWhoIsInTheRoom) {
    GoTo(20);
    StartDuel(1);
    Wait(1);
    for (std::string szList : {"UI_UserList_Top_Cooperation", "UI_UserList_Top_PVP", "UI_UserList_Top_PVPSide"}) {
        Load(szList).Show();
        Wait();
        const auto names = FindAll(szList + "/lbl_UserInfo_ListItem_Name");
        // An assert, because names[0] and names[1] are indexed next; a failure also skips the
        // remaining lists.
        ASSERT_EQ(names.size(), 2u) << szList;
        EXPECT_EQ(*names[0]->Get<UILabel>()->text, "Anna");
        EXPECT_EQ(*names[1]->Get<UILabel>()->text, "Bert");
        EXPECT_THAT(Flaws(szList), IsEmpty());
        Picture(szList);
        Find(szList).Get<UI_Base>()->Hide();
    }
    auto& list = Load("UI_UserList_Top_PVP");
    // Shown again because the loop hid it; otherwise the final check would pass without the
    // mission-end message doing anything.
    list.Show();
    Bus().Deliver(Make<SM_K7_Msg_MissionEnd>().get());
    EXPECT_FALSE(list.m_bIsShow);
}
