/*
 * Checks what is left in objects that are used again. Init puts a message or a set of statistics
 * back to its starting values, but not every member takes part. A pool lends out objects, takes
 * them back and makes more when it runs dry.
 */
#include "core/result_codes.h"
#include "core/spare_class_pool.h"
#include "records/account_messages.h"
#include "records/battle_results.h"
#include "records/battle_room_messages.h"
#include "records/pilot.h"
#include "records/spare_message_init.h"
#include "spare_serializers/registries.h"
#include <gtest/gtest.h>

using namespace _Preset;

TEST(Reuse, AMessageResetsWhatItsClassSaysAndKeepsTheRest) {
    SM_K7_CreateUserInfo made;
    made.nErrCode = ERRCODE::SUCCESS;
    made.PCInfo = Make<_PCInfo>();
    Init(made);
    EXPECT_EQ(made.nErrCode, ERRCODE::FAIL);
    EXPECT_FALSE(made.PCInfo);

    CM_K7_Req_AccountLink link;
    link.szLoginKey = "key";
    link.bIsOverwrite = true;
    Init(link);
    EXPECT_EQ(link._id(), "");
    EXPECT_FALSE(link.szLoginKey.isNull());
    EXPECT_TRUE(link.bIsOverwrite);

    SM_K7_Msg_MissionEnd end;
    end.nRewardGhem = 5;
    Init(end);
    EXPECT_EQ(end.nRewardGhem, 0);
    // The starting value is -1 here, not 0, so clearing all members to zero would not do.
    EXPECT_EQ(end.nRewardItemInfoIdx, -1);
}

TEST(Reuse, NoMessageResetsAMemberThatItLacks) {
    for (auto* info : FormatterInitializer::Register().all())
        if (auto msg = Cast<BasePacket>(Ptr<Record>(info->create()))) {
            EXPECT_NO_THROW(Init(*info, *msg)) << info->name;
        }
}

TEST(Reuse, StatisticsStartAnewButMedalsStay) {
    _Record_PilotBattle all;
    all.missionRecord = Make<_BattleMissionRecord>();
    all.pvpRecord = Make<_BattleRecord>();
    all.missionRecord->nNoHitWin = all.missionRecord->nKill = all.pvpRecord->nKill = all.nMedalCnt = 3;
    all.Init();
    EXPECT_EQ(all.nTotalKill(), 0);
    EXPECT_EQ(all.missionRecord->nNoHitWin, 0);
    EXPECT_EQ(all.nMedalCnt, 3);
}

TEST(Reuse, APoolGrowsWhenEmptyAndHandsOutWhatCameBackLast) {
    // Starts with one object and grows by three. The second Pop finds none, so three are made and
    // one is handed out, which leaves two.
    ClassPool<_BattleReward> pool(1, 3);
    auto first = pool.Pop(), second = pool.Pop();
    EXPECT_NE(first, second);
    EXPECT_EQ(pool.RemainCount(), 2);
    pool.Free(first);
    EXPECT_EQ(pool.nRentalCnt(), 1);
    EXPECT_EQ(pool.Pop(), first);
    // With nothing to start from and a growth of zero, Pop returns null.
    EXPECT_FALSE(ClassPool<_BattleReward>(0, 0).Pop());
}
