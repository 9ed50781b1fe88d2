// The classes of all windows by their names, so that a frame can load a popup of a folder which it does not include.
#pragma once
#include "app/client.h"
#include "engine/scene/scene.h"

namespace KVR7 {
class UI_Base;

struct WindowClass {
    std::string_view szName;
    UI_Base& (*Add)(GameObject&);
};
std::span<const WindowClass> AllWindows(); // make_layouts writes it, the program links it and provides it to its world

struct WindowTable {
    std::span<const WindowClass> classes;
    static const WindowClass* Find(std::string_view szName); // in the world's; null: there is none
};
}

// Once for each window, in its source file.
#define WINDOW(Class)                                                                                                  \
    UI_Base& Add_##Class(GameObject& o) { return o.Add<Class>(); }
