/*
 * Gathers the quads of a panel's widgets in one canvas, ranks the panel among the others and finds
 * what lies under a point. Widgets that join or leave mark the canvas as stale, and Draw then has
 * Build fill it again before it goes to the frame. Draw and ObjectAt use the same cut, so what is
 * cut off can't be hit either.
 */
#include "panel.h"
#include "pointer.h"
#include "screen.h"
#include "widget.h"

namespace engine {

// Where the two do not meet, a size comes out negative: 0 to 10 and 20 to 30 give a width of -10.
// The caller has to test for it.
static Rect Common(const Rect& a, const Rect& b) {
    float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::min(a.x + a.width, b.x + b.width) - x, std::min(a.y + a.height, b.y + b.height) - y};
}

void UIPanel::Awake() {
    UIRect::Awake();
    m_pScreen->m_panels.push_back(this);
    m_pScreen->m_bSorted = false;
}
void UIPanel::OnDestroy() {
    std::erase(m_pScreen->m_panels, this);
    UIRect::OnDestroy();
}

Rect UIPanel::Area() const {
    const vec4& region = baseClipRegion;
    auto area = Rect{region.x - region.z / 2, region.y - region.w / 2, region.z, region.w};
    if (!(region.z > 0 && region.w > 0) && m_pScreen) area = m_pScreen->Area();
    area.x += clipOffset->x;
    area.y += clipOffset->y;
    return area;
}
void UIPanel::SetArea(const Rect& a) { // the object stays where it is
    // Takes off the object's position and the offset: a middle at 50 with the object at 20 and an
    // offset of 10 leaves 20 for the region.
    vec2 middle = vec2(a.x + a.width / 2, a.y + a.height / 2) - vec2(GetTransform().LocalPosition()) - *clipOffset;
    baseClipRegion = vec4(middle, a.width, a.height);
}

Rect UIPanel::Bounds() const {
    engine::Bounds all;
    for (auto* w : m_widgets)
        if (w->enabled) all.Add(w->InPanel());
    return all.Area();
}

const std::vector<UIWidget*>& UIPanel::Widgets() const {
    if (!m_bSorted) std::ranges::sort(m_widgets, [](auto* a, auto* b) { return a->Under(*b); });
    m_bSorted = true;
    return m_widgets;
}
void UIPanel::Join(UIWidget& w) {
    m_widgets.push_back(&w);
    m_bSorted = false;
    m_bStale = true;
}
void UIPanel::Leave(UIWidget& w) {
    // Taking one out leaves the others in order, so m_bSorted can stay as it is.
    std::erase(m_widgets, &w);
    m_bStale = true;
}

void UIPanel::Refresh() {
    int queue = renderQueue == RenderQueue::Automatic ? kQueue : startingRenderQueue;
    Order order{sortingOrder, queue, depth, 0, 0, int(m_nNumber)};
    if (auto* outer = m_pPanel.get()) {
        const Order& o = outer->m_order;
        // Ranks are compared from the first number on. Within a panel of {0, 3000, 5, 0, 0, 1},
        // number 2 with depth 2 is raised to {0, 3000, 5, 1, 2, 2}, just above it; with depth 9 it
        // keeps its own, higher rank.
        order = std::max(order, {o[0], o[1], o[2], o[3] + 1, depth, int(m_nNumber)});
    }
    if (order == m_order) return;
    m_order = order;
    m_pScreen->m_bSorted = false;
    // Panels directly within this one derive their rank from m_order, so they have to be placed
    // again.
    for (auto* panel : m_pScreen->m_panels)
        if (panel->m_pPanel == this) panel->OnPlaced(false);
}

void UIPanel::Build() {
    m_canvas.Clear();
    for (auto* w : Widgets()) {
        // Noted for hidden widgets too; otherwise Draw would find the same difference again and
        // build each time.
        w->m_bWasEnabled = w->enabled;
        float alpha = w->InSight() ? w->AlphaAbove(this) : 0;
        if (alpha <= 0) continue;
        auto quad = w->m_canvas.quads.begin();
        // run.end is the index behind a run's last quad, and quad carries on from run to run: ends
        // of 4 and 10 mean quads 0 to 3, then 4 to 9.
        for (auto& run : w->m_canvas.runs)
            for (auto end = w->m_canvas.quads.begin() + run.end; quad != end; ++quad) {
                auto placed = *quad;
                for (auto& corner : placed.corners) {
                    corner.at = w->m_place.ToPanel(corner.at);
                    // Adding 0.5 rounds: 255 at half alpha is 127.5 and becomes 128.
                    corner.color.a = uint8_t(corner.color.a * alpha + 0.5f);
                }
                m_canvas.Add(run.texture, placed);
            }
    }
    m_bStale = false;
}

std::optional<Rect> UIPanel::Cut() const {
    auto cuts = [](const UIPanel& p) {
        return p.clipping == Clipping::SoftClip || p.clipping == Clipping::TextureMask;
    };
    // An empty Rect means no limit here. An overlap without size must therefore return no value
    // below, or it would pass for an uncut panel.
    Rect left = cuts(*this) ? Area() : Rect();
    for (UIPanel* outer = m_pPanel; outer; outer = outer->m_pPanel) {
        if (!cuts(*outer)) continue;
        engine::Bounds room;
        // If the outer panel is turned against this one, this gives the upright rectangle around
        // its corners, which is larger than its region.
        for (vec3 corner : outer->WorldCorners()) room.Add(vec2(GetTransform().ToLocal(corner)));
        left = left == Rect() ? room.Area() : Common(left, room.Area());
        if (left.width <= 0 || left.height <= 0) return {};
    }
    return left;
}

void UIPanel::Draw(Frame& frame) {
    if (!InSight()) return;
    // A change of enabled is found by comparing it with what the last Build saw.
    for (auto* w : m_widgets) m_bStale |= w->enabled != w->m_bWasEnabled;
    if (m_bStale) Build();
    float alpha = Alpha() * AlphaAbove(nullptr);
    auto cut = Cut();
    if (m_canvas.quads.empty() || alpha <= 0 || !cut) return;
    vec2 softness = clipping == Clipping::SoftClip ? *clipSoftness : vec2(0);
    frame.sheets.push_back({&m_canvas, GetTransform().Matrix(), {*cut, softness}, alpha, GetGameObject().layer});
}

GameObject* UIPanel::ObjectAt(vec3 world, uint32_t layers, const GameObject* except) const {
    auto cut = InSight() ? Cut() : std::nullopt;
    if (!cut) return nullptr;
    vec2 at(GetTransform().ToLocal(world));
    if (!(*cut == Rect()) && !cut->Contains(at)) return nullptr;
    auto& widgets = Widgets();
    // From the topmost down: 3 widgets give 2, 1, 0, and none ends the loop at once.
    for (size_t i = widgets.size(); i--;) {
        auto* w = widgets[i];
        auto& o = w->GetGameObject();
        if (&o == except || !(layers >> o.layer & 1) || !w->InSight()) continue;
        vec2 own = w->m_place.FromPanel(at);
        auto* area = o.Get<UIBoxCollider>();
        // A collider replaces the widget's area, and a disabled one makes the widget untouchable
        // instead of falling back to that area.
        if (area ? !area->enabled || !area->Covers(own) : !w->Area().Contains(own)) continue;
        // A widget without an enabled UITouch does not end the search, so a plain picture over a
        // button lets the press through.
        if (std::ranges::any_of(o.GetAll<UITouch>(), &UITouch::enabled)) return &o;
    }
    return nullptr;
}
}
