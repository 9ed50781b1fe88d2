// The arena.
#pragma once
#include "missions.h"
#include "row.h"

namespace InfozLib {

// Drawn at random, one at a time. A new save holds row 0.
RECORD(PVPMissionInfo) {
    int32_t FIELDS(nInfoStringIdx, nRewardType0, nRewardCnt1, nRewardCnt0, nRewardType1);
    int32_t FIELD(nWinType); // 1: counts wins, else battles
    int32_t FIELDS(nRewardInfoIdx1, nRewardInfoIdx0, nGoalCnt, nIdx);
};

// By rank: the first row that fits. The one from -1 to -1 is for everybody else.
RECORD(VDLPVPDailyRewardInfo) {
    int32_t FIELDS(nRewardType1, nFromRank, nRewardType2, nRewardType0, nRewardCnt2, nRewardCnt1, nRewardCnt0);
    int32_t FIELDS(nRankName_Idx, nRewardInfoIdx2, nRewardInfoIdx1, nRewardInfoIdx0, nToRank, nIdx);
};

// The same for a season. The first row is also for those without a rank.
RECORD(VDLPVPTimeRewardInfo) {
    int32_t FIELDS(nRewardType1, nFromRank, nRewardType2, nRewardType0, nRewardCnt2, nRewardCnt1, nRewardCnt0);
    int32_t FIELDS(nRankName_Idx, nRewardInfoIdx2, nRewardInfoIdx1, nRewardInfoIdx0, nToRank, nIdx);
};

// The older game

RECORD(PVPRoomInfo, BaseMapInfo) {
    int32_t FIELDS(nRoomNameIdx, nMinLevel, nMaxLevel);
    Text FIELDS(szRoomName, szPopupImg);
};

// By rank, from 0.
RECORD(PVPRewardInfo) { int32_t FIELDS(nWinExp, nWinGhem, nRank, nLoseGhem, nIdx, nLoseExp); };

RECORD(PVPSetupInfo) {
    int32_t FIELDS(nAttack, nIsNextWaveKey);
    Text FIELD(szSubKeyOption);
    int32_t FIELD(nObjectIdx);
    float FIELD(fSpeedWeight);
    int32_t FIELDS(nObjectType, nIdx, nTeam);
    Text FIELDS(szNextMakeStepIdxz, szClassifiedMissionIdx, szTargetGroup);
    int32_t FIELD(nMakeCnt);
    Text FIELD(szClassifiedObjectIdx);
    int32_t FIELDS(nTotalMakeCnt, nWaveIdx, nGroupIdx, nPathIdx, nMakeDelay, nRewardIdx, nMissionStepIdx, nSpeed);
    int32_t FIELDS(nKeyOption, nNPCGradeInfoIdx);
    float FIELD(fAttackWeight);
    int32_t FIELDS(nRespawnDelaySec, nMaxHP);
    float FIELD(fHpWeight);
};

}
