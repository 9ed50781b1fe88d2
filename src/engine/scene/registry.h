// Components by name, for object templates, with the members that a text can set:
//     registry.Add<UILabel>("UILabel");
//     registry.Add<SphereCollider>("SphereCollider", "radius", &SphereCollider::radius);
// A member that refers to another object, or to a component of it, takes that object's path from the template's root; ""
// is the root itself.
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

void ForEachItem(const nlohmann::ordered_json&, const std::function<void(const nlohmann::ordered_json&)>&);
template <class T> void ReadValue(const nlohmann::ordered_json& list, const AssetFinder& assets, std::vector<T>& out) {
    ForEachItem(list, [&](auto& item) { ReadValue(item, assets, out.emplace_back()); });
}

// What a text gives for a member: its type, the type of the value that it wraps, or a path.
template <class M> struct Given { using Type = M; };
template <class M>
requires requires { typename M::Value; }
struct Given<M> {
    using Type = typename M::Value;
};
template <class T> struct Given<Ref<T>> { using Type = std::string; };
template <class T> struct Given<std::vector<Ref<T>>> { using Type = std::vector<std::string>; };

GameObject& PartAt(GameObject& root, const std::string& path); // throws when there is none
template <class T> void Refer(Ref<T>& out, GameObject& root, const std::string& path) {
    GameObject& part = PartAt(root, path);
    if constexpr (std::is_same_v<T, GameObject>)
        out = &part;
    else
        out = part.Get<T>();
}
template <class T> void Refer(std::vector<Ref<T>>& out, GameObject& root, const std::vector<std::string>& paths) {
    for (auto& path : paths) Refer(out.emplace_back(), root, path);
}

class ComponentRegistry {
public:
    using Values = nlohmann::ordered_json;
    using Links = std::vector<std::function<void(GameObject& root)>>; // for when the whole template stands
    using Adder = std::function<void(GameObject&, Links&)>;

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
    using Setter = std::function<void(Component&, Links&)>;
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
            return [member, value](Component& c, Links& links) {
                M& place = static_cast<Owner&>(c).*member;
                if constexpr (requires(GameObject & root) { Refer(place, root, value); })
                    links.push_back([&place, value](GameObject& root) { Refer(place, root, value); });
                else
                    place = value;
            };
        };
    }
    std::unordered_map<std::string, Kind> m_kinds;
};
}
