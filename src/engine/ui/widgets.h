// All of the widget kit.
#pragma once
#include "button.h"
#include "label.h"
#include "panel.h"
#include "screen.h"
#include "scroll.h"
#include "sprite.h"
#include "tween.h"
#include "wayglide.h"

namespace engine {
class ComponentRegistry;

// All kinds by their names, with the members that object templates can set:
//     "UILabel": {"text": "Apk Version", "fontSize": 24, "pivot": "Left"}
void AddWidgets(ComponentRegistry&);
}
