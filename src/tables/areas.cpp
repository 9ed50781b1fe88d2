#include "areas.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(After_AreaInfoz_Origin_Stage, AreaInfoz_Origin, AreaMissionButtonPosInfo, After_AreaInfoz_Origin);
RECORD_TABLES(After_AreaMissionButtonPosInfoz, AreaInfoz_S01, After_AreaInfoz_S01);

}
