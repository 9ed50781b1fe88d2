#include "draw.h"

namespace engine {

Texture::Texture(Image i)
    : image(std::move(i)), width(image.width), height(image.height), changedTop(0), changedBottom(height) {}

void Canvas::Add(const TexturePtr& texture, const Quad& quad) {
    quads.push_back(quad);
    if (runs.empty() || runs.back().texture != texture) runs.push_back({texture, 0});
    runs.back().end = quads.size();
}

void Canvas::Add(const TexturePtr& texture, const Rect& at, const Rect& uv, const Color& top, const Color& bottom) {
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
