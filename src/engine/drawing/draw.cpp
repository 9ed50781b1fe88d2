/*
 * Reads pictures, collects quads for widgets and looks up material values. A small picture is
 * decoded at once; for a large one only the size is known until IsUnpacked fetches the finished
 * image.
 */
#include "draw.h"
#include "engine/platform/beside.h"
#include "engine/platform/log.h"

namespace engine {

// The argument is already moved from, so the sizes come from the member. All rows count as
// changed.
Texture::Texture(Image i)
    : image(std::move(i)), width(image.width), height(image.height), changedTop(0), changedBottom(height) {}

struct Texture::Unpacking {
    std::future<Image> image;
};

TexturePtr Texture::Read(std::string bytes) {
    constexpr int64_t kLarge = 100 * 100; // pixels; less is quicker done than handed over
    const auto [width, height] = ReadSize(bytes);
    // 99 by 100 pixels are decoded here, 100 by 100 elsewhere. The wide type keeps the product
    // from overflowing.
    if (int64_t(width) * height < kLarge) {
        Image image = ReadImage(bytes);
        return image.empty() ? nullptr : std::make_shared<Texture>(std::move(image));
    }
    auto texture = std::make_shared<Texture>(Image());
    texture->width = width;
    texture->height = height;
    texture->m_unpacking = std::make_shared<Unpacking>();
    texture->m_unpacking->image = Beside([bytes = std::move(bytes)] { return ReadImage(bytes); });
    return texture;
}

bool Texture::IsUnpacked(bool wait) const {
    if (!m_unpacking) return true;
    if (!wait && m_unpacking->image.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
    // Clearing m_unpacking makes later calls return at once. With wait set, get() blocks.
    image = std::exchange(m_unpacking, nullptr)->image.get();
    if (image.width != width || image.height != height) {
        Log::Warning("Picture " + name + " is damaged");
        // Keeps the image as large as width and height have promised since Read.
        image = Image(width, height);
    }
    return true;
}

void Canvas::Add(const TexturePtr& texture, const Quad& quad) {
    quads.push_back(quad);
    // Only neighbours are joined: textures A, A, B, A give runs that end at 2, 3 and 4.
    if (runs.empty() || runs.back().texture != texture) runs.push_back({texture, 0});
    runs.back().end = quads.size();
}

void Canvas::Add(const TexturePtr& texture, const Rect& at, const Rect& uv, const Color& top, const Color& bottom) {
    // Places count upwards but texture rows downwards, so the lower corners get the larger v.
    float right = at.x + at.width, up = at.y + at.height, u = uv.x + uv.width, v = uv.y + uv.height;
    Add(texture, Quad{{{{at.x, at.y}, {uv.x, v}, bottom},
                       {{at.x, up}, {uv.x, uv.y}, top},
                       {{right, up}, {u, uv.y}, top},
                       {{right, at.y}, {u, v}, bottom}}});
}

float Material::Get(std::string_view value, float otherwise) const {
    auto found = values.find(value);
    return found == values.end() ? otherwise : found->second;
}

}
