// Fights to look at: samples/fight_*.png. Whatever the fight, those who fight are seen, and stand on the ground.
#include "battle/world_to_ui.h"
#include "fighter.h"
#include "records/battle_room.h"
#include "service/battle_questions.h"

// Plays fights of different classes and stages and saves pictures of them. SetUp is empty because
// Arrive has to choose the class before the game begins, and it raises and strengthens the hero
// before he enters. Film waits for a blow before it takes a picture, then checks that the hero and
// his target are on the screen and near height 0.
class Sights : public Fighter {
protected:
    void SetUp() override {}
    void Arrive(int32_t nClass, int32_t nStage) {
        Begin(nClass);
        Grow(nStage);
        Strengthen();
        Enter();
    }
    void Film(const std::string& szName, int nPictures = 3) {
        for (int i = 0; i < nPictures; ++i) {
            ASSERT_TRUE(WaitForBlow());
            Picture(Format("fight_{0}_{1}", szName, i));
            for (auto* pUnit : {static_cast<Unit_Base*>(&hero()), hero().m_UnitTarget.get()}) {
                // The target may be gone by now, or be one he is still walking towards. Beyond 7
                // it need not be in the picture, so it is left out.
                if (!pUnit || glm::distance(pUnit->position(), hero().position()) > 7) continue;
                EXPECT_TRUE(ScreenPoint::Of(client->engine.world, pUnit->position())->InView(-0.1f));
                EXPECT_NEAR(pUnit->position().y, 0, 0.4);
            }
            Wait(0.8);
        }
    }
};

TEST_F(Sights, Warrior) {
    Arrive(0, 12);
    Film("warrior");
}
TEST_F(Sights, Paladin) {
    Arrive(1, 22);
    Film("paladin");
}
TEST_F(Sights, Wizard) {
    Arrive(2, 32);
    Film("wizard");
}

TEST_F(Sights, Boss) {
    Arrive(0, 3);
    auto isBoss = [](Unit_Base* p) { return p->m_MissionMakeObj->IsFieldBoss(); };
    ASSERT_TRUE(WaitUntil([&] { return std::ranges::any_of(Monsters(), isBoss); }, 300));
    Wait(0.3);
    Picture("fight_boss_enters");
    Film("boss", 1);
}

TEST_F(Sights, Dragon) {
    Arrive(1, 30);
    ASSERT_EQ(req().ReqStartDragonRaid(), ERRCODE::SUCCESS);
    ASSERT_TRUE(WaitUntil(K7DAzi::Util::IsVDLDragonRaid, 10));
    Film("dragon");
}

TEST_F(Sights, Arena) {
    Arrive(0, 20);
    StartDuel(2);
    Film("arena");
}
