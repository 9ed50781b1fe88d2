// Each run from the tap that begins it to its reward, fought by real units.
#include "fighter.h"
#include "records/hero_messages.h"
#include "service/battle_questions.h"
#include "state/data.h"
#include "state/util.h"
#include "tables/dungeons.h"
#include "tables/infoz_mgr.h"
#include "texts/battle.h"
#include "texts/contents.h"

// Fixture for runs begun by taps. SetUp only calls Begin, so each test chooses when the battle
// starts: most through SetOut, the first through LoadScene, because it needs the event board still
// standing.
class Runs : public Fighter {
protected:
    void SetUp() override { Begin(); }
    // The post is emptied last, so that a later TakeMail or ExpectPaidOnce counts only the amber a
    // run has paid.
    void SetOut(int32_t nStage) {
        Grow(nStage);
        Strengthen();
        Enter();
        TakeMail(); // the welcome
    }
    // The world boss and the time boss lie behind a menu that the boss button folds as well as
    // unfolds, so the button is tapped only while the menu is out of sight. A name that matches
    // none of the others leads to the time boss.
    void OpenByTaps(const std::string& szPopup) {
        if (szPopup == "UI_Dungeon") return Tap("btn_InGame_Base_Dungeon");
        if (szPopup == "UI_DragonRaid_Popup") return Tap("btn_InGame_Base_Dragon_Raid");
        if (!Sees("UI_InGame_BossMenu")) Tap("btn_InGame_Base_Boss");
        Tap(szPopup == "UI_WorldBoss" ? "UI_InGame_BossMenu/btn_WorldBoss" : "UI_InGame_BossMenu/btn_TimeBoss");
    }
    void EnterBy(const std::string& szPopup, const std::string& szButton) {
        OpenByTaps(szPopup);
        Tap(szPopup + "/" + szButton);
        EXPECT_FALSE(Sees(szPopup));
    }
    bool LeavesTheRoad() {
        return WaitUntil([] { return !K7DAzi::Util::IsVDLFieldBattle(); }, 5);
    }
    // The half second passes whether or not the popup came; the answer is what was seen before it.
    // The window is left open for the test to read.
    bool WaitForResult() {
        const bool bCame = WaitUntil([this] { return IsPopupShown(szResult); }, 200);
        Wait(0.5);
        return bCame;
    }
    // The purse is read between fetching the post and opening it, so the answer is the gain from
    // opening alone. Other rewards in the letters are not counted.
    int64_t TakeMail() { // the amber in it
        req().ReqPostBox();
        Wait();
        const int64_t nCash = my().nCash();
        req().ReqPostBoxOpenAll();
        return my().nCash() - nCash;
    }
    // Needs a post that holds nothing but the run's reward. The first restart shows that the
    // payment outlasts the session, the second that the letter does not come again and the purse
    // keeps what it got.
    void ExpectPaidOnce(int64_t nAmber) {
        Restart();
        EXPECT_EQ(TakeMail(), nAmber);
        const int64_t nCash = my().nCash();
        Restart();
        EXPECT_EQ(TakeMail(), 0);
        EXPECT_EQ(my().nCash(), nCash);
    }
    const std::string szResult = "UI_Dungeon_Result_Popup";
};

TEST_F(Runs, TheHeroWaitsUntilTheBoardIsClosed) {
    LoadScene();
    ASSERT_TRUE(WaitUntil([] { return IsPopupShown("UI_Event"); }, 5));
    Wait(15);
    EXPECT_EQ(my().pcinfo->nQuestNowCnt, 0); // monsters felled
    Picture("event_board_in_battle");
    Tap("btn_Event_Show_CheckBox"); // not again today
    Tap("UI_Event/pref_FrameWork_Button_TypeD_End");
    EXPECT_TRUE(WaitUntil([] { return my().pcinfo->nQuestNowCnt > 0; }));

    Restart();
    // Read after the restart, since the count need not begin at 0 again; the last check asks for
    // more than this number.
    const int32_t nFelled = my().pcinfo->nQuestNowCnt;
    LoadScene();
    EXPECT_FALSE(WaitUntil([] { return IsPopupShown("UI_Event"); }, 3));
    EXPECT_TRUE(WaitUntil([=] { return my().pcinfo->nQuestNowCnt > nFelled; }));
}

TEST_F(Runs, ADungeonPaysWhatItsResultShows) {
    SetOut(8);
    auto& dungeon = *my().TryGetVDLDungeonPlayData(1);
    // One ticket is for the run and one is left over: the refused second entry must leave 1, and
    // so must the restart.
    dungeon.playData->nRemainTicket = 2;
    EnterBy("UI_Dungeon", "pref_FrameWork_Button_TypeD_Enter");
    ASSERT_TRUE(LeavesTheRoad());
    // Read only after the road is left, so that nothing picked up there counts as the dungeon's
    // pay.
    const int32_t nOil = my().GetItemCnt(17002);
    Wait(2);
    EXPECT_EQ(TextOf("lbl_Dungeon_Buff_Value"), Lang(Say::BlessedAttack, 20)); // as the blessing's own window has it
    Open("UI_Dungeon");                                                        // as by a quest's shortcut
    Tap("UI_Dungeon/pref_FrameWork_Button_TypeD_Enter");
    EXPECT_EQ(Message(), Lang(Say::DoorDidNotOpen));
    EXPECT_EQ(dungeon.nRemainTicket(), 1);

    ASSERT_TRUE(WaitForResult());
    const int32_t nGained = my().GetItemCnt(17002) - nOil;
    EXPECT_GT(nGained, 1);
    EXPECT_THAT(TextOf("trn_Dungeon_Reward_Item"), HasSubstr("x" + Amount(nGained)));
    EXPECT_THAT(TextOf(szResult + "/pref_MyRank"), HasSubstr("Anna | " + Amount(dungeon.nBastScore())));
    Picture("run_dungeon");
    EXPECT_TRUE(WaitUntil([this] { return !IsPopupShown(szResult); }, 10));
    EXPECT_TRUE(WaitForRoad(20));

    // The hero is on the road again and may have found more oil, so the number is taken anew just
    // before the restart.
    const int32_t nKept = my().GetItemCnt(17002);
    Restart();
    EXPECT_EQ(my().GetItemCnt(17002), nKept);
    EXPECT_EQ(my().TryGetVDLDungeonPlayData(1)->nRemainTicket(), 1);
}

TEST_F(Runs, AWorldBossFallsAndTheShareComesByPost) {
    SetOut(25);
    // A visit may end with the boss still standing and the hero back on the road. Then he goes in
    // again, until the result shows or three visits are over.
    for (int nVisit = 1; nVisit <= 3 && !IsPopupShown(szResult); ++nVisit) { // a day's tickets are enough
        EnterBy("UI_WorldBoss", "pref_FrameWork_Button_TypeD");
        ASSERT_TRUE(LeavesTheRoad());
        Wait(7);
        // A boss still at 300,000 cannot match: that is seven characters and begins with 3. One at
        // 287,450 does, as a 2 followed by six more.
        EXPECT_THAT(TextOf("UI_InGame_Base/lbl_Boss_HP"), testing::MatchesRegex("[12]?[0-9,]{1,6} / 300,000"));
        WaitUntil([this] { return IsPopupShown(szResult) || K7DAzi::Util::IsVDLFieldBattle(); }, 200);
    }
    ASSERT_TRUE(WaitForResult());
    EXPECT_EQ(TextOf("lbl_Dungeon_Reward_Boss_Notice"), Lang(Say::EverybodyWhoHitShares));
    EXPECT_THAT(TextOf("pref_Dungeon_Ranking_Listitem00"), HasSubstr("Anna"));
    Picture("run_world_boss");
    Tap("pref_FrameWork_Button_TypeD_Exit");
    EXPECT_TRUE(WaitForRoad(20));
    OpenByTaps("UI_WorldBoss");
    EXPECT_THAT(TextOf("pref_WorldBoss_ListItem01/lbl_WorldBoss_State"), testing::StartsWith("03:59"));
    ExpectPaidOnce(20);
}

TEST_F(Runs, ABossTicketIsBoughtByATap) {
    SetOut(K7DAzi::Util::GetSystemOpenStage(VDL_UINOTI_POS::DRAGONRAID));
    const std::pair<const char*, const TicketData*> kBosses[] = {{"UI_WorldBoss", &my().GetWorldBossData()},
                                                                 {"UI_DragonRaid_Popup", &my().GetDragonRaidData()}};
    for (auto [szPopup, pTickets] : kBosses) {
        const int32_t nMost = pTickets->nMaxTicketCnt();
        const int64_t nCash = my().nCash();
        OpenByTaps(szPopup);
        Tap("UI_TicketBox/pref_Buy");
        // The ticket is bought while none has been used, so it goes beyond the most: with 3 as the
        // most, the label reads 4 / 3.
        EXPECT_EQ(TextOf("UI_TicketBox/lbl_Count_Value"), Format("{0} / {1}", nMost + 1, nMost)) << szPopup;
        EXPECT_EQ(my().nCash(), nCash - 30);
        Back();
    }
}

TEST_F(Runs, TheTimeBossComesInTheEveningAndPaysByPlace) {
    SetOut(K7DAzi::Util::GetSystemOpenStage(VDL_UINOTI_POS::TIMEBOSS));
    OpenByTaps("UI_TimeBoss");
    EXPECT_EQ(TextOf("UI_TimeBoss/pref_FrameWork_Button_TypeD_Enter"), Lang(Say::ClockmothFromFive));
    Back();

    // The tests' clock starts at noon, so this makes it half past five, after the hour the button
    // has just named.
    Skip(5.5 * 3600);
    EnterBy("UI_TimeBoss", "pref_FrameWork_Button_TypeD_Enter");
    ASSERT_TRUE(LeavesTheRoad());
    // No result is waited for here: the hero comes back by himself, and the line on the road tells
    // his damage.
    ASSERT_TRUE(WaitForRoad());
    EXPECT_TRUE(WaitUntil([this] { return Sees("btn_Fall"); }, 5));
    EXPECT_THAT(TextOf("btn_Fall"), testing::StartsWith(Lang(Say::DamageDealt, "")));
    OpenByTaps("UI_TimeBoss");
    Tap("pref_FrameWork_Button_TypeD_Ranking");
    Wait(1.5);
    EXPECT_THAT(TextOf("pref_TimeBoss_Ranking_ListItem01"), testing::StartsWith("Dawnfinder"));
    // The place needs two digits or more, so the hero must stand tenth or lower. The dots stand
    // for the separators, as a bare upright stroke would mean a choice in the pattern.
    EXPECT_THAT(TextOf("UI_TimeBoss/pref_MyRank"), testing::ContainsRegex("^[1-9][0-9]+ . Anna . [1-9]"));
    Picture("run_time_boss");
    Skip(12 * 3600);
    ExpectPaidOnce(Infoz<TimeBossRankRewardInfo>(7)->nRewardCnt2); // the opponents have the better places
}

TEST_F(Runs, TheDragonTakesATicketAndPaysAfterMidnight) {
    SetOut(K7DAzi::Util::GetSystemOpenStage(VDL_UINOTI_POS::DRAGONRAID));
    while (my().GetDragonRaidData().nRemainTicket() > 1) my().GetDragonRaidData().UseTicket();
    // One ticket is left by now, so the entry takes the last, and the button can later tell when
    // the next one comes.
    EnterBy("UI_DragonRaid_Popup", "pref_FrameWork_Button_TypeD_Entrance");
    ASSERT_TRUE(LeavesTheRoad());
    EXPECT_EQ(my().GetDragonRaidData().nRemainTicket(), 0);
    ASSERT_TRUE(WaitForResult());
    // Damage and place are taken from the service's own answers, and the windows are measured
    // against them.
    const int64_t nDamage = Last<SM_VD_Req_DungeonResult>()->nTotalAttackDemage;
    const int32_t nRank = Last<SM_VD_Req_DungeonTopRank>()->nMyRank;
    EXPECT_GT(nDamage, 0);
    EXPECT_EQ(TextOf("lbl_Tally"), Lang(Say::DamageDealt, Amount(nDamage)));
    Picture("run_dragon");
    Tap("pref_FrameWork_Button_TypeD_Exit");
    EXPECT_TRUE(WaitForRoad(20));

    OpenByTaps("UI_DragonRaid_Popup");
    Wait();
    EXPECT_THAT(TextOf("UI_DragonRaid_Popup/pref_MyRank"), HasSubstr(Amount(nDamage)));
    EXPECT_THAT(TextOf("pref_FrameWork_Button_TypeD_Entrance"), testing::StartsWith(Lang(Say::NextTicketIn, "")));

    // Places after the seventh share its row: a twelfth place reads row 7, a third reads row 3. Of
    // that row only the third reward is compared, with the amber in the post.
    const auto promised = my().GetDragonRaidData().TryGetRankReward().get(std::min(nRank, 7));
    Skip(13 * 3600);
    ExpectPaidOnce(promised[2]->nCnt);
}
