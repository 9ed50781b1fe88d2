/*
 * Puts the hero, Ada and Bo into the town square and plays its screens against faked server
 * messages. SetUp opens the screen, waits for its enter request and answers with the channels, the
 * pilots and their positions; every InTown test starts from there. Done and Fail hand over an
 * answer with its result code, while Pilot, Stall and Side build what goes into it. The tests then
 * tap the interface or the scene itself and look at texts, requests and the airplanes in the
 * world. The two Hero tests at the end and the one on the lobby portrait do without the town.
 */
#include "app/messages/older_town.h"
#include "app/value_mgr.h"
#include "lobby.h"
#include "records/battle_results.h"
#include "records/chat.h"
#include "records/equipment.h"
#include "records/events.h"
#include "records/item_messages.h"
#include "records/older/friends.h"
#include "records/older/profile_messages.h"
#include "screens/older/town/mover.h"
#include "screens/older/town/town_player.h"
#include "screens/older/town/town_view.h"
#include "state/util.h"
#include "tables/global_value.h"
#include "texts/account.h"
#include "texts/common.h"
#include "texts/contents.h"
#include "texts/gear.h"
#include "texts/tips.h"
#include "texts/town.h"
#include "ui/widgets/item_slots.h"

namespace {

// In the town with Ada, who keeps a stall, and Bo. The hero stands between them.
class InTown : public InLobby {
protected:
    static constexpr int64_t kMe = 7, kAda = 8, kBo = 9;
    static constexpr int32_t kMedal = 17001;

    void SetUp() override {
        InLobby::SetUp();
        // Set before the screen opens, so that the messages naming pilot 7 are about the hero from
        // the start.
        my().pcinfo->nPilotIdx = kMe;
        // The town puts up a sky of its own, so the old one has to be remembered before the screen
        // opens. The closing test checks that it comes back.
        pSkyBefore = Stage::Of(world()).sky;
        OpenScreen("UI_AirField");
        ASSERT_TRUE(WaitUntil([this] { return Sent<CM_K7_Req_TownEnter>(); }, 5));
        // Twelve channels are more than the selection list shows at once, which the channel test
        // needs. Their load rises from 8 to 96.
        Done<SM_K7_Req_TownList>([](auto& msg) {
            for (int32_t n = 1; n <= 12; ++n) {
                msg.townInfoz.push_back(Make<_TownInfo>());
                msg.townInfoz.back()->nTownNum = n;
                msg.townInfoz.back()->nFullRatio = 8 * n;
            }
        });
        Arrive();
        WaitForFrame();
        Done<SM_K7_Msg_TownPosSync>([](auto& msg) {
            // A town position is ten times the world's z: Bo's 120 puts him at z 12 and Ada's -110
            // puts her at -11. The hero stands between them at 0.
            for (auto [nPilotIdx, x] : {std::pair{kMe, 0}, {kAda, -110}, {kBo, 120}}) {
                msg.listTownPosz.push_back(Make<_TownPosWithPilotIdx>());
                msg.listTownPosz.back()->nPilotIdx = nPilotIdx;
                msg.listTownPosz.back()->pos = Make<_TownPos>(x, 0);
            }
        });
        Wait(2.5);
    }
    // Answers the enter request. Without the wait the pilots are still on their way in, which the
    // first test uses to clear the square at that moment.
    void Arrive(bool bWait = true) {
        auto msg = Make<SM_K7_Req_TownEnter>();
        msg->nErrCode = ERRCODE::SUCCESS;
        msg->nTownIdx = 2;
        // The null and the second Bo are there on purpose: the square must skip the one and not
        // create the other twice, so three players remain.
        msg->listTownPC = {Pilot(kMe), Pilot(kAda, "[b]Bargains"), nullptr, Pilot(kBo), Pilot(kBo)};
        OlderWire::Receive(msg);
        if (bWait) Wait(0.2);
    }

    // The result code is set before fill runs, so fill could still replace it.
    template <class M> void Done(auto fill) {
        Answer<M>([&](auto& msg) {
            msg.nErrCode = ERRCODE::SUCCESS;
            fill(msg);
        });
    }
    template <class M> void Fail() {
        Answer<M>([](auto& msg) { msg.nErrCode = ERRCODE::FAIL; });
    }
    static Ptr<_TownPCInfo> Pilot(int64_t nPilotIdx, const char* szShopName = "") {
        auto p = Make<_TownPCInfo>();
        p->szShopName = szShopName;
        p->szShopMarkItemType = "00-00-00";
        p->nShopMarkItemGrade = 3;
        // Starts from the hero's own record, so that fields not set below are filled. The
        // comparison with kAda yields nation 0 for her and 1 for the others, which puts her on the
        // other side.
        auto& pilot = *(p->pcinfo = Make<_PCSimpleInfo>(*my().pcinfo));
        pilot.nPilotIdx = nPilotIdx;
        pilot.nLevel = int32_t(nPilotIdx) * 3;
        pilot.nNationCode = nPilotIdx != kAda;
        pilot.szNickName = nPilotIdx == kMe ? "Wren" : nPilotIdx == kAda ? "[b]Ada" : "Bo";
        // Copying the pilot copies just the pointer to the equipment. Without a copy of its own,
        // Ada's gun and medal would end up on the hero too.
        pilot.dicEquipped = Make<_EquippedItem>(*pilot.dicEquipped);
        if (nPilotIdx != kAda) return p;
        pilot.dicEquipped->dicEquippedItem[ITEM_EQUIPPOS::WEAPON_GUN] = ItemData::Create(1101, 1).itemInfo;
        auto& medal = *(pilot.dicEquipped->medalItem = Make<_MedalItemInfo>());
        medal.nInfoIdx = kMedal;
        medal.nState = ITEM_STATE::OK;
        return p;
    }
    // The numbers can be traced back to owner and slot. For Ada's slot 3 the stall is 108, the
    // item 83 and the price 1503. Slot 7 is always marked as sold.
    static Ptr<_UserShopInfo> Stall(int64_t nOwner, std::initializer_list<int32_t> slots) {
        auto p = Make<_UserShopInfo>();
        p->nShopUID = 100 + nOwner;
        p->nPilotIdx = nOwner;
        p->szShopName = "[b]Bargains";
        for (int32_t nSlot : slots) {
            auto& goods = *(p->sellItemz[nOwner * 10 + nSlot] = Make<_UserShopItem>());
            goods.itemInfo = ItemData::Create(1101, 1).itemInfo;
            goods.itemInfo->nDBIdx = nOwner * 10 + nSlot;
            goods.nSlotIdx = nSlot;
            goods.nSellCnt = 1;
            goods.nPrice = 1500 + nSlot;
            goods.nState = nSlot == 7 ? ITEM_STATE::SELL : ITEM_STATE::OK;
        }
        return p;
    }
    // Nation 0 has given 125,000 in total and nation 1 has given 1,025,000. Donors are numbered
    // from 101, and their gifts fall with the rank: 60,000, 30,000, 20,000 and so on.
    static Ptr<_GloryBallonDonateData> Side(int32_t nNation, int32_t nDonors) {
        auto p = Make<_GloryBallonDonateData>();
        p->nTotalDonation = 125'000 + nNation * 900'000;
        for (int32_t n = 1; n <= nDonors; ++n) {
            p->listDonateRankz.push_back(Make<_GloryBallonDonateRank>());
            auto& donor = *p->listDonateRankz.back();
            donor.nPilotIdx = 100 + n;
            donor.szNickName = Format("Donor {0}", n);
            donor.nNationCode = nNation;
            donor.nRank = n;
            donor.nDonate = 60'000 / n;
        }
        return p;
    }

    static World& world() { return *World::Current(); }
    // The airplanes are roots of the world and not children of the screen, so they are looked for
    // there.
    std::vector<UI_AirField_Player*> Players() {
        std::vector<UI_AirField_Player*> all;
        for (auto* pRoot : world().Roots())
            if (auto* p = pRoot->GetGameObject().Get<UI_AirField_Player>()) all.push_back(p);
        return all;
    }
    // The pilot must be in the square, since the result of the search is used without a check.
    UI_AirField_Player& PlayerOf(int64_t nPilotIdx) {
        const auto all = Players();
        return **std::ranges::find(all, nPilotIdx, &UI_AirField_Player::GetPilotIdx);
    }
    vec3 PlaceOf(int64_t nPilotIdx) { return PlayerOf(nPilotIdx).GetModelPosition()->Position(); }
    UI_AirField_Base_RTT& View() { return *world().Find<UI_AirField_Base_RTT>(); }
    GameObject* Part(const char* szName) { return &View().GetTransform().Find(szName)->GetGameObject(); }
    Camera& camera() { return *View().GetPlayerCamera(); }
    // The viewport runs from 0 to 1, and multiplying by the screen size makes pixels of it. Press
    // and release need a frame between them to be seen as two events.
    void TapScene(vec3 at) {
        const vec2 pixel = vec2(camera().WorldToViewport(at)) * world().screen;
        client->engine.input.Press(pixel);
        Frame();
        client->engine.input.Release(pixel);
        WaitForFrame();
    }
    void Press(std::string_view path) {
        Tap(path);
        WaitForFrame();
    }
    void DragToStall(std::string_view path) {
        const vec3 to = Find("pref_AirField_Sales_Popup_ListItem0").transform.Position();
        // The distance is measured in world units, while Drag wants those of the interface, hence
        // the division by its scale.
        Drag(path, (to - Find(path).transform.Position()) / _UIMgr::GetTransform()->Scale());
        WaitForFrame();
    }
    // As gives null for a packet of another type, so the packets that convert are the ones
    // counted.
    template <class M> auto Count(const std::vector<Ptr<BasePacket>>& all) {
        return std::ranges::count_if(all, [](auto& p) { return As<M>(p.get()); });
    }

    MaterialPtr pSkyBefore;
};

// -- The square

TEST_F(InTown, KeepsOneAirplaneAndOnePlateForEachPilot) {
    EXPECT_EQ(Players().size(), 3u);
    EXPECT_EQ(FindAll("lbl_AirField_PlayerName").size(), 3u);
    EXPECT_EQ(TextOf("lbl_AirField_Name"), Lang(Say::TownSquare) + " 2");
    EXPECT_THAT(TextOf("trn_PlayerName"), HasSubstr("[b]Ada"));
    EXPECT_LE(Count<_Msg4Client_UI_AirField_GloryBallon_Info>(heard), 1) << "the view announces itself once";
    Done<SM_K7_Msg_GloryBalloonState>([](auto& m) {
        // The goal is a million: 125,000 is 12.5 % of it, and the Allies' two million are twice
        // the goal but stop at 100 %.
        m.nAxisTotalDonation = 125'000;
        m.nAlliTotalDonation = 2'000'000;
    });
    EXPECT_EQ(TextOf("UI_AirField/btn_AirField_GloryBallon"), "12.5 % | 100 %");
    ExpectFlawless("UI_AirField", "town");
    // The goal is a global that outlives the test, so the old value is kept and put back below.
    // With a goal of 0 the share must read 0.0 and not come from a division by zero.
    const int32_t nMax = std::exchange(GlobalValue::nGloryBalloon_TotalGhemMax, 0);
    Done<SM_K7_Msg_GloryBalloonState>([](auto& msg) { msg.nAxisTotalDonation = 5; });
    EXPECT_EQ(TextOf("UI_AirField/btn_AirField_GloryBallon"), "0.0 % | 0.0 %") << "without a goal";
    GlobalValue::nGloryBalloon_TotalGhemMax = nMax;

    // A failed change must not let anyone in, even if its list names a pilot.
    Answer<SM_K7_Msg_TownUserChange>([](auto& msg) {
        msg.nErrCode = ERRCODE::FAIL;
        msg.listTownEnterPC = {Pilot(10)};
    });
    EXPECT_EQ(Players().size(), 3u);
    Done<SM_K7_Msg_TownUserChange>([](auto& m) {
        // Pilot 99 was never here, and his leaving must be ignored. Ada comes back without a shop
        // name, which takes away her stall's button.
        m.listTownExitPC = {kBo, 99};
        m.listTownChangePC = {Pilot(kAda)};
    });
    EXPECT_EQ(Players().size(), 2u);
    EXPECT_EQ(FindAll("lbl_AirField_PlayerName").size(), 2u);
    EXPECT_FALSE(Sees("btn_AirField_UserShop"));

    Arrive(false);
    Frame(); // those who are still on their way belong to the old channel too
    Post<_Msg4Client_TownChange_Clear>();
    Wait(0.5);
    EXPECT_THAT(Players(), IsEmpty());
    EXPECT_FALSE(Sees("lbl_AirField_PlayerName"));
}

TEST_F(InTown, ATapOnTheGroundOrTheMapMovesTheHeroAndTheCameraFollows) {
    // The point lies at z 18 on the ground of the square, where the height is 110. The hero must
    // end up there, while the camera may lag behind him a little.
    TapScene({-6, 110, 18});
    EXPECT_TRUE(Part("Trn_MovePointer")->Active());
    Wait(8);
    EXPECT_LT(glm::distance(PlaceOf(kMe), vec3(-6, 110, 18)), 0.3f);
    EXPECT_NEAR(camera().GetTransform().Position().z, 18, 1.3);
    EXPECT_FALSE(Part("Trn_MovePointer")->Active());
    EXPECT_EQ(PlaceOf(kBo), vec3(0, 110, 12));

    Tap("btn_AirField_Minimap");
    Wait(2);
    EXPECT_LT(glm::distance(PlaceOf(kMe), vec3(0, 110, 0)), 1) << "the map's middle is the square's";
    EXPECT_LT(glm::distance(Find("txr_Minimap_PlaneIcon").transform.Position(),
                            Find("txr_AirField_Minimap").transform.Position()),
              0.01f);

    // By the scale of a tenth 2500 would lie at z 250, but the camera stops at its limit of 100.
    Post<_Msg4Client_UI_AirField_OnPress>([](auto& msg) { msg.nX = 2500; });
    Wait(25);
    EXPECT_NEAR(camera().GetTransform().Position().z, 100, 0.1);
}

TEST_F(InTown, EveryKindOfLegArrivesWithinItsLimit) {
    auto& bo = PlayerOf(kBo);
    // Each entry holds a moving type, the longest step allowed in one frame and the goal. A limit
    // of 0 means that the step is not checked. The first goal lies far away so that the airplane
    // has room to reach its full step.
    for (auto [nType, fLimit, x, y] :
         {std::tuple{0, 2.f, 6000, 0}, {1, 1.5f, 0, 0}, {2, 1.f, 900, 50}, {3, 0.f, 0, 0}, {3, 0.f, 10, -900}}) {
        SCOPED_TRACE(nType);
        bo.m_nMovingType = nType;
        Answer<SM_K7_Req_TownMove>([x = x, y = y](auto& msg) {
            msg.nPilotIdx = kBo;
            msg.pos = Make<_TownPos>(x, y);
        });
        float fLongest = 0;
        // The bound of 1000 frames turns a leg that never arrives into a failed check instead of
        // an endless loop.
        for (int i = 0; i < 1000 && bo.CheckMoving(); ++i) {
            const vec3 from = PlaceOf(kBo);
            Frame();
            fLongest = std::max(fLongest, glm::distance(from, PlaceOf(kBo)));
        }
        EXPECT_LT(glm::distance(PlaceOf(kBo), Town::ConvertToGamePos(x, y)), 0.01f);
        // The longest step has to come close to the limit as well as stay under it, so an airplane
        // that is too slow fails too.
        if (fLimit > 0) { EXPECT_NEAR(fLongest, fLimit, 0.02); }
    }
    Answer<SM_K7_Req_TownMove>([](auto& msg) {
        msg.nPilotIdx = kMe;
        msg.pos = Make<_TownPos>(50, 50);
    });
    EXPECT_FALSE(PlayerOf(kMe).CheckMoving()) << "the hero follows taps only";
}

TEST_F(InTown, InMoveModeTapsGoThroughPlayers) {
    Tap("btn_AirField_MoveMode");
    // A player's position is at his base, so the tap aims two units higher to hit the airplane.
    // The same kind of tap opens the popup once move mode is off again.
    TapScene(PlaceOf(kBo) + kUp * 2.f);
    EXPECT_FALSE(Sees("UI_AirField_UserInfomation_Popup"));
    EXPECT_TRUE(Last<_Msg4Client_UI_AirField_OnPress>());
    Tap("btn_AirField_MoveMode");
    TapScene(PlaceOf(kAda) + kUp * 2.f);
    EXPECT_TRUE(Sees("UI_AirField_UserInfomation_Popup"));
}

TEST_F(InTown, ABubbleShowsTheLastFiveLinesForAHundredFrames) {
    for (int n = 1; n <= 7; ++n)
        Done<SM_K7_Req_Chat>([&](auto& msg) {
            msg.pcinfo = Make<_MicroPCInfo>();
            msg.pcinfo->nPilotIdx = kBo;
            msg.pcinfo->szNickName = "Bo";
            msg.nChatType = CHAT_TYPE::NORMAL;
            msg.szChat = Format("[b]{0}", n);
        });
    // Seven lines came in, and the oldest two have made room.
    EXPECT_EQ(TextOf("trn_Speech"), "[b]3\n[b]4\n[b]5\n[b]6\n[b]7");
    for (int i = 0; i < 94; ++i) Frame();
    // Every line has an age of its own. After 94 more frames the sixth is gone, while the seventh,
    // which came last, still stands.
    EXPECT_EQ(TextOf("trn_Speech"), "[b]7");
    Wait();
    EXPECT_FALSE(Sees("trn_Speech"));
}

TEST_F(InTown, ClosingLeavesNothingBehindAndStopsNobodyElse) {
    constexpr auto forever = []() -> Routine {
        for (;;) co_await NextFrame();
    };
    // This routine belongs to nobody in the town. If closing the square stopped all routines
    // instead of its own, the last check would fail.
    const Task other = world().routines.Start(nullptr, forever());
    EXPECT_NE(Stage::Of(world()).sky, pSkyBefore);
    Press("UI_AirField/btn_Close");
    EXPECT_THAT(Players(), IsEmpty());
    EXPECT_FALSE(world().Find<UI_AirField_Base_RTT>(true));
    EXPECT_EQ(Stage::Of(world()).sky, pSkyBefore);
    EXPECT_TRUE(world().routines.Running(other));
}

TEST_F(InTown, TheSquareComesBackWhenWhatCoveredItCloses) {
    // The message names a view other than the town's, which sends the square and its players to
    // sleep. Going back to the lobby wakes them.
    Post<_Msg4Client_RTT_SetActive>([](auto& msg) {
        msg.bIsEnable = false;
        msg.szRTTName = "Another";
    });
    auto& view = View();
    Wait();
    EXPECT_FALSE(view.Working() || PlayerOf(kBo).Working());
    Post<_Msg4Client_Move_Lobby>();
    Wait();
    EXPECT_TRUE(view.Working() && PlayerOf(kBo).Working());

    Press("UI_AirField/pref_FrameWork_Tip");
    EXPECT_THAT(TextOf("UI_Tip_Popup"), HasSubstr(Lang(Say::AboutTownSquare)));
}

TEST_F(InTown, TheCameraJumpsToTheHeroOnlyWhenHeFirstComes) {
    // At 2500 the camera is at its limit of 100 right away, so it jumped. At -400 it is still
    // beyond 60 just afterwards, so this time it travels, and after a wait it is near -40.
    for (int16_t x : {2500, -400}) {
        Done<SM_K7_Msg_TownUserChange>([&](auto& msg) {
            msg.listTownEnterPC = {Pilot(kMe)};
            msg.listTownEnterPC[0]->pos = Make<_TownPos>(x, 0);
        });
        EXPECT_GT(camera().GetTransform().Position().z, x > 0 ? 99.9 : 60);
    }
    Wait(15);
    EXPECT_NEAR(camera().GetTransform().Position().z, -40, 1.1);
}

TEST_F(InTown, TheTwelfthChannelCanBeChosenAndTheSpinnerGoes) {
    Press("btn_AirField_Channel");
    Picture("town_channels");
    // Row 01 is the second channel, where the hero already is.
    Tap("pref_AirField_Select_ListItem01/btn_FrameWork_Button");
    EXPECT_EQ(Message(), Lang(Say::OnThatSquareAlready));
    // The list is scrolled to its end in several pulls, with a pause after each so that it can
    // settle.
    for (int i = 0; i < 4; ++i) {
        Drag("UI_AirField_Channel_Select_popup", {0, 220});
        Wait(1);
    }
    // After scrolling, the number in a row's name need not fit its channel, so channel 12 is found
    // by its text. The loop ends as soon as the request has gone out.
    for (int i = 0; i < 10 && !Sent<CM_K7_Req_TownChange>(); ++i)
        if (auto szRow = Format("pref_AirField_Select_ListItem0{0}", i);
            Sees(szRow) && TextOf(szRow).starts_with(Lang(Say::TownSquare) + " 12"))
            Tap(szRow + "/btn_FrameWork_Button");
    ASSERT_TRUE(Sent<CM_K7_Req_TownChange>());
    EXPECT_EQ(Sent<CM_K7_Req_TownChange>()->nTownIdx, 12);
    // The players of the old channel go with the request, before any answer has come.
    EXPECT_THAT(Players(), IsEmpty());
    EXPECT_TRUE(Sees("UI_Loading_Spinner"));
    Answer<SM_K7_Req_TownChange>([](auto& msg) { msg.nErrCode = ERRCODE::TOWNCHANGE_FAIL; });
    EXPECT_FALSE(Sees("UI_Loading_Spinner"));
    EXPECT_EQ(Message(), Lang(Say::SquareNotReached));

    Press("btn_AirField_Channel");
    Tap("pref_AirField_Select_ListItem00/btn_FrameWork_Button");
    EXPECT_TRUE(Sees("UI_Loading_Spinner"));
    Wait(11);
    EXPECT_FALSE(Sees("UI_Loading_Spinner")) << "also without an answer";
}

// -- Stalls

TEST_F(InTown, AnItemIsPricedAndTheOwnStallOpened) {
    // Gives the item in the first slot under the path. It compares by identity, which tells
    // whether this very item is still listed in the pack.
    auto shown = [this](const char* path) {
        return Find(path).GetInChildren<UI_FrameWork_MyItemSlot>()[0]->p_ItemInfo;
    };
    Press("btn_AirField_Sales");
    Picture("town_own_stall_empty");
    // The first item is worn by the hero. Neither choosing it and tapping a stall slot nor
    // dragging it there may put it up for sale.
    Tap("pref_FrameWork_MyItemSlot00");
    Tap("pref_AirField_Sales_Popup_ListItem3");
    EXPECT_EQ(Message(), Lang(Say::TakeOffBeforeSelling)) << "the hero wears that";
    DragToStall("pref_FrameWork_MyItemSlot00");
    EXPECT_EQ(Message(), Lang(Say::TakeOffBeforeSelling));
    Tap("btn_PageDown");
    Tap("btn_PageDown");
    const auto pItem = shown("pref_FrameWork_MyItemSlot02");
    ASSERT_FALSE(pItem->isEquipped());
    // A stack of 20 is needed so that 5 of it can be offered further down.
    pItem->nCnt = 20;
    Tap("pref_FrameWork_MyItemSlot02");
    Press("pref_AirField_Sales_Popup_ListItem3");
    // Eight nines are more than the highest price, so the field shows 9,999,999.
    Type("trn_Sales_Price_Input", "99999999");
    EXPECT_EQ(TextOf("lbl_Sales_Price_Value"), "9,999,999");
    Type("trn_Sales_Price_Input", "1234");
    Type("trn_Sales_Count_Input", "5");
    ExpectFlawless("UI_AirField_Sales_Display_Popup", "town_price");
    Tap("pref_FrameWork_Button_TypeD_Register");
    // What lies on the stall leaves the pack's list, so another item or none is in that slot now.
    EXPECT_NE(shown("pref_FrameWork_MyItemSlot02"), pItem);

    Press("pref_AirField_Sales_Popup_ListItem3");
    // The field shows the price with a comma. A 5 typed at its end has to make 12345 of 1,234, so
    // the comma must not get in the way of reading it.
    TapAt("trn_Sales_Price_Input");
    client->engine.input.Type("5");
    Wait(); // behind "1,234"
    Tap("pref_FrameWork_Button_TypeD_Register");
    ExpectFlawless("UI_AirField_Sales_Popup", "town_own_stall");
    Tap("UI_AirField_Sales_Popup/pref_FrameWork_Button_TypeD_Confirm");
    auto* pRequest = Sent<CM_K7_Req_UserShopRegist>();
    ASSERT_TRUE(pRequest);
    EXPECT_EQ(pRequest->szShopName, Lang(Say::OddsAndEnds));
    ASSERT_EQ(pRequest->listItemRegistz.size(), 1u);
    auto& goods = *pRequest->listItemRegistz[0];
    EXPECT_EQ(std::tuple(goods.nItemDBIdx, goods.nSlotIdx, goods.nPrice, goods.nSellCnt),
              std::tuple(pItem->nDBIdx, 3, 12345, 5));
    EXPECT_EQ(pItem->nCnt, 20) << "the pack keeps its own count";
    Fail<SM_K7_Req_UserShopRegist>();
    EXPECT_EQ(Message(), Lang(Say::StallNotOpened));

    // A refused stall keeps its goods: the item is still in slot 3, and taking it off puts it back
    // into the pack's list.
    Press("btn_AirField_Sales");
    Tap("btn_PageDown");
    Tap("btn_PageDown");
    Press("pref_AirField_Sales_Popup_ListItem3");
    Tap("pref_FrameWork_Button_TypeD_Unregister");
    EXPECT_EQ(shown("pref_FrameWork_MyItemSlot02"), pItem);
    DragToStall("pref_FrameWork_MyItemSlot02");
    EXPECT_TRUE(Sees("UI_AirField_Sales_Display_Popup"));
    // Ada's stall comes first and must not disturb the open price popup. The hero's own stall
    // follows.
    for (int64_t nOwner : {kAda, kMe}) {
        Done<SM_K7_Req_UserShopView>([&](auto& msg) { msg.userShopInfo = Stall(nOwner, {1}); });
        EXPECT_EQ(Sees("UI_AirField_Sales_Display_Popup"), nOwner != kMe) << "the own stall does not list the item";
    }
}

TEST_F(InTown, WhatHasLeftThePackIsSoldAndTheStallCanBeClosed) {
    // Owner 7000 gives the goods the numbers 70002 and 70004, which match nothing in the hero's
    // pack. That is how they come to count as sold.
    Done<SM_K7_Req_UserShopRegist>([](auto& msg) { msg.userShopInfo = Stall(7000, {2, 4}); });
    EXPECT_TRUE(K7DAziMgr::CheckUserShopOpen());
    Press("btn_AirField_Sales");
    EXPECT_FALSE(Sees("txr_SoldOut_Mark"));
    // The comparison with the pack happens when the items are refreshed, so no mark may be seen
    // before this message.
    Post<SM_K7_Msg_ItemRefresh>();
    Wait();
    EXPECT_TRUE(Sees("pref_AirField_Sales_Popup_ListItem2/txr_SoldOut_Mark"));
    Press("pref_AirField_Sales_Popup_ListItem4");
    Tap("UI_AirField_Sales_Display_Popup/pref_FrameWork_Button_TypeD_Cancel");
    EXPECT_EQ(TextOf("pref_AirField_Sales_Popup_ListItem4"), "-") << "a tap frees a sold slot";
    Tap("pref_FrameWork_Button_TypeD_SalesStop");
    EXPECT_TRUE(Sent<CM_K7_Req_UserShopClose>());
    // The stall counts as closed as soon as the request is sent, without waiting for an answer,
    // and its slots are empty when the popup opens again.
    EXPECT_FALSE(K7DAziMgr::CheckUserShopOpen());
    Press("btn_AirField_Sales");
    EXPECT_EQ(TextOf("pref_AirField_Sales_Popup_ListItem2"), "-");
}

TEST_F(InTown, AVisitorBuysOnlyFromTheStallThatHeSees) {
    constexpr auto kBuy = "UI_AirField_UserShop_Popup/pref_FrameWork_Button_TypeD_Confirm";
    auto view = [this](auto pStall) { Done<SM_K7_Req_UserShopView>([&](auto& msg) { msg.userShopInfo = pStall; }); };
    // Stall data may arrive that the player did not ask for. It must not open a popup in front of
    // him.
    view(Stall(kAda, {0}));
    EXPECT_FALSE(Sees("UI_AirField_UserShop_Popup")) << "nobody has asked for it";
    Tap("btn_AirField_UserShop");
    EXPECT_EQ(Sent<CM_K7_Req_UserShopView>()->nPilotIdx, kAda);
    view(Stall(kAda, {0, 3, 7}));
    Tap("pref_AirField_UserShop_ListItem03");
    ExpectFlawless("UI_AirField_UserShop_Popup", "town_stall");
    EXPECT_EQ(TextOf("lbl_UserShop_Name"), "[b]Bargains");
    Tap(kBuy);
    auto& buy = *Sent<CM_K7_Req_UserShopBuy>();
    // The request must carry the numbers of the chosen item: stall 100 + 8, item 8 * 10 + 3 and
    // price 1500 + 3.
    EXPECT_EQ(std::tuple(buy.nShopUID, buy.nPilotIdx, buy.nBuyItemDBIdx, buy.nPrice), std::tuple(108, kAda, 83, 1503));
    Fail<SM_K7_Req_UserShopBuy>();
    EXPECT_EQ(Message(), Lang(Say::PurchaseFailed));

    // Bo's stall takes the place of Ada's in the open popup. The choice made before must be
    // dropped even though Bo also has goods in slot 3, so the tap sends no second purchase.
    view(Stall(kBo, {3}));
    Tap(kBuy);
    EXPECT_EQ(Count<CM_K7_Req_UserShopBuy>(sent), 1);
    // A change that still names a shop leaves the popup open. It closes with a message when the
    // owner leaves the square.
    Done<SM_K7_Msg_TownUserChange>([](auto& msg) { msg.listTownChangePC = {Pilot(kBo, "Open still")}; });
    EXPECT_TRUE(Sees("UI_AirField_UserShop_Popup"));
    Done<SM_K7_Msg_TownUserChange>([](auto& msg) { msg.listTownExitPC = {kBo}; });
    EXPECT_EQ(Message(), Lang(Say::StallHasClosed));
    EXPECT_FALSE(Sees("UI_AirField_UserShop_Popup"));
}

// -- Other players

TEST_F(InTown, ATappedPlayerLeadsToHisProfile) {
    Post<_Msg4Client_UI_AirField_User_ListItem>([](auto& msg) {
        // The null entry must be skipped when the rows are made.
        msg.lstTownPCInfo = {Pilot(kAda, "Bargains"), nullptr, Pilot(kBo)};
    });
    TapScene(PlaceOf(kBo) + kUp * 2.f);
    EXPECT_EQ(TextOf("Chosen/lbl_Pilot_Name"), "Bo");
    Tap("pref_AirField_User_ListItem00");
    ExpectFlawless("UI_AirField_UserInfomation_Popup", "town_nearby");
    EXPECT_TRUE(Sees("lbl_AirField_User_Medal_Name"));
    // The list changes while Ada is chosen: Bo now keeps a stall and she does not. The shop filter
    // then leaves Bo alone, who moves up into the row that was hers.
    Post<_Msg4Client_UI_AirField_User_ListItem>([](auto& m) { m.lstTownPCInfo = {Pilot(kBo, "Tools"), Pilot(kAda)}; });
    Tap("btn_Shop_Check");
    EXPECT_EQ(FindAll("btn_AirField_User_List").size(), 1u);
    EXPECT_FALSE(Sees("lbl_AirField_User_Medal_Name")) << "Bo has Ada's row, but not her medal";
    // Ada stays the chosen pilot although the filter has hidden her row, so the invitation and the
    // profile below still go to her.
    Tap("pref_AirField_User_FriendInvite");
    EXPECT_EQ(Sent<CM_K7_Req_FriendFollow>()->nFollowPilotIdx, kAda);

    Press("pref_AirField_User_InfoView");
    EXPECT_EQ(Sent<CM_K7_Req_UserWarRecord>()->nPilotIdx, kAda);
    EXPECT_FALSE(PlayerOf(kBo).Working()) << "while the profile is open";
    Done<SM_K7_Req_UserWarRecord>([](auto& msg) {
        msg.battleRecord = Make<_Record_PilotBattle>();
        auto& duels = *(msg.battleRecord->pvpRecord = Make<_BattleRecord>());
        duels.nWin = 41;
        duels.nLose = 2;
        duels.nKill = 1300;
        duels.nDeath = 4;
    });
    // The negative number is no medal and gets no icon, so four of the five remain.
    Done<SM_K7_Req_UserMedalList>([](auto& msg) { msg.nMedalIdxz = {kMedal, 17002, 17004, 17005, -5}; });
    EXPECT_THAT(TextOf("trn_User_Score"), HasSubstr(Lang(Say::ProfileMissions + 3) + " | 41 | 2 | 1300 | 4"));
    ExpectFlawless("UI_AirField_UserInfo_Popup", "town_profile");
    Tap("btn_AirField_UserInfo_Equip");
    ExpectFlawless("UI_AirField_UserInfo_Popup", "town_profile_equipment");
    Tap("btn_AirField_UserInfo_Medal");
    EXPECT_EQ(FindAll("txr_AirField_UserInfo_Medal_Icon").size(), 4u);
    ExpectFlawless("UI_AirField_UserInfo_Popup", "town_profile_medals");
    // Ada is among those the hero follows already, which disables the button for asking her.
    Done<SM_K7_Req_FriendList>([](auto& msg) { msg.listFollow = {Make<_FriendInfo>(*Pilot(kAda)->pcinfo)}; });
    EXPECT_FALSE(Find("btn_AirField_UserInfo_Friend").Get<UIButton>()->IsEnabled());
    Press("UI_AirField_UserInfo_Popup/btn_Close");
    EXPECT_TRUE(PlayerOf(kBo).Working());

    Post<_Msg4Client_UI_AirField_UnitMenu_Open>([](auto& m) {
        m.pTownPCInfo = Pilot(kBo);
        m.vTouchPos = {0.6f, 0.5f, 0};
    });
    Wait();
    ExpectFlawless("trn_AirField_UnitMenu", "town_unit_menu");
    Press("pref_FrameWork_Button_TypeA_Info");
    // No record has come for Bo yet. The dashes show that Ada's numbers were not carried over into
    // his profile, and the check below says the same of her medals.
    EXPECT_THAT(TextOf("trn_User_Score"), HasSubstr(Lang(Say::ProfileMissions + 3) + " | - | - | - | -"));
    Tap("btn_AirField_UserInfo_Medal");
    EXPECT_FALSE(Sees("txr_AirField_UserInfo_Medal_Icon"));
    Tap("btn_AirField_UserInfo_Message");
    EXPECT_EQ(Message(), Lang(Say::NoLettersFromHere));
    Tap("btn_AirField_UserInfo_Friend");
    EXPECT_EQ(Sent<CM_K7_Req_FriendFollow>()->nFollowPilotIdx, kBo);
    // Late failures for all three requests must leave the profile open and able to close.
    Fail<SM_K7_Req_UserWarRecord>();
    Fail<SM_K7_Req_UserMedalList>();
    Fail<SM_K7_Req_FriendList>();
    Press("UI_AirField_UserInfo_Popup/btn_Close");

    Tap("btn_AirField_MyInfo");
    EXPECT_TRUE(WaitUntil([this] { return Sees("UI_AirField_UserInfo_Popup"); }, 5));
    EXPECT_EQ(TextOf("lbl_UserInfo_Name"), "Wren");
    // One cannot befriend oneself, so the hero's own profile has no such button.
    EXPECT_FALSE(Sees("btn_AirField_UserInfo_Friend"));
}

// Runs on the lobby fixture, without the town, because the profile must also open where no square
// exists.
TEST_F(InLobby, ThePortraitOpensTheOwnProfile) {
    Tap("btn_Lobby_Thumbnail");
    WaitForFrame();
    EXPECT_EQ(TextOf("lbl_UserInfo_Name"), std::string(my().pcinfo->szNickName));
    EXPECT_TRUE(Sent<CM_K7_Req_UserWarRecord>());
    Picture("town_profile_from_lobby");
    Back();
    EXPECT_FALSE(Sees("UI_AirField_UserInfo_Popup"));
    EXPECT_TRUE(Sees("btn_Lobby_Thumbnail"));
}

// -- The balloons

TEST_F(InTown, TheRollTakesGiftsForTheOwnSide) {
    constexpr auto kGive = "pref_FrameWork_Button_TypeC_Donate";
    my().UpdateGhem(2500);
    Press("btn_AirField_Ranking");
    Picture("town_roll_empty");
    ASSERT_TRUE(Sent<CM_K7_Req_GloryBallonData>());
    // A failed answer comes first to show that the popup still takes the good one after it.
    Fail<SM_K7_Req_GloryBallonData>();
    Done<SM_K7_Req_GloryBallonData>([](auto& m) {
        m.nMyRank = 14;
        m.nMyDonation = 300;
        // The hero's side has twelve donors, but the list is expected to hold ten rows at once.
        m.donateDataz = {Side(0, 2), Side(1, 12)};
    });
    EXPECT_EQ(FindAll("UI_AirField_Ranking_ListItem").size(), 10u);
    ExpectFlawless("UI_AirField_Ranking_Popup", "town_roll");
    Tap(kGive);
    EXPECT_EQ(Message(), Lang(Say::SayHowMuchYouGive));
    Type("trn_GloryBallon_Donate_Input", "9000");
    // The change of the tab also ends the input, and the 9000 typed is cut to the 2500 that the
    // hero owns.
    Tap("btn_AirField_Ranking_Axis");
    EXPECT_EQ(TextOf("lbl_GloryBallon_Donate_Value"), "2500");
    EXPECT_EQ(FindAll("UI_AirField_Ranking_ListItem").size(), 2u);
    // Gifts are for the own side, so the same button refuses while the Axis roll is shown.
    Tap(kGive);
    EXPECT_EQ(Message(), Lang(Say::LampOfOtherSide));
    Tap("btn_AirField_Ranking_Allies");
    Tap(kGive);
    EXPECT_EQ(Sent<CM_K7_Req_GloryBallonDonation>()->nDonationGhem, 2500);
    Done<SM_K7_Req_GloryBallonDonation>([](auto& msg) { msg.nRemainGhem = 0; });
    EXPECT_EQ(TextOf("lbl_UserGhem_Ghem"), "0");

    // The side that is missing from this answer is the hero's own. The roll must then say that
    // there is no donor and not reach for an entry that does not exist.
    Done<SM_K7_Req_GloryBallonData>([](auto& msg) { msg.donateDataz = {Side(0, 2)}; });
    EXPECT_TRUE(Sees("lbl_NoDonor")) << "an answer with one side";
    Tap("btn_AirField_Ranking_Axis");
    Tap("pref_AirField_Ranking_ListItem01/btn_AirField_Ranking_InfoView");
    // Row 01 holds the second donor, and donors are numbered from 101.
    EXPECT_EQ(Sent<CM_K7_Req_UserSimpleInfo>()->nPilotIdx, 102);
    // The profile goes by the pilot in the answer, here Bo, and the roll makes way for it.
    Done<SM_K7_Req_UserSimpleInfo>([](auto& msg) { msg.simplePCInfo = Pilot(kBo)->pcinfo; });
    WaitForFrame();
    EXPECT_EQ(TextOf("lbl_UserInfo_Name"), "Bo");
    EXPECT_FALSE(Sees("UI_AirField_Ranking_Popup"));
}

TEST_F(InTown, ASidesBoostShowsWhileItRuns) {
    Done<SM_K7_Msg_GloryBallonEventSync>([](auto& msg) {
        auto& boost = *(msg.eventBoost = Make<_EventBoost>());
        // The factors are shown as what they add: 1.5 becomes 50 and 1.2 becomes 20 percent.
        boost.fExp = 1.5f;
        boost.fGhem = 1.2f;
        auto& common = *(boost.commonInfo = Make<_EventCommonInfo>());
        common.nManualKey = Int(EVENT_MANUAL_KEY::GLORYBALLOON_BOOST_ALLI);
        common.nTargetNationCode = 2;
        common.nEventType = EVENT_SCHEDULE_TYPE::BOOST;
        common.nEventState = EVENT_SCHEDULE_STATE::RUN;
        auto& schedule = *(common.eventSchedule = Make<_EventSchedule>());
        // Both ends start from the server's time and are then moved apart. The boost began a
        // minute ago and has 30 hours and 90 seconds left, which reads 30:01 and some seconds; the
        // hours do not wrap at 24.
        schedule.StartDT = schedule.EndDT = K7DAzi::Util::GetServerTime();
        schedule.StartDT.seconds -= 60;
        schedule.EndDT.seconds += 30 * 3600 + 90;
    });
    EXPECT_THAT(TextOf("trn_GloryBallon_Event1"), HasSubstr(Lang(Say::GreatLampEffect, 50, 20) + " | 30:01:"));
    EXPECT_FALSE(Sees("trn_GloryBallon_Event0"));
    ExpectFlawless("UI_AirField", "town_boost");

    Tap("btn_AirField_ADReword");
    EXPECT_TRUE(Last<_Msg4Client_AD>());
    EXPECT_EQ(_gValueMgr::Instance()->m_CurrentAdPos, ENUM_AD_POSITION::AD_TOWN_DONATION);
}

TEST_F(InTown, TheGuidesButtonLeadsToTheGifts) {
    Post<_Msg4Client_Tutorial_Guide_ButtonClicked>([](auto& msg) { msg.nButtonIdx = 5001; });
    WaitForFrame();
    EXPECT_TRUE(Sees("UI_AirField_Ranking_Popup"));
    EXPECT_TRUE(Last<_Msg4Client_UI_AirField_GloryBallon_Touch>()->pRenderTexture);
}

TEST_F(InTown, OnlyTheOwnSidesBalloonOpens) {
    my().UpdateGhem(2500);
    // Aims four units above the foot of the balloon, where the tap can hit it.
    auto balloon = [this](const char* szPlace) { return Part(szPlace)->transform.Position() + kUp * 4.f; };
    TapScene(balloon("Trn_Object_GloryBallon_Axis"));
    EXPECT_FALSE(Sees("UI_AirField_GloryBalloon_Popup"));
    TapScene(balloon("Trn_Object_GloryBallon_Allies"));
    ASSERT_TRUE(Sent<CM_K7_Req_GloryBallonData>());
    // At most five donors are listed, plus the player's own row: 2, 0 and 7 donors give 3, 1 and 6
    // names. The order also shows that rows go away again.
    for (int32_t nDonors : {2, 0, 7}) {
        Done<SM_K7_Req_GloryBallonData>([&](auto& msg) { msg.donateDataz = {Side(0, 1), Side(1, nDonors)}; });
        EXPECT_EQ(std::ssize(FindAll("lbl_Donor_NickName")), std::min(nDonors, 5) + 1) << "and the player's own row";
    }
    // A letter is no amount, so the button must not send a gift.
    Type("trn_GloryBallon_Donate_Input", "x");
    TapAt("pref_FrameWork_Button_TypeB_Donate");
    EXPECT_FALSE(Sent<CM_K7_Req_GloryBallonDonation>());
    Type("trn_GloryBallon_Donate_Input", "40");
    ExpectFlawless("UI_AirField_GloryBalloon_Popup", "town_balloon");
    Tap("pref_FrameWork_Button_TypeB_Donate");
    EXPECT_EQ(Sent<CM_K7_Req_GloryBallonDonation>()->nDonationGhem, 40);
}

// -- What nothing creates

TEST_F(Hero, TheBalloonsNamesComeUp) {
    Load("UI_AirField_GloryBalloon").Show();
    Wait();
    ExpectFlawless("UI_AirField_GloryBalloon");
    EXPECT_EQ(TextOf("lbl_GloryBalloon_Axis_User00"), "RedStar");
}

TEST_F(Hero, TheMoverEasesAheadAndCurvesBehind) {
    auto& mover = World::Current()->Create("Mover").Add<AirField_User_Infoz>();
    // The model is set up by a routine. The wait that follows lets it finish before MoveStart
    // needs the airplane.
    mover.StartRoutine(mover.Set_Airplane_Model());
    Wait();
    // A goal in front is reached by the plain move, which ends exactly there. The second goal lies
    // behind the airplane and makes it fly a curve.
    mover.MoveStart({0, 0, 10});
    EXPECT_TRUE(mover.m_bAirplaneNormalMove);
    Wait(5);
    EXPECT_FALSE(mover.m_bAirplaneNormalMove);
    EXPECT_NEAR(mover.model_Air->position().z, 10, 0.01);

    mover.MoveStart({4, 0, -10});
    EXPECT_TRUE(mover.m_bAirplaneBezierMove);
    Wait(4);
    EXPECT_FALSE(mover.m_bAirplaneBezierMove);
    // The curve only has to end near its goal, so a whole unit is allowed here, against a
    // hundredth for the straight flight.
    EXPECT_LT(glm::distance(mover.model_Air->position(), vec3(4, 0, -10)), 1);
}
}
