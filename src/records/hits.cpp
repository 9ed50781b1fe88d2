#include "hits.h"
#include "battle_room.h"
#include "core/record_tables.h"

namespace _Preset {

RECORD_TABLES(_HitInfo, _DmgInfo, _HealInfo, _SkillEffect);

}
