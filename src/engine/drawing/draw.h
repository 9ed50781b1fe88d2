// What is to be seen in a frame, as plain data, and who draws it. Scenes and widgets fill a Frame; a Renderer shows it.
// Without a screen the plain Renderer takes frames and draws nothing.
#pragma once
#include "core/enumeration.h"
#include "engine/assets/asset.h"
#include "engine/scene/maths.h"
#include "image.h"
#include <map>

namespace engine {

// A picture on the graphics card, or what a view draws into. In texture coordinates (0, 0) is the top left corner.
struct Texture : Asset {
    mutable Image image; // empty for a target, and until IsUnpacked
    int width = 0, height = 0;
    bool target = false; // a view draws into it
    bool repeat = false; // goes on beyond its edges
    bool exact = false;  // shown at its own size only: needs no smaller copies
    // On a widget of another shape it is stretched, seen whole in the middle, or covers it and loses what is too much.
    enum Fit { Stretch, Whole, Cover } fit = Stretch;
    int border = 0; // pixels along its edges that keep their size when it is stretched
    explicit Texture(Image);
    // From the bytes of a PNG or a JPEG; null when they are neither. A large one is unpacked beside the game's frames.
    static std::shared_ptr<Texture> Read(std::string bytes);
    bool IsUnpacked(bool wait) const;
    Texture(int width, int height) : width(width), height(height), target(true) {}
    void Changed(int top, int bottom) { // these rows of the image are new
        changedTop = std::min(changedTop, top);
        changedBottom = std::max(changedBottom, bottom);
    }

    mutable int changedTop = 0, changedBottom = 0; // for the renderer
    mutable std::shared_ptr<void> uploaded;

    static long Count() { return s_all.use_count() - 1; } // that live

private:
    struct Unpacking;
    mutable std::shared_ptr<Unpacking> m_unpacking;
    static inline const auto s_all = std::make_shared<bool>();
    std::shared_ptr<bool> m_one = s_all;
};
using TexturePtr = std::shared_ptr<Texture>;

// -- flat: what widgets are made of

struct Quad {
    struct Corner {
        vec2 at, uv;
        Pixel color{255, 255, 255};
    } corners[4]; // in a row around the quad
};

struct Rect {
    float x = 0, y = 0, width = 0, height = 0; // x, y: the corner with the smallest coordinates
    bool Contains(vec2 p) const { return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height; }
    bool operator==(const Rect&) const = default;
};

// Quads in drawing order. The owner keeps it from frame to frame and changes it only when its content changes.
struct Canvas {
    std::vector<Quad> quads;
    struct Run {
        TexturePtr texture; // null: plain colour
        size_t end;         // the run's quads end before this one
    };
    std::vector<Run> runs;

    void Clear() {
        quads.clear();
        runs.clear();
    }
    void Add(const TexturePtr&, const Quad&);
    // An upright picture, y up; uv is the part of the texture that it shows, from that part's top left corner.
    void Add(const TexturePtr&, const Rect& place, const Rect& uv, const Color& top, const Color& bottom);
    void Add(const TexturePtr& texture, const Rect& place, const Rect& uv = {0, 0, 1, 1},
             const Color& color = Color(1)) {
        Add(texture, place, uv, color, color);
    }
};

struct Clip { // in the canvas's own coordinates
    Rect rect;
    vec2 softness{0, 0}; // width of the strip along the edges in which the content fades
};

struct Sheet { // a canvas placed in the world
    const Canvas* canvas;
    mat4 transform{1};
    Clip clip; // no clipping while its rect has no size
    float alpha = 1;
    int layer = 0;
};

// -- solid: what figures and maps are made of

struct Mesh : Asset {
    struct Vertex {
        vec3 at, normal;
        vec2 uv;
        Pixel color{255, 255, 255}; // on top of the material's. Its alpha: how much light it needs; 0 shines by itself
    };
    std::vector<Vertex> vertices;
    std::vector<uint32_t> triangles;        // three indices each
    mutable std::shared_ptr<void> uploaded; // for the renderer
};
using MeshPtr = std::shared_ptr<Mesh>;

struct Sky {
    Color top{0.35f, 0.55f, 0.85f, 1}, horizon{0.8f, 0.88f, 0.95f, 1}, bottom{0.4f, 0.4f, 0.42f, 1};
};
struct Material : Asset {
    TexturePtr texture; // null: plain colour
    Color color{1};
    float tiling = 1; // how often the texture fits onto the mesh; it must repeat
    bool lit = true;
    Sky sky;                                         // the colours of a material that is used as the sky
    enum Blend { Solid, Clear, Glow } blend = Solid; // Glow adds its light to what is behind it
    // Named values that scripts set. Those with an effect: _FlashAmount (0 to 1: white), _Dissolve_Slider (1 to 0:
    // gone), _Toggle_Hit (as _FlashAmount). All others are only kept.
    std::map<std::string, float, std::less<>> values;
    float Get(std::string_view value, float otherwise = 0) const;
};
using MaterialPtr = std::shared_ptr<Material>;

struct Model { // one rigid part in the world
    const Mesh* mesh;
    const Material* material;
    mat4 transform{1};
    Color color{1};
    int layer = 0;
    bool facing = false; // turned towards whoever looks: sparks, smoke
};

struct Fog {
    bool on = false;
    Color color{0.5f, 0.5f, 0.5f, 1};
    float start = 0, end = 300;
};
struct Light {
    vec3 direction{-0.4f, -0.8f, 0.45f}; // the way the sunlight travels
    Color color{1, 0.97f, 0.9f, 1}, ambient{0.45f, 0.47f, 0.55f, 1};
};

// -- all of it

ENUM(Clear, Sky, Color, Depth, Nothing);

struct View {                  // what one camera sees
    mat4 look{1};              // world to camera: x right, y up, z into the picture
    mat4 projection{1};        // camera to clip space, as glm's LH_NO functions make it
    Rect viewport{0, 0, 1, 1}; // part of the target, origin bottom left
    float depth = 0;           // lower ones first
    uint32_t layers = ~0u;     // bit n: shows layer n
    Clear clear = Clear::Sky;
    Color background{0, 0, 0, 1};
    TexturePtr target;  // null: the screen
    MaterialPtr effect; // the finished picture is shown as the texture of this material, unlit
};

struct Frame {
    std::vector<View> views;
    std::vector<Model> models;
    std::vector<Sheet> sheets; // in drawing order, over the models
    Sky sky;
    Fog fog;
    Light light;
};

class Renderer {
public:
    virtual ~Renderer() = default;
    virtual void Draw(const Frame&) {}     // everything that the frame points at must live until this returns
    virtual Image Picture() { return {}; } // what the screen shows, for tests and screenshots
    bool waits = true; // for pictures that are still being unpacked; else they are missing for a frame or two
    int drawCalls = 0; // of the last frame
};

class Window;
std::unique_ptr<Renderer> MakeRenderer(Window&); // OpenGL 3.3

}
