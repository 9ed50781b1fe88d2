#include "mouse.h"
#include <SDL2/SDL.h>
#include <utility>

namespace engine {

MouseState ReadMouse() {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return {};
    static int notches = 0;
    constexpr SDL_EventFilter count = [](void*, SDL_Event* event) {
        if (event->type == SDL_MOUSEWHEEL) notches += event->wheel.y;
        return 0;
    };
    SDL_DelEventWatch(count, nullptr); // there is one, however often windows came and went
    SDL_AddEventWatch(count, nullptr);
    int x = 0, y = 0;
    const bool right = SDL_GetRelativeMouseState(&x, &y) & SDL_BUTTON_RMASK;
    return {right, glm::vec2(x, -y) * 0.1f, float(std::exchange(notches, 0)) * 0.1f};
}

void SetCursor(Cursor cursor) {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
    SDL_ShowCursor(cursor == Cursor::Free);
    SDL_SetRelativeMouseMode(SDL_bool(cursor == Cursor::Locked));
}
}
