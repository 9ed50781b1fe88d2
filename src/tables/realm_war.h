// The realm war.
#pragma once
#include "missions.h"
#include "row.h"

namespace InfozLib {

// A place to fight for.
RECORD(RVRNodeInfo, BaseMapInfo) {
    Text FIELD(szNationTexture_Axis);
    int32_t FIELD(nAreaIdx);   // RVR_AREA
    int32_t FIELD(nOwner);     // NATION
    int32_t FIELD(nAttribute); // 1: the base of a side
    int32_t FIELD(nHandicap);  // above 0: more for the Axis, below: for the others
    int32_t FIELDS(nNodeStep, nMapIdx);
    int32_t FIELD(nWarType); // RVR_WAR_TYPE
    Text FIELD(szNationTexture_Allience);
    int32_t FIELDS(nAirPoint, nStartAirPoint);
    Text FIELD(szLinkedNodez); // neighbours, by nNodeIdx
    int32_t FIELDS(nBaseWarType, nNodeIdx);
    float FIELD(fNamePosY);
    int32_t FIELD(nNameIdx);
    float FIELD(fNamePosX);
};
// By area, then place.
RECORD(After_RVRNodeInfoz) { Dict<int32_t, Ptr<RVRNodeInfo>> FIELD(_data); };

// When there is war. Times are hours * 100 + minutes in the zone nGMT.
RECORD(RVRScheduleInfo) {
    int32_t FIELD(nStartTime);
    int32_t FIELD(nEndTime); // 2400 and later: the end of the day
    int32_t FIELDS(nIdx, nGMT);
    Text FIELD(szServiceGroup);
};
// By service group.
RECORD(After_RVRScheduleInfoz) { Dict<Text, Ptr<RVRScheduleInfo>> FIELD(_data); };

// By rank, from 0; row 5 for everybody else.
RECORD(RVRRewardInfo) { int32_t FIELDS(nWinExp, nWinGhem, nRank, nLoseGhem, nIdx, nLoseExp); };

RECORD(RVRNodeBonusInfo) {
    float FIELD(fPlusGhem);
    int32_t FIELD(nIdx);
    float FIELDS(fPlusDefence, fPlusExp, fPlusAttack);
};

// Scenes behind the windows: 0 the town, 2 the airfield.
RECORD(RTT_MapInfo) {
    int32_t FIELDS(nFogEnd, nFogStart);
    Text FIELD(szMapObjName);
    float FIELD(fFogR);
    Text FIELD(szSkyBoxName);
    float FIELD(fFogG);
    int32_t FIELD(nIdx);
    float FIELD(fFogB);
};

}
