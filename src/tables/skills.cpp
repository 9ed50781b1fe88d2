/*
 * Registers the records of skills.h; a record added there needs a place here too.
 */
#include "skills.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(SkillInfo, SkillWeightInfo, SkillUpgrade, After_SkillUpgradez, VDLSkillUpgradeInfo, SkillUIInfo);
RECORD_TABLES(After_SkillUIInfoz, SkillUpgradePercentInfo, AttackWeightInfo, After_AttackWeightInfoz);

}
