/*
 * Takes portraits of figures and pictures of things in one square window, whose size is that of
 * the results. Take builds a world for one figure, aims a camera at its head and returns what the
 * renderer drew. TakeThing skips the world: it draws a bare mesh on two grounds and works out the
 * transparency from the difference. Both share the studio's renderer, so each picture is read
 * right after its own frame is drawn.
 */
#include "portraits.h"
#include "engine/animation.h"
#include "engine/shapes.h"
#include "engine/stage.h"
#include "engine/template.h"
#include "engine/window.h"
#include <glm/geometric.hpp>

using namespace engine;

struct Photographer::Studio {
    Window window;
    std::unique_ptr<Renderer> renderer = MakeRenderer(window);
    ComponentRegistry registry;
    explicit Studio(int size) : window("make_content", {size, size}, true) { AddSceneComponents(registry); }
};

Photographer::Photographer(int size) : m_studio(std::make_unique<Studio>(size)) {}
Photographer::~Photographer() = default;

// What the picture is about: the head, or else the body, and how large it is.
static std::pair<vec3, float> Face(GameObject& figure) {
    auto* renderer = figure.GetInChildren<MeshRenderer>().front();
    const MeshRenderer::Part* face = nullptr;
    for (auto& part : renderer->parts)
        if (part.at.ends_with("Head") || (!face && part.at.ends_with("Body"))) face = &part;
    if (!face) throw std::runtime_error("it has neither head nor body");
    const mat4& place = renderer->GetTransform().Find(face->at)->Matrix();
    vec3 low(1e9f), high(-1e9f);
    for (auto& v : face->mesh->vertices) {
        vec3 at(place * vec4(v.at, 1));
        low = glm::min(low, at), high = glm::max(high, at);
    }
    vec3 size = high - low;
    return {(low + high) / 2.f, std::max(size.x, size.y)};
}

Image Photographer::Take(const std::string& name, const Json& figure, const std::map<std::string, Json>& motions,
                         const Json& materials) {
    // A name that isn't among the motions is taken for a material, and materials.at throws if it
    // isn't there either.
    AssetFinder assets = [&](const std::string& asset) -> std::shared_ptr<Asset> {
        if (auto found = motions.find(asset); found != motions.end()) return std::make_shared<MotionSet>(found->second);
        auto material = std::make_shared<Material>();
        if (materials.at(asset).value("blend", "solid") != "solid") material->color.a = 0; // only the figure itself
        return material;
    };
    World world;
    world.screen = vec2(m_studio->window.Size());
    auto made = MakeTemplate(name, figure, m_studio->registry, assets);
    GameObject& model = world.Instantiate(*made);
    model.transform.Find("Trn_InGame_Pointer")->GetGameObject().SetActive(false);
    // A step of no length comes before Face, so that the figure is measured as it will be drawn.
    StepAnimation(world, 0);
    auto [middle, size] = Face(model);

    auto& camera = world.Create("camera").Add<Camera>();
    camera.fieldOfView = 20;
    vec3 aim = middle - vec3(0, size * 0.12f, 0);
    // A head 0.5 large is seen from 2 away, aimed 0.06 below its middle, which leaves room for the
    // shoulders.
    camera.GetTransform().SetPosition(aim + Euler({12, 152, 0}) * vec3(0, 0, -size * 4));
    camera.GetTransform().LookAt(aim);
    auto& sun = world.Create("sun").Add<Sunlight>();
    sun.GetTransform().SetRotation(Euler({40, 195, 0}));
    sun.color = Color(1, 0.88f, 0.7f, 1), sun.ambient = Color(0.5f, 0.48f, 0.6f, 1);
    Frame frame;
    frame.sky = {{0.2f, 0.17f, 0.34f, 1}, {0.78f, 0.5f, 0.4f, 1}, {0.3f, 0.24f, 0.38f, 1}};
    Stage::Of(world).Draw(frame);
    m_studio->renderer->Draw(frame);
    return m_studio->renderer->Picture();
}

Image Photographer::TakeThing(const Json& shapes, float share) {
    MeshPtr mesh = MakeMesh(shapes);
    const mat4 turn = glm::mat4_cast(Euler({-14, 16, 0}));
    vec3 low(1e9f), high(-1e9f);
    for (auto& v : mesh->vertices) {
        vec3 at(turn * vec4(v.at, 1));
        low = glm::min(low, at), high = glm::max(high, at);
    }
    const vec3 size = high - low, middle = (low + high) / 2.f;
    const Material plain;
    Frame frame;
    frame.light = {{0.35f, -0.6f, 0.7f}, {1, 0.93f, 0.8f, 1}, {0.5f, 0.48f, 0.56f, 1}};
    frame.models.push_back({mesh.get(), &plain, turn});
    View& view = frame.views.emplace_back();
    view.look[3] = vec4(-middle, 1);
    // The longer side fills the share, which relies on the square window. A thing of 2 by 1 at
    // 0.86 gets the scale 0.86, so it covers 1.72 of the view's 2 units across and 0.86 down.
    const float scale = 2 * share / std::max(size.x, size.y);
    view.projection = mat4(scale, 0, 0, 0, 0, scale, 0, 0, 0, 0, 1 / size.z, 0, 0, 0, 0, 1);
    view.clear = Clear::Color;
    // Once on black and once on white: what differs shows through.
    Image onBlack, onWhite;
    for (Image* image : {&onBlack, &onWhite}) {
        view.background = image == &onBlack ? Color(0, 0, 0, 1) : Color(1);
        m_studio->renderer->Draw(frame);
        *image = m_studio->renderer->Picture();
    }
    for (size_t i = 0; i < onBlack.pixels.size(); ++i) {
        Pixel& p = onBlack.pixels[i];
        // On black a pixel shows its colour times alpha, on white also what is left of the white.
        // Green 100 and 155 differ by 55, so alpha is 200. Green can speak for the three channels,
        // since the white adds the same to each.
        int alpha = 255 - (onWhite.pixels[i].g - p.g);
        // Undoes the darkening by black: 100 * 255 / 200 = 127. Clear pixels would divide by zero,
        // and rounding could pass 255.
        auto full = [&](int part) { return uint8_t(alpha ? std::min(part * 255 / alpha, 255) : 0); };
        p = {full(p.r), full(p.g), full(p.b), uint8_t(alpha)};
    }
    return onBlack;
}
