/*
 * Small helpers for maps: the angle between two directions, the turning of an icon, a marker under
 * the pointer and a hidden ground effect.
 */
#include "map_view.h"
#include "battle/windows/frame.h"
#include "engine/ui/screen.h"
#include "ui/resource_mgr.h"

namespace KVR7 {

float ConvertAngle(vec3 from, vec3 to) { return UI_InGame_Frame::ConvertAngle(from, to); }

void TurnIcon(Transform& icon, float fDegrees) { icon.SetRotation(Euler({0, 0, fDegrees})); }

vec2 MarkPointer(Transform& marker) {
    World& world = marker.GetWorld();
    // A pointer off the screen is clamped to its edge: (-20, 300) counts as (0, 300). If the layer
    // has no camera, the marker keeps its x and y but is still shown.
    if (auto* pCamera = UICamera::ForLayer(world, marker.GetGameObject().layer))
        marker.SetPosition(pCamera->ToWorld(glm::clamp(Screen::Of(world).Pointer(), vec2(0), world.screen)));
    const vec2 at = marker.LocalPosition();
    marker.SetLocalPosition({at, 0});
    marker.GetGameObject().SetActive(true);
    return at;
}

GameObject* MakeTerrainPointer() {
    auto* pPointer = ResourceMgr::LoadPrefab(nullptr, "EFF_Terrain_Pointer");
    if (pPointer) pPointer->SetActive(false);
    return pPointer;
}
}
