// What the pointer can reach. A press goes to the topmost object under it that has a component derived from UITouch;
// all such components of the object hear of it until the release.
#pragma once
#include "callbacks.h"
#include "widget.h"

namespace engine {

class UITouch : public Component {
public:
    virtual void OnPress(bool /*pressed*/) {}
    virtual void OnClick() {}              // pressed and released on the same object, without a drag between
    virtual void OnHover(bool /*over*/) {} // pressed, the pointer comes over this object, whichever it was pressed on

    virtual bool TakesDrags() const { return false; } // now; else a pointer that slips still clicks
    virtual void OnDragStart() {}
    virtual void OnDrag(vec2 /*units*/) {} // moved since the last frame
    virtual void OnDragEnd() {}
};

// An area other than the widget's own. It lies as high as the object's widget, and needs one.
class UIBoxCollider : public UITouch {
public:
    vec2 center{0, 0}, size{0, 0};   // in units around the object's position; without a size, the widget's rectangle
    bool isTrigger = false;          // only kept
    bool Contains(vec2 pixel) const; // of the screen; false while it or its object is switched off
    bool Covers(vec2 own) const;     // in its own units
};

class UIEventTrigger : public UITouch {
public:
    Callbacks onPress, onRelease, onClick, onDragStart, onDragEnd, onHoverOver, onHoverOut;
    void OnPress(bool pressed) override {
        if (pressed)
            onPress();
        else
            onRelease();
    }
    void OnClick() override { onClick(); }
    void OnHover(bool over) override {
        if (over)
            onHoverOver();
        else
            onHoverOut();
    }
    bool TakesDrags() const override { return !onDragStart.Empty() || !onDragEnd.Empty(); }
    void OnDragStart() override { onDragStart(); }
    void OnDragEnd() override { onDragEnd(); }
};

ENUM(DragRestriction, None, Horizontal, Vertical);

// Makes its object movable. A copy of what the object shows follows the pointer, above all else, until it is released.
class UIDragDropItem : public UITouch {
public:
    bool cloneOnDrag = false;                            // false: the object itself is not to be seen meanwhile
    DragRestriction restriction = DragRestriction::None; // only drags that begin this way count

    bool TakesDrags() const override { return true; }
    void OnDragStart() override;
    void OnDrag(vec2) override;
    void OnDragEnd() override;
    void OnDestroy() override;

protected: // who overrides them calls these too
    virtual void OnDragDropStart();
    virtual void OnDragDropRelease(GameObject* under); // null: nothing there
    virtual void OnDragDropEnd();

private:
    void Finish();
    Ref<GameObject> m_pCopy; // null: nothing is dragged
    float m_fAlpha = 1;
};

class UIDragDropRoot : public Component {}; // dragged copies hang here

}
