// The loop of frames in a window.
#include "core/clock.h"
#include "engine/engine.h"
#include "engine/platform/window.h"
#include <SDL2/SDL.h>
#include <gtest/gtest.h>

TEST(Frames, AreSixtyASecondAtMostAndUnseenWhileTheWindowIsPutAway) {
    using namespace engine;
    // Draws nothing and only counts, so the time measured is that of the loop.
    struct Counter : Renderer {
        void Draw(const Frame&) override { ++nDrawn; }
        Image Picture() override { return {}; }
        int nDrawn = 0;
    } renderer;
    Window window("Frames", {64, 36}, true);
    Engine game;
    int nSteps = 0;
    game.app.At(Phase::Draw, [&](double) {
        SDL_Event event{.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_MINIMIZED}};
        // The event is read after this frame, so the fifth is still drawn; the later steps run on
        // unseen.
        if (++nSteps == 5) SDL_PushEvent(&event);
        game.world.quit = nSteps == 30;
    });
    const double fBegin = Clock::RealTime();
    game.Run(window, renderer);
    // 30 frames have 29 gaps between them, each at least a sixtieth of a second.
    EXPECT_GT(Clock::RealTime() - fBegin, 29. / 60);
    EXPECT_EQ(renderer.nDrawn, 5);
}
