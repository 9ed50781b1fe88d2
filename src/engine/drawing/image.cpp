/*
 * Turns colour text, painter functions and encoded PNG or JPEG bytes into pixels, and pixels back
 * into encoded bytes. Reading and writing both go through SDL surfaces of four bytes a pixel in
 * the order of Pixel, so rows can be copied or lent without conversion. Failed image reading and
 * writing give an empty result, while a bad colour text throws.
 */
#include "image.h"
#include <SDL2/SDL_image.h>
#include <charconv>

namespace engine {

// Clamped first, since a float beyond the range of the byte has no defined conversion; the half
// rounds to the nearest: 0.5 gives 127.5 + 0.5 = 128.
static uint8_t Byte(float part) { return uint8_t(std::clamp(part, 0.f, 1.f) * 255 + 0.5f); }
Pixel::Pixel(const Color& c) : r(Byte(c.r)), g(Byte(c.g)), b(Byte(c.b)), a(Byte(c.a)) {}

std::optional<Pixel> ReadHex(std::string_view digits) {
    uint32_t value = 0;
    auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value, 16);
    // Parsing stops at the first character that is no hex digit, so "ff80zz" ends early and is
    // refused.
    if (error != std::errc() || end != digits.data() + digits.size()) return {};
    if (digits.size() == 6) return Pixel(uint8_t(value >> 16), uint8_t(value >> 8), uint8_t(value));
    if (digits.size() != 8) return {};
    return Pixel(uint8_t(value >> 24), uint8_t(value >> 16), uint8_t(value >> 8), uint8_t(value));
}
Color ReadColor(std::string_view text) {
    auto pixel = text.starts_with('#') ? ReadHex(text.substr(1)) : std::nullopt;
    if (!pixel) throw std::runtime_error("no colour: " + std::string(text));
    return Color(*pixel);
}

Image::Image(int width, int height, const std::function<Color(float x, float y)>& paint) : Image(width, height) {
    constexpr int kSamples = 4; // in each direction, in each pixel
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            Color sum(0);
            for (int i = 0; i < kSamples * kSamples; ++i) {
                // Samples lie in the middles of a 4 by 4 grid: i = 5 is column 1, row 1, thus
                // 0.375 into the pixel both ways.
                Color c = paint(x + (i % kSamples + 0.5f) / kSamples, y + (i / kSamples + 0.5f) / kSamples);
                sum += Color(c.r * c.a, c.g * c.a, c.b * c.a, c.a); // what is not seen gives no colour
            }
            // Dividing by the summed alpha undoes the weighting: 8 opaque red samples of 16 give
            // pure red with alpha 0.5. With no alpha at all the pixel stays as it was filled.
            if (sum.a > 0) at(x, y) = Color(sum.r / sum.a, sum.g / sum.a, sum.b / sum.a, sum.a / (kSamples * kSamples));
        }
    }
}

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

Image ReadImage(std::string_view bytes) {
    [[maybe_unused]] static const int s_nFormats =
        IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG); // once, whichever thread is first
    // The 1 hands the stream to the loader, which closes it.
    Surface read(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1), SDL_FreeSurface);
    if (!read) return {};
    Surface rgba(SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
    if (!rgba) return {};
    Image image(rgba->w, rgba->h);
    for (int y = 0; y < image.height; ++y) {
        // Row by row, because the surface may pad its rows: pitch can exceed the width in bytes.
        std::memcpy(&image.at(0, y), static_cast<char*>(rgba->pixels) + y * rgba->pitch, image.width * sizeof(Pixel));
    }
    return image;
}

std::pair<int, int> ReadSize(std::string_view bytes) {
    // Big-endian; 0 past the end, which also ends the walk below on cut-off data.
    auto word = [&](size_t at) { return at + 2 > bytes.size() ? 0 : uint8_t(bytes[at]) << 8 | uint8_t(bytes[at + 1]); };
    if (bytes.starts_with("\x89PNG")) return {word(18), word(22)};
    if (word(0) != 0xFFD8) return {};
    // A segment's length counts its own two bytes but not the marker, hence 2 more. The frame
    // stores height before width.
    for (size_t at = 2; word(at) > 0xFF00; at += 2 + word(at + 2)) // from segment to segment, to that of the frame
        if (word(at) <= 0xFFC2 && word(at) >= 0xFFC0) return {word(at + 7), word(at + 5)};
    return {};
}

static std::string Write(const Image& image, int (*save)(SDL_Surface*, SDL_RWops*)) {
    if (image.empty()) return {};
    // The surface borrows the image's pixels; freeing it leaves them alone.
    Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<Pixel*>(image.pixels.data()), image.width,
                                                       image.height, 32, image.width * int(sizeof(Pixel)),
                                                       SDL_PIXELFORMAT_RGBA32),
                    SDL_FreeSurface);
    std::string bytes(image.pixels.size() * sizeof(Pixel) * 9 / 8 + 65536, '\0'); // noise grows a little when packed
    SDL_RWops* out = SDL_RWFromMem(bytes.data(), int(bytes.size()));
    bool written = surface && !save(surface.get(), out);
    // The position is the packed length, so it is read before the stream closes.
    bytes.resize(written ? size_t(SDL_RWtell(out)) : 0);
    SDL_RWclose(out);
    return bytes;
}
std::string WritePng(const Image& image) {
    return Write(image, [](SDL_Surface* surface, SDL_RWops* out) { return IMG_SavePNG_RW(surface, out, 0); });
}
std::string WriteJpeg(const Image& image) {
    return Write(image, [](SDL_Surface* surface, SDL_RWops* out) { return IMG_SaveJPG_RW(surface, out, 0, 92); });
}

}
