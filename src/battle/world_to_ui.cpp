/*
 * Turns a point of the battle into a place among the windows. The main camera projects it into the
 * viewport, InUnits scales that to the screen, and PlaceOnScreen sets the object there through the
 * screen's root, or leaves it where it is without one.
 */
#include "world_to_ui.h"
#include "engine/drawing/stage.h"
#include "engine/ui/screen.h"

namespace KVR7 {

std::optional<ScreenPoint> ScreenPoint::Of(World& world, vec3 vWorldPos) {
    auto* pCamera = Camera::Main(world);
    if (!pCamera || pCamera->GetGameObject().Get<UICamera>()) return {};
    return ScreenPoint{pCamera->WorldToViewport(vWorldPos)};
}

bool ScreenPoint::InView(float fMargin) const {
    auto within = [fMargin](float f) { return f >= -fMargin && f <= 1 + fMargin; };
    return viewport.z > 0 && within(viewport.x) && within(viewport.y);
}

vec2 ScreenPoint::InUnits(World& world) const {
    const Rect screen = Screen::Of(world).Area();
    // On a screen 1000 wide, a viewport x of 0.75 gives 250 and one of 1.4 gives 500, the right
    // edge.
    return (glm::clamp(vec2(viewport), 0.f, 1.f) - 0.5f) * vec2(screen.width, screen.height);
}

void ScreenPoint::Place(Transform& object) const { PlaceOnScreen(object, InUnits(object.GetWorld())); }

void PlaceOnScreen(Transform& object, vec2 units) {
    if (auto* pRoot = Screen::Of(object.GetWorld()).Root()) object.SetPosition(pRoot->ToWorld({units, 0}));
}
}
