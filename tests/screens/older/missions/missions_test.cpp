/*
 * Builds small tables of stages, challenges, raids and quests in memory, opens the older mission
 * screens on them and plays the server's part by posting its answers. A test first adds rows and
 * progress, then enters the lobby and opens a screen, because the screen draws what the tables and
 * the player's data hold by then. Taps are judged by the requests they send, and answers by the
 * texts, marks and popups they leave. The helpers number their rows by fixed sums, so an expected
 * name or number can be worked out from the call that made it.
 */
#include "app/messages/contents.h"
#include "app/messages/items.h"
#include "lobby.h"
#include "records/battle_results.h"
#include "records/battle_room_messages.h"
#include "records/items.h"
#include "records/older/quests.h"
#include "screens/older/missions/mission_popup.h"
#include "state/older_user_data.h"
#include "tables/areas.h"
#include "tables/items.h"
#include "tables/quests.h"
#include "tables/strings.h"
#include "texts/common.h"
#include "texts/quests.h"
#include "texts/town.h"
#include "ui/common_popup.h"

// SetUp only begins; the adding helpers are static and can be used before the lobby is entered.
class Sorties : public InLobby {
protected:
    void SetUp() override { Begin(); }
    // The key is auto because the tables differ: the pages of areas go by text such as "0_1", the
    // others here by number.
    template <class T> static T& Add(auto key) { return InfozMgr::Instance().Add<T>(key); }
    // Puts a text into the column that the screens read in these tests, which is why "Ford 2" can
    // be expected word for word.
    template <class T> static void Name(int32_t nIdx, const std::string& szText) { Add<T>(nIdx).szString_KOR = szText; }
    // Takes a real item from the fourth row of the item table instead of fixing its number here.
    // The table needs at least four rows.
    static int32_t Prize() { return InfozLib::Sheet<ItemInfo>()[3]->nIdx; }

    // Makes one page of the map with four stages in a chain. Area 0 gets stages 1 to 4 and area 1
    // gets 5 to 8, so "Ford 5" is the first stage of the second page.
    static void AddArea(int32_t nArea) {
        auto& page = Add<After_AreaMissionButtonPosInfoz>(Format("0_{0}", nArea));
        page.szAreaBGImg = "Scene_TimeBoss";
        page.nMissionInfoIdx_0 = nArea * 4 + 1;
        page.nMissionInfoIdx_1 = nArea * 4 + 2;
        page.nMissionInfoIdx_2 = nArea * 4 + 3;
        page.nMissionInfoIdx_3 = nArea * 4 + 4;
        page.fButtonPosX_0 = -396;
        page.fButtonPosX_1 = -132;
        page.fButtonPosX_2 = 132;
        page.fButtonPosX_3 = 396;
        page.fButtonPosY_1 = page.fButtonPosY_3 = 110;
        page.fGivItemY_0 = -226;
        page.fArrowPosX_0 = -264;
        page.fArrowPosX_2 = 264;
        page.fArrowPosY_0 = page.fArrowPosY_1 = 150;
        page.szArrowImg_0 = "Trn_Miision_Icon_Arrow_Right_Angle";
        page.szArrowImg_1 = "Trn_Miision_Icon_Arrow_Down_Angle";
        page.szArrowImg_2 = "trn_Miision_Icon_Arrow_Right"; // no such piece
        for (int32_t i = 0; i < 4; ++i) {
            const int32_t n = nArea * 4 + i + 1;
            Name<MissionName>(n, Format("Ford {0}", n));
            auto& stage = Add<AreaInfoz_Origin>(n);
            stage.nArea = nArea;
            stage.nStage_MK2 = i;
            stage.nNameIdx_Alliance = n;
            // Each stage waits for the one before it, across pages too: 5 waits for 4. Stage 1
            // gets 0, which is no stage, so it is open from the start.
            stage.nBeforeClearIdx = n - 1;
            // Stage 1 becomes "Mission-01-00-00-0101". Its last number is the 101 that the tests
            // hand to UpdateMissionClear to mark it as cleared.
            stage.szClassifiedMissionIdx_Alliance = Format("Mission-01-00-00-{0:D4}", 100 + n);
            stage.szMissionIcon_Allience = stage.szMissionImg_Alliance = "Icon_Power";
            stage.nFuel = 5;
            stage.nSuccessExp = 1200;
            stage.nSuccessGhem = 300;
            // The column is a float. With 0.9 added, a reader that rounds instead of cutting off
            // would land on the next item.
            stage.fRewardItemInfoIdx = float(Prize()) + 0.9f;
            // Of these three entries only 41 can be used: the first is no number and the last no
            // known plane. The popup is expected to name just one enemy.
            stage.szEnemyIdxz_Allience = "x,41,987654";
        }
    }
    // Stage n of challenge nIdx gets the key nIdx * 100 + n, so stage 3 of challenge 1 is 103.
    // This holds for up to 99 stages; with none, the challenge is still listed but empty.
    static void AddChallenge(int32_t nIdx, int32_t nStages, int32_t nMinLV) {
        Name<ChallengeNameStringInfo>(nIdx, Format("Trial {0}", nIdx));
        auto& row = Add<ChallengeInfo>(nIdx);
        row.nNameIdx = nIdx;
        row.nMinLV = nMinLV;
        row.szBGTexture = "Scene_Arena";
        row.szMainTexture = "Icon_Trophy";
        for (int32_t n = 1; n <= nStages; ++n) {
            Name<MissionName>(nIdx * 100 + n, Format("Gate {0}", n));
            auto& stage = Add<ChallengeStageInfo>(nIdx * 100 + n);
            stage.nChallengeIdx = nIdx;
            stage.nStage = n;
            // Reads the key back from nIdx, which Add has to have filled in; the name above was
            // stored under the same number.
            stage.nNameIdx_Alliance = stage.nIdx;
            stage.szChallengeClassfiedIdx = Format("Challenge-{0}", stage.nIdx);
            stage.szTexture = "Scene_Arena";
            stage.nSuccessGhem = 12000;
            stage.nSuccessExp = 350;
            stage.nRewardItemInfoIdx = Prize();
        }
    }
    // Returns the stored row itself, so a test can change one field of it, as in
    // AddQuest(2).nMinLevel = 5.
    static QuestSetupInfo& AddQuest(int32_t nIdx, QUEST_RECVPOS nGiver = QUEST_RECVPOS::PUB_SINGER) {
        Name<QuestNameStringInfo>(nIdx, Format("Song {0}", nIdx));
        Name<QuestMsgStringInfo>(nIdx, "Somebody has taken the second verse. Bring it back <_docnt> times.");
        Name<QuestFinishMsgStringInfo>(nIdx, "It rhymes again.");
        auto& quest = Add<QuestSetupInfo>(nIdx);
        quest.nRecvPos = Int(nGiver);
        quest.nIsOnOff = 1;
        quest.nNationCode = Int(NATION::MIDDLE);
        quest.nMinLevel = 1;
        quest.nDoCnt = 4;
        quest.nRewardGhem = 12000;
        quest.nRewardExp = 350;
        // The prize is listed twice around an entry that is no number, so the list cannot be read
        // by trusting every part of it.
        quest.szRewardItemInfoIdxz = Format("{0},x,{0}", Prize());
        return quest;
    }
    // The kind of record tells how far the quest is: _QuestDoInfo for one under way,
    // _QuestClearInfo for one whose task or reward is done.
    template <class Record> static Ptr<Record> Quest(int32_t nIdx) {
        auto pQuest = Make<Record>();
        pQuest->nQuestIdx = nIdx;
        return pQuest;
    }
    void Guide(int32_t nButtonIdx) { // the tutorial presses it
        Post<_Msg4Client_Tutorial_Guide_ButtonClicked>([&](auto& msg) { msg.nButtonIdx = nButtonIdx; });
        // A press by the tutorial may load a screen or a popup, so it waits for the frame as
        // TapAndLoad does.
        WaitForFrame();
    }
    void TapAndLoad(std::string_view path) {
        Tap(path);
        WaitForFrame();
    }
};

// No rows are added here, so the screens have to manage with tables that offer them next to
// nothing.
TEST_F(Sorties, EveryScreenStandsTheShippedTables) {
    Enter();
    EXPECT_FALSE(Sees("UI_Mission/pref_Mission_Panel"));
    for (auto* szScreen : {"UI_Challenge", "UI_Raid", "UI_Mission", "UI_Quest"}) {
        // Names the screen in the report of a failure, which the shared lines of the loop would
        // not tell.
        SCOPED_TRACE(szScreen);
        OpenScreen(szScreen);
        Picture(Format("missions_empty_{0}", szScreen));
        // The extra steps are chosen by what can be seen, so each screen goes through the ones it
        // has pieces for.
        if (Sees("btn_Mission_Arrow_Next")) {
            Tap("btn_Mission_Arrow_Next");
            Tap("UI_Mission/btn_Tab1");
            Tap("pref_Mission_Icon_ListItem00/btn_Mission_Icon");
            EXPECT_THAT(Message(), HasSubstr(Lang(Say::NothingKnownThereYet)));
        }
        if (Sees("btn_Giver0")) {
            Wait(8);
            Tap("btn_Giver0");
            Wait();
            EXPECT_EQ(TextOf("lbl_Quest_None"), Lang(Say::NothingToDoHere));
            Tap("UI_Quest/btn_Close");
        }
        Tap(Format("{0}/btn_Tip", szScreen));
        Wait(0.6);
        // Back must take away the tip alone, because the screen's own close button is still needed
        // right after it.
        Back();
        Tap(Format("{0}/btn_Close", szScreen));
        EXPECT_FALSE(Sees(Format("{0}/btn_Close", szScreen)));
    }
}

TEST_F(Sorties, TheWeekShowsItsSamples) {
    Enter();
    OpenScreen("UI_7Day_Event");
    // The rows count from 0, so row 02 is the third day.
    EXPECT_EQ(TextOf("pref_7Day_Event_ListItem02"), "Day 3 | Text Item 3");
    EXPECT_EQ(TextOf("pref_7Day_Event_ListItem_7Day"), "Day 7 | Text item 7");
    EXPECT_EQ(FindAll("trn_7Day_Event_Accept").size(), 1u);
    ExpectFlawless("UI_7Day_Event", "missions_week");
    Tap("UI_7Day_Event/pref_FrameWork_Button_TypeC");
    Wait();
    EXPECT_FALSE(Sees("UI_7Day_Event"));
}

TEST_F(Sorties, TheMapLeadsToTheNextStage) {
    AddArea(0);
    AddArea(1);
    InfozMgr::Instance().Prepare();
    // Clears stage 1 alone. The page must then show one cleared flag, one to play and two locked
    // ones.
    my().older->UpdateMissionClear(101, 1);
    Enter(false);
    OpenScreen("UI_Mission");
    EXPECT_TRUE(Sees("pref_Mission_Icon_ListItem00/trn_Mission_Flag_Clear_Alliance"));
    EXPECT_TRUE(Sees("pref_Mission_Icon_ListItem01/trn_Mission_Flag_Play"));
    EXPECT_EQ(FindAll("trn_Mission_Flag_Lock").size(), 2u);
    EXPECT_TRUE(Sees("trn_Miision_Icon_Arrow_Right_Angle"));
    // The third arrow of the page names a piece that does not exist, and it must be left out
    // without harm to the others.
    EXPECT_FALSE(Sees("trn_Miision_Icon_Arrow_Right"));
    ExpectFlawless("UI_Mission", "missions_map");

    sent.clear();
    Tap("btn_Mission_Previous");
    Tap("UI_Mission/btn_SubTab0");
    // The map is already on its first page, so neither going back nor choosing that page again may
    // bother the server.
    EXPECT_THAT(sent, IsEmpty());
    Tap("btn_Mission_Arrow_Next");
    Wait();
    EXPECT_TRUE(Sent<CM_K7_Req_MissionClearInfo>());
    Tap("UI_Mission/btn_Close");
    OpenScreen("UI_Mission");
    // The map was closed on the second page and comes back to it: 1 * 4 + 1 is 5.
    EXPECT_EQ(TextOf("pref_Mission_Icon_ListItem00/lbl_Mission_Name"), "Ford 5");
    EXPECT_FALSE(Sees("trn_Mission_Clear_Reward"));
    Tap("btn_Mission_Previous");
    Wait();

    // Stage 3 is locked, so the press at its place must open nothing. Stage 2, next, does open.
    TapAt("pref_Mission_Icon_ListItem02/btn_Mission_Icon");
    WaitForFrame();
    EXPECT_FALSE(UI_Mission_Popup::CheckIsShow());
    TapAndLoad("pref_Mission_Icon_ListItem01/btn_Mission_Icon");
    EXPECT_EQ(TextOf("UI_Mission_Popup/pref_FrameWork_PopupTitle_TypeA"), "Ford 2");
    EXPECT_TRUE(Sees("lbl_Mission_EnemyName0") && !Sees("lbl_Mission_EnemyName1"));
    Tap("btn_Mission_Popup_CheckBox");
    EXPECT_TRUE(Sees("trn_Mission_Popup_CheckBox_Mark"));
    ExpectFlawless("UI_Mission_Popup", "missions_stage");
    Tap("UI_Mission_Popup/pref_FrameWork_Button_TypeD_Apply");
    EXPECT_FALSE(UI_Mission_Popup::CheckIsShow());
    // Applying closes the popup and leaves the chosen stage as the current mission.
    EXPECT_EQ(K7DAziMgr::m_nCurrentMissionIdx(), 2);
}

TEST_F(Sorties, TheTutorialOpensTheFirstStageAndNeverShowsAnother) {
    AddArea(0);
    InfozMgr::Instance().Prepare();
    Enter();
    OpenScreen("UI_Mission");
    // Nothing has been cleared, yet stage 3 opens, because this test enters without the false of
    // the test above. The popup is closed again but has now been filled with "Ford 3".
    TapAndLoad("pref_Mission_Icon_ListItem02/btn_Mission_Icon");
    Tap("UI_Mission_Popup/pref_FrameWork_Button_TypeD_Cancel");
    Post<_Msg4Client_Tutorial_Guide_ButtonClicked>([](auto& msg) { msg.nButtonIdx = 3001; });
    // It stops at the first moment the popup is shown, so a title left over from stage 3 would be
    // caught in the next line before it could change.
    ASSERT_TRUE(WaitUntil(UI_Mission_Popup::CheckIsShow, 2));
    EXPECT_EQ(TextOf("UI_Mission_Popup/pref_FrameWork_PopupTitle_TypeA"), "Ford 1");
    // Button 3000 stands for leaving, and the popup must not stay behind over the map.
    Guide(3000);
    EXPECT_FALSE(UI_Mission_Popup::CheckIsShow());
}

TEST_F(Sorties, TheLobbyReopensTheMapOnArrival) {
    // The message comes before Enter: the option it carries has to be remembered until the lobby
    // is there to open the map.
    Post<_Msg4Client_SceneChange>([](auto& msg) {
        msg.nSceneIdx = SceneMgr_Lobby::nSceneIdx;
        msg.nOptionValue1 = 1;
    });
    Enter();
    EXPECT_TRUE(Sees("UI_Mission/btn_Close"));
}

TEST_F(Sorties, ARowIsLockedUntilTheStageBeforeIsCleared) {
    AddArea(0);
    my().older->UpdateMissionClear(101, 1);
    auto& row = Load<UI_Mission_ListItem>();
    row.GetGameObject().Add<UIPanel>().sortingOrder = 100; // it has no screen that would draw it
    row.Show();
    // With stage 1 cleared, 1 and 2 are open and 3 still waits for 2.
    for (auto [nStage, bLocked] : {std::pair(1, false), {2, false}, {3, true}}) {
        row.SetAreaInfo(Infoz<AreaInfoz_Origin>(nStage));
        EXPECT_EQ(Sees("trn_Mission_Lock"), bLocked) << nStage;
    }
    ExpectFlawless("UI_Mission_ListItem", "missions_row");
    // A row without a stage must hide instead of showing the last one.
    row.SetAreaInfo(nullptr);
    EXPECT_FALSE(row.m_bIsShow);
}

TEST_F(Sorties, AChallengeGoesOnAtItsNextStage) {
    // A long challenge, a short one, and one without stages whose level of 50 keeps the player
    // out.
    AddChallenge(1, 10, 1);
    AddChallenge(2, 2, 1);
    AddChallenge(3, 0, 50);
    InfozMgr::Instance().Prepare();
    Enter();
    OpenScreen("UI_Challenge");
    ExpectFlawless("UI_Challenge", "missions_challenges");
    TapAt("pref_Challenge_ListItem02/btn_EnterChallenge01");
    EXPECT_THAT(Message(), HasSubstr(Lang(Say::LevelTooLow)));

    Tap("pref_Challenge_ListItem00/btn_EnterChallenge");
    // With no progress known, just the first of the ten stages is open.
    EXPECT_EQ(FindAll("txr_Challenge_DetailView_Lock").size(), 9u);
    Answer<SM_K7_Req_ChallengePlayState>([](auto& msg) {
        auto pPlay = Make<_ChallengePlay>();
        pPlay->nChallengeIdx = 1;
        pPlay->nLastClearStage = 3;
        msg.nErrCode = ERRCODE::SUCCESS;
        msg.challengePlayList.push_back(pPlay);
    });
    // The answer arrives while the details are shown and must redraw them: stages 1 to 3 are
    // cleared.
    EXPECT_EQ(FindAll("txr_Challenge_DetailView_Clear").size(), 3u);
    ExpectFlawless("UI_Challenge", "missions_challenge");
    Tap("btn_BattleChallenge");
    ASSERT_TRUE(Sent<CM_K7_Req_ChallengeStart>());
    // The last cleared stage is 3, so the battle goes on at 3 + 1.
    EXPECT_EQ(Sent<CM_K7_Req_ChallengeStart>()->nStage, 4);
    Tap("btn_Challenge_Reset");
    ASSERT_TRUE(Sent<CM_K7_Req_ChallengeReset>());
    Answer<SM_K7_Req_ChallengeReset>([](auto& msg) {
        msg.nErrCode = ERRCODE::SUCCESS;
        msg.nChallengeIdx = 1;
    });

    Tap("pref_Challenge_ListItem01/btn_EnterChallenge");
    // The list has ten rows from the challenge before. Two stages must leave two of them in sight.
    EXPECT_EQ(FindAll("lbl_Challenge_DetailView_Number").size(), 2u) << "rows of the longer one have stayed";
    // The first Back leads from the details to the list and the second closes the screen.
    Back();
    Wait(0.6);
    EXPECT_TRUE(Sees("lbl_Challenge_Header_Title"));
    Back();
    EXPECT_FALSE(Sees("UI_Challenge/btn_Close"));
}

TEST_F(Sorties, ARaidIsIntroducedAndStarted) {
    for (int32_t n = 1; n <= 3; ++n) {
        Name<RaidNameStringInfo>(n, Format("Giant {0}", n));
        Name<RaidInfoStringInfo>(n, Format("It has woken {0} times before, and never in a good mood.", n));
        auto& raid = Add<RaidInfo>(n);
        raid.nName_Idx = n;
        // The number of the text in the popup is set apart from the raid's own: 2, 4 and 6 for
        // raids 1, 2 and 3.
        raid.nPopupPrefab = 2 * n;
        // The third raid asks for level 2, one more than the player has, so its gate can be tried.
        raid.nMinLV = n == 3 ? 2 : 1;
        raid.nStar4Mission = 4 + n;
        raid.szBGTexture = "Raid_BG_01";
        raid.szMainTexture = Format("Raid_Boss_00_Img_0{0}", n);
        raid.nRewardExp = 1234567;
        raid.fRewardItemInfoIdx = float(Prize());
        raid.szClassifiedMissionIdx = Format("Raid-00-00-00-000{0}", n);
    }
    Enter();
    OpenScreen("UI_Raid");
    EXPECT_EQ(TextOf("pref_Raid_ListItem00/lbl_Raid_Middle_ExpValue"), "1,234,567");
    ExpectFlawless("UI_Raid", "missions_raids");
    Tap("pref_Raid_ListItem00/btn_IconItemSlot");
    ASSERT_TRUE(Last<_Msg4Client_Common_Item_Compare_Popup>());
    TapAt("pref_Raid_ListItem02/btn_EnterRaid01");
    EXPECT_THAT(Message(), HasSubstr(Lang(Say::LevelTooLow)));

    TapAndLoad("pref_Raid_ListItem01/btn_EnterRaid");
    EXPECT_FALSE(Sees("lbl_Raid_Popup_Context")) << "there is no fourth scene";
    Tap("UI_Raid_Popup/pref_FrameWork_Button_TypeD_Cancel");
    TapAndLoad("pref_Raid_ListItem00/btn_EnterRaid");
    // Raid 1 points to text 2, so "2 times" shows that the popup goes by nPopupPrefab and not by
    // the raid. Raid 2 points to 4, past the three texts made above, and has to open without one.
    EXPECT_THAT(TextOf("lbl_Raid_Popup_Context"), HasSubstr("2 times"));
    ExpectFlawless("UI_Raid_Popup", "missions_raid");
    Tap("UI_Raid_Popup/pref_FrameWork_Button_TypeD_Apply");
    ASSERT_TRUE(Sent<CM_K7_Req_RaidStart>());
    EXPECT_EQ(Sent<CM_K7_Req_RaidStart>()->szClassifiedMissionIdx, "Raid-00-00-00-0001");
}

TEST_F(Sorties, AQuestIsTakenOnAndRewarded) {
    // One quest for each state: the first can be taken on, the second asks for level 5, and the
    // third is already finished and rewarded.
    AddQuest(1);
    AddQuest(2).nMinLevel = 5;
    AddQuest(3).nDoCnt = 0;
    my().older->OnQuestComplete(Quest<_QuestClearInfo>(3));
    Enter();
    OpenScreen("UI_Quest", 1);
    EXPECT_TRUE(Sent<CM_K7_Req_QuestMyList>());
    ExpectFlawless("UI_Quest", "missions_inn");
    Tap("btn_Giver0");
    Wait();
    EXPECT_TRUE(Sees("pref_Quest_ListView_ListItem00/trn_SelectListItem"));
    Tap("btn_Quest_Accept");
    ASSERT_TRUE(Sent<CM_K7_Req_QuestRecv>());
    // The first answer is a refusal and must leave the quest to be taken on, so the good answer
    // after it starts from the same state.
    Answer<SM_K7_Req_QuestRecv>([](auto& msg) { msg.nErrCode = ERRCODE::QUESTRECV_FAIL_MAX_RECVCNT; });
    EXPECT_THAT(Message(), HasSubstr(Lang(Say::CarryEnoughPromises)));
    Answer<SM_K7_Req_QuestRecv>([](auto& msg) {
        msg.nErrCode = ERRCODE::SUCCESS;
        msg.listQuestDoInfo.push_back(Quest<_QuestDoInfo>(1));
        msg.listQuestDoInfo[0]->nDoCnt = 1;
    });
    EXPECT_THAT(Message(), HasSubstr(Lang(Say::QuestTakenOn)));
    // The 1 comes from the server's record and the 4 from nDoCnt in the table.
    EXPECT_EQ(TextOf("lbl_Proceeding_Value"), "1/4");
    ExpectFlawless("UI_Quest", "missions_quests");
    // The same button now gives the quest up, since it is under way.
    Tap("btn_Quest_Accept");
    EXPECT_TRUE(Sent<CM_K7_Req_QuestClose>());
    Answer<SM_K7_Req_QuestClose>([](auto& msg) {
        msg.nErrCode = ERRCODE::FAIL;
        msg.nQuestIdx = 1;
    });
    // The server has refused, so the player must not be told that the quest is gone.
    EXPECT_THAT(Message(), Not(HasSubstr(Lang(Say::QuestGivenUp))));

    Tap("pref_Quest_ListView_ListItem01");
    Tap("btn_Quest_Accept");
    EXPECT_THAT(Message(), HasSubstr(Lang(Say::NotThatFarYet)));
    Tap("pref_Quest_ListView_ListItem02");
    EXPECT_EQ(TextOf("lbl_Accept_Text"), Lang(Say::QuestDone));

    // OnQuestClear means that the task is done and the reward still waits, unlike OnQuestComplete
    // above, after which nothing is left to do. The button therefore asks for the reward.
    my().older->OnQuestClear(Quest<_QuestClearInfo>(1));
    Tap("pref_Quest_ListView_ListItem00");
    Tap("btn_Quest_Accept");
    ASSERT_TRUE(Sent<CM_K7_Req_QuestReward>());
    // Popups are counted below, so those of the earlier steps have to go first.
    heard.clear();
    Answer<SM_K7_Req_QuestReward>([](auto& msg) {
        msg.nErrCode = ERRCODE::FAIL_INVENTORYFULL;
        // The failed answer names the quest as a good one would. It must not be entered as
        // completed, or the reward could not be fetched later.
        msg.questCompleteInfo = Quest<_QuestClearInfo>(1);
    });
    EXPECT_FALSE(my().older->questcompletedic.contains(1));
    EXPECT_EQ(std::ranges::count_if(heard, [](auto& p) { return bool(As<_Msg4Client_UI_Common_Popup>(p.get())); }), 1);
    EXPECT_THAT(Message(), HasSubstr(Lang(Say::PackFullForQuest)));
    Answer<SM_K7_Req_QuestReward>([](auto& msg) { msg.nErrCode = ERRCODE::SUCCESS; }); // of no quest
    // Takes away the message that may have come, so that what follows is not hidden behind it.
    Message();
    EXPECT_FALSE(IsPopupShown("UI_QuestResult_Popup"));

    // The answer below needs a real item to hand over, and FindItemData can find it only once the
    // player owns one.
    Cheat(Format("::itemadd {0} 1", Prize()));
    Answer<SM_K7_Req_QuestReward>([](auto& msg) {
        msg.nErrCode = ERRCODE::SUCCESS;
        msg.questCompleteInfo = Quest<_QuestClearInfo>(1);
        msg.listRewardItem = Make<_List_ItemBase>();
        msg.listRewardItem->listGhemInfo.push_back(Make<_GhemInfo>());
        msg.listRewardItem->Add(K7DAziMgr::FindItemData(Prize()).itemInfo);
    });
    EXPECT_THAT(Message(), HasSubstr(Lang(Say::DoneRewardIsYours)));
    // The answer holds money and one item, but only the item gets a row. The money has its own
    // label, which shows the 12000 of the quest's table row.
    EXPECT_EQ(FindAll("lbl_QuestResult_Popup_ListItem_ContextBar_ItemName").size(), 1u);
    EXPECT_EQ(TextOf("lbl_QuestResult_Popup_Reward_Gham_Value"), "12,000");
    ExpectFlawless("UI_QuestResult_Popup", "missions_reward");
}

TEST_F(Sorties, TheTutorialTakesOnAQuestOfALongList) {
    // Sixteen quests are more than the list can show, so it has to scroll and use its rows again
    // for others.
    for (int32_t n = 1; n <= 16; ++n) AddQuest(n);
    Enter();
    OpenScreen("UI_Quest", 1);
    // The first press opens the giver's list and the second takes on the quest chosen there, which
    // is the first one.
    Guide(4002);
    Guide(4003);
    ASSERT_TRUE(Sent<CM_K7_Req_QuestRecv>());
    EXPECT_EQ(Sent<CM_K7_Req_QuestRecv>()->nQuestIdx, 1);

    // Both points are measured before the list moves. Later the rows may stand elsewhere, but the
    // drag needs the same two places on the screen each time.
    const vec2 top = PixelOf(Find("pref_Quest_ListView_ListItem00"));
    const vec2 lower = PixelOf(Find("pref_Quest_ListView_ListItem03"));
    for (int i = 0; i < 8; ++i) {
        Touch(lower, top);
        Wait(1);
    }
    EXPECT_FALSE(Sees("trn_SelectListItem")) << "the mark stays with its quest, not with its row";
    // After scrolling, a row's number says nothing about its quest, so the last one is looked for
    // by its title. Touching from a point to the same point is a tap.
    for (auto* pTitle : FindAll("UI_Quest_ListView_ListItem/lbl_Title"))
        if (pTitle->Get<UILabel>()->text == "Song 16") Touch(PixelOf(*pTitle), PixelOf(*pTitle));
    Wait();
    Tap("btn_Quest_Accept");
    EXPECT_EQ(Sent<CM_K7_Req_QuestRecv>()->nQuestIdx, 16);
}

TEST_F(Sorties, ADailyQuestCannotBeGivenUp) {
    AddQuest(1, QUEST_RECVPOS::DAILY_QUEST);
    // The quest is already under way, so the button would give it up, which a daily quest must
    // refuse.
    my().older->UpdateQuestDoList({Quest<_QuestDoInfo>(1)});
    Enter();
    OpenScreen("UI_Quest", 1);
    Tap("UI_Quest/btn_Tab0");
    Picture("missions_watch_house");
    Tap("btn_Giver2");
    Wait();
    Tap("btn_Quest_Accept");
    EXPECT_THAT(Message(), HasSubstr(Lang(Say::DailyQuestsCantBeGivenUp)));
    // The refusal is made here, without asking the server.
    EXPECT_FALSE(Sent<CM_K7_Req_QuestClose>());
    Wait(0.6);
    // Back leaves the giver's list but not the screen, so the names of the givers can be read
    // again.
    Back();
    EXPECT_EQ(TextOf("lbl_Giver2"), Lang(Say::ClerkOfSmallThings));
}
