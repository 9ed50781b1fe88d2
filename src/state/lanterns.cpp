/*
 * Works out from the battle stage and two notes in the player's record how many lanterns burn and
 * which visit is due.
 */
#include "lanterns.h"
#include "tables/infoz_mgr.h"
#include "tables/missions.h"
#include "user_data.h"

namespace K7DAzi::Util {
using Link::_;

static constexpr int32_t kStagesBetween = 10;
// The plus 1 puts the first visit at stage 9: 8 gives 0, 9 to 18 give 1, 19 gives 2.
static int32_t VisitsUntil(int32_t nTheBattleStage) { return (nTheBattleStage + 1) / kStagesBetween; }

int32_t GetMapOfStage(int32_t nTheBattleStage) {
    auto* stage = InfozLib::Sheet<InfozLib::BattleStageInfo>().Find(nTheBattleStage);
    return stage ? stage->nMapStageIdx : 1;
}

int32_t GetLanternsBurning() {
    return _::mydata ? GetMapOfStage(_::nBattleStage()) - 1 + _::mydata->notiFlagData->bIsRoadWalked : 0;
}

int32_t GetLamplighterVisit() {
    if (!_::mydata) return 0;
    const auto& told = *_::mydata->notiFlagData;
    const int32_t nLast = VisitsUntil(told.nGoddessShoutStage);
    // The finished road adds one visit to those the stages give.
    return nLast < VisitsUntil(_::nBattleStage()) + told.bIsRoadWalked ? nLast + 1 : 0;
}
void SetLamplighterVisited(int32_t nTheVisit) {
    // Undoes VisitsUntil: visit 2 is stored as stage 19, which counts as 2 again.
    _::mydata->notiFlagData->nGoddessShoutStage = nTheVisit * kStagesBetween - 1;
}
}
