// Components by name, for object templates: registry.Add<UILabel>("UILabel").
#pragma once
#include "scene.h"

namespace engine {

class ComponentRegistry {
public:
    template <class T> void Add(std::string name) {
        m_makers[std::move(name)] = [](GameObject& o) -> Component& { return o.Add<T>(); };
    }
    Component* AddTo(GameObject& o, const std::string& name) const { // null: nobody knows this name
        auto i = m_makers.find(name);
        return i == m_makers.end() ? nullptr : &i->second(o);
    }

private:
    std::unordered_map<std::string, Component& (*)(GameObject&)> m_makers;
};
}
