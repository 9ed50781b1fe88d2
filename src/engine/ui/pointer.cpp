/*
 * Tests whether a point hits an object's collider, and lets items be dragged as a picture of
 * themselves. OnDragStart may make a copy, OnDrag moves it and OnDragEnd passes on the object
 * under the pointer. m_pCopy tells whether a drag is under way, so the later steps do nothing if
 * it never began.
 */
#include "pointer.h"
#include "panel.h"
#include "screen.h"
#include "scroll.h"

namespace engine {

bool UIBoxCollider::Covers(vec2 own) const {
    auto* w = GetGameObject().Get<UIWidget>();
    Rect a{center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
    // Without a size of its own it takes the widget's area, and without a widget an empty one.
    if (size == vec2(0)) a = w ? w->Area() : Rect();
    return a.Contains(own);
}
bool UIBoxCollider::Contains(vec2 pixel) const {
    auto* camera = UICamera::ForLayer(GetWorld(), GetGameObject().layer);
    return camera && Working() && Covers(GetTransform().ToLocal(camera->ToWorld(pixel)));
}

// ---- dragged items

// What an object and all below show, as it stood at that moment.
class UICopy : public UIWidget {
public:
    void Take(Transform& from) {
        auto all = from.GetGameObject().GetInChildren<UIWidget>();
        // All quads go into one canvas, where later ones lie over earlier ones, so the lowest
        // widget comes first.
        std::ranges::sort(all, [](auto* a, auto* b) { return a->Under(*b); });
        for (auto* w : all) {
            size_t i = 0;
            for (auto& run : w->Shown().runs)
                for (; i < run.end; ++i) {
                    auto quad = w->Shown().quads[i];
                    // Corners change into the units of the dragged object, so the widgets below it
                    // keep their places relative to it.
                    for (auto& corner : quad.corners)
                        corner.at = from.ToLocal(w->GetTransform().ToWorld(vec3(corner.at, 0)));
                    m_copy.Add(run.texture, quad);
                }
        }
        Changed();
    }

private:
    void Paint(Canvas& canvas) override { canvas = m_copy; }
    Canvas m_copy;
};

void UIDragDropItem::OnDragStart() {
    vec2 way = glm::abs(Screen::Of(GetWorld()).Dragged());
    // A pull is horizontal when x moved more than y: 8 by 3 starts an item restricted to
    // Horizontal, 3 by 8 or 5 by 5 does not.
    if (restriction != DragRestriction::None && (restriction == DragRestriction::Horizontal) != (way.x > way.y)) return;
    OnDragDropStart();
}
void UIDragDropItem::OnDrag(vec2 units) {
    if (!m_pCopy) return;
    auto& t = m_pCopy->transform;
    t.SetLocalPosition(t.LocalPosition() + vec3(units, 0));
}
void UIDragDropItem::OnDragEnd() {
    if (!m_pCopy) return;
    auto& screen = Screen::Of(GetWorld());
    // With cloneOnDrag the item stays visible and could be found under the pointer itself, so it
    // is left out.
    OnDragDropRelease(screen.ObjectAt(screen.Pointer(), &GetGameObject()));
}
void UIDragDropItem::OnDestroy() { Finish(); }

void UIDragDropItem::OnDragDropStart() {
    auto& world = GetWorld();
    auto* root = world.Find<UIDragDropRoot>();
    auto& copy = world.Create(GetGameObject().name, root ? &root->GetTransform() : Screen::Of(world).Root());
    copy.SetLayer(GetGameObject().layer);
    copy.transform.SetLocalScale(kOne);
    copy.transform.SetPosition(GetTransform().Position());
    copy.Add<UIPanel>().sortingOrder = 10'000;
    // The picture is taken before the item's alpha is set to 0 below.
    copy.Add<UICopy>().Take(GetTransform());
    m_pCopy = &copy;
    if (auto* rect = GetGameObject().Get<UIRect>(); rect && !cloneOnDrag) {
        m_fAlpha = rect->Alpha();
        rect->SetAlpha(0);
    }
    // Keeps the same pull from also scrolling a view.
    for (auto* scroll : GetGameObject().GetAll<UIDragScrollView>()) scroll->enabled = false;
}
void UIDragDropItem::OnDragDropRelease(GameObject*) { OnDragDropEnd(); }
void UIDragDropItem::OnDragDropEnd() { Finish(); }
// Each end of a drag has to come here, or the copy remains and a hidden item stays at alpha 0. A
// second call does nothing, as m_pCopy is null by then. cloneOnDrag must keep its value during the
// drag, because it decides at both ends whether the alpha is touched.
void UIDragDropItem::Finish() {
    if (!m_pCopy) return;
    GetWorld().Destroy(m_pCopy);
    m_pCopy = nullptr;
    if (auto* rect = GetGameObject().Get<UIRect>(); rect && !cloneOnDrag) rect->SetAlpha(m_fAlpha);
    for (auto* scroll : GetGameObject().GetAll<UIDragScrollView>()) scroll->enabled = true;
}
}
