/*
 * Fills a script's registered fields with the components of the objects that bear their names. A
 * table gives for each kind its prefix, a way to find or add the component and a way to write the
 * field. BindFields walks the tree once and holds each object's name against that table.
 */
#include "bound.h"
#include "core/text.h"

namespace engine {
namespace {

struct Kind {
    std::string_view prefix;
    Object* (*part)(GameObject&);
    // ref must point to a Ref of this kind's type; registration sees to that by refusing names
    // with another prefix.
    void (*set)(void* ref, Object*);
};
template <class T> constexpr Kind KindOf() {
    return {kPrefix<T>,
            [](GameObject& o) -> Object* {
                auto* part = o.Get<T>();
                if constexpr (!std::same_as<T, Transform>)
                    if (!part) part = &o.Add<T>();
                return part;
            },
            [](void* ref, Object* part) { *static_cast<Ref<T>*>(ref) = static_cast<T*>(part); }};
}
constexpr Kind kKinds[] = {KindOf<UILabel>(),   KindOf<UIButton>(), KindOf<UISprite>(),
                           KindOf<UITexture>(), KindOf<UIWidget>(), KindOf<Transform>()};
}

void Bindable::BindFields(GameObject& root) {
    std::vector<std::pair<std::string, void*>> open;
    // The list is emptied as it is taken over, so a second call finds nothing to bind.
    for (auto& field : std::exchange(m_fields, {})) open.emplace_back(ToLower(field.name), field.ref);
    for (auto* t : root.GetInChildren<Transform>(true)) {
        auto& o = t->GetGameObject();
        std::string name = ToLower(o.name);
        for (auto& kind : kKinds) {
            if (!name.starts_with(kind.prefix)) continue;
            auto* part = kind.part(o);
            auto field = std::ranges::find(open, name, &std::pair<std::string, void*>::first);
            if (field == open.end()) continue;
            kind.set(field->second, part);
            // A filled field leaves the list, so a later object of the same name can't replace its
            // part.
            open.erase(field);
        }
    }
}

const std::string& TemplateName(GameObject& o) {
    constexpr std::string_view kClone = "(Clone)";
    // Takes off repeated endings too: Tip(Clone)(Clone) becomes Tip.
    for (size_t at; (at = o.name.find(kClone)) != o.name.npos;) o.name.erase(at, kClone.size());
    return o.name;
}
}
