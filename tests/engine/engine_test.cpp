/*
 * Runs the complete loop in a window, steered by events put into SDL's queue. A hook in the draw
 * phase first sends the window away and back, then clicks on the button; the click sets the
 * world's quit flag and the loop returns. What is left to check is the count of frames and
 * returns, the screen size and the last picture.
 */
#include "picture.h"
#include "ui_fixture.h"
#include <SDL2/SDL.h>
#include <gtest/gtest.h>

using namespace engine;

namespace {

// As a player has it: figures and widgets in one window, and a button that ends the game.
TEST(WholeEngine, RunsInAWindowUntilItIsToldToQuit) {
    struct Script : Component {
        int frames = 0, returns = 0;
        void Update() override { ++frames; }
        void OnResume() override { ++returns; }
    };
    constexpr int kMost = 100;
    PictureTaker taker({800, 450});
    Kit kit;
    auto& script = kit.world.Create("Script").Add<Script>();

    auto& eye = kit.world.Create("Eye").Add<Camera>();
    eye.clear = Clear::Color;
    eye.background = Color(0, 0, 1, 1);
    eye.depth = -1;
    eye.cullingMask = 1;
    // The eye is drawn first because of its depth of -1; clearing only depth here keeps its blue
    // behind the widgets.
    kit.camera.clear = Clear::Depth;
    kit.camera.cullingMask = 1u << kit.world.Layer("UI");
    auto& button = kit.Make<UITexture>("Quit");
    // Comes after the button is made, so that the button gets the layer that the widget camera
    // looks for.
    kit.panel->GetGameObject().SetLayer(kit.world.Layer("UI"), true);
    button.mainTexture = std::make_shared<Texture>(Image(4, 4, Pixel(255, 0, 0)));
    button.width = 400;
    button.height = 200;
    button.GetGameObject().Add<UIButton>().onClick.Set([&] { kit.world.quit = true; });

    kit.app.At(Phase::Draw, [&](double) {
        SDL_Event event{};
        if (script.frames == 2) {
            for (uint8_t what : {SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED}) {
                event.window = {.type = SDL_WINDOWEVENT, .event = what};
                SDL_PushEvent(&event);
            }
            for (uint32_t type : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP}) {
                // The middle of a window of 800 by 450, where the button is.
                event.button = {.type = type, .button = SDL_BUTTON_LEFT, .x = 400, .y = 225};
                SDL_PushEvent(&event);
            }
        }
        taker.window.closed = script.frames == kMost; // or else it would go on for ever
    });
    kit.Run(taker.window, *taker.renderer);
    EXPECT_LT(script.frames, kMost) << "the button was not reached";
    EXPECT_EQ(script.returns, 1);
    EXPECT_EQ(kit.world.screen, vec2(800, 450));
    Image image = taker.renderer->Picture();
    EXPECT_EQ(image.at(10, 10), Pixel(0, 0, 255)) << "what is behind the widgets";
    EXPECT_GT(image.at(400, 225).r, 150);
}

}
