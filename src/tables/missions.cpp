/*
 * Hands the battle records, from stages and maps to waves, raids and challenges, to RECORD_TABLES;
 * derived records such as MissionSetupInfo are listed as well as the base they extend.
 */
#include "missions.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(BattleStageInfo, BattleStageRewardInfo, BattleMapInfo, BaseBattleSetupInfo, MissionSetupInfo);
RECORD_TABLES(RaidSetupInfo, RVRSetupInfo, After_BaseBattleSetupInfoz, After_MissionSetupInfoz);
RECORD_TABLES(After_MissionSetupInfoz_S01, After_RaidSetupInfoz, After_RVRSetupInfoz, After_PVPSetupInfoz);
RECORD_TABLES(After_FleetWarSetupInfoz, BaseMapInfo, MissionInfo, RaidInfo, MissionStringInfo);
RECORD_TABLES(After_MissionStringInfoz, MissionStringEffectInfo, After_MissionDataInfoz, ChallengeInfo);
RECORD_TABLES(ChallengeStageInfo, After_ChallengeStageInfoz, StageInfo);

}
