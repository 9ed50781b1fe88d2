#include "engine/input.h"
#include "engine/window.h"
#include <SDL2/SDL.h>
#include <gtest/gtest.h>

using namespace engine;

namespace {

TEST(InputFrames, NoTapIsTooQuickToBeSeen) {
    Input input;
    input.Press({10, 20});
    input.Move({11, 20});
    input.Release({12, 20});
    input.Press({50, 60});
    input.Type("a\b한");
    input.NextFrame();
    EXPECT_TRUE(input.down && input.held && !input.up);
    EXPECT_EQ(input.pointer, glm::vec2(11, 20));
    input.NextFrame();
    EXPECT_TRUE(!input.down && !input.held && input.up);
    input.NextFrame();
    EXPECT_TRUE(input.down && input.held && !input.up);
    EXPECT_EQ(input.typed, "a\b한");
    input.NextFrame();
    EXPECT_TRUE(!input.down && input.held && !input.up && input.typed.empty());
}

TEST(InputFrames, ComeFromTheWindow) {
    Window window("test", {320, 200}, true);
    Input input;
    SDL_Event press{}, escape{}, quit{};
    press.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = 10, .y = 5};
    escape.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_ESCAPE}};
    quit.type = SDL_QUIT;
    for (SDL_Event* event : {&press, &escape, &quit}) SDL_PushEvent(event);
    window.Step(input);
    input.NextFrame();
    EXPECT_TRUE(input.down && input.back && window.closed);
    EXPECT_EQ(input.pointer, glm::vec2(10.5f, 194.5f)) << "from the bottom left corner";
}

}
