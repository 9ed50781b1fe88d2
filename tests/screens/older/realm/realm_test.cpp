/*
 * Plays the realm war, its rankings, the battle rooms and the choice of a side against faked
 * server answers. AddNode fills the place tables and the shared war data, and each test that needs
 * places calls it before it loads a screen. From there a test taps, hands over a server message
 * with Answer or posts one to the client with Post, and checks the texts on screen and the
 * requests that went out. Flights on the area map take time, so those tests wait for the mark
 * before they go on.
 */
#include "app/messages/older_guild.h"
#include "app/messages/scenes.h"
#include "app/msg_mgr.h"
#include "lobby.h"
#include "records/notices.h"
#include "records/older/town.h"
#include "screens/older/realm/area_map.h"
#include "state/data.h"
#include "state/older_user_data.h"
#include "tables/pvp.h"
#include "tables/realm_war.h"
#include "tables/strings.h"
#include "texts/realm.h"
#include "texts/town.h"

class Realm : public InLobby {
protected:
    // Calls Begin() and not InLobby::SetUp, so the tests that go through OpenScreen have to call
    // Enter() themselves first.
    void SetUp() override { Begin(); }
    static Data& data() { return *K7DAziMgr::pData(); }

    // Place n of the first area; its number in the table is 100 + n.
    static _RVRNode& AddNode(int32_t n, NATION nOwner, const char* szLinks, int32_t nAttribute = 0) {
        InfozMgr::Instance().Add<RVRNodeNameStringInfo>(n).szString_KOR = Format("Ford {0}", n);
        auto& row = InfozMgr::Instance().Add<RVRNodeInfo>(100 + n);
        // Two numbers lead to a place: the screen and the links use nNodeIdx (2), the server
        // messages use the row's nIdx (102). Mixing them up makes an answer miss its place.
        row.nNodeIdx = row.nNameIdx = n;
        row.nWarType = n % 5;
        row.nOwner = Int(nOwner);
        row.szLinkedNodez = szLinks;
        row.nAttribute = nAttribute;
        // The index operator makes the entry if it is new. SetInfoz comes after the row is filled,
        // and the node info returned here lets a caller change the state afterwards, as the flight
        // test does for places 9 and 10.
        auto& node = data().rvrlistdata.rvrNodeDataDic[row.nIdx];
        node.SetInfoz(row);
        return *node.rvrNodeInfo;
    }
    // Copies the player's own record so that the fields not set here hold usable values. The
    // nickname starts with a markup tag on purpose: it must come out on screen letter for letter.
    static Ptr<_PCSimpleInfo> Pilot(NATION nNation) {
        auto pPilot = Make<_PCSimpleInfo>(*K7DAziMgr::pPCInfo());
        pPilot->szNickName = "[b]Ada";
        pPilot->nNationCode = Int(nNation);
        return pPilot;
    }

    // The mark and the place hang under different parents, so the place's world position is first
    // brought into the space of the mark's parent. Less than one unit apart counts as being there.
    bool IsMarkOn(const char* szPlace) {
        auto& mark = Find("trn_UserPos").transform;
        return glm::distance(mark.LocalPosition(), mark.Parent()->ToLocal(Find(szPlace).transform.Position())) < 1;
    }
    // Gives the Allies four entries and the Axis one, so a test can tell the sides apart by row
    // count and by name. Ranks 1 to 3 show a medal, and rank 4 is the first to show its number.
    void AnswerRankings() {
        Answer<SM_K7_Req_RVRNodeList>([](auto& msg) {
            msg.nErrCode = ERRCODE::SUCCESS;
            msg.nMyRvRRank = 12;
            msg.nMyRvRRankPoint = 340;
            for (int32_t nRank = 1; nRank <= 4; ++nRank) {
                auto pEntry = Make<_RankPCInfo>(*K7DAziMgr::pPCInfo(), 0);
                pEntry->nRanking = nRank;
                pEntry->szNickName = "Lantern";
                msg.rvrAlliRankPCInfoz.push_back(pEntry);
            }
            msg.rvrAxisRankPCInfoz.push_back(Make<_RankPCInfo>(1, "Shadow", 0));
        });
    }
};

// With no place in the tables the share of each side would be a division by zero; the label has to
// read 0.0 instead.
TEST_F(Realm, TheWarScreenStandsWithoutAnyPlace) {
    Load("UI_RVR");
    EXPECT_TRUE(Sent<CM_K7_Req_RVRNodeList>()->bIsView);
    EXPECT_EQ(TextOf("lbl_RVR_Percent_Allies"), "0.0");
    EXPECT_FALSE(Sees("lbl_RVR_Time_Remaining_Value"));
    // Messages in which nothing is set must leave the screen standing, just as a refused entry
    // must end in a message to the player.
    Answer<SM_K7_Msg_RVRNodeRefresh>([](auto&) {});
    Answer<SM_K7_Req_RVRNodeList>([](auto&) {});
    Answer<SM_K7_Req_RVREnter>([](auto& msg) { msg.nErrCode = ERRCODE::RVRENTER_FAIL_FULL; });
    EXPECT_EQ(Message(), Lang(Say::NoRoomLeft));

    // The sum has seven digits. 1234 is filled up with zeros in front, 98765432 loses its leading
    // 9, and a sum below zero shows as zeros.
    for (auto [nTax, szDigits] : {std::pair{1234, "0001234"}, {98765432, "8765432"}, {-5, "0000000"}}) {
        Answer<SM_K7_Req_TaxInfo>([n = nTax](auto& msg) { msg.nTax = n; });
        Wait(10);
        std::string szShown;
        // Every digit is a list item of its own, 00 being the leftmost, so the texts joined in
        // this order give the number as it is read.
        for (int i = 0; i < 7; ++i)
            szShown += TextOf(Format("pref_RVR_RewardGhem_ListItem0{0}/lbl_RVR_RewardGhem_Number00", i));
        EXPECT_EQ(szShown, szDigits);
    }

    Tap("btn_AreaMap1");
    EXPECT_EQ(FindAll("btn_NodeIcon").size(), 16);
    Tap("pref_Node03/btn_NodeIcon");
    // The first close only leads from the area map back to the overview. The second leaves the
    // screen, which sends the list request once more with bIsView false.
    Tap("UI_RVR/btn_Close");
    EXPECT_TRUE(Sees("btn_AreaMap1"));
    Tap("UI_RVR/btn_Close");
    EXPECT_FALSE(Sees("btn_AreaMap1"));
    EXPECT_FALSE(Sent<CM_K7_Req_RVRNodeList>()->bIsView);
}

TEST_F(Realm, TheClockCountsTheLastHalfHourDown) {
    auto& war = InfozMgr::Instance().Add<RVRScheduleInfo>(1);
    // The chained assignment puts the schedule and the player's server into the same group.
    war.szServiceGroup = data().strServiceGroup = "A";
    war.nStartTime = 1240;
    war.nEndTime = 1300;
    war.nGMT = -8; // where it is noon
    InfozMgr::Instance().Prepare();
    Load("UI_RVR");
    // From noon to 12:40 there are 40 minutes left, more than half an hour, so the label holds the
    // general text for the next war and no countdown.
    EXPECT_EQ(TextOf("lbl_RVR_Time_Remaining_Value"), data().GetNextRVRTimeString());
    // At 12:20 there are 20 minutes left, and the second waited below brings the clock to 19
    // minutes and some seconds.
    Skip(20 * 60);
    Wait(1);
    EXPECT_THAT(TextOf("lbl_RVR_Time_Remaining_Value"), testing::StartsWith("19:"));
    ExpectFlawless("UI_RVR", "older_realm_clock");
    // Now it is past 12:45, between the start at 12:40 and the end at 13:00, so the start label
    // takes the countdown's place.
    Skip(25 * 60);
    Wait(1);
    EXPECT_TRUE(Sees("lbl_RVR_Time_Start"));
    EXPECT_FALSE(Sees("lbl_RVR_Time_Remaining_Value"));
}

// Places 1 and 7 are both linked to the base but not to each other. A new goal chosen in
// mid-flight therefore sends the mark back to 0 before it sets out for 7.
TEST_F(Realm, ANewGoalTurnsTheMarkBackFirst) {
    AddNode(0, NATION::ALLI, "1,7", 1);
    AddNode(1, NATION::ALLI, "0");
    AddNode(7, NATION::ALLI, "0");
    Load("UI_RVR");
    Tap("UI_RVR/btn_Tab1");
    EXPECT_TRUE(IsMarkOn("pref_Node00")) << "its base";
    auto select = [](int32_t n) {
        Post<_Msg4Client_UI_RVR_SelectNodeItem>([n](auto& msg) { msg.nTargetNodeIdx = n; });
    };
    select(1);
    Wait(0.6);
    // The mark must have left the base by now. Otherwise the wait for its return below would
    // succeed at once and prove nothing.
    ASSERT_FALSE(IsMarkOn("pref_Node00"));
    select(7);
    EXPECT_TRUE(WaitUntil([&] { return IsMarkOn("pref_Node00"); }, 2.5));
    // The flight that was broken off must not be reported as a move.
    EXPECT_FALSE(Last<_Msg4Client_UI_RVR_MovePlane>());
    EXPECT_TRUE(WaitUntil([&] { return IsMarkOn("pref_Node07"); }, 3.5));
}

TEST_F(Realm, APlaceOnAWorldMapHasNoNameAndTakesNoTap) {
    AddNode(0, NATION::ALLI, "", 1);
    Load("UI_RVR");
    Tap("UI_RVR/btn_Tab1");
    EXPECT_TRUE(Sees("pref_Node00/lbl_NodeName"));
    // The third argument switches the item to its world map form: the icon stays, the name goes,
    // and a tap no longer posts a selection.
    Find("pref_Node00/UI_RVR_NodeItem").Get<UI_RVR_NodeItem>()->SetNodeInfo(0, 0, true);
    EXPECT_FALSE(Sees("pref_Node00/lbl_NodeName"));
    EXPECT_TRUE(Sees("pref_Node00/trn_NodeIcon_BlueL"));
    TapAt("pref_Node00/btn_NodeIcon");
    EXPECT_FALSE(Last<_Msg4Client_UI_RVR_SelectNodeItem>());
}

TEST_F(Realm, WaysLeadOverOwnPlacesAndTheEarlierLinkWins) {
    // The order of the links matters. Places 2 and 1 both reach 3 in two steps, and 2 is named
    // first, so the way is 0, 2, 3. Place 4 stands before both and is linked to 3 as well, but it
    // belongs to the enemy and cannot be passed through.
    AddNode(0, NATION::ALLI, "4,2,1", 1);
    AddNode(1, NATION::ALLI, "0,3");
    AddNode(2, NATION::ALLI, "0,3");
    AddNode(3, NATION::AXIS, "1,2,5");
    AddNode(4, NATION::AXIS, "0,3");
    AddNode(5, NATION::AXIS, "3");
    auto& map = Load<UI_RVR_AreaMap>();
    map.SetArea(RVR_AREA::Europe);
    EXPECT_THAT(map.CheckPathFinder(0, 3), ElementsAre(0, 2, 3));
    // An enemy place may be the goal, though not a stop on the way.
    EXPECT_THAT(map.CheckPathFinder(0, 4), ElementsAre(0, 4));
    // Place 5 hangs on 3 alone, which is the enemy's, so no way is left. Place 9 has no row at all
    // and also gives an empty way.
    EXPECT_THAT(map.CheckPathFinder(0, 5), IsEmpty());
    EXPECT_THAT(map.CheckPathFinder(0, 9), IsEmpty());
}

TEST_F(Realm, TheMarkFliesToAnEnemyPlaceAndThePlayerJoinsItsBattle) {
    AddNode(0, NATION::ALLI, "1", 1);
    AddNode(1, NATION::ALLI, "0,2", 3);
    AddNode(2, NATION::AXIS, "1", 6);
    AddNode(8, NATION::AXIS, "", 1);
    AddNode(9, NATION::ALLI, "").nState = RVR_STATE::WAIT;
    AddNode(10, NATION::AXIS, "").nState = RVR_STATE::WAR;
    Enter();
    OpenScreen("UI_RVR");
    AnswerRankings();
    // The two texts are joined into one check: the Allies hold 0, 1 and 9, which makes 3, and the
    // first battle zone listed is Ford 9.
    EXPECT_EQ(TextOf("lbl_RVR_Alliance_Count0") + TextOf("lbl_BattleZone_Context0"), "3Ford 9");
    ExpectFlawless("UI_RVR", "older_realm_overview");
    Tap("UI_RVR/btn_Tab1");
    ExpectFlawless("UI_RVR", "older_realm_map");

    Tap("pref_Node08/btn_NodeIcon"); // their base
    EXPECT_FALSE(Last<_Msg4Client_UI_RVR_SelectNodeItem>());
    Wait(2.1);
    Tap("pref_Node02/btn_NodeIcon");
    // The tap starts a flight over place 1, so the request for the battle may take a while to go
    // out.
    ASSERT_TRUE(WaitUntil([&] { return Sent<CM_K7_Req_RVRNodeBattleInfo>(); }, 6));
    WaitForFrame();
    // The last leg started from 1, which shows that the mark followed the links and did not fly
    // straight from 0.
    EXPECT_EQ(Last<_Msg4Client_UI_RVR_MovePlane>()->nFromIdx, 1);
    EXPECT_TRUE(IsMarkOn("pref_Node02"));

    // The answer for 101 concerns another place and must change nothing, so the second round still
    // finds the count at 0. Only the answer for 102 fills the popup.
    for (int32_t nNodeIdx : {101, 102}) {
        EXPECT_EQ(TextOf("pref_Allies/lbl_Side_UserCount"), "[0/5]");
        Answer<SM_K7_Req_RVRNodeBattleInfo>([&](auto& msg) {
            msg.nErrCode = ERRCODE::SUCCESS;
            msg.nNodeIdx = nNodeIdx;
            for (int i = 0; i < 7; ++i) msg.listMissionPCInfo.push_back(Pilot(NATION::ALLI));
            msg.listMissionPCInfo.push_back(Pilot(NATION::AXIS));
            msg.listMissionPCInfo.push_back(Pilot(NATION::MIDDLE));
        });
    }
    // Seven allied pilots were sent, but the count ends at 6. It may pass the limit of 5 that is
    // shown beside it.
    EXPECT_EQ(TextOf("pref_Allies/lbl_Side_UserCount"), "[6/5]");
    EXPECT_EQ(TextOf("pref_Axis/lbl_PlayerInfo_NickName"), "[b]Ada");
    ExpectFlawless("UI_RVR_Popup", "older_realm_node");
    Tap("UI_RVR_Popup/pref_FrameWork_Button_TypeD_Apply");
    ASSERT_TRUE(Sent<CM_K7_Req_RVREnter>());
    EXPECT_EQ(Sent<CM_K7_Req_RVREnter>()->nNodeIdx, 102);

    Tap("btn_RVR_Ranking");
    WaitForFrame(); // which must not keep the place's popup shut afterwards
    Tap("UI_RVR_Ranking_Popup/pref_FrameWork_Button_TypeC");
    Wait(2.1);
    Tap("pref_Node02/btn_NodeIcon");
    WaitForFrame();
    // The popup opens empty again and does not keep the 6 from its last visit.
    EXPECT_EQ(TextOf("UI_RVR_Popup/pref_Allies/lbl_Side_UserCount"), "[0/5]");
}

TEST_F(Realm, TheRankingShowsTheChosenSide) {
    Open("UI_RVR_Ranking_Popup");
    Wait();
    EXPECT_TRUE(Sees("lbl_Ranking_NoRows"));
    AnswerRankings();
    Wait();
    EXPECT_EQ(FindAll("txr_Medal").size(), 3);
    EXPECT_EQ(TextOf("lbl_Place"), "4");
    EXPECT_EQ(TextOf("lbl_RVR_Player_Ranking"), "12");
    ExpectFlawless("UI_RVR_Ranking_Popup", "older_realm_ranking");
    Tap("btn_RVR_Ranking_Axis");
    Wait();
    EXPECT_EQ(TextOf("lbl_RVR_User_NickName"), "Shadow");
}

TEST_F(Realm, TheRankingPanelAsksAndAppearsAndTheLegendStands) {
    // The panel asks for the list by itself as soon as it is loaded. The reference is kept so that
    // it can be hidden before the legend is shown.
    auto& panel = Load("UI_RVR_Ranking");
    ASSERT_TRUE(Sent<CM_K7_Req_RVRNodeList>());
    AnswerRankings();
    EXPECT_EQ(FindAll("lbl_RVR_User_NickName").size(), 4);
    ExpectFlawless("UI_RVR_Ranking", "older_realm_panel");
    Tap("btn_RVR_Ranking_Axis");
    AnswerRankings();
    EXPECT_EQ(TextOf("lbl_RVR_User_NickName"), "Shadow");
    panel.Hide();

    Load("UI_RVR_Mode_Info").Show();
    EXPECT_THAT(TextOf("UI_RVR_Mode_Info"), HasSubstr(Lang(Say::WallByWallBothSides)));
    ExpectFlawless("UI_RVR_Mode_Info", "older_realm_legend");
}

TEST_F(Realm, RoomsShowTheirMembersOrTheirRewards) {
    Enter();
    OpenScreen("UI_PVP");
    EXPECT_TRUE(Sees("lbl_PVP_NoRooms"));
    EXPECT_TRUE(Sent<CM_K7_Req_PVPRoomList>()->bIsView);

    InfozMgr::Instance().Add<PVPRewardInfo>(0).nWinExp = 250;
    Answer<SM_K7_Req_PVPRoomList>([&](auto& msg) {
        for (int32_t nRoom : {0, 1, 2}) {
            auto& row = InfozMgr::Instance().Add<PVPRoomInfo>(nRoom);
            row.nRoomNameIdx = Say::RealmNorth + nRoom;
            row.nMinLevel = 10;
            row.nMaxLevel = 20;
            auto pRoom = Make<_PVPRoomInfo>();
            pRoom->nIdx = nRoom;
            pRoom->nState = PVP_STATE::WAIT;
            // Room 0 gets 13 pilots and shows 12, the others get 3 and show 3. The null entry
            // added to each list is not counted.
            for (int i = 0; i < (nRoom ? 3 : 13); ++i) pRoom->listMissionPCInfo.push_back(Pilot(NATION::ALLI));
            pRoom->listMissionPCInfo.push_back(nullptr);
            msg.roomList.push_back(pRoom);
        }
    });
    EXPECT_EQ(TextOf("pref_PVP_ListItem00/lbl_PVP_MixedList_UserLimit"), "12 / 10");
    EXPECT_EQ(TextOf("pref_PVP_ListItem01/lbl_PVP_MixedList_UserLimit"), "3 / 10");
    Tap("pref_PVP_ListItem02/btn_PVP_Info");
    EXPECT_EQ(TextOf("lbl_PVP_Reward_Ranking_1_Exp_Value"), "250");
    // Room 2 now shows its rewards where its members were, so just the other two rooms still have
    // a count.
    EXPECT_EQ(FindAll("lbl_PVP_MixedList_UserLimit").size(), 2);
    ExpectFlawless("UI_PVP", "older_rooms");
    Tap("pref_PVP_ListItem01/btn_EnterPVP");
    ASSERT_TRUE(Sent<CM_K7_Req_PVPEnter>());
    EXPECT_EQ(Sent<CM_K7_Req_PVPEnter>()->nRoomIdx, 1);
}

TEST_F(Realm, TheTotalRankingAsksForItsColumnAndPage) {
    auto pRecord = Make<_Record_PilotBattle>();
    pRecord->pvpRecord = Make<_BattleRecord>();
    pRecord->pvpRecord->nKill = 7;
    pRecord->pvpRecord->nDeath = 3;
    my().older->recordPilotBattle = pRecord;
    auto answer = [&](RANKING_TAB nTab) {
        Answer<SM_K7_Req_TotalRanking>([&](auto& msg) {
            msg.nErrCode = ERRCODE::SUCCESS;
            msg.nRankingTab = nTab;
            msg.nMyRanking = 8;
            msg.nLastPage = 3;
            for (int32_t nRank = 1; nRank <= 4; ++nRank) {
                auto pEntry = Make<_TotalRankPCInfo>();
                pEntry->nRanking = nRank;
                pEntry->microPCInfo = Make<_MicroPCInfo>(*Pilot(NATION::ALLI));
                // The fourth entry has no battle record. Its row has to end after the level
                // instead of failing on the null.
                if (nRank < 4) pEntry->battleRecord = pRecord;
                msg.rankPCInfoz.push_back(pEntry);
            }
        });
    };
    Open("UI_Ranking");
    EXPECT_EQ(Sent<CM_K7_Req_TotalRanking>()->nRankingTab, RANKING_TAB::TOTAL_KILL);
    Tap("pref_FrameWork_ColumnTab/btn_Tab4");
    Answer<SM_K7_Req_TotalRanking>([](auto&) {});
    Tap("btn_PageDown");
    EXPECT_EQ(Sent<CM_K7_Req_TotalRanking>()->nRankingTab, RANKING_TAB::TOTAL_DEATH);
    EXPECT_EQ(Sent<CM_K7_Req_TotalRanking>()->nPage, 1);

    // A change of the main tab starts over with the first column and page 0, whatever was chosen
    // before.
    Tap("pref_FrameWork_MainTab/btn_Tab2");
    EXPECT_EQ(Sent<CM_K7_Req_TotalRanking>()->nRankingTab, RANKING_TAB::PVP_KILL);
    EXPECT_EQ(Sent<CM_K7_Req_TotalRanking>()->nPage, 0);
    // An answer for another tab than the chosen one is dropped, so the list stays empty until the
    // one for PVP_KILL comes.
    answer(RANKING_TAB::RVR_KILL);
    EXPECT_TRUE(Sees("lbl_Ranking_NoRows"));
    answer(RANKING_TAB::PVP_KILL);
    // The ratio comes from the record above: 7 kills over 3 deaths gives 2.33.
    EXPECT_EQ(TextOf("pref_Ranking_ListItem00"), "1 | [b]Ada | 1 | 7 | 3 | 0 | 2.33 | 0 | 0 | 0");
    EXPECT_EQ(TextOf("pref_Ranking_ListItem03"), "4 | [b]Ada | 1");
    EXPECT_EQ(TextOf("pref_RankingMyInfo/lbl_Ranking_MyInfo0"), "8");
    ExpectFlawless("UI_Ranking", "older_total_ranking");
}

TEST_F(Realm, ASideIsChosenOnceAndARefusedPilotEndsTheGame) {
    // Place 0 goes to the Axis and 1 to 3 to the Allies, and three of four make the 75.0% checked
    // below.
    for (int32_t n : {0, 1, 2, 3}) AddNode(n, n ? NATION::ALLI : NATION::AXIS, "");
    Load("UI_Title_Frame");
    Wait(1.2);
    Post<SM_K7_Req_NickNameCheck>();
    Wait();
    EXPECT_NE(Message(), "") << "the login tells that the name is refused";
    EXPECT_FALSE(Sees("btn_Camp_Allies_Join"));
    Post<SM_K7_Req_NickNameCheck>([](auto& msg) { msg.nErrCode = ERRCODE::SUCCESS; });
    Wait();
    EXPECT_EQ(TextOf("lbl_Camp_Infor_AlliesRVRPercent"), "75.0%");
    ExpectFlawless("UI_Camp", "older_camp");
    Tap("btn_Camp_Allies_Join");
    Tap("UI_Common_Popup/pref_FrameWork_Button_TypeD_Apply");
    ASSERT_TRUE(Last<_Msg4Client_UI_Login_Nation>());
    EXPECT_EQ(Last<_Msg4Client_UI_Login_Nation>()->nNation, NATION::ALLI);
    // The choice has been made, so a tap on the other side must not ask again.
    Tap("btn_Camp_Axis_Join");
    EXPECT_EQ(Message(), "");

    Post<SM_K7_CreateUserInfo>([](auto& msg) { msg.nErrCode = ERRCODE::FAIL; });
    Wait();
    EXPECT_FALSE(Sees("btn_Camp_Allies_Join"));
    // The order of these three checks matters: the game goes on while the refusal is on screen and
    // quits once Message() has dealt with it.
    EXPECT_FALSE(client->engine.world.quit);
    EXPECT_NE(Message(), "");
    EXPECT_TRUE(client->engine.world.quit);
}
