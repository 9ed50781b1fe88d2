// The lobby's screen and what is in it.
#include "app/messages/items.h"
#include "app/messages/older_lobby.h"
#include "app/messages/tests.h"
#include "app/value_mgr.h"
#include "battle/models.h"
#include "core/older_enums.h"
#include "engine/drawing/stage.h"
#include "fighter.h"
#include "lobby.h"
#include "records/item_messages.h"
#include "records/notices.h"
#include "records/older/friends.h"
#include "records/shop_messages.h"
#include "screens/older/common/glory_balloon.h"
#include "screens/older/lobby/airplane_status.h"
#include "screens/older/lobby/lobby.h"
#include "screens/older/lobby/main_town.h"
#include "state/data.h"
#include "tables/airplanes.h"
#include "tables/global_value.h"
#include "tables/guides.h"
#include "tables/realm_war.h"
#include "texts/contents.h"
#include "texts/shop.h"
#include "texts/town.h"
#include "ui/resource_mgr.h"

namespace {

// SetUp stops short of Enter so that a test can first change the level, the tables or the player's
// planes and have the lobby open on them.
class Lobby : public InLobby { // each test enters by itself
protected:
    void SetUp() override {
        Begin();
        _UIMgr::ActiveBlind(false);
    }
    // The level goes in as a cheat command and not as a write to a field, so it takes the
    // program's own way; the wait lets it arrive before the caller goes on, mostly to Enter.
    void Level(int32_t nLevel) {
        Cheat(Format("::level {0}", nLevel));
        Wait(5);
    }
    // Looks the screen up anew and dereferences what it finds without a check, so it may be called
    // only once the lobby has been entered.
    UI_Lobby& lobby() { return *Find("UI_Lobby").Get<UI_Lobby>(); }
    // Gives the newest request to open a screen as its name and main tab, such as "UI_Shop 2", or
    // an empty string if there was none. Tests use the empty string to show that a press asked for
    // nothing.
    std::string Asked() { // the screen and its tab. The frame is kept busy, so nothing opens
        auto* p = Last<_Msg4Client_Lobby_Open_UI>();
        const std::string szAsked = p ? Format("{0} {1}", p->szUIName, p->nMainTabIdx) : "";
        // The text is built first because p points at a message that was heard. Emptying the list
        // keeps the next call from reading the same request again and passing on an old answer.
        heard.clear();
        return szAsked;
    }
    // The loading flag is set and left set. Call it after Enter: the requests can still be read
    // with Asked, while the lobby stays in front and its next button can be tapped.
    static void HoldFrame() { UI_BaseLobbyFrame::Instance()->m_bIsLoading = true; }
    // Plays the server's message that the tutorial has reached step nIdx. The wait lets the lobby
    // redraw its gates before the test looks at them.
    void Guide(int32_t nIdx) {
        Post<SM_K7_Msg_UIGuide>([&](auto& msg) {
            msg.nErrCode = ERRCODE::SUCCESS;
            msg.nUIGuideIdx = nIdx;
        });
        Wait();
    }
    // Starts from a copy of the player's own info so that the fields not named here, such as those
    // of the plane, hold usable values. Pass false to get somebody who is away.
    static Ptr<_FriendInfo> Pilot(int64_t nIdx, const char* szName, bool bIsLogin = true) {
        auto p = Make<_FriendInfo>(_PCSimpleInfo(*K7DAziMgr::pPCInfo()));
        p->nPilotIdx = nIdx;
        p->szNickName = szName;
        p->bIsLogin = bIsLogin;
        return p;
    }
    std::vector<std::string> Figures() { // that stand in the town
        std::vector<std::string> names;
        // A model without a main object is an empty place in the town and is left out. The names
        // keep the order in which the children are found, which the tests compare with
        // ElementsAre.
        for (auto* pModel : lobby().m_pMain_Town_RTT->GetGameObject().GetInChildren<Model_Airplane_Flying>())
            if (pModel->m_goMainObject) names.push_back(pModel->m_szModelFileName);
        return names;
    }
    // The fill is a fraction, so 3 of 10 reads as 0.3.
    float Filled(std::string_view path) { return Find(path).Get<UISprite>()->fillAmount; }
};

// With the frame held, one visit to the lobby is enough to press one button after another and
// compare what each asked for.
TEST_F(Lobby, EachButtonAsksForItsScreen) {
    Level(9);
    Enter();
    HoldFrame();
    // Level 9 is past the beginner's lobby. At level 8, in the test of the new player, the guide
    // mission stands there and the bottom buttons do not.
    EXPECT_FALSE(Sees("UI_Lobby_GuideMission") || Sees("UI_Lobby_Bottom_AirplaneList"));
    // The menu must be open before the loop comes to pref_Raid; once the menu is closed, further
    // down, that button is no longer seen.
    Tap("UI_Lobby_Bottom_Buttons/pref_Challenge_Menu/btn_Open");
    // Each pair is the button's name without "pref_" and the request expected from it. The tab has
    // to be compared too: Shop and SkyGacha both lead to UI_Shop, one to tab 0 and the other to
    // tab 2.
    const std::pair<const char*, const char*> ways[] = {{"Hangar", "UI_AirplaneStorage 0"},
                                                        {"Friend", "UI_Friend 0"},
                                                        {"WeaponLab", "UI_WeaponLab 0"},
                                                        {"Etc", "UI_Ranking 3"},
                                                        {"Quest", "UI_Quest 1"},
                                                        {"Raid", "UI_Raid 0"},
                                                        {"Challenge", "UI_Challenge 0"},
                                                        {"PVP", "UI_PVP 0"},
                                                        {"Shop", "UI_Shop 0"},
                                                        {"SkyGacha", "UI_Shop 2"},
                                                        {"Trafficker", "UI_Trafficker 0"},
                                                        {"AirField", "UI_AirField 0"},
                                                        {"Wing", "UI_Wing_M 0"},
                                                        {"RVR", "UI_RVR 0"},
                                                        {"Mission", "UI_Mission 0"}};
    for (auto [szButton, szScreen] : ways) {
        Tap(Format("pref_{0}/btn_Open", szButton));
        // Since Asked empties what was heard, a button that does nothing yields "" here and fails,
        // even when the button before it worked.
        EXPECT_EQ(Asked(), szScreen);
    }
    ExpectFlawless("UI_Lobby", "lobby_grown");
    // Button 2 folds the challenge menu away again, which shows in the raid's button being gone.
    Post<_Msg4ClickedButton_Lobby>([](auto& msg) { msg.nButton = 2; });
    Wait();
    EXPECT_FALSE(Sees("pref_Raid"));
    Tap("pref_Gift/btn_Open");
    // The gift's screen appears although the frame is still held, so the test looks for the screen
    // itself and not for a request.
    EXPECT_TRUE(Sees("UI_Gift"));
}

TEST_F(Lobby, ClosedGatesShowHintsUntilTheTutorialOpensThem) {
    Level(9);
    // With false the gates stay closed at the same level 9 at which the plain Enter of the test
    // above leaves them open.
    Enter(false);
    HoldFrame();
    // The first pair alone spells out its type, and the type of the list is deduced from it. The
    // name is a std::string so that the paths below can be joined with +.
    for (auto& [szButton, nHint] : {std::pair<std::string, int32_t>("pref_WeaponLab", Say::WorkshopNotOpenYet),
                                    {"pref_Quest", Say::QuestsNotOpenYet},
                                    {"pref_Trafficker", Say::TraderNotOpenYet}}) {
        Tap(szButton + "/btn_Disabled");
        EXPECT_EQ(TextOf(szButton + "/trn_Disable_Hint"), Lang(nHint));
        if (szButton == "pref_Quest") Picture("lobby_locked");
        // The second tap puts the hint away. It has to go before the next round, because the check
        // below names no button and would also find a hint left open by another gate.
        Tap(szButton + "/btn_Disabled");
        EXPECT_FALSE(Sees("trn_Disable_Hint"));
    }
    TapAt("pref_RVR");
    // A closed gate must swallow the press: no screen may be asked for.
    EXPECT_EQ(Asked(), "");

    // Step 22 lies beyond the raid's gate but not yet beyond that of PVP, so one check sees both
    // an open gate and a closed one.
    Guide(22);
    EXPECT_TRUE(Sees("pref_PVP/trn_Disable") && !Sees("pref_Raid/trn_Disable"));
    // The tutorial can press a button by its number. 1012 must end in the same request as a tap on
    // Challenge.
    Post<_Msg4Client_Tutorial_Guide_ButtonClicked>([](auto& msg) { msg.nButtonIdx = 1012; });
    Wait();
    EXPECT_EQ(Asked(), "UI_Challenge 0");
    // Going back from step 22 to 7 closes the raid again: the gates follow the newest step and do
    // not just stay open once opened.
    Guide(7);
    Post<_Msg4ClickedButton_Lobby>();
    Wait();
    EXPECT_TRUE(Sees("pref_Raid/trn_Disable"));
}

TEST_F(Lobby, ANewPlayerSeesTheGuideAndChoosesAnAirplane) {
    // A clone is needed, since the fields changed below would otherwise be those of the plane the
    // player is flying.
    auto pOther = K7DAziMgr::GetMyPlane(-1).planeInfo->Clone();
    pOther->nDBIdx = 9001;
    pOther->nInfoIdx = 42;
    // The clone must not count as equipped, or the player would have two planes in use at once.
    pOther->nEquipPos = ITEM_EQUIPPOS::UNKNOWN;
    // The key in planedic has to match nDBIdx, by which the request below names the plane. It is
    // put in before Enter so that the list is built with it.
    my().planedic[9001] = pOther;
    Level(8);
    Enter();
    EXPECT_TRUE(Sees("UI_Lobby_GuideMission") && !Sees("UI_Lobby_Bottom_Buttons"));
    EXPECT_EQ(FindAll("UI_Bottom_AirplaneList_ListItem").size(), 2);
    Tap("pref_Bottom_AirplaneList_ListItem1/btn_Bottom_AirplaneList_ListItem");
    // Row 1 is the clone, so tapping it must ask for plane 9001 and not for the one already in
    // use.
    EXPECT_EQ(Sent<CM_K7_Req_PlaneEquip>()->nDBIdx, 9001);
    auto& screen = lobby();
    // The same screen is hidden and shown again, so the reference stays good. The plane is lost in
    // between, as can happen while the lobby is out of sight.
    screen.Hide(); // for a battle
    my().planedic.erase(9001);
    screen.Show();
    // This message has the list made anew. Two rows less the erased plane leave one.
    Post<_Msg4Client_Make_ScrollView_Lobby>();
    Wait();
    EXPECT_EQ(FindAll("UI_Bottom_AirplaneList_ListItem").size(), 1);
    ExpectFlawless("UI_Lobby", "lobby_new");
    Tap("btn_Lobby_Status");
    Picture("lobby_status");
    Tap("btn_Lobby_Airplane_Status_Close");
    // Step 18 swaps the beginner's plane list for the ordinary bottom buttons, although the level
    // is still 8.
    Guide(18);
    EXPECT_TRUE(Sees("UI_Lobby_Bottom_Buttons") && !Sees("UI_Lobby_Bottom_AirplaneList"));
}

TEST_F(Lobby, ItTellsOfChatPurchasesAndInvitations) {
    Enter();
    // Six lines are more than the chat button holds, so the oldest have to make room.
    for (int i = 1; i <= 6; ++i)
        Answer<SM_K7_Req_Chat>([&](auto& msg) {
            msg.nErrCode = ERRCODE::SUCCESS;
            msg.nChatType = CHAT_TYPE::NORMAL;
            msg.szChat = Format("line {0}", i);
            msg.pcinfo = Make<_MicroPCInfo>(*Pilot(5, "Bert"));
        });
    EXPECT_THAT(TextOf("btn_Lobby_Chatting"), testing::MatchesRegex("[^12]*line 3.*line 6"));
    EXPECT_FALSE(Sees("lbl_Chatting_Hint"));
    Picture("lobby_chat");

    // A purchase that fails must still tell the player something, namely that he has not paid.
    Post<SM_K7_Req_IAPGhem>([](auto& msg) { msg.nErrCode = ERRCODE::FAIL; });
    Wait();
    EXPECT_EQ(Message(), Lang(Say::NothingWasCharged));

    // Sends an invitation from pilot 5 to nTo. The sender's name holds "[b]", which looks like
    // markup; the popup's text must still carry it as it was typed.
    auto invite = [&](int64_t nTo) {
        Post<SM_K7_Msg_FormationInvite>([&](auto& msg) {
            msg.nFormationIdx = 5;
            msg.FromPCInfo = Make<_MicroPCInfo>(*Pilot(5, "[b]Bert"));
            msg.ToPCInfo = Make<_MicroPCInfo>(*Pilot(nTo, ""));
        });
        Wait();
    };
    // Pilot 6 is somebody else, so this invitation must pass without a word. The next one goes to
    // the player's own index and does open the popup.
    invite(6);
    EXPECT_EQ(Message(), "");
    invite(K7DAziMgr::GetMyPilotIdx());
    EXPECT_EQ(TextOf("UI_Common_Popup/lbl_ContextBar_Text"), Lang(Say::InvitesYouToParty, "[b]Bert"));
    Tap("UI_Common_Popup/pref_FrameWork_Button_TypeD_Apply");
    // The answer names the one who invited, pilot 5, and not the player.
    EXPECT_EQ(Sent<CM_K7_Req_FormationInviteAccept>()->nFromPilotIdx, 5);
}

TEST_F(Lobby, BannersTakeTurnsAndLeadSomewhere) {
    // The names and the count are set before Enter, so the lobby starts with them when it builds
    // its banners.
    GlobalValue::szBannerImgz = "Dungeon_01,Dungeon_02,Dungeon_03";
    GlobalValue::nBannerCount = 5;
    _gValueMgr::Instance()->m_bIsCanPlayMovieOnAndroid = true;
    Enter();
    HoldFrame();
    Picture("lobby_banner");
    for (auto* szScreen : {"UI_Shop 2", "UI_RVR 0"}) {
        // The wait comes before the tap, so the banner in the picture has already passed. The
        // first tap finds the one that leads to the shop's tab 2, and ten seconds later its place
        // is taken by the one for RVR.
        Wait(10);
        Tap("btn_Lobby_Banner");
        EXPECT_EQ(Asked(), szScreen);
    }
    Tap("pref_Lobby_Buff_Ghem/btn_Open");
    // The button leaves a note of who asked for the advertisement; that position is what tells the
    // buff apart from the common gift.
    EXPECT_EQ(_gValueMgr::Instance()->m_CurrentAdPos, ENUM_AD_POSITION::AD_BUFF_GHEM);
}

TEST_F(Lobby, ItsClockCountsDownToTheWar) {
    auto& war = InfozMgr::Instance().Add<RVRScheduleInfo>(1);
    // Both groups are set to the same value in one statement, so the row belongs to the player's
    // own service group.
    war.szServiceGroup = K7DAziMgr::pData()->strServiceGroup = "A";
    // The times are hours and minutes written as one number. At noon, 1240 is 40 minutes away and
    // 1300 an hour.
    war.nStartTime = 1240;
    war.nEndTime = 1300;
    war.nGMT = -8; // where it is noon
    InfozMgr::Instance().Prepare();
    Level(9);
    Enter();
    // No time is skipped between Enter and this line, so the label and the function must name the
    // same moment.
    EXPECT_EQ(TextOf("UI_Lobby/lbl_RVR_Time_Remaining"), K7DAziMgr::pData()->GetNextRVRTimeString());
    Skip(20 * 60);
    Wait(1);
    // Of 40 minutes, 20 have been skipped and another second waited for, which leaves a little
    // under 20: the label begins with 19.
    EXPECT_THAT(TextOf("UI_Lobby/lbl_RVR_Time_Remaining"), testing::StartsWith("19:"));
    EXPECT_THAT(TextOf("lbl_WeaponLab_EventTime"), HasSubstr("39"));
    ExpectFlawless("UI_Lobby", "lobby_clocks");
    // Together with the first skip this makes 45 minutes past noon, later than the start at 12:40
    // and before the end at 13:00. The countdown must give way to the other label.
    Skip(25 * 60);
    Wait(1);
    EXPECT_TRUE(Sees("UI_Lobby/lbl_RVR_Time_Start") && !Sees("UI_Lobby/lbl_RVR_Time_Remaining"));
}

TEST_F(Lobby, TheGiftForAnAdvertisementWaitsForItsTime) {
    auto& values = *_gValueMgr::Instance();
    values.m_bIsCanPlayMovieOnAndroid = true;
    Enter();
    Tap("btn_AD_Reward_List");
    WaitForFrame();
    EXPECT_TRUE(Sees("UI_Lobby_ADReward_Popup"));
    Back();
    Tap("btn_Lobby_StayConnected");
    WaitForFrame();
    EXPECT_TRUE(Sees("UI_StayConnected_Detail_Popup"));
    Back();
    // Its result is not needed here. The call stands before the two writes so that beginning the
    // day cannot undo them.
    my().GetNextMovieAdReward(); // begins the day
    my().movieAdRewardStep->nLastRecvStep = 0;
    // Pretends that the gift was received this very moment, so the whole waiting time for the next
    // one still lies ahead and the notice has to go out.
    my().movieAdRewardStep->nLastRecvEpoch = _Preset::Util::NowUnixTime();
    Wait(1);
    // Without this, the check for _Msg4Client_AD could find a message from before the tap.
    heard.clear();
    EXPECT_FALSE(Sees("pref_Common_Notice_AD_Reward/UI_Common_Notice"));
    Tap("btn_AD_Reward");
    EXPECT_FALSE(Last<_Msg4Client_AD>());
    // The remaining time is asked for anew and skipped to the second; the wait after it carries
    // the clock past the limit and lets the label change.
    Skip(double(my().GetNextMovieAdReward().nRemainSec));
    Wait(1);
    EXPECT_EQ(TextOf("lbl_AD_Reward_Time_Value"), Lang(Say::GiftReady));
    EXPECT_TRUE(Sees("pref_Common_Notice_AD_Reward/UI_Common_Notice"));
    Tap("btn_AD_Reward");
    EXPECT_TRUE(Last<_Msg4Client_AD>() && values.m_CurrentAdPos == ENUM_AD_POSITION::AD_COMMON_BUTTON);
}

TEST_F(Lobby, ThePlayersFigureStandsInTheTownAndLooksAtHim) {
    Enter();
    EXPECT_THAT(Figures(), ElementsAre("Hero_Warrior"));
    const auto pFigure = lobby().m_pMain_Town_RTT->GetGameObject().GetInChildren<Model_Airplane_Flying>()[0];
    // Forward has length one, so a z below -0.5 keeps the figure within 60 degrees of facing
    // straight along -z. An exact angle is not asked for.
    EXPECT_LT(pFigure->m_goMainObject->transform.Forward().z, -0.5f);
    Picture("lobby_figure");
    // The plane is changed in the player's data first, because the answer below carries only its
    // success and the lobby has to look up the rest.
    K7DAziMgr::pPCInfo()->equippedPlaneItem()->nInfoIdx = 43;
    Answer<SM_K7_Req_PlaneEquip>([](auto& msg) { msg.nErrCode = ERRCODE::SUCCESS; });
    // The list must hold just this one name, so the warrior has to be gone and not merely joined
    // by the wizard.
    EXPECT_THAT(Figures(), ElementsAre("Hero_Wizard"));
}

TEST_F(Lobby, AFullIdleGaugeBringsAStuntAndItsReward) {
    // With room for ten touches each one fills a tenth of the gauge, which keeps the sums below
    // easy.
    GlobalValue::nIdleModeTouchGaugeMax = 10;
    Enter();
    // A reference to the live counter: it changes by itself while the routine runs, and setting it
    // to 0 below resets the gauge.
    auto& nTouches = _gValueMgr::Instance()->m_nIdleClickCnt;
    auto& town = *lobby().m_pMain_Town_RTT;
    _gValueMgr::Instance()->m_fIdleClickTick_Interval = 1;
    nTouches = 0;
    // The routine is started by hand after the interval and the counter are set, so its first tick
    // takes the count from 0 to 1.
    town.StartRoutine(town.DoIdlePlayMain());
    ASSERT_TRUE(WaitUntil([&] { return nTouches == 1; }, 2));
    Tap("btn_Lobby_ViewModePlay");
    // Two taps come without a wait between them and only one may count: 1 becomes 2, not 3.
    Tap("btn_Lobby_ViewModePlay");
    EXPECT_EQ(nTouches, 2) << "the second came too soon";
    Wait(1);
    // One more tick has come in that second, so 3 touches of 10 give 0.3.
    EXPECT_FLOAT_EQ(Filled("spr_Effect_Gauge_Viewmode"), 0.3f);
    EXPECT_FALSE(Sent<CM_K7_Req_IdleRewardStep>());
    // Seven touches are missing at one a second, so twelve seconds leave some to spare.
    ASSERT_TRUE(WaitUntil([&] { return Sent<CM_K7_Req_IdleRewardStep>(); }, 12));
    Wait();
    // The count starts over with the reward. It may already be 1 here, because a tick can fall
    // into the wait.
    EXPECT_LE(nTouches, 1);
}

TEST_F(Lobby, FriendsAreInvitedAndThePartyIsLeft) {
    Enter();
    Tap("pref_Party/btn_Open");
    WaitForFrame();
    EXPECT_TRUE(Sent<CM_K7_Req_RecommendFriend>() && Sees("lbl_Party_Empty") && !Sees("trn_Lobby_Left_Menu"));
    const auto pBert = Pilot(5, "Bert"), pCora = Pilot(6, "Cora", false), pDirk = Pilot(7, "Dirk");
    Post<SM_K7_Req_RecommendFriend>([&](auto& msg) { msg.recommendFriendz = {pDirk}; });
    // The failure comes after the good answer on purpose: it must not wipe the list, and Dirk is
    // still expected below.
    Post<SM_K7_Req_RecommendFriend>([](auto& msg) { msg.nErrCode = ERRCODE::FAIL; });
    Post<SM_K7_Req_FriendList>([&](auto& msg) {
        // Bert and Cora stand in both lists, while Dirk only follows. The friends' tab must
        // therefore show two rows.
        msg.listFollow = {pCora, pBert};
        msg.listFollower = {pBert, pDirk, pCora};
    });
    Wait();
    EXPECT_EQ(TextOf("UI_Lobby_Party_ListItem/lbl_Pilot_Name"), "Dirk");
    Tap("btn_Party_Friend");
    EXPECT_EQ(FindAll("UI_Lobby_Party_ListItem").size(), 2);
    ExpectFlawless("UI_Lobby_Party_Invite_Popup", "lobby_invite");
    // Cora comes first in listFollow but stands in row 1 here, below Bert: those who are there go
    // before those who are away.
    TapAt("pref_Lobby_Party_ListItem1/pref_Lobby_Player_Invite");
    EXPECT_FALSE(Sent<CM_K7_Req_FormationInvite>()) << "she is away";
    Tap("pref_Lobby_Party_ListItem0/pref_Lobby_Player_Invite");
    EXPECT_EQ(Sent<CM_K7_Req_FormationInvite>()->ToPCInfo->nPilotIdx, 5);
    Back();
    EXPECT_TRUE(Sees("trn_Lobby_Left_Menu"));

    // A refused invitation must not bring up the party's panel. The same answer with SUCCESS,
    // right after it, does.
    Answer<SM_K7_Req_FormationInviteAccept>([](auto& msg) { msg.nErrCode = ERRCODE::FAIL; });
    EXPECT_FALSE(Sees("UI_Lobby_Party_Info"));
    Answer<SM_K7_Req_FormationInviteAccept>([&](auto& msg) {
        msg.nErrCode = ERRCODE::SUCCESS;
        msg.nFormationIdx = 5;
        msg.formationMemberz = {pBert, Pilot(K7DAziMgr::GetMyPilotIdx(), "Anna")};
    });
    EXPECT_EQ(FindAll("UI_Lobby_Party_Info_ListItem").size(), 2);
    // Comparing addresses shows that the host's mark that is found is the one in row 02, not just
    // that there is one somewhere.
    EXPECT_EQ(&Find("trn_Lobby_Party_Player_Host"), &Find("pref_Lobby_Party_Info_List_02/trn_Lobby_Party_Player_Host"));
    auto& town = *lobby().m_pMain_Town_RTT;
    EXPECT_EQ(town.m_dicParty_Model_AirplaneQz.size(), 2);
    EXPECT_EQ(town.m_lstModel_Airplanez[1]->m_nAction, Int(FORMATION_ACTION::JOIN));
    // Both are warriors because Pilot copies the player's own info for Bert as well as for Anna.
    EXPECT_THAT(Figures(), ElementsAre("Hero_Warrior", "Hero_Warrior"));
    Tap("btn_Lobby_Player_Info");
    ExpectFlawless("UI_Lobby_Party_Info", "lobby_party");
    Tap("pref_FrameWork_Button_TypeA_Exit");
    // No answer to the request is given here, so the panel must go as soon as the player leaves.
    EXPECT_TRUE(Sent<CM_K7_Req_FormationLeave>() && !Sees("UI_Lobby_Party_Info"));
}

// -- What no screen places

TEST_F(Lobby, TheTutorialsArrowsStandForButtons) {
    // Each step gets its own button number, 1002 and 1029, so the test can tell which of them the
    // arrow has reported.
    for (int32_t nIdx : {2, 29}) {
        auto& step = InfozMgr::Instance().Add<UIGuideInfo>(nIdx);
        step.nFingerDirection = 2;
        step.nButtonClicked = 1000 + nIdx;
        step.nNpcTalkIdx = Say::SomebodyWantsToSeeYou;
        step.bIsNPCLeft = true;
    }
    auto& layer = Load<UI_Lobby_Tutorial_Guide_Base>();
    auto& arrow = *layer.Arrow("Hangar");
    // Dereferences the last message without a check, so ask it only after something has been
    // reported.
    auto told = [&] { return Last<_Msg4Client_Tutorial_Guide_ButtonClicked>()->nButtonIdx; };
    layer.Show();
    Wait();
    // A layer that is shown without a step has nothing to say and must keep its guide and its
    // speech hidden.
    EXPECT_FALSE(Sees("UI_Lobby_Tutorial_Guide") || Sees("lbl_Tutorial_Left"));
    arrow.Show();
    // The step is set first, since RefreshUI draws what the layer then holds.
    layer.SetETCData(2);
    layer.RefreshUI();
    Wait();
    EXPECT_TRUE(Sees("txr_Tutorial_GuideArrow_RightUpper") && Sees("lbl_Tutorial_Left") && !Sees("lbl_Tutorial_Right"));
    Picture("lobby_tutorial");
    Tap("btn_Tutorial_GuideArrow");
    EXPECT_TRUE(told() == 1002 && !arrow.m_bIsShow);

    // Step 29 is answered by holding an item and letting go, not by a tap. This lambda plays both
    // halves.
    auto hold = [&](bool b) {
        Post<_Msg4Client_DragableItem_ButtonOnPress>([&](auto& msg) { msg.bOnPress = b; });
        Wait();
    };
    arrow.SetData(29);
    arrow.Show();
    // Letting go without having pressed reports 0 and must leave the arrow standing. Only the full
    // order counts: the press reports 1029, then the release reports 0 and hides the arrow.
    hold(false);
    EXPECT_TRUE(told() == 0 && arrow.m_bIsShow);
    hold(true);
    EXPECT_EQ(told(), 1029);
    hold(false);
    EXPECT_TRUE(told() == 0 && !arrow.m_bIsShow);
    Tap("btn_Tutorial_Skip");
    EXPECT_FALSE(layer.m_bIsShow);
}

TEST_F(Lobby, TheStatusPanelAndTheSpareMenus) {
    auto& row = InfozMgr::Instance().Add<AirplaneInfo>(9000);
    row.nTreeAttack = 10;
    row.nMachineGunCount = 2;
    row.bIsBomb = true;
    auto& panel = Load<UI_Airplane_Status>();
    panel.GetGameObject().Add<UIPanel>().sortingOrder = 10; // a host's
    panel.Show();
    // Refreshing with no airplane set must make the panel hide itself again.
    panel.RefreshUI();
    EXPECT_FALSE(panel.m_bIsShow) << "without an airplane";
    panel.SetAirplane(9000);
    panel.Show();
    Bus().PostRefresh();
    Wait();
    EXPECT_FLOAT_EQ(Filled("pref_FrameWork_Gauge_ATK/spr_Gauge_Value"), 0.7f);
    // Three values are joined for one comparison: two machine guns give "2", the bomb gives the
    // yes at the end, and what the row leaves unset gives the no.
    EXPECT_EQ(TextOf("lbl_Equip_Value1") + TextOf("lbl_Equip_Value2") + TextOf("lbl_Equip_Value6"),
              "2" + Lang(Say::No) + Lang(Say::Yes));
    Picture("lobby_airplane_status");
    panel.Hide();

    auto& menu = Load("UI_Bottom_Etc_Menu");
    menu.GetGameObject().Add<UIPanel>(); // a host's
    menu.Show();
    Bus().PostRefresh();
    Wait();
    ExpectFlawless("UI_Bottom_Etc_Menu", "lobby_etc_menu");
    Tap("pref_Ranking/btn_Open");
    // Hiding the menu does not lose the request, which stays among the messages heard until Asked
    // reads it.
    menu.Hide();
    EXPECT_EQ(Asked(), "UI_Ranking 3");

    Load("UI_Lobby_Party_Invite");
    // Bert is put in both lists so that he counts as a friend whichever way they are compared.
    Post<SM_K7_Req_FriendList>([](auto& msg) { msg.listFollow = msg.listFollower = {Pilot(5, "Bert")}; });
    Wait();
    EXPECT_EQ(TextOf("lbl_Pilot_Name"), "Bert");
    ExpectFlawless("UI_Lobby_Party_Invite", "lobby_invite_screen");
}

TEST_F(Lobby, PortraitAndBalloonsDrawIntoTextures) {
    auto& portrait = static_cast<UI_BaseAirplaneView&>(Load("UI_Potrait_Airplane_RTT"));
    EXPECT_FALSE(Sees("Trn_Airplane_Flying"));
    portrait.SetAirplaneInfo(41);
    EXPECT_TRUE(portrait.m_bRefreshModel && Sees("Trn_Airplane_Flying"));
    portrait.SetAirplaneInfo(41);
    // Nothing waits between the two calls, so the flag has gone down because plane 41 was already
    // set, not because a frame has used it up.
    EXPECT_FALSE(portrait.m_bRefreshModel);
    EXPECT_EQ(portrait.GetRenderTexture()->width, 512);
    Wait();
    // The place for the plane is seen at once, but its model is there only after the wait.
    EXPECT_TRUE(Find("Trn_Airplane_Flying").GetInChildren<Model_Airplane_Flying>().at(0)->m_goMainObject);

    auto* pBalloon = ResourceMgr::LoadPrefab<UI_Object_GloryBallon>(nullptr, "UI_Object_GloryBallon_Allies");
    Wait();
    pBalloon->Show();
    EXPECT_EQ(Find("Trn_RTT_Camera").Get<Camera>()->target, pBalloon->GetRenderTexture());
    EXPECT_EQ(pBalloon->GetRenderTexture()->width, 230);
}

TEST_F(Lobby, TheTownFliesItsObjectsAndPlacesButtons) {
    auto& town = *UI_Main_Town::Load();
    Wait(0.5);
    auto& flyer = Find("UI_Object_Airborn/Trn_Target3").transform;
    // Copied by value, while flyer is a reference that keeps moving; otherwise the distance would
    // come out as 0.
    const vec3 before = flyer.Position();
    Wait(1);
    // The flyer covers about four units in a second. The half unit of leeway allows for uneven
    // frames.
    EXPECT_NEAR(glm::distance(before, flyer.Position()), 4, 0.5);
    Picture("lobby_town");
    // Turns a place in the world back into the interface's own units with the inverse of its root
    // matrix. The 1 makes it a point, so that the root's offset counts too.
    auto unitsOf = [&](vec3 at) { return vec2(glm::inverse(_UIMgr::GetTransform()->Matrix()) * vec4(at, 1)); };
    EXPECT_LT(unitsOf(town.GetButtonPosition(town.Hangar)).x, -100);
    // A place as far out as x = 1000 has to come back at 800 units.
    EXPECT_NEAR(unitsOf(town.GetButtonPosition(vec3(1000, 0, 0))).x, 800, 0.1);
}

TEST_F(Fighter, TheObserversVeilFollowsTheHerosDeath) {
    auto& veil = Load("UI_Observer");
    // The veil is tested for a running battle, so there is no point in going on in another phase.
    ASSERT_EQ(SceneMgr_InGame::nPhase(), SceneMgr_InGame::Phase::Playing);
    hero().enabled = false; // or he would get up again
    // The third round matters as well: the veil must lift again when the hero lives, and each
    // change has just one frame to show.
    for (bool bIsLive : {true, false, true}) {
        hero().m_bIsLive = bIsLive;
        Frame();
        EXPECT_EQ(veil.m_bIsShow, !bIsLive);
        if (!bIsLive) Picture("lobby_observer");
    }
}
}

TEST_F(Hero, StayingShowsItsRewardsAndCountsDown) {
    Open("UI_StayConnected_Detail_Popup");
    ExpectFlawless("UI_StayConnected_Detail_Popup", "stay_connected");
    EXPECT_EQ(TextOf("lbl_StayConnected_ItemValue00"), "3,000");
    EXPECT_FALSE(Sees("lbl_StayConnected_ItemValue04")) << "an item has no amount";
    // The text is kept and only compared for a difference, so the test does not depend on how much
    // time is left.
    const auto szBefore = TextOf("lbl_StayConnected_GiveNext_Time");
    Wait(2);
    EXPECT_NE(TextOf("lbl_StayConnected_GiveNext_Time"), szBefore);
}
