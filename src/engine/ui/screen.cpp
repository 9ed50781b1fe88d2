/*
 * Runs layout and pointer events for a world's widgets. Rectangles that changed wait in a list
 * until LayOut settles them in rounds, and Draw then hands over the panels in order. Handle takes
 * down, movement and up in that order, so a press and release within one frame still click. The
 * components found at the press are kept in m_touched and hear of drag and release even when the
 * pointer has left their object. Root and camera convert between units, world and pixels.
 */
#include "screen.h"
#include "button.h"
#include "engine/drawing/stage.h"
#include "label.h"
#include "panel.h"

namespace engine {

Screen& Screen::Of(World& world) { return world.Own<Screen>(); }
void Screen::Join(App& app, Input& input) {
    app.At(Phase::Input, [this, &input](double) { Handle(input); });
    app.At(Phase::Layout, [this](double) { LayOut(); });
}

Transform* Screen::Root() const { return m_pRoot ? &m_pRoot->GetTransform() : nullptr; }
// The width follows from the height: 900 units on a screen of 1920 by 1080 pixels give 1600, from
// -800 to 800.
Rect Screen::Area() const {
    float height = m_pRoot ? m_pRoot->ActiveHeight() : m_world.screen.y;
    float width = height * m_world.screen.x / m_world.screen.y;
    return {-width / 2, -height / 2, width, height};
}

// ---- what changed

void Screen::LayOut() {
    if (m_size != m_world.screen) {
        m_size = m_world.screen;
        for (auto* top : m_world.Roots()) {
            for (auto* root : top->GetGameObject().GetInChildren<UIRoot>(true)) root->UpdateScale();
            for (auto* rect : top->GetGameObject().GetInChildren<UIRect>(true)) rect->Changed();
        }
    }
    constexpr int kRounds = 10; // one change brings about another; what goes on for ever goes on in the next frame
    for (int i = 0; i < kRounds && !m_changed.empty(); ++i) {
        // Settling notes further rectangles in m_changed, so the loop runs over the other list.
        // What is left after the last round stays in m_changed for the next frame.
        std::swap(m_changed, m_settling);
        for (auto& rect : m_settling)
            if (rect) rect->Settle();
        m_settling.clear();
    }
    // Only after the rounds; noted earlier, they would be settled again in this same frame.
    for (auto& rect : m_later)
        if (rect) rect->OnPlaced(false);
    m_later.clear();
}

void Screen::Draw(Frame& frame) {
    SortPanels();
    for (auto* panel : m_panels) panel->Draw(frame);
}
void Screen::SortPanels() {
    if (!m_bSorted) std::ranges::sort(m_panels, {}, &UIPanel::m_order);
    m_bSorted = true;
}

// ---- the pointer

GameObject* Screen::ObjectAt(vec2 pixel, const GameObject* except) {
    SortPanels();
    for (auto* camera : m_world.All<UICamera>()) {
        if (!camera->Working()) continue;
        vec3 world = camera->ToWorld(pixel);
        // From the back, since the panels are sorted lowest first and the topmost hit has to win.
        for (auto panel = m_panels.rbegin(); panel != m_panels.rend(); ++panel) {
            if (auto* found = (*panel)->ObjectAt(world, camera->eventReceiverMask, except)) return found;
        }
    }
    return nullptr;
}

vec2 Screen::Dragged() const { return (m_pointer - m_pressedAt) * Area().width / m_world.screen.x; }

namespace {
using Touches = std::vector<Ref<UITouch>>;

Touches TouchesOf(GameObject* o) {
    Touches all;
    if (o)
        for (auto* t : o->GetAll<UITouch>())
            if (t->enabled) all.push_back(t);
    return all;
}
// What ends, ends also for one that was switched off meanwhile.
template <class... A> void Tell(const Touches& all, bool ends, void (UITouch::*hook)(A...), A... what) {
    // Runs over a copy, because a hook may cause the list itself to change. Each component is
    // looked at again just before its turn, as an earlier hook may have destroyed or disabled it.
    for (auto& t : Touches(all))
        if (t && (ends || t->enabled)) Guard(t->GetGameObject().name, [&] { (t.get()->*hook)(what...); });
}
}

void Screen::Handle(Input& input) {
    vec2 moved = (input.pointer - m_pointer) * Area().width / m_world.screen.x;
    m_pointer = input.pointer;
    m_bHeld = input.held;
    m_fSinceClick += m_world.realDelta;
    if (input.down) Press();
    // In the frame of the press the way still contains movement from before it, so no drag is
    // counted.
    if (m_pPressed && !input.down) Drag(moved);
    if (input.up) Release();

    if (auto* field = m_pTyping.get()) {
        // Back is taken out of the input here, so that it ends the typing and does nothing else
        // afterwards.
        if (std::exchange(input.back, false) || !field->GetGameObject().ActiveInHierarchy())
            field->SetSelected(false);
        else
            field->Type(input.typed, input.composing);
    }
    input.wantsText = bool(m_pTyping);
    if (auto* label = m_pTyping ? m_pTyping->Label() : nullptr) {
        const Rect area = label->Area();
        input.fieldLow = ToPixel(label->GetTransform().ToWorld({area.x, area.y, 0}));
        input.fieldHigh = ToPixel(label->GetTransform().ToWorld({area.x + area.width, area.y + area.height, 0}));
    }
}

// The root's origin is the middle of the screen. With 1600 units across 800 by 600 pixels, the
// point (100, 0) lands on pixel (450, 300).
vec2 Screen::ToPixel(vec3 at) const {
    const vec2 units(m_pRoot ? m_pRoot->GetTransform().ToLocal(at) : at);
    return units * m_world.screen.x / Area().width + m_world.screen / 2.f;
}

// The second half of a double click was meant for the same window as the first, not for one that has followed it there.
bool Screen::ComesTooSoon(const GameObject& pressed) const {
    constexpr double kSeconds = 0.5;
    constexpr float kPixels = 20;
    return m_fSinceClick < kSeconds && glm::distance(m_pointer, m_pressedAt) < kPixels
           && pressed.GetInParents<UIPanel>() != m_pClicked;
}
void Screen::Press() {
    auto* under = ObjectAt(m_pointer);
    // Has to be asked before m_pressedAt is overwritten, since it compares with the place of the
    // previous press.
    const bool reaches = !under || !ComesTooSoon(*under);
    m_pressedAt = m_pointer;
    m_bDragging = false;
    // m_pPressed has been null since the last release, so a press that is dropped here leads to
    // neither drag nor click.
    if (!reaches) return;
    m_pPressed = under;
    m_touched = TouchesOf(m_pPressed);
    if (m_pTyping && m_pPressed != &m_pTyping->GetGameObject()) m_pTyping->SetSelected(false);
    Tell(m_touched, false, &UITouch::OnPress, true);
    Hover(m_pPressed);
}
void Screen::Drag(vec2 way) {
    constexpr float kSlip = 15; // units; fingers are not that exact
    if (!m_bDragging && glm::length(Dragged()) > kSlip) {
        // If none takes drags, this is asked again in later frames, and a release over the same
        // object remains a click.
        m_bDragging = std::ranges::any_of(m_touched, [](auto& t) { return t && t->enabled && t->TakesDrags(); });
        if (m_bDragging) Tell(m_touched, false, &UITouch::OnDragStart);
    }
    if (way == vec2(0)) return;
    if (m_bDragging) Tell(m_touched, false, &UITouch::OnDrag, way);
    Hover(ObjectAt(m_pointer));
}
void Screen::Release() {
    bool clicks = m_pPressed && !m_bDragging && m_pPressed == ObjectAt(m_pointer);
    if (clicks) {
        // Noted before the hooks run, because a click may close the very window it was meant for.
        m_pClicked = m_pPressed->GetInParents<UIPanel>();
        m_fSinceClick = 0;
    }
    // The state is cleared first, so hooks already find the pointer released. Drag end comes
    // before release, and the click last.
    auto touched = std::exchange(m_touched, {});
    m_pPressed = nullptr;
    if (std::exchange(m_bDragging, false)) Tell(touched, true, &UITouch::OnDragEnd);
    Tell(touched, true, &UITouch::OnPress, false);
    Hover(nullptr);
    if (clicks) Tell(touched, false, &UITouch::OnClick);
}
void Screen::Hover(GameObject* over) {
    if (m_pHovered == over) return;
    auto before = std::exchange(m_pHovered, over);
    Tell(TouchesOf(before), true, &UITouch::OnHover, false);
    Tell(TouchesOf(over), false, &UITouch::OnHover, true);
}

// ---- root and camera

void UIRoot::Awake() {
    auto& screen = Screen::Of(GetWorld());
    screen.m_pRoot = this; // the game's own takes over from that of the start screen
    UpdateScale();
}
float UIRoot::ActiveHeight() const {
    vec2 pixels = GetWorld().screen;
    constexpr float kFlattest = 0.45f; // layouts need this height; a flatter screen gets wider instead
    // With manualWidth 1600, a screen of 3000 by 1000 pixels would leave 533 units of height. The
    // limit makes it 720, and Area then gets 2160 units of width.
    return fitWidth ? std::max(manualWidth * pixels.y / pixels.x, manualWidth * kFlattest) : manualHeight;
}
// Makes the height of the screen 2 world units, however many units of layout it holds.
void UIRoot::UpdateScale() { GetTransform().SetLocalScale(vec3(2 / ActiveHeight())); }

vec3 UICamera::ToWorld(vec2 pixel) const {
    auto* camera = GetGameObject().Get<Camera>();
    return camera ? camera->ScreenToRay(pixel).from : vec3(1e9f);
}
UICamera* UICamera::ForLayer(World& world, int layer) {
    for (auto* camera : world.All<UICamera>())
        if (camera->Working() && camera->eventReceiverMask >> layer & 1) return camera;
    return nullptr;
}

void UIAnchor::LateUpdate() {
    auto* parent = GetTransform().Parent();
    auto* root = Screen::Of(GetWorld()).Root();
    if (!parent || !root) return;
    // In the order of Side, as fractions of the screen: TopRight is 4 and gives (1, 1).
    constexpr vec2 kPoints[] = {{0, 0},    {0, 0.5f}, {0, 1},    {0.5f, 1},   {1, 1},
                                {1, 0.5f}, {1, 0},    {0.5f, 0}, {0.5f, 0.5f}};
    auto area = Screen::Of(GetWorld()).Area();
    vec2 at = vec2(area.x, area.y) + vec2(area.width, area.height) * kPoints[int(side)] + pixelOffset;
    // Goes through world space, because the parent may be moved or scaled against the root.
    GetTransform().SetLocalPosition(parent->ToLocal(root->ToWorld(vec3(at, 0))));
}
}
