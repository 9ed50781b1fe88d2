/*
 * Photographs what a picture's text asks for. Photographer::Take builds a frame in one of two
 * ways: a thing becomes a mesh lit on its own, while a map, face or figure is put into a Set, a
 * world made for that picture and dropped after it. Either frame ends in Studio::Take, which draws
 * it and turns what stays free into transparency. The studio is kept between calls until the size
 * changes. Frames hold pointers into what they show, so the Set or the mesh must outlive the
 * drawing.
 */
#include "photographer.h"
#include "core/dice.h"
#include "engine/assets/assets.h"
#include "engine/drawing/particles.h"
#include "engine/drawing/shapes.h"
#include "engine/drawing/stage.h"
#include "engine/motion/animation.h"
#include "engine/platform/window.h"
#include "engine/scene/template.h"
#include <glm/geometric.hpp>
#include <sstream>

using namespace engine;

namespace {

const Color kSun(1, 0.9f, 0.74f, 1), kShade(0.56f, 0.52f, 0.63f, 1); // the light of the studio

// It starts inside out, so the first vertex sets both corners; with no vertex it stays that way
// and Size is negative.
struct Bounds {
    vec3 low{1e9f}, high{-1e9f};
    void Add(const Mesh& mesh, const mat4& place) {
        for (auto& vertex : mesh.vertices) {
            vec3 at(place * vec4(vertex.at, 1));
            low = glm::min(low, at);
            high = glm::max(high, at);
        }
    }
    vec3 Middle() const { return (low + high) / 2.f; }
    vec3 Size() const { return high - low; }
};

// The head, or else the body.
Bounds Face(GameObject& figure) {
    auto* renderer = figure.GetInChildren<MeshRenderer>().front();
    const MeshRenderer::Part* face = nullptr;
    // A head replaces whatever was found before it, while a body counts only as long as nothing
    // was, so it doesn't matter which of the two comes first.
    for (auto& part : renderer->parts)
        if (part.at.ends_with("Head") || (!face && part.at.ends_with("Body"))) face = &part;
    if (!face) throw std::runtime_error("it has neither head nor body");
    Bounds bounds;
    bounds.Add(*face->mesh, renderer->GetTransform().Find(face->at)->Matrix());
    return bounds;
}

// A view without perspective in which the models fill a share of the picture.
void FitView(Frame& frame, const vec3& degrees, vec2 picture, float share) {
    // The opposite of the camera's turn brings the models into its axes, and the box is measured
    // there, so it fits what is seen from that side.
    const mat4 turn = glm::mat4_cast(glm::inverse(Euler(degrees)));
    Bounds bounds;
    for (auto& model : frame.models) bounds.Add(*model.mesh, turn * model.transform);
    const vec3 size = bounds.Size();
    // One scale in pixels serves both directions, so nothing is stretched. A model of 2 by 2 in a
    // picture of 200 by 100 at share 0.86 gets min(100, 50) = 50, then 0.43 and 0.86: of the 2
    // units that the view spans it covers 0.86 across and 1.72 down, 86 pixels each way.
    const vec2 scale = 2 * share * std::min(picture.x / size.x, picture.y / size.y) / picture;
    View& view = frame.views.emplace_back();
    view.look = turn;
    view.look[3] = vec4(-bounds.Middle(), 1);
    view.projection = mat4(scale.x, 0, 0, 0, 0, scale.y, 0, 0, 0, 0, 1 / size.z, 0, 0, 0, 0, 1);
}

}

// Draws twice as large as asked: not every driver smooths edges.
struct Photographer::Studio {
    // Declared before the renderer, which is made from it and must go before it.
    Window window;
    std::unique_ptr<Renderer> renderer = MakeRenderer(window);
    explicit Studio(glm::ivec2 size) : window("make_content", size * 2, true) {}

    // What the frame leaves free comes out clear. No thing has the colour that it is told by, and where a driver blends
    // that into edges it is as dark as their outline.
    Image Take(Frame frame) {
        constexpr Pixel kNothing(21, 0, 37);
        frame.views.front().clear = Clear::Color;
        frame.views.front().background = Color(kNothing);
        renderer->Draw(frame);
        const Image large = renderer->Picture();
        Image image(large.width / 2, large.height / 2);
        for (int y = 0; y < image.height; ++y)
            for (int x = 0; x < image.width; ++x) {
                glm::ivec4 sum(0);
                for (int i = 0; i < 4; ++i)
                    if (Pixel p = large.at(2 * x + i % 2, 2 * y + i / 2); p != kNothing)
                        sum += glm::ivec4(p.r, p.g, p.b, 1);
                // Dividing by the number of samples drawn, and not by four, keeps the ground's
                // colour out of the edges. With three of them, alpha is 3 * 255 / 4 = 191.
                if (sum.a > 0) image.at(x, y) = Pixel(sum.r / sum.a, sum.g / sum.a, sum.b / sum.a, sum.a * 255 / 4);
            }
        return image;
    }
};

// A world for one picture.
struct Photographer::Set {
    std::vector<std::shared_ptr<Bundle>> bundles;
    ComponentRegistry registry;
    // Held by pointer, so a template stays where it is when the list grows; declared before the
    // world, so it outlives the objects made from it.
    std::vector<std::unique_ptr<Template>> templates;
    World world;
    Canvas backdrop;

    Set(const std::filesystem::path& folder, vec2 size) {
        for (const char* name : {"figures.gab", "maps.gab", "materials.gab"})
            if (auto bundle = Bundle::Open(folder / name)) bundles.push_back(bundle);
        AddSceneComponents(registry);
        world.screen = size;
        Dice::SeedAll(1); // sparks fly the same way in every build
    }

    std::shared_ptr<Asset> Load(const std::string& name) {
        for (auto& bundle : bundles)
            if (bundle->Holds(name)) return bundle->Load(name);
        throw std::runtime_error("nothing is called " + name);
    }

    GameObject& Put(const std::string& line) {
        std::istringstream words(line);
        std::string name, pose;
        vec3 at(0);
        float turn = 0, seconds = 0;
        words >> name;
        for (std::string word; words >> word;) {
            if (word == "at")
                words >> at.x >> at.z;
            else if (word == "turn")
                words >> turn;
            else if (word == "pose")
                words >> pose >> seconds;
            else
                throw std::runtime_error("can't read: " + line);
        }
        templates.push_back(MakeTemplate(name, *dynamic_cast<ObjectTemplate&>(*Load(name)).json, registry,
                                         [this](const std::string& asset) { return Load(asset); }));
        GameObject& object = world.Instantiate(*templates.back());
        object.transform.SetPosition(at);
        object.transform.SetRotation(Euler({0, turn, 0}));
        if (auto* marker = object.transform.Find("Trn_InGame_Pointer")) marker->GetGameObject().SetActive(false);
        for (auto* system : object.GetInChildren<ParticleSystem>()) system->Play();
        for (auto* animator : object.GetInChildren<Animator>()) {
            if (!pose.empty()) animator->Play(pose);
            // Without seconds the loop below doesn't run, and this is the one step that the
            // animator gets.
            animator->Step(0);
            // Rounds up to whole steps: 0.12 seconds take three, 0.15 in all.
            for (float time = 0; time < seconds; time += 0.05f) animator->Step(0.05f);
        }
        for (auto* bone : object.GetInChildren<Transform>()) // what it holds leans out of its face
            if (pose.empty() && bone->GetGameObject().name == "HandR") bone->SetLocalRotation(Euler({8, 0, -32}));
        return object;
    }

    void LookAt(vec3 point, vec2 degrees, float distance, float fieldOfView) {
        auto& camera = world.Create("camera").Add<Camera>();
        camera.fieldOfView = fieldOfView;
        camera.GetTransform().SetPosition(point + Euler({degrees, 0}) * vec3(0, 0, -distance));
        camera.GetTransform().LookAt(point);
    }

    Frame Draw() {
        Frame frame;
        Stage::Of(world).Draw(frame);
        return frame;
    }

    Frame DrawAlone() { // without shadow and glow, in the light of a studio
        Frame frame = Draw();
        std::erase_if(frame.models, [](const Model& model) { return model.material->blend != Material::Solid; });
        frame.light = {Euler({35, 195, 0}) * vec3(0, 0, 1), kSun, kShade};
        return frame;
    }

    Frame DrawScene(const Json& picture, const Image& sky) {
        // The map steps back into the dusk, and the cast stands in the light.
        for (auto* mesh : Put(picture.at("map")).GetInChildren<MeshRenderer>())
            if (mesh->sharedMaterial->blend == Material::Solid) mesh->OwnMaterial().color = {0.7f, 0.68f, 0.8f, 1};
        // Three seconds pass before the cast is put, so its own particles don't move on with the
        // map's.
        for (int i = 0; i < 30; ++i) StepParticles(world, 0.1); // until the fireflies are out
        for (const std::string line : picture.value("cast", Json::array())) Put(line);
        const std::array<float, 6> camera = picture.at("camera");
        LookAt({camera[0], camera[1], camera[2]}, {camera[3], camera[4]}, camera[5], 34);
        Frame frame = Draw();
        frame.light.color = glm::mix(frame.light.color, kSun, 0.5f);
        frame.light.ambient = glm::mix(frame.light.ambient, kShade, 0.6f);
        // With the camera 12 away, these lengths are 16 and 76, so the haze begins behind the
        // point that it looks at.
        frame.fog = {true, ReadColor(picture.at("haze").get<std::string>()), camera[5] + 4, camera[5] + 64};

        const int behind = world.Layer("Backdrop");
        // The sky gets a view of its own at the front of the list. The camera's view must then
        // clear depth alone, or it would wipe the sky, and leave out that layer. It is changed
        // before the insert, after which front() is the sky's view, the one that Studio::Take
        // gives its background.
        frame.views.front().clear = Clear::Depth;
        frame.views.front().layers &= ~(1u << behind);
        frame.views.insert(frame.views.begin(), {.depth = -1000, .layers = 1u << behind});
        backdrop.Add(std::make_shared<Texture>(sky), {-1, -1, 2, 2});
        frame.sheets.push_back({.canvas = &backdrop, .layer = behind});
        return frame;
    }
};

Photographer::Photographer(Json things, std::filesystem::path bundles)
    : m_things(std::move(things)), m_bundles(std::move(bundles)) {}
Photographer::~Photographer() = default;

Image Photographer::Take(const Json& picture, const Image& paint) {
    const glm::ivec2 size(paint.width, paint.height);
    if (std::ranges::none_of(std::array{"thing", "figure", "face", "map"},
                             [&](auto key) { return picture.contains(key); }))
        return {};
    if (!m_studio || m_studio->window.Size() != size * 2) {
        m_studio.reset(); // one window at a time
        m_studio = std::make_unique<Studio>(size);
    }
    const float share = picture.value("share", 0.86f);
    if (picture.contains("thing")) {
        const MeshPtr mesh = MakeMesh({{"lists", m_things}, {"shapes", picture["thing"]}});
        const Material plain;
        Frame frame;
        frame.light = {{0.35f, -0.6f, 0.7f}, kSun, kShade};
        frame.models.push_back({mesh.get(), &plain, glm::mat4_cast(Euler({-14, 16, 0}))});
        FitView(frame, kZero, size, share);
        return m_studio->Take(frame);
    }
    Set set(m_bundles, size);
    if (picture.contains("map")) return m_studio->Take(set.DrawScene(picture, paint));
    if (picture.contains("face")) {
        const Bounds face = Face(set.Put(picture["face"]));
        const float large = std::max(face.Size().x, face.Size().y);
        // Aiming below the middle leaves room for the shoulders. A head 0.5 large is seen from 2.1
        // away, at a point 0.06 under its middle.
        set.LookAt(face.Middle() - vec3(0, large * 0.12f, 0), {10, 160}, large * 4.2f, 20);
    } else {
        set.Put(picture["figure"]);
    }
    Frame frame = set.DrawAlone();
    // A face has its camera from LookAt. A figure without one gets a view fitted around what
    // DrawAlone left of it.
    if (frame.views.empty()) FitView(frame, {8, 188, 0}, size, share);
    return m_studio->Take(frame);
}
