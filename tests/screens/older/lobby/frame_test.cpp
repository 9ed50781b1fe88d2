// The lobby's frame: how the lobby comes and goes, and what opens through it.
#include "battle/scene_in_game.h"
#include "lobby.h"
#include "records/pilot.h"
#include "records/shop_messages.h"
#include "scenes/older/npc_standing.h"
#include "screens/shop/purchase_popup.h"
#include "state/data.h"
#include "tables/shop.h"
#include "texts/account.h"
#include "texts/gear.h"
#include "texts/town.h"
#include "ui/common_popup.h"
#include "ui/fade_screen.h"
#include "ui/widgets/tabs.h"

namespace {
using enum ENUM_SCENE_MGR;

// Replaces the usual start of InLobby, so a test has to find its own way into the lobby and can
// watch it arrive.
class LobbyVisit : public InLobby {
protected:
    void SetUp() override {
        Begin();
        _UIMgr::ActiveBlind(false);
    }
    // Asks for a scene by message, as the game itself would, and does not wait for it to be ready.
    // The caller has to do that.
    void Go(ENUM_SCENE_MGR nScene) {
        Post<_Msg4Client_SceneChange>([&](auto& msg) { msg.nSceneIdx = nScene; });
        Wait();
    }
};

TEST_F(LobbyVisit, ABattleWithoutARoomEndsThereAndItCanBeLeftAndEnteredAgain) {
    // Used for the first arrival and for the return from battle, which must look the same. Reading
    // the log also empties it, so each call judges only what was written since the last one. An
    // empty log passes as well.
    auto expectLobby = [&] {
        // A failed assertion in here leaves only the lambda, and the test itself carries on after
        // the call.
        ASSERT_TRUE(WaitUntil(SceneMgr_Lobby::CheckIsReady, 20));
        Wait(2);
        EXPECT_THAT(TakeLog(), testing::Each("Log ~~!! Unload()"));
        EXPECT_TRUE(Sees("UI_Lobby") && Sees("Trn_Lobby_Base_Camera"));
        EXPECT_FALSE(Sees("UI_Common_FadeScreen"));
    };
    // No room has been set up, so asking for a battle must end in the lobby instead of hanging on
    // the way.
    Go(SCENE_MGR_IN_GAME);
    expectLobby();
    EXPECT_TRUE(Sees("UI_Event"));
    Back();
    Wait(60);
    Picture("lobby_as_shipped");
    // Kept for the comparison at the end: after the battle the frame has to be the same object and
    // not a second one.
    const Ref pFrame = UI_BaseLobbyFrame::Instance();

    SceneMgr_Lobby::StartMission(1, "Mission-01-00-00-0001", true);
    ASSERT_TRUE(WaitUntil([] { return SceneMgr_InGame::nPhase() == SceneMgr_InGame::Phase::Playing; }, 20));
    // The lobby only steps aside during the battle. Neither its screen nor its camera may still be
    // seen.
    EXPECT_FALSE(Sees("UI_Lobby") || Sees("Trn_Lobby_Base_Camera"));
    for (auto* szPopup : {"UI_Option_Popup", "UI_Tip_Popup"}) { // the lobby's copies serve the battle
        OpenPopup(szPopup);
        Wait();
        EXPECT_TRUE(Sees(szPopup));
        OpenPopup(szPopup, {.bIsOpen = false});
        Wait();
    }

    SceneMgr_InGame::LoadLobbyScene();
    expectLobby();
    EXPECT_EQ(UI_BaseLobbyFrame::Instance(), pFrame.get());
}

TEST_F(InLobby, EachScreenOpensByItsNameAndClosesAgain) {
    for (std::string szScreen : {"UI_AirField", "UI_AirplaneStorage", "UI_Challenge", "UI_Command", "UI_Friend",
                                 "UI_Mission", "UI_PVP", "UI_Quest", "UI_Raid", "UI_RVR", "UI_Shop", "UI_Trafficker",
                                 "UI_WeaponLab", "UI_Wing_M", "UI_Gift", "UI_7Day_Event", "UI_Ranking"}) {
        SCOPED_TRACE(szScreen);
        for (int nVisit = 0; nVisit < 2; ++nVisit) { // some are kept, the others are loaded anew
            OpenScreen(szScreen);
            EXPECT_TRUE(Sees(szScreen));
            // A screen may open something of its own on top, so going back is tried up to three
            // times and ends as soon as nothing is open.
            for (int i = 0; i < 3 && _UIMgr::m_pNowOpenUI(); ++i) {
                Back();
                Wait(0.6);
            }
            EXPECT_FALSE(Sees(szScreen) || Sees("Blind"));
        }
        EXPECT_THAT(TakeLog(), IsEmpty());
    }
}

TEST_F(InLobby, AScreenOpensAtTheTabOfItsRule) {
    // Opens the screen with the tab asked for and reads which one was really selected. The search
    // includes hidden children, and the first tab bar found is the one meant.
    auto tabOnOpening = [&](const std::string& szScreen, int32_t nAsked) {
        OpenScreen(szScreen, nAsked);
        return Find(szScreen).GetInChildren<UI_FrameWork_MainTab>(true).at(0)->m_nSelectedIdx;
    };
    // Changes the tab by a tap before closing, so the next opening shows whether the screen
    // remembers it.
    auto leaveAtTab = [&](const std::string& szScreen, int32_t nTab) {
        Tap(Format("{0}/btn_Tab{1}", szScreen, nTab));
        Wait(0.6);
        Back();
        Wait(0.6);
    };
    // The columns are the screen, the tab asked for, the tab on the first opening, the tab it is
    // left at, and the tab on the second. The shop is left at 1 but opens at 2 again, as asked.
    // Quests and missions open where they were left, and the storage opens at 0 even when asked
    // for 1.
    for (auto [szScreen, nAsked, nFirst, nLeftAt, nSecond] : {std::tuple("UI_Shop", 2, 2, 1, 2),
                                                              {"UI_Quest", 1, 1, 0, 0},
                                                              {"UI_AirplaneStorage", 1, 0, 1, 0},
                                                              {"UI_Mission", 0, 0, 1, 1}}) {
        SCOPED_TRACE(szScreen);
        EXPECT_EQ(tabOnOpening(szScreen, nAsked), nFirst);
        leaveAtTab(szScreen, nLeftAt);
        EXPECT_EQ(tabOnOpening(szScreen, nAsked), nSecond);
        Back();
        Wait(0.6);
    }
    EXPECT_THAT(TakeLog(), testing::Each(HasSubstr("ShopListInfoz == null"))); // the shop has no goods for those tabs
}

TEST_F(InLobby, EachPopupOpensByItsName) {
    const char* szNames =
        "Mission Raid RVR AirplaneStorage_Factory Common_Reset_Item FrameWork_Item_Buy WeaponLab_Upgrade "
        "WeaponLabResult Command_Tactician QuestResult Purchase Trafficker SkyGacha Option Chatting Tip ItemUse "
        "ItemSell ItemSell_Notice Command_Supplies AirField_Sales AirField_Sales_Display AirField_UserShop "
        "AirField_UserInfo BuyResult Sales RandomBox Lobby_ADReward Wing_Mark_Change RVR_Ranking AirField_Ranking "
        "AirField_GloryBalloon AirField_Channel_Select Wing_Donate Wing_Base_War Common_Member_Detail "
        "Lobby_Party_Invite "
        "AirField_UserInfomation Name_Change Event StayConnected_Detail";
    for (auto& szName : Split(szNames, ' ')) {
        SCOPED_TRACE(szName);
        // The event window is the one name without the ending. Both sides are compared in lower
        // case, so differences in capitals do not count.
        const std::string szClass = ToLower(szName == "Event" ? "UI_Event" : "UI_" + szName + "_Popup");
        // The messages heard so far are dropped, so the one found below must come from this popup.
        heard.clear();
        LoadPopup(szName, true);
        auto* pOpened = Last<_Msg4Client_Managed_UI>(); // one with nothing to show may have closed again
        ASSERT_TRUE(pOpened);
        EXPECT_EQ(ToLower(pOpened->pTargetUI->GetGameObject().name), szClass);
        LoadPopup(szName, false);
        // Closing has to leave nothing open, even for a popup that had already closed by itself.
        EXPECT_FALSE(_UIMgr::m_pNowOpenUI());
        EXPECT_THAT(TakeLog(), IsEmpty());
    }
}

TEST_F(InLobby, ItsShopsSellAndOfferOnlyWhatThereIs) {
    OfferInLobby(2); // a ticket that she does not sell
    Wait();
    EXPECT_EQ(Message(), Lang(Say::SomethingIsMissing));
    UI_Purchase_Popup::SetPopup(InfozLib::Sheet<After_ShopListInfoz>()[0]);
    Wait();
    EXPECT_TRUE(Sees("UI_Purchase_Popup"));
    Back();
    Answer<SM_K7_Req_ShopBuy>([](auto& msg) {
        msg.nErrCode = ERRCODE::SUCCESS;
        // The answer has to carry what was bought, since the result window is built from this
        // list.
        msg.itemInfoList = Make<_List_ItemBase>();
        msg.itemInfoList->listItemInfo = {ItemData::Create(17022, 1).itemInfo};
    });
    EXPECT_TRUE(Sees("UI_BuyResult_Popup"));
}

TEST_F(InLobby, TheGuideComesBackWhenTheScreenOverHersCloses) {
    OpenScreen("UI_Friend");
    const int32_t nGuide = UI_NPC_RTT::Instance()->m_nNowNpcIdx;
    OpenScreen("UI_Trafficker");
    EXPECT_NE(UI_NPC_RTT::Instance()->m_nNowNpcIdx, nGuide);
    // Closing the upper screen uncovers the first one, whose guide must return with it. Closing
    // that one too leaves no screen with a guide, so she is hidden.
    Back();
    EXPECT_TRUE(Sees("UI_Friend") && UI_NPC_RTT::Instance()->m_bIsShow);
    EXPECT_EQ(UI_NPC_RTT::Instance()->m_nNowNpcIdx, nGuide);
    Back();
    EXPECT_FALSE(UI_NPC_RTT::Instance()->m_bIsShow);
}

TEST_F(InLobby, APopupOpensUnderAnyFormOfItsName) {
    // Capitals, the leading "UI_" and the ending "_Popup" are all optional in a name.
    for (auto* szName : {"UI_Option_Popup", "ui_option_popup", "Option_Popup", "OPTION"}) {
        LoadPopup(szName, true);
        EXPECT_TRUE(Sees("UI_Option_Popup")) << szName;
        EXPECT_THAT(TextOf("UI_Option_Popup"), HasSubstr(Lang(Say::KeepLevel))) << "for the stick";
        Back();
    }
    // The first two have nothing left once the prefix or ending is taken off, and the third names
    // no popup. The callback must run all the same, or a caller waiting for it would never go on.
    for (auto* szName : {"UI_", "_POPUP", "UI_Cash_Popup"}) {
        bool bFinished = false;
        _UIMgr::LoadLobbyPopup(szName, [&] { bFinished = true; });
        WaitForFrame();
        EXPECT_TRUE(bFinished && !_UIMgr::m_pNowOpenUI()) << szName;
    }
}

TEST_F(InLobby, ScreensAreRefusedWhileOneLoadsAndInAParty) {
    OpenScreen("UI_Nowhere");
    EXPECT_FALSE(_UIMgr::m_pNowOpenUI());
    // There is no wait after this message, so the gift screen is still loading when the ranking is
    // asked for, and the ranking is dropped.
    Post<_Msg4Client_Lobby_Open_UI>([](auto& msg) { msg.szUIName = "ui_gift"; });
    OpenScreen("UI_Ranking");
    EXPECT_TRUE(Sees("UI_Gift") && !Sees("UI_Ranking"));
    Back();

    auto& party = K7DAziMgr::pData()->formationdata;
    party.memberSlotz = {Make<_PCSimpleInfo>(*K7DAziMgr::pPCInfo()), Make<_PCSimpleInfo>()};
    // The party carries the number of its second member, 777, so the player is in a party led by
    // somebody else.
    party.nFormationIdx = party.memberSlotz[1]->nPilotIdx = 777;
    OpenScreen("UI_Shop");
    EXPECT_EQ(Message(), Lang(Say::NotWithOthers));
    // The shop is closed to anyone in a party, while missions are up to the leader, so the two
    // refusals need different texts.
    OpenScreen("UI_Mission");
    EXPECT_EQ(Message(), Lang(Say::LeaderOpensThatDoor));
}
}
