// The arena and the rankings, by taps and with real fights.
#include "app/value_mgr.h"
#include "fighter.h"
#include "records/hero_messages.h"
#include "state/main_quest.h"
#include "tables/infoz_mgr.h"
#include "tables/pvp.h"
#include "texts/arena.h"
#include "texts/common.h"
#include "texts/contents.h"
#include "texts/shop.h"

// Gives the tests a hero at the arena's window and short names for its taps. The usual course is
// Arrive, Press on an opponent's row, WaitForResult, and then WaitForRoad before the next Visit.
struct Arena : Fighter {
    // One number serves as both the growth of the hero and the stage he goes to. He is
    // strengthened before he goes, so that he wins the fights to come.
    void Arrive(int32_t nStage) {
        Grow(nStage);
        Strengthen();
        GoTo(nStage);
        Wait(2);
        Visit();
    }
    // Closes whatever is open first, since the button of the arena lies on the base screen
    // beneath.
    void Visit() {
        CloseAll();
        Tap("btn_InGame_Base_PVP");
        Wait(0.5);
    }
    // Sets the amount instead of adding to it, so the checks that follow can name exact sums.
    void Purse(int64_t nCash) {
        my().pcinfo->nCash = nCash;
        my().Report();
        Wait();
    }
    // Takes a popup or a single row: the same button hangs under both, and the path in front picks
    // the right one.
    void Press(const std::string& szPopup) { Tap(szPopup + "/pref_FrameWork_Button_TypeD"); }
    bool HasDot() { return Sees("pref_Common_Notice_Reward/txr_Notice"); }
    // Reads the list that arrived last, so a list must have come before the call. Copy what is
    // needed before a fight, as a later list may hold other opponents.
    static auto& Opponents() { return _gValueMgr::Instance()->m_SM_VD_Req_PVPRankList->rankz; }
    // Allows 120 seconds, because the fight is really fought. The comma runs the extra Wait only
    // if the popup came, and then yields true.
    bool WaitForResult() {
        return WaitUntil([] { return IsPopupShown("UI_PVP_Result_Popup"); }, 120) && (Wait(), true);
    }
};

TEST_F(Arena, AWinTakesTheOpponentsPlace) {
    Arrive(20);
    EXPECT_EQ(TextOf("lbl_PVP_MY_Ranking_Value"), Lang(Say::NotInRankingYet));
    EXPECT_EQ(TextOf("lbl_PVP_Challenge_Count_Value"), "5");
    ExpectFlawless("UI_PVP_Popup", "arena");
    // Noted before the fight, because winning gives him just this place.
    const auto szPlace = Amount(Opponents()[0]->nRank);
    Press("pref_PVP_Member_ListItem00");
    EXPECT_FALSE(IsPopupShown("UI_PVP_Popup"));
    // The ticket is spent when the fight begins, whatever its end will be: 5 become 4.
    EXPECT_EQ(my().GetPVPTicketRemain(), 4);

    ASSERT_TRUE(WaitForResult());
    EXPECT_EQ(TextOf("lbl_PVP_Result_Ranking_Value"), szPlace);
    EXPECT_FALSE(Sees("lbl_PVP_Result_Ranking_UP_Value")) << "he had no place to climb from";
    auto& fight = *Last<SM_VD_Req_PVPResult>();
    int64_t nDealt = 0;
    for (auto& [nPos, nDamage] : fight.nMyAttackDemagez) nDealt += nDamage;
    // Adds up the damage of the hero and his companions. If they deal 700 and 300 to an enemy of
    // 1000, the sum just reaches his health; a missing last blow would leave it short.
    EXPECT_GE(nDealt, fight.enemyMissionPCInfo->nMaxHP) << "the last blow counts, too";
    EXPECT_TRUE(Sees("pref_PVP_Result_ListItem_My03/lbl_PVP_Result_Value"));
    ExpectFlawless("UI_PVP_Result_Popup", "arena_won");
    // The second tab lists healing, and row 00 is the hero himself.
    Tap("UI_PVP_Result_Popup/btn_Tab1");
    EXPECT_EQ(TextOf("pref_PVP_Result_ListItem_My00/lbl_PVP_Result_Value"),
              Amount(fight.nMyHealz.get(ITEM_EQUIPPOS::CHARACTER)));
    // Nobody taps here: the result has to close by itself within ten seconds.
    Wait(10);
    EXPECT_FALSE(IsPopupShown("UI_PVP_Result_Popup"));
    ASSERT_TRUE(WaitForRoad());
    Visit();
    EXPECT_EQ(TextOf("lbl_PVP_MY_Ranking_Value"), szPlace);

    const int32_t nBefore = Last<SM_VD_Req_PVPResult>()->nMyRank;
    // Goes from row 2 towards row 0 while the opponent stands behind him, for a larger number is a
    // lower place. At place 120 with rows of 80, 110 and 130, row 2 is passed over and row 1 is
    // taken.
    int nRow = 2; // the weakest of those who are above him: luck may offer some from behind, too
    while (nRow > 0 && Opponents()[nRow]->nRank > nBefore) --nRow;
    const int32_t nAbove = Opponents()[nRow]->nRank;
    // The search stops at row 0 without testing it, so this makes sure that the chosen opponent
    // really stands above.
    ASSERT_LT(nAbove, nBefore);
    Press(Format("pref_PVP_Member_ListItem0{0}", nRow));
    ASSERT_TRUE(WaitForResult());
    // The climb is the old place less the new one: from 120 to 110 shows as +10.
    EXPECT_EQ(TextOf("lbl_PVP_Result_Ranking_UP_Value"), Format("+{0}", nBefore - nAbove));
    // The healing tab was open last time, but a new result must begin with the damage.
    EXPECT_NE(TextOf("pref_PVP_Result_ListItem_My02/lbl_PVP_Result_Value"), "0") << "the damage tab again";
}

// The hero is not strengthened here, so the fight lasts long enough for both sides to land blows.
TEST_F(Arena, BetweenEqualsBothHeroesStrike) {
    GoTo(14);
    Wait(2);
    CloseAll();
    StartDuel(0);
    ASSERT_TRUE(WaitForResult());
    auto& fight = *Last<SM_VD_Req_PVPResult>();
    for (auto [szRow, nDamage] : {std::pair{"My00", fight.nMyAttackDemagez.get(ITEM_EQUIPPOS::CHARACTER)},
                                  std::pair{"Enemy00", fight.nEnemyAttackDemagez.get(ITEM_EQUIPPOS::CHARACTER)}}) {
        EXPECT_GT(nDamage, 0) << szRow;
        EXPECT_EQ(TextOf(Format("pref_PVP_Result_ListItem_{0}/lbl_PVP_Result_Value", szRow)), Amount(nDamage));
    }
    EXPECT_FALSE(Sees("pref_PVP_Result_ListItem_My03/spr_Share")) << "he has no third mercenary";
}

TEST_F(Arena, WhatAWinEarnsIsPaidOnceAndKept) {
    Arrive(20);
    // Puts him on a task that a single win completes, so the one fight earns both its reward and a
    // place in the ranking.
    my().pvpSaveData->nPVPMissionInfoIdx = 6; // one win
    const int32_t nPages = Infoz<PVPMissionInfo>(6)->nRewardCnt0;
    Press("pref_PVP_Member_ListItem02");
    ASSERT_TRUE(WaitForResult());
    const auto szPlace = TextOf("lbl_PVP_Result_Ranking_Value");
    Tap("UI_PVP_Result_Popup/pref_FrameWork_Button_TypeD_Exit");
    ASSERT_TRUE(WaitForRoad());
    // Empties the purse, so any cash found afterwards can only be the pay.
    Purse(0);
    Visit();

    EXPECT_TRUE(Sees("pref_Common_Notice_Mission/txr_Notice"));
    const int32_t nHad = my().GetItemCnt(17010);
    Tap("btn_PVP_Mission");
    Press("UI_PVP_Mission_Popup");
    EXPECT_EQ(my().GetItemCnt(17010), nHad + nPages);
    Back();
    Wait(1);
    EXPECT_FALSE(Sees("pref_Common_Notice_Mission/txr_Notice"));

    EXPECT_TRUE(HasDot()) << "pay waits";
    Tap("btn_PVP_Reward");
    // His band is on the second page, which is why the page number is 2 when he comes back to this
    // tab.
    Tap("UI_PVP_Reward_Popup/btn_PageDown");
    EXPECT_EQ(TextOf("lbl_MyBand"), Lang(Say::YourBand, Lang(Say::SmallFlame)));
    EXPECT_EQ(TextOf("pref_PVP_Reward_ListItem01/lbl_Places"), Lang(Say::PlacesFromTo, 51, 200));
    ExpectFlawless("UI_PVP_Reward_Popup", "arena_rewards_mine");
    Press("UI_PVP_Reward_Popup");
    // Row 5 is the band of places 51 to 200, in the daily table as well as in the other one. The
    // amounts are read from the tables, so changed rewards do not break the test.
    auto& daily = *Infoz<VDLPVPDailyRewardInfo>(5);
    const int32_t nHourly = Infoz<VDLPVPTimeRewardInfo>(5)->nRewardCnt1;
    EXPECT_EQ(my().nCash(), daily.nRewardCnt0);
    Tap("UI_PVP_Reward_Popup/btn_Tab1");
    Press("UI_PVP_Reward_Popup");
    EXPECT_EQ(my().nCash(), daily.nRewardCnt0 + nHourly);
    // Each tab has a page of its own: this one is still on 1 while the daily one stays on 2.
    EXPECT_EQ(TextOf("UI_PVP_Reward_Popup/lbl_PageButton_PageNumber"), "1");
    Back();
    Wait(1.1);
    EXPECT_FALSE(HasDot());
    Tap("btn_PVP_Reward");
    EXPECT_EQ(TextOf("UI_PVP_Reward_Popup/lbl_PageButton_PageNumber"), "2") << "the daily tab, as it was left";

    Restart();
    Enter();
    Visit();
    EXPECT_EQ(TextOf("lbl_PVP_MY_Ranking_Value"), szPlace);
    EXPECT_EQ(TextOf("lbl_PVP_Challenge_Count_Value"), "4");
    // The daily pay holds the same item as the task, so both are added. At least is enough, since
    // more of it may have come in other ways.
    EXPECT_GE(my().GetItemCnt(17010), nHad + nPages + daily.nRewardCnt2);
    Tap("btn_PVP_Reward");
    for (auto* szTab : {"UI_PVP_Reward_Popup/btn_Tab0", "UI_PVP_Reward_Popup/btn_Tab1"}) {
        Tap(szTab);
        // Only the beginning is compared, because the time left in the text keeps changing.
        EXPECT_THAT(TextOf("UI_PVP_Reward_Popup/pref_FrameWork_Button_TypeD"),
                    testing::StartsWith(Lang(Say::NextTicketIn, "")))
            << szTab;
        // A tap while the button counts down must pay nothing, even after a restart; the sum below
        // proves it for both tabs.
        TapAt("UI_PVP_Reward_Popup/pref_FrameWork_Button_TypeD");
    }
    EXPECT_EQ(my().nCash(), daily.nRewardCnt0 + nHourly);

    Skip(3 * 3600);
    CloseAll();
    Wait(1.1);
    EXPECT_TRUE(Sees("btn_InGame_Base_PVP/UI_Common_Notice")) << "the next one has come";
    Visit();
    Tap("btn_PVP_Reward");
    Tap("UI_PVP_Reward_Popup/btn_Tab1");
    Press("UI_PVP_Reward_Popup");
    // Three hours bring exactly one more payment, which makes two in all.
    EXPECT_EQ(my().nCash(), daily.nRewardCnt0 + 2 * nHourly);
}

TEST_F(Arena, ANewSeasonBeginsWhileItIsOpen) {
    Arrive(20);
    Press("pref_PVP_Member_ListItem00");
    ASSERT_TRUE(WaitForResult());
    Tap("UI_PVP_Result_Popup/pref_FrameWork_Button_TypeD_Exit");
    ASSERT_TRUE(WaitForRoad());
    // Jumps to ten seconds before the season's end. The wait of twelve then crosses it with the
    // window open, and the place must vanish without a new visit.
    Skip(my().GetPVPSeasonRemainSec() - 10);
    Visit();
    EXPECT_NE(TextOf("lbl_PVP_MY_Ranking_Value"), Lang(Say::NotInRankingYet));
    Wait(12);
    EXPECT_EQ(TextOf("lbl_PVP_MY_Ranking_Value"), Lang(Say::NotInRankingYet));
}

TEST_F(Arena, RowsFromTheWebAreTakenWithCare) {
    Arrive(14);
    // One row has a record with hardly anything filled in, the other is a copy of the hero's own.
    auto pOdd = Make<_PVPRankPCInfo>(), pMe = Make<_PVPRankPCInfo>();
    pOdd->pcinfo = Make<_PCSimpleInfo>(); // wears nothing
    pOdd->pcinfo->szNickName = "[ff0000]Red";
    pMe->pcinfo = Make<_PCSimpleInfo>(*my().pcinfo);
    Post<SM_VD_Req_PVPRankList>([&](auto& msg) {
        msg.nErrCode = ERRCODE::SUCCESS;
        msg.rankz = {pOdd, pMe};
    });
    Wait();
    // The brackets must appear as typed and not be taken as a colour.
    EXPECT_EQ(TextOf("pref_PVP_Member_ListItem00/lbl_PVP_NickName"), "[ff0000]Red");
    // Two rows were sent where three are shown, so the third must stay empty instead of keeping
    // its earlier opponent.
    EXPECT_FALSE(Sees("pref_PVP_Member_ListItem02/lbl_PVP_NickName"));
    TapAt("pref_PVP_Member_ListItem01/pref_FrameWork_Button_TypeD");
    EXPECT_TRUE(IsPopupShown("UI_PVP_Popup")) << "nobody fights himself";
    EXPECT_EQ(my().GetPVPTicketRemain(), 5);
}

TEST_F(Arena, TheFirstOfTheTopTenIsTooStrong) {
    GoTo(14);
    Wait(2);
    Visit();
    Tap("btn_PVP_Member_Top10");
    ExpectFlawless("UI_PVP_Top10_Popup", "arena_top_ten");
    Tap("UI_PVP_Top10_Popup/btn_PageDown");
    // A page holds five places, so the second one begins with the sixth.
    EXPECT_EQ(TextOf("UI_PVP_Top10_Popup/pref_PVP_Member_ListItem00/lbl_Place"), "6");
    Tap("UI_PVP_Top10_Popup/btn_PageUp");
    Press("UI_PVP_Top10_Popup/pref_PVP_Member_ListItem00");
    EXPECT_FALSE(IsPopupShown("UI_PVP_Top10_Popup") || IsPopupShown("UI_PVP_Popup"));
    ASSERT_TRUE(WaitForResult());
    EXPECT_THAT(TextOf("UI_PVP_Result_Popup"), HasSubstr(Lang(Say::NotInRankingYet))) << "he has no place to keep";
    const auto pLost = Keep(*Last<SM_VD_Req_PVPResult>());
    // Shows the lost result again with a place of 90, which calls for the other wording: a defeat
    // leaves him the place he had.
    pLost->nMyRank = 90;
    Bus().Post(pLost);
    Wait();
    EXPECT_THAT(TextOf("UI_PVP_Result_Popup"), HasSubstr(Lang(Say::YouKeepYourPlace)));
    ExpectFlawless("UI_PVP_Result_Popup", "arena_lost");
}

TEST_F(Arena, TicketsRunOutAndCostMoreEachTime) {
    Arrive(14);
    while (my().GetPVPTicketRemain() > 0) my().UsePVPTicket();
    Wait(1.1);
    EXPECT_THAT(TextOf("pref_PVP_Member_ListItem01/pref_FrameWork_Button_TypeD"),
                testing::StartsWith(Lang(Say::NextTicketIn, "")));
    // Ten amber buy one ticket for 5 and leave 5. The next costs 6, so it is refused and the 5
    // stay.
    Purse(10);
    Visit();
    Tap("pref_PVP_Challenge_Button");
    EXPECT_EQ(TextOf("lbl_PVP_Challenge_Count_Value"), "1");
    EXPECT_EQ(TextOf("pref_PVP_Challenge_Button/lbl_Price"), "6");
    Tap("pref_PVP_Challenge_Button");
    EXPECT_EQ(Message(), Lang(Say::NoAmberForRingTicket));
    EXPECT_EQ(my().nCash(), 5);
}

TEST_F(Arena, TheHeraldPaysOnceBlessesAndHasTasks) {
    Arrive(14);
    Purse(20);
    Tap("btn_PVP_Reward");
    ExpectFlawless("UI_PVP_Reward_Popup", "arena_rewards");
    Press("UI_PVP_Reward_Popup");
    // A hero who has not fought yet has no place, but is still paid, by row 7.
    EXPECT_EQ(my().nCash(), 20 + Infoz<VDLPVPDailyRewardInfo>(7)->nRewardCnt0);
    Tap("UI_PVP_Reward_Popup/btn_Tab1");
    Press("UI_PVP_Reward_Popup");
    EXPECT_EQ(Message(), "") << "the other tab has its own turn";
    Back();

    Purse(20);
    Tap("btn_PVP_Buff");
    Press("UI_PVP_Buff_Popup");
    EXPECT_THAT(TextOf("UI_PVP_Buff_Popup"), HasSubstr("× 1.2 | → × 1.4"));
    ExpectFlawless("UI_PVP_Buff_Popup", "arena_blessing");
    Press("UI_PVP_Buff_Popup");
    // What the first blessing leaves of the 20 does not buy a second one. It is exactly the price
    // of a new task, though, so the purse stands at 0 after the reset below.
    EXPECT_EQ(Message(), Lang(Say::NoAmberForBlessing));
    Back();

    Tap("btn_PVP_Mission");
    Tap("pref_PVP_Mission_Reset");
    EXPECT_EQ(my().nCash(), 0);
    ExpectFlawless("UI_PVP_Mission_Popup", "arena_task");
    const int32_t nTask = my().nPVPMissionInfoIdx();
    TapAt("UI_PVP_Mission_Popup/pref_FrameWork_Button_TypeD");
    EXPECT_EQ(my().nPVPMissionInfoIdx(), nTask) << "it is not done yet";
    Back();
    // Marks the task as done without fighting for it.
    my().pvpSaveData->nPVPMissionDoneCnt = VDLPVPMissionData::Instance().nGoalCnt;
    // With plenty in the purse, a refused reset can only be due to the waiting reward.
    Purse(100);
    Tap("btn_PVP_Mission");
    ExpectFlawless("UI_PVP_Mission_Popup", "arena_task_done");
    TapAt("UI_PVP_Mission_Popup/pref_PVP_Mission_Reset");
    EXPECT_EQ(my().nPVPMissionInfoIdx(), nTask) << "its reward waits";
    Press("UI_PVP_Mission_Popup");
    EXPECT_EQ(Message(), "");
    // Taking the reward starts the next task, and its count begins at 0.
    EXPECT_EQ(my().nPVPMissionDoneCnt(), 0);

    Restart();
    // The blessing for the arena outlasts a restart, at the one level that was paid for.
    EXPECT_EQ(my().nPVPAttackBuffLevel(), 1);
}

TEST_F(Arena, ABlessingInADungeonIsForThatRun) {
    GoTo(8);
    // Fifteen is just enough for the two blessings bought below.
    Purse(15);
    Tap("btn_InGame_Base_Dungeon");
    Tap("UI_Dungeon/pref_FrameWork_Button_TypeD_Enter");
    ASSERT_TRUE(WaitUntil([&] { return Sees("btn_Dungeon_Buff"); }, 10));
    Wait(4);
    Tap("btn_Dungeon_Buff");
    EXPECT_FALSE(Sees("lbl_PVP_Buff_Caution"));
    Press("UI_PVP_Buff_Popup");
    Press("UI_PVP_Buff_Popup");
    EXPECT_EQ(my().nCash(), 0);
    // The dungeon counts its blessings apart from the arena, whose level stays 0.
    EXPECT_EQ(my().nDungeonAttackBuffLevel(), 2);
    EXPECT_EQ(my().nPVPAttackBuffLevel(), 0);
}

TEST_F(Arena, TheRankingShowsOnlyWhatWasAskedFor) {
    Arrive(23);
    Back();
    Tap("btn_InGame_Ranking");
    Wait(2);
    ExpectFlawless("UI_Ranking_Popup", "ranking");
    EXPECT_FALSE(Sees("UI_Ranking_Popup/btn_Tab5")) << "there are three dungeons";
    Tap("UI_Ranking_Popup/btn_PageDown");
    Wait(2);
    // The ranking has three places to a page, so the second page begins with the fourth.
    EXPECT_EQ(TextOf("pref_Ranking_Popup_ListItem00/lbl_Place"), "4");
    const auto pLate = Keep(*Last<SM_VD_Req_Ranking>());
    Tap("UI_Ranking_Popup/btn_Tab1");
    Wait(2);
    const auto szStages = TextOf("UI_Ranking_Popup");
    EXPECT_EQ(TextOf("UI_Ranking_Popup/lbl_PageButton_PageNumber"), "1");
    // The late answer belongs to the first tab. With its page set to 0 it matches the page now on
    // show, so the kind of ranking alone can tell that it is out of date, and the text must not
    // change.
    pLate->nPage = 0;
    Bus().Post(pLate);
    Wait();
    EXPECT_EQ(TextOf("UI_Ranking_Popup"), szStages);
}

struct ArenaOffline : Arena {
    void SetUp() override {
        // Has to be set before the SetUp of the base, which starts the game.
        bOnline = false;
        Arena::SetUp();
    }
};
// Tickets are counted without a server and must show as usual. The opponents and the ranking need
// one, so their places carry a notice instead of rows to tap.
TEST_F(ArenaOffline, WhatIsLocalIsShown) {
    Arrive(23);
    EXPECT_EQ(TextOf("lbl_PVP_Challenge_Count_Value"), "5");
    EXPECT_TRUE(Sees("lbl_NoOpponents"));
    EXPECT_FALSE(Sees("pref_PVP_Member_ListItem00/btn_FrameWork_Button"));
    Back();
    Tap("btn_InGame_Ranking");
    Wait(6);
    EXPECT_THAT(TextOf("UI_Ranking_Popup"), HasSubstr(Lang(Say::RankingOutOfReach)));
    TakeLog();
}
