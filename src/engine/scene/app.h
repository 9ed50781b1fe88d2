// The frame: everything that happens in one, in its one order. Input, bodies, sound and whatever else is no component
// comes from outside and works at its place in the frame:
//     app.At(Phase::Input, [&](double) { input.NextFrame(); });
// engine.h puts it all together.
#pragma once
#include "scene.h"

namespace engine {

enum class Phase { Input, Bodies, Agents, Animation, Layout, Draw };

class App {
public:
    static constexpr double kFixedStep = 0.02; // seconds

    World world;
    double timeScale = 1; // 0: the game stands still; waits, cooldowns and movement with it

    void At(Phase, std::function<void(double delta)>); // seconds of game time; in the order of these calls
    void Step(double seconds);

private:
    void Run(Phase, double delta);
    std::vector<std::function<void(double)>> m_parts[int(Phase::Draw) + 1];
    double m_fFixed = 0; // game time not yet covered by fixed steps
};
}
