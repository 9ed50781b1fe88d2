// What the player does: one pointer, a few keys, typed text. The window feeds it, or a test does.
#pragma once
#include <deque>
#include <glm/vec2.hpp>
#include <string>
#include <string_view>

namespace engine {

enum class Key { None, Up, Down, Console };

class Input {
public:
    // In the current frame:
    glm::vec2 pointer{0, 0};                     // pixels, origin bottom left
    bool down = false, held = false, up = false; // pressed just now; is pressed; released just now
    bool back = false;                           // the back key was pressed
    Key key = Key::None;                         // another one was
    std::string typed;                           // UTF-8; '\b' for backspace, '\n' for return
    std::string composing;                       // what an input method shows before it is settled
    bool wantsText = false;                      // set by whoever takes the text: opens the keyboard
    glm::vec2 fieldLow{0, 0}, fieldHigh{0, 0};   // and its corners, in pixels: an input method lists its words there

    // Filled in between. A press and a release never fall into the same frame, however quick the tap.
    void Move(glm::vec2);
    void Press(glm::vec2);
    void Release(glm::vec2);
    void Back();
    void Hit(Key);
    void Type(std::string_view);
    void Paste(std::string_view); // presses no keys: line ends become blanks, but for those at the end
    void NextFrame();             // takes what came in

private:
    struct Event {
        enum Kind { MOVE, PRESS, RELEASE, BACK, KEY, TYPE } kind;
        glm::vec2 at;
        std::string text;
        Key key = Key::None;
    };
    std::deque<Event> m_events;
};

}
