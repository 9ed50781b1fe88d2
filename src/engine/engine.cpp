/*
 * Puts world, input, sound, screen and stage together and drives them in one loop. The constructor
 * registers the work of each phase; Run then takes input, steps the app and draws, while Look
 * gathers a Frame from stage and screen.
 */
#include "engine.h"
#include "core/clock.h"
#include "engine/platform/window.h"
#include <thread>

namespace engine {

Engine::Engine() {
    world.Provide(speakers);
    world.Provide(input);
    app.At(Phase::Input, [this](double) { input.NextFrame(); });
    screen.Join(app, input);
    stage.Join(app);
    app.At(Phase::Draw, [this](double) { speakers.Step(world.realDelta); }); // also while the game stands still
}

Frame Engine::Look() const {
    Frame frame;
    stage.Draw(frame);
    screen.Draw(frame);
    return frame;
}

void Engine::Run(Window& window, Renderer& renderer) {
    constexpr double kLongest = 0.25; // seconds of a frame: after a pause the game goes on, it does not catch up
    constexpr double kShortest = 1. / 60, kStep = 1. / 20;
    constexpr double kUnseen = 2 * kStep; // to wake costs more than a step
    renderer.waits = false;
    for (double before = Clock::RealTime(), due = before; !window.closed && !world.quit;) {
        window.Step(input);
        if (std::exchange(window.restored, false)) world.Resume();
        world.screen = window.Size();
        const double now = Clock::RealTime();
        const double seconds = std::min(now - std::exchange(before, now), kLongest);
        // Long frames are cut up while the window is away: 0.1 s becomes two steps of 0.05 s. At
        // least one step runs even if hardly any time has passed.
        const int steps = window.IsAway() ? std::max(1, int(seconds / kStep + 0.5)) : 1;
        for (int i = 0; i < steps && !world.quit; ++i) app.Step(seconds / steps);
        if (!window.IsAway()) {
            renderer.Draw(Look());
            window.Show();
        }
        // Counting on from the last due time keeps the pace even. A late frame moves it up to now,
        // so lost frames are not made up in a rush.
        due = std::max(due + (window.IsAway() ? kUnseen : kShortest), Clock::RealTime());
        std::this_thread::sleep_for(std::chrono::duration<double>(due - Clock::RealTime()));
    }
}
}
