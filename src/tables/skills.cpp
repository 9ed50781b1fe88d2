#include "skills.h"
#include "core/record_tables.h"

namespace InfozLib {

RECORD_TABLES(After_SkillUIInfoz, After_SkillUpgradez, After_AttackWeightInfoz, SkillWeightInfo, VDLSkillUpgradeInfo);
RECORD_TABLES(AttackWeightInfo, RTT_MapInfo, VDLIntroInfo, VDLIntroSFXInfo, SkillInfo, SkillUIInfo, SkillUpgrade);
RECORD_TABLES(SkillUpgradePercentInfo);

}
