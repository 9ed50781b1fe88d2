// Pictures in memory.
#pragma once
#include <cstdint>
#include <functional>
#include <glm/vec4.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

using Color = glm::vec4; // red, green, blue, alpha, each 0 to 1; colours are not premultiplied

struct Pixel {
    uint8_t r = 0, g = 0, b = 0, a = 0;
    Pixel() = default;
    constexpr Pixel(uint8_t r, uint8_t g, uint8_t b, uint8_t a = 255) : r(r), g(g), b(b), a(a) {}
    Pixel(const Color&);
    explicit operator Color() const { return Color(r, g, b, a) / 255.f; }
    bool operator==(const Pixel&) const = default;
};

std::optional<Pixel> ReadHex(std::string_view); // "ff8040" or, with alpha, "ff804080"; none for all else
Color ReadColor(std::string_view);              // the same after a '#'; throws std::runtime_error for all else

struct Image {
    int width = 0, height = 0;
    std::vector<Pixel> pixels; // row after row from the top

    Image() = default;
    Image(int width, int height, Pixel fill = {})
        : width(width), height(height), pixels(size_t(width) * height, fill) {}
    // Painted by a function of the point in pixels, (0, 0) being the top left corner; edges come out smooth.
    Image(int width, int height, const std::function<Color(float x, float y)>& paint);
    bool empty() const { return pixels.empty(); }
    Pixel& at(int x, int y) { return pixels[size_t(y) * width + x]; }
    Pixel at(int x, int y) const { return pixels[size_t(y) * width + x]; }
};

Image ReadImage(std::string_view bytes);              // PNG or JPEG; empty when it is neither
std::pair<int, int> ReadSize(std::string_view bytes); // of the same, from its head alone; else 0 by 0
std::string WritePng(const Image&);
std::string WriteJpeg(const Image&); // far smaller and quicker for scenes; nothing shows through

}
