// Where a point of the battle lies among the windows: for numbers, plates and marks that follow it.
#pragma once
#include "app/client.h"
#include "engine/scene/scene.h"

namespace KVR7 {

struct ScreenPoint {
    vec3 viewport; // 0 to 1 across what the battle's camera sees; z is the depth, negative behind it
    static std::optional<ScreenPoint> Of(World&, vec3 vWorldPos); // none without such a camera

    bool InView(float fMargin = 0) const;
    vec2 InUnits(World&) const;   // from the middle of the screen; what is beyond an edge lies on it
    void Place(Transform&) const; // puts an object of the windows there
};
void PlaceOnScreen(Transform&, vec2 units); // from its middle
}
