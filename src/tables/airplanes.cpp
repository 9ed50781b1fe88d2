#include "airplanes.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(After_AirplaneAbility_S01, After_AirplaneTreeUIInfoz, AirplaneInfo, AirplaneRemodelInfo);
RECORD_TABLES(AirplaneRemodelSuccessPercent, AirplaneRemodelTechPointInfo, AirplaneSkillInfoz_S01);
RECORD_TABLES(After_AirplaneRemodelTechPointInfoz, AirplaneTreeInfo, AirplaneTreeInfoz_S01, AirplaneTreeUIInfo);
RECORD_TABLES(AirplaneAbility_S01, After_AirplaneTreeInfoz);

}
