// All widgets of a world as one picture: lays out what changed, hands over what is to be seen, and brings pointer and
// keys to what lies under them.
#pragma once
#include "engine/platform/input.h"
#include "engine/scene/app.h"
#include "rect.h"

namespace engine {
class UICamera;
class UIInput;
class UIRoot;
class UITouch;

class Screen {
public:
    static Screen& Of(World&); // begins with the first widget and ends with the world
    void Join(App&, Input&);   // takes its places in the frame, after whoever brings the input's next frame

    void Handle(Input&);
    void LayOut();
    void Draw(Frame&); // adds the panels, lowest first

    Rect Area() const;       // of the whole screen, in units around the root
    Transform* Root() const; // below it lie the widgets; null: a unit is a pixel
    // The topmost object there that takes the pointer; null: none.
    GameObject* ObjectAt(vec2 pixel, const GameObject* except = nullptr);
    vec2 Pointer() const { return m_pointer; } // in pixels
    bool Held() const { return m_bHeld; }
    vec2 Dragged() const; // way of the pointer since it was pressed, in units

private:
    friend class World;
    friend class UIInput;
    friend class UIPanel;
    friend class UIRect;
    friend class UIRoot;
    explicit Screen(World& world) : m_world(world) {}
    bool ComesTooSoon(const GameObject& pressed) const;
    void Press();
    void Drag(vec2 way);
    void Release();
    void Hover(GameObject*);
    void SortPanels();
    vec2 ToPixel(vec3) const;

    World& m_world;
    vec2 m_size{0, 0}; // of the screen, when all was laid out for it
    std::vector<Ref<UIRect>> m_changed, m_settling, m_later;
    std::vector<UIPanel*> m_panels;
    uint32_t m_nRects = 0;
    bool m_bSorted = false; // the panels are, lowest first
    Ref<UIRoot> m_pRoot;

    vec2 m_pointer{0, 0}, m_pressedAt{0, 0};
    Ref<GameObject> m_pPressed, m_pHovered;
    std::vector<Ref<UITouch>> m_touched; // heard of the press
    bool m_bHeld = false, m_bDragging = false;
    Ref<UIPanel> m_pClicked; // holds what was clicked last
    double m_fSinceClick = 1e9;
    Ref<UIInput> m_pTyping; // takes what is typed
};

// Fits the design size to the screen: below it a unit is 1/1600 of the screen's width.
class UIRoot : public Component {
public:
    int manualWidth = 1600, manualHeight = 1000;
    bool fitWidth = true;       // false: the height fits
    float ActiveHeight() const; // of the screen, in units
    void UpdateScale();
    void Awake() override;
};

// Beside the camera that shows the widgets: through it the pointer reaches them.
class UICamera : public Listed<UICamera> {
public:
    static constexpr float kNear = -2, kFar = 10; // clip planes: what lies elsewhere is neither seen nor touched
    uint32_t eventReceiverMask = ~0u;             // bit n: the pointer reaches layer n
    vec3 ToWorld(vec2 pixel) const;
    static UICamera* ForLayer(World&, int layer); // null: none
};

// Holds its object at a side of the screen.
class UIAnchor : public Component {
public:
    enum class Side : int32_t { BottomLeft, Left, TopLeft, Top, TopRight, Right, BottomRight, Bottom, Center };
    Side side = Side::Center;
    vec2 pixelOffset{0, 0};
    void LateUpdate() override;
};
}
