// A widget: what a panel is made of. A plain one shows nothing; it gives others their place, or takes the pointer.
#pragma once
#include "rect.h"

namespace engine {

ENUM(Pivot, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight);
inline vec2 PointOf(Pivot p) { return {int(p) % 3 * 0.5f, 1 - int(p) / 3 * 0.5f}; } // as a part of the rectangle
ENUM(AspectRatio, Free, BasedOnWidth, BasedOnHeight);

class UIWidget : public UIRect {
public:
    Property<Pivot> pivot{this, Pivot::Center}; // the point of the rectangle that lies at the object's position
    Property<int> width{this, 100}, height{this, 100};
    Property<int> depth{this}; // higher ones lie over others of their panel, and newer ones over equals
    Property<AspectRatio> keepAspectRatio{this};
    Property<float> aspectRatio{this, 1}; // width through height
    bool autoResizeBoxCollider = false;   // its touch area keeps the widget's size

    // Only kept here, for the buttons loaded under this widget:
    bool bColorSetting = false;
    Color szButtonDisabledColor{0, 0, 0, 1};

    Rect Area() const override;
    const Canvas& Shown() const { return m_canvas; } // in its own units
    bool Under(const UIWidget& o) const { return depth != o.depth ? depth < o.depth : m_nNumber < o.m_nNumber; }
    void ToFront(); // over all that are as deep
    void OnDestroy() override;

protected:
    void SetArea(const Rect&) override;
    void Refresh() override;
    virtual void Paint(Canvas&) {}                          // what it shows, in its own units
    float Scale() const { return glm::length(m_place.up); } // within its panel

private:
    friend class UIPanel;
    friend class Screen;
    struct Place { // its own units within the panel
        vec2 at{0, 0}, right{1, 0}, up{0, 1};
        vec2 ToPanel(vec2 p) const { return at + right * p.x + up * p.y; }
        vec2 FromPanel(vec2 p) const;
        bool operator==(const Place&) const = default;
    };
    Place FindPlace() const;
    Rect InPanel() const; // around it
    Place m_place;
    Canvas m_canvas;
    Ref<UIPanel> m_pJoined; // in whose list it is
    int m_nDepth = 0;       // there
    bool m_bWasEnabled = true;
};

Rect WidgetBounds(Transform&); // around all active widgets at and below an object, in its units
}
