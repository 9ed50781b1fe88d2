/*
 * Keeps a widget's size, place and painted quads in step with its panel. Refresh() joins or leaves
 * the panel, compares depth and place with those it last saw, repaints only if the widget itself
 * is stale, and marks the panel stale for whatever changed.
 */
#include "widget.h"
#include "panel.h"
#include "pointer.h"

namespace engine {

static int Whole(float units) { return int(std::lround(units)); }

Rect UIWidget::Area() const {
    // The pivot is the origin: 100 by 40 with a point of (0.5, 0.5) starts at (-50, -20).
    vec2 point = PointOf(pivot);
    return {-point.x * width, -point.y * height, float(width), float(height)};
}
void UIWidget::SetArea(const Rect& a) {
    width = Whole(a.width);
    height = Whole(a.height);
    vec2 point = PointOf(pivot);
    // The reverse of Area(), in the parent's space: {10, 20, 100, 40} with that point puts the
    // object at (60, 40). Its z is kept.
    vec3 old = GetTransform().LocalPosition(), at(a.x + a.width * point.x, a.y + a.height * point.y, old.z);
    if (at != old) GetTransform().SetLocalPosition(at);
}

void UIWidget::ToFront() {
    Renumber();
    if (m_pJoined) {
        m_pJoined->m_bSorted = false;
        m_pJoined->m_bStale = true;
    }
}

void UIWidget::OnDestroy() {
    if (m_pJoined) m_pJoined->Leave(*this);
    UIRect::OnDestroy();
}

void UIWidget::Refresh() {
    if (aspectRatio > 0 && keepAspectRatio == AspectRatio::BasedOnWidth) height = Whole(width / aspectRatio);
    if (aspectRatio > 0 && keepAspectRatio == AspectRatio::BasedOnHeight) width = Whole(height * aspectRatio);
    auto* panel = GetGameObject().ActiveInHierarchy() ? m_pPanel.get() : nullptr;
    if (panel != m_pJoined) {
        if (m_pJoined) m_pJoined->Leave(*this);
        if (panel) panel->Join(*this);
        m_pJoined = panel;
    }
    // m_bStale is left as it is, so a change made meanwhile is painted after joining.
    if (!panel) return;
    if (autoResizeBoxCollider)
        if (auto* area = GetGameObject().Get<UIBoxCollider>()) area->size = {0, 0};
    if (depth != m_nDepth) {
        m_nDepth = depth;
        panel->m_bSorted = false;
        panel->m_bStale = true;
    }
    auto place = FindPlace();
    if (place != m_place) {
        m_place = place;
        panel->m_bStale = true;
    }
    if (!m_bStale) return;
    m_bStale = false;
    m_canvas.Clear();
    Paint(m_canvas);
    panel->m_bStale = true;
}

// ---- where it lies

UIWidget::Place UIWidget::FindPlace() const {
    vec3 at = kZero, right = kRight, up = kUp;
    for (auto *t = &GetTransform(), *end = &m_pPanel->GetTransform(); t != end; t = t->Parent()) {
        // Scale, turn, then shift, level by level up to the panel, which has to be this object or
        // one above it. The two directions are not shifted.
        at *= t->LocalScale();
        right *= t->LocalScale();
        up *= t->LocalScale();
        if (quat turn = t->LocalRotation(); turn != kNoRotation) {
            at = turn * at;
            right = turn * right;
            up = turn * up;
        }
        at += t->LocalPosition();
    }
    return {at, right, up};
}
vec2 UIWidget::Place::FromPanel(vec2 p) const {
    // Solves p = at + x * right + y * up. It is zero where the widget is flattened to a line.
    float size = right.x * up.y - right.y * up.x;
    if (size == 0) return vec2(1e9f); // nothing is within
    p -= at;
    return vec2(p.x * up.y - p.y * up.x, right.x * p.y - right.y * p.x) / size;
}

Rect UIWidget::InPanel() const {
    // Takes all four corners, as a turned widget can have its extremes at any of them. Relies on
    // the place found by the last Refresh().
    auto a = Area();
    Bounds all;
    for (float x : {a.x, a.x + a.width})
        for (float y : {a.y, a.y + a.height}) all.Add(m_place.ToPanel({x, y}));
    return all.Area();
}
Rect WidgetBounds(Transform& t) {
    Bounds all;
    for (auto* w : t.GetGameObject().GetInChildren<UIWidget>())
        if (w->enabled)
            for (vec3 corner : w->WorldCorners()) all.Add(vec2(t.ToLocal(corner)));
    return all.Area();
}
}
