#include "battle_results.h"
#include "core/record_tables.h"
#include "events.h"

namespace _Preset {

RECORD_TABLES(_BattleEndSync, _MissionClearRankInfo, _MissionRecord, _MissionKillRecord, _BattleReward);
RECORD_TABLES(_MissionUserPlayInfo, _MissionNpcKillInfo, _MissionBoardInfo, _MissionDmgInfo, _MissionUserDmgInfo);
RECORD_TABLES(_BattleEventSync, _BattleRecord, _BattleMissionRecord, _MissionClearInfo, _RaidClearInfo);
RECORD_TABLES(_ChallengePlay, _BattleRoomTicket);

}
