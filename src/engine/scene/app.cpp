#include "app.h"
#include "core/clock.h"
#include "engine/platform/log.h"

namespace engine {

void App::Step(double seconds) {
    world.routines.BeginFrame();
    const double delta = seconds * timeScale;
    world.realDelta = seconds;
    world.delta = delta;
    Clock::SetGameTime(Clock::GameTime() + delta);
    Log::Deliver();

    Run(Phase::Input, delta);
    for (m_fFixed += delta; m_fFixed >= kFixedStep; m_fFixed -= kFixedStep) {
        world.FixedUpdate();
        Run(Phase::Bodies, kFixedStep); // and what enters or leaves triggers
    }
    world.Start();
    world.Update(); // the messages of the game among them
    world.routines.Update();
    Run(Phase::Agents, delta);
    Run(Phase::Animation, delta); // and its events
    world.LateUpdate();
    Run(Phase::Layout, delta);
    world.EndFrame(); // what was destroyed goes
    Run(Phase::Draw, delta);
}

void App::At(Phase phase, std::function<void(double)> part) { m_parts[int(phase)].push_back(std::move(part)); }
void App::Run(Phase phase, double delta) {
    for (auto& part : m_parts[int(phase)]) Guard("a part of the frame", [&] { part(delta); });
}
}
