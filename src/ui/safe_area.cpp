/*
 * Turns the usable part of the screen, given in pixels, into anchors for a widget. UtilSafeArea
 * has a SafeEdge work out the corners as shares of the screen and ties the widget's four sides to
 * its parent at these shares. It does so on waking and when the screen turns, and then posts a
 * message for others to refit.
 */
#include "safe_area.h"
#include "app/messages/scenes.h"
#include "app/value_mgr.h"
#include "ui_base.h"

namespace KVR7 {

Rect SafeEdge::GetSafeArea() {
    constexpr float kStrip = 20;
    const vec2 screen = World::Current()->screen;
    return {kStrip, 0, screen.x - kStrip, screen.y};
}
const Rect& SafeEdge::m_Edge() { return _Edge ? *_Edge : _Edge.emplace(GetSafeArea()); }

void SafeEdge::SetAnchorOffset(UIAnchor& anchor) {
    using enum UIAnchor::Side;
    const auto side = anchor.side;
    if ((side == BottomLeft || side == Bottom || side == BottomRight) && !m_IsIgnoreLeft)
        anchor.pixelOffset.y += m_Edge().y + m_Edge().height;
    if ((side == TopLeft || side == Top || side == TopRight) && !m_IsIgnoreRight) anchor.pixelOffset.y -= m_Edge().y;
}
void SafeEdge::UpdateSafeArea(const Rect& area, vec2 screen) {
    // An area of (0, 100, 1000, 1800) on a 1000 x 2000 screen gives the corners (0, 0.05) and (1,
    // 0.95).
    m_SAAnchorMin = vec2(area.x, area.y) / screen;
    m_SAAnchorMax = vec2(area.x + area.width, area.y + area.height) / screen;
}

void UtilSafeArea::Refresh_SafeArea() { ApplySafeArea(_gValueMgr::Instance()->m_RectSafeArea()); }
void UtilSafeArea::ApplySafeArea(const Rect& area) {
    SafeEdge edge;
    edge.UpdateSafeArea(area, GetWorld().screen);
    auto* pWidget = GetGameObject().Get<UIWidget>();
    if (!pWidget) pWidget = &GetGameObject().Add<UIWidget>();
    Transform* pAround = GetTransform().Parent();
    pWidget->leftAnchor = {pAround, edge.m_SAAnchorMin.x};
    pWidget->bottomAnchor = {pAround, edge.m_SAAnchorMin.y};
    pWidget->rightAnchor = {pAround, edge.m_SAAnchorMax.x};
    pWidget->topAnchor = {pAround, edge.m_SAAnchorMax.y};
}
void UtilSafeArea::Update() {
    const bool bIsUpright = GetWorld().screen.y > GetWorld().screen.x;
    // The first call compares with an empty optional, so it refreshes and posts too.
    if (std::exchange(m_bIsUpright, bIsUpright) == bIsUpright) return;
    Refresh_SafeArea();
    DebugEx::Log("Log m_DeviceOrientation [{0}]", bIsUpright ? "Portrait" : "LandscapeLeft");
    Post<_Msg4Client_Refresh_FitAnchor>();
}
}
