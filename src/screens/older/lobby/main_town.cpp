/*
 * Loads the town, sets its aircraft flying and turns places in it into places among the windows.
 * Load adds the town to its prefab, and Initialize then hangs three flying objects on their
 * anchors, limits the camera to its layer and measures the screen. GetButtonPosition needs that
 * measure, so it must not be used before Initialize has finished.
 */
#include "main_town.h"
#include "engine/drawing/stage.h"
#include "engine/ui/wayglide.h"
#include "ui/resource_mgr.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

Routine UI_Object_Flying::Initialize() {
    constexpr auto circleThroughChildren = [](Wayglide& way) {
        // Four points at radius 1 have neighbours 2 apart, and 2 * 0.276 = 0.552, the usual handle
        // length for a quarter circle.
        constexpr float kSpeed = 4, kRoundness = 0.276f; // four points make a circle
        auto& points = way.GetTransform().Children();
        const size_t n = points.size();
        auto at = [&](size_t i) { return points[i % n]->LocalPosition(); };
        // Running to n inclusive repeats the first point and closes the ring: four points give
        // five waypoints. Adding n - 1 reaches the previous point without going below zero.
        for (size_t i = 0; n && i <= n; ++i)
            way.waypoints.push_back({.position = at(i),
                                     .outTangent = (at(i + 1) - at(i + n - 1)) * kRoundness,
                                     .velocity = kSpeed,
                                     .symmetricTangents = true});
        way.loop = way.globalFollowPath = true;
    };
    std::vector<Ref<Wayglide>> ways;
    // The first missing path ends the search, so paths after a gap are not flown.
    for (size_t i = 0; i < m_lstPathz.size() && m_lstPathz[i]; ++i) {
        auto& path = m_lstPathz[i]->GetGameObject();
        if (!path.Get<Wayglide>()) circleThroughChildren(path.Add<Wayglide>());
        ways.emplace_back(path.Get<Wayglide>())->target = m_lstTargetz[i];
        ways.back()->Rewind();
    }
    co_await NextFrame();
    for (auto& pWay : ways) pWay->Play();
    m_bIsReady = true;
    Show();
}

UI_Main_Town* UI_Main_Town::Load() { return &ResourceMgr::LoadPrefab(nullptr, "Set_Main_Town")->Add<UI_Main_Town>(); }

Routine UI_Main_Town::Initialize() {
    auto fly = [this](Transform* pAnchor, const char* szTemplate) {
        AddSubUI(&ResourceMgr::LoadPrefab(pAnchor, szTemplate)->Add<UI_Object_Flying>());
    };
    fly(trn_Airborn, "UI_Object_Airborn");
    fly(trn_Airplane, "UI_Object_Airplane");
    fly(trn_AirplaneShadow, "UI_Object_AirplaneShadow");
    // One bit for one layer: layer 8 gives the mask 256.
    trn_Main_Town_Camera->GetGameObject().Get<Camera>()->cullingMask = 1u << GetGameObject().layer;
    co_await UI_Base::Initialize();
    m_fScreenRatio = GetWorld().screen.y / GetWorld().screen.x;
    Show();
}

vec3 UI_Main_Town::GetButtonPosition(vec3 vThePosition) const {
    const vec2 seen = trn_Main_Town_Camera->GetGameObject().Get<Camera>()->WorldToViewport(vThePosition);
    const auto fWidth = float(_UIMgr::GetTransform()->GetGameObject().Get<UIRoot>()->manualWidth);
    // Moves the origin to the middle of the screen: with width 1280 and ratio 0.5625, a point seen
    // at (0.75, 0.5) becomes (320, 0).
    const vec2 units = (glm::clamp(seen, 0.f, 1.f) - 0.5f) * vec2(fWidth, m_fScreenRatio * fWidth);
    return _UIMgr::m_pUICamera()->GetTransform().Matrix() * vec4(units, 0, 1);
}
}
