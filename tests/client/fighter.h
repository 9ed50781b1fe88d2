// A hero on the road: the battle's scene with all that lies over it, reached without the screens of signing in. The
// board of events is closed, and he has set out.
#pragma once
#include "battle/scene_in_game.h"
#include "battle/units/unit_main_player.h"
#include "player.h"

class Fighter : public Hero {
protected:
    void SetUp() override {
        Begin();
        Enter();
    }
    void Enter();     // after Begin; a fixture that wants another class or a grown hero calls the two itself
    void LoadScene(); // the first half of that: until the fade screen is gone

    static Unit_MainPlayer& hero() { return *Ref<Unit_MainPlayer>(Unit_MainPlayer::Instance()); }
    static std::vector<Unit_Base*> Monsters(); // that live

    void CloseAll();                // the popups that are open, as those that come with new levels
    void Strengthen();              // gear as good as his level and purse allow, a guardian, three mercenaries
    void GoTo(int32_t nStage);      // at once, as by Grow, and the battle follows
    void StartDuel(int32_t nClass); // in the arena, against Bert, who has come as far
    bool WaitForStage(int32_t nStage, double seconds = 600); // by fighting; calls a boss who waits for that
    bool WaitForBlow(double seconds = 30);                   // the next that the room counts
    bool WaitForRoad(double seconds = 300);                  // the end of a dungeon, a raid or a duel
};
