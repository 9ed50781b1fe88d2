// Gives the objects of a window the places and components that the template file (UIPrefabs_Binary.bytes) holds for
// them.
#pragma once
#include "engine/scene/registry.h"
#include "engine/ui/widgets.h"
#include "ui_templates/templates.h"

namespace KVR7 {

// Where the names in the settings lead. Each may answer with nothing; the widget then stays without.
struct TemplateAssets {
    std::function<engine::FontPtr(const std::string&)> GetFont;
    std::function<engine::UIAtlas*(const std::string&)> GetUIAtlas;
    std::function<std::vector<engine::SpritePtr>(const std::string&)> GetSprites; // of a sheet
};

// To the first object of each name at or below this one. What is not there is left out.
void ApplyTemplate(engine::GameObject& window, const UITemplate::UIObjects&, const engine::ComponentRegistry&,
                   const TemplateAssets&);

// What a record says of a component. Parts that belong to another kind of component are left out.
void SetInitInfo(engine::Component&, const UITemplate::UIScript&, const TemplateAssets&);

engine::Color GetColorFromHexCode(std::string_view); // "RRGGBBAA", also with # or 0x; all else is opaque black
// The nearest object at or above this one that has a rectangle. Null: none has.
engine::Transform* GetAnchorParent(engine::Transform*);
}
