// The windows of dungeons and bosses, without a battle.
#include "player.h"
#include "records/hero_messages.h"
#include "tables/dungeons.h"
#include "texts/common.h"
#include "texts/contents.h"

// Adds to Hero a way to finish a dungeon run and to read the ticket box that the dungeon and
// dragon windows share.
class Dungeons : public Hero {
protected:
    // Reports a run with fixed damage and two rewards, 34 of item 17002 and 6000 GHEM, so that
    // only dungeon and kills vary. The wait of 0.3 seconds lets the answer arrive; tests that time
    // the result window must count it in.
    void EndRun(int32_t nDungeonIdx, int64_t nKills) {
        _VDL_DungeonCurrentRecord run;
        run.nKillCnt = nKills;
        run.nTotalAttackDemage = 1'234'567;
        run.rewardz = {Make<_EventRewardInfo>(POST_TYPE::ITEM, 17002, 34),
                       Make<_EventRewardInfo>(POST_TYPE::GHEM, 0, 6000)};
        req().ReqVDLUpdateDungeonResult(nDungeonIdx, run);
        Wait(0.3);
    }
    std::string Tickets() { return TextOf("UI_TicketBox/lbl_Count_Value"); }
    // The text of a full ticket box. Both halves use the same argument, so a maximum of 5 reads "5
    // / 5".
    static std::string AllOf(const TicketData& tickets) { return Format("{0} / {0}", tickets.nMaxTicketCnt()); }
    const std::string szResult = "UI_Dungeon_Result_Popup";
};

TEST_F(Dungeons, TabsShowWhatTheTableHasAndALockedOneCanBeRead) {
    Grow(20);
    Open("UI_Dungeon");
    EXPECT_TRUE(Sees("btn_Dungeon_List03") && !Sees("btn_Dungeon_List04"));
    ExpectFlawless("UI_Dungeon", "dungeons");
    Tap("btn_Dungeon_List03");
    EXPECT_EQ(TextOf("lbl_DunGeon_Name"), Lang(Say::DarkHives));
    // Taken from the table, so the expected texts follow when the stage of dungeon 3 is changed
    // there.
    const int32_t nStage = Infoz<DungeonInfo>(3)->nLimitBattleStage;
    EXPECT_EQ(TextOf("trn_Dungeon_Lock_03"), Lang(Say::DungeonOpensAtStage, nStage));
    EXPECT_EQ(TextOf("UI_Dungeon/pref_FrameWork_Button_TypeD_Enter"), Lang(Say::NeedsStage, nStage));
    Tap("UI_Dungeon/pref_FrameWork_Button_TypeD_Enter");
    EXPECT_TRUE(Sees("UI_Dungeon"));
    Back();
    // The locked dungeon was selected when the window closed; opening it again must start at the
    // first one.
    Open("UI_Dungeon");
    EXPECT_TRUE(Sees("trn_Dungeon_Select_01"));
}

TEST_F(Dungeons, TicketsComeBackAndCanBeBought) {
    // Enough for one ticket but not for two: the first costs 30 and leaves 20, the next would cost
    // 60.
    my().pcinfo->nCash = 50;
    auto& dungeon = *my().TryGetVDLDungeonPlayData(1);
    // A ticket has to be missing, or there would be no clock to watch and nothing to refill.
    dungeon.UseTicket();
    Open("UI_Dungeon");
    const auto szClock = TextOf("lbl_Recharge");
    Wait(1.1);
    // Compares text, not numbers, which works while both clocks have the same number of digits.
    // The wait is a little over a second so that the last digit must change.
    EXPECT_LT(TextOf("lbl_Recharge"), szClock);
    Tap("pref_Buy");
    EXPECT_EQ(TextOf("UI_TicketBox"), Format("{0} | {1} | {2} | {3} | 60", Lang(Say::Tickets), AllOf(dungeon),
                                             Lang(Say::AllTicketsHere), Lang(Say::OneMoreTicket)));
    Tap("pref_Buy");
    EXPECT_EQ(Message(), Lang(Say::NoAmberForDungeonTicket));
    EXPECT_EQ(Tickets(), AllOf(dungeon));
    EXPECT_EQ(my().nCash(), 20);
}

TEST_F(Dungeons, LettersFetchTheBestHaul) {
    Load("UI_Dungeon_Reward_Popup");
    // Item 17024 is the letter that one sweep uses up.
    Cheat("::materialset 17024 2");
    Open("UI_Dungeon");
    EXPECT_EQ(TextOf("lbl_DunGeon_Clear_Context"), Lang(Say::GoInOnceYourself));
    EXPECT_FALSE(Sees("pref_Common_Notice_Clear/txr_Notice"));
    // Without a run of one's own there is no best haul to fetch, so the tap must not open the
    // reward window.
    Tap("pref_FrameWork_Button_TypeD_Clear");
    EXPECT_FALSE(Sees("UI_Dungeon_Reward_Popup"));

    EndRun(1, 40);
    Wait(1.1);
    // Counted after the run, whose own rewards include item 17002, so that the difference below is
    // the sweep's haul alone.
    const int32_t nOil = my().GetItemCnt(17002), nLetters = my().GetItemCnt(17024);
    Tap("pref_FrameWork_Button_TypeD_Clear");
    EXPECT_THAT(TextOf("UI_Dungeon_Reward_Popup/pref_FrameWork_IconSlot00"),
                HasSubstr(Amount(my().GetItemCnt(17002) - nOil)));
    EXPECT_EQ(TextOf("lbl_Ticker_Remain"), Lang(Say::RunnersLeft, nLetters - 1));
    ExpectFlawless("UI_Dungeon_Reward_Popup", "dungeon_sweep");
    // One letter is already spent, so the last of these taps finds none left. It must neither
    // raise a message nor empty the window of the haul shown before.
    for (int32_t i = 0; i < nLetters; ++i) Tap("pref_FrameWork_Button_TypeD_Continue");
    EXPECT_EQ(Message(), "");
    EXPECT_TRUE(Sees("UI_Dungeon_Reward_Popup/pref_FrameWork_IconSlot00/txr_Thumbnail"));
}

TEST_F(Dungeons, TheResultShowsOnlyItsOwnRankingForTenSeconds) {
    Load(szResult);
    EndRun(1, 40);
    EXPECT_EQ(FindAll("UI_Dungeon_Ranking_Listitem").size(), 6u);
    ExpectFlawless(szResult, "dungeon_result");

    // The window belongs to dungeon 1, so an answer that names dungeon 2 must not leave ranking
    // rows in it.
    req().Answer<SM_VD_Req_DungeonResult>(ERRCODE::SUCCESS, [](auto& msg) { msg.nDungeonIdx = 2; });
    req().UploadRunScore("dungeon_1", 1, 1);
    // With the 0.3 seconds of EndRun this is 9.3, still inside the ten seconds; the second wait
    // leads to 10.8, past them.
    Wait(9);
    EXPECT_TRUE(Sees(szResult) && !Sees("UI_Dungeon_Ranking_Listitem"));
    Wait(1.5);
    EXPECT_FALSE(Sees(szResult));
}

TEST_F(Dungeons, WithoutTheWebWindowsShowWhatIsLocalAndSayWhatTheyCannotKnow) {
    // Set before Restart, so that the game already starts without the web.
    bOnline = false;
    Restart();
    Grow(35);
    Load(szResult);
    EndRun(1, 40);
    Wait(3);
    // The two rewards that EndRun passed in. They are known locally, while the ranking is not.
    EXPECT_EQ(FindAll(szResult + "/txr_Thumbnail").size(), 2u);
    EXPECT_EQ(TextOf("lbl_NoRanking"), Lang(Say::RankingOutOfReach));
    Tap("pref_FrameWork_Button_TypeD_Exit");

    Open("UI_DragonRaid_Popup");
    EXPECT_EQ(Tickets(), AllOf(my().GetDragonRaidData()));
    EXPECT_TRUE(Sees("UI_RankingPages/trn_Waiting"));
    // The list first shows that it is waiting; only when the request has had time to fail does it
    // say that the ranking is out of reach.
    Wait(5);
    EXPECT_EQ(TextOf("lbl_NoRows"), Lang(Say::RankingOutOfReach));
    ExpectFlawless("UI_DragonRaid_Popup", "dragon_raid_offline");
}

TEST_F(Dungeons, TheDragonsRankingTurnsItsPages) {
    Open("UI_DragonRaid_Popup");
    // An empty argument leaves the sentence up to its number, so the test does not fix the stage.
    // This needs a text with the number at its end.
    EXPECT_THAT(TextOf("pref_FrameWork_Button_TypeD_Entrance"), testing::StartsWith(Lang(Say::NeedsStage, "")));
    Grow(30);
    Wait(1);
    ExpectFlawless("UI_DragonRaid_Popup", "dragon_raid");

    // Page 7 is on its way when the window turns to page 1. Its rows must not appear under the
    // wrong page, so the row stays empty until the window has asked again and shows place 5.
    req().ReqVDLDragonRaidRanking(7); // the next request is dropped, and the answer is of another page
    Find("UI_DragonRaid_Ranking/UI_FrameWork_PageButton").Get<UI_FrameWork_PageButton>()->SetNowPage(1, true);
    Wait();
    EXPECT_FALSE(Sees("pref_DragonRaid_Ranking_ListItem01/lbl_Name"));
    Wait(1.2);
    EXPECT_EQ(TextOf("pref_DragonRaid_Ranking_ListItem01/UI_PlaceMark"), "5");

    Tap("pref_FrameWork_Button_TypeD_Reward");
    Tap("UI_TimeBoss_Reward_List/btn_PageDown");
    Tap("UI_TimeBoss_Reward_List/btn_PageDown");
    EXPECT_EQ(TextOf("lbl_TimeBoss_Reward"), Lang(Say::PlaceAndBelow, 7));
    Tap("pref_FrameWork_Button_TypeD_Ranking");
    Wait();
    EXPECT_TRUE(Sees("pref_DragonRaid_Ranking_ListItem01/txr_Medal"));
}

TEST_F(Dungeons, TheTimeBossOpensOnItsRewards) {
    Grow(35);
    Open("UI_TimeBoss");
    Wait(0.5);
    EXPECT_THAT(TextOf("UI_TimeBoss/pref_MyRank"), HasSubstr(Lang(Say::NotInRankingYet)));
    ExpectFlawless("UI_TimeBoss", "time_boss");
    Tap("pref_FrameWork_Button_TypeD_Ranking");
    Wait();
    EXPECT_EQ(TextOf("pref_TimeBoss_Ranking_ListItem01"), "Dawnfinder | 2,914,620"); // nobody is alone there
    // A successful answer without rows has its own sentence, different from the one for a ranking
    // that cannot be reached.
    req().Answer<SM_VD_Req_TimeBossRanking>(ERRCODE::SUCCESS);
    Wait();
    EXPECT_EQ(TextOf("lbl_NoRows"), Lang(Say::NobodyStandsHereYet));

    // Row 4 gets 9,000,000,000 / 4 = 2,250,000,000 points, more than a signed 32-bit number holds.
    // The nickname looks like colour markup and must be shown as plain characters.
    req().Answer<SM_VD_Req_TimeBossRanking>(ERRCODE::SUCCESS, [](auto& msg) {
        for (int32_t i = 1; i <= 7; ++i) {
            auto pRank = Make<_RankPCInfo>();
            pRank->nRanking = i;
            pRank->szNickName = "[ff0000]Bert";
            pRank->nPoint = 9'000'000'000 / i;
            msg.rankPCInfoz.push_back(pRank);
        }
    });
    Wait();
    EXPECT_EQ(TextOf("pref_TimeBoss_Ranking_ListItem04"), "4 | [ff0000]Bert | 2,250,000,000");
    ExpectFlawless("UI_TimeBoss", "time_boss_ranking");
}

TEST_F(Dungeons, WorldBossesTellWhetherTheyAreThere) {
    Grow(62);
    Open("UI_WorldBoss");
    EXPECT_TRUE(Sees("pref_WorldBoss_ListItem03/trn_WorldBoss_Select")) << "the strongest, as on the HUD";
    Back();
    // Pairs of boss and seconds until it returns, where 0 means that it is there. Boss 2 is now
    // chosen over the stronger boss 3, which is away.
    my().GetWorldBossData().SetRespawn({{2, 0}, {3, 3726}});
    Open("UI_WorldBoss");
    EXPECT_TRUE(Sees("pref_WorldBoss_ListItem02/trn_WorldBoss_Select")) << "who is there";
    // Swapped while the window is open, so the states must follow without opening it again. 3726
    // seconds are 01:02:06, and the last digit is left out below because the clock keeps running.
    // Boss 1 has no entry and counts as gone.
    my().GetWorldBossData().SetRespawn({{2, 3726}, {3, 0}});
    Wait(1);
    const auto state = [this](int n) { return TextOf(Format("pref_WorldBoss_ListItem0{0}/lbl_WorldBoss_State", n)); };
    EXPECT_THAT(
        (std::array{state(1), state(2), state(3), state(4)}),
        ElementsAre(Lang(Say::BossGone), testing::StartsWith("01:02:0"), Lang(Say::BossAwake), Lang(Say::BossNotYet)));
    const auto button = [this](int n) {
        Tap(Format("pref_WorldBoss_ListItem0{0}", n));
        return TextOf("UI_WorldBoss/pref_FrameWork_Button_TypeD");
    };
    EXPECT_EQ(button(1), Lang(Say::BossGone));
    EXPECT_THAT(button(2), testing::StartsWith(Lang(Say::BackInSeconds, "01:0")));
    EXPECT_THAT(button(4), testing::StartsWith(Lang(Say::NeedsStage, "")));
    Tap("pref_WorldBoss_ListItem03");
    EXPECT_TRUE(Sees("pref_WorldBoss_ListItem03/trn_WorldBoss_Select"));
    // Boss 3 opens at stage 60, which the hero at 62 has passed; boss 4 is still locked.
    EXPECT_EQ(TextOf("lbl_WorldBoss_OpenStage"), Lang(Say::BossOpensAtStage, 60));
    ExpectFlawless("UI_WorldBoss", "world_boss");
}

TEST_F(Dungeons, TheLiveRankingKeepsUpWhileHidden) {
    // Loaded but not shown, so the ranking that the cheat brings in reaches a hidden window. The
    // row must be there once it is shown and refreshed.
    auto& menu = Load("UI_BossDungeon_Menu");
    Cheat("::bossdungeonliverank");
    menu.Show();
    menu.RefreshUI();
    EXPECT_EQ(TextOf("pref_Dungeon_Ranking_Listitem04"), "8 | Anna | 555");
    ExpectFlawless("UI_BossDungeon_Menu");
}
