// Draws frames in memory and keeps them as pictures to look at: samples/*.png beside the test program.
#pragma once
#include "core/files.h"
#include "engine/drawing/draw.h"
#include "engine/platform/window.h"

namespace engine {

struct PictureTaker {
    Window window;
    std::unique_ptr<Renderer> renderer = MakeRenderer(window);
    explicit PictureTaker(glm::ivec2 size) : window("test", size, true) {}

    Image Take(const std::string& name, const Frame& frame) {
        renderer->Draw(frame);
        Image image = renderer->Picture();
        auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "samples";
        WriteFile(folder / (name + ".png"), WritePng(image));
        return image;
    }
};

// A view of canvases alone, one unit a pixel, from the bottom left corner.
inline View FlatView(vec2 size) {
    View view;
    view.projection = mat4(2 / size.x, 0, 0, 0, 0, 2 / size.y, 0, 0, 0, 0, 1, 0, -1, -1, 0, 1);
    view.clear = Clear::Color;
    return view;
}

}
