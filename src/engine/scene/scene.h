// The scene: game objects in a tree, each with a pose and with components that give it behaviour. The World owns all;
// whoever keeps one across frames holds a Ref.
#pragma once
#include "engine/platform/log.h"
#include "maths.h"
#include "object.h"
#include "routine.h"
#include <memory>
#include <typeindex>
#include <unordered_map>

namespace engine {
struct AnimationEvent;
class Collider;
class GameObject;
class Transform;
class World;

class Component : public Object {
public:
    GameObject& GetGameObject() const { return *m_pObject; } // also after its end, while a routine pins the storage
    Transform& GetTransform() const;
    World& GetWorld() const;
    Task StartRoutine(Routine, std::string tag = {}); // with this as its owner

    bool enabled = true;  // false: no per-frame steps
    bool Working() const; // enabled, and its object is active with all above it

    // The hooks. Each component of an inactive object misses its per-frame steps; Start comes before the first of them.
    virtual void Awake() {} // inside the call that adds it, once in its life
    virtual void Start() {}
    virtual void FixedUpdate() {} // every 0.02 s of game time
    virtual void Update() {}
    virtual void LateUpdate() {}
    virtual void OnTriggerEnter(Collider&) {}
    virtual void OnTriggerExit(Collider&) {}
    virtual void OnAnimationEvent(const AnimationEvent&) {} // a clip that plays on its object passes one
    virtual void OnResume() {}                              // the player comes back to the game
    virtual void OnDestroy() {}                             // at the end of the frame; the whole object still stands
    // The object moved, came or went, or it has others above it now. Called in the middle of that: only take note. After
    // a move it comes again only once somebody asked for the new Matrix.
    virtual void OnPlaced(bool /*rehung*/) {}

private:
    friend class GameObject;
    friend class World;
    Object& Storage() override;
    GameObject* m_pObject = nullptr;
    bool m_bStarted = false, m_bEnded = false;
};

// A component that its world lists for who works on all of its kind: class Camera : public Listed<Camera>, then
// world.All<Camera>().
template <class T> class Listed : public Component {
public:
    void Awake() override;
    void OnDestroy() override;
};

class Transform : public Component {
public:
    vec3 LocalPosition() const { return m_position; }
    quat LocalRotation() const { return m_rotation; }
    vec3 LocalScale() const { return m_scale; }
    void SetLocalPosition(vec3);
    void SetLocalRotation(quat);
    void SetLocalScale(vec3);

    vec3 Position() const { return vec3(Matrix()[3]); }
    quat Rotation() const;
    vec3 Scale() const; // exact while no turned parent is scaled unevenly
    void SetPosition(vec3);
    void SetRotation(quat);
    vec3 Forward() const { return Rotation() * kForward; }
    vec3 Right() const { return Rotation() * kRight; }
    vec3 Up() const { return Rotation() * kUp; }
    void LookAt(vec3 target, vec3 up = kUp) { SetRotation(LookRotation(target - Position(), up)); }

    const mat4& Matrix() const; // local to world
    vec3 ToWorld(vec3 local) const { return vec3(Matrix() * vec4(local, 1)); }
    vec3 ToLocal(vec3 world) const;

    Transform* Parent() const { return m_pParent; }
    const std::vector<Transform*>& Children() const { return m_children; }
    void SetParent(Transform*, bool keepWorld = true); // as its last child; null: to the top
    bool IsWithin(const Transform&) const;             // the same or below
    Transform* Find(std::string_view path) const;      // "Panel/btn_Close", inactive ones too

private:
    friend class GameObject;
    friend class World;
    void Changed();
    void Rehung();
    vec3 m_position = kZero, m_scale = kOne;
    quat m_rotation = kNoRotation;
    mutable mat4 m_matrix{1};
    mutable bool m_bChanged = false; // m_matrix is old, and so are those of all below
    Transform* m_pParent = nullptr;
    std::vector<Transform*> m_children;
};

class GameObject : public Object {
public:
    World& world;
    Transform transform;
    int layer = 0;
    std::string tag;

    template <class T> T& Add();
    template <class T> T* Get() const;                                       // the first such component
    template <class T> std::vector<T*> GetAll() const;                       // all of them
    template <class T> T* GetInParents() const;                              // the nearest, itself included
    template <class T> std::vector<T*> GetInChildren(bool inactive = false); // itself first, parents before children

    // Calls a hook of each of its components: o.Call(&Component::OnTriggerEnter, collider).
    template <class P> void Call(void (Component::*hook)(P), std::type_identity_t<P> argument);

    void SetActive(bool);
    bool Active() const { return m_bActive; }                 // its own state
    bool ActiveInHierarchy() const { return m_bInHierarchy; } // and that of all above
    uint32_t Activations() const { return m_nActivations; }   // counts how often it became active
    void SetLayer(int, bool withChildren = false);

private:
    friend class Component;
    friend class Transform;
    friend class World;
    GameObject(World&, std::string name);
    void Adopt(std::unique_ptr<Component>, uint8_t steps);
    void RefreshActive();
    void Placed(bool rehung);
    void Unpinned() override;
    std::vector<std::unique_ptr<Component>> m_components, m_gone; // gone: destroyed, but pinned by a routine
    bool m_bActive = true, m_bInHierarchy = true, m_bEnded = false;
    bool m_bListens = false; // a component wants to know of OnPlaced
    uint32_t m_nActivations = 1;
};

// How to build one kind of object: adds components and children to a new one.
class Template : public Object {
public:
    std::function<void(GameObject&)> build;
};

class World {
public:
    World();
    ~World();
    static World* Current() { return s_pCurrent; } // the latest that lives; null: none
    bool quit = false;                             // set by whoever ends the game
    void AtEnd(std::function<void()>);             // for what lives as long as the world but not in it

    GameObject& Create(std::string name, Transform* parent = nullptr);
    // Named "Template(Clone)". All parts stand when the first Awake runs, parents' before children's.
    GameObject& Instantiate(const Template&, Transform* parent = nullptr);
    void Destroy(GameObject*); // with all below, at the end of the frame
    void Destroy(Component*);

    GameObject* Find(std::string_view path) const; // "/InitScript/Camera", inactive ones too
    GameObject* FindTagged(std::string_view tag) const;
    template <class T> T* Find(bool inactive = false) const; // the first, parents before children
    template <class T> std::vector<T*>& All(); // of a Listed kind, in the order of creation; inactive ones too
    const std::vector<Transform*>& Roots() const { return m_roots; }
    int Layer(std::string_view name); // a new name gets the next number; 0 is where objects begin

    // What else lives beside the scene, by type: input, bodies, the renderer. Null if this run has none.
    template <class S> void Provide(S& service) { m_services[typeid(S)] = &service; }
    template <class S> S* Service() const {
        auto i = m_services.find(typeid(S));
        return i == m_services.end() ? nullptr : static_cast<S*>(i->second);
    }
    template <class S> S& Own(); // the one S that belongs to this world: made when first asked for, gone with the world

    double delta = 0, realDelta = 0; // seconds of this frame: of game time, unscaled
    vec2 screen{1600, 900};          // size of what the player looks at, in pixels

    // The steps of a frame; App calls them.
    void FixedUpdate();
    void Start();
    void Update();
    void LateUpdate();
    void EndFrame(); // what was destroyed goes
    void Resume();

private:
    friend class GameObject;
    friend class Transform;
    enum Steps : uint8_t { kStart = 1, kFixed = 2, kUpdate = 4, kLate = 8, kPlaced = 16 };
    template <class T> static constexpr uint8_t StepsOf();
    void Added(Component&, uint8_t steps);
    void Step(std::vector<Component*>&, void (Component::*hook)(), const char* name);
    void End(GameObject&, std::vector<GameObject*>& all);

    std::vector<Transform*> m_roots;
    std::vector<Component*> m_starts, m_fixed, m_updates, m_lates; // in the order of creation
    std::vector<Component*> m_awakes;                              // of the template being built
    int m_nBuilding = 0;
    std::vector<GameObject*> m_endingObjects;
    std::vector<Component*> m_endingComponents;
    std::vector<std::string> m_layers{"Default"};
    std::unordered_map<std::type_index, void*> m_services;
    std::unordered_map<std::type_index, std::shared_ptr<void>> m_lists;
    std::vector<std::function<void()>> m_atEnd;
    static inline World* s_pCurrent = nullptr;
    World* const m_pOuter;

public:
    Scheduler routines; // last, so that they end before all else here
};

inline Transform& Component::GetTransform() const { return m_pObject->transform; }
inline World& Component::GetWorld() const { return m_pObject->world; }
inline bool Component::Working() const { return enabled && m_pObject->ActiveInHierarchy(); }

// A hook that T inherits unchanged from Component needs no calls.
template <class T> constexpr uint8_t World::StepsOf() {
    using Hook = void (Component::*)();
    uint8_t steps = kStart | kFixed | kUpdate | kLate | kPlaced;
    if constexpr (requires { requires std::same_as<decltype(&T::Start), Hook>; }) steps &= ~kStart;
    if constexpr (requires { requires std::same_as<decltype(&T::FixedUpdate), Hook>; }) steps &= ~kFixed;
    if constexpr (requires { requires std::same_as<decltype(&T::Update), Hook>; }) steps &= ~kUpdate;
    if constexpr (requires { requires std::same_as<decltype(&T::LateUpdate), Hook>; }) steps &= ~kLate;
    if constexpr (requires { requires std::same_as<decltype(&T::OnPlaced), void (Component::*)(bool)>; })
        steps &= ~kPlaced;
    return steps;
}

template <class T> T& GameObject::Add() {
    auto component = std::make_unique<T>();
    auto& added = *component;
    Adopt(std::move(component), World::StepsOf<T>());
    return added;
}
template <class T> T* GameObject::Get() const {
    if constexpr (std::same_as<T, Transform>)
        return const_cast<Transform*>(&transform);
    else
        for (auto& c : m_components)
            if (auto* found = dynamic_cast<T*>(c.get())) return found;
    return nullptr;
}
template <class P> void GameObject::Call(void (Component::*hook)(P), std::type_identity_t<P> argument) {
    for (size_t i = 0; i < m_components.size(); ++i) { // a hook may add more
        auto& c = *m_components[i];
        if (!c.m_bEnded) Guard(name, [&] { (c.*hook)(argument); });
    }
}
template <class T> std::vector<T*> GameObject::GetAll() const {
    std::vector<T*> all;
    for (auto& c : m_components)
        if (auto* found = dynamic_cast<T*>(c.get())) all.push_back(found);
    return all;
}
template <class T> T* GameObject::GetInParents() const {
    for (auto* t = &transform; t; t = t->Parent())
        if (auto* found = t->GetGameObject().Get<T>()) return found;
    return nullptr;
}
template <class T> std::vector<T*> GameObject::GetInChildren(bool inactive) {
    std::vector<T*> all;
    auto collect = [&](auto& self, GameObject& o) {
        if (!inactive && !o.m_bInHierarchy) return;
        if constexpr (std::same_as<T, Transform>)
            all.push_back(&o.transform);
        else
            for (auto& c : o.m_components)
                if (auto* found = dynamic_cast<T*>(c.get())) all.push_back(found);
        for (auto* child : o.transform.Children()) self(self, child->GetGameObject());
    };
    collect(collect, *this);
    return all;
}
template <class T> std::vector<T*>& World::All() {
    auto& list = m_lists[typeid(T)];
    if (!list) list = std::make_shared<std::vector<T*>>();
    return *static_cast<std::vector<T*>*>(list.get());
}
template <class T> void Listed<T>::Awake() { GetWorld().template All<T>().push_back(static_cast<T*>(this)); }
template <class T> void Listed<T>::OnDestroy() { std::erase(GetWorld().template All<T>(), static_cast<T*>(this)); }
template <class S> S& World::Own() {
    auto* service = Service<S>();
    if (!service) {
        service = new S(*this);
        Provide(*service);
        AtEnd([service] { delete service; });
    }
    return *service;
}
template <class T> T* World::Find(bool inactive) const {
    auto search = [&](auto& self, const std::vector<Transform*>& all) -> T* {
        for (auto* t : all) {
            auto& o = t->GetGameObject();
            if (!inactive && !o.ActiveInHierarchy()) continue;
            if (auto* found = o.Get<T>()) return found;
            if (auto* found = self(self, t->Children())) return found;
        }
        return nullptr;
    };
    return search(search, m_roots);
}
}
