/*
 * Checks the event board with the game's own news, which depends on weekday and progress, and with
 * events as a server would send them. Tests of the second kind collect events with Add and hand
 * them over with Publish, which opens the board and then fills it. Both share the list of the
 * fixture, so events pile up until a test clears it and publishes again. The answers to sign-in
 * and exchange requests are given directly, to see which message a failure brings. The last test
 * runs a small web server of its own to follow a picture from download to screen.
 */
#include "app/messages/contents.h"
#include "engine/drawing/font.h"
#include "player.h"
#include "records/event_messages.h"
#include "screens/contents/event_board.h"
#include "service/http.h"
#include "state/data.h"
#include "tables/shop.h"
#include "texts/common.h"
#include "texts/contents.h"
#include "texts/shop.h"
#include <thread>

// Builds events and puts them on the board. The list stays with the fixture, so a test can still
// change an event between Add and Publish.
class EventBoard : public Hero {
protected:
    // Makes an event of the wanted type that is running, with dates from 2019 to 2099 around the
    // test's clock. Index and order come from the list's size before the event joins it: the first
    // gets 100 and 100, the second 101 and 99. Tests count on the slots following the order of the
    // Add calls.
    template <class T = _EventInfoBase> Ptr<T> Add(EVENT_SCHEDULE_TYPE nType, int32_t nManualKey = -1) {
        auto pEvent = Make<T>();
        auto& common = *(pEvent->commonInfo = Make<_EventCommonInfo>());
        common.eventSchedule = Make<_EventSchedule>();
        common.eventSchedule->StartDT = Calendar(2019, 1, 1);
        common.eventSchedule->EndDT = Calendar(2099, 1, 1);
        common.nEventIdx = 100 + std::ssize(events);
        common.nOrder = 100 - int32_t(events.size());
        common.nEventState = EVENT_SCHEDULE_STATE::RUN;
        common.nEventType = nType;
        common.nManualKey = nManualKey;
        common.nTargetNationCode = -1;
        common.nTitleStringIdx = Say::PresentFromLanternguard;
        // The part after the equals sign is the picture's name. It is appended to szMainImgURL's
        // base address, so the last test serves it under the path /Event_Harvest.
        common.szBannerImgURL = common.szMainImgURL = "ENG=Event_Harvest";
        events.push_back(pEvent);
        return pEvent;
    }
    // The list is updated before the answer is given, because that answer carries no events here
    // and only makes the board look at the list again. A key other than -1 chooses the event to
    // open at.
    void Publish(int32_t nManualKey = -1) { // they come while the board is open
        UI_Event::SetPopup(nManualKey);
        Wait(0.5);
        K7DAziMgr::pData()->eventlistdata.Update(events);
        req().Answer<SM_K7_Req_EventList>(ERRCODE::SUCCESS);
        Wait();
    }
    // Slots count from 0 and are padded to two digits, so slot 2 is ListItem02.
    bool IsChosen(int nSlot) { return Sees(Format("pref_Event_Thumb_ListItem{0:D2}/trn_Event_Thumb_Select", nSlot)); }
    EventListData::Eventz events;
};

TEST_F(EventBoard, HasNewsOnAWeekdayAndWithoutTheWeb) {
    for (bool bHasWeb : {true, false}) {
        bOnline = bHasWeb;
        Restart();
        Open("UI_Event");
        Wait(1);
        EXPECT_EQ(TextOf("UI_Event_Context_Picture/lbl_Title"), Lang(Say::NewsFromTheRoad));
        if (bHasWeb) ExpectFlawless("UI_Event", "event_board");
        Tap("UI_Event/btn_Event_Show_CheckBox");
        // Compares the box with the saved setting instead of expecting a fixed state, so it holds
        // whichever way the tap turned it.
        EXPECT_EQ(my().IsEventPopupDailyClose(), Sees("trn_Event_Show_CheckBox"));
        Tap("UI_Event/pref_FrameWork_Button_TypeD_End");
        EXPECT_FALSE(Sees("UI_Event"));
    }
}

TEST_F(EventBoard, KnowsHowManyLanternsBurn) {
    // Covers the borders of the count: none at stage 11, one from stage 12, and no more than eight
    // by stage alone. The ninth lantern needs the flag for the walked road.
    for (auto [nStage, bIsRoadWalked, szNews] : {std::tuple(11, false, Lang(Say::NineLanternsAreOut)),
                                                 {12, false, Lang(Say::SomeLanternsBurn, 1)},
                                                 {100, false, Lang(Say::SomeLanternsBurn, 8)},
                                                 {100, true, Lang(Say::NineLanternsBurn)}}) {
        my().pcinfo->nBattleStage = nStage;
        my().notiFlagData->bIsRoadWalked = bIsRoadWalked;
        Open("UI_Event");
        Wait(1);
        EXPECT_THAT(TextOf("UI_Event_Context_Picture/lbl_Text"), testing::StartsWith(szNews));
        ExpectFlawless("UI_Event", "event_board_late");
        // Closed in each round, so that the next Open has to build the news from the changed stage
        // and flag.
        Tap("UI_Event/btn_Close");
    }
}

TEST_F(EventBoard, LeadsThroughTheWeekend) {
    Open("UI_Event");
    Tap("UI_Event/btn_Close");
    // 60 days are eight weeks and four days, so the clock started on a Tuesday. The board was
    // opened once before the jump, and must not keep that day's news.
    Skip(60 * 86400); // a Saturday
    Open("UI_Event");
    Wait(1);
    EXPECT_THAT(TextOf("UI_Event_Context_Picture"), HasSubstr(WithoutMarkup(Lang(Say::MoreGlimmerBy, 50))));
    ExpectFlawless("UI_Event", "event_board_weekend");
    Tap("UI_Event/pref_FrameWork_Button_TypeD_Next");
    EXPECT_EQ(TextOf("UI_Event_Context_Picture/lbl_Title"), Lang(Say::NewsFromTheRoad));
    EXPECT_TRUE(Sees("trn_Event_Button_End") && !Sees("trn_Event_Button_Next"));
}

TEST_F(EventBoard, OpensAtAKeyAndEndsAtTheSeventh) {
    // Nine events for a board of seven slots; only the third carries the key, so it must be slot 2
    // that opens.
    for (int i = 0; i < 9; ++i) Add(EVENT_SCHEDULE_TYPE::PATCH_NOTE, i == 2 ? 3010034 : -1);
    Publish(3010034);
    EXPECT_TRUE(IsChosen(2));
    Tap("pref_Event_Thumb_ListItem05");
    Tap("UI_Event/pref_FrameWork_Button_TypeD_Next");
    // Next leads from slot 5 to slot 6, the last one, although two more events were published.
    EXPECT_TRUE(IsChosen(6) && !IsChosen(2));
    EXPECT_FALSE(Sees("trn_Event_Button_Next"));

    events.clear();
    // An empty list is an answer too: the board must drop the old events and say that there are
    // none.
    Publish();
    EXPECT_TRUE(Sees("lbl_NoEvents") && Sees("trn_Event_Button_End"));
    EXPECT_FALSE(Sees("UI_Event_Context_Picture") || Sees("UI_Event_Context_TypeB") || Sees("UI_Event_Thumb_ListItem"));
}

TEST_F(EventBoard, ShowsDaysToSignForAndThingsToSwap) {
    auto pAttend = Add<_EventAttend>(EVENT_SCHEDULE_TYPE::ATTEND);
    // Fourteen days with steps from 0, gems on even steps and items on odd ones, in amounts from
    // 10 to 140.
    for (int32_t i = 0; i < 14; ++i) {
        auto pReward = Make<_EventAttendReward>();
        pReward->nStep = i;
        pReward->nRewardType = i % 2 ? POST_TYPE::ITEM : POST_TYPE::GHEM;
        pReward->nInfoIdx = 17002;
        pReward->nCnt = 10 * (i + 1);
        pAttend->attendRewardz.push_back(pReward);
    }
    pAttend->attendRewardz.push_back(nullptr); // that a server left out
    pAttend->attendStep = Make<_EventAttendStep>();
    // Steps 0 to 2 are signed for, which makes three received marks and slot 3 the one of today.
    // The last date must differ from today's, or today would count as done.
    pAttend->attendStep->nStep = 2;
    pAttend->attendStep->nLastYYMMDD = Data::GetNowAttendYYMMDD() - 1;
    auto pExchange = Add<_EventExchange>(EVENT_SCHEDULE_TYPE::EXCHANGE);
    pExchange->nNeedInfoIdx = 17009;
    // Six swaps, of which the page shows four.
    for (int32_t i = 0; i < 6; ++i) {
        auto pReward = Make<_EventExchangeReward>();
        pReward->nRewardIdx = i;
        pReward->nNeedCnt = 5 + i;
        pReward->nInfoIdx = 17001 + i % 2;
        pExchange->rewardz.push_back(pReward);
    }
    pExchange->rewardz.push_back(nullptr);
    Publish();
    EXPECT_EQ(FindAll("trn_Event_Attendance_ListItem_Receive").size(), 3u);
    EXPECT_TRUE(Sees("pref_Event_Attendance_ListItem03/trn_Event_Attendance_ListItem_Today"));
    ExpectFlawless("UI_Event", "event_attendance");
    req().Answer<SM_K7_Req_AttendEventReward>(ERRCODE::FAIL_INVENTORYFULL);
    Wait();
    EXPECT_EQ(Message(), Lang(Say::PackFull));

    Tap("UI_Event/pref_FrameWork_Button_TypeD_Next");
    EXPECT_EQ(FindAll("UI_Event_Exchange_ListItem").size(), 4u);
    EXPECT_FALSE(Sees("UI_Event_Context_TypeC"));
    ExpectFlawless("UI_Event", "event_exchange");
    // A lack of material has a sentence of its own; the general failure has another.
    for (auto [nCode, nText] : {std::pair{ERRCODE::EVENT_EXCHANGE_FAIL_COST, Say::TooLittleToSwap},
                                {ERRCODE::FAIL, Say::NothingForYouThere}}) {
        req().Answer<SM_K7_Req_ExchangeEventReward>(nCode);
        Wait();
        EXPECT_EQ(Message(), Lang(nText));
    }
}

TEST_F(EventBoard, AnOfferHasItsPriceAndAWebPictureThatNeverComesStaysHidden) {
    // A reference into the shared table, not a copy. The change would reach later tests, so it is
    // undone at the end.
    auto& offer = *Infoz<After_ShopListInfoz>(5100)->_data.begin()->value; // the tables sell no list in the store
    offer.nIAPIdx = 7;
    Add<_EventShop>(EVENT_SCHEDULE_TYPE::SHOP)->nShopInfoIdx = 5100;
    // Nothing is expected to listen on port 1 of this machine, so the picture never arrives and
    // its place must stay hidden.
    Add<_EventSale>(EVENT_SCHEDULE_TYPE::SALE)->commonInfo->szImgBaseUrl = "http://127.0.0.1:1/";
    Publish();
    EXPECT_TRUE(Sees("lbl_Cash_Price") && Sees("pref_FrameWork_Button_TypeC"));
    ExpectFlawless("UI_Event", "event_offer");
    Tap("UI_Event/pref_FrameWork_Button_TypeD_Next");
    EXPECT_FALSE(Sees("txr_Event_Context") || Sees("lbl_Cash_Price") || Sees("pref_FrameWork_Button_TypeC"));
    offer.nIAPIdx = -1;
}

TEST_F(EventBoard, FetchesAPictureFromTheWeb) {
    httplib::Server web;
    web.Get("/Event_Harvest", [](auto&, auto& reply) { reply.set_content(WritePng(Image(16, 9)), "image/png"); });
    // Bound before the thread starts, because the event's address needs the port number. The
    // system picks a free one, so parallel runs do not collide.
    const int nPort = web.bind_to_any_port("127.0.0.1");
    std::jthread serving([&] { web.listen_after_bind(); });
    Add(EVENT_SCHEDULE_TYPE::PATCH_NOTE)->commonInfo->szImgBaseUrl = Format("http://127.0.0.1:{0}/", nPort);
    Publish();
    EXPECT_TRUE(WaitUntil([this] {
        // The download takes real time, which the game's clock does not give it, so each look
        // pauses for the server thread.
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        return Sees("txr_Event_Context") && Sees("txr_Event_Thumb_Icon");
    }));
    // Has to come before the end of the scope: the jthread joins there, and would wait forever for
    // a server that still listens. The check above is an EXPECT so that this line is reached even
    // when it fails.
    web.stop();
}
