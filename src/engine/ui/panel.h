// A panel shows the widgets below it as one picture: cut off at its region's edges and laid over what is deeper.
#pragma once
#include "rect.h"

namespace engine {
class UIWidget;

ENUM(Clipping, None = 0, TextureMask = 1, SoftClip = 3, ConstrainButDontClip = 4);
ENUM(RenderQueue, Automatic, StartAt, Explicit);

class UIPanel : public UIRect {
public:
    // Which panel lies over another: the sorting order decides, then the queue, then the depth, then which is the
    // newer. A panel within another never lies under it.
    Property<int> sortingOrder{this}, depth{this};
    Property<RenderQueue> renderQueue{this};
    Property<int> startingRenderQueue{this, kQueue}; // where the queue is not automatic

    Property<Clipping> clipping{this};
    Property<vec4> baseClipRegion{this, vec4(0)}; // middle and size; without a size it is the whole screen
    Property<vec2> clipOffset{this, vec2(0)};     // moves the region; a scrolled panel moves the other way
    Property<vec2> clipSoftness{this, vec2(4)};   // how wide the strip is in which the content fades, if soft
    bool cullWhileDragging = true;                // only kept

    Rect Area() const override; // the region
    vec2 ViewSize() const { return {Area().width, Area().height}; }
    const std::vector<UIWidget*>& Widgets() const; // active ones, lowest first
    Rect Bounds() const;                           // around all that are enabled
    // What it and all panels above leave to be seen, in its own units; an empty one: all. None: nothing.
    std::optional<Rect> Cut() const;

    void Awake() override;
    void OnDestroy() override;

private:
    friend class Screen;
    friend class UIWidget;
    static constexpr int kQueue = 3000;
    void SetArea(const Rect&) override;
    void Refresh() override;
    void Join(UIWidget&);
    void Leave(UIWidget&);
    void Build();
    void Draw(Frame&);
    GameObject* ObjectAt(vec3 world, uint32_t layers, const GameObject* except) const;
    mutable std::vector<UIWidget*> m_widgets;
    mutable bool m_bSorted = true;
    Canvas m_canvas;
    using Order = std::array<int, 6>;
    Order m_order{}; // higher ones lie over lower ones
};
}
