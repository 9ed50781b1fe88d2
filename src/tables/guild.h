// Guilds.
#pragma once
#include "missions.h"
#include "row.h"

namespace InfozLib {

RECORD(FleetWarNodeInfo, BaseMapInfo) {
    int32_t FIELD(nRoomNameIdx);
    Text FIELD(szWarThumbImg);
    int32_t FIELDS(nMinLevel, nMaxLevel);
};

RECORD(FleetWarRewardInfo) { int32_t FIELDS(nWinExp, nWinGhem, nRank, nLoseGhem, nIdx, nLoseExp); };

RECORD(FleetWarSetupInfo) {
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

RECORD(FleetSupplyScheduleInfo) { int32_t FIELDS(nStartHour, nEndHour, nIdx); };

RECORD(GuildInitMark) { int32_t FIELDS(nItemInfoIdx, nIdx); };

RECORD(GuildUpgrade) {
    int32_t FIELDS(nNormalRewardItemInfoIdx1, nNormalRewardItemInfoIdx0, nNormalRewardItemInfoIdx3);
    int32_t FIELDS(nDailyRewardGhem, nNormalRewardItemInfoIdx4, nNeedDia, nNormalRewardItemInfoIdx2);
    int32_t FIELDS(nVIPRewardCnt4, nVIPRewardCnt3, nVIPRewardCnt2, nVIPRewardCnt1, nVIPRewardCnt0);
    int32_t FIELDS(nNormalRewardCnt4, nNormalRewardCnt0, nNormalRewardCnt1, nNormalRewardCnt2, nNormalRewardCnt3);
    int32_t FIELDS(nVIPRewardItemInfoIdx2, nVIPRewardItemInfoIdx3, nVIPRewardItemInfoIdx0, nVIPRewardItemInfoIdx1);
    int32_t FIELDS(nVIPRewardItemInfoIdx4, nIdx, nMemberMaxCnt, nDailyRecvMaxDia, nNeedGuildPoint, nBuildUp);
};

}
