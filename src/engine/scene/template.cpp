/*
 * Turns JSON descriptions of objects into templates that can be built many times. MakeTemplate
 * first reads the whole text into a tree of Nodes, where Prepare checks each component's name and
 * members and packs the values into an Adder. Each run of the template's build then walks that
 * tree, makes the child objects, adds the components and sets their values. The links gathered on
 * the way run last, when the whole copy stands.
 */
#include "template.h"
#include "engine/drawing/particles.h"
#include "engine/drawing/shapes.h"
#include "engine/drawing/stage.h"
#include "engine/motion/animation.h"
#include "engine/motion/bodies.h"
#include "engine/motion/paths.h"
#include "engine/platform/beside.h"
#include <nlohmann/json.hpp>

namespace engine {

using Json = nlohmann::ordered_json;

// ---- values

void ReadValue(const Json& json, const AssetFinder&, bool& out) { out = json; }
void ReadValue(const Json& json, const AssetFinder&, int& out) { out = json; }
void ReadValue(const Json& json, const AssetFinder&, float& out) { out = json; }
void ReadValue(const Json& json, const AssetFinder&, std::string& out) { out = json; }
// A short array throws through at(); numbers beyond the second are ignored.
void ReadValue(const Json& json, const AssetFinder&, vec2& out) { out = {json.at(0), json.at(1)}; }
void ReadValue(const Json& json, const AssetFinder&, vec3& out) { out = {json.at(0), json.at(1), json.at(2)}; }
// A colour is written as text; an array of four numbers throws here.
void ReadValue(const Json& json, const AssetFinder&, vec4& out) { out = ReadColor(json.get<std::string>()); }

void ForEachItem(const Json& list, const std::function<void(const Json&)>& read) {
    for (auto& item : list) read(item);
}

// Tries the values 0 to 99 until EnumName gives the wanted name, so a member with a negative or
// higher value is not found and ends in the throw.
int ReadMember(const Json& json, std::string_view members) {
    std::string name = json;
    for (int value = 0; value < 100; ++value)
        if (EnumName(members, value) == name) return value;
    throw std::runtime_error(name + " is none of: " + std::string(members));
}

using Parts = std::vector<MeshRenderer::Part>;
// Holds the place of meshes that may still be in the making. The conversion waits for them and
// throws again whatever make threw; a shared_future can be copied and read more than once.
struct PartsToCome {
    std::shared_future<Parts> made;
    operator const Parts&() const { return made.get(); }
};
template <> struct Given<Parts> { using Type = PartsToCome; };

// {"Hips/Head": [shapes], "": [shapes of the object itself]}
static void ReadValue(const Json& json, const AssetFinder&, PartsToCome& out) {
    // Copies the json, because make may run after the caller's is gone.
    auto make = [json] {
        Parts parts;
        for (auto& [at, shapes] : json.items()) parts.push_back({MakeMesh(shapes), at});
        return parts;
    };
    // What needs several lists is a place, and takes most of a frame. Nobody waits for it before the first copy, which
    // then says what is wrong with it.
    if (std::ranges::any_of(json, &Json::is_object)) {
        out.made = Beside(make);
    } else {
        // A promise kept at once gives the same kind of future as Beside. Here make runs before
        // ReadValue returns, so a bad shape throws while the template is read, not at the first
        // copy.
        std::promise<Parts> made;
        made.set_value(make());
        out.made = made.get_future();
    }
}
// {"model": "Hero_Warrior", "motions": an asset's name or the motions themselves, "pace": 1}
static void ReadValue(const Json& json, const AssetFinder& assets, std::shared_ptr<const AnimationSet>& out) {
    // The at() below throws if "motions" is missing; the unchecked json["motions"] after it relies
    // on that.
    std::shared_ptr<const MotionSet> motions;
    if (json.at("motions").is_string())
        ReadValue(json["motions"], assets, motions);
    else
        motions = std::make_shared<const MotionSet>(json["motions"]);
    out = AnimationSet::Of(json.at("model"), motions, json.value("pace", 1.f));
}

// Each name is the key in the text, followed by pairs of a member's key and the field it fills.
// The two may differ: "material" fills sharedMaterial. A member not listed here can't be set from
// a text, as Prepare throws for it.
void AddSceneComponents(ComponentRegistry& r) {
    r.Add<Camera>("Camera", "fieldOfView", &Camera::fieldOfView, "orthographicSize", &Camera::orthographicSize,
                  "nearClip", &Camera::nearClip, "farClip", &Camera::farClip, "depth", &Camera::depth, "clear",
                  &Camera::clear, "background", &Camera::background);
    r.Add<MeshRenderer>("MeshRenderer", "parts", &MeshRenderer::parts, "material", &MeshRenderer::sharedMaterial,
                        "color", &MeshRenderer::color, "facing", &MeshRenderer::facing);
    r.Add<Sunlight>("Sunlight", "color", &Sunlight::color, "ambient", &Sunlight::ambient);
    r.Add<SphereCollider>("SphereCollider", "radius", &SphereCollider::radius, "center", &Collider::center, "trigger",
                          &Collider::trigger, "sensor", &Collider::sensor);
    r.Add<BoxCollider>("BoxCollider", "size", &BoxCollider::size, "center", &Collider::center, "trigger",
                       &Collider::trigger, "sensor", &Collider::sensor);
    r.Add<CapsuleCollider>("CapsuleCollider", "radius", &CapsuleCollider::radius, "height", &CapsuleCollider::height,
                           "center", &Collider::center, "trigger", &Collider::trigger, "sensor", &Collider::sensor);
    r.Add<Rigidbody>("Rigidbody", "mass", &Rigidbody::mass, "drag", &Rigidbody::drag);
    r.Add<Ground>("Ground", "size", &Ground::size);
    r.Add<NavAgent>("NavAgent", "speed", &NavAgent::speed, "radius", &NavAgent::radius, "priority",
                    &NavAgent::priority);
    r.Add<Animator>("Animator", "animations", &Animator::animations);
    r.Add<ClipPlayer>("ClipPlayer", "animations", &ClipPlayer::animations, "playOnAwake", &ClipPlayer::playOnAwake);
    using P = ParticleSystem;
    r.Add<P>("ParticleSystem", "duration", &P::duration, "loop", &P::loop, "playOnAwake", &P::playOnAwake, "rate",
             &P::rate, "burst", &P::burst, "life", &P::life, "speed", &P::speed, "size", &P::size, "endSize",
             &P::endSize, "color", &P::color, "endColor", &P::endColor, "fadeIn", &P::fadeIn, "spread", &P::spread,
             "cone", &P::cone, "pull", &P::pull, "material", &P::material);
}

// ---- components by name

Component* ComponentRegistry::AddTo(GameObject& o, const std::string& name) const {
    auto found = m_kinds.find(name);
    return found == m_kinds.end() ? nullptr : &found->second.add(o);
}

// Reads all values now, so the Adder it returns has only to add and set. Errors gather their place
// on the way out: a bad radius becomes "SphereCollider.radius: ..." here, and the Node puts its
// object's name before that.
ComponentRegistry::Adder ComponentRegistry::Prepare(const std::string& name, const Values& values,
                                                    const AssetFinder& assets) const {
    auto found = m_kinds.find(name);
    if (found == m_kinds.end()) throw std::runtime_error("no such component: " + name);
    std::vector<Setter> setters;
    for (auto& [member, value] : values.items()) {
        auto known = found->second.members.find(member);
        if (known == found->second.members.end()) throw std::runtime_error(name + " has no " + member);
        try {
            setters.push_back(known->second(value, assets));
        } catch (const std::exception& e) { throw std::runtime_error(name + "." + member + ": " + e.what()); }
    }
    // Holds copies of add and the setters, so it needs neither the registry's entry nor the json
    // later.
    return [add = found->second.add, setters](GameObject& o, Links& links) {
        Component& component = add(o);
        for (const Setter& set : setters) set(component, links);
    };
}

// An empty path means the root itself. Inactive parts are found too, and a path that leads nowhere
// throws, so callers always get an object.
GameObject& PartAt(GameObject& root, const std::string& path) {
    auto* found = path.empty() ? &root.transform : root.transform.Find(path);
    if (!found) throw std::runtime_error(root.name + " has no " + path);
    return found->GetGameObject();
}

// ---- objects

namespace {

// One object as read from the text; the defaults here stand for absent keys. Build is const, so
// one Node serves any number of copies.
struct Node {
    std::string name, layer, tag;
    bool active = true;
    vec3 position{0}, scale{1};
    quat rotation = kNoRotation;
    std::vector<ComponentRegistry::Adder> components;
    std::vector<Node> children;

    // Keys come in the order of the text, as Json is an ordered_json, and components are added in
    // that order. A key that is none of the fixed words counts as a component, so a misspelt
    // "layr" ends in "no such component: layr".
    Node(std::string objectName, const Json& json, const ComponentRegistry& registry, const AssetFinder& assets)
        : name(std::move(objectName)) {
        for (auto& [key, value] : json.items()) {
            if (key == "layer") {
                layer = value;
            } else if (key == "tag") {
                tag = value;
            } else if (key == "active") {
                active = value;
            } else if (key == "at") {
                ReadValue(value, assets, position);
            } else if (key == "turn") {
                vec3 degrees;
                ReadValue(value, assets, degrees);
                rotation = Euler(degrees);
            } else if (key == "scale") {
                // A single number scales all axes: 2 gives (2, 2, 2).
                if (value.is_number())
                    scale = vec3(value.get<float>());
                else
                    ReadValue(value, assets, scale);
            } else if (key == "children") {
                for (auto& [child, about] : value.items()) children.emplace_back(child, about, registry, assets);
            } else {
                try {
                    components.push_back(registry.Prepare(key, value, assets));
                } catch (const std::exception& e) { throw std::runtime_error(name + ": " + e.what()); }
            }
        }
    }

    void Build(GameObject& o, ComponentRegistry::Links& links) const {
        // The layer stays a name until now because each World hands out its own numbers.
        if (!layer.empty()) o.layer = o.world.Layer(layer);
        o.tag = tag;
        o.transform.SetLocalPosition(position);
        o.transform.SetLocalRotation(rotation);
        o.transform.SetLocalScale(scale);
        for (auto& add : components) add(o, links);
        for (const Node& child : children) child.Build(o.world.Create(child.name, &o.transform), links);
        // Switched off only after all below it is built. The children keep their own active state.
        if (!active) o.SetActive(false);
    }
};

}

std::unique_ptr<Template> MakeTemplate(const std::string& name, const Json& json, const ComponentRegistry& registry,
                                       const AssetFinder& assets) {
    auto made = std::make_unique<Template>();
    made->name = name;
    // The Node is made along with this lambda, so errors in the text throw from MakeTemplate.
    // Copies of the function share the one tree.
    made->build = [node = std::make_shared<const Node>(name, json, registry, assets)](GameObject& o) {
        // Fresh for each copy. The links get the root after Build is done, so they can reach parts
        // that come later in the text than the component that refers to them.
        ComponentRegistry::Links links;
        node->Build(o, links);
        for (auto& link : links) link(o);
    };
    return made;
}
}
