// What a mouse has beyond the one pointer of input.h; for tools.
#pragma once
#include <glm/vec2.hpp>

namespace engine {

struct MouseState {
    bool right = false;    // that button is held
    glm::vec2 moved{0, 0}; // a tenth for each pixel, y up
    float wheel = 0;       // a tenth for each notch away from the player
};
MouseState ReadMouse(); // movements count from the call before

enum class Cursor { Free, Hidden, Locked };
void SetCursor(Cursor);
}
