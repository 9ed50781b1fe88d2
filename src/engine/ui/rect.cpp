/*
 * Keeps rectangles where their anchors put them and passes moves on to those that hang on them. A
 * change marks a rectangle stale and notes it with the screen, whose layout then calls Settle.
 * Settle searches again for what lies above if need be, works out the edges, lets the derived
 * class refresh, and notes the followers if area or origin differ from what they were last told.
 */
#include "rect.h"
#include "panel.h"
#include "screen.h"
#include "widget.h"

namespace engine {
namespace {

// Where an object's position lies, in units. What is scaled or turned in between does not count: a window that opens
// with a zoom keeps its layout.
vec2 Origin(const Transform* t) {
    vec2 sum(0);
    for (; t; t = t->Parent()) sum += vec2(t->LocalPosition());
    return sum;
}
}

void Changed(UIRect& rect) { rect.Changed(); }

// The screen has to be known before Renumber and OnPlaced can use it. Those below may now have a
// nearer rectangle above them, so they search again.
void UIRect::Awake() {
    m_pScreen = &Screen::Of(GetWorld());
    Renumber();
    for (auto* below : GetGameObject().GetInChildren<UIRect>(true)) below->OnPlaced(true);
}
void UIRect::OnDestroy() {
    for (auto* below : GetGameObject().GetInChildren<UIRect>(true)) below->OnPlaced(true);
}
// Before Awake there is no list to join, so only the wish to search again is kept. m_bNoted keeps
// a rectangle from standing in the list twice.
void UIRect::OnPlaced(bool rehung) {
    m_bRehung |= rehung;
    if (m_pScreen && !std::exchange(m_bNoted, true)) m_pScreen->m_changed.push_back(this);
}
void UIRect::Changed() {
    m_bStale = true;
    OnPlaced(false);
}

UIPanel* UIRect::Panel() const { return m_pPanel; }
void UIRect::Renumber() { m_nNumber = ++m_pScreen->m_nRects; }
void UIRect::RefreshAgain() { m_pScreen->m_later.push_back(this); }

bool UIRect::InSight() const {
    float z = GetTransform().Position().z;
    return Working() && z >= UICamera::kNear && z <= UICamera::kFar;
}
// Its own alpha and that of end stay out: with 0.5 and 0.8 between them the result is 0.4.
float UIRect::AlphaAbove(const UIRect* end) const {
    float alpha = 1;
    for (UIRect* r = m_pOuter; r && r != end; r = r->m_pOuter) alpha *= r->Alpha();
    return alpha;
}
std::array<vec3, 4> UIRect::WorldCorners() const {
    auto a = Area();
    auto corner = [&](float x, float y) { return GetTransform().ToWorld({x, y, 0}); };
    return {corner(a.x, a.y), corner(a.x, a.y + a.height), corner(a.x + a.width, a.y + a.height),
            corner(a.x + a.width, a.y)};
}

// ---- anchors

std::array<const Anchor*, 4> UIRect::Anchors() const {
    return {&*leftAnchor, &*rightAnchor, &*bottomAnchor, &*topAnchor};
}
bool UIRect::IsAnchored() const {
    return std::ranges::any_of(Anchors(), [](auto* a) { return bool(a->target); });
}
void UIRect::SetAnchor(Transform* target, int left, int bottom, int right, int top) {
    leftAnchor = {target, 0, left};
    bottomAnchor = {target, 0, bottom};
    rightAnchor = {target, 1, right};
    topAnchor = {target, 1, top};
    UpdateAnchors();
}
void UIRect::FindTargets() {
    for (int i = 0; i < 4; ++i) {
        Transform* target = Anchors()[i]->target;
        if (target == m_targets[i]) continue;
        m_targets[i] = target;
        // A target whose nearest rectangle is this very one counts as having none, so the side is
        // measured against the whole screen.
        auto* on = target ? target->GetGameObject().GetInParents<UIRect>() : nullptr;
        m_hangsOn[i] = on == this ? nullptr : on;
        if (on && on != this && std::ranges::find(on->m_followers, this, &Ref<UIRect>::get) == on->m_followers.end())
            on->m_followers.push_back(this);
    }
}

void UIRect::UpdateAnchors() {
    if (!m_pScreen || !IsAnchored() || m_bFollowing) return;
    if (m_bRehung) Rehang();
    FindTargets();
    m_bFollowing = true; // who hangs on each other stops here
    // What it hangs on has to be in place first, if it still waits for its own layout.
    for (UIRect* last = nullptr; auto& on : m_hangsOn)
        if (on && on != last && on->m_bNoted) (last = on)->UpdateAnchors();
    m_bFollowing = false;
    if (stopUpdateAnchor) return;

    auto anchors = Anchors();
    vec2 from = Origin(GetTransform().Parent()), at = GetTransform().LocalPosition();
    auto area = Area();
    area.x += at.x;
    area.y += at.y;
    float edges[] = {area.x, area.x + area.width, area.y, area.y + area.height};
    for (int i = 0; i < 4; ++i) {
        if (!anchors[i]->target) continue;
        UIRect* on = m_hangsOn[i];
        auto room = on ? on->Area() : m_pScreen->Area();
        // The way from the parent's origin to the target's. With origins at 40 and 100 it is 60; a
        // target reaching from -50 to 50 then puts a side with relative 1 and absolute 5 at 115.
        vec2 shift = (on ? Origin(&on->GetTransform()) : Origin(m_pScreen->Root())) - from;
        edges[i] = i < 2 ? shift.x + room.x + room.width * anchors[i]->relative
                         : shift.y + room.y + room.height * anchors[i]->relative;
        edges[i] += anchors[i]->absolute;
    }
    for (int i = 0; i < 4; i += 2) { // where one side is free, the size stays
        float size = i ? area.height : area.width;
        if (!anchors[i]->target && anchors[i + 1]->target) edges[i] = edges[i + 1] - size;
        if (anchors[i]->target && !anchors[i + 1]->target) edges[i + 1] = edges[i] + size;
    }
    // Sides that have crossed give a size of 0 instead of a negative one.
    SetArea({edges[0], edges[2], std::max(edges[1] - edges[0], 0.f), std::max(edges[3] - edges[2], 0.f)});
}

// ---- once a frame, where something changed

void UIRect::Rehang() {
    m_bRehung = false;
    for (auto& target : m_targets) target = nullptr; // another rectangle may be the nearest now
    m_pOuter = nullptr;
    m_pPanel = nullptr;
    // A panel starts its search at the parent; another rectangle belongs to the panel on its own
    // object, if there is one.
    if (!dynamic_cast<UIPanel*>(this)) m_pOuter = m_pPanel = GetGameObject().Get<UIPanel>();
    for (auto* t = GetTransform().Parent(); t && !m_pPanel; t = t->Parent()) {
        auto& o = t->GetGameObject();
        m_pPanel = o.Get<UIPanel>();
        if (!m_pOuter) m_pOuter = o.Get<UIWidget>(); // lies within the panel of its object
        if (!m_pOuter) m_pOuter = m_pPanel;
    }
}

void UIRect::Settle() {
    if (m_bRehung) Rehang();
    if (GetGameObject().ActiveInHierarchy()) UpdateAnchors();
    GetTransform().Matrix(); // whoever does not ask hears of no further move
    // Cleared before Refresh, so that a change made there notes this rectangle for another round.
    m_bNoted = false;
    Refresh();
    // Followers hear only of a real difference, which lets a chain of them come to rest.
    auto area = std::exchange(m_told, Area());
    vec2 at = std::exchange(m_toldAt, Origin(&GetTransform()));
    if (area == m_told && at == m_toldAt) return;
    std::erase_if(m_followers, [](auto& f) { return !f; });
    for (auto& follower : m_followers) follower->OnPlaced(false);
}
}
