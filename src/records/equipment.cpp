#include "equipment.h"
#include "core/record_tables.h"
#include "items.h"

namespace _Preset {

RECORD_TABLES(_EquippedItem, _VDLEquipSlot, _VDLSkillSlot);

}
