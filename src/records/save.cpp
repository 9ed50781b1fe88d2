/*
 * Sets up the record tables for hero slots and save file.
 */
#include "save.h"
#include "core/record_tables.h"

namespace _Preset {

RECORD_TABLES(_VDL_SaveData, _VDL_SaveFileData);
}
