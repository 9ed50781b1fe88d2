// Dungeons, bosses and challenges.
#pragma once
#include "row.h"

namespace InfozLib {

RECORD(NpcRenderTextureInfo) {
    int32_t FIELDS(nIdx, nPos);
    Text FIELD(szBackground);
    int32_t FIELD(nNpcIdx);
};

RECORD(WorldBossNpcInfo) {
    int32_t FIELDS(nRewardType1, nRewardType0, nRewardType3, nRewardType2, nJoinRewardInfoIdx3);
    int32_t FIELDS(nJoinRewardInfoIdx2, nJoinRewardInfoIdx1, nJoinRewardInfoIdx0, nJoinRewardCnt3, nJoinRewardCnt2);
    int32_t FIELDS(nJoinRewardCnt1, nJoinRewardCnt0, nRewardType4, nOpenBattleStage, nRewardInfoIdx4);
    int32_t FIELDS(nRewardInfoIdx3, nRewardInfoIdx2, nRewardInfoIdx1, nRewardInfoIdx0, nIdx, nMaxBattleStage);
    int32_t FIELDS(nJoinRewardType1, nJoinRewardType0, nJoinRewardType3, nJoinRewardType2, nRewardCnt3);
    int32_t FIELDS(nRewardCnt2, nRewardCnt1, nRewardCnt0, nBossInfoIdx, nRewardCnt4);
    Text FIELD(szBtnBgTexture);
    int32_t FIELD(nMaxHP);
    Text FIELD(szBgTexture);
};

RECORD(TimeBossNpcInfo) { int32_t FIELDS(nMaxHP, nIdx, nBossInfoIdx); };

RECORD(DragonRaidRewardInfo) {
    int32_t FIELDS(nRewardType1, nRewardType0, nRewardType3, nRewardType2, nRewardCnt3, nRewardCnt2, nRewardCnt1);
    int32_t FIELDS(nRewardCnt0, nRewardInfoIdx3, nRewardInfoIdx2, nRewardInfoIdx1, nRewardInfoIdx0, nIdx);
};

RECORD(TimeBossRankRewardInfo) {
    int32_t FIELDS(nRewardType1, nRewardType0, nRewardType3, nRewardType2, nRewardCnt3, nRewardCnt2, nRewardCnt1);
    int32_t FIELDS(nRewardCnt0, nRewardInfoIdx3, nRewardInfoIdx2, nRewardInfoIdx1, nRewardInfoIdx0, nIdx);
};

RECORD(LootBossDungeonNpcInfo) {
    int32_t FIELDS(nRewardType1, nRewardType0, nRewardType3, nRewardType2, nRewardType4, nOpenState, nRewardCnt3);
    int32_t FIELDS(nRewardCnt2, nRewardCnt1, nRewardCnt0, nBossInfoIdx, nRewardCnt4, nRewardInfoIdx4);
    int32_t FIELDS(nRewardInfoIdx3, nRewardInfoIdx2, nRewardInfoIdx1, nRewardInfoIdx0, nIdx, nLevel);
};

RECORD(DungeonInfo) {
    int32_t FIELDS(nTicketChargeSec, nInfoStringInfoIdx, nClearItemInfoIdx, nScoreType, nMaxTicketCnt);
    Text FIELD(szRewardItemInfoIdxz);
    int32_t FIELD(nNameStringInfoIdx);
    Text FIELD(szRewardPercent);
    int32_t FIELDS(nIdx, nLimitBattleStage);
    Text FIELDS(szBgTexture, szBgTextureBottom);
};

RECORD(BossDungeonInfo) {
    Text FIELD(szSchedule);
    int32_t FIELDS(nTicketChargeSec, nInfoStringInfoIdx);
    Text FIELD(szRewardItemInfoIdxz);
    int32_t FIELD(nNameStringInfoIdx);
    Text FIELD(szRewardPercent);
    int32_t FIELDS(nIdx, nLimitBattleStage, nTicketPerSchedule);
};

RECORD(ChallengeInfo) {
    Text FIELDS(szMainTexture, szStart4Mission, szDescIdx);
    int32_t FIELDS(nNameIdx, nMinLV, nIdx);
    Text FIELD(szBGTexture);
};

RECORD(MonsterInfo) {
    int32_t FIELDS(nNameStrIdx, nIdx);
    Text FIELDS(szFBXFileName, szModelFileName);
};

RECORD(NationalFlagInfo) {
    Text FIELDS(szFlagImgName, szNationAlpha2, szNationAlpha3);
    int32_t FIELD(nNation);
    Text FIELD(szSystemLanguage);
    int32_t FIELD(nIdx);
};

RECORD(NpcGradeInfo) {
    int32_t FIELDS(nAttackBomb, nAttackGun, nAttackRocket, nAttackBackgun, nAttackConnon, nHP, nAttackMissile);
    int32_t FIELD(nIdx);
};

}
