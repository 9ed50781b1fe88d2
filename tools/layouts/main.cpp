// make_layouts SOURCES ASSETS FOLDER    makes the windows that the sources declare: their object templates
//                                       (FOLDER/windows.json), their settings (FOLDER/UIPrefabs_Binary.bytes) and
//                                       the table of their classes (FOLDER/all_windows.cpp)
// make_layouts SOURCES ASSETS UI_Login  shows the layout of one window; a good beginning for one of its own
#include "core/files.h"
#include "windows.h"
#include <iostream>

static int Run(const std::filesystem::path& sources, const std::filesystem::path& assets, const std::string& what) {
    auto maker = WindowMaker::Of(sources, assets);
    if (what.starts_with("UI_")) {
        std::cout << maker.Text(what);
        return 0;
    }
    auto made = maker.Make();
    // Who depends on these files has work only when they changed.
    auto write = [&](const char* name, ByteView content) {
        auto file = std::filesystem::path(what) / name;
        auto old = ReadFile(file);
        if (!old || !std::ranges::equal(*old, content)) WriteFile(file, content);
    };
    write("windows.json", made.templates.dump());
    write("UIPrefabs_Binary.bytes", made.catalogue);
    write("all_windows.cpp", maker.Table());
    std::cout << made.templates.size() << " windows.\n";
    return 0;
}

int main(int argc, char** argv) {
    if (argc != 4) {
        std::cerr << "usage: make_layouts SOURCES ASSETS FOLDER|WINDOW\n";
        return 2;
    }
    try {
        return Run(argv[1], argv[2], argv[3]);
    } catch (const std::exception& e) {
        std::cerr << "make_layouts: " << e.what() << '\n';
        return 1;
    }
}
