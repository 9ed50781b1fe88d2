// Areas of the older campaign.
#pragma once
#include "missions.h"
#include "row.h"

namespace InfozLib {

// A stage. ..._Axis is for nation 0, ..._Alliance for the other; names are rows of MissionName.
RECORD(AreaInfoz_Origin) {
    int32_t FIELD(nFogStart);
    Text FIELDS(szClassifiedMissionIdx_Alliance, szPathName);
    int32_t FIELD(nMissionBriefIdx_Axis);
    Text FIELDS(szStar4Mission, szSkyBoxName, szEnemyIdxz_Allience);
    int32_t FIELD(nStar4Mission);
    Text FIELD(szMissionIcon_Allience);
    int32_t FIELD(nSuccessGhem);
    int32_t FIELD(nBeforeClearIdx); // row to be cleared first, 0 none, -1 never
    Text FIELD(szMissionImg_Alliance);
    int32_t FIELDS(nSuccessExp, nFailGhem);
    int32_t FIELD(nArea); // with nActIdx_MK2 and nStage_MK2 its place, from 0
    int32_t FIELD(nStage_MK2);
    Text FIELD(szMissionImg_Axis);
    float FIELD(fRewardProbability_Fix);
    int32_t FIELDS(nIdx, nNameIdx_Axis);
    Text FIELD(szMissionIcon_Axis);
    int32_t FIELD(nGoalTimeSec); // goals of the stars
    int32_t FIELD(nGoalHPPercent);
    Text FIELDS(szEnemyIdxz_Axis, szClassifiedMissionIdx_Axis, szBriefImg);
    int32_t FIELD(nMinLevel);
    Text FIELD(szMapObjName);
    int32_t FIELD(nActIdx);
    Text FIELD(szOpenServiceGroupz);
    int32_t FIELDS(nFailExp, nGoalKillCnt, nActIdx_MK2, nFogEnd, nMissionBriefIdx_Alliance);
    float FIELD(fRewardItemInfoIdx); // ItemInfo
    int32_t FIELD(nFuel);
    float FIELD(fFogR);
    int32_t FIELD(nNameIdx_Alliance);
    Text FIELD(szRewardBoxIdxz);
    float FIELD(fFogG);
    int32_t FIELD(nStage);
    float FIELD(fFogB);
};
// By mission, of both nations.
RECORD(After_AreaInfoz_Origin, AreaInfoz_Origin){};
// By act, then area, then stage.
RECORD(After_AreaInfoz_Origin_Stage) { Dict<int32_t, Dict<int32_t, Ptr<AreaInfoz_Origin>>> FIELD(_data); };

// A page of the map.
RECORD(AreaMissionButtonPosInfo) {
    float FIELDS(fArrowPosX_2, fArrowPosX_0, fArrowPosX_1, fGivItemZ_0, fGivItemY_0, fGivItemX_0);
    int32_t FIELDS(nMissionInfoIdx_1, nMissionInfoIdx_0, nMissionInfoIdx_3, nMissionInfoIdx_2);
    Text FIELD(szAreaBGImg);
    Text FIELD(szAfterKey); // "0_2": main tab, sub tab
    Text FIELD(szArrowImg_2);
    int32_t FIELD(nArea);
    Text FIELD(szArrowImg_0);
    int32_t FIELD(nIdx);
    float FIELDS(fButtonPosX_0, fButtonPosX_1, fButtonPosX_2, fButtonPosX_3);
    int32_t FIELD(nArea_Count);
    float FIELDS(fButtonPosY_1, fButtonPosY_0, fButtonPosY_3, fButtonPosY_2);
    int32_t FIELD(nActIdx);
    float FIELDS(fButtonPosZ_2, fButtonPosZ_3, fButtonPosZ_0, fButtonPosZ_1);
    Text FIELD(szArrowImg_1);
    float FIELDS(fArrowPosZ_0, fArrowPosZ_1, fArrowPosZ_2, fArrowPosY_2, fArrowPosY_1, fArrowPosY_0);
};
// By its tabs.
RECORD(After_AreaMissionButtonPosInfoz, AreaMissionButtonPosInfo){};

RECORD(AreaInfoz_S01, BaseMapInfo) {
    int32_t FIELD(nGoalHPPercent);
    Text FIELDS(szEnemyIdxz, szClassifiedMissionIdx, szBriefImg);
    int32_t FIELDS(nGoalKillCnt, nActIdx, nNameIdx, nStage, nRewardBP, nGoalTimeSec);
};
RECORD(After_AreaInfoz_S01, AreaInfoz_S01){};

}
