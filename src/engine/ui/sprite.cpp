/*
 * Turns pictures into quads on a widget's canvas. Paint() asks the virtual Source() for a texture,
 * its pixels, borders and padding, works out the inner area and the filled part of it, and hands
 * pieces to a Brush, which mirrors, cuts and shades them. Widgets count upwards from the bottom,
 * pixels downwards from the top, so y is turned round between them. The frame animation only swaps
 * the sprite of a UI2DSprite; particles bypass the Brush.
 */
#include "sprite.h"
#include "engine/drawing/particles.h"

namespace engine {

// Puts parts of a picture onto a widget: mirrored as it is flipped, left away where it is not filled, shaded.
struct UIBasicSprite::Brush {
    Canvas& canvas;
    const TexturePtr& texture;
    // What the padding leaves: the frame for flips and the gradient, so that a picture in pieces
    // is mirrored and shaded as one.
    Rect area;
    Color top, bottom;
    bool flipX, flipY;
    Rect filled;

    Color Shade(float y) const { return bottom + (top - bottom) * ((y - area.y) / std::max(area.height, 1e-6f)); }

    void Add(Rect at, Rect pixels) const { // pixels: from the texture's top left corner
        if (flipX) {
            // In an area from 0 to 100, a piece from 0 to 20 goes to 80 to 100. The negative width
            // then reads its pixels from right to left.
            at.x = 2 * area.x + area.width - at.x - at.width;
            pixels.x += pixels.width;
            pixels.width *= -1;
        }
        if (flipY) {
            at.y = 2 * area.y + area.height - at.y - at.height;
            pixels.y += pixels.height;
            pixels.height *= -1;
        }
        float left = std::max(at.x, filled.x), right = std::min(at.x + at.width, filled.x + filled.width);
        float low = std::max(at.y, filled.y), high = std::min(at.y + at.height, filled.y + filled.height);
        if (left >= right || low >= high) return;
        float u = pixels.width / at.width, v = pixels.height / at.height;
        // Rows are counted from the piece's upper edge: 50 rows on a height of 100, filled up to
        // 40, skip (100 - 40) * 0.5 = 30 and show the lower 20.
        Rect uv{pixels.x + (left - at.x) * u, pixels.y + (at.y + at.height - high) * v, (right - left) * u,
                (high - low) * v};
        vec2 size(texture->width, texture->height);
        canvas.Add(texture, {left, low, right - left, high - low},
                   {uv.x / size.x, uv.y / size.y, uv.width / size.x, uv.height / size.y}, Shade(high), Shade(low));
    }

    void Tile(const Rect& at, const Rect& pixels) const {
        // The loops advance by these sizes; with zero they would not end.
        if (pixels.width < 1 || pixels.height < 1) return;
        for (float y = 0; y < at.height; y += pixels.height)
            for (float x = 0; x < at.width; x += pixels.width) {
                float width = std::min(pixels.width, at.width - x), height = std::min(pixels.height, at.height - y);
                // Tiles start at the lower left, one unit to a pixel: 250 units hold 100, 100 and
                // 50. One cut in height keeps its lower rows, to join the tile beneath.
                Add({at.x + x, at.y + y, width, height}, {pixels.x, pixels.y + pixels.height - height, width, height});
            }
    }

    // A sector of the picture, clockwise from the top. Angles in eighths of a turn: at odd ones lie the corners.
    void Sector(const Rect& pixels, FillDirection around, float amount, bool invert) const {
        bool full = around == FillDirection::Radial360, half = around == FillDirection::Radial180;
        // The pivot as a fraction of the area: the centre for a full turn, the middle of the lower
        // edge for a half, the lower left corner for a quarter.
        vec2 middle(full || half ? 0.5f : 0, full ? 0.5f : 0), reach(1.f - middle);
        float from = half ? -2.f : 0, span = full ? 8 : half ? 4 : 2, to = from + span * amount;
        // The same span at the far end: a quarter turn filled by 0.25 covers 0 to 0.5, inverted
        // 1.5 to 2.
        if (invert) {
            from += span * (1 - amount);
            to += span * (1 - amount);
        }
        auto corner = [&](vec2 p) {
            vec2 at(area.x + area.width * p.x, area.y + area.height * p.y);
            vec2 shown(flipX ? 1 - p.x : p.x, flipY ? 1 - p.y : p.y);
            vec2 pixel(pixels.x + pixels.width * shown.x, pixels.y + pixels.height * (1 - shown.y));
            return Quad::Corner{at, pixel / vec2(texture->width, texture->height), Shade(at.y)};
        };
        auto edge = [&](float eighths) {
            // Divided by its longer part, the direction ends on a square instead of a circle:
            // angle 1 gives (1, 1), the upper right corner.
            vec2 way(std::sin(eighths * glm::quarter_pi<float>()), std::cos(eighths * glm::quarter_pi<float>()));
            return corner(middle + reach * way / std::max(std::abs(way.x), std::abs(way.y)));
        };
        for (float next; from < to; from = next) {
            // Stops at each odd angle, since a triangle across a corner would cut it off: 0 to 4
            // becomes 0 to 1, 1 to 3 and 3 to 4. The repeated last point makes the quad a
            // triangle.
            next = std::min(std::floor((from + 1) / 2) * 2 + 1, to);
            canvas.Add(texture, Quad{{corner(middle), edge(from), edge(next), edge(next)}});
        }
    }
};

void UIBasicSprite::Paint(Canvas& canvas) {
    auto picture = Source();
    if (!picture.texture || picture.pixels.width <= 0 || picture.pixels.height <= 0 || width <= 0 || height <= 0)
        return;
    Rect area = Area();
    Color tint = color;
    Color top = tint * (applyGradient ? *gradientTop : Color(1.f)), bottom = top;
    if (applyGradient) bottom = tint * *gradientBottom;

    // The picture's own `sliced` outranks the widget's type; without it, simple and filled ones
    // are stretched.
    bool stretched = !picture.sliced.value_or(type != SpriteType::Simple && type != SpriteType::Filled);
    const auto &pad = picture.padding, &edge = picture.border;
    const auto& from = picture.pixels;
    // Stretched padding grows with the picture: 80 pixels and 10 of padding on both sides in 200
    // units give a factor of 2, so the inner area starts at 20 and is 160 wide.
    float x = stretched ? area.width / (from.width + pad.left + pad.right) : 1;
    float y = stretched ? area.height / (from.height + pad.bottom + pad.top) : 1;
    Rect inner{area.x + pad.left * x, area.y + pad.bottom * y, area.width - (pad.left + pad.right) * x,
               area.height - (pad.bottom + pad.top) * y};

    float amount = std::clamp(float(fillAmount), 0.f, 1.f);
    Rect filled = inner;
    bool radial = fillDirection >= FillDirection::Radial90;
    if (fillDirection == FillDirection::Vertical) {
        filled.height *= amount;
        if (invert) filled.y += inner.height - filled.height;
    } else if (!radial) {
        filled.width *= amount;
        if (invert) filled.x += inner.width - filled.width;
    }
    Brush brush{canvas,
                picture.texture,
                inner,
                top,
                bottom,
                flip == Flip::Horizontally || flip == Flip::Both,
                flip == Flip::Vertically || flip == Flip::Both,
                filled};

    // Has to precede the stretched case, which would show a radially filled sprite whole.
    if (type == SpriteType::Filled && radial) return brush.Sector(from, fillDirection, amount, invert);
    if (stretched) return brush.Add(inner, from);
    if (type == SpriteType::Tiled) return brush.Tile(inner, from);

    // Three columns of three rows. Where borders need more room than there is, they share it.
    float sideways = std::min(1.f, inner.width / std::max(edge.left + edge.right, 1e-6f));
    // Borders of 30 and 30 in 40 units shrink to 20 each, and the empty middle is skipped below.
    // Their pixels are not reduced, so they are squeezed, not cut.
    float upwards = std::min(1.f, inner.height / std::max(edge.bottom + edge.top, 1e-6f));
    float xs[] = {0, edge.left * sideways, inner.width - edge.right * sideways, inner.width};
    float ys[] = {0, edge.bottom * upwards, inner.height - edge.top * upwards, inner.height};
    float us[] = {0, edge.left, from.width - edge.right, from.width};
    float vs[] = {from.height, from.height - edge.bottom, edge.top, 0};
    PartType parts[3][3];
    for (auto& row : parts) std::ranges::fill(row, PartType::Sliced);
    if (type == SpriteType::Advanced) {
        PartType rows[] = {bottomType, centerType, topType}, columns[] = {leftType, centerType, rightType};
        for (int row = 0; row < 3; ++row)
            for (int column = 0; column < 3; ++column) {
                // A corner belongs to two sides: it vanishes if either is invisible, and is never
                // tiled. Other pieces follow their side or the centre.
                bool corner = row != 1 && column != 1;
                bool gone = rows[row] == PartType::Invisible || columns[column] == PartType::Invisible;
                parts[row][column] = !corner ? row == 1 ? columns[column] : rows[row]
                                     : gone ? PartType::Invisible
                                             : PartType::Sliced;
            }
    }
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            Rect at{inner.x + xs[column], inner.y + ys[row], xs[column + 1] - xs[column], ys[row + 1] - ys[row]};
            Rect pixels{from.x + us[column], from.y + vs[row + 1], us[column + 1] - us[column], vs[row] - vs[row + 1]};
            if (at.width <= 0 || at.height <= 0 || parts[row][column] == PartType::Invisible) continue;
            if (parts[row][column] == PartType::Tiled)
                brush.Tile(at, pixels);
            else
                brush.Add(at, pixels);
        }
}

const UISpriteData* UIAtlas::GetSprite(std::string_view name) const {
    auto found = std::ranges::find(spriteList, name, &UISpriteData::name);
    return found == spriteList.end() ? nullptr : &*found;
}

UIBasicSprite::Picture UISprite::Source() const {
    UIAtlas* from = *atlas;
    auto* s = from && from->spriteMaterial ? from->GetSprite(*spriteName) : nullptr;
    if (!s) return {};
    auto sides = [](int left, int bottom, int right, int top) {
        return Sides{float(left), float(bottom), float(right), float(top)};
    };
    return {from->spriteMaterial->texture,
            {float(s->x), float(s->y), float(s->width), float(s->height)},
            sides(s->borderLeft, s->borderBottom, s->borderRight, s->borderTop),
            sides(s->paddingLeft, s->paddingBottom, s->paddingRight, s->paddingTop)};
}
UIBasicSprite::Picture UITexture::Source() const {
    const TexturePtr& t = mainTexture;
    if (!t) return {};
    const vec2 size(t->width, t->height), room(*width, *height);
    Picture picture{t, {0, 0, size.x, size.y}, border, {}};
    // The widget's own settings come first, then the texture's border, and its fit only without
    // one.
    if (*border != Sides{} || type == SpriteType::Tiled) return picture;
    if (const float edge = t->border; edge > 0) {
        picture.border = {edge, edge, edge, edge};
        picture.sliced = true;
    } else if (t->fit != Texture::Stretch && room.x > 0 && room.y > 0) {
        // For 100 by 50 pixels in 200 by 200 units the scales are 2 and 4. Whole takes 2 and pads
        // 25 pixels above and below; Cover takes 4 and shows the middle 50 columns.
        const vec2 scales = room / size;
        const float scale = t->fit == Texture::Whole ? std::min(scales.x, scales.y) : std::max(scales.x, scales.y);
        const vec2 spare = (room / scale - size) / 2.f; // pixels on each side; below zero: too many
        if (t->fit == Texture::Cover)
            picture.pixels = {-spare.x, -spare.y, room.x / scale, room.y / scale};
        else
            picture.padding = {spare.x, spare.y, spare.x, spare.y};
        picture.sliced = false;
    }
    return picture;
}
UIBasicSprite::Picture UI2DSprite::Source() const {
    const SpritePtr& s = sprite2D;
    if (!s) return {};
    return {s->texture, s->rect, border, {}};
}

// ---- frame animation

void UI2DSpriteAnimation::Start() { Show(); }
void UI2DSpriteAnimation::Play() {
    // Update() leaves a finished animation on the last frame of its direction, which is how its
    // end is recognised here.
    if (!frames.empty() && !loop && frameIndex == (framesPerSecond < 0 ? 0 : int(frames.size()) - 1))
        ResetToBeginning();
    enabled = true;
    Show();
}
void UI2DSpriteAnimation::ResetToBeginning() {
    frameIndex = framesPerSecond < 0 ? std::max(int(frames.size()) - 1, 0) : 0;
    m_fTime = 0;
    Show();
}
void UI2DSpriteAnimation::Update() {
    if (frames.empty() || framesPerSecond == 0) return;
    // Counts frames, not seconds: 0.12 seconds at 20 a second make 2.4, so 2 pass and 0.4 stays
    // for later.
    m_fTime += (ignoreTimeScale ? GetWorld().realDelta : GetWorld().delta) * std::abs(framesPerSecond);
    int passed = int(std::min(m_fTime, 1e6)), count = int(frames.size());
    if (!passed) return;
    m_fTime -= passed;
    int next = frameIndex + (framesPerSecond < 0 ? -passed : passed);
    if (!loop && (next < 0 || next >= count)) enabled = false;
    // % keeps the sign, hence the second one: -1 of 5 frames becomes 4.
    frameIndex = loop ? (next % count + count) % count : std::clamp(next, 0, count - 1);
    Show();
}
void UI2DSpriteAnimation::Show() {
    auto* sprite = GetGameObject().Get<UI2DSprite>();
    if (sprite && frameIndex >= 0 && frameIndex < std::ssize(frames)) sprite->sprite2D = frames[frameIndex];
}

// ---- particles

void UIParticles::LateUpdate() {
    auto* system = GetGameObject().Get<ParticleSystem>();
    // Goes on after the system has stopped while quads remain, or the last particles would stay
    // visible.
    if (system && (system->IsPlaying() || !Shown().quads.empty())) Changed();
}
void UIParticles::Paint(Canvas& canvas) {
    auto* system = GetGameObject().Get<ParticleSystem>();
    if (!system) return;
    const float unit = GetTransform().Scale().y;
    system->Each([&](vec3 world, float size, const Color& shown) {
        // From the particle's centre to the quad's lower left corner: size 2 at a scale of 0.5 is
        // 4 local units, so 2 to the left and down.
        const vec2 corner = vec2(GetTransform().ToLocal(world)) - size / unit / 2;
        canvas.Add(picture, {corner.x, corner.y, size / unit, size / unit}, {0, 0, 1, 1}, shown);
    });
}
}
