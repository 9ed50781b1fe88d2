/*
 * Names every record of airplanes.h for RECORD_TABLES, the After_ sheets that Derive can fill
 * standing right behind the sheets they are made of.
 */
#include "airplanes.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(AirplaneInfo, AirplaneRemodelInfo, AirplaneRemodelSuccessPercent, AirplaneRemodelTechPointInfo);
RECORD_TABLES(After_AirplaneRemodelTechPointInfoz, AirplaneTreeInfo, After_AirplaneTreeInfoz, AirplaneTreeUIInfo);
RECORD_TABLES(After_AirplaneTreeUIInfoz, AirplaneTreeInfoz_S01, AirplaneSkillInfoz_S01, AirplaneAbility_S01);
RECORD_TABLES(After_AirplaneAbility_S01);

}
