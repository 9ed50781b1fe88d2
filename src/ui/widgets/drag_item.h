// What makes an icon draggable. It only tells what the finger does; the screen under it decides what that means.
#pragma once
#include "engine/ui/button.h"
#include "state/item_data.h"
#include "ui/ui_base.h"

namespace KVR7 {

class DragableItem : public UIDragDropItem {
public:
    ItemData m_ItemData;     // that a press tells of
    bool m_bDragable = true; // false: it only tells of a finger that rests on it
    bool m_bRested = false;  // the latest one did: who compares has not chosen, so that is no tap
    void Set_ItemInfo(const ItemData& TheItemData) { m_ItemData = TheItemData; }
    void OnPress(bool bThePressed) override;
    bool TakesDrags() const override { return m_bDragable; }

private:
    void Tell(bool bThePressed);
    Routine TellOfRest();
    void OnDragStart() override;
    void OnDragDropStart() override;
    void OnDragDropRelease(GameObject* pTheSurface) override;
    void OnDragDropEnd() override;
    void HoldAnchors(bool);
    uint32_t m_nTouches = 0; // presses and releases so far
};

// Unlike one that is merely disabled, a button that is not touchable lets taps through to what it lies on.
void SetTouchable(UIButton&, bool);
}
