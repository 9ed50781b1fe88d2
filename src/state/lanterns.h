// The tale of the nine lanterns, as far as the player's hero has walked it.
#pragma once
#include <cstdint>

namespace K7DAzi::Util {

int32_t GetMapOfStage(int32_t nTheBattleStage); // 1 to 9
int32_t GetLanternsBurning();                   // one for each map behind him, the ninth when the last boss has fallen

// The First Lamplighter comes at stages 9, 19 ... and once more when the tale is over. What a player misses, she tells
// and gives later: one visit at a time.
int32_t GetLamplighterVisit(); // the next one, from 1; 0: she has told everything
void SetLamplighterVisited(int32_t nTheVisit);
}
