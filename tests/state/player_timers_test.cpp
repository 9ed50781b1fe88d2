// What runs out, comes back or starts anew each day; the older lobby; the small shared rules.
#include "core/codes.h"
#include "hero.h"
#include "records/hits.h"
#include "state/older_user_data.h"
#include "tables/quests.h"

// Moves a manual clock forward and checks what depends on time: charges that come back, daily
// prices and supplies, and where the server's day ends. Counts are worked out only when somebody
// asks, from a stored start and the present time, so a test advances the clock and then calls the
// getter. The rest checks scripted dice, forbidden words and the older lobby's quests, medals and
// fuel.
class Timers : public Hero {};

TEST_F(Timers, WhatComesBackOverTime) {
    // In the first case 1300 seconds hold two terms of 600: the count goes from 2 to 4, and the
    // start moves by 1200, so the 100 seconds already waited aren't lost.
    struct {
        const char* what;
        int32_t nCnt;
        int64_t nStartedAgo;
        // Never above 5 by charging, but a count that is already higher is left alone, and so is
        // its start.
        int32_t nThen;
        // A full count stops the timer, which shows as a start of 0.
        int64_t nMovedBy; // -1: cleared
        bool bIsNewDay;
    } cases[] = {
        {"two terms", 2, 1300, 4, 1200, false}, {"yesterday", 2, 86400, 5, -1, true},
        {"the last one", 4, 600, 5, -1, false}, {"more than all", 6, 1300, 6, 0, false},
        {"not yet", 2, 599, 2, 0, false},
    };
    for (auto& c : cases) {
        // The call changes both the count and the start, so the old start is kept for comparing.
        auto nStart = K7DAzi::Util::NowEpoch() - c.nStartedAgo, nBefore = nStart;
        EXPECT_EQ(K7DAzi::Util::CheckChargeTimer(c.nCnt, nStart, 5, 600, true), c.bIsNewDay) << c.what;
        EXPECT_EQ(c.nCnt, c.nThen) << c.what;
        EXPECT_EQ(nStart, c.nMovedBy < 0 ? 0 : nBefore + c.nMovedBy) << c.what;
    }
}

TEST_F(Timers, TheArena) {
    GlobalValue::nPVPTicketDefault = 5;
    GlobalValue::nPVPTicketFreeChargeTermSec = 600;
    MakeHero();
    EXPECT_EQ(my.GetPVPTicketRemain(), 5);
    // The sixth finds nothing left, and the count must not fall below 0.
    for (int i = 0; i < 6; ++i) my.UsePVPTicket();
    EXPECT_EQ(my.GetPVPTicketRemain(), 0);
    clock.Advance(700);
    EXPECT_EQ(my.GetPVPTicketRemain(), 1);
    // 700 seconds gave one ticket after 600; 100 of the next term are gone.
    EXPECT_EQ(my.GetPVPTicketFreeChargeRemainSec(), 500);
    my.IncPVPTicket();
    // The ticket bought today raised the price by 1. The next day takes that back and fills up the
    // tickets.
    EXPECT_EQ(my.GetPVPTicketCashPrice(), 6);
    NextDay();
    EXPECT_EQ(my.GetPVPTicketCashPrice(), 5);
    EXPECT_EQ(my.GetPVPTicketRemain(), 5);
    // Six days from the start of Tuesday lead to the start of Monday, where the season ends; 12
    // hours and 700 seconds of them are over.
    EXPECT_EQ(my.GetPVPSeasonRemainSec(), 6 * 86400 - 12 * 3600 - 700); // a Tuesday, soon after noon
    my.pcinfo->nCash = 14;
    EXPECT_FALSE(my.IsPVPBuffNoti());
    my.pcinfo->nCash = 15;
    EXPECT_TRUE(my.IsPVPBuffNoti());
}

TEST_F(Timers, DailyThings) {
    GlobalValue::nGuardianAutoBuyMin = 10;
    GlobalValue::nMembershipDailyCashSupply = 50;
    MakeHero();
    my.pcinfo->nCash = 1;
    EXPECT_EQ(my.ReqVDLGuardianAutoBuy(), ERRCODE::SUCCESS); // the first of a day is free
    EXPECT_EQ(my.ReqVDLGuardianAutoBuy(), ERRCODE::SUCCESS);
    // The second purchase adds to the first: 2 × 10 minutes.
    EXPECT_EQ(my.GetVDLGuardianAutoRemainSec(), 1200);
    EXPECT_EQ(my.ReqVDLGuardianAutoBuy(), ERRCODE::FAIL_CASH);
    // The refused purchase doesn't raise the price any further.
    EXPECT_EQ(my.GetVDLGuardianAutoCashPrice(), 3);

    my.pcinfo->nMembershipExpireEpoch = K7DAzi::Util::NowEpoch() + 2 * 86400;
    // Nobody empties the box, so its size is the number of supplies so far.
    auto supplies = [&] {
        my.CheckMembershipReward();
        return data.postBox.postBoxz().size();
    };
    EXPECT_EQ(supplies(), 1);
    // More than a minute later it is still the same day, and no second supply may come.
    clock.Advance(61);
    EXPECT_EQ(supplies(), 1);
    NextDay();
    EXPECT_EQ(supplies(), 2);
    NextDay();
    // The membership ran for two days and ended 61 seconds ago.
    EXPECT_EQ(supplies(), 2); // over
    EXPECT_EQ(my.GetVDLGuardianAutoCashPrice(), 0);
}

// On the night of the change the hour from one to two comes twice. The server is elsewhere, by two hours.
TEST_F(Timers, DaysAreTheServersAlsoOverSummerTime) {
    // 6:00 UTC is 2:00 at four hours behind and 1:00 at five. The night begins three hours
    // earlier, at 23:00 local time.
    const int64_t nChange = Global::ToUnixTime(Calendar(2024, 11, 3, 6));
    ManualClock night(nChange - 3 * 3600, -4);
    night.ChangeZone(nChange, -5);
    // Six hours behind UTC, two behind the local clock, and that distance of two has to last
    // through the change.
    K7DAzi::Util::SetServerTime(nChange - 3 * 3600, -6 * 3600);
    auto hour = [] { return Calendar(K7DAzi::Util::GetServerTime()).hour; };
    EXPECT_EQ(hour(), 21);
    const int64_t nEvening = K7DAzi::Util::NowEpoch();
    night.Advance(2.75 * 3600);
    EXPECT_EQ(hour(), 23);
    EXPECT_TRUE(K7DAzi::Util::IsToday(nEvening));
    night.Advance(0.25 * 3600); // the server's clock goes back, too
    // At 6:00 UTC the old offset would give midnight; with seven hours it is 23:00 again, and the
    // evening is still today.
    EXPECT_EQ(hour(), 23);
    EXPECT_TRUE(K7DAzi::Util::IsToday(nEvening));
    night.Advance(3600);
    EXPECT_EQ(hour(), 0);
    EXPECT_FALSE(K7DAzi::Util::IsToday(nEvening));
    // From 21:00 to midnight the server's clock shows three hours, but four have passed.
    EXPECT_EQ(K7DAzi::Util::NowEpoch() - nEvening, 4 * 3600);
}

TEST_F(Timers, Advertisements) {
    for (int32_t nIdx : {0, 1, 2}) tables.Add<MovieAdRewardInfo>(nIdx).nCoolTimeSec = 60 * (nIdx + 1);
    MakeHero();
    for (int32_t nSeen = 0; nSeen < 17; ++nSeen) {
        auto next = my.GetNextMovieAdReward();
        ASSERT_TRUE(next.infoReward);
        EXPECT_EQ(next.infoReward->nIdx, nSeen % 3);
        // The wait belongs to the advertisement seen last: after the first 60 seconds, after the
        // third 180, after the fourth 60 again. The clock stands still here, so seeing one early
        // is counted all the same.
        EXPECT_EQ(next.nRemainSec, nSeen ? 60 * ((nSeen - 1) % 3 + 1) : 0);
        my.SetMovieAdView();
    }
    // Seventeen a day are the limit.
    EXPECT_FALSE(my.GetNextMovieAdReward().infoReward);
    NextDay();
    EXPECT_EQ(my.GetNextMovieAdReward().infoReward->nIdx, 0);
    EXPECT_EQ(my.GetNextMovieAdReward().nRemainSec, 0);
}

TEST_F(Timers, ChanceAndNames) {
    // One answer for each of the five calls below, in their order.
    Dice::Game().Answer({11, 10, 50, 5001, 10000});
    // With 25, a roll of 11 gives 2, and 10 just reaches 3.
    EXPECT_EQ(K7DAzi::Util::GetRandItemQuality(25), 2);
    EXPECT_EQ(K7DAzi::Util::GetRandItemQuality(25), 3);
    EXPECT_EQ(K7DAzi::Util::GetRandItemQuality(5), 1);
    tables.Edit<ItemGradeInfo>(1)->nRandPercent = 5000;
    tables.Add<ItemGradeInfo>(2).nRandPercent = 1000;
    // The chances add up: grade 1 goes to 5000 and grade 2 to 6000, so 5001 is the first roll for
    // grade 2.
    EXPECT_EQ(K7DAzi::Util::GetRandItemGrade(), 2);
    EXPECT_EQ(K7DAzi::Util::GetRandItemGrade(), 1); // beyond all chances

    tables.Add<ProhibitionChat>(1).szPohibChat = "bad";
    tables.Add<ProhibitionChat>(2).szPohibChat = "";
    tables.Add<ProhibitionName>(1).szPohibName = "admin";
    // Spaces don't hide a word, since they are left out before looking. The names' list doesn't
    // apply to chat, so "ad min" may be said but not be a name.
    EXPECT_FALSE(K7DAzi::Util::CheckProhibitionChat("b a d idea"));
    EXPECT_TRUE(K7DAzi::Util::CheckProhibitionChat("ad min"));
    EXPECT_FALSE(K7DAzi::Util::CheckProhibitionName("ad min"));
}

TEST_F(Timers, OlderLobby) {
    MakeHero();
    auto quest = Make<_QuestDoInfo>();
    quest->nQuestIdx = 7;
    auto done = Make<_QuestClearInfo>();
    done->nQuestIdx = 7;
    my.older->UpdateQuestDoList({quest});
    my.older->OnQuestClear(done);
    // Cleared, the quest has left the first list but isn't complete yet; it waits in questcleardic
    // until OnQuestComplete moves it on.
    EXPECT_EQ(my.older->questdodic.size() + my.older->questcompletedic.size(), 0);
    my.older->OnQuestComplete(done);
    EXPECT_TRUE(my.older->questcleardic.empty());
    // Completed quests still count as the player's own.
    EXPECT_TRUE(my.older->IsInMyQuestList(7));

    my.older->UpdateMissionClear(3, 3);
    my.older->UpdateMissionClear(3, 2);
    // A worse rank later doesn't replace the best, but the clear is counted.
    EXPECT_EQ(my.older->GetMissionClearInfo(3)->nClearRank, 3);
    EXPECT_EQ(my.older->GetMissionClearInfo(3)->nClearCnt, 2);

    auto& medal = tables.Add<MedalAchievementInfo>(1);
    medal.nClearType = Int(MEDAL_CLEARTYPE::PLAYTIME);
    medal.nCount = 10;
    my.older->recordPilotBattle = Make<_Record_PilotBattle>();
    // The medal counts in minutes: 10 × 60 = 600 seconds, and 599 are not enough.
    for (auto [nSec, nMedals] : {std::pair(599, 0), {600, 1}}) {
        my.older->recordPilotBattle->nTotalPlaySec = nSec;
        List<int32_t> medals;
        my.older->MedalCheck(medals);
        EXPECT_EQ(medals.size(), nMedals);
    }
    GlobalValue::nFuelChargeSec = 600;
    tables.Edit<LevelInfo>(1)->nMaxFuel = 10;
    my.pcinfo->nFuelChargeStartEpoch = int32_t(Global::NowUnixTime()) - 1300;
    // 1300 seconds hold two charges of 600, and 100 of the third are gone, which leaves 500.
    EXPECT_EQ(my.older->GetRemainFuelChargeSec(), 500);
    EXPECT_EQ(my.older->GetRemainFuelChargeTimes(), 2);
}
