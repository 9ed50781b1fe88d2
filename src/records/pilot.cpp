#include "pilot.h"
#include "battle_results.h"
#include "core/record_tables.h"
#include "equipment.h"
#include "items.h"

namespace _Preset {

RECORD_TABLES(_PCInfo, _PCSimpleInfo, _MicroPCInfo, _RankPCInfo, _TotalRankPCInfo, _PVPRankPCInfo, _Record_Pilot);
RECORD_TABLES(_Record_PilotBattle, _PilotMonthlyData, _ServerListInfo, _Local_SaveListInfo, _CouponRewrd);
RECORD_TABLES(_BattleServerConnInfo, _PVPRoomInfo);

}
