// A stage from the first wave to the next stage.
#include "battle.h"

TEST_F(Battle, AStageInItsTimes) {
    Start();
    std::vector<std::pair<int64_t, int32_t>> waves;
    while (Elapsed() < 7100) {
        service.messages.clear();
        Tick();
        if (auto* wave = service.Last<SM_K7_Msg_WaveChange>()) waves.emplace_back(Elapsed(), wave->nWaveIdx);
        KillAll();
    }
    EXPECT_THAT(
        waves, ElementsAre(std::pair(1002, 1001), std::pair(1503, 1002), std::pair(2004, 1099), std::pair(7014, 1000)));
    EXPECT_EQ(room->GetNowbattleStage(), 2);
    int32_t nExp = 0, nGhem = 0;
    for (auto& kill : kills) nExp += kill.nRewardExp, nGhem += kill.nRewardGhem;
    EXPECT_EQ(kills.size(), 7);
    EXPECT_EQ(nExp, 92);
    EXPECT_EQ(nGhem, 118);
}
