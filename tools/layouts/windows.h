// From layouts to what the game loads: an object template for each window, and the template file with their settings.
#pragma once
#include "core/bytes.h"
#include "layout.h"
#include "window_classes.h"
#include <nlohmann/json.hpp>

using Json = nlohmann::ordered_json;

class WindowMaker {
public:
    // `texts`: layouts by the names of their windows. Windows without one get an automatic one.
    WindowMaker(std::map<std::string, WindowClass>, std::map<std::string, std::string> texts, Style);
    static WindowMaker Of(const std::filesystem::path& sources, const std::filesystem::path& assets);

    struct Made {
        Json templates;  // by window: an object template (src/engine/scene/template.h)
        Bytes catalogue; // UIPrefabs_Binary.bytes
    };
    Made Make(); // std::runtime_error names the text and the line that can't be read
    std::string Text(const std::string& window) const; // its layout, also an automatic one
    std::string Table() const;                         // all_windows.cpp, through which the game finds their classes

private:
    struct Window {
        Box box;
        bool arranged = false;
    };
    const Window& Get(const std::string& name);
    Box Read(const std::string& name) const;
    std::string TemplateFor(const std::string& place, const std::string& className) const;
    vec2 SizeFor(const Box& place);
    std::map<std::string, WindowClass> m_classes;
    std::map<std::string, std::string> m_texts;
    Style m_style;
    std::map<std::string, Window> m_windows;
    std::map<std::string, std::string> m_places; // "shop_row" -> "UI_Shop_Row"
};
