#include "battle_participants.h"
#include "core/record_tables.h"
#include "equipment.h"
#include "hits.h"
#include "items.h"

namespace _Preset {

RECORD_TABLES(_MissionPCInfo, _PCInfo_MissionRoomInfo, _MovingInfo, _NpcState, _NpcAIMaster, _AggroData);

}
