// A text that scrolls when it is longer than its room. UI_Tip_Popup.layout shows how one is laid out.
#pragma once
#include "ui_base.h"

namespace KVR7 {

// After the holder's label was written. Another text begins at its top; so does the same, if that is forced.
inline void CheckScrollText(Transform* pHolder, bool bTheForcedInit) {
    constexpr float kMargin = 30;
    auto& holder = pHolder->GetGameObject();
    if (!holder.Get<UIScrollText>()) { // the text hangs from the holder's origin, and the holder shows what lies below
        const Rect view = holder.GetInChildren<UIBoxCollider>(true).at(0)->GetGameObject().Get<UIWidget>()->Area();
        auto& panel = *holder.Get<UIPanel>();
        panel.clipping = Clipping::SoftClip;
        panel.baseClipRegion = vec4(0, kMargin - view.height / 2, view.width, view.height);
        auto& label = *holder.GetInChildren<UILabel>(true).at(0);
        label.pivot = Pivot::Top;
        label.overflowMethod = Overflow::Height;
        holder.Add<UIScrollText>();
    }
    holder.Get<UIScrollText>()->CheckScroll(bTheForcedInit, kMargin, kMargin);
}
}
