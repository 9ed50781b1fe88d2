#include "core/files.h"
#include "engine/platform/input.h"
#include "engine/platform/window.h"
#include <SDL2/SDL.h>
#include <gtest/gtest.h>
#include <unistd.h>

using namespace engine;

namespace {

TEST(InputFrames, NoTapIsTooQuickToBeSeen) {
    Input input;
    input.Press({10, 20});
    input.Move({11, 20});
    input.Release({12, 20});
    input.Press({50, 60});
    input.Type("a\b한");
    // Four pointer events and a text are waiting. A frame takes in no more than one change of the
    // button, so this one ends at the first press and leaves the move for later.
    input.NextFrame();
    EXPECT_TRUE(input.down && input.held && !input.up);
    EXPECT_EQ(input.pointer, glm::vec2(10, 20)) << "where it was made, not where the pointer went afterwards";
    // The second press is already queued, but it has to wait: down and up in one frame would hide
    // the release.
    input.NextFrame();
    EXPECT_TRUE(!input.down && !input.held && input.up);
    EXPECT_EQ(input.pointer, glm::vec2(12, 20));
    input.NextFrame();
    EXPECT_TRUE(input.down && input.held && !input.up);
    EXPECT_EQ(input.typed, "a\b한");
    input.NextFrame();
    // The button stays held without a new event, while down and typed last for one frame only.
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
    // SDL counts from the top and in whole pixels; the pointer is in the middle of the pixel and
    // counted from below: 200 - 5 - 0.5 = 194.5.
    EXPECT_EQ(input.pointer, glm::vec2(10.5f, 194.5f)) << "from the bottom left corner";
}

TEST(InputFrames, PastedTextPressesNoKeys) {
    Window window("test", {320, 200}, true);
    // Pasting must work by the letter on the key as well as by its place, since a Russian layout
    // has no v there, and with either Ctrl key.
    const SDL_Keysym latin{.scancode = SDL_SCANCODE_K, .sym = SDLK_v, .mod = KMOD_RCTRL},
        russian{.scancode = SDL_SCANCODE_V, .sym = 0x43C, .mod = KMOD_LCTRL};
    for (auto& key : {latin, russian}) {
        // The backspace is dropped, the line break in the middle becomes one space, and those at
        // the end vanish.
        SDL_SetClipboardText("An\bna\r\nBell\r\n\n");
        Input input;
        SDL_Event press{}, release{}, letter{.text = {.type = SDL_TEXTINPUT, .text = "м"}};
        press.key = {.type = SDL_KEYDOWN, .keysym = key};
        release.key = {.type = SDL_KEYUP, .keysym = key};
        // The letter is sent twice and must arrive once: the one between press and release belongs
        // to the shortcut.
        for (SDL_Event* event : {&press, &letter, &release, &letter}) SDL_PushEvent(event);
        window.Step(input);
        input.NextFrame();
        EXPECT_EQ(input.typed, "Anna Bellм");
    }
}

// Desktops open addresses with a program of this name. This one notes what it is given.
TEST(WebPages, OpenInTheBrowser) {
    const auto folder = std::filesystem::temp_directory_path() / ("browser." + std::to_string(getpid()));
    const auto browser = folder / "xdg-open", noted = folder / "noted";
    const std::string path = getenv("PATH"), url = "https://example.com/news?a=1&b='$(date)'";
    // Writes under another name and then renames, so the file that the test waits for is complete
    // as soon as it exists.
    WriteFile(browser, "#!/bin/sh\nprintf %s \"$1\" > " + noted.string() + ".new && mv " + noted.string() + ".new "
                           + noted.string());
    std::filesystem::permissions(browser, std::filesystem::perms::owner_all);
    // The folder goes first so that its program is found before a real one; the rest of the path
    // stays, as the script needs mv.
    setenv("PATH", (folder.string() + ":" + path).c_str(), 1);
    EXPECT_FALSE(OpenUrl("file:///etc/passwd"));
    EXPECT_FALSE(OpenUrl("--help"));
    // The address has an ampersand, quotes and a dollar sign, which a shell would act on; it has
    // to arrive as one unchanged argument.
    EXPECT_TRUE(OpenUrl(url));
    // The program runs on its own, so this waits for its note, for up to 500 * 10 ms = 5 seconds.
    for (int i = 0; i < 500 && !std::filesystem::exists(noted); ++i) SDL_Delay(10);
    auto text = ReadFile(noted);
    ASSERT_TRUE(text);
    EXPECT_EQ(ByteView(*text).text(), url);
    // The environment belongs to the whole process, so later tests need the old path back.
    setenv("PATH", path.c_str(), 1);
    std::filesystem::remove_all(folder);
}

}
