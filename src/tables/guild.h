// Guilds.
#pragma once
#include "pvp.h"

namespace InfozLib {

// Levels of a guild: supplies and needs.
RECORD(GuildUpgrade) {
    // An item and its count belong together by the digit in their names, 0 to 4, not by their
    // place in these lists: nVIPRewardItemInfoIdx2 goes with nVIPRewardCnt2.
    int32_t FIELDS(nNormalRewardItemInfoIdx1, nNormalRewardItemInfoIdx0, nNormalRewardItemInfoIdx3, nDailyRewardGhem);
    int32_t FIELDS(nNormalRewardItemInfoIdx4, nNeedDia, nNormalRewardItemInfoIdx2, nVIPRewardCnt4, nVIPRewardCnt3);
    int32_t FIELDS(nVIPRewardCnt2, nVIPRewardCnt1, nVIPRewardCnt0, nNormalRewardCnt4, nNormalRewardCnt0);
    int32_t FIELDS(nNormalRewardCnt1, nNormalRewardCnt2, nNormalRewardCnt3, nVIPRewardItemInfoIdx2);
    int32_t FIELDS(nVIPRewardItemInfoIdx3, nVIPRewardItemInfoIdx0, nVIPRewardItemInfoIdx1, nVIPRewardItemInfoIdx4);
    int32_t FIELDS(nIdx, nMemberMaxCnt, nDailyRecvMaxDia);
    int32_t FIELD(nNeedGuildPoint); // to get beyond this level
    int32_t FIELD(nBuildUp);
};

// Marks to choose from.
RECORD(GuildInitMark) { int32_t FIELDS(nItemInfoIdx, nIdx); };

RECORD(FleetSupplyScheduleInfo) { int32_t FIELDS(nStartHour, nEndHour, nIdx); };

// The second argument is the base, so a row also has the fields of BaseMapInfo.
RECORD(FleetWarNodeInfo, BaseMapInfo) {
    int32_t FIELD(nRoomNameIdx);
    Text FIELD(szWarThumbImg);
    int32_t FIELDS(nMinLevel, nMaxLevel);
};

RECORD(FleetWarRewardInfo) { int32_t FIELDS(nWinExp, nWinGhem, nRank, nLoseGhem, nIdx, nLoseExp); };

// Adds no fields, but sheets are found by the class of their rows, so these need a type apart from
// PVPSetupInfo.
RECORD(FleetWarSetupInfo, PVPSetupInfo){};

}
