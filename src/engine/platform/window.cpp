#include "window.h"
#include "input.h"
#include <SDL2/SDL.h>
#include <SDL2/SDL_syswm.h>
#include <epoxy/gl.h>
#include <stdexcept>

namespace engine {

static SDL_Window* Sdl(void* window) { return static_cast<SDL_Window*>(window); }

static bool DrawsInSoftware() {
    auto* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    return name && std::string_view(name).find("llvmpipe") != std::string_view::npos;
}

// SDL does not ask X11 to tell when other windows cover ours.
static void WatchCovering(SDL_Window* window) {
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    if (!SDL_GetWindowWMInfo(window, &info) || info.subsystem != SDL_SYSWM_X11) return;
    XWindowAttributes now;
    XGetWindowAttributes(info.info.x11.display, info.info.x11.window, &now);
    XSelectInput(info.info.x11.display, info.info.x11.window, now.your_event_mask | VisibilityChangeMask);
    SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);
}

// In the middle of the desktop and no larger, with the title bar that a window manager puts over it.
static SDL_Rect PlaceOnDesktop(glm::ivec2 size) {
    constexpr int kTitleBar = 40;
    SDL_Rect free;
    if (SDL_GetDisplayUsableBounds(0, &free)) return {SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y};
    free.h -= kTitleBar;
    const int width = std::min(size.x, free.w), height = std::min(size.y, free.h);
    return {free.x + (free.w - width) / 2, free.y + (free.h - height) / 2, width, height};
}

// By its letter, or by its place on a keyboard that writes no Latin ones.
static bool IsV(const SDL_Keysym& key) {
    return key.sym == SDLK_v || (key.sym >= 0x80 && key.scancode == SDL_SCANCODE_V);
}

Window::Window(const std::string& title, glm::ivec2 size, bool hidden) {
    auto check = [](const void* made, const char* missing) {
        if (!made) throw std::runtime_error(std::string(missing) + ": " + SDL_GetError());
    };
    constexpr char kNoWindow[] = "No window to draw in", kNoDriver[] = "The graphics driver lacks OpenGL 3.3";
    bool first = !SDL_WasInit(SDL_INIT_VIDEO);
    if (first && SDL_InitSubSystem(SDL_INIT_VIDEO)) check(nullptr, kNoWindow);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    if (first) SDL_GL_LoadLibrary(nullptr); // once for all windows: the driver stays loaded
    uint32_t flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    if (hidden) flags |= SDL_WINDOW_HIDDEN;
    const SDL_Rect place = hidden ? SDL_Rect{0, 0, size.x, size.y} : PlaceOnDesktop(size);
    for (int samples : {4, 0}) { // smooth edges where the driver has them, and is fast enough for a player
        SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, samples > 0);
        SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples);
        m_window = SDL_CreateWindow(title.c_str(), place.x, place.y, place.w, place.h, flags);
        if (m_window) m_context = SDL_GL_CreateContext(Sdl(m_window));
        if (m_context && samples && !hidden && DrawsInSoftware())
            SDL_GL_DeleteContext(std::exchange(m_context, nullptr));
        if (m_context) break;
        if (m_window) SDL_DestroyWindow(Sdl(std::exchange(m_window, nullptr)));
    }
    check(m_context, kNoDriver);
    WatchCovering(Sdl(m_window));
    SDL_GL_SetSwapInterval(1);
    SDL_StopTextInput();
}

Window::~Window() {
    SDL_GL_DeleteContext(m_context);
    SDL_DestroyWindow(Sdl(m_window));
}

glm::ivec2 Window::Size() const {
    glm::ivec2 size;
    SDL_GL_GetDrawableSize(Sdl(m_window), &size.x, &size.y);
    return size;
}

void Window::Show() { SDL_GL_SwapWindow(Sdl(m_window)); }

void Window::Step(Input& input) {
    glm::ivec2 points;
    SDL_GetWindowSize(Sdl(m_window), &points.x, &points.y);
    auto pixel = [pixels = glm::vec2(Size()), points = glm::vec2(points)](int x, int y) {
        return glm::vec2(x + 0.5f, points.y - y - 0.5f) * pixels / points;
    };
    if (input.wantsText != bool(SDL_IsTextInputActive())) {
        if (input.wantsText)
            SDL_StartTextInput();
        else
            SDL_StopTextInput();
    }
    if (input.wantsText) ShowField(input);

    bool bCommand = false; // the last key was one, whatever it would write
    for (SDL_Event e; SDL_PollEvent(&e);) {
        switch (e.type) {
        case SDL_QUIT: closed = true; break;
        case SDL_WINDOWEVENT:
            if (e.window.event == SDL_WINDOWEVENT_MINIMIZED) m_bAway = true;
            if (e.window.event == SDL_WINDOWEVENT_RESTORED || e.window.event == SDL_WINDOWEVENT_MAXIMIZED)
                restored |= std::exchange(m_bAway, false);
            if (e.window.event == SDL_WINDOWEVENT_HIDDEN) m_bUnseen = true;
            if (e.window.event == SDL_WINDOWEVENT_SHOWN) m_bUnseen = false;
            break;
        case SDL_SYSWMEVENT:
            if (auto& m = *e.syswm.msg; m.subsystem == SDL_SYSWM_X11 && m.msg.x11.event.type == VisibilityNotify)
                m_bUnseen = m.msg.x11.event.xvisibility.state == VisibilityFullyObscured;
            break;
        case SDL_MOUSEMOTION: input.Move(pixel(e.motion.x, e.motion.y)); break;
        case SDL_MOUSEBUTTONDOWN:
            if (e.button.button == SDL_BUTTON_LEFT) input.Press(pixel(e.button.x, e.button.y));
            break;
        case SDL_MOUSEBUTTONUP:
            if (e.button.button == SDL_BUTTON_LEFT) input.Release(pixel(e.button.x, e.button.y));
            break;
        case SDL_TEXTINPUT:
            if (!bCommand) input.Type(e.text.text);
            break;
        case SDL_TEXTEDITING: input.composing = e.edit.text; break;
        case SDL_KEYUP: bCommand = false; break;
        case SDL_KEYDOWN:
            bCommand = e.key.keysym.mod & KMOD_CTRL;
            if (bCommand && IsV(e.key.keysym)) {
                char* text = SDL_GetClipboardText();
                input.Paste(text);
                SDL_free(text);
            }
            switch (e.key.keysym.sym) {
            case SDLK_ESCAPE:
            case SDLK_AC_BACK:
                if (!e.key.repeat) input.Back();
                break;
            case SDLK_UP: input.Hit(Key::Up); break;
            case SDLK_DOWN: input.Hit(Key::Down); break;
            case SDLK_F12:
            case SDLK_MENU:
            case SDLK_APPLICATION: input.Hit(Key::Console); break;
            case SDLK_BACKSPACE: input.Type("\b"); break;
            case SDLK_RETURN:
            case SDLK_KP_ENTER: input.Type("\n"); break;
            }
            break;
        }
    }
}

void Window::ShowField(const Input& input) {
    if (input.fieldLow == m_fieldLow && input.fieldHigh == m_fieldHigh) return;
    m_fieldLow = input.fieldLow;
    m_fieldHigh = input.fieldHigh;
    glm::ivec2 points;
    SDL_GetWindowSize(Sdl(m_window), &points.x, &points.y);
    const glm::vec2 scale = glm::vec2(points) / glm::vec2(Size());
    const glm::ivec2 low = m_fieldLow * scale, high = m_fieldHigh * scale;
    const SDL_Rect place{low.x, points.y - high.y, high.x - low.x, high.y - low.y};
    SDL_SetTextInputRect(&place);
}

void ShowError(const std::string& title, const std::string& text) {
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr);
}

bool OpenUrl(const std::string& url) {
    return (url.starts_with("https://") || url.starts_with("http://")) && SDL_OpenURL(url.c_str()) == 0;
}

}
