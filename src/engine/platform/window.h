// The window on the desktop. Where there is no screen, it is a buffer in memory that draws the same.
#pragma once
#include <glm/vec2.hpp>
#include <string>

namespace engine {

class Input;

class Window {
public:
    // Throws std::runtime_error when there is nothing to draw on.
    Window(const std::string& title, glm::ivec2 size, bool hidden = false);
    ~Window();
    Window(const Window&) = delete;
    glm::ivec2 Size() const; // in pixels
    void Step(Input&);       // takes the events that have come in; once a frame, before the input's next frame
    void Show();             // what was drawn
    bool IsAway() const { return m_bAway || m_bUnseen; } // minimised, covered, or on another desktop
    bool closed = false;                                 // by the player
    bool restored = false; // by the player, who had put it away; whoever reads it takes it back

private:
    void ShowField(const Input&); // to input methods
    glm::vec2 m_fieldLow{0, 0}, m_fieldHigh{0, 0};
    bool m_bAway = false, m_bUnseen = false;
    void* m_window = nullptr;
    void* m_context = nullptr;
};

// In a box of the desktop's own, for whoever has started the game without a terminal. Waits until it is closed.
void ShowError(const std::string& title, const std::string& text);

// Shows a page in the player's browser. False: it can't, or this is no address of the web.
bool OpenUrl(const std::string&);

}
