// A screen with a root, a camera and one panel, and a hand on the pointer.
#pragma once
#include "engine/engine.h"
#include "engine/ui/widgets.h"

namespace engine {

// Members are initialized in the order they stand here: the camera needs the root, and both need
// the world of the Engine base.
struct Kit : Engine {
    GameObject& root = world.Create("Root");
    Camera& camera = world.Create("Camera", &root.transform).Add<Camera>();
    UIPanel* panel = nullptr;

    explicit Kit(vec2 pixels = {1600, 900}) {
        world.screen = pixels;
        root.Add<UIRoot>();
        camera.orthographicSize = 1;
        camera.nearClip = UICamera::kNear;
        camera.farClip = UICamera::kFar;
        camera.clear = Clear::Color;
        camera.GetGameObject().Add<UICamera>();
        // The parent is passed explicitly because Make falls back on this panel, which is still
        // null here.
        panel = &Make<UIPanel>("Panel", &root);
    }

    template <class T> T& Make(const char* name, GameObject* parent = nullptr, vec2 at = {0, 0}) {
        // Without a parent the object goes below the panel.
        auto& o = world.Create(name, &(parent ? parent : &panel->GetGameObject())->transform);
        o.transform.SetLocalPosition(vec3(at, 0));
        return o.Add<T>();
    }
    // A bare widget without a picture. Fractions of the size are cut off.
    UIWidget& Box(const char* name, vec2 at, vec2 size, int depth = 0, GameObject* parent = nullptr) {
        auto& w = Make<UIWidget>(name, parent, at);
        w.width = int(size.x);
        w.height = int(size.y);
        w.depth = depth;
        return w;
    }
    void Step(int frames = 1, double seconds = 0.02) {
        for (; frames > 0; --frames) app.Step(seconds);
    }

    // Points in units, from the middle of the screen.
    vec2 At(vec2 at) { return (at * world.screen.x / 1600.f) + world.screen * 0.5f; }
    void Press(vec2 at) { // what is new is laid out first
        Step();
        // Both axes scale by the width: on a screen 800 pixels wide, 800 units right of the middle
        // is pixel 400 + 400 = 800.
        input.Press(At(at));
        Step();
    }
    void Move(vec2 at) {
        input.Move(At(at));
        Step();
    }
    void Release(vec2 at) {
        input.Release(At(at));
        Step();
    }
    void Click(vec2 at) {
        Press(at);
        Release(at);
    }
    // Steps first, so that changes made just before count. Nothing under the point gives an empty
    // string.
    std::string Under(vec2 at) {
        Step();
        auto* o = screen.ObjectAt(At(at));
        return o ? o->name : "";
    }
};

}
