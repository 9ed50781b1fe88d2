/*
 * Turns the working cameras, suns, meshes and particles of a world into one Frame for a renderer,
 * and steps what moves there. Stage::Join hangs bodies, agents, animation and particles into the
 * phases of the app. Stage::Draw then gathers the light first, next a View from each working
 * camera, and last the models. The conversions between world, viewport and pixels use the same
 * transform and lens values as Camera::Look, so picking agrees with the picture.
 */
#include "stage.h"
#include "engine/motion/animation.h"
#include "engine/motion/bodies.h"
#include "particles.h"
#include <glm/gtc/matrix_transform.hpp>
#include <glm/matrix.hpp>

namespace engine {

// ---- cameras

float Camera::Aspect() const {
    vec2 size = target ? vec2(target->width, target->height) : GetWorld().screen;
    size *= vec2(viewport.width, viewport.height);
    // A height of zero, as of an empty window, gives 1 instead of a division by zero.
    return size.y > 0 ? size.x / size.y : 1;
}

View Camera::Look() const {
    const Transform& t = GetTransform();
    View view;
    // The inverse of the camera's placement: the world is moved by the negative position, then
    // turned back. For a unit quaternion the conjugate is the inverse. Scale is left out, so a
    // scaled parent does not distort the view.
    view.look = glm::mat4_cast(glm::conjugate(t.Rotation())) * glm::translate(mat4(1), -t.Position());
    float wide = orthographicSize * Aspect();
    view.projection = orthographicSize > 0
                          ? glm::orthoLH_NO(-wide, wide, -orthographicSize, orthographicSize, nearClip, farClip)
                          : glm::perspectiveLH_NO(glm::radians(fieldOfView), Aspect(), nearClip, farClip);
    view.viewport = viewport;
    view.depth = depth;
    view.layers = cullingMask;
    view.clear = clear;
    view.background = background;
    view.target = target;
    return view;
}

vec3 Camera::WorldToViewport(vec3 point) const {
    View view = Look();
    vec4 seen = view.look * vec4(point, 1), flat = view.projection * seen;
    return {flat.x / flat.w * 0.5f + 0.5f, flat.y / flat.w * 0.5f + 0.5f, seen.z};
}
vec3 Camera::ViewportToWorld(vec3 point) const {
    const Transform& t = GetTransform();
    // Half the height seen at that distance: at 60 degrees and z = 10 it is 10 * tan(30°), about
    // 5.77. Without perspective it is the same at any depth.
    float high = orthographicSize > 0 ? orthographicSize : point.z * std::tan(glm::radians(fieldOfView) / 2);
    vec3 seen((point.x * 2 - 1) * high * Aspect(), (point.y * 2 - 1) * high, point.z);
    return t.Position() + t.Rotation() * seen;
}
Ray Camera::ViewportToRay(vec2 point) const {
    // Two points, one unit of depth apart, give the direction. This serves both projections:
    // orthographic rays come out parallel, the others spread.
    vec3 from = ViewportToWorld({point, nearClip});
    return {from, glm::normalize(ViewportToWorld({point, nearClip + 1}) - from)};
}
Ray Camera::ScreenToRay(vec2 pixel) const {
    vec2 size = target ? vec2(target->width, target->height) : GetWorld().screen;
    // On a screen 1600 wide with a viewport from x 0.5, 0.5 wide, pixel 1200 gives (0.75 - 0.5) /
    // 0.5 = 0.5, its middle.
    return ViewportToRay((pixel / size - vec2(viewport.x, viewport.y)) / vec2(viewport.width, viewport.height));
}

Camera* Camera::Main(World& world) {
    Camera* main = nullptr;
    for (Camera* camera : world.All<Camera>()) {
        if (!camera->Working()) continue;
        if (camera->GetGameObject().tag == "MainCamera") return camera;
        if (!main && !camera->target) main = camera;
    }
    return main;
}

// ---- what they show

Material& MeshRenderer::OwnMaterial() {
    // Copied at the first call. From then on Show prefers the copy, so later changes to
    // sharedMaterial no longer reach this renderer.
    if (!m_own) m_own = sharedMaterial ? std::make_shared<Material>(*sharedMaterial) : std::make_shared<Material>();
    return *m_own;
}

void MeshRenderer::Show(Frame& frame) const {
    const Material* material = m_own ? m_own.get() : sharedMaterial.get();
    if (!material) return;
    // Carriers are kept between frames and looked up again only when the number of parts changes.
    if (m_carriers.size() != parts.size()) {
        m_carriers.clear();
        for (const Part& part : parts)
            m_carriers.push_back(part.at.empty() ? &GetTransform() : GetTransform().Find(part.at));
    }
    for (size_t i = 0; i < parts.size(); ++i) {
        const Transform* carrier = m_carriers[i];
        // A carrier that was not found or is inactive hides its own part only; the rest of the
        // figure is still shown.
        if (!carrier || !parts[i].mesh || !carrier->GetGameObject().ActiveInHierarchy()) continue;
        frame.models.push_back(
            {parts[i].mesh.get(), material, carrier->Matrix(), color, GetGameObject().layer, facing});
    }
}

// ---- all of it

Stage& Stage::Of(World& world) { return world.Own<Stage>(); }

void Stage::Join(App& app) {
    app.At(Phase::Bodies, [this](double seconds) { StepBodies(m_world, seconds); });
    app.At(Phase::Agents, [this](double seconds) { paths.Step(seconds); });
    app.At(Phase::Animation, [this](double seconds) {
        StepAnimation(m_world, seconds);
        StepParticles(m_world, seconds);
    });
}

void Stage::Draw(Frame& frame) const {
    frame.fog = fog;
    if (sky) frame.sky = sky->sky;
    // Divided by 3.5, not 3, so it is a little darker than the mean: three colours of 0.7 give
    // 0.6.
    if (ambientFromSky)
        frame.light.ambient = Color(vec3(frame.sky.top + frame.sky.horizon + frame.sky.bottom) / 3.5f, 1);
    for (Sunlight* sun : m_world.All<Sunlight>()) {
        if (!sun->Working()) continue;
        // Replaces the whole light, including an ambient taken from the sky, so this must come
        // after it.
        frame.light = {sun->GetTransform().Forward(), sun->color, sun->ambient};
        break;
    }
    for (Camera* camera : m_world.All<Camera>()) {
        if (!camera->Working()) continue;
        View& view = frame.views.emplace_back(camera->Look());
        if (auto* post = camera->GetGameObject().Get<Posteffect>(); post && post->enabled) view.effect = post->effect;
    }
    for (MeshRenderer* mesh : m_world.All<MeshRenderer>())
        if (mesh->Working()) mesh->Show(frame);
    for (ParticleSystem* particles : m_world.All<ParticleSystem>())
        if (particles->Working()) particles->Show(frame);
}
}
