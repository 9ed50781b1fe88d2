// A monkey plays the whole game from an empty folder: taps, drags, types and goes back as his dice say, through the real
// hit test, while days pass and the game is closed and started again. LANTERN_MONKEY=SEED:TAPS repeats or varies a run.
#include "app/msg_mgr.h"
#include "battle/units/unit_main_player.h"
#include "player.h"
#include "ui/ui_mgr.h"
#include <random>

namespace {

// Every choice goes through Roll, so the seed alone fixes what he decides.
class Monkey : public Player {
protected:
    void Play(uint32_t nSeed, int nTaps) {
        dice.seed(nSeed);
        Launch();
        // Stops at the first failure, so the trail that Tell prints ends with what led to it.
        for (int n = 1; n <= nTaps && !HasFailure(); ++n) {
            if (client->engine.world.quit || OneIn(600)) {
                Did("restarts");
                Quit();
                Launch();
            }
            Act();
            if (IsInBattle()) Live();
            EXPECT_THAT(TakeLog(), testing::Each(testing::StartsWith("Log "))); // so begin the stores' traces
            if (HasFailure()) Tell(nSeed, n);
        }
        // A monkey stuck in some menu would find nothing wrong; at least half the turns must
        // therefore be played in battle.
        EXPECT_GT(nInBattle, nTaps / 2) << "he has hardly played";
        std::printf("%d taps, %zu different things, stage %d\n", nTaps, tapped.size(), my().nBattleStage());
    }

private:
    void Act() {
        auto& input = client->engine.input;
        if (input.wantsText && OneIn(2)) {
            constexpr const char* kTexts[] = {"Anna", "Bert\n", "\b\b\b\b",      "[ff0000]{0}",
                                              "한글", "-1",     "99999999999\n", " "};
            input.Type(Did(kTexts[Roll(std::size(kTexts))]));
            Wait();
        } else if (OneIn(14)) {
            Did("goes back");
            input.Back();
            Wait();
        } else {
            const vec2 from = OneIn(12) ? Anywhere() : Something();
            // Mostly he lets go where he touched, which is a tap; one time in ten he ends
            // elsewhere and it becomes a drag.
            Touch(from, OneIn(10) ? Anywhere() : from);
        }
        if (OneIn(8)) Wait(Roll(30) / 10.);
    }

    // What only happens to a hero on the road.
    void Live() {
        ++nInBattle;
        EXPECT_GE(my().pcinfo->nCash, 0);
        EXPECT_GE(my().pcinfo->nGhem, 0);
        if (OneIn(300)) {
            Did("sleeps");
            Skip(3600. * Roll(40));
        }
        if (OneIn(200)) {
            Did("looks on");
            Wait(45);
        }
        if (OneIn(120)) { // he would need weeks to see what comes later
            // One to 25 stages further, but not beyond 100. From stage 10 with a roll of 4 he gets
            // to 15: the loop passes 11 to 14 one by one, and the cheat below sets 15 itself.
            const int32_t nStage = std::min(my().nBattleStage() + 1 + Roll(25), 100);
            for (int32_t n = my().nBattleStage() + 1; n < nStage; ++n) my().OnBattleStageChange(n);
            for (auto& szLine :
                 {Format("::level {0}", nStage), Format("::stage {0}", nStage), Format("::cash {0}", Roll(9000)),
                  Format("::ghem {0}", Roll(1 << 30) >> Roll(20)), std::string("::dummyitemmake")})
                Cheat(Did(szLine));
        }
        if (OneIn(60)) GoBackToTheHud();
    }

    void GoBackToTheHud() {
        // Fifteen steps are enough for windows lying over each other; one that still stands after
        // them fails the test.
        for (int i = 0; i < 15 && _UIMgr::m_pNowOpenUI(); ++i) {
            if (IsPopupShown("UI_Save_Notice_Popup") || client->engine.world.quit) return; // the first wants an answer
            Did("goes back from " + _UIMgr::m_pNowOpenUI()->name);
            Back();
        }
        EXPECT_FALSE(_UIMgr::m_pNowOpenUI()) << "the back key does not close it";
    }

    static bool IsInBattle() { return Unit_MainPlayer::Instance(); }
    // The rolls give 0 to 999 thousandths, so the point never lies on the far edge of the screen.
    vec2 Anywhere() { return client->engine.world.screen * vec2(Roll(1000), Roll(1000)) / 1000.f; }

    // Of all that a finger can reach, rather what he has seldom tapped.
    vec2 Something() {
        auto& game = client->engine;
        // Only objects that the hit test returns at their own place are gathered, so those covered
        // by another window are left out.
        std::vector<GameObject*> all;
        for (auto* pRoot : game.world.Roots())
            for (auto* pTouch : pRoot->GetGameObject().GetInChildren<UITouch>())
                if (auto& o = pTouch->GetGameObject(); game.screen.ObjectAt(PixelOf(o)) == &o) all.push_back(&o);
        if (all.empty()) return Anywhere();
        auto* pOne = all[Roll(all.size())];
        // Asks with contains first, since tapped[...] alone would add an entry for a thing never
        // tapped and spoil the number of different things printed at the end.
        auto count = [&](GameObject* o) { return tapped.contains(PathOf(*o)) ? tapped[PathOf(*o)] : 0; };
        // Up to seven others are drawn, and the one tapped less often wins. With a roll of 0 the
        // first pick stands, so well-worn buttons still get their turn.
        for (int i = Roll(8); i--;)
            if (auto* pOther = all[Roll(all.size())]; count(pOther) < count(pOne)) pOne = pOther;
        ++tapped[Did(PathOf(*pOne))];
        return PixelOf(*pOne);
    }

    // Gives 0 to nSides - 1. nSides must not be 0, which is why Something turns to Anywhere when
    // its list is empty.
    int32_t Roll(size_t nSides) { return int32_t(dice() % nSides); }
    bool OneIn(int n) { return !Roll(n); }
    // Keeps the last 25 deeds and returns the stored text, so that a call can note a thing and use
    // it at once. The reference is good only until the entry drops out at the front.
    const std::string& Did(std::string szWhat) {
        if (trail.size() == 25) trail.pop_front();
        return trail.emplace_back(std::move(szWhat));
    }
    void Tell(uint32_t nSeed, int nTap) {
        // Printed in the form the variable is read in: with the failing tap as the number of taps,
        // a new run ends just there.
        std::printf("LANTERN_MONKEY=%u:%d, after:\n", nSeed, nTap);
        for (auto& szWhat : trail) std::printf("  %s\n", szWhat.c_str());
        Picture(Format("monkey_{0}", nSeed));
    }

    std::mt19937 dice;
    std::map<std::string, int> tapped;
    std::deque<std::string> trail; // what he did last
    int nInBattle = 0;
};

TEST_F(Monkey, BreaksNothing) {
    const char* szRun = std::getenv("LANTERN_MONKEY");
    // A run given by hand goes first, then the long one, then the short one; the latter two share
    // seed 1. A value without a colon makes run.at(1) throw.
    const auto run = Split(szRun ? szRun : std::getenv("LANTERN_LONG_TESTS") ? "1:100000" : "1:1500", ':');
    Play(std::stoul(run.at(0)), std::stoi(run.at(1)));
}
}
