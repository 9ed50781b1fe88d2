// Quests, missions, challenges: counting what the player does and paying for it once.
#include "content.h"
#include "state/main_quest.h"
#include "state/promotion.h"
#include "tables/pvp.h"
#include "tables/quests.h"

// Drives the counters behind quests, arena missions, promotion and the seven-day challenge through
// the hooks in _ and the fields of pc, then claims what they earn. Table rows come first, then
// progress, then the claim, which is expected to succeed once and fail when repeated. Views taken
// from the managers look at live state, so one kept from before midnight or before a claim shows
// what holds now. The size of the bag decides whether an item reward can be paid.
class Quests : public Content {
protected:
    // 14075 makes the reward ghem, and another idx makes it an item. -1 leaves the second reward
    // out.
    VDLQuestInfo& AddMainQuest(int32_t nIdx, VDL_QUEST_TYPE nType, int32_t nGoalCnt, int32_t nRewardIdx = 14075) {
        auto& row = tables.Add<VDLQuestInfo>(nIdx);
        row.nQuestType = Int(nType);
        row.nGoalCnt = nGoalCnt;
        row.nRewardType1 = Int(nRewardIdx == 14075 ? POST_TYPE::GHEM : POST_TYPE::ITEM);
        row.nRewadInfoIdx1 = nRewardIdx;
        row.nRewardCnt1 = 50;
        row.nRewardType2 = -1;
        return row;
    }
    void AddDailyQuest(int32_t nIdx, VDL_QUEST_TYPE nType, int32_t nGoalCnt, int32_t nRewardIdx = nStone) {
        auto& row = tables.Add<VDLDailyQuestInfo>(nIdx);
        row.bIsUse = true;
        row.nGoalType = Int(nType);
        row.nGoalCnt = nGoalCnt;
        row.nAchievePoint = 30;
        row.nRewardType = Int(POST_TYPE::ITEM);
        row.nRewardInfoIdx = nRewardIdx;
        row.nRewardCnt = 2;
    }
    // The quest is asked for anew each time, as a successful claim moves on to the next one.
    // reward keeps what the last call handed back, null when there was nothing.
    ERRCODE Claim() { return VDLQuestData::Instance().ReqRecvReward(reward); }
    VDLDailyQuestDataMgr& daily = VDLDailyQuestDataMgr::Instance();
    Ptr<_EventRewardInfo> reward;
};

TEST_F(Quests, MainQuestsFollowEachOther) {
    AddMainQuest(1, VDL_QUEST_TYPE::NPCKILL, 3);
    AddMainQuest(2, VDL_QUEST_TYPE::ITEMDISASSEMBLECNT, 3, nSword);
    auto& third = AddMainQuest(3, VDL_QUEST_TYPE::LEVELUP, 5);
    // The count is then the hero's own level, not what happened since the quest began: level 4
    // counts 4.
    third.bIsUseTotalValue = true;
    third.nRewardType1 = -1;
    for (int i = 0; i < 2; ++i) _::OnNpcKill();
    _::OnShopBuy();                                   // not asked for
    EXPECT_EQ(VDLQuestData::Instance().nNowCnt(), 2); // asking again changes nothing
    EXPECT_EQ(Claim(), ERRCODE::FAIL);
    EXPECT_EQ(service.nSaves, 0);
    _::OnNpcKill();
    EXPECT_EQ(Claim(), ERRCODE::SUCCESS);
    EXPECT_EQ(reward->nCnt, 50);
    EXPECT_EQ(pc.nGhem, 50);
    EXPECT_EQ(service.nSaves, 1);
    EXPECT_EQ(Claim(), ERRCODE::FAIL);

    _::OnItemDisassembleDone(4);
    EXPECT_EQ(VDLQuestData::Instance().nNowCnt(), 3); // shown up to the goal
    SetBag(0);
    EXPECT_EQ(Claim(), ERRCODE::FAIL_INVENTORYFULL);
    EXPECT_EQ(VDLQuestData::Instance().nQuestIdx(), 2);
    // The quest pays 50 swords, so 60 places are enough; the failed claim has left quest 2 open.
    SetBag(60);
    EXPECT_EQ(Claim(), ERRCODE::SUCCESS);

    pc.nLevel = 4;
    EXPECT_EQ(VDLQuestData::Instance().nNowCnt(), 4);
    pc.nLevel = 7;
    EXPECT_EQ(Claim(), ERRCODE::SUCCESS);
    EXPECT_FALSE(reward);                                   // there was none
    EXPECT_FALSE(VDLQuestData::Instance().bIsRewardAble()); // there is no fourth
    EXPECT_EQ(Claim(), ERRCODE::FAIL);
}

TEST_F(Quests, DailyQuestsPayOnce) {
    AddDailyQuest(1, VDL_QUEST_TYPE::ITEMDISASSEMBLECNT, 10, nSword);
    AddDailyQuest(2, VDL_QUEST_TYPE::NPCKILL, 1);
    AddDailyQuest(3, VDL_QUEST_TYPE::NPCKILL, 5);
    _::OnItemDisassembleDone(9);
    EXPECT_FALSE(daily.IsNoti());
    // 9 and 5 make 14, but the count stops at the goal of 10.
    _::OnItemDisassembleDone(5);
    _::OnNpcKill();
    auto order = [&] {
        std::vector<int32_t> idxz;
        for (auto& quest : daily.GetSortedDailyQuestDataz()) idxz.push_back(quest.infoDailyQuest->nIdx);
        return idxz;
    };
    // Quests ready to be claimed lead, then those in progress, and those already paid go last, as
    // 1 does below.
    EXPECT_THAT(order(), ElementsAre(1, 2, 3));
    EXPECT_EQ(daily.GetMyInfo(1)->nDoCnt, 10);
    EXPECT_EQ(daily.GetMyInfo(3)->nDoCnt, 1);

    auto quest = daily.GetSortedDailyQuestDataz()[0];
    SetBag(0);
    EXPECT_EQ(quest.ReqRewardRecv(), ERRCODE::FAIL_INVENTORYFULL);
    EXPECT_EQ(quest.nQuestState(), QUEST_STATE::CLEAR); // still to be had
    SetBag(10);
    EXPECT_EQ(quest.ReqRewardRecv(), ERRCODE::SUCCESS);
    EXPECT_EQ(quest.ReqRewardRecv(), ERRCODE::FAIL);
    EXPECT_EQ(my.GetItemCnt(nSword), 2);
    EXPECT_EQ(daily.nNowAchievePoint(), 30);
    EXPECT_THAT(order(), ElementsAre(2, 3, 1));

    NextDay(); // while the game runs
    EXPECT_FALSE(daily.IsNoti());
    EXPECT_EQ(daily.nNowAchievePoint(), 0);
    EXPECT_EQ(daily.GetMyInfo(3)->nDoCnt, 0);
    // RECV is a task still in progress. This view from yesterday reads the fresh counter, so it is
    // neither ready nor paid.
    EXPECT_EQ(quest.nQuestState(), QUEST_STATE::RECV);
}

TEST_F(Quests, PointsOfTheDayGiveRewards) {
    auto addStep = [&](int32_t nIdx, int32_t nPoint, int32_t nType) {
        auto& row = tables.Add<VDLDailyQuestAchieveRewardInfo>(nIdx);
        row.nAchievePoint = nPoint;
        row.nRewardType = nType;
        row.nRewardInfoIdx = nStone;
        row.nRewardCnt = 1;
    };
    addStep(1, 100, 10);
    addStep(0, 20, 10);
    addStep(2, 50, 999); // no such reward
    addStep(5, 10, 10);  // the save has five steps, from 0 on
    daily.Today().nAchievePoint = 60;
    EXPECT_EQ(daily.nMaxAchievePoint(), 100);
    auto steps = daily.achieveRewardDataz();
    // Sorted by points, whatever the row numbers. The 10 points of row 5 are left out, or they
    // would stand here.
    EXPECT_EQ(steps[0].nGoalAchievePoint(), 20);
    EXPECT_FALSE(steps[1].infoAchieveReward);
    // The third step asks for 100 points, and 60 are not enough.
    EXPECT_EQ(steps[2].nState(), QUEST_STATE::RECV);
    EXPECT_EQ(steps[2].ReqRewardRecv(), ERRCODE::FAIL);
    SetBag(0);
    EXPECT_EQ(steps[0].ReqRewardRecv(), ERRCODE::FAIL_INVENTORYFULL);
    SetBag(10);
    EXPECT_TRUE(daily.IsNoti()) << "it is gone at midnight";
    EXPECT_EQ(steps[0].ReqRewardRecv(), ERRCODE::SUCCESS);
    EXPECT_EQ(steps[0].ReqRewardRecv(), ERRCODE::FAIL);
    // 60 points also pass the 50 of the second step, but with no reward to give it calls for no
    // attention.
    EXPECT_FALSE(daily.IsNoti());
    EXPECT_EQ(my.GetItemCnt(nStone), 1);
    NextDay();
    EXPECT_EQ(steps[0].nState(), QUEST_STATE::RECV);
}

TEST_F(Quests, ArenaMissionCountsFightsOrWins) {
    auto& wins = tables.Add<PVPMissionInfo>(4);
    wins.nWinType = 1;
    wins.nGoalCnt = 2;
    EXPECT_EQ(VDLPVPMissionData::Instance().infoPVPMission, &wins); // drawn when first asked for
    _::OnPVPPlay();
    EXPECT_EQ(VDLPVPMissionData::Instance().nNowCnt(), 0);
    for (int i = 0; i < 3; ++i) _::OnPVPWin(77);
    // nWinType 1 lets wins alone count, so the fight above left 0, and three wins stop at the goal
    // of 2.
    EXPECT_EQ(my.pvpSaveData->nPVPMissionDoneCnt, 2);
    EXPECT_TRUE(VDLPVPMissionData::Instance().isClear());
    VDLPVPMissionData::MissionChange();
    wins.nWinType = 0;
    _::OnPVPPlay();
    _::OnPVPLose();
    // With nWinType 0 the fight itself counts, through OnPVPPlay, and the loss adds nothing: 1.
    EXPECT_EQ(VDLPVPMissionData::Instance().nNowCnt(), 1);
    EXPECT_EQ(my.GetNowGoalCnt(Int(VDL_QUEST_TYPE::PVPCNT)), 4); // in all the hero's life

    for (int32_t nIdx : {5, 6}) tables.Add<PVPMissionInfo>(nIdx);
    // Repeated because the draw is random: with three rows, a draw that allowed the old task would
    // slip through 20 rounds about three times in ten thousand.
    for (int i = 0; i < 20; ++i) { // who pays for another task gets another
        auto nBefore = my.nPVPMissionInfoIdx();
        VDLPVPMissionData::MissionChange();
        EXPECT_NE(my.nPVPMissionInfoIdx(), nBefore);
    }
}

TEST_F(Quests, PromotionNeedsItsMissionsAndItsRow) {
    auto& rank = tables.Add<PromotionInfo>(3);
    rank.nPromotion = 3;
    rank.nNameIdx = 10;
    SetText(10, "Knight {0}");
    auto& mission = tables.Add<PromotionMissionInfo>(1);
    mission.nPromotion = 3;
    mission.nGoalType = Int(VDL_QUEST_TYPE::LEVELUP);
    mission.nGoalCnt = 30;
    pc.nPromotion = 2;
    pc.nLevel = 29;
    // Each call returns a copy for the rank that comes next, so shown below keeps looking at rank
    // 3 after the hero has reached it.
    auto ask = [] { return PromotionMissionDataMgr::Instance(); };
    EXPECT_EQ(ask().ReqPromotion(), ERRCODE::FAIL);
    pc.nLevel = 35;
    // Not cut to the goal of 30, unlike the counts of quests.
    EXPECT_EQ(ask().goalz[0].nNowCnt(), 35);
    auto shown = ask();
    EXPECT_EQ(shown.ReqPromotion(), ERRCODE::SUCCESS);
    // The missions in this view are still met, so the claim must also look at the hero's present
    // rank.
    EXPECT_EQ(shown.ReqPromotion(), ERRCODE::FAIL); // the button pressed twice
    EXPECT_EQ(ask().ReqPromotion(), ERRCODE::FAIL); // there is no fourth rank
    EXPECT_EQ(pc.nPromotion, 3);
    EXPECT_EQ(ask().szClassName(), "Knight 3");
}

TEST_F(Quests, SevenDays) {
    auto add = [&, nIdx = 0](int32_t nDay, int32_t nOrder, int32_t nGoalCnt) mutable {
        auto& row = tables.Add<SevenDayChallengeInfo>(++nIdx);
        row.nDay = nDay;
        row.nOrderInDay = nOrder;
        row.nGoalType = Int(VDL_QUEST_TYPE::LEVELUP);
        row.nGoalCnt = nGoalCnt;
        row.nRewardType0 = Int(POST_TYPE::CASH);
        row.nRewardCnt0 = 10;
        row.nRewardType1 = row.nRewardType2 = -1;
    };
    add(2, 1, 10);
    add(2, 2, 30);
    add(2, 2, 99); // the first row of an order counts
    // Order 99 is not a goal but the reward for the whole day, so two goals remain.
    add(2, 99, 0);
    pc.nLevel = 12;
    auto& challenge = my.sevenDayChallengeData;
    auto day = *challenge.TryGetDayChallenge(2);
    ASSERT_EQ(day.goalz.size(), 2);
    EXPECT_EQ(day.goalz[0].nNowCnt(), 10);
    EXPECT_TRUE(day.IsUINoti());
    EXPECT_EQ(day.goalz[0].ReqReward(), ERRCODE::SUCCESS);
    EXPECT_EQ(day.goalz[0].ReqReward(), ERRCODE::FAIL);
    EXPECT_EQ(day.goalz[1].ReqReward(), ERRCODE::FAIL);
    EXPECT_EQ(day.ReqDailyReward(), ERRCODE::FAIL);
    EXPECT_FALSE(day.IsUINoti());
    EXPECT_FALSE(day.IsDailyComplete());
    pc.nLevel = 30;
    EXPECT_EQ(day.goalz[1].ReqReward(), ERRCODE::SUCCESS);
    EXPECT_EQ(day.nState(), QUEST_STATE::CLEAR);

    auto saved = challenge.TryGetSaveData();
    EXPECT_EQ(saved->rewardStatez.size(), 3);
    // The key is day times 100 plus order: 2 * 100 + 2 = 202. The day's own reward makes the third
    // entry.
    EXPECT_TRUE(saved->rewardStatez.get(202));
    saved->rewardStatez[905] = true; // a day that is no more
    SevenDayChallengeData loaded;
    loaded.SetSaveData(saved);
    // Fetched again, since the old day belongs to challenge and not to loaded.
    day = *loaded.TryGetDayChallenge(2);
    EXPECT_EQ(day.ReqDailyReward(), ERRCODE::SUCCESS);
    EXPECT_EQ(day.ReqDailyReward(), ERRCODE::FAIL);
    EXPECT_TRUE(day.IsDailyComplete());
    // 1000 to begin with, and 10 for each of the two goals and the day.
    EXPECT_EQ(pc.nCash, 1030);
}
