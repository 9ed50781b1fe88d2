#include "battle_room.h"
#include "battle_participants.h"
#include "battle_results.h"
#include "core/record_tables.h"
#include "hits.h"

namespace _Preset {

RECORD_TABLES(_MissionObjKey, _MissionMakeObj, _MissionWaveInfo, _MissionWavePlayInfo, _MissionClassifiedIdx);
RECORD_TABLES(_MissionRoomInfo);

}
