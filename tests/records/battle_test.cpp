/*
 * Checks the battle records by themselves, without a running client. Keys tie them together: a
 * monster is filed in its wave under its key, and hits and skill effects compare keys to tell who
 * struck whom. Around this stand the parsing of room names, the counting of kills, the figures of
 * the final results and the packing of relayed messages. The tests share no state and can run in
 * any order.
 */
#include "records/battle_participants.h"
#include "records/battle_results.h"
#include "records/battle_room.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "records/hits.h"
#include <gtest/gtest.h>

using namespace _Preset;

TEST(Battle, Keys) {
    struct {
        int32_t nWave, nStep, nMake;
        // Wave times 10,000,000 plus step times 1000 plus make: 1001, 2 and 5 give 10,010,000,000
        // + 2000 + 5. For 0, 0 and -1 the sum is -1, and the parts must still read back as they
        // were given.
        int64_t nKey;
    } cases[] = {{1001, 2, 5, 10'010'002'005}, {301000, 0, 0, 3'010'000'000'000}, {0, 0, -1, -1}};
    for (auto& c : cases) {
        _MissionObjKey key(c.nWave, c.nStep, c.nMake, 2);
        EXPECT_EQ(key.nObjKey, c.nKey);
        EXPECT_EQ(key.nWaveIdx(), c.nWave);
        EXPECT_EQ(key.nMissionStepIdx(), c.nStep);
        EXPECT_EQ(key.nMakeIdx(), c.nMake);
    }
    _MissionObjKey key(1001, 2, 5, 2);
    EXPECT_EQ(key.ToKeyString(), "WI1001,SI2,MI5");
    // Only the wave's share is replaced; the 2005 of step and make stays.
    key.SetWaveIdx(9999);
    EXPECT_EQ(key.nObjKey, 99'990'002'005);

    _MissionPCInfo pc;
    pc.nPilotIdx = 42;
    // Equality looks at the number and at whether it is a monster, not at the team: 42 in team 3
    // is the same player, while monster 42 is somebody else.
    _MissionObjKey player(pc), monster(42, 0, true), otherTeam(42, 3, false);
    EXPECT_EQ(player.ToString(), "USER-42");
    EXPECT_EQ(monster.ToString(), "NPC-42");
    EXPECT_FALSE(player == monster);
    EXPECT_TRUE(player == otherTeam);
}

TEST(Battle, ClassifiedIndex) {
    struct {
        const char* text;
        // In the order of the comparison below. Parts that the text lacks are 0 on both sides.
        // What follows an underscore or the seventh number is ignored, and blanks around a number
        // do no harm.
        std::array<int32_t, 7> parts;
    } cases[] = {{"Mission-01-00-00-0001", {1, 0, 0, 1}},
                 {"Mission-01-00-00-0001_42_63840000000000", {1, 0, 0, 1}},
                 {"CHALLENGE-00-00-03-07", {0, 0, 3, 7}},
                 {"RVR-00-02-05", {0, 2, 5}},
                 {"Mission-1- 2 -3-4-5-6-7-x", {1, 2, 3, 4, 5, 6, 7}},
                 {"", {}}};
    for (auto& c : cases) {
        _MissionClassifiedIdx idx(c.text);
        EXPECT_EQ((std::array{idx.nNationCode, idx.nActIdx, idx.nStageIdx, idx.nMissionIdx, idx.nWaveIdx, idx.nIdx,
                              idx.nMakeIdx}),
                  c.parts)
            << c.text;
    }
    // A letter, an empty part between two dashes, and a number above the 2,147,483,647 that an
    // int32_t can hold: each is refused, not read as 0.
    for (auto* text : {"Mission-a", "Mission-1--2", "Mission-3000000000"})
        EXPECT_THROW(_MissionClassifiedIdx{text}, record::Error) << text;
}

TEST(Battle, Monsters) {
    _MissionWaveInfo wave;
    wave.nWaveIdx = 1001;
    wave.nMissionStepIdx = 2;
    wave.nMaxHP = 101;
    wave.fHpWeight = 1.5f;
    EXPECT_EQ(wave.GetAliveCount(), 0);
    for (int32_t i = 1; i <= 3; ++i) {
        auto monster = Make<_MissionMakeObj>(wave, i);
        wave.MakeObjz[monster->nObjKey] = monster;
    }
    auto monster = wave.MakeObjz.get(10'010'002'001);
    // 101 * 1.5 is 151.5, and the fraction is cut off.
    EXPECT_EQ(monster->nNowHP, 151);
    EXPECT_EQ(wave.GetAliveCount(), 3);

    // Hit points may fall below zero; such a monster counts as dead just as one with 0 would.
    monster->nNowHP = -5;
    monster->dicHitUserz[42] = 156;
    monster->nAIState = NPC_AI_STATE::CHASE;
    EXPECT_EQ(wave.GetAliveCount(), 2);
    // Brings back the weighted 151 and forgets state and hits, or the next life would begin with
    // the damage credited to players in the last one.
    monster->Init4Reuse();
    EXPECT_EQ(monster->nNowHP, 151);
    EXPECT_EQ(monster->nAIState, NPC_AI_STATE::IDLE);
    EXPECT_TRUE(monster->dicHitUserz.empty());

    EXPECT_FALSE(monster->IsBoss());
    // Options are compared whole between the commas, so FBX is not taken for FB.
    monster->szSubKeyOption = "FBX,HD";
    EXPECT_FALSE(monster->IsBoss());
    monster->szSubKeyOption = "HD,FB";
    EXPECT_TRUE(monster->IsFieldBoss() && monster->IsBoss());
    EXPECT_FALSE(monster->IsBossDungeonBoss() || monster->IsNotMovedBackNpc() || monster->bIsBoss());
    // bIsBoss() goes by the wave and by bIsNpc, whereas IsBoss() above already said yes because of
    // the option text. The two are not interchangeable.
    monster->SetWaveIdx(99);
    EXPECT_TRUE(monster->bIsBoss());
    monster->bIsNpc = false;
    EXPECT_FALSE(monster->bIsBoss());

    _AggroData aggro;
    aggro.AddAggroPoint(20);
    // 20 - 30 stops at 0: aggro doesn't go negative.
    aggro.MinusAggroPoint(30);
    EXPECT_EQ(aggro.nAggroPoint, 0);
}

TEST(Battle, KillsAreCounted) {
    _MissionRoomInfo room;
    // One letter short of the prefix, to show that a short id is compared without trouble.
    room._id = "Intr";
    EXPECT_FALSE(room.IsIntro());
    room._id = "Intro-00-00-00-0000_42_1";
    EXPECT_TRUE(room.IsIntro());

    // The first call creates the entries for player and monster, later ones add to them: 2 + 3 for
    // monster 7, and 6 in total with the one of monster 8.
    room.AddNpcKillCnt(42, 7, 2);
    room.AddNpcKillCnt(42, 7, 3);
    room.AddNpcKillCnt(42, 8, 1);
    room.AddUserKillCnt(43, 1);
    EXPECT_EQ(room.dicUserPlayInfo.get(42)->dicKillInfo.get(7)->nCnt, 5);
    EXPECT_EQ(room.dicUserPlayInfo.get(42)->nTotalNpcKill(), 6);
    EXPECT_EQ(room.dicUserPlayInfo.get(43)->nUserKillCnt, 1);
    EXPECT_EQ(room.dicUserPlayInfo.get(43)->nPilotIdx, 43);
}

TEST(Battle, Hits) {
    auto player = Make<_MissionObjKey>(42, 1, false), monster = Make<_MissionObjKey>(42, 2, true);
    _HitInfo hit;
    EXPECT_FALSE(hit.IsGroundBump());
    // Puts the player at both ends of the hit. Different ends are no bump, nor is a monster at
    // both ends, nor a hit without keys.
    hit.SetIsGroundBump(player);
    EXPECT_TRUE(hit.IsGroundBump());
    hit.fromKey = monster;
    EXPECT_FALSE(hit.IsGroundBump());
    hit.toKey = monster;
    EXPECT_FALSE(hit.IsGroundBump());

    // Walks well past the ranges on both sides, so that a wrong border shows at the number where
    // it lies.
    for (int32_t pos = 0; pos < 200; ++pos) {
        hit.nWeaponEquipPos = ITEM_EQUIPPOS(pos);
        EXPECT_EQ(hit.IsSkillHit(), pos >= 40 && pos <= 43) << pos;
        EXPECT_EQ(hit.IsMercenaryHit(), pos >= 91 && pos <= 93) << pos;
        EXPECT_EQ(hit.IsGuardianHit(), pos == 190) << pos;
    }

    _SkillEffect effect;
    // Two missing keys are not taken for the same one.
    EXPECT_FALSE(effect.isSelfUse());
    effect.objKey = player;
    effect.fromObjKey = monster;
    EXPECT_FALSE(effect.isSelfUse());
    // An equal key in another object: the contents are compared, not the pointers.
    effect.fromObjKey = Make<_MissionObjKey>(*player);
    EXPECT_TRUE(effect.isSelfUse());
}

TEST(Battle, Results) {
    _BattleEndSync end;
    EXPECT_FALSE(end.GetRecord(42));
    EXPECT_FALSE(end.GetPilotBattleEndReward(42));
    end.clearRankInfo = Make<_MissionClearRankInfo>();
    auto& rank = *end.clearRankInfo;
    EXPECT_EQ(rank.GetMVPPilotIdx(), -1);
    for (int64_t nPilotIdx : {43, 42, 44}) {
        rank.missionRecordz[nPilotIdx] = Make<_MissionRecord>();
        // 42 and 44 share rank 1, and the tie goes to 42. 43 came in first, but has only rank 2.
        rank.missionRecordz[nPilotIdx]->nRank = nPilotIdx == 43 ? 2 : 1;
    }
    EXPECT_EQ(rank.GetMVPPilotIdx(), 42);
    rank.bClearStar = rank.bTimeStar = true;
    rank.nClearSec = 75;
    // One star for each flag that is set.
    EXPECT_EQ(rank.ToString(), "Rank:★★, ClearSec:75, HP:0");

    auto record = end.GetRecord(42);
    // The maximum is still 0 here, and the answer is 0 instead of a division by it.
    EXPECT_EQ(record->nRemainHPPercent(), 0);
    record->nMaxHP = 1000;
    record->nRemainHP = 333;
    EXPECT_EQ(record->nRemainHPPercent(), 33);
    EXPECT_EQ(_BattleReward().nItemInfoIdx(), -1);

    _BattleRecord total;
    total.nKill = 2;
    // Without deaths the ratio is the number of kills itself.
    EXPECT_EQ(total.fKDRatio(), 2);
    total.nDeath = 3;
    // In ten-thousandths, cut off: 2 / 3 gives 6666.
    EXPECT_EQ(total.nKDRatio(), 6666);
    total.nWin = INT64_MAX / 2;
    // Far too many wins for the result's type, so it stops at the largest value instead of
    // wrapping round.
    EXPECT_EQ(total.nWinRatio(), INT32_MAX);
}

TEST(Battle, RelayedMessage) {
    auto moving = Make<CM_K7_Msg_MovingInfo>();
    moving->_id = "room";
    moving->MovingInfo[42] = Make<_MovingInfo>();
    moving->MovingInfo[42]->fPosX = 1.5f;
    CM_K7_Msg_Relay relay;
    relay.SetData(moving);
    auto back = relay.GetData<CM_K7_Msg_MovingInfo>();
    ASSERT_TRUE(back);
    EXPECT_EQ(back->MovingInfo.get(42)->fPosX, 1.5f);
    // Asking for another kind than the one packed gives null, so a receiver can try the kinds in
    // turn. A damaged buffer throws instead, as below.
    EXPECT_FALSE(relay.GetData<CM_K7_Msg_NpcState>());
    relay.packetBuffer.resize(20);
    EXPECT_THROW(relay.GetData<CM_K7_Msg_MovingInfo>(), record::Error);
}
