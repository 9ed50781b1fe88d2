// Components by name, for object templates, with the members that a text can set:
//     registry.Add<UILabel>("UILabel");
//     registry.Add<SphereCollider>("SphereCollider", "radius", &SphereCollider::radius);
#pragma once
#include "core/enumeration.h"
#include "engine/assets/asset.h"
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
int ReadMember(const nlohmann::ordered_json&, std::string_view members);
template <Enumeration E> void ReadValue(const nlohmann::ordered_json& json, const AssetFinder&, E& out) {
    out = E(ReadMember(json, members_(out)));
}
template <class T>
void ReadValue(const nlohmann::ordered_json& json, const AssetFinder& assets, std::shared_ptr<T>& out) {
    std::string name;
    ReadValue(json, assets, name);
    out = std::dynamic_pointer_cast<T>(assets(name));
    if (!out) throw std::runtime_error("no such asset: " + name);
}

// What a text gives for a member: its type, or the type of the value that it wraps.
template <class M> struct Given { using Type = M; };
template <class M>
requires requires { typename M::Value; }
struct Given<M> {
    using Type = typename M::Value;
};

class ComponentRegistry {
public:
    using Values = nlohmann::ordered_json;
    using Adder = std::function<void(GameObject&)>;

    // Again with the same name: more members.
    template <class T, class... Members> void Add(std::string name, const Members&... members) {
        Kind& kind = m_kinds[std::move(name)];
        kind.add = [](GameObject& o) -> Component& { return o.Add<T>(); };
        AddMembers(kind, members...);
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
    static void AddMembers(Kind&) {}
    template <class Owner, class M, class... More>
    static void AddMembers(Kind& kind, const char* name, M Owner::*member, const More&... more) {
        AddMember(kind, name, member);
        AddMembers(kind, more...);
    }
    template <class Owner, class M> static void AddMember(Kind& kind, const char* name, M Owner::*member) {
        kind.members[name] = [member](const Values& json, const AssetFinder& assets) -> Setter {
            typename Given<M>::Type value{};
            ReadValue(json, assets, value);
            return [member, value](Component& c) { static_cast<Owner&>(c).*member = value; };
        };
    }
    std::unordered_map<std::string, Kind> m_kinds;
};
}
