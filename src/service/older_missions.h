// What the battles mean for the missions and quests of the older game.
#pragma once
#include "request.h"

namespace _Preset {
struct _BattleEndSync;
}

namespace Link {

void CountQuestKills(UserData&, int32_t nTheObjectIdx, int32_t nTheKillCnt);
// Tells a server how a mission without one has ended, and how far the quests are.
void ReportMissionEnd(Request&, const UserData&, const Ptr<_BattleEndSync>&);
}
