#include "missions.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(After_BaseBattleSetupInfoz, After_MissionStringInfoz, After_ChallengeStageInfoz);
RECORD_TABLES(After_IntroSettingInfoz, BaseMapInfo, MissionInfo, RaidInfo, BaseBattleSetupInfo, IntroSettingInfo);
RECORD_TABLES(ChallengeStageInfo, RaidSetupInfo, MissionSetupInfo, MissionStringEffectInfo, MissionStringInfo);
RECORD_TABLES(BattleMapInfo, BattleStageInfo, BattleStageRewardInfo);

}
