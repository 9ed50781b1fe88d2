/*
 * Scrolls content by the pointer, lines up grids and moves long texts within their window. For a
 * scroll view, UIDragScrollView passes on press and drag; Drag moves the content and measures its
 * speed, and after the release LateUpdate lets it run out and brings it back to its bounds.
 * UIScrollText works apart from this: CheckScroll sets the limits and switches the touch area, and
 * LateUpdate reads the pointer from the screen itself.
 */
#include "scroll.h"
#include "label.h"
#include "panel.h"
#include "screen.h"

namespace engine {

vec2 UIScrollView::Way() const { return {movement != Movement::Vertical, movement != Movement::Horizontal}; }
// How far the content is from where it belongs, in each direction.
vec2 UIScrollView::TooFar() const {
    auto* panel = GetGameObject().Get<UIPanel>();
    if (!panel || panel->Widgets().empty()) return vec2(0);
    auto room = panel->Area(), all = panel->Bounds();
    auto along = [](float low, float size, float from, float length, float pivot) {
        // Content that fits is lined up by the pivot: in a room from -100 to 100, content from -50
        // to 50 with pivot 1 has to move by 50.
        if (length <= size) return low + size * pivot - (from + length * pivot);
        // Longer content may only leave no gap. In the same room, content 300 long that begins at
        // -80 has to move by -20, and one that begins at -250 by 50.
        return from > low ? low - from : std::max(low + size - from - length, 0.f);
    };
    vec2 pivot = PointOf(contentPivot);
    return {along(room.x, room.width, all.x, all.width, pivot.x),
            along(room.y, room.height, all.y, all.height, pivot.y)};
}

bool UIScrollView::CanMove() const {
    auto* panel = GetGameObject().Get<UIPanel>();
    if (!panel || !disableDragIfFits) return panel;
    auto room = panel->Area(), all = panel->Bounds();
    vec2 way = Way();
    return (way.x > 0 && all.width > room.width) || (way.y > 0 && all.height > room.height);
}
void UIScrollView::MoveRelative(vec2 units) {
    auto* panel = GetGameObject().Get<UIPanel>();
    if (!panel || units == vec2(0)) return;
    GetTransform().SetLocalPosition(GetTransform().LocalPosition() + vec3(units, 0));
    // The clipping moves against the object by the same amount, so the window stands still while
    // its content passes behind it.
    panel->clipOffset = *panel->clipOffset - units;
}
bool UIScrollView::RestrictWithinBounds(bool instant, bool horizontal, bool vertical) {
    vec2 back = TooFar() * vec2(horizontal, vertical);
    // Less than a tenth of a unit counts as in place, so rounding does not start a return.
    if (glm::length(back) < 0.1f) return false;
    if (instant)
        MoveRelative(back);
    else
        m_bReturns = true;
    return true;
}
void UIScrollView::ResetPosition() {
    auto* panel = GetGameObject().Get<UIPanel>();
    if (!panel) return;
    m_speed = vec2(0);
    m_bReturns = false;
    auto room = panel->Area(), all = panel->Bounds();
    vec2 pivot = PointOf(contentPivot);
    // Lays the pivot point of the content on that of the room, even if the content is larger.
    MoveRelative(vec2(room.x, room.y) + vec2(room.width, room.height) * pivot
                 - (vec2(all.x, all.y) + vec2(all.width, all.height) * pivot));
}

void UIScrollView::Press(bool pressed) {
    m_bHeld = pressed;
    if (pressed) {
        m_speed = vec2(0);
        m_bReturns = false;
    }
    if (!pressed && restrictWithinPanel) RestrictWithinBounds(false);
}
void UIScrollView::Drag(vec2 units) {
    if (!CanMove()) return;
    units *= Way();
    bool springs = dragEffect == DragEffect::MomentumAndSpring;
    // Beyond the bounds the content follows at half the pointer's way, which feels like a pull
    // against a spring.
    if (restrictWithinPanel && springs && TooFar() * Way() != vec2(0)) units *= 0.5f;
    MoveRelative(units);
    if (restrictWithinPanel && !springs) RestrictWithinBounds(true, Way().x, Way().y);
    // Half old and half new speed, which evens out single jerky frames: from rest, a steady 300
    // units a second give 150, then 225. A frame without duration is left out, as it would divide
    // by zero.
    if (double seconds = GetWorld().realDelta; seconds > 0 && dragEffect != DragEffect::None)
        m_speed = Lerp(m_speed, units / float(seconds), 0.5f);
}
void UIScrollView::LateUpdate() {
    if (m_bHeld || (m_speed == vec2(0) && !m_bReturns)) return;
    float seconds = float(GetWorld().realDelta);
    MoveRelative(m_speed * seconds);
    // The exponential makes the slowing independent of the frame rate: about 37 percent is left
    // after 0.2 seconds. It would not reach zero by itself, hence the cut below 5.
    m_speed *= std::exp(-5 * seconds);
    if (glm::length(m_speed) < 5) m_speed = vec2(0);
    if (!restrictWithinPanel) return;
    // A return works in both directions, even in one the user cannot scroll; otherwise only the
    // movable ones are checked.
    vec2 back = TooFar() * (m_bReturns ? vec2(1) : Way());
    if (back == vec2(0)) {
        m_bReturns = false;
    } else if (dragEffect != DragEffect::MomentumAndSpring && !m_bReturns) {
        MoveRelative(back);
        m_speed = vec2(0);
    } else {
        m_speed *= std::exp(-15 * seconds);
        // The last half unit is made in one step, which ends the return. Before that, a frame of
        // 1/60 second covers about 18 percent of the rest.
        m_bReturns = glm::length(back) > 0.5f;
        MoveRelative(m_bReturns ? back * (1 - std::exp(-12 * seconds)) : back);
    }
}

UIScrollView* UIDragScrollView::View() const {
    return scrollView ? scrollView.get() : GetGameObject().GetInParents<UIScrollView>();
}
void UIDragScrollView::OnPress(bool pressed) {
    if (auto* view = View()) view->Press(pressed);
}
// Where the content cannot move, no drag begins, and a pointer that slips still clicks.
bool UIDragScrollView::TakesDrags() const {
    auto* view = View();
    return view && view->CanMove();
}
void UIDragScrollView::OnDrag(vec2 units) {
    if (auto* view = View()) view->Drag(units);
}

// ---- grids

std::vector<Transform*> UIGrid::GetChildList() const {
    auto all = GetTransform().Children();
    if (hideInactive) std::erase_if(all, [](auto* t) { return !t->GetGameObject().Active(); });
    return all;
}
void UIGrid::Reposition() {
    int i = 0;
    for (auto* t : GetChildList()) {
        int line = maxPerLine > 0 ? i / maxPerLine : 0, place = maxPerLine > 0 ? i % maxPerLine : i;
        if (arrangement == Arrangement::Vertical) std::swap(line, place);
        t->SetLocalPosition({place * cellWidth, -line * cellHeight, t->LocalPosition().z});
        ++i;
    }
}

// ---- scrolling texts

bool UIScrollText::Initialize() {
    // Set only once everything was found, so a failed attempt is repeated at the next call.
    if (m_bInitialized) return true;
    auto* parent = GetTransform().Parent();
    // Begins at the parent, because a search from here would find the object's own panel.
    m_pParentPanel = parent ? parent->GetGameObject().GetInParents<UIPanel>() : nullptr;
    m_pUIPanel = GetGameObject().Get<UIPanel>();
    if (!m_pParentPanel || !m_pUIPanel) return false;
    m_pUIPanel->startingRenderQueue = m_pParentPanel->startingRenderQueue + 10;
    // The depth comes from the last three digits of the queue: a parent at 3020 gives 3030 here
    // and depth 3.
    m_pUIPanel->depth = m_pUIPanel->startingRenderQueue % 1000 / 10;
    auto labels = GetGameObject().GetInChildren<UILabel>(true);
    auto areas = GetGameObject().GetInChildren<UIBoxCollider>(true);
    if (labels.empty() || areas.empty() || !UICamera::ForLayer(GetWorld(), GetGameObject().layer)) return false;
    lbl_TargetLabel = labels[0];
    trn_ScrollTarget = &labels[0]->GetTransform();
    m_pTouchArea = areas[0];
    return m_bInitialized = true;
}

void UIScrollText::CheckScroll(bool bTheForcedInit, float fTheViewSize, float fTheViewSizeFit) {
    if (!Initialize() || !lbl_TargetLabel || !m_pUIPanel || !m_pTouchArea) return;
    float fView = m_pUIPanel->ViewSize().y, fHalf = fView / 2;
    vec3 at = GetTransform().LocalPosition();
    if (at.y != fHalf + 30) at = {0, 30 - fHalf, 0};
    int32_t nText = lbl_TargetLabel->height;
    at.y = fHalf - (nText < fView - 30 ? fTheViewSizeFit : fTheViewSize);
    GetTransform().SetLocalPosition(at);
    m_fLimitMinY = 0;
    // A text of 900 in a view of 400 can be moved up by 560, which includes 60 units of margin.
    m_fLimitMaxY = nText - 2 * fHalf + 60;
    // An unchanged text keeps its place, so a repeated check does not throw the reader back to the
    // beginning.
    if (bTheForcedInit || lbl_TargetLabel->text != m_strText) {
        trn_ScrollTarget->SetLocalPosition({0, m_fLimitMinY, 0});
        m_strText = lbl_TargetLabel->text;
    }
    // Switched off for short texts, which also makes LateUpdate leave them alone.
    m_pTouchArea->enabled = fView - 30 < nText;
}

void UIScrollText::Move() {
    if (!trn_ScrollTarget) return;
    vec3 at = trn_ScrollTarget->LocalPosition();
    trn_ScrollTarget->SetLocalPosition({at.x, m_fTargetYValue, at.z});
}

void UIScrollText::LateUpdate() {
    if (!Initialize() || !m_pTouchArea || !m_pTouchArea->enabled || !trn_ScrollTarget) return;
    auto& screen = Screen::Of(GetWorld());
    vec2 pointer = screen.Pointer();
    if (!screen.Held()) {
        m_bNowScroll = false;
    } else if (!m_bNowScroll) {
        // Asked in each frame until it is true, so a held pointer that comes in from outside also
        // takes hold. The text moves from the next frame on.
        m_bNowScroll = m_pTouchArea->Contains(pointer);
    } else {
        float y = trn_ScrollTarget->LocalPosition().y + pointer.y - m_vPrePosition.y;
        // std::clamp needs an upper limit that is not below the lower one.
        m_fTargetYValue = std::clamp(y, m_fLimitMinY, std::max(m_fLimitMinY, m_fLimitMaxY));
        Move();
    }
    // Also noted while nothing is held, so the text does not jump when it is grasped.
    m_vPrePosition = pointer;
}
}
