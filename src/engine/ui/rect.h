// What panels and widgets have in common: a rectangle around the position of its object, in units of the design size,
// y up. Each of its sides can hang on another object's rectangle and then follows it.
#pragma once
#include "core/enumeration.h"
#include "engine/drawing/draw.h"
#include "engine/scene/scene.h"
#include "property.h"
#include <array>

namespace engine {
class Screen;
class UIPanel;

struct Anchor {
    Ref<Transform> target; // its rectangle, or the nearest above, or else the whole screen. Null: the side is free
    float relative = 0;    // 0: the target's left or bottom edge, 1: its right or top edge
    int absolute = 0;      // units to be added
    bool operator==(const Anchor&) const = default;
};

struct Bounds { // grow around what is added
    vec2 low{1e9f}, high{-1e9f};
    void Add(vec2 p) {
        low = glm::min(low, p);
        high = glm::max(high, p);
    }
    void Add(const Rect& r) {
        Add(vec2(r.x, r.y));
        Add(vec2(r.x + r.width, r.y + r.height));
    }
    Rect Area() const { return low.x > high.x ? Rect() : Rect{low.x, low.y, high.x - low.x, high.y - low.y}; }
};

class UIRect : public Component {
public:
    Property<Anchor> leftAnchor{this}, rightAnchor{this}, bottomAnchor{this}, topAnchor{this};
    Property<bool> stopUpdateAnchor{this};   // true: it stays where it is
    Property<Color> color{this, Color(1.f)}; // the alpha works on all below too; a panel has nothing else of it

    bool IsAnchored() const; // at any side
    // All sides to this object, with distances that count to the right and upwards. Null: to nothing.
    void SetAnchor(Transform* target, int left = 0, int bottom = 0, int right = 0, int top = 0);
    void UpdateAnchors(); // at once; else once a frame, where something changed
    float Alpha() const { return color->a; }
    void SetAlpha(float alpha) { color = Color(vec3(*color), alpha); }

    virtual Rect Area() const { return m_area; }
    std::array<vec3, 4> WorldCorners() const;  // bottom left, top left, top right, bottom right
    UIPanel* Panel() const;                    // the nearest at or above its object. Null: it is not to be seen
    virtual void Changed();                    // lays it out and draws it anew in this frame
    bool InSight() const;                      // active, and neither in front of the screen nor far behind it
    float AlphaAbove(const UIRect* end) const; // of all above it, as far as this one. Null: of all

    void Awake() override;
    void OnPlaced(bool rehung) override;
    void OnDestroy() override;

protected:
    friend class Screen;
    friend class UIPanel;
    virtual void SetArea(const Rect& area) { m_area = area; } // what its anchors say, in its parent's units
    virtual void Refresh() {}                                 // something changed; its anchors are settled
    void Renumber();                                          // counts as the newest
    void RefreshAgain();                                      // in the next frame
    Ref<UIRect> m_pOuter;                                     // the nearest widget or panel above
    Ref<UIPanel> m_pPanel;
    Screen* m_pScreen = nullptr;
    uint32_t m_nNumber = 0; // newer ones have higher numbers
    bool m_bStale = true;   // it shows something else than its canvas holds

private:
    void Settle();
    void Rehang();
    std::array<const Anchor*, 4> Anchors() const; // left, right, bottom, top
    void FindTargets();
    Rect m_area;
    Rect m_told; // where those that hang on it know it to be
    vec2 m_toldAt{0, 0};
    Ref<Transform> m_targets[4];
    Ref<UIRect> m_hangsOn[4];
    std::vector<Ref<UIRect>> m_followers; // hang on it
    bool m_bNoted = false;                // waits for the next layout
    bool m_bRehung = true, m_bFollowing = false;
};
}
