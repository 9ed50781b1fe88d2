/*
 * Names the three animation records of animations.h for RECORD_TABLES.
 */
#include "animations.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(AnimInfo, AnimSkillInfo, AnimStateInfo);

}
