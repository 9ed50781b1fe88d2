/*
 * Turns presses and drags on an icon into messages that carry its item or the windows involved. A
 * draggable icon tells of a press at once, any other only after the finger has rested on it. The
 * drag handlers post their message first and then let UIDragDropItem do the moving.
 */
#include "drag_item.h"
#include "app/messages/items.h"

namespace KVR7 {

void DragableItem::OnPress(bool bThePressed) {
    // Releases count too, so that a waiting TellOfRest notices them. A release is told at once,
    // even after a tap whose press was never told.
    ++m_nTouches;
    if (bThePressed) m_bRested = false;
    if (bThePressed && !m_bDragable)
        StartRoutine(TellOfRest());
    else
        Tell(bThePressed);
}
Routine DragableItem::TellOfRest() { // a mere tap must not flash the comparison over the pack
    constexpr double kRest = 0.3;
    const auto nTouches = m_nTouches;
    co_await Seconds(kRest);
    // A press that makes the count 1 and a release within 0.3 seconds that makes it 2 end the wait
    // silently.
    if (nTouches != m_nTouches) co_return;
    m_bRested = true;
    Tell(true);
}
void DragableItem::Tell(bool bThePressed) {
    Post<_Msg4Client_DragableItem_ButtonOnPress>([&](auto& msg) {
        msg.bOnPress = bThePressed;
        // Only a press carries the item; a release leaves that field as the message has it.
        if (bThePressed) msg.m_ItemData = m_ItemData;
    });
}
void DragableItem::OnDragStart() { // also comes when a list under it takes the drag
    if (m_bDragable) UIDragDropItem::OnDragStart();
}
void DragableItem::OnDragDropStart() {
    Post<_Msg4Client_StartDragItem>([&](auto& msg) { msg.pDragItem = GetGameObject().GetInParents<UI_Base>(); });
    // Anchors would pull the icon back to its place while the finger moves it; OnDragDropEnd lets
    // them work again.
    HoldAnchors(true);
    UIDragDropItem::OnDragDropStart();
}
void DragableItem::OnDragDropRelease(GameObject* pTheSurface) {
    Post<_Msg4Client_DragDropItem>([&](auto& msg) {
        msg.pDragItem = GetGameObject().GetInParents<UI_Base>();
        msg.pDropItem = pTheSurface ? pTheSurface->GetInParents<UI_Base>() : nullptr;
    });
    UIDragDropItem::OnDragDropRelease(pTheSurface);
}
void DragableItem::OnDragDropEnd() {
    HoldAnchors(false);
    UIDragDropItem::OnDragDropEnd();
}
void DragableItem::HoldAnchors(bool bTheValue) {
    if (auto* pRect = GetGameObject().Get<UIRect>()) pRect->stopUpdateAnchor = bTheValue;
}

void SetTouchable(UIButton& button, bool bTheValue) {
    if (button.IsEnabled() != bTheValue) button.SetEnabled(bTheValue);
    for (auto* pTouch : button.GetGameObject().GetAll<UITouch>()) pTouch->enabled = bTheValue;
}
}
