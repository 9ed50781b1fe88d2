// Dungeons and great bosses.
#pragma once
#include "row.h"

namespace InfozLib {

RECORD(DungeonInfo) {
    int32_t FIELD(nTicketChargeSec); // until a ticket comes back
    int32_t FIELD(nInfoStringInfoIdx);
    int32_t FIELD(nClearItemInfoIdx); // item that clears it at once
    int32_t FIELD(nScoreType);        // VDL_DUNGEON_SCORETYPE
    int32_t FIELD(nMaxTicketCnt);
    Text FIELD(szRewardItemInfoIdxz); // items, and their chances
    int32_t FIELD(nNameStringInfoIdx);
    Text FIELD(szRewardPercent);
    int32_t FIELD(nIdx);
    int32_t FIELD(nLimitBattleStage); // lowest stage
    Text FIELDS(szBgTexture, szBgTextureBottom);
};

// 1 loot, 2 by the hour, 3 world, 4 dragon.
RECORD(BossDungeonInfo) {
    Text FIELD(szSchedule); // when it is open: "1700~1859"
    int32_t FIELDS(nTicketChargeSec, nInfoStringInfoIdx);
    Text FIELD(szRewardItemInfoIdxz);
    int32_t FIELD(nNameStringInfoIdx);
    Text FIELD(szRewardPercent);
    int32_t FIELDS(nIdx, nLimitBattleStage, nTicketPerSchedule);
};

// Bosses that guard loot.
RECORD(LootBossDungeonNpcInfo) {
    int32_t FIELDS(nRewardType1, nRewardType0, nRewardType3, nRewardType2, nRewardType4, nOpenState, nRewardCnt3);
    int32_t FIELDS(nRewardCnt2, nRewardCnt1, nRewardCnt0);
    int32_t FIELD(nBossInfoIdx); // AirplaneInfo
    int32_t FIELDS(nRewardCnt4, nRewardInfoIdx4, nRewardInfoIdx3, nRewardInfoIdx2, nRewardInfoIdx1, nRewardInfoIdx0);
    int32_t FIELDS(nIdx, nLevel);
};

// Bosses of the world. Join rewards are for everybody who took part.
RECORD(WorldBossNpcInfo) {
    int32_t FIELDS(nRewardType1, nRewardType0, nRewardType3, nRewardType2, nJoinRewardInfoIdx3, nJoinRewardInfoIdx2);
    int32_t FIELDS(nJoinRewardInfoIdx1, nJoinRewardInfoIdx0, nJoinRewardCnt3, nJoinRewardCnt2, nJoinRewardCnt1);
    int32_t FIELDS(nJoinRewardCnt0, nRewardType4, nOpenBattleStage, nRewardInfoIdx4, nRewardInfoIdx3, nRewardInfoIdx2);
    int32_t FIELDS(nRewardInfoIdx1, nRewardInfoIdx0, nIdx);
    int32_t FIELD(nMaxBattleStage); // -1: for ever
    int32_t FIELDS(nJoinRewardType1, nJoinRewardType0, nJoinRewardType3, nJoinRewardType2, nRewardCnt3, nRewardCnt2);
    int32_t FIELDS(nRewardCnt1, nRewardCnt0);
    int32_t FIELD(nBossInfoIdx); // AirplaneInfo
    int32_t FIELD(nRewardCnt4);
    Text FIELD(szBtnBgTexture);
    int32_t FIELD(nMaxHP);
    Text FIELD(szBgTexture);
};

RECORD(TimeBossNpcInfo) { int32_t FIELDS(nMaxHP, nIdx, nBossInfoIdx); };

// By rank.
RECORD(TimeBossRankRewardInfo) {
    int32_t FIELDS(nRewardType1, nRewardType0, nRewardType3, nRewardType2, nRewardCnt3, nRewardCnt2, nRewardCnt1);
    int32_t FIELDS(nRewardCnt0, nRewardInfoIdx3, nRewardInfoIdx2, nRewardInfoIdx1, nRewardInfoIdx0, nIdx);
};

RECORD(DragonRaidRewardInfo) {
    int32_t FIELDS(nRewardType1, nRewardType0, nRewardType3, nRewardType2, nRewardCnt3, nRewardCnt2, nRewardCnt1);
    int32_t FIELDS(nRewardCnt0, nRewardInfoIdx3, nRewardInfoIdx2, nRewardInfoIdx1, nRewardInfoIdx0, nIdx);
};

// Monsters outside of stages and dungeons

// How strong a monster is.
RECORD(NpcGradeInfo) {
    int32_t FIELDS(nAttackBomb, nAttackGun, nAttackRocket, nAttackBackgun, nAttackConnon, nHP, nAttackMissile, nIdx);
};

RECORD(MonsterInfo) {
    int32_t FIELDS(nNameStrIdx, nIdx);
    Text FIELDS(szFBXFileName, szModelFileName);
};

}
