// The realm war and raids.
#pragma once
#include "missions.h"
#include "row.h"

namespace InfozLib {

struct RVRNodeInfo;
struct RVRScheduleInfo;

RECORD(After_MissionSetupInfoz, After_BaseBattleSetupInfoz){};

RECORD(After_MissionSetupInfoz_S01, After_BaseBattleSetupInfoz){};

RECORD(After_RaidSetupInfoz, After_BaseBattleSetupInfoz){};

RECORD(After_PVPSetupInfoz, After_BaseBattleSetupInfoz){};

RECORD(RVRNodeBonusInfo) {
    float FIELD(fPlusGhem);
    int32_t FIELD(nIdx);
    float FIELDS(fPlusDefence, fPlusExp, fPlusAttack);
};

RECORD(RVRNodeInfo, BaseMapInfo) {
    Text FIELD(szNationTexture_Axis);
    int32_t FIELDS(nAreaIdx, nOwner, nAttribute, nHandicap, nNodeStep, nMapIdx, nWarType);
    Text FIELD(szNationTexture_Allience);
    int32_t FIELDS(nAirPoint, nStartAirPoint);
    Text FIELD(szLinkedNodez);
    int32_t FIELDS(nBaseWarType, nNodeIdx);
    float FIELD(fNamePosY);
    int32_t FIELD(nNameIdx);
    float FIELD(fNamePosX);
};

RECORD(After_RVRNodeInfoz) { Dict<int32_t, Ptr<RVRNodeInfo>> FIELD(_data); };

RECORD(RVRRewardInfo) { int32_t FIELDS(nWinExp, nWinGhem, nRank, nLoseGhem, nIdx, nLoseExp); };

RECORD(RVRScheduleInfo) {
    int32_t FIELDS(nStartTime, nEndTime, nIdx, nGMT);
    Text FIELD(szServiceGroup);
};

RECORD(After_RVRScheduleInfoz) { Dict<Text, Ptr<RVRScheduleInfo>> FIELD(_data); };

RECORD(RVRSetupInfo, BaseBattleSetupInfo){};

RECORD(After_RVRSetupInfoz, After_BaseBattleSetupInfoz){};

RECORD(After_FleetWarSetupInfoz, After_BaseBattleSetupInfoz){};

}
