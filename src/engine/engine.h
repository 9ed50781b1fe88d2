// The whole engine, put together. What a program adds are its scripts, and a window if it shall be seen:
//     Engine engine;
//     engine.world.Create("Start").Add<MyScript>();
//     Window window("My game", {1600, 900});
//     engine.Run(window, *MakeRenderer(window));
// Without one it is stepped by hand: engine.app.Step(0.02).
#pragma once
#include "engine/drawing/stage.h"
#include "engine/platform/input.h"
#include "engine/platform/sound.h"
#include "engine/ui/screen.h"

namespace engine {
class Window;

class Engine {
public:
    Speakers speakers;
    Input input;
    App app;
    World& world = app.world; // provides Speakers and Input
    Stage& stage = Stage::Of(world);
    Screen& screen = Screen::Of(world);

    Engine();
    Frame Look() const;           // what is to be seen now
    void Run(Window&, Renderer&); // until the player closes the window, or a script quits
};
}
