// The part of the screen that no notch or rounded corner hides.
#pragma once
#include "app/client.h"
#include "engine/ui/widgets.h"

namespace KVR7 {

// For a window that keeps clear of the edges by itself.
struct SafeEdge {
    bool m_IsIgnoreRight = false, m_IsIgnoreLeft = false; // held upright, these are the top and the bottom
    vec2 m_SAAnchorMin{0, 0}, m_SAAnchorMax{0, 0};        // its corners, as shares of the screen

    static Rect GetSafeArea(); // in pixels: all but a strip at the left
    const Rect& m_Edge();      // as it was when first asked for
    void SetAnchorOffset(UIAnchor&);
    void UpdateSafeArea(const Rect& safeArea, vec2 screen);

private:
    std::optional<Rect> _Edge;
};

// Keeps its object's widget within the device's safe area, and tells the frames when the screen is turned.
class UtilSafeArea : public Component {
public:
    void Refresh_SafeArea();
    void ApplySafeArea(const Rect&);
    void Awake() override { Refresh_SafeArea(); }
    void Update() override;

private:
    std::optional<bool> m_bIsUpright; // none: not looked at yet
};
}
