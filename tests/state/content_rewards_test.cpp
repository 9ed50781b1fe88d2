// The forge, mails, fast combat, and rewards for time, stages and grades.
#include "content.h"
#include "state/pvp_rewards.h"
#include "state/system_open.h"
#include "state/vip.h"
#include "tables/pvp.h"

// Pays rewards into the hero's bag and purse by way of the mailbox, the forge, fast combat and the
// tables for time, stages and grades. The steps fill table rows or GlobalValue, set bag and clock,
// then make a claim and compare error code, money and items. A refused claim is expected to leave
// the hero as he was. Expiry, free refreshes and waiting times follow the clock, so the checks
// depend on the time spent before them.
class Rewards : public Content {
protected:
    static Ptr<_EventRewardInfo> Reward(POST_TYPE nType, int32_t nInfoIdx, int32_t nCnt) {
        return Make<_EventRewardInfo>(nType, nInfoIdx, nCnt, 1, 1);
    }
    PostDataMgr& post = PostDataMgr::Instance();
};

TEST_F(Rewards, AllPiecesOfAListOrNone) {
    SetBag(4);
    // Three swords take a place each and the stones share the fourth, so the bag of 4 is exactly
    // full. The second try finds no room, and its cash is withheld too: 1000 + 9 stays 1009.
    RewardList rewardz{Reward(POST_TYPE::ITEM, nSword, 3), Reward(POST_TYPE::ITEM, nStone, 5),
                       Reward(POST_TYPE::CASH, 14074, 9)};
    EXPECT_EQ(my.AddEventRewardz(rewardz), ERRCODE::SUCCESS);
    EXPECT_EQ(my.GetItemCnt(nSword), 3);
    EXPECT_EQ(my.GetItemCnt(nStone), 5);
    EXPECT_EQ(my.AddEventRewardz(rewardz), ERRCODE::FAIL_INVENTORYFULL);
    EXPECT_EQ(pc.nCash, 1009);
}

TEST_F(Rewards, MailsInOrderUntilTheyExpire) {
    auto fromServer = [&](int64_t nIdx, int64_t nRecv, int64_t nExpire) {
        auto mail = Make<_PostBoxInfo>();
        mail->nPostIdx = nIdx;
        mail->nRecvUnixTime = nRecv;
        mail->nExpireUnixTime = nExpire;
        post.UpdateFromServer(mail);
    };
    auto nNow = K7DAzi::Util::NowEpoch();
    // A mail is still valid in the second it expires; it goes one second later.
    fromServer(1, 30, nNow);
    fromServer(2, 10, nNow + 50);
    fromServer(3, 20, 0); // never expires
    fromServer(3, 25, 0); // the same again
    auto order = [&] {
        std::vector<int64_t> idxz;
        for (auto& mail : post.postBoxz()) idxz.push_back(mail->nPostIdx);
        return idxz;
    };
    EXPECT_TRUE(post.IsNoti());
    // Sorted by the time received, so the mail with 10 leads and the one with 30 ends the list.
    // The second mail 3 does not add an entry.
    EXPECT_THAT(order(), ElementsAre(2, 3, 1));
    clock.Advance(1);
    post.CheckExpire();
    EXPECT_THAT(order(), ElementsAre(2, 3));

    SetText(7, "{0} gives {1} and {2}");
    // Each argument is put in once and not searched again, so a {1} inside the first one survives.
    // {2} has no argument and stays as it is.
    post.MakePostBox(7, {Reward(POST_TYPE::GHEM, 0, 5)}, 60, 7, {"{1}", "B"});
    post.SetPostBoxTitle();
    EXPECT_EQ(post.postBoxz().back()->szMemo, "{1} gives B and {2}");
    clock.Advance(86400);
    EXPECT_TRUE(post.IsNoti());
    EXPECT_THAT(order(), ElementsAre(3));
}

TEST_F(Rewards, ADateThatIsWrongOnceCostsNoMails) {
    post.MakePostBox(7, {Reward(POST_TYPE::GHEM, 14075, 5)}, 60);
    post.MakePostBox(7, {Reward(POST_TYPE::GHEM, 14075, 7)}, 60);
    // Expired mails are hidden and not thrown away at once, so they return when the clock is set
    // right.
    clock.Advance(400 * 86400.0);
    EXPECT_FALSE(post.IsNoti());
    EXPECT_EQ(post.OpenAll().size(), 0);
    // With the two from before this makes 101, one over the 100 that are kept, so the oldest, with
    // 5 ghem, is lost and the 7 remain.
    for (int i = 0; i < 99; ++i) post.MakePostBox(7, {}, -1);
    post.CheckExpire(); // of so many the oldest goes
    clock.Advance(-400 * 86400.0);
    EXPECT_EQ(post.OpenAll().size(), 1);
    EXPECT_EQ(pc.nGhem, 7);
}

TEST_F(Rewards, OpeningMails) {
    SetBag(0);
    post.MakePostBox(7, {Reward(POST_TYPE::ITEM, nSword, 1)}, 60);
    post.MakePostBox(7, {Reward(POST_TYPE::GHEM, 14075, 5)}, 60);
    auto nSword1 = post.postBoxz()[0]->nPostIdx;
    // Mails made by the game itself are numbered from ten to the 17th power upward, which needs 64
    // bits.
    EXPECT_EQ(nSword1, 100000000000000001);
    // The sword mail comes first and does not fit, yet OpenAll goes on to the next.
    EXPECT_EQ(post.OpenAll().size(), 1); // money finds room
    EXPECT_EQ(pc.nGhem, 5);
    Ptr<_PostBoxInfo> opened;
    EXPECT_EQ(post.Open(nSword1, opened), ERRCODE::FAIL_INVENTORYFULL);
    SetBag(1);
    EXPECT_EQ(post.Open(nSword1, opened), ERRCODE::SUCCESS);
    EXPECT_EQ(opened->nState, POST_STATE::READ);
    EXPECT_EQ(post.Open(nSword1, opened), ERRCODE::POSTBOX_OPEN_FAIL);
    EXPECT_EQ(my.GetItemCnt(nSword), 1);
    EXPECT_FALSE(post.IsNoti());
}

TEST_F(Rewards, HotTimesGiveOneGiftEach) {
    auto add = [&](int32_t nIdx, int32_t nStart, int32_t nEnd) {
        auto& row = tables.Add<HotTimeRewardInfo>(nIdx);
        row.nStartHour = nStart;
        row.nEndHour = nEnd;
        row.nRewardType1 = row.nRewardType2 = row.nRewardType3 = -1;
    };
    add(1, 13, 14);
    add(2, 14, 15);
    auto giftsAfter = [&](int32_t nSec) {
        // The timer runs after each minute of the clock, or a whole gift hour could be jumped
        // over.
        for (; nSec > 0; nSec -= 60) {
            clock.Advance(std::min(nSec, 60));
            HotTimeRewardDataMgr::Instance().OnTimer_CheckReward();
        }
        return post.postBoxz().size();
    };
    EXPECT_EQ(giftsAfter(3598), 0);
    ASSERT_EQ(giftsAfter(2), 1);
    EXPECT_EQ(Calendar(DateTime{post.postBoxz()[0]->nExpireUnixTime - 10}).minute, 59);
    // The end hour counts as well: row 1 lasts until 14:59 and row 2 begins at 14:00, so the
    // second gift waits until 15:00.
    EXPECT_EQ(giftsAfter(3600), 1); // while both are on, only the first counts
    EXPECT_EQ(giftsAfter(3600), 2);
    EXPECT_EQ(giftsAfter(86400), 4);
}

TEST_F(Rewards, FastCombat) {
    auto& vip = tables.Add<VIPRewardInfo>(0);
    vip.nFastBattleCnt = 1;
    vip.fAutoBattleBonus = 0.2f;
    vip.nDungeonMaxCnt = 4;
    auto& stage = tables.Add<BattleStageInfo>(1);
    stage.nNPCRewardGhem = 10;
    stage.nBossRewardGhem = 100;
    stage.nNPCItemDropPercent = 2500;
    GlobalValue::nFastCombatCashPrice = 20;
    auto& fast = FastCombatData::Instance();
    Ptr<VDL_FastCombatResult> result;
    // The combat brings 28 items. One place too few refuses it all, and ticket and cash are
    // untouched.
    SetBag(27);
    EXPECT_EQ(fast.ReqFastCombat(result), ERRCODE::FAIL_INVENTORYFULL) << "all that it brings must find room";
    EXPECT_EQ(std::tuple(pc.nCash, pc.nGhem, fast.nRemainTicket()), std::tuple(1000, 0, 1));
    SetBag(28);
    EXPECT_EQ(fast.ReqFastCombat(result), ERRCODE::SUCCESS);
    EXPECT_EQ(result->nRewardGhem, 1104);
    EXPECT_EQ(result->nRewardItemCnt, 28);
    EXPECT_EQ(pc.nGhem, 1104);
    EXPECT_EQ(my.nInventoryUseCnt(), 28);
    EXPECT_EQ(fast.ReqFastCombat(result), ERRCODE::FASTCOMBAT_FAIL_TICKET);
    pc.nCash = 19;
    // Ticket and cash are both missing now, and cash is the one reported, so it is checked first.
    // The result of the last success is cleared.
    EXPECT_EQ(fast.ReqFastCombat(result), ERRCODE::FAIL_CASH);
    EXPECT_FALSE(result);
    NextDay();
    EXPECT_EQ(fast.nRemainTicket(), 1);
    EXPECT_EQ(VIPRewardDataMgr::GetDungeonTicketCnt(), 4);
}

TEST_F(Rewards, ForgeSellsAndRefreshes) {
    GlobalValue::nForgingFreeRefreshCnt = 3;
    GlobalValue::nForgingFreeRefreshChargeTermSec = 600;
    GlobalValue::nForgingRefreshCashPrice = 40;
    auto& forge = ForgingDataMgr::Instance();
    auto& offer = forge.forgingz()[0];
    ASSERT_EQ(offer.itemData.nInfoIdx(), nSword);
    offer.nPrice = 5;
    EXPECT_EQ(offer.Buy(), ERRCODE::FORGINGBUY_FAIL_PRICE);
    // The price is paid in forging material, item 17005: of 7 pieces 5 are spent and 2 remain.
    my.AddItem(17005, 0, 0, 7);
    EXPECT_EQ(offer.Buy(), ERRCODE::SUCCESS);
    EXPECT_EQ(forge.nMaterialCnt(), 2);
    EXPECT_EQ(my.GetItemCnt(nSword), 1);
    EXPECT_EQ(my.mainRecord->nForgingCnt, 1);
    offer.nPriceType = POST_TYPE::CASH;
    offer.nPrice = 1001;
    EXPECT_EQ(offer.Buy(), ERRCODE::FAIL_CASH);

    offer.nPrice = 900;
    // The save must be taken before null empties the forge. The changed price of 900 comes back
    // with it, and offer is not used again, as its list was emptied.
    auto saved = forge.TryGetSaveData();
    forge.SetSaveData(nullptr);
    EXPECT_TRUE(forge.forgingz().empty());
    EXPECT_FALSE(forge.IsNoti());
    forge.SetSaveData(saved);
    ASSERT_EQ(forge.forgingz().size(), 3);
    EXPECT_EQ(forge.forgingz()[0].Buy(), ERRCODE::SUCCESS);
    EXPECT_EQ(pc.nCash, 100);

    for (int i = 0; i < 3; ++i) EXPECT_EQ(forge.ReqRefresh(), ERRCODE::SUCCESS);
    EXPECT_EQ(pc.nCash, 100);
    EXPECT_EQ(forge.nRefreshCashPrice(), 40);
    EXPECT_EQ(forge.ReqRefresh(), ERRCODE::SUCCESS);
    EXPECT_EQ(pc.nCash, 60);
    pc.nCash = 39;
    EXPECT_EQ(forge.ReqRefresh(), ERRCODE::FORGINGREFREHS_FAIL_PRICE);
    clock.Advance(600);
    EXPECT_EQ(forge.nFreeRefreshCnt(), 1);
    // 600 seconds have earned one free refresh back, and the wait for the next begins at the full
    // term.
    EXPECT_EQ(forge.nFreeRefreshChargeRemainSec(), 600);
}

TEST_F(Rewards, ForPlayingOnAndForStages) {
    for (int32_t nIdx : {0, 1, 2}) {
        auto& row = tables.Add<VDLTimeRewardInfo>(nIdx);
        // Waits of 0, 600 and 1200 seconds, each counted from the claim before it and not from the
        // start of the day.
        row.nCoolTimeSec = nIdx * 600;
        row.nRewardType0 = 0; // none
        row.nRewardType1 = Int(POST_TYPE::GHEM);
        row.nRewardCnt1 = 1;
        auto& stage = tables.Add<BattleStageRewardInfo>(nIdx);
        stage.nStage = 30 - nIdx * 10;
        stage.nRewardType0 = Int(POST_TYPE::GHEM);
        stage.nRewardCnt0 = 10;
    }
    auto& time = VDLTimeRewardDataMgr::Instance();
    EXPECT_EQ(time.ReqRewardRecv(), ERRCODE::SUCCESS);
    EXPECT_EQ(time.ReqRewardRecv(), ERRCODE::FAIL_WAIT);
    clock.Advance(600);
    EXPECT_EQ(time.ReqRewardRecv(), ERRCODE::SUCCESS);
    EXPECT_EQ(time.nNextRewardRemainSec(), 1200);
    clock.Advance(1200);
    EXPECT_EQ(time.ReqRewardRecv(), ERRCODE::SUCCESS);
    EXPECT_EQ(time.ReqRewardRecv(), ERRCODE::FAIL); // that was the last one
    EXPECT_EQ(time.nNextRewardRemainSec(), 0);
    NextDay();
    EXPECT_EQ(time.TryGetRewardz()[0].nState(), QUEST_STATE::CLEAR);
    EXPECT_EQ(pc.nGhem, 3);

    pc.nBattleStage = 20;
    // Sorted by stage, so 10, 20 and 30 although the rows were added the other way round. At stage
    // 20 the third is still in progress.
    auto stages = VDLBattleStageRewardDataMgr::Instance().TryGetRewardz();
    EXPECT_EQ(stages[0].ReqRewardRecv(), ERRCODE::SUCCESS);
    EXPECT_EQ(stages[0].ReqRewardRecv(), ERRCODE::FAIL);
    EXPECT_EQ(stages[1].nState(), QUEST_STATE::CLEAR);
    EXPECT_EQ(stages[2].nState(), QUEST_STATE::RECV);
    EXPECT_EQ(pc.nGhem, 13);
}

TEST_F(Rewards, GradesRanksAndOpenings) {
    SetText(5, "{0} {1} {2} {3} {4} {5}");
    auto& vip = tables.Add<VIPRewardInfo>(1);
    vip.nDesc_Idx = 5;
    vip.nNeedPoint = 100;
    vip.fAutoBattleBonus = 0.25f;
    EXPECT_EQ(VIPRewardDataMgr::GetDungeonTicketCnt(), 2);
    // {0} is the points needed and {4} the bonus as a percentage: 0.25 becomes 25.
    EXPECT_EQ(VIPRewardDataMgr::GetNextVIP().szDesc(), "100 0 0 0 25 0");
    pc.nVIPGrade = 1;
    EXPECT_EQ(VIPRewardDataMgr::GetFastCombatBonus(), 1.25f);
    EXPECT_FALSE(VIPRewardDataMgr::GetNextVIP());

    for (int32_t nIdx : {3, 1, 2}) tables.Add<VDLPVPDailyRewardInfo>(nIdx).nRewardType2 = -1;
    auto ranks = VDLPVPRankRewardDataMgr::TryGetDailyRankReward();
    EXPECT_EQ(ranks[0].nIdx, 1);
    EXPECT_EQ(ranks[2].rewardz.size(), 2);

    for (int32_t nStage : {12, 8, 5}) {
        auto& row = tables.Add<SystemOpenRewardInfo>(nStage);
        row.nStage = nStage;
        // Stage 8 announces nothing, so GetNext goes from 5 to 12. 1000 is no known position and
        // reads as the empty value.
        row.bIsNoticePopup = nStage != 8;
        row.nUINotiPosEnum = nStage == 5 ? Int(VDL_UINOTI_POS::GODDESS_SHOUT) : 1000;
    }
    EXPECT_EQ(SystemOpenRewardDataMgr::GetNext(-1).nOpenStage(), 5);
    EXPECT_EQ(SystemOpenRewardDataMgr::GetNext(5).nOpenStage(), 12);
    EXPECT_FALSE(SystemOpenRewardDataMgr::GetNext(12));
    EXPECT_EQ(SystemOpenRewardDataMgr::GetOpenUINotiPos(5), VDL_UINOTI_POS::GODDESS_SHOUT);
    EXPECT_EQ(SystemOpenRewardDataMgr::GetOpenUINotiPos(8), VDL_UINOTI_POS{});
    // The view checks the hero's stage at the claim, so it can be fetched early: refused at 4,
    // paid at 5.
    auto opened = SystemOpenRewardDataMgr::TryGetByUINotiPos(VDL_UINOTI_POS::GODDESS_SHOUT);
    pc.nBattleStage = 4;
    EXPECT_EQ(opened.ReqRewardRecv([] {}), ERRCODE::FAIL);
    pc.nBattleStage = 5;
    EXPECT_EQ(opened.ReqRewardRecv([] {}), ERRCODE::SUCCESS);
}
