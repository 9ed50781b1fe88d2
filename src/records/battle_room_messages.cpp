/*
 * Names the messages of a battle room in RECORD_TABLES, from starting and joining through waves,
 * respawns and the end to arena rooms and raids; it has no logic of its own.
 */
#include "battle_room_messages.h"
#include "battle_participants.h"
#include "battle_results.h"
#include "battle_room.h"
#include "core/record_tables.h"
#include "older/quests.h"
#include "pilot.h"

namespace _Preset {

// Each type stands in just one of these lists, with a request and its answer close together even
// where a pair runs over two lines.
RECORD_TABLES(CM_K7_Req_MissionStart, SM_K7_Req_MissionStart, CM_K7_Req_MissionJoin, SM_K7_Req_MissionJoin);
RECORD_TABLES(CM_K7_Req_MissionReady, SM_K7_Req_MissionReady, CM_K7_Req_SelectMissionBranch);
RECORD_TABLES(SM_K7_Req_SelectMissionBranch, CM_K7_Req_MissionClose, SM_K7_Req_MissionClose);
RECORD_TABLES(CM_K7_Req_Cheat_MissionEnd, SM_K7_Msg_WaveChange, SM_K7_Msg_MissionRespawn, SM_K7_Msg_MissionUserRefresh);
RECORD_TABLES(SM_K7_Msg_MissionUserRespawn, SM_K7_Msg_MissionMessage, SM_K7_Msg_MissionBoard, SM_K7_Msg_MissionTimer);
RECORD_TABLES(SM_K7_Msg_FlagUser, SM_K7_Msg_BattleWaitStep, SM_K7_Msg_MissionEnd, SM_K7_Msg_BattleEndSync);
RECORD_TABLES(CM_K7_Msg_BattleEndSync, CM_K7_Req_MissionClearInfo, SM_K7_Req_MissionClearInfo, CM_K7_Msg_Relay);
// The first two are plain records, not messages; the same macro takes both kinds.
RECORD_TABLES(_BattleServerConnInfo, _PVPRoomInfo, CM_K7_Msg_BattleServerInfo, SM_K7_Msg_BattleServerInfo);
RECORD_TABLES(CM_K7_Req_BattleServerAuth, SM_K7_Req_BattleServerAuth, CM_K7_Req_PVPEnter, SM_K7_Req_PVPEnter);
RECORD_TABLES(CM_K7_Req_PVPRoomList, SM_K7_Req_PVPRoomList, CM_K7_Msg_PVPRoomRefresh, SM_K7_Msg_PVPRoomRefresh);
RECORD_TABLES(CM_K7_Req_RaidStart, SM_K7_Req_RaidStart);

}
