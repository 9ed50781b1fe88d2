/*
 * Packs the widget pictures into one image, 512 pixels wide and as high as needed, and notes where
 * each one lies. The pictures are sorted by falling height and set in rows from left to right,
 * which wastes little space under the lower ones.
 */
#include "atlas.h"

Atlas MakeAtlas(Pictures& pictures) {
    constexpr int kWidth = 512, kGap = 4; // apart, so that none shines into its neighbour when they are drawn smaller
    struct Part {
        std::string name;
        engine::Image image;
        int border;
    };
    std::vector<Part> parts;
    for (auto& [name, about] : pictures.File("widgets").items())
        parts.push_back({name, pictures.Make(name, about), about.value("border", 0)});
    std::ranges::stable_sort(parts, std::greater(), [](auto& part) { return part.image.height; });

    Atlas atlas{engine::Image(kWidth, 0), Json::array()};
    int x = kGap, y = kGap, bottom = 0;
    for (auto& part : parts) {
        auto& [name, image, border] = part;
        if (x + image.width + kGap > kWidth) {
            x = kGap;
            y = bottom;
        }
        // The next row starts here: a picture 64 high at y = 4 gives 4 + 64 + 4 = 72.
        bottom = std::max(bottom, y + image.height + kGap);
        atlas.image.height = bottom;
        // The width stays fixed, so growing adds rows at the end and leaves the pixels already
        // copied in place.
        atlas.image.pixels.resize(size_t(kWidth) * size_t(bottom));
        for (int row = 0; row < image.height; ++row)
            std::copy_n(&image.at(0, row), image.width, &atlas.image.at(x, y + row));
        atlas.sprites.push_back({{"szSpriteName", name},
                                 {"nX", x},
                                 {"nY", y},
                                 {"nWidth", image.width},
                                 {"nHeight", image.height},
                                 {"nBorderLeft", border},
                                 {"nBorderRight", border},
                                 {"nBorderBottom", border},
                                 {"nBorderTop", border}});
        x += image.width + kGap;
    }
    return atlas;
}
