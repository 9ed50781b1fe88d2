// Panels whose content the player drags.
#pragma once
#include "pointer.h"

namespace engine {
class UILabel;

// Moves its object's panel, and the panel's region the other way.
class UIScrollView : public Component {
public:
    enum class Movement : int32_t { Horizontal, Vertical, Unrestricted };
    enum class DragEffect : int32_t { None, Momentum, MomentumAndSpring }; // springs: can be dragged beyond its ends
    Movement movement = Movement::Horizontal;
    DragEffect dragEffect = DragEffect::MomentumAndSpring;
    bool restrictWithinPanel = true;     // the content stays where it fills the region
    bool disableDragIfFits = false;      // not to be dragged while all of it is to be seen
    Pivot contentPivot = Pivot::TopLeft; // where content smaller than the region lies

    bool CanMove() const;
    void MoveRelative(vec2 units);
    // Brings content that was dragged too far back. False: it was not.
    bool RestrictWithinBounds(bool instant, bool horizontal = true, bool vertical = true);
    void ResetPosition(); // to where the content begins
    void Press(bool);
    void Drag(vec2 units);
    void LateUpdate() override;

private:
    vec2 Way() const; // 1 for each direction that it moves in
    vec2 TooFar() const;
    vec2 m_speed{0, 0}; // units a second
    bool m_bHeld = false, m_bReturns = false;
};

// Drags on this object scroll a view.
class UIDragScrollView : public UITouch {
public:
    Ref<UIScrollView> scrollView; // null: the nearest above
    void OnPress(bool) override;
    bool TakesDrags() const override;
    void OnDrag(vec2) override;

private:
    UIScrollView* View() const;
};

// Puts its children into rows and columns, once, when it starts.
class UIGrid : public Component {
public:
    enum class Arrangement : int32_t { Horizontal, Vertical }; // the way in which a line of cells goes
    Arrangement arrangement = Arrangement::Horizontal;
    int maxPerLine = 0; // 0: all in one line
    float cellWidth = 200, cellHeight = 200;
    bool hideInactive = false; // inactive ones are not listed and get no cell

    std::vector<Transform*> GetChildList() const; // in order
    void Reposition();
    void Start() override { Reposition(); }
};

// A label that can be dragged up and down where its text is higher than the panel around it.
class UIScrollText : public Component {
public:
    bool Initialize(); // looks for its parts, until it has them
    // Lays itself out anew and, if forced or if the text is another, goes back to its top. The two sizes: how far the
    // panel lies below half its height, with a text that has to scroll and with one that fits.
    void CheckScroll(bool bTheForcedInit, float fTheViewSize, float fTheViewSizeFit);
    void Move(); // to m_fTargetYValue
    void LateUpdate() override;

    bool m_bNowScroll = false;
    float m_fTargetYValue = 0, m_fLimitMinY = 0, m_fLimitMaxY = 0;
    std::string m_strText; // that of the last time

private:
    Ref<UILabel> lbl_TargetLabel;
    Ref<UIBoxCollider> m_pTouchArea;
    Ref<UIPanel> m_pUIPanel, m_pParentPanel;
    Ref<Transform> trn_ScrollTarget;
    vec2 m_vPrePosition{0, 0};
    bool m_bInitialized = false;
};
}
