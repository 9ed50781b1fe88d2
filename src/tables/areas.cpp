/*
 * Names the records of both area generations for RECORD_TABLES, sources before their After_
 * sheets.
 */
#include "areas.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(AreaInfoz_Origin, After_AreaInfoz_Origin, After_AreaInfoz_Origin_Stage, AreaMissionButtonPosInfo);
RECORD_TABLES(After_AreaMissionButtonPosInfoz, AreaInfoz_S01, After_AreaInfoz_S01);

}
