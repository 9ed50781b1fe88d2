#include "input.h"
#include <algorithm>

namespace engine {

void Input::Move(glm::vec2 at) { m_events.push_back({Event::MOVE, at, {}}); }
void Input::Press(glm::vec2 at) { m_events.push_back({Event::PRESS, at, {}}); }
void Input::Release(glm::vec2 at) { m_events.push_back({Event::RELEASE, at, {}}); }
void Input::Back() { m_events.push_back({Event::BACK, {}, {}}); }
void Input::Hit(Key hit) { m_events.push_back({Event::KEY, {}, {}, hit}); }
void Input::Type(std::string_view text) { m_events.push_back({Event::TYPE, {}, std::string(text)}); }

void Input::Paste(std::string_view text) {
    std::string line(text.substr(0, text.find_last_not_of("\r\n") + 1));
    std::erase_if(line, [](char c) { return c == '\r' || c == '\b'; });
    std::ranges::replace(line, '\n', ' ');
    Type(line);
}

void Input::NextFrame() {
    down = up = back = false;
    key = Key::None;
    typed.clear();
    for (; !m_events.empty(); m_events.pop_front()) {
        const Event& e = m_events.front();
        if (e.kind <= Event::RELEASE && (down || up)) return; // the next frame's: a tap counts where it was made
        switch (e.kind) {
        case Event::PRESS: down = held = true; break;
        case Event::RELEASE:
            up = held;
            held = false;
            break;
        case Event::BACK: back = true; break;
        case Event::KEY: key = e.key; break;
        case Event::TYPE: typed += e.text; break;
        case Event::MOVE: break;
        }
        if (e.kind <= Event::RELEASE) pointer = e.at;
    }
}

}
