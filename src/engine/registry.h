// Components by name, for object templates, with the members that a text can set:
//     registry.Add<UILabel>("UILabel");
//     registry.Add<SphereCollider>("SphereCollider", "radius", &SphereCollider::radius);
#pragma once
#include "asset.h"
#include "scene.h"
#include <nlohmann/json_fwd.hpp>

namespace engine {

using AssetFinder = std::function<std::shared_ptr<Asset>(const std::string& name)>;

// One for each type of member; whoever registers members of other types declares theirs beside the type. They throw
// when the text does not fit.
void ReadValue(const nlohmann::ordered_json&, const AssetFinder&, bool&);
void ReadValue(const nlohmann::ordered_json&, const AssetFinder&, int&);
void ReadValue(const nlohmann::ordered_json&, const AssetFinder&, float&);
void ReadValue(const nlohmann::ordered_json&, const AssetFinder&, std::string&);
void ReadValue(const nlohmann::ordered_json&, const AssetFinder&, vec2&);
void ReadValue(const nlohmann::ordered_json&, const AssetFinder&, vec3&);
void ReadValue(const nlohmann::ordered_json&, const AssetFinder&, vec4&); // a colour: "#rrggbb", "#rrggbbaa"

class ComponentRegistry {
public:
    using Values = nlohmann::ordered_json;
    using Adder = std::function<void(GameObject&)>;

    template <class T, class... Members> void Add(std::string name, const Members&... members) {
        Kind& kind = m_kinds[std::move(name)];
        kind.add = [](GameObject& o) -> Component& { return o.Add<T>(); };
        AddMembers<T>(kind, members...);
    }
    Component* AddTo(GameObject& o, const std::string& name) const; // null: nobody knows this name
    // What adds such a component with these values, to be used as often as needed. Throws when it doesn't know them.
    Adder Prepare(const std::string& name, const Values&, const AssetFinder&) const;

private:
    using Setter = std::function<void(Component&)>;
    struct Kind {
        Component& (*add)(GameObject&) = nullptr;
        std::unordered_map<std::string, std::function<Setter(const Values&, const AssetFinder&)>> members;
    };
    template <class T> static void AddMembers(Kind&) {}
    template <class T, class Owner, class M, class... More>
    static void AddMembers(Kind& kind, const char* name, M Owner::*const& member, const More&... more) {
        kind.members[name] = [member](const Values& json, const AssetFinder& assets) -> Setter {
            M value{};
            ReadValue(json, assets, value);
            return [member, value](Component& c) { static_cast<T&>(c).*member = value; };
        };
        AddMembers<T>(kind, more...);
    }
    std::unordered_map<std::string, Kind> m_kinds;
};
}
